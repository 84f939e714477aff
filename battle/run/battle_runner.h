// One battle without anybody watching.
#pragma once

#include "battle/config/config_set.h"
#include "battle/core/battle.h"
#include "battle/input/battle_runtime_input.h"
#include "battle/step/battle_step.h"

namespace BattleCore {

struct BattleRunner {
  // A battle that can't begin is a GameError.
  BattleRunner(const ConfigSet& config, const StartLevelParam& startParam, int32_t fps, int32_t seed,
               Reporter* reporter = nullptr);

  // Plays on until the battle is over, or until so many frames have been played in all.
  void Run(uint32_t lastFrame);
  bool IsOver() const { return battle.HasProcessBattleFin() || battle.IsBroken(); }

  BattleRuntimeInput input;
  BattleStep step;
  Battle battle;
};

}  // namespace BattleCore
