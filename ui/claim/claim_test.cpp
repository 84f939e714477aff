#include "config/rows/text.h"
#include "config/tables/test_tables.h"
#include "core/package/base_config_info.h"
#include "engine/ui/camera.h"
#include "engine/ui/pointer.h"
#include "game/net/proto_util.h"
#include "proto/god_gift.h"
#include "proto/item.h"
#include "proto/result.h"
#include "ui/claim/box_bar.h"
#include "ui/claim/claim_row.h"
#include "ui/claim/make_up_list.h"
#include "ui/window/test_ui.h"

namespace {
struct ClaimWindow : UIWindow {};

struct Claims : TestUI {
  void SetUp() override {
    TestUI::SetUp();
    static const bool done = (Layouts::AddText("claim_test.ui", "window ClaimWindow\n"), true);
    ASSERT_TRUE(done);
    Window = Mgr().ShowWindow<ClaimWindow>();
  }
  Handle<ClaimWindow> Window;
  int32_t Taps = 0;
};

TEST_F(Claims, ARowOffersWhatCanBeDoneNow) {
  Handle<ClaimRow> row = Window->CreateWidgetByType<ClaimRow>();
  auto buttons = [&] {
    return Format("{0}{1}{2}", row->m_btnClaim->GetNode()->ActiveSelf() ? "claim " : "",
                  row->m_btnGo->GetNode()->ActiveSelf() ? "go " : "",
                  row->m_goClaimed->ActiveSelf() ? "done " : "");
  };
  row->Show({.Is = ClaimData::Open, .Title = "Plant"});
  EXPECT_EQ(buttons(), "");  // nobody hears it
  row->OnGo = Delegate<void()>::Fn(this, [this] { ++Taps; });
  row->Show({.Is = ClaimData::Open, .Title = "Plant"});
  EXPECT_EQ(buttons(), "go ");
  row->OnClickGoBtn();
  EXPECT_EQ(Taps, 1);
  row->Show({.Is = ClaimData::CanClaim});
  EXPECT_EQ(buttons(), "claim ");
  row->Show({.Is = ClaimData::Claimed, .Why = "never seen"});
  EXPECT_EQ(buttons(), "done ");
  EXPECT_FALSE(row->m_textWhy->GetNode()->ActiveSelf());
  row->Show({.Is = ClaimData::Missed, .Why = "too late"});
  EXPECT_EQ(buttons(), "");
  EXPECT_EQ(row->m_textWhy->GetText(), "too late");
}

// The next task comes up to the place where he claims, and its button leads away.
TEST_F(Claims, WhoStillTapsForRewardsIsntLedAway) {
  const Handle<ClaimRow> row = Window->CreateWidgetByType<ClaimRow>();
  row->OnClaim = Delegate<void()>::Fn(this, [&] { row->Show({.Is = ClaimData::Open, .Title = "Sow"}); });
  row->OnGo = Delegate<void()>::Fn(this, [this] { ++Taps; });
  row->Show({.Is = ClaimData::CanClaim, .Title = "Dig"});
  Run(1);
  const Vec2 at = MiddleOnScreen(*row->m_btnClaim->GetNode());
  const auto leadsAwayAfter = [&](float seconds) {
    Run(seconds);
    InputState input;
    input.Pointer = at;
    input.Touches = {{1, Touch::Phase::Began, at}, {1, Touch::Phase::Ended, at}};
    Pointer::Read(input);
    return Taps > 0;
  };
  EXPECT_FALSE(leadsAwayAfter(0)) << "he claims";
  EXPECT_FALSE(leadsAwayAfter(0.5f));
  EXPECT_TRUE(leadsAwayAfter(0.5f));
}

TEST_F(Claims, RewardsGlowAndBearMarksAsTheirWindowWants) {
  auto rewards = MakeRef<net::CSBootyAwardList>();
  rewards->AwardItemCnt = 1;
  Handle<ClaimRow> row = Window->CreateWidgetByType<ClaimRow>();
  const auto look = [&](ClaimData::State state, bool glows, bool marks) {
    row->Show({.Is = state, .Rewards = rewards, .GlowsReady = glows, .MarksTaken = marks});
    const Node& reward = *row->m_tfRewards->Children().back();
    return Format("{0}{1}", reward.FindBelow("m_tfEffGetBuff")->ActiveSelf() ? "glows" : "",
                  reward.FindBelow("m_goFinish")->ActiveSelf() ? "marked" : "");
  };
  EXPECT_EQ(look(ClaimData::CanClaim, true, false), "glows");
  EXPECT_EQ(look(ClaimData::CanClaim, false, true), "");
  EXPECT_EQ(look(ClaimData::Claimed, true, false), "");
  EXPECT_EQ(look(ClaimData::Claimed, false, true), "marked");
}

TEST_F(Claims, WhatIsCountedIsNotCutOff) {
  ClaimData data;
  data.Count(7, 5);
  EXPECT_EQ(data.Progress, "7/5");
  data.Count(3, 0);
  EXPECT_EQ(data.Progress, "3/0");
  EXPECT_EQ(data.Now, 0);
  data.Reach(3, 0);
  EXPECT_EQ(data.Progress, "1/1");
}

TEST_F(Claims, TasksOfActivitiesTellHowFarTheyAre) {
  net::CSTaskStandardCfgEntry task;
  task.MaxProgress = 5;
  ClaimData untouched = TaskData(task, nullptr);
  EXPECT_EQ(untouched.Is, ClaimData::Open);
  EXPECT_EQ(untouched.Progress, "0/5");
  auto state = MakeRef<net::CSTaskStandardDataEntry>();
  state->Progress = 9;
  state->CompleteTime = 1;
  EXPECT_EQ(TaskData(task, state).Progress, "5/5");
  EXPECT_EQ(TaskData(task, state).Is, ClaimData::CanClaim);
  state->HaveDrawn = 1;
  EXPECT_EQ(TaskData(task, state).Is, ClaimData::Claimed);
}

TEST_F(Claims, PricesInCentsKeepTheirFraction) {
  BaseConfigInfo::LocalAreaType = LocalAreaType::JP;
  TestTables tables;
  tables.Add<ResDef::TextConfig>("ID\tArgNum\tContent\n20700003\t2\t{0} days, {1}\n");
  const Handle<ClaimRow> row = Window->CreateWidgetByType<ClaimRow>();
  MakeUpDays days;
  days.Left = 2;
  days.Today = 648;
  ShowMakeUpLeft(days, row->m_go, row->m_textTitle);
  EXPECT_EQ(row->m_textTitle->GetText(), "2 days, 6.48");
}

// Where the bar ends, as a part of the way along the boxes.
float Reached(BoxBar& bar) {
  return bar.m_sliderValue->Part() * bar.m_sliderValue->GetNode()->Size().x / bar.m_tfBoxes->Size().x;
}

TEST_F(Claims, BoxesShareTheBar) {
  Handle<BoxBar> bar = Window->CreateWidgetByType<BoxBar>();
  bar->OnClaim = Delegate<void(int32_t)>::Fn(this, [this](int32_t place) { Taps = place; });
  bar->Show(30, {{20, BoxBar::Claimed}, {40, BoxBar::CanClaim}});
  EXPECT_FLOAT_EQ(Reached(*bar), 0.75f);
  Frame::Run(0.05f);
  Pointer::Tap(*bar->m_tfBoxes->Children().back());
  EXPECT_EQ(Taps, 1);
  bar->Show(40, {{20, BoxBar::Claimed}, {40, BoxBar::CanClaim}});
  EXPECT_EQ(bar->m_sliderValue->Part(), 1);  // also behind the last box
  const Node& box = *bar->m_tfBoxes->Children().back();
  EXPECT_EQ(box.Scale.x, 1);
  bar->Show(0, std::vector<BoxBar::Box>(9));
  EXPECT_LT(box.Scale.x, 1);  // so that nine numbers stand side by side
}

TEST_F(Claims, ABoxComesOnceAndIsSilentWhileItsWindowIsBusy) {
  Handle<BoxBar> bar = Window->CreateWidgetByType<BoxBar>();
  bool isBusy = true;
  bar->OnClaim = Delegate<void(int32_t)>::Fn(this, [this](int32_t) { ++Taps; });
  bar->CanTap = Delegate<bool()>::Fn(this, [&] { return !isBusy; });
  const std::vector<BoxBar::Box> boxes{{.Needed = 20, .Is = BoxBar::CanClaim, .ComesAfter = 0.25f}};
  bar->Show(20, boxes);
  const Node& box = *bar->m_tfBoxes->Children().back();
  bar->Show(20, boxes);
  EXPECT_FALSE(box.Active());
  Run(0.4f);
  EXPECT_TRUE(box.Active());
  bar->Show(20, boxes);
  EXPECT_TRUE(box.Active());
  Pointer::Tap(box);
  EXPECT_EQ(Taps, 0);
  isBusy = false;
  Pointer::Tap(box);
  EXPECT_EQ(Taps, 1);
}

TEST_F(Claims, ABoxWithOneRewardIsThatReward) {
  using Box = BoxBar::Box;
  const auto rewards = [](int32_t count) {
    auto list = MakeRef<net::CSBootyAwardList>();
    list->AwardItemCnt = count;
    for (int32_t i = 0; i < count; ++i) list->AwardItem[static_cast<size_t>(i)]->AwardItemCnt = 30;
    return list;
  };
  const struct {
    Box Given;
    bool IsReward;
  } cases[] = {{{.Rewards = rewards(1)}, false},
               {{.Rewards = rewards(1), .Shows = Box::OnlyReward}, true},
               {{.Rewards = rewards(2), .Shows = Box::OnlyReward}, false},
               {{.Rewards = rewards(2), .Shows = Box::FirstReward}, true},
               {{.Rewards = rewards(0), .Shows = Box::FirstReward}, false}};
  Handle<BoxBarItem> item = Window->CreateWidgetByType<BoxBarItem>();
  for (const auto& each : cases) {
    item->Show(each.Given);
    EXPECT_EQ(Handle<Node>(item->m_itemReward)->ActiveSelf(), each.IsReward) << &each - cases;
    EXPECT_EQ(item->m_imgBox->GetNode()->ActiveSelf(), !each.IsReward) << &each - cases;
  }
}

TEST_F(Claims, ABoxWithoutAnOpenPictureIsGreyOnceItIsClaimed) {
  Handle<BoxBarItem> item = Window->CreateWidgetByType<BoxBarItem>();
  for (BoxBar::State state : {BoxBar::CanClaim, BoxBar::Claimed, BoxBar::Ahead}) {
    item->Show({.Is = state, .Greys = true});
    EXPECT_EQ(item->m_imgBox->Colors.Gray, state == BoxBar::Claimed ? 1 : 0);
  }
}

TEST_F(Claims, BoxesStandWhereTheBarReachesThem) {
  Handle<BoxBar> bar = Window->CreateWidgetByType<BoxBar>();
  const std::vector<BoxBar::Box> boxes{{3, BoxBar::Claimed}, {7, BoxBar::CanClaim}, {14, BoxBar::Ahead}};
  bar->Show(7, boxes, {3 / 14.0f, 17 / 28.0f, 1});
  EXPECT_FLOAT_EQ(Reached(*bar), 17 / 28.0f);
  bar->Show(0, {}, {});
  EXPECT_EQ(bar->m_sliderValue->Part(), 0);
}

TEST_F(Claims, AStripMovesOnToTheBoxesThatFollow) {
  Handle<BoxStrip> strip = Window->CreateWidgetByType<BoxStrip>();
  std::vector<BoxBar::Box> boxes;
  for (int32_t spins = 10; spins <= 60; spins += 10) boxes.push_back({spins, BoxBar::Ahead});
  strip->Show(25, boxes, 4);
  const Node& bar = *strip->m_itemBar;
  const Node &slider = *bar.FindBelow("m_sliderValue"), &places = *bar.FindBelow("m_tfBoxes");
  constexpr float kStep = 0.76f / 3.5f;
  EXPECT_FLOAT_EQ(slider.Get<Slider>()->Part() * slider.Size().x / places.Size().x,
                  (0.18f + kStep * 1.5f) / (1 + 1.5f * kStep));
  EXPECT_LT(places.Children().back()->GetRect()->AnchorMax.x, 0.97f) << "the last one is whole";
  EXPECT_NEAR(strip->m_scrollBoxes->NormalizedPosition().x, 4 / 6.0f, 0.01f);
}

TEST_F(Claims, AStripNeverLooksAsIfNothingFollowed) {
  Handle<BoxStrip> strip = Window->CreateWidgetByType<BoxStrip>();
  std::vector<BoxBar::Box> boxes;
  for (int32_t spins = 10; spins <= 60; spins += 10) boxes.push_back({spins, BoxBar::Ahead});
  const auto hidden = [&](size_t place) {  // how much of the box lies behind the right edge
    Run(0.1f);
    const Node& box = *strip->m_itemBar->FindBelow("m_tfBoxes")->Children()[place];
    const float edge = strip->m_go->Size().x / 2, middle = ScreenToLocal(*strip->m_go, MiddleOnScreen(box)).x;
    return std::clamp((middle - edge) / box.Size().x + 0.5f, 0.0f, 1.0f);
  };
  strip->Show(0, boxes);
  EXPECT_EQ(hidden(3), 0);
  EXPECT_NEAR(hidden(4), 0.5f, 0.2f);
  for (size_t i = 0; i < 4; ++i) boxes[i].Is = BoxBar::Claimed;
  strip->Show(45, boxes);
  EXPECT_EQ(hidden(4), 0) << "all others are taken";
  boxes[0].Is = BoxBar::CanClaim;
  strip->Show(45, boxes);
  EXPECT_NEAR(strip->m_scrollBoxes->NormalizedPosition().x, 1 / 6.0f, 0.01f) << "he can claim the first one";
}
}  // namespace
