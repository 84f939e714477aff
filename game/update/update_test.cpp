// Packages, updates and what may go wrong with them, against a web server of this machine.

#include <filesystem>
#include <functional>

#include "base/console.h"
#include "base/file.h"
#include "base/text.h"
#include "config/tables/test_tables.h"
#include "core/bundle/asset_bundle_file_mgr.h"
#include "core/file/vq_file_util.h"
#include "core/json/vq_json.h"
#include "core/package/base_config_info.h"
#include "core/vfs/zip_writer.h"
#include "engine/frame/clock.h"
#include "engine/frame/frame.h"
#include "engine/platform/recording_platform.h"
#include "engine/web/curl_web.h"
#include "game/update/asset_bundle_prepare.h"
#include "game/update/asset_version_mgr.h"
#include "game/update/startup_ui.h"
#include "game/update/test_update.h"

namespace {
struct Quiet : StartupUI {
  void ShowText(const std::string&) override {}
  void SetProgress(int64_t, int64_t) override {}
  void ShowProgressBar(bool) override {}
  void BeginDownload() override {}
  void ShowDownInfo(int64_t size, int64_t total, int64_t, bool) override {
    MovesOn |= size > 0 && size < total;
    MovesBack |= size < std::exchange(Size, size);
  }
  void EndDownload() override {}
  bool MovesOn = false, MovesBack = false;
  int64_t Size = 0;
};

struct UpdateTest : testing::Test, TestUpdate {
  void SetUp() override {
    console::SetPrinting(false);
    RecordingPlatform::Install().Folder = Folder + "data";
    VqFileUtil::RegistImp(new FileUtilImp);
    VqJson::RegistImp(new JsonImp);
    Web::Use(MakeCurlWeb());
    BaseConfigInfo::AppVer = "1.0";
    Install("first", {{"a.ab", "old a"}, {"b.ab", "old b"}, {"far/c.ab", "old c"}});
  }
  void TearDown() override { Web::Use(nullptr); }

  // Until its end, or until the player ends the game.
  void Run(
      Routine routine, const std::function<bool()>& isEnded = [] { return false; }) {
    Handle<Task> task = StartRoutine(nullptr, "test", std::move(routine));
    for (int32_t i = 0; i < 20000 && task && !isEnded(); ++i) {
      Server.Update();
      Frame::Run(0.001f);
    }
    if (isEnded()) StopRoutine(task);
    ASSERT_FALSE(task);
  }
  // As a start of the game does it.
  std::string Prepare() {
    AssetBundlePrepare& prepare = AssetBundlePrepare::Instance();
    prepare.CheckNeedPrepare();
    Run(prepare.StartPrepareAb(Screen));
    return prepare.error();
  }
  std::string Update(
      int32_t atOnce = 3, const std::function<bool()>& isEnded = [] { return false; }) {
    EXPECT_EQ(Prepare(), "");
    EXPECT_TRUE(Version.ReadBaseInfo() && Version.LoadLocalAllAssetMd5());
    Run(Version.DownloadLatestIndex(Server.Address("/v2")));
    Version.BeginUpdateIndex();
    if (!Version.haveErr()) Run(Version.BeginUpdateAssetMax(Server.Address("/v2"), Screen, atOnce), isEnded);
    std::string error = Version.haveErr() ? "failed: " + Version.error() : "";
    EXPECT_TRUE(Version.ReadBaseInfo());
    return error;
  }
  size_t Asked(const std::string& target) {
    auto& requests = Server.Requests();
    return std::count_if(requests.begin(), requests.end(), [&](auto& each) { return each.Target == target; });
  }

  AssetVersionMgr& Version = AssetVersionMgr::Instance();
  Quiet Screen;
};

TEST_F(UpdateTest, ANewPackageReplacesWhatUpdatesBrought) {
  EXPECT_EQ(Prepare(), "");
  EXPECT_NE(Installed("files.bytes"), "");
  ReplaceFile(ReleaseUtil::GetExternAbDir() + "a.ab", "updated");
  EXPECT_EQ(Prepare(), "");
  EXPECT_EQ(Installed("a.ab"), "updated");
  Install("second", {{"a.ab", "newer"}});
  EXPECT_EQ(Prepare(), "");
  EXPECT_EQ(Installed("a.ab"), "");

  // Without its mark a broken preparation begins again.
  Install("third", {});
  std::filesystem::remove(Folder + "package/files.bytes");
  EXPECT_EQ(Prepare(), "read index file failed:" + ReleaseUtil::GetExternAbDir() + "files.bytes");
  EXPECT_EQ(Installed("asset_time.bytes"), "");
}

TEST_F(UpdateTest, WhoseFolderTakesNoFilesReadsWhy) {
  ASSERT_TRUE(ReplaceFile(Folder + "data", "a file in place of the folder"));
  const std::string error = Prepare();
  EXPECT_NE(error.find("root.bytes: Not a directory"), std::string::npos) << error;
}

TEST_F(UpdateTest, AnInstalledPackageFileIsReadAsWell) {
  List<PackedFile> files;
  for (const char* name : {"root.bytes", "files.bytes", "cab_list.bytes", "asset_time.bytes"}) {
    files.push_back({std::string("assets/ab/") + name, OpenedFile(Folder + "package/" + name).ReadAll()});
  }
  Put("base.apk", WriteZip(files));
  ReleaseUtil::PackageDir = Folder + "base.apk";
  EXPECT_EQ(Prepare(), "");
  EXPECT_TRUE(Version.ReadBaseInfo());
  EXPECT_EQ(Version.assetVersion(), "1.0.1");
}

TEST_F(UpdateTest, ThePackageKnowsItsOwnLibrary) {
  Put("package/kroll_md5.bytes", "first");
  EXPECT_EQ(Prepare(), "");
  AssetBundlePrepare& prepare = AssetBundlePrepare::Instance();
  EXPECT_FALSE(prepare.CheckNeedUpdateKrollSo("first"));
  prepare.SaveKrollFile("kroll_md5.bytes", "second");
  EXPECT_TRUE(prepare.CheckNeedUpdateKrollSo("first"));
}

TEST_F(UpdateTest, OnlyWhatChangedIsFetched) {
  Offer({{"a.ab", "old a"}, {"b.ab", "new b"}, {"far/c.ab", "new c"}, {"d.ab", "new d"}});
  EXPECT_EQ(Update(), "");
  EXPECT_EQ(Version.assetVersion(), "1.0.2");
  EXPECT_EQ(Installed("b.ab") + Installed("far/c.ab") + Installed("d.ab"), "new bnew cnew d");
  EXPECT_EQ(Asked("/v2/a.ab"), 0u);
  EXPECT_FALSE(Version.scriptUpdated());

  // The same version again changes nothing.
  EXPECT_EQ(Update(), "");
  EXPECT_EQ(Asked("/v2/files.bytes"), 1u);
  EXPECT_EQ(Asked("/v2/b.ab"), 1u);
}

TEST_F(UpdateTest, WhatWasDamagedIsFetchedAgain) {
  Offer({{"a.ab", "new a"}, {"b.ab", "new b"}});
  EXPECT_EQ(Update(), "");
  AssetBundleUtil::SetExternAssetBundleDir(ReleaseUtil::GetExternAbDir());
  ASSERT_TRUE(AssetBundleFileMgr::Instance().PutAside("b.ab"));
  EXPECT_TRUE(Version.ReadBaseInfo());
  EXPECT_EQ(Version.assetVersion(), "1.0.1") << "so the server offers the update again";
  EXPECT_EQ(Update(), "");
  EXPECT_EQ(Installed("b.ab"), "new b");
  EXPECT_EQ(Asked("/v2/b.ab"), 2u);
  EXPECT_EQ(Asked("/v2/a.ab"), 1u);
  EXPECT_EQ(Version.assetVersion(), "1.0.2");
  EXPECT_FALSE(std::filesystem::exists(ReleaseUtil::GetExternAbDir() + "b.ab.damaged"));
}

// An update is broken off while it is copied, and the next one takes its changes back.
TEST_F(UpdateTest, WhatABrokenOffUpdateHasCopiedIsFetchedAgain) {
  auto installed = [] { return Installed("a.ab") + Installed("b.ab") + Installed("far/c.ab"); };
  const Files second = {{"a.ab", "a2"}, {"b.ab", "b2"}, {"far/c.ab", "c2"}};
  Offer(second);
  EXPECT_EQ(Update(), "");
  Offer({{"a.ab", "a3"}, {"b.ab", "b3"}, {"far/c.ab", "c3"}});
  Update(3, [&] { return installed().find('3') != std::string::npos; });
  EXPECT_EQ(Version.assetVersion(), "1.0.1") << "so the server offers the update again";
  EXPECT_EQ(installed(), "") << "without an update the package is whole";
  Offer(second);
  EXPECT_EQ(Update(), "");
  EXPECT_EQ(installed(), "a2b2c2");
}

TEST_F(UpdateTest, EmptyFilesAndNamesOfAllLettersAreInstalled) {
  Offer({{"never_expire.bytes", ""}, {"图片/花园.ab", "flowers"}});
  EXPECT_EQ(Update(), "");
  EXPECT_TRUE(std::filesystem::exists(ReleaseUtil::GetExternAbDir() + "never_expire.bytes"));
  EXPECT_EQ(Installed("图片/花园.ab"), "flowers");
}

TEST_F(UpdateTest, ThePlayerSeesALongFileArrive) {
  std::string flowers;
  for (uint32_t i = 0, random = 1; i < 2000000; ++i)
    flowers += static_cast<char>((random = random * 69069 + 1) >> 24);
  Offer({{"a.ab", flowers}});
  EXPECT_EQ(Update(), "");
  EXPECT_TRUE(Screen.MovesOn);
}

// Some servers list how long the archive is.
TEST_F(UpdateTest, TheListedSizeIsNoLimit) {
  const std::string flowers(5000, 'x');
  Offer({{"a.ab", flowers}});
  std::string list = Replace(Index({{"a.ab", flowers}}), "\"size\":5000", "\"size\":130");
  Server.PutFile("/v2/files.bytes", list);
  Server.PutFile("/v2/root.bytes", Index({{"files.bytes", list}}, R"("ver":"2",)"));
  EXPECT_EQ(Update(), "");
  EXPECT_EQ(Installed("a.ab"), flowers);
}

TEST_F(UpdateTest, ADownloadThatBreaksOffIsTriedAgain) {
  const std::string downloads = ReleaseUtil::GetDownTempDir();
  ASSERT_TRUE(ReplaceFile(downloads + "older.ab", "of another version"));
  Offer({{"b.ab", "new b"}, {"far/c.ab", "new c"}, {"far/d.ab", "new d"}});
  Server.PutFile("/v2/far/d.ab", ArchiveOf("far/d.ab", "new d"), 20);
  EXPECT_NE(Update(), "");
  EXPECT_EQ(Asked("/v2/far/d.ab"), 4u);
  EXPECT_EQ(Version.assetVersion(), "1.0.1");
  EXPECT_EQ(Installed("b.ab") + Installed("far/c.ab"), "");
  EXPECT_FALSE(std::filesystem::exists(downloads + "older.ab")) << "it takes the room of this one";

  // The next start fetches only what is missing or damaged.
  ASSERT_TRUE(ReplaceFile(downloads + "far/c.ab", "new"));
  Server.PutFile("/v2/far/d.ab", ArchiveOf("far/d.ab", "new d"));
  EXPECT_EQ(Update(), "");
  EXPECT_EQ(Asked("/v2/b.ab"), 1u);
  EXPECT_EQ(Asked("/v2/far/c.ab"), 2u);
  EXPECT_EQ(Installed("b.ab") + Installed("far/c.ab") + Installed("far/d.ab"), "new bnew cnew d");
  EXPECT_FALSE(std::filesystem::exists(downloads + "b.ab")) << "it takes room twice";
}

TEST_F(UpdateTest, AFileGoesOnWhereTheLineBroke) {
  const std::string flowers(5000, 'x');
  const std::string whole = ArchiveOf("b.ab", flowers);
  const int32_t part = static_cast<int32_t>(whole.size()) / 6 + 1;
  Server.GivesRests = true;
  Offer({{"b.ab", flowers}});
  Server.PutFile("/v2/b.ab", whole, part);
  EXPECT_EQ(Update(), "");
  EXPECT_EQ(Installed("b.ab"), flowers);
  EXPECT_EQ(Asked("/v2/b.ab"), 6u);
  EXPECT_FALSE(Screen.MovesBack);
}

TEST_F(UpdateTest, ARestOfAnotherFileIsNoneOfThisOne) {
  const std::string whole = ArchiveOf("b.ab", "new b");
  Server.GivesRests = true;
  Offer({{"b.ab", "new b"}});
  Server.PutFile("/v2/b.ab", std::string(whole.size(), 'x'), 20);
  const auto change = [&] {
    if (Asked("/v2/b.ab") == 1) Server.PutFile("/v2/b.ab", whole);
    return false;
  };
  EXPECT_NE(Update(3, change), "");
  EXPECT_EQ(Installed("b.ab"), "");
  EXPECT_EQ(Update(), "");
  EXPECT_EQ(Installed("b.ab"), "new b");
}

TEST_F(UpdateTest, AServerThatIsFullForAMomentIsAskedAgainLater) {
  const std::string whole = ArchiveOf("b.ab", "new b");
  Offer({{"b.ab", "new b"}});
  Server.PutFile("/v2/b.ab", whole, 20);
  const double since = Clock::UnscaledTime();
  const auto recover = [&] {
    if (Clock::UnscaledTime() > since + 2) Server.PutFile("/v2/b.ab", whole);
    return false;
  };
  EXPECT_EQ(Update(3, recover), "");
  EXPECT_EQ(Installed("b.ab"), "new b");
}

// The texts may be damaged, too.
TEST_F(UpdateTest, WhatFailsWithoutAWordHasFailed) {
  TestTables none;
  const Files files = {{"a.ab", "new a"}, {"b.ab", "new b"}};
  for (int32_t atOnce : {1, 3}) {
    for (const char* missing : {"/v2/root.bytes", "/v2/files.bytes", "/v2/b.ab"}) {
      Offer(files);
      Server.PutFile(missing, std::string(100, 'x'), 50);
      EXPECT_NE(Update(atOnce), "") << missing;
      EXPECT_EQ(Version.assetVersion(), "1.0.1") << missing;
      EXPECT_EQ(Installed("a.ab"), "") << missing;
    }
  }
  Offer(files);
  EXPECT_EQ(Update(), "");
  EXPECT_EQ(Installed("a.ab") + Installed("b.ab"), "new anew b");
}

TEST_F(UpdateTest, ABrokenIndexChangesNothing) {
  std::string good = Index({{"a.ab", "new a"}});
  for (const char* root :
       {"", "{}", "[]", R"({"list":[]})", R"({"ver":"2"})", R"({"ver":"2","list":[{"path":"a)"}) {
    Offer({{"a.ab", "new a"}});
    Server.PutFile("/v2/root.bytes", root);
    EXPECT_NE(Update(), "") << root;
    EXPECT_EQ(Version.assetVersion(), "1.0.1") << root;
  }
  for (const std::string& list : {std::string(), good.substr(0, 20), Replace(good, "\"crc\":", "\"crc\":1")}) {
    Offer({{"a.ab", "new a"}});
    Server.PutFile("/v2/files.bytes", list);
    EXPECT_NE(Update(), "") << list;
    EXPECT_EQ(Installed("a.ab"), "") << list;
  }
}

// Wherever a byte is damaged or the line breaks off, the player is told, or has the new files all the same.
TEST_F(UpdateTest, NoDamageIsTakenForAnUpdate) {
  const Files files = {{"a.ab", "new a"}};
  const std::string list = Index(files);
  const Files served = {{"/v2/root.bytes", Index({{"files.bytes", list}}, R"("ver":"2",)")},
                        {"/v2/files.bytes", list},
                        {"/v2/a.ab", ArchiveOf("a.ab", "new a")}};
  for (const auto& [path, bytes] : served) {
    for (size_t at = 0; at < bytes.size(); at += 61) {
      for (bool isCut : {false, true}) {
        const std::string what = Format("{0} {1} at {2}", path, isCut ? "cut" : "damaged", at);
        Install(what, {{"a.ab", "old a"}});
        Offer(files);
        std::string damaged = bytes;
        if (!isCut) damaged[at] = static_cast<char>(damaged[at] ^ 0x11);
        Server.PutFile(path, damaged, isCut ? static_cast<int32_t>(at) : -1);
        const std::string error = Update(1);
        EXPECT_EQ(Installed("a.ab"), error.empty() ? "new a" : "") << what << ": " << error;
      }
    }
  }
}

TEST_F(UpdateTest, HostileFilesAreRefused) {
  struct {
    std::string What;
    Files Listed;
    std::string Served;
  } cases[] = {
      {"leaves its folder", {{"../../evil", "x"}}, ArchiveOf("../../evil", "x")},
      {"another content", {{"a.ab", "good"}}, ArchiveOf("a.ab", "evil")},
      {"longer than listed", {{"a.ab", "good"}}, ArchiveOf("a.ab", std::string(5000, 'x'))},
      {"another file only", {{"a.ab", "good"}}, ArchiveOf("root.bytes", "good")},
      {"no archive", {{"a.ab", "good"}}, "good"},
  };
  for (auto& each : cases) {
    Offer(each.Listed);
    Server.PutFile("/v2/" + each.Listed.begin()->first, each.Served);
    Server.PutFile("/v2/..%2F..%2Fevil", each.Served);
    Server.PutFile("/v2/../../evil", each.Served);
    EXPECT_NE(Update(), "") << each.What;
    EXPECT_EQ(Installed("a.ab"), "") << each.What;
    EXPECT_EQ(Version.assetVersion(), "1.0.1") << each.What;
  }
  EXPECT_FALSE(std::filesystem::exists(Folder + "evil"));
  EXPECT_FALSE(std::filesystem::exists(Folder + "data/evil"));
}

TEST_F(UpdateTest, ProgramCodeIsOnlyStored) {
  Offer({{"Game.dll.bytes", "code"}});
  EXPECT_EQ(Update(1), "");
  EXPECT_EQ(Installed("Game.dll.bytes"), "code");
  EXPECT_TRUE(Version.scriptUpdated());
}
}  // namespace
