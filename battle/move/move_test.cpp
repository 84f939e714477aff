/*
 * Checks walks along monster paths, the cells a plant tries and the steering of the drift hero.
 * The Walk tests write config rows into a test world, then ask ActorPathHelper for points directly
 * or create a monster and let frames pass. Rows are written before world.Start(), which Monster()
 * calls itself. Besides places, some tests compare the number of random draws and the text of
 * reported errors.
 */
#include <gtest/gtest.h>

#include "battle/actor/actor_data.h"
#include "battle/actor/actor_entity_mgr.h"
#include "battle/actor/monster_entity.h"
#include "battle/level/battle_level_logic.h"
#include "battle/move/actor_move_cmpt.h"
#include "battle/move/cobrand_drift_move_cmpt.h"
#include "battle/move/entity_move_path_cmpt.h"
#include "battle/move/plant_move_cmpt.h"
#include "battle/player/battle_player.h"
#include "battle/testing/test_world.h"

namespace BattleCore {
namespace {

// Gives x and z without their fractions, so a scattered point can't be checked with it.
std::string Text(const OrderedList<TSVector>& points) {
  std::string text;
  for (TSVector point : points)
    text += std::to_string(point.x.AsInt()) + "," + std::to_string(point.z.AsInt()) + " ";
  return text;
}

class Walk : public testing::Test {
 protected:
  TestWorld world;

  void SetUp() override {
    world.Row<AITaskConfig>([](auto& row) {
      row.ID = 1;
      row.Type = AITaskType::PathActorType;
      row.Param[1] = 1;
    });
    world.Row<AISearchTargetConfig>([](auto& row) { row.ID = 1; });
    world.Row<MonsterCfg>([](auto& row) {
      row.MonsterID = 2;
      row.Hp = 10;
      row.MoveSpeed = 3;  // a tenth each frame
      row.AITaskID = 1;
    });
    world.Row<LevelBaseConfig>([](auto& row) {
      row.LevelID = 2;
      row.ChapterID = 1;
      row.Stage = 1;
    });
  }
  // The first point becomes MonsterPos and the others fill PathList, so PathCnt is one less than
  // the number of points. The y of a point is z in the world: {0, 9} is the place (0, 0, 9).
  void Path(uint32_t id, std::initializer_list<TSVector2> points, uint32_t next = 0, FP radius = 0) {
    world.Row<MonsterPathConfig>([&](auto& row) {
      row.ID = id;
      row.NextID = next;
      row.MaxRadius = radius;
      row.PathCnt = static_cast<uint8_t>(points.size() - 1);
      // -1 stands for MonsterPos, as in the indices that GetNearbyConfigPos() gives.
      int32_t i = -1;
      for (TSVector2 point : points) {
        Pos& pos = i < 0 ? row.MonsterPos : row.PathList[i];
        pos.X = point.x;
        pos.Y = point.y;
        ++i;
      }
    });
  }
  MonsterEntity& Monster(uint32_t path, TSVector place) {
    world.Start();
    MonsterCreateParam param;
    param.m_monsterID = 2;
    param.m_pathID = path;
    param.m_buildPathType = BuildPathType::FromHead;
    auto data =
        ActorEntityCreateData::CreateMonsterCreateData(std::move(param), ActorEntitySide::SideDef, world.Player());
    data.SetBornPos(place, TSVector::back);
    return static_cast<MonsterEntity&>(*world.Context().actorMgr->CreateActorEntity(std::move(data)));
  }
};

TEST_F(Walk, KeepsItsLaneAndDrawsOnceForEachTurn) {
  Path(5, {{0, 9}, {0, 5}, {4, 5}, {4, 0}}, 0, FP::EN2);
  world.Start();
  OrderedList<TSVector> points;
  uint32_t next = 0;
  ActorPathHelper::BuildConfigPathList(world.Context(), points, 5, {1, 0, 9}, true, next, {});
  ASSERT_EQ(points.Count(), 3);
  // Three points but two draws: one for the turn at (0, 5), one for the turn at (4, 5), none for
  // the end.
  EXPECT_EQ(world.Draws(), 2u);
  EXPECT_EQ(points[0].x, FP(1)) << "it came one step to the right of the path";
  // Each leg keeps one coordinate of the point before it, so the scatter never makes a straight
  // leg slant: the second leg keeps z, the last one keeps x.
  EXPECT_EQ(points[1].z, points[0].z);
  EXPECT_LE(FP::Abs(points[0].z - 5), FP::EN2);
  EXPECT_EQ(points[2], TSVector(points[1].x, 0, 0)) << "the end isn't scattered";
}

TEST_F(Walk, BackwardsEndsAtTheStart) {
  Path(5, {{0, 9}, {0, 5}, {4, 5}, {4, 0}});
  Path(6, {{3, 3}});
  world.Start();
  OrderedList<TSVector> points;
  uint32_t next = 0;
  ActorPathHelper::BuildConfigPathList(world.Context(), points, 5, {4, 0, 0}, false, next, {});
  // Starting at the last point, the list leads over the two turns to MonsterPos, which counts as a
  // point to reach here.
  EXPECT_EQ(Text(points), "4,5 0,5 0,9 ");
  EXPECT_EQ(world.Reported(), "");
  points.Clear();
  ActorPathHelper::BuildConfigPathList(world.Context(), points, 6, {}, false, next, {});
  EXPECT_EQ(points.Count(), 0);
  // MonsterPos, index -1, is the only point of path 6, so a step back from it asks for -2. That
  // gives an empty list and a report instead of an exception.
  EXPECT_EQ(world.Reported(), "!Forward PrevConfigPos Init Error! nextPathIndex:-2\n");
}

TEST_F(Walk, GoesOnAtTheHeadOfTheNextPathInTheSameFrame) {
  Path(5, {{0, 1}, {0, 0}}, 6);
  Path(6, {{5, 0}, {5, 5}});
  MonsterEntity& monster = Monster(5, {0, 0, FP::EN2 * 95});
  EXPECT_EQ(monster.MoveCmpt->GetRealMovecPathCount(), 2);
  // Nine steps of a tenth leave 0.05 of the 0.95. The tenth step uses that up and has 0.05 left
  // for path 6, which begins at x = 5. The bound of 0.04 below leaves room for rounding.
  world.Frames(9);
  EXPECT_EQ(monster.GetCurMovePathID(), 5u);
  world.Frames(1);
  EXPECT_EQ(monster.GetCurMovePathID(), 6u);
  EXPECT_EQ(monster.Position().x, FP(5));
  EXPECT_GT(monster.Position().z, FP::EN2 * 4) << "the rest of the step";
  EXPECT_EQ(monster.MoveDir, ActorMoveDir::MoveUp);
  // Three seconds are enough for 9 units, but fewer than 5 remain. Path 6 names no next path, so
  // the monster stops exactly on its end and goes idle.
  world.Seconds(3);
  EXPECT_EQ(monster.Position(), TSVector(5, 0, 5));
  EXPECT_EQ(monster.CurrState(), ActorStateID::Idle);
}

TEST_F(Walk, PathsInARingHoldNobody) {
  // Both points are the same and the path follows itself, so walking it uses up no distance. Each
  // frame must still come to an end, with the monster in its place and nothing reported.
  Path(5, {{0, 0}, {0, 0}}, 5);
  MonsterEntity& monster = Monster(5, {});
  world.Frames(2);
  EXPECT_EQ(monster.Position(), TSVector());
  EXPECT_EQ(world.Reported(), "");
}

TEST_F(Walk, GoesToTheOthersWhenItsPlayerIsOut) {
  Path(7, {{9, 9}, {9, 5}, {9, 0}});
  // Written by hand because Path() can't set TeamBackupPathId. MonsterPos keeps its default, so
  // the path runs from the origin to (0, 9).
  world.Row<MonsterPathConfig>([](auto& row) {
    row.ID = 5;
    row.PathCnt = 1;
    row.PathList[0].Y = 9;
    row.TeamBackupPathId = 7;
  });
  PlayerEntity& hero = world.Hero();
  MonsterEntity& monster = Monster(5, {});
  world.Frames(1);
  EXPECT_EQ(monster.MoveCmpt->GetNextTargetPos(), TSVector(0, 0, 9));
  hero.Data->SetHP(0, false);
  hero.SendStateEvent(ActorStateEvent::Actor_Die);
  ASSERT_TRUE(world.Player().IsVeryDead());
  monster.MoveCmpt->StartPathMoveStep();
  // One point was left on path 5, so the walk on path 7 also has one left: its last, (9, 0), and
  // not the nearer (9, 5).
  EXPECT_EQ(monster.MoveCmpt->GetNextTargetPos(), TSVector(9, 0, 0)) << "as many points from the end as before";
}

TEST_F(Walk, FindsTheNearestPlaceOnAPath) {
  Path(5, {{0, 9}, {0, 5}, {4, 5}});
  world.Start();
  // `left` counts the points still ahead in the direction of the walk, and `index` is the next of
  // them. Forward with 2 left means the leg from (0, 9) to (0, 5), where (0, 7) is nearest to (1,
  // 7). With 1 left it is the leg to (4, 5), and (1, 5) is nearest. With 0 left the place is the
  // end of the walk itself.
  const struct {
    int32_t left;
    bool isForward;
    int32_t index;
    TSVector place;
  } kCases[] = {
      {0, true, 1, {4, 0, 5}},   {2, true, 0, {0, 0, 7}},   {1, true, 1, {1, 0, 5}},
      {0, false, -1, {0, 0, 9}}, {1, false, -1, {0, 0, 7}}, {2, false, 0, {1, 0, 5}},
  };
  for (const auto& [left, isForward, index, place] : kCases) {
    int32_t found = 0;
    EXPECT_EQ(ActorPathHelper::GetNearbyConfigPos(world.Context(), 5, left, {1, 0, 7}, isForward, found, {}),
              place);
    EXPECT_EQ(found, index);
  }
}

TEST_F(Walk, ASlideTellsTheOddTruth) {
  ActorMoveCmpt& move = *Monster(5, {}).MoveCmpt;
  EXPECT_FALSE(move.StartTranslateDir(TSVector::right, 1));
  EXPECT_TRUE(move.StartTranslateDir(TSVector::right, 2));
}

TEST(PlantMove, StepsUpOrAsideToTheEnemy) {
  using Steps = PlantMoveCmpt::Steps;
  EXPECT_EQ(PlantMoveCmpt::StepsTowards({0, 0, 3}, 7, 5), (Steps{12, 6}));
  // As far ahead as aside: the tie goes to the cell ahead, 7 + 5 = 12.
  EXPECT_EQ(PlantMoveCmpt::StepsTowards({2, 0, 2}, 7, 5), (Steps{12, 8}));
  EXPECT_EQ(PlantMoveCmpt::StepsTowards({3, 0, 2}, 7, 5), (Steps{8, 12}));
  EXPECT_EQ(PlantMoveCmpt::StepsTowards({-3, 0, 2}, 7, 5), (Steps{6, 12}));
}

TEST(Drift, IsSteeredSidewaysButNotOffTheTrack) {
  TestWorld world;
  PlayerEntity& hero = world.Hero();
  auto& drift = *hero.AddCmpt<CobrandDriftMoveCmpt>();
  drift.ChangeDriftMoveState(true);
  EXPECT_EQ(hero.CurrState(), ActorStateID::Move);
  // One event steers all the frames that follow, until another one comes.
  hero.Event.ActorCtrlMoveDir.Send(true, 9000);
  world.Frames(30);
  EXPECT_EQ(hero.Position().x, FP::Zero) << "straight ahead";
  EXPECT_GE(hero.Position().z, FP(3));
  hero.Event.ActorCtrlMoveDir.Send(true, 18000);
  world.Seconds(3);
  EXPECT_GE(hero.Position().x, FP(-3));
  // The hero may come to rest up to 0.2 short of the edge at -3, but never beyond it.
  EXPECT_LT(hero.Position().x, FP(-3) + FP::EN1 * 2);
  drift.ChangeDriftMoveState(false);
  EXPECT_EQ(hero.CurrState(), ActorStateID::Idle);
}

}  // namespace
}  // namespace BattleCore
