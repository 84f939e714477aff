// Stand-in: one cell of a player's board.
#pragma once

#include "battle/num/ts_vector.h"

namespace BattleCore {

struct BattleMapGridData {
  TSVector GridPos;  // the middle of the cell
};

}  // namespace BattleCore
