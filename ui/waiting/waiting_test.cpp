/*
 * Sends wait events as the game does and checks when the waiting windows show their content and
 * when they go. The limits behind the times are 1 second until the content is seen and 10 until
 * the window closes.
 */
#include "engine/ui/text.h"
#include "game/event/ICommUI.h"
#include "game/event/patient_wait.h"
#include "ui/waiting/waiting_windows.h"
#include "ui/waiting/waitting_ui_controller.h"
#include "ui/window/test_ui.h"

namespace {
struct Waiting : TestUI {
  void SetUp() override {
    TestUI::SetUp();
    // Made and registered once for all tests and never deleted: the listeners keep its address,
    // and registering it for each test would add them again.
    static WaittingUIController& controller = *new WaittingUIController;
    static const bool listens = (controller.RegUIMessage(), true);
    ASSERT_TRUE(listens);
  }
  static const ICommUI& Send() { return GameEvent::Get<ICommUI>(); }
  static Handle<WaitingUI> Window() { return Mgr().GetWindow<WaitingUI>(); }
};

TEST_F(Waiting, OnlyTheAnswerThatIsWaitedForEndsIt) {
  Send().ShowWaitUI(5);
  Send().ShowWaitUI(6);
  // The wait for 6 has replaced the one for 5, so this answer ends nothing.
  Send().FinWaitUI(5);
  EXPECT_TRUE(Window());
  Run(0.9f);
  EXPECT_FALSE(Window()->m_goContain->ActiveSelf());
  Run(0.2f);
  EXPECT_TRUE(Window()->m_goContain->ActiveSelf());
  Send().FinWaitUI(6);
  EXPECT_FALSE(Window());
  Send().ShowWaitUI(7);
  Send().FinWaitUI(0);
  EXPECT_FALSE(Window());
}

TEST_F(Waiting, EndsByItselfUnlessABattleWaits) {
  Send().ShowWaitUI(5);
  Run(9.8f);
  EXPECT_TRUE(Window());
  Run(0.4f);
  EXPECT_FALSE(Window());
  Send().ShowWaitUITip(kPatientWait, "The others are waiting", {});
  // Twice the usual limit, which doesn't count for kPatientWait.
  Run(20);
  EXPECT_EQ(Window()->m_textTip->GetText(), "The others are waiting");
  Send().FinWaitUI(kPatientWait);
}

TEST_F(Waiting, LastsUntilAllWindowsAreThere) {
  auto isOpen = [] { return Mgr().GetWindowIsExist<AsyncWaitingUI>(); };
  Send().ShowAsyncWaitUI("MailUI");
  Send().ShowAsyncWaitUI("MailUI");
  Send().ShowAsyncWaitUI("ShopUI");
  // "MailUI" was recorded once though asked for twice, so one removal is enough; "ShopUI" still
  // keeps the window open.
  Send().RemoveAsyncWaitRecord("MailUI");
  EXPECT_TRUE(isOpen());
  Send().RemoveAsyncWaitRecord("ShopUI");
  EXPECT_FALSE(isOpen());
  Send().RemoveAsyncWaitRecord("ShopUI");
  // When the window that opens is the waiting window itself, the wait still ends.
  Mgr().ShowWindowAsync<WaitingUI>({}, true);
  EXPECT_FALSE(isOpen());
}
}  // namespace
