// One cell of a player's board.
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
  PlantEntity* LinkPlantEntity = nullptr;  // that covers the cell; set it with SetLinkPlant
  MapGridEntity* MapGridItem = nullptr;    // the state of the cell

  // The state looks again whom it helps.
  void SetLinkPlant(PlantEntity* plant);
};

}  // namespace BattleCore
