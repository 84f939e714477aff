#include "engine/ui/image.h"

#include "engine/ui/arrange.h"
#include "engine/ui/stage.h"

bool Image::CarriesTexts(const Picture& picture) const {
  constexpr uint8_t kLight = 128;  // less is a light or a shade over what lies below
  return Tint.a >= kLight && !picture.IsMissing() && !(picture.Hollow && picture.Body.a == 0);
}

void Image::SetNativeSize() {
  const Picture* picture = Shows.Get();
  Node* node = GetNode();
  if (!picture || !node->GetRect()) return;
  Vec2 above = node->Parent() ? node->Parent()->Size() : Vec2();
  SetLength(*node->GetRect(), 0, above.x, picture->Size.x);
  SetLength(*node->GetRect(), 1, above.y, picture->Size.y);
}

Vec2 Image::ContentSize(Vec2 given) {
  const Picture* picture = Shows.Get();
  return picture ? picture->Size : given;
}

void Image::Draw(const Spot& spot) {
  bool tappable = TakesTaps && spot.TakesTaps;
  Color shown = Shown(spot);
  const Picture* picture = shown.a > 0 ? Shows.Get() : nullptr;
  if (!picture && !tappable) return;
  Look look = Colors;
  look.Circle |= Round || spot.Round;
  DrawList& list = Stage::Begin(spot, look);
  Area box = spot.Box();
  if (tappable) Stage::AddTapArea(*this, box);
  if (!picture) return;
  const Color fade{255, 255, 255, shown.a};
  const Tints tints = Gradient ? *Gradient * Tints(fade) : Tints(shown);
  DrawPicture(list, *picture, box, {tints, FillFrom, FillAmount});
  if (spot.InCanvas && CarriesTexts(*picture)) Stage::AddGround(*picture, spot.Bounds(box).Cut(spot.Clip));
}

bool Image::Catches(Vec2 local) const {
  if (!Hole || !Hole->Active()) return true;
  Vec3 world = GetNode()->World().Point(local);
  Vec2 inHole = Hole->World().Inverse(world).XY();
  Vec2 size = Hole->Size();
  Vec2 low = size * (Hole->GetRect() ? Hole->GetRect()->Pivot : Vec2()) * -1;
  return !Area{low, low + size}.Contains(inHole);
}
