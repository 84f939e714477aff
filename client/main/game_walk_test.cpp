/*
 * Runs the walk twice, once so that it succeeds and once against a port where it must fail, and
 * pins the sizes and ends of the lists of systems and modules.
 */
#include "client/main/game_walk.h"

#include <gtest/gtest.h>

#include "client/app/game_app.h"
#include "client/main/game_lists.h"
#include "core/service/vq_event_log_report.h"
#include "core/settings/settings.h"

TEST(GameWalkTest, SucceedsWithTheStandInServer) {
  Settings::Read("packet_key = any key");
  EXPECT_TRUE(WalkGame());
  EXPECT_EQ(VqEventLogReport::GetClientGuid().size(), 36u) << "the game reports its milestones";
}

TEST(GameWalkTest, FailsWhenNobodyServes) {
  Settings::Read(R"(
    packet_key = any key
    game_server = 127.0.0.1
    game_port = 1
  )");
  EXPECT_FALSE(WalkGame());
}

TEST(GameListsTest, TheOrderOfTheGameIsComplete) {
  // Whoever adds or drops a system must change this count.
  EXPECT_EQ(GameSystems().size(), 47u);
  EXPECT_EQ(GameSystems().front().Name, "BehaviourSingleSystem");
  EXPECT_EQ(GameSystems().back().Name, "CobrandDataMgr");
  EXPECT_EQ(GameModules().size(), 125u);
}
