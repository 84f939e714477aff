// The league's boss: who may fight him, when, and what his boxes hold.
#include <algorithm>

#include "config/rows/activity.h"
#include "config/rows/league.h"
#include "game/data/activity_data_mgr.h"
#include "game/event/ILeagueUI.h"
#include "game/event/game_event.h"
#include "game/grid_plans/battle_fight_plan_data.h"
#include "game/league/league_data_mgr.h"
#include "game/net/entries.h"
#include "game/player/current_player.h"
#include "game/player/plants/plant_net_mgr.h"
#include "game/tables/league_config_mgr.h"
#include "game/text/time_util.h"
#include "game/up_pool/up_pool_data_mgr.h"
#include "proto/duel.h"
#include "proto/game_play_notify.h"
#include "proto/league.h"
#include "proto/league_boss.h"
#include "proto/league_member.h"
#include "proto/plant.h"

using ResDef::LeagueBossFuncIdDef;

namespace {
constexpr uint32_t kPlan = 13;  // among all line-ups
constexpr auto kActivity = ResDef::ActivityType::ACTIVITY_TYPE_LEAGUE_BOSS;

int32_t Param(LeagueBossFuncIdDef id) { return LeagueTables().GetLeagueBossFuncValue(id); }

// The answers that set the boss line-up apart from others. It holds no state: limits come from the
// league tables, used plants from LeagueData().
struct LeagueBossPlan : GridPlanMode {
  uint32_t MapId() const override {
    return static_cast<uint32_t>(Param(LeagueBossFuncIdDef::LeagueBossEmbattleChapterID));
  }
  bool CanPlantUpPlan(uint32_t plantId) const override {
    return LeagueData().CanPlantUpLeagueBossPlan(static_cast<int32_t>(plantId));
  }
  void SavePlants(const BattleFightPlanData& plan) override {
    // Sent under the same number by which NotifyGridFightData later picks this line-up out of the
    // server's notice.
    PlantNetMgr::Instance().GridFightEnterReq(kPlan, plan.InPvpPlanPlantId);
  }
  // The same minimum that CanStartBattle demands.
  int32_t SavesOnLeavingFrom() const override { return Param(LeagueBossFuncIdDef::LeagueBossMinPlantCnt); }
};
}  // namespace

LeagueDataMgr::LeagueDataMgr()
    : FightPlanData(
          MakeRef<BattleFightPlanData>(BattleFightPlanType::LeagueBoss, std::make_unique<LeagueBossPlan>())) {}
LeagueDataMgr::~LeagueDataMgr() = default;
bool LeagueDataMgr::OnInit() {
  FightPlanData->OnInit();
  return true;
}

void LeagueDataMgr::NotifyGridFightData(const Ref<net::CSNotifyGridFightData>& notify) {
  for (const auto& plan : Entries(notify->PlanList, notify->PlanCnt)) {
    // A notice can carry several line-ups; the others are passed over.
    if (plan->Plan == kPlan) FightPlanData->NotifyLeagueBossGridFightData(plan);
  }
}
// After the logout the notice is ignored: the next player would inherit these pets.
void LeagueDataMgr::NotifyPvpDuelFightData(const Ref<net::CSNotifyPvpDuelFightData>& notify) {
  if (CurPlayer()) FightPlanData->UpdateSharedPets(*notify);
}
void LeagueDataMgr::NotifyLeagueBossData(const Ref<net::CSNotifyLeagueBossData>& notify) {
  // Stored first, because AwaitBoss works out the wait from m_boss; listeners hear of it last.
  m_boss = notify;
  AwaitBoss();
  GameEvent::Get<ILeagueUI>().LeagueBossDataChange();
}
void LeagueDataMgr::NotifyLeagueGlobaBossData(const Ref<net::CSNotifyGlobalLeagueBossData>& notify) {
  m_globalBoss = notify->LeagueBossData;
  GameEvent::Get<ILeagueUI>().LeagueLeagueGlobaBossChange();
}

// --- fights

bool LeagueDataMgr::CanPlantUpLeagueBossPlan(int32_t plantId) const {
  // Until the boss data has come no plant is allowed; after that, those in HasPlantList are
  // refused.
  return m_boss && !Entries(m_boss->HasPlantList, m_boss->HasPlantCnt).Contains(plantId);
}
// Seconds until the next fight. With a setting of 600 and the last fight left 200 seconds ago it
// gives 400; after 700 seconds it gives -100, so callers test for <= 0. Without data it is 0.
int32_t LeagueDataMgr::BossCoolDown() const {
  if (!m_boss) return 0;
  const int64_t passed = int64_t{TimeUtil::GetServerSeconds()} - m_boss->LastLeaveTime;
  return static_cast<int32_t>(Param(LeagueBossFuncIdDef::LeagueBossBattleAgainTime) - passed);
}
// The old timer goes first, even if the new data needs none, so at most one waits. When it ends,
// the data hasn't changed but the cooldown has, and the same event makes listeners ask again. It
// is an unscaled timer, as the wait is measured in server time.
void LeagueDataMgr::AwaitBoss() {
  GameTimerMgr::Instance().DestroyTimer(m_waiting);
  if (!m_boss || BossCoolDown() <= 0) return;
  m_waiting = GameTimerMgr::Instance().CreateUnscaleOnceTimer(
      "LeagueDataMgr.AwaitBoss", static_cast<float>(BossCoolDown()),
      GameTimerAction::Fn(this, [] { GameEvent::Get<ILeagueUI>().LeagueBossDataChange(); }));
}
bool LeagueDataMgr::CanStartBattle() const {
  const auto& plants = FightPlanData->OriginalInPvpPlanPlantId;
  // all_of is true for an empty line-up, so it is the minimum count that turns one away. A single
  // plant in HasPlantList is enough to refuse the start.
  return CurTimeCanChallengeLeagueBoss() && plants.Count() >= Param(LeagueBossFuncIdDef::LeagueBossMinPlantCnt) &&
         std::ranges::all_of(plants, [this](const auto& plant) { return CanPlantUpLeagueBossPlan(plant.Key); });
}
// Seconds until the daily opening, 0 while the activity is open. For an opening at 43200 (noon)
// and a time of 36000 the wait is 7200; at 50000 it is -6800 + 86400 = 79600. If the moment has
// come but the activity isn't open yet, the difference of 0 becomes a whole day.
int32_t LeagueDataMgr::CheckLeagueBossWaitOpenTime() const {
  constexpr int32_t kDay = 24 * 60 * 60;
  if (ActivityDataMgr::Instance().IsActivtyOpen(kActivity)) return 0;
  const int32_t wait = Param(LeagueBossFuncIdDef::LeagueBossActivityWaitTime) -
                       static_cast<int32_t>(TimeUtil::GetServerTodaySeconds());
  return wait > 0 ? wait : wait + kDay;
}

// --- what is won

bool LeagueDataMgr::HasBossBox(int32_t score) const {
  // A box is known by its score, so two boxes with equal scores would count as one.
  return m_boss && Entries(m_boss->RecvBoxAwardList, m_boss->RecvBoxAwardCnt).Contains(score);
}
// Counts on boxes in rising order of score, as the first one out of reach ends the search. With
// boxes at 100, 200 and 300, a total of 250 and 100 taken, 200 gives true; once that is taken too,
// 300 gives false.
bool LeagueDataMgr::CheckBossBoxRed() const {
  if (!m_boss || !m_globalBoss) return false;
  for (const auto& box : LeagueTables().GetLeagueBossBoxConfig()) {
    if (box->Score > m_globalBoss->TotalScore) return false;
    if (!HasBossBox(static_cast<int32_t>(box->Score))) return true;
  }
  return false;
}
bool LeagueDataMgr::CheckBossTaskRed() const {
  // Tasks count only while the activity is open, whereas boxes are checked without asking it.
  return ActivityDataMgr::Instance().IsActivtyOpen(kActivity) &&
         UpPoolData().CheckIsHaveTaskStandardCanGet(kActivity);
}

// Members are ordered by their first value, equal ones by the second. Only the history of contributions has no
// second value.
List<Ref<net::CSLeagueMemBerRankListEntry>> LeagueDataMgr::RankedMembers(
    const net::CSGetLeagueMemberRankRes& ranking) {
  constexpr int32_t kHistory = 3;  // LEAGUE_MEMBER_RANK_TYPE
  const int32_t values = ranking.RankType == kHistory ? 1 : 2;
  auto members = Entries(ranking.RankList, ranking.Cnt);
  // Entries with too few values go before the sort, so that it may read SpecParam[1]. A first
  // value of 0 keeps a member out of the ranking.
  std::erase_if(members, [=](const auto& each) { return each->SpecParamCnt < values || each->SpecParam[0] == 0; });
  // Highest first: (9, 1), (7, 5), (7, 2). The history gets a fixed 0 as its second value, and the
  // stable sort leaves full ties in the order received.
  std::ranges::stable_sort(members, std::greater<>(), [=](const auto& each) {
    return std::pair(each->SpecParam[0], values > 1 ? each->SpecParam[1] : 0);
  });
  return members;
}
