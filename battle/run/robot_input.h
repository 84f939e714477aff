// Players that do at random whatever a player may do, and now and then what is forbidden. The same seed does the
// same in the same battle.
#pragma once

#include "battle/input/battle_runtime_input.h"
#include "battle/num/ts_random.h"

namespace BattleCore {

class RobotInput : public BattleRuntimeInput {
 public:
  explicit RobotInput(int32_t seed) : m_random(seed) {}

 protected:
  void CollectInput(uint32_t frameId) override;

 private:
  void Act(const BattlePlayer& player);
  void MoveSomething(const BattlePlayer& player);
  void MergeSomething(const BattlePlayer& player);
  void RecycleSomething(const BattlePlayer& player);
  void AnswerOffer(const BattlePlayer& player);
  void CastSpell(const BattlePlayer& player);
  void UnlockCells(const BattlePlayer& player);
  void DoNonsense(const BattlePlayer& player);

  // The id of any item or plant that the player has; 0 when there is none.
  uint32_t AnyItem(const BattlePlayer& player);
  uint32_t AnyPlant(const BattlePlayer& player);
  int32_t AnyCell(const BattlePlayer& player);
  int32_t Below(int32_t count) { return count < 1 ? 0 : m_random.Next(0, count); }

  TSRandom m_random;
};

}  // namespace BattleCore
