/*
 * Checks which addresses get through, how the plain Platform answers, and what DesktopPlatform
 * tells of the device and its folders. The first two tests put a platform in use and go through
 * Platform::Get; the others ask DesktopPlatform directly.
 */
#include <gtest/gtest.h>
#include <pwd.h>
#include <unistd.h>

#include <cstdlib>

#include "engine/platform/desktop_platform.h"
#include "engine/platform/recording_platform.h"

namespace {
TEST(PlatformTest, OpensOnlyWebAddresses) {
  RecordingPlatform& platform = RecordingPlatform::Install();
  const char* refused[] = {"",
                           "--version",
                           "file:///etc/passwd",
                           "javascript:alert(1)",
                           " https://a.example",
                           "https://a.example/\nhttps://b.example",
                           "httpx://a.example"};
  for (const char* address : refused) EXPECT_FALSE(Platform::Get().OpenAddress(address)) << address;
  EXPECT_TRUE(Platform::Get().OpenAddress("HTTPS://a.example/?b=1&c=$(id)"));
  EXPECT_TRUE(Platform::Get().OpenAddress("http://a.example"));
  // Two entries alone show that no refused address reached ShowAddress, and that accepted ones
  // arrive unchanged, capitals and "$(id)" included.
  EXPECT_EQ(platform.Heard, "open HTTPS://a.example/?b=1&c=$(id); open http://a.example; ");
}

TEST(PlatformTest, AnswersNeutrallyWhenNothingIsKnown) {
  Platform::Use(nullptr);
  EXPECT_FALSE(Platform::Get().OpenAddress("https://a.example"));
  EXPECT_FALSE(Platform::Get().SetClipboard("text"));
}

TEST(PlatformTest, TheDesktopKnowsItself) {
  DesktopPlatform desktop;
  DeviceFacts facts = desktop.Device();
  // A second object works the id out again, so it must not depend on the object or the moment.
  EXPECT_EQ(facts.Id, DesktopPlatform().Device().Id);
  EXPECT_EQ(facts.Id.size(), 16u);
  EXPECT_GT(facts.MemoryMegabytes, 0);
  EXPECT_FALSE(facts.System.empty());
}

TEST(PlatformTest, WhatIsThePlayersLiesInHisHome) {
  const passwd* user = getpwuid(getuid());  // none in a container that runs as any number
  // Neither value begins with '/', so OwnFolder passes over both and builds on the home folder.
  for (const char* unusable : {"", "not/absolute"}) {
    setenv("XDG_DATA_HOME", unusable, 1);
    setenv("XDG_CONFIG_HOME", unusable, 1);
    for (const char* home : {"", "/home/somebody"}) {
      setenv("HOME", home, 1);
      // An empty HOME counts as a missing one: then the user's entry decides, and without an entry
      // the current folder.
      const std::string his = *home ? home : user ? user->pw_dir : ".";
      EXPECT_EQ(DesktopPlatform::PlayersFolder(), his + "/.local/share/merge-defence");
      EXPECT_EQ(DesktopPlatform::SettingsFolder(), his + "/.config/merge-defence");
    }
  }
  setenv("XDG_DATA_HOME", "/elsewhere", 1);
  EXPECT_EQ(DesktopPlatform::PlayersFolder(), "/elsewhere/merge-defence");
}
}  // namespace
