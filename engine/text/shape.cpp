#include "engine/text/shape.h"

#include <algorithm>

#include "engine/pictures/picture.h"
#include "engine/text/caret.h"
#include "engine/text/font.h"
#include "engine/text/tags.h"

namespace {
// A line is a little higher than its letters, which stand in its middle.
constexpr float kLineHeight = 1.2f;
constexpr float kBaseLine = 0.97f;  // from the line's top
constexpr float kPictureOfLine = 1.16f;
constexpr float kBesidePicture = 0.04f;  // free space at both sides of a picture

constexpr std::u32string_view kNeverFirst = U"，。、；：！？）】》〉」』”’…—～％·,.!?:;)]}%";
constexpr std::u32string_view kNeverLast = U"（【《〈「『“‘([{";

bool MayBreakBetween(char32_t before, char32_t after) {
  if (after == ' ' || kNeverFirst.find(after) != kNeverFirst.npos) return false;
  if (before == ' ') return true;
  if (kNeverLast.find(before) != kNeverLast.npos) return false;
  return IsWide(before) || IsWide(after);
}

bool IsDigit(char32_t code) { return code >= '0' && code <= '9'; }

// Finds widths and places for line breaks at font size 1, which serve for every size that best fit tries.
void Measure(const TextStyle& style, TextShape& shape) {
  Font& bold = Font::Get(true);
  Font& regular = Font::Get(false);
  char32_t before = '\n';
  for (PlacedLetter& letter : shape.Letters) {
    if (IsFieldMark(letter.Code)) continue;  // a mark stays with the letter before it
    const TextMark& mark = shape.Marks[letter.Mark];
    bool isPicture = mark.Picture >= 0;
    float advance = isPicture ? SizeOfPicture(mark, shape.Pictures[mark.Picture]).x + kBesidePicture
                              : (style.Bold || mark.Bold ? bold : regular).Advance(letter.Code);
    letter.Advance = letter.Code == '\n' ? 0 : advance + style.LetterSpacing;
    char32_t code = isPicture ? U'口' : letter.Code;  // lines break around a picture as around a wide letter
    letter.BreakBefore = MayBreakBetween(before, code);
    before = code;
  }
}

class LineMaker {
 public:
  LineMaker(const TextStyle& style, Vec2 box, TextShape& shape) : m_style(style), m_box(box), m_shape(shape) {}

  // Fills Lines and Size for one font size; the letters are placed later.
  void Break(float fontSize) {
    m_cutsWord = false;
    m_fontSize = fontSize;
    m_scale = fontSize / m_style.Size;
    m_shape.Lines.clear();
    m_shape.Size = {};
    int32_t count = static_cast<int32_t>(m_shape.Letters.size());
    int32_t first = 0;
    int32_t lastBreak = -1;
    float width = 0;
    for (int32_t i = 0; i < count; ++i) {
      const PlacedLetter& letter = m_shape.Letters[i];
      if (letter.Code == '\n') {
        AddLine(first, i);
        first = i + 1;
        lastBreak = -1;
        width = 0;
        continue;
      }
      if (letter.BreakBefore) lastBreak = i;
      width += letter.Advance * SizeOf(letter);
      // Blanks at the end of a line may hang over the edge.
      if (!m_style.Wrap || m_box.x <= 0 || !IsInk(letter) || width <= m_box.x + kTolerance || i == first) continue;
      if (lastBreak <= first && IsWithinNumber(first, i)) continue;
      int32_t next = lastBreak > first ? lastBreak : i;  // a word that is longer than the line is cut
      m_cutsWord = m_cutsWord || (lastBreak <= first && IsWithinWord(first, i));
      AddLine(first, next);
      first = next;
      lastBreak = -1;
      width = 0;
      i = next - 1;
    }
    if (count > 0) AddLine(first, count);
  }

  // Best fit makes a word smaller rather than cut it, unless even the smallest letters are too large for it. Asks
  // after a first try in full size: what isn't cut there never is.
  void KeepWords() {
    if (!m_cutsWord) return;
    Break(m_style.SmallestSize);
    m_mayCutWords = m_cutsWord;
  }

  bool Fits() const {
    return (m_mayCutWords || !m_cutsWord) && (m_box.x <= 0 || m_shape.Size.x <= m_box.x + kTolerance) &&
           (m_box.y <= 0 || m_shape.Size.y <= m_box.y + kTolerance);
  }

  void CutLines() {
    auto& lines = m_shape.Lines;
    while (lines.size() > 1 && lines.back().Height - lines.back().Top > m_box.y + kTolerance) lines.pop_back();
    m_shape.Size.y = lines.empty() ? 0 : lines.back().Height - lines.back().Top;
  }

  void PlaceLetters() {
    float space = m_box.x > 0 ? m_box.x : m_shape.Size.x;
    for (TextLine& line : m_shape.Lines) {
      if (m_style.Align == TextAlign::Center) line.Left = (space - line.Width) / 2;
      if (m_style.Align == TextAlign::Right) line.Left = space - line.Width;
      float x = line.Left;
      // Extra line spacing is divided evenly above and below, as is the room that a high picture needs.
      float middle = line.Top - line.Height / 2;
      float highest = HighestLetter(line);
      for (int32_t i = line.First; i < line.First + line.Count; ++i) {
        PlacedLetter& letter = m_shape.Letters[i];
        letter.Size = SizeOf(letter);
        letter.Advance *= letter.Size;
        letter.Pen = {x, middle + (kLineHeight / 2 - kBaseLine) * (IsPicture(letter) ? letter.Size : highest)};
        x += letter.Advance;
      }
    }
  }

 private:
  static constexpr float kTolerance = 0.01f;  // boxes are often made from measured texts: room for rounding

  float SizeOf(const PlacedLetter& letter) const {
    float own = m_shape.Marks[letter.Mark].Size;
    return own > 0 ? own * m_scale : m_fontSize;
  }

  // Players may write rows of letters and digits that are longer than any word or number.
  static constexpr int32_t kLongest = 20;

  // A number in two lines would be read as two numbers: best fit makes it smaller instead. Longer rows of digits
  // are cut: else they would run across the whole screen.
  bool IsWithinNumber(int32_t first, int32_t i) const {
    return m_style.SmallestSize > 0 && i - first < kLongest && IsDigit(m_shape.Letters[i - 1].Code) &&
           IsDigit(m_shape.Letters[i].Code);
  }

  // Whether letter i belongs to the word with which the line begins. The rest of a longer row is no word, nor are
  // Chinese letters with the marks that stay beside them.
  bool IsWithinWord(int32_t first, int32_t i) const {
    const auto begin = m_shape.Letters.begin() + first, at = m_shape.Letters.begin() + i;
    if (first > 0 && !begin->BreakBefore && begin[-1].Code != '\n') return false;
    if (IsWide(at->Code) || IsWide(at[-1].Code)) return false;
    const auto end = std::find_if(at, m_shape.Letters.end(), [](const PlacedLetter& letter) {
      return letter.BreakBefore || letter.Code == ' ' || letter.Code == '\n';
    });
    return end - begin <= kLongest;
  }

  static bool IsInk(const PlacedLetter& letter) { return letter.Code != ' ' && !IsFieldMark(letter.Code); }

  bool IsPicture(const PlacedLetter& letter) const { return m_shape.Marks[letter.Mark].Picture >= 0; }

  float HighestLetter(const TextLine& line) const {
    float highest = 0;
    for (int32_t i = line.First; i < line.First + line.Count; ++i) {
      const PlacedLetter& letter = m_shape.Letters[i];
      if (!IsPicture(letter)) highest = std::max(highest, SizeOf(letter));
    }
    return highest;
  }

  void AddLine(int32_t first, int32_t end) {
    TextLine line;
    line.First = first;
    line.Count = end - first;
    line.Top = -m_shape.Size.y;
    float highest = first == end ? m_fontSize : 0;
    float width = 0;
    for (int32_t i = first; i < end; ++i) {
      const PlacedLetter& letter = m_shape.Letters[i];
      float size = SizeOf(letter);
      highest = std::max(highest, size);
      width += letter.Advance * size;
      if (IsInk(letter)) line.Width = width;
    }
    line.Height = highest * kLineHeight * m_style.LineSpacing;
    m_shape.Lines.push_back(line);
    m_shape.Size = {std::max(m_shape.Size.x, line.Width), m_shape.Size.y + line.Height};
  }

  const TextStyle& m_style;
  Vec2 m_box;
  TextShape& m_shape;
  float m_fontSize = 0;
  float m_scale = 1;
  bool m_cutsWord = false;  // in the present lines
  bool m_mayCutWords = false;
};

// Tries whole sizes only: else a text that grows letter by letter would tremble.
float BestSize(const TextStyle& style, LineMaker& lines) {
  int fits = static_cast<int>(style.SmallestSize);
  int tooLarge = static_cast<int>(style.Size);  // the first try has shown that it doesn't fit
  while (fits + 1 < tooLarge) {
    int middle = (fits + tooLarge) / 2;
    lines.Break(static_cast<float>(middle));
    (lines.Fits() ? fits : tooLarge) = middle;
  }
  return static_cast<float>(fits);
}

void FindLinkBoxes(TextShape& shape) {
  for (const TextLine& line : shape.Lines) {
    int32_t current = -1;
    for (int32_t i = line.First; i < line.First + line.Count; ++i) {
      const PlacedLetter& letter = shape.Letters[i];
      int32_t link = shape.Marks[letter.Mark].Link;
      if (link >= 0) {
        std::vector<Area>& boxes = shape.Links[link].Boxes;
        if (link != current) boxes.push_back({{letter.Pen.x, line.Top - line.Height}, {letter.Pen.x, line.Top}});
        boxes.back().Max.x = letter.Pen.x + letter.Advance;
      }
      current = link;
    }
  }
}
}  // namespace

const TextLink* TextShape::LinkAt(Vec2 point) const {
  for (const TextLink& link : Links) {
    for (const Area& box : link.Boxes) {
      if (box.Contains(point)) return &link;
    }
  }
  return nullptr;
}

Area CaretBox(const TextShape& shape) {
  for (const TextLine& line : shape.Lines) {
    for (int32_t i = line.First; i < line.First + line.Count; ++i) {
      const PlacedLetter& letter = shape.Letters[i];
      if (IsCaret(letter.Code)) return {{letter.Pen.x, line.Top - line.Height}, {letter.Pen.x, line.Top}};
    }
  }
  return {};
}

Vec2 SizeOfPicture(const TextMark& mark, const std::string& name) {
  const Vec2 size = Pictures::Find(name).Size;
  const float height = mark.Size > 0 ? 1 : kPictureOfLine;
  return {size.x > 0 && size.y > 0 ? height * size.x / size.y : height, height};
}

void Shape(std::string_view text, const TextStyle& style, Vec2 box, TextShape& result) {
  result.Letters.clear();
  result.Marks.clear();
  result.Links.clear();
  result.Pictures.clear();
  ReadLetters(text, style.Tags, result);
  Measure(style, result);

  LineMaker lines(style, box, result);
  result.Bold = style.Bold;
  result.FontSize = style.Size;
  lines.Break(style.Size);
  if (style.SmallestSize > 0 && style.SmallestSize < style.Size && !lines.Fits()) {
    lines.KeepWords();
    result.FontSize = BestSize(style, lines);
    lines.Break(result.FontSize);
  }
  if (style.CutLines && box.y > 0) lines.CutLines();
  lines.PlaceLetters();
  if (!result.Links.empty()) FindLinkBoxes(result);
}

const TextShape& ShapedText::Update(std::string_view text, const TextStyle& style, Vec2 box) {
  if (!m_shaped || text != m_text || style != m_style || box != m_box) {
    m_shaped = true;
    m_text = text;
    m_style = style;
    m_box = box;
    Shape(text, style, box, m_shape);
  }
  return m_shape;
}
