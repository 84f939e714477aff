#include "tools/stand_in_server/bonuses.h"

#include <gtest/gtest.h>

#include <array>
#include <set>

#include "config/rows/attribute.h"
#include "config/rows/equip.h"
#include "config/rows/league.h"
#include "config/rows/plant.h"
#include "config/rows/rune.h"
#include "game/tables/fu_wen_config_mgr.h"
#include "game/tables/item_config_mgr.h"
#include "game/tables/league_config_mgr.h"
#include "game/tables/plant_config_mgr.h"
#include "tools/stand_in_server/test_player.h"

namespace stand_in {
namespace {
TEST(BonusesTest, EachGroupIsNamedOnceWithItsSum) {
  constexpr uint32_t kNobody = 0, kOfElement = 1;
  const std::array attack{Impact{1, 1.5f}};
  auto groups = MakeRef<net::CSPlantExtraGlobalAttrData>();
  for (uint32_t element : {4u, 6u, 4u}) AddToGroup(*groups, kOfElement, element, attack);
  AddToGroup(*groups, kNobody, 0, attack);
  EXPECT_EQ(groups->AttrCount, 2);
  EXPECT_EQ(groups->AttrList[0]->ExtraParam, 4);
  EXPECT_EQ(groups->AttrList[0]->AttrData->AttrCount, 1);
  EXPECT_EQ(groups->AttrList[0]->AttrData->AttrList[0]->Value, int64_t{3} << 32);
}

// Nothing hurts the plants that runes strengthen, a shield protects only heroes and monsters, and damage of one
// element counts only as a share. Hybrids can be hurt in duels: they have the life of their parents.
TEST_F(PagesTest, RunesGearResearchAndPlantsGiveWhatBattlesCount) {
  constexpr int32_t kLife = 2, kShield = 3, kOfElements = 50, kShares = 60, kHighestLevel = 5;
  for (const auto& rune : FuWenTables().GetTargetMagicFuWenCfgList(0, 0, false))
    EXPECT_NE(rune->ImpactData[0].DataType, kLife) << rune->FuWenID;
  for (int32_t grade : {1, 2, 3}) {
    for (const auto& extra : ItemTables().GetExtraAttrCfgList(grade)) {
      const int32_t type = extra->ImpactData.DataType;
      EXPECT_TRUE(type < kOfElements || type > kShares) << type;
    }
  }
  std::set<uint32_t> ofParents;
  for (int32_t hybrid : {201, 202}) {
    for (int32_t parent : PlantTables().GetPlantConfig(hybrid)->FormulaPlantID)
      ofParents.insert(PlantTables().GetPlantConfig(parent)->MagicType);
  }
  for (const auto& plant : PlantTables().GetAllPlantCfgList()) {
    for (const auto& gift : PlantTables().GetAllExtraAttrDescStrList(plant->PlantID))
      EXPECT_TRUE(gift->ExtraAttr[0].DataType != kLife || ofParents.contains(plant->MagicType)) << plant->PlantID;
  }
  for (uint32_t kind : {1u, 2u}) {
    for (const auto& skill : LeagueTables().GetLeagueSkillBaseCfgListByType(kind)) {
      const auto level = LeagueTables().GetLeagueSkillUpLevelConfig(skill->SkillID, kHighestLevel);
      ASSERT_TRUE(level) << skill->SkillID;
      EXPECT_NE(level->Attr[0].DataType, kShield) << skill->SkillID;
      EXPECT_TRUE(level->Attr[0].DataType != kLife || ofParents.contains(level->ElementType)) << skill->SkillID;
    }
  }
}
}  // namespace
}  // namespace stand_in
