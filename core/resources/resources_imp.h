// The game's resource service.
#pragma once

#include "core/resources/vq_resources.h"

class ResourcesImp : public IResources {
 public:
  void DestroyObject(Handle<Object> object, float delayTime) override;
  Ref<Shader> FindShader(Path shaderName) override;
  Handle<Node> AllocGameObject(Path resPath, Node* parent, const Pose& pose, bool initEnable) override;
  void AllocGameObjectAsync(Path resPath, ObjectLoaded onLoaded, Handle<Node> parent, const Pose& pose,
                            bool initEnable, Ref<BAsyncOper> oper) override;
  std::optional<std::string> LoadStreamAsset(Path path) override;
  Ref<Asset> LoadResourceAsset(Path path, AssetType type, bool logNotFound) override;
  void LoadResourceAssetAsync(Path resPath, AssetType type, AssetLoaded onLoaded, Ref<BAsyncOper> oper) override;
  void PreloadResourceAssetAsync(Path path, Delegate<void()> onLoaded, Ref<BAsyncOper> oper) override;
  void PreloadResourceAsset(Path path) override;
  void InitCacheConfig() override;
  void SetMaxResourceLoadNum(int32_t maxLoadNum) override;
  int32_t GetMaxResourceLoadNum() override;
  void UnloadUnusedAb(bool unloadNeverExpireAb) override;
  void UnloadBinResource(Path resPath) override;
  void SetGoPoolEnable(bool enable) override;
  void SetPoolFullLog(bool enable) override;
  bool IsGoPoolEnable() override;
  void PauseAllCache() override;
  void ResumeAllCache() override;
  void FreeCacheAndPool() override;
  void StopAssetBundleAutoExpire() override;
  void StartAssetBundleAutoExpire() override;
  bool IsUseAssetBundle() override;
  int32_t GetAllAssetBundleCount() override;
  int32_t GetAssetBundleLoadingStackCount() override;
  int32_t GetGoPoolObjectCount() override;
  int32_t GetDelayFreeObjectCount() override;
  int32_t GetFreedDelayCount() override;
  void ClearAllDelayDestroy() override;
  int32_t GetCacheResourceCount() override;
  void SeeAllAssetBundle() override;
  void LoadScene(Path sceneName, bool persist) override;
  void LoadSceneAsync(Path sceneName, Delegate<void(float)> sceneProgress, Delegate<void()> onLoaded) override;
};

// For tools that run without the game: reads from the folders of the sources, caches nothing, and takes no frames.
class EditorNotRunResourcesImp : public IResources {
 public:
  void DestroyObject(Handle<Object> object, float delayTime) override;
  Ref<Shader> FindShader(Path shaderName) override;
  // Ignores `initEnable`, and without a pose also `parent`.
  Handle<Node> AllocGameObject(Path resPath, Node* parent, const Pose& pose, bool initEnable) override;
  void AllocGameObjectAsync(Path, ObjectLoaded onLoaded, Handle<Node>, const Pose&, bool,
                            Ref<BAsyncOper>) override {
    onLoaded(nullptr);
  }
  std::optional<std::string> LoadStreamAsset(Path path) override;
  Ref<Asset> LoadResourceAsset(Path path, AssetType type, bool logNotFound) override;
  void LoadResourceAssetAsync(Path, AssetType, AssetLoaded onLoaded, Ref<BAsyncOper>) override {
    onLoaded(nullptr);
  }
};
