/*
 * Converts turns between Euler angles and quaternions, and carries points and axes between a
 * node's space and the world.
 */
#include "engine/scene/vectors.h"

#include <algorithm>
#include <numbers>

namespace {
constexpr float kDegree = std::numbers::pi_v<float> / 180;
}

Quat Quat::FromEuler(Vec3 degrees) {
  Vec3 half = degrees * (kDegree / 2);
  Quat qx{std::sin(half.x), 0, 0, std::cos(half.x)};
  Quat qy{0, std::sin(half.y), 0, std::cos(half.y)};
  Quat qz{0, 0, std::sin(half.z), std::cos(half.z)};
  // The rightmost turn applies first: z, then x, then y.
  return qy * qx * qz;
}

Vec3 Quat::ToEuler() const {
  // Rounding can push the sine just past 1, where asin would give NaN.
  float sinX = std::clamp(2 * (w * x - y * z), -1.0f, 1.0f);
  Vec3 radians(std::asin(sinX), std::atan2(2 * (w * y + x * z), 1 - 2 * (x * x + y * y)),
               std::atan2(2 * (w * z + x * y), 1 - 2 * (x * x + z * z)));
  Vec3 degrees = radians * (1 / kDegree);
  // Brings negative angles into the range up to 360: -90 becomes 270.
  auto positive = [](float angle) { return angle < 0 ? angle + 360 : angle; };
  return {positive(degrees.x), positive(degrees.y), positive(degrees.z)};
}

Vec3 Placement::Inverse(Vec3 worldPoint) const {
  Vec3 p = worldPoint - origin;
  float det = Dot(x, Cross(y, z));
  if (det == 0) return {};
  // Cramer's rule: solves x * a + y * b + z * c = p, so skewed axes work too.
  return Vec3(Dot(p, Cross(y, z)), Dot(p, Cross(z, x)), Dot(p, Cross(x, y))) * (1 / det);
}

Placement Place(const Placement& parent, Vec3 position, Quat rotation, Vec3 scale) {
  return {parent.Direction(rotation * Vec3(scale.x, 0, 0)), parent.Direction(rotation * Vec3(0, scale.y, 0)),
          parent.Direction(rotation * Vec3(0, 0, scale.z)), parent.Point(position)};
}
