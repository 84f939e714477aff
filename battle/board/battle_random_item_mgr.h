// Stand-in: which items the board offers next.
#pragma once

#include "battle/record/player_records.h"

namespace BattleCore {

class BattlePlayer;

class BattleRandomItemMgr {
 public:
  explicit BattleRandomItemMgr(BattlePlayer&) {}
  List<GroupRandomCntData> GroupRandomCntDatas;
  List<LimitNumItemCntData> LimitNumItemCntDatas;
  void Init() {}
};

}  // namespace BattleCore
