// The festival of the day. None is on by itself: "festival 1" begins that of lanterns, "festival 2" that of
// blossoms, "festival 2 3" for three days, "festival 0" ends it. Tasks and spending begin anew each day. Its pass
// is a page of its own.
#include <algorithm>

#include "base/format.h"
#include "proto/festival_mission.h"
#include "proto/festival_pass.h"
#include "proto/festival_recharge.h"
#include "proto/time_luck.h"
#include "tools/stand_in_server/bag.h"
#include "tools/stand_in_server/deeds.h"
#include "tools/stand_in_server/events.h"
#include "tools/stand_in_server/festival_pass.h"
#include "tools/stand_in_server/messages.h"
#include "tools/stand_in_server/runs.h"
#include "tools/stand_in_server/steps.h"

namespace stand_in {
namespace {
constexpr uint32_t kFlower = 3835, kGood = 3836, kMoon = 3837, kRound = 3838;  // words
constexpr uint32_t kNoWords = 21003004;
constexpr uint32_t kCharging = 138;  // the activity that festivals and celebrations share
constexpr uint32_t kWords = 135, kTasks = 137, kSpendings = 139;
constexpr uint32_t kFestivalActivities[] = {5, kWords, 136, kTasks, kCharging, kSpendings, 140, 183};

struct FestivalLook {
  const char *Name, *Icon, *Pictures, *Words;
  const char *Tab, *TabOn, *Time, *TimeLine, *Title;
  uint32_t Effect;
};
constexpr FestivalLook kLooks[] = {{"花灯节", "lantern", "lantern_fest", "集齐“花好月圆”，兑换节日好礼", "FFE9C9",
                                    "8A1730", "FFE9A8", "5A0E26", "FFF3D0", 219},
                                   {"百花节", "blossom", "blossom_fest", "集齐“花好月圆”，兑换百花好礼", "E9FFE0",
                                    "1B5F37", "FFFFFF", "1B5F37", "FFFFFF", 211}};

struct WordExchange {
  uint32_t Limit;
  std::vector<uint32_t> Words;  // each word is needed once
  uint32_t Reward, Count;
};
const std::vector<WordExchange> kWordExchanges = {{2, {kFlower, kGood, kMoon, kRound}, 3802, 5},
                                                  {5, {kMoon, kRound}, 3003, 3},
                                                  {5, {kFlower, kGood}, 3002, 10},
                                                  {20, {kFlower}, 3001, 5}};

enum FestivalDeed { kComes, kFinishesWave, kSpends, kMakesExchange, kCharges };
struct FestivalTask {
  const char* Text;
  FestivalDeed What;
  int32_t Needed;
  uint32_t Points, Word, Way;  // no way: it is done in the same window
};
constexpr FestivalTask kFestivalTasks[] = {{"登录游戏", kComes, 1, 20, kFlower, 14},
                                           {"完成{0}波战斗", kFinishesWave, 1, 20, kGood, 1},
                                           {"完成{0}波战斗", kFinishesWave, 3, 20, kMoon, 1},
                                           {"消耗{0}钻石", kSpends, 100, 20, kRound, 2},
                                           {"在“兑换”页集字兑换{0}次", kMakesExchange, 1, 20, kFlower, 0},
                                           {"充值任意金额", kCharges, 1, 20, kRound, 46}};
constexpr uint32_t kPointBoxes[] = {20, 40, 60, 80, 100};  // points; a hundred need no payment
constexpr int32_t kPassExpOfPoint = 25;  // four tasks that cost nothing raise the pass to its end in four days

struct MoneyStep {
  int32_t Needed;
  uint32_t Diamonds;
};
constexpr MoneyStep kCharged[] = {{6, 60}, {30, 200}, {68, 400}, {128, 900}, {328, 2000}};
struct Spending {
  uint8_t Currency;
  MoneyStep Is;
};
constexpr Spending kSpent[] = {{kDiamonds, {100, 20}},
                               {kDiamonds, {500, 80}},
                               {kGold, {1000, 10}},
                               {kDiamonds, {2000, 300}},
                               {kGold, {10000, 60}}};

struct FestivalProgress {
  std::map<uint32_t, uint32_t> Exchanged{};  // by tier
  uint32_t Day = 0;
  struct OfADay {
    std::map<FestivalDeed, int32_t> Deeds{};
    std::set<uint32_t> Tasks{}, Boxes{};  // claimed
    uint32_t Points = 0;
    std::map<uint32_t, int32_t> Spent{};  // by currency
    std::set<int32_t> Spendings{};        // claimed
  } Today{};                              // what has been done on that day
  int32_t Charged = 0;
  std::set<int32_t> Charges{};  // claimed
};

class Festival {
 public:
  explicit Festival(GameServer& server)
      : m_server(server),
        m_players(
            server, kCharging,
            {"节日活动", [this](auto& last, auto& left) { TakeLeft(last, left); }, [this] { TellCharges(); }}) {}

  void Enter() {
    if (m_look != 0) TellLook();
    TellExchanges();
    TellTasks();
    TellSpending();
    stand_in::Tell<net::CSGetFestRmbCumuKJConfRes>(m_server, [](auto& told) { FillCharges(told); });
    TellCharges();
    Count(kComes, 1);
  }
  void Begin(uint32_t look, uint32_t days) {
    Require(look <= std::size(kLooks), "there is no such festival");
    m_look = look;
    HoldEvent(m_server, kFestivalActivities, look != 0 ? days : 0);
    if (look != 0) TellLook();
  }

  // --- the deeds of other pages that count here

  void Count(FestivalDeed deed, int32_t times) {
    if (m_server.IsOpen(kTasks)) Mine().Today.Deeds[deed] += times;
    TellTaskStates();
  }
  void Paid(int32_t price) {
    if (m_server.IsOpen(kCharging)) Mine().Charged += price;
    TellCharges();
    Count(kCharges, 1);
  }
  void Spent(uint32_t currency, uint32_t amount) {
    if (amount == 0 || !m_server.IsOpen(kSpendings)) return;
    Mine().Today.Spent[currency] += static_cast<int32_t>(amount);
    TellSpendingState();
    if (currency == kDiamonds) Count(kSpends, static_cast<int32_t>(amount));
  }

  // --- words

  void MakeExchange(const net::CSFestivalJiziExchangeReq& asked, net::CSBootyAwardList& rewards) {
    Require(asked.DangWei >= 1 && asked.DangWei <= kWordExchanges.size() && asked.ExchangeCnt >= 1,
            "there is no such exchange");
    RefuseUnless(m_server.IsOpen(kWords), kIsOver);
    const WordExchange& exchange = kWordExchanges[asked.DangWei - 1];
    uint32_t& made = Mine().Exchanged[asked.DangWei];
    RefuseUnless(asked.ExchangeCnt <= exchange.Limit - made, kUsedUp);
    for (uint32_t word : exchange.Words) RefuseUnless(ItemsOf(m_server, word) >= asked.ExchangeCnt, kNoWords);
    for (uint32_t word : exchange.Words) GiveItems(m_server, word, -static_cast<int32_t>(asked.ExchangeCnt));
    made += asked.ExchangeCnt;
    AddReward(rewards, kItem, exchange.Reward, exchange.Count * asked.ExchangeCnt);
    GiveRewards(m_server, rewards);
    TellExchanged();
    Count(kMakesExchange, static_cast<int32_t>(asked.ExchangeCnt));
  }

  // --- tasks

  void ClaimTask(uint32_t id, net::CSBootyAwardList& rewards) {
    Require(id >= 1 && id <= std::size(kFestivalTasks), "there is no such task");
    RefuseUnless(m_server.IsOpen(kTasks), kIsOver);
    const FestivalTask& task = kFestivalTasks[id - 1];
    FestivalProgress::OfADay& today = Mine().Today;
    RefuseUnless(today.Deeds[task.What] >= task.Needed, kNothingDue);
    RefuseUnless(today.Tasks.insert(id).second, kTakenAlready);
    today.Points += task.Points;
    AddReward(rewards, kItem, task.Word, 1);
    GiveRewards(m_server, rewards);
    TellTaskStates();
    RaiseFestivalPass(m_server, static_cast<int32_t>(task.Points) * kPassExpOfPoint);
  }
  void ClaimBox(uint32_t points, net::CSBootyAwardList& rewards) {
    Require(std::ranges::count(kPointBoxes, points) == 1, "there is no such box");
    RefuseUnless(m_server.IsOpen(kTasks), kIsOver);
    FestivalProgress::OfADay& today = Mine().Today;
    RefuseUnless(today.Points >= points, kNothingDue);
    RefuseUnless(today.Boxes.insert(points).second, kTakenAlready);
    FillBox(rewards, points);
    GiveRewards(m_server, rewards);
    TellTaskStates();
  }

  // --- charged and spent

  void ClaimCharge(int32_t amount, net::CSBootyAwardList& rewards) {
    ClaimStep(kCharged, amount, Mine().Charged, Mine().Charges, rewards, &Festival::FillCharge);
    GiveRewards(m_server, rewards);
    TellCharges();
  }
  void ClaimSpending(int32_t level, net::CSBootyAwardList& rewards) {
    Require(level >= 1 && level <= static_cast<int32_t>(std::size(kSpent)), "there is no such step");
    RefuseUnless(m_server.IsOpen(kSpendings), kIsOver);
    const Spending& step = kSpent[level - 1];
    FestivalProgress::OfADay& today = Mine().Today;
    RefuseUnless(today.Spent[step.Currency] >= step.Is.Needed, kNothingDue);
    RefuseUnless(today.Spendings.insert(level).second, kTakenAlready);
    FillSpending(rewards, step.Is);
    GiveRewards(m_server, rewards);
    TellSpendingState();
  }
  static void FillCharges(net::CSGetFestRmbCumuKJConfRes& reply) {
    for (const MoneyStep& step : kCharged) {
      net::CSFestRmbCumuKJActEntry& entry = *reply.CumuKJActEntries[static_cast<size_t>(reply.EntryNum++)];
      entry.CumuMoneyNum = step.Needed;
      entry.ShowText = "节日累计充值";
      FillCharge(*entry.BootyAwardList, step);
    }
  }
  void FillChargeState(net::CSGetFestRmbCumuKJDataRes& reply) {
    reply.CumuMoneyNum = Mine().Charged;
    for (int32_t amount : Mine().Charges)
      reply.CumuKJActAwardRecord[static_cast<size_t>(reply.RecordNum++)]->CumuMoney = amount;
  }

 private:
  FestivalProgress& Mine() {
    FestivalProgress& mine = m_players.Mine();
    const uint32_t today = m_server.Today();
    if (std::exchange(mine.Day, today) != today) {
      const FestivalProgress::OfADay last = std::exchange(mine.Today, {});
      net::CSBootyAwardList left;
      const int32_t points = TakeDay(last, left);
      constexpr uint32_t kPassOfCobrand = 193;  // then the pass belongs to another event
      if (!m_server.IsOpen(kPassOfCobrand)) RaiseFestivalPass(m_server, points * kPassExpOfPoint);
      MailLeft(m_server, "节日活动", left);
    }
    return mine;
  }
  void TakeLeft(FestivalProgress& last, net::CSBootyAwardList& left) {
    TakeReached(kCharged, last.Charged, last.Charges, left, &Festival::FillCharge);
    TakeDay(std::exchange(last.Today, {}), left);
  }
  // Adds what he has reached on a day and not claimed. Returns the points of those tasks.
  int32_t TakeDay(FestivalProgress::OfADay day, net::CSBootyAwardList& left) const {
    constexpr uint32_t kFunction = 641;
    if (!m_server.HasOpened(kFunction)) return 0;  // he has never seen one
    // To log in isn't worth a letter.
    const auto isMore = [](const auto& deed) { return deed.first != kComes && deed.second > 0; };
    if (day.Points == 0 && day.Spent.empty() && std::ranges::none_of(day.Deeds, isMore)) return 0;
    const uint32_t before = day.Points;
    for (uint32_t id = 1; id <= std::size(kFestivalTasks); ++id) {
      const FestivalTask& task = kFestivalTasks[id - 1];
      if (day.Deeds[task.What] < task.Needed || day.Tasks.contains(id)) continue;
      day.Points += task.Points;
      AddUpReward(left, kItem, task.Word, 1);
    }
    net::CSBootyAwardList more;
    for (uint32_t points : kPointBoxes) {
      if (points <= day.Points && !day.Boxes.contains(points)) FillBox(more, points);
    }
    for (int32_t level = 1; level <= static_cast<int32_t>(std::size(kSpent)); ++level) {
      const Spending& step = kSpent[level - 1];
      if (day.Spent[step.Currency] >= step.Is.Needed && !day.Spendings.contains(level))
        FillSpending(more, step.Is);
    }
    AddUpRewards(left, more);
    return static_cast<int32_t>(day.Points - before);
  }
  static void FillStep(net::CSBootyAwardList& rewards, const MoneyStep& step) {
    AddReward(rewards, kDiamonds, 0, step.Diamonds);
    AddReward(rewards, kItem, 3003, step.Diamonds / 20 + 1);
  }
  // Celebrations have these steps, too, but nowhere to exchange words.
  static void FillCharge(net::CSBootyAwardList& rewards, const MoneyStep& step) {
    constexpr uint32_t kLimitedTicket = 3802;
    FillStep(rewards, step);
    AddReward(rewards, kItem, kLimitedTicket, 1);
  }
  static void FillSpending(net::CSBootyAwardList& rewards, const MoneyStep& step) {
    FillStep(rewards, step);
    AddReward(rewards, kItem, kGood, 1);
  }
  static void FillBox(net::CSBootyAwardList& rewards, uint32_t points) {
    AddReward(rewards, kItem, 3001, points / 10);
    AddReward(rewards, kItem, points > 60 ? kRound : kFlower, 1);
    if (points > 60) AddReward(rewards, kDiamonds, 0, points);
  }

  void TellLook() {
    stand_in::Tell<net::CSNotifyFestActCfg>(m_server, [this](auto& told) {
      const FestivalLook& look = kLooks[m_look - 1];
      told.ActivityID = kWords;
      told.EntranceName = look.Name;
      told.EntranceIcon = look.Icon;
      told.BottomFrame = look.Pictures;
      told.ImgTabSelectColor = look.TabOn;
      told.ImgTabNoSelectColor = look.Tab;
      told.TipTimeColor = look.Time;
      told.TipTimeOutlineColor = look.TimeLine;
      told.DuiHuanTitleColor = look.Title;
      told.ZiJiText = look.Words;
      told.DuiHuanHasTextColor = "24661F";
      told.DuiHuanNeedTextColor = "3A2A4D";
      told.ZLTextColor = told.ZLAdvTextColor = "FFFFFF";
      told.ZLSingleReachTextColor = "FFFFFF";
      told.ZLSingleNoReachTextColor = "FFFFFF";
      told.DuiHuanLimitTextColor = told.KeepKJTextColor = "6B5578";
      told.ComDescColor = told.LimitDescColor = "3A2A4D";
      told.PgrTextColor = told.TaskActValColor = told.ZLCurLvTextColor = told.ZLExpTextColor = "FFFFFF";
      told.PgrEdgeTextColor = told.ZLExpEdgeTextColor = look.TimeLine;
      told.EffectCnt = 1;
      told.EffectList[0]->ID = look.Effect;
      told.EffectList[0]->Pos = 1;
    });
  }
  void TellExchanges() {
    stand_in::Tell<net::CSNotifyFestivalJiziCfg>(m_server, [](auto& told) {
      for (const WordExchange& exchange : kWordExchanges) {
        net::CSFestivalJiziCfgEntry& entry = *told.ConfigList[static_cast<size_t>(told.ConfigCnt++)];
        entry.DangWei = static_cast<uint32_t>(told.ConfigCnt);
        entry.ExchangeCnt = exchange.Limit;
        AddReward(*entry.BootyAwardList, kItem, exchange.Reward, exchange.Count);
        for (uint32_t word : exchange.Words) {
          net::CSFestivalJiziConsumeEntry& cost = *entry.ConsumeList[entry.ConsumeCnt++];
          cost.ItemID = word;
          cost.ItemCnt = 1;
        }
      }
    });
    TellExchanged();
  }
  void TellExchanged() {
    stand_in::Tell<net::CSNotifyFestivalJiziData>(m_server, [this](auto& told) {
      for (auto [tier, count] : Mine().Exchanged) {
        net::CSFestivalJiziDataEntry& entry = *told.GiftList[static_cast<size_t>(told.GiftCnt++)];
        entry.DangWei = tier;
        entry.ExchangeCnt = count;
      }
    });
  }

  void TellTasks() {
    stand_in::Tell<net::CSNotifyFestivalMissionCfg>(m_server, [](auto& told) {
      told.ActiveDegreeIcon = "star";
      for (const FestivalTask& task : kFestivalTasks) {
        net::FestivalMissionCfgEntry& entry = *told.MissionCfgList[told.MissionCfgCnt++];
        entry.MissionID = told.MissionCfgCnt;
        entry.MissionDesc = Format(task.Text, task.Needed);
        entry.MaxProgress = static_cast<uint32_t>(task.Needed);
        entry.ActiveDegree = task.Points;
        entry.JumpID = task.Way;
        AddReward(*entry.BootyList, kItem, task.Word, 1);
      }
    });
    TellTaskStates();
  }
  void TellTaskStates() {
    FestivalProgress::OfADay& today = Mine().Today;
    stand_in::Tell<net::CSNotifyFestivalMissionData>(m_server, [&](auto& told) {
      told.FullList = 1;
      for (const FestivalTask& task : kFestivalTasks) {
        net::CSFestivalMissionEntry& entry =
            *told.FestivalMissionList[static_cast<size_t>(told.FestivalMissionCnt++)];
        entry.MissionID = static_cast<uint32_t>(told.FestivalMissionCnt);
        entry.ProgressMax = task.Needed;
        entry.Progress = std::min(today.Deeds[task.What], task.Needed);
        entry.CompleteTime = entry.Progress >= task.Needed ? m_server.Now() : 0;
        entry.HaveDrawn = today.Tasks.contains(entry.MissionID);
        entry.ActiveDegree = task.Points;
      }
    });
    stand_in::Tell<net::CSNotifyFestivalMissionDegree>(m_server, [&](auto& told) {
      told.ActiveDegree = today.Points;
      for (uint32_t points : kPointBoxes) {
        net::CSFestivalMissionActiveEntry& box = *told.ActiveAwardList[told.ActiveAwardNum++];
        box.ActiveDegree = points;
        box.CompleteTime = today.Points >= points ? m_server.Now() : 0;
        box.HaveDrawn = today.Boxes.contains(points);
        FillBox(*box.BootyAwardList, points);
      }
    });
  }

  void TellCharges() {
    stand_in::Tell<net::CSGetFestRmbCumuKJDataRes>(m_server, [this](auto& told) { FillChargeState(told); });
  }
  void TellSpending() {
    stand_in::Tell<net::CSGetFestCumuConsumeConfRes>(m_server, [this](auto& told) {
      told.ActivityID = kSpendings;
      told.EndTime = static_cast<int32_t>(m_server.EndOf(kSpendings));
      for (const Spending& step : kSpent) {
        net::CSFestCumuConsumeActEntry& entry =
            *told.FestCumuConsumeActEntries[static_cast<size_t>(told.EntryNum++)];
        entry.CumuMoneyLevel = told.EntryNum;
        entry.CumuMoneyType = step.Currency;
        entry.CumuMoneyNum = step.Is.Needed;
        entry.ShowText = "今日消费有礼";
        FillSpending(*entry.BootyAwardList, step.Is);
      }
    });
    TellSpendingState();
  }
  void TellSpendingState() {
    stand_in::Tell<net::CSGetFestCumuConsumeDataRes>(m_server, [this](auto& told) {
      told.ActivityID = kSpendings;
      for (auto [currency, amount] : Mine().Today.Spent) {
        net::CSFestCumuConsumeMoneyRecord& spent =
            *told.FestCumuConsumeMoneyRecord[static_cast<size_t>(told.CumuRecordNum++)];
        spent.CumuMoneyType = static_cast<uint8_t>(currency);
        spent.CumuMoney = amount;
      }
      for (int32_t level : Mine().Today.Spendings) {
        const Spending& step = kSpent[level - 1];
        net::CSFestCumuConsumeActAwardRecord& claim =
            *told.FestCumuConsumeActAwardRecord[static_cast<size_t>(told.AwardRecordNum++)];
        claim.CumuMoneyLevel = level;
        claim.CumuMoneyType = step.Currency;
        claim.CumuMoney = step.Is.Needed;
      }
    });
  }

  GameServer& m_server;
  uint32_t m_look = 0;  // 0: there is no festival
  OfRun<FestivalProgress> m_players;
};

void AnswerClaims(GameServer& server, std::shared_ptr<Festival> festival) {
  Answer<net::CSFestivalJiziExchangeReq, net::CSFestivalJiziExchangeRes>(
      server, [=](const auto& asked, auto& reply) {
        reply.DangWei = static_cast<int32_t>(asked.DangWei);
        festival->MakeExchange(asked, *reply.BootyAwardList);
      });
  Answer<net::CSDrawnFestivalMissionAwardReq, net::CSDrawnFestivalMissionAwardRes>(
      server, [=](const auto& asked, auto& reply) { festival->ClaimTask(asked.MissionID, *reply.BootyList); });
  Answer<net::CSDrawnFestivalDegreeAwardReq, net::CSDrawnFestivalDegreeAwardRes>(
      server, [=](const auto& asked, auto& reply) { festival->ClaimBox(asked.ActiveDegree, *reply.BootyList); });
  Answer<net::CSGetFestCumuConsumeAwardReq, net::CSGetFestCumuConsumeAwardRes>(
      server, [=](const auto& asked, auto& reply) {
        reply.CumuMoneyLevel = asked.CumuMoneyLevel;
        festival->ClaimSpending(asked.CumuMoneyLevel, *reply.BootyAwardList);
      });
  Answer<net::CSGetFestRmbCumuKJConfReq, net::CSGetFestRmbCumuKJConfRes>(
      server, [](const auto&, auto& reply) { Festival::FillCharges(reply); });
  Answer<net::CSGetFestRmbCumuKJDataReq, net::CSGetFestRmbCumuKJDataRes>(
      server, [=](const auto&, auto& reply) { festival->FillChargeState(reply); });
  Answer<net::CSGetFestRmbCumuKJAwardReq, net::CSGetFestRmbCumuKJAwardRes>(
      server,
      [=](const auto& asked, auto& reply) { festival->ClaimCharge(asked.CumuMoney, *reply.BootyAwardList); });
}
}  // namespace

void Page_festival(GameServer& server) {
  auto festival = std::make_shared<Festival>(server);
  server.EachDay([=] { festival->Enter(); });
  server.OnRun(kCharging, [=] { festival->Enter(); });
  server.Of<Deeds>().AfterPayment.push_back([=](int32_t price) { festival->Paid(price); });
  server.Of<Deeds>().AfterSpending.push_back(
      [=](uint32_t currency, uint32_t amount) { festival->Spent(currency, amount); });
  server.Of<Deeds>().AfterWaves.push_back([=](int32_t waves) { festival->Count(kFinishesWave, waves); });
  AnswerClaims(server, festival);
  server.Gm("festival",
            [=](const GmWords& words) { festival->Begin(NumberIn(words, 0), NumberIn(words, 1, kSomeDays)); });
}

}  // namespace stand_in
