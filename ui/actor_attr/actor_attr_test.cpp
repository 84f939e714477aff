#include "config/rows/attribute.h"
#include "config/rows/plant.h"
#include "config/tables/test_tables.h"
#include "ui/actor_attr/actor_attr_texts.h"

#include <gtest/gtest.h>

TEST(ActorAttributes, AreWordedByTheirTables) {
  TestTables tables;
  tables.Add<ResDef::AttrDataConfig>("AttrID\tAttrShowName\tIsShowPercent\n1\tAttack\t0\n14\tSteady\t1\n");
  tables.Add<ResDef::SpecialAttrDataConfig>(
      "AttrID\tAttrShowName\tIsShowPercent\n10001\tRange\t0\n10002\tLife\t0\n10004\tSpeed\t0\n");
  tables.Add<ResDef::PlantConfig>("PlantID\tShowAttrList.0.ShowValue\tShowAttrList.1.ShowValue\n5\tfast\tfar\n");
  BattleCore::ActorAttrData plant;
  plant.Atk = 1500;
  plant.Hp = 80;
  plant.ResistCritRatio = BattleCore::FP(1) / 4;
  struct Case {
    int32_t Type;
    const char* Name;
    const char* Value;
  };
  for (const Case& c : {Case{1, "Attack", "1500"},
                        {14, "Steady", "25%"},
                        {10001, "Range", "far"},
                        {10002, "Life", "80"},
                        {10004, "Speed", "fast"},
                        {10009, "", ""}}) {
    ActorAttrText text = ActorAttrTexts::GetConfigActorAttrData({c.Type, 5, &plant});
    EXPECT_EQ(text.Name, c.Name);
    EXPECT_EQ(text.Value, c.Value) << c.Name;
  }
  EXPECT_EQ(ActorAttrTexts::GetEntityAttrData({10001, nullptr}).Value, "");
}
