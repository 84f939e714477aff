/*
 * Drives tweens through real frames and checks the nodes and what the callbacks were told. The
 * fixture supplies a node, an owner for callbacks and a string that collects what was called.
 * Tweens live in a list that outlasts a single test, so TearDown destroys the node and with it
 * whatever still runs on it. The clock's scale is shared as well and is set back before each test.
 */
#include "engine/motion/tween.h"

#include <gtest/gtest.h>

#include "engine/frame/clock.h"
#include "engine/frame/frame.h"
#include "engine/scene/scene.h"

namespace {
struct TweenTest : testing::Test {
  Node* m_node = new Node("Node");
  Object* m_owner = new Object;
  std::string m_heard;

  void SetUp() override { Clock::SetScale(1); }
  void TearDown() override {
    Destroy(m_node);
    Destroy(m_owner);
    FreeDestroyed();
  }
  Delegate<void()> Say(char what) {
    return Delegate<void()>::Fn(m_owner, [this, what] { m_heard += what; });
  }
};

TEST_F(TweenTest, FollowsItsCurveAndLoops) {
  struct Case {
    const char* Name;
    Tween What;
    std::vector<float> After;  // the node's x scale at the end of each quarter of a second
  };
  auto scale = [&] { return Tween::Scale(m_node, {2, 2, 2}, 1); };
  // A quarter into out-quad the part is 1 - 0.75 * 0.75 = 0.4375, hence 1.4375. The lists of
  // tweens that end run on past it, to show that the last value stays. For the delayed one, two
  // quarters use up the delay.
  Case cases[] = {
      {"linear", scale(), {1.25f, 1.5f, 1.75f, 2, 2}},
      {"out-quad", scale().Curve(Ease::OutQuad), {1.4375f, 1.75f, 1.9375f, 2, 2}},
      {"out-back", scale().Curve(Ease::OutBack), {1.8174f, 2.0877f, 2.0641f, 2, 2}},
      {"delayed", scale().Delay(0.5f), {1, 1, 1.25f, 1.5f, 1.75f, 2, 2}},
      {"there and back", scale().PingPong(1), {1.25f, 1.5f, 1.75f, 2, 1.75f, 1.5f, 1.25f, 1, 1}},
      {"endless", scale().PingPong(), {1.25f, 1.5f, 1.75f, 2, 1.75f, 1.5f, 1.25f, 1, 1.25f}},
      {"at once", Tween::Scale(m_node, {2, 2, 2}, 0), {2, 2}},
  };
  for (Case& c : cases) {
    // The tweens were made before this, but they read their start when they begin, so each case
    // sets out from 1.
    m_node->Scale = {1, 1, 1};
    c.What.Start();
    for (size_t i = 0; i < c.After.size(); ++i) {
      Frame::Run(0.25f);
      EXPECT_NEAR(m_node->Scale.x, c.After[i], 1e-4) << c.Name << " " << i;
    }
    // Needed for the endless case, which would otherwise run on into the next one.
    Tween::Cancel(m_node);
  }
}

TEST_F(TweenTest, MovesInItsSpaceAndOnItsAxesOnly) {
  Node* top = new Node("Top");
  top->SetPosition({10, 0, 0});
  m_node->SetParent(top, false);
  m_node->SetPosition({1, 1, 1});
  // Two tweens share one node: halfway x is 3 and y is 2, and z keeps its 1.
  Tween::MoveLocalX(m_node, 5, 1).Start();
  Tween::MoveLocalY(m_node, 3, 1).Start();
  Frame::Run(0.5f);
  EXPECT_EQ(m_node->Position(), Vec3(3, 2, 1));
  Tween::Cancel(m_node);
  // The target is in the world, and the parent stands at x = 10, so the local x ends at -10.
  Tween::Move(m_node, {0, 0, 0}, 1).Start();
  Frame::Run(1);
  EXPECT_EQ(m_node->Position(), Vec3(-10, 0, 0));
  m_node->Rotation = Quat::FromEuler({0, 0, 350});
  // The short way from 350 to 20 is 30 degrees forward; half of it leads to 365, which is 5.
  Tween::TurnZ(m_node, 20, 1).Start();
  Frame::Run(0.5f);
  EXPECT_NEAR(m_node->Rotation.ToEuler().z, 5, 0.01);
  // Taken out of `top` first, since TearDown still destroys m_node itself.
  m_node->SetParent(nullptr, false);
  Destroy(top);
}

TEST_F(TweenTest, FadesWhatHasAnAlphaOrAColour) {
  // Fade picks its way by whether the type has a member Alpha; these two types cover both
  // branches.
  struct Group : Component {
    float Alpha = 1;
  };
  struct Picture : Component {
    Color Tint;
  };
  Group& group = m_node->Add<Group>();
  Picture& picture = m_node->Add<Picture>();
  Tween::Fade(&group, 0.5f, 1).Start();
  Tween::Fade(&picture, 0, 1).Start();
  // Without a part, Fade makes a Value tween that has no node and no callback, which Start
  // refuses.
  EXPECT_EQ(Tween::Fade<Group>(nullptr, 1, 1).Start(), 0);
  Frame::Run(0.5f);
  EXPECT_EQ(group.Alpha, 0.75f);
  // Halfway the alpha is 0.5, and 0.5 * 255 + 0.5 gives 128.
  EXPECT_EQ(picture.Tint.a, 128);
  // The node lives on, so the picture's tween is still stepped after its target is gone.
  Destroy(&picture);
  Frame::Run(0.5f);
  EXPECT_EQ(group.Alpha, 0.5f);
}

TEST_F(TweenTest, RunsOnUnscaledTimeWhenAskedTo) {
  Clock::SetScale(0);
  Tween::Scale(m_node, {2, 2, 2}, 1).Unscaled().Start();
  int32_t stopped = Tween::MoveLocalX(m_node, 1, 1).Done(Say('x')).Start();
  Frame::Run(1);
  EXPECT_EQ(m_node->Scale.x, 2);
  EXPECT_EQ(m_node->Position().x, 0);
  // With a scale of 0 no time passes for this tween, but it still counts as running.
  EXPECT_TRUE(Tween::IsRunning(stopped));
}

TEST_F(TweenTest, CanBePausedResumedAndCancelled) {
  int32_t first = Tween::MoveLocalX(m_node, 1, 1).Done(Say('a')).Start();
  int32_t second = Tween::Scale(m_node, {0, 0, 0}, 1).Done(Say('b')).Start();
  // Paused by its id and later resumed through its node; both ways reach the same tween.
  Tween::Pause(first);
  Frame::Run(1);
  EXPECT_EQ(m_heard, "b");
  EXPECT_FALSE(Tween::IsRunning(second));
  EXPECT_TRUE(Tween::IsRunning(m_node));
  Tween::Resume(m_node);
  Frame::Run(0.5f);
  // The second spent paused does not count, so half a second gives half the way.
  EXPECT_EQ(m_node->Position().x, 0.5f);
  Tween::Cancel(first);
  Tween::Cancel(12345);
  Frame::Run(1);
  EXPECT_EQ(m_heard, "b");
  EXPECT_FALSE(Tween::IsRunning(m_node));
}

// Nodes and owners are destroyed around each callback: nothing crashes, and a destroyed owner hears nothing.
TEST_F(TweenTest, OutlivesEveryoneAroundIt) {
  struct Case {
    const char* Name;
    bool NodeDies;
    int When;  // 0 before, 1 in the step callback, 2 in the end callback
    const char* Heard;
  };
  const Case cases[] = {
      {"owner before", false, 0, ""}, {"owner in the step", false, 1, "s"}, {"owner at the end", false, 2, "se"},
      {"node before", true, 0, ""},   {"node in the step", true, 1, "s"},   {"node at the end", true, 2, "se"},
  };
  for (const Case& c : cases) {
    Handle<Node> node = new Node;
    Handle<Object> owner = new Object;
    std::string heard;
    // Copies the handles, which do not keep their objects alive.
    auto kill = [=] { Destroy(c.NodeDies ? static_cast<Object*>(node.Get()) : owner.Get()); };
    Tween::Value(node.Get(), 0, 1, 1,
                 Delegate<void(float)>::Fn(owner.Get(),
                                           [&](float) {
                                             heard += 's';
                                             if (c.When == 1) kill();
                                           }))
        .Done(Delegate<void()>::Fn(owner.Get(),
                                   [&] {
                                     heard += 'e';
                                     if (c.When == 2) kill();
                                     // So many new tweens move the list in memory while the pass runs.
                                     for (int i = 0; i < 100; ++i) Tween::Scale(node.Get(), {}, 1).Start();
                                   }))
        .Start();
    if (c.When == 0) kill();
    // The tween lasts one second, so its step and its end both fall into the first frame. The
    // second frame shows that nothing is called twice.
    Frame::Run(1);
    Frame::Run(1);
    EXPECT_EQ(heard, c.Heard) << c.Name;
    Destroy(node.Get());
    Destroy(owner.Get());
  }
}
}  // namespace
