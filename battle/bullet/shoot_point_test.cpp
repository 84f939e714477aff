/*
 * Runs shoot point bullets in small test worlds and checks whom they hit, where they move, how a
 * group spreads, which board cells they freeze, and what remains when a bullet is reused or its
 * caster dies. The tests adjust the shared skill element, shoot with base parameters made from a
 * caster already in the world, let frames pass and then read health, positions or cells.
 */
#include <gtest/gtest.h>

#include "battle/actor/actor_data.h"
#include "battle/board/battle_map_grid_mgr.h"
#include "battle/bullet/bullet_mgr.h"
#include "battle/bullet/shoot_point_bullet.h"
#include "battle/display/shoot_point.h"
#include "battle/num/ts_quaternion.h"
#include "battle/player/battle_player.h"
#include "battle/skill/skill_caster.h"
#include "battle/testing/test_world.h"

namespace BattleCore {
namespace {

// The hero has a shoot point around him for three seconds. Each hit does a tenth of his attack as damage.
struct ShootPoints : testing::Test {
  // With an attack of 100, a hit does 100 * 0.1 = 10 damage. gtest builds the fixture anew for
  // each test, so changes to attr and elem stay within one test.
  ShootPoints() {
    attr[0].AttrType = 1;
    attr[0].Param1 = FP::EN1;
    elem.m_shootPointLife.m_lifeType = SkillShootPointLifeType::LifeSepearte;
    elem.m_shootPointLife.m_lifeTime = 3;
    elem.m_shootFireCount.m_fireCount = 0;
    elem.m_shootFireCount.m_fireInterval = FP::Half;
    elem.m_shootFireCount.m_minTargetImpactDurTime = 0;
    elem.m_impactData.m_ImpactType = SkillImpactType::HIT_NO_IMPACT;
  }
  // Shoots from the main player, so the hero has to be in the world already. The parameters point
  // to elem, so set it up before the call.
  ShootPointBullet* Shoot(TestWorld& world, ActorRef target = {}) {
    const CreateBulletBaseParam base =
        BulletMgr::CreateBaseParam(world.Player().MainPlayerEntity(), 7, attr, nullptr);
    return world.Context().bulletMgr->CreateShootPointBullet(
        base, {.elemData = &elem, .bindEntity = target, .isBindActor = true});
  }

  SkillDamageAttr attr;
  SkillElemShootPoint elem;
};

TEST_F(ShootPoints, HitWhoStandsInside) {
  struct Case {
    const char* name;
    void (*change)(SkillElemShootPoint&);
    int32_t hits;
  };
  // A shot each half second in a life of 3 makes 3 / 0.5 = 6 hits; a start after 2 seconds leaves
  // 1 / 0.5 = 2. A pause of 0.9 for the same actor refuses the shot 0.5 after a hit but lets
  // through the one after 1.0, so three of six count.
  const Case cases[] = {
      {"every half second", [](SkillElemShootPoint&) {}, 6},
      {"twice", [](SkillElemShootPoint& e) { e.m_shootFireCount.m_fireCount = 2; }, 2},
      {"late", [](SkillElemShootPoint& e) { e.m_shootFireCount.m_delayStart = 2; }, 2},
      {"never in time, so on its way out", [](SkillElemShootPoint& e) { e.m_shootFireCount.m_delayStart = 5; }, 1},
      {"each actor twice", [](SkillElemShootPoint& e) { e.m_shootFireCount.m_maxTargetImpactCnt = 2; }, 2},
      {"each actor once a second",
       [](SkillElemShootPoint& e) { e.m_shootFireCount.m_minTargetImpactDurTime = FP::EN1 * 9; }, 3},
      {"until three have hit",
       [](SkillElemShootPoint& e) {
         e.m_impactData.m_hitType = HitType::HIT_NUM_KILL;
         e.m_impactData.m_HitNum = 3;
       },
       3},
      {"too far away", [](SkillElemShootPoint& e) { e.m_shootTestParam.m_range.m_radiusOut = FP::EN1; }, 0},
      {"moved away", [](SkillElemShootPoint& e) { e.m_shootTestParam.m_centerParam.m_distance = -3; }, 0},
      {"only friends", [](SkillElemShootPoint& e) { e.m_targetType = SkillDispTargetType::SkillTargetMate; }, 0},
      {"nobody", [](SkillElemShootPoint& e) { e.m_disableImpact = 1; }, 0},
      {"shown but not hurt",
       [](SkillElemShootPoint& e) { e.m_impactData.m_ImpactType = SkillImpactType::HIT_MOVE_NO_IMPACT; }, 0},
  };
  // The cases write into elem, so each starts from this untouched copy; otherwise the limits of
  // one would carry over to the next.
  const SkillElemShootPoint plain = elem;
  for (const Case& each : cases) {
    SCOPED_TRACE(each.name);
    elem = plain;
    each.change(elem);
    TestWorld world;
    world.Hero({.Atk = 100, .Hp = 100, .HitRatio = 1});
    const ActorEntity& monster = world.Monster({.Hp = 100}, {0, 0, 2});
    ASSERT_TRUE(Shoot(world));
    // Four seconds outlast the life of three, so a hit on the way out is counted and no bullet may
    // be left.
    world.Seconds(4);
    EXPECT_EQ(monster.Data->Hp(), 100 - 10 * each.hits);
    EXPECT_TRUE(world.Context().bulletMgr->GetBullets().Empty());
  }
}

TEST_F(ShootPoints, Move) {
  using Move = SkillShootPointPosMoveType;
  struct Case {
    const char* name;
    Move move;
    void (*change)(SkillShootPointPosition&);
    TSVector first, afterASecond;  // as seen from the hero, who steps to the right meanwhile
  };
  const Case cases[] = {
      {"stays", Move::WorldStatic, [](SkillShootPointPosition&) {}, {0, 0, 0}, {0, 0, 0}},
      {"follows", Move::FollowActor, [](SkillShootPointPosition&) {}, {0, 0, 0}, {5, 0, 0}},
      {"circles", Move::FollowActorRotate, [](SkillShootPointPosition&) {}, {0, 0, 0}, {5, 0, -1}},
      {"waits, then circles",
       Move::FollowActorRotate,
       [](SkillShootPointPosition& p) { p.m_rotateParma.m_delayRotateTime = 9; },
       {0, 0, 0},
       {0, 0, 1}},
      {"flies out to its goal",
       Move::FollowActorRotate,
       [](SkillShootPointPosition& p) {
         // Without turning, the flight goes straight ahead: the x of 5 is the hero's step alone,
         // and the goal of 3 is reached in time, as speed 4 needs 3 / 4 = 0.75 seconds.
         p.m_rotateParma.m_moveRotateSpeed = 0;
         p.m_rotateParma.m_exParam.m_distType = SkillShootPointDistType::MoveOnce;
         p.m_rotateParma.m_exParam.m_targetDis = 3;
         p.m_rotateParma.m_exParam.m_initSpeed = 4;
       },
       {0, 0, 0},
       {5, 0, 3}},
  };
  const SkillElemShootPoint plain = elem;
  for (const Case& each : cases) {
    SCOPED_TRACE(each.name);
    elem = plain;
    elem.m_position.m_moveType = each.move;
    each.change(elem.m_position);
    TestWorld world;
    ActorEntity& hero = world.Hero();
    const TSVector start = hero.Position();
    const ShootPointBullet& bullet = *Shoot(world);
    // Measured from where the hero stood at first, so his step of 5 shows up in the expected
    // places. The tolerance is 0.1 * 2 = 0.2.
    const auto isNear = [&](TSVector expected) {
      return TSVector::Distance(bullet.transform.Position() - start, expected) < FP::EN1 * 2;
    };
    EXPECT_TRUE(isNear(each.first)) << bullet.transform.Position().ToString();
    world.Frames(1);
    hero.transform.SetPosition(start + TSVector(5, 0, 0));
    world.Frames(29);
    EXPECT_TRUE(isNear(each.afterASecond)) << bullet.transform.Position().ToString();
  }
}

TEST_F(ShootPoints, ComeInGroups) {
  using Type = ShootPointFireGroupType;
  struct Case {
    const char* name;
    Type type;
    int32_t count;
    FP delta, random;
    std::vector<int32_t> degrees;  // how far they are turned from the given direction
    uint64_t draws;
  };
  // A ring splits the circle, 360 / 4 = 90, and leaves the delta of 30 unused. The fans fit (i -
  // (count - 1) / 2) * delta with whole division: three bullets get -1, 0 and 1 times 30, while
  // for two the middle is 1 / 2 = 0, so they stand at 0 and 30.
  const Case cases[] = {
      {"a ring", Type::DirAuto360, 4, 30, 0, {0, 90, 180, 270}, 0},
      {"a fan of three", Type::DirAuto, 3, 30, 0, {-30, 0, 30}, 0},
      {"a fan of two leans", Type::DirAuto, 2, 30, 0, {0, 30}, 0},
      {"scattered", Type::DirAuto, 2, 0, FP::Half, {0, 0}, 2},
  };
  for (const Case& each : cases) {
    SCOPED_TRACE(each.name);
    TestWorld world;
    ShootPointGroup& group = elem.m_position.m_shootPointGroup;
    elem.m_position.m_openShootPointGroup = 1;
    group.m_groupType = each.type;
    group.m_autoDegreeCount = each.count;
    group.m_autoDegreeDelta = each.delta;
    group.m_degreeRandomDeltaMax = each.random;
    const CreateBulletBaseParam base = BulletMgr::CreateBaseParam(world.Hero(), 7, attr, nullptr);
    world.Draws();
    CreateShootPointGroup(base, {.elemData = &elem, .initForward = TSVector::forward});
    // The scattered group draws once for each bullet, the others not at all. A draw too many would
    // shift the random numbers after it.
    EXPECT_EQ(world.Draws(), each.draws);
    const auto& bullets = world.Context().bulletMgr->GetBullets();
    ASSERT_EQ(bullets.Count(), each.count);
    for (int32_t i = 0; i < each.count; ++i) {
      const TSVector expected = TSQuaternionUtil::RotateYAxis(TSVector::forward, each.degrees[i]);
      // Half a degree of scatter moves a unit vector by about 0.0087, less than the 0.01 allowed,
      // so scattered bullets pass with 0 degrees expected.
      EXPECT_LT(TSVector::Distance(bullets[i]->transform.Forward(), expected), FP::EN2) << i;
    }
  }
}

TEST_F(ShootPoints, FreezeCellsOfTheBoard) {
  TestWorld world;
  ActorEntity& hero = world.Hero();
  BattleMapGridMgr& grids = *world.Player().m_mapGridMgr;
  // Cell 24 is unlocked like 0 and 1 but isn't expected to freeze: it lies out of reach of the
  // half radius around cell 0.
  for (int32_t i : {0, 1, 24}) grids.GenUnlockGrid(i);
  elem.m_hitGridImpact = elem.m_disableImpact = 1;
  elem.m_specialEffectType = SkillSpecialEffectType::FrozenGrid;
  elem.m_specialEffectparam = 2;
  elem.m_shootFireCount.m_delayStart = 1;
  elem.m_position.m_type = SkillElemPositionType::FromHitPoint;
  elem.m_shootTestParam.m_range.m_radiusOut = FP::Half;
  const CreateBulletBaseParam base = BulletMgr::CreateBaseParam(hero, 7, attr, nullptr);
  CreateShootPointGroup(base, {.elemData = &elem, .initPos = grids.GetGridDataByGridIdx(0)->GridPos});
  // The delay of 1 second is 30 frames, so nothing may be frozen after 20, and the cells must be
  // after 40.
  world.Frames(20);
  EXPECT_FALSE(grids.CheckHasGridState(0, MapGridState::Frozen)) << "not yet";
  world.Frames(20);
  std::string frozen;
  for (int32_t i = 0; i < grids.GridCnt(); ++i) {
    if (grids.CheckHasGridState(i, MapGridState::Frozen)) frozen += std::to_string(i) + " ";
  }
  EXPECT_EQ(frozen, "0 1 ") << "locked cells stay as they are";
}

// When a server plays the battle again, its pools give the bullets in the same order, with the same old values.
TEST_F(ShootPoints, GoOnTurningTheWayAnEarlierOneDid) {
  TestWorld world;
  world.Hero();
  elem.m_position.m_moveType = SkillShootPointPosMoveType::FollowActorRotate;
  SkillShootPointRotateParam& rotate = elem.m_position.m_rotateParma;
  rotate.m_isRotateBacktrackLoop = 1;
  rotate.m_rotateBackCondition = 90;
  const ShootPointBullet* first = Shoot(world);
  // At half a turn a second, the pace of the circling case in Move, 20 frames make 120 degrees,
  // past the 90 where it turns round.
  world.Frames(20);  // it has turned back once
  world.Context().bulletMgr->ClearBullet();
  // With the loop off, the second bullet has no cause of its own to turn back, so a turn to the
  // right must come from the direction the first one left behind.
  rotate.m_isRotateBacktrackLoop = 0;
  const ShootPointBullet* second = Shoot(world);
  ASSERT_EQ(first, second);
  world.Frames(15);
  EXPECT_GT(second->transform.Forward().x, FP::Zero) << "a new one turns to the left";
}

TEST_F(ShootPoints, OutliveTheirCaster) {
  for (bool counts : {false, true}) {
    TestWorld world;
    ActorEntity& monster = world.Monster({.Atk = 100, .Hp = 10, .HitRatio = 1});
    ActorEntity& hero = world.Hero({.Hp = 100});
    elem.m_impactData.m_damageWhenCasterDeath = counts;
    elem.m_position.m_type = SkillElemPositionType::FromTarget;
    const CreateBulletBaseParam base = BulletMgr::CreateBaseParam(monster, 7, attr, nullptr);
    world.Context().bulletMgr->CreateShootPointBullet(
        base, {.elemData = &elem, .bindEntity = hero, .isBindActor = true});
    // This takes all 10 health of the monster before a frame has passed since the shot, so what
    // the hero loses, he loses after the caster's death.
    world.Hit(hero, monster, {.damage = 10});
    world.Seconds(1);
    EXPECT_EQ(hero.Data->Hp() < 100, counts);
    SkillRepeatMgr& repeats = monster.Caster->RepeatMgr();
    EXPECT_TRUE(monster.IsDestroyed());
    EXPECT_FALSE(repeats.IsDestroyed()) << "its last bullet still hits";
    // 1 + 3 = 4 seconds outlast the bullet's life of 3, and with no bullet left the manager is
    // destroyed too.
    world.Seconds(3);
    EXPECT_TRUE(repeats.IsDestroyed());
    EXPECT_FALSE(
        world.Context().bulletMgr->CreateShootPointBullet(base, {.elemData = &elem, .isBindActor = true}));
  }
}

}  // namespace
}  // namespace BattleCore
