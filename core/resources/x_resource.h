// All loads of assets, and all making and releasing of scene objects, go through here. It looks into the cache and
// the object pool first, then loads: from bundles, or for developers from the folders of the sources.
//
// Paths have forward slashes and no ending: "UI/MailUI". Failed loads give null, cancelled ones call nobody.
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
  static inline float PoolWaitReuseTime = 0.2f;  // so many seconds a released object rests before its next use
  static inline bool PoolCacheFreeEnable = false;

  static Ref<Asset> LoadAsset(Path path, AssetType type, LoadFromType& from, bool logNotFound);
  template <class T>
  static Ref<T> LoadAsset(Path path, bool logNotFound = false) {
    LoadFromType ignored;
    return AssetAs<T>(LoadAsset(path, IsAsset<T>, ignored, logNotFound));
  }
  // The bytes of a text asset; nothing when there is none.
  static std::optional<std::string> LoadBin(Path path, bool logNotFound);
  // The bytes of a table of the battle. On computers a file beside the program (ResBin_fp/NAME.bytes) takes the
  // place of the packed one, so that changes can be tried out.
  static std::optional<std::string> LoadTable(Path path);
  // For a cached asset `loadedAction` is called within this call, and no routine is started.
  static Handle<Task> LoadAsync(Path resPath, AssetType type, AssetLoaded loadedAction, Ref<BAsyncOper> oper);

  // Without a pose the object stands below its parent where its template says.
  static Handle<Node> AllocOrNewInstanceGo(Path resPath, Node* parent, const std::optional<LocalPose>& pose,
                                           bool initEnable);
  // If the parent is destroyed before the object is loaded, nothing more happens.
  static Handle<Task> AllocOrNewInstanceGoAsync(Path resPath, ObjectLoaded loadedAction, Handle<Node> parent,
                                                const std::optional<LocalPose>& pose, Ref<BAsyncOper> oper,
                                                bool initEnable);
  // Releases the object: into the pool if it was recorded for that, else it is destroyed. Null is fine.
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

// Loads from the folders of the sources, but over several frames, as bundles do.
class ResourceInst : public BBehaviourSingleton<ResourceInst> {
 public:
  Handle<Task> StartLoadResourceAsync(const std::string& resPath, AssetType type,
                                      XResource::AssetLoaded loadedAction, Ref<BAsyncOper> oper);

 private:
  Routine CortLoadResource(std::string resPath, AssetType type, XResource::AssetLoaded loadedAction,
                           Ref<BAsyncOper> oper);

  Ref<LoadsInFlight> m_loading = MakeRef<LoadsInFlight>();
};
