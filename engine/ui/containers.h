// Containers place the active children of their node: in a row, a column, a grid or on a circle. Along a row or
// column the container decides; across it each child keeps its own anchors. A child that fills its parent along
// the row gets the length that its content needs.
//
// Children are placed again only when a size, the order or a setting has changed, so a tween may move one
// meanwhile.
#pragma once

#include <array>

#include "engine/pictures/picture.h"
#include "engine/ui/ui_part.h"

// Reads "10" for all sides, or "left,top,right,bottom".
void ReadField(std::string_view text, const NodeNames& names, Margins& value);

enum class Placing { Start, Center, End };
constexpr std::array<std::string_view, 3> EnumNames(Placing) { return {"start", "center", "end"}; }

// Marks a child that containers leave where it is, such as a background or a button at the corner.
class Loose : public UiPart {
 public:
  static constexpr uint8_t kRole = kPart | kLoose;
};

class Container : public UiPart {
 public:
  static constexpr uint8_t kRole = kPart | kArranges;

  bool Hug = false;  // makes its node as long as the row, or as high as the grid
  Placing Align = Placing::Start;
  Margins Padding;

  Vec2 ContentSize(Vec2 given) final;
  void PlaceChildren(Vec2 size) final;
  void PlaceAgain() override { m_placed = 0; }

 protected:
  struct Child {
    Node* Of;
    Vec2 Size;
  };
  using Children = std::vector<Child>;

  virtual Axes Free() const { return kNoAxis; }  // axes along which children may take what their content needs
  virtual Vec2 Needs(const Children& children, Vec2 size) const = 0;
  virtual void Place(const Children& children, Vec2 size) = 0;
  // The settings of the class on which Place depends. When one of them changes, the children are placed again.
  virtual std::array<float, 5> Settings() const = 0;

  Vec2 PaddingSum() const { return {Padding.Left + Padding.Right, Padding.Top + Padding.Bottom}; }
  // How far from the edge the content begins, when `rest` is left over.
  float StartOf(float rest) const { return rest * 0.5f * static_cast<float>(Align); }

 private:
  void Measure(Vec2 size);
  uint32_t HashOf(Vec2 size) const;

  Children m_children;  // a member only so that its memory is used again
  uint32_t m_placed = 0;
};

// A row or a column.
class LineContainer : public Container {
 public:
  static void Fields(auto&& visit) {
    visit(Field{"gap", &LineContainer::Gap}, Field{"hug", &LineContainer::Hug},
          Field{"align", &LineContainer::Align}, Field{"padding", &LineContainer::Padding},
          Field{"reverse", &LineContainer::Reverse});
  }
  float Gap = 0;
  bool Reverse = false;  // places the last child first

  Axes Hugs() const override { return Hug ? Free() : kNoAxis; }

 protected:
  Vec2 Needs(const Children& children, Vec2 size) const override;
  void Place(const Children& children, Vec2 size) override;
  std::array<float, 5> Settings() const override { return {Gap, Reverse ? 1.0f : 0.0f, 0, 0, 0}; }

 private:
  int Axis() const { return Free() == kAxisX ? 0 : 1; }
};

class Row : public LineContainer {
 protected:
  Axes Free() const override { return kAxisX; }
};

class Column : public LineContainer {
 protected:
  Axes Free() const override { return kAxisY; }
};

// A row or a column, whose children are placed in the order of their names.
class UISimpleSorting : public LineContainer {
 public:
  static void Fields(auto&& visit) { visit(Field{"horizontal", &UISimpleSorting::m_Horizontal}); }
  bool m_Horizontal = false;
  UISimpleSorting() { Hug = true; }

 protected:
  Axes Free() const override { return m_Horizontal ? kAxisX : kAxisY; }
  void Place(const Children& children, Vec2 size) override;
};

// Places children in cells of one size, row by row from the top left.
class Grid : public Container {
 public:
  static void Fields(auto&& visit) {
    visit(Field{"cell", &Grid::Cell}, Field{"gap", &Grid::Gap}, Field{"columns", &Grid::Columns},
          Field{"padding", &Grid::Padding}, Field{"hug", &Grid::Hug}, Field{"align", &Grid::Align});
  }
  Vec2 Cell{100, 100};
  Vec2 Gap;
  int32_t Columns = 0;  // 0: as many as fit

  Axes Hugs() const override { return Hug ? kAxisY : kNoAxis; }

 protected:
  Vec2 Needs(const Children& children, Vec2 size) const override;
  void Place(const Children& children, Vec2 size) override;
  std::array<float, 5> Settings() const override;

 private:
  int32_t ColumnsIn(float width) const;
};

// Places children around the middle of the node, clockwise from the top.
class Circle : public Container {
 public:
  static void Fields(auto&& visit) {
    visit(Field{"radius", &Circle::Radius}, Field{"range", &Circle::Range}, Field{"step", &Circle::Step},
          Field{"outward", &Circle::Outward}, Field{"align", &Circle::Align}, Field{"padding", &Circle::Padding});
  }
  float Radius = 100;
  float Range = 360;     // degrees that the children share
  float Step = 0;        // degrees from one child to the next; 0: Range divided by their number
  bool Outward = false;  // turns the children's tops away from the middle

 protected:
  Vec2 Needs(const Children& children, Vec2 size) const override;
  void Place(const Children& children, Vec2 size) override;
  std::array<float, 5> Settings() const override { return {Radius, Range, Step, Outward ? 1.0f : 0.0f, 0}; }
};
