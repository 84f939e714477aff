// How AssetBundleLoader loads assets out of bundles.
#include "core/bundle/asset_bundle_depend.h"
#include "core/bundle/asset_bundle_util.h"
#include "core/log/b_logger.h"
#include "core/resources/asset_bundle_loader.h"
#include "core/resources/asset_bundle_pool.h"
#include "core/resources/x_res_cache_mgr.h"
#include "core/settings/game_core_config.h"
#include "core/time/game_tick_watcher.h"

namespace {
// Finds the bundle that owns a resource path, gets that bundle and its dependencies into the pool,
// and then reads the asset out of the owner. LoadResource, LoadAllResource and ReadPackedFile do
// this within one call. LoadResoruceAsync does it over several frames: it waits for its turn, asks
// the cache, awaits LoadAssetBundleAsync and then takes the owner from the pool. The loads share
// m_loadingResources, which limits how many run together and makes a second request for the same
// path wait.
constexpr float kAssetFrameBudget = 0.01f;
const std::string kFromLoad = "__from_load_resource";

std::string OwnerOf(const std::string& path) {
  return AssetBundleDepend::Instance().GetOwnerAbHashPathFromResourcePath(path);
}

// Keeps a bundle loaded as long as an asset is being loaded from it.
class HeldBundle {
 public:
  explicit HeldBundle(const std::string& name) : m_name(name) {
    AssetBundlePool& pool = *AssetBundlePool::Instance();
    // m_held records whether a reference was really taken, so that the destructor gives back
    // nothing that was not counted.
    m_held = pool.Contains(name) && pool.AddRef(name, kFromLoad);
  }
  ~HeldBundle() {
    // A load can end while the game shuts down, so the pool is fetched anew and tested here.
    Handle<AssetBundlePool> pool = AssetBundlePool::Instance();
    if (m_held && pool) pool->DecRef(m_name, kFromLoad);
  }
  // A copy would give the same reference back twice.
  HeldBundle(const HeldBundle&) = delete;
  HeldBundle& operator=(const HeldBundle&) = delete;

 private:
  std::string m_name;
  bool m_held;
};
}  // namespace

// Null is the answer to every failure: before initialisation, for a path without an owner, when a
// dependency fails and when the asset is absent or of another type. logNotFound changes the
// logging, not the result.
Ref<Asset> AssetBundleLoader::LoadResource(Text requestAsset, AssetType type, bool logNotFound) {
  if (!m_bInited) return nullptr;
  std::string owner = OwnerOf(requestAsset);
  if (owner.empty()) {
    if (logNotFound) BLogger::Info("Resource.Load({0}) failed, cant find asset bundle", requestAsset);
    return nullptr;
  }
  if (!SyncLoadAllDependAsset(owner, AssetBundleLoadFromType::FromResource, requestAsset, false)) {
    if (logNotFound) {
      BLogger::Info("LoadResource({0}) failed, LoadAllDependsAsset[{1}] error", requestAsset, owner);
    }
    return nullptr;
  }
  Ref<AssetBundle> bundle = GetAssetBundle(owner);
  Ref<Asset> asset = bundle ? bundle->LoadAsset(GetResourceFileName(requestAsset), type) : nullptr;
  if (!asset && logNotFound) BLogger::Info("Resource load failed: {0}", requestAsset);
  return asset;
}

// The result runs parallel to the bundle's list of names: an asset that can't be loaded leaves a
// null in its place, so 3 names give 3 entries.
List<Ref<Asset>> AssetBundleLoader::LoadAllResource(Text requestAsset, AssetType type) {
  std::string owner = m_bInited ? OwnerOf(requestAsset) : "";
  const List<std::string>* names = AssetBundleDepend::Instance().GetIncResourceNameListInAb(owner);
  if (owner.empty() || !names ||
      !SyncLoadAllDependAsset(owner, AssetBundleLoadFromType::FromResource, requestAsset, false)) {
    return {};
  }
  Ref<AssetBundle> bundle = GetAssetBundle(owner);
  List<Ref<Asset>> all;
  for (const std::string& name : *names) all.push_back(bundle ? bundle->LoadAsset(name, type) : nullptr);
  return all;
}

std::optional<std::string> AssetBundleLoader::ReadPackedFile(Text file) {
  size_t dot = file.rfind('.');
  // The index knows resources without their extension, while the bundle is asked for the full file
  // name: "t/a.txt" is looked up as "t/a". A name without a dot is used whole.
  std::string owner = OwnerOf(file.substr(0, dot));
  if (owner.empty() || !SyncLoadAllDependAsset(owner, AssetBundleLoadFromType::FromResource, file, false))
    return {};
  Ref<AssetBundle> bundle = GetAssetBundle(owner);
  return bundle ? bundle->ReadFile(file) : std::nullopt;
}

Handle<Task> AssetBundleLoader::StartLoadResourceAsync(Text resPath, AssetType type, Progress progress,
                                                       AssetLoaded loadedAction, Ref<BAsyncOper> oper) {
  return StartRoutine(
      this, "LoadResoruceAsync",
      LoadResoruceAsync(resPath, type, std::move(progress), std::move(loadedAction), std::move(oper)));
}

// The path and callbacks are taken by value because the routine outlives the call that started it.
// A routine that runs to its end answers loadedAction once, with null on failure.
Routine AssetBundleLoader::LoadResoruceAsync(std::string resPath, AssetType type, Progress progress,
                                             AssetLoaded loadedAction, Ref<BAsyncOper> oper) {
  std::string owner = OwnerOf(resPath);
  if (owner.empty()) {
    BLogger::Info("XResource.Load({0}) failed, cant find asset bundle", resPath);
    loadedAction(nullptr);
    co_return;
  }
  // The id is noted before the first wait, so that a cancellation during the wait shows up as a
  // changed id below.
  uint32_t operId = oper ? oper->CurrOperId() : 0;
  // At least one frame passes. The limit is compared with ">", so with a maximum of 5 a sixth load
  // still starts and a seventh waits.
  do {
    co_await NextFrame();
  } while ((GameCoreConfig::EnableResourceAsyncLimit &&
            m_loadingResources->Count() > GameCoreConfig::ResourceMaxAsyncLoadNum) ||
           m_loadingResources->Contains(resPath));
  if (oper && !oper->IsCurrOperValid(operId) && loadedAction) {
    loadedAction(nullptr);
    co_return;
  }
  if (XResCacheMgr::Instance().GetCacheData(resPath)) {
    co_await NextFrame();
    // The entry may have left the cache during the frame, so it is asked for again. If it is gone,
    // the normal load follows.
    if (Ref<Asset> cached = XResCacheMgr::Instance().GetCacheData(resPath)) {
      loadedAction(cached);
      co_return;
    }
  }

  // This must come after the waiting loop: a path entered earlier would make the load wait for
  // itself.
  LoadInFlight inFlight(m_loadingResources, resPath);
  BTickWatcher watch;
  int32_t bundlesBefore = AssetBundlePool::Instance()->GetAllAssetBundleCount();
  Routine bundles = LoadAssetBundleAsync(owner, progress, {}, kAssetFrameBudget, resPath, false);
  co_await std::move(bundles);
  if (AssetBundleUtil::traceAssetBundleDebug) {
    // The difference also contains what other loads added or unloaded in the meantime.
    BLogger::Info("LoadAssetBundleAsync {0} used time: {1}, from {2}, add ab {3}", owner, watch.ElapseTime(),
                  resPath, AssetBundlePool::Instance()->GetAllAssetBundleCount() - bundlesBefore);
  }
  Ref<Asset> asset;
  if (!GetAssetBundle(owner)) {
    BLogger::Info("Load resource async failed, AbPath[{0}] Resource Name[{1}]", MapMd5Name(owner), resPath);
  } else {
    // The load's own stack is closed by now, so this reference is what keeps the bundle during the
    // next frame. Taking it can fail, which is why the bundle is looked up again afterwards.
    HeldBundle held(owner);
    co_await NextFrame();
    if (Ref<AssetBundle> bundle = GetAssetBundle(owner)) {
      asset = bundle->LoadAsset(GetResourceFileName(resPath), type);
    } else {
      BLogger::Warning("AssetBundle LoadAsync failed, AbPath[{0}] Resource Name[{1}] AssetBundle is unloaded",
                       MapMd5Name(owner), resPath);
    }
  }
  // Ended before the callback, so that code called from there finds this path no longer loading.
  inFlight.End();
  loadedAction(asset);
}
