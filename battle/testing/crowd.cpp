/*
 * Sets up a battle with a given number of equal monsters that walk along one path, and lets it run
 * for 40 seconds before the caller gets it. The rows for level, path, search and monster refer to
 * each other by id and are added before the hero is asked for, which comes before the monsters are
 * created.
 */
#include "battle/testing/crowd.h"

#include "battle/actor/actor_entity_mgr.h"
#include "battle/config/level.h"
#include "battle/config/monster.h"
#include "battle/config/player.h"
#include "battle/player/battle_player.h"

namespace BattleCore {
namespace {

constexpr uint32_t kWalker = 2, kAround = 2;

void AddRows(TestWorld& world) {
  world.Row<LevelBaseConfig>([](auto& row) {
    row.LevelID = 2;
    row.ChapterID = 1;
    row.Stage = 1;
  });
  world.Row<LevelWaveConfig>([](auto& row) {
    row.LevelID = 2;
    row.WaveID = 1;
    row.PathID = kAround;
  });
  world.Row<MonsterPathConfig>([](auto& row) {
    // The path names itself as the next one.
    row.ID = row.NextID = kAround;
    row.MaxRadius = FP::Half;
    row.PathCnt = 4;
    row.MonsterPos.X = 4;  // away from the hero, who would stop them
    // The corners of a square with sides of 6, which starts and ends at X 4.
    const int32_t corners[4][2] = {{10, 0}, {10, 6}, {4, 6}, {4, 0}};
    for (int32_t i = 0; i < 4; ++i) {
      row.PathList[i].X = corners[i][0];
      row.PathList[i].Y = corners[i][1];
    }
  });
  world.Row<AITaskConfig>([](auto& row) {
    row.ID = 1;
    row.Type = AITaskType::PathActorType;
    row.Param[0] = row.Param[1] = row.Param[4] = 1;  // has a skill and looks for targets itself
  });
  world.Row<AISearchTargetConfig>([](auto& row) {
    row.ID = 1;
    row.Type = AISearchTargetType::SphereBox;
    row.Param[0] = FP::Half;
  });
  world.Row<MonsterCfg>([](auto& row) {
    row.MonsterID = kWalker;
    row.ModelID = 1;
    row.Hp = 100;
    row.MoveSpeed = 1;
    row.AITaskID = 1;
  });
  world.startParam.m_levelID = 2;
}

}  // namespace

Crowd::Crowd(int32_t count) {
  AddRows(world);
  world.Hero();
  for (int32_t i = 0; i < count; ++i) {
    MonsterCreateParam param;
    param.m_monsterID = kWalker;
    param.m_pathID = kAround;
    param.m_buildPathType = BuildPathType::FromHead;
    auto data =
        ActorEntityCreateData::CreateMonsterCreateData(std::move(param), ActorEntitySide::SideDef, world.Player());
    // Spreads the monsters a little, so that no two start at the same point: number 50 stands at
    // 4.5 and 1.
    data.SetBornPos({4 + FP(i) / 100, 0, FP(i) / 50}, TSVector::back);
    monsters.push_back(world.Context().actorMgr->CreateActorEntity(std::move(data)));
  }
  world.Seconds(40);  // every list has grown to its size
}

}  // namespace BattleCore
