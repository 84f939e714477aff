// The boss of the leagues: each plant of a member fights him once, however that ends, and boxes open by the score
// of all. The line "bossscore 1200" stands for a fight.
#include "config/rows/league.h"
#include "game/tables/league_config_mgr.h"
#include "proto/battle_check.h"
#include "proto/battle_run.h"
#include "proto/chapter_result.h"
#include "proto/game_play.h"
#include "proto/plant.h"
#include "proto/rank.h"
#include "tools/stand_in_server/battles.h"
#include "tools/stand_in_server/counted_tasks.h"
#include "tools/stand_in_server/leagues.h"
#include "tools/stand_in_server/modes.h"

namespace stand_in {
namespace {
class LeagueBoss {
 public:
  explicit LeagueBoss(GameServer& server)
      : m_server(server), m_leagues(Leagues::Of(server)), m_tasks(server, Tasks()) {}

  // Tells a member of him.
  void Tell() {
    const net::CSNotifyLeagueBossData& boss = m_leagues.Boss();
    m_leagues.Send(boss);
    m_next[m_server.Asking()] = boss.NextChapterTime;
    // He comes for players who are in a league: the game can't be told of too many activities.
    if (HasCome() && !m_server.IsOpen(kActivity)) m_server.OpenActivity(kActivity, 1);
    stand_in::Tell<net::CSNotifyLeagueMemberRankCfg>(m_server, [](auto& told) {
      for (const auto& band : Leagues::kMemberBands) {
        net::CSLeagueMemberRankCfgEntry& entry = *told.RankCfgList[static_cast<size_t>(told.RankCfgCnt++)];
        entry.MemberRankType = 2;
        entry.RankMax = band.Best;
        entry.RankMin = band.Worst;
        entry.ContributionNum = band.Contribution;
      }
    });
    if (const auto& plans = m_plans[m_server.Asking()]) m_leagues.Send(*plans);
  }
  // Whoever is there when he comes or goes hears of it.
  void Await() {
    if (m_leagues.Own() && m_next[m_server.Asking()] != m_leagues.Boss().NextChapterTime) m_leagues.TellAll();
  }

  void OpenBox(int32_t score, net::CSBootyAwardList& rewards) {
    net::CSNotifyLeagueBossData& boss = m_leagues.Boss();
    Require(m_leagues.Need().Data->LeagueBossData->TotalScore >= static_cast<uint64_t>(score), "it isn't reached");
    RefuseUnless(!Holds(boss.RecvBoxAwardList, boss.RecvBoxAwardCnt, score), kTakenAlready);
    for (const auto& box : LeagueTables().GetLeagueBossBoxConfig()) {
      if (static_cast<int32_t>(box->Score) == score) AddRewards(rewards, box->BootyID);
    }
    GiveRewards(m_server, rewards);
    boss.RecvBoxAwardList[static_cast<size_t>(boss.RecvBoxAwardCnt++)] = score;
    m_leagues.Send(boss);
  }

  // Line-ups on boards are kept as the client sends them, and told with the answer.
  void Place(const net::CSGridFightEnterReq& asked) {
    RefuseUnless(asked.PlantCnt > 0, kTooFewPlants);
    Ref<net::CSNotifyGridFightData>& plans = m_plans[m_server.Asking()];
    plans = MakeRef<net::CSNotifyGridFightData>();
    plans->PlanCnt = 1;
    net::CSGridFightEntry& plan = *plans->PlanList[0];
    plan.Plan = asked.Plan;
    Plants().clear();
    for (plan.PlantCnt = 0; plan.PlantCnt < asked.PlantCnt; ++plan.PlantCnt) {
      const auto place = static_cast<size_t>(plan.PlantCnt);
      plan.PlantList.Set(place, asked.PlantList[place]);
      Plants()[asked.PlantList[place]->ItemID] = asked.PlantList[place]->GridIdx;
    }
    m_leagues.Send(*plans);
  }

  void Begin() {
    constexpr uint32_t kLater = 21220004, kPause = 60, kHasFought = 21210156, kHasNotCome = 21210150;
    RefuseUnless(m_leagues.Own() != nullptr, kHasNoLeague);
    RefuseUnless(HasCome(), kHasNotCome);
    net::CSNotifyLeagueBossData& boss = m_leagues.Boss();
    RefuseUnless(m_server.Now() >= static_cast<uint32_t>(boss.LastLeaveTime) + kPause, kLater);
    RefuseUnless(!Plants().empty(), kTooFewPlants);
    for (const auto& [plant, cell] : Plants()) {
      RefuseUnless(!Holds(boss.HasPlantList, boss.HasPlantCnt, plant), kHasFought);
    }
    for (const auto& [plant, cell] : Plants()) boss.HasPlantList[static_cast<size_t>(boss.HasPlantCnt++)] = plant;
    m_leagues.Send(boss);
  }
  // Nobody has fought: his plants may still do so.
  void TakeBackPlants() {
    net::CSNotifyLeagueBossData& boss = m_leagues.Boss();
    const auto all = std::exchange(boss.HasPlantCnt, 0);
    for (size_t i = 0; i < static_cast<size_t>(all); ++i) {
      const auto plant = boss.HasPlantList[i];
      if (!Plants().contains(plant)) boss.HasPlantList[static_cast<size_t>(boss.HasPlantCnt++)] = plant;
    }
    m_leagues.Send(boss);
  }
  void End(const net::CSNotifyFinChapter& result, const net::CSBattleRunCheckData& end) {
    net::CSNotifyLeagueBossData& boss = m_leagues.Boss();
    boss.LastLeaveTime = static_cast<int32_t>(m_server.Now());
    m_leagues.Send(boss);
    if (end.PlayerRunData[0]->TotalDamage > 0) Count(result.Score, result.Stage);
  }
  // A fight counts for the player and for his league; for nobody, if he has left it.
  void Count(int32_t score, int32_t stage) {
    League* const league = m_leagues.Own();
    if (!league) return;
    m_tasks.Count();
    m_leagues.Finish(Leagues::kFightBoss);
    league->Data->LeagueBossData->TotalScore += static_cast<uint64_t>(score);
    m_leagues.OwnEntry().BossProgress += static_cast<uint32_t>(score);
    league->LogBossFight(m_server.AskingPlayer().Name, m_server.Now(), stage, static_cast<uint32_t>(score));
    m_leagues.TellRole();
    m_leagues.TellWages();
    m_leagues.TellChanges();
  }

 private:
  static constexpr uint32_t kActivity = 189, kTooFewPlants = 21001077;

  // More than one fight a day isn't for everybody: each of his few hybrids meets a boss once.
  static CountedTasks::Kind Tasks() {
    constexpr uint32_t kWayToBoss = 60, kCoupon = 3003;
    return {.Name = "联盟首领任务",
            .Activity = kActivity,
            .Reward = kCoupon,
            .Way = kWayToBoss,
            .Rows = {{"挑战联盟首领1次", 1, 3}}};
  }
  bool HasCome() { return m_server.Now() >= m_leagues.BossComesAt(); }
  // Those of the player's line-up, with their cells.
  std::map<int32_t, int32_t>& Plants() { return m_server.AskingPlayer().Of<Fighters>().AgainstBoss; }

  GameServer& m_server;
  Leagues& m_leagues;
  CountedTasks m_tasks;
  std::map<uint32_t, int32_t> m_next;  // when he comes or goes, as each player knows it
  std::map<uint32_t, Ref<net::CSNotifyGridFightData>> m_plans;
};
}  // namespace

void Page_league_boss(GameServer& server) {
  constexpr uint32_t kBoss = 309;
  constexpr int32_t kChallenge = 9, kChapter = 11001;
  const auto boss = std::make_shared<LeagueBoss>(server);
  Leagues::Of(server).TellBoss = [=] { boss->Tell(); };
  server.OnSecond([=] { boss->Await(); });
  AddMode(server, {.Function = kBoss,
                   .Challenge = kChallenge,
                   .FirstChapter = kChapter,
                   .BeforeFight = [=](int32_t) { boss->Begin(); },
                   .GiveBack = [=] { boss->TakeBackPlants(); },
                   .AfterFight = [=](auto& result, const auto& end) { boss->End(result, end); }});
  server.Gm("bossscore",
            [=](const GmWords& words) { boss->Count(static_cast<int32_t>(NumberIn(words, 0, 1200)), 1); });
  Answer<net::CSGameRecvBoxAwardReq, net::CSGameRecvBoxAwardRes>(
      server, [=](const auto& asked, auto& reply) { boss->OpenBox(asked.Param, *reply.BootyList); });
  Answer<net::CSGridFightEnterReq, net::CSGridFightEnterRes>(
      server, [=](const auto& asked, auto&) { boss->Place(asked); });
}

}  // namespace stand_in
