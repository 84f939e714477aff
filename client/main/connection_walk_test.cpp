#include "client/main/connection_walk.h"

#include <gtest/gtest.h>

#include "core/settings/settings.h"

TEST(ConnectionWalkTest, SucceedsWithTheStandInServer) {
  Settings::Read("packet_key = any key");
  EXPECT_TRUE(WalkConnection());
}

TEST(ConnectionWalkTest, FailsWhenNobodyServes) {
  Settings::Read(R"(
    packet_key = any key
    game_server = 127.0.0.1
    game_port = 1
  )");
  EXPECT_FALSE(WalkConnection());
}
