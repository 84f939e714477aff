#include "core/util/vq_transform.h"

#include <numbers>

void VqTransform::GetTransformEularRotation(const Node& node, float& sin, float& cos) {
  float radians = node.WorldRotation().ToEuler().y * std::numbers::pi_v<float> / 180;
  sin = std::sin(radians);
  cos = std::cos(radians);
}
