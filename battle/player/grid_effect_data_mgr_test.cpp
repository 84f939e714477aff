/*
 * Checks which plants get the effects of others, by handing out luck and reading it back cell by
 * cell. The fixture's constructor writes the rows that lead from a build to one point of luck,
 * Effect adds an effect's row, and Luck turns the board into a string to compare. An effect has to
 * be written before the perk that names it by ID. Plants come before the perk in some tests and
 * after it in others, since the manager has to serve both orders.
 */
#include "battle/player/grid_effect_data_mgr.h"
#include "battle/config/attr.h"
#include "battle/config/build.h"

#include <gtest/gtest.h>

#include "battle/actor/plant_entity.h"
#include "battle/actor/skill_attr_cmpt.h"
#include "battle/player/battle_plant_mgr.h"
#include "battle/player/battle_player.h"
#include "battle/testing/board_world.h"

namespace BattleCore {
namespace {

using PerkType = GamePlaySkillFuncType;

// Build 50 gives a point of luck. Area 1 is the cell itself and those left and right of it.
struct GridEffects : BoardWorld {
  GridEffects() {
    Row<CommAttrLibConfig>([](auto& row) {
      row.ID = 5;
      row.AttrData[0].DataType = ActorAttrDataType::CritRatio;
      row.AttrData[0].AddType = ActorAttrAddType::ABSOLUTE_VAL;
      row.AttrData[0].Value = 1;
    });
    // Each build has the ID of a plant kind and leads to group 50, so the luck is the same
    // whichever build an effect gives.
    for (int32_t plant : {kPea, kEmber, kHedge}) {
      Row<BuildConfig>([&](auto& row) {
        row.BuildID = plant;
        row.AffixEffectGroupID = 50;
        row.RelevanceID = plant;
      });
    }
    Row<AffixEffectGroupCfg>([](auto& row) {
      row.EffectGroupID = 50;
      row.AffixEffectLinkID = 1;
      row.AffixEffectType = AffixEffectType::AFFIX_EFFECT_TYPE_SKILL;
    });
    Row<AffixSkillEffectCfg>([](auto& row) {
      row.SkillEffectId = row.AttrTargetType = 1;
      row.AttrLibraryID = 5;
    });
    Row<BattleGridAreaCfg>([](auto& row) {
      row.AreaID = row.LinkGraphStartIdx = 1;
      row.GraphData = "3111";
    });
  }
  void Effect(uint32_t id, uint32_t target, int32_t most = 0, uint32_t trigger = 0, int32_t param = 0) {
    Row<BattleGridEffectCfg>([&](auto& row) {
      row.EffectID = id;
      row.TargetType = target;
      row.MaxActiveNum = most;
      row.TriggerType = trigger;
      row.TriggerParam[0] = param;
      row.TriggerParam[1] = 5;
      row.AffixID = kEmber;
    });
  }
  // Luck of each plant by its cell.
  std::string Luck() {
    std::string text;
    for (int32_t cell = 0; cell < 15; ++cell) {
      PlantEntity* plant = PlantAt(cell);
      // A plant may be found at more than one cell; it is listed only at the one it reports as its
      // own.
      if (!plant || plant->GridIdx() != cell) continue;
      IndependentAttrDataMgr& attr = plant->SkillAttr->BuildAttr;
      // The two stores are added up, so that luck shows whichever of them an effect writes to.
      const FP luck = attr.GetAttrFinalVal(ActorAttrDataType::CritRatio, 0, 0) +
                      plant->SkillAttr->GPAttr.GetAttrFinalVal(ActorAttrDataType::CritRatio, 0, 0);
      text += std::to_string(cell) + ":" + std::to_string(luck.AsInt()) + " ";
    }
    return text;
  }
};

TEST(GridEffects, ReachThePlantsAround) {
  struct Case {
    const char* what;
    uint32_t target;
    int32_t area, most;
    uint32_t trigger;
    int32_t param;
    const char* luck;
  };
  for (const Case& each : std::initializer_list<Case>{
           // Peas at 1 and 3 give, embers at 0, 2 and 7 get.
           {"area", 1, 1, 0, 0, 0, "0:1 1:0 2:2 3:0 7:0 "},
           {"once at most", 1, 1, 1, 0, 0, "0:1 1:0 2:1 3:0 7:0 "},
           {"whole board, themselves too", 1, -1, 0, 0, 0, "0:2 1:2 2:2 3:2 7:2 "},
           {"only embers", 1, 1, 0, 3, 102, "0:1 1:0 2:2 3:0 7:0 "},
           {"only hedges", 1, 1, 0, 3, 103, "0:0 1:0 2:0 3:0 7:0 "},
           {"an element that isn't named", 1, 1, 0, 1, 0, "0:0 1:0 2:0 3:0 7:0 "},
           {"unknown trigger", 1, 1, 0, 9, 1, "0:0 1:0 2:0 3:0 7:0 "},
       }) {
    SCOPED_TRACE(each.what);
    GridEffects world;
    world.Effect(1, each.target, each.most, each.trigger, each.param);
    world.Set("0:102 1:101 2:102 3:101 7:102 |");
    // The plants are there already, so the perk itself has to reach them. A pea at 1 reaches 0 and
    // 2, one at 3 reaches 2 and 4: cell 2 gets luck twice, and 7 lies outside both areas.
    world.Perk(PerkType::GPSF_AddAffixToGridTarget, {101, each.area, 1});
    EXPECT_EQ(world.Luck(), each.luck);
  }
}

TEST(GridEffects, FollowPlantsThatComeAndGo) {
  GridEffects world;
  world.Effect(1, 1);
  world.Set("1:101 | 102 101");
  world.Perk(PerkType::GPSF_AddAffixToGridTarget, {101, 1, 1});
  world.Do("item 0 to cell 2");
  EXPECT_EQ(world.Luck(), "1:0 2:1 ") << "it was put into the area of another one";
  // Item 0 is now the 101, since the 102 before it has left the list.
  world.Do("item 0 to cell 3");
  EXPECT_EQ(world.Luck(), "1:0 2:2 3:0 ") << "it brought an area";
  world.Do("plant 1 to cell 6");
  EXPECT_EQ(world.Luck(), "2:1 3:0 6:0 ");
  // Cell 7 is out of reach for the plant at 3 but next to the one at 6, so one link has to end and
  // another to begin.
  world.Do("plant 2 to cell 7");
  EXPECT_EQ(world.Luck(), "3:0 6:0 7:1 ");
  world.Do("plant 3 to cell -1");
  world.Do("plant 6 to cell -1");
  EXPECT_EQ(world.Luck(), "7:0 ");
}

// A change of level must neither lose the luck nor give it twice.
TEST(GridEffects, GoOnWhenAPlantRisesOrFalls) {
  GridEffects world;
  world.Effect(1, 1);
  world.Set("1:101 2:102 |");
  world.Perk(PerkType::GPSF_AddAffixToGridTarget, {101, 1, 1});
  BattlePlantMgr& plants = *world.Player().m_plantMgr;
  plants.UpPlantLv(*world.PlantAt(2), 1);
  EXPECT_EQ(world.Luck(), "1:0 2:1 ") << "who is helped has risen";
  plants.DownPlantLv(*world.PlantAt(1), 1);
  EXPECT_EQ(world.Luck(), "1:0 2:1 ") << "who helps has fallen";
}

TEST(GridEffects, OfTheWholeBoardGrowWithTheirPlants) {
  GridEffects world;
  world.Effect(1, 1, 2);  // at most twice, for plants without element
  world.Set("0:102 |");
  world.Perk(PerkType::GPSF_AddCommonAttrToXGridPlantAfterDeploy, {101, 1});
  EXPECT_EQ(world.Luck(), "0:0 ");
  world.Set("1:101 |");
  EXPECT_EQ(world.Luck(), "0:1 1:1 ");
  // There are three peas now, but the effect counts two at most. The ember at 4 comes last and
  // still gets both at once.
  world.Set("2:101 3:101 4:102 |");
  EXPECT_EQ(world.Luck(), "0:2 1:2 2:2 3:2 4:2 ");
  // Two of three peas are left, which is still the maximum, so nobody loses luck yet.
  world.Do("plant 1 to cell -1");
  EXPECT_EQ(world.Luck(), "0:2 2:2 3:2 4:2 ");
  world.Do("plant 2 to cell -1");
  EXPECT_EQ(world.Luck(), "0:1 3:1 4:1 ");
  world.Do("plant 3 to cell -1");
  EXPECT_EQ(world.Luck(), "0:0 4:0 ");
}

TEST(GridEffects, WithoutRowsAreReported) {
  GridEffects world;
  world.Effect(1, 1);
  world.Start();
  // First an effect ID without a row, then an area ID without one. Each call reports one line,
  // compared word for word.
  world.Player().m_gridEffectDataMgr->AddEffectFunc(101, 1, 7);
  world.Player().m_gridEffectDataMgr->AddEffectFunc(101, 7, 1);
  EXPECT_EQ(world.Reported(),
            "添加格式效果配置有误. plantId:101. effectId:7\n"
            "添加格式效果,范围配置表有误. plantId:101. graphAreaId:7\n");
}

}  // namespace
}  // namespace BattleCore
