// Tables of cases for the elements of skills: the record, the situation, the outcome, and the number of random
// numbers drawn.
#include <gtest/gtest.h>

#include "battle/actor/actor_data.h"
#include "battle/buff/buff_manger.h"
#include "battle/config/buff.h"
#include "battle/skill/skill_caster.h"
#include "battle/testing/test_world.h"

namespace BattleCore {
namespace {

using Receiver = SkillBufferObjetType;
constexpr int32_t kBuff = 1;  // the first buff that a test world makes

// AddAnimations skips skills that aren't active, so a skill of this type never takes over the body
// of its caster.
SkillBaseConfg BesideOthers() {
  SkillBaseConfg skill;
  skill.SkillType = SkillType::ATTACH_SKILL;
  skill.NoTargetCaster = 1;
  return skill;
}

// At the default rate of 1 the buff is certain and no random number is drawn; the tables below
// count on that when they expect 0 draws.
SkillElemBuff GivesBuff(Receiver receiver, FP rate = 1) {
  SkillElemBuff elem;
  elem.m_objectType = receiver;
  elem.m_buffId = kBuff;
  elem.m_randomRate = rate;
  return elem;
}

TEST(SkillElements, GiveBuffs) {
  struct Case {
    const char* name;
    SkillElemBuff elem;
    bool isGiven;
    uint64_t draws;
  };
  // Only the caster's stacks are read, so the row aimed at the target expects none. The last two
  // rows have a rate of one half and yet expect 0 draws: the element has to give up before it
  // tries its luck. A rate of zero does draw once, and then fails.
  Case cases[] = {
      {"to the caster", GivesBuff(Receiver::SKILL_BUFF_OBJECT_CASTER), true, 0},
      {"who is his own owner", GivesBuff(Receiver::SKILL_BUFF_OBJECT_CASTER_AND_OWNER), true, 0},
      {"never to the target", GivesBuff(Receiver::SKILL_BUFF_OBJECT_TARGET), false, 0},
      {"by chance", GivesBuff(Receiver::SKILL_BUFF_OBJECT_CASTER, FP::Zero), false, 1},
      {"from the skill's row", GivesBuff(Receiver::SKILL_BUFF_OBJECT_CASTER), true, 0},
      {"that isn't in the row", GivesBuff(Receiver::SKILL_BUFF_OBJECT_CASTER, FP::Half), false, 0},
      {"only in a state", GivesBuff(Receiver::SKILL_BUFF_OBJECT_CASTER, FP::Half), false, 0},
  };
  // These lines change rows by their position in the table, so a row inserted above them shifts
  // the numbers.
  for (int32_t i : {4, 5}) cases[i].elem.m_buffIdSourceType = SKillBuffIdSourceType::FromSkillConfig;
  // Index 1 is the place where the config below puts kBuff. Index 4 of the next line is left unset
  // there, so that row finds no buff.
  cases[4].elem.m_buffIndex = 1;
  cases[5].elem.m_buffIndex = 4;
  // Nothing in this test stuns the monster, so the state that the row asks for is missing.
  cases[6].elem.m_buffStateIdTrigger = static_cast<int32_t>(BuffStateID::BUFF_STATE_STUN);
  for (const Case& each : cases) {
    SCOPED_TRACE(each.name);
    TestWorld world;
    // Comes first, so that the buff gets the number kBuff. It is made with a monster of its own,
    // not with the caster whose stacks are counted.
    world.Buff(world.Monster(), {});
    ActorEntity& monster = world.Monster();
    SkillDispData elements;
    elements.m_allElemBuff.push_back(each.elem);
    SkillBaseConfg config = BesideOthers();
    config.BuffID[1] = kBuff;
    const uint32_t skill = world.Skill(elements, config);
    // Takes away the draws made while the world was set up, so that the check at the end counts
    // only those of the cast.
    world.Draws();
    monster.Caster->PlaySkill(skill, world.Hero());
    EXPECT_EQ(monster.BuffMgr->GetBuffStackNum(kBuff), each.isGiven ? 1 : 0);
    EXPECT_EQ(world.Draws(), each.draws);
  }
}

TEST(SkillElements, MoveTheBody) {
  struct Case {
    const char* name;
    SkillElemAnimation first, second;
    std::vector<int32_t> index;  // number of the animation, every half second
  };
  const auto animation = [](int32_t id, FP start, FP length) {
    SkillElemAnimation elem;
    elem.m_animatorId = id;
    elem.m_animatorTime.m_durTime = length;
    elem.m_triggleStart.m_eventType = SkillTriggleEvent::TimeEvent;
    elem.m_triggleStart.m_eventTime = start;
    return elem;
  };
  // The samples fall shortly after 0, 0.5, 1 and 1.5 seconds. In the second row animation 3 ends
  // at 1 while 4 runs from 0.5 to 1.5: the end of the older one must not reset the newer, hence 3,
  // 4, 4, 0. An animation without length never shows up in a sample. A prepared one is reported as
  // 100 instead of its own number, until animation 4 starts at 1.
  Case cases[] = {
      {"one after the other", animation(3, 0, FP::Half), animation(4, 1, FP::Half), {3, 0, 4, 0}},
      {"one into the other", animation(3, 0, 1), animation(4, FP::Half, 1), {3, 4, 4, 0}},
      {"without length", animation(3, 0, 1), animation(4, FP::Half, 0), {3, 3, 0, 0}},
      {"prepared", animation(3, 0, 1), animation(4, 1, 1), {100, 100, 4, 4}},
  };
  // Row 3 is the one named "prepared"; its second animation stays an ordinary one.
  cases[3].first.m_prepareAnim = 1;
  for (const Case& each : cases) {
    SCOPED_TRACE(each.name);
    TestWorld world;
    ActorEntity& monster = world.Monster();
    SkillDispData elements;
    elements.m_allElemAnimation = {each.first, each.second};
    // Not taken from BesideOthers, whose skill type would keep AddAnimations from making any
    // handle.
    SkillBaseConfg skill;
    skill.NoTargetCaster = 1;
    monster.Caster->PlaySkill(world.Skill(elements, skill));
    // Two frames move the samples a little past the times at which animations start and end, so no
    // sample depends on the order of events within a frame.
    world.Frames(2);
    for (int32_t index : each.index) {
      EXPECT_EQ(monster.VisualRuntime.SkillAnimIndex(), index);
      // Fifteen frames are half a second, the step between two entries of `index`.
      world.Frames(15);
    }
  }
}

// Elements that wait for shots. Three monsters are hit; those whose hit was answered have the buff afterwards.
TEST(SkillRepeatElements, ChooseTheirShots) {
  struct Case {
    const char* name;
    void (*change)(SkillElemBuff&);
    // Each digit is an index into `targets`. An empty string means that nobody got the buff, and
    // "?" that exactly one did, whichever it was.
    const char* answered[3];  // the targets of three shots that were answered; the shots are half a second apart
    uint64_t draws;
  };
  // No monster of this test is of this type, so the row that asks for it gives no buff.
  constexpr int32_t kEvery = 99;
  // The shots come at 0, 0.5 and 1 second and hit all three monsters. With a needed count of 2,
  // two shots pass and the third is answered. A total count of 2 looks at new targets only: of 0,
  // 1 and 2 the second is 1, and later shots bring nobody new. A rate of -1 fails for three
  // targets in three shots, which makes 9 draws.
  const Case cases[] = {
      {"all", [](SkillElemBuff&) {}, {"012", "012", "012"}, 0},
      {"other shots", [](SkillElemBuff& e) { e.m_triggleRepeat.m_shootId = 2; }, {"", "", ""}, 0},
      {"the third one",
       [](SkillElemBuff& e) { e.m_triggleRepeat.m_counterNeedTriggerCnt = 2; },
       {"", "", "012"},
       0},
      {"critical", [](SkillElemBuff& e) { e.m_triggleRepeat.m_critTriggle = 1; }, {"1", "1", "1"}, 0},
      {"by element",
       [](SkillElemBuff& e) { e.m_triggleRepeat.m_magicType = DamageSkillMagicType::SKILL_MAGIC_FIRE; },
       {"2", "2", "2"},
       0},
      {"the last ones", [](SkillElemBuff& e) { e.m_triggleRepeat.m_maxShootCount = 2; }, {"12", "12", "12"}, 0},
      {"just three", [](SkillElemBuff& e) { e.m_triggleRepeat.m_shootCount = 3; }, {"012", "012", "012"}, 0},
      {"just two", [](SkillElemBuff& e) { e.m_triggleRepeat.m_shootCount = 2; }, {"", "", ""}, 0},
      {"each second new one", [](SkillElemBuff& e) { e.m_triggleRepeat.m_totalShootCount = 2; }, {"1", "", ""}, 0},
      {"each second", [](SkillElemBuff& e) { e.m_triggleRepeat.m_triigleInterval = 1; }, {"0", "", "0"}, 0},
      {"each second, two targets",
       [](SkillElemBuff& e) {
         // The shot at 0.5 comes too early and is refused; the one at 1 is exactly on time.
         e.m_triggleRepeat.m_triigleInterval = 1;
         // Allows two targets for each answer, taken from the front of the list, hence "01".
         e.m_triggleRepeat.m_triigleMaxCnt = 2;
       },
       {"01", "", "01"},
       0},
      {"one of the first hit", [](SkillElemBuff& e) { e.m_triggleRepeat.m_firstHitTarget = 1; }, {"?", "", ""}, 1},
      {"all of the first hit",
       [](SkillElemBuff& e) {
         // Only the first shot is reported as a first hit, so the other two stay unanswered.
         e.m_triggleRepeat.m_firstHitTarget = 1;
         // Turns off the choice of a single target. All three get the buff and nothing is drawn,
         // while the row above draws once to choose.
         e.m_triggleRepeat.m_leftOne = 0;
       },
       {"012", "", ""},
       0},
      {"no luck", [](SkillElemBuff& e) { e.m_randomRate = -1; }, {"", "", ""}, 9},
      {"one type of monster", [](SkillElemBuff& e) { e.m_monsterType = kEvery; }, {"", "", ""}, 0},
      {"without a buff", [](SkillElemBuff& e) { e.m_triggleRepeat.m_ownBufIdTrigger = 5; }, {"", "", ""}, 0},
  };
  for (const Case& each : cases) {
    SCOPED_TRACE(each.name);
    TestWorld world;
    world.Buff(world.Monster(), {});
    ActorEntity& hero = world.Hero();
    ActorEntity* targets[] = {&world.Monster(), &world.Monster(), &world.Monster()};
    SkillDispData elements;
    elements.m_allElemSound.resize(1);  // makes the cast go on
    // Without a stop trigger the sound would run only until the next update of the cast.
    elements.m_allElemSound[0].m_triggleStop.m_eventType = SkillTriggleEvent::TimeEvent;
    SkillElemBuff& elem = elements.m_allElemBuff.emplace_back(GivesBuff(Receiver::SKILL_BUFF_OBJECT_TARGET));
    elem.m_triggerType = SkillElemTriggerType::TriggerTypeRepeat;
    elem.m_triggleRepeat.m_eventType = SkillRepeatTriggleEvent::ShootEvent;
    // Matches the shoot id of the shots below. The row "other shots" changes it to 2 and so hears
    // none of them.
    elem.m_triggleRepeat.m_shootId = 1;
    // Runs after the common settings, so that a row can replace them, and before the record is
    // handed to the world.
    each.change(elem);
    const uint32_t skill = world.Skill(elements, BesideOthers());
    hero.Caster->PlaySkill(skill);
    world.Draws();
    for (int32_t shot = 0; shot < 3; ++shot) {
      SkillTriggleShootData shoot;
      shoot.m_shootId = 1;
      for (ActorEntity* target : targets) shoot.m_listTarget.Add({.m_target = target});
      // Target 1 is the only critical hit and target 2 the only one with fire, so the rows that
      // filter by these expect "1" and "2".
      shoot.m_listTarget[1].m_isCrit = true;
      shoot.m_listTarget[2].m_magicType = static_cast<int32_t>(DamageSkillMagicType::SKILL_MAGIC_FIRE);
      // The last argument marks the first hit, on which the rows with m_firstHitTarget depend.
      hero.Caster->RepeatMgr().TriggerShootEvent(skill, shoot, shot == 0);
      std::string answered;
      for (int32_t i = 0; i < 3; ++i) {
        // Removing the buff both tells whether it was there and makes room for the next shot, so
        // each string shows the answer to one shot alone.
        if (targets[i]->BuffMgr->RmvBuff(kBuff)) answered += static_cast<char>('0' + i);
      }
      // The target is chosen at random, so only the number of targets is checked.
      if (std::string(each.answered[shot]) == "?") {
        EXPECT_EQ(answered.size(), 1u);
      } else {
        EXPECT_EQ(answered, each.answered[shot]) << "shot " << shot;
      }
      // The clock is moved by hand and no frame is run, so nothing but the shots can trigger the
      // element.
      if (shot < 2) world.Context().time += FP::Half;
    }
    EXPECT_EQ(world.Draws(), each.draws);
  }
}

// Elements that wait for other events. The caster gets the buff.
TEST(SkillRepeatElements, WaitForOtherEvents) {
  using Event = SkillRepeatTriggleEvent;
  struct Case {
    Event event;
    void (*happens)(SkillRepeatMgr&, uint32_t skill, ActorEntity& monster);
    int32_t stacks;
  };
  // The records keep their default ids, which the events with 0 match. Three rows expect no stack:
  // a self trigger with another id, a kill by another skill, and an element whose event type is
  // RepeatNoneEvent and so doesn't answer a self trigger.
  const Case cases[] = {
      {Event::TriggerSelf,
       [](SkillRepeatMgr& mgr, uint32_t skill, ActorEntity&) { mgr.TriggerSelfEvent(skill, 0); }, 1},
      {Event::TriggerSelf,
       [](SkillRepeatMgr& mgr, uint32_t skill, ActorEntity&) { mgr.TriggerSelfEvent(skill, 1); }, 0},
      {Event::TranslateFinishEvent,
       [](SkillRepeatMgr& mgr, uint32_t skill, ActorEntity&) { mgr.TriggerTranslateFinEvent(skill, 0); }, 1},
      {Event::HitSceneEvent,
       [](SkillRepeatMgr& mgr, uint32_t skill, ActorEntity&) { mgr.TriggerHitSceneEvent(skill, 0, {}); }, 1},
      {Event::KillTarget,
       [](SkillRepeatMgr& mgr, uint32_t skill, ActorEntity& monster) {
         mgr.TriggerKillTargetEvent(skill, 0, monster, 0, 0);
       },
       1},
      {Event::KillTarget,
       [](SkillRepeatMgr& mgr, uint32_t skill, ActorEntity& monster) {
         // The same kill as above, but reported for a skill number that isn't the element's.
         mgr.TriggerKillTargetEvent(skill + 1, 0, monster, 0, 0);
       },
       0},
      {Event::RepeatNoneEvent,
       [](SkillRepeatMgr& mgr, uint32_t skill, ActorEntity&) { mgr.TriggerSelfEvent(skill, 0); }, 0},
  };
  for (const Case& each : cases) {
    // Rows have no names, so a failure shows the number of the event; rows with the same event
    // share it.
    SCOPED_TRACE(static_cast<int32_t>(each.event));
    TestWorld world;
    world.Buff(world.Monster(), {});
    ActorEntity& hero = world.Hero();
    SkillDispData elements;
    SkillElemBuff& elem = elements.m_allElemBuff.emplace_back(GivesBuff(Receiver::SKILL_BUFF_OBJECT_CASTER));
    elem.m_triggerType = SkillElemTriggerType::TriggerTypeRepeat;
    elem.m_triggleRepeat.m_eventType = each.event;
    const uint32_t skill = world.Skill(elements, BesideOthers());
    // The element is made with the first cast, so the skill has to be played before the event is
    // reported.
    hero.Caster->PlaySkill(skill);
    each.happens(hero.Caster->RepeatMgr(), skill, world.Monster());
    EXPECT_EQ(hero.BuffMgr->GetBuffStackNum(kBuff), each.stacks);
  }
}

// Each death draws a random number, whatever has caused it.
TEST(SkillRepeatElements, KillAtOnce) {
  struct Case {
    const char* name;
    void (*change)(SkillElemSeckill&);
    int32_t deaths;
    uint64_t draws;
  };
  // All rows get one shot at three monsters. The cool time also holds from the start, so that
  // first shot kills nobody. Against its own maximum only the monster with 40 hit points is below
  // one half. Divided by the caster's hit points all three are. With a rate of -1 the three draws
  // come from the failed chances, not from deaths.
  const Case cases[] = {
      {"all", [](SkillElemSeckill&) {}, 3, 3},
      {"one in five seconds, and none before them", [](SkillElemSeckill& e) { e.m_coolTime = 5; }, 0, 0},
      {"the weak", [](SkillElemSeckill& e) { e.m_triggerNeedTargeHpPercent = FP::Half; }, 1, 1},
      {"weaker than the caster",
       [](SkillElemSeckill& e) {
         e.m_conditionType = SkillElemSeckillConditionType::TargetDividedCaster;
         e.m_triggerNeedTargeHpPercent = FP::Half;
       },
       3, 3},
      {"by chance", [](SkillElemSeckill& e) { e.m_randomRate = -1; }, 0, 3},
  };
  for (const Case& each : cases) {
    SCOPED_TRACE(each.name);
    TestWorld world;
    // Enough hit points to put even an unhurt monster below half of the caster's, as the row
    // "weaker than the caster" needs.
    ActorEntity& hero = world.Hero({.Hp = 1000});
    ActorEntity* targets[] = {&world.Monster(), &world.Monster(), &world.Monster()};
    targets[1]->Data->SetHP(40, false);
    SkillDispData elements;
    SkillElemSeckill& elem = elements.m_allElemSeckill.emplace_back();
    elem.m_triggerType = SkillElemTriggerType::TriggerTypeRepeat;
    elem.m_triggleRepeat.m_eventType = SkillRepeatTriggleEvent::ShootEvent;
    each.change(elem);
    const uint32_t skill = world.Skill(elements, BesideOthers());
    hero.Caster->PlaySkill(skill);
    // Drops the draws of the setup and the cast, leaving those of the shot.
    world.Draws();
    SkillTriggleShootData shoot;
    for (ActorEntity* target : targets) shoot.m_listTarget.Add({.m_target = target});
    hero.Caster->RepeatMgr().TriggerShootEvent(skill, shoot, true);
    int32_t deaths = 0;
    for (const ActorEntity* target : targets) deaths += target->IsDied();
    EXPECT_EQ(deaths, each.deaths);
    EXPECT_EQ(world.Draws(), each.draws);
  }
}

TEST(SkillRepeatElements, KeepTheirCountsWhenTheSkillGetsOthers) {
  // Makes one self-triggered buff record for each gid, in the given order; the gid is what tells
  // the records apart when the skill's data is exchanged.
  const auto elements = [](std::vector<uint32_t> gids) {
    SkillDispData made;
    for (uint32_t gid : gids) {
      SkillElemBuff& elem = made.m_allElemBuff.emplace_back(GivesBuff(Receiver::SKILL_BUFF_OBJECT_CASTER));
      elem.m_gid = gid;
      elem.m_triggerType = SkillElemTriggerType::TriggerTypeRepeat;
      elem.m_triggleRepeat.m_eventType = SkillRepeatTriggleEvent::TriggerSelf;
    }
    return made;
  };
  const SkillDispData other = elements({3, 2});  // outlives the battle, whose elements refer to it
  TestWorld world;
  ActorEntity& hero = world.Hero();
  const uint32_t skill = world.Skill(elements({1, 2}), BesideOthers());
  hero.Caster->PlaySkill(skill);
  SkillRepeatMgr& mgr = hero.Caster->RepeatMgr();
  const SkillRepeatPlayData& playData = *mgr.FindRepeatPlayData(skill);
  // The second handle belongs to gid 2, the only gid that both sets of records contain.
  const SkillElementRepeatHandle* kept = playData.GetAllHandle()[1].get();
  mgr.SetDirtyRepeatSkill(skill, &other);
  // Stops the test here if the size is wrong, because the next lines index both handles.
  ASSERT_EQ(playData.GetAllHandle().size(), 2u);
  // The handle of gid 2 is the same object as before, so the counters stored in it live on. It now
  // comes first, although its record is second in `other`; the new handle for gid 3 follows it,
  // and the one for gid 1 is gone.
  EXPECT_EQ(playData.GetAllHandle()[0].get(), kept);
  EXPECT_EQ(playData.GetAllHandle()[1]->ElemDataGid(), 3u);
}

}  // namespace
}  // namespace BattleCore
