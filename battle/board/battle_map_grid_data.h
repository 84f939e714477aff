// A cell of a player's board.
#pragma once

#include <cstdint>

#include "battle/num/ts_vector.h"

namespace BattleCore {

class MapGridEntity;
class PlantEntity;

struct BattleMapGridData {
  int32_t GridIdx = 0;
  TSVector GridPos;  // the middle of the cell, as its player sees it
  bool IsUnlock = false;
  PlantEntity* LinkPlantEntity = nullptr;  // the plant on the cell; set it with SetLinkPlant
  MapGridEntity* MapGridItem = nullptr;    // the state of the cell

  // Also lets the cell's state look for the plant that it helps.
  void SetLinkPlant(PlantEntity* plant);
};

}  // namespace BattleCore
