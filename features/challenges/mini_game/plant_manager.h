// All plants of the small game: their levels, what two of them are crossed to, and which ones a level offers.
#pragma once

#include <unordered_map>

#include "base/dict.h"
#include "base/list.h"
#include "features/challenges/mini_game/plant_data.h"

namespace MiniGame_10 {

// The highest level that merging reaches. Equal plants of this level can't be merged, but crossed.
constexpr int32_t kHighestLevel = 4;

class PlantManager {
 public:
  void Init();

  // A level's plants, by number; 0 is none. The player is offered some of them at once.
  void SetPlants(std::span<const int32_t> plants);
  void RefreshPlants();  // offers others

  // These functions return copies that belong to the caller; none when there is no such plant.
  Ref<PlantData> GetPlantData(int32_t plantID, int32_t level) const;
  Ref<PlantData> GetNextPlant(const PlantData& plant) const;  // one level higher, up to the highest
  // The number of the hybrid, in whatever order its parents are named; 0 when they can't be crossed.
  int32_t TryCraft(int32_t plantID1, int32_t plantID2) const;

 private:
  Ref<PlantData> GetRandomPlant() const;
  List<Ref<PlantData>> GetCurrentLevelPlants() const;

  Dict<PlantKey, Ref<PlantData>> plantDataConfigMap;
  std::unordered_map<uint64_t, int32_t> recipeDictionary;
  List<Ref<PlantData>> currentPlantPool;
};

}  // namespace MiniGame_10
