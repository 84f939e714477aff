#include "program/game_walk.h"

#include <gtest/gtest.h>
#include <unistd.h>

#include <filesystem>

#include "base/file.h"
#include "base/format.h"
#include "core/assets/built_in_assets.h"
#include "core/service/vq_event_log_report.h"
#include "core/settings/settings.h"
#include "engine/platform/recording_platform.h"
#include "game/app/game_app.h"
#include "game/player/features.h"
#include "program/shell/game_lists.h"

// What `./run --headless` does one after another runs side by side here, as each part takes long.
TEST(GameWalkTest, LeadsThroughAllFeatures) {
  Settings::Open("content/sample_deployment.txt");
  EXPECT_TRUE(WalkGame("", "features"));
  EXPECT_EQ(VqEventLogReport::GetClientGuid().size(), 36u) << "the game reports its milestones";
}
TEST(GameWalkTest, GoesOnWhenLinesBreakInBattles) {
  Settings::Open("content/sample_deployment.txt");
  EXPECT_TRUE(WalkGame("", "lines"));
}
TEST(GameWalkTest, GoesOnWithOtherAccountsAndWithoutAnswers) {
  Settings::Open("content/sample_deployment.txt");
  EXPECT_TRUE(WalkGame("", "troubles"));
}

TEST(GameWalkTest, BeginsWithTheStartUp) {
  Settings::Open("content/sample_deployment.txt");
  const std::string data = testing::TempDir() + "walk_data_" + std::to_string(getpid());
  RecordingPlatform::Install().Folder = data;
  // An update's bundles were cut off by a full disk: the game takes those of its package instead.
  const std::string downloads = data + "/StreamingAssets/ab/";
  for (const std::string& file : FilesBelow(PACKED_ASSETS)) {
    std::string bytes = OpenedFile(Format("{0}/{1}", PACKED_ASSETS, file)).ReadAll();
    if (file.ends_with(".ab")) bytes.resize(bytes.size() / 2);
    ASSERT_TRUE(ReplaceFile(downloads + file, bytes));
  }
  EXPECT_TRUE(WalkGame(PACKED_ASSETS, "features"));
  EXPECT_TRUE(std::filesystem::exists(downloads + "damaged.bytes"));
  std::filesystem::remove_all(data);
}

TEST(GameWalkTest, FailsWhenNobodyServes) {
  std::string answers = testing::TempDir() + "nobody.txt";
  ASSERT_TRUE(ReplaceFile(answers, "# nobody answers\n"));
  Settings::Read("text_cipher_key = sample-text-key1\npacket_key = any\nstand_in = " + answers);
  EXPECT_FALSE(WalkGame());
}

struct GameListsTest : testing::Test {
  static void SetUpTestSuite() {
    for (const auto& room : RoomsInGame()) room.Call();
  }
};
struct UnknownToTheOrder : DataCenterModule<UnknownToTheOrder> {};

TEST_F(GameListsTest, WhoTheOrderDoesntNameComesLast) {
  AddModule<UnknownToTheOrder>();
  EXPECT_EQ(GameModules().back().Name, "UnknownToTheOrder");
  std::string order;
  for (const auto& system : GameSystems()) order += std::string(system.Name) + " ";
  EXPECT_TRUE(order.starts_with("BehaviourSingleSystem CameraFirstLateUpdate DebugSys UISys DataCenterSys "))
      << order;
}

TEST_F(GameListsTest, EachQuestionToTheFeaturesHasAnAnswer) {
  const auto& questions = FeatureHook::All();
  ASSERT_FALSE(questions.empty());
  for (size_t i = 0; i < questions.size(); ++i) {
    EXPECT_TRUE(questions[i]->IsAnswered()) << "FeatureQuestion " << i + 1 << " of game/player/features.h";
  }
}
