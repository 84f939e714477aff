#include "config/rows/activity.h"
#include "engine/ui/loop_list_view.h"
#include "engine/ui/text.h"
#include "features/shop/daily_specials/pages.h"
#include "game/data/activity_data_mgr.h"
#include "game/text/text_config_mgr.h"
#include "game/text/time_util.h"
#include "game/welfare/welfare_data_mgr.h"
#include "proto/activity.h"
#include "proto/first_recharge.h"
#include "proto/grow_fund.h"
#include "proto/result.h"
#include "ui/window/test_ui.h"

namespace {
struct GiftWindow : UIWindow {};
struct PackWindow : UIWindow {};
struct GiftPages : TestUI {};

TEST_F(GiftPages, GiftsWithoutAnEndDontCountDownForTheTabBefore) {
  constexpr int32_t kNow = 1'000'000, kHasNoEnd = 20360046;
  Layouts::AddFolder("features/shop/daily_specials");
  Layouts::AddText("gift_pages_test.ui", "window GiftWindow\n  Place @c 0,0 716x992\n");
  TimeUtil::SetServerTime(kNow, 0);
  auto open = MakeRef<net::CSNotifyActivityOpenConfig>();
  open->ActivityCount = 2;
  open->ActivityList[0]->ActivityType = static_cast<int32_t>(ResDef::ActivityType::ACTIVITY_TYPE_DAY_GIFT);
  open->ActivityList[0]->EndTime = kNow + 3600;
  open->ActivityList[1]->ActivityType = static_cast<int32_t>(ResDef::ActivityType::ACTIVITY_TYPE_WEEK_GIFT);
  ActivityDataMgr::Instance().OnActivityOpenConfig(open);

  Handle<GiftWindow> window = Mgr().ShowWindow<GiftWindow>();
  auto pages = MakeRef<SwitchPageMgr>(nullptr, window->m_go->FindBelow("Place"), window.Get());
  for (auto tab : {DailySpecialsActType::DayGift, DailySpecialsActType::WeekGift}) {
    pages->BindChildPage<DailyGiftPage>(static_cast<int32_t>(tab), "gifts");
    pages->SwichPage(static_cast<int32_t>(tab));
  }
  TimeUtil::SetServerTime(kNow + 60, 0);
  Run(0.1f);
  EXPECT_EQ(window->m_go->FindBelow("m_textTimeLeft")->Get<Text>()->GetText(), G::R(kHasNoEnd));
}

TEST_F(GiftPages, ChargesWithoutAnEndAreOver) {
  constexpr int32_t kIsOver = 20010156;
  Layouts::AddFolder("features/shop/daily_specials");
  Layouts::AddText("charges_test.ui", "window PackWindow\n");
  TimeUtil::SetServerTime(1'000'000, 0);
  const auto page = Mgr().ShowWindow<PackWindow>()->CreateWidgetByType<DailyLianXuChargePage>();
  const Handle<Text> left = page->m_go->FindBelow("m_textTimeLeft")->Get<Text>();
  EXPECT_EQ(left->GetText(), G::R(kIsOver));
  WelfareData().LianxuKJEndTime = 1'000'600;
  Run(0.1f);
  EXPECT_NE(left->GetText(), G::R(kIsOver)) << "the next week";
}

TEST_F(GiftPages, WhoComesLateSeesTheDayThatHeHasntMissed) {
  constexpr int32_t kToday = 7;
  Layouts::AddFolder("features/shop/daily_specials");
  Layouts::AddText("late_test.ui", "window GiftWindow\n  Place @c 0,0 716x600\n");
  auto days = MakeRef<net::CSNotifyLianXuKJActCfg>();
  auto charges = MakeRef<net::CSNotifyLianXuKJActData>();
  for (int32_t day = 1; day <= kToday; ++day) {
    net::CSLianXuKJActCfgEntry& entry = *days->LianXuKJActCfgList[days->CfgCnt++];
    entry.Diamond = 60;
    entry.DayIdx = charges->DailyKJRecordList[charges->DailyKJRecordCnt++]->Day = day;
    entry.BootyAwardList->AwardItemCnt = 1;
  }
  WelfareData().UpdateLianXuChargeCfg(days);
  WelfareData().UpdateLianXuChargeData(charges);
  const Handle<GiftWindow> window = Mgr().ShowWindow<GiftWindow>();
  const auto page = window->CreateWidgetByType<DailyLianXuChargePage>(window->m_go->FindBelow("Place"));
  const auto& list = *page->m_go->FindBelow("m_scrollDays")->Get<LoopListView>();
  EXPECT_TRUE(list.IsAtEnd());
}

TEST_F(GiftPages, WhatWasInASoldOutPackIsMarked) {
  Layouts::AddFolder("features/shop/daily_specials");
  Layouts::AddText("sold_out_test.ui", "window PackWindow\n");
  auto packs = MakeRef<net::CSNotifyDailyTehuiActConfig>();
  packs->DailyTehuiCfgCnt = 2;
  for (int32_t limit : {0, 1}) {
    net::CSDailyTehuiActCfgEntry& pack = *packs->DailyTehuiCfgList[static_cast<size_t>(limit)];
    pack.ShopID = pack.LimitCnt = limit;
    pack.BootyAwardList->AwardItemCnt = 1;
  }
  WelfareData().NotifyDailyTeHuiActCfg(packs);
  Handle<DailyTeHuiPage> page = Mgr().ShowWindow<PackWindow>()->CreateWidgetByType<DailyTeHuiPage>();
  Run(0.1f);
  std::string marks;
  for (Node* tile : page->m_go->FindBelow("Content")->Children()) {
    if (!tile->ActiveSelf()) continue;
    const Node* reward = tile->FindBelow("m_tfRewards")->Children().back();
    marks += reward->FindBelow("m_goFinish")->ActiveSelf() ? "sold " : "there ";
  }
  EXPECT_EQ(marks, "sold there ");
}
}  // namespace
