/*
 * Runs monsters in a small test world and checks their attributes, their thefts and the points on
 * their bodies. The first two tests set up their monster through Make, which starts the world; the
 * others take the world's own monster.
 */
#include <gtest/gtest.h>

#include "battle/actor/actor_data.h"
#include "battle/actor/actor_entity_mgr.h"
#include "battle/actor/entity_dummy_point.h"
#include "battle/actor/monster_entity.h"
#include "battle/actor/plant_entity.h"
#include "battle/display/placing.h"
#include "battle/display/shoot_point.h"
#include "battle/player/battle_player.h"
#include "battle/testing/test_world.h"

namespace BattleCore {
namespace {

class Monster : public testing::Test {
 protected:
  TestWorld world;

  // Starts the world, so a test puts its table rows, start level and player record in place before
  // it calls this.
  MonsterEntity& Make(MonsterCreateParam param = {}) {
    world.Row<MonsterCfg>([](auto& row) {
      row.MonsterID = 2;
      row.Hp = 100;
      row.Atk = 10;
      row.HpCount = 2;
    });
    world.Start();
    param.m_monsterID = 2;
    auto data =
        ActorEntityCreateData::CreateMonsterCreateData(std::move(param), ActorEntitySide::SideDef, world.Player());
    return static_cast<MonsterEntity&>(*world.Context().actorMgr->CreateActorEntity(std::move(data)));
  }
};

TEST_F(Monster, IsWeakerForThoseWhoFailOften) {
  world.Row<LevelBaseConfig>([](auto& row) {
    row.LevelID = 2;
    row.ChapterID = 2;
    row.Stage = 1;
    row.AttackAddRate = FP::Half;
  });
  world.Row<ChapterConfig>([](auto& row) {
    row.ChapterID = 2;
    row.MapID = 1;
    row.StageCount = 1;
    row.FailureCount = 2;
    row.FailureDecayLimit = 3;
    row.FailureDecayCoef = FP::EN1;
    // The same number as CreateRoleDays below, which checks that the day itself already counts.
    row.CreateDay = 5;
    row.CreateDayCoef = 2;
  });
  world.startParam.m_levelID = 2;
  world.PlayerRecord().FailureCount = 7;
  world.PlayerRecord().CreateRoleDays = 5;
  MonsterCreateParam param;
  param.m_hpAddRate = 3;
  MonsterEntity& monster = Make(std::move(param));
  // The 7 failures count as 8 and are capped at 2 + 3, which leaves three steps of 0.1. 100 * 0.7
  // * 2 * 3 would be 420, but the fixed-point tenth is slightly off and AsInt drops the fraction.
  EXPECT_EQ(monster.Data->MaxHp(), 419) << "100, doubled for its age, less three tenths and a trace, times three";
  EXPECT_EQ(monster.Data->AttrData().Atk, 15);
}

TEST_F(Monster, GivesStolenPlantsBackAndASecondTheftIsOverInHalfTheTime) {
  MonsterEntity& monster = Make();
  // The same monster steals twice. The timer of the first round still runs in the second, so two
  // timers take time off in each frame and 15 frames do the work of 30.
  for (int32_t frames : {30, 15}) {
    ActorEntity& plant = *world.Context().actorMgr->CreateActorEntity(
        ActorEntityCreateData::CreatePlantCreateData({}, ActorEntitySide::SideAtk, world.Player()));
    // The monster itself is among the targets to show that what isn't a plant is passed over.
    monster.StealingPlant({&plant, &monster}, 1);
    EXPECT_EQ(monster.GetStealingPlantCreateParam().Count(), 1);
    world.Frames(frames);
    EXPECT_EQ(monster.GetStealingPlantCreateParam().Count(), 1);
    // The return comes one frame after the time is used up, because the countdown tests before it
    // subtracts.
    world.Frames(1);
    EXPECT_EQ(monster.GetStealingPlantCreateParam().Count(), 0);
  }
}

TEST_F(Monster, HasItsHeadAboveItsFeetOnTheSideThatItsPlayerSees) {
  const ActorEntity& monster = world.Monster();
  const auto headAt = [&] { return monster.DmPoint->GetDummyPosition(SkillCoreDummyPoint::DM_ACTOR_S_HEAD).z; };
  EXPECT_EQ(headAt(), FP::Half);
  EXPECT_EQ(monster.DmPoint->GetDummyPosition(SkillCoreDummyPoint::DM_FIRE), monster.Position());
  // Flipped after the monster was made: the head must follow the player's present view.
  world.Player().FlipY = true;
  EXPECT_EQ(headAt(), -FP::Half);
}

TEST_F(Monster, ShootsFromTheOtherHandWalkingLeft) {
  ActorEntity& monster = world.Monster();
  SkillShootPointPosition place;
  // The point mirrors with the walking direction because m_bMonsterLeftFlip is set.
  place.m_isGlobalPos = place.m_bMonsterLeftFlip = true;
  EXPECT_EQ(monster.DmPoint->GetDummyPosition(place, {1, 0, 0}).x, FP(1));
  monster.IsMoveToLeft = true;
  EXPECT_EQ(monster.DmPoint->GetDummyPosition(place, {1, 0, 0}).x, FP(-1));
}

}  // namespace
}  // namespace BattleCore
