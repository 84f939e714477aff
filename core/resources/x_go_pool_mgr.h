// Scene objects that were released and wait, hidden, to be used again. Only objects that XResource has recorded
// come here, and only as long as the asset from which they were made is cached.
#pragma once

#include <optional>
#include <string>
#include <unordered_map>

#include "base/dict.h"
#include "base/list.h"
#include "core/singleton/b_behaviour_singleton.h"

// The place of an object in its parent's space.
struct LocalPose {
  Vec3 Position;
  Quat Rotation;
};

struct GoProperty {
  std::string resPath;
  int32_t layer = 0;  // the layer and the scale are restored when the object is used again
  uint32_t frameID = 0;
  double frameTime = 0;  // game time when it last came into the pool
  Vec3 initScale{1, 1, 1};
  Handle<Node> go = {};
  bool isReleased = false;  // the object waits in the pool, or for the end of its delay
};

// All objects that were made from the asset of one path.
struct GoPoolNode {
  List<Handle<Node>> m_listGo;
  int32_t m_maxCacheCnt = 0;
  int32_t m_goRefCnt = 0;  // how many records there are, of objects in the pool and of those in use
  int32_t m_minCacheCnt = 0;
  int32_t m_cacheFreeTime = 0;  // the pool is emptied when so many seconds bring no object; 0: never
  double m_poolGoRefreshTime = 0;
};

class XGoPoolMgr : public BBehaviourSingleton<XGoPoolMgr> {
 public:
  using Path = const std::string&;

  // Null when the pool has no free object of this path.
  Handle<Node> AllocCacheGo(Path resPath, Node* parent, const std::optional<LocalPose>& pose, bool initEnable);
  // Whether the object was released, and not used again since.
  bool IsReleased(const Node& go) const;
  // When the pool is full, this destroys the object and answers false.
  bool AddCacheGo(Path resPath, Node& go, GoProperty property);
  void DelayDestroy(Node& go, const GoProperty& property, float delayTime);

  // Records the object: it may come into the pool when it is released.
  void AddNewRecycleProperty(Node& go, Path resPath, Vec3 initScale);
  void RemoveGoProperty(int32_t instanceId);
  // The record of an object that may go into the pool now. If it may not, its record is removed.
  std::optional<GoProperty> IsNeedRecycle(const Node& go, bool forceNoPool);

  // Whether no object of the path is in use.
  bool IsNeedAutoFree(Path resPath) const;
  bool IsExistInCache(Path resPath) const;
  void FreeGoByResPath(Path resPath);
  void FreeAllCacheGo();
  // Ends all delays: the objects that wait come into the pool now.
  void ClearAllDelayDestroy();

  int32_t TotalPoolObjectCount() const { return m_totalPoolObjectCount; }
  int32_t DelayDestroyCount() const { return m_delayDestroyList.Count(); }
  // How many more objects can wait without new memory.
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
    double m_destroyTime;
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
  List<DelayDestroyGo> m_delayDestroyList;               // the next one to be released stands last
  Handle<Node> m_poolRootTrans;
  uint32_t m_frameID = 1;
  double m_frameTime = 0;
  double m_nextForget = 0;
  bool m_pauseGoPool = false;
  int32_t m_totalPoolObjectCount = 0;
};
