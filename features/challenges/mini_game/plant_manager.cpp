#include "features/challenges/mini_game/plant_manager.h"

#include "core/util/vq_zunda_util.h"
#include "features/challenges/mini_game/config_table.h"
#include "features/challenges/mini_game/game.h"

namespace MiniGame_10 {

namespace {
constexpr Cell kOne[] = {{0, 0}}, kWide[] = {{0, 0}, {1, 0}}, kHigh[] = {{0, 0}, {0, 1}},
               kLong[] = {{0, 0}, {1, 0}, {-1, 0}}, kCorner[] = {{0, 0}, {0, 1}, {1, 0}},
               kSquare[] = {{0, 0}, {0, 1}, {1, 0}, {1, 1}};

std::span<const Cell> StringToV2(const std::string& tileType) {
  static const std::pair<const char*, std::span<const Cell>> kShapes[] = {
      {"横两格", kWide}, {"竖两格", kHigh}, {"长三格", kLong}, {"直角三格", kCorner}, {"方形四格", kSquare}};
  for (const auto& [name, cells] : kShapes) {
    if (tileType == name) return cells;
  }
  return kOne;
}

uint64_t GenerateRecipeKey(int32_t id1, int32_t id2) {
  return static_cast<uint64_t>(std::min(id1, id2)) << 32 | static_cast<uint32_t>(std::max(id1, id2));
}

Ref<PlantData> Copy(const Ref<PlantData>& row) { return row ? MakeRef<PlantData>(*row) : nullptr; }
}  // namespace

void PlantManager::Init() {
  for (const Ref<PlantData>& plant : ReadTable<PlantData>("PlantConfig")) {
    plant->TileTypeValue = StringToV2(plant->TileType);
    plantDataConfigMap.Add({plant->PlantID, plant->PlantLevel}, plant);
    if (plant->PlantCost1 == 0 || plant->PlantCost2 == 0) continue;
    recipeDictionary.emplace(GenerateRecipeKey(plant->PlantCost1, plant->PlantCost2), plant->PlantID);
  }
}

Ref<PlantData> PlantManager::GetPlantData(int32_t plantID, int32_t level) const {
  return Copy(plantDataConfigMap.Get(PlantKey{plantID, level}));
}

Ref<PlantData> PlantManager::GetNextPlant(const PlantData& plant) const {
  return plant.PlantLevel < kHighestLevel ? GetPlantData(plant.PlantID, plant.PlantLevel + 1) : nullptr;
}

int32_t PlantManager::TryCraft(int32_t plantID1, int32_t plantID2) const {
  const auto found = recipeDictionary.find(GenerateRecipeKey(plantID1, plantID2));
  return found == recipeDictionary.end() ? 0 : found->second;
}

// --- what is offered

void PlantManager::SetPlants(std::span<const int32_t> plants) {
  currentPlantPool.clear();
  for (int32_t id : plants) {
    if (const Ref<PlantData> row = plantDataConfigMap.Get(PlantKey{id, 1})) currentPlantPool.push_back(row);
  }
  RefreshPlants();
}

void PlantManager::RefreshPlants() { Game::SendEvent(PlantInitEvent{GetCurrentLevelPlants()}); }

Ref<PlantData> PlantManager::GetRandomPlant() const {
  if (currentPlantPool.empty()) return nullptr;
  return Copy(currentPlantPool[static_cast<size_t>(VqZundaUtil::RandomRangeInt(0, currentPlantPool.Count()))]);
}

// One in five plants comes a level higher.
List<Ref<PlantData>> PlantManager::GetCurrentLevelPlants() const {
  constexpr int32_t kOffered = 3, kOneIn = 5;
  List<Ref<PlantData>> plants;
  while (plants.Count() < kOffered) {
    Ref<PlantData> plant = GetRandomPlant();
    const Ref<PlantData> higher =
        VqZundaUtil::RandomRangeInt(0, kOneIn) == 0 && plant ? GetNextPlant(*plant) : nullptr;
    plants.push_back(higher ? higher : plant);
  }
  return plants;
}

}  // namespace MiniGame_10
