// The grouping of products and sums here is part of the result.
#include "battle/num/ts_quaternion.h"

namespace BattleCore {

// The rows are the axes right, up and forward. y has length 1 without normalising, being the cross
// product of two unit vectors at right angles. If `forward` is parallel to `upwards`, that product
// is zero for x, and the first two rows stay zero.
TSMatrix TSMatrix::LookAt(TSVector forward, TSVector upwards) {
  const TSVector z = forward.normalized();
  const TSVector x = TSVector::Cross(upwards, z).normalized();
  const TSVector y = TSVector::Cross(z, x);
  return {x.x, x.y, x.z, y.x, y.y, y.z, z.x, z.y, z.z};
}

TSQuaternion TSQuaternion::LookRotation(TSVector forward, TSVector upwards) {
  return CreateFromMatrix(TSMatrix::LookAt(forward, upwards));
}

// Each branch takes one part from a root, s being twice that part, and divides by it for the other
// three; so the branch is chosen for a part that is large enough. Identity: trace 3, s 2, h 1/4, w
// 1. Half a turn about y: trace -1, M22 largest, s 2, y 1.
TSQuaternion TSQuaternion::CreateFromMatrix(const TSMatrix& m) {
  const FP trace = m.M11 + m.M22 + m.M33;
  if (trace > FP::Zero) {
    const FP s = FP::Sqrt(trace + FP::One);
    const FP h = FP::Half / s;
    return {(m.M23 - m.M32) * h, (m.M31 - m.M13) * h, (m.M12 - m.M21) * h, s * FP::Half};
  }
  if (m.M11 >= m.M22 && m.M11 >= m.M33) {
    const FP s = FP::Sqrt(m.M11 + FP::One - m.M22 - m.M33);
    const FP h = FP::Half / s;
    return {FP::Half * s, (m.M12 + m.M21) * h, (m.M13 + m.M31) * h, (m.M23 - m.M32) * h};
  }
  if (m.M22 > m.M33) {
    const FP s = FP::Sqrt(m.M22 + FP::One - m.M11 - m.M33);
    const FP h = FP::Half / s;
    return {(m.M12 + m.M21) * h, FP::Half * s, (m.M23 + m.M32) * h, (m.M31 - m.M13) * h};
  }
  const FP s = FP::Sqrt(m.M33 + FP::One - m.M11 - m.M22);
  const FP h = FP::Half / s;
  return {(m.M13 + m.M31) * h, (m.M23 + m.M32) * h, FP::Half * s, (m.M12 - m.M21) * h};
}

TSQuaternion TSQuaternion::RotateTowards(TSQuaternion from, TSQuaternion to, FP maxDegreesDelta) {
  FP dot = Dot(from, to);
  // q and -q are the same rotation; changing the sign takes the shorter way round.
  if (dot < FP::Zero) {
    to = Multiply(to, -FP::One);
    dot = -dot;
  }
  const FP halfTheta = FP::Acos(dot);
  const FP theta = halfTheta * 2;
  const FP maxDelta = maxDegreesDelta * FP::Deg2Rad;
  // With a limit of 0 or more this also catches equal rotations, for which theta would be a zero
  // divisor.
  if (maxDelta >= theta) return to;
  // In degrees: 90 apart and at most 30 gives halfTheta 45, t 1/3 and the weights sin 30 and sin
  // 15, over sin 45.
  const FP t = maxDelta / theta;
  const TSQuaternion a = Multiply(from, FP::Sin((FP::One - t) * halfTheta));
  const TSQuaternion b = Multiply(to, FP::Sin(t * halfTheta));
  return Multiply(a + b, FP::One / FP::Sin(halfTheta));
}

// Writes out the rotation matrix of `q` and applies it. This holds for a `q` of length 1; the
// length is not divided out.
TSVector operator*(TSQuaternion q, TSVector v) {
  const FP x2 = q.x * 2, y2 = q.y * 2, z2 = q.z * 2;
  const FP xx = q.x * x2, yy = q.y * y2, zz = q.z * z2;
  const FP xy = q.x * y2, xz = q.x * z2, yz = q.y * z2;
  const FP wx = q.w * x2, wy = q.w * y2, wz = q.w * z2;
  return {(FP::One - (yy + zz)) * v.x + (xy - wz) * v.y + (xz + wy) * v.z,
          (xy + wz) * v.x + (FP::One - (xx + zz)) * v.y + (yz - wx) * v.z,
          (xz - wy) * v.x + (yz + wx) * v.y + (FP::One - (xx + yy)) * v.z};
}

TSVector TSQuaternionUtil::RotateYAxis(TSVector dir, FP degree) {
  return RotateYAxisRad(dir, degree * FP::Half * FP::Deg2Rad);
}

// Gets the whole angle from its half by 1 - 2 sin² and 2 sin cos. For a turn of 90 degrees the
// half is 45, a is 0 and b is 1, so forward becomes right.
TSVector TSQuaternionUtil::RotateYAxisRad(TSVector dir, FP halfRad) {
  if (halfRad == FP::Zero) return dir;  // most bullets fly straight on
  const FP sine = FP::FastSin(halfRad);
  const FP cosine = FP::FastCos(halfRad);
  const FP a = FP::One - sine * (sine * 2);  // the cosine of the whole angle
  const FP b = cosine * (sine * 2);          // its sine
  if (dir == TSVector::forward) return {b, 0, a};
  return {a * dir.x + b * dir.z, dir.y, -b * dir.x + a * dir.z};
}

}  // namespace BattleCore
