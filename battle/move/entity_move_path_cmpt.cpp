/*
 * Leads an owner along a list of points, a given distance per call, and goes on into the next
 * monster path when the points run out. Places are written through m_setPosition and read back
 * from the owner's transform, so that delegate has to move the owner at once. Update() does
 * nothing before Init() has set an owner, or once the battle is finished.
 */
#include "battle/move/entity_move_path_cmpt.h"

#include "battle/entity/entity.h"
#include "battle/frame/battle_context.h"

namespace BattleCore {

void EntityMovePathCmpt::Clear() {
  m_owner = nullptr;
  m_curPathID = m_nextPathID = 0;
  m_movePath.Clear();
  m_setPosition = nullptr;
  m_onJumpPoint = nullptr;
  m_onRebuildPath = nullptr;
  m_isForward = m_isInited = false;
  m_flip = {};
}

void EntityMovePathCmpt::Init(Entity& owner, const EntityMovePathParam& param, SetPosition setPosition,
                              MoveCmptParam::OnJumpPoint onJumpPoint, OnRebuildPath onRebuildPath) {
  m_owner = &owner;
  m_curPathID = param.CurPathID;
  m_nextPathID = param.NextPathID;
  m_setPosition = std::move(setPosition);
  m_onJumpPoint = std::move(onJumpPoint);
  m_onRebuildPath = std::move(onRebuildPath);
  m_isForward = param.IsForward;
  m_flip = param.Flip;
  if (param.NeedRebuildPathAtInit) {
    // The owner stays where it is. This needs the fields set above, and m_onRebuildPath may run
    // while IsInited() is still false.
    RebuildMovePath(false);
  } else {
    m_movePath = param.InitMovePath;
  }
  m_isInited = true;
}

void EntityMovePathCmpt::Update(FP distance) {
  if (m_owner && !m_owner->Context().IsBattleFinish) UpdatePathMoveStep(distance);
}

void EntityMovePathCmpt::MoveByPathList(FP distance) {
  int32_t points = 0;
  do {
    if (m_movePath.Empty()) return;
    TSVector pos = m_owner->transform.Position();
    const TSVector way = m_movePath[0] - pos;
    const FP length = way.magnitude();
    bool isReached = true;
    if (length > MoveUtil::Reached && distance < length) {
      // The exchange spends the whole distance, which ends the loop: 1 on a way of 4 moves a
      // quarter of it.
      const TSVector step = way / length * std::exchange(distance, FP::Zero);
      isReached = step.sqrMagnitude() >= way.sqrMagnitude();
      pos += step;
    } else if (length > MoveUtil::Reached) {
      // With 5 to go and a point 3 away, 2 are left for the next point.
      distance -= length;
    }
    if (isReached) {
      pos = m_movePath[0];
      m_movePath.RemoveAt(0);
      // Replaces pos with the owner's place after the jump; otherwise the call below would pull it
      // back to the old end.
      if (m_movePath.Empty() && m_nextPathID != 0) JumpToNextPath(pos);
    }
    m_setPosition(pos);
  } while (distance > MoveUtil::Reached && ++points < MoveUtil::MostPoints);
}

void EntityMovePathCmpt::JumpToNextPath(TSVector& pos) {
  const uint32_t last = std::exchange(m_curPathID, m_nextPathID);
  RebuildMovePath(true);
  m_onJumpPoint(last, m_curPathID, pos, m_owner->transform.Position(), m_isForward);
  pos = m_owner->transform.Position();
}

void EntityMovePathCmpt::RebuildMovePath(bool isJumpPoint) {
  if (m_curPathID == 0) return;
  BattleContext& context = m_owner->Context();
  m_movePath.Clear();
  if (isJumpPoint) {
    TSVector start;
    if (!ActorPathHelper::GetStartPos(context, m_curPathID, m_isForward, m_flip, start)) return;
    // Has to precede the build, which starts from the owner's place.
    m_setPosition(start);
  }
  ActorPathHelper::BuildConfigPathList(context, m_movePath, m_curPathID, m_owner->transform.Position(),
                                       m_isForward, m_nextPathID, m_flip);
  m_onRebuildPath(*this);
}

}  // namespace BattleCore
