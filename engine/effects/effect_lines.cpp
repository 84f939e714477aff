/*
 * Works out the points of lines that change while they are seen. The curve is sampled anew for
 * each draw, in the node's own space. The trail gains a point when the followed node has gone far
 * enough and loses length at its oldest end in each LateUpdate; its points are in the world or in
 * the anchor's space, and Reset empties them whenever that may change. The last part copies places
 * between a line's ends and two nodes, then turns the nodes to face each other.
 */
#include "engine/effects/effect_lines.h"

#include <cmath>
#include <numbers>
#include <random>

#include "engine/frame/clock.h"
#include "engine/ui/spot.h"

namespace {

constexpr float kPi = std::numbers::pi_v<float>;

// `part` counts half turns, except for Ctan, which takes quarter turns. From -1 to 1 Ctan is a
// single arch: 0, 1 in the middle, 0. Sin makes a whole wave, and Cos the same wave upside down.
float Swing(CurveType type, float part) {
  switch (type) {
    case CurveType::Ctan: return std::cos(part * kPi / 2);
    case CurveType::Cos: return std::cos((part + 0.5f) * kPi);
    case CurveType::Tan: return std::tan(part * kPi);
    default: return std::sin(part * kPi);
  }
}

// One generator serves all lines. Each call moves it on, so a jagged line looks different at every
// draw.
float Jag() {
  static std::minstd_rand random;
  return std::uniform_real_distribution<float>(-10, 10)(random);
}

void TurnInWorld(Node& node, Quat rotation) {
  // A node's rotation is relative to its parent, so the parent's is taken out first, from the
  // left.
  node.Rotation = node.Parent() ? node.Parent()->WorldRotation().Inverse() * rotation : rotation;
}

// Turns the node's z axis to `way`. The angle about x is negated so that a way upwards tilts it
// up: (1, 0, 0) gives 90 about y, (0, 1, 0) gives -90 about x.
void LookAlong(Node& node, Vec3 way) {
  constexpr float kDegrees = 180 / kPi;
  const float flat = std::sqrt(way.x * way.x + way.z * way.z);
  TurnInWorld(node,
              Quat::FromEuler({-std::atan2(way.y, flat) * kDegrees, std::atan2(way.x, way.z) * kDegrees, 0}));
}

}  // namespace

void ComplexLineRenderController::Bend(Vec3 start, Vec3 end, std::vector<Vec3>& way) const {
  const auto count = static_cast<int32_t>(lineRenderInsideCount + static_cast<float>(LineRenderCOunt));
  const Vec3 direction = Normalized(end - start);
  // The smallest length keeps the divisions below from dividing by zero when both points are the
  // same.
  const float length = std::max((end - start).Length(), 0.001f), middle = length / 2;
  const float step = length / static_cast<float>(std::max(count - 1, 1));
  const float rise = end.y - start.y;
  way.clear();
  for (int32_t i = 0; i < count; ++i) {
    // `gone` runs from 0 to the length, so (gone - middle) / middle runs from -1 to 1. On a level
    // way of 4 it is 0 at 2, where Ctan is highest.
    const float gone = step * static_cast<float>(i);
    if (typeLine == LineType::ThreeD) {
      way.push_back({start.x + Jag(), start.y + Jag(), start.z + direction.z * gone});
      continue;
    }
    const float high = Swing(typeCurve, circlaNum * (gone - middle) / middle) * scaleCircla + rise * gone / length;
    const float back = -(rise * high) / length;
    way.push_back(start + direction * (gone + back) + Vec3(0, high));
  }
}

void ComplexLineRenderController::Draw(const Spot& spot) {
  if (Points.size() < 2) return;
  const auto own = [&](Vec3 point) { return IsInWorld ? spot.World.Inverse(point) : point; };
  // The offsets are added after the change of space, so they count in the node's space even for
  // points in the world.
  Bend(own(Points[0]) + StartPointOffset, own(Points[1]) + EndPointOffset, m_way);
  DrawThrough(spot, m_way, false);
}

void LocalTrailRender::SetAnchorTransform(Handle<Node> anchor) {
  m_anchorTrans = anchor;
  // The rotation is taken once. Later the trail's node follows the anchor's place but not its
  // turns.
  if (anchor) m_anchorRotate = anchor->WorldRotation();
  Reset();
}

// The order matters: Followed reads IsInWorld and the node's place, so both must be set before the
// first position is noted.
void LocalTrailRender::Reset() {
  IsInWorld = !m_anchorTrans;
  Points.clear();
  PlaceOnAnchor();
  if (objToFollow) m_lastPosition = Followed();
}

void LocalTrailRender::PlaceOnAnchor() {
  if (!m_anchorTrans) return;
  GetNode()->SetWorldPosition(m_anchorTrans->WorldPosition());
  TurnInWorld(*GetNode(), m_anchorRotate);
}

Vec3 LocalTrailRender::Followed() const {
  const Vec3 place = objToFollow->WorldPosition();
  return IsInWorld ? place : GetNode()->World().Inverse(place);
}

void LocalTrailRender::LateUpdate() {
  // The node goes to the anchor first, so that movement is measured against where the anchor is
  // now. What merely travels with the anchor leaves no trail.
  PlaceOnAnchor();
  if (!objToFollow) return;
  const Vec3 now = Followed();
  if ((now - m_lastPosition).Length() > distIncrement) {
    m_lastPosition = now;
    Points.push_back(now);
    if (limitTrailLength && Points.size() > static_cast<size_t>(maxPositions)) {
      Points.erase(Points.begin(), Points.end() - maxPositions);
    }
  }
  // The speed would use up the trail's rough length in m_time: 10 points at 0.1 in 0.3 seconds
  // make 3.3 units a second. With an m_time of 0 nothing fades.
  if (m_time > 0) Fade(distIncrement * static_cast<float>(Points.size()) / m_time * Clock::Delta());
}

// Shortens the trail at its oldest end.
void LocalTrailRender::Fade(float way) {
  // A single point has no length to shorten and stays.
  if (Points.size() < 2) return;
  const Vec3 left = Points[1] - Points[0];
  if (left.Length() <= way) {
    Points.erase(Points.begin());
  } else {
    Points[0] = Points[0] + Normalized(left) * way;
  }
}

void FollowLineRenderer::Update() {
  Line* line = GetNode()->Get<Line>();
  if (!line || line->Points.size() < 2 || !startPointTransform || !endPointTransform) return;
  if (Turn) {
    line->IsInWorld = true;
    line->Points[0] = startPointTransform->WorldPosition();
    line->Points[1] = endPointTransform->WorldPosition();
  } else {
    // For a line in the world the empty Placement leaves the points as they are.
    const Placement own = line->IsInWorld ? Placement() : GetNode()->World();
    startPointTransform->SetWorldPosition(own.Point(line->Points[0]));
    endPointTransform->SetWorldPosition(own.Point(line->Points[1]));
  }
  const Vec3 way = endPointTransform->WorldPosition() - startPointTransform->WorldPosition();
  // Without a length there is no direction, so the nodes keep their rotation.
  if (way.Length() <= 1e-5f) return;
  LookAlong(*startPointTransform, way);
  LookAlong(*endPointTransform, way * -1);
}
