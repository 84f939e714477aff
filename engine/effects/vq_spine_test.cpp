/*
 * Tests the calls of VqSpine on a small figure, a node with three clips that is built anew for
 * each test and destroyed after it. The tests start clips or change speed, skin and followers
 * through VqSpine, then read back what the figure's Clips play and what its nodes show. No frame
 * runs here; clips move on when a test hands seconds to SetSkeletonAnimationDeltaTime.
 */
#include "engine/effects/vq_spine.h"

#include <gtest/gtest.h>

#include "engine/effects/clips.h"

namespace {
struct Figures : testing::Test {
  void SetUp() override {
    Clips& clips = Figure->Add<Clips>();
    // The tests count on these lengths in seconds: idle 2, hit 1, win 3.
    clips.Add(ReadClip("idle", "2,loop"));
    clips.Add(ReadClip("hit", "1"));
    clips.Add(ReadClip("win", "3"));
    Figure->EnterScene();
  }
  void TearDown() override {
    Destroy(Figure.Get());
    FreeDestroyed();
  }
  const std::string& Playing(int32_t track = 0) const { return Figure->Get<Clips>()->Playing(track); }

  Handle<Node> Figure = new Node("Fox");
};

TEST_F(Figures, NobodyIsNoFault) {
  VqSpine::SetSkin(nullptr, "red");
  VqSpine::PlayAnimation(nullptr, "idle", true, true);
  VqSpine::ReplaySpineAnimation(nullptr);
  EXPECT_FALSE(VqSpine::PlayAnimationUIGraphic(nullptr, "idle", true, false));
  EXPECT_EQ(VqSpine::GetAnimDurTimeUIGraphic(nullptr, "idle"), 0);
  EXPECT_FALSE(VqSpine::TryGetSkeletonAnimationGo(nullptr));
}

TEST_F(Figures, WhatItCantDoLeavesItStanding) {
  VqSpine::PlayAnimation(Figure, "hit", false, false);
  EXPECT_EQ(Playing(), "hit");
  VqSpine::PlayAnimation(Figure, "fly", false, true);
  // An unknown clip also ends the one before it: "hit" doesn't go on.
  EXPECT_EQ(Playing(), "");
  EXPECT_FALSE(VqSpine::PlayAnimationUIGraphic(Figure, "fly", false, false));
  EXPECT_TRUE(VqSpine::PlayAnimationUIGraphic(Figure, "win", false, false));
}

TEST_F(Figures, TimesFollowItsSpeed) {
  VqSpine::SetAnimationTimeScale(Figure, 2);
  // The 2 seconds of "idle" at double speed.
  EXPECT_EQ(VqSpine::GetAnimDurTimeUIGraphic(Figure, "idle"), 1);
  VqSpine::SetAnimationTimeScale(Figure, 0);
  EXPECT_EQ(VqSpine::GetAnimDurTimeUIGraphic(Figure, "idle"), 0);
}

TEST_F(Figures, AllAtOnceEndsWithTheLastOne) {
  VqSpine::PlayAllAnimLoopLast(Figure);
  EXPECT_EQ(Playing(), "idle");
  EXPECT_EQ(Playing(1), "win");
  VqSpine::SetSkeletonAnimationDeltaTime(Figure, 10);
  // Ten seconds outlast both clips. "idle" ends although it was read as a loop; "win" goes on, so
  // it was made to loop.
  EXPECT_EQ(Playing(), "");
  EXPECT_EQ(Playing(1), "win");
}

TEST_F(Figures, EverybodyBeginsAnewWithWhatHeIsDoing) {
  VqSpine::PlayAnimation(Figure, "hit", false, true);
  VqSpine::SetSkeletonAnimationDeltaTime(Figure, 0.9f);
  VqSpine::ReplaySpineAnimation(Figure);
  // 0.9 + 0.9 is more than the 1 second of "hit": without the replay it would be over.
  VqSpine::SetSkeletonAnimationDeltaTime(Figure, 0.9f);
  EXPECT_EQ(Playing(), "hit");
}

TEST_F(Figures, OneSkinIsShown) {
  Node* plain = new Node("skin_default", Figure.Get());
  Node* red = new Node("skin_red", Figure.Get());
  VqSpine::SetSkin(Figure, "red");
  EXPECT_TRUE(red->ActiveSelf() && !plain->ActiveSelf());
  VqSpine::SetSkin(Figure, "blue");
  // An unknown skin leaves the last one on.
  EXPECT_TRUE(red->ActiveSelf());
  VqSpine::PlayAnimation(Figure, "idle", true, false);
  EXPECT_TRUE(plain->ActiveSelf() && !red->ActiveSelf());
}

TEST_F(Figures, AnEffectStaysAtItsBone) {
  Node* hand = new Node("hand", new Node("arm", Figure.Get()));
  Handle<Node> spark = new Node("Spark");
  spark->EnterScene();
  hand->SetPosition({3, 4});
  VqSpine::AddFollowEffect(Figure, "hand", spark);
  EXPECT_EQ(spark->WorldPosition(), (Vec3{3, 4}));
  EXPECT_EQ(VqSpine::GetBonePos(Figure, "hand"), (Vec3{3, 4}));
  EXPECT_EQ(VqSpine::GetBonePos(Figure, "tail"), Vec3());
  VqSpine::RemoveFollowEffect(spark);
  Destroy(spark.Get());
}
}  // namespace
