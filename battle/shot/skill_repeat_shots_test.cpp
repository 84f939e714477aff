// Elements that fire when something else happens: a shot, a kill, a wall, a movement.
#include <gtest/gtest.h>

#include "battle/actor/actor_entity_mgr.h"
#include "battle/bullet/bullet_mgr.h"
#include "battle/bullet/shoot_point_bullet.h"
#include "battle/display/act.h"
#include "battle/display/bullet.h"
#include "battle/display/shoot_point.h"
#include "battle/num/battle_layer.h"
#include "battle/skill/skill_caster.h"
#include "battle/testing/test_world.h"

namespace BattleCore {
namespace {

using Place = SkillElemPositionType;
using Event = SkillRepeatTriggleEvent;

// A hero with a skill whose elements wait. Two monsters stand ahead, one to the right and one to the left.
struct Situation {
  // The elements wait for the event, and for shot 1.
  template <class Elem>
  Situation(Event event, Elem elem, List<Elem> SkillDispData::*place) {
    elem.m_triggerType = SkillElemTriggerType::TriggerTypeRepeat;
    elem.m_triggleRepeat.m_eventType = event;
    // The same id that Hits, Kills and HitsWall name when they tell of a shot.
    elem.m_triggleRepeat.m_shootId = 1;
    SkillDispData elements;
    (elements.*place).push_back(elem);
    SkillBaseConfg config;
    config.SkillType = SkillType::ATTACH_SKILL;
    config.NoTargetCaster = 1;
    skill = world.Skill(elements, config);
    world.Hero().Caster->PlaySkill(skill);
    monsters[0] = &world.Monster({.Hp = 100}, {2, 0, 2});
    monsters[1] = &world.Monster({.Hp = 100}, {-2, 0, 2});
    // Read and dropped, so that a later Draws() counts only what the event itself draws, not what
    // the cast and the monsters may have used.
    world.Draws();
  }
  SkillRepeatMgr& Mgr() { return world.Hero().Caster->RepeatMgr(); }

  TestWorld world;
  uint32_t skill = 0;
  // Owned by the world. Index 0 stands on the right at (2, 2), index 1 on the left at (-2, 2).
  ActorEntity* monsters[2];
};

// Builds the record of a shot by hand. Each target gets the direction left, the hit place is (1,
// 1) and the rule's place is (2, 0). As these differ, an expected string shows which one was used:
// -90, 10,10 or 20,0.
void Hits(Situation& s, std::initializer_list<int32_t> monsters) {
  SkillTriggleShootData shoot;
  shoot.m_shootId = 1;
  shoot.m_isFromFlyObjHit = true;
  shoot.m_damageHitPos = {1, 0, 1};
  shoot.m_trigleRuleEventPos = {2, 0, 0};
  for (int32_t i : monsters) shoot.m_listTarget.Add({.m_inDir = TSVector::left, .m_target = s.monsters[i]});
  s.Mgr().TriggerShootEvent(s.skill, shoot, true);
}
void HitsFirst(Situation& s) { Hits(s, {0}); }
void HitsBoth(Situation& s) { Hits(s, {0, 1}); }
// Only tells of a kill. The monster itself stays at its place, which is why bullets are expected
// at 20,20.
void Kills(Situation& s) { s.Mgr().TriggerKillTargetEvent(s.skill, 1, s.monsters[0], 0, 0); }
void TriggersItself(Situation& s) { s.Mgr().TriggerSelfEvent(s.skill, 0); }
// The shot flies along (-1, 1) and meets the wall at (-3, 1), where the normal points right.
void HitsWall(Situation& s) {
  s.Mgr().TriggerHitSceneEvent(s.skill, 1, {-1, 0, 1}, {-3, 0, 1}, TSVector::right, BattleLayer::WalkerLayer,
                               nullptr);
}
void Moves(Situation& s) {
  // Has to be set before the event is told, since the bullet starts there and not at the hero: z =
  // 3 is printed as 0,30.
  s.world.Hero().TranslatePos = {0, 0, 3};
  s.Mgr().TriggerTranslateStartEvent(s.skill, 0);
}

TEST(SkillRepeatBullets, AnswerEvents) {
  using FireDir = SkillBulletFireDir;
  // A leading '?' in `bullets` means that only the end of the list is compared.
  struct Case {
    const char* name;
    Event event;
    void (*happens)(Situation&);
    void (*change)(SkillBulletData&, SkillBulletPosition&);
    const char* bullets;
    uint64_t draws = 0;
  };
  // Each bullet reads as x and z in tenths, then its angle in degrees: 0 is ahead, positive is to
  // the right. Fractions are cut off, so the way from (2, 0) to the left monster at (-2, 2), -63.4
  // degrees, is printed as -63.
  const Case cases[] = {
      {"a hit, once, ahead", Event::ShootEvent, HitsBoth, [](auto&, auto&) {}, "0,0 0; "},
      {"a hit, at each target", Event::ShootEvent, HitsBoth,
       [](auto&, auto& p) { p.m_fireDir = FireDir::FireToTarget; }, "0,0 45; 0,0 -45; "},
      {"a hit, from each target, on the way the shot came", Event::ShootEvent, HitsBoth,
       [](auto&, auto& p) { p.m_type = Place::FromTarget; }, "20,20 -90; -20,20 -90; "},
      {"a hit, from each target to the other", Event::ShootEvent, HitsBoth,
       [](auto&, auto& p) {
         p.m_type = Place::FromTarget;
         p.m_fireDir = FireDir::FireAsNearEnemy;
       },
       "20,20 -90; -20,20 90; "},
      {"a hit, from the place of a rule", Event::ShootEvent, HitsBoth,
       [](auto&, auto& p) { p.m_type = Place::FromTriggerRuleEventPos; }, "20,0 0; 20,0 -63; "},
      {"a hit, from the place of a rule, where the target stands", Event::ShootEvent, HitsBoth,
       [](auto&, auto& p) {
         // The rule's place (2, 0) moved by 2 along z is (2, 2), just where the first target
         // stands, so no direction leads to it. Two draws are expected, and what is printed first
         // stays open. The bullet for the second target goes straight left, -90.
         p.m_type = Place::FromTriggerRuleEventPos;
         p.m_posOffset.z = 2;
       },
       "?20,20 -90; ", 2},
      {"a hit, at one target after the other", Event::ShootEvent, HitsFirst,
       [](auto& d, auto& p) {
         // Only the right monster is hit, yet two bullets are expected: one at it, 45, and after a
         // new search one at the left monster, -45. The row allows one draw for this.
         p.m_fireDir = FireDir::FireToTarget;
         d.m_seqTimeBulletNum = 2;
         d.m_reSearchTarget = 1;
       },
       "0,0 45; 0,0 -45; ", 1},
      {"a hit, below each target, apart from the last bullet", Event::ShootEvent, HitsBoth,
       [](auto&, auto& p) {
         p.m_fireDir = FireDir::FireToTarget;
         p.m_fixXByEnemyPos = 1;
         p.m_fixXLastBulletDis = 5;
       },
       "20,0 0; -18,0 0; "},
      {"a kill, from the victim", Event::KillTarget, Kills, [](auto&, auto&) {}, "20,20 0; "},
      {"an event of its own, never to the side", Event::TriggerSelf, TriggersItself,
       [](auto&, auto& p) { p.m_fireDir = FireDir::Horizontal; }, "0,0 0; "},
      {"a movement, at its end", Event::TranslateStartEvent, Moves, [](auto&, auto&) {}, "0,30 0; "},
      {"a wall, from there", Event::HitSceneEvent, HitsWall,
       [](auto&, auto& p) {
         p.m_type = Place::FromHitPoint;
         p.m_posOffsetNormal = 1;
       },
       "-20,10 90; "},
      {"a wall, thrown back", Event::HitSceneEvent, HitsWall,
       [](auto&, auto& p) {
         // The flight along (-1, 1), which is -45 degrees, is mirrored at the normal to (1, 1),
         // which is 45.
         p.m_type = Place::FromHitPoint;
         p.m_fireDir = FireDir::FireAsReflect;
       },
       "-30,10 45; "},
      {"a wall, from the caster", Event::HitSceneEvent, HitsWall,
       [](auto&, auto& p) { p.m_fireDir = FireDir::FireFromCasterToPoint; }, "0,0 -71; "},
  };
  for (const Case& each : cases) {
    SCOPED_TRACE(each.name);
    SkillElemBullet elem;
    // The bullets are looked at a second after the event, so they have to stay where they started
    // and must not be used up by the monsters on whose places some of them start.
    elem.m_bulletData.m_flyBulletMoveMode.m_flyBulletMoveType = FlyBulletMoveType::FixedPos;
    elem.m_layerMask.m_maskActor = 0;
    each.change(elem.m_bulletData, elem.m_bulletData.m_position);
    Situation situation(each.event, elem, &SkillDispData::m_allElemBullet);
    each.happens(situation);
    situation.world.Seconds(1);
    const std::string bullets = situation.world.Bullets();
    if (each.bullets[0] == '?') {
      EXPECT_TRUE(bullets.ends_with(each.bullets + 1)) << bullets;
    } else {
      EXPECT_EQ(bullets, each.bullets);
    }
    EXPECT_EQ(situation.world.Draws(), each.draws);
    EXPECT_EQ(situation.world.Reported(), "");
  }
}

TEST(SkillRepeatShootPoints, AnswerEvents) {
  struct Case {
    const char* name;
    Event event;
    void (*happens)(Situation&);
    Place place;
    void (*change)(SkillShootPointPosition&);
    const char *bullets, *reported = "";
  };
  const Case cases[] = {
      {"a hit, on each target", Event::ShootEvent, HitsBoth, Place::FromTarget, [](auto&) {},
       "20,20 0; -20,20 0; "},
      {"a hit, on the caster", Event::ShootEvent, HitsBoth, Place::FromCaster, [](auto&) {}, "0,0 0; 0,0 0; "},
      {"a hit, two to each target", Event::ShootEvent, HitsBoth, Place::FromCaster,
       [](auto& p) {
         // Two points for each target, the second turned by the delta of 90: 42 and 132 for the
         // right one, -42 and 48 for the left one.
         p.m_openShootPointGroup = 1;
         p.m_shootPointGroup.m_autoDegreeCount = 2;
         p.m_shootPointGroup.m_autoDegreeDelta = 90;
         p.InitFollowTragetType = SkillShootPointInitForwardType::ForwardTarget;
       },
       "0,0 42; 0,0 132; 0,0 -42; 0,0 48; "},
      {"a hit, once, where it was", Event::ShootEvent, HitsBoth, Place::FromHitPoint, [](auto&) {}, "10,10 0; "},
      {"a hit, from the place of a rule to the target", Event::ShootEvent, HitsFirst,
       Place::FromTriggerRuleEventPos, [](auto&) {}, "20,0 0; "},
      {"a kill", Event::KillTarget, Kills, Place::FromTarget, [](auto&) {}, "20,20 0; "},
      {"a kill, in the wrong place", Event::KillTarget, Kills, Place::FromCaster, [](auto&) {}, "",
       "invalid position type: FromCaster\n"},
      {"a wall", Event::HitSceneEvent, HitsWall, Place::FromHitPoint, [](auto&) {}, "-30,10 -45; "},
      {"an event of its own", Event::TriggerSelf, TriggersItself, Place::FromCaster, [](auto&) {}, "0,0 0; "},
  };
  for (const Case& each : cases) {
    SCOPED_TRACE(each.name);
    SkillElemShootPoint elem;
    elem.m_position.m_type = each.place;
    each.change(elem.m_position);
    Situation situation(each.event, elem, &SkillDispData::m_allElemShootPoint);
    // No time passes before the check, so the points have to fire at once, while the bullets in
    // the test above get a second.
    each.happens(situation);
    EXPECT_EQ(situation.world.Bullets(), each.bullets);
    EXPECT_EQ(situation.world.Reported(), each.reported);
  }
}

// An element sets off its own event while the list is being walked, 50 levels deep. Each inner
// ForEach has to reach the handle although the outer ones are still at it: tell(50) counts one and
// calls tell(49), and so on down to tell(1), which makes 50.
TEST(WaitingElements, SetEachOtherOffToTheEnd) {
  TestWorld world;
  const SkillElemClear elem;
  const SkillElementRepeatHandlePtr handle = MakeRepeatHandle(elem);
  RepeatHandleLists waiting(world.Context());
  // The list gets a bare pointer, so the handle has to outlive it; declared earlier, it is
  // destroyed later.
  waiting.Of(Event::TriggerSelf).Add(handle.get());
  int32_t told = 0;
  const std::function<void(int32_t)> tell = [&](int32_t steps) {
    waiting.ForEach(Event::TriggerSelf, [&](SkillElementRepeatHandle&) {
      ++told;
      if (steps > 1) tell(steps - 1);
    });
  };
  tell(50);
  EXPECT_EQ(told, 50);
  EXPECT_EQ(world.Reported(), "");
}

// Plants leave the board while their bullets fly, and the actors that are hit may go, too.
TEST(WaitingElements, AnswerForThoseWhoHaveGone) {
  // The bullet is counted before the hero goes, as though it were still in the air. His elements
  // have to answer afterwards.
  const auto shooterGoes = [](Situation& s) {
    s.Mgr().AddBulletCnt();
    s.world.Hero().Destroy();
  };
  {
    SkillElemTranslate push;
    push.m_transParam.m_actorType = SkillMoveActorType::SKILL_MOVE_TARGET;
    push.m_transParam.m_destType = SkillMoveDestType::SKILL_MOVE_AWAY;
    push.m_transParam.m_initSpeed = 4;
    push.m_transParam.m_maxDis = 1;
    Situation s(Event::ShootEvent, push, &SkillDispData::m_allElemTranslate);
    shooterGoes(s);
    // The push may reach 1, so a threshold of a half shows a real movement without depending on
    // where exactly it ends.
    const TSVector before = s.monsters[0]->Position();
    HitsFirst(s);
    s.world.Seconds(1);
    EXPECT_GT(TSVector::Distance(s.monsters[0]->Position(), before), FP::Half);
  }
  {
    SkillElemShootPoint scattered;
    scattered.m_position.m_type = Place::FromTriggerRuleEventPos;
    scattered.m_position.m_openShootPointGroup = 1;
    // Three points with a random turn make three draws. They are expected although the hero is
    // gone and nothing appears, so leaving early without drawing would fail here.
    scattered.m_position.m_shootPointGroup.m_autoDegreeCount = 3;
    scattered.m_position.m_shootPointGroup.m_degreeRandomDeltaMax = 10;
    Situation s(Event::ShootEvent, scattered, &SkillDispData::m_allElemShootPoint);
    shooterGoes(s);
    HitsFirst(s);
    EXPECT_EQ(s.world.Draws(), 3u) << "all later draws depend on them";
    EXPECT_EQ(s.world.Bullets(), "");
  }
  SkillElemBullet bullet;
  bullet.m_bulletData.m_flyBulletMoveMode.m_flyBulletMoveType = FlyBulletMoveType::FixedPos;
  bullet.m_layerMask.m_maskActor = 0;
  bullet.m_bulletData.m_position.m_type = Place::FromTarget;
  {
    Situation s(Event::ShootEvent, SkillElemClear(), &SkillDispData::m_allElemClear);
    SkillDispData shot;
    shot.m_allElemBullet.push_back(bullet);
    shot.m_allElemBullet[0].m_triggleStart.m_eventType = SkillTriggleEvent::TimeEvent;
    s.monsters[1]->Caster->PlaySkill(s.world.Skill(shot), s.world.Hero());
    s.world.Frames(2);
    // Without a bullet in the air first, the check for an empty sky below would prove nothing.
    EXPECT_NE(s.world.Bullets(), "");
    shooterGoes(s);
    HitsFirst(s);
    s.world.Frames(1);
    EXPECT_EQ(s.world.Bullets(), "") << "his clearing still clears the sky";
  }
  SkillElemShootPoint point;
  // The target goes before the hit is told. A point on the target then yields no bullet, while one
  // at the rule's place still fires from (2, 0).
  for (Place place : {Place::FromTriggerRuleEventPos, Place::FromTarget}) {
    SCOPED_TRACE(static_cast<int32_t>(place));
    point.m_position.m_type = place;
    Situation s(Event::ShootEvent, point, &SkillDispData::m_allElemShootPoint);
    s.monsters[0]->Destroy();
    HitsFirst(s);
    EXPECT_EQ(s.world.Bullets(), place == Place::FromTarget ? "" : "20,0 0; ");
  }
  // Unlike the shoot point on a target, the bullet still starts where the destroyed target stood.
  // Its direction, left, comes from the record of the hit.
  Situation s(Event::ShootEvent, bullet, &SkillDispData::m_allElemBullet);
  s.monsters[0]->Destroy();
  HitsFirst(s);
  EXPECT_EQ(s.world.Bullets(), "20,20 -90; ") << "from where the target was";
  EXPECT_EQ(s.world.Reported(), "");
}

}  // namespace
}  // namespace BattleCore
