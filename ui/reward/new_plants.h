// Plants that the player gets for the first time are shown one by one before the other rewards. The window for it
// belongs to the plants: DrawPlantDisplayPlantUI, which implements ShowsNewPlants.
#pragma once

#include <vector>

#include "base/ref.h"

namespace net {
struct CSBootyAwardList;
}

struct DrawPlantDisplayPlantParam : RefCounted {
  Ref<net::CSBootyAwardList> awardList;
  std::vector<int32_t> newList;  // plant ids
  int32_t endType = 2;           // then shows the reward window
  bool bShowExp = false;
  bool isApartAward = false;
};

struct ShowsNewPlants {
  virtual ~ShowsNewPlants() = default;
  virtual void ShowNewPlants(const Ref<DrawPlantDisplayPlantParam>& param) = 0;
};

// False, and nothing opens, without that window.
bool OpenNewPlants(const Ref<DrawPlantDisplayPlantParam>& param);
