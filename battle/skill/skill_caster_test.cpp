/*
 * Casts skills in a small test world, steps it frame by frame and looks at the caster, its
 * cool-down controllers and the monster's state. The first tests cover how casts start, wait,
 * stack, aim and end; the later ones cover cool-down times and automatic casting. Each test, and
 * each row of a table, builds its own world, so nothing carries over. A second is 30 frames here,
 * which the frame counts rely on.
 */
#include <gtest/gtest.h>

#include "battle/actor/actor_data.h"
#include "battle/config/buff.h"
#include "battle/skill/skill_caster.h"
#include "battle/testing/test_world.h"

namespace BattleCore {
namespace {

// With NoTargetCaster set, PlaySkill accepts the skill without a target, so tests can leave the
// target out.
SkillBaseConfg Kind(SkillType type, SkillBaseConfg skill = {}) {
  skill.SkillType = type;
  skill.NoTargetCaster = 1;
  return skill;
}

// An element that runs without end, so that its cast stays.
SkillDispData Lasting() {
  SkillDispData elements;
  elements.m_allElemSound.resize(1);
  elements.m_allElemSound[0].m_triggleStart.m_eventType = SkillTriggleEvent::TimeEvent;
  // Until this event stops the sound, RunHandles counts it as live and the cast is not freed.
  elements.m_allElemSound[0].m_triggleStop.m_eventType = SkillTriggleEvent::DurationStopEvent;
  return elements;
}

TEST(Casts, OnlyOneActiveSkillAtATime) {
  TestWorld world;
  ActorEntity& monster = world.Monster();
  const uint32_t first = world.Skill({}, Kind(SkillType::ACTIVE_SKILL));
  const uint32_t second = world.Skill({}, Kind(SkillType::ACTIVE_SKILL));
  SkillCaster& caster = *monster.Caster;
  EXPECT_TRUE(caster.PlaySkill(first));
  EXPECT_EQ(monster.CurrState(), ActorStateID::Skill);
  EXPECT_FALSE(caster.PlaySkill(second));
  // Even a forced cast returns false while another is current. It is put aside, and
  // CheckWaitRunSkill plays it once the caster is free.
  EXPECT_FALSE(caster.PlaySkill(second, {}, {.forceCaster = true}));
  // The first cast still holds the caster after 25 frames and has let go by 35. By frame 75 the
  // second is over as well.
  world.Frames(25);
  EXPECT_EQ(caster.CurrSkillId(), first);
  world.Frames(10);
  EXPECT_EQ(caster.CurrSkillId(), second) << "the forced one has waited";
  world.Frames(40);
  EXPECT_EQ(caster.CurrSkillId(), 0u);
  EXPECT_NE(monster.CurrState(), ActorStateID::Skill);
  EXPECT_FALSE(caster.GeSkillPlayDataBySkillId(second));
}

// The first row is accepted; each other row differs in what should make PlaySkill refuse it.
TEST(Casts, AreRefused) {
  struct Case {
    const char* name;
    SkillBaseConfg skill;
    bool isFound = false;
  };
  Case cases[] = {{"free", Kind(SkillType::ACTIVE_SKILL), true},
                  {"no mana", Kind(SkillType::ACTIVE_SKILL)},
                  {"no target", Kind(SkillType::ACTIVE_SKILL)},
                  {"no target, beside others", Kind(SkillType::ATTACH_SKILL)},
                  {"cools down before its first cast", Kind(SkillType::ATTACH_SKILL)}};
  cases[1].skill.CostMP = 5;
  cases[2].skill.NoTargetCaster = cases[3].skill.NoTargetCaster = 0;
  // In this mode a new controller starts in cool-down, so even the first cast comes too early.
  cases[4].skill.SkillCDMode = SkillCDMode::CD_MODE_IGNORE_DURATION;
  cases[4].skill.SkillCD = 1;
  for (const Case& each : cases) {
    SCOPED_TRACE(each.name);
    TestWorld world;
    ActorEntity& monster = world.Monster();
    EXPECT_EQ(monster.Caster->PlaySkill(world.Skill({}, each.skill)), each.isFound);
    // Both sides are booleans, so this demands the Skill state exactly when the cast was accepted.
    EXPECT_NE(monster.CurrState() == ActorStateID::Skill, !each.isFound);
    // A refusal is ordinary play and must not be reported as an error.
    EXPECT_EQ(world.Reported(), "");
  }
}

TEST(Casts, ASecondOneOfASkillThatRunsBesideOthersCountsMore) {
  TestWorld world;
  ActorEntity& monster = world.Monster();
  const uint32_t skill = world.Skill(Lasting(), Kind(SkillType::ATTACH_SKILL));
  EXPECT_TRUE(monster.Caster->PlaySkill(skill));
  const SkillPlayData* cast = monster.Caster->GeSkillPlayDataBySkillId(skill);
  world.Frames(10);
  EXPECT_TRUE(monster.Caster->PlaySkill(skill));
  // The same object shows that no second cast was made; only the stack count went from 1 to 2.
  EXPECT_EQ(monster.Caster->GeSkillPlayDataBySkillId(skill), cast);
  EXPECT_EQ(monster.Caster->RepeatMgr().FindRepeatPlayData(skill)->m_stackCount, 2);
}

TEST(Casts, TurnToTheirTargetForOneFrame) {
  TestWorld world;
  ActorEntity& monster = world.Monster();
  const uint32_t skill = world.Skill({});
  monster.Caster->PlaySkill(skill, world.Hero());
  const SkillPlayData& cast = *monster.Caster->GeSkillPlayDataBySkillId(skill);
  // Copied before the frame, because UpdateAimRotate sets the start time anew when the turn is
  // done.
  const FP began = cast.m_startTime;
  EXPECT_EQ(cast.m_status, SkillPlayStatus::PlayingAim);
  EXPECT_EQ(monster.VisualRuntime.SkillAnimIndex(), 0);
  world.Frames(1);
  EXPECT_EQ(cast.m_status, SkillPlayStatus::PlayingFront);
  EXPECT_EQ(cast.m_startTime, began + world.Context().deltaTime);
  // The animation starts with the front phase, not while the monster still turns.
  EXPECT_EQ(monster.VisualRuntime.SkillAnimIndex(), 1);
}

TEST(Casts, EndWithTheirActor) {
  TestWorld world;
  ActorEntity& monster = world.Monster();
  monster.Caster->PlaySkill(world.Skill(Lasting()), world.Hero());
  world.Frames(3);
  // The hit kills the monster in the middle of its cast. The animation must end at once, while the
  // actor itself is given two seconds to go.
  world.Hit(world.Hero(), monster, {.damage = 1000});
  EXPECT_EQ(monster.VisualRuntime.SkillAnimIndex(), 0);
  world.Seconds(2);
  EXPECT_TRUE(monster.IsDestroyed());
  EXPECT_EQ(world.Reported(), "");
}

TEST(CoolDown, RunsAfterTheSkillHasPlayed) {
  struct Case {
    const char* name;
    void (*meanwhile)(SkillCaster&, uint32_t);  // half a second after the cast
    int32_t playing, coolDown;                  // frames
  };
  // Played in full, the skill takes 1 second and cools down for 2, so 30 and 60 frames. At frame
  // 15 it still plays: a single reduction or a reset is kept for the cool-down, giving 30 or 0,
  // while the reductions for all and by percent do nothing. Cutting it short ends the playing at
  // 15 and leaves the cool-down whole.
  const Case cases[] = {
      {"nothing", [](SkillCaster&, uint32_t) {}, 30, 60},
      {"shorter", [](SkillCaster& caster, uint32_t skill) { caster.ReduceCDTime(skill, 1); }, 30, 30},
      {"all shorter", [](SkillCaster& caster, uint32_t) { caster.ReduceAllCDTime(1); }, 30, 60},
      {"by half", [](SkillCaster& caster, uint32_t skill) { caster.ReduceCDPercentTime(skill, FP::Half); }, 30,
       60},
      {"reset", [](SkillCaster& caster, uint32_t skill) { caster.ResetCD(skill); }, 30, 0},
      {"cut short",
       [](SkillCaster& caster, uint32_t skill) { caster.SwitchSkillCDStatus(skill, SkillCDStatus::CoolDown); }, 15,
       60},
  };
  for (const Case& each : cases) {
    SCOPED_TRACE(each.name);
    TestWorld world;
    SkillCaster& caster = *world.Monster().Caster;
    SkillBaseConfg config = Kind(SkillType::ATTACH_SKILL);
    config.SkillDurationTime = 1;
    config.SkillCD = 2;
    // Without this CanShortenCD refuses, and the reductions would change nothing.
    config.DynamicCD = 1;
    const uint32_t skill = world.Skill({}, config);
    caster.PlaySkill(skill);
    int32_t playing = 0, coolDown = 0;
    // 120 frames outlast the longest row, which needs 90, so the skill must be ready at the end.
    for (int32_t i = 0; i < 120; ++i) {
      if (i == 15) each.meanwhile(caster, skill);
      playing += caster.GetSkillCdCtrl(skill)->Status() == SkillCDStatus::Playing;
      coolDown += caster.GetSkillCdCtrl(skill)->Status() == SkillCDStatus::CoolDown;
      world.Frames(1);
    }
    // A status changes only between frames, so the count may be one off.
    EXPECT_NEAR(playing, each.playing, 1);
    EXPECT_NEAR(coolDown, each.coolDown, 1);
    EXPECT_FALSE(caster.IsSkillInCD(skill));
  }
}

TEST(AutomaticCasts, WaitForACalmCaster) {
  TestWorld world;
  ActorEntity& monster = world.Monster();
  const uint32_t skills[] = {world.Skill(Lasting(), Kind(SkillType::ATTACH_SKILL)),
                             world.Skill(Lasting(), Kind(SkillType::ATTACH_SKILL))};
  monster.Caster->AddAutoCasterHelper();
  for (uint32_t skill : skills) monster.Caster->AutoCaster()->AddSkill(skill);
  monster.Caster->AutoCaster()->SetActive(true, 0);
  // The stun lasts 30 frames: at frame 20 nothing may have been cast, and by frame 35 both skills
  // must run side by side.
  world.Buff(monster, {.state = BuffStateID::BUFF_STATE_STUN, .seconds = 1});
  world.Frames(20);
  EXPECT_FALSE(monster.Caster->GeSkillPlayDataBySkillId(skills[0]));
  world.Frames(15);
  for (uint32_t skill : skills) EXPECT_TRUE(monster.Caster->GeSkillPlayDataBySkillId(skill));
}

}  // namespace
}  // namespace BattleCore
