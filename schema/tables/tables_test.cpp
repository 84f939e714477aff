#include <gtest/gtest.h>

#include "base/codec/pb_buf.h"
#include "battle/config/monster.h"
#include "battle/display/skill_disp.h"
#include "schema/tables/table_text.h"

namespace {

using namespace BattleCore;

std::vector<MonsterCfg> ReadMonsters(std::string_view text) {
  const std::string bytes = PackTable(MonsterCfg::kTable, "monsters.txt", text);
  ProtoBase::PbReadBuf buf(reinterpret_cast<const uint8_t*>(bytes.data()), static_cast<int32_t>(bytes.size()));
  uint32_t head[5];
  for (uint32_t& value : head) buf.readUInt32(value);
  std::vector<MonsterCfg> rows(head[3]);
  for (MonsterCfg& row : rows) row.unpack(buf);
  EXPECT_EQ(buf.getLeftSize(), 0);
  return rows;
}

template <class F>
std::string ErrorOf(F read) {
  try {
    read();
  } catch (const GameError& error) {
    return error.what();
  }
  return "";
}

TEST(TableText, ATableIsReadByTheNamesOfItsColumns) {
  auto rows = ReadMonsters(
      "# monsters of the first chapter\n"
      "MonsterID\tType\tHp\tSkills\tDefaultAttr\tDefaultAttr.6.Value\r\n"
      "101\tBoss\t250.5\t7 8\t2,1,0.1 Atk,SUM_PERCENT_VAL\t-3\n"
      "\n"
      "102\t\t-0.0000000003\n");
  ASSERT_EQ(rows.size(), 2u);
  EXPECT_EQ(rows[0].Type, MonsterType::Boss);
  EXPECT_EQ(rows[0].Hp, 250 + FP::Half);
  EXPECT_EQ(rows[0].Skills[1], 8u);
  EXPECT_EQ(rows[0].DefaultAttr[0].DataType, ActorAttrDataType::Hp);
  EXPECT_EQ(rows[0].DefaultAttr[0].Value, FP::EN1);
  EXPECT_EQ(rows[0].DefaultAttr[1].AddType, ActorAttrAddType::SUM_PERCENT_VAL);
  EXPECT_EQ(rows[0].DefaultAttr[6].Value, FP(-3));
  EXPECT_EQ(rows[1].Hp, -FP::Precision);
}

TEST(TableText, WhatOnlyWindowsReadIsLeftOutByTheBattle) {
  const std::string text = "# ~\nMonsterID\t~IsShowHp\tAtk\n7\t1\t5\n";
  EXPECT_EQ(ReadMonsters(text)[0].Atk, 5);
  EXPECT_EQ(ErrorOf([&] { ReadMonsters(WithWindowColumns(text)); }),
            "monsters.txt:2: IsShowHp: MonsterCfg has no field IsShowHp");
  EXPECT_EQ(WithWindowColumns("# ~"), "# ~") << "nothing but a comment, without an end of line";
}

TEST(TableText, EveryFaultNamesItsPlace) {
  EXPECT_EQ(ErrorOf([] {
              ReadMonsters(
                  "MonsterID\tType\tHP\tHp\tSkills\tAtk\tModelScale.X\n"
                  "1x\tGiant\t\t1e5\t1 2 3 4 5 6\t3000000000\t\t9\n");
            }),
            "monsters.txt:1: HP: MonsterCfg has no field HP\n"
            "monsters.txt:1: ModelScale.X: MonsterCfg has no field ModelScale.X\n"
            "monsters.txt:2: MonsterID: \"1x\" is no number that fits\n"
            "monsters.txt:2: Type: MonsterType has no \"Giant\"\n"
            "monsters.txt:2: Hp: \"1e5\" is no decimal number\n"
            "monsters.txt:2: Skills: Skills holds 5 at most\n"
            "monsters.txt:2: Atk: \"3000000000\" is no number that fits\n"
            "monsters.txt:2: \"9\" stands behind the last column");
  EXPECT_EQ(ErrorOf([] { ReadMonsters("MonsterID\n# \xC0\xCF\xCA\xF3\n7\n"); }),
            "monsters.txt:2: this is no UTF-8");
  EXPECT_EQ(ErrorOf([] { ReadMonsters("# all\rMonsterID\r7\r"); }),
            "monsters.txt:1: these are the line ends of an old Mac");
}

TEST(TableText, ARowThatNamesAMissingOneIsNamedWithItsPlace) {
  TableKeys models;
  models.Add("Models.txt", "ModelID\n3 \n");  // the space doesn't count
  const auto isThere = [&](std::string_view, std::string_view cell) {
    if (!models.Has(cell)) throw GameError("is missing");
  };
  EXPECT_EQ(ErrorOf([&] {
              PackTable(MonsterCfg::kTable, "monsters.txt", "MonsterID\tModelID\n101\t3\n102\t4\n", isThere);
            }),
            "monsters.txt:3: ModelID: is missing");
}

TEST(TableText, AKeyThatComesTwiceIsNamedWithBothPlaces) {
  TableKeys keys;
  // Rows of the same plant stand together.
  keys.Add("plant/Levels.txt", "PlantID\tLevel\n7\t1\n7\t2\n# more\n8\t1\n");
  EXPECT_EQ(ErrorOf([&] { keys.Add("pet/Levels.txt", "PlantID\tLevel\n9\t1\n8\t1\n9\t2\n"); }),
            "pet/Levels.txt:3: 8: is there already, at plant/Levels.txt:5\n"
            "pet/Levels.txt:4: 9: is there already, at pet/Levels.txt:2");

  TableKeys numbers("ItemID");
  EXPECT_EQ(ErrorOf([&] { numbers.Add("Goods.txt", "\xEF\xBB\xBF# things\nItemID\tName\n7\thoe\n7\trake\n"); }),
            "Goods.txt:4: 7: is there already, at Goods.txt:3");

  TableKeys pairs("PlantID,Star");
  EXPECT_EQ(ErrorOf([&] { pairs.Add("Stars.txt", "PlantID\tCost\tStar\n7\t5\n7\t5\t1\n8\t5\t1\n7\t6\t0\n"); }),
            "Stars.txt:5: 7 0: is there already, at Stars.txt:2");
  EXPECT_EQ(ErrorOf([&] { pairs.Add("More.txt", "PlantId\tStar\n9\t0\n10\t0\n"); }),
            "More.txt:1: the column PlantID is missing");
}

TEST(RecordText, IndentedLinesFillTheRecordAboveThem) {
  const std::string text =
      "m_allElemBullet\n"
      "  m_triggleStart TimeEvent,0.5\n"
      "  m_bulletData\n"
      "    m_position\n"
      "      m_posOffset 0,1,0\n"
      "    m_initMoveSpeed 12.5\n"
      "m_allElemBullet\n";
  SkillDispData skill;
  ReadRecord(SkillDispData::kTable, "101.txt", text, &skill);
  ASSERT_EQ(skill.m_allElemBullet.Count(), 2);
  const SkillBulletData& bullet = skill.m_allElemBullet[0].m_bulletData;
  EXPECT_EQ(bullet.m_position.m_posOffset, TSVector::up);
  EXPECT_EQ(bullet.m_initMoveSpeed, 12 + FP::Half);
  EXPECT_EQ(skill.m_allElemBullet[1].m_bulletData.m_initMoveSpeed, FP(10));
  EXPECT_EQ(RecordText(SkillDispData::kTable, &skill), text);

  EXPECT_EQ(ErrorOf([&] {
              ReadRecord(SkillDispData::kTable, "101.txt", "m_allElemBullet\n    m_gid 1\n  m_bulletData\n  x 1\n",
                         &skill);
            }),
            "101.txt:2: m_gid: too far to the right: there is no record above it\n"
            "101.txt:4: x: SkillElemBullet has no field x");
}

}  // namespace
