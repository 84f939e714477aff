#include "battle/frame/timer.h"

#include <gtest/gtest.h>

namespace BattleCore {
namespace {

struct Lines : Reporter {
  std::vector<std::string> lines;
  void Report(ReportLevel, const std::string& text) override { lines.push_back(text); }
  void ReportException(const std::string& place, const std::string& message) override {
    lines.push_back(place + ": " + message);
  }
};

class Timers : public testing::Test {
 protected:
  Lines reporter;
  BattleContext context{30, 1, &reporter};
  FTimerMgr timers{context};
  std::string ran;
  int32_t frame = 0;

  // Plays a frame, and returns what has run in it, in order.
  std::string Frame() {
    context.time = context.deltaTime * ++frame;
    ran.clear();
    timers.FixedUpdate();
    return ran;
  }
  TimerAction Note(char name) {
    return TimerAction::Fn(this, [this, name] { ran += name; });
  }
};

TEST_F(Timers, OfTwoDueAtTheSameTimeTheLaterMadeRunsFirst) {
  timers.CreateOnceTimer("", FP::Half, Note('a'));
  timers.CreateOnceTimer("", 0, Note('b'));
  timers.CreateOnceTimer("", 0, Note('c'));
  timers.CreateOnceTimer("", -1, Note('d'));
  EXPECT_EQ(Frame(), "dcb");
  EXPECT_EQ(Frame(), "");
}

TEST_F(Timers, WhatIsMadeWhileTimersRunWaitsForTheNextFrame) {
  timers.CreateOnceTimer("", 0, TimerAction::Fn(this, [this] { timers.CreateOnceTimer("", -5, Note('n')); }));
  EXPECT_EQ(Frame(), "");
  EXPECT_EQ(Frame(), "n");
}

TEST_F(Timers, LoopsCountFromTheFrameTheyRanIn) {
  FTimer fast, slow;
  timers.CreateLoopTimer(fast, "", 0, Note('f'));
  timers.CreateLoopTimer(slow, "", context.deltaTime * 3 / 2, Note('s'));
  std::string all;
  for (int i = 0; i < 6; ++i) all += Frame() + ".";
  EXPECT_EQ(all, "f.fs.f.fs.f.fs.");
}

// As a fixed-point number 1 / 15 is a little less than the fifteenth part of a second.
TEST_F(Timers, ASecondTakes16FramesInSlowMode) {
  context.deltaTime = FP::One / 15;
  timers.CreateOnceTimer("", 1, Note('x'));
  while (Frame().empty()) {
  }
  EXPECT_EQ(frame, 16);
}

TEST_F(Timers, MayBeDestroyedFromInsideAnyTimer) {
  FTimer victim, own, eachFrame;
  timers.CreateLoopTimer(victim, "", FP::EN3, Note('v'));
  timers.CreateLoopTimer(own, "", FP::EN3, TimerAction::Fn(this, [&] {
                           ran += 'o';
                           timers.DestroyTimer(victim);
                           timers.DestroyTimer(own);
                         }));
  EXPECT_EQ(Frame(), "o");
  EXPECT_TRUE(FTimer::IsNull(victim) && FTimer::IsNull(own));

  timers.CreateLoopFrameTimer(eachFrame, "", Note('e'));
  timers.CreateLoopFrameTimer(own, "", TimerAction::Fn(this, [&] {
                                if (FTimer::IsNull(victim)) timers.CreateLoopFrameTimer(victim, "", Note('v'));
                                timers.DestroyTimer(eachFrame);
                              }));
  EXPECT_EQ(Frame(), "ev") << "a task made during the step runs in it";
  EXPECT_EQ(Frame(), "v");
}

TEST_F(Timers, AnOldHolderNeverTouchesANewTimer) {
  FTimer old = timers.CreateOnceTimer("", 0, Note('a'));
  EXPECT_FALSE(FTimer::IsNull(old));
  Frame();
  EXPECT_TRUE(FTimer::IsNull(old));
  timers.CreateOnceTimer("", 0, Note('b'));  // uses the memory of the old timer
  timers.DestroyTimer(old);
  EXPECT_EQ(Frame(), "b");
}

TEST_F(Timers, RefuseAHolderThatIsTaken) {
  FTimer timer;
  timers.CreateLoopTimer(timer, "first", 0, Note('a'));
  timers.CreateLoopTimer(timer, "second", 0, Note('b'));
  timers.CreateLoopFrameTimer(timer, "third", Note('c'));
  EXPECT_EQ(Frame(), "a");
  EXPECT_EQ(reporter.lines, (std::vector<std::string>{
                                "CreateLoopTimer failed, not destory loop timer: second",
                                "CreateLoopFrameTimer failed, not destory loop timer: third",
                            }));
}

TEST_F(Timers, AnErrorStopsNobodyElse) {
  FTimer timer;
  timers.CreateLoopTimer(timer, "", 0, Note('a'));
  timers.CreateOnceTimer("bad", 0, TimerAction::Fn(this, [] { throw GameError("no target"); }));
  EXPECT_EQ(Frame(), "a");
  EXPECT_EQ(reporter.lines, std::vector<std::string>{"timer bad: no target"});
}

TEST_F(Timers, ThousandsOfDestroyedOnesDisturbNobody) {
  for (int i = 0; i < 5000; ++i) {
    FTimer timer = timers.CreateOnceTimer("", 100 + i % 7, Note('x'));
    if (i % 1000 == 0) timers.CreateOnceTimer("", 1, Note(static_cast<char>('0' + i / 1000)));
    timers.DestroyTimer(timer);
  }
  std::string all;
  for (int i = 0; i < 4000; ++i) all += Frame();
  EXPECT_EQ(all, "43210");
}

}  // namespace
}  // namespace BattleCore
