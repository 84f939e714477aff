// Checks what the start-up shows for each answer of the update server, and what the player's taps do.
#include "base/file.h"
#include "base/folder_turn.h"
#include "client/startup/game_launcher.h"
#include "client/startup/zadoz_startup.h"
#include "core/bundle/asset_bundle_file_mgr.h"
#include "core/file/vq_file_util.h"
#include "core/json/vq_json.h"
#include "core/package/base_config_info.h"
#include "core/package/vq_qex_lib.h"
#include "core/resources/resources_imp.h"
#include "core/service/vq_platform.h"
#include "core/settings/game_core_config.h"
#include "engine/frame/frame.h"
#include "engine/platform/recording_platform.h"
#include "engine/prefs/prefs.h"
#include "engine/scene/scene.h"
#include "engine/ui/test_stage.h"
#include "engine/ui/text.h"
#include "engine/web/curl_web.h"
#include "engine/web/scripted_web.h"
#include "game/update/asset_version_mgr.h"
#include "game/update/test_update.h"
#include "game/update/zadoz_start_param_data.h"
#include "ui/look/screen_parts.h"

namespace {
struct StartupTest : testing::Test, IPlatform, IQexLib {
  void SetUp() override {
    console::SetPrinting(false);
    std::filesystem::remove_all(Folder);
    GameCoreConfig::UseAssetBundle = false;
    Screen::SetSize({750, 1334});
    Stage::Open();
    RegisterScreenParts();
    InGame_startup();
    Layouts::AddFolder("client/startup");
    VqResources::RegistImp(new ResourcesImp);
    VqFileUtil::RegistImp(new FileUtilImp);
    VqJson::RegistImp(new JsonImp);
    VqPlatform::RegistImp(this);
    VqQexLib::RegistImp(this);
    Device.Folder = Folder + "data";
    Device.Heard.clear();
    ReleaseUtil::PackageDir = Folder + "package";
    Put("root.bytes", R"({"ver":"7","list":[{"path":"files.bytes","md5":"old","size":1,"crc":0}]})");
    Put("files.bytes", R"({"list":[]})");
    Put("asset_time.bytes", "mark");
  }
  void TearDown() override {
    ZAdozStartup::DestroyStartupGo();
    ZAdozStartParamData::fromGrayUpdate = false;
    VqPlatform::RegistImp(nullptr);
    VqQexLib::RegistImp(nullptr);
    Web::Use(nullptr);
  }
  void Quit() override { Device.Heard += "quit; "; }
  void RestartApp() override { Device.Heard += "restart; "; }
  void Put(const std::string& name, const std::string& bytes) {
    ASSERT_TRUE(ReplaceFile(Folder + "package/" + name, bytes));
  }

  void Start(const std::string& answers) {
    ScriptedWeb::Install(answers);
    ZAdozStartup::DestroyStartupGo();
    VqResources::LoadScene("SceneRelease", false);
    Run();
  }
  static void Run() {
    for (int32_t i = 0; i < 20; ++i) Frame::Run(0.02f);
  }
  static std::string TextAt(const std::string& path) {
    Node* node = Scene::Find("ZAdozStartRoot/Canvas/" + path);
    return node && node->Active() ? node->Get<::Text>()->GetText() : "";
  }
  // The question that is shown, or else the line above the bar.
  static std::string Seen() {
    std::string question = TextAt("ConfirmUI/Words/Content") + TextAt("ConfirmUIIos/Words/Content");
    return question.empty() ? TextAt("LoadingPannel/Title") : question;
  }
  static void Tap(const std::string& path) {
    Pointer::Tap("ZAdozStartRoot/Canvas/" + path);
    Run();
  }

  // Each test has a folder of its own, because they run at the same time.
  const std::string Folder =
      testing::TempDir() + "startup_test/" + testing::UnitTest::GetInstance()->current_test_info()->name() + "/";
  RecordingPlatform& Device = RecordingPlatform::Install();
};

const std::string kCheck = "https://update.example/check -> ";

TEST_F(StartupTest, EachAnswerLeadsSomewhere) {
  std::pair<const char*, const char*> cases[] = {
      {"500", "检查版本失败"},
      {"200 {}", "检查版本失败"},
      {"200 <html>", "检查版本失败"},
      {R"(200 {"update":3,"err":"Back at noon"})", "Back at noon"},
      {R"(200 {"update":3})", "无法处理的更新类型"},
      {R"(200 {"update":4})", "UPDATE_REPAIR_CLIENT"},
      {R"(200 {"update":2,"err":"Please update","prog_url":"https://get.example"})", "Please update"},
      {R"(200 {"update":1,"asseturl":"https://files.example"})", "读取更新内容失败"},
      {R"(200 {"update":"1"})", "进入游戏失败"},  // a text counts as 0; this package has no bundles
  };
  for (const auto& [answer, seen] : cases) {
    Start(kCheck + answer);
    EXPECT_NE(Seen().find(seen), std::string::npos) << answer << " shows " << Seen();
    EXPECT_NE(TextAt("Version").find("1.0.7"), std::string::npos);
    EXPECT_EQ(ZAdozStartup::HasFailed(), Seen() != "Please update") << answer;
  }
}

TEST_F(StartupTest, ThePlayerTriesAgain) {
  Start(kCheck + "500\n" + kCheck + R"(200 {"update":3,"err":"Back at noon"})");
  EXPECT_THROW(Tap("ConfirmUI/GoButton/ButtonCancel"), GameError);
  Tap("ConfirmUI/GoButton/ButtonConfirm");
  EXPECT_EQ(Seen(), "Back at noon");
}

TEST_F(StartupTest, WhoWaitsForTheEndOfMaintenanceGetsIn) {
  Start(kCheck + R"(200 {"update":3,"err":"Back at noon"})" + "\n" + kCheck + "200 {\"update\":0}");
  EXPECT_EQ(Seen(), "Back at noon");
  constexpr float kMinute = 61;
  Frame::Run(kMinute);
  Run();
  EXPECT_NE(Seen().find("进入游戏"), std::string::npos) << Seen();
}

TEST_F(StartupTest, ANewProgramIsFetchedByTheBrowser) {
  std::string program = R"(200 {"update":2,"err":"Please update","prog_url":"https://get.example/app")";
  Start(kCheck + program + "}");
  Tap("ConfirmUI/GoButton/ButtonConfirm");
  EXPECT_NE(Device.Heard.find("open https://get.example/app; "), std::string::npos);
  EXPECT_EQ(Seen(), "Please update") << "he may come back without it";
  Tap("ConfirmUI/GoButton/ButtonCancel");
  EXPECT_NE(Device.Heard.find("quit; "), std::string::npos);

  Device.Heard.clear();
  Start(kCheck + program + R"(,"prog_help":"https://help.example"})");
  Tap("ConfirmUIIos/GoButton/ButtonCancel");
  EXPECT_NE(Device.Heard.find("open https://help.example; "), std::string::npos);
  EXPECT_EQ(Seen(), "Please update");  // the question stays
}

TEST_F(StartupTest, MobileDataIsAskedFor) {
  std::string update = kCheck + R"(200 {"update":1,"asseturl":"https://files.example"})" +
                       "\nhttps://files.example/root.bytes -> 200 " +
                       R"({"ver":"8","list":[{"path":"files.bytes","md5":"new","size":1,"crc":0}]})" +
                       "\nhttps://files.example/files.bytes -> 200 " +
                       R"({"list":[{"path":"a.ab","md5":"a","size":1572864,"crc":0}]})";
  Device.Net = NetworkKind::Mobile;
  Start(update);
  EXPECT_NE(Seen().find("1.500M"), std::string::npos) << Seen();
  Device.Net = NetworkKind::Local;
  Start(update);
  EXPECT_NE(Seen().find("更新失败"), std::string::npos) << Seen();  // there is no such file
  Tap("ConfirmUI/GoButton/ButtonCancel");
  EXPECT_NE(Device.Heard.find("quit; "), std::string::npos);
}

TEST_F(StartupTest, ProgramsOfOnePlayerUpdateOneAfterTheOther) {
  FolderTurn other;
  ASSERT_TRUE(other.Begin(ReleaseUtil::GetDownTempDir()));
  Start(kCheck + R"(200 {"update":3,"err":"Back at noon"})");
  EXPECT_NE(Seen().find("请稍候"), std::string::npos) << Seen();
  other.End();
  Run();
  EXPECT_EQ(Seen(), "Back at noon");
  EXPECT_TRUE(other.Begin(ReleaseUtil::GetDownTempDir())) << "nobody waits for who only reads";
}

// With a server on this machine: the first download breaks off, the second one installs the update.
TEST_F(StartupTest, AnUpdateIsInstalledAfterAnotherTry) {
  TestUpdate update;
  update.Install("first", {{"a.ab", "old a"}});
  update.Offer({{"a.ab", "new a"}, {"far/b.ab", "new b"}});
  std::string address = update.Server.Address("/v2");
  update.Server.PutFile("/check", Format(R"({{"update":1,"version":"2","asseturl":"{0}"}})", address));
  update.Server.PutFile("/v2/far/b.ab", ArchiveOf("far/b.ab", "new b"), 9);
  ASSERT_TRUE(AssetVersionMgr::Instance().Init());
  BaseConfigInfo::VerCheckUrl = update.Server.Address("/check");
  Web::Use(MakeCurlWeb());
  VqResources::LoadScene("SceneRelease", false);
  auto until = [&](const char* seen) {
    for (int32_t i = 0; i < 20000 && Seen().find(seen) == std::string::npos; ++i) {
      update.Server.Update();
      Frame::Run(0.001f);
    }
    return Seen();
  };
  EXPECT_NE(until("更新失败").find("far/b.ab"), std::string::npos) << Seen();
  EXPECT_EQ(update.Installed("a.ab"), "");
  update.Server.PutFile("/v2/far/b.ab", ArchiveOf("far/b.ab", "new b"));
  Pointer::Tap("ZAdozStartRoot/Canvas/ConfirmUI/GoButton/ButtonConfirm");
  until("进入游戏失败");  // which is right, for this package has no bundles
  EXPECT_EQ(update.Installed("a.ab") + update.Installed("far/b.ab"), "new anew b");
  EXPECT_NE(TextAt("Version").find(".2"), std::string::npos) << TextAt("Version");
}

TEST_F(StartupTest, WhatIsLeftOfAnUpdateThatWasTakenBackGoes) {
  Start(kCheck + R"(200 {"update":3,"err":"Back at noon"})");
  const std::string folder = ReleaseUtil::GetExternAbDir();
  ASSERT_TRUE(ReplaceFile(folder + "a.ab", "updated"));
  ASSERT_TRUE(AssetBundleFileMgr::NoteDamaged(folder, {"b.ab"}));
  Start(kCheck + R"(200 {"update":0})");
  EXPECT_FALSE(std::filesystem::exists(folder + "a.ab"));
  EXPECT_NE(Seen().find("进入游戏失败"), std::string::npos) << Seen();  // this package has no bundles
}

TEST_F(StartupTest, AnUpdateThatLeadsToNoGameIsGivenUp) {
  Start(kCheck + R"(200 {"update":3,"err":"Back at noon"})");
  const std::string updated = ReleaseUtil::GetExternAbDir() + "a.ab";
  ASSERT_TRUE(ReplaceFile(updated, "updated"));
  // It stays until the server has taken it back: the next one changes only a part of it.
  for (const auto& [answer, isThere] :
       {std::pair(R"(200 {"update":0})", true), {"500", true}, {R"(200 {"update":0})", false}}) {
    GameCoreConfig::UseAssetBundle = false;  // as in a new process
    Start(kCheck + answer);
    EXPECT_NE(Seen().find("失败"), std::string::npos) << Seen();  // this package has no bundles
    EXPECT_EQ(std::filesystem::exists(updated), isThere);
  }
}

TEST_F(StartupTest, AVersionForSomePlayersEndsWithARestart) {
  ScriptedWeb::Install("");
  Start(kCheck + R"(200 {"update":3})");
  ZAdozStartParamData::fromGrayUpdate = true;
  ZAdozStartParamData::grayVerInfo = MakeRef<AssetVerInfo>();
  ZAdozStartParamData::grayVerInfo->m_updateType = AssetUpdateType::UPDATE_ASSET;
  ZAdozStartParamData::grayVerInfo->m_assetUrl = "https://gray.example";
  Start(
      "https://gray.example/root.bytes -> 200 "
      R"({"ver":"9","list":[{"path":"files.bytes","md5":"old","size":1,"crc":0}]})");
  Tap("ConfirmUI/GoButton/ButtonConfirm");
  EXPECT_NE(Device.Heard.find("restart; "), std::string::npos) << Seen();
}

TEST_F(StartupTest, ANewProgramForSomePlayersIsAskedForAgain) {
  auto version = MakeRef<AssetVerInfo>();
  version->m_updateType = AssetUpdateType::UPDATE_PROGRAME;
  version->m_progUrl = "https://get.example/gray";
  ZAdozStartParamData::fromGrayUpdate = true;
  ZAdozStartParamData::grayVerInfo = version;
  Start("");
  for (int32_t times = 1; times <= 2; ++times) {
    EXPECT_NE(Seen().find("新版本"), std::string::npos) << Seen();
    Tap("ConfirmUI/GoButton/ButtonConfirm");
  }
  const std::string opened = "open https://get.example/gray; ";
  EXPECT_NE(Device.Heard.find(opened + opened + opened), std::string::npos) << Device.Heard;
}

TEST_F(StartupTest, ThePlayerIsToldThatNothingWillBeKept) {
  std::filesystem::create_directories(Folder + "prefs.json");
  Prefs::Open(Folder + "prefs.json");
  Start(kCheck + R"(200 {"update":3,"err":"Back at noon"})");
  EXPECT_NE(Seen().find("不会保存"), std::string::npos) << Seen();
  Tap("ConfirmUI/GoButton/ButtonConfirm");
  EXPECT_EQ(Seen(), "Back at noon");
  Prefs::Open("");
}

TEST_F(StartupTest, LongMessagesOfTheServerHaveRoom) {
  std::string words;
  for (int32_t i = 1; i <= 15; ++i) words += Format("{0}. 停机维护期间无法登录，感谢您的支持！", i);
  const std::pair<const char*, const char*> cases[] = {
      {R"({"update":3)", "LoadingPannel/Title"},
      {R"({"update":2)", "ConfirmUI/Words/Content"},
      {R"({"update":2,"prog_help":"x")", "ConfirmUIIos/Words/Content"}};
  for (const auto& [answer, place] : cases) {
    Start(kCheck + "200 " + answer + R"(,"err":")" + words + "\"}");
    EXPECT_EQ(TextAt(place), words);
    ::Text& text = *Scene::Find(std::string("ZAdozStartRoot/Canvas/") + place)->Get<::Text>();
    const Vec2 room = text.GetNode()->Size();
    EXPECT_EQ(text.ShapeFor(room).FontSize, text.Size) << place;  // it shrinks before it is cut
    EXPECT_LE(text.ShapeFor(room).Size.y, room.y + 0.1f) << place;
  }
}

TEST_F(StartupTest, ADamagedLayoutIsNamed) {
  std::string said;
  auto hear = Delegate<void(ConsoleKind, const std::string&, const std::string&)>::Fn(
      this, [&said](ConsoleKind, const std::string& text, const std::string&) { said += text; });
  Node* root = new Node("ZAdozStartRoot");
  root->EnterScene();
  console::OnMessage.Add(hear);
  ZAdozStartup::RunByHybrid(*root);
  Run();
  console::OnMessage.Remove(hear);
  EXPECT_NE(said.find("Startup/ZAdozStartRoot"), std::string::npos) << said;
}

TEST_F(StartupTest, SizesAreReadable) {
  EXPECT_EQ(ZAdozStartup::GetDataSize(1572864), "1.500M");
  std::pair<int64_t, const char*> speeds[] = {
      {0, "0B"}, {1024, "1024B"}, {1025, "1.00KB"}, {1048576, "1024.00KB"}, {1572864, "1.50M"}};
  for (const auto& [speed, text] : speeds) EXPECT_EQ(ZAdozStartup::GetDownDataSize(speed), text);
}
}  // namespace
