// Number conversions whose rules matter: texts, servers and other clients rely on the same result.
#pragma once

#include <cmath>
#include <cstdint>
#include <limits>

#include "base/error.h"

// Rounds toward zero. A value that doesn't fit, or is no number, gives the smallest int32_t.
inline int32_t ToInt32(double value) {
  return value > -2147483649.0 && value < 2147483648.0 ? static_cast<int32_t>(value)
                                                       : std::numeric_limits<int32_t>::min();
}

// Rounds halves to the even number: 0.5 gives 0, 1.5 gives 2.
inline int32_t RoundToInt(double value) { return ToInt32(std::nearbyint(value)); }

template <class E>
requires std::is_enum_v<E>
constexpr int32_t ToInt(E value) { return static_cast<int32_t>(value); }

// For divisors that come from data or from outside.
template <class N>
N Divide(N value, N divisor) {
  if (divisor == 0) throw GameError("division by zero");
  if constexpr (std::is_signed_v<N>) {
    if (divisor == -1) return static_cast<N>(0 - static_cast<std::make_unsigned_t<N>>(value));
  }
  return value / divisor;
}
