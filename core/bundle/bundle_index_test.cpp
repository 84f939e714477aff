// The index files as the running game meets them: through the bundle file system.
#include <gtest/gtest.h>
#include <unistd.h>

#include <filesystem>

#include "base/file.h"
#include "core/bundle/asset_bundle_depend.h"
#include "core/bundle/asset_bundle_enc_mgr.h"
#include "core/bundle/asset_bundle_file_mgr.h"
#include "core/bundle/asset_bundle_rule.h"
#include "core/bundle/asset_bundle_util.h"
#include "core/settings/game_core_config.h"
#include "core/vfs/local_driver.h"
#include "core/vfs/web_driver.h"
#include "engine/content/content.h"
#include "engine/frame/frame.h"
#include "engine/web/scripted_web.h"

namespace {
using Names = List<std::string>;

// Gives a test a folder on disk and the shared file manager and index. The order is fixed: Put the
// files, open the file system, then Load.
struct BundleIndexTest : testing::Test {
  // The process id keeps test runs that go on side by side apart. The closing "/" is needed
  // because Put appends names directly.
  std::string m_folder = testing::TempDir() + "bundle_index_" + std::to_string(getpid()) + "/";
  AssetBundleFileMgr& m_files = AssetBundleFileMgr::Instance();
  AssetBundleDepend& m_index = AssetBundleDepend::Instance();

  // With digests off, Assets/X.png is flattened to assets_x.png, the form in which the test files
  // write it.
  BundleIndexTest() { AssetBundleUtil::m_abHashMd5 = false; }
  ~BundleIndexTest() override { std::filesystem::remove_all(m_folder); }

  std::unique_ptr<VfsSystem> MakeFiles() {
    auto files = std::make_unique<VfsSystem>();
    files->AddVfsDriver(std::make_unique<VfsLocalFsDriver>(m_folder));
    return files;
  }
  void OpenFiles() {
    // Init makes the file system through the registered function, so registering comes first.
    m_files.RegCustomCreateVfs(VfsCreateSystem::Of<&BundleIndexTest::MakeFiles>(this));
    ASSERT_TRUE(m_files.Init());
  }
  void Put(const std::string& name, const std::string& text) { ReplaceFile(m_folder + name, text); }
  // The index loads in a routine, which gets on only while frames run. Web tests ask for more
  // frames, since their downloads are waited for.
  void Load(int frames = 2) {
    StartRoutine(nullptr, "index", m_index.Init());
    for (int i = 0; i < frames; ++i) Frame::Run(0.1f);
  }
};

TEST_F(BundleIndexTest, WithoutFileSystemSaysSo) {
  std::string reason;
  // Nothing has called OpenFiles, so there is no file system to set up.
  EXPECT_FALSE(m_files.Init());
  EXPECT_FALSE(m_files.IsAbExist("a", reason));
  EXPECT_EQ(reason, "vfs init failed");
}

TEST_F(BundleIndexTest, KnowsWhatLiesWhereAndWhatItNeeds) {
  // Both a and b claim assets_x.png, and a, named first, is expected to own it. The empty name,
  // the 5 and the 7 must do no harm.
  Put("resources.bytes", R"({"a":["assets_x.png","",5],"b":["assets_x.png","assets_y.png"],"c":7})");
  // Has a bundle that needs itself (b) and a circle (a, c, a), so a walk that doesn't remember its
  // visits would not end.
  Put("deps.bytes", R"({"a":["b","c"],"b":["d","b"],"c":["d","e","a"]})");
  Put("resources_dir.bytes", R"({"a":["one","two"]})");
  // The empty line ends the list, so c is not in it.
  Put("never_expire.bytes", "a\nb\n\nc");
  // Two files give the shader name Glow, and the later one is expected to win.
  Put("shader_path_info.bytes", R"({"old.shader":"Glow","new.shader":"Glow","none":""})");
  OpenFiles();
  Load();
  ASSERT_TRUE(m_index.IsInited());
  EXPECT_EQ(m_index.GetOwnerAbHashPathFromResourcePath("Assets/X.png"), "a");
  EXPECT_EQ(m_index.GetOwnerAbHashPathFromResourcePath("Assets/Y.png"), "b");
  EXPECT_EQ(m_index.GetOwnerAbHashPathFromResourcePath("Assets/Z.png"), "");
  // No index file lists this path: its ending alone, in any case, sends it to the shader bundle.
  EXPECT_EQ(m_index.GetOwnerAbHashPathFromResourcePath("Shaders/Common.CGINC"), "zadoz_shader");
  // The order is by distance: a, then its own needs b and c, then d from b and e from c, each
  // once. Going deep first would give a, b, d, c, e.
  EXPECT_EQ(m_index.GetAssetAllDeps("a"), (Names{"a", "b", "c", "d", "e"}));
  // The same address twice shows that the list is kept and not built anew.
  EXPECT_EQ(&m_index.GetAssetAllDeps("a"), &m_index.GetAssetAllDeps("a"));
  EXPECT_EQ(m_index.GetAssetAllDeps("unknown"), Names{"unknown"});
  // Direct needs come back as written, with b itself among them.
  EXPECT_EQ(*m_index.GetAssetDeps("b"), (Names{"d", "b"}));
  EXPECT_FALSE(m_index.GetAssetDeps("d"));
  EXPECT_EQ(*m_index.GetIncResourceNameListInAb("a"), (Names{"one", "two"}));
  EXPECT_TRUE(m_index.IsNeverExpireAb("b"));
  EXPECT_FALSE(m_index.IsNeverExpireAb("c"));
  EXPECT_EQ(m_index.GetShaderFileName("Glow"), "new.shader");
  EXPECT_EQ(m_index.GetShaderFileName("Other"), "");
}

TEST_F(BundleIndexTest, MissingAndBrokenFilesAreEmpty) {
  // Cut off in the middle of an array; the other index files don't exist. The index still has to
  // become ready.
  Put("resources.bytes", "{\"a\":[");
  OpenFiles();
  Load();
  EXPECT_TRUE(m_index.IsInited());
  EXPECT_EQ(m_index.GetAssetAllDeps("a"), Names{"a"});
  EXPECT_FALSE(m_index.GetIncResourceNameListInAb("a"));
}

TEST_F(BundleIndexTest, TellsEncipheredBundles) {
  // A name given twice, an empty one and a number must not spoil the list, and the empty name must
  // not count as enciphered.
  Put("enc_list.bytes", R"(["a.ab","a.ab","",3])");
  Put("cab_list.bytes", "broken");
  OpenFiles();
  const AssetBundleEncMgr& lists = AssetBundleEncMgr::Instance();
  EXPECT_TRUE(lists.IsAbFileEncrypt("a.ab"));
  EXPECT_FALSE(lists.IsAbFileEncrypt(""));
  EXPECT_FALSE(lists.IsAbCompressType("a.ab"));
}

struct WebIndexTest : BundleIndexTest {
  std::unique_ptr<VfsSystem> MakeWebFiles() {
    WebGLAssetFileSet set;
    for (const char* name : {"resources", "deps", "shader_path_info", "preload_webgl"}) {
      set.Add({std::string(name) + ".bytes", 1, 1, {}});
    }
    auto files = std::make_unique<VfsSystem>();
    files->AddVfsDriver(std::make_unique<VfsWebGLFsDriver>("https://files.example/", set));
    return files;
  }
  void OpenWeb(const std::string& deps) {
    // The loader asks for this mode at each file, so it is set before Load.
    GameCoreConfig::SetRunWebGL(true);
    m_files.RegCustomCreateVfs(VfsCreateSystem::Of<&WebIndexTest::MakeWebFiles>(this));
    m_files.Init();
    // The file deps.bytes is asked for as deps_1.bytes. The last pattern answers the remaining
    // addresses with an empty object.
    ScriptedWeb::Install("https://files.example/deps_1.bytes -> " + deps + R"(
https://files.example/preload_webgl_1.bytes -> 200 {"list":[{"asset":"A","use_count":2,"from":1},{"asset":""},{"asset":"B"}]}
https://files.example/* -> 200 {})");
  }
};

TEST_F(WebIndexTest, LoadsFromTheWebWhereTwoFilesMayBeMissing) {
  OpenWeb("200 {\"a\":[\"b\"]}");
  Load(20);
  ASSERT_TRUE(m_index.IsInited());
  EXPECT_EQ(m_index.GetAssetAllDeps("a"), (Names{"a", "b"}));
  ASSERT_EQ(m_index.GetWebGLPreloadResouceList().Count(), 1) << "a broken entry ends the list";
  const AssetPreloadResWebGLItem& item = *m_index.GetWebGLPreloadResouceList()[0];
  EXPECT_EQ(item.m_resPath, "A");
  EXPECT_EQ(item.m_useCount, 2);
  // The number 1 under "from" is the second value of the enum.
  EXPECT_EQ(item.m_fromType, AssetBundleLoadFromType::FromScene);
  EXPECT_EQ(item.m_ownGroupKey, Names{"qex_start_webgl_key"});
}

TEST_F(WebIndexTest, AFailedDownloadLeavesTheIndexUnready) {
  // The other files would still be answered; the failure of deps.bytes alone must keep the index
  // from becoming ready.
  OpenWeb("404");
  Load(20);
  EXPECT_FALSE(m_index.IsInited());
}

TEST_F(BundleIndexTest, ReadsPackRulesInBuildModeOnly) {
  // Fetches the rule anew after each InitConfig. The count of 1 shows that a further call replaces
  // the rules and doesn't add to them.
  auto rule = [] {
    const auto& rules = AssetBundleRuleMgr::Instance().Rules();
    EXPECT_EQ(rules.size(), 1u);
    return static_cast<AssetBunldeEffectCommRule*>(rules[0].get());
  };
  // The priorities 5, 1, 3 are out of order on purpose: the list is expected as a, b, c, the
  // lowest first.
  Put("Config/AbEditorConfig/PackToDirRule.txt",
      R"([{"asset":"c","priority":5},{"asset":"a","priority":1,"deep":2},{"asset":"b","priority":3}])");
  Put("Config/AbEditorConfig/PackToDirRule_WebGL.txt", R"([{"asset":"w"},7])");
  Put("Config/AbEditorConfig/NeedPreloadResourceWebGL.txt", R"([{"asset":"r","use_count":2}])");
  Put("Config/AbEditorConfig/IgnorAsset.txt", "x\ny\n");
  Content::SetFolder(m_folder);
  // The first argument stands for the running game, where no rules are read; the second picks the
  // files with WebGL in their names.
  AssetBundleConfig::InitConfig(true, false);
  EXPECT_TRUE(rule()->m_listPack2Dir.empty());
  AssetBundleConfig::InitConfig(false, false);
  ASSERT_EQ(rule()->m_listPack2Dir.Count(), 3);
  EXPECT_EQ(rule()->m_listPack2Dir[0].m_assetDir, "a");
  EXPECT_EQ(rule()->m_listPack2Dir[0].m_deep, 2);
  EXPECT_EQ(rule()->m_listPack2Dir[2].m_assetDir, "c");
  EXPECT_EQ(rule()->m_listIgnorAsset, (Names{"x", "y"}));
  // The preload file exists already, but it is read only for a web build.
  EXPECT_TRUE(rule()->m_listPreloadResourceWebGL.empty());
  AssetBundleConfig::InitConfig(false, true);
  EXPECT_EQ(rule()->m_listPack2Dir.Count(), 1) << "what came before the broken entry stays";
  EXPECT_EQ(rule()->m_listPreloadResourceWebGL.Count(), 1);
}
}  // namespace
