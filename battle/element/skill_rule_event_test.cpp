// Tests rule events by what they trigger: sounds that wait for shots, kills, places and events of the skill.
#include <gtest/gtest.h>

#include "base/format.h"
#include "battle/actor/actor_data.h"
#include "battle/actor/actor_entity_mgr.h"
#include "battle/actor/plant_entity.h"
#include "battle/display/rule_event.h"
#include "battle/skill/skill_caster.h"
#include "battle/testing/board_world.h"

namespace BattleCore {
namespace {

using RuleEvent = SkillRuleEventType;
using Event = SkillRepeatTriggleEvent;

// A hero with a rule event. Everything that it triggers is written down: shots 1 and 2 with the numbers of their
// targets, places on the ground as "G", events of the skill as "S". Each call of Frames() lets time pass.
struct RuleEvents : testing::Test {
  // Each sound is a probe: it waits for one kind of event and shot number, and the callbacks set
  // in Play() write down what reaches it. A rule event that uses some other shot number leaves no
  // trace in the record.
  RuleEvents() {
    for (auto [event, shootId] : {std::pair{Event::ShootEvent, 1},
                                  {Event::ShootEvent, 2},
                                  {Event::HitSceneEvent, 1},
                                  {Event::TriggerSelf, 0}}) {
      SkillElemSound& sound = elements.m_allElemSound.emplace_back();
      sound.m_triggerType = SkillElemTriggerType::TriggerTypeRepeat;
      sound.m_triggleRepeat.m_eventType = event;
      sound.m_triggleRepeat.m_shootId = shootId;
    }
    elements.m_allRuleEvent.resize(1);
    Rule().m_triggleStart.m_eventType = SkillTriggleEvent::TimeEvent;
    Rule().m_triggleStop.m_eventType = SkillTriggleEvent::TimeEvent;
    // The rule's time lasts far beyond the seconds that the tests watch, so a record that falls
    // silent earlier does so because of the rule's own counts and not because of its stop.
    Rule().m_triggleStop.m_eventTime = 20;
  }
  SkillElemRuleEvent& Rule() { return elements.m_allRuleEvent[0]; }

  // Builds the hero, the monsters and the skill in the given world, hooks up the record and then
  // casts. The monsters are appended, so a test that plays more than once must clear the list
  // first: otherwise it still holds pointers into the world before, and the numbers in the record
  // shift.
  void Play(TestWorld& world, int32_t monsterCount, SkillType type = SkillType::ACTIVE_SKILL) {
    ActorEntity& hero = world.Hero({.Atk = 100, .Hp = 100});
    for (int32_t i = 0; i < monsterCount; ++i) monsters.push_back(&world.Monster({.Hp = 100}, {i, 0, 2 + i}));
    SkillBaseConfg config;
    config.SkillType = type;
    config.NoTargetCaster = 1;
    skill = world.Skill(elements, config);
    SkillRepeatVisualInterface& view = hero.Caster->RepeatMgr().VisualInter;
    // The record holds the target's place in the list, so "01" means the first monster and then
    // the second. A target that isn't found, such as one that is gone, gives the size of the list:
    // with one monster that is "1".
    view.OnShootTarget =
        decltype(view.OnShootTarget)::Fn(this, [this](uint32_t, uint32_t, const SkillShootTargetData& hit) {
          const auto place = std::find(monsters.begin(), monsters.end(), hit.m_target.Get());
          raised += std::to_string(place - monsters.begin());
        });
    view.OnHitScene = decltype(view.OnHitScene)::Fn(
        this, [this](uint32_t, uint32_t, const HitWallTriggerData&) { raised += 'G'; });
    view.OnSelfTrigger = decltype(view.OnSelfTrigger)::Fn(this, [this](uint32_t, uint32_t) { raised += 'S'; });
    // Draws() counts from its last call, so this call leaves the random numbers of the setup out
    // of what a test compares. The callbacks must be in place before the cast, which may trigger
    // something at once.
    world.Draws();
    hero.Caster->PlaySkill(skill);
  }
  // Empties the record while reading it, so each check sees only what came since the one before.
  std::string Raised() { return std::exchange(raised, ""); }

  SkillDispData elements;
  // They belong to the world of the current case and are dangling once that world ends.
  std::vector<ActorEntity*> monsters;
  uint32_t skill = 0;
  std::string raised;
};

// There are three monsters, the nearest one first. The skill searches a target before it begins. Each search draws
// a random number.
TEST_F(RuleEvents, RunInACast) {
  struct Case {
    const char* name;
    RuleEvent type;
    void (*change)(SkillElemRuleEvent&);
    std::string raised[3];  // triggered in the half seconds around 0, 1 and 2 seconds
    // Cases that leave this out expect that no random number is drawn at all.
    uint64_t draws = 0;
  };
  const Case cases[] = {
      {"at the ground",
       RuleEvent::RuleHitGroundEvnet,
       [](auto& e) { e.m_triggerHitScene.m_range = 0; },
       {"G", "", ""}},
      {"at places of an area, one after the other",
       RuleEvent::RuleHitGroundEvnet,
       [](auto& e) {
         e.m_triggerHitScene.m_type = SkillElemRulePositionType::DefineArea;
         e.m_triggerHitScene.m_maxDefineArea = {1, 0, 1};
         e.m_triggerHitScene.m_triggerCount = 3;
         // The places come at 0, 0.8 and 1.6 seconds, so one falls into each of the three checks.
         // Six draws come to two for each place.
         e.m_triggerHitScene.m_triggerInterval = FP::EN1 * 8;
       },
       {"G", "G", "G"},
       6},
      {"at an enemy", RuleEvent::SelectEnemyTrigger, [](auto&) {}, {"0", "", ""}, 2},
      {"at enemies again and again",
       RuleEvent::RuleSelectRandomEnemy,
       [](auto& e) {
         // Two calls with two targets each. In the cases that select enemies the draws are one
         // more than the selections: 3 for two calls here, 5 for the four calls of the bursts.
         e.m_selectRandomEnemy.m_outerLayerCallCnt = 2;
         e.m_selectRandomEnemy.m_shootCnt = 2;
       },
       {"01", "01", ""},
       3},
      {"at enemies in bursts",
       RuleEvent::RuleSelectRandomEnemy,
       [](auto& e) {
         // The inner layer makes a burst of two calls 0.1 seconds apart, and the outer one repeats
         // it after a second. The calls come at about 0, 0.1, 1 and 1.1 seconds, which gives "00"
         // twice.
         e.m_selectRandomEnemy.m_loopType = SkillElemRuleLoopType::DoubleLayer;
         e.m_selectRandomEnemy.m_innerLayerCallCnt = 2;
         e.m_selectRandomEnemy.m_innerLayerDurTime = FP::EN1;
         e.m_selectRandomEnemy.m_outerLayerCallCnt = 2;
         e.m_selectRandomEnemy.m_outerLayerDurTime = 1;
       },
       {"00", "00", ""},
       5},
      {"at enemies, one after the other",
       RuleEvent::SelectEnemyTrigger,
       [](auto& e) {
         // The enemies are selected once and then shot at 0, 0.8 and 1.6 seconds. That's why there
         // are only 2 draws, as for a single enemy.
         e.m_selectRandomEnemy.m_shootCnt = 3;
         e.m_selectRandomEnemy.m_shootDurTime = FP::EN1 * 8;
       },
       {"0", "1", "2"},
       2},
      {"at enemies by chance",
       RuleEvent::SelectEnemyTrigger,
       [](auto& e) {
         e.m_selectRandomEnemy.m_shootCnt = 3;
         // No roll can succeed with a rate below zero, so nothing is triggered. The rolls still
         // happen: three shots raise the draws from 2 to 5.
         e.m_selectRandomEnemy.m_randomRate = -1;
       },
       {"", "", ""},
       5},
      {"once", RuleEvent::RuleSelfTrigger, [](auto&) {}, {"S", "", ""}},
      {"twice",
       RuleEvent::RuleSelfTrigger,
       [](auto& e) {
         e.m_selfTriggerEvent.m_loopType = SkillSelfTriggerLoopType::Loop;
         // The first time comes at the start and not after an interval, so the first check already
         // sees it. The count of two then ends the loop.
         e.m_selfTriggerEvent.m_runWhenTrigger = 1;
         e.m_selfTriggerEvent.m_tickCount = 2;
       },
       {"S", "S", ""}},
      {"each third time",
       RuleEvent::RuleSelfTrigger,
       [](auto& e) {
         e.m_selfTriggerEvent.m_loopType = SkillSelfTriggerLoopType::Loop;
         e.m_selfTriggerEvent.m_intervalTime = FP::EN1 * 3;
         // Two ticks are only counted and the third one triggers. With a tick each 0.3 seconds
         // that is at 0.9 and 1.8 seconds, so the first check sees nothing. The next time, at 2.7,
         // lies behind the last check.
         e.m_selfTriggerEvent.m_counterNeedTriggerCnt = 2;
       },
       {"", "S", "S"}},
  };
  // A copy, not a reference. Each case starts from it again, or the changes of one case would leak
  // into the next.
  const SkillElemRuleEvent plain = Rule();
  for (const Case& each : cases) {
    SCOPED_TRACE(each.name);
    monsters.clear();
    Rule() = plain;
    Rule().m_eventType = each.type;
    // Both kinds of rule get shot 1, so a case needn't say which of the two settings its type
    // reads.
    Rule().m_selectRandomEnemy.m_shootId = Rule().m_triggerHitScene.m_shootId = 1;
    each.change(Rule());
    // A new world for each case, so that time and random numbers start afresh.
    TestWorld world;
    Play(world, 3);
    // Half a second ahead, so that events at 0, 1 and 2 seconds fall in the middle of a check and
    // not on its edge.
    world.Frames(15);
    for (const std::string& second : each.raised) {
      EXPECT_EQ(Raised(), second);
      world.Seconds(1);
    }
    // This also covers the second that passes after the last check of the record.
    EXPECT_EQ(world.Draws(), each.draws);
    EXPECT_EQ(world.Reported(), "");
  }
}

// The hero hits two monsters with shot 3, kills one, or hits a wall. The first monster has half of its hit points.
TEST_F(RuleEvents, AnswerOtherEvents) {
  using Happens = void (*)(SkillRepeatMgr&, uint32_t skill, const std::vector<ActorEntity*>& monsters);
  // One shot with two targets. The lambdas capture nothing, as they must turn into plain function
  // pointers, so all that they need comes in as parameters. No sound waits for shot 3, so the
  // record shows just the rule's answer.
  const Happens hits = [](SkillRepeatMgr& mgr, uint32_t skill, const std::vector<ActorEntity*>& monsters) {
    SkillTriggleShootData shoot;
    shoot.m_shootId = 3;
    for (int32_t i : {0, 1}) shoot.m_listTarget.Add({.m_target = monsters[i]});
    mgr.TriggerShootEvent(skill, shoot, true);
  };
  // Only announces the kill. The monster stays alive, which is why a rule can still select or hit
  // it.
  const Happens kills = [](SkillRepeatMgr& mgr, uint32_t skill, const std::vector<ActorEntity*>& monsters) {
    mgr.TriggerKillTargetEvent(skill, 3, monsters[0], 0, 0);
  };
  // The sound for walls waits for shot 1, so this wall with shot 3 adds no "G" of its own.
  const Happens hitsWall = [](SkillRepeatMgr& mgr, uint32_t skill, const std::vector<ActorEntity*>&) {
    mgr.TriggerHitSceneEvent(skill, 3, {});
  };
  struct Case {
    const char* name;
    Event event;
    Happens happens;
    RuleEvent type;
    void (*change)(SkillElemRuleEvent&);
    // The first is what the event triggers at once, before any frame runs, and the second is what
    // follows within a second.
    const char *raised, *aSecondLater;
    uint64_t draws;
  };
  // A shot is answered once for each of its targets. In the first case the hit on monster 0
  // selects 1 and the hit on 1 selects 0, hence "10". An interval of a second lets only the first
  // of these answers through, and so there is only one draw.
  const Case cases[] = {
      {"select others than those who were hit", Event::ShootEvent, hits, RuleEvent::RuleSelectRandomEnemy,
       [](auto&) {}, "10", "", 2},
      {"select once a second", Event::ShootEvent, hits, RuleEvent::RuleSelectRandomEnemy,
       [](auto& e) { e.m_triggleInterval = 1; }, "1", "", 1},
      {"select after a kill", Event::KillTarget, kills, RuleEvent::RuleSelectRandomEnemy, [](auto&) {}, "0", "",
       1},
      {"select at a wall", Event::HitSceneEvent, hitsWall, RuleEvent::RuleSelectRandomEnemy, [](auto&) {}, "0", "",
       1},
      {"for each target", Event::ShootEvent, hits, RuleEvent::RuleSelfTrigger, [](auto&) {}, "SS", "", 0},
      {"hit again", Event::ShootEvent, hits, RuleEvent::RuleHitRandomTriggerHit,
       [](auto& e) { e.m_hitRandomTriggerHit.m_random = 2; }, "01", "", 2},
      {"hit the weak again, later", Event::ShootEvent, hits, RuleEvent::RuleHitRandomTriggerHit,
       [](auto& e) {
         // The chance is above any roll, so only the hit points decide. Monster 0 has 50 of 100,
         // exactly the limit, and still counts as below it. Monster 1 is unhurt and drops out
         // before the roll, so there is one draw.
         e.m_hitRandomTriggerHit.m_random = 2;
         e.m_hitRandomTriggerHit.m_hpType = SkillElemRuleHPTriggerType::Below;
         e.m_hitRandomTriggerHit.m_triggerHP = FP::Half;
         e.m_hitRandomTriggerHit.m_delayTime = FP::Half;
       },
       "", "0", 1},
      {"hit the victim another way", Event::KillTarget, kills, RuleEvent::RuleHitRandomTriggerHit,
       [](auto& e) {
         // The first shot can't win the roll, so the other one, shot 2, is taken instead. One draw
         // decides between both.
         e.m_hitRandomTriggerHit.m_random = -1;
         e.m_hitRandomTriggerHit.m_rollType = SkillElemRuleRollType::TwoChooseOne;
         e.m_hitRandomTriggerHit.m_shootId2 = 2;
       },
       "0", "", 1},
  };
  const SkillElemRuleEvent plain = Rule();
  for (const Case& each : cases) {
    SCOPED_TRACE(each.name);
    monsters.clear();
    Rule() = plain;
    Rule().m_eventType = each.type;
    // This replaces the start by time from the constructor: the rule now waits for an event with
    // shot 3.
    Rule().m_triggerType = SkillElemTriggerType::TriggerTypeRepeat;
    Rule().m_triggleRepeat.m_eventType = each.event;
    Rule().m_triggleRepeat.m_shootId = 3;
    Rule().m_selectRandomEnemy.m_shootId = Rule().m_hitRandomTriggerHit.m_shootId = 1;
    each.change(Rule());
    TestWorld world;
    Play(world, 2, SkillType::ATTACH_SKILL);
    // Takes 50 of the 100 hit points, which the case with the limit needs. The other cases get the
    // same hit and don't depend on it.
    world.Hit(world.Hero(), *monsters[0], {.damage = 50});
    world.Draws();
    // Drops what the cast and the hit above have triggered, so that the checks see only the answer
    // to the event.
    Raised();
    each.happens(world.Hero().Caster->RepeatMgr(), skill, monsters);
    EXPECT_EQ(Raised(), each.raised);
    world.Seconds(1);
    EXPECT_EQ(Raised(), each.aSecondLater);
    EXPECT_EQ(world.Draws(), each.draws);
    EXPECT_EQ(world.Reported(), "");
  }
}

// Two kills come at the same moment while the rule delays its shot by half a second. The second
// kill is dropped: had it replaced the first the record would be "1", and with a shot for each it
// would be "01".
TEST_F(RuleEvents, KeepTheVictimWhileAShotWaits) {
  Rule().m_eventType = RuleEvent::RuleHitRandomTriggerHit;
  Rule().m_triggerType = SkillElemTriggerType::TriggerTypeRepeat;
  Rule().m_triggleRepeat.m_eventType = Event::KillTarget;
  Rule().m_hitRandomTriggerHit.m_random = 2;
  Rule().m_hitRandomTriggerHit.m_shootId = 1;
  Rule().m_hitRandomTriggerHit.m_delayTime = FP::Half;
  TestWorld world;
  Play(world, 2, SkillType::ATTACH_SKILL);
  for (ActorEntity* victim : monsters) {
    world.Hero().Caster->RepeatMgr().TriggerKillTargetEvent(skill, 0, victim, 0, 0);
  }
  world.Seconds(1);
  EXPECT_EQ(Raised(), "0") << "the second victim doesn't take the place of the first one";
}

// A shot with a delay may reach an actor that is gone by then. It counts and draws random numbers as before.
TEST_F(RuleEvents, AnswerAlsoForThoseWhoHaveLeft) {
  const struct {
    RuleEvent type;
    const char* raised;  // "1": a target that is gone
    uint64_t draws;
  } kCases[] = {{RuleEvent::RuleSelfTrigger, "S", 0}, {RuleEvent::RuleHitRandomTriggerHit, "1", 1}};
  for (const auto& each : kCases) {
    // These cases have no names, so the expected record serves as the label.
    SCOPED_TRACE(each.raised);
    monsters.clear();
    Rule().m_eventType = each.type;
    Rule().m_triggerType = SkillElemTriggerType::TriggerTypeRepeat;
    Rule().m_triggleRepeat.m_eventType = Event::ShootEvent;
    Rule().m_triggleRepeat.m_shootId = 3;
    Rule().m_hitRandomTriggerHit.m_random = 2;
    Rule().m_hitRandomTriggerHit.m_shootId = 1;
    TestWorld world;
    Play(world, 1, SkillType::ATTACH_SKILL);
    SkillTriggleShootData shoot;
    // The shot must take its target while the monster still exists, as the next line destroys it.
    // This gives the state of a delayed shot whose target left on the way.
    shoot.Set(monsters[0], 3, {}, nullptr);
    world.Context().actorMgr->DestroyActor(*monsters[0]);
    world.Draws();
    Raised();
    world.Hero().Caster->RepeatMgr().TriggerShootEvent(skill, shoot, true);
    EXPECT_EQ(Raised(), each.raised);
    EXPECT_EQ(world.Draws(), each.draws);
  }
}

// The targets are shot at 0, 0.5 and 1 second. The hero leaves after the first one, and the other
// two must still come.
TEST_F(RuleEvents, GoThroughTheirTargetsAfterTheirCasterHasLeft) {
  Rule().m_eventType = RuleEvent::SelectEnemyTrigger;
  Rule().m_selectRandomEnemy.m_shootId = 1;
  Rule().m_selectRandomEnemy.m_shootCnt = 3;
  Rule().m_selectRandomEnemy.m_shootDurTime = FP::Half;
  TestWorld world;
  Play(world, 3);
  world.Frames(3);
  EXPECT_EQ(Raised(), "0");
  PlayerEntity& hero = world.Hero();
  // This has to come before the hero is destroyed. The last line of the test gives the count back.
  hero.Caster->RepeatMgr().AddBulletCnt();  // so his elements still wait
  world.Context().actorMgr->DestroyActor(hero);
  world.Seconds(2);
  EXPECT_EQ(Raised(), "12");
  hero.Caster->RepeatMgr().DecBulletCnt();
}

// A monster hits a pea of level 2 and a hybrid.
TEST(RuleEventsOnPlants, ChangeThem) {
  using Effect = SkillSpecialEffectType;
  struct Case {
    Effect effect;
    void (*change)(SkillRuleEventSpecialEffect&);
    const char* board;
  };
  // Losing a level turns 101/2 into 101, while 201 has none to lose and stays. A changed plant
  // keeps its level: 101/2 becomes 102/2. Locking puts both plants behind the bar, stealing leaves
  // them nowhere, and freezing doesn't show on the board.
  const Case cases[] = {
      {Effect::PlantDownLv, [](auto&) {}, "5:101 6:201 |"},
      {Effect::LockGrid, [](auto&) {}, "| 101/2 201"},
      {Effect::ChangePlant, [](auto& e) { e.m_param = 102; }, "5:102/2 6:102 |"},
      {Effect::ChangePlant,
       [](auto& e) {
         e.m_param = 102;
         // Spares the hybrid on cell 6, while the pea on cell 5 changes as in the case before.
         e.m_dontEffectHybrid = 1;
       },
       "5:102/2 6:201 |"},
      {Effect::StealingPlant, [](auto& e) { e.m_param = 5; }, "|"},
      {Effect::FrozenGrid, [](auto&) {}, "5:101/2 6:201 |"},
  };
  for (const Case& each : cases) {
    SCOPED_TRACE(Format("{0}", each.effect));
    BoardWorld world;
    world.Set("5:101/2 6:201 |");
    SkillDispData elements;
    SkillElemRuleEvent& rule = elements.m_allRuleEvent.emplace_back();
    rule.m_eventType = RuleEvent::TriggerSpecialEffect;
    rule.m_triggerType = SkillElemTriggerType::TriggerTypeRepeat;
    rule.m_triggleRepeat.m_eventType = Event::ShootEvent;
    rule.m_specialEffect.m_effectType = each.effect;
    each.change(rule.m_specialEffect);
    SkillBaseConfg config;
    config.SkillType = SkillType::ATTACH_SKILL;
    config.NoTargetCaster = 1;
    ActorEntity& monster = world.Monster();
    const uint32_t skill = world.Skill(elements, config);
    monster.Caster->PlaySkill(skill);
    SkillTriggleShootData shoot;
    // Both plants are targets of the same shot, so each case also shows what happens to the
    // hybrid.
    for (int32_t cell : {5, 6}) shoot.m_listTarget.Add({.m_target = world.PlantAt(cell)});
    monster.Caster->RepeatMgr().TriggerShootEvent(skill, shoot, true);
    EXPECT_EQ(world.Board(), each.board);
  }
}

// The rule answers the very event that it triggers, so one call would go on forever without a
// limit. Exactly 100 events get through, then the chain is cut and reported. No time passes, so
// all this happens within the one call.
TEST_F(RuleEvents, ThatSetEachOtherOffStop) {
  Rule().m_eventType = RuleEvent::RuleSelfTrigger;
  Rule().m_triggerType = SkillElemTriggerType::TriggerTypeRepeat;
  Rule().m_triggleRepeat.m_eventType = Event::TriggerSelf;
  TestWorld world;
  Play(world, 0, SkillType::ATTACH_SKILL);
  world.Hero().Caster->RepeatMgr().TriggerSelfEvent(skill, 0);
  EXPECT_EQ(Raised(), std::string(100, 'S'));
  EXPECT_NE(world.Reported(), "");
}

}  // namespace
}  // namespace BattleCore
