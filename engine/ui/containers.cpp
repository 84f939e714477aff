/*
 * Measures the children of a node and writes their spans into their rectangles. Arrange calls
 * ContentSize when the container hugs an axis, and then PlaceChildren; both measure through
 * WantedSize, which in turn asks containers further down. PlaceChildren compares a hash of sizes,
 * order and settings with the last one, and calls the Place of the concrete class only when it
 * differs. Needs is shared by both paths, so the size a container asks for agrees with how it
 * places.
 */
#include "engine/ui/containers.h"

#include <algorithm>
#include <bit>
#include <numbers>

#include "base/text.h"
#include "engine/ui/arrange.h"

void ReadField(std::string_view text, const NodeNames&, Margins& value) {
  std::vector<std::string_view> parts = Split(text, ',');
  float* sides[] = {&value.Left, &value.Top, &value.Right, &value.Bottom};
  bool good = parts.size() == 1 || parts.size() == 4;
  // A single number is read again for each of the four sides. With any count other than 1 or 4 the
  // loop is skipped and the error is thrown.
  for (size_t i = 0; good && i < 4; ++i) good = ParseNumber(parts[parts.size() == 1 ? 0 : i], *sides[i]);
  if (!good) throw GameError("\"" + std::string(text) + "\" is not 10 or left,top,right,bottom");
}

// --- all containers

static bool IsPlaced(const Node& child) {
  if (!child.ActiveSelf() || !child.GetRect()) return false;
  for (const Component* component : child.Components()) {
    if (component->Type().Role & UiPart::kLoose) return false;
  }
  return true;
}

// Padding moves children along the row only: across it they keep their anchors, and are as wide as these say.
void Container::Measure(Vec2 size) {
  m_children.clear();
  for (Node* child : GetNode()->Children()) {
    if (IsPlaced(*child)) m_children.push_back({child, WantedSize(*child, size, Free())});
  }
}

// A node that hugs its children and fills its parent is never shorter than the parent: so a few children can stand
// in the middle of a view, and many go on behind its edge.
Vec2 Container::ContentSize(Vec2 given) {
  Measure(given);
  Vec2 size = Needs(m_children, given) + PaddingSum();
  const Rect& rect = *GetNode()->GetRect();
  for (int axis = 0; axis < 2; ++axis) {
    const bool fills = Along(rect.AnchorMin, axis) != Along(rect.AnchorMax, axis);
    if (!(Hugs() >> axis & 1) || !fills || !GetNode()->Parent()) continue;
    Along(size, axis) = std::max(Along(size, axis), Along(GetNode()->Parent()->Size(), axis));
  }
  return size;
}

void Container::PlaceChildren(Vec2 size) {
  // Measures again, because ContentSize may not have run, or ran with 0 along the hugged axis.
  Measure(size);
  uint32_t hash = HashOf(size);
  if (hash == m_placed) return;
  m_placed = hash;
  Place(m_children, size);
}

uint32_t Container::HashOf(Vec2 size) const {
  uint32_t hash = 2166136261u;
  // Multiplying after each word makes the order count, so swapping two children changes the hash
  // too.
  auto mix = [&hash](uint32_t bits) { hash = (hash ^ bits) * 16777619u; };
  auto mixNumber = [&mix](float number) { mix(std::bit_cast<uint32_t>(number)); };
  for (const Child& child : m_children) {
    mix(static_cast<uint32_t>(child.Of->InstanceId()));
    mixNumber(child.Size.x);
    mixNumber(child.Size.y);
  }
  for (float number : {size.x, size.y, Padding.Left, Padding.Right, Padding.Top, Padding.Bottom})
    mixNumber(number);
  for (float number : Settings()) mixNumber(number);
  mix(static_cast<uint32_t>(Align));
  // The lowest bit is set so that the hash is never 0, the value with which PlaceAgain forces a
  // new placing.
  return hash | 1;
}

// --- rows and columns

Vec2 LineContainer::Needs(const Children& children, Vec2) const {
  Vec2 needs;
  int along = Axis();
  for (const Child& child : children) {
    Along(needs, along) += Along(child.Size, along) + Gap;
    Along(needs, 1 - along) = std::max(Along(needs, 1 - along), Along(child.Size, 1 - along));
  }
  // One gap was added per child, but there is none after the last: 50 and 60 with a gap of 10 need
  // 120. An empty row must not end up at minus one gap.
  if (!children.empty()) Along(needs, along) -= Gap;
  return needs;
}

void LineContainer::Place(const Children& children, Vec2 size) {
  int along = Axis();
  float length = Along(size, along);
  float before = along == 0 ? Padding.Left : Padding.Top;
  float rest = length - Along(Needs(children, size), along) - Along(PaddingSum(), along);
  // Counts from the left or the top. In a row of 300 with 20 padding on the left and 110 of
  // content, 170 is left over; centered, the row begins at 20 + 85 = 105.
  float at = before + StartOf(rest);
  for (size_t i = 0; i < children.size(); ++i) {
    const Child& child = children[Reverse ? children.size() - 1 - i : i];
    float own = Along(child.Size, along);
    // A column begins at the top, but y goes up.
    SetSpan(*child.Of->GetRect(), along, length, along == 0 ? at : length - at - own, own);
    at += own + Gap;
  }
}

void UISimpleSorting::Place(const Children& children, Vec2 size) {
  // Sorts a copy, so the measured list keeps the node order. Children with equal names stay in
  // that order as well.
  Children sorted = children;
  std::ranges::stable_sort(sorted, {}, [](const Child& child) -> const std::string& { return child.Of->Name; });
  LineContainer::Place(sorted, size);
}

// --- grids

int32_t Grid::ColumnsIn(float width) const {
  if (Columns > 0) return Columns;
  // The last column has no gap after it, so one gap is added to the room: a width of 250 with
  // cells of 100 and gaps of 10 gives 260 / 110, that is 2 columns.
  float room = width - Padding.Left - Padding.Right + Gap.x;
  // The two lower limits prevent a division by zero and a grid without columns.
  return std::max(1, static_cast<int32_t>(room / std::max(Cell.x + Gap.x, 1.0f)));
}

Vec2 Grid::Needs(const Children& children, Vec2 size) const {
  if (children.empty()) return {};
  int32_t count = static_cast<int32_t>(children.size());
  int32_t columns = ColumnsIn(size.x);
  // Rounds up: 3 children in 2 columns take 2 rows.
  int32_t rows = (count + columns - 1) / columns;
  Vec2 cells{static_cast<float>(std::min(count, columns)), static_cast<float>(rows)};
  return cells * (Cell + Gap) - Gap;
}

void Grid::Place(const Children& children, Vec2 size) {
  int32_t columns = ColumnsIn(size.x);
  // Aligns the block of cells as a whole, so a last row that isn't full still begins at the left.
  float left = Padding.Left + StartOf(size.x - Needs(children, size).x - Padding.Left - Padding.Right);
  for (size_t i = 0; i < children.size(); ++i) {
    Vec2 place{static_cast<float>(i % columns), static_cast<float>(i / columns)};
    Vec2 corner = place * (Cell + Gap);
    Rect& rect = *children[i].Of->GetRect();
    SetSpan(rect, 0, size.x, left + corner.x, Cell.x);
    SetSpan(rect, 1, size.y, size.y - Padding.Top - corner.y - Cell.y, Cell.y);
  }
}

// HashOf adds padding and alignment itself; a new setting that Place uses has to be added here.
std::array<float, 5> Grid::Settings() const { return {Cell.x, Cell.y, Gap.x, Gap.y, static_cast<float>(Columns)}; }

// --- circles

Vec2 Circle::Needs(const Children&, Vec2) const { return {Radius * 2, Radius * 2}; }

void Circle::Place(const Children& children, Vec2 size) {
  float count = static_cast<float>(children.size());
  // Divides by the number of children, not by the steps between them, so on a full circle the last
  // doesn't land on the first: 4 children stand 90 degrees apart.
  float step = Step != 0 ? Step : count > 1 ? Range / count : 0;
  // The left padding serves as the starting angle in degrees. With a range of 180, a step of 30
  // and 3 centered children, 120 is left over, so they stand at 60, 90 and 120.
  float angle = Padding.Left + StartOf(Range - step * (count - 1));
  for (const Child& child : children) {
    float radians = angle * std::numbers::pi_v<float> / 180;
    // Sine for x and cosine for y put angle 0 at the top and let angles grow clockwise.
    Vec2 middle = size * 0.5f + Vec2{std::sin(radians), std::cos(radians)} * Radius;
    for (int axis = 0; axis < 2; ++axis) {
      float own = Along(child.Size, axis);
      SetSpan(*child.Of->GetRect(), axis, Along(size, axis), Along(middle, axis) - own / 2, own);
    }
    if (Outward) child.Of->Rotation = Quat::FromEuler({0, 0, -angle});
    angle += step;
  }
}
