/*
 * Plays the server's part towards the activity managers and checks what they work out from it. The
 * Welfare fixture registers the real handlers, so a message given to Server.Receive takes the same
 * way as in the game, and rewards and tips that would appear on the screen are collected as text
 * in Seen. The fixtures derived from it add helpers that build the notices of one topic from short
 * lists. The managers are singletons that outlive a test, so fixtures whose leftovers would
 * disturb the next test log the player out in TearDown.
 */
#include <gtest/gtest.h>

#include "base/console.h"
#include "config/rows/activity.h"
#include "config/rows/function.h"
#include "config/rows/shop.h"
#include "config/tables/test_tables.h"
#include "core/service/upcalls.h"
#include "game/data/open_activities.h"
#include "game/event/ICommUI.h"
#include "game/event/IShopLogicEvent.h"
#include "game/event/IWelfareUI.h"
#include "game/event/game_event.h"
#include "game/func_open/func_open_mgr.h"
#include "game/net/scripted_connection.h"
#include "game/player/current_player.h"
#include "game/shop/shop_net_mgr.h"
#include "game/text/time_util.h"
#include "game/welfare/first_charge.h"
#include "game/welfare/make_up_days.h"
#include "game/welfare/seven_day_happy.h"
#include "game/welfare/welfare_data_mgr.h"
#include "game/welfare/welfare_net_mgr.h"
#include "proto/activity.h"
#include "proto/carnival.h"
#include "proto/cumulative.h"
#include "proto/first_recharge.h"
#include "proto/floating_cups.h"
#include "proto/grow_fund.h"
#include "proto/guide.h"
#include "proto/item.h"
#include "proto/limited_gift.h"
#include "proto/make_up_recharge.h"
#include "proto/recharge.h"
#include "proto/result.h"
#include "proto/spring_nien.h"
#include "proto/turntable.h"

using ResDef::ActivityType;
using ResDef::FuncType;

namespace {
// The clock stands still here. The day began at 950,400, so kNow is 49,600 seconds into it, and
// tests about days count from that midnight.
constexpr int32_t kNow = 1'000'000, kDay = 86400;

struct Welfare : testing::Test, IUiUpcalls {
  static void SetUpTestSuite() {
    // Static, because the tables have to outlive this function: the tests read them later.
    static TestTables tables;
    // Type 3 is kept off the main screen, which the test of the gifts' order relies on.
    tables.Add<ResDef::TargetGiftShowLogicConfig>("GiftType\tIsDisplayedInMain\n1\t1\n2\t1\n3\t0\n");
  }
  void SetUp() override {
    console::SetPrinting(false);
    // Tips come to this fixture instead of a real window.
    BaseClsTemplate<IUiUpcalls>::RegistImp(this);
    SetCurPlayer(MakeRef<PlayerData>());
    TimeUtil::SetServerTime(kNow, 0);
    // Connects the notices to the managers; without it Server.Receive would change nothing in
    // them.
    WelfareNetMgr::Instance().Init();
    FuncOpenMgr::Instance().Init();
    GameEvent::AddListener<&Welfare::OnRewards>(ICommUI_Event::ShowGetRewardUI, this);
  }
  void ShowTipMsg(const std::string& text, TipSign) override { Seen += "tip " + text + "; "; }
  void OnRewards(Ref<net::CSBootyAwardList> rewards, bool, bool) {
    Seen += "rewards " + std::to_string(rewards->AwardItemCnt) + "; ";
  }
  // Empties the record, so that the next check sees only what has come since.
  std::string Take() { return std::exchange(Seen, ""); }

  // Opens the function as a server message would and makes the activity the open one. Red points
  // that depend on an open offer stay dark until this was called.
  void Offer(FuncType function, ActivityType activity) {
    auto opened = MakeRef<net::CSGuideFuncOpenedRes>();
    opened->FuncOpenedList[opened->FuncOpenedCnt++] = static_cast<uint32_t>(function);
    Server.Receive(opened);
    OpenActivities({activity});
  }

  WelfareDataMgr& Mine = WelfareData();
  ScriptedConnection Server;
  std::string Seen;
};

// --- offers by price tier

struct Tier {
  uint32_t Id, BuyType, Currency, Price, Most, Bought;
};
struct Gifts : Welfare {
  // Sends the offers first and then what was bought of them, built from the same rows. A row gives
  // a tier its id, the way to pay, currency, price, limit and the number bought.
  void Tell(ActivityType activity, std::initializer_list<Tier> tiers) {
    auto offers = MakeRef<net::CSNotifyLevelLimitGiftCfg>();
    auto bought = MakeRef<net::CSNotifyLevelLimitGiftData>();
    offers->ActivityType = bought->ActivityType = static_cast<uint32_t>(activity);
    for (const Tier& tier : tiers) {
      // The message's slots hold entries already; one is filled in and the count is raised with
      // it.
      net::CSLevelLimitGiftCfgEntry& offer = *offers->GiftDataList[offers->GiftCnt++];
      offer.DangWei = tier.Id;
      offer.BuyType = tier.BuyType;
      offer.CurrencyType = tier.Currency;
      offer.CurrencyCnt = tier.Price;
      offer.MaxBuyCnt = tier.Most;
      net::CSLevelLimitGiftEntry& entry = *bought->LevelLimitGiftList[bought->GiftCnt++];
      entry.DangWei = tier.Id;
      entry.BuyCnt = tier.Bought;
    }
    Server.Receive(offers);
    Server.Receive(bought);
  }
};

// For the daily gifts only a price of 0 in the game's currency counts as free, and neither money
// nor adverts do. The festival also takes an offer without a currency as free, even if its price
// says 5. With a limit of 2, one bought leaves the red point on, and two put it out.
TEST_F(Gifts, WhatCostsNothingLightsTheRedPointUntilItIsUsedUp) {
  constexpr auto kDaily = ActivityType::ACTIVITY_TYPE_DAY_GIFT;
  constexpr auto kFestival = ActivityType::ACTIVITY_TYPE_FESTIVAL_LIMIT_GIFT_ACT;
  constexpr uint32_t kMoney = 3, kAdvert = 2, kCurrency = 1, kGold = 2;
  struct Case {
    ActivityType Activity;
    Tier Offer;
    bool IsRed;
  } cases[] = {
      {kDaily, {1, kCurrency, kGold, 0, 2, 1}, true},   {kDaily, {1, kCurrency, kGold, 0, 2, 2}, false},
      {kDaily, {1, kCurrency, kGold, 5, 2, 0}, false},  {kDaily, {1, kCurrency, 0, 5, 2, 0}, false},
      {kDaily, {1, kMoney, 0, 0, 2, 0}, false},         {kDaily, {1, kAdvert, 0, 0, 2, 0}, false},
      {kFestival, {1, kCurrency, 0, 5, 2, 0}, true},    {kFestival, {1, kCurrency, kGold, 5, 2, 0}, false},
      {kFestival, {1, kCurrency, kGold, 0, 2, 0}, true}};
  for (const Case& each : cases) {
    // Telling the same activity again replaces its offer, so the cases don't add up.
    Tell(each.Activity, {each.Offer});
    // The number printed on a failure is the case's place in the list, from 0.
    EXPECT_EQ(Mine.CheckLimitGiftRedByType(each.Activity), each.IsRed) << &each - cases;
  }
}
TEST_F(Gifts, NewPlayersSeeItOnlyWhileTheirOfferIsOpen) {
  constexpr auto kNew = ActivityType::ACTIVITY_TYPE_NEW_GIFT;
  // The tier is free and unused, so only the closed offer keeps the red point dark.
  Tell(kNew, {{1, 1, 0, 0, 1, 0}});
  EXPECT_FALSE(Mine.CheckLimitGiftRedByType(kNew));
  Offer(FuncType::FUNC_TYPE_NEW_GIFT, kNew);
  EXPECT_TRUE(Mine.CheckLimitGiftRedByType(kNew));
}
TEST_F(Gifts, BesideARankingTheyAreToldInAnyOrder) {
  int32_t told = 0;
  // The event has to follow both notices, since a listener can't know which of the two completes
  // the picture.
  GameEvent::AddListener(IWelfareUI_Event::UpdateActRankGiftData, Delegate<void()>::Fn(this, [&] { ++told; }));
  Tell(ActivityType::ACTIVITY_TYPE_SVR_OPEN_LEVEL_LIMIT_GIFT, {{1, 1, 0, 0, 1, 0}});
  EXPECT_EQ(told, 2) << "the offers, and what was bought";
}
TEST_F(Gifts, EachActivityKeepsItsOwn) {
  constexpr auto kWeek = ActivityType::ACTIVITY_TYPE_WEEK_GIFT, kMonth = ActivityType::ACTIVITY_TYPE_MONTH_GIFT;
  // Tier 3 is told twice: the list still has two entries, and the one in front carries the later
  // price of 7.
  Tell(kWeek, {{3, 1, 0, 0, 5, 1}, {1, 1, 0, 0, 5, 2}, {3, 1, 0, 7, 5, 3}});
  Tell(kMonth, {{1, 1, 0, 0, 5, 4}});
  ASSERT_EQ(Mine.GetLimitGiftCfgListByType(kWeek).Count(), 2);
  EXPECT_EQ(Mine.GetLimitGiftCfgListByType(kWeek)[0]->CurrencyCnt, 7u);
  EXPECT_EQ(Mine.GetLimitGiftBuyCnt(kWeek, 1), 2u);
  // Tier 1 exists in both activities, with 2 bought in the week and 4 in the month, so a shared
  // count would show up here.
  EXPECT_EQ(Mine.GetLimitGiftBuyCnt(kMonth, 1), 4u);
  Mine.OnRoleLogout();
  EXPECT_TRUE(Mine.GetLimitGiftCfgListByType(kWeek).empty());
}

// --- gifts for a goal

struct Goal {
  // Reached is a time, and 0 means that the goal is still ahead. Lasts is in seconds, with 0 for
  // no end, and Bought is the time of purchase, with 0 for not bought.
  uint32_t Id, Type, Reached;
  int32_t Lasts = 0;
  uint32_t Bought = 0;
};
struct Goals : Welfare {
  // The queue, the mark and the looked-at gifts live in the singleton and would otherwise reach
  // the next test.
  void TearDown() override { Mine.OnRoleLogout(); }
  void Tell(bool isLogin, std::initializer_list<Goal> goals) {
    auto gifts = MakeRef<net::CSNotifyTargetGiftData>();
    gifts->IsLogIn = isLogin;
    for (const Goal& goal : goals) {
      net::CSTargetGiftEntry& gift = *gifts->TargetGiftList[gifts->TypeCnt++];
      gift.GiftID = goal.Id;
      // Goods and rewards are derived from the id, so a check can tell from "rewards 2" that gift
      // 2 was meant, which has goods 102.
      gift.GoodID = goal.Id + 100;
      gift.Type = goal.Type;
      gift.ReachTime = goal.Reached;
      gift.DelayTime = goal.Lasts;
      gift.BuyTime = goal.Bought;
      gift.BootyList->AwardItemCnt = static_cast<int32_t>(goal.Id);
    }
    Server.Receive(gifts);
  }
  // Takes gifts from the queue until none is due and lists their ids in the order in which they
  // would appear.
  std::string PopUp() {
    std::string ids;
    while (const WelfareDataMgr::Gift gift = Mine.TryDequeueToBeShowTargetGiftEntry()) {
      ids += std::to_string(gift->GiftID) + " ";
    }
    return ids;
  }
};

TEST_F(Goals, GiftsThatAreReachedPopUpOnce) {
  // The login sets the mark to kNow - 50. Gift 8 below was reached in just that second and still
  // counts as new.
  Tell(true, {{1, 1, kNow - 50}, {2, 1, 0}});
  EXPECT_FALSE(Mine.HasToBeShowTargetGiftUI()) << "he knows it from before";
  // 3 is older than what he knows, 4 of the same type as 5, 6 is bought already, 7 is over.
  Tell(false, {{1, 1, kNow - 50},
               {2, 1, 0},
               {3, 1, kNow - 60},
               {5, 2, kNow},
               {4, 2, kNow},
               {6, 1, kNow, 0, kNow},
               {7, 3, kNow - 50, 20},
               {8, 1, kNow - 50, 100}});
  EXPECT_TRUE(Mine.HasToBeShowTargetGiftUI());
  // The queue was 5, 4, 7, 8. Gift 7 ended 30 seconds ago and is dropped, and 4 goes together with
  // 5, which has the same type.
  EXPECT_EQ(PopUp(), "5 8 ");
  // Gift 8 comes with a later time than before, but its id is in the list already, so it isn't
  // new.
  Tell(false, {{5, 2, kNow}, {8, 1, kNow, 100}});
  EXPECT_EQ(PopUp(), "");
}
TEST_F(Goals, NewOnesComeFirstAndTheButtonShowsTheOneThatEndsFirst) {
  Tell(true,
       {{1, 1, kNow - 50}, {2, 2, kNow - 40, 90}, {3, 3, kNow, 5}, {4, 1, kNow - 30, 60}, {5, 1, kNow - 9, 9}});
  // Of the gifts for the main screen, 4 is now the one that he has looked at, so it goes behind 2
  // and 1 although it was reached last.
  Mine.SetTargetGiftCheck(4);
  std::string order;
  for (const auto& gift : Mine.GetLastestValidTargetGiftUIEntryList(true)) order += std::to_string(gift->GiftID);
  // Gift 3 is missing because of its type, and 5 because its 9 seconds are just over.
  EXPECT_EQ(order, "214");
  // Gift 4 has 30 seconds left, 2 has 50, and 1 has no end.
  EXPECT_EQ(Mine.GetLastestValidTargetGiftUIEntry()->GiftID, 4u);
  EXPECT_TRUE(Mine.CheckTargetGiftRedPoint());
  Mine.SetTargetGiftCheck(1);
  Mine.SetTargetGiftCheck(2);
  // Gift 3 is still new, but it isn't on the main screen and so doesn't count.
  EXPECT_FALSE(Mine.CheckTargetGiftRedPoint());
}
TEST_F(Goals, TheShopKeepsBoughtGiftsOfOneType) {
  // Gifts 1 and 2 are both bought and differ only in type; 3 shows that an unbought gift of type 1
  // is in the shop.
  Tell(true, {{1, 1, kNow, 0, kNow}, {2, 2, kNow, 0, kNow}, {3, 1, kNow}});
  EXPECT_FALSE(Mine.CheckTargetGiftValidForShop(1));
  EXPECT_TRUE(Mine.CheckTargetGiftValidForShop(2));
  EXPECT_FALSE(Mine.CheckTargetGiftValid(2));
  EXPECT_TRUE(Mine.CheckTargetGiftValidForShop(3));
}
TEST_F(Goals, TheGiftThatWasPaidShowsItsRewards) {
  // Registers OnKJSucc for the charge event; without it the purchases below would show nothing.
  Mine.OnStart();
  const struct {
    uint32_t Chosen, Paid;
    const char* Seen;
  } kCases[] = {{2, 102, "rewards 2; "},
                {0, 102, "rewards 2; "},  // he has logged in again
                {1, 102, "rewards 2; "},  // he has looked at another one meanwhile
                {2, 99, ""}};
  Tell(true, {{1, 1, kNow}, {2, 1, kNow}});
  auto paid = MakeRef<net::CSNotifyKJSucc>();
  for (const auto& each : kCases) {
    ShopNetMgr::Instance().LastMoneyBuyGiftID = each.Chosen;
    paid->GoodID = each.Paid;
    GameEvent::Get<IShopLogicEvent>().OnChargeSucc(paid);
    EXPECT_EQ(Take(), each.Seen) << each.Chosen;
  }
  // Changes the entry that the manager holds, as both share it. Now goods 102 fit both gifts, and
  // the last choice decides.
  Mine.GetTargetGiftEntry(1)->GoodID = paid->GoodID = 102;
  for (uint32_t chosen : {1, 2}) {
    ShopNetMgr::Instance().LastMoneyBuyGiftID = chosen;
    GameEvent::Get<IShopLogicEvent>().OnChargeSucc(paid);
    EXPECT_EQ(Take(), "rewards " + std::to_string(chosen) + "; ") << "both are the same goods";
  }
}

// --- rewards for spending

struct Charges : Welfare {
  // Two tiers, 60 and 300; day 3 has a reward for so many days.
  void Tell(std::initializer_list<int32_t> charged, bool isNextOpen,
            std::initializer_list<std::pair<int32_t, int32_t>> claimed) {
    auto days = MakeRef<net::CSNotifyLianXuKJActCfg>();
    for (int32_t tier : {60, 300}) {
      for (int32_t day = 1; day <= 4; ++day) {
        net::CSLianXuKJActCfgEntry& entry = *days->LianXuKJActCfgList[days->CfgCnt++];
        entry.Diamond = tier;
        entry.DayIdx = day;
        // Becomes 1 on day 3 and 0 on the others.
        entry.DaysBootyAwardList->AwardItemCnt = day == 3;
      }
    }
    Server.Receive(days);
    auto data = MakeRef<net::CSNotifyLianXuKJActData>();
    data->IsOpenNextKJ = isNextOpen;
    for (int32_t diamonds : charged) {
      net::CSDailyKJRecordEntry& record = *data->DailyKJRecordList[data->DailyKJRecordCnt++];
      // The count was raised in the line above, so the first record is day 1.
      record.Day = data->DailyKJRecordCnt;
      record.Diamond = diamonds;
    }
    Server.Receive(data);
    auto awards = MakeRef<net::CSNotifyLianXuKJAwardData>();
    for (const auto& [day, tier] : claimed) {
      net::CSDailyKJAwardRecordEntry& record = *awards->DailyKJAwardRecordList[awards->DailyAwardRecordCnt++];
      record.Day = day;
      record.Diamond = tier;
    }
    Server.Receive(awards);
  }
  std::string Days(int32_t tier) {
    std::string states;
    for (const auto& day : Mine.GetLianXuChargeCfgDic().Get(tier)) {
      // The first answer that fits is taken, so the order matters: a claimed day isn't asked
      // whether it can still be claimed.
      states += Mine.CheckDailyHasAward(*day) ? "claimed "
                : Mine.CheckDayCanAward(*day) ? "claim "
                : Mine.CheckDayIsDied(*day)   ? "missed "
                : Mine.CheckDayIsOpen(*day)   ? "open "
                                              : "closed ";
    }
    return states;
  }
};

TEST_F(Charges, EachDayOfATierIsClaimedMissedOrToCome) {
  // Day 1 brought 100 and day 2 brought 300. That reaches the tier of 60 on both days, but the
  // tier of 300 only on the second, so its first day is missed.
  Tell({100, 300}, false, {{1, 60}});
  EXPECT_EQ(Days(60), "claimed claim closed closed ");
  EXPECT_EQ(Days(300), "missed claim closed closed ");
  // Nothing was charged on day 2, so it is missed in both tiers, and with the next day open day 3
  // can be charged.
  Tell({100, 0}, true, {{1, 60}});
  EXPECT_EQ(Days(60), "claimed missed open closed ");
  EXPECT_EQ(Days(300), "missed missed open closed ");
  EXPECT_EQ(Mine.GetFinalDay(60), 3);
  EXPECT_FALSE(Mine.CheckLianXuRedNode());
  // The single days are claimed, so what is left for the tier of 60 is the reward for three days.
  // The tier of 300 was never reached.
  Tell({60, 60, 60}, false, {{1, 60}, {2, 60}, {3, 60}});
  EXPECT_TRUE(Mine.CheckCanAwardByDangWei(60)) << "for three days";
  EXPECT_FALSE(Mine.CheckCanAwardByDangWei(300));
}

TEST_F(Charges, MissedDaysCanBeMadeUpFromADayOn) {
  constexpr auto kUpPool = ActivityType::ACTIVITY_TYPE_BUQI_LIANXU_KJ_ACT;
  constexpr auto kType = static_cast<uint32_t>(kUpPool);
  // Worked out from the clock, 950,400, because a few seconds before or after midnight decide here
  // which day a charge belongs to.
  constexpr int32_t kMidnight = kNow - kNow % kDay;
  auto days = MakeRef<net::CSNotifyBuQiLianXuKJActCfg>();
  days->ActivityType = kType;
  days->OpenTime = kMidnight - 2 * kDay + 3600;  // today is the third day
  days->EndTime = days->OpenTime + 7 * kDay;
  for (int32_t day : {1, 2, 3, 5, 4}) {  // in the order in which the server lists them
    days->LianXuKJActCfgList[days->CfgCnt]->DayIdx = day;
    // The tier of a day is ten times its number, so day 3 takes 30.
    days->LianXuKJActCfgList[days->CfgCnt++]->RMBDangWei = 10 * day;
  }
  auto charged = MakeRef<net::CSNotifyBuQiLianXuKJActData>();
  charged->ActivityType = kType;
  const auto charge = [&](int32_t day, int32_t money, int32_t when) {
    net::CSBuQiDailyKJRecordEntry& record = *charged->DailyKJRecordList[charged->DailyKJRecordCnt++];
    record.Day = day;
    record.RMB = money;
    record.LastKJTime = static_cast<uint32_t>(when);
  };
  auto rules = MakeRef<net::CSNotifyLianXuKJParamCfg>();
  rules->ActivityType = kType;
  rules->CfgCnt = 1;
  rules->LianXuKJParamCfgList[0]->ActivityType = static_cast<int32_t>(kType);
  rules->LianXuKJParamCfgList[0]->FuncID = 1;
  const auto states = [&](int32_t makeUpDay) {
    rules->LianXuKJParamCfgList[0]->FuncVal = makeUpDay;
    // Sends the rule again on each call, so that one set of charges can be judged with different
    // make-up days.
    Server.Receive(rules);
    std::string text;
    for (const MakeUpDay& day : GetMakeUpDays(kUpPool).Days) {
      text +=
          std::to_string(day.Entry->DayIdx) + std::string(1, "copd"[day.Is]) + " ";  // claim, open, locked, done
    }
    return text;
  };
  auto claimed = MakeRef<net::CSNotifyBQLianXuKJAwardData>();
  claimed->ActivityType = kType;
  claimed->DailyAwardRecordCnt = 1;
  claimed->DailyKJAwardRecordList[0]->Day = 1;
  claimed->DailyKJAwardRecordList[0]->RMBDangWei = 10;

  EXPECT_TRUE(GetMakeUpDays(kUpPool).Days.empty());
  Server.Receive(days);
  // Five seconds before yesterday began, which is day 1 of the activity.
  charge(1, 10, kMidnight - kDay - 5);
  charge(2, 20, kMidnight + 5);
  Server.Receive(charged);
  // Before the claims are told, nothing counts as claimable, although two days are charged.
  // Afterwards day 1 is known to be claimed and day 2 is left.
  EXPECT_FALSE(Mine.IsCurBuQiLianChongHaveCanGet(kUpPool));
  Server.Receive(claimed);
  EXPECT_TRUE(Mine.IsCurBuQiLianChongHaveCanGet(kUpPool));
  // Days to claim come first, then open ones, then locked ones, then those that are done. Within a
  // state the server's order stays, so 5 is before 4.
  EXPECT_EQ(states(5), "2c 3p 5p 4p 1d ") << "day 2 was done only today";
  EXPECT_EQ(GetMakeUpDays(kUpPool).Left, 0);
  // With make-up from day 3 on, today's third day opens although day 2 was charged only today.
  EXPECT_EQ(states(3), "2c 3o 5p 4p 1d ");
  EXPECT_EQ(GetMakeUpDays(kUpPool).Left, 5);
  EXPECT_EQ(GetMakeUpDays(kUpPool).Today, 30);
  // Now day 2 was charged yesterday, so day 3 is open today even though make-up starts only with
  // day 5.
  charged->DailyKJRecordList[1]->LastKJTime = kMidnight - 5;
  Server.Receive(charged);
  EXPECT_EQ(states(5), "2c 3o 5p 4p 1d ");
}

// --- others

TEST_F(Welfare, AllPacksAtOnceAreForThoseWhoHaveBoughtNone) {
  using net::DailyTehuiShopType;
  auto packs = MakeRef<net::CSNotifyDailyTehuiActConfig>();
  for (int32_t type = 0; type <= 3; ++type) {
    net::CSDailyTehuiActCfgEntry& pack = *packs->DailyTehuiCfgList[packs->DailyTehuiCfgCnt++];
    pack.ShopType = type;
    pack.ShopID = 10 + type;
    pack.LimitCnt = 1;
  }
  packs->DailyTehuiCfgList[0]->BootyAwardList->AwardItemCnt = 4;
  Server.Receive(packs);
  EXPECT_TRUE(Mine.CheckDailyTeHuiActCanBuyAll());
  auto bought = MakeRef<net::CSNotifyDailyTehuiActData>();
  bought->DailyTehuiDataCnt = 1;
  // A record for one pack is enough to end the offer of all at once; its BuyCnt isn't set here.
  bought->DailyTehuiDataList[0]->ShopID = 12;
  Server.Receive(bought);
  EXPECT_FALSE(Mine.CheckDailyTeHuiActCanBuyAll());

  Offer(FuncType::FUNC_TYPE_DAILY_TEHUI_ACT, ActivityType::ACTIVITY_TYPE_DAILY_TEHUI_ACT);
  EXPECT_TRUE(Mine.CheckDailyTeHuiActRed());
  // Pack 10 is the first one, with 4 rewards. The reply is empty, so the number has to come from
  // the pack list.
  WelfareNetMgr::Instance().ReqFreeDailyTeHuiActAward(10);
  Server.Reply(MakeRef<net::CSAwardDailyTehuiActRes>());
  EXPECT_EQ(Take(), "rewards 4; ") << "the reply names none";
  bought->DailyTehuiDataList[0]->ShopID = 10;
  // One bought reaches the limit of 1, and the red point goes out.
  bought->DailyTehuiDataList[0]->BuyCnt = 1;
  Server.Receive(bought);
  EXPECT_FALSE(Mine.CheckDailyTeHuiActRed());
}

TEST_F(Welfare, ARefusedClaimTellsWhyAndShowsNoRewards) {
  WelfareNetMgr::Instance().LianXuAwardReq(true, 2, 60);
  EXPECT_EQ(Server.Last<net::CSGetLianXuKJAwardReq>()->IsDaily, 1);
  auto reply = MakeRef<net::CSGetLianXuKJAwardRes>();
  // A result other than 0 is a refusal. The check looks only at the start of the tip, so its
  // wording is free to change.
  reply->Result->Ret = 77;
  Server.Reply(reply);
  EXPECT_TRUE(Take().starts_with("tip "));
  reply->Result->Ret = 0;
  reply->BootyAwardList->AwardItemCnt = 2;
  // Each reply answers one request, so the claim is made again before the successful one arrives.
  WelfareNetMgr::Instance().LianXuAwardReq(true, 2, 60);
  Server.Reply(reply);
  EXPECT_EQ(Take(), "rewards 2; ");
}

TEST_F(Welfare, ACycleOfDaysEndsWhenTheLastOneIsOver) {
  auto days = MakeRef<net::CSNotifyCycleLoginActData>();
  days->IsPay = 1;
  // The privilege ran out a second ago, so it no longer counts as paid although IsPay is set.
  days->EndTime = kNow - 1;
  // State 2 is a signed day and 1 the day that can be signed: two signed days give a SignCnt of 2,
  // and the third day is the one to sign.
  for (uint8_t state : {2, 2, 1, 3, 0, 0, 0}) {
    days->DaysList[days->DaysCnt]->SignState = state;
    days->DaysList[days->DaysCnt]->Days = static_cast<uint32_t>(days->DaysCnt) + 1;
    ++days->DaysCnt;
  }
  Server.Receive(days);
  EXPECT_FALSE(Mine.CycleLoginIsPay);
  EXPECT_EQ(Mine.SignCnt, 2);
  EXPECT_EQ(Mine.CanSignDay, 3u);
  // Counted from the start of today and not from kNow: 950,400 + 4 * 86,400 = 1,296,000.
  EXPECT_EQ(Mine.EndTime, kNow - kNow % kDay + 4 * kDay);
}

TEST_F(Welfare, CupsCostWhatTheNextPriceSays) {
  auto prices = MakeRef<net::CSNotifyQuShuiDrawPrizeCfg>();
  // The third draw has no price of its own. After 2 draws the next one therefore costs 0, while
  // after 5 draws, past the end of the list, the last price of 40 goes on.
  for (int32_t draw : {1, 2, 4}) {
    prices->CfgList[prices->CfgCnt]->DrawPrizeCnt = draw;
    prices->CfgList[prices->CfgCnt++]->ExpendItemCnt = 10 * draw;
  }
  Server.Receive(prices);
  auto drawn = MakeRef<net::CSNotifyQuShuiActData>();
  for (const auto& [draws, price] : {std::pair(0, 10), std::pair(1, 20), std::pair(2, 0), std::pair(5, 40)}) {
    drawn->DrawPrizeCnt = draws;
    Server.Receive(drawn);
    EXPECT_EQ(Mine.GetNextQsDrawCostItemNum(), price) << draws;
  }
}

TEST_F(Welfare, TheMoneyTreeForgetsWhatThePlayerBeforeHasBought) {
  auto bought = MakeRef<net::CSNotifyGetMoneyTreeData>();
  // Each notice names one tier only. Tier 1 has to keep its 3 when tier 2 is told.
  for (uint32_t tier : {1u, 2u}) {
    bought->Cnt = 1;
    bought->List[0]->DangWei = tier;
    bought->List[0]->BuyCnt = 3;
    Server.Receive(bought);
  }
  EXPECT_EQ(Mine.GetGetMoneyTreeBuyCnt(1), 3) << "only changes are told";
  Mine.OnRoleLogout();
  // The message still names tier 2, so tier 1 has to be back at 0 after the logout, and tier 2
  // starts again at 1.
  bought->List[0]->BuyCnt = 1;
  Server.Receive(bought);
  EXPECT_EQ(Mine.GetGetMoneyTreeBuyCnt(1), 0);
  EXPECT_EQ(Mine.GetGetMoneyTreeBuyCnt(2), 1);
}

struct FirstCharge : Welfare {
  void TearDown() override { Tiers.OnRoleLogout(); }
  // Offers tiers with three days of rewards each; fromDay is passed on as their CreateRoleDay.
  void Tell(std::initializer_list<uint32_t> tiers, int32_t fromDay = 0) {
    auto offer = MakeRef<net::CSNotifyFirstKJActCfg>();
    for (uint32_t tier : tiers) {
      net::CSFirstKJActCfgEntry& entry = *offer->CfgList[offer->CfgCnt++];
      entry.DangWei = tier;
      entry.TotalAwardDays = 3;
      entry.CreateRoleDay = fromDay;
    }
    Server.Receive(offer);
  }
  // Tells the state of one tier: when it was paid, how many days are claimed and whether a reward
  // is ready.
  void Pay(uint32_t tier, int32_t when, uint32_t claimed, uint32_t state) {
    auto data = MakeRef<net::CSNotifyFirstKJActData>();
    data->DataCnt = 1;
    data->DataList[0]->DangWei = tier;
    data->DataList[0]->ActiveTime = static_cast<uint32_t>(when);
    data->DataList[0]->AwardDays = claimed;
    data->DataList[0]->State = state;
    Server.Receive(data);
  }
  FirstChargeDataMgr& Tiers = FirstChargeOffer();
};
TEST_F(FirstCharge, ATierIsPaidClaimedDayByDayAndDone) {
  // Told out of order on purpose, as the list of tiers has to come out sorted.
  Tell({3, 1, 2});
  EXPECT_EQ(Tiers.GetDanWeiList(), (List<uint32_t>{1, 2, 3}));
  EXPECT_FALSE(Tiers.GetChargeData(2)->IsActivate());
  // Paid 5 seconds ahead of the clock, and the tier still counts as active.
  Pay(2, kNow + 5, 0, 1);
  EXPECT_TRUE(Tiers.GetChargeData(2)->IsActivate());
  EXPECT_TRUE(Tiers.CheckAllRedPoint());
  EXPECT_EQ(Tiers.GetFirstChargeMaxDangwei(), 2u);
  // Three of three days are claimed. Tier 2 was the only one paid, and IsGetAllReward is true
  // although tiers 1 and 3 weren't bought.
  Pay(2, kNow, 3, 0);
  EXPECT_FALSE(Tiers.CheckAllRedPoint());
  EXPECT_FALSE(Tiers.HaveDrawFirCharge());
  EXPECT_TRUE(Tiers.IsGetAllReward());
  Pay(7, kNow, 0, 1);
  EXPECT_FALSE(Tiers.CheckAllRedPoint()) << "nobody has described it";
}
TEST_F(FirstCharge, AYoungRoleWaitsForTheOffer) {
  // With a CreateRoleDay of 200 the tier isn't open for this player, and then even a reward that
  // is ready lights no red point.
  Tell({1}, 200);
  Pay(1, kNow, 0, 1);
  EXPECT_FALSE(Tiers.GetChargeData(1)->IsOpen());
  EXPECT_FALSE(Tiers.CheckAllRedPoint());
}

TEST_F(Welfare, TheCarnivalShowsWhatCanBeClaimedFromItsDayOn) {
  SevenDayHappyDataMgr& carnival = SevenDayHappyData();
  auto tasks = MakeRef<net::CSNotifyCarnivalTaskCfg>();
  auto parts = MakeRef<net::CSNotifyCarnivalSubTaskCfg>();
  // Day 2 is listed first, so entry 0 of the parts below belongs to the second day.
  for (int32_t day : {2, 1}) {
    tasks->CfgList[tasks->CfgCnt]->TaskID = day;
    tasks->CfgList[tasks->CfgCnt++]->Days = day;
    parts->CfgList[parts->CfgCnt]->TaskID = static_cast<uint32_t>(day);
    parts->CfgList[parts->CfgCnt++]->TaskSubID = 1;
  }
  net::CSCarnivalSubTaskCfgEntry& gift = *parts->CfgList[0];  // of the second day, for nothing
  gift.GiftID = 9;
  gift.LimitCnt = 1;
  gift.GiftBootyList->AwardItemCnt = 1;
  Server.Receive(tasks);
  Server.Receive(parts);

  auto data = MakeRef<net::CSNotifyCarnivalTaskData>();
  // A full list replaces what was known; with 0, as further below, the notice holds only changes.
  data->FullList = 1;
  data->ActOpenTime = kNow - 10;
  data->ActEndTime = kNow + 10;
  data->ActDayIdx = 1;
  Server.Receive(data);
  EXPECT_TRUE(carnival.CheckActivityIsOpen());
  // The free gift belongs to day 2 and mustn't light the red point on day 1.
  EXPECT_FALSE(carnival.ShowRed);

  // The same message is changed and sent again from here on, so fields that aren't touched keep
  // their values.
  data->TaskCnt = 1;
  data->TaskList[0]->TaskID = data->TaskList[0]->TaskSubID = 1;
  data->TaskList[0]->CompleteTime = kNow;
  Server.Receive(data);
  EXPECT_TRUE(carnival.ShowRed) << "a goal of the first day is reached";
  data->TaskList[0]->HaveDrawn = 1;
  Server.Receive(data);
  EXPECT_FALSE(carnival.ShowRed);

  data->FullList = 0;
  // No task is named in this notice, yet the finished one of day 1 has to stay known, as checked
  // below.
  data->TaskCnt = 0;
  data->ActDayIdx = 2;
  Server.Receive(data);
  EXPECT_TRUE(carnival.CheckSubTaskHasRed(2, 1));
  EXPECT_TRUE(carnival.GetTaskDataEntry(1, 1)) << "it was a part of the news";
  // One bought reaches the limit of 1. The task of day 1 is drawn already, so nothing is left to
  // claim.
  data->GiftCnt = 1;
  data->GiftRecord[0]->GiftID = 9;
  data->GiftRecord[0]->BuyCnt = 1;
  Server.Receive(data);
  EXPECT_FALSE(carnival.ShowRed);
}

// --- exchanges

TEST_F(Welfare, AnExchangeIsLimitedByItsRowAndByEachCost) {
  constexpr uint32_t kCurrency = 2, kGold = 2, kDiamonds = 3;
  struct {
    uint32_t Limit, Made;
    std::vector<std::pair<uint32_t, uint32_t>> Costs;  // a currency and how much of it
    uint32_t Left;
  } cases[] = {
      {5, 1, {{kGold, 2}, {kDiamonds, 3}}, 3},
      {2, 0, {{kGold, 2}}, 2},
      {5, 0, {{kGold, 8}}, 0},
      {3, 5, {{kGold, 1}}, 0},  // the limit was lowered
      {5, 0, {{kGold, 0}}, 0},
      {5, 0, {}, 5},
  };
  CurPlayer()->UpdatePlayerCurrencyData(kGold, 7);
  CurPlayer()->UpdatePlayerCurrencyData(kDiamonds, 10);
  for (const auto& each : cases) {
    net::CSItemExchangeCfgEntry row;
    row.DangWei = 4;
    row.ExchangeCnt = each.Limit;
    for (auto [id, count] : each.Costs) {
      net::CSItemExchangeConsumeEntry& cost = *row.ConsumeList[row.ConsumeCnt++];
      cost.Type = kCurrency;
      cost.ID = id;
      cost.Cnt = count;
    }
    auto made = MakeRef<net::CSNotifyItemExchangeData>();
    made->ActivityType = static_cast<uint32_t>(ActivityType::ACTIVITY_TYPE_EXCHANGE_ACT);
    made->GiftCnt = 1;
    made->GiftList[0]->DangWei = row.DangWei;
    made->GiftList[0]->ExchangeCnt = each.Made;
    // Handed to the manager directly, without the connection. The row and the record belong
    // together by their tier, 4.
    Mine.HandleExchangeData(made);
    EXPECT_EQ(ExchangesLeft(row), each.Left) << each.Limit << " " << each.Made;
  }
}
}  // namespace
