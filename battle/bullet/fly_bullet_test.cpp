/*
 * Shoots bullets from a hero in a small battle world, lets the world run, and checks the damage,
 * the bullets' places or the events that come of it. The larger tests are tables: each case
 * restores the fixture's elem from a plain copy, changes it, and builds a new world, so nothing
 * carries over from one case to the next. Shoot hands out a pointer to that shared elem, and so
 * the tests finish their settings before they shoot. The hero has to be in the world by then too.
 */
#include "battle/bullet/fly_bullet.h"

#include <gtest/gtest.h>

#include "battle/actor/actor_data.h"
#include "battle/actor/monster_entity.h"
#include "battle/bullet/bullet_mgr.h"
#include "battle/bullet/skill_shoot_point_num_limit.h"
#include "battle/display/bullet.h"
#include "battle/player/battle_player.h"
#include "battle/skill/skill_caster.h"
#include "battle/testing/test_world.h"

namespace BattleCore {
namespace {

using Elem = SkillElemBullet;
using Data = SkillBulletData;

// The hero shoots up the field, at six meters a second. Each hit does a tenth of his attack as damage.
struct FlyBullets : testing::Test {
  FlyBullets() {
    attr[0].AttrType = 1;
    // With an attack of 100 a hit takes 10 Hp, so the tests can read the number of hits as lost Hp
    // divided by 10.
    attr[0].Param1 = FP::EN1;
    elem.m_impactData.m_ImpactType = SkillImpactType::HIT_NO_IMPACT;
    elem.m_bulletData.m_initMoveSpeed = 6;
  }
  // The main player entity is dereferenced unchecked, so world.Hero() must come first. Whatever
  // elemData the caller passes is replaced by the fixture's elem.
  FlyBullet* Shoot(TestWorld& world, CreatFlyBulletParam param = {}) {
    PlayerEntity& hero = *world.Player().MainPlayerEntity();
    param.elemData = &elem;
    return world.Context().bulletMgr->CreateFlyBullet(BulletMgr::CreateBaseParam(hero, skill, attr, nullptr),
                                                      param);
  }

  uint32_t skill = 7;
  SkillDamageAttr attr;
  Elem elem;
};

// Three monsters stand in a row, and a fourth one beside them.
TEST_F(FlyBullets, HitWhoIsInTheirWay) {
  struct Case {
    const char* name;
    void (*change)(Elem&, Data&);
    // Expected hits for each monster, in the order in which they are created below: at z = 2, 3
    // and 5 in the row, then the one at x = 2, z = 3.
    std::vector<int32_t> hits;
  };
  using HitType = SkillBulletHitActorType;
  const Case cases[] = {
      {"the first one", [](Elem&, Data&) {}, {1, 0, 0, 0}},
      {"and go through him",
       [](Elem&, Data& d) {
         d.m_hitActorType = HitType::HitThrough;
         // One monster is passed and the second one ends the flight, which makes two hits.
         d.m_hitThroughCount = 1;
       },
       {1, 1, 0, 0}},
      {"and go through all, but only so far",
       [](Elem&, Data& d) {
         d.m_hitActorType = HitType::HitThrough;
         // A count of -1 sets no limit, so the range alone ends the flight: 3 meters reach the
         // monsters at 2 and 3, but not the one at 5.
         d.m_hitThroughCount = -1;
         d.m_shootRange = 3;
       },
       {1, 1, 0, 0}},
      {"and jump to the next ones, the nearest first",
       [](Elem&, Data& d) {
         d.m_hitActorType = HitType::HitReflect;
         // Two jumps after the first hit make three hits. The last two monsters are both 2 meters
         // from the second, and the one in the row is expected to be taken.
         d.m_reflectEnemyCount = 2;
       },
       {1, 1, 1, 0}},
      {"and jump, to each only once",
       [](Elem&, Data& d) {
         d.m_hitActorType = HitType::HitReflect;
         // Nine jumps are more than four monsters can use up, so it is the limit of 1 that keeps
         // each at a single hit.
         d.m_reflectEnemyCount = 9;
         d.m_reflectCntLimit = 1;
       },
       {1, 1, 1, 1}},
      {"and bounce off him",
       [](Elem&, Data& d) {
         d.m_hitActorType = HitType::HitRebound;
         // Five rebounds are allowed, but the bullet leaves the row after its first hit and meets
         // nobody else.
         d.m_randomReboundCount = 5;
       },
       {1, 0, 0, 0}},
      {"on the way back too",
       [](Elem&, Data& d) {
         d.m_flyBack = 1;
         d.m_hitActorType = HitType::HitThrough;
         d.m_hitThroughCount = 9;
         // The bullet turns at the second monster, 3 meters away, which is hit once. The first, at
         // 2 meters, is passed on the way out and again on the way back.
         d.m_shootRange = 3;
       },
       {2, 1, 0, 0}},
      {"with a larger body",
       [](Elem& e, Data& d) {
         d.m_hitActorType = HitType::HitThrough;
         d.m_hitThroughCount = -1;
         e.m_bulletTestParam.m_type = SkillBulletTestType::SphereRay;
         // A radius of 2 just reaches the monster that stands 2 meters beside the row.
         e.m_bulletTestParam.m_radius = 2;
       },
       {1, 1, 1, 1}},
      {"nobody", [](Elem& e, Data&) { e.m_layerMask.m_maskActor = 0; }, {0, 0, 0, 0}},
      {"nobody by themselves", [](Elem& e, Data&) { e.m_bulletTestParam.m_hasBulletDamage = 0; }, {0, 0, 0, 0}},
      {"with the shape that they carry",
       [](Elem& e, Data&) {
         e.m_bulletTestParam.m_hasBulletDamage = 0;
         e.m_bulletTestParam.m_hasShootPoint = 1;
         e.m_bulletTestParam.m_shootTestParam.m_range.m_radiusOut = 2;
         e.m_bulletTestParam.m_shootFireCount.m_fireCount = 0;
         // Nine seconds between hits on the same target outlast the four seconds of the test, so
         // each monster is hit only once although the shape stays over it for a while.
         e.m_bulletTestParam.m_shootFireCount.m_minTargetImpactDurTime = 9;
       },
       {1, 1, 1, 1}},
      {"after a while", [](Elem&, Data& d) { d.m_delayMove = FP::Half; }, {1, 0, 0, 0}},
      {"not in time", [](Elem&, Data& d) { d.m_shootFlyTime = FP::EN1; }, {0, 0, 0, 0}},
  };
  const Elem plain = elem;
  for (const Case& each : cases) {
    SCOPED_TRACE(each.name);
    elem = plain;
    each.change(elem, elem.m_bulletData);
    TestWorld world;
    world.Hero({.Atk = 100, .Hp = 100, .HitRatio = 1});
    const ActorEntity* monsters[] = {
        &world.Monster({.Hp = 100}, {0, 0, 2}), &world.Monster({.Hp = 100}, {0, 0, 3}),
        &world.Monster({.Hp = 100}, {0, 0, 5}), &world.Monster({.Hp = 100}, {2, 0, 3})};
    ASSERT_TRUE(Shoot(world));
    // Enough time for the cases with a delay or a way back. The bullet that may fly for only 0.1
    // seconds gets 0.6 meters far, short of the first monster at 2.
    world.Seconds(4);
    std::vector<int32_t> hits;
    for (const ActorEntity* monster : monsters) hits.push_back((100 - monster->Data->Hp()) / 10);
    EXPECT_EQ(hits, each.hits);
  }
}

TEST_F(FlyBullets, Fly) {
  using Move = FlyBulletMoveType;
  struct Case {
    const char* name;
    Move move;
    void (*change)(Elem&, Data&, SkillFlyBulletMoveMode&);
    TSVector afterHalfASecond, afterASecond;  // as seen from the hero
    // Random numbers that the shot and its flight may draw. A change here would shift the numbers
    // that later draws get.
    uint64_t draws = 0;
  };
  // Most places follow from 6 meters a second. An acceleration of 8 adds 8 * t * t / 2: 3 + 1 = 4
  // after half a second, and 6 + 4 = 10 after a second. The gravity of 3 takes away in the same
  // manner, 6 - 1.5 = 4.5.
  const Case cases[] = {
      {"straight", Move::MoveDirect, [](auto&, auto&, auto&) {}, {0, 0, 3}, {0, 0, 6}},
      {"faster and faster",
       Move::MoveDirect,
       [](auto&, auto& d, auto&) { d.m_acceSpeed = 8; },
       {0, 0, 4},
       {0, 0, 10}},
      {"later", Move::MoveDirect, [](auto&, auto& d, auto&) { d.m_delayMove = FP::Half; }, {0, 0, 0}, {0, 0, 3}},
      {"back home",
       Move::MoveDirect,
       [](auto&, auto& d, auto&) {
         d.m_flyBack = 1;
         // The bullet turns after half a second and would be home after a whole one. The expected
         // 0.2 is a place just before that.
         d.m_shootRange = 3;
       },
       {0, 0, 3},
       {0, 0, FP::EN1 * 2}},
      {"up to a place, in a given time",
       Move::MoveDirect,
       [](auto&, auto& d, auto&) {
         d.m_shootRange = 4;
         // The given time replaces the speed: 4 meters in 2 seconds are 2 meters a second.
         d.m_bulletParabola.m_flyTime = 2;
       },
       {0, 0, 1},
       {0, 0, 2}},
      {"and rest at the end",
       Move::MoveDirect,
       [](auto&, auto& d, auto&) {
         d.m_shootRange = 2;
         // The range is used up after a third of a second. The stop time keeps the bullet in the
         // world, so that both checks can still read its place.
         d.m_stopDurTime = 5;
       },
       {0, 0, 2},
       {0, 0, 2}},
      {"to the left with nobody to aim at",
       Move::MoveDirect,
       [](auto&, auto& d, auto&) { d.m_noLockTargetDegreeSpeed = -180; },
       {-2, 0, 2},
       {-4, 0, 0}},
      {"in a curve",
       Move::MoveBezier,
       [](auto&, auto&, SkillFlyBulletMoveMode& m) {
         // With 1.1 seconds the curve is not yet over at the second check. After half a second t
         // is 0.5 / 1.1 = 0.45, and a curve from (0, 0) by way of (2, 0) to (2, 4) gives x = 4t(1
         // - t) + 2t * t = 1.4 and z = 4t * t = 0.8.
         m.m_runTime = 1 + FP::EN1;
         m.m_firstX = m.m_secondX = 2;
         m.m_secondY = 4;
       },
       {FP::EN1 * 14, 0, FP::EN1 * 8},
       {2, 0, FP::EN1 * 33}},
      {"in a curve by chance",
       Move::MoveBezier,
       [](auto&, auto&, SkillFlyBulletMoveMode& m) {
         m.m_runTime = 2;
         m.m_bezierGetPosType = MoveBezierGetPosType::RangeOfRandom;
         // One draw for x and one for y. The range of a hundredth keeps the place predictable in
         // spite of them.
         m.m_secondXRange = m.m_secondYRange = {0, FP::EN2};
       },
       {0, 0, 0},
       {0, 0, 0},
       2},
      {"down",
       Move::Parabola,
       [](auto&, auto&, SkillFlyBulletMoveMode& m) { m.m_gravity = 3; },
       {0, 0, FP::EN1 * 26},
       {0, 0, FP::EN1 * 45}},
      {"around",
       Move::AroundFly,
       [](auto&, auto&, SkillFlyBulletMoveMode& m) {
         m.m_AroundInitDis = 2;
         // The expected places lie on a circle of 2 meters around the hero, 45 degrees from
         // straight ahead after half a second and 90 after a second.
         m.m_fixDir = 90;
         m.m_followCaster = 1;
       },
       {FP::EN1 * 14, 0, FP::EN1 * 14},
       {2, 0, 0}},
      {"around, away from there",
       Move::AroundFly,
       [](auto&, auto&, SkillFlyBulletMoveMode& m) {
         m.m_AroundInitDis = 2;
         // The bullet starts 2 meters away and gains 2 meters a second: 2 + 1 = 3, then 2 + 2 = 4.
         m.m_awayInitSpeed = 2;
       },
       {0, 0, 3},
       {0, 0, 4}},
      {"not at all", Move::FixedPos, [](auto&, auto&, auto&) {}, {0, 0, 0}, {0, 0, 0}},
      {"here and there",
       Move::MoveRandomChangeDir,
       [](auto&, auto&, SkillFlyBulletMoveMode& m) {
         m.m_selectMinTime = FP::EN1 * 6;
         m.m_selectMaxTime = FP::EN1 * 7;
         // A turn of one degree moves the bullet about 0.1 meters aside over 6 meters, which the
         // tolerance below allows.
         m.m_minDegree = -1;
       },
       {0, 0, 3},
       {0, 0, 6},
       3},
  };
  const Elem plain = elem;
  for (const Case& each : cases) {
    SCOPED_TRACE(each.name);
    elem = plain;
    elem.m_bulletData.m_flyBulletMoveMode.m_flyBulletMoveType = each.move;
    each.change(elem, elem.m_bulletData, elem.m_bulletData.m_flyBulletMoveMode);
    TestWorld world;
    const TSVector start = world.Hero().Position();
    // Called for its effect: the draws made while the world was set up are not to be counted.
    world.Draws();
    // The bullet is held by reference and read after a full second, so no case may let it end
    // earlier.
    const FlyBullet& bullet = *Shoot(world);
    for (TSVector expected : {each.afterHalfASecond, each.afterASecond}) {
      // Fifteen frames are half a second.
      world.Frames(15);
      const TSVector place = bullet.transform.Position() - start;
      // The tolerance of 0.3 meters covers rounded table values. A half circle of 6 meters has a
      // radius of 6 / pi = 1.91, where the table says 2.
      EXPECT_LT(TSVector::Distance(place, expected), 3 * FP::EN1) << place.ToString();
    }
    EXPECT_EQ(world.Draws(), each.draws);
    EXPECT_EQ(world.Reported(), "");
  }
}

void Home(Data& data) {
  data.m_lockTarget = 1;
  // At 30 frames a second this allows 120 degrees a frame, more than the bullet needs to face
  // either monster.
  data.m_lockTargetDegreeSpeed = 3600;
}

// One monster stands to the left and one to the right. The left one is the target.
TEST_F(FlyBullets, AimAtTargets) {
  struct Case {
    const char* name;
    void (*change)(Data&);
    std::vector<int32_t> hits;
    bool isTargetDead = false;
  };
  const Case cases[] = {
      {"or don't", [](Data&) {}, {0, 0}},
      {"they turn", Home, {1, 0}},
      {"who is dead", Home, {0, 0}, true},
      {"who is dead, and take another one",
       [](Data& d) {
         Home(d);
         // Without this flag, as in the case before, a bullet whose target is dead hits nobody.
         d.m_autoCaptureEnemieDie = 1;
       },
       {0, 1},
       true},
      {"and then at the next one",
       [](Data& d) {
         Home(d);
         d.m_changeLockTargetInterval = FP::EN1;
         d.m_arriveChangeLockTarget = 1;
         d.m_hitActorType = SkillBulletHitActorType::HitThrough;
         // The bullet has to survive its first hit to reach the second monster.
         d.m_hitThroughCount = 1;
       },
       {1, 1}},
  };
  const Elem plain = elem;
  for (const Case& each : cases) {
    SCOPED_TRACE(each.name);
    elem = plain;
    each.change(elem.m_bulletData);
    TestWorld world;
    ActorEntity& hero = world.Hero({.Atk = 100, .Hp = 100, .HitRatio = 1});
    ActorEntity& target = world.Monster({.Hp = 100}, {-2, 0, 1});
    const ActorEntity& other = world.Monster({.Hp = 100}, {3, 0, 1});
    // Exactly the target's Hp, so it is dead before the bullet starts.
    if (each.isTargetDead) world.Hit(hero, target, {.damage = 100});
    Shoot(world, {.target = target});
    world.Seconds(2);
    // The Hp that a dead target lost came from the blow above and not from the bullet, so it is
    // counted as 0 hits.
    EXPECT_EQ(std::vector<int32_t>(
                  {each.isTargetDead ? 0 : (100 - target.Data->Hp()) / 10, (100 - other.Data->Hp()) / 10}),
              each.hits);
  }
}

// The bullets fly to the right, where the field ends after 3.8 meters. Hits play a sound of the skill.
TEST_F(FlyBullets, MeetTheWallsAndTheirEnd) {
  struct Case {
    const char* name;
    void (*change)(Data&);
    FP distance;  // after a second; 0: the bullet is gone
    int32_t events;
  };
  // At 6 meters a second the edge is reached after 0.63 seconds. The bullet that turns there flies
  // the other 2.2 meters back and is at 1.6, which the check against 2 accepts with its tolerance
  // of half a meter.
  const Case cases[] = {
      {"gone over the edge", [](Data&) {}, 0, 0},
      {"flies on", [](Data& d) { d.m_dontDestryOverLR = 1; }, 6, 0},
      {"turns, and tells of every other frame", [](Data& d) { d.m_sceneReflectCount = 1; }, 2, 28},
      {"ends there",
       [](Data& d) {
         // The hit on the wall ends the bullet even though it may fly over the edge.
         d.m_bCheckHitScene = 1;
         d.m_dontDestryOverLR = 1;
       },
       0, 1},
      {"tells of its end", [](Data& d) { d.m_destroyTriggerHitScenceEvent = 1; }, 0, 1},
      {"tells of its range",
       [](Data& d) {
         // The range ends 1.8 meters before the edge, so the event cannot come from the wall.
         d.m_shootRange = 2;
         d.m_outRangeAction = SkillBulletOutRangeAction::ActionHitScene;
       },
       0, 1},
      {"tells three times",
       [](Data& d) {
         d.m_dontDestryOverLR = d.m_sendHitScenceEvent = 1;
         d.m_hitScenceEventParam.m_count = 3;
         // Even counted from the edge at 0.63 seconds, three events 0.1 seconds apart fit into the
         // one second.
         d.m_hitScenceEventParam.m_interVal = FP::EN1;
       },
       6, 3},
  };
  const Elem plain = elem;
  for (const Case& each : cases) {
    SCOPED_TRACE(each.name);
    elem = plain;
    each.change(elem.m_bulletData);
    TestWorld world;
    ActorEntity& hero = world.Hero();
    SkillDispData sound;
    sound.m_allElemSound.resize(1);
    sound.m_allElemSound[0].m_triggerType = SkillElemTriggerType::TriggerTypeRepeat;
    sound.m_allElemSound[0].m_triggleRepeat.m_eventType = SkillRepeatTriggleEvent::HitSceneEvent;
    SkillBaseConfg config;
    config.NoTargetCaster = 1;
    // The ID goes into the fixture's member because Shoot passes it on, which ties the bullet to
    // the skill that is played next.
    skill = world.Skill(sound, config);
    hero.Caster->PlaySkill(skill);
    int32_t events = 0;
    hero.Caster->RepeatMgr().VisualInter.OnHitScene = decltype(SkillRepeatVisualInterface::OnHitScene)::Fn(
        &events, [&events](uint32_t, uint32_t, const HitWallTriggerData&) { ++events; });
    const FlyBullet* bullet = Shoot(world, {.initForward = TSVector::right});
    world.Seconds(1);
    const auto& left = world.Context().bulletMgr->GetBullets();
    EXPECT_EQ(left.Count(), each.distance == FP::Zero ? 0 : 1);
    // The bullet is read only while the manager still holds one, since the pointer may otherwise
    // lead to a bullet that is gone.
    if (!left.Empty()) {
      EXPECT_LT(FP::Abs(bullet->transform.Position().x - hero.Position().x - each.distance), FP::Half);
    }
    EXPECT_EQ(events, each.events);
  }
}

// The monsters' path leads from (0, 0) up to (0, 3), and then to the right.
TEST_F(FlyBullets, GoTheWaysOfTheMonsters) {
  using Move = FlyBulletMoveType;
  struct Case {
    const char* name;
    Move move;
    void (*change)(SkillFlyBulletMoveMode&);
    TSVector afterHalfASecond, afterASecond;
  };
  // The way is 3 meters up and 4 to the right. From the end, 3 meters lead to (1, 3); the next 3
  // go 1 left and 2 down, to (0, 1). The offset lengthens the way up to 4, which leaves 2 to the
  // right. After a hit at (0, 1) the bullet goes right at that height: 1 + 2 meters in the first
  // half second.
  const Case cases[] = {
      {"from their head", Move::MovePath, [](auto&) {}, {0, 0, 3}, {3, 0, 3}},
      {"from their end",
       Move::MovePath,
       [](auto& m) { m.m_movePathDir = BulletMovePathDir::Back; },
       {1, 0, 3},
       {0, 0, 1}},
      {"higher to the right",
       Move::MovePath,
       [](auto& m) { m.m_pathBulletHorTimeVerOffset = 1; },
       {0, 0, 3},
       {2, 0, 4}},
      {"from where they hit one", Move::MovePathAfterHitTarget, [](auto&) {}, {2, 0, 1}, {4, 0, 1}},
  };
  // These four keep the bullet alive for both checks: it passes the monster that stands on the
  // path, rests when the path is done, and may go beyond the side edge at 3.8 to the path's end at
  // x = 4.
  elem.m_bulletData.m_hitActorType = SkillBulletHitActorType::HitThrough;
  elem.m_bulletData.m_hitThroughCount = 9;
  elem.m_bulletData.m_stopDurTime = 9;
  elem.m_bulletData.m_dontDestryOverLR = 1;
  const Elem plain = elem;
  for (const Case& each : cases) {
    SCOPED_TRACE(each.name);
    elem = plain;
    elem.m_bulletData.m_flyBulletMoveMode.m_flyBulletMoveType = each.move;
    each.change(elem.m_bulletData.m_flyBulletMoveMode);
    TestWorld world;
    constexpr uint32_t kNew = 2;
    world.Row<MonsterPathConfig>([](auto& row) {
      row.ID = kNew;
      row.PathCnt = 2;
      row.PathList[0].Y = row.PathList[1].Y = 3;
      row.PathList[1].X = 4;
    });
    // The rows refer to each other by the same ID: the map lists the path, the chapter names the
    // map, the level the chapter, and the wave joins level and path.
    world.Row<LevelMapConfig>([](auto& row) { row.MapID = row.PathList[0] = kNew; });
    world.Row<ChapterConfig>([](auto& row) {
      row.ChapterID = row.MapID = kNew;
      row.StageCount = 1;
    });
    world.Row<LevelBaseConfig>([](auto& row) {
      row.LevelID = row.ChapterID = kNew;
      row.Stage = 1;
    });
    world.Row<LevelWaveConfig>([](auto& row) {
      row.LevelID = row.PathID = kNew;
      row.WaveID = 1;
    });
    world.startParam.m_levelID = world.startParam.m_mapID = kNew;
    world.Hero({.Hp = 100});
    // FollowLastHitActor gives up on a monster whose path ID is 0, so the monster is put on the
    // path by hand.
    static_cast<MonsterEntity&>(world.Monster({.Hp = 100}, {0, 0, 1})).CurMovePathID = kNew;
    const FlyBullet& bullet = *Shoot(world);
    for (TSVector expected : {each.afterHalfASecond, each.afterASecond}) {
      world.Frames(15);
      const TSVector place = bullet.transform.Position();
      EXPECT_LT(TSVector::Distance(place, expected), 5 * FP::EN1) << place.ToString();
    }
    EXPECT_EQ(world.Reported(), "");
  }
}

TEST_F(FlyBullets, HitWhereTheyLie) {
  TestWorld world;
  world.Hero({.Atk = 100, .Hp = 100, .HitRatio = 1});
  const ActorEntity& monster = world.Monster({.Hp = 100}, {0, 0, 3});
  elem.m_bulletData.m_flyBulletMoveMode.m_flyBulletMoveType = FlyBulletMoveType::FixedPos;
  elem.m_bulletTestParam.m_hasBulletDamage = 0;
  elem.m_bulletTestParam.m_hasShootPoint = 1;
  elem.m_bulletTestParam.m_shootTestParam.m_range.m_radiusOut = 1;
  // The bullet does not move, so it is placed on the monster, and a single frame is enough for its
  // shape to hit.
  Shoot(world, {.initPos = {0, 0, 3}});
  world.Frames(1);
  EXPECT_EQ(monster.Data->Hp(), 90);
}

TEST_F(FlyBullets, ChangeOnceInAnArea) {
  TestWorld world;
  world.Hero();
  BulletBeHitParam area;
  BulletImapctDatas larger;
  larger.m_bulletImapctData2.m_ImpactType = BulletImpactType::ImpactDamageScale;
  // A ratio of 1 adds the whole size once more, 1 + 1 = 2. The area is sent twice, and a second
  // change would take the scale past the expected 2.
  larger.m_bulletImapctData2.m_ratio = 1;
  SkillShootTestParam box;
  box.m_type = SkillShootTestType::SHOOTTEST_RECT;
  const ActorEntitySideFilter friends(ActorEntitySide::SideAtk, false);
  area.Init(world.Context(), {0, 0, 1}, TSVector::forward, box, friends, 0, larger);
  const FlyBullet& bullet = *Shoot(world);
  for (int32_t i = 0; i < 2; ++i) {
    world.Context().bulletMgr->SendCheckHiBulletEvent(area);
    world.Frames(10);
  }
  EXPECT_EQ(bullet.transform.Scale().x, FP(2));
}

TEST_F(FlyBullets, PassWhereTheyComeFromAndCountTogether) {
  TestWorld world;
  world.Hero({.Atk = 100, .Hp = 100, .HitRatio = 1});
  ActorEntity& origin = world.Monster({.Hp = 100}, {0, 0, 1});
  const ActorEntity& next = world.Monster({.Hp = 100}, {0, 0, 3});
  SkillShootPointNumLimit limit;
  limit.Init(5);
  // Both bullets share one limit. They fly through the origin without harming it, and of their two
  // hits on the next monster only one does damage: 90 Hp are left, not 80.
  for (int32_t i = 0; i < 2; ++i) Shoot(world, {.firstIgnorActor = origin, .m_shardLimit = &limit});
  world.Seconds(1);
  EXPECT_EQ(origin.Data->Hp(), 100);
  EXPECT_EQ(next.Data->Hp(), 90);
}

struct Clears {
  // Runs in the middle of a hit, so the bullet that is just hitting is cleared along with the
  // others while its own update is still going on.
  void OnHit(ActorRef, DamageInfo&, const SkillImpactData&, const SkillImpactSource&) { bullets.ClearBullet(); }
  BulletMgr& bullets;
};

// In play, a hit clears all bullets when the hero dies of it and revives himself.
TEST_F(FlyBullets, MayEndAllByTheirHit) {
  TestWorld world;
  world.Hero({.Atk = 100, .Hp = 100, .HitRatio = 1});
  ActorEntity& monster = world.Monster({.Hp = 100}, {0, 0, 1});
  Clears clears{*world.Context().bulletMgr};
  monster.Event.SkillImpacted.Add<&Clears::OnHit>(&clears);
  // Ending a bullet now sends an event as well, so that this step is also run for bullets cleared
  // during a hit.
  elem.m_bulletData.m_destroyTriggerHitScenceEvent = 1;
  for (int32_t i = 0; i < 3; ++i) Shoot(world);
  world.Seconds(1);
  // The first of the three bullets clears the other two before they can hit, so 10 Hp are lost and
  // not 30.
  EXPECT_EQ(monster.Data->Hp(), 90);
  EXPECT_TRUE(world.Context().bulletMgr->GetBullets().Empty());
  EXPECT_EQ(world.Reported(), "");
}

}  // namespace
}  // namespace BattleCore
