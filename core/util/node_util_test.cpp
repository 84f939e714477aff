/*
 * Tests helpers for layers, random points, angles, ground meshes, label scale and regular
 * expressions, and the script memory profiler. The mesh and camera tests run on a stage that
 * provides their scene. The profiler test feeds in made-up memory readings, so the expected bytes
 * follow from the numbers in its calls.
 */
#include <gtest/gtest.h>

#include "core/physics/collider.h"
#include "core/util/lua_call_profiler.h"
#include "core/util/vq_transform.h"
#include "core/util/vq_zunda_util.h"
#include "engine/effects/range_mesh.h"
#include "engine/ui/camera.h"
#include "engine/ui/test_stage.h"

namespace {
TEST(VqZundaUtilTest, LayersGoDownExceptWhereOneIsSpared) {
  Node root("root");
  Node* spared = new Node("spared", &root);
  Node* below = new Node("below", spared);
  spared->Layer = 8;
  // The third argument is a layer to spare: the node on layer 8 keeps it, but its child is still
  // changed.
  VqZundaUtil::SetLayer(root, 5, 8);
  EXPECT_EQ(root.Layer, 5);
  EXPECT_EQ(spared->Layer, 8);
  EXPECT_EQ(below->Layer, 5);
  VqZundaUtil::SetLayer(root, 3);
  EXPECT_EQ(spared->Layer, 3);
}

TEST(VqZundaUtilTest, PointsLieInAndOnTheCircle) {
  for (int32_t i = 0; i < 50; ++i) {
    EXPECT_LE(VqZundaUtil::RandomInsideCircle(3).Length(), 3.0001f);
    EXPECT_NEAR(VqZundaUtil::RandomOnCircle(3).Length(), 3, 1e-3);
  }
}

TEST(VqTransformTest, AnglesAreComparedWhateverTheLengths) {
  constexpr float kRightAngle = 1.5708f;
  // The angles are 135 and 45 degrees; the result is true when the angle exceeds the limit, which
  // is in radians.
  EXPECT_TRUE(VqTransform::CompareVectorDegree({5, 0, 0}, {-1, 1, 0}, kRightAngle));
  EXPECT_FALSE(VqTransform::CompareVectorDegree({5, 0, 0}, {1, 1, 0}, kRightAngle));
}

struct Meshes : TestStage {};

TEST_F(Meshes, LieOnTheGroundBelowThem) {
  Node* node = new Node("reach");
  node->EnterScene();
  node->SetPosition({0, 5, 0});
  auto& mesh = node->Add<CFanMesh>();
  mesh.BuildRect({{0, 5, 2}, {2, 5, 2}, {0, 5, 0}, {2, 5, 0}});
  std::string corners;
  const auto read = [&] {
    corners.clear();
    // Returns each corner unchanged, as MoveCorners serves only to read here.
    mesh.MoveCorners([&](Vec3 corner) {
      corners += Format("{0:0.##},{1:0.##},{2:0.##} ", corner.x, corner.y, corner.z);
      return corner;
    });
    return corners;
  };
  VqTransform::UpdateVertexOnGround(mesh, *node, 1);
  EXPECT_EQ(read(), "0,0.12,2 0,0.12,0 2,0.12,2 2,0.12,0 ") << "over nothing";
  Node* step = new Node("step");
  step->Add<Collider>().Size = {1, 2, 1};  // its top is at 1
  step->EnterScene();
  // Heights are relative to the node at 5: the step's top at 1 plus 0.12 gives 1.12, which is
  // -3.88 from there. Only the corner at 0,0 lies over the step, which reaches 0.5 to each side.
  VqTransform::UpdateVertexOnGround(mesh, *node, 1);
  EXPECT_EQ(read(), "0,0.12,2 0,-3.88,0 2,0.12,2 2,0.12,0 ");
  VqTransform::UpdateVertexScale(mesh, 2);
  EXPECT_EQ(read(), "0,0.12,1 0,-3.88,0 1,0.12,1 1,0.12,0 ");
}

TEST_F(Meshes, LabelsKeepTheirSizeOnTheScreen) {
  Node* node = new Node("camera");
  auto& camera = node->Add<Camera>();
  node->EnterScene();
  const float near = VqTransform::CalUIScale(camera, 100);
  camera.HalfHeight *= 2;
  EXPECT_NEAR(VqTransform::CalUIScale(camera, 100), near * 2, 1e-4);
  EXPECT_EQ(VqTransform::CalUIScale(camera, 0.001f), 0.001f);
}

TEST(VqZundaUtilTest, GroupsOfTheFirstMatch) {
  using Groups = List<std::string>;
  // The first entry is the whole match; the optional group that took no part keeps its place as an
  // empty string.
  EXPECT_EQ(VqZundaUtil::GetRegexMatchGroups("(a+)(x)?(b)", "--aab ab"), (Groups{"aab", "aa", "", "b"}));
  // No match and an invalid pattern give the same single empty string, and so must a pattern prone
  // to extreme backtracking.
  EXPECT_EQ(VqZundaUtil::GetRegexMatchGroups("a", "b"), Groups{""});
  EXPECT_EQ(VqZundaUtil::GetRegexMatchGroups("(", "("), Groups{""});
  EXPECT_EQ(VqZundaUtil::GetRegexMatchGroups("(a*)*b", std::string(100000, 'a')), Groups{""});
}

struct ScriptMemory : ILuaProfileNativeCallBack {
  int32_t Now = 0;
  int32_t GetCurrLuaMemory() override { return Now; }
};

TEST(LuaCallProfilerTest, ShowsWhatEachFunctionGrewByItself) {
  ScriptMemory memory;
  LuaCallProfiler& profiler = *LuaCallProfiler::Instance();
  profiler.SetProfileCallBack(&memory);
  auto report = [&](int32_t event, const char* name, int32_t now) {
    // Both readings get the same value, so no overhead of the profiler enters the sums.
    memory.Now = now;
    profiler.Report(event, name, now);
    return std::exchange(profiler.m_shownBytes, 0);
  };
  report(LuaCallProfiler::kCall, "outer", 100);
  report(LuaCallProfiler::kCall, "inner", 101);
  EXPECT_EQ(report(LuaCallProfiler::kReturn, "inner", 104), 3072);
  EXPECT_EQ(report(LuaCallProfiler::kReturn, "outer", 105), 2048);
  report(LuaCallProfiler::kCall, "large", 0);
  // The growth of 20 MiB is cut to the maximum of 10.
  EXPECT_EQ(report(LuaCallProfiler::kReturn, "large", 20480), 10 << 20);
  report(LuaCallProfiler::kCall, "first", 0);
  // The tail call marks `first`, so the return of `second` ends both.
  report(LuaCallProfiler::kTailCall, "second", 1);
  report(LuaCallProfiler::kReturn, "second", 1);
  profiler.Update();
  EXPECT_EQ(profiler.m_callStackCount, 0) << "the first ended with the second";
}
}  // namespace
