#include "engine/ui/text.h"

#include "engine/ui/stage.h"

Delegate<std::string(int32_t)> Text::TextOfId;

Text::Text() {
  Tint = Color::Hex(0x3A2A4D);
  Align = TextAlign::Center;
}

Label::Label() {
  Tint = {};
  OutlineWidth = 2;
}

void Text::Awake() {
  if (TextId > 0 && m_text.empty() && TextOfId) SetText(TextOfId(TextId));
}

// Without best fit and cut lines the height changes nothing, and one shape serves measuring and drawing.
Vec2 Text::BoxFor(Vec2 size) const { return {size.x, SmallestSize > 0 || CutLines ? size.y : 0}; }

float Text::PreferredWidth() {
  TextStyle style = *this;
  style.SmallestSize = 0;
  return m_oneLine.Update(Drawn(), style, {}).Size.x;
}

float Text::PreferredHeight() { return ContentSize({GetNode()->Size().x, 0}).y; }

Axes Text::Hugs() const { return static_cast<Axes>((Hug ? kAxisY : 0) | (HugWidth ? kAxisX : 0)); }

Vec2 Text::ContentSize(Vec2 given) {
  if (given.x == 0) given.x = PreferredWidth();
  return {given.x, m_shape.Update(Drawn(), *this, BoxFor(given)).Size.y};
}

void Text::Draw(const Spot& spot) {
  const std::string& text = Drawn();
  Color shown = Shown(spot);
  if (text.empty() || shown.a == 0) return;
  Area box = spot.Box();
  const TextShape& shape = ShapeFor(spot.Size);
  if (spot.Size.x == 0) {
    // In the world: the node is where the text begins, has its middle or ends.
    box.Min.x = -shape.Size.x * 0.5f * static_cast<float>(Align);
    box.Max.x = box.Min.x + shape.Size.x;
  }
  Look look = Colors;
  if (OutlineWidth > 0) {
    look.Outline = OutlineColor;
    look.OutlineWidth = OutlineWidth;
  }
  DrawList& list = Stage::Begin(spot, look);
  if (spot.TakesTaps && (TakesTaps || !shape.Links.empty())) Stage::AddTapArea(*this, box);
  TextPaint paint;
  paint.Tint = shown;
  paint.Place = Place;
  paint.Shadow = Shadow;
  if (BottomColor != Color()) paint.Gradient = Tints::TopToBottom(Color(), BottomColor);
  DrawText(list, shape, box, paint);
}

bool Text::Catches(Vec2 local) const { return TakesTaps || LinkAt(local); }

const TextLink* Text::LinkAt(Vec2 local) const {
  const TextShape& shape = m_shape.Get();
  Vec2 size = GetNode()->Size();
  Vec2 pivot = GetNode()->GetRect() ? GetNode()->GetRect()->Pivot : Vec2();
  float down = (size.y - shape.Size.y) * 0.5f * static_cast<float>(Place);
  // Shapes are seen from their top left corner.
  return shape.LinkAt(local + size * pivot - Vec2{0, size.y - down});
}

void Text::OnPointerClick(const PointerEvent& event) {
  const TextLink* link = LinkAt(event.In(*GetNode()));
  if (link) OnLinkClick(std::string(link->Value));
}
