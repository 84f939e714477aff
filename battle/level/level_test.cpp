/*
 * Plays whole levels in a TestWorld and checks what the wave manager and the level logic make of
 * them. A test describes its rows with Wave, lets frames or seconds pass, kills monsters by hand
 * and compares the wave numbers of the living ones as text. The rows are described before time
 * passes, because the manager reads them once, when it is constructed.
 */
#include <gtest/gtest.h>

#include "battle/actor/actor_data.h"
#include "battle/actor/actor_entity_mgr.h"
#include "battle/level/normal_level_logic.h"
#include "battle/player/battle_player.h"
#include "battle/testing/test_world.h"

namespace BattleCore {
namespace {

// A level whose waves a test describes; monsters are killed by hand.
class Level : public testing::Test {
 protected:
  TestWorld world;
  int32_t waves = 0;

  // Adds a row to level 2, the level that SetUp starts. Waves are numbered from 1 in the order of
  // the calls. End type 1 means that a wave ends when its monsters are dead; fill runs last and
  // can override each default.
  template <class Fill>
  void Wave(Fill&& fill) {
    world.Row<LevelWaveConfig>([&](auto& row) {
      row.LevelID = 2;
      row.WaveID = ++waves;
      row.PathID = 1;
      row.MonsterID = 1;
      row.WaveEndType = 1;
      fill(row);
    });
  }
  void SetUp() override {
    world.Row<LevelBaseConfig>([](auto& row) {
      row.LevelID = 2;
      row.ChapterID = 1;
      row.Stage = 1;
    });
    world.startParam.m_levelID = 2;
  }
  NormalLevelLogic& Logic() { return static_cast<NormalLevelLogic&>(*world.Context().logic); }
  const OrderedList<ActorEntity*>& Monsters() { return Logic().GetCurLevelMonsterMgr()->GetMonsters(); }
  // The wave of each living monster.
  std::string Alive() {
    std::string text;
    for (const ActorEntity* monster : Monsters())
      text += std::to_string(monster->CreateData.m_monsterParam->m_waveID);
    return text;
  }
  void KillAll() {
    // A copy, because each death removes a monster from the manager's own list.
    const OrderedList<ActorEntity*> monsters = Monsters();
    for (ActorEntity* monster : monsters) monster->SendStateEvent(ActorStateEvent::Actor_Die);
  }
};

// Wave 1 has two monsters and wave 2 has one, both due at 1 second. Nobody is there after 20
// frames. After 30 the text is "21", since due rows are taken from the back, and the second
// monster of wave 1 follows 10 seconds later.
TEST_F(Level, BringsMonstersOneByOneAndTheLaterRowFirst) {
  for (int32_t number : {2, 1}) {
    Wave([&](auto& row) {
      row.MonsterNum = number;
      row.IntervalTime = 10;
      row.TriggerTime = 1;
    });
  }
  world.Frames(20);
  EXPECT_EQ(Alive(), "");
  world.Draws();
  world.Frames(10);
  EXPECT_EQ(Alive(), "21");
  EXPECT_EQ(world.Draws(), 0u) << "a path without width scatters nobody";
  world.Seconds(10);
  EXPECT_EQ(Alive(), "211");
}

TEST_F(Level, KnowsTheLongestTimeThatABattleMayTake) {
  world.Param(FuncIdDef::BattleMaxTime, 2);
  Wave([](auto& row) { row.MonsterNum = 1; });
  world.Frames(10);
  EXPECT_FALSE(Logic().IsTimeOver());
  world.Seconds(2);
  EXPECT_TRUE(Logic().IsTimeOver());
}

// The item is held for 2 seconds, longer than the end delay of 1 but shorter than the longest wait
// of 3. After it is let go, one more second isn't enough, but two further frames are.
TEST_F(Level, IsWonAfterTheLastMonsterButNotWhileAnItemIsHeld) {
  world.Param(FuncIdDef::FightEndDelayTime, 1);
  world.Param(FuncIdDef::MaxOperationWaitTimeAfterWave, 3);
  Wave([](auto& row) { row.MonsterNum = 1; });
  world.Frames(10);
  ASSERT_EQ(Alive(), "1");
  world.Player().Draging = true;
  KillAll();
  world.Seconds(2);
  EXPECT_FALSE(world.Context().IsBattleFinish);
  world.Player().Draging = false;
  world.Seconds(1);
  EXPECT_FALSE(world.Context().IsBattleFinish);
  world.Frames(2);
  EXPECT_TRUE(world.Start().IsBattleWin);
}

TEST_F(Level, IsLostWhenTheHeroCantBeRevived) {
  world.Param(FuncIdDef::BattleMaxWaitReviveTime, 10);
  Wave([](auto& row) { row.MonsterNum = 1; });
  PlayerEntity& hero = world.Hero();
  world.Player().MaxReliveNum = 1;
  hero.Data->SetHP(0, false);
  world.Frames(2);
  EXPECT_FALSE(world.Context().IsBattleFinish) << "a revival is offered";
  Logic().RelivePlayer(world.Player(), 0);
  world.Frames(1);
  EXPECT_TRUE(world.Context().IsBattleFinish);
  EXPECT_FALSE(world.Start().IsBattleWin);
  Logic().BattleFinish(true);
  EXPECT_FALSE(world.Start().IsBattleWin) << "the first end counts";
}

// Wave 3 is due at 1 second, yet after 5 seconds only the two grouped waves have monsters. Once
// these are dead the clock moves on, and wave 3 comes within 2 seconds.
TEST_F(Level, HoldsItsClockWhileAGroupOfWavesLives) {
  const auto inGroup = [](auto& row) {
    row.MonsterNum = 1;
    row.FunData.Type = WaveFuncType::StopTriggerTimer;
    row.FunData.Param[0] = 5;
  };
  Wave(inGroup);
  Wave(inGroup);
  Wave([](auto& row) {
    row.MonsterNum = 1;
    row.TriggerTime = 1;
  });
  world.Seconds(5);
  EXPECT_EQ(Alive(), "21");
  KillAll();
  world.Seconds(2);
  EXPECT_EQ(Alive(), "3");
}

// The group is beaten after 3 of its 10 seconds, so a wait of 1 second starts, of which more than
// half is left 3 frames later. Rows 2 and 3 are due at 200 and 300, so wave 3 can only appear this
// early through the jump, which also removes row 2.
TEST_F(Level, JumpsAheadWhenAGroupIsBeatenInTime) {
  Wave([](auto& row) {
    row.MonsterNum = 1;
    row.VisualWaveID = 1;
    row.FunData.Type = WaveFuncType::VerifyWave;
    row.FunData.Param[0] = 3;   // target wave
    row.FunData.Param[1] = 10;  // seconds to beat it
    row.FunData.Param[2] = 1;   // seconds to wait then
  });
  for (int32_t wave : {2, 3}) {
    Wave([&](auto& row) {
      row.MonsterNum = 1;
      row.VisualWaveID = wave;
      row.TriggerTime = 100 * wave;
    });
  }
  world.Seconds(3);
  KillAll();
  world.Frames(3);
  FP left;
  EXPECT_TRUE(Logic().GetCurLevelMonsterMgr()->TryGetLeftStopTime(left));
  EXPECT_GT(left, FP::Half);
  world.Frames(32);
  EXPECT_EQ(Alive(), "3") << "the second wave is left out";
}

// The first wave is dead after 1 of its 2 seconds. The hidden one has been waiting in the list
// until then and brings its monster within 5 frames.
TEST_F(Level, OpensItsHiddenWaveForThoseWhoAreQuick) {
  const auto hidden = [](WaveFuncType type) {
    return [type](auto& row) {
      row.MonsterNum = 1;
      row.FunData.Type = type;
      row.FunData.Param[0] = 2;  // seconds
    };
  };
  Wave(hidden(WaveFuncType::OpenHideWave));
  Wave(hidden(WaveFuncType::HideWave));
  world.Seconds(1);
  EXPECT_EQ(Alive(), "1");
  KillAll();
  world.Frames(5);
  EXPECT_EQ(Alive(), "2");
  KillAll();
  world.Frames(2);
  EXPECT_TRUE(Logic().IsFinishHideWave());
}

// The first wave dies after 3 seconds, with only 2 allowed. The hidden wave is closed before it
// brings a monster, but it still leaves the list, so the level counts all waves as ended.
TEST_F(Level, ClosesItsHiddenWaveForThoseWhoAreSlow) {
  Wave([](auto& row) {
    row.MonsterNum = 1;
    row.FunData.Type = WaveFuncType::OpenHideWave;
    row.FunData.Param[0] = 2;
  });
  Wave([](auto& row) {
    row.MonsterNum = 1;
    row.FunData.Type = WaveFuncType::HideWave;
  });
  world.Seconds(3);
  KillAll();
  world.Seconds(1);
  EXPECT_EQ(Alive(), "");
  EXPECT_TRUE(Logic().GetCurLevelMonsterMgr()->CheckAllWaveEnd());
  EXPECT_FALSE(Logic().IsFinishHideWave());
}

}  // namespace
}  // namespace BattleCore
