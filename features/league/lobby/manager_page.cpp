#include <algorithm>

#include "base/number.h"
#include "config/rows/league.h"
#include "features/league/lobby/lobby_windows.h"
#include "game/event/IChatUI.h"
#include "game/event/ILeagueUI.h"
#include "game/event/game_event.h"
#include "game/friends/friend_mgr.h"
#include "game/league/league_net_mgr.h"
#include "game/net/entries.h"
#include "game/player/actor_helper.h"
#include "game/tables/league_config_mgr.h"
#include "game/text/text_config_mgr.h"
#include "game/text/tips.h"
#include "proto/league.h"
#include "proto/role.h"
#include "ui/look/ui_sprite_helper.h"
#include "ui/style/house.h"
#include "ui/window/ui_sys.h"

using net::LEAGUE_POS;

static constexpr int32_t kLeader = 1, kDeputy = 2, kElder = 3, kMember = 4;

// --- a member

void LeagueManagerMemberItem::BindMemberProperty() {
  m_head = CreateWidget<PlayerHeadItem>(m_itemHead);
  m_head->BinkAction(Delegate<void()>::Of<&LeagueManagerMemberItem::ShowCard>(this));
}
void LeagueManagerMemberItem::ShowCard() {
  const net::CSRoleBaseShowData& role = *m_entry->RoleBaseData;
  GameEvent::Get<IChatUI>().ShowPlayerDetail(role.RoleID, role.WorldID, role.Uin, role.RoleName);
}
void LeagueManagerMemberItem::Refresh(const Ref<net::LeagueMemberEntry>& entry) {
  m_entry = entry;
  const net::CSRoleBaseShowData& role = *entry->RoleBaseData;
  LoopItem->About = role.RoleID;
  m_head->SetValue(entry->RoleBaseData);
  m_textName->SetText(role.RoleName);
  m_textLv->SetText(Format("Lv.{0}", role.Level));
  m_textFightVal->SetText(TextConfigMgr::Numdispose(role.FightVal));
  m_textActivity->SetText(std::to_string(entry->Contribute));
  const bool isOnline = entry->Online == 1;
  m_textState->SetText(Colored(isOnline ? House::Enough : House::Done,
                               isOnline ? G::R(20010122) : FriendMgr::DisplayOffLineTime(entry->LastOnlineTime)));

  const bool leads = entry->Pos >= kLeader && entry->Pos <= kElder;
  m_imgTitle->SetActive(leads);
  if (leads) {
    UISpriteHelper::SetSprite(m_imgTitle, LeagueHelper::GetLeagueTitleImg(entry->Pos));
    m_textTitle->SetText(LeagueConfigMgr::GetPosName(static_cast<LEAGUE_POS>(entry->Pos)));
    m_textTitle->Tint = LeagueHelper::GetLeagueTitleColor(entry->Pos);
  }
  m_textName->GetNode()->GetRect()->Anchored.x = leads ? 226 : 128;
  const bool isSelf = ActorHelper::IsSelfRoleId(role.RoleID);
  m_goWo->SetActive(isSelf);
  m_btnManage->SetActive(!isSelf && ToInt(LeagueData().GetOwnPos()) < kMember);
}
void LeagueManagerMemberItem::OnClickManageBtn() {
  GameEvent::Get<ILeagueUI>().OnLeagueMainPageSelectLeagueMemberEntry(m_entry,
                                                                      m_btnManage->GetNode()->WorldPosition());
}

// --- all of them

void LeagueManagerPage::BindMemberProperty() {
  m_list = CreateWidget<UILoopListViewWidget<LeagueManagerMemberItem>>(m_scrollMember->GetNode());
}
void LeagueManagerPage::RegisterEvent() {
  using E = ILeagueUI_Event;
  AddUIEvent<&LeagueManagerPage::RefreshMemeberList>(E::NotifyLeagueData);  // all of them, after a new login
  AddUIEvent<&LeagueManagerPage::RefreshMemeberList>(E::OnLeagueMemberDataUpdate);
  AddUIEvent<&LeagueManagerPage::RefreshTopInfo>(E::OnLeagueBaseDataUpdate);
  AddUIEvent<&LeagueManagerPage::OpenMenu>(E::OnLeagueMainPageSelectLeagueMemberEntry);
}
void LeagueManagerPage::OnCreate() {
  RefreshMemeberList();
  OnClickCloseManagerMumeBtn();
}
void LeagueManagerPage::RefreshTopInfo() {
  const auto& members = LeagueData().LeagueMemberData();
  const auto& league = LeagueData().LeagueBaseData();
  const auto level = league ? LeagueTables().GetLeagueGradeConfig(league->Level) : nullptr;
  if (members && level) m_textMemberNum->SetText(G::R(21150102, members->MemberCnt, level->PlayerNumLimit));
}
void LeagueManagerPage::RefreshMemeberList() {
  RefreshTopInfo();
  const auto& members = LeagueData().LeagueMemberData();
  if (!members) return;
  m_dataList = Entries(members->MemberList, members->MemberCnt);
  SortBy(m_order);
}

void LeagueManagerPage::OnClickHydBtn() {
  SortBy(m_order == kNone || m_order == kContribution ? kActivity : kContribution);
}
void LeagueManagerPage::OnClickStateBtn() { SortBy(m_order == kOnline ? kOffline : kOnline); }
// Each heading sorts one way, then the other. It stays so: a leader may throw out the last one, and then the next.
void LeagueManagerPage::SortBy(Order order) {
  constexpr uint32_t kDay = 24 * 60 * 60;
  const Handle<Image> arrows[] = {m_imgHydSortTop, m_imgHydSortDown, m_imgHydStateTop, m_imgHydStateDown};
  const auto show = [&](const char* picture, uint32_t color) {
    if (m_order == kNone) return;
    UISpriteHelper::SetSprite(arrows[m_order], picture);
    arrows[m_order]->Tint = Color::Hex(color);
  };
  show("gh_sanjiao", 0xb98f63);
  m_order = order;
  show("gh_sanjiao2", 0xc22a3c);
  const auto key = [order](const Member& member) {
    const int64_t day = member->LastOnlineTime / kDay, active = member->WeekActive, pos = member->Pos;
    const int64_t given = member->Contribute, isOnline = member->Online == 1;
    const auto role = static_cast<int64_t>(member->RoleBaseData->RoleID);
    switch (order) {
      case kNone: return std::array<int64_t, 6>{-isOnline, pos, -active, -role};
      case kActivity: return std::array<int64_t, 6>{-active, -day, pos, -role};
      case kContribution: return std::array<int64_t, 6>{-given, active, isOnline, day, -pos, role};
      case kOnline: return std::array<int64_t, 6>{-isOnline, -day, pos, -role};
      default: return std::array<int64_t, 6>{isOnline, day, -pos, role};
    }
  };
  std::ranges::sort(m_dataList, std::less<>(), key);
  m_list->ShowAll(m_dataList, &LeagueManagerMemberItem::Refresh);
}

// --- what can be done about a member

void LeagueManagerPage::OpenMenu(const Member& member, Vec3 place) {
  constexpr float kBeside = 20, kLowest = 394;
  m_selectMember = member;
  m_tfPos->SetWorldPosition(place);
  Vec3 at = m_tfPos->Position();
  at.x = kBeside;
  at.y = std::max(at.y, kLowest - UISys::Mgr().GetCanvasWidthAndHeight().y / 2);
  m_tfPos->SetPosition(at);
  ShowMenuOf(member);
  m_btnCloseManagerMume->SetActive(true);
}
void LeagueManagerPage::ShowMenuOf(const Member& member) {
  const int32_t own = ToInt(LeagueData().GetOwnPos()), his = member->Pos;
  m_btnZhuangRang->SetActive(own < kDeputy);
  m_btnViceChairman->SetActive(own < kDeputy && his != kDeputy);
  m_btnManager->SetActive(own < kElder && his != kElder);
  m_btnMemeber->SetActive(own < kMember && his != kMember);
  m_btnKickMember->SetActive(own < kMember);
  const auto& league = LeagueData().LeagueBaseData();
  const auto level = league ? LeagueTables().GetLeagueGradeConfig(league->Level) : nullptr;
  if (!level) return;
  const auto offer = [](Handle<Text> text, int32_t pos, int32_t most) {
    const auto position = static_cast<LEAGUE_POS>(pos);
    text->SetText(Format("委任{0}({1}/{2})", LeagueConfigMgr::GetPosName(position),
                         LeagueData().GetSpecPosMemberCnt(position), most));
  };
  offer(m_textViceChairman, kDeputy, level->DeputyNumLimit);
  offer(m_textViceMngr, kElder, level->ElderNumLimit);
}

// The member whose menu has been used. None if he stands as high as the player or higher: nobody can do anything
// about such a one, and the player reads so before he confirms it.
LeagueManagerPage::Member LeagueManagerPage::TakeSelected() {
  const Member member = std::exchange(m_selectMember, nullptr);
  OnClickCloseManagerMumeBtn();
  if (!member || member->Pos > ToInt(LeagueData().GetOwnPos())) return member;
  ShowTip(kNoRight);
  return nullptr;
}
void LeagueManagerPage::AskAbout(int32_t question, std::function<void(uint64_t)> act) {
  const Member member = TakeSelected();
  if (!member) return;
  const net::CSRoleBaseShowData& role = *member->RoleBaseData;
  AskInLeague(G::R(question, role.RoleName), {texts::kCancel, texts::kOk}, [act, id = role.RoleID] { act(id); });
}
void LeagueManagerPage::OnClickKickMemberBtn() {
  AskAbout(21150099, [](uint64_t role) { LeagueNetMgr::Instance().LeagueKickReq(role); });
}
void LeagueManagerPage::OnClickZhuangRangBtn() {
  AskAbout(21150101, [](uint64_t role) { LeagueNetMgr::Instance().LeagueLeaderTransferReq(role); });
}
void LeagueManagerPage::Appoint(LEAGUE_POS pos) {
  const Member member = TakeSelected();
  if (!member) return;
  const net::CSRoleBaseShowData& role = *member->RoleBaseData;
  AskInLeague(G::R(21150100, role.RoleName, LeagueConfigMgr::GetPosName(pos)), {texts::kCancel, texts::kOk},
              [id = role.RoleID, pos] { LeagueNetMgr::Instance().LeagueAppointReq(id, pos); });
}
