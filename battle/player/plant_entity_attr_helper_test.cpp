/*
 * Checks the attack that plants end up with, mostly by asking PlantEntityAttrHelper directly, and
 * for hybrids by reading a plant put on the board. PlantValues makes two plain plants and zeroes
 * the player's own values, so that each test adds just the rows or records it is about. These have
 * to be there before Attack, which starts the battle and then asks. The last test needs none of
 * this and checks when a plant may be dragged after a hit.
 */
#include "battle/player/plant_entity_attr_helper.h"
#include "battle/config/attr.h"
#include "battle/config/board.h"

#include <gtest/gtest.h>

#include "battle/actor/actor_data.h"
#include "battle/actor/plant_entity.h"
#include "battle/level/battle_level_logic.h"
#include "battle/player/battle_player.h"
#include "battle/testing/board_world.h"

namespace BattleCore {
namespace {

using Attr = ActorAttrDataType;

constexpr int32_t kPlant = 150, kFriend = 151, kHybrid = 250;

void SetImpact(ResAttrImpactData& impact, Attr type, FP value) {
  impact.DataType = type;
  impact.AddType = ActorAttrAddType::ABSOLUTE_VAL;
  impact.Value = value;
}

// A plant that begins with an attack of 100, and covers two cells.
struct PlantValues : BoardWorld {
  PlantValues() {
    for (int32_t plant : {kPlant, kFriend}) {
      Row<PlantConfig>([&](auto& row) {
        row.PlantID = plant;
        row.PlantType = BattlePlantType::PLANT_TYPE;
        row.GridCnt = 2;
        // Neutral factors, so that neither cells nor quality change the expected numbers.
        row.GridRatio = row.QualityRatio = 1;
        row.MagicType = 3;
        SetImpact(row.BeginAttrList[0], Attr::Atk, plant == kPlant ? 100 : 300);
        SetImpact(row.BeginAttrList[1], Attr::InheritAttackRatio, FP::Half);
      });
    }
    // With these at 0 the inherit ratio above adds nothing until a test gives the player an
    // attack.
    PlayerRecord().m_baseAttrData.Atk = PlayerRecord().m_baseAttrData.Hp = 0;
  }
  void Star(int32_t star, FP factor, FP attack) {
    Row<PlantUpStarConfig>([&](auto& row) {
      row.PlantID = kPlant;
      row.Star = star;
      row.GrowthCoefficient = factor;
      SetImpact(row.UpStarAttr[0], Attr::Atk, attack);
    });
  }
  void Extra(int32_t type, int32_t param, FP attack) {
    PlantExtraGlobalAttrData& extra = PlayerRecord().PlantExtraGlobalAttrList.emplace_back();
    extra.extraType = type;
    extra.extraParam = param;
    AttrData& value = extra.attrData.emplace_back();
    value.DataType = Attr::Atk;
    value.AddType = ActorAttrAddType::ABSOLUTE_VAL;
    value.Value = attack;
  }
  // The defaults name a level, star and merge level for which the tests write no rows, so a plain
  // call gives the begin value.
  int32_t Attack(int32_t level = 1, uint32_t stars = 0, int32_t mergeLv = 1) {
    Start();
    BattleBasePlantData plant;
    plant.PlantId = kPlant;
    plant.Level = level;
    plant.StarLv = stars;
    return PlantEntityAttrHelper::GetPlantAttr(Player(), plant, mergeLv).Atk;
  }
};

TEST(PlantValues, GrowWithLevelsStarsAndMerges) {
  PlantValues world;
  world.Row<PlantUpLevelConfig>([](auto& row) {
    row.PlantID = kPlant;
    row.Level = 2;
    SetImpact(row.GrowImpactData[0], Attr::Atk, 20);
    row.GrowthRatioType = 1;
  });
  world.Row<PlantLvUpMultiplyingConfig>([](auto& row) {
    row.Level = 2;
    row.GrowthRatioVal[0] = 1;
  });
  // Level 2 with star 1 makes (100 + 20) x 1.5 = 180. Star 2 alone makes 100 x 1.5 x 2 + 10 = 310,
  // and star 3 doubles all of that, its 10 included, to 620.
  world.Star(1, FP(3) / 2, 0);
  world.Star(2, 2, 10);
  world.Star(3, 2, 0);
  world.Row<BattlePlantMergeCfg>([](auto& row) {
    row.PlantID = kPlant;
    row.mergeLv = 2;
    SetImpact(row.AttrData[0], Attr::Atk, 7);
  });
  EXPECT_EQ(world.Attack(), 100);
  EXPECT_EQ(world.Attack(2), 120);
  EXPECT_EQ(world.Attack(2, 1), 180);
  EXPECT_EQ(world.Attack(1, 2), 310) << "a star multiplies what came before it";
  EXPECT_EQ(world.Attack(1, 3), 620);
  EXPECT_EQ(world.Attack(1, 0, 2), 107);
}

TEST(PlantValues, GetWhatThePlayerBrings) {
  PlantValues world;
  // Each bonus is another power of ten, so the sum shows which ones were applied: 1, 100 and 10000
  // fit, the rest don't.
  world.Extra(1, 3, 1);
  world.Extra(1, 4, 10);  // another element
  world.Extra(2, 2, 100);
  world.Extra(2, 1, 1000);  // one cell
  world.Extra(3, 0, 10000);
  world.Extra(9, 0, 100000);
  EXPECT_EQ(world.Attack(), 100 + 10101);

  // A new world, as the first one's player already holds the bonuses.
  PlantValues heir;
  heir.PlayerRecord().m_baseAttrData.Atk = 50;
  EXPECT_EQ(heir.Attack(), 125) << "half of the player's own";
}

// A hybrid takes half of its first part's attack and a tenth of its second one's.
TEST(PlantValues, OfHybridsComeFromTheirParts) {
  // The 5 is the level's fixed bonus, which remains without any parent. When only the second
  // parent is owned it takes the first one's share: half of 300 is 150, not 30.
  for (const auto& [owned, attack] :
       {std::pair(std::vector{kPlant, kFriend}, 5 + 50 + 30), std::pair(std::vector{kFriend}, 5 + 150),
        std::pair(std::vector<int32_t>(), 5)}) {
    PlantValues world;
    world.Row<PlantConfig>([](auto& row) {
      row.PlantID = kHybrid;
      row.PlantType = BattlePlantType::HYBRID_PLANT_TYPE;
      row.FormulaPlantID[0] = kPlant;
      row.FormulaPlantID[1] = kFriend;
    });
    world.Row<PlantHybridUpLevelConfig>([](auto& row) {
      row.PlantID = kHybrid;
      row.Level = 1;
      row.InheritAttr[0].AttrId = static_cast<int32_t>(Attr::Atk);
      row.InheritAttr[0].FormulaPlantId1 = FP::Half;
      // A tenth has no exact value in binary fixed point. The small extra keeps 300 times this
      // factor from ending just under 30 and being cut to 29.
      row.InheritAttr[0].FormulaPlantId2 = FP(1) / 10 + FP::EN4;
      row.InheritAttr[0].ExtraAttrVal = 5;
    });
    // The hybrid's level is taken from this record and has to match the level row above.
    BattleHybridPlantData& known = world.PlayerRecord().HybridPlants.emplace_back();
    known.PlantID = kHybrid;
    known.PlantLevel = 1;
    for (int32_t plant : owned) world.PlayerRecord().BasePlantData.emplace_back().PlantId = plant;
    EXPECT_EQ(world.Plant(0, kHybrid).Data->AttrData().Atk, attack);
  }
}

TEST(PlantsOnTheBoard, CantBeMovedRightAfterAHitInSomeModes) {
  for (const LevelLogicType mode : {LevelLogicType::NormalLevelType, LevelLogicType::ElementTower}) {
    BoardWorld world;
    world.Param(FuncIdDef::PlantUnderAtkCantMoveTime, 2);
    world.startParam.m_levelLogicType = static_cast<int32_t>(mode);
    PlantEntity& plant = world.Plant(0);
    const bool waits = mode == LevelLogicType::ElementTower;
    EXPECT_TRUE(plant.CanDragMove());
    // The loss of health counts as the hit that starts the wait.
    plant.Data->SetHP(50, false);
    EXPECT_EQ(plant.CanDragMove(), !waits);
    // The parameter of 2 lasts 60 frames: after 59 the plant is still held, and one more frets it
    // no longer.
    world.Frames(59);
    EXPECT_EQ(plant.CanDragMove(), !waits);
    world.Frames(1);
    EXPECT_TRUE(plant.CanDragMove());
  }
}

}  // namespace
}  // namespace BattleCore
