/*
 * Parses a plant's shape from its table text when it is first asked for, and keeps it until the
 * program ends, so the pointers given out stay valid.
 */
#include "game/plant_shape/plant_shape.h"

#include <memory>
#include <unordered_map>

#include "battle/board/grid_graph_data.h"
#include "game/tables/battle_config_managers.h"

using BattleCore::GridGraphData;

Ptr<const GridGraphData> GetPlantShape(int32_t plantId) {
  static auto& s_shapes = *new std::unordered_map<int32_t, std::unique_ptr<const GridGraphData>>;
  if (auto known = s_shapes.find(plantId); known != s_shapes.end()) return known->second.get();
  std::string text = BattlePlantCfgMgr::Instance().GetItemGraphData(plantId);
  // An empty text isn't remembered, so such a plant is looked up again each time.
  if (text.empty()) return nullptr;
  return (s_shapes[plantId] = std::make_unique<GridGraphData>(text)).get();
}
