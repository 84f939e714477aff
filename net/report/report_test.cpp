#include <gtest/gtest.h>
#include <unistd.h>

#include <filesystem>

#include "core/json/json_text.h"
#include "core/package/base_config_info.h"
#include "core/package/mini_game_lib.h"
#include "core/package/vq_qex_lib.h"
#include "core/settings/settings.h"
#include "engine/frame/frame.h"
#include "engine/prefs/prefs.h"
#include "engine/web/scripted_web.h"
#include "net/report/crash_report.h"
#include "net/report/event_log_report.h"
#include "net/report/web_gl_log_report.h"

namespace {
struct ReleasedBuild : IQexLib {
  bool IsSDKVersion() override { return true; }
  std::string GetChannelName() override { return "shop"; }
};

struct ReportTest : testing::Test {
  void SetUp() override {
    console::SetPrinting(false);
    VqEventLogReport::RegistImp(&EventLogReport::Instance());
  }
  void UseSettings() {
    VqQexLib::RegistImp(&Build);
    Settings::Read(R"(
      analytics_url = https://analytics.example/sync_data
      analytics_appid = 77
      analytics_web_client = web
      crash_url = https://crash.example/report
    )");
  }
  // The record that the latest request has sent.
  Ref<VqJsonData> Sent() {
    JsonValue value;
    std::string error;
    EXPECT_TRUE(ReadJson(Script.Asked.back()->Call.Form[1].Value, value, error)) << error;
    return std::get<Ref<VqJsonData>>(value);
  }
  std::string Property(const char* name) {
    return Sent()->GetJsonDataByKey("properties")->GetStringDataByKey(name).value_or("(missing)");
  }

  ReleasedBuild Build;
  ScriptedWeb& Script = ScriptedWeb::Install("https://* -> 200 ok");
};
}  // namespace

TEST_F(ReportTest, NothingLeavesTheDeviceWithoutAnAddress) {
  VqQexLib::RegistImp(&Build);
  VqEventLogReport::StartGetServerList(1);
  static CrashReport crash;
  VqBugly::RegistImp(&crash);
  VqBugly::Init("shop", "1.0");
  VqBugly::ReportException("a", "b", "c");
  EXPECT_TRUE(Script.Asked.empty());
}

// The system may end the game at any time.
TEST_F(ReportTest, TheDeviceIsKnownAgainAfterAKill) {
  std::string path = testing::TempDir() + "report_" + std::to_string(getpid()) + ".json";
  Prefs::Open(path);
  UseSettings();
  VqEventLogReport::StartEnterServer(12);
  std::string guid = VqEventLogReport::GetClientGuid();
  Prefs::Open(path);
  EXPECT_EQ(VqEventLogReport::GetClientGuid(), guid);
  int32_t before = Script.Asked.Count();
  VqEventLogReport::StartEnterServer(12);
  Frame::Run(0);
  EXPECT_EQ(Script.Asked.Count(), before) << "a first event is reported once";
  Prefs::Open("");
  std::filesystem::remove(path);
}

TEST_F(ReportTest, StepsAreReportedOnceAndAdvertsAlways) {
  UseSettings();
  VqEventLogReport::UpdatePlayerInfo("5", "Fern", "1");
  for (int32_t i = 0; i < 2; ++i) {
    VqEventLogReport::StartEnterServer(12);
    VqEventLogReport::ReportAdEndInfo({{"AuthUin", "another"}});
    Frame::Run(0);
    Frame::Run(0);
  }
  ASSERT_EQ(Script.Asked.Count(), 3);
  EXPECT_EQ(Script.Asked[0]->Call.Form[0].Value, "77");
  EXPECT_EQ(Sent()->GetStringDataByKey("#event_name"), "Adend");
  EXPECT_EQ(Property("AuthUin"), "another");
  EXPECT_EQ(Property("playerName"), "Fern");
  EXPECT_EQ(Property("Guid"), VqEventLogReport::GetClientGuid());
  EXPECT_EQ(VqEventLogReport::GetClientGuid().size(), 36u);
}

TEST_F(ReportTest, WebErrorsAreSentAtMostEveryTwoMinutes) {
  struct App : IMiniGameLib {
    void RealtimeWarn(Text text) override { Warnings += text + "\n"; }
    std::string Warnings;
  } app;
  MiniGameLib::RegistImp(&app);
  UseSettings();
  WebGlLogReport report;
  VqEventLogReport::SetLastRecvCMDId(2006);
  Frame::Run(10);
  for (int32_t seconds : {0, 30, 100}) {
    Frame::Run(static_cast<float>(seconds));
    console::Write(ConsoleKind::Exception, "broken", "here");
    console::Write(ConsoleKind::Warning, "no error", "");
  }
  Frame::Run(0);
  ASSERT_EQ(Script.Asked.Count(), 2);
  EXPECT_EQ(Property("message"), "broken");
  EXPECT_EQ(Property("stackTrace"), "here. otherInfo:[LastCmdId]:2006.[TopUIInfo]:");
  EXPECT_EQ(app.Warnings, "no error\nno error\nno error\n") << "the host reads these";
  MiniGameLib::RegistImp(nullptr);
}

TEST_F(ReportTest, AnAppThatTheGameRunsInIsNamed) {
  struct App : IMiniGameLib {
    bool IsMiniGame() override { return true; }
    bool IsDyGame() override { return true; }
    std::string GetOpenID() override { return "fern"; }
    std::string GetDeviceModel() override { return "slate"; }
    void RealtimeError(Text text) override { Errors += text + "\n"; }
    std::string Errors;
  } app;
  UseSettings();
  MiniGameLib::RegistImp(&app);
  BaseConfigInfo::QexWebReport_Appid = "app";
  BaseConfigInfo::QexWebReport_GameName = "garden_north";
  EventLogReport::Instance().ReportWebGLEvent("event_fatal_log", "", "broken", "", false);
  Frame::Run(0);
  MiniGameLib::RegistImp(nullptr);
  ASSERT_EQ(Script.Asked.Count(), 1);
  EXPECT_EQ(Script.Asked[0]->Call.Form[0].Value, "app");
  EXPECT_EQ(Property("#account_id"), "fern");
  EXPECT_EQ(Property("DeviceModel"), "slate");
  EXPECT_EQ(Property("RegionName"), "north");
  EXPECT_EQ(app.Errors, "[event_fatal_log][exception]:.[message]:broken.[stackTrace]:\n");
}

TEST_F(ReportTest, TheCrashReporterStartsOnceAndSendsEachErrorOnce) {
  UseSettings();
  static CrashReport crash;
  VqBugly::RegistImp(&crash);
  VqBugly::ReportException("too", "early", "");
  VqBugly::Init("shop", "1.0");
  VqBugly::Init("shop", "1.0");
  VqBugly::AddSceneData("server", "serverName:One");
  for (int32_t i = 0; i < 3; ++i) {
    console::Write(ConsoleKind::Exception, "broken", "here");
    Frame::Run(0);
  }
  ASSERT_EQ(Script.Asked.Count(), 1);
  EXPECT_EQ(Sent()->GetStringDataByKey("message"), "broken");
  EXPECT_EQ(Sent()->GetJsonDataByKey("scene")->GetStringDataByKey("server"), "serverName:One");
  EXPECT_EQ(Sent()->GetJsonDataByKey("device")->GetStringDataByKey("ScreenSolution"), "0x0");
  for (int32_t frame = 0; frame < 200; ++frame) {
    console::Write(ConsoleKind::Exception, Format("broken in frame {0}", frame), "here");
    Frame::Run(0);
  }
  EXPECT_EQ(Script.Asked.Count(), 2) << "the same fault, with another number";
  for (int32_t place = 0; place < 200; ++place) {
    console::Write(ConsoleKind::Exception, "broken in frame 0", Format("place {0}", place));
    Frame::Run(0);
  }
  EXPECT_EQ(Script.Asked.Count(), 100);
}
