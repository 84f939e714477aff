/*
 * Checks jumps from their numbers to what the player would notice. The fixture takes the place of
 * the UI, of hooks in Features() and of listeners for three events, and writes what they receive
 * into one string. A test takes that string and compares it, so the order of calls counts as well
 * as their values. Delays run on simulated frames.
 */
#include <gtest/gtest.h>

#include "base/console.h"
#include "base/format.h"
#include "base/number.h"
#include "config/rows/goods.h"
#include "config/tables/test_tables.h"
#include "core/service/upcalls.h"
#include "core/singleton/behaviour_single_system.h"
#include "core/time/game_time.h"
#include "engine/frame/frame.h"
#include "game/event/ICommUI.h"
#include "game/event/IDrawCardUI.h"
#include "game/event/IShopLogicEvent.h"
#include "game/event/game_event.h"
#include "game/func_open/func_open_mgr.h"
#include "game/jump/jump_actions.h"
#include "game/jump/ui_jump_mgr.h"
#include "game/net/proto_util.h"
#include "game/net/scripted_connection.h"
#include "proto/command.h"
#include "proto/guide.h"
#include "proto/shop.h"

namespace {
struct JumpTest : testing::Test, IUiUpcalls {
  // The managers read their tables once in a process.
  static void SetUpTestSuite() {
    static TestTables tables;
    // SetUp opens function 107 but not 108, so 500 passes and 501 fails. 502 has an open function
    // but an activity that isn't running, and 503 has no condition but no numbers either. 510 to
    // 512 serve the page test.
    tables.Add<ResDef::GetGoodsWayConfig>(
        "WayId\tFuncID\tActivityID\tParameterList\n"
        "500\t107\t0\t90\n501\t108\t0\t90\n502\t107\t5\t90\n503\t0\t0\t\n"
        "510\t107\t0\t1 5\n511\t108\t0\t1 4\n512\t107\t0\t50 2\n"
        "110\t0\t0\t90\n");  // a way with the number of a jump
  }
  void SetUp() override {
    console::SetPrinting(false);
    BaseClsTemplate<IUiUpcalls>::RegistImp(this);
    Features().JumpPage = [this](GameMainButton page, int32_t part) { Note("tab {0}.{1}", ToInt(page), part); };
    // Only notes the request; a test leaves the result itself by setting Result to false.
    Features().LeaveBattleResult = [this](uint32_t jumpId) { Note("leave result for {0}", jumpId); };
    Features().EnterTeamRoom = [this](int32_t playType) { Note("team {0}", playType); };
    FuncOpenMgr::Instance().Init();
    // The open functions arrive as a server message. Those not in this list stay closed; 110 is
    // the one the team jump needs.
    auto open = ProtoUtil::BuildCSMsg(3014);
    for (uint32_t function : {107u, 110u, 255u}) {
      open->Body->GuideFuncOpenedRes->FuncOpenedList[open->Body->GuideFuncOpenedRes->FuncOpenedCnt++] = function;
    }
    Server.Receive(open);
    GameEvent::AddListener<&JumpTest::OnQuickBuy>(ICommUI_Event::ShowCommQuickBuyUI, this);
    GameEvent::AddListener<&JumpTest::OnShop>(IShopLogicEvent_Event::JumpMainShop, this);
    GameEvent::AddListener<&JumpTest::OnDraw>(IDrawCardUI_Event::ShowDrawCardMainUI, this);
  }
  void OnQuickBuy(net::ShopType shop, ResDef::CurrencyType currency, bool isLimit, bool isRefresh) {
    Note("buy {0} {1} {2} {3}", ToInt(shop), ToInt(currency), isLimit, isRefresh);
  }
  void OnShop(ShopSubPageType page, int32_t) { Note("shop {0}", ToInt(page)); }
  void OnDraw(DrawCardUIPageType page, int32_t box) { Note("draw {0} {1}", ToInt(page), box); }
  void ShowTipMsg(const std::string& text, TipSign) override { Note("tip {0}", text); }
  bool HasWindow(std::string_view name) override {
    // The result window is absent unless a test sets Result, since Trigger would otherwise keep a
    // jump instead of running it.
    return name == "GameMainUI" || (name == "BattleResultUI" && Result);
  }
  bool ShowWindow(std::string_view name, bool isFull, const std::vector<int32_t>& numbers) override {
    std::string text(name);
    for (int32_t number : numbers) text += " " + std::to_string(number);
    Note(isFull ? "full {0}" : "{0}", text);
    return true;
  }
  template <class... A>
  void Note(std::string_view format, const A&... values) {
    Seen += Format(format, values...) + "; ";
  }
  // Taking empties the string, so a check sees just the calls since the last one.
  std::string Take() { return std::exchange(Seen, ""); }

  // Frame and game time advance before the singletons update. The float sum can cost an extra
  // step, so tests wait with a margin, such as 0.3 s for a delay of 0.1 s.
  static void Wait(float seconds) {
    for (float waited = 0; waited < seconds; waited += 0.05f) {
      Frame::Run(0.05f);
      GameTime::StartFrame();
      BehaviourSingleSystem::Instance().OnUpdate();
    }
  }

  ScriptedConnection Server;
  // Shared by the whole process: a pending timer or kept jump would carry over into the next test.
  UIJumpMgr& Jumps = UIJumpMgr::Instance();
  std::string Seen;
  bool Result = false;
};

// A tab is noted as page and part, with -1 for no part.
TEST_F(JumpTest, EachJumpLeadsToItsPlace) {
  struct {
    std::vector<uint32_t> Params;
    const char* Seen;
  } cases[] = {
      {{1, 9}, "tab 0.-1; "},
      {{1, 4}, "tab 4.-1; "},
      {{10, 4, 9, 2}, "buy 4 9 False True; "},
      {{10, 4}, ""},
      {{40}, "tab 1.-1; "},
      {{60, 0, 5}, "tab 2.0; "},
      {{60, 2, 5, 0}, "tab 2.2; full EquipDevelopMainUI 1 1 1 6; "},
      {{70}, "tab 3.-1; "},
      {{70, 1}, "tab 3.1; "},
      {{70, 2, 1}, "tab 3.-1; tab 3.1; "},
      {{75, 3}, "full AoShuMainUI 3; "},
      {{75}, "full AoShuMainUI; "},
      {{101, 1}, "full WorldBossUI; buy 4 9 False False; "},
      {{102, 4, 9, 1}, "team 110; buy 4 9 True False; "},
      {{110, 2}, "tab 3.-1; draw 2 0; "},
      {{192, 0, 0, 0}, "WelfareMainUI 2 0; "},
      {{195}, "tip id:21001021; "},
      {{202}, ""},  // closed, and silent about it
      {{216}, "tip id:21001021; "},
      {{218, 1}, "tip id:21150174; "},
      {{10001}, ""},
  };
  for (auto& each : cases) {
    // True says only that the id isn't 0: {10, 4}, {202} and {10001} do nothing and still return
    // it.
    EXPECT_TRUE(Jumps.JumpUI(JumpParams(each.Params)));
    EXPECT_EQ(Take(), each.Seen) << "jump " << each.Params[0];
  }
  // An empty list reads as id 0, which is refused.
  EXPECT_FALSE(Jumps.JumpUI(JumpParams()));
}

// Each action gets a list of just its id, so it must cope with zeros for the rest. The range
// covers the table, whose highest id is 219.
TEST_F(JumpTest, NoJumpFailsForMissingNumbers) {
  for (uint32_t id = 1; id < 300; ++id) {
    ActionJump action = FindJumpAction(id);
    if (!action) continue;
    EXPECT_NO_THROW(action(JumpParams(std::span(&id, 1)))) << id;
  }
}

TEST_F(JumpTest, AWayMustBeOpen) {
  EXPECT_TRUE(Jumps.JumpUI(500));
  EXPECT_EQ(Take(), "MainTourUI; ");
  // 501 fails by its function, 503 by its empty list, and 600 isn't in the table.
  for (uint32_t closed : {501u, 503u, 600u}) EXPECT_FALSE(Jumps.JumpUI(closed));
  EXPECT_EQ(Take(), "");
  EXPECT_FALSE(Jumps.JumpUI(502));
  EXPECT_EQ(Take(), "tip id:21001022; ");
}

// GameMainUI has one open way, 1 5, and one closed, 1 4, so a third page gets no clear answer.
// MainShopPage has only 50 2, which is open, and that lets page 1 through as well. ChatUI has no
// way at all.
TEST_F(JumpTest, APageIsOpenWhenTheWaysToItsWindowAre) {
  struct {
    UiWindowIdEnum Window;
    GameMainButton Page;
    const char* Seen;
  } cases[] = {{UiWindowIdEnum::GameMainUI, GameMainButton::BtnGamePlay, "tab 5.-1; "},
               {UiWindowIdEnum::GameMainUI, GameMainButton::BtnLeague, ""},  // closed
               {UiWindowIdEnum::GameMainUI, GameMainButton::BtnHome, ""},    // its ways don't agree
               {UiWindowIdEnum::MainShopPage, GameMainButton::BtnPlant, "shop 1; "},
               {UiWindowIdEnum::ChatUI, GameMainButton::BtnShop, ""}};
  for (auto& each : cases) {
    Jumps.JumpPageUI(each.Window, each.Page, 0.1f);
    Wait(0.3f);
    EXPECT_EQ(Take(), each.Seen);
  }
}

// The first jump meets the result window, so {110, 2, 6} is kept and only the request to leave
// goes out. Later the call for 110 replaces that for 90. 110 is also a way leading to 90, but the
// kept jump goes first, hence the draw with 2 and 6.
TEST_F(JumpTest, AJumpFromTheBattlesResultGoesOnBehindIt) {
  Result = true;
  EXPECT_TRUE(Jumps.JumpUI(JumpParams(std::vector<uint32_t>{110, 2, 6})));
  EXPECT_EQ(Take(), "leave result for 110; ");
  Result = false;
  Jumps.JumpUIWithDelay(90, 0.2f);
  Jumps.JumpUIWithDelay(110, 0.2f);
  Wait(0.1f);
  EXPECT_EQ(Take(), "");
  Wait(0.3f);
  EXPECT_EQ(Take(), "tab 3.-1; draw 2 6; ");
}
}  // namespace
