/*
 * Brings vectors to length 1 with one root, one division and a product for each part, and turns
 * directions by way of quaternions. Vectors under a limit for the squared length come back
 * unchanged, which also keeps a zero length out of the division.
 */
#include "battle/num/ts_vector.h"

#include "battle/num/ts_quaternion.h"

namespace BattleCore {

TSVector TSVector::normalized() const {
  const FP square = sqrMagnitude();
  return square < FP::EN9 ? *this : *this * (FP::One / FP::Sqrt(square));
}

TSVector2 TSVector2::normalized() const {
  const FP square = sqrtMagnitude();
  // A squared length of exactly EN9 stays as it is here, while TSVector normalises it.
  return square <= FP::EN9 ? *this : *this * (FP::One / FP::Sqrt(square));
}

TSVector TSVecterNormalizeUtil::TSVectorNormalized(TSVector v) {
  return v.sqrMagnitude() < FP::EN8 ? v : v.normalized();
}

TSVector TSVector::RotateTowards(TSVector from, TSVector to, FP maxDegree) {
  const TSQuaternion start = TSQuaternion::LookRotation(from);
  const TSQuaternion end = TSQuaternion::LookRotation(to);
  // Both rotations are counted from `forward`, so applying the one in between to it gives the
  // direction.
  return TSQuaternion::RotateTowards(start, end, maxDegree) * forward;
}

}  // namespace BattleCore
