#include "engine/ui/text.h"

#include <algorithm>

#include "engine/ui/contrast.h"
#include "engine/ui/image.h"
#include "engine/ui/stage.h"

namespace {
constexpr Color kInk{0x3A, 0x2A, 0x4D, 255};
constexpr float kThinnestOutline = 2.5f;
constexpr float kOutlineOfSize = 0.11f;

bool IsWhite(Color color) { return color.r == 255 && color.g == 255 && color.b == 255; }

// The picture of the nearest box above the text in the tree, for texts that weren't drawn yet.
const Picture* BoxAround(const Node& text) {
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
    const Picture* below = spot.InCanvas ? Stage::GroundAt(SeenMiddle(spot, box, shape.Size)) : nullptr;
    AddOutline(look, shown, shape.FontSize, below);
    m_ground = GroundOn(below);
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

// The middle of the letters, on the screen; of those that masks cut, near the edge.
Vec2 Text::SeenMiddle(const Spot& spot, const Area& box, Vec2 letters) const {
  const Vec2 free = (box.Size() - letters) * 0.5f;
  const Vec2 middle{box.Min.x + letters.x * 0.5f + free.x * static_cast<float>(Align),
                    box.Max.y - letters.y * 0.5f - free.y * static_cast<float>(Place)};
  const Vec2 seen = spot.OnScreen().Point(middle);
  const Area& clip = spot.Clip;
  return {std::max(std::min(seen.x, clip.Max.x - 1), clip.Min.x),
          std::max(std::min(seen.y, clip.Max.y - 1), clip.Min.y)};
}

// Whether the letters have no outline on this box. Those whose own colours are too light for it keep theirs, as do
// those whose colour was chosen together with that of their outline.
bool Text::IsPlainOn(const Picture* box) const {
  constexpr float kReadable = 2.5f;
  if (!box || !box->Letters.a || box->LetterLine.a || Gradient) return false;
  if (OutlineColor.a && !IsWhite(Tint)) return false;
  const auto isReadable = [&](Color own) { return Contrast(own, box->Body) >= kReadable; };
  return (IsWhite(Tint) || isReadable(Tint)) &&
         std::ranges::all_of(m_shape.Get().Marks,
                             [&](const TextMark& mark) { return !mark.Colored || isReadable(mark.Tint); });
}

void Text::AddOutline(Look& look, Color& tint, float size, const Picture* box) const {
  if (IsPlainOn(box)) {
    if (IsWhite(Tint)) tint = box->Letters * Color{255, 255, 255, tint.a};
    return;
  }
  look.Outline = OutlineOn(box);
  look.OutlineWidth = std::max({OutlineWidth, kThinnestOutline, size * kOutlineOfSize});
}

Color Text::OutlineOn(const Picture* box) const {
  return OutlineColor.a ? OutlineColor : box && box->LetterLine.a ? box->LetterLine : kInk;
}

Color Text::GroundOn(const Picture* box) const {
  constexpr Color kPaper{0xFF, 0xF8, 0xE7, 255};
  if (OutlineWidth > 0 && !IsPlainOn(box)) return OutlineOn(box);
  return box && box->Body.a ? box->Body : kPaper;
}

Color Text::Ground() const { return OutlineWidth > 0 && m_ground.a ? m_ground : GroundOn(BoxAround(*GetNode())); }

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
