#include "engine/text/tags.h"

#include <algorithm>

#include "base/text.h"

namespace {
constexpr char32_t kPictureCode = 0xFFFC;  // the Unicode character that stands for an object

struct NamedColor {
  std::string_view Name;
  uint32_t Value;
};
constexpr NamedColor kColors[] = {
    {"aqua", 0x00FFFF},   {"black", 0x000000},     {"blue", 0x0000FF},    {"brown", 0xA52A2A},
    {"cyan", 0x00FFFF},   {"darkblue", 0x0000A0},  {"fuchsia", 0xFF00FF}, {"green", 0x008000},
    {"grey", 0x808080},   {"lightblue", 0xADD8E6}, {"lime", 0x00FF00},    {"magenta", 0xFF00FF},
    {"maroon", 0x800000}, {"navy", 0x000080},      {"olive", 0x808000},   {"orange", 0xFFA500},
    {"purple", 0x800080}, {"red", 0xFF0000},       {"silver", 0xC0C0C0},  {"teal", 0x008080},
    {"white", 0xFFFFFF},  {"yellow", 0xFFFF00}};

enum class TagKind : uint8_t { Color, Size, Bold, Link };

class TagReader {
 public:
  TagReader(std::string_view text, TextShape& result) : m_rest(text), m_result(result) {}

  void Read() {
    while (!m_rest.empty()) {
      if (m_rest[0] == '<' && ReadTag()) continue;
      char32_t code = utf::Next(m_rest);
      if (code != '\r') Add(code, m_mark);
    }
  }

 private:
  void Add(char32_t code, uint16_t mark) {
    PlacedLetter letter;
    letter.Code = code;
    letter.Mark = mark;
    m_result.Letters.push_back(letter);
  }

  // Reads a tag at the front of the rest. False when the text doesn't go on with a tag that we know.
  bool ReadTag() {
    size_t end = m_rest.find('>');
    if (end == std::string_view::npos) return false;
    std::string_view tag = m_rest.substr(1, end - 1);
    if (!(tag.starts_with('/') ? Close(tag.substr(1)) : Open(tag))) return false;
    m_rest.remove_prefix(end + 1);
    return true;
  }

  bool Open(std::string_view tag) {
    TextMark mark = m_result.Marks[m_mark];
    size_t equals = tag.find('=');
    std::string_view name = tag.substr(0, equals);
    std::string_view value = equals == std::string_view::npos ? "" : tag.substr(equals + 1);
    if (value.size() > 1 && value.front() == '"' && value.back() == '"') value = value.substr(1, value.size() - 2);

    if (name == "color") {
      // A tag with an unknown colour changes nothing, but counts as a tag: players shouldn't read it.
      if (ParseColor(value, mark.Tint)) mark.Colored = true;
      return Push(TagKind::Color, mark);
    }
    if (name == "size" && ParseNumber(value, mark.Size) && mark.Size > 0) return Push(TagKind::Size, mark);
    if (name == "b" && value.empty()) {
      mark.Bold = true;
      return Push(TagKind::Bold, mark);
    }
    if (name == "a href" && !value.empty()) {
      mark.Link = static_cast<int32_t>(m_result.Links.size());
      m_result.Links.push_back({std::string(value), {}});
      return Push(TagKind::Link, mark);
    }
    if (name == "img" && !value.empty()) {
      mark.Picture = static_cast<int32_t>(m_result.Pictures.size());
      m_result.Pictures.emplace_back(value);
      uint16_t before = m_mark;
      if (!NewMark(mark)) return false;
      Add(kPictureCode, m_mark);
      m_mark = before;
      return true;
    }
    return false;
  }

  bool Close(std::string_view name) {
    TagKind kind;
    if (name == "color")
      kind = TagKind::Color;
    else if (name == "size")
      kind = TagKind::Size;
    else if (name == "b")
      kind = TagKind::Bold;
    else if (name == "a")
      kind = TagKind::Link;
    else
      return false;
    // A closing tag also closes the tags that were opened within it. Without its opening tag it is left out.
    auto last = std::find_if(m_open.rbegin(), m_open.rend(), [&](const OpenTag& tag) { return tag.Kind == kind; });
    if (last != m_open.rend()) {
      m_mark = last->MarkBefore;
      m_open.erase(last.base() - 1, m_open.end());
    }
    return true;
  }

  bool Push(TagKind kind, const TextMark& mark) {
    uint16_t before = m_mark;
    if (!NewMark(mark)) return false;
    m_open.push_back({kind, before});
    return true;
  }

  bool NewMark(const TextMark& mark) {
    if (m_result.Marks.size() > UINT16_MAX) return false;
    m_mark = static_cast<uint16_t>(m_result.Marks.size());
    m_result.Marks.push_back(mark);
    return true;
  }

  struct OpenTag {
    TagKind Kind;
    uint16_t MarkBefore;
  };

  std::string_view m_rest;
  TextShape& m_result;
  uint16_t m_mark = 0;
  std::vector<OpenTag> m_open;
};
}  // namespace

bool ParseColor(std::string_view text, Color& color) {
  for (const NamedColor& named : kColors) {
    if (named.Name != text) continue;
    color = Color::Hex(named.Value);
    return true;
  }
  if (text.starts_with('#')) text.remove_prefix(1);
  if (text.size() != 6 && text.size() != 8) return false;
  uint32_t value = 0;
  for (char c : text) {
    int digit = c >= '0' && c <= '9'   ? c - '0'
                : c >= 'a' && c <= 'f' ? c - 'a' + 10
                : c >= 'A' && c <= 'F' ? c - 'A' + 10
                                       : -1;
    if (digit < 0) return false;
    value = value * 16 + static_cast<uint32_t>(digit);
  }
  color = text.size() == 6 ? Color::Hex(value) : Color::Hex(value >> 8, static_cast<uint8_t>(value));
  return true;
}

void ReadLetters(std::string_view text, bool tags, TextShape& result) {
  result.Marks.push_back({});
  result.Letters.reserve(text.size());
  if (tags && text.find('<') != std::string_view::npos) {
    TagReader(text, result).Read();
    return;
  }
  while (!text.empty()) {
    char32_t code = utf::Next(text);
    if (code == '\r') continue;
    PlacedLetter letter;
    letter.Code = code;
    result.Letters.push_back(letter);
  }
}
