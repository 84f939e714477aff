// Stand-in: an item of the merge board.
#pragma once

#include "battle/num/ts_vector.h"

namespace BattleCore {

struct BattleItemData {
  int32_t ItemID = 0;
  int32_t MergeLv = 0;
  int32_t ResidueHp = 0;
  int32_t SwallowNum = 0;
  TSVector FromPos;
};

}  // namespace BattleCore
