/*
 * Checks how buttons of the main screen are made, shown, tapped and counted down. The fixture adds
 * a plain mail button and a GiftButton once for the whole run, then opens the gift's function
 * through a server message before each test. Tests set GiftButton's static fields before Make,
 * because Init reads them, and put them back for the tests that follow.
 */
#include "base/machine_clock.h"
#include "config/rows/function.h"
#include "config/tables/test_tables.h"
#include "engine/ui/pointer.h"
#include "game/event/ICommUI.h"
#include "game/event/IMailUI.h"
#include "game/func_open/func_open_mgr.h"
#include "game/net/scripted_connection.h"
#include "proto/guide.h"
#include "ui/main_button/main_buttons.h"
#include "ui/window/test_ui.h"

namespace {
using enum ResDef::FuncType;

struct ButtonWindow : UIWindow {};
struct GiftButton : MainLevelPageBtnBase {
  void Init(FuncType type) override {
    // Has to precede the base Init, which already lays out name and time by m_timeLook.
    if (s_keepsName) m_timeLook = {.Days = FormatTimeType::DayHourType, .KeepsName = true};
    MainLevelPageBtnBase::Init(type);
    InitTime(s_time);
  }
  void InitIcon(bool) override { SetIcon("gift"); }
  void EndTimeShow() override {
    StopTimer();
    ++s_ended;
  }
  static inline int32_t s_time = 2, s_ended = 0;
  static inline bool s_keepsName = false;
};

struct MainButtons : TestUI {
  void SetUp() override {
    TestUI::SetUp();
    static TestTables s_tables;  // for the whole run, as the rows
    // SetUp runs for each test, but the tables, the layout and the added buttons outlive a test,
    // so this block runs just once.
    static const bool done = [] {
      s_tables.Add<ResDef::FuncOpenConfig>(
          "FuncID\tFuncNameID\tFuncIcon\n205\tMail\tmail\n203\tFriends\tfriends\n");
      Layouts::AddText("main_button_test.ui", R"(
window ButtonWindow
  m_itemButton = MainLevelPageBtnBase
)");
      AddMainButton(FUNC_TYPE_MAIL, {MainButtonPlace::More, 1},
                    {.Click = [] { ++s_clicks; }, .IsShown = [] { return s_hasMail; }}, IMailUI_Event::UpdateMail);
      AddMainButton<GiftButton>(FUNC_TYPE_FRIEND, {MainButtonPlace::More, 2});
      return true;
    }();
    ASSERT_TRUE(done);
    FuncOpenMgr::Instance().Init();
    // The mail function stays closed here, so that a test can see Make refuse a button that has
    // been added.
    Open(FUNC_TYPE_FRIEND);
    Window = Mgr().ShowWindow<ButtonWindow>();
  }
  void Open(ResDef::FuncType type) {
    auto opened = MakeRef<net::CSGuideFuncOpenedRes>();
    opened->FuncOpenedList[opened->FuncOpenedCnt++] = static_cast<uint32_t>(type);
    Server.Receive(opened);
  }
  Handle<MainLevelPageBtnBase> Make(ResDef::FuncType type) {
    return MakeMainButton(type, *Window, Window->FindChild("m_itemButton"), Window->m_go);
  }
  Handle<ButtonWindow> Window;
  ScriptedConnection Server;
  static inline bool s_hasMail = true;
  static inline int32_t s_clicks = 0;
};

TEST_F(MainButtons, AButtonComesWithItsFunctionAndGoesWithItsReason) {
  EXPECT_FALSE(Make(FUNC_TYPE_MAIL));
  EXPECT_FALSE(Make(FUNC_TYPE_RANK));  // nobody has added it
  Open(FUNC_TYPE_MAIL);
  Handle<MainLevelPageBtnBase> mail = Make(FUNC_TYPE_MAIL);
  ASSERT_TRUE(mail);
  EXPECT_EQ(mail->m_textName->GetText(), "Mail");
  EXPECT_EQ(mail->m_imgIcon->Shows.Name(), "mail");
  Frame::Run(0.05f);
  Pointer::Tap(*mail->m_go);
  EXPECT_EQ(s_clicks, 1);
  s_hasMail = false;
  // The new answer of IsShown takes effect with this event, which makes the button ask again.
  GameEvent::Get<IMailUI>().UpdateMail();
  EXPECT_FALSE(mail->m_go->ActiveSelf());
}

TEST_F(MainButtons, TheTimeStandsInPlaceOfTheNameUntilItIsOver) {
  Handle<MainLevelPageBtnBase> gift = Make(FUNC_TYPE_FRIEND);
  EXPECT_EQ(gift->m_textTime->GetText(), "00:00:02");
  EXPECT_FALSE(gift->m_textName->GetNode()->ActiveSelf());
  // Ticks at 1 and 2 seconds bring the count from 2 to 1 to 0, and the name returns. EndTimeShow
  // comes with the third tick, hence still 0 calls here and one after 3.3 seconds.
  Run(2.2f);
  EXPECT_TRUE(gift->m_textName->GetNode()->ActiveSelf());
  EXPECT_EQ(GiftButton::s_ended, 0);
  Run(1.1f);
  EXPECT_EQ(GiftButton::s_ended, 1);
}

TEST_F(MainButtons, TheTimeGoesOnWhileTheProgramIsStopped) {
  GiftButton::s_time = 7200;
  const Handle<MainLevelPageBtnBase> gift = Make(FUNC_TYPE_FRIEND);
  GiftButton::s_time = 2;
  machine_clock::Pass(3600);
  // A single tick takes the count from 7200 to 3600, since it is worked out from the end time and
  // not from the number of ticks.
  Run(1.1f);
  EXPECT_EQ(gift->m_textTime->GetText(), "01:00:00");
}

TEST_F(MainButtons, AnIconOfItsOwnStaysWhenActivitiesChange) {
  Handle<MainLevelPageBtnBase> gift = Make(FUNC_TYPE_FRIEND);
  // The event leads through RefreshFestivalIcon to the virtual InitIcon, so GiftButton's icon is
  // set again and not the "friends" of the table.
  GameEvent::Get<ICommUI>().OnActivityOpenChg();
  EXPECT_EQ(gift->m_imgIcon->Shows.Name(), "gift");
}

TEST_F(MainButtons, TheHoursCountOnOverTheDays) {
  GiftButton::s_time = 90061;
  // 90061 seconds are 25 hours, 1 minute and 1 second; the default look doesn't split off the day.
  EXPECT_EQ(Make(FUNC_TYPE_FRIEND)->m_textTime->GetText(), "25:01:01");
  GiftButton::s_time = 2;
}

TEST_F(MainButtons, TheNameMayStayAboveTheTime) {
  GiftButton::s_time = 90061;
  GiftButton::s_keepsName = true;
  const Handle<MainLevelPageBtnBase> gift = Make(FUNC_TYPE_FRIEND);
  GiftButton::s_time = 2;
  GiftButton::s_keepsName = false;
  EXPECT_EQ(gift->m_textTime->GetText(), TimeUtil::GetFormatTime(90061, FormatTimeType::DayHourType));
  EXPECT_TRUE(gift->m_textName->GetNode()->ActiveSelf());
  EXPECT_GT(gift->m_textName->GetNode()->WorldPosition().y, gift->m_textTime->GetNode()->WorldPosition().y);
}
}  // namespace
