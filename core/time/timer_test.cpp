/*
 * Tests the timers, the frame's time snapshot, the interval tick and the stopwatch. The timer
 * tests set GameTime by hand and call Update themselves, so results depend on chosen numbers and
 * not on the real clock. Callbacks made with Say append a letter to Heard, and the string that an
 * update returns shows which of them ran and in what order. GameTime is static and keeps its
 * values from test to test, so a test that relies on a start time sets it first.
 */
#include <gtest/gtest.h>

#include <cmath>
#include <functional>

#include "core/log/vq_logger.h"
#include "core/service/vq_bugly.h"
#include "core/time/b_timer_tick.h"
#include "core/time/game_runtime.h"
#include "core/time/game_tick_watcher.h"
#include "core/time/game_time.h"
#include "core/time/game_timer.h"
#include "engine/frame/frame.h"

namespace {
struct TimerTest : testing::Test {
  ~TimerTest() override { FreeDestroyed(); }

  GameTimerAction Say(char what) {
    return GameTimerAction::Fn(this, [this, what] { Heard += what; });
  }
  GameTimerAction Do(std::function<void()> what) { return GameTimerAction::Fn(this, std::move(what)); }

  // Runs an update at this game time, and returns what the timers have written down.
  std::string UpdateAt(double time) {
    GameTime::time = time;
    Heard.clear();
    Timers.Update();
    return Heard;
  }

  GameTimerMgr Timers;
  std::string Heard;
};

// The update at 2 takes the two timers of time 1, the later made 'a' first, and then 'c', since a
// time equal to the update's counts as due.
TEST_F(TimerTest, FireInTheOrderOfTheirTimeAndTheNewestFirstAmongEquals) {
  GameTime::time = 0;
  Timers.CreateOnceTimer("", 2, Say('c'));
  Timers.CreateOnceTimer("", 1, Say('b'));
  Timers.CreateOnceTimer("", 1, Say('a'));
  Handle<GameTimer> last = Timers.CreateOnceTimer("", 3, Say('d'));
  EXPECT_EQ(UpdateAt(0.9f), "");
  EXPECT_EQ(UpdateAt(2), "abc");
  EXPECT_FALSE(GameTimer::IsNull(last));
  EXPECT_EQ(UpdateAt(3), "d");
  EXPECT_TRUE(GameTimer::IsNull(last));
}

// The interval of 0 is raised to a millisecond, so '.' is due at 10.001, before 'x' at 11. The
// last check needs no tolerance: floats between 8 and 16 are evenly spaced, so 11.3f + 1 is
// exactly 12.3f.
TEST_F(TimerTest, LoopsCountFromTheUpdateInWhichTheyRan) {
  GameTime::time = 10;
  Timers.CreateLoopTimer("", 1, Say('x'));
  Timers.CreateLoopTimer("", 0, Say('.'));
  EXPECT_EQ(UpdateAt(11.3f),
            "."
            "x");
  EXPECT_EQ(UpdateAt(12.2f), ".");
  EXPECT_EQ(UpdateAt(12.3f),
            "."
            "x");
}

// At 4,320,000 seconds a float moves in steps of 0.5, so the sums must stay in double. The loop
// that runs at 0.12 is next due at 0.22, before the single timer at 0.25, which gives "xo".
TEST_F(TimerTest, AfterWeeksTheyAreAsExactAsOnTheFirstDay) {
  constexpr double kWeeks = 50 * 86400;
  GameTime::time = kWeeks;
  Timers.CreateLoopTimer("", 0.1f, Say('x'));
  Timers.CreateOnceTimer("", 0.25f, Say('o'));
  EXPECT_EQ(UpdateAt(kWeeks + 0.05), "");
  EXPECT_EQ(UpdateAt(kWeeks + 0.12), "x");
  EXPECT_EQ(UpdateAt(kWeeks + 0.2), "");
  EXPECT_EQ(UpdateAt(kWeeks + 0.26), "xo");
}

// Both timers are taken together at 2, so `later` is destroyed when it is already in the due list.
// 'n' is due at once but waits, as the due timers were collected before; 'f' still runs, because
// frame timers come after the timed ones.
TEST_F(TimerTest, CallbacksMayDestroyAndCreate) {
  GameTime::time = 0;
  Handle<GameTimer> self, later;
  self = Timers.CreateLoopTimer("", 1, Do([&] {
                                  Heard += 's';
                                  Timers.DestroyTimer(self);
                                  Timers.DestroyTimer(later);
                                  Timers.CreateOnceTimer("", 0, Say('n'));
                                  Timers.CreateOnceFrameTimer("", Say('f'));
                                }));
  later = Timers.CreateOnceTimer("", 1.5f, Say('l'));
  EXPECT_EQ(UpdateAt(2), "sf");
  EXPECT_EQ(UpdateAt(2), "n");
  EXPECT_EQ(UpdateAt(9), "");
}

// Heard is cleared before each update and 'e' comes first, so the condition holds each time the
// loop runs. In the second update 'p', left from the first, is ahead of the new 'o'.
TEST_F(TimerTest, FrameTimers) {
  Handle<GameTimer> every;
  Timers.CreateLoopFrameTimer(every, "", Do([&] {
                                Heard += 'e';
                                if (Heard == "e")
                                  Timers.CreateOnceFrameTimer("", Do([&] {
                                                                Heard += 'o';
                                                                Timers.CreateOnceFrameTimer("", Say('p'));
                                                              }));
                              }));
  Timers.CreateLoopFrameLateTimer("", Say('l'));
  EXPECT_EQ(UpdateAt(0), "eo");
  Timers.LateUpdate();
  EXPECT_EQ(Heard, "eol");
  EXPECT_EQ(UpdateAt(0), "epo");
  Timers.DestroyTimer(every);
  EXPECT_EQ(UpdateAt(0), "p");
}

// Game time stays at 0 in both updates, so unscaledTime alone makes these two due.
TEST_F(TimerTest, RealTimeGoesOnWhileTheGameStands) {
  GameTime::unscaledTime = 5;
  Timers.CreateUnscaleOnceTimer("", 1, Say('o'));
  Timers.CreateUnscaleLoopTimer("", 1, Say('l'));
  GameTime::unscaledTime = 6;
  EXPECT_EQ(UpdateAt(0), "lo");
  GameTime::unscaledTime = 7;
  EXPECT_EQ(UpdateAt(0), "l");
}

// The second call is refused while the first timer lives; after DestroyTimer the slot reads as
// null and accepts a new one.
TEST_F(TimerTest, AFieldKeepsItsLiveTimer) {
  Handle<GameTimer> slot;
  Timers.CreateLoopTimer(slot, "", 1, Say('a'));
  Handle<GameTimer> first = slot;
  Timers.CreateLoopTimer(slot, "", 1, Say('b'));
  EXPECT_EQ(slot, first);
  Timers.DestroyTimer(slot);
  Timers.CreateLoopTimer(slot, "", 1, Say('b'));
  EXPECT_FALSE(GameTimer::IsNull(slot));
}

// Equal times run newest first, so the loop is reported before the single timer. At 2 only the
// loop is left: a single timer ends even when its callback throws.
TEST_F(TimerTest, AThrowingCallbackIsReportedAndItsLoopGoesOn) {
  struct Reporter : IBugly {
    void ReportException(const std::string& exception, const std::string& message, const std::string&) override {
      Report += exception + "|" + message + "\n";
    }
    std::string Report;
  };
  // Static, so that the registered address stays valid after the test.
  static Reporter reporter;
  BaseClsTemplate<IBugly>::RegistImp(&reporter);
  GameTime::time = 0;
  Timers.CreateOnceTimer("once", 1, Do([] { throw GameError("no"); }));
  Timers.CreateLoopTimer("loop", 1, Do([] { throw GameError("never"); }));
  Timers.CreateOnceTimer("", 1, Say('x'));
  EXPECT_EQ(UpdateAt(1), "x");
  EXPECT_EQ(std::exchange(reporter.Report, {}),
            "GameTimerError.source:loop|never\nGameTimerError.source:once|no\n");
  UpdateAt(2);
  EXPECT_EQ(reporter.Report, "GameTimerError.source:loop|never\n");
}

// The window's end doesn't reach the timer at once; it finds its callback empty when it is next
// due, at 2, and is destroyed then.
TEST_F(TimerTest, ATimerEndsWithTheOwnerOfItsCallback) {
  struct Window : Object {
    void Tick() { ++Ticks; }
    int Ticks = 0;
  };
  GameTime::time = 0;
  Window* window = new Window;
  Handle<GameTimer> timer = Timers.CreateLoopTimer("", 1, GameTimerAction::Of<&Window::Tick>(window));
  UpdateAt(1);
  EXPECT_EQ(window->Ticks, 1);
  Destroy(window);
  UpdateAt(2);
  EXPECT_TRUE(GameTimer::IsNull(timer));
}

TEST(GameTime, IsASnapshotOfTheFrame) {
  Frame::Run(0.25f);
  GameTime::StartFrame();
  double before = GameTime::time;
  Frame::Run(0.25f);
  EXPECT_EQ(GameTime::time, before);
  GameTime::StartFrame();
  EXPECT_EQ(GameTime::time, before + 0.25f);
  EXPECT_EQ(GameTime::deltaTime, 0.25f);
}

TEST(BTimerTick, FiresWhenTheIntervalHasPassed) {
  int ticks = 0;
  BTimerTick tick(0, Delegate<void()>::Fn(&ticks, [&] { ++ticks; }));
  auto run = [&](float seconds) {
    Frame::Run(seconds);
    tick.OnUpdate();
    return std::exchange(ticks, 0);
  };
  Delegate<void()> count = Delegate<void()>::Fn(&ticks, [&] { ++ticks; });
  tick.Init(2, false, true, count);
  EXPECT_EQ(run(2), 0);
  EXPECT_EQ(run(5), 1);
  EXPECT_EQ(run(1), 0);
  // With false as the third argument a late tick isn't lost: after the 5 seconds one more follows
  // in a step of 0 seconds, and then none.
  tick.Init(2, false, false, count);
  EXPECT_EQ(run(5), 1);
  EXPECT_EQ(run(0), 1) << "the tick that the stall swallowed";
  EXPECT_EQ(run(0), 0);
}

TEST(GameTickWatcher, CountsWholeMilliseconds) {
  GameTickWatcher watcher;
  // Waits for the first full millisecond, since the result is 0 until then.
  float elapsed = 0;
  while (elapsed == 0) elapsed = watcher.ElapseTime();
  EXPECT_FLOAT_EQ(elapsed * 1000, std::round(elapsed * 1000));
}
}  // namespace
