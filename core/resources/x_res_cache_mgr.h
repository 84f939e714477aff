// Loaded assets by path, so that loads need not be repeated. Two text assets say what is kept, and for how long:
// need_cache_list covers paths by how they begin, need_persist_list by what they contain; the latter stay for
// good.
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
  float cacheRefreshTime = 0;  // game time of the last use
  LoadFromType loadFromType = LoadFromType::FROM_INVALD;
  int32_t cacheExpireTime = 0;  // seconds without use; 0: never
  bool autoExpire() const { return cacheExpireTime > 0; }
};

// Times in seconds; 0 means never.
struct ResourceCacheConfig {
  std::string m_resPath;  // the beginning of the paths that it covers
  int32_t m_cacheTime = 0;
  int32_t m_maxPoolCnt = 0;  // scene objects kept for reuse
  int32_t m_poolGoFreeTime = 0;
  int32_t m_minPoolCnt = 0;
};

class XResCacheMgr : public BSingleton<XResCacheMgr> {
 public:
  using Path = const std::string&;

  XResCacheMgr();
  // None when it isn't cached. A hit restarts its time.
  Ref<Asset> GetCacheData(Path path);
  Ref<Asset> GetCacheData(Path path, LoadFromType& loadFromType);
  bool IsResourceCached(Path path) const {
    return m_cachePool.Contains(path) || m_persistCachePool.Contains(path);
  }
  // Whether the path is to be cached. `rules` gets the numbers that apply; its path isn't set.
  bool IsNeedCache(Path path, ResourceCacheConfig& rules) const;
  bool IsNeedPersist(Path path) const;

  // False only for none.
  bool AddCache(Path path, const Ref<Asset>& asset, LoadFromType loadFromType, int32_t cacheTime,
                bool forcePersist);
  // What is kept for good isn't touched.
  void RemoveCache(Path path) { m_cachePool.Remove(path); }
  void RemoveAllCache() { m_cachePool.Clear(); }

  void RegCacheResPath(ResourceCacheConfig rules) { m_needCacheResList.push_back(std::move(rules)); }
  void RegPersistResPath(const List<std::string>& entries);
  // Reads the two text assets.
  void ReadResourceCacheConfig();

  int32_t CacheCount() const { return m_cachePool.Count(); }
  int32_t PersistCount() const { return m_persistCachePool.Count(); }
  int32_t GetCacheCount() const { return CacheCount() + PersistCount(); }
  // While paused nothing new is cached.
  bool PauseCache() const { return m_pauseCache; }
  void SetPauseCache(bool pause) { m_pauseCache = pause; }

  // The game time by which cached and pooled objects grow old.
  static float Now();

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

// Drives the cache.
class XResCacheBehaveCaller : public BBehaviourSingleton<XResCacheBehaveCaller> {
 public:
  void Update() override { XResCacheMgr::Instance().OnUpdate(); }
};
