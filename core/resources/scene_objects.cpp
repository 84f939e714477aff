// How XResource makes scene objects from templates, and releases them.
#include "core/bundle/asset_bundle_util.h"
#include "core/log/b_logger.h"
#include "core/resources/x_resource.h"
#include "core/time/game_tick_watcher.h"
#include "engine/frame/frame.h"

namespace {
Handle<Node> Instantiate(const std::string& path, const GameObjectAsset& asset, Node* parent,
                         const std::optional<LocalPose>& pose, bool initEnable) {
  Node* go = asset.Template->Clone(parent);
  if (!parent) go->EnterScene();
  if (pose) {
    go->SetPosition(pose->Position);
    go->Rotation = pose->Rotation;
  }
  XResource::AddRecycleGoProperty(path, *go, go->Scale);
  if (!initEnable) go->SetActive(false);
  return go;
}
}  // namespace

Handle<Node> XResource::AllocOrNewInstanceGo(Path resPath, Node* parent, const std::optional<LocalPose>& pose,
                                             bool initEnable) {
  if (Handle<Node> pooled = XGoPoolMgr::Instance()->AllocCacheGo(resPath, parent, pose, initEnable)) return pooled;
  Ref<GameObjectAsset> asset = LoadAsset<GameObjectAsset>(resPath, true);
  if (asset && asset->Template) return Instantiate(resPath, *asset, parent, pose, initEnable);
  BLogger::Info("XResource.Load failed, ResPath[{0}]", resPath);
  return nullptr;
}

Handle<Task> XResource::AllocOrNewInstanceGoAsync(Path resPath, ObjectLoaded loadedAction, Handle<Node> parent,
                                                  const std::optional<LocalPose>& pose, Ref<BAsyncOper> oper,
                                                  bool initEnable) {
  XGoPoolMgr* pool = XGoPoolMgr::Instance().Get();
  if (Handle<Node> pooled = pool->AllocCacheGo(resPath, parent.Get(), pose, initEnable)) {
    loadedAction(pooled);
    return nullptr;
  }
  bool hasParent = static_cast<bool>(parent);
  BTickWatcher watch;
  auto make = [=](Ref<Asset> asset) {
    if (AssetBundleUtil::traceAssetBundleDebug) {
      BLogger::Info("Load resource[{0}] usedTime:{1}", resPath, watch.ElapseTime());
    }
    if ((hasParent && !parent) || !loadedAction) return;
    Ref<GameObjectAsset> object = AssetAs<GameObjectAsset>(asset);
    bool isThere = object && object->Template;
    loadedAction(isThere ? Instantiate(resPath, *object, parent.Get(), pose, initEnable) : nullptr);
  };
  return LoadAsync(resPath, IsAsset<GameObjectAsset>, AssetLoaded::Fn(pool, make), std::move(oper));
}

void XResource::AddRecycleGoProperty(Path resPath, Node& go, Vec3 initScale) {
  ResourceCacheConfig rules;
  if (!s_enableGoPoolRecycle || !XResCacheMgr::Instance().IsNeedCache(resPath, rules)) return;
  if (rules.m_maxPoolCnt > 0) XGoPoolMgr::Instance()->AddNewRecycleProperty(go, resPath, initScale);
}

void XResource::FreeGameObject(Handle<Node> go, bool forceNoPool) { FreeGameObject(go, 0, forceNoPool); }

void XResource::FreeGameObject(Handle<Node> go, float delayTime, bool forceNoPool) {
  if (!go || (!forceNoPool && XGoPoolMgr::Instance()->IsReleased(*go))) return;
  std::optional<GoProperty> property;
  if (s_enableGoPoolRecycle) property = XGoPoolMgr::Instance()->IsNeedRecycle(*go, forceNoPool);
  if (property) {
    XGoPoolMgr::Instance()->DelayDestroy(*go, *property, delayTime);
  } else {
    DestroyLater(go, delayTime);
  }
}
