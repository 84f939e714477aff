#include "config/rows/attribute.h"
#include "config/rows/build.h"
#include "config/rows/function.h"
#include "config/rows/goods.h"
#include "config/rows/handbook.h"
#include "config/rows/param.h"
#include "config/rows/plant.h"
#include "config/rows/plant_display.h"
#include "config/rows/plant_growth.h"
#include "config/rows/text.h"
#include "config/tables/test_tables.h"
#include "engine/ui/camera.h"
#include "features/plants/growth/growth_pages.h"
#include "features/plants/growth/plant_windows.h"
#include "game/event/IPlantUI.h"
#include "game/event/game_event.h"
#include "game/func_open/func_open_mgr.h"
#include "game/net/scripted_connection.h"
#include "game/player/current_player.h"
#include "game/player/features.h"
#include "game/player/plants/plant_data_mgr.h"
#include "proto/guide.h"
#include "proto/plant.h"
#include "ui/main_button/main_buttons.h"
#include "ui/window/open_window.h"
#include "ui/window/test_ui.h"

void InGame_plants();

namespace {
constexpr int32_t kRose = 101, kMix = 201, kWild = 202;
constexpr uint32_t kPlants = 2, kWeapons = 230;

struct GrowthTest : TestUI {
  static void SetUpTestSuite() {
    static TestTables tables;
    tables.Add<ResDef::PlantConfig>(
        "PlantID\tPlantType\tPlantChipId\tPlantItemId\tName\n101\t1\t7\t8\tRose\n102\t1\t7\t8\tLily\n201\t2\t7\t8"
        "\tMix\n202\t2\t7\t8\tWild\n");
    tables.Add<ResDef::TextConfig>("ID\tArgNum\tContent\n20750203\t1\t{0}%\n");
    tables.Add<ResDef::PlantUnlockConfig>("PlantID\tLevel\tUnlockHybridPlantID\n101\t5\t201\n");
    tables.Add<ResDef::HybridPlantTuJianConfig>("ID\tRelationPlantID_1\tRelationPlantID_2\n201\t101\t102\n");
    tables.Add<ResDef::PlantHybridUpLevelConfig>(
        "PlantID\tLevel\tInheritAttr.0.FormulaPlantId1\tInheritAttr.0.FormulaPlantId2\n"
        "201\t1\t0.3\t0.2\n201\t2\t0.1\t0.1\n202\t1\t0\t0\n202\t2\t0\t0\n");
    tables.Add<ResDef::PlantUpLevelConfig>("PlantID\tLevel\n101\t1\n101\t4\n102\t1\n");
    tables.Add<ResDef::PlantUpLvCostConfig>("Level\tLvUpChipNum\tLvUpBlueprintNum\n1\t4\t0\n2\t8\t0\n");
    tables.Add<ResDef::PlantUpStarConfig>("PlantID\tStar\tMaxLevel\tLvStarChipNum\n101\t0\t2\t3\n101\t1\t4\t0\n");
    tables.Add<ResDef::StarQualityConfig>("StarLevel\tStarQuality\n0\t1\n1\t1\n");
    tables.Add<ResDef::BuildConfig>("BuildID\tName\n70\tThorns\n71\tPetals\n");
    tables.Add<ResDef::GoodsConfig>("ItemID\n7\n8\n");
  }
  void SetUp() override {
    TestUI::SetUp();
    Layouts::AddFolder("features/plants/weapons");
    Layouts::AddFolder("features/plants/growth");
    static const bool done = [] {
      InGame_plants();
      for (auto& [name, entry] : GameParts<IUiController>::All()) entry.Instance().RegUIMessage();
      return true;
    }();
    ASSERT_TRUE(done);
    FuncOpenMgr::Instance().Init();
    OpenFunctions({kPlants});
    SetCurPlayer(MakeRef<PlayerData>());
  }
  void OpenFunctions(const std::vector<uint32_t>& functions) {
    auto opened = MakeRef<net::CSGuideFuncOpenedRes>();
    for (uint32_t function : functions) opened->FuncOpenedList[opened->FuncOpenedCnt++] = function;
    Server.Receive(opened);
  }
  static Ref<PlantData> Rose(int32_t level, int32_t star, uint32_t chips) {
    Ref<PlantData> rose = CurPlayer()->PlantDataMgr->GetPlantData(kRose);
    rose->IsActive = level > 0;
    rose->PlantLevel = level;
    rose->PlantStar = star;
    rose->ChipNum = chips;
    return rose;
  }
  static Handle<PlantFosterMainUI> Open(const Ref<PlantData>& plant) {
    GameEvent::Get<IPlantUI>().OnShowNormalDetailUI(plant);
    Run(0.2f);
    return Mgr().GetWindow<PlantFosterMainUI>();
  }
  static bool Sees(std::string_view name) {
    Node* node = Mgr().GetWindow<PlantFosterMainUI>()->m_go->FindBelow(name);
    return node && node->Active();
  }
  static void Tap(std::string_view name) {
    Pointer::Tap(*Mgr().GetWindow<PlantFosterMainUI>()->m_go->FindBelow(name));
  }
  ScriptedConnection Server;
};

TEST_F(GrowthTest, ThePageOffersLevelsOrAStarOrTellsWhereToGetThePlant) {
  struct Case {
    int32_t Level, Star;
    bool CanPay, NeedsStar, IsHighest, IsMissing;
  };
  for (const Case& c : {Case{1, 0, true, false, false, false}, Case{2, 0, false, true, false, false},
                        Case{4, 1, false, false, true, false}, Case{0, 0, false, false, true, true}}) {
    Open(Rose(c.Level, c.Star, 9));
    EXPECT_EQ(Sees("m_btnUpLv"), c.CanPay) << c.Level;
    EXPECT_EQ(Sees("m_btnToStar"), c.NeedsStar) << c.Level;
    EXPECT_EQ(Sees("m_textLvTip"), c.IsHighest) << c.Level;
    EXPECT_EQ(Sees("m_btnJump"), c.IsMissing) << c.Level;
  }
}

TEST_F(GrowthTest, WhoStillTapsForLevelsPaysForNoStar) {
  const Handle<PlantFosterMainUI> window = Open(Rose(2, 0, 9));
  Tap("m_btnToStar");
  Run(0.7f);
  const Node& starUp = *window->m_go->FindBelow("PlantUpStarPage")->FindBelow("m_btnUpLv");
  EXPECT_TRUE(Pointer::IsTooNew(starUp, MiddleOnScreen(starUp)));
  Run(0.7f);
  EXPECT_FALSE(Pointer::IsTooNew(starUp, MiddleOnScreen(starUp)));
}

TEST_F(GrowthTest, AHybridGrowsWhenItsParentsUnlockIt) {
  struct Case {
    int32_t Plant;
    bool IsOwned, Grows, TellsWhy;
  };
  for (const Case& c : {Case{kMix, true, true, false}, Case{kMix, false, false, true},
                        Case{kWild, true, false, false}, Case{kWild, false, false, false}}) {
    Ref<PlantData> plant = CurPlayer()->PlantDataMgr->GetPlantData(c.Plant);
    plant->IsActive = c.IsOwned;
    plant->PlantLevel = c.IsOwned ? 1 : 0;
    GameEvent::Get<IPlantUI>().OnShowHybridDetailUI(plant);
    Run(0.2f);
    Node* page = Mgr().GetWindow<PlantHybridDetailUI>()->m_go->FindBelow("PlantHybridDetailMainPage");
    EXPECT_EQ(page->FindBelow("m_goLvUp")->Active(), c.Grows) << c.Plant;
    EXPECT_EQ(page->FindBelow("m_richLock")->Active(), c.TellsWhy) << c.Plant;
    Mgr().CloseAllWindow(true);
  }
}

TEST_F(GrowthTest, AMissingHybridIsToldAsItBegins) {
  Ref<PlantData> plant = CurPlayer()->PlantDataMgr->GetPlantData(kMix);
  plant->IsActive = false;
  plant->PlantLevel = 0;
  Mgr().ShowWindowAsync<PlantAttrInfoUI>([&](Handle<PlantAttrInfoUI> window) { window->Init(plant); });
  Run(0.2f);
  std::string seen;
  for (Text* text : Mgr().GetWindow<PlantAttrInfoUI>()->m_go->GetAll<Text>()) seen += text->GetText() + " ";
  EXPECT_NE(seen.find("30%"), std::string::npos) << seen;
}

TEST_F(GrowthTest, FiveLevelsAreAskedForWithTheChipsForOne) {
  Open(Rose(1, 0, 3));
  Tap("m_btnUpLv5");
  EXPECT_FALSE(Server.Last<net::CSPlantUpLevelReq>()) << "one chip is missing";
  Open(Rose(1, 0, 4));
  Run(0.5f);
  Tap("m_btnUpLv5");
  ASSERT_TRUE(Server.Last<net::CSPlantUpLevelReq>());
  EXPECT_EQ(Server.Last<net::CSPlantUpLevelReq>()->UpCnt, 5);
}

TEST_F(GrowthTest, ArrowsEndWithTheList) {
  Rose(1, 0, 0);
  OpenFullWindow("PlantFosterMainUI", {kRose});
  Run(0.2f);
  EXPECT_FALSE(Sees("m_btnLast"));
  Tap("m_btnNext");
  Run(0.1f);
  EXPECT_TRUE(Sees("m_btnLast"));
  EXPECT_FALSE(Sees("m_btnNext"));
}

TEST_F(GrowthTest, NewSkillsAreCelebratedOneAfterAnother) {
  auto shown = [] {
    Handle<PlantSkillUnLockUI> window = Mgr().GetWindow<PlantSkillUnLockUI>();
    return window ? window->m_textName->GetText() : "";
  };
  auto learn = [](int32_t build, int32_t passive) {
    GameEvent::Get<IPlantUI>().UnlockNewPlantSkill(kRose, build, passive);
  };
  learn(70, 0);
  EXPECT_EQ(shown(), "") << "nobody looks at his plants";
  Open(Rose(1, 0, 0));
  learn(70, 0);
  learn(0, 71);
  EXPECT_EQ(shown(), "Thorns");
  Run(0.5f);
  Pointer::Tap("PlantSkillUnLockUI/Panel/m_btnClose");
  EXPECT_EQ(shown(), "Thorns") << "that was too hasty";
  Run(1);
  Pointer::Tap("PlantSkillUnLockUI/Panel/m_btnClose");
  Run(0.5f);
  EXPECT_EQ(shown(), "Petals");

  learn(70, 0);
  Features().OnRoleLogout();
  Mgr().CloseAllWindow(true);
  Run(0.2f);
  EXPECT_EQ(shown(), "") << "he has left";
}

struct PlantTabWindow : UIWindow {};

TEST_F(GrowthTest, TheTabOfWeaponsAppearsWithItsFunction) {
  Layouts::AddText("plants_test.ui", "window PlantTabWindow\n");
  Handle<PlantTabWindow> window = Mgr().ShowWindow<PlantTabWindow>();
  ASSERT_TRUE(MakeMainPage(GameMainButton::BtnPlant, *window, window->m_go));
  auto tabs = [&] {
    Run(0.1f);
    const auto& all = window->m_go->FindBelow("m_tfTabNode")->Children();
    return std::count_if(all.begin(), all.end(), [](const Node* tab) { return tab->Active(); });
  };
  EXPECT_EQ(tabs(), 2);
  OpenFunctions({kPlants, kWeapons});
  EXPECT_EQ(tabs(), 3);
}
}  // namespace
