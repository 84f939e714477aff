/*
 * Tests the package settings, the inviter's values and the platform questions, mostly through
 * static state. The fixture registers a JSON reader, which Init needs before it can parse
 * anything. Tests that need a device or a host register a small local object and take it away
 * again before it goes out of scope.
 */
#include <gtest/gtest.h>

#include "base/error.h"
#include "core/json/vq_json.h"
#include "core/package/base_config_info.h"
#include "core/package/mini_game_lib.h"
#include "core/package/mini_game_share.h"
#include "core/package/qex_platform.h"
#include "core/package/vq_qex_lib.h"

namespace {
struct PackageTest : testing::Test {
  JsonImp m_json;
  std::string m_reason;
  PackageTest() { VqJson::RegistImp(&m_json); }
  bool Read(const std::string& text, const std::string& platform = "") {
    return BaseConfigInfo::Init(platform, text, m_reason);
  }
};

TEST_F(PackageTest, ReadsItsSettings) {
  ASSERT_TRUE(Read(R"({"channel":"store","version":"1.0.5","bugly_debug":2,"isH5":1,"haveAdLib":3,"stage":4})"));
  EXPECT_EQ(BaseConfigInfo::PlatformName, "store");
  EXPECT_TRUE(BaseConfigInfo::showFps);
  EXPECT_FALSE(BaseConfigInfo::BuglyDebug) << "only 1 is yes";
  EXPECT_TRUE(BaseConfigInfo::IsH5);
  EXPECT_EQ(BaseConfigInfo::HaveAdLib, "3");
  EXPECT_EQ(BaseConfigInfo::LocalAreaType, LocalAreaType::CN);
  EXPECT_EQ(BaseConfigInfo::Version(), "1.0.5");
  // Init doesn't touch the version of the assets, so the test sets it; it is then appended after a
  // dot.
  BaseConfigInfo::AbVersion = "1.42";
  EXPECT_EQ(BaseConfigInfo::Version(), "1.0.5.1.42");

  ASSERT_TRUE(Read(R"({"channel":"store","hide_fps":1,"local_area_name":"US"})", "given"));
  EXPECT_EQ(BaseConfigInfo::PlatformName, "given");
  EXPECT_FALSE(BaseConfigInfo::showFps);
  EXPECT_TRUE(BaseConfigInfo::IsOtherLanguageAreaType());
}

TEST_F(PackageTest, ABrokenFileChangesNothing) {
  ASSERT_TRUE(Read(R"({"channel":"store","appId":"a"})"));
  // The first two texts fail to parse. The other two parse, but raise in the trial reading after
  // their channel "x" has been read, so they show that "store" survives a late failure.
  for (const char* text :
       {"", "[", R"({"channel":"x","isH5":"yes"})", R"({"channel":"x","local_area_name":"MARS"})"}) {
    EXPECT_FALSE(Read(text));
    EXPECT_TRUE(m_reason.starts_with("parse config json error")) << m_reason;
    EXPECT_EQ(BaseConfigInfo::PlatformName, "store");
  }
}

TEST_F(PackageTest, AnswersNeutrallyWithoutPlatform) {
  EXPECT_EQ(VqQexLib::GetBattaryLevel(), 100);
  EXPECT_TRUE(VqQexLib::SupportSwitchAccount());
  EXPECT_EQ(VqQexLib::getQexUUID(), "empty");
  EXPECT_FALSE(VqQexLib::NeedShowUserPrivcy());
  EXPECT_EQ(VqPlatform::GetCurPlatformName(), "ERROR");
  Read(R"({"channel":"store","version":"2","verurl":"https://check.example/v","stage":3})");
  // The empty real_channel, the pid 0 and the last 0 are what the library answers when no platform
  // is registered.
  EXPECT_EQ(VqPlatform::GetCheckVersionUrl(true),
            "https://check.example/v?channel=store&real_channel=&ver=2&lua=0&stage=3&repairClient=1&pid=0"
            "&haveHotKroll=0");
}

TEST_F(PackageTest, TheHostTellsWhoInvitedThePlayer) {
  MiniGameHostEvents::OnShowShareResult({{"inviter_uin", "7"}, {"inviter_type", "3"}});
  // This query lacks inviter_uin and its type is no number, so 7 and 3 stay from the first call.
  // QueryDic, however, holds only this second query.
  MiniGameHostEvents::OnShowShareResult({{"inviter_svrid", "2"}, {"inviter_type", "x"}});
  EXPECT_EQ(MiniGameShareInfo::m_inviter_uin, "7");
  EXPECT_EQ(MiniGameShareInfo::m_inviter_svrid, "2");
  EXPECT_EQ(MiniGameShareInfo::m_inviter_type, 3);
  EXPECT_FALSE(MiniGameHostEvents::QueryDic.Contains("inviter_uin"));
}

TEST_F(PackageTest, AFailingDeviceHasNoId) {
  struct Broken : IQexLib {
    std::string GetDeviceID() override { throw GameError("no device"); }
  } broken;
  // The error raised by the device must not reach the caller; it ends as an empty id.
  VqQexLib::RegistImp(&broken);
  EXPECT_EQ(VqQexLib::GetDeviceID(), "");
  VqQexLib::RegistImp(nullptr);
}

TEST_F(PackageTest, ThePlatformIsAskedOnce) {
  struct Phone : IPlatform {
    bool IsAndroidPlatform() override { return true; }
  } phone;
  struct Host : IMiniGameLib {
    bool IsMiniGame() override { return true; }
  } host;
  VqPlatform::RegistImp(&phone);
  // Registering a platform isn't enough: the answer stays false until Init has taken it over.
  EXPECT_FALSE(QexPlatform::IsAndroidPlatform());
  QexPlatform::Init();
  EXPECT_TRUE(QexPlatform::IsAndroidPlatform());
  EXPECT_FALSE(QexPlatform::IsMiniGameScreen());
  MiniGameLib::RegistImp(&host);
  // The host, in contrast, was registered after Init and still counts, without a second Init.
  EXPECT_TRUE(QexPlatform::IsMiniGameScreen());
  // Both objects are local, so their registrations must end before the test does.
  VqPlatform::RegistImp(nullptr);
  MiniGameLib::RegistImp(nullptr);
}
}  // namespace
