// The bosses that everybody fights: what a player has done to them. The boss of all servers changes: the line
// "nextboss" brings the next one at once, "bossdamage 250000" stands for a fight. With "bosshours 1" both keep the
// hours on their cards, and the boss of leagues his, as the calendar wants it; testers can fight them at any time.
#include <algorithm>

#include "config/rows/challenge.h"
#include "game/tables/challenge_config_managers.h"
#include "proto/activity.h"
#include "proto/battle_check.h"
#include "proto/battle_run.h"
#include "proto/chapter_result.h"
#include "proto/game_play_notify.h"
#include "proto/level.h"
#include "proto/result.h"
#include "tools/stand_in_server/bag.h"
#include "tools/stand_in_server/messages.h"
#include "tools/stand_in_server/modes.h"
#include "tools/stand_in_server/rankings.h"

namespace stand_in {
namespace {
constexpr uint32_t kWorldBoss = 107, kCrossWorldBoss = 124;  // functions
constexpr uint32_t kBossCoins = 12, kCrossBossCoins = 22;    // rewards
constexpr int32_t kFirstOfAllServers = 8001, kBosses = 2;
uint32_t ActivityOf(uint32_t boss) { return boss == kWorldBoss ? 17 : 157; }

struct Damage {
  uint32_t Day = 0;
  uint64_t Best = 0, Last = 0, Total = 0;
  int32_t Stage = 0;
};
void FillRewards(net::CSBootyAwardList& rewards, uint32_t coins, uint64_t damage) {
  AddReward(rewards, coins, 0, 20 + static_cast<uint32_t>(std::min<uint64_t>(damage / 15000, 180)));
  AddReward(rewards, kItem, 3001, 3);
}

class Bosses {
 public:
  explicit Bosses(GameServer& server) : m_server(server) {}

  // Both come each day, and stay until midnight.
  void Come() {
    const uint32_t today = m_server.Today();
    for (uint32_t boss : {kWorldBoss, kCrossWorldBoss}) {
      if (m_server.Now() < ComesAt(boss, 0) || std::exchange(m_cameOn[boss], today) == today) continue;
      m_server.OpenActivity(ActivityOf(boss), 1);
    }
  }
  void KeepHours(bool isOn) {
    m_server.Of<BossHours>().AreKept = isOn;
    for (uint32_t boss : {kWorldBoss, kCrossWorldBoss}) m_server.CloseActivity(ActivityOf(boss));
    m_cameOn.clear();
    Come();
  }
  bool IsThere(uint32_t boss) const { return m_server.IsOpen(ActivityOf(boss)); }
  uint32_t ComesNext(uint32_t boss) const {
    const uint32_t today = ComesAt(boss, 0);
    return today > m_server.Now() ? today : ComesAt(boss, 1);
  }

  void TellWorldBoss() {
    Tell<net::CSNotifyWorldBossData>(m_server, [&](auto& told) {
      const ModeOfDay& today = Today(m_server, kWorldBoss);
      const Damage& done = Mine(kWorldBoss);
      told.ChallengeCnt = static_cast<int16_t>(today.Used);
      told.BuyChallengeCnt = static_cast<int16_t>(today.Bought);
      told.DailyTotalDamage = done.Total;
      told.DailyMaxDamage = done.Best;
      told.LastStage = done.Stage;
    });
  }
  void TellCrossWorldBoss() {
    Tell<net::CSNotifyCrossWorldBossData>(m_server, [&](auto& told) {
      const ModeOfDay& today = Today(m_server, kCrossWorldBoss);
      const Damage& done = Mine(kCrossWorldBoss);
      told.LastDamage = static_cast<int64_t>(done.Last);
      told.TotalDamage = static_cast<int64_t>(done.Total);
      told.BattleCount = today.Used;
      told.BuyBattleNum = today.Bought;
      told.ChapterID = BossOf(0);
      told.NextChapterID = BossOf(1);
      told.NextChapterTime = static_cast<int32_t>(ComesAt(kCrossWorldBoss, 1));
    });
  }
  // Each of the bosses of all servers reigns for a day.
  int32_t BossOf(uint32_t daysAhead) const {
    return kFirstOfAllServers +
           static_cast<int32_t>((m_server.Today() + m_ahead + daysAhead) % static_cast<uint32_t>(kBosses));
  }
  void NextBoss() {
    ++m_ahead;
    TellCrossWorldBoss();
  }

  void Fought(uint32_t boss, uint64_t damage, int32_t stage) {
    Damage& done = Mine(boss);
    done.Best = std::max(done.Best, damage);
    done.Last = damage;
    done.Total += damage;
    done.Stage = stage;
    // The day of a ranking begins at midnight, before that of the attempts.
    const RankId ranking = boss == kWorldBoss ? RANKID_WORLD_BOSS : RANKID_CROSS_WORLD_BOSS;
    m_server.AskingPlayer().Of<Ranked>().Scores[ranking] += damage;
  }
  // What was done to the boss of yesterday does nothing to the next one.
  void EndFight(uint32_t boss, uint64_t damage, const net::CSNotifyFinChapter& result) {
    const bool isHe = boss == kCrossWorldBoss ? result.Chapter->ChapterID == BossOf(0) : HasBegunToday(m_server);
    if (isHe) Fought(boss, damage, result.Stage);
  }
  void Sweep(uint32_t boss, uint32_t coins, net::CSBootyAwardList& rewards) {
    RefuseUnless(IsThere(boss), kIsOver);
    const Damage done = Mine(boss);
    const uint64_t damage = boss == kWorldBoss ? done.Best : done.Last;
    Require(damage > 0, "he hasn't fought him yet");
    Fought(boss, damage, done.Stage);
    FillRewards(rewards, coins, damage);
  }

 private:
  // The damage counts for a day: that to the boss of all servers until midnight, when the next one comes, the
  // other until there are new attempts. Sweeps of the former repeat the last fight, whenever that was.
  Damage& Mine(uint32_t boss) {
    Damage& mine = m_damage[{m_server.Asking(), boss}];
    const uint32_t day = boss == kCrossWorldBoss ? m_server.Today() : Today(m_server, boss).Day;
    if (mine.Day != day) mine = {.Day = day, .Last = boss == kWorldBoss ? 0 : mine.Last};
    return mine;
  }

  uint32_t ComesAt(uint32_t boss, uint32_t daysAhead) const {
    const auto function = static_cast<ResDef::FuncType>(boss);
    const bool isLate = m_server.Of<BossHours>().AreKept;
    const auto card = isLate ? ChallengeConfigMgr::Instance().GetChallengeCfgBySysOpenID(function) : nullptr;
    return m_server.Midnight(daysAhead) + (card ? static_cast<uint32_t>(card->OpenTime) : 0);
  }

  GameServer& m_server;
  std::map<uint32_t, uint32_t> m_cameOn;                     // the day, by function
  std::map<std::pair<uint32_t, uint32_t>, Damage> m_damage;  // by account and function
  uint32_t m_ahead = 0;
};

ChallengeMode ModeOfBoss(const std::shared_ptr<Bosses>& bosses, uint32_t boss, uint32_t coins) {
  ChallengeMode mode{.Function = boss, .Free = 2, .CanBuy = 3, .PriceId = 63};
  mode.AfterFight = [=](net::CSNotifyFinChapter& result, const net::CSBattleRunCheckData& end) {
    const auto damage = static_cast<uint64_t>(std::max<int64_t>(end.PlayerRunData[0]->TotalDamage, 0));
    if (damage == 0) return;
    bosses->EndFight(boss, damage, result);
    FillRewards(*result.BootyAwardList, coins, damage);
  };
  mode.Sweep = [=](const auto&, auto& reply) { bosses->Sweep(boss, coins, *reply.BootyList); };
  return mode;
}
}  // namespace

void Page_bosses(GameServer& server) {
  auto bosses = std::make_shared<Bosses>(server);
  bosses->Come();
  server.OnNewDay([=] { bosses->Come(); });
  server.OnSecond([=] { bosses->Come(); });

  ChallengeMode ofThisServer = ModeOfBoss(bosses, kWorldBoss, kBossCoins);
  ofThisServer.Challenge = 1;
  ofThisServer.FirstChapter = 5001;
  ofThisServer.BeforeFight = [=](int32_t) { RefuseUnless(bosses->IsThere(kWorldBoss), kIsOver); };
  ofThisServer.Tell = [=] { bosses->TellWorldBoss(); };
  AddMode(server, ofThisServer);
  ChallengeMode ofAllServers = ModeOfBoss(bosses, kCrossWorldBoss, kCrossBossCoins);
  ofAllServers.Challenge = 6;
  ofAllServers.FirstChapter = kFirstOfAllServers;
  ofAllServers.BeforeFight = [=](int32_t chapter) {
    RefuseUnless(bosses->IsThere(kCrossWorldBoss) && chapter == bosses->BossOf(0), kIsOver);
  };
  ofAllServers.Tell = [=] { bosses->TellCrossWorldBoss(); };
  AddMode(server, ofAllServers);

  Answer<net::CSGetActivityNextOpenTimeReq, net::CSGetActivityNextOpenTimeRes>(
      server, [=](const auto& asked, auto& reply) {
        const bool isOfAll = static_cast<uint32_t>(asked.ActivityType) == ActivityOf(kCrossWorldBoss);
        reply.ActivityType = asked.ActivityType;
        reply.OpenTime = static_cast<int32_t>(bosses->ComesNext(isOfAll ? kCrossWorldBoss : kWorldBoss));
      });
  server.Gm("bosshours", [=](const GmWords& words) { bosses->KeepHours(NumberIn(words, 0) != 0); });
  server.Gm("bossdamage", [=](const GmWords& words) {
    for (uint32_t boss : {kWorldBoss, kCrossWorldBoss}) bosses->Fought(boss, NumberIn(words, 0, 250000), 1);
    bosses->TellWorldBoss();
    bosses->TellCrossWorldBoss();
  });
  server.Gm("nextboss", [=](const GmWords&) { bosses->NextBoss(); });
}

}  // namespace stand_in
