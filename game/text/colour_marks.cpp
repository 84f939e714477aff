/*
 * Scans the text once from left to right and builds a new string, in which each complete mark is
 * replaced by what the caller's function returns for it.
 */
#include "game/text/colour_marks.h"

std::string ReplaceColourMarks(
    std::string_view text, const std::function<std::string(std::string_view colour, std::string_view)>& paint) {
  constexpr std::string_view kOpen = "<cid=", kClose = "</cid>";
  std::string result;
  size_t at = 0;
  for (size_t open; (open = text.find(kOpen, at)) != text.npos;) {
    const size_t digits = open + kOpen.size();
    const size_t inner = std::min(text.find_first_not_of("0123456789", digits), text.size());
    const size_t close = text.find(kClose, inner);
    if (close == text.npos) break;
    const std::string_view between = text.substr(inner, close - inner);
    if (!between.starts_with('>') || between.find('\n') != between.npos) {
      // Copies only the opening of an unfit mark, so the search goes on right behind it and still
      // finds a proper mark further inside.
      result += text.substr(at, digits - at);
      at = digits;
      continue;
    }
    result += text.substr(at, open - at);
    result += paint(text.substr(digits, inner - digits), between.substr(1));
    at = close + kClose.size();
  }
  return result += text.substr(at);
}
