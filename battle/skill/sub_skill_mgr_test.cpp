/*
 * Checks which elements a skill has after sub-skills are added, removed, rejected and cleared, and
 * from which cast on they count. The fixture fills the tables with one skill and three sub-skills
 * that each give a different buff, so that the hero's buffs and the text from Elements() show what
 * was merged.
 */
#include "battle/skill/sub_skill_mgr.h"
#include "battle/buff/buff_manger.h"

#include <gtest/gtest.h>

#include "battle/display/skill_disp.h"
#include "battle/skill/skill_caster.h"
#include "battle/testing/test_world.h"

namespace BattleCore {
namespace {

// A skill that gives its caster a buff, and sub-skills that give more.
struct SubSkills : testing::Test {
  SubSkills() {
    for (int32_t i = 0; i < 4; ++i) buffs[i] = world.Buff(world.Monster(), {});
    SkillBaseConfg config;
    config.SkillType = SkillType::ATTACH_SKILL;
    config.NoTargetCaster = 1;
    config.SkillDurationTime = 9;
    skill = world.Skill(GivesBuff(0), config);
    for (uint32_t id : {1, 2, 3}) {
      const uint32_t disp = world.Skill(GivesBuff(id));
      world.Row<SubSkillConfg>([&](auto& row) {
        row.SkillID = id;
        row.SkillDispID = static_cast<int32_t>(disp);
        row.SkillDurationTime = static_cast<int32_t>(id);
        // The duration of 5 expected below rests on these modes: the longer of 1 and 2, which have
        // mode 1, plus the 3 of mode 2. The skill's own 9 doesn't count there.
        row.SkillDurationMode = id == 3 ? 2 : 1;
      });
    }
    world.Context();
  }
  SkillDispData GivesBuff(int32_t number) const {
    SkillDispData elements;
    elements.m_allElemBuff.resize(2);
    elements.m_allElemBuff[0].m_buffId = elements.m_allElemBuff[1].m_buffId = buffs[number];
    // A numbered element is merged from the skill but not from a sub-skill. So the skill alone
    // gives "00", and sub-skill 1 adds a single "1".
    elements.m_allElemBuff[1].m_elemIndex = 0;
    elements.m_allElemRotate.resize(1);
    return elements;
  }
  // For each element the sub-skill that it came from, 0 for the skill itself.
  std::string Elements() {
    std::string text;
    for (const SkillElemBuff& each : caster.GetSkillDispData(skill).m_allElemBuff) {
      text += std::to_string(each.m_subSkillID);
    }
    return text;
  }

  TestWorld world;
  int32_t buffs[4] = {};
  uint32_t skill = 0;
  // Its initializer uses `world`, so it must stay below that member. It runs before the
  // constructor's body, so the hero is asked for before the rows are added.
  SkillCaster& caster = *world.Hero().Caster;
};

TEST_F(SubSkills, AreAddedAndRejectedInStacks) {
  struct Step {
    char what;  // + add, - remove, x reject, o take the rejection back, 0 clear
    uint32_t subSkillId;
    const char* elements;
  };
  // Each step starts from what the last one left. The fourth holds back one of two stacks of
  // sub-skill 1, the fifth removes the other and the sixth the held one, so taking the rejection
  // back returns nothing. Sub-skill 9 has no row and adds no element.
  const Step steps[] = {
      {'+', 1, "001"}, {'+', 1, "001"}, {'+', 2, "0012"}, {'x', 1, "0012"}, {'-', 1, "002"},
      {'-', 1, "002"}, {'o', 1, "002"}, {'x', 1, "002"},  {'+', 1, "002"},  {'o', 1, "0021"},
      {'x', 2, "001"}, {'-', 2, "001"}, {'o', 2, "001"},  {'+', 9, "001"},  {'0', 0, "00"},
  };
  for (const Step& each : steps) {
    SCOPED_TRACE(std::string(1, each.what) + std::to_string(each.subSkillId));
    ASSERT_TRUE(caster.SubSkills.StartMergeSkill(skill));
    if (each.what == '+') caster.SubSkills.AddSubSkill(each.subSkillId);
    if (each.what == '-') caster.SubSkills.RemoveSubSkill(each.subSkillId);
    if (each.what == 'x') caster.SubSkills.RejectSubSkill(each.subSkillId);
    if (each.what == 'o') caster.SubSkills.RmvRejectSubSkill(each.subSkillId);
    if (each.what == '0') caster.SubSkills.ClearSubSkill();
    caster.SubSkills.EndMergeSkill();
    EXPECT_EQ(Elements(), each.elements);
  }
}

TEST_F(SubSkills, CountWithTheNextCast) {
  ActorEntity& hero = world.Hero();
  const auto add = [&](uint32_t id) {
    caster.SubSkills.StartMergeSkill(skill);
    caster.SubSkills.AddSubSkill(id);
    caster.SubSkills.EndMergeSkill();
  };
  add(1);
  EXPECT_EQ(caster.GetSkillDispData(skill).m_allElemRotate.size(), 1u) << "only the sub-skill's";
  caster.PlaySkill(skill);
  EXPECT_EQ(hero.BuffMgr->GetBuffStackNum(buffs[1]), 1);
  EXPECT_EQ(caster.GetSkillDurationTime(skill), FP(1));
  // The set with sub-skill 1 has been read, so it stays in memory while these changes make new
  // ones.
  add(2);
  add(3);
  world.Frames(2);
  EXPECT_EQ(hero.BuffMgr->GetBuffStackNum(buffs[2]), 0) << "the cast that runs stays as it is";
  caster.StopAllSkill();
  world.Seconds(2);
  caster.PlaySkill(skill);
  EXPECT_EQ(hero.BuffMgr->GetBuffStackNum(buffs[2]), 1);
  EXPECT_EQ(caster.GetSkillDurationTime(skill), FP(5)) << "the longest, and one that is added";
}

TEST_F(SubSkills, ChangeOneSkillAtATime) {
  caster.SubSkills.AddSubSkill(1);
  EXPECT_NE(world.Reported(), "");
  EXPECT_EQ(Elements(), "00");
  ASSERT_TRUE(caster.SubSkills.StartMergeSkill(skill));
  // Refused before the second skill is looked up, so that one needs no row.
  EXPECT_FALSE(caster.SubSkills.StartMergeSkill(skill + 1));
  EXPECT_NE(world.Reported(), "");
}

}  // namespace
}  // namespace BattleCore
