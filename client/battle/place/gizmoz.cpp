#include "client/battle/place/gizmoz.h"

#include <cmath>
#include <numbers>

#include "client/battle/place/battle_core_util.h"

using BattleCore::FP;
using BattleCore::TSVector;

void Gizmoz::DrawLine(TSVector start, TSVector end) const {
  m_draw(BattleCoreUtil::ToPlace(start), BattleCoreUtil::ToPlace(end), Tint);
}

void Gizmoz::DrawGizmozSphere(TSVector center, FP radius) const {
  DrawGizmozDrawSphere(center, radius);
  for (const TSVector way : {TSVector::right, TSVector::forward})
    DrawLine(center - way * radius, center + way * radius);
}

void Gizmoz::DrawGizmozDrawSphere(TSVector center, FP radius) const {
  constexpr int32_t kSegments = 50;
  const Vec3 middle = BattleCoreUtil::ToPlace(center);
  const auto at = [&](int32_t i) {
    const float angle = 2 * std::numbers::pi_v<float> * static_cast<float>(i) / kSegments;
    return middle + Vec3(std::sin(angle), 0, std::cos(angle)) * radius.AsFloat();
  };
  for (int32_t i = 0; i < kSegments; ++i) m_draw(at(i), at(i + 1), Tint);
}

void Gizmoz::DrawGizmozCube(TSVector center, TSVector size, TSVector forward) const {
  const TSVector ahead = TSVector(forward.x, 0, forward.z).normalized();
  const TSVector along = ahead * (size.z / 2), across = TSVector(ahead.z, 0, -ahead.x) * (size.x / 2);
  const TSVector corners[] = {center - along - across, center + along - across, center + along + across,
                              center - along + across};
  for (size_t i = 0; i < 4; ++i) DrawLine(corners[i], corners[(i + 1) % 4]);
}
