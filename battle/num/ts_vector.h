// Places and directions of the battle. The ground is the x-z plane, y points up.
// Lengths above 46340 wrap around, as squares of larger numbers don't fit.
#pragma once

#include "battle/num/fp.h"

namespace BattleCore {

struct TSVector {
  FP x, y, z;

  // Only declared here, since a type can't hold constants of itself before it is complete; the
  // values follow below.
  static const TSVector zero, one, left, right, up, down, back, forward, MinValue, MaxValue;
  static constexpr FP ZeroEpsilonSq = FP::Epsilon;  // 0.001, compared with squared lengths

  constexpr TSVector() = default;
  constexpr TSVector(FP x, FP y, FP z) : x(x), y(y), z(z) {}
  // FP::FromFloat cuts each part to a whole raw step and turns NaN into 0.
  static TSVector FromFloat(float x, float y, float z) {
    return {FP::FromFloat(x), FP::FromFloat(y), FP::FromFloat(z)};
  }
  constexpr void Set(FP newX, FP newY, FP newZ) { *this = {newX, newY, newZ}; }

  friend constexpr TSVector operator+(TSVector a, TSVector b) { return {a.x + b.x, a.y + b.y, a.z + b.z}; }
  friend constexpr TSVector operator-(TSVector a, TSVector b) { return {a.x - b.x, a.y - b.y, a.z - b.z}; }
  friend constexpr TSVector operator*(TSVector v, FP s) { return {v.x * s, v.y * s, v.z * s}; }
  friend constexpr TSVector operator*(FP s, TSVector v) { return v * s; }
  // Three divisions; multiplying by 1 / s, as normalized() does, can round differently.
  friend constexpr TSVector operator/(TSVector v, FP s) { return {v.x / s, v.y / s, v.z / s}; }
  constexpr TSVector& operator+=(TSVector other) { return *this = *this + other; }
  constexpr TSVector& operator-=(TSVector other) { return *this = *this - other; }
  constexpr TSVector& operator*=(FP s) { return *this = *this * s; }
  friend constexpr bool operator==(const TSVector& a, const TSVector& b) = default;

  static constexpr FP Dot(TSVector a, TSVector b) { return a.x * b.x + a.y * b.y + a.z * b.z; }
  // The order counts: Cross(up, forward) is right, Cross(forward, up) is left.
  static constexpr TSVector Cross(TSVector a, TSVector b) {
    return {a.y * b.z - a.z * b.y, a.z * b.x - a.x * b.z, a.x * b.y - a.y * b.x};
  }
  // Spares the root; compare it with the squared range, 25 for a range of 5.
  static constexpr FP DistanceSquare(TSVector a, TSVector b) { return (a - b).sqrMagnitude(); }
  static FP Distance(TSVector a, TSVector b) { return (a - b).magnitude(); }
  // `percent` may lie outside 0 to 1.
  static constexpr TSVector Lerp(TSVector from, TSVector to, FP percent) { return from + (to - from) * percent; }
  // Mirrors a direction at a plane; `inNormal` must have length 1. For (1, -1, 0) meeting the
  // ground the product with up is -1, so twice up is added, which gives (1, 1, 0).
  static constexpr TSVector Reflect(TSVector inDirection, TSVector inNormal) {
    return -2 * Dot(inNormal, inDirection) * inNormal + inDirection;
  }
  // Turns `from` towards `to` by at most so many degrees. The result has length 1.
  static TSVector RotateTowards(TSVector from, TSVector to, FP maxDegree);

  constexpr FP sqrMagnitude() const { return Dot(*this, *this); }
  FP magnitude() const { return FP::Sqrt(sqrMagnitude()); }
  // The same direction with length 1; vectors too short for that stay as they are.
  TSVector normalized() const;
  void Normalize() { *this = normalized(); }
  constexpr void Negate() { *this = {-x, -y, -z}; }
  // The squares of very small parts vanish, so this can be true for vectors that differ from
  // `zero`.
  constexpr bool IsZero() const { return sqrMagnitude() == FP::Zero; }
  // True for lengths below about 0.0316, the root of 0.001.
  constexpr bool IsNearlyZero() const { return sqrMagnitude() < ZeroEpsilonSq; }

  // The order of the parts doesn't count, and two equal parts cancel out: (1, 1, 5) and (5, 2, 2)
  // share a hash. Equal hashes therefore need a check with ==.
  constexpr int32_t GetHashCode() const { return x.GetHashCode() ^ y.GetHashCode() ^ z.GetHashCode(); }
  std::string ToString() const;  // "(1.0, 0.0, 2.5)"
};

inline constexpr TSVector TSVector::zero{0, 0, 0};
inline constexpr TSVector TSVector::one{1, 1, 1};
inline constexpr TSVector TSVector::left{-1, 0, 0};
inline constexpr TSVector TSVector::right{1, 0, 0};
inline constexpr TSVector TSVector::up{0, 1, 0};
inline constexpr TSVector TSVector::down{0, -1, 0};
inline constexpr TSVector TSVector::back{0, 0, -1};
inline constexpr TSVector TSVector::forward{0, 0, 1};
// Bounds for comparing part by part. Their squares don't fit, so a length or distance worked out
// from them means nothing.
inline constexpr TSVector TSVector::MinValue{FP::MinValue, FP::MinValue, FP::MinValue};
inline constexpr TSVector TSVector::MaxValue{FP::MaxValue, FP::MaxValue, FP::MaxValue};

// The flat counterpart of TSVector with fewer operators; it offers no plain length, just the
// squared one.
struct TSVector2 {
  FP x, y;

  static const TSVector2 zeroVector, oneVector, rightVector, leftVector, upVector, downVector;

  constexpr TSVector2() = default;
  constexpr TSVector2(FP x, FP y) : x(x), y(y) {}
  constexpr void Set(FP newX, FP newY) { *this = {newX, newY}; }

  friend constexpr TSVector2 operator+(TSVector2 a, TSVector2 b) { return {a.x + b.x, a.y + b.y}; }
  friend constexpr TSVector2 operator-(TSVector2 a, TSVector2 b) { return {a.x - b.x, a.y - b.y}; }
  friend constexpr TSVector2 operator*(TSVector2 v, FP s) { return {v.x * s, v.y * s}; }
  friend constexpr bool operator==(const TSVector2& a, const TSVector2& b) = default;

  static constexpr FP Dot(TSVector2 a, TSVector2 b) { return a.x * b.x + a.y * b.y; }
  // Squared as well, so no root is taken.
  static constexpr FP DistanceSquared(TSVector2 a, TSVector2 b) { return (a - b).sqrtMagnitude(); }

  constexpr FP sqrtMagnitude() const { return Dot(*this, *this); }  // the squared length, in spite of its name
  TSVector2 normalized() const;
  void Normalize() { *this = normalized(); }

  // Hashes the sum, so (1, 2), (2, 1) and (0, 3) share one value.
  constexpr int32_t GetHashCode() const { return (x + y).AsInt(); }
  std::string ToString() const;
};

inline constexpr TSVector2 TSVector2::zeroVector{0, 0};
inline constexpr TSVector2 TSVector2::oneVector{1, 1};
inline constexpr TSVector2 TSVector2::rightVector{1, 0};
inline constexpr TSVector2 TSVector2::leftVector{-1, 0};
inline constexpr TSVector2 TSVector2::upVector{0, 1};
inline constexpr TSVector2 TSVector2::downVector{0, -1};

// Four numbers that belong together. The battle only carries them and never calculates with them.
struct TSVector4 {
  FP x, y, z, w;

  static const TSVector4 zero, one, MinValue, MaxValue;

  constexpr TSVector4() = default;
  // Explicit, so a single number doesn't turn into a vector unasked.
  constexpr explicit TSVector4(FP all) : TSVector4(all, all, all, all) {}
  constexpr TSVector4(FP x, FP y, FP z, FP w) : x(x), y(y), z(z), w(w) {}
  friend constexpr bool operator==(const TSVector4& a, const TSVector4& b) = default;

  // Four equal parts cancel to 0, so `zero` and `one` share a hash.
  constexpr int32_t GetHashCode() const {
    return x.GetHashCode() ^ y.GetHashCode() ^ z.GetHashCode() ^ w.GetHashCode();
  }
  std::string ToString() const;
};

// One number in braces goes to the constructor that fills all four parts.
inline constexpr TSVector4 TSVector4::zero{0};
inline constexpr TSVector4 TSVector4::one{1};
inline constexpr TSVector4 TSVector4::MinValue{FP::MinValue};
inline constexpr TSVector4 TSVector4::MaxValue{FP::MaxValue};

// Normalises like TSVector, but leaves longer vectors alone, too (squared length below 1e-8 in place of 1e-9).
struct TSVecterNormalizeUtil {
  // The limit is on the squared length: 1e-8 means a length of 0.0001. What passes it is above the
  // limit in normalized(), too, and does get length 1.
  static TSVector TSVectorNormalized(TSVector v);
  static void TSVectorNormalize(TSVector& v) { v = TSVectorNormalized(v); }
};

}  // namespace BattleCore
