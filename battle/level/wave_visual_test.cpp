/*
 * Plays short battles on a small level and checks how WaveVisualInfo counts waves and judges time
 * limits. A test writes wave rows with Row(), starts the level with Begin(), lets time run with
 * Frames() and then reads the info object. The rows have to be there before Begin(), because the
 * level starts from them. The helpers share one world and one level; the test with a table of
 * cases builds both anew for each case.
 */
#include <gtest/gtest.h>

#include <optional>

#include "battle/actor/actor_entity.h"
#include "battle/level/normal_level_logic.h"
#include "battle/level/wave_visual_info.h"
#include "battle/testing/test_world.h"

namespace BattleCore {
namespace {

// A mode that counts its waves.
struct CountingLevel : NormalLevelLogic {
  using NormalLevelLogic::NormalLevelLogic;
  void OnWaveTrigger(LevelWave& wave) override { info->WaveTrigger(wave); }
  void OnUpdate() override {
    info->OnUpdate();
    GetCurLevelMonsterMgr()->OnUpdate();
  }
  std::unique_ptr<WaveVisualInfo> info;
};

class VisualWaves : public testing::Test {
 protected:
  std::optional<CountingLevel> level;  // stays alive as long as the battle, which tells it of actors
  std::optional<TestWorld> world = std::optional<TestWorld>(std::in_place);
  int32_t rows = 0;

  void Row(int32_t visualWave, FP triggerTime, FP limit = 0) {
    world->Row<LevelWaveConfig>([&](auto& row) {
      row.LevelID = 2;
      row.WaveID = ++rows;
      row.VisualWaveID = visualWave;
      row.TriggerTime = triggerTime;
      row.LimitFinishTime = limit;
      row.PathID = row.MonsterID = row.MonsterNum = row.WaveEndType = 1;
    });
  }
  WaveVisualInfo& Begin(bool ctrlFinish) {
    world->Row<LevelBaseConfig>([](auto& row) { row.LevelID = 2; });
    level.emplace(world->Context());
    StartLevelParam param = world->startParam;
    param.m_levelID = 2;
    EXPECT_TRUE(level->Init() && level->Start(param));
    level->info = std::make_unique<WaveVisualInfo>(*level, *level->GetCurLevelMonsterMgr(), ctrlFinish);
    // From here on waves can begin, and CountingLevel passes them to `info` without a check, so
    // `info` has to be set before this call.
    level->StartSpawn();
    level->info->TryTriggerVisualWaveChgEvent(1);
    return *level->info;
  }
  void Frames(int32_t count) {
    for (int32_t i = 0; i < count; ++i) {
      world->Frames(1);
      level->Update();
    }
  }
  void KillAll() {
    // A copy, so the loop doesn't walk the manager's own list while monsters die.
    const OrderedList<ActorEntity*> monsters = level->GetCurLevelMonsterMgr()->GetMonsters();
    for (ActorEntity* monster : monsters) monster->SendStateEvent(ActorStateEvent::Actor_Die);
  }
  void TearDown() override {
    level->Destroy();
    world.reset();
  }
};

TEST_F(VisualWaves, BeginOnceEach) {
  Row(3, 5);
  Row(2, 2);
  Row(2, 1);
  Row(1, 0);
  const WaveVisualInfo& info = Begin(false);
  EXPECT_EQ(info.CurVisualID(), 1u);
  EXPECT_EQ(info.GetMaxVisualValue(), 3u);
  EXPECT_EQ(info.GetLeftNextVisualWaveTriggerTime(), 1);
  Frames(44);
  EXPECT_EQ(info.CurVisualID(), 2u);
  // Wave 3 comes at 5 and 3.5 to 3.6 seconds are left, so 44 frames took about 1.47 seconds: 30
  // frames make a second.
  EXPECT_EQ((info.GetLeftNextVisualWaveTriggerTime() * 10).AsInt(), 35);
  Frames(45);
  EXPECT_EQ(info.CurVisualID(), 2u) << "the second row of the same wave";
  Frames(90);
  EXPECT_EQ(info.GetCurVisualWave(), 3u);
  EXPECT_EQ(info.GetLeftNextVisualWaveTriggerTime(), 0);
  EXPECT_FALSE(info.IsLimitTimeWaveType());
}

TEST_F(VisualWaves, WithALimitDecideTheBattle) {
  struct Case {
    const char* name;
    bool ctrlFinish;
    FP limit;
    int32_t killedAfter;  // frames until the wave is killed; 0: never
    bool isOver, isWon, hasLimit;
    int32_t waves = 1;
  };
  const Case cases[] = {
      {"beaten in time", true, 2, 40, true, true, false},
      {"too late", true, 2, 0, true, false, true},
      {"too late, but it doesn't matter", false, 2, 0, false, false, true},
      {"in time, and it doesn't matter", false, 2, 40, false, false, false},
      {"two that end together", true, 2, 40, true, true, false, 2},
      {"without limit", true, FP::EN2, 0, false, false, false},
  };
  for (const Case& each : cases) {
    SCOPED_TRACE(each.name);
    world.emplace();
    for (int32_t i = 0; i < each.waves; ++i) Row(1, 0, each.limit);
    const WaveVisualInfo& info = Begin(each.ctrlFinish);
    // A limit of 2 seconds is about 60 frames. A kill after 40 is in time, and 70 frames in all
    // are enough for the limit to run out.
    Frames(each.killedAfter);
    if (each.killedAfter != 0) KillAll();
    Frames(70 - each.killedAfter);
    EXPECT_EQ(world->Context().IsBattleFinish, each.isOver);
    EXPECT_EQ(world->Start().IsBattleWin, each.isWon);
    EXPECT_EQ(info.IsLimitTimeWaveType(), each.hasLimit);
    // Zero in each case: either no limit is left, or the one that is left has run out.
    EXPECT_EQ(info.GetLeftLimitFightTime().leftTime, 0);
    // TearDown() destroys a level and a world itself, so the last case leaves its own in place.
    if (&each == std::end(cases) - 1) continue;
    level->Destroy();
    world.reset();
  }
}

}  // namespace
}  // namespace BattleCore
