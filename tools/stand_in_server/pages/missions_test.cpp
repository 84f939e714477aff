#include "config/rows/goods.h"
#include "game/tables/item_config_mgr.h"
#include "game/tables/level_cfg_mgr.h"
#include "game/text/param_config_mgr.h"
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

TEST_F(PagesTest, WhoLosesHisFirstBattleMayDoAllThatIsSaidToMakeHimStronger) {
  for (auto advice : LevelCfgMgr::Instance().GetAllStrengthenWaysCfgs()) {
    const auto way = ItemConfigMgr::Instance().GetGetGoodsWayConfig(static_cast<uint32_t>(advice->JumpID));
    ASSERT_TRUE(way) << advice->Name;
    EXPECT_EQ(way->FuncID != 0 ? Server.Functions().at(way->FuncID) : 1, 1u) << advice->Name;
  }
  EXPECT_LE(ParamConfigMgr::Instance().GetIntParam(FuncIdDef::OpenBoxSystemLevel), 1) << "the shop's chests";
}
}  // namespace
}  // namespace stand_in
