/*
 * Parses the text of layouts into a tree of LayoutNode for each view. ParseLayouts finds the level
 * of a line by its indent, and a LineReader takes the line apart from left to right: name, copied
 * view or widget, then places, texts, settings and components. Each step takes its tokens off the
 * front of the rest, so the order of the calls is the order of the text. The first mistake throws
 * a LayoutError with file and line.
 */
#include "engine/layout/layout_text.h"

#include "base/text.h"

namespace {
struct Anchor {
  std::string_view Name;
  Vec2 Point;
};
// Points are parts of the parent's size, with y upwards: "tl" is {0, 1}.
constexpr Anchor kAnchors[] = {{"c", {0.5f, 0.5f}}, {"t", {0.5f, 1}}, {"b", {0.5f, 0}},
                               {"l", {0, 0.5f}},    {"r", {1, 0.5f}}, {"tl", {0, 1}},
                               {"tr", {1, 1}},      {"bl", {0, 0}},   {"br", {1, 0}}};

struct Token {
  std::string Text;
  bool Quoted = false;  // the whole token is a text in quotes
};

// Reads one line of a layout text, token by token.
class LineReader {
 public:
  // Keeps views only, so the file name and the text must outlive the reader.
  LineReader(std::string_view file, int32_t line, std::string_view text)
      : m_file(file), m_line(line), m_rest(text) {}

  LayoutNode Node() {
    LayoutNode node;
    node.Line = m_line;
    node.Name = Next("a name").Text;
    // "Back-" is the node "Back", marked as unhandled.
    if (node.Name.ends_with('-')) {
      node.Name.pop_back();
      node.Unhandled = true;
    }
    // Catches a line that begins with a setting, such as "img=back", where the name was forgotten.
    if (node.Name.empty() || node.Name.find_first_of("=@+\"") != std::string::npos) Fail("a name expected");
    return node;
  }

  LayoutView Head() {
    std::string kind = Next("window, widget or asset").Text;
    LayoutView view;
    if (kind == "window") {
      view.Kind = LayoutKind::Window;
    } else if (kind == "asset") {
      view.Kind = LayoutKind::Asset;
    } else if (kind != "widget") {
      Fail("window, widget or asset expected, not " + kind);
    }
    view.Root = Node();
    // The colon needs a blank on both sides: in "Shop: Main" it would belong to the name.
    if (Skip(": ")) view.Base = Next("the view it copies").Text;
    Rest(view.Root);
    return view;
  }

  void Rest(LayoutNode& node) {
    if (Skip("= ")) node.Widget = Next("a widget").Text;
    // Where the next key=value goes: to the node, and after a +Name to that component. In "Back
    // img=a +Glow size=2" the node gets img and Glow gets size.
    std::vector<LayoutSetting>* settings = &node.Settings;
    while (!AtEnd()) {
      Token token = Next("");
      // Asked first, so that "on" or "@tl" in quotes is a text.
      if (token.Quoted) {
        node.Text = token.Text;
      } else if (token.Text[0] == '@') {
        ReadPlace(token.Text.substr(1), node);
      } else if (token.Text[0] == '+') {
        node.Components.push_back({token.Text.substr(1), {}});
        // Set anew after each push_back, which may move the components.
        settings = &node.Components.back().Settings;
      } else if (token.Text == "on" || token.Text == "off") {
        node.Active = token.Text == "on";
      } else {
        size_t equals = token.Text.find('=');
        if (equals == 0 || equals == std::string::npos) Fail("key=value expected, not " + token.Text);
        // Cut at the first equals sign: "a=b=c" gives the key "a" and the value "b=c". An empty
        // value is allowed.
        settings->push_back({token.Text.substr(0, equals), token.Text.substr(equals + 1)});
      }
    }
  }

 private:
  [[noreturn]] void Fail(std::string_view what) const { throw LayoutError(m_file, m_line, what); }

  bool AtEnd() {
    m_rest = Trim(m_rest);
    return m_rest.empty();
  }

  bool Skip(std::string_view mark) {
    if (AtEnd() || !m_rest.starts_with(mark)) return false;
    m_rest.remove_prefix(mark.size());
    return true;
  }

  // The next token, up to a blank outside of quotes. Fails with "... expected" at the end of the line.
  Token Next(std::string_view expected) {
    if (AtEnd()) Fail(std::string(expected) + " expected");
    Token token;
    token.Quoted = m_rest[0] == '"';
    bool inside = false;
    size_t i = 0;
    for (; i < m_rest.size() && (inside || (m_rest[i] != ' ' && m_rest[i] != '\t')); ++i) {
      // Quotes may also begin inside a token: key="two words" is one token, without the quotes and
      // not marked as quoted.
      if (m_rest[i] == '"') {
        inside = !inside;
      } else if (inside && m_rest[i] == '\\' && i + 1 < m_rest.size()) {
        ++i;
        // A backslash and n make a line break; before any other character the backslash just goes,
        // so a quote can stand in a text.
        token.Text += m_rest[i] == 'n' ? '\n' : m_rest[i];
      } else {
        token.Text += m_rest[i];
      }
    }
    if (inside) Fail("a quote is missing");
    m_rest.remove_prefix(i);
    return token;
  }

  // Takes two more tokens, as in "@tl 8,-8 90x40".
  void ReadPlace(std::string_view anchorName, LayoutNode& node) {
    Rect rect;
    bool known = false;
    for (const Anchor& anchor : kAnchors) {
      if (anchor.Name != anchorName) continue;
      // The anchor is the pivot too: with "tr" the position is that of the node's upper right
      // corner.
      rect.AnchorMin = rect.AnchorMax = rect.Pivot = anchor.Point;
      known = true;
    }
    if (!known) Fail("no anchor: " + std::string(anchorName) + " (c t b l r tl tr bl br)");
    std::string position = Next("a position such as 0,-20").Text;
    std::vector<std::string_view> parts = Split(position, ',');
    if (parts.size() != 2 || !ParseNumber(parts[0], rect.Anchored.x) || !ParseNumber(parts[1], rect.Anchored.y)) {
      Fail("a position such as 0,-20 expected, not " + position);
    }
    std::string size = Next("a size such as 90x40").Text;
    parts = Split(size, 'x');
    // Lengths come after the anchor, since a star widens it on its axis. "@t 0,0 *x40" spans the
    // parent's width, while y stays anchored at 1.
    if (parts.size() != 2 || !ReadLength(parts[0], rect.AnchorMin.x, rect.AnchorMax.x, rect.SizeDelta.x) ||
        !ReadLength(parts[1], rect.AnchorMin.y, rect.AnchorMax.y, rect.SizeDelta.y)) {
      Fail("a size such as 90x40 or *x*-40 expected, not " + size);
    }
    node.Place = rect;
  }

  // Reads "40", or "*-40": the parent's length less 40.
  static bool ReadLength(std::string_view text, float& anchorMin, float& anchorMax, float& delta) {
    if (!text.starts_with('*')) return ParseNumber(text, delta);
    anchorMin = 0;
    anchorMax = 1;
    delta = 0;
    text.remove_prefix(1);
    // A star alone is the parent's whole length.
    return text.empty() || ParseNumber(text, delta);
  }

  std::string_view m_file;
  int32_t m_line;
  std::string_view m_rest;
};
}  // namespace

// Reads as "shop.txt:12: indented too far"; line and problem are also kept apart.
LayoutError::LayoutError(std::string_view file, int32_t line, std::string_view problem)
    : GameError(std::string(file) + ":" + std::to_string(line) + ": " + std::string(problem)),
      Line(line),
      Problem(problem) {}

std::string AssetPath(const LayoutView& view) {
  return view.Kind == LayoutKind::Asset ? view.Root.Name : "UI/" + view.Root.Name;
}

std::vector<LayoutView> ParseLayouts(std::string_view file, std::string_view text) {
  std::vector<LayoutView> views;
  // The last node of each level, by depth. Only last nodes can still get children, so the pointers stay valid.
  std::vector<LayoutNode*> open;
  int32_t number = 0;
  for (std::string_view line : Split(text, '\n')) {
    // Counts blank lines and remarks too, so that errors name the line as an editor shows it.
    ++number;
    size_t indent = line.find_first_not_of(' ');
    std::string_view content = Trim(line);
    // Must come before `indent` is used: in a line of blanks it is npos.
    if (content.empty() || content[0] == '#') continue;
    size_t level = indent / 2;
    if (indent % 2 != 0 || line[indent] == '\t') throw LayoutError(file, number, "indent with two blanks a level");
    // A line may be one level deeper than the last, not two, and the first must be at level 0.
    if (level > open.size()) throw LayoutError(file, number, "indented too far");
    LineReader reader(file, number, content);
    // Drops the last sibling and all below it, so back() is the parent, and no pointer is left to
    // a node that push_back may move.
    open.resize(level);
    if (level == 0) {
      views.push_back(reader.Head());
      open.push_back(&views.back().Root);
      continue;
    }
    std::vector<LayoutNode>& children = open.back()->Children;
    children.push_back(reader.Node());
    reader.Rest(children.back());
    open.push_back(&children.back());
  }
  return views;
}
