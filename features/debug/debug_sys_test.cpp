#include "features/debug/debug_sys.h"

#include "engine/ui/text.h"
#include "ui/window/test_ui.h"

namespace {
struct FrameRate : TestUI {
  void SetUp() override {
    TestUI::SetUp();
    Layouts::AddFolder("features/debug");
  }
  static Text& Shown() { return *Scene::Find("DebugGO")->FindBelow("Text")->Get<Text>(); }
  static std::string After(int32_t frames, float seconds) {
    for (int32_t i = 0; i < frames; ++i) {
      Frame::Run(seconds);
      DebugSys::Instance().OnUpdate();
    }
    const std::string& text = Shown().GetText();
    return text.substr(0, text.find('Q')) + text.substr(text.find('/')) + (Shown().Tint.r == 255 ? " slow" : "");
  }
};

TEST_F(FrameRate, StandsInOneWindowAndTurnsRedWhenItIsLow) {
  DebugSys& debug = DebugSys::Instance();
  debug.OnUpdate();
  EXPECT_FALSE(Scene::Find("DebugGO"));
  for (int i = 0; i < 2; ++i) debug.OpenFpsPannel();
  EXPECT_EQ(std::ranges::count(Scene::TopNodes(), "DebugGO", &Node::Name), 1);
  EXPECT_EQ(After(1, 0.005f), "/200/200") << "too short to tell";
  EXPECT_EQ(After(64, 0.015625f), "64.0/64");
  EXPECT_EQ(After(22, 0.05f), "20.0/20 slow");
}
}  // namespace
