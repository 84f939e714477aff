/*
 * Drives the tip windows through the window manager, lets simulated time pass and reads what is on
 * screen. The times follow from tip_windows.cpp: a tip stays for 1 second and a pause of 0.2
 * follows if more wait, both doubled outside CN.
 */
#include "core/package/base_config_info.h"
#include "ui/tip/tip_windows.h"
#include "ui/window/test_ui.h"
#include "ui/window/ui_upcalls.h"

namespace {
struct Tips : TestUI {
  void SetUp() override {
    TestUI::SetUp();
    InGame_tip();
  }
  // Empty when the window is gone, and also in the pause between two tips, when only its
  // background is hidden.
  static std::string Shown() {
    Handle<TipUI> tips = Mgr().GetWindow<TipUI>();
    return tips && tips->FindChild("BgImg")->ActiveSelf() ? tips->m_textTip->GetText() : "";
  }
};

TEST_F(Tips, AreShownOneAfterAnotherAndGoByThemselves) {
  // "one" is shown at once; the second "two" finds the first still waiting and is dropped.
  for (const char* text : {"one", "two", "two", "three"}) Mgr().ShowTipMsg(std::string(text));
  std::string seen;
  // 80 frames of 0.05 are 4 seconds, enough for three tips and two pauses: 3 * 1 + 2 * 0.2 = 3.4.
  for (int frame = 0; frame < 80; ++frame) {
    std::string now = Shown();
    if (!now.empty() && !seen.ends_with(now + " ")) seen += now + " ";
    Run(0.05f);
  }
  EXPECT_EQ(seen, "one two three ");
  EXPECT_FALSE(Mgr().GetWindowIsExist<TipUI>());
}

TEST_F(Tips, OfSeveralTriesSayHowTheLastHasGone) {
  const auto tryTwice = [] {
    Mgr().ShowTipMsg(std::string("no luck"), TipSign::Failed);
    Mgr().ShowTipMsg(std::string("a star"), TipSign::Succeeded);
  };
  tryTwice();
  EXPECT_EQ(Shown(), "a star");
  Run(1.2f);
  Mgr().ShowTipMsg(std::string("Ann has left"));
  tryTwice();
  // The tip on screen is no outcome, so neither try cuts it short; "no luck" only waits and is
  // removed by "a star".
  EXPECT_EQ(Shown(), "Ann has left") << "he hasn't read that yet";
  Run(1.3f);
  EXPECT_EQ(Shown(), "a star");
}

TEST_F(Tips, SayWhetherSomethingHasWorkedOrIsOnlyExplained) {
  UiUpcalls upcalls;
  // The sign is read before time runs on; the 2.5 seconds then let the tip close, so that the next
  // starts afresh.
  auto sign = [&] {
    std::string shown = Mgr().GetWindow<TipUI>()->m_imgSign->Shows.Name();
    Run(2.5f);
    return shown;
  };
  upcalls.ShowTipMsg("done", TipSign::Done);
  EXPECT_EQ(sign(), "sign_yes");
  upcalls.ShowTipMsg("the more, the better", TipSign::Explains);
  EXPECT_EQ(sign(), "sign_note");
  upcalls.ShowTipMsg("not now", TipSign::Refused);
  EXPECT_EQ(sign(), "sign_no");
}

TEST_F(Tips, StayLongerWhereTextsAreTranslated) {
  BaseConfigInfo::LocalAreaType = LocalAreaType::US;
  Mgr().ShowTipMsg(std::string("slowly"));
  Run(1.5f);
  EXPECT_EQ(Shown(), "slowly");
  Run(0.7f);
  EXPECT_EQ(Shown(), "");
  // The area is global: left at US, it would double the times in later tests.
  BaseConfigInfo::LocalAreaType = LocalAreaType::CN;
}

TEST_F(Tips, SmallOnesCloseByATapOnThem) {
  const auto window = Mgr().ShowWindow<SmallTipUI>();
  window->Init("Likes", "Three of your friends like this garden.");
  Run(0.5f);
  Pointer::Tap(Vec2{375, 667});
  Run(0.5f);
  EXPECT_FALSE(window);
}
}  // namespace
