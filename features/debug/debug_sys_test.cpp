/*
 * Runs the frame rate panel and the effect benchmark on made-up frames and compares what they
 * report. The fixture steps the engine and calls the debug system by hand after each frame, then
 * reads the text back from the scene. The second test feeds two tiny effects written as layout
 * text.
 */
#include "features/debug/debug_sys.h"

#include "engine/effects/parts.h"
#include "engine/ui/text.h"
#include "features/debug/effect_benchmark.h"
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
    // Cuts out what lies between the Q and the slash, as it differs between machines. With no Q
    // yet, the whole text counts as the first half, so "/200" becomes "/200/200".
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

TEST_F(FrameRate, EffectsTellTheirWorstMoment) {
  RegisterEffectParts();
  Layouts::AddText(
      "bench.ui",
      "asset Effect/Quiet\n  A +Sprite\nasset Effect/Loud\n  A +Particles burst=7 rate=0 life=9\n  B +Sprite\n");
  EffectBenchmarkRunner& runner = EffectBenchmarkRunner::Instance();
  runner.StartBenchmark({"Effect/Quiet", "Effect/Loud"}, 0.3f);
  runner.StartBenchmark({"Effect/Quiet"});
  // The bound of 100 frames ends the test even if the benchmark never finishes.
  for (int32_t i = 0; i < 100 && runner.IsRunning(); ++i) Run(0.05f);
  ASSERT_EQ(runner.AllResult().size(), 2u) << "the second start is ignored";
  EXPECT_EQ(runner.AllResult()[0].m_maxDrawCall, 1);
  EXPECT_EQ(runner.AllResult()[0].m_maxParticleCnt, 0);
  EXPECT_EQ(runner.AllResult()[1].m_maxDrawCall, 2);
  EXPECT_EQ(runner.AllResult()[1].m_maxParticleCnt, 7);
}
}  // namespace
