// All loaded bundles. The pool counts who needs each of them, and unloads those that nobody has used for a while.
//
// A load opens an entry (OpenAbStack), binds every bundle that it touches to it, and closes it at the end: from
// then on each new bundle holds a reference on those that it depends on. A bundle without references is unused.
#pragma once

#include <set>
#include <string>
#include <unordered_set>

#include "base/dict.h"
#include "base/routine.h"
#include "core/resources/asset_bundle_info.h"
#include "core/singleton/b_behaviour_singleton.h"

// The names of all bundles that a load has touched, in order.
struct AssetBundleLoadStackItem : RefCounted {
  List<std::string> m_listAbPath;
  std::unordered_set<std::string> m_listMerge;

  // False when the name is there already.
  bool PushAssetBundle(const std::string& name) {
    if (!m_listMerge.insert(name).second) return false;
    m_listAbPath.push_back(name);
    return true;
  }
  void Reset() {
    m_listAbPath.clear();
    m_listMerge.clear();
  }
};

// Times in seconds.
struct AssetBundlePoolConfig {
  static inline float AutoCheckFreeAssetBundleInterval = 0.5f;
  static inline float AutoFreeAssetBundleExpireTime = 20;
  static inline int32_t AutoFreeMaxFreeAssetOnce = 4;  // counts from 0, so 5 bundles at once
  static inline float AutoFreeMaxDurOnce = 0.001f;
};

struct AssetBundlePoolStat {
  int32_t assetBundleCount = 0;
  int32_t noClearnAssetBundleCout = 0;
  int32_t shareAssetBundleCount = 0;
  int32_t abLoadingStackCount = 0;
  int32_t abUnusedCount = 0;
  int32_t prefabCacheCount = 0;
  int32_t loadingResourceCount = 0;
};

class AssetBundlePool : public BBehaviourSingleton<AssetBundlePool> {
 public:
  using Name = const std::string&;

  // Null when the bundle isn't loaded. Else this counts as a use of it.
  Ref<AssetBundle> TryGetAssetBundle(Name name);
  bool Contains(Name name) const { return m_allAssetBundle.Contains(name); }
  int32_t GetAllAssetBundleCount() const { return m_allAssetBundle.Count(); }

  // These answer false when the bundle isn't loaded.
  bool AddRef(Name name, Name source);
  void DecRef(Name name, Name source);

  Ref<AssetBundleLoadStackItem> PushAbStack();
  void BindAbToStack(AssetBundleLoadStackItem& item, Name name);
  void PopAbStatck(const Ref<AssetBundleLoadStackItem>& item);
  void BindAssetsToPool(AssetBundleLoadStackItem& item, Name name, const Ref<AssetBundle>& bundle, bool persist,
                        Name debugFrom);

  bool IsAssetBundleDependLoad(Name name) const;
  void MarkAssetBundleDependLoad(Name name);
  // Bundles whose names begin with one of these are never unloaded, nor are the bundles on which they depend.
  void RegPersistAssetBundlePath(const List<std::string>& names);
  bool IsNeedPersistAb(Name name) const;
  static bool IsUnusedAb(const AssetBundleInfo& info) { return !info.m_persist && info.RefCnt() < 1; }

  void UnloadAllUnused(bool needClearNeverExpireAb);
  // Unloads the bundle in a later frame, if nobody uses it then.
  void UnloadBinAssetBundle(Name name);
  // These unload bundles even if somebody still needs them.
  void ForceUnloadBinAssetBundle(Name name);
  void ForceUnloadAll();

  // From 10 seconds after this call on, unused bundles are unloaded by and by.
  void StartAutoExpire();
  void StopAutoExpire() { m_startAutoExpireTime = 0; }

  void PushAssetBundlePreloadTask(const Ref<AbResDepAssetData>& task);
  void LoadAllForUnload(const AssetBundleInfo& info);
  void MarkAssetBundleUnloadHot(Name name);

  const AssetBundlePoolStat& GetStat();
  List<std::string> GetAllPersistAssetBundle() const;
  List<std::string> GetAllNoExpireCacheAssetBundle() const { return m_neverExpireAssetBundleList; }
  std::string GetAllAssetBundleDebugInfo() const;

  void Start() override;

 private:
  AssetBundleInfo* Find(Name name) const;
  void AddRef(AssetBundleInfo& info, Name source);
  void DecRef(AssetBundleInfo& info, Name source);
  void RefToAllDependAb(AssetBundleInfo& info);
  void DecAllDependRef(AssetBundleInfo& info);
  void ForgetNeverExpire();
  // Takes its own reference, because the one in the pool is removed first.
  void FreeAssetBundle(Ref<AssetBundleInfo> info);

  Routine CortCheckExpireAb();
  void BatFreeWaitUnloadAb();
  bool MayExpireNow() const;
  void FreeExpired();

  Dict<std::string, Ref<AssetBundleInfo>> m_allAssetBundle;
  std::set<std::string> m_persitAssetBundle;
  List<std::string> m_neverExpireAssetBundleList;
  AssetBundlePoolStat m_stat;
  List<std::string> m_mapNeedPersistPath;
  List<Ref<AssetBundleLoadStackItem>> m_listAllocStack;
  std::set<std::string> m_unusedRefAbSet;
  double m_startAutoExpireTime = 0;
  List<std::string> m_waitUnloadAbList;
  int32_t m_unloadWaitLastFrame = 0;
};

// An entry of the pool for a running load. It closes when its scope ends, however the load ends.
class OpenAbStack {
 public:
  OpenAbStack() : m_item(AssetBundlePool::Instance()->PushAbStack()) {}
  ~OpenAbStack();
  OpenAbStack(const OpenAbStack&) = delete;
  OpenAbStack& operator=(const OpenAbStack&) = delete;

  AssetBundleLoadStackItem& operator*() const { return *m_item; }
  void Close() { AssetBundlePool::Instance()->PopAbStatck(m_item); }

 private:
  Ref<AssetBundleLoadStackItem> m_item;
};
