#include "config/tables/test_tables.h"
#include "core/json/vq_json.h"
#include "core/package/vq_qex_lib.h"
#include "core/service/sdk_callback.h"
#include "engine/ui/input.h"
#include "features/social/platform_windows/platform_data.h"
#include "game/event/IBindAccountActUI.h"
#include "game/event/IPingLunActUI.h"
#include "game/event/game_event.h"
#include "game/net/scripted_connection.h"
#include "game/share/bind_phone_data_mgr.h"
#include "game/share/dou_yin_data_mgr.h"
#include "proto/shortcut.h"
#include "proto/supply_gift.h"
#include "ui/window/open_window.h"
#include "ui/window/test_ui.h"

void InGame_platform_windows();

namespace {
const TestTables kNoTexts;

// Collects the numbers in one string, so a comparison checks how many codes were sent, to whom and
// in what order.
struct Phone : IQexLib {
  void SendCode(Text mobile) override { Codes += mobile + "; "; }
  std::string Codes;
};

struct PlatformWindows : TestUI {
  void SetUp() override {
    TestUI::SetUp();
    Layouts::AddFolder("features/social/platform_windows");
    VqQexLib::RegistImp(&Device);
    VqJson::RegistImp(new JsonImp);
    // SetUp() runs for every test, but a static is initialised once per process, so the feature
    // isn't registered twice.
    static const bool isAdded = (InGame_platform_windows(), true);
    ASSERT_TRUE(isAdded);
    UIManager::OpenTip = Delegate<void(const std::string&, TipSign)>::Fn(
        this, [this](auto& text, TipSign) { Tips += text + "; "; });
  }
  void TearDown() override {
    // Device is a member of the fixture and dies with it, so the library must let go of its
    // address first.
    VqQexLib::RegistImp(nullptr);
    TestUI::TearDown();
  }
  static Handle<UIWindow> Open(const char* name) {
    Handle<UIWindow> window = OpenWindow(name);
    Run(0.5f);
    return window;
  }
  auto Claims() const {
    return std::ranges::count_if(Server.Sent, [](const Ref<net::CSPkg>& sent) {
      return sent->Head->Cmd == net::CSGetPingLunActAwardReq::kCommand;
    });
  }
  ScriptedConnection Server;
  Phone Device;
  std::string Tips;
};

TEST_F(PlatformWindows, TheButtonOfAShortcutFollowsItsRewards) {
  DouYinNetMgr::Instance().Init();
  Handle<UIWindow> window = Open("DyCreateShortcutUI");
  // The index is the server's AwardState: states 1 and 3 can be claimed, 2 and 4 have been.
  const char* const buttons[] = {"m_btnGo", "m_btnGet", "m_btnNCanGet", "m_btnGet", "m_btnNCanGet"};
  for (uint8_t state = 0; state < 5; ++state) {
    auto notify = MakeRef<net::CSNotifyDouyinShortcutData>();
    notify->AwardState = state;
    // The lists differ in length, 1 and 2, so the number of visible items tells which of them is
    // shown.
    notify->BootyAwardList->AwardItemCnt = 1;
    notify->DailyBootyAwardList->AwardItemCnt = 2;
    Server.Receive(notify);
    std::string shown;
    for (Node* button : window->m_go->FindBelow("Buttons")->Children()) {
      // Joins the names of all visible buttons, so two at once fail the comparison as well.
      if (button->ActiveSelf()) shown += button->Name;
    }
    EXPECT_EQ(shown, buttons[state]) << int{state};
    int32_t rewards = 0;
    for (Node* item : window->m_go->FindBelow("m_tfContent")->Children()) rewards += item->ActiveSelf();
    EXPECT_EQ(rewards, state < 2 ? 1 : 2) << int{state};
  }
}

TEST_F(PlatformWindows, OpenForTheirEvents) {
  // The events below reach a controller only after it has registered its listeners.
  for (const auto& [name, controller] : GameParts<IUiController>::All()) controller.Instance().RegUIMessage();
  GameEvent::Get<IPingLunActUI>().ShowPingLunActUI();
  GameEvent::Get<IBindAccountActUI>().ShowBindAccountActUI();
  for (const char* window : {"PingLunActUI", "BindAccountActUI"}) EXPECT_TRUE(Mgr().GetUIWindowByType(window));
}

TEST_F(PlatformWindows, TwoQuickTapsOnAReviewAskForOneReward) {
  Handle<UIWindow> window = Open("PingLunActUI");
  for (int32_t tap = 0; tap < 2; ++tap) {
    Pointer::Tap(*window->m_go->FindBelow("m_btnGo"));
    Run(0.1f);
  }
  // Longer than the longest wait of the review window, which is 5 seconds.
  Run(6);
  EXPECT_EQ(Claims(), 1);
}

TEST_F(PlatformWindows, ARewardForAReviewDoesntGoToTheNextPlayer) {
  Pointer::Tap(*Open("PingLunActUI")->m_go->FindBelow("m_btnGo"));
  // Logs out while the claim is still waiting, which must cancel it.
  PingLunActNetMgr::Instance().OnRoleLogout();
  Run(6);
  EXPECT_EQ(Claims(), 0);
}

TEST_F(PlatformWindows, APhoneGetsOneCodeAMinuteAndThePlayerReadsWhyItWasRefused) {
  Open("BindPhoneInputUI");
  constexpr const char* kSend = "BindPhoneInputUI/bkg/Code/m_btnSendCode";
  Pointer::Tap(kSend);
  EXPECT_EQ(Device.Codes, "") << "to no number";
  Mgr()
      .GetUIWindowByType("BindPhoneInputUI")
      ->m_go->FindBelow("m_inputMobileNumber")
      ->Get<Input>()
      ->SetText("139");
  // The second tap comes a second after the first, within the minute, and sends nothing.
  for (int i = 0; i < 2; ++i) {
    Pointer::Tap(kSend);
    Run(1);
  }
  EXPECT_EQ(Device.Codes, "139; ");
  Run(60);
  Pointer::Tap(kSend);
  EXPECT_EQ(Device.Codes, "139; 139; ");

  // Text that isn't JSON and an answer without "ret" give no tip; a "ret" other than 0 shows its
  // "info". The window stays open after all three.
  for (const char* answer : {"no json", R"({"info":"x"})", R"({"ret":1,"info":"wrong code"})"}) {
    SDKCallback::IphoneSuccessAction(answer);
  }
  EXPECT_EQ(Tips, "wrong code; ");
  EXPECT_TRUE(Mgr().GetUIWindowByType("BindPhoneInputUI"));
  SDKCallback::IphoneSuccessAction(R"({"ret":0})");
  EXPECT_FALSE(Mgr().GetUIWindowByType("BindPhoneInputUI"));
}
}  // namespace
