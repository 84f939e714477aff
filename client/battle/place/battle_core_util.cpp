#include "client/battle/place/battle_core_util.h"

using BattleCore::TSVector;

namespace {
constexpr float kDegrees = 57.29578f;
}

Vec3 BattleCoreUtil::ToVec(TSVector vector) {
  return {vector.x.AsFloat(), vector.y.AsFloat(), vector.z.AsFloat()};
}

Vec3 BattleCoreUtil::ToDirection(TSVector direction) {
  const Vec3 plain = ToVec(direction);
  return {m_view.FlipX ? -plain.x : plain.x, plain.y, m_view.FlipY ? -plain.z : plain.z};
}

Vec3 BattleCoreUtil::ToPlace(TSVector place) {
  Vec3 seen = ToDirection(place);
  if (m_view.FlipY) seen.z += 2 * m_view.MiddleDepth;
  return seen;
}

Quat BattleCoreUtil::LookAlong(Vec3 direction) {
  return Quat::FromEuler({0, std::atan2(direction.x, direction.z) * kDegrees, 0});
}
