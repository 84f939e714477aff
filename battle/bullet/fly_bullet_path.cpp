// Fly bullets that follow the monsters' paths, from the beginning or from the place of a hit.
#include "base/format.h"
#include "battle/actor/actor_entity_helper.h"
#include "battle/actor/actor_entity_mgr.h"
#include "battle/bullet/fly_bullet.h"
#include "battle/config/config_set.h"
#include "battle/config/level_cfg_mgr.h"
#include "battle/display/bullet.h"
#include "battle/frame/battle_context.h"
#include "battle/level/battle_level_logic.h"
#include "battle/level/level_monster_mgr.h"
#include "battle/move/entity_move_path_cmpt.h"
#include "battle/num/ts_math.h"
#include "battle/player/battle_player.h"

namespace BattleCore {
namespace {

// Bounds the walk in EndOfPaths, so that paths whose NextID leads round in a circle cannot hang
// it.
constexpr int32_t kMostPathsBack = 10;

// Without a monster manager the result is 0, which BeginPath looks up like any other ID and
// reports if no path has it.
uint32_t ChoosePath(BattleContext& context, PathBulletMovePathType type) {
  LevelMonsterMgr* monsters = context.logic->GetCurLevelMonsterMgr();
  if (!monsters) return 0;
  return type == PathBulletMovePathType::Random ? monsters->GetRandomMonsterPathID()
                                                : monsters->GetMaxMonsterNumPathID();
}

// The last path in a chain of paths.
uint32_t EndOfPaths(BattleContext& context, uint32_t pathID) {
  for (int32_t i = 0; i < kMostPathsBack; ++i) {
    // An ID without a path is returned as it is, even when it came from a NextID, and BeginPath
    // then reports it.
    const MonsterPathConfig* path = context.cfg->Level.GetMonsterPathConfig(pathID);
    if (!path || path->NextID == 0) break;
    pathID = path->NextID;
  }
  return pathID;
}

}  // namespace

PathFlip FlyBullet::GetFlip() const {
  if (!m_caster || !m_caster->OwnPlayer) return {};
  return {m_caster->OwnPlayer->FlipX, m_caster->OwnPlayer->FlipY};
}

// The position must be set before Follow, because OnRebuildPath takes transform.Position() as the
// start of the path's first part and may move it.
void FlyBullet::BeginPath() {
  BattleContext& context = Context();
  EntityMovePathParam param;
  param.IsForward = m_flyMoveParam->m_movePathDir != BulletMovePathDir::Back;
  param.CurPathID = ChoosePath(context, m_flyMoveParam->m_pathBulletMovePathType);
  if (!param.IsForward) param.CurPathID = EndOfPaths(context, param.CurPathID);
  if (context.logic->IsPathBulletNeedFlip()) param.Flip = GetFlip();
  param.NeedRebuildPathAtInit = true;

  TSVector start;
  // A missing path is reported, but the bullet is still set up, from the default start position.
  if (!context.cfg->Level.GetMonsterPathConfig(param.CurPathID)) {
    context.Report(ReportLevel::Fatal, Format("MovePath飞行子弹找不到路径配置ID:{0}", param.CurPathID));
  } else {
    ActorPathHelper::GetStartPos(context, param.CurPathID, param.IsForward, param.Flip, start);
  }
  SetPosition(start);
  Follow(param);
  SetForward(m_movePathCmpt->GetNextTargetPos() - start);
}

void FlyBullet::Follow(const EntityMovePathParam& param) {
  // The component is allocated once and initialised again when the bullet changes to another path.
  if (!m_movePathCmpt) m_movePathCmpt = Context().pools.Alloc<EntityMovePathCmpt>();
  m_movePathCmpt->Init(*this, param, EntityMovePathCmpt::SetPosition::Of<&FlyBullet::SetPosition>(this),
                       MoveCmptParam::OnJumpPoint::Of<&FlyBullet::OnJumpPoint>(this),
                       EntityMovePathCmpt::OnRebuildPath::Of<&FlyBullet::OnRebuildPath>(this));
}

// Hits are checked before the bullet moves. If the check stops the bullet or the path is finished,
// ReturnOnReached decides between IsDone and Ends.
FlyBullet::Moved FlyBullet::MovePath(const Flight& flight, FP deltaTime) {
  Flight swept = flight;
  const bool goesOn = CheckBulletHit(swept, m_isFlyBacking);
  if (goesOn) {
    m_lastCheckPos = swept.pos;
    const FP speed = m_bulletData->m_initMoveSpeed + m_bulletData->m_acceSpeed * deltaTime;
    // The slowdown after a hit shortens only the distance moved; m_currFlyVel below keeps the full
    // speed.
    m_movePathCmpt->Update(CalAfterHitActorSpeed(speed) * deltaTime);
    if (!m_movePathCmpt->IsMoveFinished()) {
      m_currFlyVel = (m_movePathCmpt->GetNextTargetPos() - transform.Position()).normalized() * speed;
      m_isFlyDirChanged = true;
      ChangeFlyForward(m_currFlyVel);
      return Moved::GoesOn;
    }
  }
  return ReturnOnReached() ? Moved::IsDone : Moved::Ends;
}

// From here on the bullet follows the path of the monster that it has just hit, if there is another monster to
// hit.
void FlyBullet::FollowLastHitActor() {
  // Each early return leaves the bullet's flight as it was.
  if (!ActorEntityHelper::IsMonsterActor(m_lastHitInfo) || !CheckovePathBulletHasNextTarget()) return;
  const ActorEntity& monster = *m_lastHitInfo;
  const uint32_t pathID = monster.GetCurMovePathID();
  if (!monster.MoveCmpt || pathID == 0) return;
  BattleContext& context = Context();
  const TSVector at = monster.Position();
  EntityMovePathParam param;
  param.CurPathID = pathID;
  param.Flip = GetFlip();
  int32_t index = -1;
  ActorPathHelper::GetNearbyConfigPos(context, pathID, monster.GetLeftPathCount(), at, true, index, param.Flip);
  if (index < 0) return;
  const BulletMovePathDir dir = m_flyMoveParam->m_movePathDir;
  // MaxEnemy goes forward only if more actors of the monster's side are ahead of it; otherwise the
  // bullet turns back, as with Back.
  param.IsForward =
      dir == BulletMovePathDir::Forward ||
      (dir == BulletMovePathDir::MaxEnemy && context.actorMgr->IsMoreSameSideActorAhead(m_lastHitInfo));
  // The way back begins one point earlier than the way forward: index 2 becomes 1.
  if (!param.IsForward) --index;
  ActorPathHelper::BuildCurPosPathList(context, param.InitMovePath, pathID, index, at, param.IsForward,
                                       param.NextPathID, param.Flip);
  Follow(param);
  SetPosition(at);
  // Only the direction changes here; the bullet keeps the speed it had at the hit.
  m_currFlyVel = (m_movePathCmpt->GetNextTargetPos() - at).normalized() * m_currFlyVel.magnitude();
  m_isFlyDirChanged = true;
  ChangeFlyForward(m_currFlyVel);
}

bool FlyBullet::CheckovePathBulletHasNextTarget() const {
  // Without a search distance one living enemy is enough, wherever it stands. If none lives,
  // SearchLockTarget still decides.
  if (m_bulletData->m_searchLockTargetParam.m_distance <= FP::Zero) {
    for (const ActorEntity* enemy : Context().actorMgr->GetAllEnemyActors(m_casterSide)) {
      if (!enemy->IsDied()) return true;
    }
  }
  return SearchLockTarget();
}

void FlyBullet::OnJumpPoint(uint32_t, uint32_t, TSVector, TSVector, bool) {
  SendVisualEvent(EntityVisualEvent::BULLET_JUMP_POINT);
}

// Bullets may fly beside the parts of a path that run along x. A point between two such parts is moved once.
void FlyBullet::OnRebuildPath(EntityMovePathCmpt& path) {
  const FP shift = m_flyMoveParam->m_pathBulletHorTimeVerOffset;
  OrderedList<TSVector>& points = path.GetMovePathList();
  if (points.Empty() || shift == FP::Zero) return;
  // The unmoved places are compared, as a shifted neighbour would make a level part look slanted.
  // With a shift of 1, a bullet at (0, 0) and points (0, 3) and (4, 3), the first part is not
  // along x; the second is, so both points get z = 4.
  TSVector from = transform.Position();
  // If the first part runs along x, the bullet itself is shifted. As isMoved is then true, the
  // loop does not reach for points[-1].
  bool isMoved = MoveUtil::IsAlongX(from, points[0]);
  if (isMoved) SetPosition(from + TSVector(0, 0, shift));
  for (int32_t i = 0; i < points.Count(); ++i) {
    const TSVector unmoved = points[i];
    const bool isAlongX = MoveUtil::IsAlongX(from, unmoved);
    // The point where a level part begins is shifted here, unless the part before it was level too
    // and has already moved it.
    if (isAlongX && !isMoved) points[i - 1].z += shift;
    if (isAlongX) points[i].z += shift;
    isMoved = isAlongX;
    from = unmoved;
  }
}

}  // namespace BattleCore
