// What a drag over the board of the garden would do. Its zone has five columns; six cells are open.
#include <gtest/gtest.h>

#include <algorithm>

#include "base/console.h"
#include "battle/board/battle_item_data.h"
#include "battle/board/battle_map_grid_mgr.h"
#include "battle/board/map_grid_entity.h"
#include "battle/core/battle.h"
#include "battle/level/battle_level_logic.h"
#include "battle/level/map_info.h"
#include "battle/lut/built_lut.h"
#include "battle/player/battle_player.h"
#include "battle/player/grid_effect_data_mgr.h"
#include "client/battle/board/map_grid_item_mgr.h"
#include "client/battle/core/battle_core_sys.h"
#include "client/battle/core/test_garden.h"
#include "client/battle/place/battle_core_util.h"
#include "core/resources/resources_imp.h"
#include "engine/effects/parts.h"
#include "engine/frame/frame.h"
#include "engine/layout/layouts.h"
#include "engine/scene/scene.h"
#include "engine/ui/parts.h"
#include "engine/ui/sprite.h"

namespace {

using namespace BattleCore;

struct BoardView : testing::Test {
  MapGridItemMgr& board = BattleBoard();
  BattleCoreSys& core = ShownBattle();

  // Runs once for all tests, as the parts, folders and listeners registered here belong to the
  // whole process and not to one battle.
  static void SetUpTestSuite() {
    console::SetPrinting(false);
    LoadBuiltLut();
    RegisterUiParts();
    RegisterEffectParts();
    for (const char* folder : {"client/battle/board", "client/effect"}) Layouts::AddFolder(folder);
    VqResources::RegistImp(new ResourcesImp);
    BattleBoard().OnInit();
  }
  // The login comes first because own cells are found by the current player's role id, and the
  // battle comes before the cells because CreateLevelMapGrid makes none without its logic. Ten
  // steps of 0.1 then let one second pass.
  BoardView() {
    LogInRole();
    core.InitBattle(GardenLevel(), 7);
    board.CreateLevelMapGrid();
    for (int32_t i = 0; i < 10; ++i) {
      Frame::Run(0.1f);
      core.OnUpdate();
    }
  }
  // The board and the battle system are singletons that outlive a test, so each test has to leave
  // them empty for the next one.
  ~BoardView() override {
    core.DestroyBattle();
    board.DestroyAll();
    SetCurPlayer(nullptr);
  }
  // Gives the place without mirroring, as the player's own board is seen.
  Vec3 PlaceOf(int32_t cell) const {
    return BattleCoreUtil::ToVec(core.Logic()->GetMapInfo().GridIdxToWorldPos(cell, false));
  }
  BattleItemData Item(int32_t id) const { return {core.CurrentBattle()->Context(), id, 1}; }
};

TEST_F(BoardView, PlantsGoWhereAllTheirCellsAreOpen) {
  const struct {
    const char* name;
    // `target` is what GetWillMoveIdx must give: the first cell itself when the whole shape fits,
    // or -1 as soon as one of its cells is refused. Item 4 needs two cells, so from 8 a single
    // locked one is enough to refuse it.
    int32_t item, cell, target;
  } kCases[] = {{"open", 1, 6, 6}, {"locked", 1, 0, -1}, {"two cells", 4, 6, 6}, {"half locked", 4, 8, -1}};
  for (const auto& [name, id, cell, target] : kCases) {
    BattleItemData item = Item(id);
    board.CheckCollisionAndChgColorWithGrid(item, PlaceOf(cell));
    EXPECT_EQ(board.GetWillMoveIdx(), target) << name;
    board.RestoreAllGridPlacedState();
  }
  BattleItemData item = Item(1);
  // No cell lies there, so Cover reports a misfit and the answer is -1, whatever m_willMoveIdx
  // holds.
  board.CheckCollisionAndChgColorWithGrid(item, {50, 0, 0});
  EXPECT_EQ(board.GetWillMoveIdx(), -1) << "beside the board";
}

TEST_F(BoardView, PiecesOpenLockedCellsOnly) {
  BattleItemData piece = Item(9);
  board.CheckCollisionAndChgColorWithLockGrid(piece, PlaceOf(0));
  EXPECT_EQ(board.GetWillUnlockParam().TargetUnlockIdx, 0);
  board.CheckCollisionAndChgColorWithLockGrid(piece, PlaceOf(5));
  // Holds while the player can't clip pieces. With CanClipGrid the locked first cell would be
  // offered alone, and the parameter would be valid.
  EXPECT_FALSE(board.GetWillUnlockParam().CheckValid()) << "the second cell is open";
}

TEST_F(BoardView, ShowsWhatADropWouldDo) {
  BattleItemData item = Item(1);
  // The reference stays good through the drag, which only switches parts of the node;
  // CreateLevelMapGrid would replace the node itself.
  const Node& cell = *board.GetSelfGridItem(6)->Go;
  board.CheckCollisionAndChgColorWithGrid(item, PlaceOf(6));
  EXPECT_TRUE(cell.Find("item/OkGrid")->ActiveSelf());
  board.RestoreAllGridPlacedState();
  EXPECT_FALSE(cell.Find("item/OkGrid")->ActiveSelf());
  // RefreshGridLockState hides the ground of locked cells.
  EXPECT_FALSE(board.GetSelfGridItem(0)->Go->Find("item/GridIcon")->ActiveSelf()) << "locked ones aren't seen";
}

// A state like ice may be there before the cells that show it.
TEST_F(BoardView, IceIsSeenAndKeepsPlantsAway) {
  core.GetCurBattlePlayer()->m_mapGridMgr->FreezeGrid(6, 2);
  EXPECT_TRUE(board.GetSelfGridItem(6)->Go->Find("item/StateGrid")->ActiveSelf());
  BattleItemData item = Item(1);
  board.CheckCollisionAndChgColorWithGrid(item, PlaceOf(6));
  EXPECT_EQ(board.GetWillMoveIdx(), -1);
  // Throws away the cell that showed the ice. The visual of the state isn't part of the cell, so
  // it can show itself again on the new one.
  board.CreateLevelMapGrid();
  EXPECT_TRUE(board.GetSelfGridItem(6)->Go->Find("item/StateGrid")->ActiveSelf());
  const MapGridEntity& ice = *core.GetCurBattlePlayer()->m_mapGridMgr->GetGridDataByGridIdx(6)->MapGridItem;
  board.MakeFakeDisplay();
  // The first call hands the kept effect over and removes it from the list, so the second call
  // finds nothing.
  EXPECT_TRUE(board.RecoverEffObj(ice, "Effect/Cell/Ice2")) << "for the next stage";
  EXPECT_FALSE(board.RecoverEffObj(ice, "Effect/Cell/Ice2"));
}

// The sunflower helps the cacti around it.
TEST_F(BoardView, CellsAroundADraggedPlantShowWhomItWouldHelp) {
  const auto isLit = [&](int32_t cell) {
    return board.GetSelfGridItem(cell)->Go->Find("item/EffGrid")->ActiveSelf();
  };
  BattleItemData sunflower = Item(101);
  board.CheckCollisionAndChgColorWithGrid(sunflower, PlaceOf(7));
  // Without a grid effect for plant 101 no cell is lit, though the place itself is valid.
  EXPECT_FALSE(isLit(6));
  core.GetCurBattlePlayer()->m_gridEffectDataMgr->AddEffectFunc(101, 1, 1);
  board.CheckCollisionAndChgColorWithGrid(sunflower, PlaceOf(7));
  EXPECT_TRUE(isLit(6) && isLit(13));
  // MarkHelped skips locked cells, so this one has to stay dark.
  EXPECT_FALSE(isLit(0)) << "locked";
  board.RestoreAllGridPlacedState();
  EXPECT_FALSE(isLit(6));
}

// Players see each other's boards in a team, but not in a duel. A river has none.
TEST_F(BoardView, AHiddenBoardHasNoFrameEither) {
  constexpr int32_t kTeam = 2, kDuel = 9, kDrift = 12;
  // Starts the battle again in another mode with two players and counts the frames.
  // CreateLevelMapGrid destroys the old root first, so frames of the mode before aren't counted.
  const auto frames = [&](int32_t mode) {
    core.DestroyBattle();
    StartLevelParam start = GardenLevel();
    start.m_levelLogicType = mode;
    // The second player is a copy of the first with another role id. The vector allows an argument
    // from itself even when it has to grow.
    start.m_battlePlayerCreateParam.emplace_back(start.m_battlePlayerCreateParam[0]).roleId = kRole + 1;
    core.InitBattle(start, 7);
    board.CreateLevelMapGrid();
    return std::ranges::count(Scene::Find("gridRoot")->Children(), "Board", &Node::Name);
  };
  // One zone gives one frame for each board that is seen: both in a team, only that of the player
  // with index 0 in a duel.
  EXPECT_EQ(frames(kTeam), 2);
  EXPECT_EQ(frames(kDuel), 1);
  EXPECT_EQ(frames(kDrift), 0);
}

TEST_F(BoardView, ARiverFlowsOnWhereverTheCameraGoes) {
  Node* camera = new Node("CameraRoot");
  camera->EnterScene();
  const Handle<Node> river = VqResources::AllocGameObject("Battle/River", nullptr);
  ASSERT_TRUE(river);
  river->EnterScene();
  for (float place : {0.0f, 44.0f, 46.0f}) {
    camera->SetPosition({0, 0, place});
    Frame::Run(0.1f);
    // The river has to stand at a multiple of 10 within 5 of the camera: at 40 for 44, and at 50
    // for 46.
    EXPECT_NEAR(river->WorldPosition().z, place, 5) << "three pictures of ten cover what is seen";
    EXPECT_EQ(std::fmod(river->WorldPosition().z, 10), 0) << "nobody sees it jump";
  }
  for (Node* node : {river.Get(), camera}) Destroy(node);
}

}  // namespace
