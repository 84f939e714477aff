/*
 * Turns HTML into rich text in one pass. PageText cuts the source at "<" and ">": AddWords takes
 * what lies between tags, and the name of a tag decides whether it is replaced from kTags, begins
 * or ends a link, or skips a whole part. A tag that isn't known vanishes, but its words stay.
 */
#include "ui/web_page/page_text.h"

#include <algorithm>
#include <span>

#include "base/text.h"
#include "engine/text/colored.h"

namespace {
using Pair = std::pair<std::string_view, std::string_view>;

constexpr Pair kTags[] = {{"br", "\n"},        {"/p", "\n\n"},         {"/div", "\n"},      {"/tr", "\n"},
                          {"h1", "<size=36>"}, {"/h1", "</size>\n\n"}, {"h2", "<size=32>"}, {"/h2", "</size>\n\n"},
                          {"li", "• "},        {"/li", "\n"},          {"/ul", "\n"},       {"/ol", "\n"}};
constexpr Pair kEntities[] = {
    {"amp", "&"},  {"quot", "\""}, {"nbsp", " "}, {"gt", ">"},
    {"apos", "'"}, {"#39", "'"},   {"lt", "＜"}};  // a real "<" would begin a tag of our own rich texts
constexpr std::string_view kUnseen[] = {"head", "script", "style"};

// An empty result means that the name isn't known, so no entity may stand for an empty text.
std::string_view Find(std::span<const Pair> pairs, std::string_view name) {
  for (const auto& [key, value] : pairs) {
    if (key == name) return value;
  }
  return {};
}

// Line breaks and rows of blanks in the source are one blank.
void AddWords(std::string& text, std::string_view words) {
  while (!words.empty()) {
    char letter = words[0];
    words.remove_prefix(1);
    // Without the cast, bytes of UTF-8 letters above 127 would be negative where char is signed,
    // and count as blanks.
    bool isBlank = static_cast<unsigned char>(letter) <= ' ';
    if (isBlank && (text.empty() || text.back() == ' ' || text.back() == '\n')) continue;
    // For "&amp;" the rest is "amp;", so `end` is 3 and four more characters are taken. "&odd;"
    // isn't known: its "&" is added as it is and the rest follows as words.
    size_t end = letter == '&' ? words.substr(0, 8).find(';') : words.npos;
    std::string_view meant = end == words.npos ? "" : Find(kEntities, words.substr(0, end));
    if (!meant.empty()) words.remove_prefix(end + 1);
    meant.empty() ? text += isBlank ? ' ' : letter : text += meant;
  }
}

// The web address to which a link leads; empty for links to anything else.
std::string LinkOf(std::string_view tag) {
  size_t begin = tag.find("href=\"");
  if (begin == tag.npos) return {};
  std::string_view address = tag.substr(begin + 6);
  address = address.substr(0, address.find('"'));
  return address.starts_with("https://") || address.starts_with("http://") ? std::string(address) : "";
}
}  // namespace

std::string PageText(std::string_view html) {
  std::string text;
  bool isLink = false;
  size_t linkAt = 0;
  while (true) {
    size_t begin = html.find('<');
    AddWords(text, html.substr(0, begin));
    size_t end = begin == html.npos ? begin : html.find('>', begin);
    // A tag that is cut off is dropped: "cut <off" gives "cut".
    if (end == html.npos) return std::string(Trim(text));
    std::string_view tag = html.substr(begin + 1, end - begin - 1);
    html.remove_prefix(end + 1);
    std::string name = ToLower(std::string(tag.substr(0, tag.find_first_of(" \t\r\n", 1))));
    if (std::find(std::begin(kUnseen), std::end(kUnseen), name) != std::end(kUnseen)) {
      // Goes on at the closing tag, which adds nothing itself, so a "<" in a script isn't taken
      // for a tag. Without a closing tag the rest of the page is skipped.
      html.remove_prefix(std::min(html.find("</" + name), html.size()));
    } else if (name == "a" && !isLink && !LinkOf(tag).empty()) {
      isLink = true;
      linkAt = text.size();
      text += "<a href=" + LinkOf(tag) + ">";
    } else if (name == "/a" && isLink) {
      isLink = false;
      // The color can only be put around the link now that its end is known; linkAt marks where
      // its markup began.
      text = text.substr(0, linkAt) + Colored(kLinkColor, text.substr(linkAt) + "</a>");
    } else {
      text += Find(kTags, name);
    }
  }
}
