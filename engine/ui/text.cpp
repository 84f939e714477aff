#include "engine/ui/text.h"

#include <algorithm>

#include "engine/ui/image.h"
#include "engine/ui/stage.h"

namespace {
constexpr Color kInk{0x3A, 0x2A, 0x4D, 255};
constexpr float kThinnestOutline = 2.5f;
constexpr float kOutlineOfSize = 0.11f;

// The picture of the nearest box below the text, which may want letters in colours of its own.
const Picture* BoxBelow(const Node& text) {
  for (const Node* node = text.Parent(); node; node = node->Parent()) {
    for (const Component* component : node->Components()) {
      if (!(component->Type().Role & UiPart::kGraphic) || !component->Enabled()) continue;
      const Image* image = dynamic_cast<const Image*>(component);
      const Picture* picture = image ? image->Shows.Get() : nullptr;
      if (picture && picture->Edges != Margins()) return picture;
    }
  }
  return nullptr;
}

// Whether letters on this box have no outline.
bool IsPlainOn(const Picture* box) { return box && box->Letters.a && !box->LetterLine.a; }

bool FillsParent(const Node& node) {
  const Rect* rect = node.GetRect();
  return rect && rect->AnchorMin.y == 0 && rect->AnchorMax.y == 1 && rect->SizeDelta.y == 0;
}
}  // namespace

Delegate<std::string(int32_t)> Text::TextOfId;

Text::Text() {
  Tint = kInk;
  Align = TextAlign::Center;
}

Label::Label() {
  Tint = {};
  OutlineWidth = 2;
}

void Text::Awake() {
  if (TextId > 0 && m_text.empty() && TextOfId) SetText(TextOfId(TextId));
}

// The height counts only for best fit and cut lines. Else it is left out, so that one shape serves for all
// heights.
Vec2 Text::BoxFor(Vec2 size) const { return {size.x, SmallestSize > 0 || CutLines ? size.y : 0}; }

float Text::PreferredWidth() {
  TextStyle style = *this;
  style.SmallestSize = 0;
  return m_oneLine.Update(Drawn(), style, {}).Size.x;
}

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
    // A text in the world begins, has its middle or ends at its node.
    box.Min.x = -shape.Size.x * 0.5f * static_cast<float>(Align);
    box.Max.x = box.Min.x + shape.Size.x;
  }
  Look look = Colors;
  if (OutlineWidth > 0) {
    const Picture* below = BoxBelow(*GetNode());
    AddOutline(look, shown, shape.FontSize, below);
    // A text that fills a button stands in the middle of its upper face, above the lip.
    if (below && FillsParent(*GetNode())) box.Min.y += below->Lip;
  }
  if (Gradient) shown = {255, 255, 255, shown.a};
  DrawList& list = Stage::Begin(spot, look);
  if (spot.TakesTaps && (TakesTaps || TakesClicks())) Stage::AddTapArea(*this, box);
  TextPaint paint;
  paint.Tint = shown;
  paint.Place = Place;
  paint.Shadow = Shadow;
  if (Gradient) paint.Gradient = *Gradient;
  paint.GradientPerLetter = GradientPerLetter;
  DrawText(list, shape, box, paint);
}

void Text::AddOutline(Look& look, Color& tint, float size, const Picture* box) const {
  if (IsPlainOn(box)) {
    if (Tint == Color()) tint = box->Letters * Color{255, 255, 255, tint.a};
    return;
  }
  look.Outline = OutlineOn(box);
  look.OutlineWidth = std::max({OutlineWidth, kThinnestOutline, size * kOutlineOfSize});
}

Color Text::OutlineOn(const Picture* box) const {
  return OutlineColor.a ? OutlineColor : box && box->LetterLine.a ? box->LetterLine : kInk;
}

Color Text::Ground() const {
  constexpr Color kPaper{0xFF, 0xF8, 0xE7, 255};
  const Picture* below = BoxBelow(*GetNode());
  if (OutlineWidth > 0 && !IsPlainOn(below)) return OutlineOn(below);
  return below && below->Body.a ? below->Body : kPaper;
}

bool Text::Catches(Vec2 local) const { return TakesTaps || (HearsLinks() && LinkAt(local)); }

const TextLink* Text::LinkAt(Vec2 local) const {
  const TextShape& shape = m_shape.Get();
  Vec2 size = GetNode()->Size();
  Vec2 pivot = GetNode()->GetRect() ? GetNode()->GetRect()->Pivot : Vec2();
  float down = (size.y - shape.Size.y) * 0.5f * static_cast<float>(Place);
  // `local` is seen from the pivot, a shape from its top left corner.
  return shape.LinkAt(local + size * pivot - Vec2{0, size.y - down});
}

void Text::OnPointerClick(const PointerEvent& event) {
  const TextLink* link = LinkAt(event.In(*GetNode()));
  if (link) OnLinkClick(std::string(link->Value));
}
