/*
 * Checks the roulette with its callbacks, the lists of steps that lead to a given cell, and the
 * cells and buttons of a spin window. The window comes from a small layout that is written here;
 * SetUp opens it with its cells, and the cases about buttons add those to the same window. Time is
 * moved on by hand, so the cases decide when a run is half done or over.
 */
#include "game/data/open_activities.h"
#include "ui/roulette/roulette_ui_helper.h"
#include "ui/roulette/spin_buttons.h"
#include "ui/roulette/spin_cells.h"
#include "ui/window/test_ui.h"

namespace {
struct Roulette : testing::Test {
  void TearDown() override { FreeDestroyed(); }
  using Helper = RouletteUIHelper;

  Handle<Helper> Make(int32_t start, int32_t target, bool blinks = false) {
    auto reach = Helper::SlotFor::Fn(this, [this](int32_t, float) { ++Reached; });
    auto blink = Helper::SlotAgain::Fn(this, [this](int32_t, int32_t count) { Blinked = count; });
    auto stop = Helper::Slot::Fn(this, [this](int32_t pos) { Stopped = pos; });
    return RouletteUIHelperFactory::Create(12, start, target, true, {}, reach,
                                           blinks ? blink : Helper::SlotAgain(), stop);
  }
  static void Run(float seconds) {
    // Many short frames instead of a long one, so that callbacks come one after the other as in
    // play.
    for (; seconds > 0; seconds -= 0.01f) Frame::Run(0.01f);
  }
  int32_t Reached = 0;
  int32_t Blinked = 0;
  // No place has this number, so a stop at 0 can be told from none at all.
  int32_t Stopped = -1;
};

TEST_F(Roulette, StopsOnItsTargetAfterFourTurns) {
  struct {
    int32_t Start, Target, Stops, Steps;
  } cases[] = {{5, 5, 5, 48}, {5, 7, 7, 50}, {0, 12, 0, 48}};
  // Four turns of 12 are 48 steps, and from 5 to 7 it is 2 more. Target 12 is place 0 again.
  for (const auto& each : cases) {
    Reached = 0;
    Handle<Helper> roulette = Make(each.Start, each.Target);
    EXPECT_TRUE(roulette->Start());
    Run(5);
    EXPECT_EQ(Stopped, each.Stops);
    // The start is reported as well, hence one more than the steps.
    EXPECT_EQ(Reached, each.Steps + 1);
    // The handle is empty after the stop: a roulette that has ended is gone without a call to
    // Destroy.
    EXPECT_FALSE(roulette);
  }
}

TEST_F(Roulette, SaysNothingMoreOnceItIsDestroyed) {
  Handle<Helper> roulette = Make(-1, 3, true);
  EXPECT_TRUE(roulette->Start());
  while (Blinked < 2) Run(0.01f);
  roulette->Destroy();
  Run(5);
  EXPECT_EQ(Blinked, 2);
  EXPECT_EQ(Stopped, -1);
  // A target of -1 is refused at the start.
  EXPECT_FALSE(Make(0, -1)->Start());
}

TEST(SpinSteps, EndOnTheCellThatWasHit) {
  const auto seconds = [](const List<SpinStep>& steps) {
    float sum = 0;
    for (const SpinStep& step : steps) sum += step.Wait;
    return sum;
  };
  const List<SpinStep> ring = SlowingRing(12, 5, 7);
  // Four laps of 12, two cells from 5 to 7, and the first cell itself: 48 + 2 + 1.
  EXPECT_EQ(ring.Count(), 51);
  EXPECT_EQ(ring.front().Cell, 5);
  EXPECT_EQ(ring.back().Cell, 7);

  const List<SpinStep> laps = EvenLaps(12, 4);
  EXPECT_EQ(laps.Count(), 29);
  EXPECT_EQ(laps.back().Cell, 4);
  // The time is that of 28 waits, one fewer than there are steps.
  EXPECT_FLOAT_EQ(seconds(laps), 28 * 0.075f);

  const List<SpinStep> jumps = RandomLaps(5, 1);
  EXPECT_EQ(jumps.Count(), 12);
  EXPECT_EQ(jumps.back().Cell, 1);
  EXPECT_FLOAT_EQ(seconds(jumps), 11 * 0.25f);
  // The last step is left out of the check: it has to be the cell that was hit, whichever came
  // before it.
  for (size_t i = 1; i + 1 < jumps.size(); ++i) EXPECT_NE(jumps[i].Cell, jumps[i - 1].Cell);

  const List<SpinStep> floor = FloorLaps(8, 3, 5);
  // From cell 3 to the end of the 8 are 5 steps, then two whole laps, then cells 0 to 5, which are
  // 6.
  ASSERT_EQ(floor.Count(), 5 + 8 + 8 + 6);
  EXPECT_FLOAT_EQ(floor[11].Wait, 0.02f);
  EXPECT_FLOAT_EQ(floor[12].Wait, 0.01f);  // slower from the second time on the first cell
  EXPECT_FLOAT_EQ(floor[25].Wait, 0.14f);
  EXPECT_EQ(floor.back().Cell, 5);
  EXPECT_FLOAT_EQ(floor.back().Wait, 0.12f);

  // Without cells, or with a target past the last one, as 8 is among cells 0 to 7, there are no
  // steps at all.
  for (const auto& nothing :
       {SlowingRing(0, 0, 0), EvenLaps(0, 3), RandomLaps(0, 3), FloorLaps(8, 0, 8), FloorLaps(0, 0, 0)}) {
    EXPECT_TRUE(nothing.empty());
  }
}

struct SpinWindow : UIWindow {};

struct Spins : TestUI {
  void SetUp() override {
    TestUI::SetUp();
    // Static, so that the layout is added once for all cases and not again in each SetUp.
    static const bool done =
        (Layouts::AddText("spin_test.ui", "window SpinWindow\n  Cells\n    A\n    B\n    C\n"), true);
    ASSERT_TRUE(done);
    Cells = Mgr().ShowWindow<SpinWindow>()->CreateWidget<SpinCells>("Cells");
  }
  std::string Lit() {
    std::string lit;
    for (const Handle<SpinCell>& cell : Cells->Cells()) lit += cell->m_imgLit->GetNode()->ActiveSelf() ? "*" : ".";
    return lit;
  }
  void Start() {
    Cells->Run({{0, 0.2f}, {1, 0.2f}, {2, 0.2f}}, Delegate<void()>::Fn(this, [this] { ++Ended; }));
  }
  Handle<SpinCells> Cells;
  int32_t Ended = 0;
};

TEST_F(Spins, TheResultComesOnceHoweverTheRunEnds) {
  Start();
  EXPECT_EQ(Lit(), "*..");
  // Each cell is lit for 0.2 s, so after 0.25 s it is the second one's turn.
  Run(0.25f);
  EXPECT_EQ(Lit(), ".*.");
  Run(1);
  EXPECT_EQ(Lit(), "..*");
  EXPECT_EQ(Ended, 1);

  Start();
  // A hidden run must still hand over its result, and only once.
  Cells->Show(false);  // the player looks at another page
  Run(1);
  EXPECT_EQ(Ended, 2);
  Cells->Show(true);

  Start();
  Cells->Finish();  // skipped
  // The run is over by now, so this second call must not report it again.
  Cells->Finish();
  EXPECT_EQ(Lit(), "..*");
  EXPECT_EQ(Ended, 3);

  Start();
  // The cells go with their window in the middle of a run, and the result must come even so.
  Mgr().CloseAllWindow(true);
  Run(1);
  EXPECT_EQ(Ended, 4);
}

TEST_F(Spins, OtherPrizesAreDarkUntilTheCellsCalmDown) {
  const auto dark = [this] {
    std::string all;
    for (const Handle<SpinCell>& cell : Cells->Cells()) all += cell->m_goDark->ActiveSelf() ? "#" : ".";
    return all;
  };
  Cells->Show({{}, {.StaysBright = true}, {}});
  Start();
  // The first cell is lit and the second stays bright, which leaves only the third dark. At the
  // end the light is on the third, and the first is dark instead.
  EXPECT_EQ(dark(), "..#");
  Run(1);
  EXPECT_EQ(dark(), "#..");
  Cells->CalmDown();
  EXPECT_EQ(dark(), "...");
}

TEST_F(Spins, OnlyWhoMayAndCanPayDraws) {
  auto buttons = Mgr().GetWindow<SpinWindow>()->CreateWidgetByType<SpinButtons>();
  bool may = false;
  // Sums up the counts that were asked for, so a refused tap leaves it as it was.
  int32_t tries = 0;
  // Reads the variable at each call: the case changes it later without showing the buttons again.
  buttons->MaySpin = Delegate<bool()>::Fn(this, [&] { return may; });
  buttons->OnSpin = Delegate<void(int32_t)>::Fn(this, [&](int32_t count) { tries += count; });
  buttons->Show({.Item = 7, .HasFree = true});
  const auto tap = [&](Handle<Node> button) {
    Run(1);
    Pointer::Tap(*button);
    return tries;
  };
  EXPECT_EQ(tap(buttons->m_itemOne), 0);
  may = true;
  EXPECT_EQ(tap(buttons->m_itemOne), 1) << "it is free";
  EXPECT_EQ(tap(buttons->m_itemMany), 1) << "he has none of that item";
}

TEST_F(Spins, NothingIsFreeAfterTheEnd) {
  constexpr auto kActivity = ResDef::ActivityType::ACTIVITY_TYPE_COUPON;
  OpenActivities({kActivity});
  auto buttons = Mgr().GetWindow<SpinWindow>()->CreateWidgetByType<SpinButtons>();
  buttons->Show({.Item = 7, .Activity = kActivity, .HasFree = true});
  const Node& redPoint = *buttons->m_itemOne->FindBelow("m_goFree");
  EXPECT_TRUE(redPoint.ActiveSelf());
  // The end of the activity alone must hide the mark, without another Show.
  OpenActivities({});
  EXPECT_FALSE(redPoint.ActiveSelf());
}

TEST_F(Spins, NoFreeTryIsPromisedForAfterTheEnd) {
  constexpr auto kActivity = ResDef::ActivityType::ACTIVITY_TYPE_COUPON;
  const auto kEnd = static_cast<uint32_t>(TimeUtil::GetServerSeconds()) + 1000;
  OpenActivities({kActivity}, kEnd);
  auto buttons = Mgr().GetWindow<SpinWindow>()->CreateWidgetByType<SpinButtons>();
  const auto isPromised = [&](uint32_t freeAt) {
    buttons->Show({.Item = 7, .Activity = kActivity, .HasFree = true, .FreeAt = freeAt});
    return buttons->m_textFree->GetNode()->ActiveSelf();
  };
  // A try that comes free at the very end still counts; one second later it doesn't.
  EXPECT_TRUE(isPromised(kEnd));
  EXPECT_FALSE(isPromised(kEnd + 1));
}
}  // namespace
