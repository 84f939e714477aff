/*
 * Drags plants and waiting items about on a BoardWorld and compares the resulting board text with
 * the expected one. In these texts the part before the bar lists placed plants as cell:plant and
 * the part after it the waiting items, with "/level" left out at level 1. A world is set up by
 * Set, acted on by Do and read back by Board, while Reported, Draws and Events show refusals,
 * random numbers used and what the view is told. Table cases each get a world of their own, but
 * the tests about hit points and ice run several steps on one world, so their order matters.
 */
#include <gtest/gtest.h>

#include <array>

#include "base/format.h"
#include "battle/actor/actor_data.h"
#include "battle/actor/plant_entity.h"
#include "battle/board/battle_map_grid_mgr.h"
#include "battle/board/battle_merge_mgr.h"
#include "battle/config/level.h"
#include "battle/level/battle_level_logic.h"
#include "battle/player/battle_plant_mgr.h"
#include "battle/player/battle_player.h"
#include "battle/player/gp_skill_temp_data.h"
#include "battle/testing/board_world.h"

namespace BattleCore {
namespace {

// Commands name a plant by a cell it covers and a waiting item by its index from 0. Cell -1 stands
// for the waiting area.
struct Drag {
  const char* before;
  const char* command;
  const char* after;  // null: refused, and nothing has changed
};

// The first Reported call drops its result, so that the check at the end concerns the command and
// not the setup.
void Try(BoardWorld& world, const Drag& drag) {
  SCOPED_TRACE(std::string(drag.before) + ": " + drag.command);
  world.Set(drag.before);
  world.Reported();
  world.Do(drag.command);
  EXPECT_EQ(world.Board(), drag.after ? drag.after : drag.before);
  // Checked both ways: a refused drag must be reported, and an accepted one must not be, even if
  // the board text came out right.
  EXPECT_EQ(world.Reported().find("was refused") != std::string::npos, !drag.after);
}

// The rows of this board have five cells, so 103, which covers two cells side by side, can start
// at cell 3 but not at cell 4. A drop onto a plant first tries to merge; if no rule fits, the
// plants trade places, or those in the way go to the waiting area. Level 3 is the highest: 101/3
// on 101/3 trades places instead of rising. 105 merges with a plant of a level below that and
// takes over its kind, so 105 and 101/2 give 101/3.
TEST(Board, IsSortedByDragging) {
  for (const Drag& drag : std::initializer_list<Drag>{
           {"| 101", "item 0 to cell 5", "5:101 |"},
           {"5:101 |", "plant 5 to cell 6", "6:101 |"},
           {"5:101/2 |", "plant 5 to cell -1", "| 101/2"},
           {"5:101 6:102/2 |", "plant 5 to cell 6", "5:102/2 6:101 |"},
           {"5:101 | 102", "item 0 to cell 5", "5:102 | 101"},
           {"5:101 6:102 | 103", "item 0 to cell 5", "5:103 | 101 102"},
           {"5:103 |", "plant 6 to cell 6", "6:103 |"},
           // Merges, in which the plant on the board makes room.
           {"5:101 | 101", "item 0 to cell 5", "5:101/2 |"},
           {"5:101 6:101 |", "plant 5 to cell 6", "6:101/2 |"},
           {"5:103 7:103 |", "plant 5 to cell 6", "7:103/2 |"},  // half of the new place is its own
           {"5:103 | 103", "item 0 to cell 6", "5:103/2 |"},     // the other one goes to the free cell
           {"5:101/2 | 101", "item 0 to cell 5", "5:101 | 101/2"},
           {"5:101/3 | 101/3", "item 0 to cell 5", "5:101/3 | 101/3"},
           {"5:101/3 6:102/3 |", "plant 5 to cell 6", "6:201 |"},
           {"5:102/3 | 101/3", "item 0 to cell 5", "5:201 |"},
           {"5:102/3 | 101/2", "item 0 to cell 5", "5:101/2 | 102/3"},
           {"5:103/3 | 101/3", "item 0 to cell 5", "5:101/3 | 103/3"},  // the player doesn't know this hybrid
           {"5:105 | 101/2", "item 0 to cell 5", "5:101/3 |"},
           {"5:101/2 | 105", "item 0 to cell 5", "5:101/3 |"},
           {"5:101/3 | 105", "item 0 to cell 5", "5:105 | 101/3"},
           // The item makes a hybrid with the second plant, rather than merging with the first one.
           {"5:102 6:102/3 | 101/3", "item 0 to cell 6", "5:102 6:201 |"},
           // Refused: locked cells, cells and items that don't exist, and the place where the plant stands
           // already.
           {"5:101 |", "plant 5 to cell 20", nullptr},
           {"5:101 |", "plant 5 to cell 25", nullptr},
           {"5:101 |", "plant 5 to cell 5", nullptr},
           {"5:101 |", "plant 7 to cell 6", nullptr},
           {"| 101", "item 0 to cell -1", nullptr},
           {"| 101", "item 1 to cell 5", nullptr},
           {"| 103", "item 0 to cell 4", nullptr},
           {"| 301", "item 0 to cell 5", nullptr},
       }) {
    BoardWorld world;
    Try(world, drag);
    // Both random steps of a merge stand behind perks. A draw here would mean that a plain drag
    // uses up random numbers.
    EXPECT_EQ(world.Draws(), 0u);
  }
}

// Among waiting items there is no trade to fall back on: what matches no merge rule is refused,
// although the same pair would change places on the board. In the first case the target is index
// 2, but the result stands at index 1, because the dragged item before it is gone.
TEST(Board, MergesItemsThatWait) {
  for (const Drag& drag : std::initializer_list<Drag>{
           {"| 101 102 101", "item 0 to item 2", "| 102 101/2"},
           {"| 101/3 102/3", "item 0 to item 1", "| 201"},
           {"| 105 101/2", "item 0 to item 1", "| 101/3"},
           {"| 101/2 105", "item 0 to item 1", "| 101/3"},
           {"5:101 | 101", "plant 5 to item 0", "| 101/2"},
           {"5:101/3 | 102/3", "plant 5 to item 0", "| 201"},
           {"5:101/2 | 105", "plant 5 to item 0", "| 101/3"},
           {"| 101 102", "item 0 to item 1", nullptr},
           {"| 101 101/2", "item 0 to item 1", nullptr},
           {"| 101/3 101/3", "item 0 to item 1", nullptr},
           {"| 101/3 103/3", "item 0 to item 1", nullptr},
           {"| 101/3 105", "item 0 to item 1", nullptr},
           {"| 301 101", "item 0 to item 1", nullptr},
           {"| 101 301", "item 0 to item 1", nullptr},
           {"| 101", "item 0 to item 0", nullptr},
           {"| 101", "item 0 to item 4", nullptr},
           {"5:101 | 102", "plant 5 to item 0", nullptr},
           {"| 101", "plant 5 to item 0", nullptr},
       }) {
    BoardWorld world;
    Try(world, drag);
    EXPECT_EQ(world.Draws(), 0u);
  }
}

// The third text holds the ids of the events in the order in which they were sent, so a changed
// order fails as well as a missing event. The last case is a refused drag, which must send
// nothing.
TEST(Board, TellsTheViewWhatWasDragged) {
  for (const auto& [before, command, events] : std::initializer_list<std::array<const char*, 3>>{
           {"5:101 |", "plant 5 to cell 6", "181 220 168 170 166"},
           {"| 101", "item 0 to cell 5", "181 220 168 166 170 166"},
           {"5:101 | 101", "item 0 to cell 5", "181 220 168 169 166 166"},
           {"| 101 101", "item 0 to item 1", "166 169 166"},
           {"5:101 |", "plant 5 to cell 20", ""},
       }) {
    SCOPED_TRACE(command);
    BoardWorld world;
    world.Set(before);
    // Drops the events of the setup, so that only those of the command are compared.
    world.Events();
    world.Do(command);
    EXPECT_EQ(world.Events(), events);
  }
}

// One world is used throughout, and each Set without a bar adds plants to those already there. The
// plant with 40 hit points goes from cell 5 to 6, into the waiting area, to 7, back to 6 by a
// trade, and at last into a merge at 8.
TEST(Board, KeepsHitPointsOfPlantsThatAreMovedButNotOfMergedOnes) {
  BoardWorld world;
  const uint32_t id = world.Plant(5).ActorID;
  world.PlantAt(5)->Data->SetHP(40, false);
  world.Do("plant 5 to cell 6");
  // A moved plant is a new actor with a new id. Its hit points therefore have to be carried over,
  // and an id kept from before the move no longer finds it.
  EXPECT_NE(world.PlantAt(6)->ActorID, id);
  EXPECT_EQ(world.PlantAt(6)->Data->Hp(), 40);
  world.Do("plant 6 to cell -1");
  world.Do("item 0 to cell 7");
  EXPECT_EQ(world.PlantAt(7)->Data->Hp(), 40);
  world.Set("6:102");
  world.Do("plant 6 to cell 7");
  EXPECT_EQ(world.PlantAt(6)->Data->Hp(), 40) << "the other one of a swap";
  world.Set("0:104/2 1:102");
  world.Do("plant 1 to cell 0");
  // The count of swallowed plants has to survive a trade too: 104/2 comes to cell 1 with the 3 it
  // had at cell 0.
  EXPECT_EQ(world.PlantAt(1)->SwallowNum(), 3);
  world.Set("8:101");
  world.Do("plant 6 to cell 8");
  // The merge doesn't pass on the 40 hit points of the dragged plant.
  EXPECT_EQ(world.PlantAt(8)->Data->Hp(), 100);
}

// Cell 4 is the last of its row, so a hybrid wider than one cell can't stay where its first part
// stood. It goes to the waiting area and remembers cell 4 as the place it came from.
TEST(Board, SendsAMergedPlantBackThatIsTooWide) {
  BoardWorld world;
  world.Set("4:101/3 | 106/3");
  world.Do("item 0 to cell 4");
  EXPECT_EQ(world.Board(), "| 203");
  EXPECT_EQ(world.Player().m_mergeMgr->AllAwitingItemDatas()[0]->FromGridIdx, 4);
}

TEST(Board, MergesMeltTheIceAround) {
  BoardWorld world;
  // A merge asks MapHasNegativeState before it melts anything, so the frozen state is set up as a
  // negative one.
  world.Row<MapGridStateConfig>([](auto& row) {
    row.StateID = static_cast<uint32_t>(MapGridState::Frozen);
    row.IsNegative = 1;
  });
  world.Set("6:101 |");
  BattleMapGridMgr& cells = *world.Player().m_mapGridMgr;
  // Cell 11 gets one layer and the others two. Cells 1, 5, 7 and 11 touch cell 6 by a side, 0 and
  // 10 only by a corner.
  for (int32_t cell : {0, 1, 5, 6, 7, 10, 11}) cells.FreezeGrid(cell, cell == 11 ? 1 : 2);
  const auto ice = [&] {
    std::string layers;
    for (const BattleMapGridData& cell : cells.GetMapGridDatas()) {
      if (cell.MapGridItem) layers += Format("{0}:{1} ", cell.GridIdx, cell.MapGridItem->Param());
    }
    return layers;
  };
  world.Set("| 101 101/2");
  world.Do("item 0 to cell 6");
  // The first merge takes one layer from each neighbour: 1, 5 and 7 go from 2 to 1, and 11 loses
  // its only one.
  EXPECT_EQ(ice(), "0:2 1:1 5:1 6:2 7:1 10:2 ") << "not under the plant, nor at its corners";
  world.Do("item 0 to cell 6");
  // The second merge makes 101/3 and takes the last layer from 1, 5 and 7.
  EXPECT_EQ(ice(), "0:2 6:2 10:2 ");
  EXPECT_TRUE(cells.MapHasNegativeState());
  // Cells 0 and 6 lie beside cell 1, so each would lose a layer here if a plain move counted.
  world.Do("plant 6 to cell 1");
  EXPECT_EQ(ice(), "0:2 6:2 10:2 ") << "only merges melt it";
}

// Rules that perks change.
TEST(Board, MergesByRulesOfPerks) {
  // The perk is written straight into the player's perk data. The draws are part of the expected
  // result: a perk that takes a chance must use exactly the given number of random numbers.
  struct Case {
    const char* what;
    void (*perk)(GPSkillTempData&);
    Drag drag;
    uint64_t draws;
  };
  const auto swallow = [](GPSkillTempData& perks) { perks.m_listSwallowPlant.Add(BoardWorld::kSwallower); };
  // The entry makes 101 and 102 a pair. Among waiting items either may be dragged onto the other,
  // and the target's kind stays. On the board 101 has to be the item and 102 the plant, and both
  // need the same level.
  const auto pair = [](GPSkillTempData& perks) { perks.m_mergeABPlantDatas[102] = {101, 102, 0}; };
  const auto keep = [](GPSkillTempData& perks) { perks.m_dicKeepHybridGenRate[BoardWorld::kHybrid] = 1; };
  // 101 rises by one level more than usual, so two of level 1 give level 3. The chance costs one
  // draw even though it is certain.
  const auto more = [](GPSkillTempData& perks) { perks.m_mergeLvUpDatas[101] = {101, 1, 1}; };
  // One draw decides whether the perk acts at all. It comes before a plant is looked for, so it is
  // also spent when the only plant on the board has the highest level.
  const auto others = [](GPSkillTempData& perks) {
    perks.m_mergeRandomRate = perks.m_mergeRandomNum = perks.m_mergeRandomLv = 1;
  };
  for (const Case& each : std::initializer_list<Case>{
           // The plants count 1 and 3, together 4. That is enough for level 2 (which needs 3), not for level 3
           // (5).
           {"swallow", swallow, {"| 104 104/2", "item 0 to item 1", "| 104/2"}, 0},
           {"swallow", swallow, {"| 104/2 104/2", "item 0 to item 1", "| 104/3"}, 0},
           {"swallow", swallow, {"5:104/2 | 104", "item 0 to cell 5", "5:104/2 |"}, 0},
           {"no perk", [](GPSkillTempData&) {}, {"| 104 104/2", "item 0 to item 1", nullptr}, 0},
           {"pair", pair, {"| 101 102", "item 0 to item 1", "| 102/2"}, 0},
           {"pair", pair, {"| 102 101", "item 0 to item 1", "| 101/2"}, 0},
           {"pair", pair, {"| 102 101/2", "item 0 to item 1", nullptr}, 0},
           {"pair", pair, {"5:102 | 101", "item 0 to cell 5", "5:102/2 |"}, 0},
           {"pair, the wrong way round", pair, {"5:101 | 102", "item 0 to cell 5", "5:102 | 101"}, 0},
           {"more levels", more, {"| 101 101", "item 0 to item 1", "| 101/3"}, 1},
           {"more levels, for another plant", more, {"| 102 102", "item 0 to item 1", "| 102/2"}, 0},
           {"others rise", others, {"5:102 | 101 101", "item 0 to item 1", "5:102/2 | 101/2"}, 1},
           {"others rise", others, {"5:102/3 | 101 101", "item 0 to item 1", "5:102/3 | 101/2"}, 1},
       }) {
    SCOPED_TRACE(each.what);
    BoardWorld world;
    world.Start();
    each.perk(*world.Player().m_GPSkillTempData);
    Try(world, each.drag);
    EXPECT_EQ(world.Draws(), each.draws);
  }
  // This case stands apart from the table because two results are right: the perk leaves over
  // either of the two parts. One draw decides whether a part is kept, the second which one.
  BoardWorld world;
  world.Set("5:102/3 | 101/3");
  keep(*world.Player().m_GPSkillTempData);
  world.Do("item 0 to cell 5");
  EXPECT_TRUE(world.Board() == "5:201 | 101/3" || world.Board() == "5:201 | 102/3") << world.Board();
  EXPECT_EQ(world.Draws(), 2u);
}

// In a climb the board holds two plants, and three with a privilege.
TEST(Board, HoldsSoManyPlantsInSomeModes) {
  // The row allows two plants and the privilege adds one. What counts is the number of plants
  // after the drag, so on a full board trades, merges and moves still work, and 103 may push out
  // two plants at once. In the last case three others remain, which fills even the higher limit,
  // so the dragged plant itself goes to the waiting area.
  for (const bool hasPrivilege : {false, true}) {
    for (const Drag& drag : std::initializer_list<Drag>{
             {"0:101 2:102 | 106", "item 0 to cell 5", hasPrivilege ? "0:101 2:102 5:106 |" : "0:101 2:102 | 106"},
             {"0:101 2:102 | 106", "item 0 to cell 0", "0:106 2:102 | 101"},
             {"0:101 2:102 | 101", "item 0 to cell 0", "0:101/2 2:102 |"},
             {"0:101 2:102 |", "plant 0 to cell 5", "2:102 5:101 |"},
             {"0:101 1:102 | 103", "item 0 to cell 0", "0:103 | 101 102"},
             // The limit has got lower since the plants were placed.
             {"0:101 1:102 2:102 3:102 |", "plant 0 to cell 5", "1:102 2:102 3:102 | 101"},
         }) {
      BoardWorld world;
      world.startParam.m_levelLogicType = static_cast<int32_t>(LevelLogicType::ElementTower);
      world.Row<GamePlayBattleConfig>([](auto& row) { row.MaxPlantCntOnGrid = 2; });
      if (hasPrivilege) {
        BattleZhanLingPrivilegeEntry& more = world.PlayerRecord().m_zhanLingPrivilegeList.emplace_back();
        more.ID = more.Value = 1;
      }
      world.Set(drag.before);
      world.Do(drag.command);
      EXPECT_EQ(world.Board(), drag.after) << drag.before;
    }
  }
}

// In this mode nothing merges and the waiting area can't be used, so a drag has to find room on
// the board for every plant. One plant in the way goes to where the dragged one stood, or one cell
// further left if it would leave the row. Two plants in the way, or one that would overlap the new
// place, make the drag fail.
TEST(Board, IsOnlyRearrangedAgainstBossesOfLeagues) {
  for (const Drag& drag : std::initializer_list<Drag>{
           {"0:101 |", "plant 0 to cell 7", "7:101 |"},
           {"0:101 7:102 |", "plant 0 to cell 7", "0:102 7:101 |"},
           {"0:101 7:101 |", "plant 0 to cell 7", "0:101 7:101 |"},  // equal plants don't merge here
           {"3:101 5:103 |", "plant 3 to cell 5", "3:103 5:101 |"},
           {"4:101 5:103 |", "plant 4 to cell 5", "3:103 5:101 |"},  // it fits one cell further left
           {"5:103 7:101 |", "plant 5 to cell 6", "5:101 6:103 |"},
           {"5:103 7:103 |", "plant 5 to cell 6", nullptr},
           {"0:103 5:101 6:102 |", "plant 0 to cell 5", nullptr},
           {"0:101 |", "plant 0 to cell -1", nullptr},
           {"0:101 |", "plant 0 to cell 20", nullptr},
           {"| 101", "item 0 to cell 0", nullptr},
       }) {
    BoardWorld world;
    world.startParam.m_levelLogicType = static_cast<int32_t>(LevelLogicType::LeagueBoss);
    world.Set(drag.before);
    // The first character of the text is the cell of the dragged plant. In the case that begins
    // with the bar this gives 124 - 48 = 76, where no plant is, so the id stays 0 and the last
    // check passes.
    const PlantEntity* plant = world.PlantAt(drag.before[0] - '0');
    const uint32_t id = plant ? plant->ActorID : 0;
    world.Reported();
    world.Do(drag.command);
    EXPECT_EQ(world.Board(), drag.after ? drag.after : drag.before);
    // Unlike a move in other modes, this one keeps the actor and its id.
    EXPECT_TRUE(id == 0 || world.Player().m_plantMgr->GetPlantByActorID(id)) << "the same plant, in another place";
  }
}

// The dragged plant is still at cell 5 while the perk looks for one to raise, and it is the only
// one there. The perk may put a new actor in its place, so the merge has to remove whatever stands
// at the cell afterwards. Otherwise a raised 101 would be left on the board beside the merged
// item.
TEST(MergeMoves, TakeAlsoAPlantThatRoseMeanwhile) {
  BoardWorld world;
  world.Set("5:101 | 101");
  world.Perk(GamePlaySkillFuncType::GPSF_MergeRandomPlantLevelUp, {20000, 9, 1});
  world.Do("plant 5 to item 0");
  EXPECT_EQ(world.Board(), "| 101/2");
}

}  // namespace
}  // namespace BattleCore
