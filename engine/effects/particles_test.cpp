/*
 * Checks that particles repeat exactly, that they end with their time and with their node, and
 * that they keep the proportions of their picture. The first two tests move a bare node's
 * particles on, by Step or by whole frames; the last one reads the corners that were drawn.
 */
#include "engine/effects/particles.h"

#include "engine/frame/frame.h"
#include "engine/ui/test_stage.h"

namespace {
struct ParticlesTest : testing::Test {
  Node* m_node = new Node("Sparks");

  void SetUp() override { m_node->EnterScene(); }
  void TearDown() override {
    Destroy(m_node);
    FreeDestroyed();
  }
};

TEST_F(ParticlesTest, GivesTheSamePictureEveryTime) {
  Particles& glow = m_node->Add<Particles>();
  std::vector<Vec2> places[2];
  for (auto& run : places) {
    // Play leaves flying particles alone, so without Clear the second run would also hold those of
    // the first.
    glow.Clear();
    glow.Play();
    for (int i = 0; i < 30; ++i) glow.Step(1.0f / 60);
    for (const auto& each : glow.Flying()) run.push_back(each.Place);
  }
  // Half a second at the default rate of 20 gives 10, and with a life of 1 s none of them is gone
  // yet.
  EXPECT_EQ(places[0].size(), 10u);
  EXPECT_EQ(places[0], places[1]);
}

TEST_F(ParticlesTest, EndsWithItsTimeAndItsNode) {
  Particles& sparks = m_node->Add<Particles>();
  sparks.Burst = 5;
  sparks.Rate = 10;
  sparks.Seconds = 0.5f;
  sparks.Play();
  EXPECT_EQ(sparks.Flying().size(), 5u);
  Frame::Run(0.9f);
  // The burst of 5 and 0.5 s at a rate of 10 make 10. At 0.9 s even the burst is younger than its
  // life of 1 s.
  EXPECT_EQ(sparks.Flying().size(), 10u) << "no more than half a second's worth came";
  Frame::Run(1);
  EXPECT_FALSE(sparks.IsPlaying());
  // Switching the node off clears the particles, and switching it on calls Play through OnEnable.
  m_node->SetActive(false);
  m_node->SetActive(true);
  EXPECT_TRUE(sparks.IsPlaying());
  m_node->SetActive(false);
  EXPECT_FALSE(sparks.IsPlaying());
}

struct ParticlesOnStage : TestStage {};

TEST_F(ParticlesOnStage, KeepTheShapeOfTheirPicture) {
  Particles& seeds = (new Node("Seeds", Root))->Add<Particles>();
  seeds.Shows = PictureName("seed");
  seeds.StartSize = 30;
  seeds.Burst = 1;
  seeds.Play();
  Stage::Draw();
  const auto& corners = Stage::List().Vertices();
  ASSERT_EQ(corners.size(), 4u);
  const Vec2 size = corners[2].At - corners[0].At;
  // The particle is new, so its longer side is StartSize: 30 high and 30 * 64 / 96 = 20 wide.
  EXPECT_NEAR(size.x, 20, 0.1) << "the picture is 64 wide and 96 high";
  EXPECT_NEAR(size.y, 30, 0.1);
}
}  // namespace
