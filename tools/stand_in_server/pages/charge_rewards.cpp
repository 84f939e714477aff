// Rewards for spending: the first charge, all that was charged, days with a charge, and what was spent of the
// game's own currencies. The line "charge 30" stands for a purchase with money.
#include "proto/cumulative.h"
#include "proto/first_recharge.h"
#include "proto/make_up_recharge.h"
#include "proto/result.h"
#include "tools/stand_in_server/bag.h"
#include "tools/stand_in_server/deeds.h"
#include "tools/stand_in_server/messages.h"
#include "tools/stand_in_server/payments.h"
#include "tools/stand_in_server/runs.h"
#include "tools/stand_in_server/steps.h"

namespace stand_in {
namespace {
constexpr int32_t kDiamondsEach = 10;  // diamonds for each unit of money
constexpr int32_t kChargeDays = 7;
constexpr int32_t kFirstGoods = 2201;
constexpr uint32_t kFirstCharge = 2, kChargeTotal = 6;  // activities; those with an end go together

struct Mark {
  int32_t Needed;
  uint32_t Diamonds;
};
constexpr Mark kChargeTotals[] = {{6, 30}, {30, 100}, {68, 200}, {128, 500}, {328, 1200}};
constexpr Mark kSpendings[] = {{100, 20}, {300, 60}, {1000, 200}, {3000, 500}};  // of diamonds
constexpr int32_t kDayTiers[] = {60, 300};                                       // of each day
constexpr int32_t kMilestones[] = {3, 5, 7};

struct Spender {
  int32_t Total = 0, Spent = 0;
  std::set<int32_t> Totals{}, Spendings{};                           // claimed
  std::map<int32_t, int32_t> Days{};                                 // diamonds, by day of the activity
  std::set<std::pair<int32_t, int32_t>> DayRewards{}, Milestones{};  // day and tier
};
struct FirstCharges {
  struct Tier {
    uint32_t Paid = 0, Claimed = 0, LastClaim = 0;
  };
  int32_t Total = 0;
  std::map<uint32_t, Tier> Tiers{};
};

void FillDay(net::CSBootyAwardList& list, int32_t tier) {
  AddReward(list, kItem, 3001, static_cast<uint32_t>(tier) / 12);
  AddReward(list, kItem, 3002, static_cast<uint32_t>(tier) / 30);
}

class Rewards {
 public:
  explicit Rewards(GameServer& server)
      : m_server(server), m_spenders(server, kChargeTotal, {"充值与消费", &Rewards::TakeLeft, [] {}}) {}

  void Enter() {
    TellDays();
    TellFirsts();
    TellFirstState();
  }

  void Paid(int32_t money) {
    Spender& mine = Mine();
    mine.Total += money;
    FirstCharges& first = First();
    first.Total += money;
    for (uint32_t tier : {2u, 3u}) {
      if (first.Total >= static_cast<int32_t>(NeededFor(tier))) Unlock(tier);
    }
    if (Today() <= kChargeDays) mine.Days[Today()] += money * kDiamondsEach;
    TellTotals();
    TellDayState();
    TellFirstState();
  }
  void Spent(uint32_t currency, uint32_t amount) {
    if (currency != kDiamonds || amount == 0) return;
    Mine().Spent += static_cast<int32_t>(amount);
    TellSpendings();
  }

  // --- for all that was charged

  static void FillTotals(net::CSGetCumuKJConfRes& reply) {
    for (const Mark& mark : kChargeTotals) {
      net::CSCumuKJActEntry& entry = *reply.CumuKJActEntries[static_cast<size_t>(reply.EntryNum++)];
      entry.CumuMoneyNum = mark.Needed;
      FillMark(*entry.BootyAwardList, mark);
    }
  }
  void FillTotalState(net::CSGetCumuKJDataRes& reply) {
    reply.CumuMoneyNum = Mine().Total;
    for (int32_t claimed : Mine().Totals) {
      reply.CumuKJActAwardRecord[static_cast<size_t>(reply.RecordNum++)]->CumuMoney = claimed;
    }
  }
  void TellTotals() {
    stand_in::Tell<net::CSGetCumuKJDataRes>(m_server, [&](auto& told) { FillTotalState(told); });
  }
  void ClaimTotal(int32_t needed, net::CSBootyAwardList& rewards) {
    ClaimStep(kChargeTotals, needed, Mine().Total, Mine().Totals, rewards, &Rewards::FillMark);
    GiveRewards(m_server, rewards);
    TellTotals();
  }

  // --- for what was spent

  static void FillSpendings(net::CSGetCumuConsumeConfRes& reply) {
    for (const Mark& mark : kSpendings) {
      net::CSCumuConsumeActEntry& entry = *reply.CumuConsumeActEntries[static_cast<size_t>(reply.EntryNum++)];
      entry.CumuMoneyLevel = entry.CumuMoneyNum = mark.Needed;
      entry.CumuMoneyType = kDiamonds;
      FillMark(*entry.BootyAwardList, mark);
    }
  }
  void FillSpendingState(net::CSGetCumuConsumeDataRes& reply) {
    for (int32_t claimed : Mine().Spendings) {
      auto& record = *reply.CumuConsumeActAwardRecord[static_cast<size_t>(reply.AwardRecordNum++)];
      record.CumuMoneyLevel = claimed;
      record.AwardTime = static_cast<int32_t>(m_server.Now());
    }
    reply.CumuRecordNum = 1;
    reply.CumuConsumeMoneyRecord[0]->CumuMoneyType = kDiamonds;
    reply.CumuConsumeMoneyRecord[0]->CumuMoney = Mine().Spent;
  }
  void ClaimSpending(int32_t level, net::CSBootyAwardList& rewards) {
    ClaimStep(kSpendings, level, Mine().Spent, Mine().Spendings, rewards, &Rewards::FillMark);
    GiveRewards(m_server, rewards);
    TellSpendings();
  }
  void TellSpendings() {
    stand_in::Tell<net::CSGetCumuConsumeDataRes>(m_server, [&](auto& told) { FillSpendingState(told); });
  }

  // --- for days with a charge

  void ClaimDay(const net::CSGetLianXuKJAwardReq& asked, net::CSBootyAwardList& rewards) {
    const std::pair key(asked.Day, asked.Diamond);
    Require(std::ranges::count(kDayTiers, asked.Diamond) == 1, "there is no such tier");
    auto& claimed = asked.IsDaily != 0 ? Mine().DayRewards : Mine().Milestones;
    const bool isReached = asked.IsDaily != 0 ? Mine().Days[asked.Day] >= asked.Diamond
                                              : std::ranges::count(kMilestones, asked.Day) == 1 &&
                                                    DaysWith(Mine(), asked.Diamond) >= asked.Day;
    RefuseUnless(isReached, kNothingDue);
    RefuseUnless(claimed.insert(key).second, kTakenAlready);
    asked.IsDaily != 0 ? FillDay(rewards, asked.Diamond) : FillMilestone(rewards, asked.Day, asked.Diamond);
    GiveRewards(m_server, rewards);
    TellDayState();
  }

  // --- the first charge: a purchase, then two sums

  void ClaimFirst(uint32_t tier, net::CSBootyAwardList& rewards) {
    FirstCharges::Tier& first = First().Tiers[tier];
    RefuseUnless(CanClaim(first), kNothingDue);
    FillFirst(rewards, tier, first.Claimed++);
    first.LastClaim = m_server.Now();
    GiveRewards(m_server, rewards);
    TellFirstState();
  }
  bool IsUnlocked(uint32_t tier) { return First().Tiers[tier].Paid != 0; }
  void Unlock(uint32_t tier) {
    uint32_t& paid = First().Tiers[tier].Paid;
    if (paid == 0) paid = m_server.Now();
  }
  void TellFirstState() {
    stand_in::Tell<net::CSNotifyFirstKJActData>(m_server, [&](auto& told) {
      told.TotalRmb = static_cast<uint32_t>(First().Total);
      for (uint32_t tier = 1; tier <= 3; ++tier) {
        const FirstCharges::Tier& first = First().Tiers[tier];
        net::CSFirstKJActDataEntry& entry = *told.DataList[static_cast<size_t>(told.DataCnt++)];
        entry.DangWei = tier;
        entry.ActiveTime = first.Paid;
        entry.AwardDays = first.Claimed;
        entry.State = CanClaim(first);
      }
    });
  }

 private:
  Spender& Mine() { return m_spenders.Mine(); }
  FirstCharges& First() { return m_firsts[m_server.Asking()]; }
  int32_t Today() { return static_cast<int32_t>(m_server.TodayIn(kChargeTotal)); }
  static int32_t DaysWith(const Spender& spender, int32_t tier) {
    return static_cast<int32_t>(
        std::ranges::count_if(spender.Days, [&](auto& day) { return day.second >= tier; }));
  }
  bool CanClaim(const FirstCharges::Tier& first) {
    return first.Paid != 0 && first.Claimed < 3 &&
           (first.Claimed == 0 || GameServer::DayOf(first.LastClaim) != m_server.Today());
  }
  static uint32_t NeededFor(uint32_t tier) { return tier == 2 ? 30 : 98; }

  // Adds what the player has paid for and not claimed when the week is over.
  static void TakeLeft(Spender& last, net::CSBootyAwardList& left) {
    const auto add = [&](const auto& fill) {
      net::CSBootyAwardList one;
      fill(one);
      AddUpRewards(left, one);
    };
    TakeReached(kChargeTotals, last.Total, last.Totals, left, &Rewards::FillMark);
    TakeReached(kSpendings, last.Spent, last.Spendings, left, &Rewards::FillMark);
    for (int32_t tier : kDayTiers) {
      for (auto [day, diamonds] : last.Days) {
        if (diamonds >= tier && last.DayRewards.insert({day, tier}).second)
          add([&](auto& one) { FillDay(one, tier); });
      }
      for (int32_t days : kMilestones) {
        if (DaysWith(last, tier) >= days && last.Milestones.insert({days, tier}).second)
          add([&](auto& one) { FillMilestone(one, days, tier); });
      }
    }
  }

  static void FillMark(net::CSBootyAwardList& list, const Mark& mark) {
    AddReward(list, kDiamonds, 0, mark.Diamonds);
    AddReward(list, kItem, 3003, mark.Diamonds / 20 + 1);
    AddReward(list, kGold, 0, mark.Diamonds * 10);
  }
  static void FillMilestone(net::CSBootyAwardList& list, int32_t days, int32_t tier) {
    AddReward(list, kItem, 3003, static_cast<uint32_t>(days * tier / 30));
  }
  static void FillFirst(net::CSBootyAwardList& list, uint32_t tier, uint32_t day) {
    constexpr Reward kGreat[] = {{kWholePlant, 107, 20}, {kWholePlant, 111, 20}, {kItem, 3104, 1}};
    const Reward& great = kGreat[tier - 1];
    if (day == 0) AddReward(list, great);
    AddReward(list, kDiamonds, 0, 60 * tier);
    AddReward(list, kItem, 3001 + day, 10 * tier);
    if (day == 0) return;
    tier == 1 ? AddReward(list, kOreReward, 0, 300)  // the game praises ore beside this tier
              : AddReward(list, kGold, 0, 1000 * tier);
  }

  void TellDays() {
    stand_in::Tell<net::CSNotifyLianXuKJActCfg>(m_server, [&](auto& told) {
      const GameServer::Run run = m_server.RunOf(kChargeTotal);
      told.OpenTime = static_cast<int32_t>(run.Since);
      told.EndTime = static_cast<int32_t>(run.End);
      for (int32_t tier : kDayTiers) {
        for (int32_t day = 1; day <= kChargeDays; ++day) {
          net::CSLianXuKJActCfgEntry& entry = *told.LianXuKJActCfgList[static_cast<size_t>(told.CfgCnt++)];
          entry.Diamond = tier;
          entry.DayIdx = day;
          entry.DangweiDesc = "第" + std::to_string(day) + "天充值" + std::to_string(tier) + "钻石";
          FillDay(*entry.BootyAwardList, tier);
          if (std::ranges::count(kMilestones, day) == 1) FillMilestone(*entry.DaysBootyAwardList, day, tier);
        }
      }
    });
    TellDayState();
  }
  void TellDayState() {
    stand_in::Tell<net::CSNotifyLianXuKJActData>(m_server, [&](auto& told) {
      const bool hasChargedToday = Mine().Days[Today()] > 0;
      told.IsOpenNextKJ = !hasChargedToday;
      const int32_t last = std::min(Today() - !hasChargedToday, kChargeDays);
      for (int32_t day = 1; day <= last; ++day) {
        net::CSDailyKJRecordEntry& record = *told.DailyKJRecordList[static_cast<size_t>(told.DailyKJRecordCnt++)];
        record.Day = day;
        record.Diamond = Mine().Days[day];
      }
    });
    stand_in::Tell<net::CSNotifyLianXuKJAwardData>(m_server, [&](auto& told) {
      for (const auto& claimed : Mine().DayRewards) {
        auto& record = *told.DailyKJAwardRecordList[static_cast<size_t>(told.DailyAwardRecordCnt++)];
        record.Day = claimed.first;
        record.Diamond = claimed.second;
      }
      for (const auto& claimed : Mine().Milestones) {
        auto& record = *told.TotalKJAwardRecordList[static_cast<size_t>(told.TotalAwardRecordCnt++)];
        record.Day = claimed.first;
        record.Diamond = claimed.second;
      }
    });
  }

  void TellFirsts() {
    constexpr uint32_t kCrown = 903;  // an effect with a figure
    constexpr struct {
      const char *Name, *Title, *Text, *Icon;
      int32_t Figure = 0;  // the model of the plant that is fully grown; 0: a picture of the first reward
    } kLooks[] = {{"首充礼包", "首充有礼", "购买首充礼包，领取三天好礼", "corn", 407},
                  {"累充30元", "再接再厉", "累计充值达标，领取三天好礼", "rose", 411},
                  {"累充98元", "园艺大师", "累计充值达标，领取三天好礼", "crown"}};
    stand_in::Tell<net::CSNotifyFirstKJActCfg>(m_server, [&](auto& told) {
      for (uint32_t tier = 1; tier <= 3; ++tier) {
        net::CSFirstKJActCfgEntry& entry = *told.CfgList[static_cast<size_t>(told.CfgCnt++)];
        entry.DangWei = tier;
        entry.TabName = kLooks[tier - 1].Name;
        entry.Title = kLooks[tier - 1].Title;
        entry.ShowText = kLooks[tier - 1].Text;
        entry.EntryIcon = kLooks[tier - 1].Icon;
        if (tier == 3) {
          entry.EntryIconIsModel = 1;
          entry.EntryEffectPath = kCrown;
        }
        entry.TabIcon = std::string("first_charge_") + "abc"[tier - 1];
        entry.ShowType = kLooks[tier - 1].Figure == 0 ? 1 : 2;
        entry.ShowModule = kLooks[tier - 1].Figure;
        entry.CreateRoleDay = 1;
        entry.FirstKJType = tier == 1 ? 2 : 1;
        entry.ShopID = tier == 1 ? kFirstGoods : 0;
        entry.RequiredRmb = tier == 1 ? 0 : NeededFor(tier);
        entry.TotalAwardDays = 3;
        for (uint32_t day = 0; day < 3; ++day) FillFirst(*entry.BootyList[day], tier, day);
      }
    });
  }

  GameServer& m_server;
  OfRun<Spender> m_spenders;
  std::map<uint32_t, FirstCharges> m_firsts;  // by account
};

// --- days with a charge, where missed ones can be made up for: those of an activity, as long as it lasts

class MakeUpCharges {
 public:
  MakeUpCharges(GameServer& server, uint32_t activity)
      : m_server(server),
        m_activity(activity),
        m_players(server, activity, {"连续充值", &MakeUpCharges::TakeLeft, [this] { Tell(); }}) {}

  void Enter() {
    stand_in::Tell<net::CSNotifyBuQiLianXuKJActCfg>(m_server, [this](auto& told) {
      const GameServer::Run run = m_server.RunOf(m_activity);
      told.ActivityType = m_activity;
      told.OpenTime = run.Since;
      told.EndTime = run.End;
      for (int32_t day = 1; day <= Days(); ++day) {
        net::CSBuQiLianXuKJActCfgEntry& entry = *told.LianXuKJActCfgList[static_cast<size_t>(told.CfgCnt++)];
        entry.RMBDangWei = kNeeded;
        entry.ActResrcID = 1;
        entry.DayIdx = day;
        entry.DangweiDesc = "第" + std::to_string(day) + "天充值" + std::to_string(kNeeded) + "元";
        FillDay(*entry.BootyAwardList, kTier);
      }
    });
    stand_in::Tell<net::CSNotifyLianXuKJParamCfg>(m_server, [this](auto& told) {
      constexpr int32_t kMakeUpDay = 5;  // from this day on, missed days can be made up for
      told.ActivityType = m_activity;
      told.CfgCnt = 1;
      told.LianXuKJParamCfgList[0]->ActivityType = m_activity;
      told.LianXuKJParamCfgList[0]->FuncID = 1;
      told.LianXuKJParamCfgList[0]->FuncVal = std::min(kMakeUpDay, Days());
    });
    Tell();
  }
  // The payment counts for the first day that still lacks something.
  void Paid(int32_t money) {
    if (!m_server.IsOpen(m_activity)) return;
    const int32_t today = std::min(static_cast<int32_t>(m_server.TodayIn(m_activity)), Days());
    int32_t day = 1;
    while (day < today && Mine().Charged[day].Money >= kNeeded) ++day;
    Mine().Charged[day].Money += money;
    Mine().Charged[day].When = m_server.Now();
    Tell();
  }
  void Claim(int32_t day, net::CSBootyAwardList& rewards) {
    Require(day >= 1 && day <= Days(), "there is no such day");
    RefuseUnless(Mine().Charged[day].Money >= kNeeded, kNothingDue);
    RefuseUnless(Mine().Claimed.insert(day).second, kTakenAlready);
    FillDay(rewards, kTier);
    GiveRewards(m_server, rewards);
    Tell();
  }

 private:
  static constexpr int32_t kNeeded = 6, kTier = 300;  // the money that a day needs, and the tier of its reward
  struct Charge {
    int32_t Money = 0;
    uint32_t When = 0;
  };
  struct Player {
    std::map<int32_t, Charge> Charged{};  // by day
    std::set<int32_t> Claimed{};
  };
  Player& Mine() { return m_players.Mine(); }
  static void TakeLeft(Player& last, net::CSBootyAwardList& left) {
    for (const auto& [day, charge] : last.Charged) {
      net::CSBootyAwardList one;
      FillDay(one, kTier);
      if (charge.Money >= kNeeded && last.Claimed.insert(day).second) AddUpRewards(left, one);
    }
  }
  int32_t Days() const { return RewardedDays(m_server, m_activity, kChargeDays); }
  void Tell() {
    stand_in::Tell<net::CSNotifyBuQiLianXuKJActData>(m_server, [this](auto& told) {
      told.ActivityType = m_activity;
      for (const auto& [day, charge] : Mine().Charged) {
        net::CSBuQiDailyKJRecordEntry& record =
            *told.DailyKJRecordList[static_cast<size_t>(told.DailyKJRecordCnt++)];
        record.Day = day;
        record.RMB = charge.Money;
        record.LastKJTime = charge.When;
      }
    });
    stand_in::Tell<net::CSNotifyBQLianXuKJAwardData>(m_server, [this](auto& told) {
      told.ActivityType = m_activity;
      for (int32_t day : Mine().Claimed) {
        auto& record = *told.DailyKJAwardRecordList[static_cast<size_t>(told.DailyAwardRecordCnt++)];
        record.Day = day;
        record.RMBDangWei = kNeeded;
      }
    });
  }

  GameServer& m_server;
  uint32_t m_activity;
  OfRun<Player> m_players;
};

void ServeMakeUps(GameServer& server) {
  std::map<uint32_t, std::shared_ptr<MakeUpCharges>> all;  // by activity
  // One comes beside new plants, the others in celebrations, festivals and co-branded events.
  for (uint32_t activity : {35, 162, 183, 195}) {
    const auto charges = all[activity] = std::make_shared<MakeUpCharges>(server, activity);
    server.EachDay([=] { charges->Enter(); });  // the next day opens
    server.OnRun(activity, [=] { charges->Enter(); });
    server.Of<Deeds>().AfterPayment.push_back([=](int32_t price) { charges->Paid(price); });
  }
  Answer<net::CSBuQiLianXuKJAwardReq, net::CSBuQiLianXuKJAwardRes>(server, [=](const auto& asked, auto& reply) {
    reply.ActivityType = asked.ActivityType;
    Known(all, asked.ActivityType, "there are no such days")->Claim(asked.Day, *reply.BootyAwardList);
  });
}
}  // namespace

void Page_charge_rewards(GameServer& server) {
  auto rewards = std::make_shared<Rewards>(server);
  server.OpenActivity(kFirstCharge);
  for (uint32_t activity : {6, 7, 32}) server.KeepOpen(activity, [] { return uint32_t{kChargeDays}; });
  Sell(server, kFirstGoods,
       {.Price = 6,
        .Name = "首充礼包",
        .OnSold = [=] { rewards->Unlock(1); },
        .IsSoldOut = [=](uint32_t) { return rewards->IsUnlocked(1); }});
  server.Of<Deeds>().AfterPayment.push_back([=](int32_t price) { rewards->Paid(price); });
  server.Of<Deeds>().AfterSpending.push_back(
      [=](uint32_t currency, uint32_t amount) { rewards->Spent(currency, amount); });
  server.EachDay([=] { rewards->Enter(); });
  server.OnRun(kChargeTotal, [=] {
    rewards->TellTotals();
    rewards->TellSpendings();
  });
  server.Gm("charge", [&server](const GmWords& words) {
    for (const auto& hear : server.Of<Deeds>().AfterPayment) hear(static_cast<int32_t>(NumberIn(words, 0)));
  });

  Answer<net::CSGetCumuKJConfReq, net::CSGetCumuKJConfRes>(
      server, [](const auto&, auto& reply) { Rewards::FillTotals(reply); });
  Answer<net::CSGetCumuKJDataReq, net::CSGetCumuKJDataRes>(
      server, [=](const auto&, auto& reply) { rewards->FillTotalState(reply); });
  Answer<net::CSGetCumuKJAwardReq, net::CSGetCumuKJAwardRes>(server, [=](const auto& asked, auto& reply) {
    rewards->ClaimTotal(asked.CumuMoney, *reply.BootyAwardList);
  });
  Answer<net::CSGetCumuConsumeConfReq, net::CSGetCumuConsumeConfRes>(
      server, [](const auto&, auto& reply) { Rewards::FillSpendings(reply); });
  Answer<net::CSGetCumuConsumeDataReq, net::CSGetCumuConsumeDataRes>(
      server, [=](const auto&, auto& reply) { rewards->FillSpendingState(reply); });
  Answer<net::CSGetCumuConsumeAwardReq, net::CSGetCumuConsumeAwardRes>(
      server, [=](const auto& asked, auto& reply) {
        reply.CumuMoneyLevel = asked.CumuMoneyLevel;
        rewards->ClaimSpending(asked.CumuMoneyLevel, *reply.BootyAwardList);
      });
  Answer<net::CSGetLianXuKJAwardReq, net::CSGetLianXuKJAwardRes>(
      server, [=](const auto& asked, auto& reply) { rewards->ClaimDay(asked, *reply.BootyAwardList); });
  Answer<net::CSFirstKJGiftAwardReq, net::CSFirstKJGiftAwardRes>(
      server, [=](const auto& asked, auto& reply) { rewards->ClaimFirst(asked.DangWei, *reply.BootyAwardList); });
  ServeMakeUps(server);
}

}  // namespace stand_in
