#include "battle/run/battle_runner.h"

namespace BattleCore {

BattleRunner::BattleRunner(const ConfigSet& config, const StartLevelParam& startParam, int32_t fps, int32_t seed,
                           Reporter* reporter)
    : battle(config, fps, seed, reporter) {
  if (!battle.StartLevel(startParam, input, step)) throw GameError("the battle can't begin");
}

void BattleRunner::Run(uint32_t lastFrame) {
  while (!IsOver() && step.CurrFrameId() < lastFrame) step.StepNext();
}

}  // namespace BattleCore
