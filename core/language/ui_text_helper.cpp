/*
 * Estimates widths from a table for one font size and breaks text in a single pass. GetFormatText
 * hands the text to a Breaker, which takes one piece after another from the front: a tag, a
 * number, a line feed, or a character with the comma behind it. Before a piece is added, its width
 * decides whether a new line begins. Sizes of pieces are in bytes, widths in pixels.
 */
#include "core/language/ui_text_helper.h"

#include "base/text.h"
#include "core/package/base_config_info.h"

namespace {

// The widths, in pixels at this font size, of all characters from the blank to the tilde.
constexpr int32_t kTableSize = 22;
constexpr uint8_t kWidths[] = {
    6,  7,  10, 13, 12, 16, 15, 5,  5,  5,  9,  13, 6,  13, 6,  9,                       //  !"#$%&'()*+,-./
    13, 8,  13, 13, 13, 13, 13, 12, 13, 13, 6,  6,  13, 13, 13, 0,  18,                  // 0-9 :;<=>?@
    14, 13, 13, 15, 10, 10, 15, 15, 5,  9,  13, 9,  19, 15, 16, 12, 16, 12, 12, 10, 15,  // A-U
    13, 20, 13, 12, 13, 6,  9,  9,  5,  11, 5,                                           // V-Z [\]^_`
    13, 13, 10, 13, 12, 6,  13, 12, 5,  5,  11, 5,  19, 12, 12, 13, 13, 7,  9,  6,  12,  // a-u
    10, 17, 11, 11, 11, 7,  5,  7,  13};                                                 // v-z {|}~
// The index is the character minus the blank, so a missing or extra entry would shift the widths
// behind it. The range has 126 - 32 + 1 = 95 characters.
static_assert(sizeof kWidths == '~' - ' ' + 1);

constexpr char32_t kWideComma = 0xFF0C;
constexpr std::string_view kOpenTag = "<color";
constexpr std::string_view kCloseTag = "</color>";
constexpr size_t kLongestTag = 32;  // bytes; behind more the player has only forgotten a bracket

bool IsComma(char32_t c) { return c == ',' || c == kWideComma; }
// The second range holds the full-width digits.
bool IsDigit(char32_t c) { return (c >= '0' && c <= '9') || (c >= 0xFF10 && c <= 0xFF19); }
// A sign counts even without a digit behind it. Percent signs and commas can only continue a
// number, not start one.
bool StartsNumber(char32_t c) { return IsDigit(c) || c == '+' || c == '-'; }
bool IsInNumber(char32_t c) { return StartsNumber(c) || c == '%' || IsComma(c); }

// `m_rest` is the text not yet taken, and `m_width` the width of the line being built, without
// tags. Each step must shorten `m_rest`, or Run wouldn't end.
class Breaker {
 public:
  Breaker(std::string_view text, int32_t fontSize, int32_t preferred, int32_t limit)
      : m_rest(text), m_fontSize(fontSize), m_preferred(preferred), m_limit(limit) {}

  std::string Run() {
    while (!m_rest.empty()) {
      // Tags come first, as their characters would otherwise be measured and could be split.
      if (TakeTag()) continue;
      std::string_view rest = m_rest;
      const char32_t c = utf::Next(rest);
      if (StartsNumber(c)) {
        TakeWhole(NumberSize(), m_limit);
      } else if (c == '\n') {
        m_rest = rest;
        m_result += '\n';
        // A line feed in the text starts the count again, so that the next line has its full
        // width.
        m_width = 0;
      } else {
        TakeOrdinary(c, rest);
      }
    }
    return std::move(m_result);
  }

 private:
  int32_t WidthOf(std::string_view text) const {
    int32_t width = 0;
    while (!text.empty()) width += UITextHelper::GetCharTextWidth(m_fontSize, utf::Next(text));
    return width;
  }

  size_t NumberSize() const {
    std::string_view rest = m_rest;
    while (!rest.empty()) {
      std::string_view next = rest;
      if (!IsInNumber(utf::Next(next))) break;
      // Moves on only after the character is accepted, so the one that ends the number isn't
      // counted.
      rest = next;
    }
    return m_rest.size() - rest.size();
  }

  // Puts the next `size` bytes on one line. They begin a new one if this line would get wider than `most`.
  void TakeWhole(size_t size, int32_t most) {
    const int32_t width = WidthOf(m_rest.substr(0, size));
    if (m_width + width > most) {
      m_result += '\n';
      m_width = 0;
    }
    m_width += width;
    m_result += m_rest.substr(0, size);
    m_rest.remove_prefix(size);
  }

  // With font size 22, preferred width 66 and limit 80, the third wide character fits at 44 + 22 =
  // 66. If a wide comma follows, the pair needs 44 + 44 = 88, so both go to the next line.
  void TakeOrdinary(char32_t c, std::string_view behind) {
    const size_t size = m_rest.size() - behind.size();
    const bool fits = m_width + UITextHelper::GetCharTextWidth(m_fontSize, c) <= m_preferred;
    std::string_view behindComma = behind;
    if (fits && IsComma(utf::Next(behindComma))) return TakeWhole(m_rest.size() - behindComma.size(), m_limit);
    TakeWhole(size, m_preferred);
  }

  // Takes a colour tag, which adds nothing to the line's width. False when there is none.
  bool TakeTag() {
    size_t size = 0;
    if (m_rest.starts_with(kCloseTag)) size = kCloseTag.size();
    // If no bracket is found, npos + 1 wraps to 0, which means no tag, and the characters are
    // taken as ordinary text.
    if (m_rest.starts_with(kOpenTag)) size = m_rest.substr(0, kLongestTag).find('>') + 1;
    m_result += m_rest.substr(0, size);
    m_rest.remove_prefix(size);
    return size > 0;
  }

  std::string_view m_rest;
  int32_t m_fontSize, m_preferred, m_limit;
  std::string m_result;
  int32_t m_width = 0;
};

}  // namespace

int32_t UITextHelper::GetCharTextWidth(int32_t fontSize, char32_t c) {
  if (c > '~') return fontSize;
  const int32_t width = c < ' ' ? 0 : kWidths[c - ' '];
  // Division cuts towards zero, so smaller fonts lose one more pixel: 'a' is 13 wide at size 22,
  // 12 at 21 and 11 at 20. At size 30 it is 13 + 4 = 17.
  return width + (fontSize - kTableSize) / 2 - (fontSize < kTableSize ? 1 : 0);
}

std::string UITextHelper::GetFormatText(std::string_view text, int32_t fontSize, int32_t preferredWidth,
                                        int32_t limitWidth) {
  if (BaseConfigInfo::IsOtherLanguageAreaType()) return std::string(text);
  return Breaker(text, fontSize, preferredWidth, limitWidth).Run();
}
