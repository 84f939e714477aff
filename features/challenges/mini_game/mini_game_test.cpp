#include "client/mini_games/mini_game_play_sys.h"
#include "config/tables/test_tables.h"
#include "core/json/vq_json.h"
#include "engine/content/content.h"
#include "engine/effects/parts.h"
#include "engine/frame/clock.h"
#include "features/challenges/mini_game/config_table.h"
#include "features/challenges/mini_game/draggable_plant.h"
#include "features/challenges/mini_game/game.h"
#include "features/challenges/mini_game/game_logic.h"
#include "features/challenges/mini_game/main_ui.h"
#include "features/challenges/mini_game/monster_manager.h"
#include "features/challenges/mini_game/plant_manager.h"
#include "features/challenges/mini_game/result_ui.h"
#include "features/challenges/mini_game/tile_map_manager.h"
#include "features/challenges/mini_game/tilemap.h"
#include "game/app/game_layer.h"
#include "ui/confirm/tip_net_disconn.h"
#include "ui/window/test_ui.h"
#include "ui/window/way_out.h"

void InGame_mini_game();

namespace MiniGame_10 {
namespace {
const TestTables kNoTexts;

struct TestHost : IMiniGamePlay {
  void InitComplete() override { Seen += "ready; "; }
  void ExitGame() override { Seen += "home; "; }
  int32_t GetMaxFinishLevel(int32_t) override { return Won; }
  int32_t GetMaxUnLockLevel(int32_t) override { return Open; }
  bool IsLevelFinish(int32_t, int32_t level) override { return Won >= level; }
  int32_t GetLeftChallengeCnt(int32_t) override { return Left; }
  void ReqFinLevel(int32_t, int32_t level, bool isWin) override {
    Seen += Format("{0} {1}; ", isWin ? "won" : "lost", level);
  }
  void SetFinLevelResCB(Callback callback) override { Accept = std::move(callback); }
  void AddDataChgCallback(Callback callback) override { Changed.Add(std::move(callback)); }
  Handle<UIWindow> GetUIRoot() override { return UISys::Mgr().GetWindow<MiniGameRoot>(); }

  int32_t Won = 0, Open = 0, Left = 3;
  Callback Accept;
  Event<> Changed;
  std::string Seen;
};

struct SmallGame : TestUI {
  void SetUp() override {
    TestUI::SetUp();
    VqJson::RegistImp(&Json);
    VqMiniGamePlay::RegistImp(&Host);
    RegisterEffectParts();
    for (const char* folder : {"client/mini_games", "features/challenges/mini_game"}) Layouts::AddFolder(folder);
    InGame_mini_game();
    Mgr().ShowWindow<MiniGameRoot>(false);
    VqResources::LoadScene("MiniGame_10", false);
    Run(0.1f);
    EXPECT_EQ(Take(), "ready; ");
  }
  void TearDown() override {
    Scene::Clear();
    TestUI::TearDown();
  }
  std::string Take() { return std::exchange(Host.Seen, ""); }

  static GameLogic& Logic() { return Game::Get<GameLogic>(); }
  static TileMapManager& Field() { return Game::Get<TileMapManager>(); }
  static Ref<PlantData> Plant(int32_t id, int32_t level) {
    return Game::Get<PlantManager>().GetPlantData(id, level);
  }
  static void Begin(int32_t level = 1001) {
    Logic().StartGame(level);
    Run(0.6f);
  }
  static size_t Monsters() { return Scene::Find("MiniGame_10/MonsterRoot")->Children().size(); }
  static MainUI& Screen() { return *Game::Get<UIManager>().GetUI<MainUI>(); }
  static std::vector<Node*> Cards() {
    std::vector<Node*> cards;
    for (Node* node : Screen().m_tfPlantRoot->Children()) {
      if (node->ActiveSelf()) cards.push_back(node);
    }
    return cards;
  }
  // The plants on the field: "101_1 at 2,1; ".
  static std::string Standing() {
    std::string plants;
    for (const Handle<DraggablePlant>& plant : Field().Plants()) {
      const PlantData& data = *plant->plantData;
      plants += Format("{0}_{1} at {2},{3}; ", data.PlantID, data.PlantLevel, data.CellPos.x, data.CellPos.y);
    }
    return plants;
  }
  static Vec2 OnScreen(Cell cell) {
    const Vec3 middle = Scene::Find("MiniGame_10/Grid/Tilemap")->Get<Tilemap>()->GetCellCenterWorld(cell);
    return Camera::Seeing(GameLayer::EffectLayer).ToScreen(middle);
  }
  static void Press(Vec2 at) { Pointer::Take({.What = Touch::Phase::Began, .At = at}); }
  static void Move(Vec2 from, Vec2 to) {
    for (float part : {0.3f, 0.7f, 1.0f})
      Pointer::Take({.What = Touch::Phase::Moved, .At = from + (to - from) * part});
  }
  static void Release(Vec2 at) { Pointer::Take({.What = Touch::Phase::Ended, .At = at}); }
  static void Drag(Vec2 from, Vec2 to) {
    Press(from);
    Move(from, to);
    Release(to);
    Run(0.6f);
  }

  TestHost Host;
  JsonImp Json;
};

TEST_F(SmallGame, TheNextLevelBeginsOnACleanField) {
  Begin();
  Logic().sunCount.Set(9999);
  Logic().currentLevel = 1002;
  Logic().NextGame();
  EXPECT_TRUE(Logic().IsInBattle);
  EXPECT_EQ(Logic().currentLevel, 1002);
  EXPECT_LT(Logic().sunCount.Value(), 9999);
}

TEST_F(SmallGame, ItWaitsWhileThePlayerIsAskedAboutALostLine) {
  Begin();
  const auto question = Mgr().ShowWindow<Tip_NetDisconn>();
  Run(0.1f);
  const float left = Logic().readyTime.Value();
  Run(2);
  EXPECT_EQ(Logic().readyTime.Value(), left);
  question->Close();
  Run(0.1f);
  Pointer::Tap("MiniGameRoot/MainUI/m_goStopMask/Panel/m_btnClose");
  Run(2);
  EXPECT_LT(Logic().readyTime.Value(), left) << "he goes on himself";
}

// That screen takes no taps.
TEST_F(SmallGame, ItStandsStillWhileTheLineIsFetchedBack) {
  struct WaitingUI : UIWindow {};
  Begin();
  const auto goesOn = [] {
    Run(0.1f);
    const float left = Logic().readyTime.Value();
    Run(1);
    return Logic().readyTime.Value() < left;
  };
  for (const bool isPaused : {false, true}) {
    if (isPaused) Screen().OnClickBackBtn();
    const auto wait = Mgr().ShowWindow<WaitingUI>();
    EXPECT_FALSE(goesOn());
    wait->Close();
    EXPECT_EQ(goesOn(), !isPaused) << "unless he has paused himself";
  }
  Screen().OnClickCloseBtn();
  Mgr().ShowWindow<WaitingUI>();
  Run(0.1f);
  Logic().QuitGame();
  EXPECT_EQ(Clock::Scale(), 1);
}

// --- what becomes of a plant that is dropped

struct Drop {
  const char* Name;
  std::vector<std::array<int32_t, 4>> Before;  // plant, level, x, y
  std::array<int32_t, 4> Dropped;
  bool IsPlaced;
  const char* After;
  int32_t BackInBar = 0;
};

TEST_F(SmallGame, PlantsAreMergedCrossedOrMakeRoom) {
  const Drop kDrops[] = {
      {"a free bed", {}, {101, 1, 2, 2}, true, "101_1 at 2,2; "},
      {"beside the field", {}, {101, 1, 0, 2}, false, ""},
      {"an equal one grows", {{101, 1, 2, 2}}, {101, 1, 2, 2}, true, "101_2 at 2,2; "},
      {"at the highest level none does", {{101, 4, 2, 2}}, {101, 4, 2, 2}, false, "101_4 at 2,2; "},
      {"another one goes", {{101, 1, 2, 2}}, {102, 1, 2, 2}, true, "102_1 at 2,2; ", 1},
      {"two are crossed", {{101, 4, 2, 2}}, {102, 4, 2, 2}, true, "201_5 at 2,2; "},
      {"a square covers four beds", {{101, 1, 3, 3}}, {106, 1, 2, 2}, true, "106_1 at 2,2; ", 1},
      {"any bed of a large one will do", {{106, 1, 2, 2}}, {106, 1, 3, 3}, true, "106_2 at 2,2; "},
      {"a large one at the edge", {{101, 1, 5, 2}}, {106, 1, 5, 2}, false, "", 1},
      // Level 3 covers two beds, and there is only one left.
      {"what grows too large", {{102, 2, 5, 2}}, {102, 2, 5, 2}, true, "", 1},
  };
  Begin();
  for (const Drop& drop : kDrops) {
    SCOPED_TRACE(drop.Name);
    Field().RestMap();
    const size_t cards = Cards().size();
    for (const auto& [id, level, x, y] : drop.Before) Field().PlacePlant(Plant(id, level), {x, y});
    const auto& [id, level, x, y] = drop.Dropped;
    EXPECT_EQ(Field().PlacePlant(Plant(id, level), {x, y}), drop.IsPlaced);
    EXPECT_EQ(Standing(), drop.After);
    EXPECT_EQ(Cards().size(), cards + static_cast<size_t>(drop.BackInBar));
  }
}

TEST_F(SmallGame, AHybridHasTheStrengthOfBothParents) {
  Begin();
  const Ref<PlantData> first = Plant(101, 4), second = Plant(102, 4);
  Field().PlacePlant(first, {2, 2});
  Field().PlacePlant(second, {2, 2});
  EXPECT_EQ(Field().Plants()[0]->plantData->BaseAttack, first->BaseAttack + second->BaseAttack);
}

// --- fingers

TEST_F(SmallGame, CardsAndPlantsAreDragged) {
  Begin();
  ASSERT_EQ(Cards().size(), 3u);
  Drag(LocalToScreen(*Cards()[1], {}), OnScreen({2, 2}));
  EXPECT_EQ(Field().Plants().Count(), 1);
  EXPECT_EQ(Cards().size(), 2u);
  Drag(OnScreen({2, 2}), OnScreen({4, 4}));
  EXPECT_EQ(Field().Plants()[0]->plantData->CellPos, (Cell{4, 4}));
  Drag(OnScreen({4, 4}), OnScreen({4, -1}));
  EXPECT_EQ(Standing(), "");
  EXPECT_EQ(Cards().size(), 3u) << "it is in the bar again";
  Drag(LocalToScreen(*Cards()[0], {}), OnScreen({0, 9}));
  EXPECT_EQ(Cards().size(), 3u);
}

TEST_F(SmallGame, ACardObeysTheFingerThatDragsIt) {
  Begin();
  const Vec2 card = LocalToScreen(*Cards()[0], {}), bed = OnScreen({2, 2}), other = OnScreen({4, 4});
  Press(card);
  Move(card, bed);
  for (const auto phase : {Touch::Phase::Began, Touch::Phase::Moved, Touch::Phase::Ended}) {
    InputState input;
    input.Touches = {{1, phase, phase == Touch::Phase::Began ? card : other}};
    Pointer::Read(input);
  }
  EXPECT_EQ(Field().Plants().Count(), 0);
  Release(bed);
  Run(0.6f);
  ASSERT_EQ(Field().Plants().Count(), 1);
  EXPECT_EQ(Field().Plants()[0]->plantData->CellPos, (Cell{2, 2}));
}

TEST_F(SmallGame, APlantOfSeveralBedsMovesAsFarAsItIsDragged) {
  struct Case {
    std::array<int32_t, 2> Plant;
    Cell To;
    const char* After;
  };
  const Case kCases[] = {
      {{102, 3}, {2, 2}, "102_3 at 2,2; 102_4 at 2,5; "},  // a tap
      {{102, 3}, {3, 3}, "102_4 at 2,5; 102_3 at 3,3; "}, {{106, 1}, {2, 2}, "106_1 at 2,2; 102_4 at 2,5; "},
      {{106, 1}, {3, 1}, "102_4 at 2,5; 106_1 at 3,1; "}, {{106, 1}, {1, 3}, "102_4 at 2,5; 106_1 at 1,3; "},
  };
  Begin();
  for (const Case& each : kCases) {
    SCOPED_TRACE(each.After);
    Field().RestMap();
    Field().PlacePlant(Plant(each.Plant[0], each.Plant[1]), {2, 2});
    Field().PlacePlant(Plant(102, 4), {2, 5});
    const Vec2 middle =
        Camera::Seeing(GameLayer::EffectLayer).ToScreen(Field().Plants()[0]->GetNode()->WorldPosition());
    Drag(middle, middle + OnScreen(each.To) - OnScreen({2, 2}));
    EXPECT_EQ(Standing(), each.After);
  }
}

// A large plant stands one cell above and beside its own bed, so its middle decides whether it has left the field.
TEST_F(SmallGame, OnlyWhoLeavesTheFieldGoesIntoTheBar) {
  Begin();
  for (Cell by : {Cell{-2, 0}, Cell{0, -2}, Cell{2, 0}, Cell{-3, 0}, Cell{0, -3}, Cell{3, 0}}) {
    SCOPED_TRACE(Format("{0},{1}", by.x, by.y));
    Field().RestMap();
    const size_t cards = Cards().size();
    Field().PlacePlant(Plant(106, 1), {2, 2});
    const Vec2 middle = OnScreen({3, 3});
    Drag(middle, middle + OnScreen(by) - OnScreen({0, 0}));
    const bool stays = std::abs(by.x + by.y) == 2;
    EXPECT_EQ(Standing(), !stays ? "" : by.x > 0 ? "106_1 at 4,2; " : "106_1 at 2,2; ");
    EXPECT_EQ(Cards().size(), cards + !stays);
  }
}

TEST_F(SmallGame, WhatThePlayerTouchesIsPickedUp) {
  struct Case {
    int32_t Plant;
    Cell Touched;
    const char* After;
  };
  const Case kCases[] = {
      {106, {2, 2}, "106_1 at 2,3; "}, {106, {3, 2}, "106_1 at 2,3; "}, {106, {2, 3}, "106_1 at 2,3; "},
      {106, {3, 3}, "106_1 at 2,3; "}, {105, {3, 2}, "105_1 at 2,3; "}, {105, {3, 3}, "105_1 at 2,2; "},  // no bed
  };
  Begin();
  for (const Case& each : kCases) {
    SCOPED_TRACE(each.After);
    Field().RestMap();
    Field().PlacePlant(Plant(each.Plant, 1), {2, 2});
    Drag(OnScreen(each.Touched), OnScreen(each.Touched + Cell{0, 1}));
    EXPECT_EQ(Standing(), each.After);
  }
  // Another one stands beside the middle of the last.
  Field().PlacePlant(Plant(101, 1), {3, 3});
  const Vec2 edge = OnScreen({3, 3}) * 0.6f + OnScreen({2, 2}) * 0.4f;
  Drag(edge, edge + OnScreen({4, 4}) - OnScreen({3, 3}));
  EXPECT_EQ(Standing(), "105_1 at 2,2; 101_1 at 4,4; ");
}

TEST_F(SmallGame, PlantsAreMarkedWhileTheyCanBeMerged) {
  const auto isMarked = [] { return Field().Plants()[0]->GetNode()->FindBelow("MixAble")->ActiveSelf(); };
  Begin();
  PlantInitEvent offer;
  offer.plantDatas.push_back(Plant(101, 1));
  Game::SendEvent(offer);
  Run(0.6f);
  Field().PlacePlant(Plant(101, 1), {4, 4});
  Field().PlacePlant(Plant(101, 1), {2, 2});
  EXPECT_TRUE(isMarked());
  Drag(LocalToScreen(*Cards()[0], {}), OnScreen({2, 2}));
  EXPECT_EQ(Standing(), "101_1 at 4,4; 101_2 at 2,2; ");
  EXPECT_FALSE(isMarked()) << "it is the last of its kind";
}

// The middle of a plant that stands around a corner lies on a bed that it doesn't cover.
TEST_F(SmallGame, ACardIsPlantedWhereItsPictureLies) {
  Begin();
  for (const char* after : {"105_1 at 2,2; ", "105_2 at 2,2; "}) {
    PlantInitEvent offer;
    for (int i = 0; i < 2; ++i) offer.plantDatas.push_back(Plant(105, 1));
    Game::SendEvent(offer);
    Run(0.6f);
    Drag(LocalToScreen(*Cards()[0], {}), (OnScreen({2, 2}) + OnScreen({3, 3})) * 0.5f + Vec2{2, 2});
    EXPECT_EQ(Standing(), after);
  }
  Field().RestMap();
  Field().PlacePlant(Plant(101, 1), {5, 2});
  const Vec2 beside = OnScreen({5, 2}) * 0.4f + OnScreen({6, 2}) * 0.6f;
  Drag(LocalToScreen(*Cards()[0], {}), beside);
  EXPECT_EQ(Standing(), "101_1 at 5,2; ") << "he has let go of it beside the field";
}

TEST_F(SmallGame, ADragThatEndsInAPauseIsRefused) {
  Begin();
  const Vec2 card = LocalToScreen(*Cards()[0], {});
  Press(card);
  Move(card, OnScreen({2, 2}));
  Screen().OnClickBackBtn();
  Release(OnScreen({2, 2}));
  EXPECT_EQ(Standing(), "");
  EXPECT_EQ(Cards().size(), 3u);
  EXPECT_EQ(Cards()[0]->FindBelow("m_cvgpCard")->Get<CanvasGroup>()->Alpha, 1);
  EXPECT_EQ(Scene::Find("MiniGame_10/Grid")->FindBelow("Art"), nullptr) << "its picture is gone";
  Screen().OnClickCloseBtn();
  EXPECT_EQ(Clock::Scale(), 1);
}

TEST_F(SmallGame, TheBackKeyPausesAndGoesOn) {
  Begin();
  for (float speed : {0.0f, 1.0f, 0.0f}) {
    EXPECT_TRUE(TakeWayOut(*Host.GetUIRoot()));
    EXPECT_EQ(Clock::Scale(), speed);
  }
  EXPECT_TRUE(Logic().IsInBattle);
}

// He looks into the room of his team, and comes back.
TEST_F(SmallGame, AFightThatIsHiddenWaits) {
  Begin();
  Host.GetUIRoot()->Show(false);
  Run(1);
  Host.GetUIRoot()->Show(true);
  EXPECT_TRUE(Logic().IsInBattle);
  EXPECT_EQ(Clock::Scale(), 0);
  Screen().OnClickCloseBtn();
}

// The server may answer late.
TEST_F(SmallGame, TheResultEndsAPause) {
  Begin();
  Game::SendEvent(MonsterLimitEvent{});
  TakeWayOut(*Host.GetUIRoot());
  Host.Accept();
  EXPECT_TRUE(Game::Get<UIManager>().IsUIVisible<FailedUI>());
  EXPECT_EQ(Clock::Scale(), 1);
  Begin();
  EXPECT_TRUE(Logic().CanDrag());
  EXPECT_FALSE(Screen().m_goStopMask->Active());
  EXPECT_EQ(Take(), "lost 0; ");
}

TEST_F(SmallGame, OtherPlantsCostSun) {
  Begin();
  Logic().sunCount.Set(14);
  Screen().OnClickRefreshPlantsBtn();
  EXPECT_EQ(Logic().sunCount.Value(), 14);
  EXPECT_TRUE(Screen().m_goTips->Active());
  Logic().sunCount.Set(15);
  Screen().OnClickRefreshPlantsBtn();
  EXPECT_EQ(Logic().sunCount.Value(), 0);
  EXPECT_EQ(Cards().size(), 3u);
  Logic().sunCount.Set(15);
  Screen().OnClickRefreshPlantsBtn();
  EXPECT_EQ(Logic().sunCount.Value(), 15) << "a double tap";
  Run(0.5f);
  Screen().OnClickRefreshPlantsBtn();
  EXPECT_EQ(Logic().sunCount.Value(), 0);
}

// He taps for others as soon as he has let go of the last card, and doesn't know yet that one lies there again.
TEST_F(SmallGame, WhatComesBackIntoTheBarIsSeenBeforeOthersTakeItsPlace) {
  Begin();
  Logic().sunCount.Set(15);
  const auto asksInVain = [] {
    Screen().OnClickRefreshPlantsBtn();
    return Logic().sunCount.Value() == 15;
  };
  Field().PlacePlant(Plant(101, 3), {2, 2});
  Field().PlacePlant(Plant(102, 1), {2, 2});
  EXPECT_TRUE(asksInVain()) << "the first one had to make room";
  Run(0.6f);
  const Vec2 card = LocalToScreen(*Cards()[0], {}), beside = OnScreen({0, 9});
  Press(card);
  Move(card, beside);
  Run(0.6f);
  EXPECT_TRUE(asksInVain()) << "his other hand holds it";
  Release(beside);
  EXPECT_TRUE(asksInVain()) << "the field hasn't taken it";
  Run(0.6f);
  EXPECT_FALSE(asksInVain());
}

// The room of his team opens while he drags a card, and he lets go there.
TEST_F(SmallGame, ACardThatIsHeldWhileTheFightIsHiddenGoesBack) {
  Begin();
  Logic().sunCount.Set(15);
  const Vec2 card = LocalToScreen(*Cards()[0], {}), bed = OnScreen({2, 2});
  Press(card);
  Move(card, bed);
  Host.GetUIRoot()->Show(false);
  Run(0.1f);
  Release(bed);
  Host.GetUIRoot()->Show(true);
  Screen().OnClickCloseBtn();
  EXPECT_EQ(Cards()[0]->FindBelow("m_cvgpCard")->Get<CanvasGroup>()->Alpha, 1);
  Screen().OnClickRefreshPlantsBtn();
  EXPECT_EQ(Logic().sunCount.Value(), 0);
}

// --- levels

TEST_F(SmallGame, WithoutPlantsTheMonstersWin) {
  Begin();
  Screen().OnClickImmediateBtn();
  Run(70);
  EXPECT_EQ(Take(), "lost 0; ");
  EXPECT_FALSE(Logic().IsInBattle);
  EXPECT_EQ(Monsters(), 0u);
  Host.Accept();
  EXPECT_TRUE(Game::Get<UIManager>().IsUIVisible<FailedUI>());
}

TEST_F(SmallGame, ABossMustBeBeatenInTime) {
  Begin(1003);
  Logic().BossMode();
  Logic().nextWaveTime.Set(2);
  Screen().OnClickImmediateBtn();
  Run(2.5f);
  EXPECT_EQ(Take(), "lost 0; ");
}

TEST_F(SmallGame, TheLastMonsterWinsTheLevelThatWasFought) {
  Host.Open = Host.Won = 1001;  // the server unlocks the next level after this victory
  Begin(1002);
  Screen().OnClickImmediateBtn();
  Run(0.2f);
  Logic().currentWave.Set(3);
  Logic().monsterTotalCount.Set(1);
  Game::SendEvent(MonsterDeadEvent{});
  EXPECT_EQ(Take(), "won 1002; ");
  Host.Accept();
  EXPECT_TRUE(Game::Get<UIManager>().IsUIVisible<SuccessUI>());
}

TEST_F(SmallGame, QuittingClearsTheFieldAndReportsNothing) {
  Begin();
  Field().PlacePlant(Plant(101, 1), {2, 2});
  Screen().OnClickImmediateBtn();
  Run(3);
  EXPECT_GT(Monsters(), 0u);
  Screen().OnClickQuitBtn();
  EXPECT_EQ(Monsters(), 0u);
  EXPECT_EQ(Standing(), "");
  Host.Accept();  // the answer to the report of an earlier game
  EXPECT_FALSE(Game::Get<UIManager>().IsUIVisible<FailedUI>());
  Begin();
  Run(1);
  EXPECT_EQ(Logic().monsterTotalCount.Value(), 0);
  EXPECT_TRUE(Field().PlacePlant(Plant(101, 1), {2, 2}));
  EXPECT_EQ(Take(), "");
}

TEST_F(SmallGame, WeaponsHitOnceWithEachTouch) {
  constexpr int32_t kSurvives = 100;  // the monster has so many times its life
  Begin();
  Game::Get<MonsterManager>().CreatMonster(2012, kSurvives);
  Run(0.1f);
  const auto* boss = Scene::Find("MonsterRoot")->Children()[0]->Get<MonsterMovement>();
  const int32_t whole = boss->Health();
  Field().PlacePlant(Plant(101, 4), {1, 1});
  Run(6);
  const int32_t hits = (whole - boss->Health()) / Plant(101, 4)->BaseAttack;
  EXPECT_GE(hits, 1);
  EXPECT_LE(hits, 12) << "four shapes, three turns";
}

TEST_F(SmallGame, AMonsterWithoutPicturesDiesAtOnce) {
  constexpr int32_t kUnknown = 9999;
  Begin();
  Game::Get<MonsterManager>().CreatMonster(1011, 1);
  auto* monster = Scene::Find("MonsterRoot")->Children()[0]->Get<MonsterMovement>();
  monster->Begin(kUnknown, 1, 5);
  monster->TakeDamage(5);
  EXPECT_EQ(Monsters(), 0u);
}

// --- the list of levels

struct Progress {
  int32_t Open, Won;
  const char* Rows;  // p: passed, C: to be fought, l: locked, -: blank
};

TEST_F(SmallGame, TheListShowsWhereThePlayerIs) {
  const Progress kProgress[] = {{0, 0, "--Cll"},       {1001, 0, "--Cll"},    {1002, 1001, "-pCll"},
                                {1005, 1004, "ppCll"}, {1005, 1005, "pppCl"}, {1014, 1013, "ppCl"},
                                {1015, 1015, "ppp"},   {7, 0, "--Cll"}};
  const Handle<LevelUI> list = Game::Get<UIManager>().GetUI<LevelUI>();
  for (const Progress& progress : kProgress) {
    Host.Open = progress.Open;
    Host.Won = progress.Won;
    Host.Changed();
    std::string rows;
    for (const Node* row : list->m_tfRows->Children()) {
      if (!row->ActiveSelf()) continue;
      const bool isBlank = !row->Find("m_btnAwardPreview")->ActiveSelf();
      const bool hasRewards = row->Find("m_btnAwardPreview")->Get<Button>()->Interactable;
      rows += isBlank ? '-' : row->Find("m_btnFight")->ActiveSelf() ? 'C' : hasRewards ? 'l' : 'p';
    }
    EXPECT_EQ(rows, progress.Rows) << progress.Open << " " << progress.Won;
  }
}

TEST_F(SmallGame, WithoutTriesOnlyATipComes) {
  Host.Left = 0;
  Pointer::Tap(*Game::Get<UIManager>().GetUI<LevelUI>()->m_tfRows->Children()[3]->Find("m_btnFight"));
  EXPECT_TRUE(Game::Get<UIManager>().GetUI<LevelUI>()->m_goTip->Active());
  EXPECT_FALSE(Logic().IsInBattle);
}

TEST_F(SmallGame, ScreensLieInAStack) {
  MiniGame_10::UIManager& screens = Game::Get<MiniGame_10::UIManager>();
  screens.ShowUI<SuccessUI>();
  screens.ShowUI<LevelUI>();  // shown once more
  EXPECT_FALSE(screens.IsUIVisible<SuccessUI>());
  screens.Back();
  EXPECT_TRUE(screens.IsUIVisible<SuccessUI>());
  EXPECT_FALSE(screens.IsUIVisible<LevelUI>());
  screens.HideAllUI();
  screens.Back();
  EXPECT_FALSE(screens.IsUIVisible<SuccessUI>());
  screens.ShowUI<SuccessUI>();
  EXPECT_TRUE(screens.IsUIVisible<SuccessUI>());
}

TEST_F(SmallGame, ADamagedTableKeepsItFromBeginning) {
  Content::UseSource(Content::Source::Fn(&Host, [](const std::string& file) {
    return file.ends_with("LevelConfig.json") ? std::optional<std::string>(R"({"data": [{"LevelID": 1.5}]})")
                                              : std::nullopt;
  }));
  VqResources::FreeCacheAndPool();
  VqResources::LoadScene("MiniGame_10", false);
  Run(0.2f);
  Content::UseSource({});
  EXPECT_EQ(Take(), "");
  EXPECT_NE(std::exchange(Exceptions, "").find("LevelConfig, row 1: LevelID"), std::string::npos);
}

TEST_F(SmallGame, LeavingItEndsIt) {
  Game::Get<UIManager>().GetUI<LevelUI>()->OnClickBackBtn();
  EXPECT_EQ(Take(), "home; ");
  EXPECT_FALSE(Game::IsThere());
  Run(0.2f);  // the game's scene is still there
}

// --- tables

TEST(SmallGameTables, ADamagedRowIsRefused) {
  static JsonImp json;
  VqJson::RegistImp(&json);
  const Ref<VqJsonData> row = VqJson::Deserialize(R"({"a": 1, "b": 1.5, "c": "x"})");
  int32_t whole = 0;
  float real = 0;
  std::string text;
  ReadColumn(*row, "a", whole);
  ReadColumn(*row, "b", real);
  ReadColumn(*row, "a", text);
  EXPECT_EQ(Format("{0} {1} {2}", whole, real, text), "1 1.5 1");
  EXPECT_THROW(ReadColumn(*row, "b", whole), GameError);
  EXPECT_THROW(ReadColumn(*row, "a", real), GameError) << "it has no point";
  EXPECT_THROW(ReadColumn(*row, "d", text), GameError);
}
}  // namespace
}  // namespace MiniGame_10
