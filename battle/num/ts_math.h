// Small helpers on battle numbers.
#pragma once

#include "battle/num/fp.h"

namespace BattleCore {

// Apart from the bounds, distance and blend helpers, the calls pass straight on to FP, so both
// give the same result.
struct TSMath {
  static constexpr FP Pi = FP::Pi;
  static constexpr FP PiOver2 = FP::PiOver2;
  static constexpr FP Epsilon = FP::Epsilon;
  static constexpr FP Deg2Rad = FP::Deg2Rad;
  static constexpr FP Rad2Deg = FP::Rad2Deg;
  // Fixed-point numbers have no infinity; this is the largest of them, and an ordinary number in
  // any calculation.
  static constexpr FP Infinity = FP::MaxValue;

  static constexpr FP Max(FP a, FP b) { return a > b ? a : b; }
  static constexpr FP Max(FP a, FP b, FP c) { return Max(Max(a, b), c); }
  static constexpr FP Min(FP a, FP b) { return a < b ? a : b; }
  // The lower bound is checked first: Clamp(5, 10, 0) is 10.
  static constexpr FP Clamp(FP value, FP min, FP max) { return value < min ? min : value > max ? max : value; }
  static constexpr FP Clamp01(FP value) { return Clamp(value, FP::Zero, FP::One); }
  static constexpr FP Distance(FP a, FP b) { return FP::Abs(a - b); }
  // Unlike in TSVector::Lerp, `t` is held to 0 to 1: Lerp(10, 20, 1.5) is 20.
  static constexpr FP Lerp(FP a, FP b, FP t) { return a + (b - a) * Clamp01(t); }

  static constexpr FP Abs(FP x) { return FP::Abs(x); }
  static constexpr int32_t Sign(FP x) { return FP::Sign(x); }
  static constexpr FP Floor(FP x) { return FP::Floor(x); }
  static constexpr FP Ceiling(FP x) { return FP::Ceiling(x); }
  static constexpr FP Round(FP x) { return FP::Round(x); }
  // From here on the calls are not constexpr and can't be used in constants.
  static FP Sqrt(FP x) { return FP::Sqrt(x); }
  static FP Sin(FP x) { return FP::Sin(x); }
  static FP Cos(FP x) { return FP::Cos(x); }
  static FP Tan(FP x) { return FP::Tan(x); }
  static FP Asin(FP x) { return FP::Asin(x); }
  static FP Acos(FP x) { return FP::Acos(x); }
  static FP Atan(FP x) { return FP::Atan(x); }
  // `y` comes first, as in std::atan2.
  static FP Atan2(FP y, FP x) { return FP::Atan2(y, x); }
};

}  // namespace BattleCore
