/*
 * Checks the arithmetic of MapInfo through its public methods: where cells lie, whether a place
 * leads back to its cell, and how places are mirrored. Each test describes its zones as rows,
 * which Map turns into a level config. The expected places rest on cells one unit wide in the test
 * world. The world must outlive the map, which keeps a reference to its context.
 */
#include <gtest/gtest.h>

#include "battle/config/level.h"
#include "battle/level/map_info.h"
#include "battle/testing/test_world.h"

namespace BattleCore {
namespace {

struct ZoneRow {
  int32_t columns, rows;
  TSVector center;
};

MapInfo Map(TestWorld& world, const std::vector<ZoneRow>& zones, TSVector center = {}) {
  LevelMapConfig cfg;
  cfg.BattleCenter.X = center.x;
  cfg.BattleCenter.Y = center.z;
  for (size_t i = 0; i < zones.size(); ++i) {
    // Entries after the given rows keep their defaults, which is where the constructor stops
    // reading.
    cfg.BattleZoneInfos[i].GridXY.X = zones[i].columns;
    cfg.BattleZoneInfos[i].GridXY.Y = zones[i].rows;
    cfg.BattleZoneInfos[i].CenterPos.X = zones[i].center.x;
    cfg.BattleZoneInfos[i].CenterPos.Y = zones[i].center.z;
  }
  return MapInfo(world.Context(), cfg);
}

TEST(Map, CellsLieAroundTheCentreOfTheirZone) {
  TestWorld world;
  const TSVector center(10, 0, 20);
  const MapInfo odd = Map(world, {{5, 5, center}});
  EXPECT_EQ(odd.GridIdxToWorldPos(0, false), TSVector(8, 0, 18));
  EXPECT_EQ(odd.GridIdxToWorldPos(4, false), TSVector(12, 0, 18));
  EXPECT_EQ(odd.GridIdxToWorldPos(5, false), TSVector(8, 0, 19));
  // No cell has the number -1: it lies one column and one row before cell 0.
  EXPECT_EQ(odd.GridIdxToWorldPos(-1, false), TSVector(7, 0, 17));
  const MapInfo even = Map(world, {{4, 4, center}});
  EXPECT_EQ(even.GridIdxToWorldPos(0, false), TSVector(9, 0, 19));
  // Four columns have the offsets -1 to 2, hence x from 9 to 12.
  EXPECT_EQ(even.GridIdxToWorldPos(3, false), TSVector(12, 0, 19));
}

TEST(Map, EachCellIsFoundAtItsPlaceAgain) {
  TestWorld world;
  // One zone has an even number of columns and the other an odd one, so both layouts are tested.
  // Their cells are 0 to 11 and 12 to 21, which makes 22 the first number beyond the board.
  const MapInfo map = Map(world, {{4, 3, {0, 0, 0}}, {5, 2, {20, 0, 0}}});
  for (int32_t cell = 0; cell < map.GetAllBattleZoneGridCnt(); ++cell) {
    const MapInfo::Cell found = map.WorldPosToGridPos(map.GridIdxToWorldPos(cell, false));
    EXPECT_EQ(map.GridPosToGridIdx(found.zoneIdx, found.pos, true), cell);
  }
  EXPECT_EQ(map.GetZoneIndxByGridIdx(22), -1);
  EXPECT_EQ(map.RealGridIdx(13), 1);
  EXPECT_EQ(map.WorldPosToGridPos({100, 0, 0}).zoneIdx, -1);
  EXPECT_EQ(map.GridIdxToWorldPos(22, false), TSVector::zero);
}

TEST(Map, IsMirroredAboutTheCentreOfTheBattle) {
  TestWorld world;
  const MapInfo map = Map(world, {{5, 5, {}}}, {0, 0, 5});
  // 5 - 2 + 5 = 8; x stays as it is.
  EXPECT_EQ(map.PosToFlip({1, 0, 2}, false, true), TSVector(1, 0, 8));
  EXPECT_EQ(map.PosToFlip({1, 0, 2}, true, false), TSVector(-1, 0, 2));
  EXPECT_EQ(map.PosToFlip({1, 0, 2}, false, false), TSVector(1, 0, 2));
}

}  // namespace
}  // namespace BattleCore
