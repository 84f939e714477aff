/*
 * Checks that a flying picture is drawn at the scale of its target on a wide screen. The counter
 * carries a canvas of its own on which MatchHeight isn't set, so the setting has to come from the
 * root's canvas above it.
 */
#include "engine/effects/gains.h"

#include "engine/motion/tween.h"
#include "engine/ui/image.h"
#include "engine/ui/test_stage.h"

namespace {
using Gains = TestStage;

TEST_F(Gains, FlyAsLargeAsTheyAreOnWideScreens) {
  Screen::SetSize({2668, 1334});
  Root->Get<Canvas>()->MatchHeight = 1;
  Node* counter = new Node("Counter", Root);
  counter->AddRect().SizeDelta = {56, 56};
  counter->Add<Canvas>();
  counter->Add<Image>();
  Stage::Draw();
  FlyTo("gold", 1, *counter, *counter, {});
  Stage::Draw();
  const Node* flies = Scene::Find("Flying/Flies");
  ASSERT_TRUE(flies);
  EXPECT_NEAR(flies->World().Direction({1, 0}).Length(), counter->World().Direction({1, 0}).Length(), 1e-4);
}
}  // namespace
