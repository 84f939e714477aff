#include "features/challenges/team_room/room_player.h"

#include "config/rows/function.h"
#include "config/rows/player_level.h"
#include "features/challenges/team_room/teamwork_base_ui.h"
#include "game/chat/chat_data.h"
#include "game/event/IChatUI.h"
#include "game/event/ITeamUI.h"
#include "game/event/game_event.h"
#include "game/friends/friend_mgr.h"
#include "game/friends/friend_net_msg_mgr.h"
#include "game/func_open/func_open_mgr.h"
#include "game/player/actor_helper.h"
#include "game/player/current_player.h"
#include "game/player/player_exp_config_mgr.h"
#include "game/team/teamwork_net_mgr.h"
#include "game/text/param_config_mgr.h"
#include "game/text/text_config_mgr.h"
#include "game/text/tips.h"
#include "proto/role.h"
#include "proto/team_room.h"
#include "ui/model/ui_actor_widget.h"
#include "ui/ranking/ranked_player.h"
#include "ui/style/ui_common_cfg.h"

namespace {
using ResDef::FuncType;

TeamworkNetMgr& Net() { return TeamworkNetMgr::Instance(); }
bool IsOpen(FuncType function) { return FuncOpenMgr::Instance().CheckFuncOpen(function); }
}  // namespace

// --- what a tap offers

void TeamworkPlayerInfoGroup::Toggle() {
  constexpr float kSeconds = 5;
  EndTimer(m_hideTimer);
  const bool isShown = !m_go->ActiveSelf();
  Show(isShown);
  if (!isShown) return;
  InitInfo(m_role);  // the two may be friends by now
  m_hideTimer = After<&TeamworkPlayerInfoGroup::Toggle>("TeamInfoHideTimer", kSeconds);
}
void TeamworkPlayerInfoGroup::InitInfo(const Ref<net::CSRoleBaseShowData>& role) {
  m_role = role;
  m_btnAddFriend->SetActive(!FriendMgr::Instance().IsFriend(role->RoleID));
}
void TeamworkPlayerInfoGroup::OnClickInfoBtn() {
  constexpr int32_t kNoCard = 21001287;
  ShowRankedPlayer(*m_role, {.Robot = kNoCard});
}
void TeamworkPlayerInfoGroup::OnClickAddFriendBtn() { FriendNetMsgMgr::Instance().FriendAddReq(m_role->RoleID); }
void TeamworkPlayerInfoGroup::OnClickPrivateChatBtn() {
  GameEvent::Get<IChatUI>().CreatePrivateChatChannal(ChatPartner(*m_role));
}

// --- the place

void TeamworkPlayerItem::BindMemberProperty() {
  m_figure = CreateWidgetByType<UIActorWidget>(m_tfModel);
  m_figure->SetActorEffMask(kMaskTeamPlayUI);
  m_infoGroup = CreateWidget<TeamworkPlayerInfoGroup>(m_itemInfoBtnGroup, false);
}
void TeamworkPlayerItem::RegisterEvent() {
  AddUIEvent<&TeamworkPlayerItem::ShowRecruitWait>(ITeamUI_Event::UpdateRecruitBtnCD);
}

TeamworkBaseUI& TeamworkPlayerItem::Room() const { return static_cast<TeamworkBaseUI&>(*Parent()); }
const net::CSRoleBaseShowData& TeamworkPlayerItem::Role() const { return *m_player->RoleBaseData; }
bool TeamworkPlayerItem::IsSelf() const { return ActorHelper::IsSelfRoleId(Role().RoleID); }
bool TeamworkPlayerItem::IsCaptain() const { return m_player && m_player->IsCaptain == 1; }

void TeamworkPlayerItem::Show(const TeamSys::Player& player) {
  const bool isSame = m_player && Role().RoleID == player->RoleBaseData->RoleID;
  m_player = player;
  const bool isThere = Role().RoleID != 0;
  m_goFree->SetActive(!isThere);
  m_goThere->SetActive(isThere);
  if (!isThere) {
    m_btnOneClickInvite->SetActive(IsOpen(FuncType::FUNC_TYPE_TEAM_CARD));
    m_btnMatch->SetActive(IsOpen(FuncType::FUNC_TYPE_TEAM_MATCH) &&
                          Room().OwnTeamPlayType() == TeamPlayType::Team);
    return ShowRecruitWait();
  }
  if (!isSame && m_infoGroup->m_go->ActiveSelf()) m_infoGroup->Toggle();
  m_infoGroup->InitInfo(m_player->RoleBaseData);
  ShowFigure();
  ShowMarks();
  ShowLimit();
}
void TeamworkPlayerItem::ShowFigure() {
  const net::CSRoleBaseShowData& role = Role();
  m_textPlayerName->SetText(IsSelf() ? CurPlayer()->roleName : role.RoleName);
  m_textFight->SetText(TextConfigMgr::Numdispose(IsSelf() ? CurPlayer()->FightVal : role.FightVal));
  if (IsSelf()) return m_figure->UpdateMainPlayerModel();
  const auto usual =
      static_cast<uint32_t>(ParamConfigMgr::Instance().GetIntParam(FuncIdDef::DefaultClothFashionID));
  m_figure->UpdatePlayerModel(static_cast<ResDef::RoleBodyType>(role.Sex),
                              role.ClothID != 0 ? role.ClothID : usual, role.GunID);
}
// The captain can urge a partner who isn't ready, and a partner who is ready can urge the captain.
void TeamworkPlayerItem::ShowMarks() {
  const bool isCaptain = IsCaptain(), isReady = !isCaptain && m_player->IsBattlePrepare == 1, isSelf = IsSelf();
  const TeamSys::Player self = Team().GetSelf();
  const bool isWaitedFor = isCaptain ? self && self->IsBattlePrepare == 1 : !isReady;
  const bool helps =
      isSelf && IsOpen(FuncType::FUNC_TYPE_XIAKE_VALUE) && Room().OwnTeamPlayType() == TeamPlayType::Team;
  m_goIsCaptain->SetActive(isCaptain);
  m_goIsPrepare->SetActive(isReady);
  m_btnUrge->SetActive(!isSelf && isWaitedFor);
  m_btnKick->SetActive(!isSelf && !isCaptain);
  m_btnQuit->SetActive(isSelf && !isCaptain);
  m_btnIsXiaKe->SetActive(helps);
  m_goXiaKeCheckMark->SetActive(Team().IsXiaKe());
}
// Shows what chapters for two may still bring the player today.
void TeamworkPlayerItem::ShowLimit() {
  constexpr auto kCoins = ResDef::CurrencyType::CURRENCY_TEAMWORK;
  const auto limit = PlayerExpConfigMgr::Instance().GetCurrencyLimit(kCoins);
  const bool isShown = limit && IsSelf() && Room().OwnTeamPlayType() == TeamPlayType::Team;
  m_textLimitedCurr->SetActive(isShown);
  if (!isShown) return;
  m_textLimitedCurr->SetText(
      G::R(21001285, UICommonCfg::GetCurrencyName(kCoins), CurPlayer()->GetCurDayAddMoneyVal(kCoins), limit->Num));
}
void TeamworkPlayerItem::ShowRecruitWait() {
  constexpr int32_t kRecruit = 21001286, kWait = 21002053;
  const int32_t left = Team().Recruit.Left();
  m_btnOneClickInvite->Interactable = left == 0;
  UICommonCfg::SetBtnGrayFormat(m_btnOneClickInvite->GetNode(), left != 0);
  m_textOneClick->SetText(left == 0 ? G::R(kRecruit) : G::R(kWait, left));
}

bool TeamworkPlayerItem::MayInvite() const {
  const std::string why = Room().WhyNoInvite();
  if (!why.empty()) ShowTip(why);
  return why.empty();
}
void TeamworkPlayerItem::OnClickInviteBtn() {
  const TeamChapterInfo& chapter = Team().CurSelectCpInfo();
  if (MayInvite()) Net().SendRefreshFriendListReq({chapter.ChapterID, chapter.ChapterDifficult, false, false, {}});
}
void TeamworkPlayerItem::OnClickOneClickInviteBtn() {
  if (MayInvite()) Net().SendRecruitTeamCardReq(Team().CurSelectCpInfo());
}
void TeamworkPlayerItem::OnClickMatchBtn() {
  Net().ReqStartMatch(static_cast<uint32_t>(Team().CurSelectCpInfo().ChapterID));
}
void TeamworkPlayerItem::OnClickClickInfoBtn() { IsSelf() ? ShowTip(texts::kThatIsYou) : m_infoGroup->Toggle(); }
void TeamworkPlayerItem::OnClickIsXiaKeBtn() {
  Net().SetXiaKeStateReq(static_cast<uint32_t>(Team().CurSelectCpInfo().ChapterID), !Team().IsXiaKe());
}
void TeamworkPlayerItem::OnClickUrgeBtn() { Net().SendUrgeStartBattleReq(); }

void TeamworkPlayerItem::OnClickKickBtn() {
  constexpr int32_t kReally = 21001283;
  TeamworkBaseUI::Ask(kReally, Delegate<void()>::Fn(this, [this, asked = Role().RoleID] { Kick(asked); }));
}
void TeamworkPlayerItem::OnClickQuitBtn() {
  constexpr int32_t kReally = 21001284;
  TeamworkBaseUI::Ask(kReally, Delegate<void()>::Of<&TeamworkPlayerItem::Quit>(this));
}
// While the captain was asked, the partner may have left by himself, and somebody else may stand there.
void TeamworkPlayerItem::Kick(uint64_t role) {
  if (Role().RoleID == role && !IsCaptain()) Net().SendKickOutTeamRoomReq(role);
}
void TeamworkPlayerItem::Quit() { Net().SendLeaveTeamRoomReq(); }
