// What the program does while its window is minimised, and afterwards.
#include <SDL2/SDL.h>
#include <gtest/gtest.h>

#include "base/file.h"
#include "client/battle/core/battle_core_sys.h"
#include "core/settings/settings.h"
#include "engine/platform/desktop_platform.h"
#include "game/net/game_client.h"
#include "game/net/qex_util.h"
#include "game/player/features.h"
#include "game/team/team_sys.h"
#include "program/shell/client.h"
#include "program/stand_in_world.h"
#include "program/walk_in.h"

namespace {
struct Away : testing::Test {
  void SetUp() override {
    Settings::Open("content/sample_deployment.txt");
    World.emplace(OpenedFile(Settings::Get("stand_in")).ReadAll());
    World->Server().After(stand_in::kHeartbeat, [this] { ++HeartBeats; });
    auto made = std::make_unique<DesktopPlatform>(testing::TempDir());
    DesktopPlatform& platform = *made;
    Platform::Use(std::move(made));
    Options options;
    options.Headless = options.KeepsNothing = true;
    options.Frames = kSecond;
    Window.emplace(options, platform, "SceneMain");
    Window->Hurry();
    ASSERT_TRUE(WalkIn(Player));
    for (const char* line : {"level 20", "chapter 2", "addmoney 1 100"}) QexUtil::ExcuteGM(line);
  }
  bool Fights(int32_t chapter) {
    Features().StartChapter(chapter);
    return Player.Until([] { return Walker::IsOpen("BattleMainUI") && !Walker::IsOpen("LoadingUI"); });
  }
  static void Tell(SDL_WindowEventID what) {
    SDL_Event event{};
    event.type = SDL_WINDOWEVENT;
    event.window.event = static_cast<uint8_t>(what);
    SDL_PushEvent(&event);
  }
  // Lets `count` seconds pass, and returns how many frames the battle has played meanwhile.
  uint32_t Seconds(int32_t count) {
    const uint32_t before = ShownBattle().CurFrameId();
    while (count-- > 0) Window->Run();
    return ShownBattle().CurFrameId() - before;
  }

  static constexpr int32_t kSecond = 60, kNormal = 1, kForTwo = 2001;
  std::optional<StandInWorld> World;
  std::optional<Client> Window;
  Walker Player;
  int32_t HeartBeats = 0;
};

TEST_F(Away, HisOwnBattleWaitsForHim) {
  ASSERT_TRUE(Fights(kNormal));
  EXPECT_GT(Seconds(1), 20u);
  Tell(SDL_WINDOWEVENT_MINIMIZED);
  Seconds(1);
  HeartBeats = 0;
  EXPECT_EQ(Seconds(60), 0u);
  EXPECT_GT(HeartBeats, 5) << "the server doesn't take him for gone";
  Tell(SDL_WINDOWEVENT_RESTORED);
  EXPECT_NEAR(Seconds(2), 60, 5) << "nothing is caught up";
  EXPECT_TRUE(GameClient::Instance().IsEntered());
}

TEST_F(Away, OthersPlayOn) {
  QexUtil::ExcuteGM("partner");
  ASSERT_TRUE(Player.Until([] { return Team().IsCurRoomHasOtherPlayers(); }));
  ASSERT_TRUE(Fights(kForTwo));
  Tell(SDL_WINDOWEVENT_MINIMIZED);
  Seconds(1);
  EXPECT_GT(Seconds(5), 100u);
}
}  // namespace
