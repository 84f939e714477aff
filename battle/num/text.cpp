// Where battle numbers become texts and floating-point numbers, for views, logs and tools.
#include <charconv>
#include <cmath>

#include "battle/num/big_number.h"
#include "battle/num/ts_vector.h"

namespace BattleCore {
namespace {

// 2^32, the raw value of 1: the lower 32 bits hold the fraction.
constexpr float kRawsPerOne = 4294967296.0f;
constexpr float kRawEnd = 9223372036854775808.0f;  // the first that 64 bits don't hold

// to_chars heeds no locale and writes no end mark, so the text runs from the buffer's start to the
// returned pointer. Values stay within 2^31, ten digits before the point, which 64 characters hold
// easily.
std::string Text(FP value, std::chars_format format, int precision) {
  char text[64];
  return {text, std::to_chars(text, text + sizeof text, value.AsFloat(), format, precision).ptr};
}

std::string OneDecimal(FP value) { return Text(value, std::chars_format::fixed, 1); }

}  // namespace

// Cuts off what is finer than one raw step, towards zero: 1.5 becomes 6442450944. The limits are
// checked before the cast, because casting a float that 64 bits don't hold is undefined.
FP FP::FromFloat(float value) {
  const float raw = value * kRawsPerOne;
  if (std::isnan(raw)) return Zero;
  if (std::isinf(raw) || raw < -kRawEnd) return FromRaw(L_MIN_VALUE);
  if (raw >= kRawEnd) return FromRaw(L_MAX_VALUE);
  return FromRaw(static_cast<int64_t>(raw));
}

// A float keeps 24 significant bits, so the last bits of longer raw values are rounded away.
float FP::AsFloat() const { return static_cast<float>(_serializedValue) / kRawsPerOne; }
double FP::AsDouble() const { return static_cast<double>(_serializedValue) / kRawsPerOne; }
std::string FP::ToString() const { return Text(*this, std::chars_format::general, 7); }

// No division: the raw value already counts wholes.
float BigNumber::AsFloat() const { return static_cast<float>(_serializedValue); }
std::string BigNumber::ToString() const { return std::to_string(_serializedValue); }

std::string TSVector::ToString() const {
  return "(" + OneDecimal(x) + ", " + OneDecimal(y) + ", " + OneDecimal(z) + ")";
}
std::string TSVector4::ToString() const {
  return "(" + OneDecimal(x) + ", " + OneDecimal(y) + ", " + OneDecimal(z) + ", " + OneDecimal(w) + ")";
}
std::string TSVector2::ToString() const { return "(" + OneDecimal(x) + ", " + OneDecimal(y) + ")"; }

}  // namespace BattleCore
