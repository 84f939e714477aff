#include "client/effect/merge_moment.h"

#include "core/resources/vq_resources.h"
#include "engine/motion/tween.h"
#include "engine/ui/canvas.h"
#include "engine/ui/sprite.h"

namespace {

constexpr float kFlash = 0.16f, kJump = 0.12f, kSettle = 0.17f, kMarkAt = 0.34f, kAll = 0.8f;  // seconds
const Vec3 kWhole{1, 1, 1};

// Lets a light grow, and fade towards its end.
void Shine(Node* node, float from, float to, float begin, float seconds) {
  node->Scale = kWhole * from;
  Tween::Scale(node, kWhole * to, seconds).Delay(begin).Curve(Ease::OutCubic).Start();
  Tween::Fade(node->Get<Sprite>(), 0, seconds * 0.5f).Delay(begin + seconds * 0.5f).Start();
}

// Puts the light behind the figure: in windows the order of the tree decides, not that of the sprites.
void KeepInWindow(Node& light) {
  if (!light.GetUpwards<Canvas>()) return;
  light.SetIndex(0);
  for (Drawable* each : light.GetAll<Drawable>()) each->SortingOrder = 0;
}

}  // namespace

void MergeMoment::Play() const {
  if (!Figure || !Light) return;
  Tween::Cancel(Figure.Get());
  Figure->Scale = kWhole * 0.5f;
  Tween::Scale(Figure.Get(), kWhole * 1.3f, kJump).Delay(kFlash).Curve(Ease::OutCubic).Start();
  Tween::Scale(Figure.Get(), kWhole, kSettle).Delay(kFlash + kJump).Curve(Ease::OutQuad).Start();
  if (Mark) {
    Tween::Cancel(Mark.Get());
    Mark->Scale = {};
    Tween::Scale(Mark.Get(), kWhole, 0.2f).Delay(kMarkAt).Curve(Ease::OutBack).Start();
  }
  const Handle<Node> light = VqResources::AllocGameObject("Effect/Merged", Light.Get());
  if (!light) return;
  light->Scale = kWhole * Width;
  KeepInWindow(*light);
  Shine(light->Find("Glow"), 0.3f, 1.2f, 0, kFlash * 2);
  Shine(light->Find("Rays"), 0.3f, 1, kFlash, kAll - kFlash);
  Tween::TurnZ(light->Find("Rays"), 60, kAll).Start();
  // The pool would give it back as it is then: faded, turned, and perhaps in the order of a window.
  Tween::Value(light.Get(), 0, 1, kAll, {})
      .Done(Delegate<void()>::Fn(light.Get(), [light] { Destroy(light.Get()); }))
      .Start();
}
