// The patterns in which bullet elements fire, and the places from which they do.
#include <gtest/gtest.h>

#include "battle/actor/actor_data.h"
#include "battle/bullet/bullet_mgr.h"
#include "battle/display/bullet.h"
#include "battle/skill/skill_caster.h"
#include "battle/testing/test_world.h"

namespace BattleCore {
namespace {

using Group = SkillBulletGroup;
using GroupType = SkillBulletFireGroupType;
using Dir = SkillFixedBulletDir;

// Bullets that stay where they begin.
SkillElemBullet Still() {
  SkillElemBullet elem;
  // A bullet that doesn't move keeps the place and heading it was fired with, so the tests can
  // still compare them seconds later.
  elem.m_bulletData.m_flyBulletMoveMode.m_flyBulletMoveType = FlyBulletMoveType::FixedPos;
  return elem;
}

// A skill whose hits do a tenth of the attack. An active skill runs for five seconds, others until their actor
// dies.
uint32_t SkillOf(TestWorld& world, SkillElemBullet elem, SkillType type = SkillType::ATTACH_SKILL) {
  SkillDispData elements;
  elem.m_triggleStop.m_eventType = SkillTriggleEvent::TimeEvent;
  elem.m_triggleStop.m_eventTime = 5;
  elements.m_allElemBullet.push_back(elem);
  SkillBaseConfg skill;
  skill.SkillType = type;
  skill.NoTargetCaster = 1;
  skill.AttrDamageData[0].AttrType = 1;
  // Param1 is the factor of the attack: with an Atk of 100 a hit takes 10, on which the ray test
  // counts.
  skill.AttrDamageData[0].Param1 = FP::EN1;
  return world.Skill(elements, skill);
}

TEST(SkillBullets, FlyInPatterns) {
  struct Case {
    const char* name;
    GroupType type;
    void (*change)(SkillBulletData&, Group&);
    // Each bullet is written as x, z and heading; x and z count tenths, so a bullet at x 1 reads
    // 10.
    const char *first, *atLast;  // the bullets with the first shot, and after the last one
    uint64_t draws = 0;
  };
  const Case cases[] = {
      {"one", GroupType::DirAuto, [](auto&, auto&) {}, "0,0 0; ", "0,0 0; "},
      {"a fan of three", GroupType::DirAuto,
       [](auto&, Group& g) {
         g.m_autoDegreeCount = 3;
         g.m_autoDegreeDelta = 15;
       },
       "0,0 -15; 0,0 0; 0,0 15; ", "0,0 -15; 0,0 0; 0,0 15; "},
      {"two fans of two", GroupType::DirAuto,
       [](SkillBulletData& d, Group& g) {
         // With two bullets the fan starts at -15 * floor(0.5) = 0, so it isn't centred. The first
         // shot returns 2 * 2 - 2 = 2 and keeps the timer going, the second returns 4 - 4 = 0.
         d.m_seqTimeBulletNum = 2;
         g.m_autoDegreeCount = 2;
         g.m_autoDegreeDelta = 15;
       },
       "0,0 0; 0,0 15; ", "0,0 0; 0,0 15; 0,0 0; 0,0 15; "},
      {"a scattered one", GroupType::DirAuto,
       [](auto&, Group& g) {
         g.m_degreeRandomDeltaMin = 10;
         // A range of 0.2 is wide enough to count as scattered, since FireAuto wants more than
         // 0.1, and narrow enough for the heading to read 10 whatever is drawn.
         g.m_degreeRandomDeltaMax = 10 + FP::EN1 * 2;
       },
       "0,0 10; ", "0,0 10; ", 1},
      {"three behind each other", GroupType::DirAuto,
       [](SkillBulletData& d, Group& g) {
         // FireParallel steps from -1 over 0 to 1, and for a shot straight ahead these offsets
         // come out along z.
         d.m_parallelBulletDist = 1;
         g.m_autoParallelBulletCount = 3;
       },
       "0,10 0; 0,0 0; 0,-10 0; ", "0,10 0; 0,0 0; 0,-10 0; "},
      {"fixed directions", GroupType::DirFixed,
       [](auto&, Group& g) {
         // The first entry stands for two directions, so two entries make three bullets.
         g.m_fixedDir = {Dir::DirLeftRight, Dir::DirForwardMinus45};
       },
       "0,0 -90; 0,0 90; 0,0 -45; ", "0,0 -90; 0,0 90; 0,0 -45; "},
      {"fixed directions, one after the other", GroupType::DirFixed,
       [](SkillBulletData& d, Group& g) {
         // Two shots are enough to make it a sequence, but the length of the list sets its end:
         // three directions give three shots.
         d.m_seqTimeBulletNum = 2;
         g.m_fixedDir = {Dir::DirForward, Dir::DirForward45, Dir::DirBackward};
       },
       "0,0 0; ", "0,0 0; 0,0 45; 0,0 180; "},
      {"a row", GroupType::DirNone,
       [](auto&, Group& g) {
         g.m_NoneNum = 3;
         g.m_internalDis = g.m_fireOffset = 1;
       },
       "-10,10 0; 0,10 0; 10,10 0; ", "-10,10 0; 0,10 0; 10,10 0; "},
      {"a ring", GroupType::DirAuto360, [](auto&, Group& g) { g.m_NoneNum = 4; },
       "0,0 0; 0,0 90; 0,0 180; 0,0 -90; ", "0,0 0; 0,0 90; 0,0 180; 0,0 -90; "},
      {"without a gap", GroupType::withoutOverlap, [](auto&, Group& g) { g.m_NoneNum = 3; },
       "0,0 0; 2,0 0; 4,0 0; ", "0,0 0; 2,0 0; 4,0 0; "},
      {"to the side and back", GroupType::ToleftOrToRight,
       [](SkillBulletData& d, Group& g) {
         // Half of the four shots lead away: the steps are 0 and 1, then 1 and 0 on the way back.
         d.m_seqTimeBulletNum = 4;
         g.m_internalDis = g.m_changeToAnother = 1;
       },
       "0,0 0; ", "0,0 0; 10,0 0; 10,0 0; 0,0 0; "},
      {"no longer", GroupType::FollowTarget, [](auto&, auto&) {}, "", ""},
  };
  for (const Case& each : cases) {
    SCOPED_TRACE(each.name);
    TestWorld world;
    ActorEntity& hero = world.Hero();
    SkillElemBullet elem = Still();
    elem.m_bulletData.m_fireGroup.m_groupType = each.type;
    each.change(elem.m_bulletData, elem.m_bulletData.m_fireGroup);
    const uint32_t skill = SkillOf(world, elem);
    // Reads off the draws made so far, so that the check at the end counts those of the cast
    // alone.
    world.Draws();
    hero.Caster->PlaySkill(skill);
    // No time has passed yet: the first shot is fired within PlaySkill.
    EXPECT_EQ(world.Bullets(), each.first);
    world.Seconds(2);
    EXPECT_EQ(world.Bullets(), each.atLast);
    EXPECT_EQ(world.Draws(), each.draws);
  }
}

// The target stands two steps to the right and two steps ahead.
TEST(SkillBullets, BeginAndAimSomewhere) {
  using Place = SkillBulletPosition;
  using Type = SkillElemPositionType;
  using FireDir = SkillBulletFireDir;
  struct Case {
    const char* name;
    void (*change)(Place&);
    const char* bullets;
    bool hasTarget = true;
  };
  // A bullet at the target reads 180 because it takes over the way the monster faces. One below
  // the target takes x from the monster but z from the hero.
  const Case cases[] = {
      {"at the caster", [](Place& p) { p.m_posOffset.x = 1; }, "10,0 0; "},
      {"at the target", [](Place& p) { p.m_type = Type::FromTarget; }, "20,20 180; "},
      {"at no target", [](Place& p) { p.m_type = Type::FromTarget; }, "", false},
      {"in the middle of the screen", [](Place& p) { p.m_type = Type::FromScreenCenter; }, "0,0 0; "},
      {"where a shot hits, which none does", [](Place& p) { p.m_type = Type::FromHitPoint; }, ""},
      {"below the target", [](Place& p) { p.m_fixXByEnemyPos = 1; }, "20,0 0; "},
      {"towards the target", [](Place& p) { p.m_fireDir = FireDir::FireToTarget; }, "0,0 45; "},
      {"towards no target", [](Place& p) { p.m_fireDir = FireDir::FireToTarget; }, "", false},
      {"to the right", [](Place& p) { p.m_fireDir = FireDir::Horizontal; }, "0,0 90; "},
      {"the way a monster walks", [](Place& p) { p.m_fireDir = FireDir::MonsterMoveForward; }, "0,0 90; "},
  };
  for (const Case& each : cases) {
    SCOPED_TRACE(each.name);
    TestWorld world;
    ActorEntity& hero = world.Hero();
    SkillElemBullet elem = Still();
    elem.m_layerMask.m_maskActor = 0;
    each.change(elem.m_bulletData.m_position);
    const uint32_t skill = SkillOf(world, elem);
    hero.Caster->PlaySkill(skill, each.hasTarget ? &world.Monster({.Hp = 100}, {2, 0, 2}) : nullptr);
    EXPECT_EQ(world.Bullets(), each.bullets);
  }
}

TEST(SkillBullets, AreRaysThatLastAsLongAsTheSkill) {
  TestWorld world;
  ActorEntity& hero = world.Hero({.Atk = 100, .Hp = 100, .HitRatio = 1});
  ActorEntity& target = world.Monster({.Hp = 100}, {0, 0, 4});
  const ActorEntity& between = world.Monster({.Hp = 100}, {0, 0, 2});
  const ActorEntity& aside = world.Monster({.Hp = 100}, {3, 0, 2});
  SkillElemBullet elem;
  elem.m_triggleStart.m_eventType = SkillTriggleEvent::TimeEvent;
  SkillBulletData& data = elem.m_bulletData;
  data.m_bulletType = SkillBulletType::RayBullet;
  data.m_rayBulletSourcePosMoveType = RayBulletSourcePosMoveType::MoveTypeFollowActor;
  data.m_position.m_type = SkillElemPositionType::FromTarget;
  elem.m_impactData.m_ImpactType = SkillImpactType::HIT_NO_IMPACT;
  elem.m_bulletTestParam.m_hasShootPoint = 1;
  elem.m_bulletTestParam.m_shootTestParam.m_type = SkillShootTestType::SHOOTTEST_DYNAMIC_RAY;
  // A count of 0 doesn't keep the ray from hitting: it goes on once a second, as the checks below
  // show.
  elem.m_bulletTestParam.m_shootFireCount.m_fireCount = 0;
  elem.m_bulletTestParam.m_shootFireCount.m_fireInterval = 1;
  elem.m_bulletTestParam.m_shootFireCount.m_minTargetImpactDurTime = 0;
  hero.Caster->PlaySkill(SkillOf(world, elem, SkillType::ACTIVE_SKILL), target);
  world.Seconds(3);
  // Three hits, one each second, have taken 3 * 10 from 100.
  EXPECT_EQ(between.Data->Hp(), 70);
  EXPECT_EQ(aside.Data->Hp(), 100);
  // Puts the hero beside the target, so that the ray no longer passes the monster that stood
  // between them. The fourth hit then reaches the target but not that monster: the target has lost
  // 4 * 10.
  hero.transform.SetPosition({5, 0, 4});
  world.Seconds(1);
  EXPECT_EQ(between.Data->Hp(), 70);
  EXPECT_EQ(target.Data->Hp(), 60);
  world.Seconds(2);
  // Six seconds have passed, and the skill ended after five: OnStop of the handle has marked its
  // ray to be freed.
  EXPECT_TRUE(world.Context().bulletMgr->GetBullets().Empty());
}

}  // namespace
}  // namespace BattleCore
