// Experience, and the levels it earns in a battle. Each level may offer skills.
#pragma once

#include <cstdint>

namespace BattleCore {

struct BattleLvUpConfig;
class BattlePlayer;

struct ExpParam {
  int32_t oldLv = 0, newLv = 0;
  int32_t oldExp = 0, newExp = 0;
  int32_t curLevelExp = 0;  // experience that the new level needs
  uint32_t boxLibId = 0;    // the box of skills that the level offers
};

// The player hears of each change (BattlePlayer::OnExpChg).
class LevelExpCalc {
 public:
  explicit LevelExpCalc(BattlePlayer& owner) : m_owner(owner) {}

  // Sets where the battle starts. Nothing changes when the chapter knows no such level.
  void InitCurStageExpValue(int32_t level, int32_t exp);
  // Experience beyond a level counts for the next one. The last level begins with 0 and stays there.
  void AddExp(int32_t exp);

 private:
  const BattleLvUpConfig* RowOf(int32_t level) const;
  void Change(int32_t level, int32_t exp, const BattleLvUpConfig* row);

  BattlePlayer& m_owner;
};

}  // namespace BattleCore
