// Stand-in: the plants of a player.
#pragma once

#include "battle/record/player_records.h"

namespace BattleCore {

class BattlePlayer;
class PlantEntity;

class BattlePlantMgr {
 public:
  explicit BattlePlantMgr(BattlePlayer&) {}
  List<BattleGridPlantData> SnapGridPlants() const { return {}; }
  List<PlantRunData> SnapRunData() const { return {}; }
  int64_t GetCurAllDamage() const { return 0; }
  void Init() {}
  void Destroy() {}
  void InitPlantOnMapGrid() {}
  void InitFightPlanPlantOnMapGrid() {}
  void TriggerStartFunc() {}
  int32_t PlantEntityCount() const { return 0; }
  bool DestroyPlant(PlantEntity&) { return false; }
  void PlantMoveToTargetIdx(PlantEntity&, int32_t /*gridIdx*/) {}
};

}  // namespace BattleCore
