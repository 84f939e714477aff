// Plays a second battle beside the running one: from a copy of its start that went through the server's message,
// with the same commands, and without anybody who watches. Both must go the same way, or the server, a replay and
// other players see another battle than this player. The running battle notices nothing of it.
#pragma once

#include <string>

#include "battle/core/battle.h"
#include "battle/input/battle_simulate_input.h"
#include "battle/step/battle_step.h"

class BattleNativeStepDebugger {
 public:
  // The next battles have one: those of tests and walks, not those of players.
  // Switched off, the one that runs ends, too.
  static inline bool IsOn = false;
  // How the first battle that differed did so, and where it is recorded. Empty when all went well.
  static inline std::string Difference;

  // Both belong to the battle that is about to play its first frame.
  BattleNativeStepDebugger(BattleCore::Battle& battle, const BattleCore::StartLevelParam& startParam);
  // After each frame of the battle. The first difference ends it.
  void StepNext(uint32_t frameId);

 private:
  void Init(const BattleCore::StartLevelParam& startParam);
  void CompareStart(const BattleCore::StartLevelParam& param, const BattleCore::StartLevelParam& other,
                    std::string_view failure);
  void Differ(const std::string& text);

  BattleCore::Battle& m_battle;
  BattleCore::StartLevelParam m_startParamClone;  // no battle ever had it
  BattleCore::StartLevelParam m_debugStartParam;
  BattleCore::BattleStepInput m_stepInput;
  BattleCore::BattleStep m_step;
  BattleCore::Battle m_debugBattle;
  bool m_isOver = false;
};
