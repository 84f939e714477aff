#include "program/game_walk.h"

#include <gtest/gtest.h>

#include "base/file.h"
#include "core/service/vq_event_log_report.h"
#include "core/settings/settings.h"
#include "engine/platform/recording_platform.h"
#include "game/app/game_app.h"
#include "program/game_lists.h"

TEST(GameWalkTest, SucceedsWithTheStandIns) {
  Settings::Open("content/sample_deployment.txt");
  EXPECT_TRUE(WalkGame());
  EXPECT_EQ(VqEventLogReport::GetClientGuid().size(), 36u) << "the game reports its milestones";
}

TEST(GameWalkTest, BeginsWithTheStartUp) {
  Settings::Open("content/sample_deployment.txt");
  RecordingPlatform::Install().Folder = testing::TempDir() + "walk_data";
  EXPECT_TRUE(WalkGame(PACKED_ASSETS));
}

TEST(GameWalkTest, FailsWhenNobodyServes) {
  std::string answers = testing::TempDir() + "nobody.txt";
  ASSERT_TRUE(ReplaceFile(answers, "# nobody answers\n"));
  Settings::Read("text_cipher_key = sample-text-key1\npacket_key = any\nstand_in = " + answers);
  EXPECT_FALSE(WalkGame());
}

struct UnknownToTheOrder : DataCenterModule<UnknownToTheOrder> {};

TEST(GameListsTest, WhoTheOrderDoesntNameComesLast) {
  for (const auto& room : RoomsInGame()) room.Call();
  AddModule<UnknownToTheOrder>();
  EXPECT_EQ(GameModules().back().Name, "UnknownToTheOrder");
  std::string order;
  for (const auto& system : GameSystems()) order += std::string(system.Name) + " ";
  EXPECT_TRUE(order.starts_with("BehaviourSingleSystem CameraFirstLateUpdate UISys DataCenterSys ")) << order;
}
