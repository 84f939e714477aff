// Behaviours that change the bearer's skills: their attributes, their cool-downs, and how long their buffs last.
#include <gtest/gtest.h>

#include "battle/actor/actor_data.h"
#include "battle/buff/buff_manger.h"
#include "battle/config/buff.h"
#include "battle/player/battle_player.h"
#include "battle/player/random_build_ctrl.h"
#include "battle/shot/skill_damage_helper.h"
#include "battle/skill/skill_caster.h"
#include "battle/testing/test_world.h"

namespace BattleCore {
namespace {

using Type = BuffFuncType;

// A chance that can't fail. A FuncSkillAttrChange buff still takes a random draw for it.
constexpr int32_t kSure = 20000;
// What the parameter 1000 means in ten-thousandths: 0.1.
constexpr FP kValue = 1000 * FP::EN4;

// Each row of the table gives the hero one buff of two stacks and asks one question, comparing the
// answer and the random draws it took. The question is then put again without the buff and must
// give zero.
TEST(BuffSkills, AdjustWhatSkillsAskFor) {
  TestWorld world;
  ActorEntity& hero = world.Hero({.Hp = 100});
  // The skill parameter -2 stands for this weapon skill: such a row answers for skill 7, but not
  // for skill 11.
  hero.WeaponSkillId = 7;
  // At 40 of 100 hit points the FuncAtkSpeedHpLow row with 10000 answers and the one with 0
  // doesn't.
  hero.Data->SetHP(40, false);
  // FuncBuildNumAddAttr counts these five builds up to its third parameter: a limit of 3 gives
  // 0.3, a limit of 9 gives 0.5. The two stacks don't double that.
  for (uint32_t build = 1; build <= 5; ++build) world.Player().m_randomBuildCtrl->SelectBuild(build, false);
  BuffManger& buffs = *hero.BuffMgr;
  constexpr auto kCrit = ActorAttrDataType::CritRatio;
  const int32_t crit = static_cast<int32_t>(kCrit);

  using Ask = std::function<FP()>;
  // The inner function copies both ids, because it runs long after this call has returned.
  const auto attribute = [&](uint32_t skill, uint32_t subSkill = 0) -> Ask {
    return [&buffs, skill, subSkill] { return buffs.ProcessAdjustAttrValue(skill, subSkill, kCrit); };
  };
  // Here -1 is the skill parameter that fits skill 11, while 0 fits nothing, unlike in the rows of
  // FuncSkillAttrChange2.
  const auto limit = [&](uint32_t skill, int32_t shoot) -> Ask {
    return
        [&buffs, skill, shoot] { return buffs.ProcessAdjustAttrValueFuncLimitValue(skill, shoot, kCrit).ratio; };
  };
  const auto range = [&](uint32_t skill) -> Ask {
    return [&buffs, skill] { return buffs.ProcessSkillRange(skill); };
  };
  const Ask speed = [&] { return buffs.ProcessAtkSpeedImapact(hero); };
  const Ask ofBuff = [&] { return buffs.ProcessBuffAttr(5, kCrit); };
  struct Case {
    Type func;
    std::vector<int32_t> params;
    Ask ask;
    FP expected;  // for two stacks
    // Random numbers that the question may take. Rows that don't fit the skill or the attribute
    // expect none, so a question that doesn't concern a buff leaves the random sequence alone.
    uint64_t draws = 0;
  };
  // The first row gives 2 stacks * 0.1 = 0.2. With 11 as the sub-skill, a question about skill 12
  // also finds a FuncSkillAttrChange buff for 11, but not a FuncSkillAttrChange2 buff.
  const Case cases[] = {
      {Type::FuncSkillAttrChange, {11, kSure, crit, 1000}, attribute(11), kValue * 2, 1},
      {Type::FuncSkillAttrChange, {11, kSure, crit, 1000}, attribute(12), 0},
      {Type::FuncSkillAttrChange, {11, kSure, crit, 1000}, attribute(12, 11), kValue * 2, 1},
      {Type::FuncSkillAttrChange, {-2, kSure, crit, 1000}, attribute(7), kValue * 2, 1},
      {Type::FuncSkillAttrChange, {0, kSure, crit + 1, 1000}, attribute(7), 0},
      {Type::FuncSkillAttrChange, {0, kSure, crit, 1000, 0, 1}, attribute(7), 0},  // no skill of that kind
      {Type::FuncSkillAttrChange2, {0, kSure, crit, 1000}, attribute(7), kValue * 2},
      {Type::FuncSkillAttrChange2, {11, kSure, crit, 1000}, attribute(12, 11), 0},
      {Type::FuncSkillAttrChange2, {0, 0, crit, 1000}, attribute(7), 0},
      {Type::FuncBuildNumAddAttr, {crit, 1000, 3}, attribute(7), kValue * 3},
      {Type::FuncBuildNumAddAttr, {crit, 1000, 9}, attribute(7), kValue * 5},
      {Type::FuncSkillAttrChangeLimit, {-1, crit, 1000, 2000, 0}, limit(11, 1), kValue * 2},
      {Type::FuncSkillAttrChangeLimit, {0, crit, 1000, 2000, 0}, limit(11, 1), 0},
      {Type::FuncSkillAttrChangeLimit, {11, crit, 1000, 2000, 2}, limit(11, 1), 0},
      {Type::FuncAddSkillRange, {0, kSure, 1000}, range(11), kValue * 2, 1},
      {Type::FuncAddSkillRange, {-2, kSure, 1000}, range(11), 0},
      {Type::FuncAtkSpeedHpLow, {10000, 5000}, speed, 5000 * FP::EN4},
      {Type::FuncAtkSpeedHpLow, {0, 5000}, speed, 0},
      {Type::FuncAddBuffAttr, {5, crit, 1000}, ofBuff, kValue * 2},
      {Type::FuncAddBuffAttr, {6, crit, 1000}, ofBuff, 0},
  };
  for (const Case& each : cases) {
    SCOPED_TRACE(testing::Message() << "case " << &each - cases << " of type " << static_cast<int>(each.func));
    const int32_t id = world.Buff(hero, {.func = each.func, .params = each.params, .stacks = 2});
    // Drops the draws counted so far, so that the check below sees those of the question alone.
    world.Draws();
    EXPECT_EQ(each.ask(), each.expected);
    EXPECT_EQ(world.Draws(), each.draws);
    // Also keeps this buff from adding to the answers of the next row.
    buffs.RmvBuff(id);
    EXPECT_EQ(each.ask(), FP::Zero) << "after its end";
  }
}

// The fifth parameter, 2, is the number of answers that the buff has in it. It could live for 9
// seconds and only two frames pass, so it is the questions that end it.
TEST(BuffSkills, AreUsedUpByQuestions) {
  TestWorld world;
  ActorEntity& hero = world.Hero();
  const int32_t id =
      world.Buff(hero, {.func = Type::FuncSkillAttrChange, .params = {0, kSure, 13, 1000, 2}, .seconds = 9});
  for (bool stays : {true, false}) {
    hero.BuffMgr->ProcessAdjustAttrValue(11, 0, ActorAttrDataType::CritRatio);
    world.Frames(1);
    EXPECT_EQ(hero.BuffMgr->GetBuffItem(id) != nullptr, stays);
  }
}

// ShownAttrValue must not disturb the battle: it takes no draw and uses up no answer. A chance of
// 5000 isn't sure, so it is shown as zero.
TEST(BuffSkills, TellViewsWhatIsSureAndStayAsTheyAre) {
  for (const auto& [func, chance, shown] : {std::tuple(Type::FuncSkillAttrChange, kSure, kValue),
                                            std::tuple(Type::FuncSkillAttrChange, 5000, FP::Zero),
                                            std::tuple(Type::FuncSkillAttrChange2, kSure, kValue)}) {
    TestWorld world;
    ActorEntity& hero = world.Hero();
    const int32_t id = world.Buff(hero, {.func = func, .params = {0, chance, 13, 1000, 2}, .seconds = 9});
    world.Draws();
    // Five questions are more than the two answers that the last parameter allows.
    for (int32_t i = 0; i < 5; ++i) {
      EXPECT_EQ(hero.BuffMgr->ShownAttrValue(11, 0, ActorAttrDataType::CritRatio), shown);
    }
    EXPECT_EQ(world.Draws(), 0u);
    // ProcessAdjustAttrValue would have ended the buff by the frame after its second answer, so
    // one frame is enough to tell the difference.
    world.Frames(1);
    EXPECT_TRUE(hero.BuffMgr->GetBuffItem(id));
  }
}

// The skill takes a second and then has a cool-down of ten. The hero kills three monsters with it.
TEST(BuffSkills, ChangeCoolDowns) {
  constexpr int32_t kSkill = 101, kOther = 102;  // the first skill that the test world makes; no skill at all
  struct Case {
    const char* name;
    Type func;
    std::vector<int32_t> params;
    // Whether the buff comes while the skill still plays, or else during its cool-down.
    bool isPlaying;
    int32_t expected;  // how long the present status lasts in all, in tenths of a second
  };
  // The limit is compared before a kill counts, so the last step may pass it. With 1.5 seconds a
  // kill and a limit of 2, two kills count: 10 - 3 = 7 seconds. With 0.5 and a limit of 0.8, two
  // also count: 1 + 1 = 2 seconds. FuncReduceSkillCD takes half of the ten seconds once, and the
  // kills add nothing to that.
  const Case cases[] = {
      {"each kill, up to a limit", Type::FuncKillEnemyReduceCD, {kSkill, kSkill, 15000, 20000}, false, 70},
      {"by a share", Type::FuncKillEnemyReduceCD, {0, kSkill, 5000, 0, 1}, false, 12},
      {"of all skills", Type::FuncKillEnemyReduceCD, {0, 0, 10000}, false, 70},
      {"another skill", Type::FuncKillEnemyReduceCD, {kOther, kSkill, 10000}, false, 100},
      {"plays longer", Type::FuncKillEnemyAddSkillDuration, {kSkill, 5000, 8000}, true, 20},
      {"plays no more", Type::FuncKillEnemyAddSkillDuration, {kSkill, 5000, 8000}, false, 100},
      {"once, of all skills", Type::FuncReduceSkillCD, {0, 5000}, false, 50},
      {"once, of one", Type::FuncReduceSkillCD, {kSkill, 5000}, false, 50},
      {"once, of another", Type::FuncReduceSkillCD, {kOther, 5000}, false, 100},
  };
  for (const Case& each : cases) {
    SCOPED_TRACE(each.name);
    TestWorld world;
    ActorEntity& monster = world.Monster();
    SkillBaseConfg skill;
    skill.SkillType = SkillType::ATTACH_SKILL;
    skill.NoTargetCaster = skill.DynamicCD = 1;
    skill.SkillDurationTime = 1;
    skill.SkillCD = 10;
    // The rows name the skill by this number, so a different one would make them test nothing.
    ASSERT_EQ(world.Skill({}, skill), static_cast<uint32_t>(kSkill));
    monster.Caster->PlaySkill(kSkill);
    // At 30 frames a second, 5 frames lie within the second of play, and 35 are 5 frames into the
    // cool-down.
    world.Frames(each.isPlaying ? 5 : 35);
    world.Buff(monster, {.func = each.func, .params = each.params});
    // The monster bears the buff and cast the skill, so the kills are sent as its own events, with
    // the skill that the second parameter of FuncKillEnemyReduceCD has to match.
    for (int32_t kill = 0; kill < 3; ++kill) monster.Event.KillEntity.Send(world.Hero(), kSkill, 0);
    const FP tenths = monster.Caster->GetSkillCdCtrl(kSkill)->m_totalStatusTime * 10;
    // The added half rounds to the nearest tenth, so small errors of fixed-point numbers don't
    // matter.
    EXPECT_EQ((tenths + FP::Half).AsInt(), each.expected);
  }
}

// The caster's behaviour lengthens a buff that he gives to somebody else. The burn lasts 1 second
// by itself, and 10000 adds a second for each of the two stacks: 1 + 2 = 3.
TEST(BuffSkills, MakeTheirBuffsLastLonger) {
  constexpr int32_t kBurn = static_cast<int32_t>(BuffStateID::BUFF_STATE_BURN);
  struct Case {
    Type func;
    std::vector<int32_t> params;
    int32_t seconds;
  };
  const Case cases[] = {
      {Type::FuncAdjustTargetBuffTime, {1, 10000}, 3},    // a second for each of two stacks
      {Type::FuncAdjustTargetBuffTime, {2, 10000}, 1},    // another buff
      {Type::FuncAdjustTargetStateTime, {0, 10000}, 3},   // whatever the target's state
      {Type::FuncAdjustTargetStateTime, {-1, 10000}, 1},  // only of negative ones
      {Type::FuncAdjustTargetStateTime, {kBurn, 10000}, 3},
      {Type::FuncAdjustTargetStateTime, {kBurn + 1, 10000}, 1},
  };
  for (const Case& each : cases) {
    SCOPED_TRACE(testing::Message() << "case " << &each - cases);
    TestWorld world;
    ActorEntity& hero = world.Hero();
    ActorEntity& monster = world.Monster();
    // Added and removed at once, only so that its configuration exists and its id is known. The
    // first row refers to it as buff 1.
    const int32_t burn = world.Buff(monster, {.state = BuffStateID::BUFF_STATE_BURN, .seconds = 1});
    ASSERT_EQ(burn, 1);
    monster.BuffMgr->RmvBuff(burn);
    world.Buff(hero, {.func = each.func, .params = each.params, .stacks = 2});
    // Goes through the damage helper with the hero as caster, since the behaviour that lengthens
    // the burn is his and not the monster's.
    world.Context().damageHelper->AddBuff(monster, hero, burn, 11, 0, 1, static_cast<int32_t>(each.func));
    // Looks 2 frames before the end and 2 after it: for 3 seconds at frames 88 and 92, for 1
    // second at 28 and 32.
    world.Frames(30 * each.seconds - 2);
    EXPECT_TRUE(monster.BuffMgr->GetBuffItem(burn));
    world.Frames(4);
    EXPECT_FALSE(monster.BuffMgr->GetBuffItem(burn));
  }
}

}  // namespace
}  // namespace BattleCore
