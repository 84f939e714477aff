/*
 * Keeps released scene objects inactive under a root node, by asset path, and hands them out again
 * in place of new ones. m_goProperty has the records of objects in use and of waiting ones;
 * m_cacheGo has the free objects of a path and, in m_goRefCnt, the number of its records. An
 * object is recorded by AddNewRecycleProperty, checked by IsNeedRecycle, pooled by AddCacheGo,
 * directly or after DelayDestroy, and taken out by AllocCacheGo. Update ends the delays and
 * empties idle pools, while LateUpdate sets the time with which objects are stamped.
 */
#include "core/resources/x_go_pool_mgr.h"

#include "core/log/b_logger.h"
#include "core/resources/x_res_cache_mgr.h"
#include "core/resources/x_resource.h"

namespace {
constexpr float kAtOnce = 0.001f, kForgetInterval = 1;  // seconds

// Gives a used object the place of a new one, whatever has changed on it.
void PlaceLike(const Node& original, Node& go) {
  if (original.GetRect()) {
    go.AddRect() = *original.GetRect();
  } else {
    go.SetPosition(original.Position());
  }
  go.Rotation = original.Rotation;
}
}  // namespace

void XGoPoolMgr::Awake() {
  m_poolRootTrans = new Node("_XG_GO_POOL_ROOT");
  m_poolRootTrans->EnterScene(true);
}

void XGoPoolMgr::OnDestroy() { m_poolRootTrans = nullptr; }

GoPoolNode& XGoPoolMgr::GetOrNewResourceNode(Path resPath) {
  if (GoPoolNode* known = m_cacheGo.Find(resPath)) return *known;
  ResourceCacheConfig rules;
  // The answer is ignored: for a path without a rule the numbers are all 0, and then AddCacheGo
  // keeps no object. The rules are read only when the pool is created, so rules registered later
  // don't change it.
  XResCacheMgr::Instance().IsNeedCache(resPath, rules);
  GoPoolNode& pool = m_cacheGo[resPath];
  pool.m_maxCacheCnt = rules.m_maxPoolCnt;
  pool.m_cacheFreeTime = rules.m_poolGoFreeTime;
  pool.m_minCacheCnt = rules.m_minPoolCnt;
  return pool;
}

Handle<Node> XGoPoolMgr::AllocCacheGo(Path resPath, Node* parent, const std::optional<LocalPose>& pose,
                                      bool initEnable) {
  GoPoolNode* pool = m_cacheGo.Find(resPath);
  if (!pool) return nullptr;
  // This question also keeps the asset in the cache, as long as objects made from it are used again.
  Ref<GameObjectAsset> asset = AssetAs<GameObjectAsset>(XResCacheMgr::Instance().GetCacheData(resPath));
  List<Handle<Node>>& free = pool->m_listGo;
  // Fills the gap with the last handle, so the order of the list is not kept. The loop doesn't
  // advance `i` after a take, because another object stands there now.
  auto take = [&](size_t index) {
    free[index] = free.back();
    free.pop_back();
    --m_totalPoolObjectCount;
  };
  for (size_t i = 0; i < free.size();) {
    Handle<Node> go = free[i];
    if (!go) {
      take(i);
      continue;
    }
    auto found = m_goProperty.find(go->InstanceId());
    if (found == m_goProperty.end()) {
      BLogger::Warning("AllocCacheGo Find property failed, bug [{0}]", go->Name);
      take(i);
      continue;
    }
    GoProperty& property = found->second;
    // Skips objects that came in too recently. With a PoolWaitReuseTime of 0.5 and m_frameTime at
    // 10, one stamped 9.7 has to wait and one stamped 9.4 is taken. Even with 0, an object that
    // came in since the last LateUpdate waits, because both times are equal.
    if (property.frameTime >= m_frameTime - XResource::PoolWaitReuseTime && property.frameTime <= m_frameTime) {
      ++i;
      continue;
    }
    take(i);
    property.isReleased = false;
    go->SetParent(parent, false);
    if (!parent) go->EnterScene();
    if (asset && asset->Template) PlaceLike(*asset->Template, *go);
    // Comes after PlaceLike, so that a given pose wins over the template's.
    if (pose) {
      go->SetPosition(pose->Position);
      go->Rotation = pose->Rotation;
    }
    go->Scale = property.initScale;
    go->Layer = property.layer;
    go->SetActive(initEnable);
    // Without a record IsNeedRecycle refuses the object at its next release, so a paused pool
    // drains. `property` is dangling after this call.
    if (m_pauseGoPool) RemoveGoProperty(go->InstanceId());
    return go;
  }
  return nullptr;
}

bool XGoPoolMgr::IsReleased(const Node& go) const {
  const auto found = m_goProperty.find(go.InstanceId());
  return found != m_goProperty.end() && found->second.isReleased;
}

bool XGoPoolMgr::AddCacheGo(Path resPath, Node& go, GoProperty property) {
  // After OnDestroy there is no root to hold the object, so it is destroyed instead.
  if (!m_poolRootTrans) {
    DoDestroy(go);
    return false;
  }
  go.SetActive(false);
  GoPoolNode& pool = GetOrNewResourceNode(resPath);
  // With a maximum of 2 the third waiting object is destroyed, and with 0 the first one already.
  if (pool.m_listGo.Count() >= pool.m_maxCacheCnt) {
    if (LogWhenPoolFull) {
      BLogger::Info("cache is full, ResPath[{0}] Max cache count:{1}", resPath, pool.m_maxCacheCnt);
    }
    DoDestroy(go);
    return false;
  }
  pool.m_listGo.push_back(&go);
  go.SetParent(m_poolRootTrans.Get(), false);
  property.frameID = m_frameID;
  property.frameTime = m_frameTime;
  property.isReleased = true;
  // Only an arrival restarts the idle time; taking an object out doesn't.
  if (pool.m_cacheFreeTime != 0) pool.m_poolGoRefreshTime = m_frameTime;
  ++m_totalPoolObjectCount;
  AddGoProperty(go.InstanceId(), property);
  return true;
}

void XGoPoolMgr::DelayDestroy(Node& go, const GoProperty& property, float delayTime) {
  if (delayTime <= kAtOnce) {
    AddCacheGo(property.resPath, go, property);
    return;
  }
  // IsReleased answers true from now on, but the object stays active and is not in m_listGo yet,
  // so IsNeedAutoFree still counts it as in use.
  if (const auto found = m_goProperty.find(go.InstanceId()); found != m_goProperty.end()) {
    found->second.isReleased = true;
  }
  const double due = XResCacheMgr::Now() + delayTime;
  // Of objects with the same time the newest comes out first, so it goes behind the others.
  auto place = std::find_if(m_delayDestroyList.begin(), m_delayDestroyList.end(),
                            [&](const DelayDestroyGo& other) { return other.m_destroyTime < due; });
  // The list runs from the latest time to the soonest: 6 put into 9, 7, 5 gives 9, 7, 6, 5. Update
  // can therefore look at the last entry alone.
  m_delayDestroyList.insert(place, {property, &go, go.InstanceId(), due});
}

void XGoPoolMgr::AddNewRecycleProperty(Node& go, Path resPath, Vec3 initScale) {
  if (!m_pauseGoPool)
    AddGoProperty(go.InstanceId(), {.resPath = resPath,
                                    .layer = go.Layer,
                                    .frameID = m_frameID,
                                    .frameTime = m_frameTime,
                                    .initScale = initScale,
                                    .go = &go});
}

void XGoPoolMgr::AddGoProperty(int32_t instanceId, const GoProperty& property) {
  // `second` is true only for a new id. Replacing a record, as happens when a recorded object
  // comes into the pool, must not count it twice.
  if (m_goProperty.insert_or_assign(instanceId, property).second) {
    ++GetOrNewResourceNode(property.resPath).m_goRefCnt;
  }
}

void XGoPoolMgr::RemoveGoProperty(int32_t instanceId) {
  auto found = m_goProperty.find(instanceId);
  if (found == m_goProperty.end()) return;
  --GetOrNewResourceNode(found->second.resPath).m_goRefCnt;
  m_goProperty.erase(found);
}

std::optional<GoProperty> XGoPoolMgr::IsNeedRecycle(const Node& go, bool forceNoPool) {
  auto found = m_goProperty.find(go.InstanceId());
  if (found == m_goProperty.end()) return {};
  if (!m_pauseGoPool && !forceNoPool && XResCacheMgr::Instance().IsResourceCached(found->second.resPath)) {
    // The caller gets a copy, which stays valid when AddCacheGo finds the pool full and removes
    // the record.
    return found->second;
  }
  RemoveGoProperty(go.InstanceId());
  return {};
}

bool XGoPoolMgr::IsNeedAutoFree(Path resPath) const {
  const GoPoolNode* pool = m_cacheGo.Find(resPath);
  // With 3 records, 3 waiting objects give true and 2 give false. A path without a pool gives
  // true.
  return !pool || pool->m_listGo.Count() >= pool->m_goRefCnt;
}

bool XGoPoolMgr::IsExistInCache(Path resPath) const {
  const GoPoolNode* pool = m_cacheGo.Find(resPath);
  return pool && pool->m_goRefCnt > 0;
}

void XGoPoolMgr::DoDestroy(Node& go) {
  // The record goes first, while the object can still be asked for its id.
  RemoveGoProperty(go.InstanceId());
  Destroy(&go);
}

void XGoPoolMgr::DestroyPooled(GoPoolNode& pool) {
  // The pool must still be in m_cacheGo here, because DoDestroy lowers its m_goRefCnt through
  // GetOrNewResourceNode, which would otherwise create it anew. Callers remove it afterwards.
  List<Handle<Node>> objects = std::exchange(pool.m_listGo, {});
  m_totalPoolObjectCount -= objects.Count();
  for (Handle<Node> go : objects) {
    if (go) DoDestroy(*go);
  }
}

void XGoPoolMgr::FreeGoByResPath(Path resPath) {
  GoPoolNode* pool = m_cacheGo.Find(resPath);
  if (!pool) return;
  BLogger::Assert(pool->m_listGo.Count() >= pool->m_goRefCnt);
  DestroyPooled(*pool);
  m_cacheGo.Remove(resPath);
}

void XGoPoolMgr::FreeAllCacheGo() {
  // Objects still in their delay come into the pools first, so that they are destroyed with the
  // rest. Objects in use survive but lose their records, so they won't be pooled later.
  ClearAllDelayDestroy();
  for (auto& [path, pool] : m_cacheGo) DestroyPooled(pool);
  m_cacheGo.Clear();
  m_goProperty.clear();
  m_totalPoolObjectCount = 0;
}

void XGoPoolMgr::PoolDelayed(const DelayDestroyGo& delayed) {
  if (delayed.m_go) {
    AddCacheGo(delayed.m_property.resPath, *delayed.m_go, delayed.m_property);
    return;
  }
  BLogger::Warning("delay destroy gameobject is freed: {0}", delayed.m_property.resPath);
  // The object died during its delay and can't be asked for its id, so the one saved by
  // DelayDestroy serves to find the record.
  RemoveGoProperty(delayed.m_goHashId);
}

void XGoPoolMgr::ClearAllDelayDestroy() {
  List<DelayDestroyGo> all = std::exchange(m_delayDestroyList, {});
  for (auto delayed = all.rbegin(); delayed != all.rend(); ++delayed) PoolDelayed(*delayed);
}

// Objects that were destroyed together with their parent don't come back to the pool: their records go here.
void XGoPoolMgr::ForgetDestroyed() {
  // Handles of destroyed objects are null. If their records stayed, m_goRefCnt would remain too
  // high, IsNeedAutoFree would answer false, and the template would not expire.
  std::erase_if(m_goProperty, [this](const auto& record) {
    const GoProperty& property = record.second;
    if (property.go) return false;
    --GetOrNewResourceNode(property.resPath).m_goRefCnt;
    return true;
  });
}

void XGoPoolMgr::Update() {
  const double now = XResCacheMgr::Now();
  if (now >= m_nextForget) {
    ForgetDestroyed();
    m_nextForget = now + kForgetInterval;
  }
  while (!m_delayDestroyList.empty() && m_delayDestroyList.back().m_destroyTime <= now) {
    DelayDestroyGo due = std::move(m_delayDestroyList.back());
    m_delayDestroyList.pop_back();
    PoolDelayed(due);
  }
  if (XResource::PoolCacheFreeEnable) EmptyIdlePools();
}

void XGoPoolMgr::EmptyIdlePools() {
  List<std::string> idle;
  for (auto& [path, pool] : m_cacheGo) {
    if (pool.m_cacheFreeTime == 0) continue;
    // With a last arrival at 100 and a free time of 30, the pool is emptied once m_frameTime has
    // passed 130. Paths are collected first, because removing a pool would disturb this loop.
    if (m_frameTime > pool.m_poolGoRefreshTime + pool.m_cacheFreeTime) idle.push_back(path);
  }
  for (const std::string& path : idle) {
    DestroyPooled(m_cacheGo[path]);
    m_cacheGo.Remove(path);
  }
}

void XGoPoolMgr::LateUpdate() {
  ++m_frameID;
  // Stays fixed until the next LateUpdate, so all objects pooled in between get the same stamp.
  m_frameTime = XResCacheMgr::Now();
}
