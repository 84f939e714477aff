#include "program/window_samples.h"

static bool ShowPage(SamplePlayer& player, int32_t tab) {
  return player.Open("FriendUI") &&
         player.Tap("FriendUI/Panel/m_tfTabNode/m_itemTab[" + std::to_string(tab) + "]");
}

static const WindowSample kFriends("FriendUI/friends", [](SamplePlayer& player) { return ShowPage(player, 0); });
static const WindowSample kApplications("FriendUI/apply",
                                        [](SamplePlayer& player) { return ShowPage(player, 1); });
static const WindowSample kNewFriends("FriendUI/add", [](SamplePlayer& player) { return ShowPage(player, 2); });
static const WindowSample kBlocked("FriendUI/black", [](SamplePlayer& player) { return ShowPage(player, 3); });
