// Plays a second battle beside the running one, with the same commands but without views. It begins with a copy of
// the start that went through the server's message. If the two differ, the server, replays and other players would
// also see another battle than this player. The running battle isn't changed.
#pragma once

#include <string>

#include "battle/core/battle.h"
#include "battle/input/battle_simulate_input.h"
#include "battle/step/battle_step.h"

class BattleNativeStepDebugger {
 public:
  // Whether battles that begin from now on get a second one: in tests and walks, not for players. Switching it off
  // also ends the one that runs.
  static inline bool IsOn = false;
  // How the first two battles differed, and where they are recorded. Empty when none did.
  static inline std::string Difference;

  // `battle` and `startParam` belong to the battle that is about to play its first frame.
  BattleNativeStepDebugger(BattleCore::Battle& battle, const BattleCore::StartLevelParam& startParam);
  // Call it after each frame of the battle. Ends itself at the first difference.
  void StepNext(uint32_t frameId);

 private:
  void Init(const BattleCore::StartLevelParam& startParam);
  void CompareStart(const BattleCore::StartLevelParam& param, const BattleCore::StartLevelParam& other,
                    std::string_view failure);
  void Differ(const std::string& text);

  BattleCore::Battle& m_battle;
  BattleCore::StartLevelParam m_startParamClone;  // a copy that no battle has changed
  BattleCore::StartLevelParam m_debugStartParam;
  BattleCore::BattleStepInput m_stepInput;
  BattleCore::BattleStep m_step;
  BattleCore::Battle m_debugBattle;
  bool m_isOver = false;
};
