// The end of the start-up: opens the bundles, and loads the main scene.
#include "client/startup/zadoz_startup.h"
#include "config/tables/table_file.h"
#include "core/assets/asset_bundle.h"
#include "core/bundle/asset_bundle_depend.h"
#include "core/bundle/asset_bundle_file_mgr.h"
#include "core/bundle/asset_bundle_util.h"
#include "core/resources/asset_bundle_loader.h"
#include "core/resources/asset_bundle_pool.h"
#include "core/resources/asset_bundle_www_loader.h"
#include "core/resources/open_bundles.h"
#include "core/resources/vq_resources.h"
#include "core/resources/x_resource.h"
#include "engine/scene/scene.h"
#include "game/update/release_util.h"
#include "game/update/startup_text.h"

using Texts = StartupTextConfigMgr;
using TextId = StartupTextDefine;

namespace {
constexpr char kMainScene[] = "SceneMain";

// Reads which bundles are never unloaded.
bool LoadAbCacheConfig() {
  std::optional<std::string> text = VqResources::LoadTextResource("Config/AbConfig/need_persist_assetbundle");
  if (!text) return false;
  List<std::string> names;
  for (const std::string& path : AssetBundleUtil::ReadTextStringList(*text)) {
    names.push_back(AssetBundleUtil::GetPathHash(path));
  }
  AssetBundlePool::Instance()->RegPersistAssetBundlePath(names);
  return true;
}
// The name of the damaged bundle with the config tables; empty when all can be read. The game needs them to say
// anything at all, also that something is wrong.
std::string BrokenTables() {
  const std::string texts = "Config/ResBin/TextConfig";
  const std::string bundle = AssetBundleDepend::Instance().GetOwnerAbHashPathFromResourcePath(texts);
  if (bundle.empty()) return texts;
  const Ref<AssetBundle> tables = AssetBundleWWWLoader::StartSyncLoad(bundle);
  const bool isGood = tables && tables->IsWhole() && tables->LoadAsset("TextConfig", IsAsset<TextAsset>);
  return isGood ? "" : AssetBundleUtil::GetAssetBundleFileName(bundle);
}
// An update may be to blame. As with damaged files, the next one mends it; if the server has taken it back, the
// next start begins with what came with the program.
void NoteMissing(const std::string& name) {
  AssetBundleFileMgr::NoteDamaged(ReleaseUtil::GetExternAbDir(), {name});
}
}  // namespace

void ZAdozStartup::StartEnterGameScene() {
  ShowText(Texts::GetText(TextId::ID_STARTUP_GAME_ETNERING));
  ShowProgressBar(false);
  ReleaseUtil::OnGameEnter();
  Run("DelayLoadScene", DelayLoadScene());
}

Routine ZAdozStartup::DelayLoadScene() {
  co_await NextFrame();
  Stopwatch entering;
  ReportStep("event_start_enter_game");
  co_await LoadBundles();
  if (!AssetBundleLoader::Instance()->IsInited()) {
    ReportStep("event_fail_enter_game", "AssetBundleLoader.Init failed");
    NoteMissing("AssetBundleLoader");
    Stop("进入游戏失败(资源错误)");
    co_return;
  }
  TableFile::SetSource(&XResource::LoadTable);
  if (!LoadAbCacheConfig()) {
    NoteMissing("need_persist_assetbundle");
    Stop("进入游戏失败(need_persist_assetbundle)");
    co_return;
  }
  if (const std::string broken = BrokenTables(); !broken.empty()) {
    FailToEnter(broken);
    co_return;
  }
  Stopwatch loading;
  loading.Report("event_preload_config");
  // The first window of the main scene destroys this screen, and this routine with it.
  VqResources::LoadSceneAsync(
      kMainScene, Delegate<void(float)>::Of<&ZAdozStartup::OnSceneProgress>(this),
      Delegate<void()>::Fn(this, [this, loading, entering] { OnSceneLoaded(loading, entering); }));
}

void ZAdozStartup::OnSceneLoaded(const Stopwatch& loading, const Stopwatch& entering) {
  loading.Report("event_load_scene0");
  if (!Scene::Find(kMainScene)) return FailToEnter(kMainScene);
  entering.Report("event_end_enter_game");
  Run("ExpectFirstWindow", ExpectFirstWindow());
}

// The first window of the game destroys this screen, and this routine with it. If none comes, the player is told.
Routine ZAdozStartup::ExpectFirstWindow() {
  constexpr int32_t kFrames = 60;
  for (int32_t frame = 0; frame < kFrames; ++frame) co_await NextFrame();
  FailToEnter("MainLoginUI");
}

void ZAdozStartup::FailToEnter(const std::string& missing) {
  NoteMissing(missing);
  ShowFailure(TextId::ID_STARTUP_ENTER_GAME_FAILED, missing);
}

void ZAdozStartup::OnSceneProgress(float progress) {
  constexpr float kBefore = 0.3f;  // the part of the bar that was filled before
  int32_t percent = static_cast<int32_t>((kBefore + (1 - kBefore) * progress) * 100 + 0.001f);
  ShowText(Format("{0}{1}%", Texts::GetText(TextId::ID_STARTUP_GAME_ETNERING), percent));
  SetProgress(percent, 100);
}
