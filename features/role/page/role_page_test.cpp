#include "game/event/IElementEngraveUI.h"
#include "game/event/game_event.h"
#include "game/func_open/func_open_mgr.h"
#include "game/net/scripted_connection.h"
#include "game/player/current_player.h"
#include "game/player/features.h"
#include "game/player/items/equip_data.h"
#include "game/red_point/red_points.h"
#include "proto/guide.h"
#include "ui/main_button/main_buttons.h"
#include "ui/window/test_ui.h"

void InGame_role_page();

struct PageWindow : UIWindow {};

namespace {
constexpr uint32_t kPets = 212, kTalents = 218;

struct RolePage : TestUI {
  void SetUp() override {
    TestUI::SetUp();
    for (const char* folder : {"features/role/page", "features/role/bag", "features/role/gems"})
      Layouts::AddFolder(folder);
    Layouts::AddText("role_page_test.ui", "window PageWindow\n");
    static const bool done = (InGame_role_page(), true);
    ASSERT_TRUE(done);
    FuncOpenMgr::Instance().Init();
    SetCurPlayer(MakeRef<PlayerData>());
  }
  void Open(const std::vector<uint32_t>& functions) {
    auto opened = MakeRef<net::CSGuideFuncOpenedRes>();
    for (uint32_t function : functions) opened->FuncOpenedList[opened->FuncOpenedCnt++] = function;
    Server.Receive(opened);
  }
  // The buttons that the player sees.
  static int32_t Buttons(const UIWindow& window) {
    int32_t count = 0;
    for (const Node* button : window.m_go->FindBelow("m_tfFuncBtns")->Children())
      count += button->Active() ? 1 : 0;
    return count;
  }
  Handle<UIWindow> ShowPage() {
    Handle<PageWindow> window = Mgr().ShowWindow<PageWindow>();
    EXPECT_TRUE(MakeMainPage(GameMainButton::BtnEquip, *window, window->m_go));
    Run(0.1f);
    return window;
  }
  ScriptedConnection Server;
};

TEST_F(RolePage, WaysToGrowAppearWithTheirFunction) {
  Open({kPets});
  Handle<UIWindow> window = ShowPage();
  EXPECT_EQ(Buttons(*window), 1);
  Open({kPets, kTalents});
  EXPECT_EQ(Buttons(*window), 2) << "talents are a part of the realm";
}

TEST_F(RolePage, TheBackKeyClosesTheFilterOfGemsFirst) {
  const Handle<PageWindow> window = Mgr().ShowWindow<PageWindow>();
  const Handle<MainPage> page = MakeMainPage(GameMainButton::BtnEquip, *window, window->m_go);
  page->ShowPart(static_cast<int32_t>(EquipPageTabType::Stone));
  EXPECT_FALSE(page->IsMenuOpen());
  Pointer::Tap(*window->m_go->FindBelow("m_btnDropDown"));
  EXPECT_TRUE(page->IsMenuOpen());
  page->CloseMenu();
  EXPECT_FALSE(page->IsMenuOpen());
}

TEST_F(RolePage, ArrowsLeadToWaysOutOfSight) {
  Open({201, 209, 211, 212, 229, 219, 254});
  Handle<UIWindow> window = ShowPage();
  auto sees = [&](std::string_view name) { return window->m_go->FindBelow(name)->Active(); };
  EXPECT_FALSE(sees("m_btnRight")) << "seven fit";
  Open({201, 209, 211, 212, 229, 219, 254, 253});
  Run(0.1f);
  EXPECT_TRUE(sees("m_btnRight"));
  EXPECT_FALSE(sees("m_btnLeft"));
  Pointer::Tap(*window->m_go->FindBelow("m_btnRight"));
  Run(0.1f);
  EXPECT_FALSE(sees("m_btnRight"));
  EXPECT_TRUE(sees("m_btnLeft"));
}

TEST_F(RolePage, ArrowsTellWhatIsDueOutOfSightUntilItIsDone) {
  static bool isDue = false;
  AddRedPoint(
      ResDef::FuncType::FUNC_TYPE_ELEMENT_ENGRAVE, [] { return isDue; },
      IElementEngraveUI_Event::OnElementEngraveDataUpdate);
  Open({201, 209, 211, 212, 229, 219, 254, 253});
  Handle<UIWindow> window = ShowPage();
  for (bool due : {true, false}) {
    isDue = due;
    GameEvent::Get<IElementEngraveUI>().OnElementEngraveDataUpdate();
    Run(0.1f);
    EXPECT_EQ(window->m_go->FindBelow("m_tfRightRed")->ActiveSelf(), due);
  }
}
}  // namespace
