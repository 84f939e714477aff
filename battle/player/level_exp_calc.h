// Stand-in: experience and the levels it earns in a battle.
#pragma once

#include <cstdint>

namespace BattleCore {

class BattlePlayer;

struct ExpParam {
  int32_t oldLv = 0, newLv = 0;
  int32_t oldExp = 0, newExp = 0;
  int32_t curLevelExp = 0;  // that the new level needs
  uint32_t boxLibId = 0;    // the skills it offers
};

class LevelExpCalc {
 public:
  explicit LevelExpCalc(BattlePlayer&) {}
  void InitCurStageExpValue(int32_t /*level*/, int32_t /*exp*/) {}
  void AddExp(int32_t) {}
};

}  // namespace BattleCore
