/*
 * Runs the parts of effects one by one on a node with a child and looks at the result after a
 * stretch of time. Time passes in frames of 0.05 seconds through Seconds. The tests of delays fill
 * in the fields before the node enters the scene, because being enabled is what starts the
 * countdowns. Bend is called directly without a frame, and the range mesh is drawn on a test
 * stage, where its corners can be read.
 */
#include <gtest/gtest.h>

#include "engine/effects/effect_lines.h"
#include "engine/effects/effect_timing.h"
#include "engine/effects/particle_target_move.h"
#include "engine/effects/range_mesh.h"
#include "engine/effects/texture_sheet.h"
#include "engine/frame/frame.h"
#include "engine/scene/scene.h"
#include "engine/ui/test_stage.h"

namespace {

struct EffectParts : testing::Test {
  Handle<Node> node = new Node("Effect");
  Handle<Node> other = new Node("Other", node.Get());

  void TearDown() override {
    Scene::Clear();
    FreeDestroyed();
  }
  static void Seconds(float seconds) {
    // The small margin keeps rounding from adding a frame: 0.3 gives 6 frames. Times between
    // frames are rounded up, so 1.04 gives 21.
    for (float time = 0; time < seconds - 0.001f; time += 0.05f) Frame::Run(0.05f);
  }
};

TEST_F(EffectParts, BentLinesBeginAndEndWhereTheyShould) {
  auto& line = node->Add<ComplexLineRenderController>();
  std::vector<Vec3> way;
  line.Bend({0, 0, 0}, {4, 0, 0}, way);
  // The default counts of 10 and 2 are added up.
  ASSERT_EQ(way.size(), 12u);
  EXPECT_NEAR((way.front() - Vec3(0, 0, 0)).Length(), 0, 0.001f);
  EXPECT_NEAR((way.back() - Vec3(4, 0, 0)).Length(), 0, 0.001f);
  // Twelve points have none exactly in the middle. Point 6 lies at 2.18 of 4, where the arch is
  // about 0.99 high.
  EXPECT_GT(way[6].y, 0.9f) << "an arc";
}

TEST_F(EffectParts, ATailFollowsAndIsGoneWhereNothingMoves) {
  auto& tail = node->Add<LocalTrailRender>();
  tail.objToFollow = new Node("Blade");
  tail.objToFollow->EnterScene();
  node->EnterScene();
  // Each frame moves the blade by 1, far beyond distIncrement, and so adds a point. Fading takes
  // only about 0.17 a frame, so it is maxPositions that holds the trail at 10.
  for (int32_t i = 1; i < 30; ++i) {
    tail.objToFollow->SetPosition({static_cast<float>(i), 0, 0});
    Seconds(0.05f);
  }
  EXPECT_GT(tail.Points.size(), 2u);
  EXPECT_LE(tail.Points.size(), 10u);
  // Now the fading of a frame is longer than any gap, so each frame drops one point. The last one
  // remains, since Fade needs two.
  tail.m_time = 0.001f;
  Seconds(3);
  EXPECT_LE(tail.Points.size(), 1u);
}

TEST_F(EffectParts, PartsAppearAndVanishLater) {
  auto& off = node->Add<EffectTimeDelay>();
  off.ModeSet = EffectTimeDelayMode::ObjectOff;
  off.timeDelay = 0.5f;
  off.trans = other;
  Handle<Node> late = new Node("Late", node.Get());
  late->Add<Delay>().delayTime = 1;
  node->EnterScene();
  // At 0.3 neither delay is over: `other` is still on, and Late has hidden itself. After 1.2 in
  // all, both the 0.5 and the 1 have passed.
  Seconds(0.3f);
  EXPECT_TRUE(other->ActiveSelf());
  EXPECT_FALSE(late->Active());
  Seconds(0.9f);
  EXPECT_FALSE(other->ActiveSelf());
  EXPECT_TRUE(late->Active());
  node->SetActive(false);
  EXPECT_TRUE(other->ActiveSelf()) << "for its next use";
}

TEST_F(EffectParts, AnEffectThatEndsSlowlyIsWholeAgainLater) {
  auto& end = node->Add<EffectDestroyCtr>();
  // The empty entry must be skipped, both when hiding and when bringing back.
  end.DestroyImmediatelyObjects = {other, nullptr};
  node->EnterScene();
  end.DelayDestroy();
  EXPECT_FALSE(other->ActiveSelf());
  // Off and on again stands for the next use of the same effect.
  node->SetActive(false);
  node->SetActive(true);
  EXPECT_TRUE(other->ActiveSelf());
}

TEST_F(EffectParts, ParticlesArriveOnce) {
  auto& particles = node->Add<Particles>();
  // No steady stream, only one burst of three, so that a call for each particle would show as 3.
  particles.Rate = 0;
  particles.Burst = 3;
  particles.Seconds = 0.01f;
  particles.Life = 3;
  auto& flight = node->Add<ParticleTargetMove>();
  flight.delayTime = 0.1f;
  other->SetPosition({500, 0, 0});
  node->EnterScene();
  int32_t arrived = 0;
  flight.Play(other, Delegate<void()>::Fn(node.Get(), [&] { ++arrived; }));
  Seconds(2);
  ASSERT_FALSE(particles.Flying().empty());
  EXPECT_NEAR(particles.Flying()[0].Place.x, 500, 20);
  // After 5 seconds the particles' life of 3 is over as well, and there must still have been just
  // one call.
  Seconds(3);
  EXPECT_EQ(arrived, 1);
}

TEST_F(EffectParts, SheetsShowOnePictureAfterAnother) {
  auto& sheet = node->Add<AnimatedTextureUV>();
  node->EnterScene();
  Seconds(1.04f);
  EXPECT_EQ(sheet.Frame(), 10);
}

struct Ranges : TestStage {};

TEST_F(Ranges, ReachFromEdgeToEdge) {
  auto& mesh = (new Node("Range", Root))->Add<CFanMesh>();
  const FanSection edges[] = {{{0, 0, 0}, {0, 90, 0}}, {{0, 0, 0}, {60, 60, 0}}, {{0, 0, 0}, {90, 0, 0}}};
  // One edge alone encloses nothing: it is refused, and nothing is drawn.
  EXPECT_FALSE(mesh.BuildFan(std::span(edges).first(1)));
  Stage::Draw();
  EXPECT_EQ(Stage::List().Vertices().size(), 0u);
  EXPECT_TRUE(mesh.BuildFan(edges));
  Stage::Draw();
  const auto& corners = Stage::List().Vertices();
  // Three edges make two bands of four corners each. Corners 3 and 4 both lie on the middle edge,
  // which is halfway through the picture: 0.5.
  ASSERT_EQ(corners.size(), 8u) << "two bands";
  EXPECT_EQ(corners[3].At, corners[4].At) << "side by side";
  EXPECT_EQ(corners[3].Uv, (Vec2{0.5f, 0}));
}

}  // namespace
