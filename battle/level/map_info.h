// The ground of a battle: up to three zones of board cells, and the way between cells and places. Cells are
// numbered through all zones; inside a zone columns run along x and rows along z. One player may see the board
// mirrored.
#pragma once

#include <string_view>

#include "battle/actor/actor_types.h"
#include "battle/num/ordered_list.h"
#include "battle/num/ts_vector.h"

namespace BattleCore {

struct LevelMapConfig;
class BattleContext;

struct GridPos {
  int32_t x = 0, y = 0;
  friend bool operator==(GridPos, GridPos) = default;
};

class MapInfo {
 public:
  MapInfo(BattleContext& context, const LevelMapConfig& cfg);

  TSVector GetBattleCenterPos() const { return m_battleCenter; }
  TSVector2 GetGridSize() const { return {m_gridSize, m_gridSize}; }
  // Cells that no player ever gets.
  const OrderedList<int32_t>& FixLockGridIdxList() const { return m_fixLockGridIdxList; }

  // Zones of the board. A zone that doesn't exist has no cells and lies at the origin.
  int32_t GetBattleZoneCnt() const { return m_zones.Count(); }
  int32_t GetAllBattleZoneGridCnt() const { return StartOf(GetBattleZoneCnt()); }
  GridPos GetBattleZoneMaxXY(int32_t zoneIdx) const { return ZoneAt(zoneIdx).size; }
  int32_t GetBattleZoneGridCnt(int32_t zoneIdx) const { return ZoneAt(zoneIdx).CellCount(); }
  TSVector GetBattleZoneCenterPos(int32_t zoneIdx) const { return ZoneAt(zoneIdx).center; }
  // The zone of a cell; -1 beyond the last one.
  int32_t GetZoneIndxByGridIdx(int32_t gridIdx) const;
  GridPos GetBattleZoneMaxXYByGridIdx(int32_t gridIdx) const {
    return GetBattleZoneMaxXY(GetZoneIndxByGridIdx(gridIdx));
  }
  int32_t GetBattleZoneGridCntByGridIdx(int32_t gridIdx) const {
    return GetBattleZoneGridCnt(GetZoneIndxByGridIdx(gridIdx));
  }

  // From the number of a cell to its number inside its zone (-1 without zone), and back.
  int32_t RealGridIdx(int32_t gridIdx) const;
  int32_t RealGridIdxChangeIndexIdx(int32_t zoneIdx, int32_t realGridIdx) const;
  // The cell's number inside the zone, or with `realChange` the one through all zones; -1 outside the zone.
  int32_t GridPosToGridIdx(int32_t zoneIdx, GridPos pos, bool realChange) const;
  // The same for the first zone that has such a cell. 0 when none has.
  int32_t GetIdxByGridPos(GridPos pos, bool realChange) const;
  GridPos GetGridPosByIdx(int32_t gridIdx) const;
  GridPos GetZoneGridPosByIdx(int32_t realGridIdx, int32_t zoneIdx) const;

  // The middle of a cell, in the world.
  TSVector GridIdxToWorldPos(int32_t gridIdx, bool flipY) const;
  struct Cell {
    GridPos pos{-1, -1};  // may lie a little outside the zone
    int32_t zoneIdx = -1;
  };
  Cell WorldPosToGridPos(TSVector pos) const;
  // The place mirrored about the centre of the battle.
  TSVector PosToFlip(TSVector pos, bool flipX, bool flipY) const;

 private:
  struct Zone {
    TSVector center;
    GridPos size;
    int32_t CellCount() const { return size.x * size.y; }
  };

  void AddFixLockGridIdxs(std::string_view list);
  const Zone& ZoneAt(int32_t zoneIdx) const;
  int32_t StartOf(int32_t zoneIdx) const;  // the number of the zone's first cell

  BattleContext& m_context;
  FP m_gridSize;
  OrderedList<Zone> m_zones;
  OrderedList<int32_t> m_fixLockGridIdxList;
  TSVector m_battleCenter;
};

struct BattleMapHelper {
  // `logicType` is the number in the start parameters. In team play all players are on one side.
  static ActorEntitySide IdxToActorEntitySide(int32_t idx, int32_t logicType);
};

}  // namespace BattleCore
