// Composite formatting: {0}, {1,8}, {2:0.00}, doubled braces. Texts and their patterns are data, so a bad format
// is no error of the program: the text stays as it is.
#pragma once

#include <cstdint>
#include <span>
#include <string>
#include <string_view>
#include <type_traits>

class FormatArg {
 public:
  FormatArg() = default;
  FormatArg(std::nullptr_t) {}
  template <class T>
  requires std::is_arithmetic_v<T> FormatArg(T value) {
    if constexpr (std::is_same_v<T, bool>) {
      m_kind = Kind::Text;
      m_text = value ? "True" : "False";
    } else if constexpr (std::is_floating_point_v<T>) {
      m_kind = std::is_same_v<T, float> ? Kind::Float : Kind::Double;
      m_real = value;
    } else if constexpr (std::is_signed_v<T>) {
      m_kind = Kind::Signed;
      m_whole = static_cast<uint64_t>(static_cast<int64_t>(value));
      m_bytes = sizeof(T);
    } else {
      m_kind = Kind::Unsigned;
      m_whole = value;
    }
  }
  // An enumeration shows its name if there is a function EnumName(value) beside the type, else its number.
  template <class T>
  requires std::is_enum_v<T> FormatArg(T value) : FormatArg(static_cast<std::underlying_type_t<T>>(value)) {
    if constexpr (requires { EnumName(value); }) {
      std::string_view name = EnumName(value);
      if (!name.empty()) *this = FormatArg(name);
    }
  }
  FormatArg(std::string_view text) : m_kind(Kind::Text), m_text(text) {}
  FormatArg(const std::string& text) : FormatArg(std::string_view(text)) {}
  FormatArg(const char* text) : FormatArg(std::string_view(text ? text : "")) {}

  // Appends the value. False when `pattern` is no pattern for its type.
  bool AppendTo(std::string& out, std::string_view pattern) const;

 private:
  enum class Kind : uint8_t { None, Text, Signed, Unsigned, Float, Double };

  bool AppendWhole(std::string& out, std::string_view pattern) const;

  Kind m_kind = Kind::None;
  uint8_t m_bytes = 8;
  uint64_t m_whole = 0;
  double m_real = 0;
  std::string_view m_text;
};

// False, and `out` unchanged, when the format is broken or names an argument that isn't there.
bool TryFormat(std::string& out, std::string_view format, std::span<const FormatArg> arguments);

// The filled format, or the format itself when it can't be filled.
std::string FormatList(std::string_view format, std::span<const FormatArg> arguments);

template <class... A>
std::string Format(std::string_view format, const A&... arguments) {
  const FormatArg list[] = {FormatArg(arguments)..., FormatArg()};
  return FormatList(format, {list, sizeof...(A)});
}

// One number by a pattern such as "0.##", "f1", "P" or "" (7 or 15 significant digits).
template <class N>
std::string NumberText(N value, std::string_view pattern = "") {
  std::string text;
  if (!FormatArg(value).AppendTo(text, pattern)) FormatArg(value).AppendTo(text, "");
  return text;
}
