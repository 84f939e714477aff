/*
 * Tests paths between nodes and components in both directions on the small tree Top/List/Row, and
 * the profiler's count of nested samples.
 */
#include "core/util/component_path_helper.h"

#include <gtest/gtest.h>

#include "core/util/b_profiler.h"

namespace {
struct Mark : Component {};

TEST(ComponentPathHelper, GoesThereAndBack) {
  Node top("Top");
  Node* row = new Node("Row", new Node("List", &top));
  Mark& mark = row->Add<Mark>();
  EXPECT_EQ(ComponentPathHelper::ComponentToRelativePath(&top, &mark), "List/Row");
  EXPECT_EQ(ComponentPathHelper::GetChildPath(nullptr, row), "Top/List/Row");
  using Paths = List<std::string>;
  // The null component has no path and is left out, so one path remains.
  EXPECT_EQ(ComponentPathHelper::ComponentToRelativePath(&top, List<Mark*>{nullptr, &mark}), Paths{"List/Row"});

  EXPECT_EQ(ComponentPathHelper::RelativePathToComponent<Mark>(top, "List/Row"), &mark);
  EXPECT_FALSE(ComponentPathHelper::RelativePathToComponent<Mark>(top, "List/Column"));
  List<Mark*> found = ComponentPathHelper::RelativePathToComponent<Mark>(top, Paths{"None", "List"});
  ASSERT_EQ(found.Count(), 1) << "missing nodes are left out";
  EXPECT_EQ(found[0]->GetNode()->Name, "List") << "a missing component is added";
}

TEST(BProfiler, CountsTheOuterLevels) {
  // At level 1 the second sample raises only m_currLevel. Ending it leaves the count at 1, as 1 is
  // below the depth of 2; ending the first brings it to 0.
  BProfiler::SetProfileLevel(1);
  BProfiler::BeginSample();
  BProfiler::BeginSample();
  EXPECT_EQ(BProfiler::OpenSamples(), 1);
  BProfiler::EndSample();
  EXPECT_EQ(BProfiler::OpenSamples(), 1);
  BProfiler::EndSample();
  EXPECT_EQ(BProfiler::OpenSamples(), 0);
}
}  // namespace
