#include "base/format.h"

#include <algorithm>
#include <charconv>
#include <cmath>

#include "base/text.h"

namespace {
// A number as decimal digits: value = 0.d1d2d3... x 10^point. Empty digits stand for zero.
struct Decimal {
  bool negative = false;
  std::string digits;
  int point = 0;

  // Rounds halves away from zero, on the decimal digits a person sees: 1.005 gives 1.01.
  void Round(int decimals) {
    int keep = point + decimals;
    if (keep >= static_cast<int>(digits.size())) return;
    bool up = keep >= 0 && digits[keep] >= '5';
    digits.resize(std::max(keep, 0));
    if (up) {
      int i = keep - 1;
      while (i >= 0 && digits[i] == '9') --i;
      digits.resize(i + 1);
      if (i >= 0) {
        ++digits[i];
      } else {
        digits = "1";
        ++point;
      }
    }
    Trim();
  }
  void Trim() {
    while (!digits.empty() && digits.back() == '0') digits.pop_back();
    if (digits.empty()) point = 0;
  }
  char WholeDigit(int place) const {  // place 0 is the ones
    int i = point - 1 - place;
    return i >= 0 && i < static_cast<int>(digits.size()) ? digits[i] : '0';
  }
  char Fraction(int place) const {  // place 0 is the tenths
    int i = point + place;
    return i >= 0 && i < static_cast<int>(digits.size()) ? digits[i] : '0';
  }
  int FractionLength() const { return std::max(0, static_cast<int>(digits.size()) - point); }
};

Decimal FromReal(double value, int significant) {
  Decimal decimal;
  decimal.negative = std::signbit(value);
  char text[40];
  auto end =
      std::to_chars(text, text + sizeof text, std::fabs(value), std::chars_format::scientific, significant - 1)
          .ptr;
  std::string_view all(text, end - text);
  size_t e = all.find('e');
  for (char c : all.substr(0, e)) {
    if (c != '.') decimal.digits += c;
  }
  int exponent = 0;
  std::string_view power = all.substr(e + 1);
  if (power[0] == '+') power.remove_prefix(1);
  std::from_chars(power.data(), power.data() + power.size(), exponent);
  decimal.point = exponent + 1;
  decimal.Trim();
  return decimal;
}

Decimal FromWhole(uint64_t magnitude, bool negative) {
  Decimal decimal;
  decimal.negative = negative;
  if (magnitude) decimal.digits = std::to_string(magnitude);
  decimal.point = static_cast<int>(decimal.digits.size());
  decimal.Trim();
  return decimal;
}

void AppendSign(std::string& out, const Decimal& decimal) {
  if (decimal.negative && !decimal.digits.empty()) out += '-';
}

void AppendFixed(std::string& out, Decimal decimal, int decimals, bool groups) {
  decimal.Round(decimals);
  AppendSign(out, decimal);
  for (int place = std::max(decimal.point, 1) - 1; place >= 0; --place) {
    out += decimal.WholeDigit(place);
    if (groups && place > 0 && place % 3 == 0) out += ',';
  }
  if (decimals > 0) out += '.';
  for (int i = 0; i < decimals; ++i) out += decimal.Fraction(i);
}

// Appends fixed notation while that is short, else an exponent: 1.234568E+07.
void AppendGeneral(std::string& out, const Decimal& decimal, int significant) {
  if (decimal.digits.empty()) {
    out += '0';
    return;
  }
  int exponent = decimal.point - 1;
  if (exponent > -5 && exponent < significant) return AppendFixed(out, decimal, decimal.FractionLength(), false);
  AppendSign(out, decimal);
  out += decimal.digits[0];
  if (decimal.digits.size() > 1) out.append(".").append(decimal.digits, 1);
  out += exponent < 0 ? "E-" : "E+";
  int size = std::abs(exponent);
  if (size < 10) out += '0';
  out += std::to_string(size);
}

// Appends by a pattern of 0 # . , and % with any text around it. False when there is no digit in the pattern.
bool AppendCustom(std::string& out, Decimal decimal, std::string_view pattern) {
  constexpr std::string_view kMarks = "0#.,%";
  size_t begin = pattern.find_first_of("0#.");
  if (begin == std::string_view::npos) return false;
  size_t end = begin;
  while (end < pattern.size() && kMarks.find(pattern[end]) != std::string_view::npos && pattern[end] != '%') ++end;
  std::string_view body = pattern.substr(begin, end - begin);
  if (pattern.find('%') != std::string_view::npos && !decimal.digits.empty()) decimal.point += 2;

  size_t dot = std::min(body.find('.'), body.size());
  std::string_view whole = body.substr(0, dot);
  std::string_view fraction = dot < body.size() ? body.substr(dot + 1) : std::string_view();
  auto zeros = std::count(whole.begin(), whole.end(), '0');
  size_t lastZero = fraction.rfind('0');
  int least = lastZero == std::string_view::npos ? 0 : static_cast<int>(lastZero) + 1;
  bool groups = whole.find(',') != std::string_view::npos;

  decimal.Round(static_cast<int>(fraction.size()));
  if (decimal.negative && !decimal.digits.empty()) out += '-';
  out += pattern.substr(0, begin);
  for (int place = std::max(decimal.point, static_cast<int>(zeros)) - 1; place >= 0; --place) {
    out += decimal.WholeDigit(place);
    if (groups && place > 0 && place % 3 == 0) out += ',';
  }
  int decimals = std::max(least, decimal.FractionLength());
  if (decimals > 0) out += '.';
  for (int i = 0; i < decimals; ++i) out += decimal.Fraction(i);
  out += pattern.substr(end);
  return true;
}

bool AppendByPattern(std::string& out, const Decimal& decimal, std::string_view pattern, int significant) {
  int count = -1;
  bool standard = pattern.size() == 1 || ParseNumber(pattern.substr(1), count);
  if (!standard || !std::isalpha(static_cast<unsigned char>(pattern[0])))
    return AppendCustom(out, decimal, pattern);
  if (count > 99) return false;
  int decimals = count < 0 ? 2 : count;
  switch (pattern[0]) {
    case 'f':
    case 'F': AppendFixed(out, decimal, decimals, false); return true;
    case 'n':
    case 'N': AppendFixed(out, decimal, decimals, true); return true;
    case 'p':
    case 'P': {
      Decimal percent = decimal;
      if (!percent.digits.empty()) percent.point += 2;
      AppendFixed(out, percent, decimals, true);
      out += '%';
      return true;
    }
    case 'g':
    case 'G': {
      Decimal rounded = decimal;
      if (count > 0) rounded.Round(count - rounded.point);
      AppendGeneral(out, rounded, count > 0 ? count : significant);
      return true;
    }
    default: return false;
  }
}
}  // namespace

bool FormatArg::AppendWhole(std::string& out, std::string_view pattern) const {
  bool negative = m_kind == Kind::Signed && static_cast<int64_t>(m_whole) < 0;
  uint64_t magnitude = negative ? 0 - m_whole : m_whole;
  std::string digits;
  char letter = pattern.empty() ? 'd' : pattern[0];
  int32_t least = 0;
  bool counted = pattern.size() <= 1 || (ParseNumber(pattern.substr(1), least) && least >= 0 && least <= 99);
  if (counted && (letter == 'd' || letter == 'D')) {
    digits = std::to_string(magnitude);
  } else if (counted && (letter == 'x' || letter == 'X')) {
    uint64_t bits = m_bytes < 8 ? m_whole & ((1ull << m_bytes * 8) - 1) : m_whole;
    do digits += (letter == 'x' ? "0123456789abcdef" : "0123456789ABCDEF")[bits & 15];
    while (bits >>= 4);
    std::reverse(digits.begin(), digits.end());
    negative = false;
  } else {
    return AppendByPattern(out, FromWhole(magnitude, negative), pattern, 19);
  }
  if (negative) out += '-';
  if (digits.size() < static_cast<size_t>(least)) out.append(least - digits.size(), '0');
  out += digits;
  return true;
}

bool FormatArg::AppendTo(std::string& out, std::string_view pattern) const {
  switch (m_kind) {
    case Kind::None: return true;
    case Kind::Text: out += m_text; return true;
    case Kind::Signed:
    case Kind::Unsigned: return AppendWhole(out, pattern);
    default: break;
  }
  if (!std::isfinite(m_real)) {
    out += std::isnan(m_real) ? "NaN" : m_real < 0 ? "-Infinity" : "Infinity";
    return true;
  }
  int significant = m_kind == Kind::Float ? 7 : 15;
  Decimal decimal = FromReal(m_real, significant);
  if (!pattern.empty()) return AppendByPattern(out, decimal, pattern, significant);
  AppendGeneral(out, decimal, significant);
  return true;
}

namespace {
// `field` is what stands between the braces: index, optional width, optional pattern.
bool AppendField(std::string& out, std::string_view field, std::span<const FormatArg> arguments) {
  size_t colon = std::min(field.find(':'), field.size());
  std::string_view pattern = colon < field.size() ? field.substr(colon + 1) : std::string_view();
  std::string_view head = field.substr(0, colon);
  size_t comma = std::min(head.find(','), head.size());
  int32_t index = 0;
  int32_t width = 0;
  if (!ParseNumber(Trim(head.substr(0, comma)), index) || index < 0) return false;
  if (comma < head.size() && !ParseNumber(Trim(head.substr(comma + 1)), width)) return false;
  if (static_cast<size_t>(index) >= arguments.size() || std::abs(width) > 1000) return false;

  std::string value;
  if (!arguments[index].AppendTo(value, pattern)) return false;
  size_t blanks = static_cast<size_t>(std::max(0, std::abs(width) - utf::Len16(value)));
  if (width > 0) out.append(blanks, ' ');
  out += value;
  if (width < 0) out.append(blanks, ' ');
  return true;
}
}  // namespace

bool TryFormat(std::string& out, std::string_view format, std::span<const FormatArg> arguments) {
  size_t before = out.size();
  for (size_t i = 0; i < format.size(); ++i) {
    char c = format[i];
    if (c != '{' && c != '}') {
      out += c;
      continue;
    }
    if (i + 1 < format.size() && format[i + 1] == c) {
      out += c;
      ++i;
      continue;
    }
    size_t end = c == '{' ? format.find('}', i) : std::string_view::npos;
    if (end == std::string_view::npos || !AppendField(out, format.substr(i + 1, end - i - 1), arguments)) {
      out.resize(before);
      return false;
    }
    i = end;
  }
  return true;
}

std::string FormatList(std::string_view format, std::span<const FormatArg> arguments) {
  std::string out;
  return TryFormat(out, format, arguments) ? out : std::string(format);
}
