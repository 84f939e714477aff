#include "config/rows/function.h"
#include "config/tables/test_tables.h"
#include "core/service/upcalls.h"
#include "engine/ui/pointer.h"
#include "engine/ui/screen.h"
#include "features/main/screen/button_regions.h"
#include "features/main/screen/game_main_ui.h"
#include "game/event/IShopLogicEvent.h"
#include "game/func_open/func_open_mgr.h"
#include "game/net/scripted_connection.h"
#include "proto/chapter_box.h"
#include "proto/guide.h"
#include "ui/main_button/main_button_ui.h"
#include "ui/window/test_ui.h"

void InGame_func_open();

namespace {
using enum GameMainButton;
using FuncType = ResDef::FuncType;

std::string Seen;
GameMainButton Shown{};
bool HasMenu = false;

// A page that tells when it is made, shown and destroyed.
template <GameMainButton Tab>
struct TestPage : MainPage {
  void OnCreate() override { Seen += Format("+{0} ", static_cast<int32_t>(Tab)); }
  void OnVisible() override { Shown = Tab; }
  void ShowPart(int32_t part) override { Seen += Format("part {0} ", part); }
  bool IsMenuOpen() override { return HasMenu; }
  void CloseMenu() override { HasMenu = false; }
};

template <GameMainButton Tab>
void AddTestPage() {
  main_buttons::AddPage(Tab, [](UIWindowBase& screen, Handle<Node> parent) {
    Node* node = new Node("Page", parent.Get());
    node->AddRect();
    return Handle<MainPage>(screen.CreateWidget<TestPage<Tab>>(Handle<Node>(node)));
  });
}

struct MainScreen : TestUI {
  static void SetUpTestSuite() {
    static TestTables tables;
    tables.Add<ResDef::FuncOpenConfig>("FuncID\tFuncNameID\tFuncIcon\n2\tPlants\tsunflower\n8\tLeague\ttrophy\n");
  }
  void SetUp() override {
    TestUI::SetUp();
    for (const char* folder : {"features/main/screen", "features/main/chapter"}) Layouts::AddFolder(folder);
    InGame_main_screen();
    AddTestPage<BtnFight>();
    AddTestPage<BtnPlant>();
    FuncOpenMgr::Instance().Init();
  }
  void Open(std::vector<uint32_t> functions) {
    auto opened = MakeRef<net::CSGuideFuncOpenedRes>();
    for (uint32_t function : functions) opened->FuncOpenedList[opened->FuncOpenedCnt++] = function;
    Server.Receive(opened);
  }
  static void TapTab(FuncType function) {
    Pointer::Tap(*FuncOpenMgr::Instance().GetTransform(static_cast<uint32_t>(function)));
  }
  static std::string TakeSeen() { return std::exchange(Seen, ""); }
  ScriptedConnection Server;
};

TEST_F(MainScreen, APageIsMadeWhenItIsFirstSeenAndThenKept) {
  Open({2, 4});
  Handle<GameMainUI> screen = Mgr().ShowWindow<GameMainUI>();
  EXPECT_FALSE(FuncOpenMgr::Instance().GetTransform(8)->Active()) << "a closed league isn't seen";
  EXPECT_EQ(TakeSeen(), "+3 ");
  TapTab(FuncType::FUNC_TYPE_PLANT);
  EXPECT_EQ(TakeSeen(), "+1 ");
  EXPECT_EQ(Shown, BtnPlant);
  TapTab(FuncType::FUNC_TYPE_GAME);  // that tab is closed
  GameEvent::Get<IShopLogicEvent>().JumpMainShop({}, 0);
  EXPECT_EQ(Shown, BtnPlant);
  EXPECT_EQ(screen->GetDebugInfo(), "curPageType:BtnPlant");

  EXPECT_TRUE(screen->ReturnToFightPage());
  EXPECT_EQ(Shown, BtnFight);
  EXPECT_FALSE(screen->ReturnToFightPage());
  HasMenu = true;
  EXPECT_TRUE(screen->ReturnToFightPage()) << "the back key closes the menu";
  EXPECT_FALSE(HasMenu);
  TapTab(FuncType::FUNC_TYPE_PLANT);
  screen->JumpPage(BtnFight, 1);
  EXPECT_EQ(TakeSeen(), "part 1 ");
}

TEST_F(MainScreen, TabsStayInOneRowWhenThePhoneIsFolded) {
  Open({2, 4, 8});
  Screen::SetSize({1500, 1334});
  Run(0.1f);
  Mgr().ShowWindow<GameMainUI>();
  Run(0.1f);
  Screen::SetSize({750, 1334});
  Run(0.1f);
  const Node& bar = Pointer::Find("GameMainUI/m_rectContent/m_rectInfo/Bottom/m_gridBtns");
  EXPECT_EQ(bar.Children()[1]->WorldPosition().y, bar.Children().back()->WorldPosition().y);
  TakeSeen();
}

TEST_F(MainScreen, AllWindowsMakeRoomForTheShop) {
  struct Purse : UIWindow {};
  struct Below : UIWindow {};
  Layouts::AddText("here", "window Purse\nwindow Below\n");
  const auto leadsToShop = [] {
    Mgr().ShowWindow<Below>();
    Mgr().ShowWindow<Purse>();
    GameEvent::Get<IShopLogicEvent>().JumpMainShop({}, 0);
    return Mgr().IsGameMainInTop();
  };
  Open({4});
  Mgr().ShowWindow<GameMainUI>();
  EXPECT_FALSE(leadsToShop()) << "it isn't open yet";
  Open({1, 4});
  EXPECT_TRUE(leadsToShop());
  TakeSeen();
}

TEST_F(MainScreen, ButtonsKeepTheirOrderWheneverTheyOpen) {
  int32_t order = 0;
  for (FuncType type : {FuncType::FUNC_TYPE_RANK, FuncType::FUNC_TYPE_FRIEND, FuncType::FUNC_TYPE_MORE}) {
    AddMainButton(type, {MainButtonPlace::TopRight, ++order}, {.Click = [] {}});
  }
  Open({4, 217});
  Handle<GameMainUI> screen = Mgr().ShowWindow<GameMainUI>();
  Node* place = new Node("Place", screen->m_go.Get());
  place->AddRect();
  Handle<Node> from = Layouts::Find("UI/MainLevelPageBtnBase")->Clone(place);
  screen->CreateWidget<MainButtonRegion>(Handle<Node>(place))->Init(MainButtonPlace::TopRight, from, place);
  Open({4, 217, 203});
  Open({4, 217, 203, 204});
  std::string seen;
  for (uint32_t type : {204, 203, 217}) seen += NumberText(FuncOpenMgr::Instance().GetTransform(type)->Index());
  EXPECT_EQ(seen, "123");  // the first child is their template
}
}  // namespace
