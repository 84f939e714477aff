/*
 * Walks a tree and appends its text to one string. std::visit picks the Writer call for the kind
 * of a value, and a node calls std::visit again for what it holds. The same Writer goes through
 * the whole walk, so it collects the text and counts the open levels.
 */
#include <charconv>
#include <cmath>

#include "core/json/json_text.h"

namespace {
class Writer {
 public:
  std::string Text;

  void operator()(std::monostate) { Text += "null"; }
  void operator()(bool value) { Text += value ? "true" : "false"; }
  void operator()(const std::string& value) {
    Text += '"';
    for (char c : value) Put(c);
    Text += '"';
  }
  void operator()(const Ref<VqJsonData>& node) {
    // Also ends the walk through a node that contains itself, before the recursion uses up the
    // stack.
    if (m_levels >= kMostJsonLevels) throw GameError("a JSON tree is too deep to be written");
    ++m_levels;
    if (node && node->m_listData) {
      Each('[', *node->m_listData, [&](const JsonValue& value) { std::visit(*this, value); });
    } else if (node && node->m_dictData) {
      Each('{', *node->m_dictData, [&](const VqJsonData::DictData::Entry& member) {
        (*this)(member.Key);
        Text += ':';
        std::visit(*this, member.Value);
      });
    } else {
      Text += "null";
    }
    --m_levels;
  }
  template <class N>
  requires std::is_arithmetic_v<N>
  void operator()(N value) {
    if constexpr (std::is_floating_point_v<N>) {
      // JSON has no infinity or NaN.
      if (!std::isfinite(value)) return (*this)(std::monostate());
    }
    char digits[32];
    std::string_view number(digits, std::to_chars(digits, std::end(digits), value).ptr);
    Text += number;
    // A whole number of a floating type gets a ".0", so that it has the same type when it is read again.
    if (std::is_floating_point_v<N> && number.find_first_of(".e") == std::string_view::npos) Text += ".0";
  }

 private:
  template <class Values, class Write>
  void Each(char open, const Values& values, const Write& write) {
    Text += open;
    bool first = true;
    for (const auto& value : values) {
      if (!first) Text += ',';
      first = false;
      write(value);
    }
    Text += open == '[' ? ']' : '}';
  }

  void Put(char c) {
    constexpr std::string_view kEscaped = "\"\\\b\f\n\r\t";
    // Each letter stands at the place its character has in kEscaped: the newline is at 4, and so
    // is 'n'.
    constexpr std::string_view kLetters = "\"\\bfnrt";
    size_t escaped = kEscaped.find(c);
    if (escaped != std::string_view::npos) {
      Text += '\\';
      Text += kLetters[escaped];
    } else if (static_cast<uint8_t>(c) < 0x20) {
      Text += "\\u00";
      Text += "01"[c >> 4];
      Text += "0123456789abcdef"[c & 15];
    } else {
      Text += c;
    }
  }

  int32_t m_levels = 0;
};
}  // namespace

std::string WriteJson(const JsonValue& value) {
  Writer writer;
  std::visit(writer, value);
  return std::move(writer.Text);
}
