// Amounts of damage and shields: whole numbers too large for 32 bits.
#pragma once

#include "battle/num/fp.h"

namespace BattleCore {

class BigNumber {
 public:
  static constexpr int32_t MultiPrecision = 10000;

  constexpr BigNumber() = default;
  template <std::integral N>
  constexpr BigNumber(N value) : _serializedValue(static_cast<int64_t>(value)) {}
  explicit constexpr BigNumber(FP value) : _serializedValue(value.AsLong()) {}

  constexpr int64_t AsLong() const { return _serializedValue; }
  constexpr int32_t AsInt() const { return static_cast<int32_t>(_serializedValue); }  // the low 32 bits
  constexpr FP AsFP() const { return FP(_serializedValue); }                          // wraps beyond 2^31
  float AsFloat() const;
  std::string ToString() const;

  friend constexpr BigNumber operator+(BigNumber a, BigNumber b) {
    return a._serializedValue + b._serializedValue;
  }
  friend constexpr BigNumber operator-(BigNumber a, BigNumber b) {
    return a._serializedValue - b._serializedValue;
  }
  constexpr BigNumber operator-() const { return -_serializedValue; }
  constexpr BigNumber& operator+=(BigNumber other) { return *this = *this + other; }
  constexpr BigNumber& operator-=(BigNumber other) { return *this = *this - other; }

  // Of the factor's fraction only four decimals count, the rest is cut off: 100 * 1.00009 is 100. So (7 / 10) and
  // 7000 * EN4 are different factors: write each as its rule does.
  friend constexpr BigNumber operator*(BigNumber amount, FP factor) {
    const FP fraction = FP::FromRaw(factor.RawValue() & 0xFFFFFFFF);
    const int64_t tenThousandths = (fraction * MultiPrecision).AsLong();
    return amount._serializedValue * tenThousandths / MultiPrecision + amount._serializedValue * factor.AsLong();
  }

  friend constexpr bool operator==(BigNumber a, BigNumber b) = default;
  friend constexpr auto operator<=>(BigNumber a, BigNumber b) = default;
  constexpr int32_t GetHashCode() const { return FP::FromRaw(_serializedValue).GetHashCode(); }

 private:
  int64_t _serializedValue = 0;
};

}  // namespace BattleCore
