// The patterns of bullet elements, and who or what they start from.
#include <gtest/gtest.h>

#include "battle/actor/actor_data.h"
#include "battle/bullet/bullet_mgr.h"
#include "battle/display/bullet.h"
#include "battle/num/battle_layer.h"
#include "battle/skill/skill_caster.h"
#include "battle/testing/test_world.h"

namespace BattleCore {
namespace {

using Group = SkillBulletGroup;
using GroupType = SkillBulletFireGroupType;
using Dir = SkillFixedBulletDir;

int32_t Rounded(FP value) { return FP::Round(value).AsInt(); }

// Each bullet as "x,z heading": where it is, in tenths from the hero, and how far it looks to the right.
std::string Bullets(TestWorld& world) {
  std::string text;
  for (const Bullet* bullet : world.Context().bulletMgr->GetBullets()) {
    // Measured from where the hero stands now, not from where the bullet began. A bullet at (2, 0,
    // 2) with the hero at the origin gives 20,20.
    const TSVector pos = (bullet->transform.Position() - world.Hero().Position()) * 10;
    // A bullet that looks along z gives 0, one along x gives 90 and one along negative x gives
    // -90.
    const int32_t heading = Rounded(90 - TSQuaternionUtil::DirToYAxisDegree(bullet->transform.Forward()));
    text += Format("{0},{1} {2}; ", Rounded(pos.x), Rounded(pos.z), heading);
  }
  return text;
}

// They stay where they begin.
SkillElemBullet Still() {
  SkillElemBullet elem;
  elem.m_bulletData.m_flyBulletMoveMode.m_flyBulletMoveType = FlyBulletMoveType::FixedPos;
  return elem;
}

// Each hit takes a tenth of the attack. An active skill runs for five seconds, others until their actor dies.
uint32_t SkillOf(TestWorld& world, SkillElemBullet elem, SkillType type = SkillType::ATTACH_SKILL) {
  SkillDispData elements;
  elem.m_triggleStop.m_eventType = SkillTriggleEvent::TimeEvent;
  elem.m_triggleStop.m_eventTime = 5;
  elements.m_allElemBullet.push_back(elem);
  SkillBaseConfg skill;
  skill.SkillType = type;
  // The elements hold no rule that selects an enemy, so a cast without a given target finds none.
  // PlayAttachSkill would refuse it if this were 0.
  skill.NoTargetCaster = 1;
  skill.AttrDamageData[0].AttrType = 1;
  skill.AttrDamageData[0].Param1 = FP::EN1;
  return world.Skill(elements, skill);
}

TEST(SkillBullets, FlyInPatterns) {
  struct Case {
    const char* name;
    GroupType type;
    void (*change)(SkillBulletData&, Group&);
    const char *first, *atLast;  // with the first shot, and with all of them
    uint64_t draws = 0;
  };
  // The ring splits 360 degrees by m_NoneNum: four bullets stand 90 apart, and 270 reads -90.
  // Three bullets without a gap begin 0.2 apart, which reads 0, 2 and 4.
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
         d.m_seqTimeBulletNum = 2;
         // An even fan isn't centred as the fan of three is: two bullets at 15 degrees give 0 and
         // 15, not -7.5 and 7.5. The second fan repeats the same headings later.
         g.m_autoDegreeCount = 2;
         g.m_autoDegreeDelta = 15;
       },
       "0,0 0; 0,0 15; ", "0,0 0; 0,0 15; 0,0 0; 0,0 15; "},
      {"a scattered one", GroupType::DirAuto,
       [](auto&, Group& g) {
         g.m_degreeRandomDeltaMin = 10;
         // The range runs from 10 to 10.2, so whichever value is drawn rounds to 10. The text
         // stays fixed while the draw itself is still counted.
         g.m_degreeRandomDeltaMax = 10 + FP::EN1 * 2;
       },
       "0,0 10; ", "0,0 10; ", 1},
      {"three behind each other", GroupType::DirAuto,
       [](SkillBulletData& d, Group& g) {
         // Three bullets at a distance of 1 lie around the start along the line of fire: 1 ahead,
         // 0 and 1 behind, read as 10, 0 and -10.
         d.m_parallelBulletDist = 1;
         g.m_autoParallelBulletCount = 3;
       },
       "0,10 0; 0,0 0; 0,-10 0; ", "0,10 0; 0,0 0; 0,-10 0; "},
      {"fixed directions", GroupType::DirFixed,
       [](auto&, Group& g) {
         g.m_fixedDir = {Dir::DirLeftRight, Dir::DirForwardMinus45};
       },
       "0,0 -90; 0,0 90; 0,0 -45; ", "0,0 -90; 0,0 90; 0,0 -45; "},
      {"fixed directions, one after the other", GroupType::DirFixed,
       [](SkillBulletData& d, Group& g) {
         // The list of directions sets the number of shots here: three follow each other although
         // this is 2.
         d.m_seqTimeBulletNum = 2;
         g.m_fixedDir = {Dir::DirForward, Dir::DirForward45, Dir::DirBackward};
       },
       "0,0 0; ", "0,0 0; 0,0 45; 0,0 180; "},
      {"a row", GroupType::DirNone,
       [](auto&, Group& g) {
         g.m_NoneNum = 3;
         // With a gap of 1 the three stand at x -1, 0 and 1; the offset of 1 puts them all one
         // step ahead, at z 10 in the text.
         g.m_internalDis = g.m_fireOffset = 1;
       },
       "-10,10 0; 0,10 0; 10,10 0; ", "-10,10 0; 0,10 0; 10,10 0; "},
      {"a ring", GroupType::DirAuto360, [](auto&, Group& g) { g.m_NoneNum = 4; },
       "0,0 0; 0,0 90; 0,0 180; 0,0 -90; ", "0,0 0; 0,0 90; 0,0 180; 0,0 -90; "},
      {"without a gap", GroupType::withoutOverlap, [](auto&, Group& g) { g.m_NoneNum = 3; },
       "0,0 0; 2,0 0; 4,0 0; ", "0,0 0; 2,0 0; 4,0 0; "},
      {"to the side and back", GroupType::ToleftOrToRight,
       [](SkillBulletData& d, Group& g) {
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
    // SkillOf copies the element, so the case must have changed it before this call.
    const uint32_t skill = SkillOf(world, elem);
    world.Draws();
    // An attached skill starts its handles within this call, through DoPlaySkill, so the first
    // shot is there before any time passes.
    hero.Caster->PlaySkill(skill);
    EXPECT_EQ(Bullets(world), each.first);
    world.Seconds(2);
    EXPECT_EQ(Bullets(world), each.atLast);
    EXPECT_EQ(world.Draws(), each.draws);
  }
}

// The target stands two steps to the right and two ahead.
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
  // The target at (2, 0, 2) reads 20,20 and lies at 45 degrees from the hero. An empty text means
  // that no bullet is fired at all, as when a target is needed and there is none.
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
    // The monster is built only in the branch taken, so a case without a target has no enemy in
    // its world either.
    hero.Caster->PlaySkill(skill, each.hasTarget ? &world.Monster({.Hp = 100}, {2, 0, 2}) : nullptr);
    EXPECT_EQ(Bullets(world), each.bullets);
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
  // Zero sets no limit: the hits go on once a second, as the interval below says, until the
  // element stops.
  elem.m_bulletTestParam.m_shootFireCount.m_fireCount = 0;
  elem.m_bulletTestParam.m_shootFireCount.m_fireInterval = 1;
  elem.m_bulletTestParam.m_shootFireCount.m_minTargetImpactDurTime = 0;
  hero.Caster->PlaySkill(SkillOf(world, elem, SkillType::ACTIVE_SKILL), target);
  world.Seconds(3);
  // Each hit takes a tenth of the attack of 100. Three seconds bring three hits, 100 - 30 = 70,
  // while the monster 3 to the side is off the line.
  EXPECT_EQ(between.Data->Hp(), 70);
  EXPECT_EQ(aside.Data->Hp(), 100);
  // The line now runs along z 4, from (5, 0, 4) to the target, and leaves out the monster at z 2.
  // That one stays at 70, while the target takes its fourth hit and falls to 60.
  hero.transform.SetPosition({5, 0, 4});
  world.Seconds(1);
  EXPECT_EQ(between.Data->Hp(), 70);
  EXPECT_EQ(target.Data->Hp(), 60);
  // Makes six seconds in all, past the five at which SkillOf stops the element, and the ray goes
  // with it.
  world.Seconds(2);
  EXPECT_TRUE(world.Context().bulletMgr->GetBullets().Empty());
}

// What a shot, a kill, a wall or another bullet fires. Two monsters stand ahead, one to the right (0) and one to
// the left (1).
TEST(SkillRepeatBullets, AnswerEvents) {
  using Place = SkillElemPositionType;
  using FireDir = SkillBulletFireDir;
  using Event = SkillRepeatTriggleEvent;
  struct Situation {
    TestWorld& world;
    SkillRepeatMgr& mgr;
    uint32_t skill;
    ActorEntity* monsters[2];
  };
  using Happens = void (*)(Situation&);
  const Happens hitsFirst = [](Situation& s) {
    SkillTriggleShootData shoot;
    // Equals the m_shootId that the repeat element is given below, so the event counts as one of
    // the shot it waits for.
    shoot.m_shootId = 1;
    shoot.m_listTarget.Add({.m_target = s.monsters[0]});
    s.mgr.TriggerShootEvent(s.skill, shoot, true);
  };
  const Happens hitsBoth = [](Situation& s) {
    SkillTriggleShootData shoot;
    shoot.m_shootId = 1;
    // From (2, 0, 0) the first monster is straight ahead, at 0 degrees; the second lies 4 to the
    // left and 2 ahead, which is -63.
    shoot.m_trigleRuleEventPos = {2, 0, 0};
    // Both shots come in flying left, which is the heading of -90 that the bullets from a target
    // take over.
    for (ActorEntity* monster : s.monsters)
      shoot.m_listTarget.Add({.m_inDir = TSVector::left, .m_target = monster});
    s.mgr.TriggerShootEvent(s.skill, shoot, true);
  };
  const Happens kills = [](Situation& s) { s.mgr.TriggerKillTargetEvent(s.skill, 1, s.monsters[0], 0, 0); };
  const Happens triggersItself = [](Situation& s) { s.mgr.TriggerSelfEvent(s.skill, 0); };
  const Happens hitsWall = [](Situation& s) {
    // The shot flies along (-1, 0, 1) and meets a wall at (-3, 0, 1) that faces right. Thrown
    // back, it flies along (1, 0, 1), hence 45; an offset of 1 along the normal moves the start
    // from x -3 to -2.
    s.mgr.TriggerHitSceneEvent(s.skill, 1, {-1, 0, 1}, {-3, 0, 1}, TSVector::right, BattleLayer::WalkerLayer,
                               nullptr);
  };
  const Happens moves = [](Situation& s) {
    s.world.Hero().TranslatePos = {0, 0, 3};
    s.mgr.TriggerTranslateStartEvent(s.skill, 0);
  };
  struct Case {
    const char* name;
    Event event;
    Happens happens;
    void (*change)(SkillBulletData&, SkillBulletPosition&);
    const char* bullets;
    uint64_t draws = 0;
  };
  const Case cases[] = {
      {"a hit, once, ahead", Event::ShootEvent, hitsBoth, [](auto&, auto&) {}, "0,0 0; "},
      {"a hit, at each target", Event::ShootEvent, hitsBoth,
       [](auto&, auto& p) { p.m_fireDir = FireDir::FireToTarget; }, "0,0 45; 0,0 -45; "},
      {"a hit, from each target, on the way the shot came", Event::ShootEvent, hitsBoth,
       [](auto&, auto& p) { p.m_type = Place::FromTarget; }, "20,20 -90; -20,20 -90; "},
      {"a hit, from each target to the other", Event::ShootEvent, hitsBoth,
       [](auto&, auto& p) {
         p.m_type = Place::FromTarget;
         p.m_fireDir = FireDir::FireAsNearEnemy;
       },
       "20,20 -90; -20,20 90; "},
      {"a hit, from the place of a rule", Event::ShootEvent, hitsBoth,
       [](auto&, auto& p) { p.m_type = Place::FromTriggerRuleEventPos; }, "20,0 0; 20,0 -63; "},
      {"a hit, from the place of a rule, where the target stands", Event::ShootEvent, hitsBoth,
       [](auto&, auto& p) {
         p.m_type = Place::FromTriggerRuleEventPos;
         // Moves the start onto the first monster, which leaves no direction towards it. The mark
         // ? therefore leaves the first bullet open; the second flies from (2, 0, 2) to (-2, 0,
         // 2), at -90.
         p.m_posOffset.z = 2;
       },
       "?20,20 -90; ", 2},
      {"a hit, at one target after the other", Event::ShootEvent, hitsFirst,
       [](auto& d, auto& p) {
         p.m_fireDir = FireDir::FireToTarget;
         d.m_seqTimeBulletNum = 2;
         // The event names the first monster only, so the second shot at -45 shows that a new
         // target was searched, at the cost of one draw.
         d.m_reSearchTarget = 1;
       },
       "0,0 45; 0,0 -45; ", 1},
      {"a hit, below each target, apart from the last bullet", Event::ShootEvent, hitsBoth,
       [](auto&, auto& p) {
         p.m_fireDir = FireDir::FireToTarget;
         p.m_fixXByEnemyPos = 1;
         p.m_fixXLastBulletDis = 5;
       },
       "20,0 0; -18,0 0; "},
      {"a kill, from the victim", Event::KillTarget, kills, [](auto&, auto&) {}, "20,20 0; "},
      {"an event of its own, never to the side", Event::TriggerSelf, triggersItself,
       [](auto&, auto& p) { p.m_fireDir = FireDir::Horizontal; }, "0,0 0; "},
      {"a movement, at its end", Event::TranslateStartEvent, moves, [](auto&, auto&) {}, "0,30 0; "},
      {"a wall, from there", Event::HitSceneEvent, hitsWall,
       [](auto&, auto& p) {
         p.m_type = Place::FromHitPoint;
         p.m_posOffsetNormal = 1;
       },
       "-20,10 90; "},
      {"a wall, thrown back", Event::HitSceneEvent, hitsWall,
       [](auto&, auto& p) {
         p.m_type = Place::FromHitPoint;
         p.m_fireDir = FireDir::FireAsReflect;
       },
       "-30,10 45; "},
      {"a wall, from the caster", Event::HitSceneEvent, hitsWall,
       [](auto&, auto& p) { p.m_fireDir = FireDir::FireFromCasterToPoint; }, "0,0 -71; "},
  };
  for (const Case& each : cases) {
    SCOPED_TRACE(each.name);
    TestWorld world;
    ActorEntity& hero = world.Hero();
    SkillElemBullet elem = Still();
    elem.m_layerMask.m_maskActor = 0;
    elem.m_triggerType = SkillElemTriggerType::TriggerTypeRepeat;
    elem.m_triggleRepeat.m_eventType = each.event;
    elem.m_triggleRepeat.m_shootId = 1;
    each.change(elem.m_bulletData, elem.m_bulletData.m_position);
    const uint32_t skill = SkillOf(world, elem);
    // DoPlaySkill registers the repeat element here, so the cast must come before the event that
    // is to fire it. The monsters join only afterwards.
    hero.Caster->PlaySkill(skill);
    Situation situation{world,
                        hero.Caster->RepeatMgr(),
                        skill,
                        {&world.Monster({.Hp = 100}, {2, 0, 2}), &world.Monster({.Hp = 100}, {-2, 0, 2})}};
    world.Draws();
    each.happens(situation);
    world.Seconds(1);
    const std::string bullets = Bullets(world);
    // A leading ? compares the end of the text only, for a case whose first bullet can't be
    // foretold.
    if (each.bullets[0] == '?') {
      EXPECT_TRUE(bullets.ends_with(each.bullets + 1)) << bullets;
    } else {
      EXPECT_EQ(bullets, each.bullets);
    }
    EXPECT_EQ(world.Draws(), each.draws);
    EXPECT_EQ(world.Reported(), "");
  }
}

}  // namespace
}  // namespace BattleCore
