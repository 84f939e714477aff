#include "base/text.h"

#include <locale.h>

#include <cerrno>
#include <charconv>
#include <cmath>
#include <cstdlib>
#include <cstring>

namespace utf {
namespace {
constexpr char32_t kBad = 0xFFFD;

// Takes the next code point of bytes that may not be valid UTF-8. A bad byte is taken alone, and gives U+FFFD.
char32_t NextOfBytes(std::string_view& bytes) {
  auto at = [&](size_t i) { return i < bytes.size() ? static_cast<uint8_t>(bytes[i]) : 0; };
  uint8_t lead = at(0);
  size_t length = lead < 0x80 ? 1 : lead >= 0xC2 && lead < 0xE0 ? 2 : lead >= 0xE0 && lead < 0xF0 ? 3 : 4;
  if (length == 1 || lead > 0xF4 || (lead >= 0x80 && lead < 0xC2)) {
    bytes.remove_prefix(1);
    return lead < 0x80 ? lead : kBad;
  }
  char32_t code = lead & (0xFF >> (length + 1));
  for (size_t i = 1; i < length; ++i) {
    if ((at(i) & 0xC0) != 0x80) {
      bytes.remove_prefix(1);
      return kBad;
    }
    code = code << 6 | (at(i) & 0x3F);
  }
  bool tooLong = (length == 3 && code < 0x800) || (length == 4 && code < 0x10000);
  if (tooLong || code > 0x10FFFF || (code >= 0xD800 && code < 0xE000)) {
    bytes.remove_prefix(1);
    return kBad;
  }
  bytes.remove_prefix(length);
  return code;
}

// Most texts are valid and mostly ASCII, so eight letters are looked at together.
bool IsGood(std::string_view bytes) {
  while (!bytes.empty()) {
    uint64_t eight = 0;
    if (bytes.size() >= 8) {
      std::memcpy(&eight, bytes.data(), 8);
      if (!(eight & 0x8080808080808080)) {
        bytes.remove_prefix(8);
        continue;
      }
    }
    if (NextOfBytes(bytes) == kBad) return false;
  }
  return true;
}
}  // namespace

std::string FromBytes(std::string_view bytes) {
  std::string text;
  FromBytes(bytes, text);
  return text;
}

void FromBytes(std::string_view bytes, std::string& text) {
  if (IsGood(bytes)) {
    text.assign(bytes);
    return;
  }
  text.clear();
  while (!bytes.empty()) Append(text, NextOfBytes(bytes));
}

char32_t Next(std::string_view& text) { return text.empty() ? 0 : NextOfBytes(text); }

void Append(std::string& text, char32_t code) {
  auto put = [&](char32_t byte) { text += static_cast<char>(byte); };
  if (code < 0x80) {
    put(code);
  } else if (code < 0x800) {
    put(0xC0 | code >> 6);
    put(0x80 | (code & 0x3F));
  } else if (code < 0x10000) {
    put(0xE0 | code >> 12);
    put(0x80 | (code >> 6 & 0x3F));
    put(0x80 | (code & 0x3F));
  } else {
    put(0xF0 | code >> 18);
    put(0x80 | (code >> 12 & 0x3F));
    put(0x80 | (code >> 6 & 0x3F));
    put(0x80 | (code & 0x3F));
  }
}

int32_t Len16(std::string_view text) {
  int32_t units = 0;
  for (char c : text) {
    uint8_t byte = static_cast<uint8_t>(c);
    if ((byte & 0xC0) != 0x80) units += byte >= 0xF0 ? 2 : 1;
  }
  return units;
}

std::u16string ToU16(std::string_view text) {
  std::u16string units;
  while (!text.empty()) {
    char32_t code = Next(text);
    if (code >= 0x10000) {
      units += static_cast<char16_t>(0xD7C0 + (code >> 10));
      units += static_cast<char16_t>(0xDC00 | (code & 0x3FF));
    } else {
      units += static_cast<char16_t>(code);
    }
  }
  return units;
}

std::string FromU16(std::u16string_view units) {
  std::string text;
  for (size_t i = 0; i < units.size(); ++i) {
    char32_t unit = units[i];
    bool high = unit >= 0xD800 && unit < 0xDC00;
    if (high && i + 1 < units.size() && units[i + 1] >= 0xDC00 && units[i + 1] < 0xE000) {
      Append(text, 0x10000 + ((unit & 0x3FF) << 10 | (units[++i] & 0x3FF)));
    } else {
      Append(text, unit >= 0xD800 && unit < 0xE000 ? kBad : unit);
    }
  }
  return text;
}
}  // namespace utf

std::vector<std::string_view> Split(std::string_view text, char separator) {
  std::vector<std::string_view> pieces;
  for (;;) {
    size_t end = text.find(separator);
    pieces.push_back(text.substr(0, end));
    if (end == std::string_view::npos) return pieces;
    text.remove_prefix(end + 1);
  }
}

std::string_view Trim(std::string_view text) {
  constexpr std::string_view kBlank = " \t\r\n";
  size_t begin = text.find_first_not_of(kBlank);
  if (begin == std::string_view::npos) return {};
  return text.substr(begin, text.find_last_not_of(kBlank) - begin + 1);
}

std::string Replace(std::string text, std::string_view from, std::string_view to) {
  if (from.empty()) return text;
  for (size_t at = 0; (at = text.find(from, at)) != std::string::npos; at += to.size()) {
    text.replace(at, from.size(), to);
  }
  return text;
}

std::string ToLower(std::string text) {
  for (char& c : text) {
    if (c >= 'A' && c <= 'Z') c = static_cast<char>(c + 32);
  }
  return text;
}

namespace {
template <class N>
bool ParseWhole(std::string_view text, N& value) {
  value = 0;
  if (text.size() > 1 && text[0] == '+' && text[1] != '-') text.remove_prefix(1);
  N parsed{};
  auto [end, error] = std::from_chars(text.data(), text.data() + text.size(), parsed);
  if (text.empty() || error != std::errc() || end != text.data() + text.size()) return false;
  value = parsed;
  return true;
}

// Reads floats with the C library, because not every standard library has from_chars for them. The locale "C"
// makes the decimal mark a point, whatever the device's language.
template <class N>
bool ParseWholeFloat(std::string_view text, N& value, N (*read)(const char*, char**, locale_t)) {
  static const locale_t plain = newlocale(LC_ALL_MASK, "C", nullptr);
  value = 0;
  const std::string number(text);
  if (number.empty() || number.find_first_of(" \t\r\n\v\fxX") != number.npos) return false;
  errno = 0;
  char* end = nullptr;
  const N parsed = read(number.c_str(), &end, plain);
  if (end != number.c_str() + number.size() || (errno == ERANGE && std::isinf(parsed))) return false;
  value = parsed;
  return true;
}
}  // namespace

bool ParseNumber(std::string_view text, int32_t& value) { return ParseWhole(text, value); }
bool ParseNumber(std::string_view text, uint32_t& value) { return ParseWhole(text, value); }
bool ParseNumber(std::string_view text, int64_t& value) { return ParseWhole(text, value); }
bool ParseNumber(std::string_view text, uint64_t& value) { return ParseWhole(text, value); }
bool ParseNumber(std::string_view text, float& value) { return ParseWholeFloat(text, value, strtof_l); }
bool ParseNumber(std::string_view text, double& value) { return ParseWholeFloat(text, value, strtod_l); }
