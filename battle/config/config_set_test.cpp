/*
 * Tests the look-ups of the managers and what happens to damaged or incomplete tables. Apart from
 * the first test, which reads a folder of tables, the tests write a few small tables as text,
 * build a ConfigSet from them and ask its managers. ErrorOf returns the error of a set that can't
 * be built, and Reports collects the log where faults are reported instead. Waves and skills are
 * read on request, so their faults appear only after the look-up.
 */
#include "battle/config/config_set.h"

#include <gtest/gtest.h>

#include <random>
#include <thread>

#include "battle/config/battle_plant_cfg_mgr.h"
#include "battle/config/buff_config_mgr.h"
#include "battle/config/level_cfg_mgr.h"
#include "battle/config/monster_config_mgr.h"
#include "battle/config/param_config_mgr.h"
#include "battle/config/player_config_mgr.h"
#include "battle/config/skill_config_mgr.h"
#include "battle/files/config_folder.h"
#include "battle/files/config_texts.h"
#include "battle/record/start_level_param.h"

namespace BattleCore {
namespace {

// Collects the log so that a test can compare it. Lines up to the level of a warning that begin
// with the text for a failed load are left out, because the tests give only a few tables. More
// severe lines are kept whatever their text.
struct Reports : Reporter {
  void Report(ReportLevel level, const std::string& line) override {
    if (level > ReportLevel::Warning || !line.starts_with("加载资源失败")) text += line + "\n";
  }
  void ReportException(const std::string&, const std::string&) override {}
  std::string text;
};

// Builds a set that refuses faults and returns the message, or an empty text if the set could be
// built. Only a GameError is caught, so an exception of another type fails the test.
std::string ErrorOf(const ConfigSource& source) {
  try {
    ConfigSet config(source);
  } catch (const GameError& error) {
    return error.what();
  }
  return "";
}

// The numbers as bytes, the lowest byte first.
std::string Numbers(std::initializer_list<uint32_t> values) {
  std::string bytes;
  for (uint32_t value : values) {
    // The product is worked out before the shift, so the steps are 0, 8, 16 and 24 bits, and the
    // cast keeps the lowest byte. 258 becomes the bytes 2, 1, 0, 0.
    for (int32_t i = 0; i < 4; ++i) bytes += static_cast<char>(value >> 8 * i);
  }
  return bytes;
}

TEST(ConfigSet, TheSmallestLevelIsThere) {
  const ConfigFolder folder("content/battle/smallest/tables");
  const ConfigSet config(folder);
  StartLevelParam start;
  ReadRecordFile("content/battle/smallest/win.txt", start);
  // The level comes from the recorded start, so the record and the tables must belong together.
  const LevelBaseConfig* level = config.Level.GetLevelBaseCfg(start.m_levelID);
  ASSERT_TRUE(level);
  EXPECT_EQ(config.Level.GetLevelWaves(level->LevelID).Count(), 1);
  EXPECT_EQ(config.Level.GetChapterUnlockIdx(config.Level.GetChapterCfg(level->ChapterID)),
            (List<int32_t>{6, 7, 8}));
  EXPECT_EQ(config.Param.GetFloatParam(FuncIdDef::FightEndDelayTime), FP(2));
  EXPECT_EQ(start.m_battlePlayerCreateParam[0].m_baseAttrData.Hp, 100);
}

// A reference of 0 means none: neither ModelID 0 nor the two zeros in Skills are reported. The
// faults of levels come before those of monsters, because ConfigSet checks Level first.
TEST(ConfigSet, BrokenReferencesAreRefusedWithTheirPlace) {
  EXPECT_EQ(ErrorOf(ConfigTexts{{"MonsterCfg", "MonsterID\tModelID\tSkills\n1\t0\n2\t9\t0 0 5"},
                                {"LevelBaseConfig", "LevelID\tChapterID\n1\t3"}}),
            "LevelBaseConfig 1: ChapterID 3 is not in ChapterConfig\n"
            "MonsterCfg 2: ModelID 9 is not in ModelConfig\n"
            "MonsterCfg 2: Skills 5 is not in SkillBaseConfg");
  // A buff without any row of values is an error of its own, raised even though no reference is
  // broken. The text must match the message letter by letter, spelling included.
  EXPECT_EQ(ErrorOf(ConfigTexts{{"BuffConfig", "BuffID\n7"}}), "Inalid buff config, no attr config, BuffID[7]");
}

TEST(ConfigSet, ARowThatNamesAMissingOneIsReportedAndStaysAfterAnUpdate) {
  const ConfigTexts texts{{"MonsterCfg", "MonsterID\tModelID\n1\t0\n2\t9"},
                          {"ChapterConfig", "ChapterID\tMapID\n3\t8\n4\t0"},
                          {"LevelBaseConfig", "LevelID\tChapterID\n1\t3\n2\t4"},
                          {"LevelWaveConfig/LevelWaveConfig2", "LevelID\tMonsterID\n2\t1\n2\t5"}};
  Reports reports;
  const ConfigSet config(texts, &reports, TableFaults::Report);
  EXPECT_TRUE(config.Monster.GetMonsterCfg(2));
  EXPECT_TRUE(config.Level.GetLevelBaseCfg(1));
  // This call reads the wave file of level 2, and only then is its missing monster 5 reported. It
  // must therefore stay before the loop over the faults. Both waves are kept, also the one that
  // names the missing monster.
  EXPECT_EQ(config.Level.GetLevelWaves(2).Count(), 2);
  for (const char* fault :
       {"MonsterCfg 2: ModelID 9", "ChapterConfig 3: MapID 8", "LevelWaveConfig 2: MonsterID 5"}) {
    EXPECT_NE(reports.text.find(fault), std::string::npos) << fault;
  }
}

// The same fault that stops a set with TableFaults::Refuse costs only the faulty buff here: 7
// isn't found, but 8 is.
TEST(ConfigSet, ABuffWithoutValuesKeepsNoOtherAwayAfterAnUpdate) {
  const ConfigTexts texts{{"BuffConfig", "BuffID\n7\n8"}, {"BuffAttrConfig", "BuffID\tStackNum\n8\t1"}};
  Reports reports;
  const ConfigSet config(texts, &reports, TableFaults::Report);
  EXPECT_FALSE(config.Buff.GetBuffConfig(7));
  EXPECT_TRUE(config.Buff.GetBuffConfig(8));
  EXPECT_NE(reports.text.find("no attr config, BuffID[7]"), std::string::npos) << reports.text;
}

TEST(ConfigSet, OfRowsWithTheSameKeyTheFirstCounts) {
  Reports reports;
  const ConfigTexts texts{{"GCDConfig", "ID\tCD\n7\t1\n7\t2\n8\t3"},
                          {"FuncParamConfig", "FuncID\tFuncVal\n517\t1\n517\t2.75"},
                          {"SubSkillAttrConfig", "SkillID"},
                          {"BuffStateForbidRule", "StateID"}};
  const ConfigSet config(texts, &reports);
  EXPECT_EQ(config.Skill.GetSkillGCDCfg(7)->CD, FP(1));
  EXPECT_EQ(config.Skill.GetSkillGCDCfg(8)->CD, FP(3));
  // The comparison is exact, so it also proves that nothing else was reported. The blank at the
  // end belongs to the message, while the line break comes from Reports.
  EXPECT_EQ(reports.text, "配置表: GCDConfig 第2行 有重复键值: 7 \n");
  // Of parameters with the same number the last one counts, unlike in other tables.
  EXPECT_EQ(config.Param.GetIntParam(FuncIdDef::GridSize), 2);
}

// The index begins with the number of parts. For each part follow its number, the count of its
// rows and their IDs: 2, 2, 10, 11 means part 2 with the two rows 10 and 11.
TEST(ConfigSet, MonstersMayBeKeptInParts) {
  ConfigTexts texts{{"MonsterCfg/MonsterCfg2", "MonsterID\tAtk\n10\t2\n11\t2\n12\t2"},
                    {"MonsterCfg/MonsterCfg5", "MonsterID\tAtk\n11\t5"}};
  // The index: part 2 has the rows 10 and 11, part 5 also has 11, and part 6 is missing. Row 12 isn't in the
  // index.
  texts.SetBytes("MonsterCfg/MonsterCfgSplistInfo", Numbers({3, 2, 2, 10, 11, 5, 1, 11, 6, 1, 13}));
  const ConfigSet config(texts);
  EXPECT_EQ(config.Monster.GetMonsterCfg(10)->Atk, 2);
  // Row 11 is listed for both parts, and the later one counts.
  EXPECT_EQ(config.Monster.GetMonsterCfg(11)->Atk, 5);
  // Row 12 stands in the file of part 2, but a row that the index doesn't list is not found.
  EXPECT_FALSE(config.Monster.GetMonsterCfg(12));
  EXPECT_FALSE(config.Monster.GetMonsterCfg(13));
  // One part, number 2, which claims nine rows although only one ID follows.
  texts.SetBytes("MonsterCfg/MonsterCfgSplistInfo", Numbers({1, 2, 9, 10}));
  EXPECT_EQ(ErrorOf(texts), "the index of a table's parts is cut short");
}

TEST(ConfigSet, WavesAreReadWhenALevelStarts) {
  const ConfigTexts texts{{"LevelWaveConfig/LevelWaveConfig12", "LevelID\tWaveID\n12\t1\n12\t2"},
                          {"LevelWaveConfig/LevelWaveConfig13", "LevelID\tMonsterID\n13\t4"}};
  const ConfigSet config(texts);
  std::vector<std::thread> battles;
  for (int32_t i = 0; i < 4; ++i) {
    // Four threads ask for the same level, which none has read before, so the first read happens
    // while others may be waiting for it.
    battles.emplace_back([&] { EXPECT_EQ(config.Level.GetLevelWaves(12)[1]->WaveID, 2); });
  }
  // The threads use `config` by reference, so they must end before the test does.
  for (std::thread& battle : battles) battle.join();
  // A level without a file has no waves, and that is no error.
  EXPECT_TRUE(config.Level.GetLevelWaves(99).Empty());
  // Monster 4 doesn't exist. The set could still be built, because the file of level 13 is first
  // read and checked by this call.
  EXPECT_THROW(config.Level.GetLevelWaves(13), GameError);
}

TEST(ConfigSet, DamagedTablesAreNoticed) {
  ConfigTexts texts{{"ModelConfig", "ModelID\tModelScale\n1\t1\n2\t0.5"}};
  const std::string good = texts.Load("ModelConfig");
  texts.SetBytes("ModelConfig", good.substr(0, good.size() - 1));
  EXPECT_EQ(ErrorOf(texts), "ModelConfig is cut short: 2 rows don't fit into 233 bytes");
  // The fixed seed gives the same damage in each run, so a failure can be repeated.
  std::mt19937 random(1);
  for (int32_t round = 0; round < 200; ++round) {
    // The remainder is always less than the full size, so at least one byte is missing in each
    // round. Up to three of the bytes left are then overwritten.
    std::string damaged = good.substr(0, random() % good.size());
    for (int32_t i = 0; i < 3 && !damaged.empty(); ++i)
      damaged[random() % damaged.size()] = static_cast<char>(random());
    texts.SetBytes("ModelConfig", damaged);
    // The result doesn't matter: the set may be built or refused with a GameError. A crash or
    // another exception would fail the test.
    ErrorOf(texts);
  }
}

// Skill 5 has two directions but one damage ratio, and the ratio that is missing is filled up with
// 1. Skill 6 has a direction that can't be read.
TEST(ConfigSet, SkillsAreReadFromTheirOwnFiles) {
  const ConfigTexts texts{{"SkillDisp/5",
                           "m_allElemBullet\n"
                           "  m_bulletData.m_fireGroup.m_fixedDir DirForward DirBackward\n"
                           "  m_bulletData.m_fireGroup.m_fixDirDamageRatio 0.5"},
                          {"SkillDisp/6", "m_allElemBullet\n  m_bulletData.m_fireGroup.m_fixedDir 23"}};
  Reports reports;
  const ConfigSet config(texts, &reports);
  const SkillDispData& skill = config.SkillDisp.GetSkillDispData(5);
  EXPECT_EQ(skill.m_allElemBullet[0].m_bulletData.m_fireGroup.m_fixDirDamageRatio, (List<FP>{FP::Half, FP::One}));
  // The same address shows that the skill was kept and not read again.
  EXPECT_EQ(&skill, &config.SkillDisp.GetSkillDispData(5));
  EXPECT_THROW(config.SkillDisp.GetSkillDispData(6), GameError);
  reports.text.clear();
  // A skill without a file is empty and leaves a line in the log, even in a set that refuses
  // faults. Only a file that can't be read raises an error there.
  EXPECT_TRUE(config.SkillDisp.GetSkillDispData(7).m_allElemBullet.empty());
  EXPECT_EQ(reports.text, "load skill disp failed: SkillDisp/7\n");
  reports.text.clear();
  const ConfigSet updated(texts, &reports, TableFaults::Report);
  EXPECT_TRUE(updated.SkillDisp.GetSkillDispData(6).m_allElemBullet.empty());
  EXPECT_NE(reports.text.find("load skill disp failed: SkillDisp/6: "), std::string::npos) << reports.text;
}

// Stacks are found by count, and a count outside the list gets the nearest end: 7 finds the row
// for two stacks and 0 the row for one.
TEST(BuffConfig, StackCountsAndStates) {
  const ConfigTexts texts{{"BuffConfig", "BuffID\tReplaceType\n1\t0\n2\tBUFF_REPLACE_REPEAT_ADD_ATTR"},
                          {"BuffAttrConfig", "BuffID\tStackNum\n1\t1\n1\t2\n1\t4\n2\t3\n2\t5"},
                          {"BuffStateForbidRule", "StateID\tStunForbid\tFreezeForbid\n33\t1\t1\n124\t1\t0"}};
  const ConfigSet config(texts);
  const BuffConfigClient* buff = config.Buff.GetBuffConfig(1);
  EXPECT_EQ(buff->GetBuffMaxStackNum(), 2);  // the missing row for three stacks ends the list
  EXPECT_EQ(buff->FindAttr(7)->StackNum, 2);
  EXPECT_EQ(buff->FindAttr(0)->StackNum, 1);
  // With this ReplaceType only the first row is kept, and its 3 is the highest stack count
  // although the list has one entry.
  ASSERT_EQ(config.Buff.GetBuffConfig(2)->listAttrConfig.Count(), 1);
  EXPECT_EQ(config.Buff.GetBuffConfig(2)->GetBuffMaxStackNum(), 3);
  EXPECT_EQ(config.Buff.GetStateRelate(1, 33), StateRelateType::StateReplaceAndMutex);
  EXPECT_EQ(config.Buff.GetStateRelate(3, 33), StateRelateType::StateReplaceAndMutex);
  // The order of the arguments matters: the rule of state 33 has an effect on 1, but not the other
  // way round.
  EXPECT_EQ(config.Buff.GetStateRelate(33, 1), StateRelateType::StateExist);
  EXPECT_FALSE(config.Buff.GetBuffForbidRule(124));
}

// Levels 1 and 2 both use the row of level 1, and ratio type 2 at level 3 is 1.5, so each adds 10
// * 1.5 = 15. The nines of level 2 are never used, since only the last level's ratios count. The
// Hp entry is skipped because of INVAL_VAL.
TEST(PlantConfig, GrowsByTheRowInForceAtTheRatioOfTheLastLevel) {
  const ConfigTexts texts{{"PlantUpLevelConfig",
                           "PlantID\tLevel\tGrowthRatioType\tGrowImpactData\n"
                           "1\t1\t2\tAtk,ABSOLUTE_VAL,10 Hp,INVAL_VAL,5\n"
                           "1\t3\t6\tAtk,ABSOLUTE_VAL,20"},
                          {"PlantLvUpMultiplyingConfig", "Level\tGrowthRatioVal\n2\t9 9 9 9 9\n3\t1 1.5 1 1 1"}};
  const ConfigSet config(texts);
  const List<ResAttrImpactData> growth = config.Plant.GetPlantLvUpAttrConfig(1, 3);
  ASSERT_EQ(growth.Count(), 3);
  EXPECT_EQ(growth[0].Value, FP(15));
  EXPECT_EQ(growth[1].Value, FP(15));
  EXPECT_EQ(growth[2].Value, FP::Zero);  // there is no sixth ratio
  EXPECT_TRUE(config.Plant.GetPlantLvUpAttrConfig(1, 0).empty());
}

// The order of the two plants in a formula doesn't matter, but a plant pairs with itself only if a
// formula says so, as 1 does and 2 doesn't.
TEST(PlantConfig, HybridsAndSwallowers) {
  const ConfigTexts texts{{"PlantConfig",
                           "PlantID\tPlantType\tFormulaPlantID\n"
                           "1\tPLANT_TYPE\n2\tPLANT_TYPE\n"
                           "8\tHYBRID_PLANT_TYPE\t1 2\n9\tHYBRID_PLANT_TYPE\t1 1"},
                          {"BattleSpPlantMergeCfg", "PlantID\tmergeLv\tFuncParam\n1\t3\t2\n1\t4\t5"},
                          {"PlantHybridUpLevelConfig", "PlantID\tLevel\n8\t4"}};
  const ConfigSet config(texts);
  EXPECT_EQ(config.Plant.GetHybridPlantConfig(1, 2)->PlantID, 8);
  EXPECT_EQ(config.Plant.GetHybridPlantConfig(2, 1)->PlantID, 8);
  EXPECT_EQ(config.Plant.GetHybridPlantConfig(1, 1)->PlantID, 9);
  EXPECT_FALSE(config.Plant.GetHybridPlantConfig(2, 2));
  EXPECT_TRUE(config.Plant.HasHybridPlantConfig(2));
  // Plant 8 is the result of a formula and not a part of one.
  EXPECT_FALSE(config.Plant.HasHybridPlantConfig(8));
  // The level for 0 to 6 swallowed plants: two are needed for level 3 and five for level 4. With
  // fewer than two it is 0.
  const int32_t levels[] = {0, 0, 3, 3, 3, 4, 4};
  for (int32_t swallowed = 0; swallowed < 7; ++swallowed) {
    EXPECT_EQ(config.Plant.GetSwallowPlantLv(1, swallowed), levels[swallowed]);
  }
  RowList<PlantHybridUpLevelConfig> rows;
  // True says that the plant has rows at all, even if none applies yet: the only row of plant 8 is
  // for level 4. Plant 9 has no rows, so the answer is false.
  EXPECT_TRUE(config.Plant.GetAllHybridUpLevelConfigByPlantId(8, 1, rows));
  EXPECT_TRUE(rows.Empty());
  EXPECT_FALSE(config.Plant.GetAllHybridUpLevelConfigByPlantId(9, 1, rows));
}

TEST(OtherConfig, LookUpsWithRulesOfTheirOwn) {
  const ConfigTexts texts{
      {"EliteRecycleConfig", "ItemType\tMergeLv\tGetExp\n1\t1\t10\n1\t2\t20"},
      {"ElementEngraveLevelConfig", "EngraveID\tEngraveLv\tBuildID\n1\t1\t5\n1\t2\t0\n1\t3\t6"},
      {"SubSkillAttrConfig", "SkillID\tStackNum\n1\t1\n1\t3\n1\t3\n1\t5"},
      {"PlayerModelPairConfig", "BodyType\tClothId\tModelID\n1\t5\t77"},
      {"LeagueBossGamePlayScoreConfig", "ID\tBossScore\tNormalScore\n1\t100\t7"}};
  const ConfigSet config(texts);
  EXPECT_EQ(config.Level.GetEliteRecycleCfg(BattleItemType::BATTLE_ITEM_TYPE_PLANT, 2)->GetExp, 20);
  // No row has merge level 9, so the first row of the item type counts.
  EXPECT_EQ(config.Level.GetEliteRecycleCfg(BattleItemType::BATTLE_ITEM_TYPE_PLANT, 9)->GetExp, 10);
  EXPECT_FALSE(config.Level.GetEliteRecycleCfg(BattleItemType::BATTLE_ITEM_TYPE_ADDGRID, 1));
  // Of the levels up to 2, the first gives build 5 and the second has 0, which is left out.
  EXPECT_EQ(config.KeYin.GetElementEngraveLevelBuildBox(1, 2).Count(), 1);
  // The row with the highest StackNum that isn't above the stack counts, and below the first row
  // the first one does. Stack 4 therefore finds 3.
  const int32_t inForce[] = {1, 1, 1, 3, 3, 5, 5};
  for (int32_t stack = 0; stack < 7; ++stack) {
    EXPECT_EQ(config.Skill.GetSubSkillAttrConfig(1, stack)->StackNum, inForce[stack]);
  }
  // Body type 0 finds the row whose BodyType is 1. Without a fitting row the answer is 0.
  EXPECT_EQ(config.Model.GetFashionModelId(0, 5), 77u);
  EXPECT_EQ(config.Model.GetFashionModelId(2, 5), 0u);
  EXPECT_EQ(config.DropItem.GetLeagueBossMonsterScore(1, MonsterType::WorldBoss), 100);
  EXPECT_EQ(config.DropItem.GetLeagueBossMonsterScore(1, MonsterType::Elite), 7);
}

}  // namespace
}  // namespace BattleCore
