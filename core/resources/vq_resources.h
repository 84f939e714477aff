// Where the game asks for its assets and scene objects:
//
//   Ref<TextAsset> text = VqResources::LoadResourceAsset<TextAsset>("Config/BindText");
//   Handle<Node> window = VqResources::AllocGameObject("UI/MailUI", parent);
//
// Without a registered service every load answers null. A load over several frames can be cancelled by a
// BAsyncOper: then its callback isn't called.
#pragma once

#include <optional>
#include <string>

#include "base/delegate.h"
#include "core/assets/asset.h"
#include "core/resources/x_go_pool_mgr.h"
#include "core/routine/b_async_oper.h"
#include "core/singleton/base_cls_template.h"

class IResources {
 public:
  using Path = const std::string&;
  using AssetLoaded = Delegate<void(Ref<Asset>)>;
  using ObjectLoaded = Delegate<void(Handle<Node>)>;
  using Pose = std::optional<LocalPose>;

  virtual ~IResources() = default;
  virtual void DestroyObject(Handle<Object> object, float delayTime) = 0;
  virtual Ref<Shader> FindShader(Path shaderName) = 0;
  virtual Handle<Node> AllocGameObject(Path resPath, Node* parent, const Pose& pose, bool initEnable) = 0;
  virtual void AllocGameObjectAsync(Path resPath, ObjectLoaded onLoaded, Handle<Node> parent, const Pose& pose,
                                    bool initEnable, Ref<BAsyncOper> oper) = 0;
  virtual std::optional<std::string> LoadStreamAsset(Path path) = 0;
  virtual Ref<Asset> LoadResourceAsset(Path path, AssetType type, bool logNotFound) = 0;
  virtual void LoadResourceAssetAsync(Path resPath, AssetType type, AssetLoaded onLoaded,
                                      Ref<BAsyncOper> oper) = 0;
  virtual void PreloadResourceAssetAsync(Path, Delegate<void()>, Ref<BAsyncOper>) {}
  virtual void PreloadResourceAsset(Path) {}
  virtual void InitCacheConfig() {}
  virtual void SetMaxResourceLoadNum(int32_t) {}
  virtual int32_t GetMaxResourceLoadNum() { return 0; }
  virtual void UnloadUnusedAb(bool /*unloadNeverExpireAb*/) {}
  virtual void UnloadBinResource(Path) {}
  virtual void SetGoPoolEnable(bool) {}
  virtual void SetPoolFullLog(bool) {}
  virtual bool IsGoPoolEnable() { return false; }
  virtual void PauseAllCache() {}
  virtual void ResumeAllCache() {}
  virtual void FreeCacheAndPool() {}
  virtual void StopAssetBundleAutoExpire() {}
  virtual void StartAssetBundleAutoExpire() {}
  virtual bool IsUseAssetBundle() { return false; }
  virtual int32_t GetAllAssetBundleCount() { return 0; }
  virtual int32_t GetAssetBundleLoadingStackCount() { return 0; }
  virtual int32_t GetGoPoolObjectCount() { return 0; }
  virtual int32_t GetDelayFreeObjectCount() { return 0; }
  virtual int32_t GetFreedDelayCount() { return 0; }
  virtual void ClearAllDelayDestroy() {}
  virtual int32_t GetCacheResourceCount() { return 0; }
  virtual void SeeAllAssetBundle() {}
  virtual void LoadScene(Path /*sceneName*/, bool /*persist*/) {}
  virtual void LoadSceneAsync(Path /*sceneName*/, Delegate<void(float)> /*sceneProgress*/,
                              Delegate<void()> /*onLoaded*/) {}
};

struct VqResources : BaseClsTemplate<IResources> {
  using Path = IResources::Path;
  using Pose = IResources::Pose;
  using ObjectLoaded = IResources::ObjectLoaded;

  // Assets.
  static Ref<Asset> LoadResourceAsset(Path path, AssetType type);
  template <class T>
  static Ref<T> LoadResourceAsset(Path path) {
    return AssetAs<T>(LoadResourceAsset(path, IsAsset<T>));
  }
  static std::optional<std::string> LoadTextResource(Path path);
  static std::optional<AnimationCurve> LoadAnimationCurve(Path path);
  // For a cached asset `onLoaded` is called within this call. Without a service it gets null, also at once.
  static void LoadResourceAssetAsync(Path path, AssetType type, IResources::AssetLoaded onLoaded,
                                     Ref<BAsyncOper> oper = {});
  template <class T>
  static void LoadResourceAssetAsync(Path path, Delegate<void(Ref<T>)> onLoaded, Ref<BAsyncOper> oper = {}) {
    auto pass = [onLoaded](Ref<Asset> asset) { onLoaded(AssetAs<T>(asset)); };
    LoadResourceAssetAsync(path, IsAsset<T>, IResources::AssetLoaded::Fn(&m_imp, pass), std::move(oper));
  }
  static void LoadAnimationCurveAsync(Path path, Delegate<void(std::optional<AnimationCurve>)> loaded,
                                      Ref<BAsyncOper> oper = {});
  static void PreloadResourceAsset(Path path) {
    if (!path.empty()) Service().PreloadResourceAsset(path);
  }
  // `onLoaded` is called even if there is no such asset.
  static void PreloadResourceAssetAsync(Path path, Delegate<void()> onLoaded, Ref<BAsyncOper> oper = {});
  static Ref<Shader> FindShader(Path shaderName) { return Service().FindShader(shaderName); }
  // Files that were installed without being packed.
  static std::optional<std::string> LoadStreamAsset(Path path) { return Service().LoadStreamAsset(path); }
  // The text of such a file, up to the first zero byte.
  static std::optional<std::string> LoadStreamTextAsset(Path path);

  // Scene objects. Without a pose they stand below their parent as their template says.
  static Handle<Node> AllocGameObject(Path resPath, Node* parent, const Pose& pose = {});
  static void AllocGameObjectAsync(Path resPath, ObjectLoaded onLoaded, Handle<Node> parent = {},
                                   Ref<BAsyncOper> oper = {}, const Pose& pose = {}, bool initEnable = true) {
    Service().AllocGameObjectAsync(resPath, std::move(onLoaded), parent, pose, initEnable, std::move(oper));
  }
  // Released scene objects may be kept for later use. Null is fine.
  static void DestroyObject(Handle<Object> object, float delayTime = 0) {
    Service().DestroyObject(object, delayTime);
  }
  static void LoadScene(Path sceneName, bool persist) { Service().LoadScene(sceneName, persist); }
  static void LoadSceneAsync(Path sceneName, Delegate<void(float)> sceneProgress, Delegate<void()> onLoaded) {
    Service().LoadSceneAsync(sceneName, std::move(sceneProgress), std::move(onLoaded));
  }

  // Memory.
  static void InitCacheConfig() { Service().InitCacheConfig(); }
  static void UnloadUnusedAb(bool unloadNeverExpireAb) { Service().UnloadUnusedAb(unloadNeverExpireAb); }
  static void UnloadBinResource(Path resPath) { Service().UnloadBinResource(resPath); }
  static void FreeCacheAndPool() { Service().FreeCacheAndPool(); }
  static void PauseAllCache() { Service().PauseAllCache(); }
  static void ResumeAllCache() { Service().ResumeAllCache(); }
  static void ClearAllDelayDestroy() { Service().ClearAllDelayDestroy(); }
  static void SetGoPoolEnable(bool enable) { Service().SetGoPoolEnable(enable); }
  static void SetPoolFullLog(bool enable) { Service().SetPoolFullLog(enable); }
  static void StartAssetBundleAutoExpire() { Service().StartAssetBundleAutoExpire(); }
  static void StopAssetBundleAutoExpire() { Service().StopAssetBundleAutoExpire(); }
  static void SetPersistPoolMaxCount(int32_t count);

  static bool IsUseAssetBundle() { return Service().IsUseAssetBundle(); }
  static bool IsGoPoolEnable() { return Service().IsGoPoolEnable(); }
  static int32_t GetAllAssetBundleCount() { return Service().GetAllAssetBundleCount(); }
  static int32_t GetAssetBundleLoadingStackCount() { return Service().GetAssetBundleLoadingStackCount(); }
  static int32_t GetGoPoolObjectCount() { return Service().GetGoPoolObjectCount(); }
  static int32_t GetDelayFreeObjectCount() { return Service().GetDelayFreeObjectCount(); }
  static int32_t GetFreedDelayCount() { return Service().GetFreedDelayCount(); }
  static int32_t GetCacheResourceCount() { return Service().GetCacheResourceCount(); }
  static void SeeAllAssetBundle() { Service().SeeAllAssetBundle(); }

  // These have nothing to do: reference counts free what nobody uses, and there is no script machine.
  static void UnloadUnusedAssets() {}
  static void CollectGC() {}
  static void MarkResourceHotUnload(Path) {}
  static int32_t GetLuaMemUsed() { return 0; }
  static bool IsLuaGcRunning() { return false; }

  // False, with a line in the log, when the asset has to be preloaded first (web builds).
  static bool IsCanSyncLoad(Path resPath);

 private:
  static IResources& Service();
};
