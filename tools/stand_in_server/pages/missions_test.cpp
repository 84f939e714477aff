#include <set>

#include "config/rows/goods.h"
#include "config/tables/res_dictionary.h"
#include "game/tables/item_config_mgr.h"
#include "tools/stand_in_server/beginner_tasks.h"
#include "tools/stand_in_server/test_player.h"

namespace stand_in {
namespace {
TEST_F(PagesTest, ABeginnerFindsThePlaceOfEachTaskOpen) {
  int32_t level = 1;
  for (const BeginnerTask& task : kBeginnerTasks) {
    const auto way = ItemConfigMgr::Instance().GetGetGoodsWayConfig(static_cast<uint32_t>(task.Way));
    ASSERT_TRUE(way) << task.Name;
    const uint32_t opens = way->FuncID != 0 ? Server.Functions().at(way->FuncID) : 1;
    EXPECT_LE(opens, static_cast<uint32_t>(level)) << task.Name;
    level = std::max(level, task.Chapter != 0 ? task.Chapter + 1 : task.Level);  // a victory brings a level
  }
}

// The tables of several features name ways: of two with one number, one leads to the other's place.
TEST(Ways, EachHasANumberOfItsOwn) {
  static ResDictionary<uint32_t, ResDef::GetGoodsWayConfig> s_ways{&ResDef::GetGoodsWayConfig::WayId};
  std::set<uint32_t> numbers;
  for (auto way : s_ways.RawList()) EXPECT_TRUE(numbers.insert(way->WayId).second) << way->WayId;
  EXPECT_FALSE(numbers.empty());
}
}  // namespace
}  // namespace stand_in
