// What accompanies new plants: rewards for days and levels, and the tasks and the present of the wishes.
#include "proto/activity.h"
#include "proto/god_gift.h"
#include "proto/login_activity.h"
#include "proto/result.h"
#include "proto/second_week.h"
#include "proto/wishing_well.h"
#include "tools/stand_in_server/bag.h"
#include "tools/stand_in_server/battles.h"
#include "tools/stand_in_server/counted_tasks.h"
#include "tools/stand_in_server/messages.h"
#include "tools/stand_in_server/payments.h"
#include "tools/stand_in_server/runs.h"

namespace stand_in {
namespace {
constexpr uint32_t kLogins = 31, kPresent = 86, kEntry = 88;
constexpr uint32_t kLoginGoods = 2501, kLevelGoods = 2510;  // the first goods of each kind
constexpr uint32_t kDaysPrice = 68, kLevelPrice = 30;

struct NewPlant {
  uint32_t Activity, Id, Look;
};
constexpr NewPlant kNewPlants[] = {{33, 111, 1}, {66, 112, 2}};
constexpr uint32_t kRewardedLevels[] = {1, 2, 3, 4, 5};  // the forty draws of three days lead there

struct Growth {
  std::set<uint32_t> Free{}, Paid{};  // claimed levels
  uint32_t Told = 0;                  // the plant's level that the player was told last
};
struct NewPlantProgress {
  std::set<int32_t> Days{}, PaidDays{};
  int32_t DaysBought = 0;               // 0: the player has the free rewards alone
  std::map<uint32_t, Growth> Plants{};  // by activity
};

// However few days there are, the last one brings as many diamonds as the same money buys elsewhere.
void FillDay(net::CSBootyAwardList& free, net::CSBootyAwardList& paid, int32_t day, bool isLast) {
  const auto count = static_cast<uint32_t>(day);
  AddReward(free, kItem, 3802, isLast ? 5 : 1);
  AddReward(free, kItem, 3001, 5 * count);
  AddReward(paid, kDiamonds, 0, isLast ? 10 * kDaysPrice : 50 + 10 * count);
  AddReward(paid, kItem, 3802, isLast ? 10 : 2);
}
void FillFree(net::CSBootyAwardList& rewards, uint32_t place) { AddReward(rewards, kItem, 3002, 5 * (place + 1)); }
void FillPaid(net::CSBootyAwardList& rewards, uint32_t place) {
  AddReward(rewards, kDiamonds, 0, 300 + 60 * place);  // never fewer than the same money buys elsewhere
  AddReward(rewards, kItem, 3802, place + 1);
}

class UpPool {
 public:
  explicit UpPool(GameServer& server)
      : m_server(server),
        m_players(server, kLogins, {"植物庆典", &UpPool::TakeLeft, [this] { TellDayState(); }}),
        m_hasPresent(server, kPresent) {}

  void Enter() {
    TellEntry();
    TellDays();
    for (const NewPlant& plant : kNewPlants) TellPlant(plant);
    TellPresent();
  }

  void ClaimDays(net::CSBootyAwardList& rewards) {
    NewPlantProgress& mine = Mine();
    net::CSBootyAwardList forNobody;
    for (int32_t day = 1; day <= Today(); ++day) {
      const bool takesFree = mine.Days.insert(day).second;
      const bool takesPaid = mine.DaysBought != 0 && mine.PaidDays.insert(day).second;
      if (takesFree || takesPaid)
        FillDay(takesFree ? rewards : forNobody, takesPaid ? rewards : forNobody, day, day == Days());
    }
    RefuseUnless(rewards.AwardItemCnt != 0, kNothingDue);
    GiveRewards(m_server, rewards);
    TellDayState();
  }
  bool HasPaidForDays() { return Mine().DaysBought != 0; }
  void PayForDays() {
    Mine().DaysBought = Days();
    TellDayState();
  }

  void ClaimLevel(uint32_t activity, uint32_t level, net::CSBootyAwardList& rewards) {
    const NewPlant& plant = Known(kNewPlants, activity, &NewPlant::Activity, "there is no such plant");
    const auto place = std::find(std::begin(kRewardedLevels), std::end(kRewardedLevels), level);
    Require(place != std::end(kRewardedLevels), "there is no such level");
    RefuseUnless(level <= LevelOf(plant), kTooLow);
    RefuseUnless(Mine().Plants[activity].Free.insert(level).second, kTakenAlready);
    FillFree(rewards, static_cast<uint32_t>(place - std::begin(kRewardedLevels)));
    GiveRewards(m_server, rewards);
    TellPlantState(plant);
  }
  // Looks for new levels of the plants, which may have been raised on any page.
  void WatchLevels() {
    for (const NewPlant& plant : kNewPlants) {
      if (Mine().Plants[plant.Activity].Told != LevelOf(plant)) TellPlantState(plant);
    }
  }
  bool HasPaidForLevel(const NewPlant& plant, uint32_t place) {
    return Mine().Plants[plant.Activity].Paid.contains(kRewardedLevels[place]);
  }
  void PayForLevel(const NewPlant& plant, uint32_t place) {
    Mine().Plants[plant.Activity].Paid.insert(kRewardedLevels[place]);
    TellPlantState(plant);
  }

  void TakePresent(net::CSBootyAwardList& rewards) {
    RefuseUnless(!std::exchange(m_hasPresent.Mine(), true), kTakenAlready);
    AddReward(rewards, kItem, 3811, 10);
    GiveRewards(m_server, rewards);
    TellPresentState();
  }

 private:
  NewPlantProgress& Mine() { return m_players.Mine(); }
  static void TakeLeft(NewPlantProgress& last, net::CSBootyAwardList& left) {
    for (int32_t day = 1; day <= last.DaysBought; ++day) {
      net::CSBootyAwardList free, paid;
      FillDay(free, paid, day, day == last.DaysBought);
      if (last.PaidDays.insert(day).second) AddUpRewards(left, paid);
    }
    for (auto& [activity, plant] : last.Plants) {
      for (uint32_t place = 0; place < std::size(kRewardedLevels); ++place) {
        const bool isLeft = plant.Free.insert(kRewardedLevels[place]).second;  // later levels don't count any more
        net::CSBootyAwardList free;
        if (isLeft && kRewardedLevels[place] <= plant.Told) FillFree(free, place);
        AddUpRewards(left, free);
      }
    }
  }
  int32_t Days() const { return RewardedDays(m_server, kLogins, 7); }
  int32_t Today() const { return std::min(Days(), static_cast<int32_t>(m_server.TodayIn(kLogins))); }

  void TellEntry() {
    stand_in::Tell<net::CSNotifyActivityEntryConfig>(m_server, [](auto& told) {
      told.ActivityCount = 1;
      told.ActivityList[0]->ActivityID = kEntry;
      told.ActivityList[0]->EntranceName = "植物庆典";
      told.ActivityList[0]->IconType = 1;  // a model
      told.ActivityList[0]->ModlePath = "UI/CelebratedHibiscus";
    });
  }
  void TellDays() {
    stand_in::Tell<net::CSNotifyLoginActCfg>(m_server, [this](auto& told) {
      told.ActivityType = kLogins;
      for (int32_t day = 1; day <= Days(); ++day) {
        net::CSLoginActCfgEntry& entry = *told.LoginActList[static_cast<size_t>(told.LoginActCnt++)];
        entry.ActivityType = kLogins;
        entry.LoginDay = day;
        entry.PPPShopID = kLoginGoods;
        entry.ActResrcID = 1;
        FillDay(*entry.LoginBootyList, *entry.PPPBootyList, day, day == Days());
      }
    });
    TellDayState();
  }
  void TellDayState() {
    constexpr uint8_t kNone = 0, kCanClaim = 2, kClaimed = 3;
    stand_in::Tell<net::CSNotifyLoginActData>(m_server, [&](auto& told) {
      const NewPlantProgress& mine = Mine();
      told.ActivityType = kLogins;
      told.IsPPP = mine.DaysBought != 0;
      for (int32_t day = 1; day <= Days(); ++day) {
        net::CSLoginActEntry& entry = *told.LoginActList[told.LoginActCnt++];
        const uint8_t due = day <= Today() ? kCanClaim : kNone;
        entry.LoginDay = day;
        entry.LoginStatus = mine.Days.contains(day) ? kClaimed : due;
        entry.PPPStatus = mine.PaidDays.contains(day) ? kClaimed : mine.DaysBought != 0 ? due : kNone;
      }
    });
  }

  void TellPlant(const NewPlant& plant) {
    stand_in::Tell<net::CSNotifyPlantUpLevelActCfg>(m_server, [&](auto& told) {
      told.ActivityType = told.ActivityID = plant.Activity;
      told.PlantID = plant.Id;
      for (uint32_t place = 0; place < std::size(kRewardedLevels); ++place) {
        net::CSPlantUpLevelActAwardCfgEntry& entry = *told.BootyList[told.BootyCnt++];
        entry.Level = kRewardedLevels[place];
        entry.GoodID = GoodsOf(plant, place);
        entry.ActResrcID = plant.Look;
        FillFree(*entry.FreeBootyAwardList, place);
        FillPaid(*entry.PPPBootyAwardList, place);
      }
    });
    TellPlantState(plant);
  }
  uint32_t LevelOf(const NewPlant& plant) {
    const auto& raised = m_server.AskingPlayer().Of<Fighters>().Plants;
    const auto own = raised.find(static_cast<int32_t>(plant.Id));
    return own == raised.end() ? 0 : static_cast<uint32_t>(own->second.Level);
  }
  void TellPlantState(const NewPlant& plant) {
    stand_in::Tell<net::CSNotifyPlantUpLevelActData>(m_server, [&](auto& told) {
      Growth& mine = Mine().Plants[plant.Activity];
      told.ActivityType = told.ActivityID = plant.Activity;
      told.Level = mine.Told = LevelOf(plant);
      for (uint32_t level : kRewardedLevels) {
        net::CSPlantUpLevelActAwardEntry& entry = *told.BootyList[told.BootyCnt++];
        entry.Level = level;
        entry.FreeBootyReceived = mine.Free.contains(level);
        entry.PPPBootyReceived = mine.Paid.contains(level);
      }
    });
  }

  void TellPresent() {
    stand_in::Tell<net::CSNotifyCommGodGiftConfig>(m_server, [](auto& told) {
      told.ActivityType = told.ActivityID = kPresent;
      AddReward(*told.BootyAwardList, kItem, 3811, 10);
    });
    TellPresentState();
  }
  void TellPresentState() {
    stand_in::Tell<net::CSNotifyCommGodGiftData>(m_server, [this](auto& told) {
      told.ActivityType = kPresent;
      told.IsGetAward = m_hasPresent.Mine();
    });
  }

 public:
  static uint32_t GoodsOf(const NewPlant& plant, uint32_t place) {
    return kLevelGoods + 10 * (plant.Look - 1) + place;
  }

 private:
  GameServer& m_server;
  OfRun<NewPlantProgress> m_players;
  OfRun<bool> m_hasPresent;
};

void Sell(GameServer& server, const std::shared_ptr<UpPool>& pool) {
  Sell(server, kLoginGoods,
       {.Price = kDaysPrice,
        .Name = "进阶登录奖励",
        .OnSold = [=] { pool->PayForDays(); },
        .Activities = {kLogins},
        .IsSoldOut = [=](uint32_t) { return pool->HasPaidForDays(); }});
  for (const NewPlant& plant : kNewPlants) {
    for (uint32_t place = 0; place < std::size(kRewardedLevels); ++place) {
      Sell(server, UpPool::GoodsOf(plant, place),
           {.Price = kLevelPrice,
            .Name = "成长礼包",
            .Rewards = [place](net::CSBootyAwardList& rewards) { FillPaid(rewards, place); },
            .OnSold = [=, &plant] { pool->PayForLevel(plant, place); },
            .Activities = {plant.Activity},
            .IsSoldOut = [=, &plant](uint32_t) { return pool->HasPaidForLevel(plant, place); }});
    }
  }
}

void ServeWishTasks(GameServer& server) {
  constexpr uint32_t kWishTasks = 85, kWishTicket = 3811, kWayToStars = 44;
  const CountedTasks::Kind kWishes = {
      .Name = "许愿任务",
      .Activity = kWishTasks,
      .Reward = kWishTicket,
      .Way = kWayToStars,
      .Rows = {
          {"向星空许愿1次", 1, 1}, {"向星空许愿3次", 3, 2}, {"向星空许愿5次", 5, 3}, {"向星空许愿10次", 10, 5}}};
  const auto tasks = std::make_shared<CountedTasks>(server, kWishes);
  server.After(net::CSWishingWellReq::kCommand,
               [=](const Packet& request) { tasks->Count(Unpacked<net::CSWishingWellReq>(request)->BuyCnt); });
}
}  // namespace

void Page_up_pool(GameServer& server) {
  auto pool = std::make_shared<UpPool>(server);
  Sell(server, pool);
  server.EachDay([=] { pool->Enter(); });
  for (uint32_t activity : {kLogins, kPresent}) server.OnRun(activity, [=] { pool->Enter(); });
  server.OnSecond([=] { pool->WatchLevels(); });
  ServeWishTasks(server);

  Answer<net::CSOneKeyLoginActSignReq, net::CSOneKeyLoginActSignRes>(
      server, [=, &server](const auto& asked, auto& reply) {
        Require(asked.ActivityType == kLogins, "there are no such days");
        RefuseUnless(server.IsOpen(kLogins), kIsOver);
        pool->ClaimDays(*reply.BootyAwardList);
      });
  Answer<net::CSPlantUpLevelActRecvReq, net::CSPlantUpLevelActRecvRes>(
      server, [=](const auto& asked, auto& reply) {
        pool->ClaimLevel(asked.ActivityType, asked.Level, *reply.BootyAwardList);
      });
  Answer<net::CSCommGodGiftAwardReq, net::CSCommGodGiftAwardRes>(
      server, [=, &server](const auto& asked, auto& reply) {
        Require(asked.ActivityType == kPresent, "there is no such present");
        RefuseUnless(server.IsOpen(kPresent), kIsOver);
        pool->TakePresent(*reply.BootyAwardList);
      });
}

}  // namespace stand_in
