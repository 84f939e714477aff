// Shapes on the ground and whether they touch. Height counts nowhere: a place (x, y, z) is the point (x, z).
// The order of the steps is part of each result, down to the last bit.
#pragma once

#include "battle/actor/actor_config_data.h"

namespace BattleCore {

constexpr TSVector2 OnGround(TSVector place) { return {place.x, place.z}; }

struct ActorRaycastInput {
  TSVector2 m_pos1, m_pos2;
  ActorRaycastInput(TSVector startPos, TSVector dir, FP dist)
      : m_pos1(OnGround(startPos)), m_pos2(m_pos1 + OnGround(dir).normalized() * dist) {}
};

struct ActorSphereOverlapInput {
  TSVector2 m_center;
  FP m_radius;
  ActorSphereOverlapInput() = default;
  ActorSphereOverlapInput(TSVector center, FP radius) : m_center(OnGround(center)), m_radius(radius) {}
  bool Touches(TSVector2 center, FP radius) const {
    const FP reach = radius + m_radius;
    return TSVector2::DistanceSquared(center, m_center) <= reach * reach;
  }
};

// A sector of a circle, by its full opening angle.
struct ActorRangeOverlapInput {
  ActorSphereOverlapInput m_sphereOverlapInput;
  TSVector2 m_forward;
  FP m_dotVal;
  ActorRangeOverlapInput(TSVector center, FP radius, TSVector forward, FP degree);
  // The circle has to touch, but only its `place` has to lie within the angle.
  bool Touches(TSVector2 circleCenter, FP circleRadius, TSVector2 place) const;
};

// A turned rectangle: its corners in order around it, and the upright one that holds it.
struct BoxVer {
  TSVector2 ver0, ver1, ver2, ver3, min, max;
};

// `length` runs along `forward`, `width` across.
BoxVer MakeBoxVer(TSVector center, FP width, FP length, TSVector forward);

// A circle that moves along a line: a box with a circle at each end. In a simple world it is just a longer box.
struct ActorSpherecastInput {
  BoxVer m_boxCheck;
  ActorSphereOverlapInput m_startSphere, m_endSphere;
  bool m_isSimpleWorld;
  ActorSpherecastInput(TSVector start, FP radius, TSVector dir, FP distance, bool isSimpleWorld);
};

AABBBoxVer GetAABBBoxVers(TSVector2 boxCenter, TSVector2 boxSize);

bool CheckLineOverlapCircle(TSVector2 linePos1, TSVector2 linePos2, TSVector2 center, FP radius);
bool CheckLineOverlapAABBBox(TSVector2 linePos1, TSVector2 linePos2, TSVector2 center, TSVector2 size);
bool CheckBoxOverlapCircle(const BoxVer& vers, TSVector2 circleCenter, FP circleRadius);
bool CheckBoxOverlapAABBBox(const BoxVer& vers, const AABBBoxVer& aabbBoxVer);
inline bool CheckBoxOverlapAABBBox(const BoxVer& vers, TSVector2 box2Center, TSVector2 box2Size) {
  return CheckBoxOverlapAABBBox(vers, GetAABBBoxVers(box2Center, box2Size));
}

// A point on an edge is outside.
constexpr bool IsPosInAABBBox(TSVector2 pos, TSVector2 min, TSVector2 max) {
  return min.x < pos.x && pos.x < max.x && min.y < pos.y && pos.y < max.y;
}
bool IsPosInBox(TSVector2 pos, const BoxVer& vers);

constexpr FP Cross(TSVector2 a, TSVector2 b) { return a.x * b.y - a.y * b.x; }
// Ends count. Parallel lines never meet, not even on top of each other.
bool IsLineIntersection(TSVector2 line1BeginPos, TSVector2 line1EndPos, TSVector2 line2BeginPos,
                        TSVector2 line2EndPos);

}  // namespace BattleCore
