/*
 * Turns the configured zones into a table and converts between cell numbers through all zones,
 * cell numbers inside one zone, columns with rows, and places in the world. The constructor fills
 * the table and the other methods read it. Conversions from a cell number first find the zone with
 * GetZoneIndxByGridIdx, then subtract the zone's StartOf. ZoneAt answers an empty zone for a bad
 * index, so the sums and range tests built on it need no checks of their own.
 */
#include "battle/level/map_info.h"

#include "base/format.h"
#include "base/text.h"
#include "battle/config/config_set.h"
#include "battle/config/level.h"
#include "battle/config/param_config_mgr.h"
#include "battle/frame/battle_context.h"
#include "battle/level/level_logic_type.h"

namespace BattleCore {
namespace {

constexpr int32_t kMaxZones = 3;  // zones that have a place in the world

// Config places are flat: their Y becomes z in the world, and the height is 0.
TSVector OnGround(const Pos& pos) { return {pos.X, 0, pos.Y}; }

}  // namespace

MapInfo::MapInfo(BattleContext& context, const LevelMapConfig& cfg)
    : m_context(context),
      m_gridSize(context.cfg->Param.GetFloatParam(FuncIdDef::GridSize)),
      m_battleCenter(OnGround(cfg.BattleCenter)) {
  for (const auto& info : cfg.BattleZoneInfos) {
    // Read before the end test below, so even the entry that ends the list adds its locked cells.
    AddFixLockGridIdxs(info.LockGridIdxs);
    const Zone zone{OnGround(info.CenterPos), {info.GridXY.X, info.GridXY.Y}};
    // The first entry with neither a place nor cells ends the list, and later entries are ignored.
    // A zone at the origin that has cells is kept.
    if (zone.center == TSVector::zero && zone.size == GridPos()) break;
    m_zones.Add(zone);
  }
}

void MapInfo::AddFixLockGridIdxs(std::string_view list) {
  if (list.empty()) return;
  for (std::string_view part : Split(list, '|')) {
    int32_t gridIdx = 0;
    // "3|x|7" adds 3 and 7. The unreadable part is reported and the rest is still read.
    if (ParseNumber(part, gridIdx)) {
      m_fixLockGridIdxList.Add(gridIdx);
    } else {
      m_context.Report(ReportLevel::Error, Format("a list of locked cells is no list of numbers: {0}", list));
    }
  }
}

const MapInfo::Zone& MapInfo::ZoneAt(int32_t zoneIdx) const {
  static const Zone none;
  return zoneIdx < 0 || zoneIdx >= m_zones.Count() ? none : m_zones[zoneIdx];
}

// Zones of 4x3 and 5x2 cells start at 0 and 12. The index after the last zone gives the total,
// here 22.
int32_t MapInfo::StartOf(int32_t zoneIdx) const {
  int32_t start = 0;
  for (int32_t i = 0; i < zoneIdx; ++i) start += ZoneAt(i).CellCount();
  return start;
}

int32_t MapInfo::GetZoneIndxByGridIdx(int32_t gridIdx) const {
  for (int32_t zone = 0; zone < m_zones.Count(); ++zone) {
    // The first zone that ends beyond the number holds it: with 12 and 10 cells, 11 is in zone 0,
    // 12 in zone 1, and 22 in none. A negative number falls into zone 0, which GridIdxToWorldPos
    // needs for -1.
    if (gridIdx < StartOf(zone + 1)) return zone;
  }
  return -1;
}

int32_t MapInfo::RealGridIdx(int32_t gridIdx) const {
  const int32_t zone = GetZoneIndxByGridIdx(gridIdx);
  return zone < 0 ? -1 : gridIdx - StartOf(zone);
}

int32_t MapInfo::RealGridIdxChangeIndexIdx(int32_t zoneIdx, int32_t realGridIdx) const {
  // Zone 0 starts at 0 and needs no shift. For an index outside the range the number comes back
  // unchanged.
  return zoneIdx > 0 && zoneIdx < kMaxZones ? realGridIdx + StartOf(zoneIdx) : realGridIdx;
}

int32_t MapInfo::GridPosToGridIdx(int32_t zoneIdx, GridPos pos, bool realChange) const {
  const GridPos size = GetBattleZoneMaxXY(zoneIdx);
  if (pos.x < 0 || pos.x >= size.x || pos.y < 0 || pos.y >= size.y) return -1;
  // Cells are counted row by row: column 2 of row 1 in a zone with 5 columns is 2 + 1 * 5 = 7. If
  // 12 cells come before the zone, `realChange` makes it 19.
  const int32_t inZone = pos.x + pos.y * size.x;
  return realChange ? RealGridIdxChangeIndexIdx(zoneIdx, inZone) : inZone;
}

int32_t MapInfo::GetIdxByGridPos(GridPos pos, bool realChange) const {
  for (int32_t zone = 0; zone < m_zones.Count(); ++zone) {
    if (const int32_t idx = GridPosToGridIdx(zone, pos, realChange); idx >= 0) return idx;
  }
  return 0;
}

GridPos MapInfo::GetGridPosByIdx(int32_t gridIdx) const {
  return GetZoneGridPosByIdx(RealGridIdx(gridIdx), GetZoneIndxByGridIdx(gridIdx));
}

GridPos MapInfo::GetZoneGridPosByIdx(int32_t realGridIdx, int32_t zoneIdx) const {
  const int32_t columns = GetBattleZoneMaxXY(zoneIdx).x;
  // A missing zone has no columns, and dividing by them must be avoided.
  return columns == 0 ? GridPos() : GridPos{realGridIdx % columns, realGridIdx / columns};
}

// With an even number of columns, the side of greater x has one column more than the other; rows likewise.
TSVector MapInfo::GridIdxToWorldPos(int32_t gridIdx, bool flipY) const {
  const int32_t zoneIdx = GetZoneIndxByGridIdx(gridIdx);
  if (zoneIdx < 0 || zoneIdx >= kMaxZones) {
    m_context.Report(ReportLevel::Warning,
                     Format("ZonedIdx outside the bounds of the array! ErrorZoneIndex: {0}", zoneIdx));
    return TSVector::zero;
  }
  const Zone& zone = ZoneAt(zoneIdx);
  const FP inZone = RealGridIdx(gridIdx);  // -1 for what stands on no cell: before the first row and column
  // The halving is in whole numbers: 4 columns get the offsets -1 to 2, and 5 columns get -2 to 2.
  const FP column = inZone % zone.size.x - (zone.size.x - 1) / 2;
  // Floor puts -1 into row -1, where a division of whole numbers would give row 0.
  const FP row = FP::Floor(inZone / zone.size.x) - (zone.size.y - 1) / 2;
  const TSVector pos = zone.center + TSVector(column * m_gridSize, 0, row * m_gridSize);
  return flipY ? PosToFlip(pos, false, true) : pos;
}

MapInfo::Cell MapInfo::WorldPosToGridPos(TSVector pos) const {
  // Where the first column begins, and how far a place may lie from the centre: a cell beyond the zone.
  const auto origin = [&](FP center, int32_t cells) {
    // An even zone is shifted by half a cell to match GridIdxToWorldPos. With cells of size 1 and
    // the centre at 10, 4 columns begin at 8.5, so the first has its middle at 9.
    return center - m_gridSize * cells / 2 + (cells % 2 ? FP::Zero : m_gridSize / 2);
  };
  const auto isNear = [&](FP place, FP center, int32_t cells) {
    const FP reach = (m_gridSize * cells + 2 * m_gridSize) / 2;
    return center - reach <= place && place <= center + reach;
  };
  Cell found;
  for (int32_t i = 0; i < m_zones.Count(); ++i) {
    const auto& [center, size] = m_zones[i];
    // Worked out before the distance test, so when no zone is near, `pos` holds the cell relative
    // to the last zone. Only `zoneIdx` tells whether a zone was found.
    found.pos.x = ((pos.x - origin(center.x, size.x)) / m_gridSize).AsInt();
    found.pos.y = ((pos.z - origin(center.z, size.y)) / m_gridSize).AsInt();
    if (!isNear(pos.x, center.x, size.x) || !isNear(pos.z, center.z, size.y)) continue;
    found.zoneIdx = i;
    break;
  }
  return found;
}

TSVector MapInfo::PosToFlip(TSVector pos, bool flipX, bool flipY) const {
  // Twice the centre minus the place: with the centre at 5, 2 becomes 8, and a second flip brings
  // it back.
  if (flipX) pos.x = m_battleCenter.x - pos.x + m_battleCenter.x;
  if (flipY) pos.z = m_battleCenter.z - pos.z + m_battleCenter.z;
  return pos;
}

ActorEntitySide BattleMapHelper::IdxToActorEntitySide(int32_t idx, int32_t logicType) {
  if (logicType == static_cast<int32_t>(LevelLogicType::TeamworkType) ||
      logicType == static_cast<int32_t>(LevelLogicType::TeamHellType)) {
    return ActorEntitySide::SideAtk;
  }
  return idx == 0 ? ActorEntitySide::SideAtk : idx == 1 ? ActorEntitySide::SideDef : ActorEntitySide::SideNone;
}

}  // namespace BattleCore
