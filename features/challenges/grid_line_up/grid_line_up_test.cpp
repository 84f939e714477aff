// Plants are dragged to a board of three columns and two rows; its cell 2, at the lower right, is locked. 201
// covers one cell, 202 two beside each other.
#include "base/format.h"
#include "config/rows/battle_item.h"
#include "config/rows/duel.h"
#include "config/rows/function.h"
#include "config/rows/level.h"
#include "config/rows/pet.h"
#include "config/rows/plant.h"
#include "config/rows/skill_caster.h"
#include "config/tables/test_tables.h"
#include "core/service/upcalls.h"
#include "engine/ui/button.h"
#include "engine/ui/camera.h"
#include "engine/ui/graphic.h"
#include "game/event/ICommUI.h"
#include "game/event/IPvpUI.h"
#include "game/event/button_tip_title_confirm_ui_param.h"
#include "game/func_open/func_open_data_mgr.h"
#include "game/func_open/func_open_mgr.h"
#include "game/grid_plans/battle_fight_plan_data.h"
#include "game/net/scripted_connection.h"
#include "game/player/current_player.h"
#include "game/player/pets/pet_data_mgr.h"
#include "game/player/plants/plant_data_mgr.h"
#include "game/spells/ao_shu_data_mgr.h"
#include "proto/chapter_box.h"
#include "proto/duel.h"
#include "proto/guide.h"
#include "proto/pet.h"
#include "proto/plant.h"
#include "proto/spell.h"
#include "ui/window/test_ui.h"

void InGame_grid_line_up();

namespace {
bool HaveAllFought = false;
struct TestMode : GridPlanMode {
  uint32_t MapId() const override { return 1; }
  void SavePlants(const BattleFightPlanData&) override {}
  bool CanPlantUpPlan(uint32_t) const override { return !HaveAllFought; }
};

struct GridLineUp : TestUI {
  static void SetUpTestSuite() {
    static TestTables tables;
    tables.Add<ResDef::PlantConfig>("PlantID\tPlantType\tMagicType\tQuality\n201\t2\t1\t4\n202\t2\t1\t3\n");
    tables.Add<ResDef::BattleItemConfig>("ItemID\tGraphDataID\n201\t1\n202\t2\n");
    tables.Add<ResDef::BattleItemGraphDataCfg>("GraphDataID\tData\n1\t11\n2\t211\n");
    tables.Add<ResDef::LevelMapConfig>(
        "MapID\tBattleZoneInfos.0.GridXY\tBattleZoneInfos.0.InitUnlockGridIdxs\n1\t3,2\t0|1|3|4|5\n");
    tables.Add<ResDef::PvpDuelParamConfig>("FuncID\tFuncParam\n14\t2\n21\t0.1\n22\t0.2\n28\t1\n");
    tables.Add<ResDef::XianFaSlotConfig>("SlotID\n1\n");
    tables.Add<ResDef::FuncOpenConfig>("FuncID\n2\n212\n");
    tables.Add<ResDef::PetSlotConfig>("SlotID\tUnlockType\n1\t1\n");
    tables.Add<ResDef::PetBaseConfig>("PetID\n5\n");
    InGame_grid_line_up();
    for (const auto& [name, controller] : GameParts<IUiController>::All()) controller.Instance().RegUIMessage();
  }
  void SetUp() override {
    TestUI::SetUp();
    Layouts::AddFolder("features/challenges/grid_line_up");
    Layouts::AddFolder("features/battle/hud");
    SetCurPlayer(MakeRef<PlayerData>());
    for (int32_t plant : {201, 202}) CurPlayer()->PlantDataMgr->GetPlantData(plant)->IsActive = true;
    GameEvent::AddListener<&GridLineUp::OnQuestion>(ICommUI_Event::ShowTipTitleConfirmUI, this);
    FuncOpenMgr::Instance().Init();
    auto opened = MakeRef<net::CSGuideFuncOpenedRes>();
    for (uint32_t function : {2u, 212u})
      opened->FuncOpenedList[opened->FuncOpenedCnt++] = function;  // plants, pets
    Server.Receive(opened);
    Plan->OnInit();
    GameEvent::Get<IPvpUI>().ShowPvpEmbattleUI(Plan);
    Run(0.5f);
  }
  void TearDown() override {
    GameEvent::RemoveListener<&GridLineUp::OnQuestion>(ICommUI_Event::ShowTipTitleConfirmUI, this);
    TestUI::TearDown();
    SetCurPlayer(nullptr);
  }
  void OnQuestion(Ref<ButtonTipTitleConfirmUIParam> question) { Asked = question; }

  static Node& Find(std::string_view name) {
    return *Mgr().GetUIWindowByType("PvpDuelEmbattleUI")->m_go->FindBelow(name);
  }
  static Vec2 MiddleOf(const Node& node) {
    return LocalToScreen(node, (Vec2{0.5f, 0.5f} - node.GetRect()->Pivot) * node.Size());
  }
  // The place of a card; the first of the two is the better plant, 201. The list's first node is the hidden
  // template.
  static Vec2 Card(size_t place) { return MiddleOf(*Find("Cards").Children()[place + 1]); }
  static Vec2 Cell(size_t cell) { return MiddleOf(*Find("m_tfCells").Children()[cell + 1]); }
  static void Hold(Vec2 at) {
    Pointer::Take({.What = Touch::Phase::Began, .At = at});
    Run(0.5f);
  }
  static void Drop(Vec2 at) {
    Pointer::Take({.What = Touch::Phase::Moved, .At = at});
    Run(0.1f);
    Pointer::Take({.What = Touch::Phase::Ended, .At = at});
    Run(0.3f);
  }
  static void Drag(Vec2 from, Vec2 to) {
    Hold(from);
    Drop(to);
  }
  std::string Placed() const {
    std::string all;
    for (const auto& [plant, cell] : Plan->InPvpPlanPlantId) all += Format("{0} at {1} ", plant, cell);
    return all;
  }

  static bool IsOpen() { return static_cast<bool>(Mgr().GetUIWindowByType("PvpDuelEmbattleUI")); }
  static constexpr size_t kStay = 0, kDrop = 1, kSave = 2;  // "yes" stands where it always does
  void Answer(size_t button) {
    Asked->m_arrBtnAction[button]();
    Run(0.5f);
  }
  void TellPlan(int32_t plant, int32_t cell, uint32_t pet = 0) {
    auto told = MakeRef<net::CSNotifyPvpDuelFightData>();
    told->PlanCnt = 1;
    told->PlanList[0]->PetCnt = 1;
    told->PlanList[0]->PetList[0]->SlotID = 1;
    told->PlanList[0]->PetList[0]->PetID = pet;
    told->PlanList[0]->PlantCnt = plant != 0;
    told->PlanList[0]->PlantList[0]->ItemID = plant;
    told->PlanList[0]->PlantList[0]->GridIdx = cell;
    Plan->UpdatePvpDuelEmbattleData(told);
    Run(0.1f);
  }

  ScriptedConnection Server;
  Ref<ButtonTipTitleConfirmUIParam> Asked;
  std::string Told;  // the last tip
  Ref<BattleFightPlanData> Plan =
      MakeRef<BattleFightPlanData>(BattleFightPlanType::PVP, std::make_unique<TestMode>());
};

TEST_F(GridLineUp, APlantIsDraggedWhereItHasRoom) {
  Drag(Card(1), Cell(2));
  EXPECT_EQ(Placed(), "") << "its middle lies on a locked cell";
  Drag(Card(1), Cell(5) + Vec2{50, 0});
  EXPECT_EQ(Placed(), "") << "half of it would lie beyond the edge";
  Drag(Card(1), (Cell(3) + Cell(4)) * 0.5f);
  EXPECT_EQ(Placed(), "202 at 3 ");
  Drag(Card(0), Cell(4));
  EXPECT_EQ(Placed(), "202 at 3 ") << "somebody stands there";
  Drag(Card(0), Cell(0));
  EXPECT_EQ(Placed(), "202 at 3 201 at 0 ");
}

TEST_F(GridLineUp, APlantStandsWhereAQuickFingerHasLeft) {
  Hold(Card(0));
  Pointer::Take({.What = Touch::Phase::Ended, .At = Cell(0)});
  Run(0.3f);
  EXPECT_EQ(Placed(), "201 at 0 ");
}

TEST_F(GridLineUp, ALiftedPlantIsFirstSeenAtTheFinger) {
  Drag(Card(0), Cell(0));
  const Node& lifted = *Find("m_tfMoveRoot").Children()[1];
  Pointer::Take({.What = Touch::Phase::Began, .At = Card(1)});
  for (int i = 0; i < 60 && !lifted.ActiveSelf(); ++i) Run(0.01f);
  EXPECT_NEAR(MiddleOf(lifted).x, Card(1).x, 1);
  Drop(Card(1));
}

TEST_F(GridLineUp, APlantFollowsTheFingerThatHoldsIt) {
  constexpr int64_t kThumb = 7;
  const auto touch = [](int64_t finger, Touch::Phase what, Vec2 at) {
    Pointer::Take({finger, what, at});
    Run(0.1f);
  };
  touch(kThumb, Touch::Phase::Began, {2, 700});
  Hold(Card(0));
  touch(kMouseFinger, Touch::Phase::Moved, Cell(0));
  touch(kThumb, Touch::Phase::Moved, {3, 700});
  touch(kThumb, Touch::Phase::Ended, {3, 700});
  EXPECT_EQ(Placed(), "");
  touch(kThumb, Touch::Phase::Began, {2, 700});
  touch(kMouseFinger, Touch::Phase::Ended, Cell(0));
  EXPECT_EQ(Placed(), "201 at 0 ");
  touch(kThumb, Touch::Phase::Ended, {2, 700});
  // The thumb comes down while the next plant is still being lifted.
  touch(kMouseFinger, Touch::Phase::Began, Card(1));
  touch(kThumb, Touch::Phase::Began, {2, 700});
  Run(0.5f);
  Drop((Cell(3) + Cell(4)) * 0.5f);
  EXPECT_EQ(Placed(), "201 at 0 202 at 3 ");
  touch(kThumb, Touch::Phase::Ended, {2, 700});
}

TEST_F(GridLineUp, ASecondFingerLiftsNoSecondPlant) {
  constexpr int64_t kOther = 7;
  Drag(Card(0), Cell(0));
  Drag(Card(1), (Cell(3) + Cell(4)) * 0.5f);
  for (const Vec2 second : {Cell(3), Card(0)}) {
    Hold(Cell(0));
    Pointer::Take({kOther, Touch::Phase::Began, second});
    Run(0.5f);
    Drop(Cell(1));
    Pointer::Take({kOther, Touch::Phase::Ended, second});
    Run(0.3f);
    EXPECT_EQ(Placed(), "202 at 3 201 at 1 ");
    Drag(Cell(1), Cell(0));
  }
}

TEST_F(GridLineUp, WhoIsLiftedGoesBackUnlessHeIsDroppedOnTheCards) {
  const Vec2 besideTheBoard{20, 1000}, onTheCards{375, 300};
  Drag(Card(0), Cell(0));
  Drag(Cell(0), Cell(4));
  EXPECT_EQ(Placed(), "201 at 4 ");
  Drag(Cell(4), besideTheBoard);
  EXPECT_EQ(Placed(), "201 at 4 ");
  Hold(Cell(4));
  EXPECT_EQ(Placed(), "") << "it hangs at the finger";
  Pointer::Cancel();  // the player turns to another program
  Run(0.3f);
  EXPECT_EQ(Placed(), "201 at 4 ");
  Drag(Cell(4), onTheCards);
  EXPECT_EQ(Placed(), "");
}

TEST_F(GridLineUp, WhoLeavesWithAPlantAtTheFingerHasItInItsCell) {
  const Vec2 onTheCards{375, 300};
  Drag(Card(0), Cell(4));
  Hold(Cell(4));
  Find("m_btnBack").Get<Button>()->OnClick();  // so does the back key
  ASSERT_TRUE(Asked);
  EXPECT_EQ(Placed(), "201 at 4 ");
  Drop(onTheCards);
  EXPECT_EQ(Placed(), "201 at 4 ");
}

TEST_F(GridLineUp, WhoTurnsToHisPetsWithAPlantAtTheFingerHasChangedNothing) {
  TellPlan(201, 4);
  Hold(Cell(4));
  Pointer::Tap(*Find("m_rectTabContent").Children().back());
  EXPECT_FALSE(Asked);
  EXPECT_EQ(Placed(), "201 at 4 ");
}

TEST_F(GridLineUp, OneTapPlacesTheBestFromTheLastCellOn) {
  Pointer::Tap(Find("m_btnEmbattleAll"));
  EXPECT_EQ(Placed(), "201 at 5 202 at 3 ");
  Hold(Card(0));
  Drop(Card(0));
  EXPECT_EQ(Placed(), "202 at 3 ") << "who is held on his card is taken off";
  Pointer::Tap(Find("m_btnDownAll"));
  EXPECT_EQ(Placed(), "");
}

TEST_F(GridLineUp, WhoScrollsSlowlyTakesNobodyOff) {
  constexpr Vec2 kRoll{9, 12}, kScroll{0, 30};
  Drag(Card(0), Cell(4));
  Hold(Card(0));
  EXPECT_EQ(Placed(), "") << "it may be meant";
  Drop(Card(0) + kScroll);
  EXPECT_EQ(Placed(), "201 at 4 ");
  Hold(Card(0));
  Drop(Card(0) + kRoll);
  EXPECT_EQ(Placed(), "") << "fingers roll";
  Pointer::Take({.What = Touch::Phase::Began, .At = Card(0)});
  Drop(Card(0) + kScroll);
  EXPECT_EQ(Placed(), "") << "he was taken off before";
}

TEST_F(GridLineUp, WhoHasTurnedToHisPetsMeanwhilePlacesNobodyByScrolling) {
  const auto tapPage = [](size_t page) {
    Pointer::Tap(*Find("m_rectTabContent").Children()[page + 1]);
    Run(0.3f);
  };
  Drag(Card(0), Cell(4));
  const Vec2 card = Card(0);
  Hold(card);
  tapPage(1);
  Drop(card);
  tapPage(0);
  Pointer::Take({.What = Touch::Phase::Began, .At = card});
  Drop(card + Vec2{0, 30});
  EXPECT_EQ(Placed(), "");
}

TEST_F(GridLineUp, OneTapSaysWhyItPlacesNobody) {
  struct : IUiUpcalls {
    void ShowTipMsg(const std::string& text, TipSign) override { Said += text + " "; }
    std::string Said;
  } tips;
  BaseClsTemplate<IUiUpcalls>::RegistImp(&tips);
  HaveAllFought = true;
  Pointer::Tap(Find("m_btnEmbattleAll"));
  for (int32_t plant : {201, 202}) CurPlayer()->PlantDataMgr->GetPlantData(plant)->IsActive = false;
  Pointer::Tap(Find("m_btnEmbattleAll"));
  HaveAllFought = false;
  BaseClsTemplate<IUiUpcalls>::RegistImp(nullptr);
  EXPECT_EQ(tips.Said, "id:21220006 id:21220005 ");
}

TEST_F(GridLineUp, WhoHasChangedSomethingIsAskedBeforeHeLeaves) {
  Drag(Card(0), Cell(0));
  Pointer::Tap(Find("m_btnBack"));
  ASSERT_TRUE(Asked);
  EXPECT_TRUE(IsOpen());
  TellPlan(202, 3);
  EXPECT_EQ(Find("m_tfPlants").Children().size(), 2u) << "the board shows what the server tells, and the template";
  Pointer::Tap(Find("m_btnBack"));
  Run(0.5f);
  EXPECT_FALSE(IsOpen());
}

TEST_F(GridLineUp, WhoSavesLeavesOnceTheServerHasAgreed) {
  Drag(Card(0), Cell(0));
  for (const size_t answer : {kStay, kSave}) {
    Pointer::Tap(Find("m_btnBack"));
    Answer(answer);
    ASSERT_TRUE(IsOpen());
    EXPECT_EQ(Placed(), "201 at 0 ") << "also if the server refuses it";
  }
  TellPlan(201, 0);
  Run(0.5f);
  EXPECT_FALSE(IsOpen());
}

TEST_F(GridLineUp, WhoGoesOnAfterSavingStays) {
  Drag(Card(0), Cell(0));
  Pointer::Tap(Find("m_btnBack"));
  Answer(kSave);
  Drag(Cell(0), Cell(1));
  TellPlan(201, 0);
  ASSERT_TRUE(IsOpen());
  Drag(Cell(0), Cell(1));
  Pointer::Tap(Find("m_btnBack"));
  Answer(kSave);
  Hold(Card(1));
  TellPlan(201, 1);
  Drop(Card(1));
  EXPECT_TRUE(IsOpen());
}

TEST_F(GridLineUp, APlaceForASpellIsLockedUntilSpellsAreOpen) {
  const auto data = MakeRef<net::CSNotifyXianFaData>();
  data->XianFaSlotList[data->XianFaSlotCnt++]->SlotID = 1;
  AoShuData().UpdateAoShuData(data);
  const auto isOffered = [&] {
    TellPlan(0, 0);
    return Find("m_tfAoshuNode").Children()[1]->FindBelow("m_goAddImg")->ActiveSelf();
  };
  EXPECT_FALSE(isOffered()) << "there is no page to choose one from";
  auto opened = MakeRef<net::CSGuideFuncOpenedRes>();
  opened->FuncOpenedList[opened->FuncOpenedCnt++] = static_cast<uint32_t>(ResDef::FuncType::FUNC_TYPE_AO_SHU);
  Server.Receive(opened);
  EXPECT_TRUE(isOffered());
}

TEST_F(GridLineUp, ThePageOfPetsShowsWhichOneFights) {
  const auto owned = MakeRef<net::CSNotifyPetData>();
  owned->PetCnt = 1;
  owned->PetList[0]->PetID = 5;
  PetDataMgr::Instance().UpdateAllPetData(owned);
  const auto seen = [](std::string_view name) {
    Node* found = nullptr;
    for (const Graphic* each : Find("PvpEbPetPage").GetAll<Graphic>(false)) {
      if (each->GetNode()->Name == name) found = each->GetNode();
    }
    return found;
  };
  const auto tap = [](const Node& node) {
    Pointer::Tap(node);
    Run(0.1f);
  };
  const auto tapPage = [&](size_t page) { tap(*Find("m_rectTabContent").Children()[page + 1]); };
  const auto tapPet = [&] { tap(*seen("m_textName")->Parent()); };
  tapPage(1);
  tapPet();
  EXPECT_TRUE(seen("Mark"));
  tapPage(0);
  Answer(kDrop);
  tapPage(1);
  EXPECT_FALSE(seen("Mark"));

  tapPet();
  tap(Find("m_btnBack"));
  Answer(kSave);
  tapPet();
  EXPECT_FALSE(seen("Mark"));
  TellPlan(0, 0, 5);
  ASSERT_TRUE(IsOpen()) << "he has gone on";
  EXPECT_TRUE(seen("Mark"));
}

TEST_F(GridLineUp, WhoHasNoPageOfPetsYetIsNotSentThere) {
  const auto owned = MakeRef<net::CSNotifyPetData>();
  owned->PetCnt = 1;
  owned->PetList[0]->PetID = 5;
  PetDataMgr::Instance().UpdateAllPetData(owned);
  UIManager::OpenTip = Delegate<void(const std::string&, TipSign)>::Fn(
      this, [this](const std::string& text, TipSign) { Told = text; });
  const auto tapPlace = [] {
    Pointer::Tap(*Find("m_tfPetNode").Children()[1]->FindBelow("m_btnAdd"));
    Run(0.1f);
  };
  tapPlace();
  EXPECT_EQ(Told, "id:21220002");

  FuncOpenMgr::Instance().OnRoleLogout();
  const auto closed = MakeRef<net::CSNotifySysOpenCfg>();
  closed->CfgCnt = 1;
  closed->CfgList[0]->FuncID = 212;
  closed->CfgList[0]->NotOpenTipsDesc = "later";
  FuncOpenDataMgr::Instance().UpdateFuncOpenData(closed);
  tapPlace();
  EXPECT_EQ(Told, "later");
}

TEST_F(GridLineUp, WhoDoesNotWantHisChangesLeavesWithoutThem) {
  Drag(Card(0), Cell(0));
  Pointer::Tap(Find("m_btnBack"));
  Answer(kDrop);
  EXPECT_FALSE(IsOpen());
  EXPECT_EQ(Placed(), "");
}

// A way to an item closes all windows without a question.
TEST_F(GridLineUp, WhatWasNotSavedIsForgotten) {
  Drag(Card(0), Cell(0));
  ASSERT_EQ(Placed(), "201 at 0 ");
  Mgr().CloseAllWindow(false);
  Run(0.1f);
  EXPECT_FALSE(Mgr().GetUIWindowByType("PvpDuelEmbattleUI"));
  EXPECT_EQ(Placed(), "");
}
}  // namespace
