/*
 * Holds loaded assets by path in two dictionaries: entries of m_cachePool can expire, those of
 * m_persistCachePool stay. ReadResourceCacheConfig fills the lists by which IsNeedCache and
 * IsNeedPersist decide. AddCache files an asset, GetCacheData finds it and restarts its time, and
 * CheckExpireCache, run from a timer, drops what has been unused for too long, together with the
 * scene objects that XGoPoolMgr keeps for it.
 */
#include "core/resources/x_res_cache_mgr.h"

#include "core/bundle/asset_bundle_util.h"
#include "core/log/b_logger.h"
#include "core/resources/x_go_pool_mgr.h"
#include "core/resources/x_resource.h"
#include "core/settings/game_core_config.h"
#include "engine/frame/clock.h"

namespace {
constexpr float kCheckInterval = 1;  // seconds
}  // namespace

XResCacheMgr::XResCacheMgr()
    : m_tickCheckExpire(kCheckInterval, Delegate<void()>::Of<&XResCacheMgr::CheckExpireCache>(this)) {
  // The result isn't needed; the call is here because the Update of XResCacheBehaveCaller drives
  // the timer.
  XResCacheBehaveCaller::Instance();
}

Ref<Asset> XResCacheMgr::GetCacheData(Path path, LoadFromType& loadFromType) {
  ResCacheData* entry = m_cachePool.Find(path);
  if (!entry) entry = m_persistCachePool.Find(path);
  loadFromType = entry ? entry->loadFromType : LoadFromType::FROM_INVALD;
  if (!entry) return nullptr;
  entry->cacheRefreshTime = Now();
  return entry->obj;
}

Ref<Asset> XResCacheMgr::GetCacheData(Path path) {
  LoadFromType ignored;
  return GetCacheData(path, ignored);
}

bool XResCacheMgr::IsNeedCache(Path path, ResourceCacheConfig& rules) const {
  rules = {};
  // The first matching row decides, so order matters: for "UI/Icon/a" a row "UI/" wins over a
  // later "UI/Icon/". A row with an empty path is skipped, because each path would begin with it.
  for (const ResourceCacheConfig& row : m_needCacheResList) {
    if (row.m_resPath.empty() || !path.starts_with(row.m_resPath)) continue;
    rules = {"", row.m_cacheTime, row.m_maxPoolCnt, row.m_poolGoFreeTime, row.m_minPoolCnt};
    return true;
  }
  if (!IsNeedPersist(path)) return false;
  // The other numbers stay 0, so neither a cache time nor an idle time of the pool applies.
  rules.m_maxPoolCnt = GameCoreConfig::PersistCachePoolCount;
  return true;
}

bool XResCacheMgr::IsNeedPersist(Path path) const {
  return std::any_of(m_needPersistResList.begin(), m_needPersistResList.end(),
                     [&](const std::string& entry) { return path.find(entry) != path.npos; });
}

bool XResCacheMgr::AddCache(Path path, const Ref<Asset>& asset, LoadFromType loadFromType, int32_t cacheTime,
                            bool forcePersist) {
  BLogger::Assert(loadFromType != LoadFromType::FROM_INVALD);
  if (!asset) {
    BLogger::Info("add cache failed, resPath: {0}", path);
    return false;
  }
  if (m_persistCachePool.Contains(path)) return true;
  bool persist = forcePersist || IsNeedPersist(path);
  // A cached path keeps its old asset and times, whatever is passed now. If it has become
  // persistent, its entry moves over, even while caching is paused; the copy comes before Remove,
  // since `known` points into m_cachePool.
  if (ResCacheData* known = m_cachePool.Find(path)) {
    if (!persist) return true;
    m_persistCachePool[path] = *known;
    m_cachePool.Remove(path);
    return true;
  }
  // While paused, the answer is true although nothing was stored.
  if (!m_pauseCache) (persist ? m_persistCachePool : m_cachePool)[path] = {asset, Now(), loadFromType, cacheTime};
  return true;
}

void XResCacheMgr::RegPersistResPath(const List<std::string>& entries) {
  // An asset that is already in m_cachePool moves only when AddCache is called for it again; until
  // then it can still expire.
  m_needPersistResList.insert(m_needPersistResList.end(), entries.begin(), entries.end());
}

void XResCacheMgr::CheckExpireCache() {
  const double now = Now();
  for (auto& [path, entry] : m_cachePool) {
    // An entry last used at 100 with 30 seconds to live stays at 130 and goes at the first check
    // after that.
    if (!entry.autoExpire() || now <= entry.cacheRefreshTime + entry.cacheExpireTime) continue;
    // A template stays as long as scene objects that were made from it are in use.
    if (IsAsset<GameObjectAsset>(*entry.obj) && !XGoPoolMgr::Instance()->IsNeedAutoFree(path)) {
      // Gives the template another full period, counted from this check.
      entry.cacheRefreshTime = now;
    } else {
      m_listToDel.push_back(path);
    }
  }
  for (const std::string& path : m_listToDel) {
    m_cachePool.Remove(path);
    // For a template, IsNeedAutoFree has just confirmed what FreeGoByResPath asserts. For a path
    // without a pool the call does nothing.
    XGoPoolMgr::Instance()->FreeGoByResPath(path);
  }
  m_listToDel.clear();
}

void XResCacheMgr::ReadResourceCacheConfig() {
  constexpr char kRows[] = "Config/CacheConfig/need_cache_list";
  constexpr char kPersist[] = "Config/CacheConfig/need_persist_list";
  Ref<TextAsset> rows = XResource::LoadAsset<TextAsset>(kRows);
  Ref<TextAsset> persist = XResource::LoadAsset<TextAsset>(kPersist);
  if (rows) {
    try {
      // Rows registered before a bad one stay in force, the rest are lost, and the persist list is
      // still read.
      ReadCacheRows(*rows);
    } catch (const GameError&) {
      BLogger::Warning("-------------LoadCacheAndTimeConfig failed: {0}", kRows);
    }
  }
  if (persist) RegPersistResPath(AssetBundleUtil::ReadTextStringList(persist->Text()));
}

void XResCacheMgr::ReadCacheRows(const TextAsset& text) {
  std::string error;
  Ref<VqJsonData> rows = AssetBundleUtil::ReadJsonList(text.Name, text.Text(), error);
  if (!rows) throw GameError(error);
  for (const JsonValue& value : *rows->m_listData) {
    const auto* row = std::get_if<Ref<VqJsonData>>(&value);
    if (!row || !*row || !(*row)->IsTableType()) throw GameError("a row is no object");
    auto number = [&](std::string_view key) {
      return static_cast<int32_t>(AssetBundleUtil::ReadJsonKey<int64_t>(**row, key));
    };
    RegCacheResPath({AssetBundleUtil::ReadJsonKey<std::string>(**row, "asset"), number("time"), number("poolcnt"),
                     number("poolgofreetime"), number("minpoolcnt")});
  }
}

double XResCacheMgr::Now() { return Clock::Time(); }
