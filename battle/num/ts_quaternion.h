// Rotations of the battle, and the turning of directions on the ground.
#pragma once

#include "battle/num/ts_vector.h"

namespace BattleCore {

struct TSMatrix {
  FP M11, M12, M13, M21, M22, M23, M31, M32, M33;

  static TSMatrix LookAt(TSVector forward, TSVector upwards);
};

struct TSQuaternion {
  FP x, y, z, w;

  static const TSQuaternion identity;

  // The rotation that turns `forward` (0, 0, 1) into the given direction.
  static TSQuaternion LookRotation(TSVector forward, TSVector upwards = TSVector::up);
  static TSQuaternion CreateFromMatrix(const TSMatrix& m);
  static TSQuaternion RotateTowards(TSQuaternion from, TSQuaternion to, FP maxDegreesDelta);

  static constexpr FP Dot(TSQuaternion a, TSQuaternion b) { return a.w * b.w + a.x * b.x + a.y * b.y + a.z * b.z; }
  static constexpr TSQuaternion Multiply(TSQuaternion q, FP s) { return {q.x * s, q.y * s, q.z * s, q.w * s}; }
  friend constexpr TSQuaternion operator+(TSQuaternion a, TSQuaternion b) {
    return {a.x + b.x, a.y + b.y, a.z + b.z, a.w + b.w};
  }
  friend TSVector operator*(TSQuaternion q, TSVector v);
  friend constexpr bool operator==(const TSQuaternion& a, const TSQuaternion& b) = default;
};

inline constexpr TSQuaternion TSQuaternion::identity{0, 0, 0, 1};

struct TSQuaternionUtil {
  // Positive degrees turn forward (+z) towards right (+x).
  static TSVector RotateYAxis(TSVector dir, FP degree);
  static TSVector RotateYAxisRad(TSVector dir, FP halfRad);
  // The heading on the ground, counted from right (+x): forward is 90 degrees. The height is not looked at.
  static FP DirToYAxisDag(TSVector dir) { return FP::Atan2(dir.z, dir.x); }
  static FP DirToYAxisDegree(TSVector dir) { return DirToYAxisDag(dir) * FP::Rad2Deg; }
};

}  // namespace BattleCore
