// Keeps loaded assets by their path, so that they needn't be loaded again. Two text assets say which, and for how
// long: need_cache_list has the beginnings of paths; need_persist_list has parts of paths whose assets are never
// dropped.
#pragma once

#include <string>

#include "base/dict.h"
#include "base/list.h"
#include "core/assets/asset.h"
#include "core/singleton/b_behaviour_singleton.h"
#include "core/time/b_timer_tick.h"

// Where a cached asset came from.
enum class LoadFromType : int32_t { FROM_INVALD, FROM_ASSETBUNDLE, FROM_RESOURCE };

struct ResCacheData {
  Ref<Asset> obj;
  double cacheRefreshTime = 0;  // game time of the last use
  LoadFromType loadFromType = LoadFromType::FROM_INVALD;
  int32_t cacheExpireTime = 0;  // seconds without use until it is dropped; 0: never
  bool autoExpire() const { return cacheExpireTime > 0; }
};

// Times in seconds; 0 means never.
struct ResourceCacheConfig {
  std::string m_resPath;  // counts for all paths that begin so
  int32_t m_cacheTime = 0;
  int32_t m_maxPoolCnt = 0;  // how many scene objects are kept for later use
  int32_t m_poolGoFreeTime = 0;
  int32_t m_minPoolCnt = 0;
};

class XResCacheMgr : public BSingleton<XResCacheMgr> {
 public:
  using Path = const std::string&;

  XResCacheMgr();
  // Null when the asset isn't cached. A hit counts as a use.
  Ref<Asset> GetCacheData(Path path);
  Ref<Asset> GetCacheData(Path path, LoadFromType& loadFromType);
  bool IsResourceCached(Path path) const {
    return m_cachePool.Contains(path) || m_persistCachePool.Contains(path);
  }
  // Whether assets of this path are cached. `rules` gets the numbers for it, but no path.
  bool IsNeedCache(Path path, ResourceCacheConfig& rules) const;
  bool IsNeedPersist(Path path) const;

  // False when `asset` is null, else true.
  bool AddCache(Path path, const Ref<Asset>& asset, LoadFromType loadFromType, int32_t cacheTime,
                bool forcePersist);
  // Assets that are kept for good stay.
  void RemoveCache(Path path) { m_cachePool.Remove(path); }
  void RemoveAllCache() { m_cachePool.Clear(); }

  void RegCacheResPath(ResourceCacheConfig rules) { m_needCacheResList.push_back(std::move(rules)); }
  void RegPersistResPath(const List<std::string>& entries);
  // Reads need_cache_list and need_persist_list.
  void ReadResourceCacheConfig();

  int32_t CacheCount() const { return m_cachePool.Count(); }
  int32_t PersistCount() const { return m_persistCachePool.Count(); }
  int32_t GetCacheCount() const { return CacheCount() + PersistCount(); }
  // While paused nothing new is cached.
  bool PauseCache() const { return m_pauseCache; }
  void SetPauseCache(bool pause) { m_pauseCache = pause; }

  // The time, in seconds of the game, by which cached assets and pooled objects grow old.
  static double Now();

  void OnUpdate() { m_tickCheckExpire.OnUpdate(); }
  void CheckExpireCache();

 private:
  void ReadCacheRows(const TextAsset& text);

  Dict<std::string, ResCacheData> m_cachePool;
  Dict<std::string, ResCacheData> m_persistCachePool;
  List<ResourceCacheConfig> m_needCacheResList;
  List<std::string> m_needPersistResList;
  BTimerTick m_tickCheckExpire;
  List<std::string> m_listToDel;
  bool m_pauseCache = false;
};

// Calls XResCacheMgr in every frame.
class XResCacheBehaveCaller : public BBehaviourSingleton<XResCacheBehaveCaller> {
 public:
  void Update() override { XResCacheMgr::Instance().OnUpdate(); }
};
