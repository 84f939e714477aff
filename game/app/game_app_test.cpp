/*
 * Checks that GameApp calls its systems in their order and leaves out one that isn't ready, and
 * that the layers have usable numbers. Small systems write what they are told into one shared
 * string, which the test compares with the expected sequence.
 */
#include "game/app/game_app.h"

#include <gtest/gtest.h>

#include <array>

#include "base/console.h"
#include "core/log/vq_logger.h"
#include "game/app/game_layer.h"

namespace {
std::string heard;

template <char N>
struct Sys : BaseLogicSys<Sys<N>> {
  // Say comes first, so that the refused init of x is recorded too.
  bool OnInit() override { return Say("init") && N != 'x'; }
  void OnUpdate() override { Say("update"); }
  void OnApplicationPause(bool pause) override { Say(pause ? "pause" : "go on"); }
  bool Say(std::string_view what) {
    heard += N + std::string(" ") + std::string(what) + "; ";
    return true;
  }
};

TEST(GameApp, SystemsGoThroughEachPhaseInTheirOrder) {
  console::SetPrinting(false);
  VqLogger::SetLevel(static_cast<uint32_t>(VqLogLevel::FATAL));
  GameApp& app = GameApp::Instance();
  using Systems = GameParts<ILogicSys>;
  app.Init(std::array{Systems::Of<Sys<'a'>>(), Systems::Of<Sys<'x'>>(), Systems::Of<Sys<'b'>>()});
  EXPECT_EQ(heard, "a init; x init; b init; ");
  EXPECT_EQ(app.SystemCount(), 2u);  // x is not ready

  heard.clear();
  app.Update();
  app.OnApplicationPause(true);
  EXPECT_EQ(heard, "a update; b update; a pause; b pause; ");
  // This system is in the list already: Fatal throws before OnInit or push_back is reached, so the
  // count stays at 2.
  EXPECT_THROW(app.AddLogicSys(Sys<'a'>::Instance(), "a"), GameError);
  EXPECT_EQ(app.SystemCount(), 2u);
}

TEST(GameApp, LayersThatGameCodeUsesExist) {
  for (int32_t layer : {GameLayer::DefaultLayer, GameLayer::EffectLayer, GameLayer::UILayer,
                        GameLayer::UIActorLayer, GameLayer::WalkerLayer, GameLayer::BounderLayer,
                        GameLayer::ActorAtkLayer, GameLayer::ColliderSceneBoxLayer}) {
    EXPECT_GE(layer, 0);
  }
}
}  // namespace
