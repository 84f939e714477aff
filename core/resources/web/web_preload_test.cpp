// Web builds, in which assets must be announced and fetched before they are used.
#include "core/bundle/asset_bundle_file_mgr.h"
#include "core/resources/test_bundles.h"
#include "core/resources/vq_resources.h"
#include "core/resources/web/ui_widget_depend_mgr.h"
#include "core/resources/web/webgl_helper_imp.h"
#include "core/vfs/web_driver.h"
#include "engine/content/content.h"
#include "engine/platform/recording_platform.h"
#include "engine/web/scripted_web.h"

namespace {
// A web build in small: the bundles a and b both depend on c, and their files come from scripted
// answers. Tests call OpenWeb first, announce t/a and t/b through Preload, and let frames pass
// with Run.
struct WebPreloadTest : TestBundles {
  WebGLHelperImp Helper;
  ScriptedWeb* Web = nullptr;

  // Serves the bundles a, b and c; b fails `failures` times.
  std::unique_ptr<VfsSystem> MakeFiles() {
    WebGLAssetFileSet set;
    for (const char* name : {"resources.bytes", "deps.bytes", "shader_path_info.bytes", "preload_webgl.bytes",
                             "a.ab", "b.ab", "c.ab", "zadoz_shader.ab"}) {
      set.Add({name, 1, 1, {}});
    }
    auto files = std::make_unique<VfsSystem>();
    files->AddVfsDriver(std::make_unique<VfsWebGLFsDriver>("https://files.example/", set));
    return files;
  }
  // Prepares the settings, the files and the script before Init runs, because Init already fetches
  // the .bytes files through them.
  void OpenWeb(int failures) {
    GameCoreConfig::SetRunWebGL(true);
    GameCoreConfig::UseAssetBundle = true;
    AssetBundleFileMgr::Instance().RegCustomCreateVfs(VfsCreateSystem::Of<&WebPreloadTest::MakeFiles>(this));
    std::string script = R"(https://files.example/resources_1.bytes -> 200 {"a":["t_a"],"b":["t_b"],"c":["t_c"]}
https://files.example/deps_1.bytes -> 200 {"a":["c"],"b":["c"]}
https://files.example/*.bytes -> 200 {}
)";
    // One line for each failure: with 3, the first three requests for b get a 500 and the fourth
    // gets the bundle.
    for (int i = 0; i < failures; ++i) script += "https://files.example/b_1.ab -> 500\n";
    script += "https://files.example/b_1.ab -> 200 bundle\n";
    // The bundles are archives without files. Their zero bytes can't stand in a script, so "bundle" stands for
    // them.
    script += "https://files.example/* -> 200 bundle\n";
    Web = &ScriptedWeb::Install(script);
    VqWebGLHelper::RegistImp(&Helper);
    StartRoutine(nullptr, "init", AssetBundleLoader::Instance()->Init(false, &Opener));
    Run(60);
  }
  // Opens a bundle whatever the answer is.
  struct AnyBundle : IWebRequestABHandle {
    Ref<WebRequest> GetZundaWebRequest(const std::string& url) override { return ::Web::Send({.Address = url}); }
    void UnloadAssetBundle(Ref<AssetBundle> bundle, bool) override { bundle->Unload(); }
    Ref<AssetBundle> GetReqAssetBundle(Ref<WebRequest> request) override {
      // The body of the answer is ignored. An archive without files is opened instead, under the
      // address of the request.
      return AssetBundle::Open(request->Call.Address, WriteZip({}));
    }
    std::string_view Name() const override { return "AnyBundle"; }
  } Opener;

  // Counts requests by a part of their address. The tests begin the part with a slash, so that it
  // matches the start of a file name.
  int32_t Requests(const std::string& part) const {
    return static_cast<int32_t>(std::count_if(
        Web->Asked.begin(), Web->Asked.end(),
        [&](const Ref<WebRequest>& each) { return each->Call.Address.find(part) != std::string::npos; }));
  }
  // Announces a and b but not c, which has to come along as their dependency. The 0 for EndPreload
  // sets no limit on bundles loading at once.
  Ref<WebGLHelperPreloadAsyncOper> Preload(int32_t useCount, IWebGLHelper::LoadFailed failed = {}) {
    VqWebGLHelper::BeginPreload();
    for (const char* path : {"t/a", "t/b"}) VqWebGLHelper::AddPreloadAsset("MailUI", path, useCount, false);
    return VqWebGLHelper::EndPreload(0, std::move(failed));
  }
};

TEST_F(WebPreloadTest, AGroupIsFetchedOnceAndReleased) {
  OpenWeb(0);
  ASSERT_TRUE(AssetBundleLoader::Instance()->IsInited());
  Ref<WebGLHelperPreloadAsyncOper> load = Preload(-1);
  // The load needs frames to go on, so it can't be done yet.
  EXPECT_FALSE(load->fin);
  Run(20);
  EXPECT_TRUE(load->fin);
  // Both a and b need c, yet it is requested once.
  EXPECT_EQ(Requests("/c_1.ab"), 1);
  EXPECT_TRUE(VqWebGLHelper::IsCurrInPreload("t/a"));
  // The preload still holds a, so unloading what is unused must leave it open. After the group is
  // cleared below, the same call closes it.
  AssetBundlePool::Instance()->UnloadAllUnused(false);
  EXPECT_TRUE(IsLoaded("a"));
  VqWebGLHelper::ClearPreloadAsset("MailUI");
  EXPECT_EQ(VqWebGLHelper::GetPreloadResourceCount(), 0);
  AssetBundlePool::Instance()->UnloadAllUnused(false);
  EXPECT_FALSE(IsLoaded("a"));
  VqWebGLHelper::BeginPreload();
  // Nothing was announced in this round, so there is no load to wait for.
  EXPECT_FALSE(VqWebGLHelper::EndPreload(0, {}));
}

TEST_F(WebPreloadTest, AfterThreeFailuresThePlayerIsAsked) {
  OpenWeb(3);
  List<Ref<WebGLPreloadFailOper>> questions;
  auto ask =
      IWebGLHelper::LoadFailed::Fn(this, [&](Ref<WebGLPreloadFailOper> asked) { questions.push_back(asked); });
  Ref<WebGLHelperPreloadAsyncOper> load = Preload(1, ask);
  Run(60);
  ASSERT_EQ(questions.Count(), 1);
  EXPECT_EQ(questions[0]->m_path, "b");
  // The load stands still while the question is open: no fourth request is sent until the answer.
  EXPECT_EQ(Requests("/b_1.ab"), 3);
  EXPECT_FALSE(load->fin);
  EXPECT_TRUE(questions[0]->ConfirmRetry(true));
  // The first answer counts. A second one is turned down, even if it differs.
  EXPECT_FALSE(questions[0]->ConfirmRetry(false));
  Run(20);
  EXPECT_TRUE(load->fin);
  EXPECT_TRUE(IsLoaded("b"));
}

TEST_F(WebPreloadTest, GivingUpEndsTheLoadWithoutTheBundle) {
  // More failures than the load will ask for, so b can't succeed by a late retry.
  OpenWeb(100);
  auto ask =
      IWebGLHelper::LoadFailed::Fn(this, [](Ref<WebGLPreloadFailOper> asked) { asked->ConfirmRetry(false); });
  Ref<WebGLHelperPreloadAsyncOper> load = Preload(1, ask);
  Run(60);
  EXPECT_TRUE(load->fin);
  // The load ends although b is missing. Since b has no bundle to hold, it isn't recorded, while a
  // is preloaded as usual.
  EXPECT_FALSE(VqWebGLHelper::IsCurrInPreload("t/b"));
  EXPECT_TRUE(VqWebGLHelper::IsCurrInPreload("t/a"));
}

TEST_F(WebPreloadTest, TheSimulationCountsGroups) {
  ZundaResourceWebGLHelpSimImp helper;
  VqWebGLHelper::RegistImp(&helper);
  // This path counts as preloaded though nobody announced it.
  EXPECT_TRUE(VqWebGLHelper::IsCurrInPreload("Level/Water/1"));
  Ref<WebGLHelperPreloadAsyncOper> load;
  // Both groups announce the same asset, and `load` keeps the one of the second round.
  for (const char* group : {"one", "two"}) {
    VqWebGLHelper::BeginPreload();
    VqWebGLHelper::AddPreloadAsset(group, "t/a", 1, false);
    load = VqWebGLHelper::EndPreload(0, {});
  }
  // The simulated load takes time: at 0.9 it is still open, after 0.9 + 0.2 = 1.1 it is done.
  Run(1, 0.9f);
  EXPECT_FALSE(load->fin);
  Run(1, 0.2f);
  EXPECT_TRUE(load->fin);
  // One group is left, so the asset stays. It goes with the last group, although its use count is
  // 1.
  VqWebGLHelper::ClearPreloadAsset("one");
  EXPECT_TRUE(VqWebGLHelper::IsCurrInPreload("t/a"));
  VqWebGLHelper::ClearPreloadAsset("two");
  EXPECT_FALSE(VqWebGLHelper::IsCurrInPreload("t/a"));
}

TEST_F(WebPreloadTest, TheSimulationTakesTheListOfTheStartAsPreloaded) {
  RecordingPlatform::Install().Folder = Folder + "data";
  Put("data/prefs.json", "{}");
  ZundaResourceWebGLHelpSimImp helper;
  // There is no list file yet, which counts as a failure.
  EXPECT_FALSE(helper.PreloadStartupWebGLResList());
  const std::string file = "output/ab_webgl/ab/preload_webgl_editor.bytes";
  // The second entry names no asset. That spoils the whole list: the valid first entry isn't taken
  // either, and the count stays 0.
  Put(file, R"({"list":[{"asset":"t/a","use_count":2,"from":0},{"asset":""}]})");
  EXPECT_FALSE(helper.PreloadStartupWebGLResList());
  EXPECT_EQ(helper.GetPreloadResourceCount(), 0);
  Put(file, R"({"list":[{"asset":"t/a","use_count":2,"from":0},{"asset":"Town","use_count":1,"from":1}]})");
  EXPECT_TRUE(helper.PreloadStartupWebGLResList());
  EXPECT_EQ(helper.GetPreloadResourceCount(), 2);
  EXPECT_TRUE(helper.IsCurrInPreload("t/a"));
}

TEST_F(WebPreloadTest, WindowsKnowTheWidgetsTheyWillMake) {
  UIWidgetDependMgr& lists = UIWidgetDependMgr::Instance();
  Content::SetFolder(Folder);
  // Row names MailUI again, which makes a cycle that the walk has to survive. Icon is named twice
  // but may appear once.
  Put("Config/CacheConfig/webgl_ui_widget_depend.json", R"([
    {"class":"MailUI","parent":"Base","depends":["Row","Icon"],"uses":["Shop"]},
    {"class":"Row","depends":["Icon","MailUI"]},
    {"class":"Base","depends":["Title"]},
    {"class":"Shop","depends":["Price"]}])");
  // Blanks around a name and empty lines have to be dropped, which leaves MailUI and TipUI.
  Put("Config/CacheConfig/webgl_force_sync_load_ui.txt", "  MailUI \n\nTipUI\n");
  ASSERT_TRUE(lists.Load());
  // Row comes first and brings Icon, then the parent Base adds Title and the used Shop adds Price.
  // Base and Shop themselves aren't listed, because MailUI doesn't make them.
  EXPECT_EQ(lists.GetUIDepend("MailUI"), (List<std::string>{"Row", "Icon", "Title", "Price"}));
  EXPECT_TRUE(lists.GetUIDepend("Other").empty());
  EXPECT_TRUE(lists.IsUIWindowNeedForceSyncLoad("MailUI"));
  EXPECT_FALSE(VqUIDepend::IsForceSyncLoad("MailUI")) << "no service";
}
}  // namespace
