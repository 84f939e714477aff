#include <gtest/gtest.h>

#include "core/util/lua_call_profiler.h"
#include "core/util/vq_transform.h"
#include "core/util/vq_zunda_util.h"

namespace {
TEST(VqZundaUtilTest, LayersGoDownExceptWhereOneIsSpared) {
  Node root("root");
  Node* spared = new Node("spared", &root);
  Node* below = new Node("below", spared);
  spared->Layer = 8;
  VqZundaUtil::SetLayer(root, 5, 8);
  EXPECT_EQ(root.Layer, 5);
  EXPECT_EQ(spared->Layer, 8);
  EXPECT_EQ(below->Layer, 5);
  VqZundaUtil::SetLayer(root, 3);
  EXPECT_EQ(spared->Layer, 3);
}

TEST(VqZundaUtilTest, GroupsOfTheFirstMatch) {
  using Groups = List<std::string>;
  EXPECT_EQ(VqZundaUtil::GetRegexMatchGroups("(a+)(x)?(b)", "--aab ab"), (Groups{"aab", "aa", "", "b"}));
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
    memory.Now = now;
    profiler.Report(event, name, now);
    return std::exchange(profiler.m_shownBytes, 0);
  };
  report(LuaCallProfiler::kCall, "outer", 100);
  report(LuaCallProfiler::kCall, "inner", 101);
  EXPECT_EQ(report(LuaCallProfiler::kReturn, "inner", 104), 3072);
  EXPECT_EQ(report(LuaCallProfiler::kReturn, "outer", 105), 2048);
  report(LuaCallProfiler::kCall, "large", 0);
  EXPECT_EQ(report(LuaCallProfiler::kReturn, "large", 20480), 10 << 20);
  report(LuaCallProfiler::kCall, "first", 0);
  report(LuaCallProfiler::kTailCall, "second", 1);
  report(LuaCallProfiler::kReturn, "second", 1);
  profiler.Update();
  EXPECT_EQ(profiler.m_callStackCount, 0) << "the first ended with the second";
}
}  // namespace
