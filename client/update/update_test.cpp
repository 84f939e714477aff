// Packages, updates and what may go wrong with them, against a web server of this machine.
#include <archive.h>
#include <archive_entry.h>
#include <gtest/gtest.h>

#include <filesystem>

#include "base/console.h"
#include "base/file.h"
#include "base/text.h"
#include "client/update/asset_bundle_prepare.h"
#include "client/update/asset_version_mgr.h"
#include "client/update/release_util.h"
#include "client/update/startup_ui.h"
#include "core/cipher/crc32.h"
#include "core/cipher/fast_xxtea.h"
#include "core/file/vq_file_util.h"
#include "core/json/vq_json.h"
#include "core/package/base_config_info.h"
#include "engine/frame/frame.h"
#include "engine/platform/recording_platform.h"
#include "engine/web/curl_web.h"
#include "tools/stand_in_server/web_server.h"

namespace {
// Packs the files, name to content, into a 7z archive in memory with libarchive. The buffer holds
// 64 KiB, so the packed result must fit into that.
std::string SevenZip(const std::map<std::string, std::string>& files) {
  std::string bytes(1 << 16, '\0');
  size_t length = 0;
  archive* writer = archive_write_new();
  archive_write_set_format_7zip(writer);
  archive_write_open_memory(writer, bytes.data(), bytes.size(), &length);
  for (const auto& [name, content] : files) {
    archive_entry* entry = archive_entry_new();
    archive_entry_set_pathname(entry, name.c_str());
    archive_entry_set_size(entry, static_cast<la_int64_t>(content.size()));
    archive_entry_set_filetype(entry, AE_IFREG);
    archive_write_header(writer, entry);
    archive_write_data(writer, content.data(), content.size());
    archive_entry_free(entry);
  }
  // The 7z writer puts out its data on closing, so length is final only after this.
  archive_write_close(writer);
  archive_write_free(writer);
  return bytes.substr(0, length);
}

using Files = std::map<std::string, std::string>;

// Builds an index as JSON; more goes in front of the list and so must end with a comma. Index({})
// gives {"list":[]}.
std::string Index(const Files& files, const std::string& more = "") {
  std::string list;
  for (const auto& [path, bytes] : files) {
    if (!list.empty()) list += ",";
    // Sums and size are those of the unpacked content, not of the archive that Offer serves.
    list += Format(R"({{"path":"{0}","md5":"{1}","size":{2},"crc":{3}}})", path, AssetBundleUtil::Md5Sum(bytes),
                   bytes.size(), Crc32().ComputeChecksum(BytesOf(std::string_view(bytes))));
  }
  return "{" + more + R"("list":[)" + list + "]}";
}

struct Quiet : StartupUI {
  void ShowText(const std::string&) override {}
  void SetProgress(int64_t, int64_t) override {}
  void ShowProgressBar(bool) override {}
  void BeginDownload() override {}
  void ShowDownInfo(int64_t, int64_t, int64_t, bool) override {}
  void EndDownload() override {}
};

struct UpdateTest : testing::Test {
  void SetUp() override {
    console::SetPrinting(false);
    std::filesystem::remove_all(Folder);
    RecordingPlatform::Install().Folder = Folder + "data";
    ReleaseUtil::PackageDir = Folder + "package";
    VqFileUtil::RegistImp(new FileUtilImp);
    VqJson::RegistImp(new JsonImp);
    Web::Use(MakeCurlWeb());
    // Goes in front of an index's ver: ver 1 makes the asset version 1.0.1, ver 2 makes it 1.0.2.
    BaseConfigInfo::AppVer = "1.0";
    Install("first", {{"a.ab", "old a"}, {"b.ab", "old b"}, {"far/c.ab", "old c"}});
  }
  void TearDown() override { Web::Use(nullptr); }

  // Puts a package in place, as a new installation does.
  void Install(const std::string& mark, const Files& files) {
    std::string list = Index(files);
    Put("package/files.bytes", list);
    // root.bytes holds the sums of files.bytes, and that holds those of the assets, so a change in
    // one asset changes both.
    Put("package/root.bytes", Index({{"files.bytes", list}}, R"("ver":"1",)"));
    Put("package/cab_list.bytes", "[]");
    // Prepare goes by this mark: the same value keeps what is installed, another one makes it
    // start afresh.
    Put("package/asset_time.bytes", mark);
  }
  // What the update server has.
  void Offer(const Files& files) {
    std::string list = Index(files);
    Server.PutFile("/v2/files.bytes", list);
    Server.PutFile("/v2/root.bytes", Index({{"files.bytes", list}}, R"("ver":"2",)"));
    for (const auto& [path, bytes] : files) Server.PutFile("/v2/" + path, SevenZip({{path, bytes}}));
  }
  void Put(const std::string& name, const std::string& bytes) { ASSERT_TRUE(ReplaceFile(Folder + name, bytes)); }
  std::string Installed(const std::string& name) {
    return AssetBundleUtil::ReadFile(ReleaseUtil::GetExternAbDir() + name);
  }

  void Run(Routine routine) {
    Handle<Task> task = StartRoutine(nullptr, "test", std::move(routine));
    // Server and client take turns in this loop. 20000 frames of 1 ms give the routine 20 seconds
    // of game time; a task still alive then fails the test.
    for (int32_t i = 0; i < 20000 && task; ++i) {
      Server.Update();
      Frame::Run(0.001f);
    }
    ASSERT_FALSE(task);
  }
  // As a start of the game does it.
  std::string Prepare() {
    AssetBundlePrepare& prepare = AssetBundlePrepare::Instance();
    prepare.CheckNeedPrepare();
    Run(prepare.StartPrepareAb(Screen));
    return prepare.error();
  }
  // One whole start with an update: prepare the package, read the local lists, fetch the server's
  // index, compare, and download only if the index brought no error.
  std::string Update(int32_t atOnce = 3) {
    EXPECT_EQ(Prepare(), "");
    EXPECT_TRUE(Version.ReadBaseInfo() && Version.LoadLocalAllAssetMd5());
    Run(Version.DownloadLatestIndex(Server.Address("/v2")));
    Version.BeginUpdateIndex();
    if (!Version.haveErr()) Run(Version.BeginUpdateAssetMax(Server.Address("/v2"), Screen, atOnce));
    // Taken before the base info is read again; after that assetVersion() tells what is installed,
    // not what was offered.
    std::string error = Version.error();
    EXPECT_TRUE(Version.ReadBaseInfo());
    return error;
  }
  size_t Asked(const std::string& target) {
    auto& requests = Server.Requests();
    return std::count_if(requests.begin(), requests.end(), [&](auto& each) { return each.Target == target; });
  }

  // Tests run side by side.
  const std::string Folder =
      testing::TempDir() + "update_test/" + testing::UnitTest::GetInstance()->current_test_info()->name() + "/";
  stand_in::WebServer Server{""};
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
  // Install writes only the lists and no asset, so an empty answer means that the updated copy is
  // gone.
  EXPECT_EQ(Installed("a.ab"), "");

  // Without its mark a broken preparation begins again.
  Install("third", {});
  std::filesystem::remove(Folder + "package/files.bytes");
  EXPECT_EQ(Prepare(), "read index file failed:" + ReleaseUtil::GetExternAbDir() + "files.bytes");
  // The mark is missing after the failure, so the next start can't take the half-done copy for a
  // finished one.
  EXPECT_EQ(Installed("asset_time.bytes"), "");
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
  // Still one request after two updates: with ver 2 installed, the second needs no file list.
  EXPECT_EQ(Asked("/v2/files.bytes"), 1u);
  EXPECT_EQ(Asked("/v2/b.ab"), 1u);
}

TEST_F(UpdateTest, ADownloadThatBreaksOffIsTriedAgain) {
  Offer({{"far/c.ab", "new c"}, {"far/d.ab", "new d"}});
  Server.PutFile("/v2/far/d.ab", SevenZip({{"far/d.ab", "new d"}}), 20);
  EXPECT_NE(Update(), "");
  // One try and three repeats.
  EXPECT_EQ(Asked("/v2/far/d.ab"), 4u);
  EXPECT_EQ(Version.assetVersion(), "1.0.1");
  // c.ab came down whole, yet no file is put in place until the last one has arrived.
  EXPECT_EQ(Installed("far/c.ab"), "");

  // The next start fetches only what is missing.
  Server.PutFile("/v2/far/d.ab", SevenZip({{"far/d.ab", "new d"}}));
  EXPECT_EQ(Update(), "");
  // The count covers both updates, so the copy from the first was kept and used.
  EXPECT_EQ(Asked("/v2/far/c.ab"), 1u);
  EXPECT_EQ(Installed("far/c.ab") + Installed("far/d.ab"), "new cnew d");
}

TEST_F(UpdateTest, ABrokenIndexChangesNothing) {
  std::string good = Index({{"a.ab", "new a"}});
  // Empty, without ver and list, of the wrong kind, without one of the two, or cut off inside a
  // path.
  for (const char* root :
       {"", "{}", "[]", R"({"list":[]})", R"({"ver":"2"})", R"({"ver":"2","list":[{"path":"a)"}) {
    Offer({{"a.ab", "new a"}});
    Server.PutFile("/v2/root.bytes", root);
    EXPECT_NE(Update(), "") << root;
    EXPECT_EQ(Version.assetVersion(), "1.0.1") << root;
  }
  // Empty, cut off, or with a digit 1 put before the crc, as 25 would become 125. The last differs
  // from the good list in that digit only, so the sums in root.bytes have to tell.
  for (const std::string& list : {std::string(), good.substr(0, 20), Replace(good, "\"crc\":", "\"crc\":1")}) {
    // Restores root.bytes, which the loop above left broken.
    Offer({{"a.ab", "new a"}});
    Server.PutFile("/v2/files.bytes", list);
    EXPECT_NE(Update(), "") << list;
    EXPECT_EQ(Installed("a.ab"), "") << list;
  }
}

// Listed makes the index, and Served is what the server really sends. In the first case both agree
// and only the path is wrong; "good" and "evil" have the same length, so the size alone wouldn't
// tell them apart.
TEST_F(UpdateTest, HostileFilesAreRefused) {
  struct {
    std::string What;
    Files Listed;
    std::string Served;
  } cases[] = {
      {"leaves its folder", {{"../../evil", "x"}}, SevenZip({{"../../evil", "x"}})},
      {"another content", {{"a.ab", "good"}}, SevenZip({{"a.ab", "evil"}})},
      {"longer than listed", {{"a.ab", "good"}}, SevenZip({{"a.ab", std::string(5000, 'x')}})},
      {"another file only", {{"a.ab", "good"}}, SevenZip({{"root.bytes", "good"}})},
      {"no archive", {{"a.ab", "good"}}, "good"},
  };
  for (auto& each : cases) {
    Offer(each.Listed);
    Server.PutFile("/v2/" + each.Listed.begin()->first, each.Served);
    // The path may be asked for escaped or as it stands; both are answered, so that the refusal
    // doesn't just come from a missing file.
    Server.PutFile("/v2/..%2F..%2Fevil", each.Served);
    Server.PutFile("/v2/../../evil", each.Served);
    EXPECT_NE(Update(), "") << each.What;
    EXPECT_EQ(Installed("a.ab"), "") << each.What;
    EXPECT_EQ(Version.assetVersion(), "1.0.1") << each.What;
  }
  EXPECT_FALSE(std::filesystem::exists(Folder + "evil"));
  EXPECT_FALSE(std::filesystem::exists(Folder + "data/evil"));
}

// The file is stored under its listed name like an asset, and scriptUpdated() tells the caller
// that code came with the update.
TEST_F(UpdateTest, ProgramCodeIsOnlyStored) {
  Offer({{"Game.dll.bytes", "code"}});
  EXPECT_EQ(Update(1), "");
  EXPECT_EQ(Installed("Game.dll.bytes"), "code");
  EXPECT_TRUE(Version.scriptUpdated());
}
}  // namespace
