/*
 * Runs whole frames with chosen lengths and checks what happened by letters: each phase adds its
 * own to one shared string, so the string shows both order and number of calls. The frame's times
 * and events are static and outlast a test, so SetUp resets the string and the scale, and tests
 * with a node clear the scene. Beat is tested apart, with bare numbers.
 */
#include "engine/frame/frame.h"

#include <gtest/gtest.h>

#include "base/console.h"
#include "base/routine.h"
#include "engine/frame/beat.h"
#include "engine/frame/clock.h"
#include "engine/scene/node.h"
#include "engine/scene/scene.h"

namespace {
std::string heard;

struct Phases : Component {
  void Start() override { heard += 'S'; }
  void Update() override { heard += 'U'; }
  void FixedUpdate() override { heard += 'F'; }
  void LateUpdate() override { heard += 'L'; }
};

struct FrameTest : testing::Test {
  // The tests never take their delegates off the events; they count on them ending with this
  // object.
  Object Listener;
  void SetUp() override {
    heard.clear();
    Clock::SetScale(1);
  }
  Delegate<void()> Say(char what) {
    return Delegate<void()>::Fn(&Listener, [what] { heard += what; });
  }
};

TEST_F(FrameTest, RunsItsPhasesInOrder) {
  Node* node = new Node("Node");
  node->EnterScene();
  node->Add<Phases>();
  Frame::OnInput.Add(Say('i'));
  Frame::OnMotion.Add(Say('m'));
  Frame::OnDraw.Add(Say('d'));
  Frame::OnEnd.Add(Say('e'));
  Frame::Run(2.5f / 60);
  // 2.5 steps of time make two F; the half stays for later. In its first frame a component gets
  // its fixed steps before Start.
  EXPECT_EQ(heard, "iFFSUmLde");
  heard.clear();
  Clock::SetScale(0);
  double before = Clock::Time();
  Frame::Run(1);
  EXPECT_EQ(heard, "iUmLde");
  EXPECT_EQ(Clock::Time(), before);
  EXPECT_EQ(Clock::Delta(), 0);
  EXPECT_EQ(Clock::UnscaledDelta(), 1);
  Scene::Clear();
}

TEST_F(FrameTest, ALongStallDoesNotPileUpFixedSteps) {
  Node* node = new Node("Node");
  node->EnterScene();
  node->Add<Phases>();
  Frame::Run(100);
  EXPECT_EQ(std::count(heard.begin(), heard.end(), 'F'), Frame::kMostFixedSteps);
  heard.clear();
  Frame::Run(0.001f);
  // No F: had the rest of the 100 seconds been kept, 20 more would run here.
  EXPECT_EQ(heard, "UL");
  Scene::Clear();
}

TEST_F(FrameTest, DestroysLaterOnScaledTime) {
  Handle<Object> object = new Object;
  DestroyLater(object, 1);
  Frame::Run(0.5f);
  EXPECT_TRUE(object);
  Frame::Run(0.6f);
  EXPECT_FALSE(object);
}

TEST_F(FrameTest, AWaitThatBeginsInASlowFrameIsNoShorter) {
  Handle<Object> object = new Object;
  Frame::OnInput.Add(Delegate<void()>::Fn(&Listener, [&] {
    // The string is empty only in the first frame, so the second doesn't begin another wait.
    if (std::exchange(heard, "begun").empty()) DestroyLater(object, 1);
  }));
  Frame::Run(5);
  EXPECT_TRUE(object);
  Frame::Run(1.1f);
  EXPECT_FALSE(object);
}

TEST_F(FrameTest, AThrowingPhaseDoesNotEndTheFrame) {
  console::SetPrinting(false);
  Frame::OnInput.Add(Delegate<void()>::Fn(&Listener, [] { throw GameError("bad packet"); }));
  Frame::OnDraw.Add(Say('d'));
  Frame::Run(0.001f);
  EXPECT_EQ(heard, "d");
}

TEST(Beat, OnlyLongFramesPutOffTheNext) {
  // 6.1 is a little late, so the beat stays at 6 and the next is 7. 10.5 is more than a frame
  // after 9, and 11 is before 11.5: both begin anew.
  constexpr struct {
    double Begins, Next;
  } kFrames[] = {{5, 6}, {6.1, 7}, {7.9, 8}, {8, 9}, {10.5, 11.5}, {11, 12}};
  Beat beat;
  for (const auto& frame : kFrames) {
    beat.Take(frame.Begins, 1);
    EXPECT_EQ(beat.Next(1), frame.Next) << frame.Begins;
  }
}
}  // namespace
