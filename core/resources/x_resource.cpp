/*
 * Turns a path into an asset, at once or over several frames, and fills the cache that later
 * requests ask first. GameCoreConfig::UseAssetBundle picks the source for both ways:
 * AssetBundleLoader, or BuiltInAssets, which the asynchronous way reaches through ResourceInst.
 * LoadTable builds on LoadBin, and that on LoadAsset. LoadAsync wraps the caller's callback, so
 * that caching and the check for a cancelled operation happen when the load ends. The remaining
 * methods pass pausing, expiry and unloading on to the cache, the object pool and the bundle pool.
 */
#include "core/resources/x_resource.h"

#include "core/assets/built_in_assets.h"
#include "core/bundle/asset_bundle_depend.h"
#include "core/bundle/asset_bundle_util.h"
#include "core/log/b_logger.h"
#include "core/resources/asset_bundle_loader.h"
#include "core/resources/asset_bundle_pool.h"
#include "core/resources/vq_resources.h"
#include "core/service/vq_platform.h"
#include "core/settings/game_core_config.h"
#include "core/strings/string_utility.h"

namespace {
// Null is not stored, so a failed load is tried again at the next request. A path that is already
// cached keeps its entry, as when two loads of it end one after the other.
void Cache(const std::string& path, const Ref<Asset>& asset, LoadFromType from) {
  XResCacheMgr& cache = XResCacheMgr::Instance();
  ResourceCacheConfig rules;
  if (asset && !cache.IsResourceCached(path) && cache.IsNeedCache(path, rules)) {
    cache.AddCache(path, asset, from, rules.m_cacheTime, false);
  }
}

// The hook is optional. Callers record before they ask the cache, so requests that the cache
// answers are reported too.
void Record(const std::string& path) {
  if (AssetBundleUtil::RecordLoadFileFunc) AssetBundleUtil::RecordLoadFileFunc(path);
}
}  // namespace

// When nothing is found, `from` still names the source that was asked. It doesn't tell whether the
// load worked; only the result does.
Ref<Asset> XResource::LoadAsset(Path path, AssetType type, LoadFromType& from, bool logNotFound) {
  from = LoadFromType::FROM_INVALD;
  if (path.empty()) {
    BLogger::Warning("load resource path is null");
    return nullptr;
  }
  Record(path);
  if (Ref<Asset> cached = XResCacheMgr::Instance().GetCacheData(path, from)) return cached;
  Ref<Asset> asset;
  if (GameCoreConfig::UseAssetBundle) {
    from = LoadFromType::FROM_ASSETBUNDLE;
    asset = AssetBundleLoader::Instance()->LoadResource(path, type, true);
  } else {
    from = LoadFromType::FROM_RESOURCE;
    asset = BuiltInAssets::Load(path, type);
  }
  Cache(path, asset, from);
  if (!asset && logNotFound) BLogger::Info("load resource[{0}] failed", path);
  return asset;
}

// A text asset without content gives an empty string, not nullopt, so callers must test the
// optional and not the text.
std::optional<std::string> XResource::LoadBin(Path path, bool logNotFound) {
  Ref<TextAsset> text = LoadAsset<TextAsset>(path);
  if (text) return text->Bytes;
  if (logNotFound) BLogger::Info("Resource.Load({0}) failed", path);
  return {};
}

std::optional<std::string> XResource::LoadTable(Path path) {
  constexpr std::string_view kPacked = "Config/", kBattle = "Config/ResBin_fp/";
  // "Config/ResBin_fp/Hero" loses the 7 characters of "Config/" and is looked for as
  // "ResBin_fp/Hero.bytes". If there is no such file, the packed table is loaded below.
  if (path.starts_with(kBattle) && VqPlatform::IsPcPlatform() && !VqPlatform::IsEditorPlatform()) {
    if (auto beside = VqResources::LoadStreamAsset(path.substr(kPacked.size()) + ".bytes")) return beside;
  }
  // The result holds its own copy of the bytes, so it outlasts the unloading that follows. A
  // missing table isn't logged here; the caller sees it only by the empty answer.
  std::optional<std::string> bytes = LoadBin(path, false);
  // A table is read only once, so its bundle needn't stay in memory.
  if (bytes) VqResources::UnloadBinResource(path);
  return bytes;
}

Handle<Task> XResource::LoadAsync(Path resPath, AssetType type, AssetLoaded loadedAction, Ref<BAsyncOper> oper) {
  std::string normal = CommHelper::NormalFilePath(resPath);
  Record(normal);
  if (Ref<Asset> cached = XResCacheMgr::Instance().GetCacheData(normal)) {
    loadedAction(cached);
    return nullptr;
  }
  // Remembers which operation asked. If this is 3 and the owner calls Begin or Cancel, the number
  // becomes 4, and `finish` drops the result. Without `oper` a load can't be cancelled.
  uint32_t operId = oper ? oper->CurrOperId() : 0;
  bool fromBundles = GameCoreConfig::UseAssetBundle;
  // The load belongs to the loader. So an asset is cached even if the owner of `loadedAction` is gone meanwhile.
  auto finish = [=](Ref<Asset> asset) {
    // Runs frames later, when the caller's arguments may be gone, so the lambda captures copies,
    // the string behind `resPath` included.
    bool cancelled = oper && !oper->IsCurrOperValid(operId);
    if (fromBundles || !cancelled) {
      Cache(resPath, asset, fromBundles ? LoadFromType::FROM_ASSETBUNDLE : LoadFromType::FROM_RESOURCE);
    }
    // After a cancel `loadedAction` isn't called, not even with null, so an owner must not count
    // on an answer.
    if (cancelled) return BLogger::Info("curr operation is cancel: {0}", resPath);
    loadedAction(asset);
  };
  if (fromBundles) {
    AssetBundleLoader* loader = AssetBundleLoader::Instance().Get();
    return loader->StartLoadResourceAsync(resPath, type, {}, AssetLoaded::Fn(loader, finish), oper);
  }
  ResourceInst* loader = ResourceInst::Instance().Get();
  return loader->StartLoadResourceAsync(resPath, type, AssetLoaded::Fn(loader, finish), oper);
}

Handle<Task> ResourceInst::StartLoadResourceAsync(const std::string& resPath, AssetType type,
                                                  XResource::AssetLoaded loadedAction, Ref<BAsyncOper> oper) {
  return StartRoutine(this, "CortLoadResource",
                      CortLoadResource(resPath, type, std::move(loadedAction), std::move(oper)));
}

// The parameters are taken by value because the routine outlives the call that starts it;
// references would dangle after the first co_await.
Routine ResourceInst::CortLoadResource(std::string resPath, AssetType type, XResource::AssetLoaded loadedAction,
                                       Ref<BAsyncOper> oper) {
  if (resPath.empty()) {
    loadedAction(nullptr);
    co_return;
  }
  if (Ref<Asset> cached = XResCacheMgr::Instance().GetCacheData(resPath)) {
    loadedAction(cached);
    co_return;
  }
  uint32_t operId = oper ? oper->CurrOperId() : 0;
  // Waits at least one frame, then for as long as too many loads run or the same path is being
  // loaded by another routine.
  do {
    co_await NextFrame();
  } while (m_loading->Count() > GameCoreConfig::ResourceMaxAsyncLoadNum || m_loading->Contains(resPath));
  // A cancel during the wait is answered with null before anything is loaded. For a call from
  // LoadAsync this goes to `finish`, which notices the cancel itself and keeps the null from the
  // caller. A later cancel doesn't stop the load.
  if (oper && !oper->IsCurrOperValid(operId) && loadedAction) {
    loadedAction(nullptr);
    co_return;
  }
  // No co_await may come between the loop's last test and this line, or another routine could
  // start on the same path.
  LoadInFlight inFlight(m_loading, resPath);
  co_await NextFrame();
  Ref<Asset> asset = BuiltInAssets::Load(resPath, type);
  // Ends the entry before the next wait and the callback, so that waiting loads aren't held up by
  // them.
  inFlight.End();
  if (asset) co_await NextFrame();
  loadedAction(asset);
}

// Bundles come first; a shader that they lack is still looked for among the built-in ones.
Ref<Shader> XResource::FindShader(Path shaderName) {
  Ref<Shader> shader;
  if (GameCoreConfig::UseAssetBundle) shader = AssetBundleLoader::Instance()->FindShader(shaderName);
  return shader ? shader : BuiltInAssets::FindShader(shaderName);
}

void XResource::SetPause(bool pause) {
  XResCacheMgr::Instance().SetPauseCache(pause);
  XGoPoolMgr::Instance()->SetPauseGoPool(pause);
}

void XResource::StartAssetBundleAutoExpire() {
  if (GameCoreConfig::UseAssetBundle) AssetBundlePool::Instance()->StartAutoExpire();
}

void XResource::StopAutoResourceExpire() {
  if (GameCoreConfig::UseAssetBundle) AssetBundlePool::Instance()->StopAutoExpire();
}

void XResource::UnloadUnusedAb(bool unloadNeverExpireAb) {
  if (GameCoreConfig::UseAssetBundle) AssetBundlePool::Instance()->UnloadAllUnused(unloadNeverExpireAb);
}

// Acts on the bundle that owns the path, not on the single asset. The path is normalised first, as
// the owner is looked up by that form.
void XResource::UnloadBinAssetBundle(Path resPath) {
  if (!GameCoreConfig::UseAssetBundle) return;
  std::string normal = CommHelper::NormalFilePath(resPath);
  std::string owner = AssetBundleDepend::Instance().GetOwnerAbHashPathFromResourcePath(normal);
  if (owner.empty()) return BLogger::Info("Find Assetbundle from respath failed: {0}", resPath);
  AssetBundlePool::Instance()->UnloadBinAssetBundle(owner);
}

void XResource::UnloadResource(Path resPath) {
  XGoPoolMgr::Instance()->FreeGoByResPath(resPath);
  XResCacheMgr::Instance().RemoveCache(resPath);
}

void XResource::FreeAllCacheAndGo() {
  // Asks for the pool only if there is one already; the cache is emptied either way.
  if (XGoPoolMgr::HasInstance()) XGoPoolMgr::Instance()->FreeAllCacheGo();
  XResCacheMgr::Instance().RemoveAllCache();
}
