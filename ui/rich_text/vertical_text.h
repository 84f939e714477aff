// A text in columns, its letters upright: as signs and old books have it.
#pragma once

#include "engine/ui/text.h"

class VerticalText : public Text {
 public:
  enum class HorizontalAlignment { LeftToRight, RightToLeft };  // from the first column on
  enum class VerticalAlignment { UpperToLower, LowerToUpper };  // from the first letter on

  static void Fields(auto&& visit) {
    Text::Fields(visit);
    visit(Field{"pitch", &VerticalText::textSpacing}, Field{"columns", &VerticalText::hAlign},
          Field{"letters", &VerticalText::vAlign});
  }
  float textSpacing = 1;  // from letter to letter, in sizes of the font
  HorizontalAlignment hAlign = HorizontalAlignment::LeftToRight;
  VerticalAlignment vAlign = VerticalAlignment::UpperToLower;

  // A text whose lines are cut begins a new column at the end of the node.
  const TextShape& ShapeFor(Vec2 size) override;

 private:
  // Everything that the places depend on beside the text.
  struct Look {
    TextStyle Style;
    Vec2 Size;
    TextPlace Place{};
    float Pitch = 0;
    HorizontalAlignment Columns{};
    VerticalAlignment Letters{};
    friend bool operator==(const Look&, const Look&) = default;
  };
  void FindColumns(float height, float pitch);
  void PlaceColumns(Vec2 size, Vec2 pitch);

  TextShape m_shape;
  std::string m_shapedText;
  Look m_shapedLook;
  std::vector<std::vector<int32_t>> m_columns;  // letters of the shape
};

constexpr std::array<std::string_view, 2> EnumNames(VerticalText::HorizontalAlignment) {
  return {"leftToRight", "rightToLeft"};
}
constexpr std::array<std::string_view, 2> EnumNames(VerticalText::VerticalAlignment) { return {"down", "up"}; }
