/*
 * Checks when a player's spells can be cast, what they cost and how they are cast by themselves,
 * all against a simulated battle. The fixture registers two skills and enters them in the player's
 * saved record. A test may go on changing records and config rows until its first call of Mgr(),
 * which starts the battle and hands out the manager under test. Where a test casts several times,
 * it stops the running skill and lets two frames pass in between.
 */
#include "battle/player/battle_player_ao_shu_mgr.h"
#include "battle/config/level.h"

#include <gtest/gtest.h>

#include "battle/player/battle_player.h"
#include "battle/player/gp_skill_temp_data.h"
#include "battle/skill/skill_caster.h"
#include "battle/testing/test_world.h"

namespace BattleCore {
namespace {

// The player has two spells that cost 10 and 20 mana.
struct Spells : testing::Test {
  Spells() {
    SkillBaseConfg config;
    config.SkillType = SkillType::ATTACH_SKILL;
    config.NoTargetCaster = 1;
    for (uint32_t cost : {10, 20}) {
      config.CostMP = cost;
      skills.push_back(world.Skill({}, config));
      world.PlayerRecord().AoShuEntrys.emplace_back().SkillID = static_cast<int32_t>(skills.back());
    }
  }
  // Records and config rows have to be filled in before the first call. The perks test calls this
  // again and again and expects its mana to carry over, so a repeated start must leave the running
  // battle as it is.
  BattlePlayerAoShuMgr& Mgr() {
    world.Start();
    return *world.Player().m_playerAoShuMgr;
  }

  TestWorld world;
  std::vector<uint32_t> skills;
};

TEST_F(Spells, NeedMana) {
  BattlePlayerAoShuMgr& spells = Mgr();
  EXPECT_FALSE(spells.PlayAoShuSkill(skills[0]));
  spells.AddMP(15);
  EXPECT_FALSE(spells.PlayAoShuSkill(skills[1])) << "too dear";
  EXPECT_FALSE(spells.PlayAoShuSkill(skills[1] + 1)) << "not his own";
  EXPECT_TRUE(spells.PlayAoShuSkill(skills[0]));
  // 15 - 10 = 5, so the two refused casts took nothing.
  EXPECT_EQ(spells.GetMp(), 5);
  ASSERT_EQ(spells.AoShuCDDataList.Count(), 1);
  EXPECT_EQ(spells.AoShuCDDataList[0].UseCnt, 1);
}

TEST_F(Spells, CoolDownForAWhileAndForSomeStages) {
  world.Row<ChapterConfig>([](auto& row) {
    row.ChapterID = 2;
    row.MapID = 1;
    row.StageCount = 3;
    row.AoShuTimeCD = 2;
    row.AoShuLevelCD = 1;
  });
  world.Row<LevelBaseConfig>([](auto& row) {
    row.LevelID = 2;
    row.ChapterID = 2;
    row.Stage = 2;
  });
  world.Row<LevelWaveConfig>([](auto& row) {
    row.LevelID = 2;
    row.WaveID = row.PathID = 1;
  });
  world.startParam.m_levelID = 2;
  // The level is stage 2 and spells rest for one stage. The first spell was used in stage 1 and
  // waits only for the 2 seconds; the second was used in stage 2 and stays blocked after them.
  for (int32_t i : {0, 1}) {  // the second one was used in this very stage
    BattleAoShuCDData& used = world.PlayerRecord().AoShuCDDataList.emplace_back();
    used.SkillID = skills[i];
    used.UseDay = i + 1;
  }
  world.PlayerRecord().hp = 100;
  world.PlayerRecord().mp = 40;
  BattlePlayerAoShuMgr& spells = Mgr();
  EXPECT_EQ(spells.GetMp(), 40) << "what the last stage left";
  EXPECT_FALSE(spells.PlayAoShuSkill(skills[0])) << "the seconds count from the beginning of the stage";
  world.Seconds(2);
  EXPECT_FALSE(spells.PlayAoShuSkill(skills[1])) << "not in this stage";
  EXPECT_TRUE(spells.PlayAoShuSkill(skills[0]));
}

TEST_F(Spells, AreCheaperAndGiveManaBackWithPerks) {
  // The comma operator starts the battle before the perks of its player are looked up.
  GPSkillTempData& perks = *(Mgr(), world.Player().m_GPSkillTempData);
  // A quarter off 10 leaves 7.5, which is cut to 7. The rate of 2 further down would give a
  // negative price, and 0 is expected instead.
  perks.m_decreCostMpRate = FP::EN2 * 25;
  EXPECT_EQ(Mgr().GetAoShuSkillMpCost(10), 7);
  perks.m_decreCostMpRate = 2;
  EXPECT_EQ(Mgr().GetAoShuSkillMpCost(10), 0);
  perks.m_decreCostMpRate = 0;
  perks.m_runAoShuReturnMPRate = 2;
  perks.m_runAoShuReturnMPNum = 5;
  perks.m_runAoShuReturnMPLimit = 7;
  Mgr().AddMP(30);
  // The result is dropped here. The check at the end expects 2 draws: one for each cast that could
  // still give mana back, none for the third.
  world.Draws();
  // 30 - 10 + 5 = 25, then 25 - 10 + 2 = 17 because only 2 of the limit of 7 are left, then 17 -
  // 10 = 7.
  int32_t mp[] = {25, 17, 7};  // five back, then the last two, then none
  for (int32_t left : mp) {
    EXPECT_TRUE(Mgr().PlayAoShuSkill(skills[0]));
    EXPECT_EQ(Mgr().GetMp(), left);
    Mgr().MainAoShuEntity->Caster->StopAllSkill();
    world.Frames(2);
  }
  EXPECT_EQ(world.Draws(), 2u);
}

TEST_F(Spells, ComeByThemselvesOneAfterTheOther) {
  BattlePlayerAoShuMgr& spells = Mgr();
  std::string mana;
  for (int32_t i = 0; i < 7; ++i) {
    spells.AddMP(5);
    spells.CheckNeedPlayAuShu();
    mana += std::to_string(spells.GetMp()) + " ";
    spells.MainAoShuEntity->Caster->StopAllSkill();
    world.Frames(2);
  }
  // The first spell goes off at 10. After it the second one is next, so the mana passes 10 and 15
  // untouched and is spent at 20.
  EXPECT_EQ(mana, "5 0 5 10 15 0 5 ");
}

}  // namespace
}  // namespace BattleCore
