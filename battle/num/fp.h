// FP, the number of the battle: 64 bits, 32 of them after the point. All arithmetic is on whole numbers with exact
// rules, so a battle that is run again, on whatever machine, ends the same. No literal such as 0.5 becomes an FP:
// write FP::Half, or 3 * FP::EN1 for 0.3, as the rule has it.
#pragma once

#include <bit>
#include <concepts>
#include <cstdint>
#include <limits>
#include <string>

namespace BattleCore {

class FP {
 public:
  static constexpr int64_t L_MAX_VALUE = std::numeric_limits<int64_t>::max();
  static constexpr int64_t L_MIN_VALUE = std::numeric_limits<int64_t>::min();
  static constexpr int32_t FRACTIONAL_PLACES = 32;
  static constexpr int64_t L_ONE = 1ll << FRACTIONAL_PLACES;
  static constexpr int64_t L_PI = 13493037704;
  static constexpr int64_t L_PI_OVER_2 = 6746518852;
  static constexpr int64_t L_PI_TIMES_2 = 26986075409;
  static constexpr int32_t LUT_SIZE = 205887;  // entries of the sine table

  static const FP Precision;  // the smallest step between two numbers
  static const FP MaxValue, MinValue, One, Ten, Half, Zero;
  static const FP PositiveInfinity, NegativeInfinity, NaN;      // marks without arithmetic meaning
  static const FP EN1, EN2, EN3, EN4, EN5, EN6, EN7, EN8, EN9;  // 0.1, 0.01, ... as division gives them
  static const FP Epsilon;                                      // 0.001
  static const FP Pi, PiOver2, PiTimes2, PiInv, PiOver2Inv, Deg2Rad, Rad2Deg;
  static const FP LutInterval;  // table entries per radian

  constexpr FP() = default;
  // Exact for 32-bit numbers; of larger ones the low 32 bits count.
  template <std::integral N>
  constexpr FP(N value) : _serializedValue(static_cast<int64_t>(static_cast<uint64_t>(value) << 32)) {}
  static constexpr FP FromRaw(int64_t raw) {
    FP made;
    made._serializedValue = raw;
    return made;
  }
  constexpr int64_t RawValue() const { return _serializedValue; }

  // The whole part, rounded toward minus infinity: -0.5 gives -1.
  constexpr int64_t AsLong() const { return _serializedValue >> 32; }
  constexpr int32_t AsInt() const { return static_cast<int32_t>(AsLong()); }

  // Conversions for views and tools. Nothing that a battle decides may pass through here.
  static FP FromFloat(float value);
  float AsFloat() const;
  double AsDouble() const;
  std::string ToString() const;

  // Sums and products wrap around, quotients stop at MaxValue and MinValue.
  friend constexpr FP operator+(FP a, FP b) { return Wrapped(Bits(a) + Bits(b)); }
  friend constexpr FP operator-(FP a, FP b) { return Wrapped(Bits(a) - Bits(b)); }
  // Rounds toward minus infinity.
  friend constexpr FP operator*(FP a, FP b) {
    return FromRaw(static_cast<int64_t>(static_cast<__int128>(a._serializedValue) * b._serializedValue >> 32));
  }
  // Rounds to nearest, halves away from zero. x / 0 is MaxValue, MinValue or 0 by the sign of x.
  friend constexpr FP operator/(FP a, FP b);
  // The remainder has the sign of `a`; x % 0 is x.
  friend constexpr FP operator%(FP a, FP b) {
    if (b._serializedValue == 0) return a;
    if (b._serializedValue == -1) return FromRaw(0);
    return FromRaw(a._serializedValue % b._serializedValue);
  }
  constexpr FP operator-() const {
    return FromRaw(_serializedValue == L_MIN_VALUE ? L_MAX_VALUE - 1 : -_serializedValue);
  }
  constexpr FP& operator+=(FP other) { return *this = *this + other; }
  constexpr FP& operator-=(FP other) { return *this = *this - other; }
  constexpr FP& operator*=(FP other) { return *this = *this * other; }
  constexpr FP& operator/=(FP other) { return *this = *this / other; }

  friend constexpr bool operator==(FP a, FP b) { return a._serializedValue == b._serializedValue; }
  friend constexpr bool operator!=(FP a, FP b) { return a._serializedValue != b._serializedValue; }
  friend constexpr bool operator<(FP a, FP b) { return a._serializedValue < b._serializedValue; }
  friend constexpr bool operator>(FP a, FP b) { return a._serializedValue > b._serializedValue; }
  friend constexpr bool operator<=(FP a, FP b) { return a._serializedValue <= b._serializedValue; }
  friend constexpr bool operator>=(FP a, FP b) { return a._serializedValue >= b._serializedValue; }
  constexpr int32_t CompareTo(FP other) const { return (*this > other) - (*this < other); }

  static constexpr int32_t Sign(FP x) { return x.CompareTo(FP()); }
  static constexpr FP Abs(FP x) { return x._serializedValue < 0 ? -x : x; }
  static constexpr FP Floor(FP x) { return Wrapped(Bits(x) & ~kFraction); }
  static constexpr FP Ceiling(FP x) { return Bits(x) & kFraction ? Floor(x) + FP(1) : x; }
  // Rounds to nearest; halves go to the even number: 0.5 gives 0, 1.5 gives 2.
  static constexpr FP Round(FP x) {
    const uint64_t fraction = Bits(x) & kFraction;
    const bool up = fraction > kHalf || (fraction == kHalf && (x.AsLong() & 1));
    return up ? Floor(x) + FP(1) : Floor(x);
  }
  // The square root, rounded to nearest. Raises a GameError for a negative number.
  static FP Sqrt(FP x);

  // Angles in radians. Sine, cosine and tangent need the tables (fix64_lut.h) and raise a GameError without them.
  static FP Sin(FP x);
  static FP Cos(FP x);
  static FP Tan(FP x);
  static FP FastSin(FP x);  // looks up a coarser entry than Sin: the result differs, not only the speed
  static FP FastCos(FP x);
  static FP Atan(FP z);
  static FP Atan2(FP y, FP x);
  static FP Acos(FP x);  // an x outside -1 to 1 counts as the nearer end
  static FP Asin(FP x);

  static bool IsInfinity(FP x) { return x == PositiveInfinity || x == NegativeInfinity; }
  static bool IsNaN(FP x) { return x == NaN; }
  constexpr int32_t GetHashCode() const {
    return static_cast<int32_t>(_serializedValue) ^ static_cast<int32_t>(_serializedValue >> 32);
  }

 private:
  static constexpr uint64_t kFraction = 0xFFFFFFFF;
  static constexpr uint64_t kHalf = 0x80000000;

  static constexpr uint64_t Bits(FP x) { return static_cast<uint64_t>(x._serializedValue); }
  static constexpr FP Wrapped(uint64_t bits) { return FromRaw(static_cast<int64_t>(bits)); }
  static constexpr uint64_t Size(FP x) { return x._serializedValue < 0 ? 0 - Bits(x) : Bits(x); }

  int64_t _serializedValue = 0;
};

constexpr FP operator/(FP a, FP b) {
  const bool negative = (a._serializedValue ^ b._serializedValue) < 0;
  if (b._serializedValue == 0) {
    if (a._serializedValue == 0) return a;
    return FP::FromRaw(negative ? FP::L_MIN_VALUE + 2 : FP::L_MAX_VALUE - 1);
  }
  // One bit more than the result has, to round the result by.
  const uint64_t dividend = FP::Size(a), divisor = FP::Size(b);
  uint64_t quotient = 0;
  if (dividend < 1ull << 31) {
    quotient = (dividend << 33) / divisor;
  } else {
    const unsigned __int128 whole = (static_cast<unsigned __int128>(dividend) << 33) / divisor;
    if (whole >> 64) return FP::FromRaw(negative ? FP::L_MIN_VALUE + 2 : FP::L_MAX_VALUE - 1);
    quotient = static_cast<uint64_t>(whole);
  }
  const int64_t rounded = static_cast<int64_t>((quotient + 1) >> 1);
  return FP::FromRaw(negative ? -rounded : rounded);
}

inline constexpr FP FP::Precision = FromRaw(1);
inline constexpr FP FP::MaxValue = FromRaw(L_MAX_VALUE - 1);
inline constexpr FP FP::MinValue = FromRaw(L_MIN_VALUE + 2);
inline constexpr FP FP::One = 1;
inline constexpr FP FP::Ten = 10;
inline constexpr FP FP::Half = FromRaw(L_ONE / 2);
inline constexpr FP FP::Zero = 0;
inline constexpr FP FP::PositiveInfinity = FromRaw(L_MAX_VALUE);
inline constexpr FP FP::NegativeInfinity = FromRaw(L_MIN_VALUE + 1);
inline constexpr FP FP::NaN = FromRaw(L_MIN_VALUE);
inline constexpr FP FP::EN1 = One / 10;
inline constexpr FP FP::EN2 = One / 100;
inline constexpr FP FP::EN3 = One / 1000;
inline constexpr FP FP::EN4 = One / 10000;
inline constexpr FP FP::EN5 = One / 100000;
inline constexpr FP FP::EN6 = One / 1000000;
inline constexpr FP FP::EN7 = One / 10000000;
inline constexpr FP FP::EN8 = One / 100000000;
inline constexpr FP FP::EN9 = One / 1000000000;
inline constexpr FP FP::Epsilon = EN3;
inline constexpr FP FP::Pi = FromRaw(L_PI);
inline constexpr FP FP::PiOver2 = FromRaw(L_PI_OVER_2);
inline constexpr FP FP::PiTimes2 = FromRaw(L_PI_TIMES_2);
inline constexpr FP FP::PiInv = FromRaw(1367130551);
inline constexpr FP FP::PiOver2Inv = FromRaw(2734261102);
inline constexpr FP FP::Deg2Rad = Pi / 180;
inline constexpr FP FP::Rad2Deg = 180 / Pi;
inline constexpr FP FP::LutInterval = (LUT_SIZE - 1) / PiOver2;

}  // namespace BattleCore
