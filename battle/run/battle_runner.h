// One battle without anybody watching.
#pragma once

#include "battle/config/config_set.h"
#include "battle/core/battle.h"
#include "battle/input/battle_runtime_input.h"
#include "battle/step/battle_step.h"

namespace BattleCore {

struct BattleRunner {
  struct Options {
    int32_t fps = 30;
    int32_t seed = 1;
    Reporter* reporter = nullptr;
    BattleInput* source = nullptr;  // of the players' commands; none: those that are sent to `input`
  };
  // A battle that can't begin is a GameError.
  BattleRunner(const ConfigSet& config, const StartLevelParam& startParam, const Options& options);

  // Plays on until the battle is over, or until so many frames have been played in all.
  void Run(uint32_t lastFrame);
  bool IsOver() const { return battle.HasProcessBattleFin() || battle.IsBroken(); }
  const char* Result() const;  // "win", "loss", "unfinished" or "broken"

  BattleRuntimeInput input;
  BattleStep step;
  Battle battle;
};

// A level that can't end shall not hang the server: nothing is played for more than an hour of the game.
constexpr uint32_t kMostFrames = 60 * 60 * 30;

// A battle from its first frame to its last, as far as others can be compared with it.
struct PlayedBattle {
  std::vector<uint64_t> hashes;  // of each frame
  std::string result;
  std::string snap;      // the final snapshot as a text
  std::string commands;  // the recording, packed

  PlayedBattle(const ConfigSet& config, StartLevelParam startParam, const BattleRunner::Options& options,
               uint32_t lastFrame = kMostFrames);
};

// Plays the recorded commands once more.
PlayedBattle PlayAgain(const ConfigSet& config, const StartLevelParam& startParam, BattleRunner::Options options,
                       const PlayedBattle& first);
// Where the two part. Empty when they don't.
std::string FirstDifference(const PlayedBattle& one, const PlayedBattle& other);

}  // namespace BattleCore
