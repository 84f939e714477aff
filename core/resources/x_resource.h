// Every load of an asset and every making and release of a scene object goes through here. It asks the cache and
// the object pool first, then loads: from bundles, or while developing straight from the folders of the sources.
//
// Paths have forward slashes and no ending: "UI/MailUI". A failed load gives none; a cancelled one calls nobody.
#pragma once

#include <optional>
#include <string>

#include "base/routine.h"
#include "core/resources/loads_in_flight.h"
#include "core/resources/x_go_pool_mgr.h"
#include "core/resources/x_res_cache_mgr.h"
#include "core/routine/b_async_oper.h"

struct XResource {
  using Path = const std::string&;
  using AssetLoaded = Delegate<void(Ref<Asset>)>;
  using ObjectLoaded = Delegate<void(Handle<Node>)>;

  static inline bool s_enableGoPoolRecycle = false;
  static inline float PoolWaitReuseTime = 0.2f;  // seconds that a pooled object rests
  static inline bool PoolCacheFreeEnable = false;

  static Ref<Asset> LoadAsset(Path path, AssetType type, LoadFromType& from, bool logNotFound);
  template <class T>
  static Ref<T> LoadAsset(Path path, bool logNotFound = false) {
    LoadFromType ignored;
    return AssetAs<T>(LoadAsset(path, IsAsset<T>, ignored, logNotFound));
  }
  // Nothing when there is no such text asset.
  static std::optional<std::string> LoadBin(Path path, bool logNotFound);
  // On computers a table of the battle may be tried out: a file beside the program wins over the packed one
  // (ResBin_fp/NAME.bytes).
  static std::optional<std::string> LoadTable(Path path);
  // A cached asset arrives inside the call; then no routine is started.
  static Handle<Task> LoadAsync(Path resPath, AssetType type, AssetLoaded loadedAction, Ref<BAsyncOper> oper);

  // Without a pose the object stands below its parent as its template says.
  static Handle<Node> AllocOrNewInstanceGo(Path resPath, Node* parent, const std::optional<LocalPose>& pose,
                                           bool initEnable);
  // Nothing happens when the parent is destroyed before the object comes.
  static Handle<Task> AllocOrNewInstanceGoAsync(Path resPath, ObjectLoaded loadedAction, Handle<Node> parent,
                                                const std::optional<LocalPose>& pose, Ref<BAsyncOper> oper,
                                                bool initEnable);
  // Into the pool when it was recorded for that, else it is destroyed. None is fine.
  static void FreeGameObject(Handle<Node> go, bool forceNoPool);
  static void FreeGameObject(Handle<Node> go, float delayTime, bool forceNoPool);
  static void AddRecycleGoProperty(Path resPath, Node& go, Vec3 initScale);

  static Ref<Shader> FindShader(Path shaderName);

  static void PauseAllCache() { SetPause(true); }
  static void ResumeAllCache() { SetPause(false); }
  static void StartAssetBundleAutoExpire();
  static void StopAutoResourceExpire();
  static void UnloadUnusedAb(bool unloadNeverExpireAb);
  static void UnloadBinAssetBundle(Path resPath);
  static void UnloadResource(Path resPath);
  static void FreeAllCacheAndGo();

 private:
  static void SetPause(bool pause);
};

// Loads straight from the folders over several frames.
class ResourceInst : public BBehaviourSingleton<ResourceInst> {
 public:
  Handle<Task> StartLoadResourceAsync(const std::string& resPath, AssetType type,
                                      XResource::AssetLoaded loadedAction, Ref<BAsyncOper> oper);

 private:
  Routine CortLoadResource(std::string resPath, AssetType type, XResource::AssetLoaded loadedAction,
                           Ref<BAsyncOper> oper);

  Ref<LoadsInFlight> m_loading = MakeRef<LoadsInFlight>();
};
