#include "features/social/announcement/game_world_tip.h"

#include "engine/ui/text.h"
#include "proto/chat.h"
#include "proto/result.h"
#include "ui/popup/common_ui_controller.h"
#include "ui/window/open_window.h"
#include "ui/window/test_ui.h"

namespace {
struct WorldTip : TestUI {
  void SetUp() override {
    TestUI::SetUp();
    Layouts::AddFolder("features/social/announcement");
    InGame_announcement();
  }
  static void Tell(const std::string& text, const std::string& value = "") {
    auto message = MakeRef<net::CSBroadcastNotifyRes>();
    message->Msg = text;
    message->FormatMsg->ParamCnt = !value.empty();
    message->FormatMsg->Params[0] = value;
    auto window = OpenWindow("GameWorldTip");
    dynamic_cast<ShowsBroadcast*>(window.Get())->AddMessage(message);
  }
  static std::string Shown() {
    UIWindow* window = Mgr().GetUIWindowByType("GameWorldTip");
    return window ? window->FindChildComponent<Text>("m_rectContainer/Bar/m_textTip")->GetText() : "";
  }
};

TEST_F(WorldTip, MessagesRunOneAfterAnotherAndTheBarGoes) {
  Tell("{0} has won", "Fern");
  Tell("Spring\nis here");
  EXPECT_EQ(Shown(), "Fern has won");
  Run(7);
  EXPECT_EQ(Shown(), "Fern has won");
  Run(5);
  EXPECT_EQ(Shown(), "Spring is here");
  Run(12);
  EXPECT_EQ(Shown(), "");
}

// On a busy evening players win faster than the bar can tell.
TEST_F(WorldTip, WhatTheGameAnnouncesComesSoonAndIsNeverLeftOut) {
  for (int32_t i = 0; i < 50; ++i) {
    Tell("{0} has won", "Fern " + std::to_string(i));
    if (i == 20) Tell("The server rests in ten minutes");
    if (i == 25) Tell("{0} diamonds for everybody", "30");
  }
  std::string told;
  for (std::string last; !Shown().empty(); Run(1)) {
    if (Shown() != last) told += (last = Shown()) + "|";
  }
  EXPECT_EQ(
      told,
      "Fern 0 has won|The server rests in ten minutes|30 diamonds for everybody|Fern 46 has won|Fern 47 has won|"
      "Fern 48 has won|Fern 49 has won|");
}

TEST_F(WorldTip, LongOnesAreReadFromTheirFirstToTheirLastLetter) {
  Tell(std::string(120, 'W'));
  Run(0.05f);
  const Node& text = *Mgr().GetUIWindowByType("GameWorldTip")->m_go->Find("m_rectContainer/Bar/m_textTip");
  const float beyond = (text.Parent()->Size().x + text.Get<Text>()->PreferredWidth()) / 2;
  EXPECT_GT(beyond, 600);
  EXPECT_NEAR(text.GetRect()->Anchored.x, beyond, 40);
}
}  // namespace
