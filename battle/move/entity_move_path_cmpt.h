// Leads an entity that is no actor, such as a bullet, along monster paths. The owner itself sets its place.
#pragma once

#include "battle/frame/pool.h"
#include "battle/move/actor_path_helper.h"

namespace BattleCore {

class Entity;

struct EntityMovePathParam {
  bool NeedRebuildPathAtInit = false;  // Init() makes the points, from the owner's place
  bool IsForward = false;
  uint32_t CurPathID = 0;
  uint32_t NextPathID = 0;
  OrderedList<TSVector> InitMovePath;
  PathFlip Flip;
};

class EntityMovePathCmpt : public FMemPoolObject {
 public:
  using SetPosition = Delegate<void(TSVector)>;
  using OnRebuildPath = Delegate<void(EntityMovePathCmpt&)>;

  void InitFromPool() { Clear(); }
  void Destroy() { Clear(); }
  void Init(Entity& owner, const EntityMovePathParam& param, SetPosition setPosition,
            MoveCmptParam::OnJumpPoint onJumpPoint, OnRebuildPath onRebuildPath);

  Entity* Owner() const { return m_owner; }
  bool IsInited() const { return m_isInited; }
  void Update(FP distance);
  void UpdatePathMoveStep(FP distance) {
    if (!IsMoveFinished()) MoveByPathList(distance);
  }
  bool IsMoveFinished() const { return m_movePath.Empty() && m_nextPathID == 0; }
  // The next point to go to; the origin when there is none.
  TSVector GetNextTargetPos() const { return m_movePath.Empty() ? TSVector::zero : m_movePath[0]; }
  OrderedList<TSVector>& GetMovePathList() { return m_movePath; }

 private:
  void Clear();
  void MoveByPathList(FP distance);
  void JumpToNextPath(TSVector& pos);
  void RebuildMovePath(bool isJumpPoint);

  Entity* m_owner = nullptr;
  uint32_t m_curPathID = 0;
  uint32_t m_nextPathID = 0;
  OrderedList<TSVector> m_movePath;
  SetPosition m_setPosition;
  MoveCmptParam::OnJumpPoint m_onJumpPoint;
  OnRebuildPath m_onRebuildPath;
  bool m_isForward = false;
  PathFlip m_flip;
  bool m_isInited = false;
};

}  // namespace BattleCore
