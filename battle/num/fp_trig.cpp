// The order of every step here is part of the result: other clients and the server calculate the same way.
#include <algorithm>

#include "base/error.h"
#include "battle/num/fix64_lut.h"
#include "battle/num/fp.h"

namespace BattleCore {
namespace {

// Checks only that the table is there; each caller must keep its index from 0 to LUT_SIZE - 1.
const int64_t* Loaded(const std::vector<int64_t>& table) {
  if (table.empty()) throw GameError("the sine and tangent tables are not loaded");
  return table.data();
}

// An angle brought into the first quarter turn.
struct Folded {
  FP rest;
  bool negative = false;
  bool mirrored = false;

  // The sign must be noted before the loop takes half turns off. Two can come off, as raw PiTimes2
  // is 2 * Pi + 1. The rest ends below PiOver2: for x = -PiOver2 it is 1, negative and mirrored,
  // so entry 0 reads the table's last value and negates it.
  explicit Folded(FP x) : rest(x % FP::PiTimes2) {
    if (x < FP::Zero) rest += FP::PiTimes2;
    negative = rest >= FP::Pi;
    while (rest >= FP::Pi) rest -= FP::Pi;
    mirrored = rest >= FP::PiOver2;
    if (mirrored) rest -= FP::PiOver2;
  }

  FP Entry(int32_t index) const {
    const int64_t* table = Loaded(Fix64LutData::SinLut);
    const FP value = FP::FromRaw(table[mirrored ? FP::LUT_SIZE - 1 - index : index]);
    return negative ? -value : value;
  }
};

// Going back three quarter turns instead of forward one keeps a positive x near MaxValue from
// wrapping around.
FP CosineShift(FP x) { return x > FP::Zero ? x - 3 * FP::PiOver2 : x + FP::PiOver2; }

}  // namespace

FP FP::Sin(FP x) {
  const Folded angle(x);
  return angle.Entry(Round(angle.rest * LutInterval).AsInt());
}

FP FP::Cos(FP x) { return Sin(CosineShift(x)); }

FP FP::FastSin(FP x) {
  const Folded angle(x);
  // The shift multiplies by 2^17 entries per radian, slightly more than LutInterval, so the last
  // angles would reach index 205887, one past the end.
  return angle.Entry(std::min(static_cast<int32_t>(angle.rest.RawValue() >> 15), LUT_SIZE - 1));
}

FP FP::FastCos(FP x) { return FastSin(CosineShift(x)); }

FP FP::Tan(FP x) {
  const int64_t* table = Loaded(Fix64LutData::TanLut);
  FP rest = x % Pi;
  bool negative = rest < Zero;
  rest = Abs(rest);
  if (rest > PiOver2) {
    negative = !negative;
    rest = Pi - rest;
  }
  const FP place = rest * LutInterval;
  const FP nearest = Round(place);
  const FP error = place - nearest;
  const FP value = FromRaw(table[nearest.AsInt()]);
  // The neighbour lies on the side of the error. At index 0 the error is never negative and at the
  // last index never positive, so the read stays in range.
  const FP neighbour = FromRaw(table[nearest.AsInt() + Sign(error)]);
  const FP between = value + error * Abs(value - neighbour);
  return negative ? -between : between;
}

FP FP::Atan(FP z) {
  if (z == Zero) return Zero;
  const bool negative = z < Zero;
  if (negative) z = -z;
  const bool inverted = z > One;
  if (inverted) z = One / z;

  FP result = One;
  FP term = One;
  const FP square = z * z;
  const FP dividendStep = square * 2;
  const FP squarePlusOne = square + One;
  const FP divisorStep = squarePlusOne * 2;
  FP dividend = dividendStep;
  FP divisor = squarePlusOne * 3;
  // Each term is less than half of the one before, since z is at most one here. For z = 1 the
  // terms 1, 1/3, 2/15 and so on approach Pi / 2, which the division by squarePlusOne halves to Pi
  // / 4.
  for (int32_t i = 0; i < 28 && term != Zero; ++i) {
    term *= dividend / divisor;
    result += term;
    dividend += dividendStep;
    divisor += divisorStep;
  }
  result = result * z / squarePlusOne;
  if (inverted) result = PiOver2 - result;
  return negative ? -result : result;
}

FP FP::Atan2(FP y, FP x) {
  if (x == Zero) return Sign(y) * PiOver2;
  // z * z wraps around for directions very close to the y axis. Recorded battles rely on what comes out then.
  const FP z = y / x;
  const FP k = EN2 * 28;
  const FP bend = One + k * z * z;
  if (bend == MaxValue) return y < Zero ? -PiOver2 : PiOver2;
  if (Abs(z) < One) {
    const FP angle = z / bend;
    if (x > Zero) return angle;
    return y < Zero ? angle - Pi : angle + Pi;
  }
  const FP angle = PiOver2 - z / (z * z + k);
  return y < Zero ? angle - Pi : angle;
}

FP FP::Acos(FP x) {
  // Without these limits One - x * x could fall below zero, and Sqrt would raise an error.
  x = x < -One ? -One : x > One ? One : x;
  if (x == Zero) return PiOver2;
  const FP angle = Atan(Sqrt(One - x * x) / x);
  return x < Zero ? angle + Pi : angle;
}

FP FP::Asin(FP x) { return PiOver2 - Acos(x); }

}  // namespace BattleCore
