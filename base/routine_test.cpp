#include "base/routine.h"

#include <gtest/gtest.h>

#include "base/console.h"

namespace {
std::string heard;
Handle<Task> running;

struct Goodbye {
  char Letter;
  ~Goodbye() { heard += Letter; }
};

Routine Child() {
  Goodbye goodbye{'c'};
  co_await NextFrame();
  heard += '2';
}

Routine Parent(float seconds) {
  Goodbye goodbye{'p'};
  heard += '1';
  co_await Child();
  heard += '3';
  co_await WaitSeconds(seconds);
  heard += '4';
}

Routine Throws() {
  co_await NextFrame();
  throw GameError("broken");
}

Routine CatchesChild() {
  try {
    co_await Throws();
  } catch (const GameError&) {
    heard += 'x';
  }
}

Routine StopsItself() {
  Goodbye goodbye{'g'};
  co_await NextFrame();
  StopRoutine(running);
  heard += 's';
  co_await NextFrame();
  heard += '!';
}

void Step(double gameTime = 1, double realTime = 1) {
  SetRoutineTime(gameTime, realTime);
  StepRoutines();
}

struct RoutineTest : testing::Test {
  void SetUp() override {
    heard.clear();
    console::SetPrinting(false);
    Step(0, 0);
  }
};

TEST_F(RoutineTest, RunsAtOnceAndGoesOnInTheFrameInWhichAChildEnds) {
  Handle<Task> task = StartRoutine(nullptr, "Parent", Parent(1));
  EXPECT_EQ(heard, "1");
  Step();
  EXPECT_EQ(heard, "12c3");
  Step(1.5, 9);
  EXPECT_EQ(heard, "12c3");
  Step(2, 9);
  EXPECT_EQ(heard, "12c34p");
  EXPECT_FALSE(task);
}

TEST_F(RoutineTest, StoppingCleansUpFromTheInside) {
  StopRoutine(StartRoutine(nullptr, "Parent", Parent(1)));
  EXPECT_EQ(heard, "1cp");
  heard.clear();
  running = StartRoutine(nullptr, "StopsItself", StopsItself());
  Step();
  EXPECT_EQ(heard, "sg");
}

TEST_F(RoutineTest, EndsWithItsOwner) {
  Object* owner = new Object;
  StartRoutine(owner, "Parent", Parent(1));
  Destroy(owner);
  Step();
  EXPECT_EQ(heard, "1cp");
}

// A clean-up may use its owner, however that has ended, and end further objects or begin further routines.
TEST_F(RoutineTest, CleansUpBeforeItsOwnerIsFreed) {
  struct Owner : Object {
    char Letter = 'o';
    Handle<Owner> Next{};
    ~Owner() override { Letter = '!'; }
  };
  struct CleanUp {
    Owner* Whole;
    ~CleanUp() {
      heard += Whole->Letter;
      StartRoutine(Whole, "Child", Child());
      Destroy(Whole->Next.Get());
    }
  };
  constexpr auto wait = [](Owner* owner) -> Routine {
    CleanUp cleanUp{owner};
    co_await WaitSeconds(9);
  };
  for (const auto end : {&Destroy, &Retire}) {
    heard.clear();
    Owner* owner = new Owner;
    owner->Next = new Owner;
    owner->Next->Letter = 'n';
    for (Owner* each : {owner, owner->Next.Get()}) StartRoutine(each, "wait", wait(each));
    end(owner);
    FreeDestroyed();
    EXPECT_EQ(heard, "oncc");
  }
}

TEST_F(RoutineTest, ReportsWhatNobodyCatches) {
  std::string reported;
  Object listener;
  console::OnMessage.Add(Delegate<void(ConsoleKind, const std::string&, const std::string&)>::Fn(
      &listener, [&](ConsoleKind, const std::string& text, const std::string&) { reported = text; }));
  StartRoutine(nullptr, "Throws", Throws());
  StartRoutine(nullptr, "CatchesChild", CatchesChild());
  Step();
  EXPECT_EQ(reported, "Throws: broken");
  EXPECT_EQ(heard, "x");
}
}  // namespace
