// Which cells a plant takes on the board, for windows that show it or place it there.
#pragma once

#include "base/ref.h"

namespace BattleCore {
struct GridGraphData;
}

// None for a plant without a shape. Parsed once.
Ptr<const BattleCore::GridGraphData> GetPlantShape(int32_t plantId);
