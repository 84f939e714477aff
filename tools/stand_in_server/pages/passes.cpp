// Battle passes: stages that the player finishes and tasks that he does raise them; two columns and levels are
// sold. Who plays two chapters a day reaches the last level some days before the round ends.
#include <algorithm>

#include "config/rows/activity.h"
#include "config/rows/home_farm.h"
#include "game/tables/home_config_mgr.h"
#include "proto/battle_pass.h"
#include "proto/farm_own.h"
#include "proto/farm_visit.h"
#include "proto/game_play.h"
#include "proto/result.h"
#include "tools/stand_in_server/bag.h"
#include "tools/stand_in_server/counted_tasks.h"
#include "tools/stand_in_server/deeds.h"
#include "tools/stand_in_server/duels.h"
#include "tools/stand_in_server/farm.h"
#include "tools/stand_in_server/messages.h"
#include "tools/stand_in_server/payments.h"
#include "tools/stand_in_server/privileges.h"
#include "tools/stand_in_server/runs.h"

namespace stand_in {
namespace {
using ResDef::ActivityType;
constexpr uint32_t kPassLevels = 40, kRoundDays = 28, kScoreOfStage = 60;
// Those of four weeks are all that the team pass needs. PlayerExpConfig tells players how much a week can bring.
constexpr uint32_t kScoreOfTask = 600;
constexpr uint32_t kFree = 1, kStar = 2, kSuper = 3;
constexpr auto kTowerPass = ActivityType::ACTIVITY_TYPE_ELEMENT_TOWER_ZHAN_LING;
constexpr auto kFarm = ActivityType::ACTIVITY_TYPE_HOME_FARM_ZHANGLING;
constexpr int32_t MorePlants(uint32_t column) { return column == kSuper ? 2 : 1; }  // on the boards of towers
constexpr uint32_t kTeamTasks = static_cast<uint32_t>(ActivityType::ACTIVITY_TYPE_TEAM_WORK_TASK_ACT);
constexpr uint32_t kTeamFunction = 707;  // lets a player see both the pass and the tasks

struct Kind {
  ActivityType Activity;
  uint32_t Function;  // lets a player see it
  uint32_t StarGoods, SuperGoods;
  const char *Name, *Text;
  bool IsRaisedByStages = true;
};
constexpr Kind kKinds[] = {
    {ActivityType::ACTIVITY_TYPE_TILI_ZHAN_LING, 630, 2401, 2402, "体力战令", "完成关卡即可获得积分"},
    {ActivityType::ACTIVITY_TYPE_SHENGWU_ZHAN_LING_ACT, 708, 2403, 2404, "神兽战令", "完成关卡，与神兽一起成长"},
    {ActivityType::ACTIVITY_TYPE_TEAM_WORK_ZHAN_LING_ACT, kTeamFunction, 2405, 2406, "组队战令",
     "完成组队任务获得积分", false},
    {ActivityType::ACTIVITY_TYPE_ELEMENT_TOWER_ZHAN_LING, 737, 2409, 2410, "元素战令", "完成关卡即可获得积分"},
    {ActivityType::ACTIVITY_TYPE_PVP_ZHANGLING, 726, 2415, 2416, "对决战令", "赢得对决或完成关卡得积分"},
    {kFarm, 722, 2407, 2408, "农场战令", "照料农场即可获得积分", false},
    {ActivityType::ACTIVITY_TYPE_GROWTH_FUND, 623, 2411, 2412, "成长基金", "完成关卡，一路成长，一路领奖"},
};
constexpr uint32_t NeedOf(uint32_t level) { return 100 + level / 10 * 50; }

// What each column gives again and again; every tenth level gives more of it. All together are worth what the
// levels cost.
constexpr std::pair<uint32_t, uint32_t> kRewards[3][4] = {{{3001, 10}, {2101, 10}, {3002, 10}, {3003, 2}},
                                                          {{3002, 20}, {2107, 10}, {3003, 4}, {3009, 2}},
                                                          {{3004, 1}, {3001, 20}, {3009, 2}, {3908, 1}}};
void FillReward(net::CSBootyAwardList& list, uint32_t column, uint32_t level) {
  auto [item, count] = kRewards[column - kFree][(level - 1) % 4];
  // Pieces for each of the first four plants in turn: nobody needs so many of one.
  constexpr uint32_t kPieces = 2101, kPlants = 4;
  if (item == kPieces) item += level / 4 % kPlants;
  AddReward(list, kItem, item, level % 10 == 0 ? count * 5 : count);
}

struct PassRecord {
  uint32_t Level = 0, Score = 0;                      // 0: the player has not begun
  std::set<uint32_t> Bought{};                        // columns
  std::set<std::pair<uint32_t, uint32_t>> Claimed{};  // level and column
};

class Passes {
 public:
  explicit Passes(GameServer& server)
      : m_server(server),
        m_tasks(server, {.Name = "组队任务",
                         .Activity = kTeamTasks,
                         .Reward = 3001,
                         .Way = 306,
                         .Rows = {{"完成1波战斗", 1, 10}, {"完成3波战斗", 3, 20}, {"完成10波战斗", 10, 30}},
                         .IsWeekly = true,
                         .Function = kTeamFunction}) {
    const auto keepOpen = [&](ActivityType activity) {
      server.KeepOpen(static_cast<uint32_t>(activity), [this, activity] { return DaysOfRound(activity); });
    };
    for (const Kind& kind : kKinds) {
      keepOpen(kind.Activity);
      m_records.try_emplace(kind.Activity, server, static_cast<uint32_t>(kind.Activity),
                            OfRun<PassRecord>::Left{kind.Name, &TakeLeft, [] {}, kind.Function});
    }
    keepOpen(ActivityType::ACTIVITY_TYPE_TEAM_WORK_TASK_ACT);
  }

  void Enter() {
    for (const Kind& kind : kKinds) {
      TellLevels(kind);
      TellRecord(kind.Activity);
    }
  }
  void TellRecord(ActivityType activity) {
    const PassRecord& mine = Mine(activity);
    if (activity == kTowerPass) {
      int32_t& more = m_server.AskingPlayer().Of<TowerPass>().MorePlants;
      more = 0;
      for (uint32_t column : mine.Bought) more += MorePlants(column);
    }
    if (activity == kFarm) GivePrivileges(mine.Bought);
    stand_in::Tell<net::CSNotifyZhanLingData>(m_server, [&](auto& told) {
      told.ActivityType = static_cast<int32_t>(activity);
      told.CurrRound = 1;
      told.CurrRoundEndTime = m_server.EndOf(static_cast<uint32_t>(activity));
      told.BuyStar = mine.Bought.contains(kStar);
      told.BuySuper = mine.Bought.contains(kSuper);
      told.Level = mine.Level;
      told.Score = mine.Score;
      for (auto [level, column] : mine.Claimed) {
        told.AwardList[told.AwardCnt]->Level = level;
        told.AwardList[told.AwardCnt++]->AwardType = static_cast<uint8_t>(column);
      }
    });
  }
  void Raise(ActivityType activity, uint32_t score) {
    PassRecord& mine = Mine(activity);
    mine.Score += score;
    while (mine.Level < kPassLevels && mine.Score >= NeedOf(mine.Level)) mine.Score -= NeedOf(mine.Level++);
    TellRecord(activity);
  }
  void FinishStage(int32_t waves = 1) {
    for (const Kind& kind : kKinds)
      if (kind.IsRaisedByStages) Raise(kind.Activity, kScoreOfStage);
    for (uint32_t done = m_tasks.Count(static_cast<uint32_t>(waves)); done > 0; --done) {
      GiveMoney(m_server, kScoreOfTeamPass, kScoreOfTask);  // the page shows how much it was this week
      Raise(ActivityType::ACTIVITY_TYPE_TEAM_WORK_ZHAN_LING_ACT, kScoreOfTask);
    }
  }
  bool IsBought(ActivityType activity, uint32_t column, uint32_t round) {
    return m_records.at(activity).Mine(round).Bought.contains(column);
  }
  // In the round in which he has ordered it, which may be over: then what it brings comes by mail.
  void Sell(ActivityType activity, uint32_t column, uint32_t round) {
    OfRun<PassRecord>& records = m_records.at(activity);
    records.Mine(round).Bought.insert(column);
    TellRecord(activity);
    records.SendLeft();
  }

  void Claim(const net::CSZhanLingRecvAwardReq& asked, net::CSBootyAwardList& rewards) {
    const ActivityType activity = KindOf(asked.ActivityType).Activity;
    PassRecord& mine = Mine(activity);
    TakeDue(mine, rewards, [&](uint32_t level, uint32_t column) {
      return asked.GetAllAward != 0 || (asked.Level == level && asked.AwardType == column);
    });
    RefuseUnless(rewards.AwardItemCnt != 0, kNothingDue);
    GiveRewards(m_server, rewards);
    TellRecord(activity);
  }
  // Buys levels: each point of the score that they need costs a diamond.
  void BuyLevels(ActivityType activity, uint32_t level) {
    // What was asked for at the end of the last round would buy other levels in the next one.
    const GameServer::Run round = m_server.RunOf(static_cast<uint32_t>(activity));
    const bool hasJustBegun = round.Number > 1 && m_server.Now() < round.Since + kBehind;
    RefuseUnless(m_server.IsOpen(static_cast<uint32_t>(activity)) && !hasJustBegun, kIsOver);
    PassRecord& mine = Mine(activity);
    RefuseUnless(level > mine.Level && level <= kPassLevels, kHighest);
    uint32_t price = 0;
    for (uint32_t i = mine.Level; i < level; ++i) price += NeedOf(i);
    price -= std::min(price, mine.Score);
    Pay(m_server, {.MoneyType = kDiamonds, .Money = price});
    mine.Level = level;
    mine.Score = 0;
    TellRecord(activity);
  }

  static const Kind& KindOf(int32_t activity) {
    return Known(kKinds, static_cast<ActivityType>(activity), &Kind::Activity, "there is no such pass");
  }

 private:
  // The pass of duels goes with their season. The others have whole weeks, for which the team has its tasks.
  uint32_t DaysOfRound(ActivityType activity) const {
    constexpr uint32_t kWeek = 7, kWeeks = kRoundDays / kWeek;
    const uint32_t today = m_server.Today();
    if (activity == ActivityType::ACTIVITY_TYPE_PVP_ZHANGLING) return DuelSeasonAfter(today) - today;
    const uint32_t daysOfWeek = GameServer::DayOf(m_server.Monday()) - today;
    if (activity == ActivityType::ACTIVITY_TYPE_TEAM_WORK_TASK_ACT) return daysOfWeek;
    return daysOfWeek + kWeek * (kWeeks - 1 - GameServer::WeekOf(m_server.Now()) % kWeeks);
  }
  // Gives the bought privileges as long as the round lasts.
  void GivePrivileges(const std::set<uint32_t>& bought) {
    using enum ResDef::HomeConstantType;
    if (!HasFarms()) return;
    std::set<int32_t>& owned = m_server.AskingPlayer().Of<FarmPass>().Privileges;
    const std::set<int32_t> before = owned;
    for (const auto& [column, group] : {std::pair(kStar, FARM_PARAM_TYPE_ROLE_PRO_ZHANLING_PRICILEGE_ID),
                                        std::pair(kSuper, FARM_PARAM_TYPE_ROLE_MAX_ZHANLING_PRICILEGE_ID)}) {
      const auto privilege = static_cast<int32_t>(FarmConstant(group));
      bought.contains(column) ? void(owned.insert(privilege)) : void(owned.erase(privilege));
    }
    if (owned != before) Farm::Of(m_server).TellOwn();
  }

  // Adds the rewards of all levels that the player has reached and not claimed yet, each kind once.
  template <class IsAsked>
  static void TakeDue(PassRecord& mine, net::CSBootyAwardList& rewards, IsAsked isAsked) {
    std::map<uint32_t, uint32_t> items;
    for (uint32_t level = 1; level <= mine.Level; ++level) {
      for (uint32_t column : {kFree, kStar, kSuper}) {
        const bool isOwned = column == kFree || mine.Bought.contains(column);
        if (!isOwned || !isAsked(level, column) || !mine.Claimed.insert({level, column}).second) continue;
        net::CSBootyAwardList one;
        FillReward(one, column, level);
        items[static_cast<uint32_t>(one.AwardItem[0]->AwardItemID)] +=
            static_cast<uint32_t>(one.AwardItem[0]->AwardItemCnt);
      }
    }
    for (auto [item, count] : items) AddReward(rewards, kItem, item, count);
  }
  static void TakeLeft(PassRecord& last, net::CSBootyAwardList& left) {
    TakeDue(last, left, [](uint32_t, uint32_t) { return true; });
  }
  PassRecord& Mine(ActivityType activity) {
    PassRecord& mine = m_records.at(activity).Mine();
    mine.Level = std::max(mine.Level, 1u);
    return mine;
  }

  void TellLevels(const Kind& kind) {
    stand_in::Tell<net::CSNotifyZhanLingCfg>(m_server, [&](auto& told) {
      told.ActivityType = static_cast<int32_t>(kind.Activity);
      told.BaseCfgCnt = 1;
      net::CSZhanLingBaseCfgEntry& base = *told.BaseCfgList[0];
      base.StarGoodsID = kind.StarGoods;
      base.SuperGoodsID = kind.SuperGoods;
      base.Desc = kind.Text;
      base.RoundDays = kRoundDays;
      base.IsOpenBuyScore = 1;
      base.BuyScoreCurrencyType = static_cast<int32_t>(kDiamonds);
      base.BuyScoreConverRatio = 1;
      if (kind.Activity == kTowerPass) {
        for (uint32_t column : {kStar, kSuper}) {
          net::CSZhanLingPrivilegeCfg& privilege = *told.PrivilegeCfgList[told.PrivilegeCfgCnt++];
          privilege.ActivityType = static_cast<uint32_t>(kind.Activity);
          privilege.ZhanLingType = column;
          privilege.PrivilegeEntryCfgCnt = 1;
          privilege.PrivilegeEntryCfgList[0]->ID = 1;
          privilege.PrivilegeEntryCfgList[0]->Param = MorePlants(column);
          privilege.PrivilegeEntryCfgList[0]->Text = "元素之塔中可多放{0}株植物";
          privilege.PrivilegeEntryCfgList[0]->IsBattle = 1;
        }
      }
      AddReward(*base.StarPPPBootyList, kDiamonds, 0, 100);
      AddReward(*base.StarPPPBootyList, kItem, 3003, 5);
      AddReward(*base.SuperPPPBootyList, kDiamonds, 0, 300);
      AddReward(*base.SuperPPPBootyList, kItem, 3004, 5);
      for (uint32_t level = 1; level <= kPassLevels; ++level) {
        net::CSZhanLingLevelCfgEntry& row = *told.LevelCfgList[told.LevelCfgCnt++];
        row.Round = 1;
        row.Level = level;
        row.UpNeedScore = NeedOf(level);
        row.IsRecommend = level % 10 == 0;
        FillReward(*row.NormalBootyList, kFree, level);
        FillReward(*row.StarBootyList, kStar, level);
        FillReward(*row.SuperBootyList, kSuper, level);
      }
    });
  }

  GameServer& m_server;
  std::map<ActivityType, OfRun<PassRecord>> m_records;
  CountedTasks m_tasks;
};

void SellColumns(GameServer& server, const std::shared_ptr<Passes>& passes) {
  for (const Kind& kind : kKinds) {
    const ActivityType activity = kind.Activity;
    const auto sell = [&](uint32_t goods, int32_t price, uint32_t column, const char* name) {
      Sell(server, goods,
           {.Price = price,
            .Name = std::string(kind.Name) + name,
            .Rewards =
                [column](net::CSBootyAwardList& rewards) {
                  AddReward(rewards, kDiamonds, 0, column == kStar ? 100 : 300);
                  AddReward(rewards, kItem, column == kStar ? 3003 : 3004, 5);
                },
            .Activities = {static_cast<uint32_t>(activity)},
            .OnSoldFor = [=](uint32_t round) { passes->Sell(activity, column, round); },
            .IsSoldOut = [=](uint32_t round) { return passes->IsBought(activity, column, round); }});
    };
    sell(kind.StarGoods, 30, kStar, "（进阶）");
    sell(kind.SuperGoods, 68, kSuper, "（豪华）");
  }
}

// Counts each land on which the player has done that work.
template <class Work>
void RaiseByFarmWork(GameServer& server, const std::shared_ptr<Passes>& passes) {
  constexpr uint32_t kScoreOfLand = 10;
  server.After(Work::kCommand, [=](const Packet& request) {
    passes->Raise(kFarm, kScoreOfLand * static_cast<uint32_t>(Unpacked<Work>(request)->LandCnt));
  });
}
}  // namespace

void Page_passes(GameServer& server) {
  auto passes = std::make_shared<Passes>(server);
  SellColumns(server, passes);
  server.EachDay([=] { passes->Enter(); });
  server.Of<Deeds>().AfterWaves.push_back([=](int32_t waves) { passes->FinishStage(waves); });
  // Who names an opponent wins a duel without a battle.
  server.After(net::CSGamePlaySaoDangReq::kCommand, [=](const Packet& request) {
    if (Unpacked<net::CSGamePlaySaoDangReq>(request)->TargetRoleID == 0) return;
    passes->Raise(ActivityType::ACTIVITY_TYPE_PVP_ZHANGLING, kScoreOfStage);
  });
  RaiseByFarmWork<net::CSFarmSeedReq>(server, passes);
  RaiseByFarmWork<net::CSFarmManureReq>(server, passes);
  RaiseByFarmWork<net::CSFarmHarvestReq>(server, passes);
  RaiseByFarmWork<net::CSFarmHelpManureReq>(server, passes);
  Answer<net::CSZhanLingRecvAwardReq, net::CSZhanLingRecvAwardRes>(
      server, [=](const auto& asked, auto& reply) { passes->Claim(asked, *reply.BootyList); });
  Answer<net::CSZhanLingForceUpLvReq, net::CSZhanLingForceUpLvRes>(server, [=](const auto& asked, auto& reply) {
    const ActivityType activity = Passes::KindOf(static_cast<int32_t>(asked.ActivityType)).Activity;
    reply.ActivityType = asked.ActivityType;
    reply.Level = asked.Level;
    passes->BuyLevels(activity, asked.Level);
  });
  // "pass 63 500": so much more score; "finishstage 3": as if the player had finished so many stages
  server.Gm("pass", [=](const GmWords& words) {
    passes->Raise(Passes::KindOf(static_cast<int32_t>(NumberIn(words, 0))).Activity, NumberIn(words, 1, 100));
  });
  server.Gm("finishstage", [=](const GmWords& words) {
    for (uint32_t i = 0; i < NumberIn(words, 0); ++i) passes->FinishStage();
  });
}

}  // namespace stand_in
