// What a plant is worth, for its card and for line-ups.
#pragma once

#include "config/rows/plant.h"

namespace stand_in {

inline uint32_t PlantStrength(const ResDef::PlantConfig& plant, int32_t level, int32_t star) {
  return plant.Quality * static_cast<uint32_t>(30 * level + 80 * star);
}

}  // namespace stand_in
