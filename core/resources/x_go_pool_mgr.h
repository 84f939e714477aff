// Scene objects that were released and wait, hidden, to be used again. Only objects that the resource facade
// recorded come here, and only while the asset that they were made from is cached.
#pragma once

#include <optional>
#include <string>
#include <unordered_map>

#include "base/dict.h"
#include "base/list.h"
#include "core/singleton/b_behaviour_singleton.h"

// Where an object stands in its parent's space.
struct LocalPose {
  Vec3 Position;
  Quat Rotation;
};

struct GoProperty {
  std::string resPath;
  int32_t layer = 0;  // given back when it is used again, as is the scale
  uint32_t frameID = 0;
  float frameTime = 0;  // game time when it last came into the pool
  Vec3 initScale{1, 1, 1};
  Handle<Node> go = {};
  bool isReleased = false;  // it waits for its next use, or for the end of its delay
};

// The objects of one path.
struct GoPoolNode {
  List<Handle<Node>> m_listGo;
  int32_t m_maxCacheCnt = 0;
  int32_t m_goRefCnt = 0;  // records, of pooled objects and of those in use
  int32_t m_minCacheCnt = 0;
  int32_t m_cacheFreeTime = 0;  // seconds without a new object after which the pool is emptied; 0: never
  float m_poolGoRefreshTime = 0;
};

class XGoPoolMgr : public BBehaviourSingleton<XGoPoolMgr> {
 public:
  using Path = const std::string&;

  // None when no object of the path is free.
  Handle<Node> AllocCacheGo(Path resPath, Node* parent, const std::optional<LocalPose>& pose, bool initEnable);
  // Released once already, and not used again since.
  bool IsReleased(const Node& go) const;
  // Destroys the object, and answers false, when the pool is full.
  bool AddCacheGo(Path resPath, Node& go, GoProperty property);
  void DelayDestroy(Node& go, const GoProperty& property, float delayTime);

  // From now on the object may come into the pool.
  void AddNewRecycleProperty(Node& go, Path resPath, Vec3 initScale);
  void RemoveGoProperty(int32_t instanceId);
  // The record of an object that may come into the pool now. The others lose theirs.
  std::optional<GoProperty> IsNeedRecycle(const Node& go, bool forceNoPool);

  // True when no object of the path is in use.
  bool IsNeedAutoFree(Path resPath) const;
  bool IsExistInCache(Path resPath) const;
  void FreeGoByResPath(Path resPath);
  void FreeAllCacheGo();
  // Every object that waits comes into the pool now.
  void ClearAllDelayDestroy();

  int32_t TotalPoolObjectCount() const { return m_totalPoolObjectCount; }
  int32_t DelayDestroyCount() const { return m_delayDestroyList.Count(); }
  // Room for further ones that is kept.
  int32_t FreedDestroyCount() const {
    return static_cast<int32_t>(m_delayDestroyList.capacity()) - DelayDestroyCount();
  }
  bool PauseGoPool() const { return m_pauseGoPool; }
  void SetPauseGoPool(bool pause) { m_pauseGoPool = pause; }
  bool LogWhenPoolFull = true;

  void Awake() override;
  void Update() override;
  void LateUpdate() override;
  void OnDestroy() override;

 private:
  struct DelayDestroyGo {
    GoProperty m_property;
    Handle<Node> m_go;
    int32_t m_goHashId;
    float m_destroyTime;
  };

  void AddGoProperty(int32_t instanceId, const GoProperty& property);
  GoPoolNode& GetOrNewResourceNode(Path resPath);
  void PoolDelayed(const DelayDestroyGo& delayed);
  void ForgetDestroyed();
  void EmptyIdlePools();
  void DestroyPooled(GoPoolNode& pool);
  void DoDestroy(Node& go);

  Dict<std::string, GoPoolNode> m_cacheGo;
  std::unordered_map<int32_t, GoProperty> m_goProperty;  // by the object's InstanceId
  List<DelayDestroyGo> m_delayDestroyList;               // the next one last
  Handle<Node> m_poolRootTrans;
  uint32_t m_frameID = 1;
  float m_frameTime = 0;
  float m_nextForget = 0;
  bool m_pauseGoPool = false;
  int32_t m_totalPoolObjectCount = 0;
};
