/*
 * Stores the records that the server sends about the league and answers questions about
 * membership, rank, joining and price cuts from them. LeagueNetMgr binds the notice handlers. Each
 * of them replaces its record whole, brings what hangs on it up to date (currencies, skills,
 * plants) and then raises its event, so that listeners read the new state. The queries work from
 * the stored records at each call and fall back to false, 0 or null while a record is missing.
 * Membership hangs on m_role alone: once its LeagueID is 0, ForgetLeague drops what belonged to
 * the league.
 */
#include "game/league/league_data_mgr.h"

#include <algorithm>

#include "config/rows/league.h"
#include "game/chat/chat_sys.h"
#include "game/event/ILeagueUI.h"
#include "game/event/game_event.h"
#include "game/grid_plans/battle_fight_plan_data.h"
#include "game/net/entries.h"
#include "game/player/current_player.h"
#include "game/tables/league_config_mgr.h"
#include "game/text/time_util.h"
#include "game/text/tips.h"
#include "proto/chat.h"
#include "proto/league.h"
#include "proto/league_boss.h"
#include "proto/league_manage.h"
#include "proto/league_member.h"
#include "proto/role.h"

using net::LEAGUE_POS;
using ResDef::CurrencyType;
using ResDef::LeagueParamType;

// Goes further than ForgetLeague, which is also used when the player merely leaves a league: here
// his own record, his skills, the offered leagues, the wage settings and his boss data go too, so
// that the next role starts with nothing of this one.
void LeagueDataMgr::OnRoleLogout() {
  ForgetLeague();
  m_role = nullptr;
  m_ownSkills.Clear();
  m_leagueList.clear();
  m_salaryConfig = nullptr;
  m_memberRanks = nullptr;
  IsShowEffect = false;
  FightPlanData->OnRoleLogout();
  m_boss = nullptr;
  AwaitBoss();
}

// Money and contribution of the league count as currencies of the player, so that currency bars show them.
static void SetMoney(CurrencyType type, uint32_t value) {
  // An unchanged amount ends here, so the notices that all come through RefershMoney raise no
  // needless event. The new amount is stored before the event, as listeners may read it from the
  // player.
  if (!CurPlayer() || CurPlayer()->GetMoney(type) == value) return;
  CurPlayer()->UpdatePlayerCurrencyData(static_cast<uint32_t>(type), value);
  GameEvent::Get<ILeagueUI>().LeagueMoneyChange(type, value);
}

// What belongs to the league goes with it: else its red points stay, and plants are as strong as before. His own
// fights against the boss and his line-up stay: he has them in the next league, too.
void LeagueDataMgr::ForgetLeague() {
  m_base = nullptr;
  m_members = nullptr;
  m_applications = nullptr;
  m_log = nullptr;
  m_leagueSkills.Clear();
  // The cached plant bonuses still hold rows of the league's skills. The flag makes
  // GetLeagueSkillPlantGlobalAttr build them anew, but the plants themselves are updated only by
  // OnSkillsChange.
  m_areBonusesOld = true;
  m_discounts = nullptr;
  m_salary = nullptr;
  LookRecordTime = 0;
  m_globalBoss = nullptr;
}

// --- the player and his league

void LeagueDataMgr::NotifyLeagueData(const Ref<net::CSNotifyLeagueData>& notify) {
  m_log = notify->LeagueLogData;
  m_base = notify->LeagueBaseData;
  m_members = notify->LeagueMemberData;
  m_applications = notify->LeagueApplyData;
  m_globalBoss = notify->LeagueBossData;
  // Comes after the records above are stored: it raises LeagueUpdateSkill itself, and whoever
  // hears that may already ask for the base data or the members.
  TakeLeagueSkills(notify->LeagueSkillData);
  RefershMoney();
  GameEvent::Get<ILeagueUI>().NotifyLeagueData();
}
void LeagueDataMgr::NotifyRoleLeagueData(const Ref<net::CSNotifyRoleLeagueData>& notify) {
  constexpr int32_t kIsOut = 21210162;
  // Must be read before m_role is replaced, as the old record is what tells whether he was in a
  // league until now.
  const bool wasMember = HaveOwnLeagueData();
  m_role = notify;
  if (!HaveOwnLeagueData()) {
    ForgetLeague();
    // RefershMoney does nothing without base data, so after ForgetLeague the old amounts would
    // stay in the currency bars unless they are set to 0 here.
    SetMoney(CurrencyType::CURRENCY_LEAGUE_MONEY, 0);
    SetMoney(CurrencyType::CURRENCY_LEAGUE_CONTRIBUTION, 0);
    // The windows of members close, and he may not have asked for that. Nobody tells who has: the words suit all.
    if (wasMember) ShowNote(kIsOut);
  }
  // The notice brings the full list, so the old levels are dropped first; a skill that is no
  // longer listed would otherwise keep its level.
  m_ownSkills.Clear();
  for (const auto& skill : Entries(notify->PersonSkillList, notify->PersonSkillCnt))
    m_ownSkills[skill->SkillID] = skill->SkillLevel;
  // Needed after ForgetLeague as well: it has emptied the league's skills, and this call makes the
  // plants count without them.
  OnSkillsChange();
  GameEvent::Get<ILeagueUI>().OnLeagueRoleDataUpdate();
  if (!HaveOwnLeagueData())
    ChatSys::Instance().ClearChannel(static_cast<int32_t>(net::CS_CHAT_TYPE::CS_CHAT_LEAGUE));
}
void LeagueDataMgr::NotifyLeagueBaseData(const Ref<net::CSNotifyLeagueBaseData>& notify) {
  m_base = notify->LeagueBaseData;
  RefershMoney();
  GameEvent::Get<ILeagueUI>().OnLeagueBaseDataUpdate();
}
void LeagueDataMgr::NotifyLeagueMemberData(const Ref<net::CSNotifyLeagueMemberData>& notify) {
  m_members = notify->LeagueMemberData;
  RefershMoney();
  GameEvent::Get<ILeagueUI>().OnLeagueMemberDataUpdate();
}
void LeagueDataMgr::NotifyLeagueApplyData(const Ref<net::CSNotifyLeagueApplyData>& notify) {
  m_applications = notify->LeagueApplyData;
  GameEvent::Get<ILeagueUI>().NotifyApplyData();
}
void LeagueDataMgr::NotifyLeagueLogData(const Ref<net::CSNotifyLeagueLogData>& notify) {
  m_log = notify->LeagueLogData;
  GameEvent::Get<ILeagueUI>().NotifyLeagueLogData();
}

bool LeagueDataMgr::HaveOwnLeagueData() const { return m_role && m_role->LeagueID != 0; }
Ref<net::LeagueMemberEntry> LeagueDataMgr::GetOwnMemeberEntry() const {
  if (!m_members || !CurPlayer()) return nullptr;
  for (const auto& member : Entries(m_members->MemberList, m_members->MemberCnt)) {
    // Both the account number and the role number must match. Null means that the list or the
    // player is missing, or that he isn't on the list.
    if (member->RoleBaseData->Uin == CurPlayer()->SvrUin && member->RoleBaseData->RoleID == CurPlayer()->roleid)
      return member;
  }
  return nullptr;
}
LEAGUE_POS LeagueDataMgr::GetOwnPos() const {
  const auto self = GetOwnMemeberEntry();
  return self ? static_cast<LEAGUE_POS>(self->Pos) : LEAGUE_POS::LEAGUE_POS_INVALID;
}
int32_t LeagueDataMgr::GetSpecPosMemberCnt(LEAGUE_POS pos) const {
  if (!m_members) return 0;
  const auto members = Entries(m_members->MemberList, m_members->MemberCnt);
  return static_cast<int32_t>(std::ranges::count_if(
      members, [pos](const auto& member) { return member->Pos == static_cast<int32_t>(pos); }));
}
bool LeagueDataMgr::HaveManageRed() const {
  const LEAGUE_POS pos = GetOwnPos();
  // Positions count downwards in rank, a smaller number standing higher. The invalid one has to be
  // ruled out by itself, since a comparison by number says nothing about it.
  const bool isManager = pos != LEAGUE_POS::LEAGUE_POS_INVALID && pos <= LEAGUE_POS::LEAGUE_POS_ZHANGLAO;
  return isManager && m_applications && m_applications->ApplyCnt > 0;
}

// Base data and members may come in separate notices, so each handler calls this and nothing is
// set until both are there. If the player isn't on the member list, his contribution keeps its
// last amount.
void LeagueDataMgr::RefershMoney() {
  if (!CurPlayer() || !m_base || !m_members) return;
  SetMoney(CurrencyType::CURRENCY_LEAGUE_MONEY, m_base->LeagueMoney);
  if (const auto self = GetOwnMemeberEntry())
    SetMoney(CurrencyType::CURRENCY_LEAGUE_CONTRIBUTION, self->Contribute);
}

// --- joining

void LeagueDataMgr::NotifyListData(const List<Ref<net::LeagueShowData>>& leagues) {
  // Replies to both the refresh and the search end here, so the later one replaces the list of the
  // earlier.
  m_leagueList = leagues;
  GameEvent::Get<ILeagueUI>().NotifyLeagueListUpdate();
}
bool LeagueDataMgr::CheckIsApplied(uint64_t leagueID) const {
  return m_role && Entries(m_role->ApplyLeagueList, m_role->ApplyLeagueCnt).Contains(leagueID);
}
int64_t LeagueDataMgr::SecondsSinceLeaving() const {
  // Widened to 64 bits before subtracting. With a LastLeaveTime of 0 the result is the whole
  // server time, which is longer than any usual wait.
  return m_role ? int64_t{TimeUtil::GetServerSeconds()} - m_role->LastLeaveTime : 0;
}
int32_t LeagueDataMgr::GetJoinTime() const {
  if (!m_role) return 0;
  const float wait = LeagueTables().GetFuncParam(LeagueParamType::LEAGUE_DISSOLVE_OR_EXIT_CD);
  // With a wait of 7200 seconds and a leave 1800 seconds ago this gives 5400; after 9000 seconds
  // it gives -1800, which callers read as free to join.
  return static_cast<int32_t>(static_cast<int32_t>(wait) - SecondsSinceLeaving());
}

// --- the discount store

void LeagueDataMgr::NotifyLeagueDiscountStoreData(const Ref<net::CSNotifyLeagueDiscountStoreData>& notify) {
  m_discounts = notify->LeagueDiscountStoreData;
  GameEvent::Get<ILeagueUI>().OnLeagueDiscountStoreData();
}
bool LeagueDataMgr::IsPassPrice() const {
  // False also means that nothing is known yet, which is why IsCanPassPrice checks m_discounts on
  // its own.
  if (!m_discounts || !CurPlayer()) return false;
  const auto cuts = Entries(m_discounts->DiscountRecordList, m_discounts->DiscountRecordNum);
  return std::ranges::any_of(cuts, [](const auto& cut) { return cut->RoleID == CurPlayer()->roleid; });
}
bool LeagueDataMgr::IsCanPassPrice() const {
  constexpr int32_t kDay = 24 * 60 * 60;  // newcomers don't
  // The limit itself is excluded: with a MaxDiscountCnt of 30, a member may still cut the price at
  // 29 records but not at 30. Exactly 86400 seconds after leaving is enough.
  return m_discounts && m_discounts->DiscountRecordNum < static_cast<int64_t>(m_discounts->MaxDiscountCnt) &&
         !IsPassPrice() && HaveOwnLeagueData() && SecondsSinceLeaving() >= kDay;
}
// Gives the sum of the cuts, not the price that remains: cuts of 30 and 20 give 50.
int32_t LeagueDataMgr::GetDiscountPrice() const {
  int32_t sum = 0;
  if (!m_discounts) return sum;
  for (const auto& cut : Entries(m_discounts->DiscountRecordList, m_discounts->DiscountRecordNum))
    sum += cut->DiscountMoney;
  return sum;
}

// --- wages

void LeagueDataMgr::NotifyLeagueSalaryData(const Ref<net::CSNotifyLeagueSalaryData>& notify) {
  m_salary = notify;
  // Kept apart from the record because LeagueSalaryPmdRecordReq moves it on later, while the
  // record stays as it was told.
  LookRecordTime = notify->LookRecordTime;
  GameEvent::Get<ILeagueUI>().LeagueLeagueSalaryData();
}
