// The edges of the field, beyond which bullets end.
#pragma once

#include "battle/num/fp.h"

namespace BattleCore {

struct BattleConfigData {
  static constexpr FP SceneBoundaryLeft = FP::One * -3 + FP::EN1 * -8;
  static constexpr FP SceneBoundaryRight = FP::One * 3 + FP::EN1 * 8;
  static constexpr FP SceneBoundaryTop = FP::One * 6 + FP::EN1 * 5;
  static constexpr FP SceneBoundaryBottom = FP::One * -6 + FP::EN1 * -5;
  static constexpr FP WallBoundaryBottom = FP::One * -3 + FP::EN1 * -3;
};

}  // namespace BattleCore
