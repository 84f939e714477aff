// How targets are put in order. Several of these comparisons contradict themselves now and then, so the order
// rests on the steps of the battle's own sorts too.
#include "battle/actor/actor_data.h"
#include "battle/actor/actor_entity_helper.h"
#include "battle/move/actor_move_cmpt.h"
#include "battle/num/collections_util.h"
#include "battle/num/ts_math.h"
#include "battle/search/find_target_helper.h"
#include "battle/skill/skill_caster.h"

namespace BattleCore {
namespace {

// Breaks ties for the comparisons below: the lower ActorID goes first. The result is a plain
// difference, so only its sign counts.
int32_t ById(const ActorEntity& a, const ActorEntity& b) { return static_cast<int32_t>(a.ActorID - b.ActorID); }

}  // namespace

// The comparisons get nothing but two actors, so the other values they need go into members first.
// The position must be set before ComparisonOf runs, which derives the line of fire from it. A
// type without a comparison leaves the list in its order.
void FindTargetHelper::SortActorEntityByFindNearest(const ActorEntity& caster, uint32_t skillId, Actors& list,
                                                    TSVector centerPos, FindNearSortType type,
                                                    const SortParam& param, int32_t targetNum) {
  m_tempPos = centerPos;
  m_thresold = param.dis;
  m_shootForwardPriorityThresold = param.shootForwardPriorityThresold;
  m_tempShootPointDir = TSVector::zero;
  // Half the opening angle: 60 degrees become 30, with a cosine of about 0.87. Without a cone the
  // value is -2, lower than a cosine can be, which tells ByNearestZ to skip that test.
  const FP halfCone = param.radiu * ((FP::EN1 * 5) * TSMath::Deg2Rad);
  m_midThresold = halfCone <= FP::Zero ? FP(-2) : TSMath::Cos(halfCone);
  if (type == FindNearSortType::SortByZ) return Sort(list, &FindTargetHelper::ByNearestZ);
  const Comparison comparison = ComparisonOf(caster, skillId, type);
  if (!comparison) return;
  CollectionsUtil::SortTopK(
      list, targetNum, [&](const ActorEntity* a, const ActorEntity* b) { return (this->*comparison)(*a, *b); });
}

void FindTargetHelper::Sort(Actors& list, Comparison comparison) const {
  CollectionsUtil::Sort(list,
                        [&](const ActorEntity* a, const ActorEntity* b) { return (this->*comparison)(*a, *b); });
}

// Prefers the caster's shoot point, then the locked target, then depth. On the way it sets the
// direction, and for a locked target also the position, that the returned comparison reads.
FindTargetHelper::Comparison FindTargetHelper::ComparisonOf(const ActorEntity& caster, uint32_t skillId,
                                                            FindNearSortType type) {
  if (type == FindNearSortType::SortByEuclideanDis) return &FindTargetHelper::ByDistance;
  const bool withMid = type == FindNearSortType::SortByZAndMid;
  if (type != FindNearSortType::SortByShootpointAngle && !withMid) return nullptr;
  TSVector aim;
  if (caster.Caster && caster.Caster->TryGetShootPoint(aim)) {
    m_tempShootPointDir = aim - m_tempPos;
    return &FindTargetHelper::ByShootpointAngle;
  }
  const ActorRef locked = caster.Caster ? caster.Caster->GetLockActorEntity(skillId) : ActorRef();
  // A dead locked target still gives the direction for SortByShootpointAngle, while SortByZAndMid
  // drops it and falls back to ByZAndMid.
  if (locked && !(withMid && locked->IsDied())) {
    m_lockActorPos = locked->Position();
    m_tempShootPointDir = m_lockActorPos - m_tempPos;
    return &FindTargetHelper::ByShootpointAngleAndDis;
  }
  return withMid ? &FindTargetHelper::ByZAndMid : &FindTargetHelper::ByNearestZ;
}

// The cosine of the angle to straight ahead: 1 in front, 0 at the side, -1 behind.
FP FindTargetHelper::Forwardness(const ActorEntity& actor) const {
  return TSVector::Dot((actor.Position() - m_tempPos).normalized(), TSVector::forward);
}

// Depths closer than the threshold are left to the ID, so three actors can form a ring. With a
// threshold of 1, seen from depth 0, take depths 1, 1.6 and 2.2 with IDs 3, 2 and 1: the second
// beats the first and the third beats the second by ID, yet the first beats the third by depth.
int32_t FindTargetHelper::ByNearestZ(const ActorEntity& a, const ActorEntity& b) const {
  if (m_midThresold >= -1) {
    const bool isAInCone = Forwardness(a) >= m_midThresold, isBInCone = Forwardness(b) >= m_midThresold;
    if (isAInCone != isBInCone) return isAInCone ? -1 : 1;
  }
  const FP za = a.Position().z, zb = b.Position().z;
  if (TSMath::Abs(zb - za) >= m_thresold) {
    const FP da = TSMath::Abs(za - m_tempPos.z), db = TSMath::Abs(zb - m_tempPos.z);
    if (da != db) return da < db ? -1 : 1;
  }
  return ById(a, b);
}

// Unlike in ByNearestZ, actors of about the same depth are ranked by how straight ahead they
// stand, and the ID only settles ties.
int32_t FindTargetHelper::ByZAndMid(const ActorEntity& a, const ActorEntity& b) const {
  const FP za = a.Position().z, zb = b.Position().z;
  if (TSMath::Abs(zb - za) < m_thresold) {
    const FP ca = Forwardness(a), cb = Forwardness(b);
    if (ca != cb) return ca > cb ? -1 : 1;
    return ById(a, b);
  }
  const FP da = TSMath::Abs(za - m_tempPos.z), db = TSMath::Abs(zb - m_tempPos.z);
  if (da != db) return da < db ? -1 : 1;
  return ById(a, b);
}

int32_t FindTargetHelper::ByDistance(const ActorEntity& a, const ActorEntity& b) const {
  const FP da = TSVector::DistanceSquare(a.Position(), m_tempPos);
  const FP db = TSVector::DistanceSquare(b.Position(), m_tempPos);
  return da == db ? ById(a, b) : da < db ? -1 : 1;
}

// Larger when the actor is closer to the line of fire, either way along it. Multiplied by the other actor's
// distance, which saves the division by its own.
FP FindTargetHelper::AngleValue(const ActorEntity& actor, const ActorEntity& other) const {
  // With aim (0, 1), an actor at (3, 4) facing one at (0, 2) gets 16 * 4 = 64 and the other 4 * 25
  // = 100, so the second is closer to the line. The length of the aim is in both values and needs
  // no division either.
  const FP along = TSVector::Dot(actor.Position() - m_tempPos, m_tempShootPointDir);
  return along * along * (other.Position() - m_tempPos).sqrMagnitude();
}

// An actor exactly at m_tempPos makes both values 0, so the ID decides between it and whomever it
// is compared with.
int32_t FindTargetHelper::ByShootpointAngle(const ActorEntity& a, const ActorEntity& b) const {
  const FP fa = AngleValue(a, b), fb = AngleValue(b, a);
  return fa == fb ? ById(a, b) : fa > fb ? -1 : 1;
}

// Near the locked target, actors are compared by the line of fire, elsewhere by depth.
int32_t FindTargetHelper::ByShootpointAngleAndDis(const ActorEntity& a, const ActorEntity& b) const {
  // The default of -1 turns the zone around the locked target off, and depth alone decides.
  const FP reach = m_shootForwardPriorityThresold;
  if (reach > FP::Zero) {
    const bool isANear = TSVector::DistanceSquare(a.Position(), m_lockActorPos) < reach;
    const bool isBNear = TSVector::DistanceSquare(b.Position(), m_lockActorPos) < reach;
    if (isANear != isBNear) return isANear ? -1 : 1;
    if (isANear) return ByShootpointAngle(a, b);
  }
  const FP da = TSMath::Abs(a.Position().z - m_tempPos.z), db = TSMath::Abs(b.Position().z - m_tempPos.z);
  return da == db ? ById(a, b) : da < db ? -1 : 1;
}

int32_t FindTargetHelper::ByMinHp(const ActorEntity& a, const ActorEntity& b) const {
  const int32_t ha = a.Data->Hp(), hb = b.Data->Hp();
  return ha == hb ? ById(a, b) : ha < hb ? -1 : 1;
}

int32_t FindTargetHelper::ByMaxHp(const ActorEntity& a, const ActorEntity& b) const {
  const int32_t ha = a.Data->Hp(), hb = b.Data->Hp();
  return ha == hb ? ById(a, b) : ha > hb ? -1 : 1;
}

// When either actor has no MoveCmpt, the pair is compared by ID, even if the other one has a path.
int32_t FindTargetHelper::ByPathCount(const ActorEntity& a, const ActorEntity& b) const {
  if (a.MoveCmpt && b.MoveCmpt) {
    const int32_t pa = a.MoveCmpt->GetRealMovecPathCount(), pb = b.MoveCmpt->GetRealMovecPathCount();
    if (pa != pb) return pa < pb ? -1 : 1;
  }
  return ById(a, b);
}

}  // namespace BattleCore
