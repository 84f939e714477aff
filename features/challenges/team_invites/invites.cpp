#include "features/challenges/team_invites/invites.h"

#include "config/rows/chapter.h"
#include "config/rows/goods.h"
#include "game/event/ITeamLogic.h"
#include "game/event/ITeamUI.h"
#include "game/friends/friend_mgr.h"
#include "game/tables/level_cfg_mgr.h"
#include "game/team/team_sys.h"
#include "game/team/teamwork_net_mgr.h"
#include "game/text/param_config_mgr.h"
#include "game/text/text_config_mgr.h"
#include "game/text/time_util.h"
#include "proto/friend.h"
#include "proto/team_room.h"
#include "ui/button/ui_button.h"
#include "ui/style/ui_common_cfg.h"
#include "ui/window/countdown.h"
#include "ui/window/ui_sys.h"

using net::InvitePlayerType;

std::string TeamHelpHint() {
  constexpr int32_t kHint = 20360008, kToday = 20360007;
  const auto& params = ParamConfigMgr::Instance();
  const auto currency = static_cast<ResDef::CurrencyType>(params.GetIntParam(FuncIdDef::TeamMutualRewardMax));
  return G::R(kHint, params.GetFloatParam(FuncIdDef::TeamMutualRewardFightingRatio),
              params.GetIntParam(FuncIdDef::TeamRefreshPlayerNum), UICommonCfg::GetCurrencyName(currency),
              G::R(kToday, Team().TeamDailyHelpAwardCnt, params.GetIntParam(FuncIdDef::TeamCanGetRewardMaxCnt)));
}

// --- a player

void InviteFriendUIItem::InitBase(const Ref<TeamInviteData>& player) {
  constexpr int32_t kOffline = 20010123, kInvite = 20360115;
  m_player = player;
  ShowContact(player->FriendData);
  if (!player->FriendData->isOnline) m_textState->SetText(G::R(kOffline));
  m_goFriendTag->SetActive(FriendMgr::Instance().IsFriend(player->RoleId));

  const auto chapter = LevelTables().GetChapterCfg(Team().CurSelectCpInfo().ChapterID);
  const bool isTired = chapter && static_cast<int32_t>(m_role->Stma) < chapter->StartCostStma;
  m_btnInvite->SetActive(!isTired);
  m_textTired->SetActive(isTired);

  const bool rests = player->CdTime > 0;
  m_btnInvite->Interactable = !rests;
  UICommonCfg::SetBtnGrayFormat(m_btnInvite->GetNode(), rests);
  // 0 would count nothing; a time long ago shows the button's usual text.
  Countdown::Show(m_textInvite, static_cast<uint32_t>(std::max(player->CdTime, 1)), [](int32_t left) {
    return left < 1 ? G::R(kInvite) : "(" + TimeUtil::GetFormatTime(left, FormatTimeType::MinSecType, " : ") + ")";
  });
}
void InviteFriendUIItem::OnClickInviteBtn() {
  const TeamChapterInfo& chapter = Team().CurSelectCpInfo();
  if (chapter.ChapterID == 0) return;
  auto entry = MakeRef<net::CSInviteFriendEntry>();
  entry->RoleID = m_role->RoleID;
  entry->Uin = m_role->Uin;
  TeamworkNetMgr::Instance().SendInvitePlayerReq(chapter, {entry}, m_data->invitePlayerType);
}

// --- all of them

void InviteFriendUI::BindMemberProperty() {
  constexpr int32_t kTabs[] = {20160001, 20360116};  // by InvitePlayerType
  m_players = CreateWidget<UILoopListViewWidget<InviteFriendUIItem>>(m_scrollPlayers->GetNode());
  ShowAll(m_tabs, kTabs, m_tfTabs, Handle<Node>(m_itemTab), [&](SwitchTabItem& tab, int32_t name, int32_t type) {
    tab.UpdateTabName(G::R(name), false);
    tab.BindClickEvent<&InviteFriendUI::OnTab>(this, static_cast<InvitePlayerType>(type));
  });
}
void InviteFriendUI::RegisterEvent() {
  AddUIEvent<&InviteFriendUI::OnOneClickBtnCD>(ITeamUI_Event::UpdateOneClickInviteCD);
  AddUIEvent<&InviteFriendUI::OnRefreshBtnCD>(ITeamUI_Event::UpdateRefreshBtnCD);
  AddUIEvent<&InviteFriendUI::RefreshListView>(ITeamLogic_Event::OnInviteInfoChange);
  AddUIEvent<&InviteFriendUI::RefreshListView>(ITeamLogic_Event::OnInviteTimeChange);
}
void InviteFriendUI::OnCreate() {
  constexpr int32_t kOpenSound = 1000;
  UIButton::PlaySound(kOpenSound);
  m_textHint->SetText(TeamHelpHint());
  UpdateInfo(Team().CurSelectCpInfo().ChapterID, Team().CurSelectCpInfo().ChapterDifficult);
}
void InviteFriendUI::OnDestroy() { Team().AutoRefresh.Stop(); }

void InviteFriendUI::UpdateInfo(int32_t chapterId, int32_t difficultType) {
  m_chapterId = chapterId;
  m_difficult = difficultType;
  RefreshListView();
  OnOneClickBtnCD();
  OnRefreshBtnCD();
}
void InviteFriendUI::OnTab(Handle<SwitchTabItem> tab) {
  m_type = tab->EventParam1<InvitePlayerType>();
  m_players->LoopRectView->SetListItemCount(0);  // he wants others there: they haven't come unseen
  RefreshListView();
}
void InviteFriendUI::RefreshListView() {
  const auto& players = Team().GetCanInvitePlayerListByType(m_type);
  for (size_t i = 0; i < m_tabs.size(); ++i) m_tabs[i]->SetState(static_cast<InvitePlayerType>(i) == m_type);
  m_goEmpty->SetActive(players.empty());
  m_players->ShowAll(players, &InviteFriendUIItem::InitBase);
}

void InviteFriendUI::OnOneClickBtnCD() {
  constexpr int32_t kAgainIn = 20360110, kInviteAll = 20360111;
  const int32_t left = Team().OneClickInvite.Left();
  m_btnOneClick->Interactable = left == 0;
  UICommonCfg::SetBtnGrayFormat(m_btnOneClick->GetNode(), left != 0, CommonButtonColor::ORANGE);
  m_textOneClick->SetText(left != 0 ? G::R(kAgainIn, left) : G::R(kInviteAll));
}
void InviteFriendUI::OnRefreshBtnCD() {
  constexpr int32_t kAgainIn = 20360112, kRefresh = 20360113;
  const int32_t left = Team().RefreshList.Left();
  m_btnRefresh->Interactable = left == 0;
  m_textRefresh->SetText(left != 0 ? G::R(kAgainIn, left) : G::R(kRefresh));
}

// A refusal is shown only for the list that the player looks at.
void InviteFriendUI::Ask(bool invitesAll) {
  TeamworkNetMgr::Instance().SendRefreshFriendListReq({.ChapterID = m_chapterId,
                                                       .Difficult = m_difficult,
                                                       .InvitesAll = invitesAll,
                                                       .IsRefresh = !invitesAll,
                                                       .Shows = [](InvitePlayerType type) {
                                                         const auto window =
                                                             UISys::Mgr().GetWindow<InviteFriendUI>();
                                                         return window && window->m_type == type;
                                                       }});
}
