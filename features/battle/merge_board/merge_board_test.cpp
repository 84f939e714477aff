#include <set>

#include "battle/actor/plant_entity.h"
#include "battle/board/battle_map_grid_mgr.h"
#include "battle/board/battle_merge_mgr.h"
#include "battle/config/config_set.h"
#include "battle/entity/visual_records.h"
#include "battle/player/battle_plant_mgr.h"
#include "battle/player/battle_player.h"
#include "battle/player/gp_skill_temp_data.h"
#include "battle/relay/battle_client.h"
#include "battle/relay/relay_frame_data_set.h"
#include "client/actor/actor_manager.h"
#include "client/actor/plant_intg_info.h"
#include "client/battle/board/map_grid_item_mgr.h"
#include "client/battle/control/battle_result_data_mgr.h"
#include "client/battle/control/battle_sys.h"
#include "client/battle/control/test_battle.h"
#include "client/battle/place/battle_core_util.h"
#include "core/resources/x_res_cache_mgr.h"
#include "engine/ui/sprite.h"
#include "engine/ui/text.h"
#include "features/battle/hud/watch_ad_data.h"
#include "features/battle/merge_board/hybrid_merge_item.h"
#include "features/battle/merge_board/merge_board.h"
#include "features/battle/merge_board/wish_pool.h"
#include "game/event/IBattleLogicEvent.h"
#include "game/event/IBattleUI.h"
#include "game/text/param_config_mgr.h"
#include "proto/chapter_result.h"
#include "tools/relay_room/test_relay.h"

void InGame_merge_board();

namespace {

using namespace BattleCore;

// A window that has nothing but the board.
struct BoardWindow : UIWindow, BattleHud {
  void BindMemberProperty() override {
    m_open = this;
    board = CreateWidgetByType<BattleMergeUIWidget>(m_go);
  }
  void OnDestroy() override { m_open = nullptr; }
  ModalType GetModalType() override { return ModalType::NoneType; }

  Handle<Node> Place(HudPlace) override { return m_go; }
  Handle<Node> GetMergeDragCtrlUI() override { return FindChild("Field"); }
  void RefreshGold() override { ++refreshed; }
  Vec3 GetGoldNodePos() override { return {1, 5, 0}; }
  void PlayGetGoldEffect() override { ++arrived; }
  Vec3 GetChipNodePos() override { return {}; }
  void PlayGetChipEffect() override {}
  void SetSpeedBtnActive(bool) override {}
  void ShowHideWaveBornNode(bool) override {}
  MergeBoard* Board() override { return board.Get(); }

  Handle<BattleMergeUIWidget> board;
  int32_t refreshed = 0, arrived = 0;
};

struct Board : TestBattle {
  Handle<BoardWindow> window;

  void SetUp() override {
    TestBattle::SetUp();
    BattleNativeStepDebugger::IsOn = false;  // these tests put things on the board by themselves
    for (const char* folder : {"features/battle/hud", "features/battle/merge_board", "client/battle/board",
                               "client/actor", "client/effect"}) {
      Layouts::AddFolder(folder);
    }
    Layouts::AddText("board_test.ui", "window BoardWindow\n  Field  +Image color=ffffff00\n");
    InGame_merge_board();
    BattleBoard().OnInit();
    BattleSys::Instance().OnInit();
    Open(GardenLevel({1}));
  }
  void Open(const StartLevelParam& start) {
    Enter(start);
    window = Mgr().ShowWindow<BoardWindow>();
    Play(1);
  }
  void OpenWithBelt() {
    window->Close();
    StartLevelParam start = GardenLevel({1});
    start.m_levelLogicType = static_cast<int32_t>(BattleLevelLogicType::ThreeStarType);
    Open(start);
  }
  void TearDown() override {
    if (window) window->Close();
    TestBattle::TearDown();
  }

  // The player is the second one of a team: he fights on the far side, and sees it below, as every player does.
  void SeeMirrored() {
    const auto& map = core.Logic()->GetMapInfo();
    const float bothSides = (map.GridIdxToWorldPos(6, false).z + map.GridIdxToWorldPos(6, true).z).AsFloat();
    Player().FlipY = true;
    BattleCoreUtil::Init({.FlipY = true, .MiddleDepth = bothSides / 2});
  }

  BattleMergeMgr& Merges() { return *Player().m_mergeMgr; }
  BattleMergeUIWidget& Shown() { return *window->board; }
  // Puts these items in the place of those that wait.
  void Wait(std::vector<std::pair<int32_t, int32_t>> items) {
    Merges().DelectAllAwaitingItem();
    for (auto [id, mergeLv] : items) Merges().CreateItemToAwating(id, mergeLv, 0);
    GameEvent::Get<IBattleLogicEvent>().OnAwaitingItemChg(false);
    Play(0.5f);
  }
  // No time passes, also for the battle.
  static void DragAtOnce(Vec2 from, Vec2 to) {
    Pointer::Take({.What = Touch::Phase::Began, .At = from});
    Pointer::Take({.What = Touch::Phase::Moved, .At = to});
    Pointer::Take({.What = Touch::Phase::Ended, .At = to});
  }
  // It has the same things.
  void BeginNextStage() {
    StartLevelParam stage = GardenLevel({1});
    stage.m_battlePlayerCreateParam[0].AwitingItemDatas = Merges().SnapAwaitingItems();
    stage.m_battlePlayerCreateParam[0].GridPlantData = Player().m_plantMgr->SnapGridPlants();
    Enter(stage);
    GameEvent::Get<IBattleLogicEvent>().AfterBattleStart();
  }
  std::vector<int32_t> Places() {
    std::multiset<int32_t> places;
    for (const auto& [uid, item] : Shown().AllAwaitItem()) {
      places.insert(static_cast<int32_t>(std::lround(item->m_go->Position().x)));
    }
    return {places.begin(), places.end()};
  }
  BattleMergeUIItem& First() { return *Shown().AllAwaitItem().begin()->second; }
  Vec2 OnScreen(const BattleMergeUIItem& item) { return LocalToScreen(*item.m_go, {}); }
};

constexpr const char* kRefresh = "BattleMergeUIWidget/m_rectBkg/m_rectBtnRoot/m_btnRefresh";

// The battle is that of a team: the relay answers what he does.
struct TeamBoard : Board {
  TestRelay relay{{kRole}};
  std::shared_ptr<BattleClient> client =
      std::make_shared<BattleClient>(BattleStep::Clock::Plain<&Clock::UnscaledTime>());

  void SetUp() override {
    Board::SetUp();
    const auto frames = std::make_shared<RelayFrameDataSet>();
    client->Connect({.server = "relay", .roomId = 7, .roleId = kRole}, *frames);
    client->Update();
    core.InitBattle(GardenLevel({1}), 7, {client, frames});
    PlayTogether(1);
  }
  void PlayTogether(float seconds) {
    for (float rest = seconds; rest > 0; rest -= 0.05f) {
      relay.Tick();
      client->Update();
      Play(0.05f);
    }
  }
};

TEST_F(Board, WhatWaitsLiesInTheMiddleOfTheRow) {
  constexpr int32_t kPlant = 1, kOfTwoCells = 4;
  Wait({{kPlant, 1}, {kPlant, 1}, {kOfTwoCells, 1}});
  EXPECT_EQ(Places(), (std::vector{-180, -60, 120}));
  Wait(std::vector<std::pair<int32_t, int32_t>>(10, {kPlant, 1}));
  EXPECT_EQ(Places().front(), -338) << "a crowd lies closer together";
  EXPECT_EQ(Places().back(), 338);
}

TEST_F(Board, WhatIsLetGoNowhereComesBack) {
  Wait({{1, 1}, {2, 1}});
  Drag(OnScreen(First()), {375, 1000});
  EXPECT_EQ(Places(), (std::vector{-60, 60}));
  EXPECT_EQ(Shown().GetCurDragItemUid(), 0u);
}

TEST_F(Board, WidePiecesAreHeldInTheirMiddle) {
  constexpr int32_t kOfTwoCells = 4;
  for (int32_t i = 0; i < 8; ++i) {  // each lies askew in its own way
    Wait({{kOfTwoCells, 1}});
    Pointer::Take({.What = Touch::Phase::Began, .At = OnScreen(First())});
    Pointer::Take({.What = Touch::Phase::Moved, .At = {375, 700}});
    EXPECT_NE(Shown().GetCurDragItemUid(), 0u);
    Pointer::Take({.What = Touch::Phase::Ended, .At = {375, 1300}});
    Play(0.5f);
  }
}

TEST_F(Board, PlantsOfTheFieldGoBackToWait) {
  Wait({{1, 1}});
  Drag(OnScreen(First()), CellOnScreen(12));
  ASSERT_TRUE(Shown().AllAwaitItem().empty());
  Drag(CellOnScreen(12), {40, 60});
  EXPECT_EQ(Places(), (std::vector{0}));
}

TEST_F(Board, OneFingerDragsAtATime) {
  Wait({{1, 1}, {2, 1}});
  Drag(OnScreen(First()), CellOnScreen(6));
  ASSERT_EQ(Places().size(), 1u);
  constexpr int64_t kOther = 7;
  const Vec2 plant = CellOnScreen(6), item = OnScreen(First());
  const auto drag = [&](int64_t finger, Vec2 from, Vec2 to) {
    Pointer::Take({finger, Touch::Phase::Began, from});
    Pointer::Take({finger, Touch::Phase::Moved, to});
  };
  drag(kMouseFinger, item, {375, 900});
  drag(kOther, plant, {375, 1000});
  EXPECT_NE(Shown().GetCurDragItemUid(), 0u);
  Pointer::Take({kOther, Touch::Phase::Ended, {375, 1000}});
  Pointer::Take({kMouseFinger, Touch::Phase::Ended, {375, 1300}});
  Play(0.5f);
  EXPECT_TRUE(Player().m_mapGridMgr->GetGridDataByGridIdx(6)->LinkPlantEntity) << "nothing has lifted it";
  EXPECT_EQ(Places().size(), 1u);
}

// So it is when a thumb holds the phone, or lets the hero walk.
TEST_F(Board, AFingerThatRestsChangesNothing) {
  constexpr int64_t kOther = 7;
  Wait({{1, 1}});
  Pointer::Take({kOther, Touch::Phase::Began, {2, 1200}});
  Play(1.2f);
  Drag(OnScreen(First()), CellOnScreen(12));
  EXPECT_TRUE(Shown().AllAwaitItem().empty());
  EXPECT_FALSE(Shown().m_goDisableClickingMask->ActiveSelf());
  Drag(CellOnScreen(12), {40, 60});
  EXPECT_EQ(Places(), (std::vector{0}));
  Merges().AllAwitingItemDatas()[0]->CurLockByAd = true;
  Drag(OnScreen(First()), CellOnScreen(12));
  EXPECT_EQ(Places(), (std::vector{0})) << "it waits for its advert";
  Pointer::Take({kOther, Touch::Phase::Ended, {2, 1200}});
}

TEST_F(Board, TheSecondPlayerHoldsHisPlantsToo) {
  SeeMirrored();
  Wait({{1, 1}});
  Drag(OnScreen(First()), CellOnScreen(12));
  ASSERT_TRUE(Shown().AllAwaitItem().empty());
  Drag(CellOnScreen(12), {40, 60});
  EXPECT_EQ(Places(), (std::vector{0}));
}

TEST_F(Board, WhatComesBackFliesFromItsCell) {
  SeeMirrored();
  Merges().DelectAllAwaitingItem();
  Merges().CreateItemToAwating(1, 1, 0).FromGridIdx = 6;
  GameEvent::Get<IBattleLogicEvent>().OnAwaitingItemChg(false);
  EXPECT_NEAR(OnScreen(First()).y, CellOnScreen(6).y, 1);
  const auto staysAfterRefresh = [this, uid = First().Uid()] {
    Pointer::Tap(kRefresh);
    Play(0.5f);
    return First().Uid() == uid;
  };
  Player().AddGold(1000, true);
  EXPECT_TRUE(staysAfterRefresh()) << "he hasn't seen it yet";
  EXPECT_FALSE(staysAfterRefresh());
}

// A team's battle answers late.
TEST_F(Board, WhatIsDrivenOffTheFieldIsSeenBeforeItIsReplaced) {
  Wait({{1, 1}, {2, 1}});
  Drag(OnScreen(First()), CellOnScreen(12));
  DragAtOnce(OnScreen(First()), CellOnScreen(12));
  Run(0.2f);
  EXPECT_TRUE(Shown().HasUnseen());
  Play(0.2f);
  EXPECT_TRUE(Shown().HasUnseen()) << "it flies to the others";
  Play(0.3f);
  EXPECT_FALSE(Shown().HasUnseen());
  Wait({{2, 1}});
  DragAtOnce(OnScreen(First()), CellOnScreen(12));
  EXPECT_FALSE(Shown().HasUnseen()) << "they merge, and none comes back";
}

TEST_F(Board, TheNextStageWaitsForNoAnswerOfTheLastOne) {
  Wait({{1, 1}, {1, 1}});
  const auto tap = [&] {
    Node& button = *Shown().m_go->FindBelow("m_btnRndQuickMerge");
    button.SetActive(true);
    Pointer::Tap(button);
  };
  tap();
  GameEvent::Get<IBattleLogicEvent>().OnGenNextItems();
  core.Logic()->BattleFinish(true);
  BeginNextStage();
  EXPECT_FALSE(Shown().HasUnseen());
  Play(0.2f);
  ASSERT_EQ(Shown().AllAwaitItem().size(), 2u);
  tap();
  Play(0.2f);
  EXPECT_EQ(Shown().AllAwaitItem().size(), 1u);
}

// The server has refused the end of the stage, so that it begins anew, and numbers its things as before.
TEST_F(Board, WhatComesBackFliesFromItsCellAlsoInAStageThatBeginsAnew) {
  Wait({{1, 1}, {2, 1}});
  const uint32_t last = Shown().AllAwaitItem().rbegin()->first;
  core.Logic()->BattleFinish(true);
  Enter(GardenLevel({1}));
  Play(1);
  ASSERT_FALSE(Shown().AllAwaitItem().contains(last));
  Merges().CreateItemToAwating(1, 1, last).FromGridIdx = 6;
  GameEvent::Get<IBattleLogicEvent>().OnAwaitingItemChg(false);
  EXPECT_NEAR(OnScreen(*Shown().AllAwaitItem().at(last)).y, CellOnScreen(6).y, 1);
}

// What he lets go over the tray merges with what he sees there.
TEST_F(Board, TheNextStagesRowLiesAsItDid) {
  Wait({{1, 1}, {2, 1}, {1, 1}});
  const auto places = Places();
  const Quat turn = First().m_go->Rotation;
  ASSERT_NE(turn, Quat()) << "things lie askew";
  core.Logic()->BattleFinish(true);
  BeginNextStage();
  for (const float seconds : {0.05f, 0.5f}) {
    Play(seconds);
    EXPECT_EQ(Places(), places);
    EXPECT_EQ(First().m_go->Rotation, turn);
  }
}

TEST_F(Board, NoLightsStayWhenTheNextStageBeginsDuringADrag) {
  const auto lights = [&] {
    return std::ranges::count_if(Shown().m_rectEffect->Children(), [](const Node* end) { return end->Active(); });
  };
  Wait({{1, 1}, {1, 1}});
  Pointer::Take({.What = Touch::Phase::Began, .At = OnScreen(First())});
  Pointer::Take({.What = Touch::Phase::Moved, .At = {375, 700}});
  EXPECT_EQ(lights(), 2) << "one from each to the other";
  Enter(GardenLevel({1}));
  Play(0.5f);
  EXPECT_EQ(lights(), 0);
  Pointer::Take({.What = Touch::Phase::Ended, .At = {375, 700}});
}

// He presses it, drags it or lets it go just when a stage is over. The next one has the same things.
TEST_F(Board, ADragGoesOnInTheNextStage) {
  constexpr int32_t kCell = 6;
  const struct {
    bool isOfField;
    size_t next;  // the touch before which it begins
  } cases[] = {{false, 1}, {false, 3}, {false, 5}, {true, 3}, {true, 5}};
  for (const auto [isOfField, next] : cases) {
    SCOPED_TRACE(Format("of the field {0}, touch {1}", isOfField, next));
    Enter(GardenLevel({1}));
    Play(1);
    Wait({{1, 1}, {2, 1}});
    if (isOfField) Drag(OnScreen(First()), CellOnScreen(12));
    const Vec2 cell = CellOnScreen(kCell);
    const Touch touches[] = {{.What = Touch::Phase::Began, .At = isOfField ? CellOnScreen(12) : OnScreen(First())},
                             {.What = Touch::Phase::Moved, .At = CellOnScreen(12)},
                             {.What = Touch::Phase::Moved, .At = cell},
                             {.What = Touch::Phase::Ended, .At = cell},
                             {.What = Touch::Phase::Began, .At = {375, 1300}}};
    for (size_t i = 0; i < next; ++i) {
      if (i + 2 >= next) core.Logic()->BattleFinish(true);
      Pointer::Take(touches[i]);
    }
    BeginNextStage();
    for (size_t i = next; i < std::size(touches); ++i) Pointer::Take(touches[i]);
    Pointer::Cancel();
    Play(0.5f);
    const PlantEntity* plant = Player().m_mapGridMgr->GetGridDataByGridIdx(kCell)->LinkPlantEntity;
    EXPECT_TRUE(plant && plant->PlantID() == 1);
    EXPECT_EQ(Places(), (std::vector{0})) << "the other one waits alone";
    EXPECT_FALSE(Player().Draging) << "the battle would wait for him";
  }
}

TEST_F(Board, APieceShowsAlsoInTheNextStageWhichCellsItOpens) {
  constexpr int32_t kLand = 9;
  Wait({{kLand, 1}, {1, 1}});
  Pointer::Take({.What = Touch::Phase::Began, .At = OnScreen(First())});
  Pointer::Take({.What = Touch::Phase::Moved, .At = CellOnScreen(12)});
  core.Logic()->BattleFinish(true);
  BeginNextStage();
  EXPECT_TRUE(Shown().IsEditorGridMode());
  Pointer::Take({.What = Touch::Phase::Ended, .At = CellOnScreen(12)});
  EXPECT_FALSE(Shown().IsEditorGridMode());
}

struct BattleResultUI : UIWindow {};

TEST_F(Board, AfterTheLastStageNothingStaysInTheAir) {
  Layouts::AddText("result_test.ui", "window BattleResultUI\n");
  Wait({{1, 1}, {2, 1}});
  Drag(OnScreen(First()), CellOnScreen(12));
  for (const Vec2 from : {OnScreen(First()), CellOnScreen(12)}) {
    core.Logic()->BattleFinish(false);
    DragAtOnce(from, CellOnScreen(6));
    BattleResultDataMgr::Instance().UpdateFinData(MakeRef<net::CSNotifyFinChapter>());
    Play(0.5f);
    EXPECT_FALSE(Shown().m_tfMoveRoot->Children().empty()) << "another stage may come, or a tower's next floor";
    const Handle<BattleResultUI> result = Mgr().ShowWindow<BattleResultUI>();
    Play(0.1f);
    EXPECT_TRUE(Shown().m_tfMoveRoot->Children().empty());
    result->Close();
    BattleResultDataMgr::Instance().ClearFinData();
  }
}

// An equal plant waits right below that cell.
TEST_F(Board, WhatIsLetGoOverACellStandsThere) {
  constexpr int32_t kLowest = 2;
  const Vec2 finger = CellOnScreen(kLowest) - Vec2{0, 40};  // what is dragged hovers above it
  Player().m_mapGridMgr->GenUnlockGrid(kLowest);
  Player().SendVisualEvent(EntityVisualEvent::LEVEL_MAP_GRID_CHG);
  Wait({{1, 1}, {1, 1}});
  Pointer::Take({.What = Touch::Phase::Began, .At = OnScreen(First())});
  Pointer::Take({.What = Touch::Phase::Moved, .At = finger});
  Play(0.5f);  // the other one moves to the middle
  Pointer::Take({.What = Touch::Phase::Ended, .At = finger});
  Play(0.5f);
  EXPECT_TRUE(Player().m_mapGridMgr->GetGridDataByGridIdx(kLowest)->LinkPlantEntity);
  EXPECT_EQ(First().Data().MergeLv, 1);
  Drag(CellOnScreen(kLowest), OnScreen(First()) + Vec2{0, 25});
  EXPECT_EQ(First().Data().MergeLv, 2) << "the finger is over the other plant, though the picture is above it";
}

// Nothing else would tell that the battle didn't agree.
TEST_F(Board, WhatTheBattleRefusesComesBack) {
  Wait({{1, 1}});
  DragAtOnce(OnScreen(First()), CellOnScreen(6));
  ASSERT_TRUE(Shown().AllAwaitItem().empty());
  Player().m_mapGridMgr->GetGridDataByGridIdx(6)->IsUnlock = false;
  Play(0.2f);
  EXPECT_EQ(Places(), (std::vector{0}));
}

// He refreshes at once, and takes the plant for planted.
TEST_F(TeamBoard, APlantWhoseDropGetsLostIsNotReplaced) {
  for (const bool isLost : {false, true}) {
    SCOPED_TRACE(isLost);
    const uint32_t uid = First().Uid(), other = Shown().AllAwaitItem().rbegin()->first;
    relay.HasNetwork = !isLost;
    DragAtOnce(OnScreen(First()), CellOnScreen(isLost ? 7 : 6));
    Run(0.01f);
    client->Update();
    relay.HasNetwork = true;
    Pointer::Tap(kRefresh);
    PlayTogether(1.5f);
    EXPECT_EQ(Shown().AllAwaitItem().contains(uid), isLost);
    EXPECT_EQ(Shown().AllAwaitItem().contains(other), isLost) << "else his tap counts";
  }
}

// 刷新 waits for the answer to his drop, and the line stands still until he has lifted a plant, or let it go.
TEST_F(TeamBoard, WhoTakesAPlantOffTheFieldMeanwhileKeepsIt) {
  constexpr int32_t kPlant = 5;
  const Vec2 tray{40, 60};
  for (const bool isAnswered : {false, true}) {
    SCOPED_TRACE(isAnswered);
    Player().m_plantMgr->CreatePlant({kPlant, 3, 6});
    PlayTogether(1);
    const uint32_t other = Shown().AllAwaitItem().rbegin()->first;
    DragAtOnce(OnScreen(First()), CellOnScreen(isAnswered ? 12 : 7));
    Run(0.01f);
    Pointer::Tap(kRefresh);
    Pointer::Take({.What = Touch::Phase::Began, .At = CellOnScreen(6)});
    Pointer::Take({.What = Touch::Phase::Moved, .At = tray});
    if (isAnswered) PlayTogether(0.5f);
    Pointer::Take({.What = Touch::Phase::Ended, .At = tray});
    PlayTogether(1.5f);
    EXPECT_TRUE(Shown().GetItemByID(kPlant));
    EXPECT_EQ(Shown().AllAwaitItem().contains(other), !isAnswered) << "else his tap counts";
  }
}

TEST_F(TeamBoard, WhileTheLineStandsStillNobodyPaysTwice) {
  Player().AddGold(1000, true);
  const auto refresh = [this] {
    Pointer::Tap(kRefresh);
    Play(1.5f);  // no news from the relay
  };
  refresh();
  PlayTogether(1);
  const int32_t gold = Player().Gold();  // the first one was free
  refresh();
  refresh();
  PlayTogether(1);
  EXPECT_EQ(gold - Player().Gold(), Merges().RefreshRequiredGold());
}

// Once the line is back, the battle runs quickly through what he has missed, and answers him only after that.
TEST_F(TeamBoard, AfterTheLineHasStoodStillHeWaitsForTheAnswer) {
  for (const bool isBack : {false, true}) {
    SCOPED_TRACE(isBack);
    const auto standStill = [&] {
      relay.IsLate = true;
      PlayTogether(1.8f);
      relay.IsLate = !isBack;
      PlayTogether(0.05f);
    };
    standStill();
    const uint32_t old = First().Uid();
    Pointer::Tap(kRefresh);
    relay.IsLate = false;
    for (; First().Uid() == old; PlayTogether(0.05f)) ASSERT_TRUE(Shown().HasUnseen()) << "he would pay twice";
    PlayTogether(1);

    standStill();
    const uint32_t planted = First().Uid();
    DragAtOnce(OnScreen(First()), CellOnScreen(isBack ? 6 : 7));
    relay.IsLate = false;
    for (; Merges().GetItemDataByUid(planted); PlayTogether(0.05f)) {
      ASSERT_FALSE(Shown().AllAwaitItem().contains(planted));
    }
    PlayTogether(1);
  }
}

// On a slow line he sees them later, and each tap counts that comes after that.
TEST_F(TeamBoard, ATapThatComesTogetherWithTheNewThingsPaysNothing) {
  const uint32_t old = First().Uid();
  Pointer::Tap(kRefresh);
  PlayTogether(0.05f);
  while (First().Uid() == old) PlayTogether(0.05f);
  EXPECT_TRUE(Shown().HasUnseen());
  PlayTogether(0.25f);
  EXPECT_FALSE(Shown().HasUnseen());
}

// A refresh may still be on its way while the player lifts one of the old things.
TEST_F(Board, WhatTheBattleHasTakenAwayDoesntComeBack) {
  Wait({{1, 1}});
  Pointer::Take({.What = Touch::Phase::Began, .At = OnScreen(First())});
  Pointer::Take({.What = Touch::Phase::Moved, .At = {375, 700}});
  Wait({{2, 1}});
  Pointer::Take({.What = Touch::Phase::Ended, .At = {375, 1300}});
  Play(0.5f);
  EXPECT_EQ(Shown().AllAwaitItem().size(), 1u);
}

TEST_F(Board, WhatIsBeingReplacedCantBeLifted) {
  Wait({{1, 1}});
  GameEvent::Get<IBattleLogicEvent>().OnGenNextItems();
  Drag(OnScreen(First()), CellOnScreen(12));
  EXPECT_EQ(Places().size(), 1u);
  EXPECT_TRUE(Shown().HasUnseen()) << "nor be replaced once more";
  GameEvent::Get<IBattleLogicEvent>().OnAwaitingItemChg(true);
  Run(0.25f);
  EXPECT_FALSE(Shown().HasUnseen());
  Drag(OnScreen(First()), CellOnScreen(12));
  EXPECT_TRUE(Places().empty());
}

TEST_F(Board, EqualPlantsMergeByATap) {
  Wait({{1, 1}, {1, 1}, {2, 1}});
  const auto& shown = Shown().AllAwaitItem();
  ASSERT_EQ(shown.size(), 3u);
  EXPECT_FALSE(shown.rbegin()->second->ManuallyTriggerQuickMerge()) << "it has no partner";
  EXPECT_TRUE(First().ManuallyTriggerQuickMerge());
  Play(0.5f);
  ASSERT_EQ(shown.size(), 2u);
  EXPECT_EQ(First().Data().MergeLv, 2);
  EXPECT_FALSE(First().ManuallyTriggerQuickMerge());

  Drag(OnScreen(*shown.rbegin()->second), CellOnScreen(6));
  Wait({{2, 1}});
  EXPECT_TRUE(First().ManuallyTriggerQuickMerge()) << "with the plant of the field";
  Play(0.5f);
  EXPECT_TRUE(shown.empty());
  EXPECT_EQ(Player().m_mapGridMgr->GetGridDataByGridIdx(6)->LinkPlantEntity->MergeLv(), 2);
}

// A perk lets the first of two different plants be merged into the second, but not the other way round.
TEST_F(Board, PairsMergeInTheirOrder) {
  constexpr int32_t kFirst = 2, kSecond = 1;
  Player().m_GPSkillTempData->m_mergeABPlantDatas.Add(kSecond, {kFirst, kSecond, kSecond});
  Wait({{kFirst, 1}, {kSecond, 1}});
  const BattleItemData& first = First().Data();
  const BattleItemData& second = Shown().AllAwaitItem().rbegin()->second->Data();
  EXPECT_EQ(KindOfMerge(first, second, Player()), MergeKind::Same);
  EXPECT_EQ(KindOfMerge(second, first, Player()), MergeKind::None);
  for (const bool isSecondTapped : {false, true}) {
    Wait({{kFirst, 1}, {kSecond, 1}});
    const auto& shown = Shown().AllAwaitItem();
    EXPECT_TRUE((isSecondTapped ? *shown.rbegin() : *shown.begin()).second->ManuallyTriggerQuickMerge());
    Play(0.5f);
    ASSERT_EQ(shown.size(), 1u);
    EXPECT_EQ(First().Data().ItemID, kSecond);
    EXPECT_EQ(First().Data().MergeLv, 2);
  }
}

TEST_F(Board, TheButtonForAllMergesEqualPlantsOnly) {
  Player().m_GPSkillTempData->m_mergeABPlantDatas.Add(1, {2, 1, 1});
  const auto& shown = Shown().AllAwaitItem();
  Node& button = *Shown().m_go->FindBelow("m_btnRndQuickMerge");
  Wait({{1, 1}});
  button.SetActive(true);  // its function isn't open here
  Pointer::Tap(button);    // too early: there is no pair yet, and no answer to wait for
  Wait({{2, 1}, {1, 1}, {5, 1}, {5, 1}});
  button.SetActive(true);
  Pointer::Tap(button);
  Play(0.5f);
  ASSERT_EQ(shown.size(), 3u);
  EXPECT_EQ(First().Data().ItemID, 2);
  EXPECT_EQ(shown.rbegin()->second->Data().MergeLv, 2);
}

// A second plant would drive off what the first one makes.
TEST_F(Board, TheButtonWaitsForTheBattle) {
  Node& button = *Shown().m_go->FindBelow("m_btnRndQuickMerge");
  const auto tap = [&] {
    button.SetActive(true);
    Pointer::Tap(button);
  };
  for (int32_t i = 0; i < 5; ++i) {
    Wait({{1, 1}, {1, 1}, {1, 1}});
    Drag(OnScreen(First()), CellOnScreen(6));
    tap();
    GameEvent::Get<IBattleLogicEvent>().OnPlayerPlantEntityCntChg(nullptr);  // his partner has planted something
    Run(0.05f);
    tap();
    Play(0.5f);
    EXPECT_EQ(Player().m_plantMgr->GetPlantEntityByGridIdx(6)->MergeLv(), 2);
    Drag(CellOnScreen(6), {40, 60});
  }
}

// On the field the battle merges what a light shows, and nothing else. In the tray it would take pairs both ways.
TEST_F(Board, LightsLeadWhereTheBattleMerges) {
  constexpr int32_t kSwallows = 104, kCell = 6;
  Player().m_GPSkillTempData->m_mergeABPlantDatas.Add(101, {102, 101, 101});
  Player().m_GPSkillTempData->m_listSwallowPlant.Add(kSwallows);
  const std::pair<int32_t, int32_t> plants[] = {{101, 1}, {101, 2},       {101, 4},       {102, 1},
                                                {102, 4}, {kSwallows, 1}, {kSwallows, 2}, {1000, 1}};
  for (auto [dragged, level] : plants) {
    for (auto [there, levelThere] : plants) {
      SCOPED_TRACE(Format("{0} of level {1} onto {2} of level {3}", dragged, level, there, levelThere));
      Merges().DelectAllAwaitingItem();
      const BattleItemData& placed = Merges().CreateItemToAwating(dragged, level, 0);
      PlantEntity& plant = *Player().m_plantMgr->CreatePlant({there, levelThere, kCell});
      const bool isLit = KindOfMerge(placed, plant, Player()) != MergeKind::None;
      Merges().MoveItemPlant(placed.Uid, 0, kCell);
      EXPECT_EQ(Merges().AllAwitingItemDatas().Empty(), isLit);
      Player().m_plantMgr->DestroyPlant(*Player().m_plantMgr->GetPlantEntityByGridIdx(kCell));

      Merges().DelectAllAwaitingItem();
      const BattleItemData& item = Merges().CreateItemToAwating(dragged, level, 0);
      const BattleItemData& waiting = Merges().CreateItemToAwating(there, levelThere, 0);
      const bool isLitThere = KindOfMerge(item, waiting, Player()) != MergeKind::None;
      EXPECT_TRUE(Merges().MergeItemPlant(item.Uid, waiting.Uid, 0) || !isLitThere);
    }
  }
}

// The light of the first merge is over when the next one comes.
TEST_F(Board, EachMergeFlashes) {
  XResCacheMgr::Instance().RegCacheResPath({.m_resPath = "Effect/", .m_cacheTime = 600, .m_maxPoolCnt = 30});
  VqResources::SetGoPoolEnable(true);
  for (int32_t merge = 1; merge <= 2; ++merge) {
    Wait({{1, 1}, {1, 1}});
    Play(1);
    EXPECT_TRUE(First().ManuallyTriggerQuickMerge());
    Play(0.1f);
    const Node* light = First().m_tfLight->FindBelow("Glow");
    ASSERT_TRUE(light) << merge;
    EXPECT_GT(light->Get<Sprite>()->Tint.a, 100) << merge;
  }
  VqResources::SetGoPoolEnable(false);
}

// Plants may become equal by a perk or a cell, without a merge or a move.
TEST_F(Board, PlantsThatBecomeEqualAreOffered) {
  Wait({{1, 1}, {1, 2}});
  Drag(OnScreen(First()), CellOnScreen(6));
  Drag(OnScreen(First()), CellOnScreen(7));
  ASSERT_TRUE(Shown().AllAwaitItem().empty());
  const auto isOffered = [&](int32_t cell) {
    const PlantEntity& plant = *Player().m_mapGridMgr->GetGridDataByGridIdx(cell)->LinkPlantEntity;
    const Handle<GameActor> actor = ActorManager::Instance().GetActorByID(plant.ActorID);
    return bool(actor->GetNode()->Get<PlantIntgInfo>()->QuickMergeCheck());
  };
  EXPECT_FALSE(isOffered(7));
  Player().m_plantMgr->DownPlantLv(*Player().m_mapGridMgr->GetGridDataByGridIdx(7)->LinkPlantEntity, 1);
  Play(0.5f);
  EXPECT_TRUE(isOffered(6));
  EXPECT_TRUE(isOffered(7));
}

// Hybrids that were made while they waited are offered, too; the battle still takes them for their first part.
TEST_F(Board, HybridsGoOnWhereTheirPartsEnd) {
  constexpr int32_t kPart = 101, kHybrid = 201;
  Wait({{kPart, 1}, {kHybrid, 1}});
  First().Data().ReplaceHybridItemData(BattleItemData(core.Logic()->Context(), kHybrid, 1));
  GameEvent::Get<IBattleLogicEvent>().OnAwaitingItemChg(false);
  const int32_t levelsOfParts = ::ParamConfigMgr::Instance().GetIntParam(::FuncIdDef::BattleMaxMergeLv);
  for (const auto& [uid, item] : Shown().AllAwaitItem()) {
    EXPECT_EQ(item->m_textMergeLv->GetText(), std::to_string(levelsOfParts + 1)) << uid;
  }
}

// It comes to the place of the one that he has just made.
TEST_F(Board, ADoubleTapMakesOneHybrid) {
  const Handle<HybridMergeItem> offer = window->CreateWidgetByType<HybridMergeItem>();
  const auto isTaken = [&] {
    offer->OnClickHybridBtn();
    return !offer->m_btnHybrid->GetNode()->ActiveSelf();
  };
  offer->Init({.HybridPlantID = 201}, false);
  Play(0.2f);
  EXPECT_FALSE(isTaken());
  Play(0.3f);
  offer->Init({.HybridPlantID = 201}, false);
  EXPECT_TRUE(isTaken()) << "nothing has changed";
}

struct AdvertListener : Object {
  std::vector<BattleWatchADData> asked;
  void Hear(const BattleWatchADData& data) { asked.push_back(data); }
};

TEST_F(Board, WhatIsLockedAsksForAnAdvertFirst) {
  AdvertListener adverts;
  GameEvent::AddListener<&AdvertListener::Hear>(IBattleUI_Event::ShowBattleADTip, &adverts);
  Wait({{1, 1}, {1, 1}});
  BattleItemData& locked = First().Data();
  locked.CurLockByAd = true;
  Drag(OnScreen(First()), CellOnScreen(6));
  ASSERT_EQ(adverts.asked.size(), 1u);
  EXPECT_EQ(adverts.asked[0].ItemData->Uid, locked.Uid);
  EXPECT_EQ(adverts.asked[0].targetGridIndex, 6);
  EXPECT_EQ(Shown().AllAwaitItem().size(), 2u) << "it waits for the advert";

  const uint32_t other = Shown().AllAwaitItem().rbegin()->first;
  Drag(OnScreen(*Shown().AllAwaitItem().rbegin()->second), OnScreen(First()));
  ASSERT_EQ(adverts.asked.size(), 2u);
  EXPECT_EQ(adverts.asked[1].ItemData->Uid, locked.Uid) << "the partner is unlocked";
  EXPECT_EQ(adverts.asked[1].targetUid, other);
}

TEST_F(Board, OnTheBeltThingsComeFromTheRight) {
  BattleMergeUISortItemPos belt;
  belt.OnCreate(750, true);
  Wait({{1, 1}, {2, 1}});
  const Handle<BattleMergeUIItem> first = Shown().AllAwaitItem().begin()->second,
                                  second = Shown().AllAwaitItem().rbegin()->second;
  belt.AddItem(first, true);
  EXPECT_EQ(first->m_go->Position().x, 475);
  Run(7.8f);
  EXPECT_FALSE(first->IsInBelt);
  Run(0.2f);
  EXPECT_TRUE(first->IsInBelt);
  EXPECT_EQ(first->m_go->Position().x, -312.5f);

  second->Data().FromGridIdx = 6;
  belt.AddItem(second, false);
  Run(0.4f);
  EXPECT_FLOAT_EQ(second->m_go->Position().x, -312.5f) << "what comes back from the field is the first";
  EXPECT_FLOAT_EQ(first->m_go->Position().x, -187.5f);
  belt.OnDestroy();
}

// Land of two cells would reach over its neighbours on the belt.
TEST_F(Board, OnTheBeltNothingCoversItsNeighbours) {
  constexpr int32_t kPlant = 1, kOfTwoCells = 4, kLand = 9;
  OpenWithBelt();
  const auto expectRoom = [&](const char* when) {
    std::map<float, float> halves;  // by the place
    for (const auto& [uid, item] : Shown().AllAwaitItem()) {
      halves[item->m_go->Position().x] = item->m_go->Size().x * item->m_go->Scale.x / 2;
    }
    for (auto one = halves.begin(), next = std::next(one); next != halves.end(); ++one, ++next) {
      EXPECT_GE(next->first - one->first, one->second + next->second) << when;
    }
  };
  Wait({{kPlant, 1}, {kLand, 1}, {kLand, 1}, {kOfTwoCells, 1}, {kPlant, 1}});
  for (int32_t second = 0; second < 12; ++second) {
    Play(1);
    expectRoom("on the way");
  }
  BattleMergeUIItem& land = *std::next(Shown().AllAwaitItem().begin())->second;
  Drag(OnScreen(land), {375, 1000});
  expectRoom("after a drag that leads nowhere");
  Drag(OnScreen(First()), CellOnScreen(6));
  Drag(CellOnScreen(6), OnScreen(land));
  Play(1);
  expectRoom("after a plant has come back");
}

// In this mode new things ride in all the time.
TEST_F(Board, TheBinTakesWhatIsLetGoOverIt) {
  constexpr Vec2 kBin{120, 40};
  OpenWithBelt();
  Wait({{1, 1}, {1, 1}});
  Play(10);
  const uint32_t first = First().Uid();
  Drag(OnScreen(First()), kBin);
  EXPECT_FALSE(Shown().AllAwaitItem().contains(first));
  EXPECT_EQ(First().Data().MergeLv, 1) << "those who lie beside it don't merge";

  Drag(OnScreen(First()), CellOnScreen(6));
  ASSERT_TRUE(Player().m_mapGridMgr->GetGridDataByGridIdx(6)->LinkPlantEntity);
  Drag(CellOnScreen(6), kBin);
  EXPECT_FALSE(Player().m_mapGridMgr->GetGridDataByGridIdx(6)->LinkPlantEntity);
  for (const auto& [uid, item] : Shown().AllAwaitItem()) {
    EXPECT_LT(item->Data().FromGridIdx, 0) << "it doesn't wait again";
  }
}

// The thumb of the hand that holds the phone lies on the bin.
TEST_F(Board, AnotherFingerDoesntHinderTheBelt) {
  constexpr int64_t kThumb = 7;
  constexpr Vec2 kBin{120, 40};
  OpenWithBelt();
  Wait({{1, 1}, {2, 1}});
  Play(10);
  Pointer::Take({kThumb, Touch::Phase::Began, kBin});
  for (int32_t cell : {6, 7}) {
    Pointer::Take({.What = Touch::Phase::Began, .At = OnScreen(First())});
    Pointer::Take({.What = Touch::Phase::Moved, .At = CellOnScreen(cell)});
    Pointer::Take({kThumb, Touch::Phase::Moved, kBin + Vec2{1, 0}});
    Play(0.1f);
    Pointer::Take({.What = Touch::Phase::Ended, .At = CellOnScreen(cell)});
    Play(0.5f);
    EXPECT_TRUE(Player().m_mapGridMgr->GetGridDataByGridIdx(cell)->LinkPlantEntity) << cell;
  }
  Wait({{1, 1}});
  Play(10);
  Pointer::Take({.What = Touch::Phase::Began, .At = OnScreen(First())});
  Pointer::Take({.What = Touch::Phase::Moved, .At = CellOnScreen(8)});
  Wait({});
  Pointer::Take({.What = Touch::Phase::Ended, .At = CellOnScreen(8)});
  Play(0.1f);
  EXPECT_FALSE(BattleSys::Instance().Offers.PlayerIsCtrlMerge()) << "what he has dragged isn't there any more";
  Pointer::Take({kThumb, Touch::Phase::Ended, kBin});
}

TEST_F(Board, GoldFliesToItsCounterAfterTheFirstStage) {
  VectorAddGoldParam gold;
  GameEvent::Get<IBattleLogicEvent>().OnVectorAddGold(&gold);
  Play(2);
  EXPECT_EQ(window->refreshed, 1);
  EXPECT_EQ(window->arrived, 0);
  gold.ForceShow = true;
  GameEvent::Get<IBattleLogicEvent>().OnVectorAddGold(&gold);
  Play(2);
  EXPECT_EQ(window->arrived, 1);
}

TEST_F(Board, NothingInvitesToThrowAwayAKeptPlant) {
  const auto isLit = [&] {
    GameEvent::Get<IBattleLogicEvent>().OnLevelStageChg(true);
    Play(0.1f);
    const auto& lights = window->m_go->FindBelow("m_tfRefreshEff")->Children();
    return !lights.empty() && lights[0]->Active();
  };
  EXPECT_TRUE(isLit()) << "the first refresh is free";
  window->Close();
  StartLevelParam start = GardenLevel({1});
  start.m_battlePlayerCreateParam[0].BattleSavePlantData.emplace_back().ItemId = 1;
  Open(start);
  EXPECT_FALSE(isLit());
}

TEST_F(Board, WhoStillTapsForFreeThingsPaysForNone) {
  Wait({{1, 1}});
  Player().AddGold(1000, true);
  const auto bringsAfter = [this](float seconds) {
    Play(seconds);
    const uint32_t uid = First().Uid();
    Pointer::Tap(kRefresh);
    Play(0.1f);
    return First().Uid() != uid;
  };
  EXPECT_TRUE(bringsAfter(0)) << "each battle begins with a free one";
  Player().m_GPSkillTempData->m_isHasInfiniteSunEffect = true;
  Player().m_GPSkillTempData->m_infiniteSunCurTime = 1;
  EXPECT_TRUE(bringsAfter(0.5f));
  EXPECT_FALSE(bringsAfter(0.8f)) << "he hasn't seen the price yet";
  EXPECT_TRUE(bringsAfter(0.8f));

  Shown().m_go->FindBelow("m_btnRefreshByAD")->SetActive(true);  // as if he had just used the last advert
  GameEvent::Get<IBattleLogicEvent>().OnAwaitingItemChg(true);
  EXPECT_FALSE(bringsAfter(0.5f)) << "the button has only just come to that place";
  EXPECT_TRUE(bringsAfter(0.8f));
}

TEST_F(Board, OldLinesOfTheTickerGo) {
  const Text& ticker = *Scene::Find("UIRoot")->FindBelow("m_textWishRecord")->Get<Text>();
  for (const char* line : {"one\n", "two\n", "", "three\n", "four\n", "five\n"}) {
    GameEvent::Get<IBattleUI>().OnWishRecordChg(line);
  }
  EXPECT_EQ(ticker.GetText(), "one\ntwo\nthree\nfour\nfive\n");
  Run(::ParamConfigMgr::Instance().GetFloatParam(::FuncIdDef::WishRecordDelTime) + 0.1f);
  EXPECT_EQ(ticker.GetText(), "two\nthree\nfour\nfive\n");
  Run(0.5f);
  EXPECT_EQ(ticker.GetText(), "two\nthree\nfour\nfive\n") << "a crowd goes one by one";
  Run(0.6f);
  EXPECT_EQ(ticker.GetText(), "three\nfour\nfive\n");
}

// New items would take the place of a plant that he has won: they wait until he has seen it or closes the pool.
TEST_F(Board, WhoWishesSeesWhatHeHasWonBeforeOthersTakeItsPlace) {
  constexpr int32_t kWithWishes = 5;
  window->Close();
  StartLevelParam start = GardenLevel({101});
  start.m_levelID = kWithWishes;
  Open(start);
  Player().AddChip(1000, true);
  const std::string buttons = "BattleMergeUIWidget/m_rectBkg/m_rectBtnRoot/",
                    pool = "BattleWishPoolWidget/m_rectContainer/";
  const auto isOn = [&](const char* name) { return Pointer::Find(buttons + name).Get<Button>()->Interactable; };
  const auto canRefresh = [&] { return isOn("m_btnRefresh") && isOn("m_btnRefreshByAD"); };
  const auto wish = [&] {
    Pointer::Tap(pool + "Click/m_btnWish");
    Run(0.01f);
    EXPECT_FALSE(canRefresh()) << "the battle hasn't answered";
    Play(0.2f);
    return !isOn("m_btnRefresh") && !isOn("m_btnRefreshByAD");
  };
  Pointer::Tap(buttons + "m_btnSlot");
  Play(0.5f);
  EXPECT_TRUE(canRefresh());
  for (const bool hasWished : {false, true}) {
    if (hasWished) Pointer::Tap(pool + "Click/m_btnWish");
    Enter(start);
    GameEvent::Get<IBattleLogicEvent>().AfterBattleStart();
    Run(0.01f);
    EXPECT_TRUE(canRefresh()) << "the next stage owes him nothing, " << hasWished;
    Player().AddChip(1000, true);
    Play(0.5f);
  }
  EXPECT_TRUE(wish()) << "the reels run";
  Play(2.8f);
  EXPECT_TRUE(canRefresh()) << "he reads what it is";
  Play(2);
  EXPECT_TRUE(wish());
  Pointer::Tap(pool + "m_btnClose");
  Play(1);
  EXPECT_TRUE(canRefresh());
  Pointer::Tap(buttons + "m_btnSlot");
  Play(0.5f);
  Pointer::Tap(pool + "Click/m_btnWish");
  GameEvent::Get<IBattleUI>().HideBattleWishPoolWidget();
  Run(0.01f);
  EXPECT_FALSE(canRefresh()) << "he has wished while the pool closed";
  Play(0.5f);
  EXPECT_TRUE(canRefresh()) << "he sees it in the tray";
}

// As many reels as the battle says show what was won, whatever is drawn.
TEST(WishPool, StopsAsTheBattleHasDecided) {
  for (int32_t hits = 0; hits <= 3; ++hits) {
    for (int32_t draws = 0; draws < 64; ++draws) {
      SCOPED_TRACE(testing::Message() << hits << " hits, draws " << draws);
      int32_t rest = draws;
      const WishStops stops = DrawWishStops(
          hits, 2, 5, [&](int32_t count) { return std::exchange(rest, rest / 4) % std::min(count, 4); });
      EXPECT_EQ(std::count(stops.hit.begin(), stops.hit.end(), true), hits);
      for (int32_t reel = 0; reel < 3; ++reel) EXPECT_EQ(stops.target[reel] == 2, stops.hit[reel]);
    }
  }
  EXPECT_EQ(DrawWishStops(0, 0, 1, [](int32_t) { return 0; }).target[2], 0) << "a single plant";
}

}  // namespace
