/*
 * Counts the steps that routines take in one frame to show which of them still run, and checks
 * that BAsyncOper accepts only its latest number.
 */
#include <gtest/gtest.h>

#include "core/log/vq_logger.h"
#include "core/routine/b_async_oper.h"
#include "core/routine/coroutine_mgr.h"
#include "engine/scene/node.h"
#include "engine/scene/scene.h"

namespace {
int steps = 0;

Routine Count() {
  for (;;) {
    ++steps;
    co_await NextFrame();
  }
}

// Sets the shared counter back first, so the result is the number of Count routines that are still
// running.
int StepsOfOneFrame() {
  steps = 0;
  StepRoutines();
  return steps;
}

TEST(CoroutineMgr, ABoundRoutineEndsWithItsNodeAndAGlobalOneGoesOn) {
  CoroutineMgr& mgr = CoroutineMgr::Instance();
  Handle<Node> node = new Node("Node");
  node->EnterScene();
  GameCoroutine bound = mgr.StartCoroutine("bound", Count(), node);
  GameCoroutine global = mgr.StartGlobalCoroutine("global", Count());
  EXPECT_EQ(StepsOfOneFrame(), 2);
  Scene::Clear();
  // Clearing the scene has ended the node and its routine, so the count falls from 2 to 1.
  EXPECT_EQ(StepsOfOneFrame(), 1);
  EXPECT_FALSE(bound);
  mgr.StopCoroutine(bound);

  // A global routine must be stopped by hand, or it would go on counting in later tests. Stopping
  // it twice must be harmless.
  mgr.StopCoroutine(global);
  mgr.StopCoroutine(global);
  EXPECT_EQ(StepsOfOneFrame(), 0);
}

TEST(CoroutineMgr, WithoutANodeNothingRuns) {
  steps = 0;
  EXPECT_FALSE(CoroutineMgr::Instance().StartCoroutine("lost", Count(), nullptr));
  EXPECT_EQ(steps, 0);
}

TEST(BAsyncOper, OnlyTheLatestLoadCounts) {
  BAsyncOper oper;
  oper.Begin();
  uint32_t first = oper.CurrOperId();
  oper.Begin();
  uint32_t second = oper.CurrOperId();
  EXPECT_FALSE(oper.IsCurrOperValid(first));
  EXPECT_TRUE(oper.IsCurrOperValid(second));
  oper.Cancel();
  EXPECT_FALSE(oper.IsCurrOperValid(second));
}
}  // namespace
