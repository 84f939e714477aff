/*
 * Finds an enemy for an actor and tells whether a target is still in range, for three kinds of
 * search: a circle, a square, and a box ahead of a walker. The kind in the row selects the branch
 * and what the row's numbers mean. Choosing runs the candidates through one loop that skips the
 * dead and compares squared distances; the kinds differ just in how a candidate is measured.
 * Checking a known target needs no ranking, so it asks the circle or the shape directly.
 */
#include "battle/ai/ai_search_target_helper.h"

#include "battle/actor/actor_entity_helper.h"
#include "battle/actor/actor_entity_mgr.h"
#include "battle/config/monster.h"
#include "battle/search/actor_physics.h"

namespace BattleCore {
namespace {

// `distanceTo` returns the square of a candidate's distance, or a negative number if it is out of range.
template <class DistanceTo>
ActorRef Nearest(const OrderedList<ActorEntity*>& candidates, DistanceTo&& distanceTo) {
  ActorEntity* best = nullptr;
  FP bestSquare = FP::MaxValue;
  for (ActorEntity* candidate : candidates.Items()) {
    if (ActorEntityHelper::IsDied(candidate)) continue;
    const FP square = distanceTo(*candidate);
    if (square < FP::Zero) continue;
    // EN1 is a tenth and compares with a square, so this means closer than about 0.32. With
    // squares of 0.09 and 0.01 in that order, the first is taken although the second is nearer.
    if (square < FP::EN1) return candidate;
    // On a tie the earlier candidate stays, so the order of the list decides.
    if (square >= bestSquare) continue;
    best = candidate;
    bestSquare = square;
  }
  return best;
}

// Must be negative: a square of 0 is a valid distance.
constexpr FP kOutOfRange = -1;

FP SquareIfNear(const ActorEntity& source, const ActorEntity& target, FP radius) {
  const FP square = TSVector2::DistanceSquared(source.transform.Position2d(), target.transform.Position2d());
  const FP reach = radius + target.ConfigData.RuntimeCapusRadius;
  return square <= reach * reach ? square : kOutOfRange;
}

// The shape decides who is in range; the distance between the two body centers just ranks them.
template <class Shape>
FP SquareIfTouched(const Shape& shape, const ActorEntity& source, ActorEntity& target) {
  if (!CheckOverlap(shape, target)) return kOutOfRange;
  return TSVector2::DistanceSquared(target.GetCurCollideCenter(), source.GetCurCollideCenter());
}

// `radius` is half a side: 3 gives a square of 6 by 6. It keeps to the world's axes, wherever the
// source looks.
BoxVer SquareAround(TSVector center, FP radius) {
  return MakeBoxVer(center, 2 * radius, 2 * radius, TSVector::forward);
}

BoxVer SearchSquare(const ActorEntity& source, const AISearchTargetConfig& config) {
  const bool aroundBody = config.Param[1].AsInt() == 1;
  return SquareAround(aroundBody ? source.GetCurCollideCenterV3() : source.Position(), config.Param[0]);
}

}  // namespace

ActorRef AISearchTargetHelper::FindNearTarget(ActorEntity& source, const AISearchTargetConfig* config) const {
  if (!config) return {};
  const OrderedList<ActorEntity*>& enemies = m_ownMgr.GetAllEnemyActors(source.Side);
  BoxVer box;
  switch (config->Type) {
    case AISearchTargetType::Position:
      return Nearest(enemies, [&](ActorEntity& each) { return SquareIfNear(source, each, config->Param[0]); });
    case AISearchTargetType::SphereBox: return CheckIsSpecTargetNear_SphereBox(source, enemies, config);
    case AISearchTargetType::DirRectBox:
      if (!GetSearchBox(source, *config, box)) return {};
      return Nearest(enemies, [&](ActorEntity& each) { return SquareIfTouched(box, source, each); });
    default: return {};
  }
}

ActorRef AISearchTargetHelper::CheckIsSpecTargetNear_SphereBox(ActorEntity& source,
                                                               const OrderedList<ActorEntity*>& tryTargets,
                                                               const AISearchTargetConfig* config) {
  if (!config || tryTargets.Empty()) return {};
  const BoxVer square = SearchSquare(source, *config);
  return Nearest(tryTargets, [&](ActorEntity& each) { return SquareIfTouched(square, source, each); });
}

// A missing row or a dead target gives false, whatever the radius.
bool AISearchTargetHelper::CheckTargetIsInSearchRange(ActorRef target, ActorEntity& source,
                                                      const AISearchTargetConfig* config) {
  if (!config || ActorEntityHelper::IsDied(target)) return false;
  const FP radius = config->Param[0];
  BoxVer box;
  switch (config->Type) {
    case AISearchTargetType::Position:
      // A radius of zero or less means no limit. Otherwise only the sign of SquareIfNear matters.
      return radius <= FP::Zero || SquareIfNear(source, *target, radius) >= FP::Zero;
    case AISearchTargetType::SphereBox:
      if (source.IsDied()) return false;
      return radius <= FP::Zero || CheckOverlap(SquareAround(source.Position(), radius), *target);
    case AISearchTargetType::DirRectBox:
      return !source.IsDied() && GetSearchBox(source, *config, box) && CheckOverlap(box, *target);
    default: return false;
  }
}

// The first four numbers serve left and right, the next four up and down. Each group holds the
// extent along the walk, the extent across it, a shift sideways and a gap ahead.
bool AISearchTargetHelper::GetSearchBox(const ActorEntity& source, const AISearchTargetConfig& config,
                                        BoxVer& box) {
  if (source.MoveDir == ActorMoveDir::None) return false;
  const auto& param = config.Param;
  TSVector center = source.GetCurCollideCenterV3();
  FP width, length;
  if (source.MoveDir == ActorMoveDir::MoveLeft || source.MoveDir == ActorMoveDir::MoveRight) {
    width = param[0];
    length = param[1];
    // Half the extent puts the near edge at the body's center, the gap moves it on. Walking right
    // from x = 10 with width 4 and gap 1, the center is 13 and the box spans 11 to 15.
    const FP ahead = width / 2 + param[3];
    center.x += source.MoveDir == ActorMoveDir::MoveRight ? ahead : -ahead;
    // The shift is the same for left and right; it isn't mirrored with the direction.
    center.z += param[2];
  } else {
    length = param[4];
    width = param[5];
    const FP ahead = length / 2 + param[7];
    center.x += param[6];
    center.z += source.MoveDir == ActorMoveDir::MoveUp ? ahead : -ahead;
  }
  box = MakeBoxVer(center, width, length, TSVector::forward);
  return true;
}

}  // namespace BattleCore
