// Elements that move and turn their caster, or actors that they hit.
#include <gtest/gtest.h>

#include "battle/buff/buff_manger.h"
#include "battle/display/act.h"
#include "battle/display/show.h"
#include "battle/skill/skill_caster.h"
#include "battle/testing/test_world.h"

namespace BattleCore {
namespace {

using Dest = SkillMoveDestType;

// The tests that move somebody cast without naming a target, hence NoTargetCaster.
SkillBaseConfg Freely(SkillType type) {
  SkillBaseConfg skill;
  skill.SkillType = type;
  skill.NoTargetCaster = 1;
  return skill;
}

// A monster looks at the hero, which is along -z, and moves for a second. Then it waits for the end of its skill.
TEST(SkillTranslate, MovesTheCaster) {
  struct Case {
    const char* name;
    Dest dest;
    void (*change)(SkillTranslateParam&);
    TSVector afterHalfASecond, afterTwo;  // as seen from its start
    uint64_t draws = 0;
  };
  // With a speed of 4 for one second, the walks cover 2 by half time and 4 in all. An acceleration
  // of 8 makes that 2 + 1 = 3 and 4 + 4 = 8. After the second nothing moves any more, so the place
  // after two seconds is also the place at the end.
  const Case cases[] = {
      {"what is called forward", Dest::SKILL_MOVE_DEST_FORWARD, [](auto&) {}, {0, 0, 2}, {0, 0, 4}},
      {"what is called backward", Dest::SKILL_MOVE_DEST_BACKWARD, [](auto&) {}, {0, 0, -2}, {0, 0, -4}},
      {"faster", Dest::SKILL_MOVE_AWAY, [](auto& p) { p.m_accelSpeed = 8; }, {0, 0, -3}, {0, 0, -8}},
      {"to a place", Dest::SKILL_JUMP_TO_POS, [](auto& p) { p.m_gravity = 8; }, {2, 1, 0}, {4, 0, 0}},
      {"somewhere near",
       Dest::SKILL_MOVE_SELF_RANDE,
       [](auto& p) {
         p.m_gravity = 0;
         // Equal bounds fix the distance at a tenth, so only the two signs are drawn. Whatever
         // they are, he lands about 0.14 away, which is within the tolerance below.
         p.m_selfMinrRange = p.m_selfMaxrRange = FP::EN1;
       },
       {0, 0, 0},
       {0, 0, 0},
       2},
      {"nowhere", Dest::SKILL_MOVE_TO_AREA_MOMENT, [](auto&) {}, {0, 0, 0}, {0, 0, 0}},
  };
  for (const Case& each : cases) {
    SCOPED_TRACE(each.name);
    TestWorld world;
    SkillDispData elements;
    SkillElemTranslate& elem = elements.m_allElemTranslate.emplace_back();
    elem.m_triggleStart.m_eventType = elem.m_triggleStop.m_eventType = SkillTriggleEvent::TimeEvent;
    // A jump takes its duration from these two times, here 1 - 0.
    elem.m_triggleStop.m_eventTime = 1;
    elem.m_transParam.m_destType = each.dest;
    elem.m_transParam.m_initSpeed = 4;
    each.change(elem.m_transParam);
    ActorEntity& monster = world.Monster({.Hp = 100}, {0, 0, 4});
    const uint32_t skill = world.Skill(elements, Freely(SkillType::ACTIVE_SKILL));
    world.Draws();
    // The place matters only to the jump: seen from the start it is (4, 0, 0), so half way is x 2,
    // at the height 1 that a gravity of 8 gives.
    monster.Caster->PlaySkillToDestPosition(skill, {4, 0, 4});
    const auto place = [&] { return monster.Position() - TSVector(0, 0, 4); };
    world.Frames(16);
    // The tolerance of 0.3 leaves room for a frame more or less, which is about 0.13 at a speed of
    // 4.
    EXPECT_LT(TSVector::Distance(place(), each.afterHalfASecond), 3 * FP::EN1) << place().ToString();
    // Only jumps set the translate state, and at this moment they are still in the air.
    EXPECT_EQ(monster.BuffMgr->CanBeBackOff(),
              each.dest != Dest::SKILL_JUMP_TO_POS && each.dest != Dest::SKILL_MOVE_SELF_RANDE);
    world.Frames(45);
    EXPECT_LT(TSVector::Distance(place(), each.afterTwo), 3 * FP::EN1) << place().ToString();
    // The landing must have taken the state back.
    EXPECT_TRUE(monster.BuffMgr->CanBeBackOff());
    EXPECT_EQ(world.Draws(), each.draws);
  }
}

TEST(SkillRotate, TurnsToTheTarget) {
  struct Case {
    FP speed;
    FP x;  // of the direction in which the caster looks at the end; the target is to the right
  };
  // A speed of -1 has him face the target within ten frames, while a speed of 0 doesn't turn him
  // at all.
  for (const Case& each : {Case{-1, 1}, Case{0, 0}}) {
    TestWorld world;
    SkillDispData elements;
    SkillElemRotate& elem = elements.m_allElemRotate.emplace_back();
    elem.m_triggleStart.m_eventType = elem.m_triggleStop.m_eventType = SkillTriggleEvent::TimeEvent;
    elem.m_triggleStop.m_eventTime = 1;
    elem.m_rotateAimSpeed = each.speed;
    ActorEntity& hero = world.Hero();
    hero.Caster->PlaySkill(world.Skill(elements, Freely(SkillType::ACTIVE_SKILL)), world.Monster({}, {3, 0, 0}));
    world.Frames(10);
    // Rounded, so that a small deviation of the angle doesn't matter.
    EXPECT_EQ(FP::Round(hero.Forward().x), each.x);
  }
}

// The hero hits a monster that stands two steps ahead of him.
TEST(SkillRepeatTranslate, MovesWhomItHits) {
  // Unlike in the first test, the places are those in the world. The monster starts at z 2.
  struct Case {
    const char* name;
    Dest dest;
    void (*change)(SkillTranslateParam&);
    TSVector afterHalfASecond, afterTwo;
    uint64_t draws = 0;
  };
  // At a speed of 4 the limit of 3 is reached after 0.75 seconds: away from the hero that is z 5,
  // towards him z -1, beyond his own place at 0. With an acceleration of -8 the speed is used up
  // after half a second, and 4 * 0.5 - 8 * 0.25 / 2 = 1 leads to z 3, where the monster stays.
  const Case cases[] = {
      {"away", Dest::SKILL_MOVE_AWAY, [](auto&) {}, {0, 0, 4}, {0, 0, 5}},
      {"near and past", Dest::SKILL_MOVE_TO_CASTER, [](auto&) {}, {0, 0, 0}, {0, 0, -1}},
      {"until it stops", Dest::SKILL_MOVE_AWAY, [](auto& p) { p.m_accelSpeed = -8; }, {0, 0, 3}, {0, 0, 3}},
      {"somewhere else, later",
       Dest::SKILL_MOVE_TO_AREA_MOMENT,
       [](auto& p) {
         // Equal corners leave one possible centre, so only the range of a tenth can shift the
         // place.
         p.m_minCenterArea = p.m_maxCenterArea = {3, 0, 3};
         p.m_range = FP::EN1;
         // At half a second the monster must still be where it was.
         p.m_delayMove = 1;
       },
       {0, 0, 2},
       {3, 0, 3},
       2},
      {"no other way", Dest::SKILL_MOVE_PATH, [](auto&) {}, {0, 0, 2}, {0, 0, 2}},
  };
  for (const Case& each : cases) {
    SCOPED_TRACE(each.name);
    TestWorld world;
    SkillDispData elements;
    SkillElemTranslate& elem = elements.m_allElemTranslate.emplace_back();
    elem.m_triggerType = SkillElemTriggerType::TriggerTypeRepeat;
    elem.m_triggleRepeat.m_eventType = SkillRepeatTriggleEvent::ShootEvent;
    elem.m_transParam.m_actorType = SkillMoveActorType::SKILL_MOVE_TARGET;
    elem.m_transParam.m_destType = each.dest;
    elem.m_transParam.m_initSpeed = 4;
    elem.m_transParam.m_maxDis = 3;
    each.change(elem.m_transParam);
    ActorEntity& hero = world.Hero();
    ActorEntity& monster = world.Monster({.Hp = 100}, {0, 0, 2});
    const uint32_t skill = world.Skill(elements, Freely(SkillType::ATTACH_SKILL));
    hero.Caster->PlaySkill(skill);
    // Leaves out what was drawn before the hits.
    world.Draws();
    SkillTriggleShootData shoot;
    // The same monster is hit twice, and the last argument is true only for the first hit. The
    // expected places and draws are those of a single movement: two at once would have moved it
    // twice as far by half time.
    for (int32_t twice : {0, 1}) {
      shoot.Set(monster, 0, {}, nullptr);
      hero.Caster->RepeatMgr().TriggerShootEvent(skill, shoot, twice == 0);
    }
    // The frames add up: 15 are half a second, and 45 more make two seconds.
    for (auto [frames, expected] : {std::pair{15, each.afterHalfASecond}, {45, each.afterTwo}}) {
      world.Frames(frames);
      EXPECT_LT(TSVector::Distance(monster.Position(), expected), 2 * FP::EN1) << monster.Position().ToString();
    }
    EXPECT_EQ(world.Draws(), each.draws);
  }
}

}  // namespace
}  // namespace BattleCore
