// Some modes reward players for many different plants of one element: the more of them stand on the board, the
// higher the gear. GetCurBattleFetterBuffShowCfgs() has the gears.
#pragma once

#include <cstdint>
#include <vector>

#include "battle/num/flat_map.h"
#include "battle/num/ordered_list.h"

namespace BattleCore {
class BattlePlayer;
}

struct ElementOfChapter {
  int32_t element = 0;         // 0: any
  bool countsFriends = false;  // the plants of the whole side count
};
// Decided by the boss, by the week's rule, or by the plant that leads the line-up.
ElementOfChapter GetElementOfChapter();

// The kinds of plants of that element that the player brought along.
BattleCore::OrderedList<int32_t> PlantsOfLineUp(const BattleCore::BattlePlayer& player,
                                                const ElementOfChapter& which);
// The kinds of plants of that element that stand on the board.
BattleCore::IdSet PlantsOnBoard(const BattleCore::BattlePlayer& player, const ElementOfChapter& which);
// The place of the highest gear for which there are enough plants; -1: none yet.
int32_t GearReached(int32_t count);
