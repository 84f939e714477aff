// Collision layers. The battle only compares them, so they are numbers of its own, whatever the view calls them.
#pragma once

#include <cstdint>

namespace BattleCore {

struct BattleLayer {
  static constexpr int32_t WalkerLayer = 0;  // the ground
  static constexpr int32_t BounderLayer = 1;
  static constexpr int32_t ColliderSceneBoxLayer = 2;
  static constexpr int32_t ColliderAtkBox = 3;
  static constexpr int32_t ColliderDefBox = 4;
};

}  // namespace BattleCore
