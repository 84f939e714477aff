// Loads bundles with all that they depend on, and assets from them: at once, or over several frames. Everything
// runs on the main thread. When several loads want the same bundle, it is read only once.
#pragma once

#include <string>
#include <unordered_map>
#include <unordered_set>

#include "base/dict.h"
#include "base/routine.h"
#include "core/bundle/asset_preload_item.h"
#include "core/resources/async_load_node.h"
#include "core/resources/loads_in_flight.h"
#include "core/routine/b_async_oper.h"
#include "core/singleton/b_behaviour_singleton.h"

class OpenAbStack;

class AssetBundleLoader : public BBehaviourSingleton<AssetBundleLoader> {
 public:
  using Text = const std::string&;
  using Progress = Delegate<void(float)>;  // 0 to 1
  using BundleLoaded = Delegate<void(const std::string&, Ref<AssetBundle>)>;
  using AssetLoaded = Delegate<void(Ref<Asset>)>;
  using LoadFailed = Delegate<void(Ref<AssetBunderLoaderFailOper>, const std::string&)>;
  using PreloadItems = List<Ref<AssetPreloadResWebGLItem>>;

  // Opens the file system and reads the index. When one of them is missing, IsInited stays false.
  Routine Init(bool traceMd5, Ptr<IWebRequestABHandle> customHandler);
  bool IsInited() const { return m_bInited; }
  Ptr<IWebRequestABHandle> CustomHandler() const { return m_customHandler; }
  void SetCustomHandler(Ptr<IWebRequestABHandle> handler);

  // Bundles. A load that fails hands over null.
  bool SyncLoadAllDependAsset(Text assetMd5Path, AssetBundleLoadFromType fromType, Text fromSource, bool persist);
  Handle<Task> StartLoadAssetBundleAsync(Text abPath, Progress progress, BundleLoaded loadedAction, Text debugFrom,
                                         bool loadAsFast);
  static constexpr float kFrameBudget = 1.0f / 60;  // seconds
  // Spends at most `intervalDur` seconds of a frame, unless `loadAsFast` is set.
  Routine LoadAssetBundleAsync(std::string abPath, Progress progress, BundleLoaded loadedAction, float intervalDur,
                               std::string debugFrom, bool loadAsFast);
  Ref<AssetBundle> GetAssetBundle(Text assetMd5Path);

  // Assets.
  Ref<Asset> LoadResource(Text requestAsset, AssetType type, bool logNotFound);
  // All assets that the index lists for the asset's bundle. Those that can't be loaded are null.
  List<Ref<Asset>> LoadAllResource(Text requestAsset, AssetType type);
  Handle<Task> StartLoadResourceAsync(Text resPath, AssetType type, Progress progress, AssetLoaded loadedAction,
                                      Ref<BAsyncOper> oper);
  Routine LoadResoruceAsync(std::string resPath, AssetType type, Progress progress, AssetLoaded loadedAction,
                            Ref<BAsyncOper> oper);
  // The bytes of a file as it was packed, such as "art/gold.png"; nothing when no bundle has it.
  std::optional<std::string> ReadPackedFile(Text file);
  static std::string GetResourceFileName(Text resPath) { return resPath.substr(resPath.rfind('/') + 1); }
  bool IsHaveLoadingTask() const { return m_loadingResources->Count() > 0; }
  int32_t GetAsyncLoadingResourceCount() const { return m_loadingResources->Count(); }

  bool IsResourceAbExist(Text resPath) const;
  static bool IsAssetBundleExist(Text assetMd5Path);
  static bool IsSceneAbExist(Text sceneName);
  bool IsAllDependAbLoaded(Text assetMd5Path) const;
  static bool IsCompressTypeAb(Text abMd5Path);

  // All shaders come from one bundle. A name that isn't there is remembered, and not searched again.
  Ref<Shader> FindShader(Text shaderName);
  void WarmupAllShaders();
  // For log lines: which path a bundle's digest stands for.
  bool LoadMd5Map();
  std::string MapMd5Name(Text md5) const;

  // Preloading for web builds, in which nothing can be loaded at once.
  Routine PreloadWebGLResList(PreloadItems listItem, int32_t maxPreloadCountOnce,
                              Delegate<void(int32_t, int32_t)> progress, LoadFailed onLoadFailed);
  Routine PreloadStartupWebGLResList(Delegate<void(int32_t, int32_t)> process, int32_t maxPreloadCountOnce);
  void AddLoadedPreloadResource(const Ref<AssetPreloadResWebGLItem>& item);
  void CheckClearLoadedPreload(AssetBundleLoadFromType fromType, Text fromSource);
  void ClearWebGLPreload(Text groupKey);
  bool IsWebGLPreloaded(AssetBundleLoadFromType fromType, Text fromSource) const;
  bool IsCurrInPreload(Text resPath) const { return m_dictCurrPreloadResource.Contains(resPath); }
  int32_t GetPreloadResourceCount() const {
    return m_dictCurrPreloadResource.Count() + m_dictCurrPreloadScene.Count();
  }
  std::string GetAllPreloadDebugInfo(AssetBundleLoadFromType fromType) const;

  void OnDestroy() override;

 private:
  friend class LoadingQueue;
  using PreloadDict = Dict<std::string, Ref<AssetPreloadResWebGLItem>>;
  using Nodes = List<Ref<AsyncLoadNode>>;
  enum class NodeResult { Failed, NotYet, Done };
  struct QueueRules {
    float MaxInterval = 0;  // of a frame; 0: no limit
    int32_t MaxCount = 0;   // how many bundles may load at the same time; 0: all
    Ref<AssetBunderLoaderFailOper> OnFailOper;
    LoadFailed OnLoadFailed;
  };

  bool DoLoadAllDependsAsset(OpenAbStack& stack, Text name, std::unordered_set<std::string>& visited, bool persist,
                             Text debugFrom);
  // Binds bundles that are loaded already to the stack. Those that are still missing go into the queue.
  void CollectBundles(OpenAbStack& stack, Text abPath, Text debugFrom, std::unordered_set<std::string>& seen,
                      Nodes& queue);
  void CheckLoadingQueue(OpenAbStack& stack, Nodes& queue, const QueueRules& rules);
  NodeResult CheckLoadNode(OpenAbStack& stack, const Ref<AsyncLoadNode>& node, const QueueRules& rules);
  NodeResult CheckFollower(AsyncLoadNode& node);
  NodeResult StartNode(AsyncLoadNode& node);
  NodeResult RetryNode(AsyncLoadNode& node, const QueueRules& rules);
  Ref<AsyncLoadNode> AllocLoadingNode(Text abPath);
  void FreeLoadingNode(const Ref<AsyncLoadNode>& node);

  PreloadItems CollectAllAssetBundle(OpenAbStack& stack, const PreloadItems& listItem, Nodes& queue);
  void CachePreloaded(const AssetPreloadResWebGLItem& item);
  PreloadDict& GetCurrPreloadDict(AssetBundleLoadFromType fromType) {
    return fromType == AssetBundleLoadFromType::FromResource ? m_dictCurrPreloadResource : m_dictCurrPreloadScene;
  }

  bool m_bInited = false;
  Dict<std::string, Ref<Shader>> m_abShaderMap;
  bool m_allShaderMapWarmup = false;
  std::unordered_map<std::string, std::string> m_md5Map;
  Ref<LoadsInFlight> m_loadingResources = MakeRef<LoadsInFlight>();
  Ptr<IWebRequestABHandle> m_customHandler;
  PreloadDict m_dictCurrPreloadResource;
  PreloadDict m_dictCurrPreloadScene;
  std::unordered_map<std::string, Ref<AsyncLoadNode>> m_masterLoadingNode;
};

// The bundles of one load. When the load is stopped, other loads that wait for the same bundles take over.
class LoadingQueue {
 public:
  explicit LoadingQueue(AssetBundleLoader& loader) : m_loader(&loader) {}
  ~LoadingQueue();
  LoadingQueue(const LoadingQueue&) = delete;
  LoadingQueue& operator=(const LoadingQueue&) = delete;

  List<Ref<AsyncLoadNode>> Nodes;

 private:
  Handle<AssetBundleLoader> m_loader;
};
