#include "core/resources/resources_imp.h"

#include "core/assets/built_in_assets.h"
#include "core/bundle/asset_bundle_util.h"
#include "core/log/b_logger.h"
#include "core/resources/asset_bundle_pool.h"
#include "core/resources/scene_loader.h"
#include "core/resources/x_resource.h"
#include "core/settings/game_core_config.h"
#include "engine/content/content.h"
#include "engine/frame/frame.h"

namespace {
std::optional<std::string> ReadStreamAsset(const std::string& path) {
  std::string bytes = AssetBundleUtil::ReadFile(Content::Path(path));
  return bytes.empty() ? std::nullopt : std::optional(std::move(bytes));
}

bool IsGoodType(AssetType type) {
  if (!type) BLogger::ReportFatal("Invalid asset type");
  return type;
}
}  // namespace

void ResourcesImp::DestroyObject(Handle<Object> object, float delayTime) {
  if (Node* go = dynamic_cast<Node*>(object.Get())) return XResource::FreeGameObject(go, delayTime, false);
  DestroyLater(object, delayTime);
}

Ref<Shader> ResourcesImp::FindShader(Path shaderName) { return XResource::FindShader(shaderName); }

Handle<Node> ResourcesImp::AllocGameObject(Path resPath, Node* parent, const Pose& pose, bool initEnable) {
  return XResource::AllocOrNewInstanceGo(resPath, parent, pose, initEnable);
}

void ResourcesImp::AllocGameObjectAsync(Path resPath, ObjectLoaded onLoaded, Handle<Node> parent, const Pose& pose,
                                        bool initEnable, Ref<BAsyncOper> oper) {
  // Without a pose the object stands at its parent's origin, unlike one that is made at once.
  XResource::AllocOrNewInstanceGoAsync(resPath, std::move(onLoaded), parent, pose.value_or(LocalPose()),
                                       std::move(oper), initEnable);
}

std::optional<std::string> ResourcesImp::LoadStreamAsset(Path path) { return ReadStreamAsset(path); }

Ref<Asset> ResourcesImp::LoadResourceAsset(Path path, AssetType type, bool logNotFound) {
  LoadFromType ignored;
  return IsGoodType(type) ? XResource::LoadAsset(path, type, ignored, logNotFound) : nullptr;
}

void ResourcesImp::LoadResourceAssetAsync(Path resPath, AssetType type, AssetLoaded onLoaded,
                                          Ref<BAsyncOper> oper) {
  XResource::LoadAsync(resPath, type, std::move(onLoaded), std::move(oper));
}

void ResourcesImp::PreloadResourceAssetAsync(Path path, Delegate<void()> onLoaded, Ref<BAsyncOper> oper) {
  auto pass = [onLoaded](Ref<Asset>) { onLoaded(); };
  XResource::LoadAsync(path, IsAsset<Asset>, AssetLoaded::Fn(this, pass), std::move(oper));
}

void ResourcesImp::PreloadResourceAsset(Path path) { LoadResourceAsset(path, IsAsset<Asset>, false); }
void ResourcesImp::InitCacheConfig() { XResCacheMgr::Instance().ReadResourceCacheConfig(); }
void ResourcesImp::SetMaxResourceLoadNum(int32_t maxLoadNum) {
  GameCoreConfig::ResourceMaxAsyncLoadNum = maxLoadNum;
}
int32_t ResourcesImp::GetMaxResourceLoadNum() { return GameCoreConfig::ResourceMaxAsyncLoadNum; }
void ResourcesImp::UnloadUnusedAb(bool unloadNeverExpireAb) { XResource::UnloadUnusedAb(unloadNeverExpireAb); }

void ResourcesImp::UnloadBinResource(Path resPath) {
  XResource::UnloadResource(resPath);
  XResource::UnloadBinAssetBundle(resPath);
}

void ResourcesImp::SetGoPoolEnable(bool enable) { XResource::s_enableGoPoolRecycle = enable; }
void ResourcesImp::SetPoolFullLog(bool enable) { XGoPoolMgr::Instance()->LogWhenPoolFull = enable; }
bool ResourcesImp::IsGoPoolEnable() { return XResource::s_enableGoPoolRecycle; }
void ResourcesImp::PauseAllCache() { XResource::PauseAllCache(); }
void ResourcesImp::ResumeAllCache() { XResource::ResumeAllCache(); }
void ResourcesImp::FreeCacheAndPool() { XResource::FreeAllCacheAndGo(); }
void ResourcesImp::StopAssetBundleAutoExpire() { XResource::StopAutoResourceExpire(); }
void ResourcesImp::StartAssetBundleAutoExpire() { XResource::StartAssetBundleAutoExpire(); }
bool ResourcesImp::IsUseAssetBundle() { return GameCoreConfig::UseAssetBundle; }

int32_t ResourcesImp::GetAllAssetBundleCount() {
  return IsUseAssetBundle() ? AssetBundlePool::Instance()->GetAllAssetBundleCount() : 0;
}
int32_t ResourcesImp::GetAssetBundleLoadingStackCount() {
  return IsUseAssetBundle() ? AssetBundlePool::Instance()->GetStat().abLoadingStackCount : 0;
}
int32_t ResourcesImp::GetGoPoolObjectCount() { return XGoPoolMgr::Instance()->TotalPoolObjectCount(); }
int32_t ResourcesImp::GetDelayFreeObjectCount() { return XGoPoolMgr::Instance()->DelayDestroyCount(); }
int32_t ResourcesImp::GetFreedDelayCount() { return XGoPoolMgr::Instance()->FreedDestroyCount(); }
void ResourcesImp::ClearAllDelayDestroy() { XGoPoolMgr::Instance()->ClearAllDelayDestroy(); }
int32_t ResourcesImp::GetCacheResourceCount() { return XResCacheMgr::Instance().GetCacheCount(); }

void ResourcesImp::SeeAllAssetBundle() {
  if (IsUseAssetBundle()) BLogger::Warning("{0}", AssetBundlePool::Instance()->GetAllAssetBundleDebugInfo());
}

void ResourcesImp::LoadScene(Path sceneName, bool persist) { ZundaSceneLoader::LoadScene(sceneName, persist); }

void ResourcesImp::LoadSceneAsync(Path sceneName, Delegate<void(float)> sceneProgress, Delegate<void()> onLoaded) {
  StartRoutine(ResourceInst::Instance().Get(), "LoadSceneAsync",
               ZundaSceneLoader::LoadSceneAsync(sceneName, std::move(sceneProgress), std::move(onLoaded)));
}

void EditorNotRunResourcesImp::DestroyObject(Handle<Object> object, float delayTime) {
  DestroyLater(object, delayTime);
}

Ref<Shader> EditorNotRunResourcesImp::FindShader(Path shaderName) { return BuiltInAssets::FindShader(shaderName); }

Handle<Node> EditorNotRunResourcesImp::AllocGameObject(Path resPath, Node* parent, const Pose& pose, bool) {
  Ref<GameObjectAsset> asset =
      AssetAs<GameObjectAsset>(LoadResourceAsset(resPath, IsAsset<GameObjectAsset>, false));
  return asset ? asset->Template->Clone(pose ? parent : nullptr) : nullptr;
}

std::optional<std::string> EditorNotRunResourcesImp::LoadStreamAsset(Path path) { return ReadStreamAsset(path); }

Ref<Asset> EditorNotRunResourcesImp::LoadResourceAsset(Path path, AssetType type, bool) {
  return IsGoodType(type) ? BuiltInAssets::Load(path, type) : nullptr;
}
