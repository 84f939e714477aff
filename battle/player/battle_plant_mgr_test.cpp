/*
 * Checks on small boards that random raises hit different plants, that gold plants pay with their
 * addition, and that plants stand where their shape and height put them.
 */
#include "battle/player/battle_plant_mgr.h"

#include <gtest/gtest.h>

#include "battle/actor/plant_entity.h"
#include "battle/actor/skill_attr_cmpt.h"
#include "battle/player/battle_player.h"
#include "battle/testing/board_world.h"

namespace BattleCore {
namespace {

TEST(PlantsOfAPlayer, RiseOnceEach) {
  for (int32_t luck = 0; luck < 10; ++luck) {
    BoardWorld world;
    world.Set("0:101 1:101 2:101 3:102/3 |");
    // Shifts the random numbers, so that ten different starts are tried.
    for (int32_t i = 0; i < luck; ++i) world.Context().Next01();
    world.Draws();
    world.Player().m_plantMgr->RandomUpPlant(2, 1, 0, nullptr);
    // A plant drawn twice would stand at level 3 and leave just one at level 2.
    EXPECT_EQ(world.Player().m_plantMgr->GetAllPlantByMergeLv(2, 0, false).Count(), 2);
    EXPECT_EQ(world.Draws(), 2u);
  }
}

TEST(PlantsOfAPlayer, PayGoldWhenAStageBegins) {
  BoardWorld world;
  world.Set("0:106 1:101 |");
  world.Player().m_plantMgr->TriggerStartFunc();
  EXPECT_EQ(world.Player().Gold(), 25);
  world.PlantAt(0)->SkillAttr->GPAttr.AddAttrImpact(ActorAttrDataType::SunAddition, ActorAttrAddType::ABSOLUTE_VAL,
                                                    FP::Half, IndependentAttrDataMgr::kAllSkills);
  world.Player().m_plantMgr->TriggerStartFunc();
  // The second payment is 25 * 1.5 = 37.5, cut to 37.
  EXPECT_EQ(world.Player().Gold(), 25 + 37);
}

// Cell 0 lies at (-2, -2). Figures stand half their height lower.
TEST(PlantsOfAPlayer, StandInTheMiddleOfTheirCells) {
  BoardWorld world;
  // Half of a height of 0.5 is 0.25, which puts the row of cell 0 at -2.25.
  const FP low = -2 - FP::Half * FP::Half;
  EXPECT_EQ(world.Plant(0).Position(), TSVector(-2, 0, low));
  // Covers a shape wider than one cell, whose middle lies between cells, in the row above.
  EXPECT_EQ(world.Plant(6, BoardWorld::kHedge).Position(), TSVector(-FP::Half, 0, low + 1));
  world.Player().m_plantMgr->PlantMoveToTargetIdx(*world.PlantAt(0), 1);
  EXPECT_EQ(world.PlantAt(1)->Position(), TSVector(-1, 0, low));
}

}  // namespace
}  // namespace BattleCore
