/*
 * Works out the ground that bodies and search shapes cover, and the bit rows that find near actors
 * without comparing each one. Of rebuilds a side on its first use after OnBodyChanged: first the
 * bounds in list order, then the rows of both axes. A search later joins four of these rows by
 * AND.
 */
#include "battle/search/body_bounds.h"

#include "battle/actor/actor_entity_mgr.h"
#include "battle/num/ts_math.h"

namespace BattleCore {
namespace {

constexpr TSVector2 kMargin(FP::EN2, FP::EN2);

GroundBounds Around(TSVector2 a, TSVector2 b, TSVector2 margin) {
  const TSVector2 min(TSMath::Min(a.x, b.x), TSMath::Min(a.y, b.y));
  const TSVector2 max(TSMath::Max(a.x, b.x), TSMath::Max(a.y, b.y));
  return {min - margin, max + margin};
}

// A body is a circle, and for some tests a box.
GroundBounds BoundsOf(const ActorEntity& actor) {
  const ActorConfigData& body = actor.ConfigData;
  const TSVector2 center = actor.GetCurCollideCenter();
  // Circle tests use the radius for box bodies too, so the half depth is never less than it:
  // radius 0.5 and height 0.6 give 0.5, not 0.3.
  const FP depth = body.m_isOverlapByAABB ? body.RuntimeCapusHeight * FP::Half : FP::Zero;
  const TSVector2 half(body.RuntimeCapusRadius, TSMath::Max(body.RuntimeCapusRadius, depth));
  return {center - half, center + half};
}

}  // namespace

void BodyBounds::Axis::Fill(std::span<const GroundBounds> bounds, size_t words, FP TSVector2::*axis) {
  begun.assign(kStrips * words, 0);
  unended.assign(kStrips * words, 0);
  for (size_t i = 0; i < bounds.size(); ++i) {
    const uint64_t bit = 1ull << i % 64;
    begun[StripOf(bounds[i].min.*axis) * words + i / 64] |= bit;
    unended[StripOf(bounds[i].max.*axis) * words + i / 64] |= bit;
  }
  // An actor over strips 3 to 5 has its begun bit in row 3 and its unended bit in row 5. These
  // passes carry the first up to the last row and the second down to row 0, so both are set just
  // in rows 3 to 5.
  for (size_t i = words; i < begun.size(); ++i) begun[i] |= begun[i - words];
  for (size_t i = unended.size() - words; i-- > 0;) unended[i] |= unended[i + words];
}

const BodyBounds::Side& BodyBounds::Of(ActorEntitySide side) {
  Side& all = m_sides[static_cast<size_t>(side)];
  if (std::exchange(all.isCurrent, true)) return all;
  all.bounds.clear();
  for (const ActorEntity* actor : m_ownMgr.GetAllActorsBySide(side).Items())
    all.bounds.push_back(BoundsOf(*actor));
  // Rounds up: 64 actors need one word, 65 need two.
  all.words = (all.bounds.size() + 63) / 64;
  all.x.Fill(all.bounds, all.words, &TSVector2::x);
  all.y.Fill(all.bounds, all.words, &TSVector2::y);
  return all;
}

GroundBounds BoundsAround(TSVector place, FP reach) {
  const TSVector2 center = OnGround(place);
  return Around(center, center, TSVector2(reach, reach) + kMargin);
}

GroundBounds BoundsOf(const ActorRaycastInput& ray) { return Around(ray.m_pos1, ray.m_pos2, kMargin); }

GroundBounds BoundsOf(const ActorSphereOverlapInput& circle) {
  const TSVector2 radius(circle.m_radius, circle.m_radius);
  return Around(circle.m_center, circle.m_center, radius + kMargin);
}

GroundBounds BoundsOf(const ActorRangeOverlapInput& sector) { return BoundsOf(sector.m_sphereOverlapInput); }

GroundBounds BoundsOf(const BoxVer& box) { return {box.min - kMargin, box.max + kMargin}; }

GroundBounds BoundsOf(const ActorSpherecastInput& cast) {
  if (cast.m_isSimpleWorld) return BoundsOf(cast.m_boxCheck);
  const TSVector2 radius(cast.m_startSphere.m_radius, cast.m_startSphere.m_radius);
  return Around(cast.m_startSphere.m_center, cast.m_endSphere.m_center, radius + kMargin);
}

}  // namespace BattleCore
