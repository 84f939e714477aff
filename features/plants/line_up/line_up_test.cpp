#include "base/format.h"
#include "config/rows/pet.h"
#include "config/rows/plant.h"
#include "config/rows/plant_display.h"
#include "config/tables/test_tables.h"
#include "features/plants/line_up/line_up_pages.h"
#include "game/event/ICommUI.h"
#include "game/event/button_tip_title_confirm_ui_param.h"
#include "game/event/embattle_page_type.h"
#include "game/event/game_event.h"
#include "game/net/scripted_connection.h"
#include "game/player/current_player.h"
#include "game/player/pets/pet_data_mgr.h"
#include "game/player/plants/plant_data_mgr.h"
#include "game/player/plants/plant_net_mgr.h"
#include "proto/pet.h"
#include "proto/plant.h"
#include "ui/popup/common_ui_controller.h"
#include "ui/window/test_ui.h"

void InGame_line_up();

namespace {
struct TowerWindow : UIWindow {};

// The player owns five plants, in the order of their ids; four slots are open.
struct LineUpTest : TestUI {
  static void SetUpTestSuite() {
    static TestTables tables;
    tables.Add<ResDef::PlantConfig>(
        "PlantID\tPlantType\tSortingID\tMagicType\n1\t1\t1\t1\n2\t1\t2\t1\n3\t1\t3\t2\n4\t1\t4\t2\n5\t1\t5\t2\n6\t"
        "1\t6\t2\n");
    tables.Add<ResDef::PlantFightPlanConfig>(
        "FightPlanID\tFightPlanSortID\tIsShow\tSyncUpdate\tDesc\n1\t1\t1\t1\tA\n4\t2\t1\t0\tB\n13\t3\t0\t0\tC\n");
    tables.Add<ResDef::PetBaseConfig>("PetID\n1\n2\n3\n");
    tables.Add<ResDef::PetSlotConfig>("SlotID\tUnlockType\n1\t1\n2\t1\n");
    InGame_line_up();
    static CommonUIController controller;
    controller.RegUIMessage();
  }
  void SetUp() override {
    TestUI::SetUp();
    Layouts::AddFolder("features/plants/line_up");
    UIManager::OpenTip =
        Delegate<void(const std::string&, TipSign)>::Fn(this, [this](auto& text, TipSign) { Tip = text; });
    SetCurPlayer(MakeRef<PlayerData>());
    Plants = CurPlayer()->PlantDataMgr;
    for (int32_t id = 1; id <= 5; ++id) Plants->GetPlantData(id)->IsActive = true;
    Tell({{1, {1, 2, 3}}, {4, {5}}});
  }
  struct Plan {
    uint8_t Id;
    std::vector<int32_t> Plants;
  };
  void Tell(const std::vector<Plan>& plans) {
    auto notify = MakeRef<net::CSNotifyFightPlanData>();
    notify->UnlockSlotCnt = 4;
    for (const Plan& told : plans) {
      net::CSFightPlanEntry& plan = *notify->FightPlanList[notify->FightPlanNum++];
      plan.Plan = told.Id;
      for (int32_t id : told.Plants) plan.PlantList[plan.PlantCnt++]->PlantID = id;
    }
    Plants->UpdateFightPlanData(notify);
  }

  void Open(EmbattlePageType page = EmbattlePageType::Plant, int32_t plan = 1) {
    GameEvent::Get<ICommUI>().ShowEmbattleUI(static_cast<net::FIGHT_PLAN_TYPE>(plan), page, {});
    Run(0.5f);
  }
  static void TapHead(size_t place) {
    UIWindow* window = Mgr().GetUIWindowByType("EmbattleUI");
    Node* row = window->m_go->FindBelow("m_tfGroupRoot");
    Pointer::Tap(*row->Children()[place + 1]);  // the first child is the template
  }
  static void TapButton(std::string_view name) {
    Pointer::Tap(*Mgr().GetUIWindowByType("EmbattleUI")->m_go->FindBelow(name));
  }
  std::string Saved() {
    TapButton("m_btnSavePlantGroup");
    auto request = Server.Last<net::CSFightPlanEnterReq>();
    if (!request) return "nothing";
    std::string all = Format("{0}:", request->Plan);
    for (uint32_t i = 0; i < request->PlantCnt; ++i) all += Format(" {0}", request->PlantList[i]);
    return all;
  }

  ScriptedConnection Server;
  Ref<PlantDataMgr> Plants;
  std::string Tip;
};

TEST_F(LineUpTest, APlanIsSavedOnlyWhenItIsFull) {
  Open();
  EXPECT_EQ(Saved(), "nothing");
  EXPECT_EQ(Tip, "id:21001077");
  TapHead(4);
  EXPECT_EQ(Saved(), "1: 1 2 3 5");
  TapHead(3);
  EXPECT_EQ(Tip, "id:21001076") << "there is no free slot";
  TapHead(0);
  TapHead(3);
  EXPECT_EQ(Saved(), "1: 4 2 3 5") << "the new one takes the place of who left";
}

TEST_F(LineUpTest, OnePlantMayFightForStars) {
  constexpr uint8_t kStars = 10;
  Tell({{kStars, {1}}});
  Open(EmbattlePageType::Plant, kStars);
  EXPECT_EQ(Saved(), "10: 1");
}

TEST_F(LineUpTest, TheWindowEditsItsOwnPlanWhateverOthersShow) {
  Open(EmbattlePageType::Plant, 4);
  Plants->ChangeFightPlan(1);  // the page below the window has shown its own plan
  for (size_t place = 1; place < 4; ++place) TapHead(place);
  EXPECT_EQ(Saved(), "4: 5 1 2 3") << "who fights there stands first";
  Mgr().CloseAllWindow(true);
  EXPECT_EQ(Plants->CurFightPlan(), 1);
}

TEST_F(LineUpTest, AFilterKeepsWhatIsNotSavedYetAndNewsDropIt) {
  Open();
  TapHead(4);
  Node* tabs = Mgr().GetUIWindowByType("EmbattleUI")->m_go->FindBelow("PlantAttrTypeTabWidget");
  Run(0.5f);
  Pointer::Tap(*tabs->Children()[1]);
  EXPECT_EQ(Saved(), "1: 1 2 3 5");
  Tell({{1, {1, 2, 3, 4}}});
  EXPECT_EQ(Saved(), "1: 1 2 3 4");
}

TEST_F(LineUpTest, WhoLeavesAPlanThatIsNotSavedIsAsked) {
  constexpr size_t kDrop = 1, kSave = 2;
  Ref<ButtonTipTitleConfirmUIParam> asked;
  const auto link = GameEvent::AddListener(
      ICommUI_Event::ShowTipTitleConfirmUI,
      Delegate<void(Ref<ButtonTipTitleConfirmUIParam>)>::Fn(this, [&](auto question) { asked = question; }));
  const auto turnTo = [&](size_t plan) {
    asked = nullptr;
    Run(0.5f);
    Pointer::Tap(*Mgr().GetUIWindowByType("EmbattleUI")->m_go->FindBelow("m_tfSwitchParent")->Children()[plan]);
    return static_cast<bool>(asked);
  };
  const std::vector<Plan> saved{{1, {1, 2, 3, 4}}, {4, {1, 2, 3, 5}}};
  Tell(saved);
  Open();
  for (size_t place : {0, 1, 1, 0}) TapHead(place);
  EXPECT_FALSE(turnTo(2)) << "the same plants fight";
  EXPECT_FALSE(turnTo(1));
  const auto change = [] {
    TapHead(0);
    TapHead(4);
  };
  change();
  EXPECT_FALSE(turnTo(1)) << "he is there";
  ASSERT_TRUE(turnTo(2));
  Tell(saved);  // after a new login
  asked->m_arrBtnAction[kSave]();
  EXPECT_TRUE(Server.Sent.empty()) << "there is nothing left to save";

  change();
  turnTo(2);
  asked->m_arrBtnAction[kSave]();
  const auto answer = MakeRef<net::CSFightPlanEnterRes>();
  answer->Result->Ret = 5;
  Server.Reply(answer);
  EXPECT_EQ(Saved(), "1: 5 2 3 4") << "the server has refused them: they are still there";
  turnTo(2);
  asked->m_arrBtnAction[kSave]();
  answer->Result->Ret = 0;
  Server.Reply(answer);
  EXPECT_EQ(Saved(), "4: 1 2 3 5");

  TapHead(0);
  turnTo(1);
  asked->m_arrBtnAction[kDrop]();
  EXPECT_FALSE(turnTo(2));
  EXPECT_EQ(Saved(), "4: 1 2 3 5");

  // Else his next battle would be fought with the old plants.
  const auto closes = [&](size_t choice) {
    asked = nullptr;
    Run(0.5f);
    TapButton("m_btnClose");
    if (asked) asked->m_arrBtnAction[choice]();
    return !Mgr().GetUIWindowByType("EmbattleUI");
  };
  TapHead(0);
  ASSERT_FALSE(closes(kSave)) << "more plants have to join";
  TapHead(4);
  ASSERT_FALSE(closes(kSave)) << "the server hasn't answered";
  Server.Reply(answer);
  EXPECT_FALSE(Mgr().GetUIWindowByType("EmbattleUI"));
  Open();
  EXPECT_TRUE(closes(kSave)) << "he has changed nothing";
  Open();
  TapHead(0);
  EXPECT_TRUE(closes(kDrop));
  GameEvent::RemoveListener(link);
}

TEST_F(LineUpTest, PlantsAndPetsAreSavedTogether) {
  constexpr int32_t kPets = net::CSPetBattleReq::kCommand, kPlants = net::CSFightPlanEnterReq::kCommand;
  const auto turnTo = [](size_t page) {
    Run(0.5f);
    Pointer::Tap(*Mgr().GetUIWindowByType("EmbattleUI")->m_go->FindBelow("m_tfPageTabNode")->Children()[page]);
    Run(0.5f);
  };
  const auto save = [this](const std::string& page) {
    Server.Sent.clear();
    Pointer::Tap("EmbattleUI/m_rectContainer/m_tfPageNode/" + page + "/m_btnSavePlantGroup");
    std::vector<int32_t> sent;
    for (const auto& request : Server.Sent) sent.push_back(request->Head->Cmd);
    return sent;
  };
  auto notify = MakeRef<net::CSNotifyPetBattleData>();
  notify->PlanCnt = notify->PlanList[0]->Plan = notify->PlanList[0]->PetCnt = 1;
  notify->PlanList[0]->PetList[0]->PetID = notify->PlanList[0]->PetList[0]->SlotID = 1;
  PetDataMgr::Instance().UpdateAllPetData(MakeRef<net::CSNotifyPetData>());
  PetDataMgr::Instance().UpdateFightPetData(notify);

  Open(EmbattlePageType::Pet);
  EXPECT_EQ(save("EmbattlePetPage"), std::vector{kPets});
  EXPECT_EQ(Tip, "") << "he hasn't seen his plants";
  turnTo(1);
  turnTo(2);
  EXPECT_EQ(save("EmbattlePetPage"), std::vector{kPets}) << "he has only looked at his plants";
  turnTo(1);
  TapHead(4);
  turnTo(2);
  Pointer::Tap(*Mgr().GetUIWindowByType("EmbattleUI")->m_go->FindBelow("m_tfPetFightContent")->Children()[1]);
  EXPECT_EQ(save("EmbattlePetPage"), (std::vector{kPets, kPlants}));
  turnTo(1);
  EXPECT_EQ(save("EmbattlePlantPage"), (std::vector{kPets, kPlants})) << "what he has changed is still there";
  TapHead(0);
  turnTo(2);
  EXPECT_EQ(Tip, "");
  EXPECT_TRUE(save("EmbattlePetPage").empty()) << "he would read that all is saved";
  EXPECT_EQ(Tip, "id:21001077") << "too few plants";
}

TEST_F(LineUpTest, PetsOfATowerKeepTheirPlaces) {
  constexpr uint8_t kTower = 5;
  Layouts::AddText("line_up_test.ui", "window TowerWindow\n");
  auto notify = MakeRef<net::CSNotifyPetBattleData>();
  notify->PlanCnt = 1;
  net::CSPetPlanEntry& plan = *notify->PlanList[0];
  plan.Plan = kTower;
  plan.PetCnt = 1;
  plan.PetList[0]->PetID = 3;
  plan.PetList[0]->SlotID = 2;
  PetDataMgr::Instance().UpdateAllPetData(MakeRef<net::CSNotifyPetData>());
  PetDataMgr::Instance().UpdateFightPetData(notify);
  const Handle<EmbattlePetPage> page = Mgr().ShowWindow<TowerWindow>()->CreateWidgetByType<EmbattlePetPage>();
  page->Rules = {.Element = 1, .SavesAtOnce = true};
  page->RefreshUI(kTower);
  page->SaveChanges();
  EXPECT_TRUE(Server.Sent.empty()) << "there are none";
  EXPECT_TRUE(page->m_go->FindBelow("None")->Active()) << "he is told that he has none of this element";
  page->OnClickSavePlantGroupBtn();
  const auto request = Server.Last<net::CSPetBattleReq>();
  ASSERT_TRUE(request);
  ASSERT_EQ(request->PetCnt, 1u);
  EXPECT_EQ(request->PetList[0]->SlotID, 2);
  Run(0.5f);
  Pointer::Tap(*page->m_tfPetFightContent->Children()[2]);
  EXPECT_EQ(Server.Last<net::CSPetBattleReq>()->PetCnt, 0u);
}

TEST_F(LineUpTest, HeSharesThePlantsThatHeSees) {
  Open();
  TapButton("m_btnSynEmbattle");
  EXPECT_FALSE(Mgr().GetUIWindowByType("SaveAllEmBattleUI")) << "there are more plants for this line-up";
  TapHead(4);
  TapButton("m_btnSynEmbattle");
  const auto request = Server.Last<net::CSFightPlanEnterReq>();
  ASSERT_TRUE(request);
  EXPECT_EQ(request->PlantCnt, 4);
  EXPECT_TRUE(Mgr().GetUIWindowByType("SaveAllEmBattleUI"));
}

TEST_F(LineUpTest, HeSharesThePlantsThatHeSeesAlsoIfHeSavedOthersLast) {
  Tell({{1, {1, 2, 3, 5}}, {4, {1, 2, 3, 4}}});
  Open();
  TapButton("m_btnSynEmbattle");
  const auto request = Server.Last<net::CSFightPlanEnterReq>();
  ASSERT_TRUE(request) << "the server shares those that were saved last";
  EXPECT_EQ(request->Plan, 1);
}

TEST_F(LineUpTest, OnlyTickedPlansShareTheirPlants) {
  Tell({{1, {1, 2, 3, 4}}});
  Open();
  TapButton("m_btnSynEmbattle");
  Run(0.5f);
  Node* window = Mgr().GetUIWindowByType("SaveAllEmBattleUI")->m_go.Get();
  Node* plans = window->FindBelow("m_tfPlans");
  ASSERT_EQ(plans->Children().size(), 2u) << "the template and the only plan that may share";
  Pointer::Tap(*plans->Children()[1]);
  Pointer::Tap(*window->FindBelow("m_btnConfirm"));
  EXPECT_FALSE(Server.Last<net::CSPlantSyncFightPlanReq>()) << "none is ticked";
  Run(0.5f);
  Pointer::Tap(*plans->Children()[1]->FindBelow("m_toggleShared"));
  Pointer::Tap(*window->FindBelow("m_btnConfirm"));
  auto request = Server.Last<net::CSPlantSyncFightPlanReq>();
  ASSERT_TRUE(request);
  EXPECT_EQ(request->SyncFightPlanNum, 1);
  EXPECT_EQ(request->SyncFightPlanList[0], 1);
}
}  // namespace
