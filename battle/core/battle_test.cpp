// Whole battles from the texts in content/battle, to their end.
#include <gtest/gtest.h>

#include <thread>

#include "battle/actor/actor_entity_mgr.h"
#include "battle/files/config_folder.h"
#include "battle/lut/built_lut.h"
#include "battle/run/battle_runner.h"

namespace BattleCore {
namespace {

const std::string kFolder = "content/battle/smallest";

struct Played {
  bool isWin = false;
  uint32_t frames = 0;
  uint64_t hashes = 0;  // of all frames

  friend bool operator==(const Played&, const Played&) = default;
};

BattleRunner Begin(const std::string& start, int32_t seed = 1) {
  static const ConfigFolder tables(kFolder + "/tables");
  static const ConfigSet config(tables);
  StartLevelParam param;
  ReadRecordFile(kFolder + "/" + start + ".txt", param);
  return BattleRunner(config, param, 30, seed);
}

Played Play(const std::string& start, int32_t seed = 1) {
  BattleRunner run = Begin(start, seed);
  Played played;
  while (!run.IsOver()) {
    run.Run(run.step.CurrFrameId() + 1);
    played.hashes = played.hashes * 31 + run.battle.StateHash();
  }
  played.isWin = run.battle.IsBattleWin;
  played.frames = run.step.CurrFrameId();
  return played;
}

class WholeBattle : public testing::Test {
 protected:
  static void SetUpTestSuite() { LoadBuiltLut(); }
};

// The server plays every battle again. Another hash here means that it would come to another end than clients that
// are out there: change it only together with the rules.
TEST_F(WholeBattle, EndsAsItAlwaysDid) {
  const struct {
    std::string start;
    Played played;
  } kCases[] = {
      {"win", {true, 63, 192835318342973030u}},
      {"loss", {false, 1, 18172204110803663754u}},
      {"monsters", {true, 813, 11601609558975701678u}},
      {"bitten", {false, 509, 11988434605520469862u}},
  };
  for (const auto& [start, expected] : kCases) {
    const Played played = Play(start);
    EXPECT_EQ(played.isWin, expected.isWin) << start;
    EXPECT_EQ(played.frames, expected.frames) << start;
    EXPECT_EQ(played.hashes, expected.hashes) << start;
  }
}

TEST_F(WholeBattle, BringsItsMonstersToTheHero) {
  BattleRunner run = Begin("monsters");
  run.Run(750);
  for (const ActorEntity* actor : run.battle.Context().actorMgr->GetAllActorsBySide(ActorEntitySide::SideDef)) {
    EXPECT_LT(actor->Position().magnitude(), FP(1)) << actor->name();
  }
  EXPECT_EQ(run.battle.Context().actorMgr->GetAllActorsBySide(ActorEntitySide::SideDef).Count(), 10);
}

TEST_F(WholeBattle, IsTheSameAloneAndBesideSevenOthers) {
  const Played alone = Play("monsters");
  std::vector<Played> beside(8);
  std::vector<std::thread> threads;
  for (Played& each : beside) threads.emplace_back([&each] { each = Play("monsters"); });
  for (std::thread& thread : threads) thread.join();
  for (const Played& each : beside) EXPECT_EQ(each, alone);
  EXPECT_NE(Play("monsters", 2), alone) << "a hash that never differs tells nothing";
}

}  // namespace
}  // namespace BattleCore
