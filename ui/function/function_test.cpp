#include "config/rows/param.h"
#include "config/tables/test_tables.h"
#include "engine/frame/clock.h"
#include "game/event/IFuncOpenUI.h"
#include "game/func_open/func_open_mgr.h"
#include "ui/function/func_open_ui.h"
#include "ui/window/test_ui.h"

namespace {
struct NewFunction : TestUI {
  void SetUp() override {
    TestUI::SetUp();
    static TestTables s_tables;  // for the whole run, as the rows
    static const bool done = [] {
      s_tables.Add<ResDef::FuncOpenConfig>("FuncID\tFuncNameID\tFuncOpenIcon\tParentFuncID\n7\tFarm\tcorn\t3\n");
      s_tables.Add<ResDef::FuncParamConfig>("FuncID\tFuncVal\n55\t2\n");
      (new FuncOpenUIController)->RegUIMessage();
      return true;
    }();
    ASSERT_TRUE(done);
    FuncOpenMgr::Instance().RemoveTransform(3);
    GameEvent::AddListener<&NewFunction::Count>(IFuncOpenUI_Event::OnFuncOpenUIClose, this);
  }
  void TearDown() override {
    GameEvent::RemoveListener<&NewFunction::Count>(IFuncOpenUI_Event::OnFuncOpenUIClose, this);
    TestUI::TearDown();
  }
  void Count() { ++Closed; }
  static bool IsOpen() { return Mgr().GetWindowIsShow<FuncOpenUI>(); }
  int Closed = 0;
};

TEST_F(NewFunction, IsShownForAWhileAlsoWhileTheGameStandsStill) {
  Clock::SetScale(0);
  GameEvent::Get<IFuncOpenUI>().ShowFuncOpenUI(static_cast<ResDef::FuncType>(7));
  Run(1.8f);
  EXPECT_TRUE(IsOpen());
  Run(0.4f);
  EXPECT_FALSE(IsOpen());
  EXPECT_EQ(Closed, 1);
  Clock::SetScale(1);
}

TEST_F(NewFunction, IsSeenAboveRewards) {
  struct Prizes : UIWindow {
    UIWindowType GetWindowType() override { return UIWindowType::WindowMaxTop; }
  };
  Layouts::AddText("prizes", "window Prizes\n");
  Mgr().ShowWindow<Prizes>();
  GameEvent::Get<IFuncOpenUI>().ShowFuncOpenUI(static_cast<ResDef::FuncType>(7));
  EXPECT_EQ(Mgr().GetCurTopWindow()->ClassName(), "FuncOpenUI");
  Mgr().ShowWindow<Prizes>();  // more of them
  Run(0.1f);
  EXPECT_EQ(Mgr().GetCurTopWindow()->ClassName(), "FuncOpenUI");
}

TEST_F(NewFunction, FliesToItsButtonWhenTapped) {
  FuncOpenMgr::Instance().AddTransform(3, Mgr().CanvasTrans());
  GameEvent::Get<IFuncOpenUI>().ShowFuncOpenUI(static_cast<ResDef::FuncType>(7));
  Run(0.5f);
  Pointer::Tap("FuncOpenUI/m_btnBkg");
  EXPECT_TRUE(IsOpen());
  Run(0.5f);
  EXPECT_FALSE(IsOpen());
  EXPECT_EQ(Closed, 1);
}
}  // namespace
