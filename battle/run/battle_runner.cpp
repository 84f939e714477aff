#include "battle/run/battle_runner.h"

#include "base/format.h"
#include "base/text.h"
#include "battle/files/command_text.h"
#include "battle/input/battle_simulate_input.h"
#include "schema/tables/table_text.h"

namespace BattleCore {

BattleRunner::BattleRunner(const ConfigSet& config, const StartLevelParam& startParam, const Options& options)
    : battle(config, options.fps, options.seed, options.reporter) {
  BattleInput& source = options.source ? *options.source : input;
  if (!battle.StartLevel(startParam, source, step)) throw GameError("the battle can't begin");
}

void BattleRunner::Run(uint32_t lastFrame) {
  while (!IsOver() && step.CurrFrameId() < lastFrame) step.StepNext();
}

const char* BattleRunner::Result() const {
  if (battle.IsBroken()) return "broken";
  if (!battle.HasProcessBattleFin()) return "unfinished";
  return battle.IsBattleWin ? "win" : "loss";
}

PlayedBattle::PlayedBattle(const ConfigSet& config, StartLevelParam startParam,
                           const BattleRunner::Options& options, uint32_t lastFrame) {
  startParam.m_needRecordInputSet = 1;
  BattleRunner run(config, startParam, options);
  while (!run.IsOver() && run.step.CurrFrameId() < lastFrame) {
    run.step.StepNext();
    hashes.push_back(run.battle.StateHash());
  }
  result = run.Result();
  snap = RecordText(BattleRuntimeCheckSnap::kTable, &run.battle.GetCurrSnap());
  commands = PackCommands(run.battle.InputSet());
}

PlayedBattle PlayAgain(const ConfigSet& config, const StartLevelParam& startParam, BattleRunner::Options options,
                       const PlayedBattle& first) {
  InputCmdDataSet commands = UnpackCommands(first.commands);
  const uint32_t lastFrame = commands.TotalRunFrameCount;
  BattleSimulateInput replay;
  replay.BindRelayData(commands);
  options.source = &replay;
  return PlayedBattle(config, startParam, options, lastFrame);
}

std::string FirstDifference(const PlayedBattle& one, const PlayedBattle& other) {
  for (size_t i = 0; i < one.hashes.size() && i < other.hashes.size(); ++i) {
    if (one.hashes[i] != other.hashes[i]) return Format("frame {0} differs", i + 1);
  }
  if (one.hashes.size() != other.hashes.size()) {
    return Format("one has {0} frames, the other {1}", one.hashes.size(), other.hashes.size());
  }
  const std::vector<std::string_view> lines = Split(one.snap, '\n'), others = Split(other.snap, '\n');
  for (size_t i = 0; i < lines.size() && i < others.size(); ++i) {
    if (lines[i] != others[i]) return Format("the snapshots differ: {0} and {1}", Trim(lines[i]), Trim(others[i]));
  }
  if (lines.size() != others.size()) return "one snapshot is longer";
  return one.result == other.result ? "" : Format("a {0} became a {1}", one.result, other.result);
}

}  // namespace BattleCore
