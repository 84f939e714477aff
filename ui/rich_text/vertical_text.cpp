#include "ui/rich_text/vertical_text.h"

namespace {
constexpr float kMiddleOfLetter = 0.37f;  // above the base line

// How far the place `index` of `count` is from the edge or the middle where they stand, in steps from low to high.
float StepsTo(size_t index, size_t count, int anchor) {
  auto at = static_cast<float>(index);
  auto last = static_cast<float>(count - 1);
  return anchor == 0 ? at : anchor == 1 ? at - last / 2 : at - last;
}
}  // namespace

const TextShape& VerticalText::ShapeFor(Vec2 size) {
  Look look{*this, size, Place, textSpacing, hAlign, vAlign};
  if (m_shapedText == Drawn() && m_shapedLook == look) return m_shape;
  m_shapedText = Drawn();
  m_shapedLook = look;
  TextStyle style = *this;
  style.Wrap = false;
  style.CutLines = false;
  style.SmallestSize = 0;
  Shape(Drawn(), style, {}, m_shape);
  FindColumns(CutLines ? size.y : 0, Size * textSpacing);
  PlaceColumns(size, {Size * LineSpacing, Size * textSpacing});
  m_shape.Size = size;  // that of the node: aligning the shape moves nothing then
  return m_shape;
}

// Each line begins a column, also an empty one.
void VerticalText::FindColumns(float height, float pitch) {
  m_columns.clear();
  for (const TextLine& line : m_shape.Lines) {
    m_columns.emplace_back();
    for (int32_t i = line.First; i < line.First + line.Count; ++i) {
      float needed = static_cast<float>(m_columns.back().size() + 1) * pitch;
      if (height > 0 && needed > height + 0.01f && !m_columns.back().empty()) m_columns.emplace_back();
      m_columns.back().push_back(i);
    }
  }
}

void VerticalText::PlaceColumns(Vec2 size, Vec2 pitch) {
  const float lefts[] = {Size / 2, size.x / 2, size.x - Size / 2};
  const float tops[] = {-Size / 2, -size.y / 2, Size / 2 - size.y};
  auto anchorX = static_cast<int>(Align);
  auto anchorY = static_cast<int>(Place);
  for (size_t c = 0; c < m_columns.size(); ++c) {
    size_t column = hAlign == HorizontalAlignment::LeftToRight ? c : m_columns.size() - 1 - c;
    float x = lefts[anchorX] + StepsTo(column, m_columns.size(), anchorX) * pitch.x;
    const std::vector<int32_t>& letters = m_columns[c];
    for (size_t r = 0; r < letters.size(); ++r) {
      size_t row = vAlign == VerticalAlignment::UpperToLower ? r : letters.size() - 1 - r;
      float y = tops[anchorY] - StepsTo(row, letters.size(), anchorY) * pitch.y;
      PlacedLetter& letter = m_shape.Letters[letters[r]];
      letter.Pen = {x - letter.Advance / 2, y - kMiddleOfLetter * letter.Size};
    }
  }
}
