/*
 * Builds shapes on the ground and tests in fixed-point numbers whether they touch. The
 * constructors do the work that doesn't depend on the other shape, such as the cosine of a sector
 * or the corners and bounds of a turned box. The box tests first compare bounds, then fall back on
 * corners and edges through the helpers for points and lines. Circles that just touch and lines
 * that meet at an end count, while a point on the edge of a box doesn't.
 */
#include "battle/search/ground_shapes.h"

#include "battle/num/ts_math.h"
#include "battle/num/ts_quaternion.h"

namespace BattleCore {
namespace {

// Lines shorter than roughly 0.01 touch a circle only if one of their ends lies in it.
constexpr FP kShortestLine = 119209 * FP::EN9;  // squared length

}  // namespace

// Touches compares cosines instead of angles: 90 degrees open 45 to each side, which asks for a
// cosine of at least about 0.71. The direction loses its height before it is normalized, so its
// length on the ground is 1.
ActorRangeOverlapInput::ActorRangeOverlapInput(TSVector center, FP radius, TSVector forward, FP degree)
    : m_sphereOverlapInput(center, radius),
      m_forward(OnGround(forward).normalized()),
      m_dotVal(TSMath::Cos(degree * FP::Half * TSMath::Deg2Rad)) {}

bool ActorRangeOverlapInput::Touches(TSVector2 circleCenter, FP circleRadius, TSVector2 place) const {
  if (!m_sphereOverlapInput.Touches(circleCenter, circleRadius)) return false;
  const TSVector2 way = place - m_sphereOverlapInput.m_center;
  // At the tip there is no direction to compare, so a place this close to the center counts as
  // inside.
  if (way.sqrtMagnitude() <= FP::EN4) return true;
  return TSVector2::Dot(way.normalized(), m_forward) >= m_dotVal;
}

BoxVer MakeBoxVer(TSVector center, FP width, FP length, TSVector forward) {
  forward.y = FP::Zero;
  const bool isUpright = forward == TSVector::forward;  // most boxes aren't turned
  const TSQuaternion q = isUpright ? TSQuaternion::identity : TSQuaternion::LookRotation(forward);
  const FP halfWidth = width * FP::Half, halfLength = length * FP::Half;
  // What `q * offset` works out for offsets on the ground, once for all corners.
  const FP x2 = q.x * 2, y2 = q.y * 2, z2 = q.z * 2;
  // `across` and `along` are the turned x and z axes on the ground. For a box that faces right
  // they are about (0, -1) and (1, 0), so width 2 and length 4 around the origin give the corners
  // (-2, 1), (-2, -1), (2, -1) and (2, 1).
  const FP xx = q.x * x2, yy = q.y * y2, zz = q.z * z2, xz = q.x * z2, wy = q.w * y2;
  const TSVector2 across(FP::One - (yy + zz), xz - wy), along(xz + wy, FP::One - (xx + yy));
  const auto corner = [&, middle = OnGround(center)](FP x, FP z) { return middle + (across * x + along * z); };
  BoxVer box;
  box.ver0 = corner(-halfWidth, -halfLength);
  box.ver1 = corner(halfWidth, -halfLength);
  box.ver2 = corner(halfWidth, halfLength);
  box.ver3 = corner(-halfWidth, halfLength);
  const auto each = [&](FP (*choose)(FP, FP), FP TSVector2::*axis) {
    return choose(choose(box.ver0.*axis, box.ver1.*axis), choose(box.ver2.*axis, box.ver3.*axis));
  };
  box.min = {each(&TSMath::Min, &TSVector2::x), each(&TSMath::Min, &TSVector2::y)};
  box.max = {each(&TSMath::Max, &TSVector2::x), each(&TSMath::Max, &TSVector2::y)};
  return box;
}

ActorSpherecastInput::ActorSpherecastInput(TSVector start, FP radius, TSVector dir, FP distance,
                                           bool isSimpleWorld)
    : m_isSimpleWorld(isSimpleWorld) {
  const TSVector end = start + dir.normalized() * distance;
  const TSVector mid = (start + end) * FP::Half;
  // The longer box replaces the circles at the ends: radius 1 and distance 2 make a length of 4.
  // The circles stay unset then, so check m_isSimpleWorld before reading them.
  m_boxCheck = MakeBoxVer(mid, 2 * radius, isSimpleWorld ? distance + 2 * radius : distance, dir);
  if (isSimpleWorld) return;
  m_startSphere = {start, radius};
  m_endSphere = {end, radius};
}

// CheckBoxOverlapAABBBox relies on this order: ver0 is the minimum and ver2 the maximum.
AABBBoxVer GetAABBBoxVers(TSVector2 boxCenter, TSVector2 boxSize) {
  const TSVector2 half = boxSize * FP::Half, min = boxCenter - half, max = boxCenter + half;
  return {min, {max.x, min.y}, max, {min.x, max.y}};
}

bool CheckLineOverlapCircle(TSVector2 linePos1, TSVector2 linePos2, TSVector2 center, FP radius) {
  const FP square = radius * radius;
  if (TSVector2::DistanceSquared(center, linePos1) <= square) return true;
  if (TSVector2::DistanceSquared(center, linePos2) <= square) return true;
  // Solves a*t² + 2*b*t + k = 0 for the first crossing and compares t*a with a, which saves a
  // division. Both ends are outside by now, so the first crossing is enough. From (-3, 1) to (3,
  // 1) with radius 1 at the origin, k = 9, b = -18 and a = 36, so disc is 0 and the crossing is 18
  // of 36: a touch.
  const TSVector2 w = linePos1 - center, d = linePos2 - linePos1;
  const FP k = TSVector2::Dot(w, w) - square;
  const FP b = TSVector2::Dot(w, d);
  const FP a = TSVector2::Dot(d, d);
  const FP disc = b * b - a * k;
  if (disc < FP::Zero || a < kShortestLine) return false;
  const FP firstCrossing = -(b + FP::Sqrt(disc));
  return FP::Zero <= firstCrossing && firstCrossing <= a;
}

// A line that passes right through the box crosses at least one diagonal, so two diagonals do the
// work of four edges.
bool CheckLineOverlapAABBBox(TSVector2 linePos1, TSVector2 linePos2, TSVector2 center, TSVector2 size) {
  const TSVector2 half = size * FP::Half, min = center - half, max = center + half;
  return IsPosInAABBBox(linePos1, min, max) || IsPosInAABBBox(linePos2, min, max) ||
         IsLineIntersection(linePos1, linePos2, min, max) ||
         IsLineIntersection(linePos1, linePos2, {min.x, max.y}, {max.x, min.y});
}

bool CheckBoxOverlapCircle(const BoxVer& vers, TSVector2 c, FP r) {
  if (vers.min.x > c.x + r || vers.min.y > c.y + r || vers.max.x < c.x - r || vers.max.y < c.y - r) return false;
  // A circle deep inside the box reaches no edge, so its center is tested as well.
  return CheckLineOverlapCircle(vers.ver0, vers.ver1, c, r) ||
         CheckLineOverlapCircle(vers.ver1, vers.ver2, c, r) ||
         CheckLineOverlapCircle(vers.ver2, vers.ver3, c, r) ||
         CheckLineOverlapCircle(vers.ver3, vers.ver0, c, r) || IsPosInBox(c, vers);
}

bool CheckBoxOverlapAABBBox(const BoxVer& vers, const AABBBoxVer& aabb) {
  const TSVector2 min = aabb.ver0, max = aabb.ver2;
  if (vers.min.x > max.x || vers.min.y > max.y || vers.max.x < min.x || vers.max.y < min.y) return false;
  for (TSVector2 corner : {vers.ver0, vers.ver1, vers.ver2, vers.ver3}) {
    if (IsPosInAABBBox(corner, min, max)) return true;
  }
  // Finds an upright box that lies wholly inside the turned one, where no corner of the turned box
  // is in reach.
  for (TSVector2 corner : {aabb.ver0, aabb.ver1, aabb.ver2, aabb.ver3}) {
    if (IsPosInBox(corner, vers)) return true;
  }
  // Only two edges of each box are compared. Boxes that cross elsewhere don't touch, by the rules of the battle.
  return IsLineIntersection(vers.ver0, vers.ver1, aabb.ver0, aabb.ver3) ||
         IsLineIntersection(vers.ver0, vers.ver1, aabb.ver0, aabb.ver1) ||
         IsLineIntersection(vers.ver0, vers.ver3, aabb.ver0, aabb.ver1) ||
         IsLineIntersection(vers.ver0, vers.ver3, aabb.ver0, aabb.ver3);
}

// Opposite edges run in opposite directions, so a point between them is on the same side of both
// and the product is positive, whichever way the corners go round. On an edge the product is 0,
// which is outside.
bool IsPosInBox(TSVector2 pos, const BoxVer& vers) {
  const auto side = [&](TSVector2 from, TSVector2 to) { return Cross(to - from, pos - from); };
  return side(vers.ver0, vers.ver1) * side(vers.ver2, vers.ver3) > FP::Zero &&
         side(vers.ver1, vers.ver2) * side(vers.ver3, vers.ver0) > FP::Zero;
}

bool IsLineIntersection(TSVector2 line1BeginPos, TSVector2 line1EndPos, TSVector2 line2BeginPos,
                        TSVector2 line2EndPos) {
  const TSVector2 r = line1EndPos - line1BeginPos, s = line2EndPos - line2BeginPos;
  const FP den = Cross(r, s);
  // Parallel lines and lines without length end here, before the division by zero.
  if (den == FP::Zero) return false;
  const TSVector2 q = line2BeginPos - line1BeginPos;
  const FP t = Cross(q, s) / den, u = Cross(q, r) / den;
  return FP::Zero <= t && t <= FP::One && FP::Zero <= u && u <= FP::One;
}

}  // namespace BattleCore
