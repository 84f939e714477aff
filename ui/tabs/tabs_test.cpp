/*
 * Checks the tab classes in windows built from small layouts. The fixture opens a TabWindow for
 * each test, and the pages write what they are told into s_heard, so one string shows which hooks
 * ran, in which order and with which tabs. Further tests cover a scrolling strip, the time left of
 * an activity, a page without a layout and tabs that come and go with activities.
 */
#include "config/rows/activity.h"
#include "config/rows/function.h"
#include "config/tables/test_tables.h"
#include "engine/ui/camera.h"
#include "game/data/open_activities.h"
#include "game/event/ICommUI.h"
#include "game/event/game_event.h"
#include "ui/tabs/activity_tabs.h"
#include "ui/tabs/time_left.h"
#include "ui/window/test_ui.h"

namespace {
std::string s_heard;

struct PageA : ChildPageBase {
  // Reads slot 0 as int, so the window must have set an int there before the page is made; another
  // type throws.
  void OnInitData() override { s_heard += "made:" + std::to_string(ShareData1<int>()) + " "; }
  void OnPageShowed(int32_t oldType, int32_t newType) override {
    s_heard += Format("A{0}>{1} ", oldType, newType);
  }
};
struct PageB : ChildPageBase {
  void OnPageShowed(int32_t oldType, int32_t newType) override {
    s_heard += Format("B{0}>{1} ", oldType, newType);
  }
};
struct LostPage : ChildPageBase {
  // Would leave a trace if it ran; the test expects none.
  void OnInitData() override { s_heard += "lost "; }
};
struct TabWindow : UIWindow {
  void OnCreate() override {
    m_pages = MakeRef<SwitchPageMgr>(FindChild("Tabs"), FindChild("Pages"), this);
    m_pages->SetShareParam(0, 7);
    // The slots end at 2, so this has to be ignored and leave the 7 in slot 0 as it is.
    m_pages->SetShareParam(3, 8);
  }
  Ref<SwitchPageMgr> m_pages;
};

struct StripWindow : UIWindow {};

struct Tabs : TestUI {
  void SetUp() override {
    TestUI::SetUp();
    // The static is set in the first SetUp, so the layouts are added once for all tests.
    static const bool done = [] {
      Layouts::AddText("tabs_test.ui", R"(
window TabWindow
  Tabs                             @t 0,-40 600x80 +Row gap=10
  Pages
  m_textTime

widget PageA
  Text                             "A"

widget PageB
  Text                             "B"
)");
      return true;
    }();
    ASSERT_TRUE(done);
    // s_heard outlives a test, so what an earlier one wrote must go.
    s_heard.clear();
    Window = Mgr().ShowWindow<TabWindow>();
    Pages = Window->m_pages;
  }
  Handle<TabWindow> Window;
  Ref<SwitchPageMgr> Pages;
};

TEST_F(Tabs, ShowThePagesOfTheSelectedOne) {
  Pages->BindChildPage<PageA>(1, "one");
  // PageA now belongs to tabs 1 and 2, so it is made once and hears the switches to both.
  Pages->BindChildPage<PageA>(2, "two");
  Pages->BindChildPage<PageB>(2, "second");
  Pages->CreatTab<SwitchTabItem>(1);
  EXPECT_EQ(s_heard, "made:7 A-100>1 ");
  // PageB belongs to tab 2 alone, which hasn't been selected yet.
  EXPECT_FALSE(Pages->GetChildPage<PageB>());
  Run(0.5f);
  Pointer::Tap(*Pages->GetTabById(2)->m_go);
  EXPECT_EQ(Pages->GetCurShowType(), 2);
  EXPECT_TRUE(Pages->GetChildPage<PageB>()->Visible());
  EXPECT_TRUE(Pages->GetTabById(2)->IsSelect());
  Pages->SwichPage(1);
  EXPECT_TRUE(Pages->GetChildPage<PageA>()->Visible());
  EXPECT_FALSE(Pages->GetChildPage<PageB>()->Visible());
  // At 1>2 A comes before B because it was bound first; on the way back B is just hidden and hears
  // nothing.
  EXPECT_EQ(s_heard, "made:7 A-100>1 A1>2 B1>2 A2>1 ");
  EXPECT_EQ(Pages->GetTabById(2)->FindChildComponent<Text>("NoSelectNode/NoSelectText")->GetText(), "second");
}

TEST_F(Tabs, TellEverySelectionAlsoOfTheSameTab) {
  Pages->BindChildPage<PageB>(5, "five");
  std::string told;
  Pages->AddSwitchAction(Delegate<void(int32_t, int32_t)>::Fn(
      this, [&](int32_t from, int32_t to) { told += Format("{0}>{1} ", from, to); }));
  Pages->SwichPage(5);
  Pages->SwichPage(5);
  // Tab 9 isn't bound, so this switch ends at the log, before the action.
  Pages->SwichPage(9);
  EXPECT_EQ(told, "-100>5 5>5 ");
  EXPECT_EQ(s_heard, "B-100>5 ");
}

// Two and a half tabs have room.
TEST_F(Tabs, AChosenOneComesIntoView) {
  Layouts::AddText("strip_test.ui", R"(
window StripWindow
  Strip                            @t 0,-40 500x80 +ScrollView content=Row vertical=false horizontal=true
    Row                            @l 0,0 0x80 +Row gap=10 hug=true
  Pages
)");
  const auto window = Mgr().ShowWindow<StripWindow>();
  const Handle<Node> strip = window->FindChild("Strip"), row = window->FindChild("Strip/Row");
  auto pages = MakeRef<SwitchPageMgr>(row, window->FindChild("Pages"), window.Get());
  for (int32_t tab = 0; tab < 6; ++tab) pages->BindChildPage<PageB>(tab, "tab");
  pages->CreatTab<SwitchTabItem>(0, nullptr, true, false);
  // Corners 0 and 2 lie opposite each other, so their x values are the left and right edges.
  const auto isWhole = [&](int32_t tab) {
    Vec3 view[4], seen[4];
    strip->WorldCorners(view);
    pages->GetTabById(tab)->m_go->WorldCorners(seen);
    return seen[0].x >= view[0].x && seen[2].x <= view[2].x;
  };
  Run(0.5f);
  ASSERT_FALSE(isWhole(2));
  Pointer::Tap(LocalToScreen(*strip, {240, -40}));  // on what is seen of it
  EXPECT_EQ(pages->GetCurShowType(), 2);
  EXPECT_TRUE(isWhole(2));
  // First to the far end, then back, so the strip has to move both ways.
  for (int32_t tab : {5, 0}) {
    pages->SwichPage(tab);
    EXPECT_TRUE(isWhole(tab)) << tab;
  }
}

TEST_F(Tabs, TellThatAnActivityIsOverAlsoWhenTheyAreChosenThen) {
  constexpr auto kActivity = ResDef::ActivityType::ACTIVITY_TYPE_COUPON;
  constexpr int32_t kLeft = 20010157, kOver = 20010156;
  const auto time = Window->FindChildComponent<Text>("m_textTime");
  OpenActivities({kActivity}, 100);
  ShowTimeLeft(time, kActivity, kLeft, kOver);
  EXPECT_NE(time->GetText(), G::R(kOver));
  OpenActivities({});
  // The first pass checks the text that was running when the activity ended, the second one that
  // was set after the end.
  for (int32_t i = 0; i < 2; ++i) {
    Run(0.1f);
    EXPECT_EQ(time->GetText(), G::R(kOver));
    ShowTimeLeft(time, kActivity, kLeft, kOver);
  }
}

TEST_F(Tabs, SurviveAPageWithoutALayout) {
  Pages->BindChildPage<LostPage>(1, "lost");
  Pages->CreatTab<SwitchTabItem>(1);
  EXPECT_EQ(s_heard, "");
  Pages->SetTabRedNode(4, true);
  Pages->SetTabIcon(4, "gold", "gold");
}

TEST_F(Tabs, OfActivitiesAreThoseThatAreThere) {
  TestTables tables;
  tables.Add<ResDef::FuncOpenConfig>("FuncID\tFuncNameID\n1\tFair\n3\tMarket\n");
  // Static, so that the lambda reads it without a capture and still converts to the plain function
  // pointer in ActivityTab.
  static bool s_isOpen = false;
  const auto isThere = [] { return true; };
  const auto isOpen = [] { return s_isOpen; };
  using ResDef::FuncType;
  // Function 2 has no row in the table above. While s_isOpen is false, pages 5 and 8 are missing
  // and 6 has no name, so LeaveOut makes 7 alone and EndTabs stops at 6 with none.
  const ActivityTab tabs[] = {
      {.Page = 5, .Function = FuncType(1), .Bind = &BindPage<PageA>, .IsThere = isOpen, .IsRed = isThere},
      {.Page = 8, .Function = FuncType(3), .Bind = &BindPage<PageB>, .IsThere = isOpen},
      {.Page = 6, .Function = FuncType(2), .Bind = &BindPage<PageA>, .IsThere = isThere},
      {.Page = 7, .Function = FuncType(3), .Bind = &BindPage<PageB>, .IsThere = isThere, .IsRed = isThere}};
  const auto make = [&](ActivityTabs::Unnamed unnamed) {
    auto made = MakeRef<ActivityTabs>(Window->FindChild("Tabs"), Window->FindChild("Pages"), Window.Get());
    made->SetShareParam(0, 7);
    made->Make(tabs, nullptr, unnamed);
    return made;
  };
  Ref<ActivityTabs> shown = make(ActivityTabs::Unnamed::LeaveOut);
  EXPECT_TRUE(shown->ShowPage(5));
  EXPECT_EQ(shown->GetCurShowType(), 7);
  EXPECT_FALSE(make(ActivityTabs::Unnamed::EndTabs)->ShowPage(7));
  s_isOpen = true;
  // Now 5 and 8 are made before 6 ends the tabs.
  shown = make(ActivityTabs::Unnamed::EndTabs);
  ASSERT_TRUE(shown->HasPage(5));
  const Node& red = *shown->GetTabById(5)->m_go->FindBelow("m_goRedNote");
  EXPECT_TRUE(red.ActiveSelf());
  // Tab 8 has no IsRed, so the refresh after the event must leave this point lit.
  shown->SetTabRedNode(8, true);
  s_isOpen = false;
  GameEvent::Get<ICommUI>().OnActivityOpenChg();
  EXPECT_FALSE(red.ActiveSelf()) << "its activity has ended while the player looks";
  EXPECT_TRUE(shown->GetTabById(8)->m_go->FindBelow("m_goRedNote")->ActiveSelf()) << "the window has lit it";
}
}  // namespace
