/*
 * Plays on a board of five rows of five cells, of which the first three are open at the start.
 * Some tests send input commands and read the board back as text; others write states and plants
 * into the player's record and only then start the world, since the saved cells are read when play
 * begins. The results are the open cells, the gold, the plant levels and the buffs.
 */
#include "battle/board/battle_map_grid_mgr.h"
#include "battle/buff/buff_manger.h"

#include <gtest/gtest.h>

#include "battle/actor/actor_data.h"
#include "battle/actor/plant_entity.h"
#include "battle/board/battle_merge_mgr.h"
#include "battle/player/battle_player.h"
#include "battle/player/gp_skill_temp_data.h"
#include "battle/testing/board_world.h"

namespace BattleCore {
namespace {

struct Cells : testing::Test {
  BoardWorld world;
  BattleMapGridMgr& Mgr() { return *world.Player().m_mapGridMgr; }
  std::string Unlocked() {
    std::string cells;
    for (const BattleMapGridData* cell : Mgr().GetAllUnlockGrid()) {
      // Cells 0 to 14 are open from the start and would only hide what a test has unlocked.
      if (cell->GridIdx >= 15) cells += std::to_string(cell->GridIdx) + " ";
    }
    return cells;
  }
  // Writes the config row of a state. Param[1] is 5 in all tests, which the gold test relies on.
  void State(MapGridState state, uint32_t param = 0, bool canStack = false) {
    world.Row<MapGridStateConfig>([&](auto& row) {
      row.StateID = static_cast<uint32_t>(state);
      row.Param[0] = param;
      row.Param[1] = 5;
      row.CanStack = canStack;
    });
  }
  // Works only before the start, and only for cells that the record already lists; others are
  // passed over.
  void SaveState(int32_t cell, MapGridState state, int32_t param) {
    for (MapGridData& saved : world.PlayerRecord().MapGridDataList) {
      if (saved.GridIdx != cell) continue;
      GridStateData& made = saved.GridStateList.emplace_back();
      made.GridState = static_cast<int32_t>(state);
      made.GridParam = param;
    }
  }
  void SavePlant(int32_t cell, int32_t plantID) {
    BattleGridPlantData& plant = world.PlayerRecord().GridPlantData.emplace_back();
    plant.PlantId = plantID;
    plant.MergeLevel = 1;
    plant.GridIdx = cell;
    // The number tells later from which cell the plant was saved: 40 means cell 0.
    plant.ActorID = 40 + cell;
  }
};

// The cells to which the tutorial points. Three rows of five are unlocked; plants leave only the cells 4 and 5
// free.
TEST_F(Cells, AreNamedWhereAnItemFits) {
  // Item 302 needs two cells side by side. With 16 and 18 open, 19 and 20 follow each other but
  // lie in different rows, so the first fit is 20 with 21. With 21 and 23 open as well, no locked
  // pair is left, and only clipping brings back 15.
  const struct {
    const char* name;
    const char* item;
    std::vector<int32_t> unlocked;
    bool canClip;
    int32_t cell;
  } kCases[] = {
      {"two locked ones", "302", {}, false, 15},
      {"not around the end of a row", "302", {16, 18}, false, 20},
      {"none where one of them is open", "302", {16, 18, 21, 23}, false, -1},
      {"but for those who may clip", "302", {16, 18, 21, 23}, true, 15},
      {"single ones", "301", {15, 16}, false, 17},
      {"a wide plant", "103", {}, false, 0},
  };
  for (const auto& each : kCases) {
    SCOPED_TRACE(each.name);
    BoardWorld board;
    std::string plants;
    for (int32_t cell = 0; cell < 15; ++cell) {
      if (cell != 4 && cell != 5) plants += std::to_string(cell) + ":102 ";
    }
    board.Set(plants + "| " + each.item);
    board.Player().m_GPSkillTempData->m_canClipGrid = each.canClip;
    for (int32_t cell : each.unlocked) {
      // Opens cells on the way that perks use, so the item under test keeps its place in the
      // awaiting area.
      board.Player().m_mapGridMgr->UnLockGridByItem(BoardWorld::kPiece, cell);
    }
    EXPECT_EQ(board.Player().m_mergeMgr->FindItemCanMoveGridIdx(board.Uid(0), 5), each.cell);
  }
}

TEST_F(Cells, AreUnlockedByPieces) {
  world.Set("| 302 302 301 101");
  // The piece lies flat and covers 16 and 17.
  world.input.SendUnlockGridCmd(world.Player(), world.Uid(0), 16);
  world.Frames(1);
  EXPECT_EQ(Unlocked(), "16 17 ");
  EXPECT_EQ(world.Board(), "| 302 301 101");

  world.input.SendRotateGridCmd(world.Player(), world.Uid(0));
  world.input.SendUnlockGridCmd(world.Player(), world.Uid(0), 15);
  world.Frames(1);
  // A row has five cells, so the one below 15 is 20.
  EXPECT_EQ(Unlocked(), "15 16 17 20 ") << "now one stands above the other";

  // Empties the reports, so that only the next five commands are counted.
  world.Reported();
  // Cell 25 is one past the last.
  world.input.SendUnlockGridCmd(world.Player(), world.Uid(0), 25);
  world.input.SendUnlockGridCmd(world.Player(), world.Uid(0), -1);
  world.input.SendUnlockGridCmd(world.Player(), world.Uid(1), 21);  // the item is a plant, not a piece
  world.input.SendRotateGridCmd(world.Player(), world.Uid(1));
  world.input.SendUnlockGridCmd(world.Player(), 77, 21);
  world.Frames(1);
  const std::string refused = world.Reported();
  EXPECT_EQ(std::count(refused.begin(), refused.end(), '\n'), 5);
  // A refused command doesn't use up the piece.
  EXPECT_EQ(world.Board(), "| 301 101");

  // 3 is open already and 99 doesn't exist, so only 21 and 24 are new.
  world.input.SendUnlockClipGridCmd(world.Player(), world.Uid(0), {3, 21, 99, 24});
  world.Frames(1);
  EXPECT_EQ(Unlocked(), "15 16 17 20 21 24 ") << "those that are left";
  EXPECT_EQ(world.Board(), "| 101");
  // The 15 cells of the start and 6 more.
  EXPECT_EQ(Mgr().UnlockNum(), 21);
}

TEST_F(Cells, PayGoldForThePlantOnThem) {
  State(MapGridState::AddSun, 20);
  // Cell 2 has a state too, but no plant, and adds nothing to the sum.
  for (int32_t cell : {0, 1, 2, 4}) SaveState(cell, MapGridState::AddSun, 0);
  SavePlant(0, BoardWorld::kHedge);  // covers two of these cells, but is paid only once
  SavePlant(4, BoardWorld::kSun);    // pays gold by itself, and gets more
  world.Start();
  // 20 for the hedge, 20 + 5 for the sun plant on its cell, and the 25 that this plant pays by
  // itself: 70 in all.
  EXPECT_EQ(world.Player().Gold(), 20 + (20 + 5) + 25);
  // The hedge was saved at cell 0 and also covers cell 1, hence 40.
  EXPECT_EQ(world.PlantAt(1)->ActorID, 40u) << "saved plants keep their numbers";
}

TEST_F(Cells, RaiseThePlantOnThem) {
  State(MapGridState::LevelUp);
  SaveState(0, MapGridState::LevelUp, 1);
  SaveState(1, MapGridState::LevelUp, 1);
  SavePlant(0, BoardWorld::kHedge);
  SavePlant(3, BoardWorld::kPea);
  world.Start();
  // Two cells help the hedge, but it rises only from level 1 to 2. The plant on cell 3 has no
  // state below it and stays as it was.
  EXPECT_EQ(world.Board(), "0:103/2 3:101 |");
}

TEST_F(Cells, GiveABuffToWhoeverStandsThere) {
  const int32_t buff = world.Buff(world.Hero(), {});
  State(MapGridState::Atk);
  Mgr().CreateMapGridEntity(6, MapGridState::Atk, buff, true);
  EXPECT_FALSE(Mgr().CreateMapGridEntity(6, MapGridState::Atk, buff, true)) << "has it already";
  // There is no cell 25, which gives null just like a state that is there already.
  EXPECT_FALSE(Mgr().CreateMapGridEntity(25, MapGridState::Atk, buff, true));
  world.Set("5:101 |");
  EXPECT_FALSE(world.PlantAt(5)->BuffMgr->GetBuffItem(buff));
  // The buff comes with the move onto the cell, not with the making of the state.
  world.Do("plant 5 to cell 6");
  EXPECT_TRUE(world.PlantAt(6)->BuffMgr->GetBuffItem(buff));
  EXPECT_EQ(Mgr().GetGridDataByGridIdx(6)->MapGridItem->ActivatePlant(), world.PlantAt(6));
  EXPECT_TRUE(Mgr().RemoveMapGridStateByIdx(6, MapGridState::Atk));
  // The first call has cleared the cell, so there is nothing left to remove.
  EXPECT_FALSE(Mgr().RemoveMapGridStateByIdx(6, MapGridState::Atk));
}

// The next stage begins with the cells of this one.
TEST_F(Cells, AreSavedWithTheirStates) {
  State(MapGridState::Frozen);
  SaveState(7, MapGridState::Frozen, 2);
  world.Start();
  const List<MapGridData> cells = Mgr().SnapMapGrids();
  // Only open cells are saved, in the order of their indices, so entry 7 is also cell 7.
  ASSERT_EQ(cells.Count(), 15);
  EXPECT_EQ(cells[7].GridStateList[0].GridParam, 2);
  EXPECT_TRUE(cells[6].GridStateList.empty());
}

}  // namespace
}  // namespace BattleCore
