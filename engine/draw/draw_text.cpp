/*
 * Turns a shaped text into quads of a draw list. The constructor finds the text's top left corner
 * from the area and the chosen place. Draw then walks the letters line by line, first for the
 * shadow and then for the text itself, and turns each one into a picture, a field mark or a
 * letter's quad. Letters go through the transform of the list's current entry here, while the
 * other two are left to DrawPicture and DrawColor.
 */
#include "engine/draw/shapes.h"
#include "engine/text/caret.h"
#include "engine/text/font.h"

namespace {
class TextDrawer {
 public:
  TextDrawer(DrawList& list, const TextShape& text, const Area& area, const TextPaint& paint)
      : m_list(list),
        m_text(text),
        m_paint(paint),
        m_plain(paint.Gradient.IsOne() && paint.Gradient.TopLeft == Color()) {
    // Y grows upwards. In an area 40 high, a text 30 high leaves 10, so Middle starts 5 below the
    // top edge. A text that is too tall makes this negative, and in the middle it sticks out
    // equally above and below.
    float space = area.Size().y - text.Size.y;
    float down = paint.Place == TextPlace::Top ? 0 : paint.Place == TextPlace::Middle ? space / 2 : space;
    m_corner = {area.Min.x, area.Max.y - down};
    m_whole = {{area.Min.x, m_corner.y - text.Size.y}, {area.Max.x, m_corner.y}};
  }

  void Draw() {
    // A pass of its own, before the text, so that a letter's shadow can't cover the letter before
    // it.
    if (m_paint.Shadow.a > 0) {
      EachLetter([&](const PlacedLetter& letter, const TextMark& mark) {
        Color shadow = m_paint.Shadow;
        shadow.a = static_cast<uint8_t>(shadow.a * m_paint.Tint.a / 255);
        if (mark.Picture < 0 && !IsFieldMark(letter.Code))
          AddLetter(letter, mark, VertexKind::LetterShadow, m_paint.ShadowOffset, shadow);
      });
    }
    EachLetter([&](const PlacedLetter& letter, const TextMark& mark) {
      if (mark.Picture >= 0) return AddPicture(letter, mark);
      Color tint = m_paint.Tint;
      if (mark.Colored) {
        tint = mark.Tint;
        tint.a = static_cast<uint8_t>(tint.a * m_paint.Tint.a / 255);
      }
      IsFieldMark(letter.Code) ? AddFieldMark(letter, tint)
                               : AddLetter(letter, mark, VertexKind::Letter, {}, tint);
      // Kept for a field mark that follows: its line reaches back under this letter.
      m_before = letter.Advance;
    });
  }

 private:
  template <class F>
  void EachLetter(F&& call) {
    for (const TextLine& line : m_text.Lines) {
      for (int32_t i = line.First; i < line.First + line.Count; ++i) {
        call(m_text.Letters[i], m_text.Marks[m_text.Letters[i].Mark]);
      }
    }
  }

  void AddLetter(const PlacedLetter& placed, const TextMark& mark, VertexKind kind, Vec2 offset, Color tint) {
    const Letter& letter = Font::Get(m_text.Bold || mark.Bold).LetterOf(placed.Code);
    if (!letter.Spot.Page) return;
    Vec2 pen = m_corner + placed.Pen + offset;
    Vec2 min = pen + letter.Box.Min * placed.Size;
    Vec2 max = pen + letter.Box.Max * placed.Size;
    const Vec2 corners[4] = {min, {min.x, max.y}, max, {max.x, min.y}};
    const Atlas::Spot& spot = letter.Spot;
    // The corners start at the bottom left and go on to the top left. V runs down the page, so the
    // bottom corners take Max.y.
    const Vec2 uvs[4] = {{spot.Min.x, spot.Max.y}, spot.Min, {spot.Max.x, spot.Min.y}, spot.Max};
    std::span<Vertex, 4> quad = m_list.AddQuad(kind, spot.Page);
    const Area body = {pen, pen + Vec2{placed.Advance, placed.Size}};
    for (int i = 0; i < 4; ++i) {
      quad[i].At = m_list.Where().Point(corners[i]);
      quad[i].Uv = uvs[i];
      quad[i].Tint = tint;
    }
    if (kind != VertexKind::Letter || m_plain) return;
    for (int i = 0; i < 4; ++i) quad[i].Tint = tint * GradientAt(corners[i], body);
  }

  void AddFieldMark(const PlacedLetter& mark, Color tint) {
    if (mark.Code == kHiddenCaret) return;
    const Vec2 pen = m_corner + mark.Pen;
    const Area caret{{-0.04f, -0.16f}, {0.04f, 0.88f}};
    // Shapes are in parts of the letter size: after a letter 12 wide, at size 20, the line starts
    // at -0.6, which becomes -12 again below.
    const Area line{{-m_before / mark.Size, -0.2f}, {0, -0.14f}};
    const Area& shape = mark.Code == kCaret ? caret : line;
    DrawColor(m_list, {pen + shape.Min * mark.Size, pen + shape.Max * mark.Size}, tint);
  }

  Color GradientAt(Vec2 at, const Area& letter) const {
    const Area& area = m_paint.GradientPerLetter ? letter : m_whole;
    Vec2 size = area.Size();
    Vec2 from = at - area.Min;
    // An area without width or height would divide by zero, so its share is 0.
    return m_paint.Gradient.At({size.x > 0 ? from.x / size.x : 0, size.y > 0 ? from.y / size.y : 0});
  }

  void AddPicture(const PlacedLetter& letter, const TextMark& mark) {
    const std::string& name = m_text.Pictures[mark.Picture];
    const Vec2 half = SizeOfPicture(mark, name) * (letter.Size / 2);
    Vec2 middle = m_corner + letter.Pen + Vec2{letter.Advance / 2, letter.Size * 0.37f};
    // Pictures keep their own colours and take just the text's alpha, so they fade with it.
    Color tint{255, 255, 255, m_paint.Tint.a};
    DrawPicture(m_list, Pictures::Find(name), Area{middle - half, middle + half}, {.Tint = tint});
  }

  DrawList& m_list;
  // Refers to an argument of DrawText, whose temporary drawer ends before the argument does.
  const TextShape& m_text;
  const TextPaint& m_paint;
  bool m_plain;   // no gradient
  Vec2 m_corner;  // top left
  Area m_whole;
  float m_before = 0;  // the width of the letter before this one
};
}  // namespace

void DrawText(DrawList& list, const TextShape& text, const Area& area, const TextPaint& paint) {
  TextDrawer(list, text, area, paint).Draw();
}
