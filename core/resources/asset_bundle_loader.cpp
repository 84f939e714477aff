/*
 * Brings bundles into the pool together with what they depend on, and answers questions about
 * bundles, shaders and digests. A synchronous load opens an entry in the pool, walks the
 * dependency index depth first, reads what is missing and binds it to that entry, which closes
 * when the load returns. Init prepares the ground for this in a fixed order: the file system, the
 * index, then the shader bundle. Shaders are served from a map that fills up name by name, or all
 * at once by a warmup.
 */
#include "core/resources/asset_bundle_loader.h"

#include "core/bundle/asset_bundle_depend.h"
#include "core/bundle/asset_bundle_enc_mgr.h"
#include "core/bundle/asset_bundle_file_mgr.h"
#include "core/bundle/asset_bundle_util.h"
#include "core/json/json_text.h"
#include "core/log/b_logger.h"
#include "core/resources/asset_bundle_pool.h"
#include "core/settings/game_core_config.h"
#include "core/time/game_tick_watcher.h"

// A failure returns before m_bInited is set, so Init can be called again. The shader bundle comes
// last because loading it already needs the file system and the index.
Routine AssetBundleLoader::Init(bool traceMd5, Ptr<IWebRequestABHandle> customHandler) {
  if (m_bInited) co_return;
  BLogger::Info("AssetBundle init now..");
  if (!AssetBundleFileMgr::Instance().Init()) co_return;
  Routine index = AssetBundleDepend::Instance().Init();
  co_await std::move(index);
  if (!AssetBundleDepend::Instance().IsInited()) co_return;
  AssetBundleFileMgr::Instance().ClearFileExistCache();
  SetCustomHandler(customHandler);
  Routine shaders = LoadAssetBundleAsync(AssetBundleUtil::GetShaderBundlePath(), {}, {}, 0, "", true);
  co_await std::move(shaders);
  // The warmup takes the shader bundle from the pool, so it has to follow the load above.
  if (GameCoreConfig::InitWarmupShader && !GameCoreConfig::DisableWarmupShader &&
      !GameCoreConfig::RunWebGLMode()) {
    WarmupAllShaders();
  }
  if (traceMd5) LoadMd5Map();
  m_bInited = true;
}

void AssetBundleLoader::SetCustomHandler(Ptr<IWebRequestABHandle> handler) {
  m_customHandler = handler;
  BLogger::Info("SetCustomWebRequestHandler:{0}", handler ? handler->Name() : "null");
}

void AssetBundleLoader::OnDestroy() { AssetBundleFileMgr::Instance().Destroy(); }

Ref<AssetBundle> AssetBundleLoader::GetAssetBundle(Text assetMd5Path) {
  return AssetBundlePool::Instance()->TryGetAssetBundle(assetMd5Path);
}

bool AssetBundleLoader::SyncLoadAllDependAsset(Text assetMd5Path, AssetBundleLoadFromType fromType,
                                               Text fromSource, bool persist) {
  // In web mode nothing is read here: the call succeeds only if the bundle is in the pool already
  // or was preloaded for this source.
  if (GameCoreConfig::RunWebGLMode()) {
    if (GetAssetBundle(assetMd5Path)) return true;
    if (IsWebGLPreloaded(fromType, fromSource)) {
      CheckClearLoadedPreload(fromType, fromSource);
      return true;
    }
    BLogger::ReportFatal("WebGL not support sync load assetbundle:{0}, from:{1}", assetMd5Path, fromSource);
    return false;
  }
  std::unordered_set<std::string> visited;
  OpenAbStack stack;
  return DoLoadAllDependsAsset(stack, assetMd5Path, visited, persist, fromSource);
}

// Fails only when the bundle itself can't be loaded: those on which it depends may be missing.
bool AssetBundleLoader::DoLoadAllDependsAsset(OpenAbStack& stack, Text name,
                                              std::unordered_set<std::string>& visited, bool persist,
                                              Text debugFrom) {
  AssetBundlePool& pool = *AssetBundlePool::Instance();
  Ref<AssetBundle> bundle = pool.TryGetAssetBundle(name);
  // Stops cycles and repeated visits. A name seen before answers true even if its load failed,
  // which does no harm, since the results for dependencies are ignored and the outermost name is
  // always new.
  if (!visited.insert(name).second) return true;
  if (!bundle) {
    BTickWatcher watch;
    bundle = AssetBundleWWWLoader::StartSyncLoad(name);
    if (AssetBundleUtil::traceAssetBundleDebug) {
      BLogger::Info("FastCreateAssetBundle {0} used time: {1}", name, watch.ElapseTime());
    }
    if (!bundle) return false;
    // Binding gives the new bundle a reference from the open entry, so it can't count as unused
    // while its dependencies are still being read.
    pool.BindAssetsToPool(*stack, name, bundle, persist, debugFrom);
  }
  if (pool.IsAssetBundleDependLoad(name)) return true;
  if (const List<std::string>* needed = AssetBundleDepend::Instance().GetAssetDeps(name)) {
    // If A needs B and C, and both need D, the order is A, B, D, C. D is read on behalf of B,
    // which becomes its debugFrom, and the visit from C ends at the visited check.
    for (const std::string& each : *needed) DoLoadAllDependsAsset(stack, each, visited, persist, name);
  }
  pool.MarkAssetBundleDependLoad(name);
  return true;
}

bool AssetBundleLoader::IsResourceAbExist(Text resPath) const {
  if (m_bInited)
    return IsAssetBundleExist(AssetBundleDepend::Instance().GetOwnerAbHashPathFromResourcePath(resPath));
  BLogger::ReportFatal("AssetBundleLoader is not inited");
  return false;
}

bool AssetBundleLoader::IsAssetBundleExist(Text assetMd5Path) {
  std::string ignored;
  return AssetBundleFileMgr::Instance().IsAbExist(assetMd5Path, ignored);
}

bool AssetBundleLoader::IsSceneAbExist(Text sceneName) {
  return IsAssetBundleExist(AssetBundleUtil::GetPathHash(AssetBundleUtil::NormalScenePath(sceneName)));
}

// Asks with Contains, which unlike TryGetAssetBundle doesn't renew the time of last use. An empty
// list of dependencies gives true.
bool AssetBundleLoader::IsAllDependAbLoaded(Text assetMd5Path) const {
  const List<std::string>& all = AssetBundleDepend::Instance().GetAssetAllDeps(assetMd5Path);
  const AssetBundlePool& pool = *AssetBundlePool::Instance();
  return std::all_of(all.begin(), all.end(), [&](const std::string& name) { return pool.Contains(name); });
}

bool AssetBundleLoader::IsCompressTypeAb(Text abMd5Path) {
  return AssetBundleEncMgr::Instance().IsAbCompressType(AssetBundleUtil::GetAssetBundleFileName(abMd5Path));
}

Ref<Shader> AssetBundleLoader::FindShader(Text shaderName) {
  if (const Ref<Shader>* known = m_abShaderMap.Find(shaderName)) return *known;
  // After a warmup the map is taken as complete, so a name that isn't in it is final.
  if (m_allShaderMapWarmup) return nullptr;
  Ref<AssetBundle> bundle = GetAssetBundle(AssetBundleUtil::GetShaderBundlePath());
  if (!bundle) return nullptr;
  std::string asset = AssetBundleDepend::Instance().GetShaderFileName(shaderName);
  Ref<Shader> shader;
  if (!asset.empty()) shader = AssetAs<Shader>(bundle->LoadAsset(asset, IsAsset<Shader>));
  // Stores null too when the bundle has no such shader. While the bundle itself isn't loaded, the
  // return above stores nothing, and a later call tries again.
  return m_abShaderMap[shaderName] = shader;
}

void AssetBundleLoader::WarmupAllShaders() {
  m_allShaderMapWarmup = true;
  Ref<AssetBundle> bundle = GetAssetBundle(AssetBundleUtil::GetShaderBundlePath());
  if (!bundle) return;
  BTickWatcher watch;
  List<Ref<Asset>> shaders = bundle->LoadAllAssets(IsAsset<Shader>);
  for (const Ref<Asset>& shader : shaders) m_abShaderMap.Add(shader->Name, AssetAs<Shader>(shader));
  BLogger::Info("Preload shader count:{0}, used time:{1}", shaders.Count(), watch.ElapseTime());
}

bool AssetBundleLoader::LoadMd5Map() {
  if (GameCoreConfig::RunWebGLMode()) return false;
  std::string text = AssetBundleUtil::ReadTextFile(AssetBundleUtil::m_externAssetBundleDir + "md5map.bytes");
  JsonValue value;
  std::string ignored;
  if (!ReadJson(text, value, ignored)) return false;
  const auto* root = std::get_if<Ref<VqJsonData>>(&value);
  if (!root || !*root) return false;
  auto list = AssetBundleUtil::ReadJsonKey<Ref<VqJsonData>>(**root, "list");
  if (!list || !list->IsArrayType()) return false;
  // An element without a digest ends the reading with false, but the entries added before it stay
  // in the map.
  for (const JsonValue& element : *list->m_listData) {
    const auto* entry = std::get_if<Ref<VqJsonData>>(&element);
    std::string md5 = entry && *entry ? AssetBundleUtil::ReadJsonKey<std::string>(**entry, "md5") : "";
    // Also covers an element that is no object: its digest is empty, so the line below never
    // dereferences a null entry.
    if (md5.empty()) return false;
    m_md5Map.emplace(md5, AssetBundleUtil::ReadJsonKey<std::string>(**entry, "path"));
  }
  return true;
}

// An unknown digest comes back unchanged, so log lines work without the map as well.
std::string AssetBundleLoader::MapMd5Name(Text md5) const {
  auto found = m_md5Map.find(md5);
  return found == m_md5Map.end() ? md5 : found->second;
}
