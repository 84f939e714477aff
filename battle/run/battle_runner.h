// Plays one battle without a window or players.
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
    BattleInput* source = nullptr;  // gives the players' commands; null: `input` does
  };
  // Raises a GameError when the battle can't begin.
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

// The record of a whole battle, with all that must be equal when the battle is played again.
struct PlayedBattle {
  std::vector<uint64_t> hashes;  // of each frame
  std::string result;
  std::string snap;      // the final snapshot as a text
  std::string commands;  // the recording, packed

  PlayedBattle(const ConfigSet& config, StartLevelParam startParam, const BattleRunner::Options& options,
               uint32_t lastFrame = kMostFrames);
};

// Plays a battle once more, with the recorded commands of `first`.
PlayedBattle PlayAgain(const ConfigSet& config, const StartLevelParam& startParam, BattleRunner::Options options,
                       const PlayedBattle& first);
// The first difference of two battles, such as "frame 7 differs". Empty when they are equal.
std::string FirstDifference(const PlayedBattle& one, const PlayedBattle& other);

}  // namespace BattleCore
