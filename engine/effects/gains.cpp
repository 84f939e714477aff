/*
 * Shows gains in unscaled time: a number that counts in a text, and pictures that fly to a node.
 * FlyTo builds a canvas of its own, puts the pictures on it and gives each a tween that moves it
 * through Flight::Step. When a tween is done, the target pulses, the picture is hidden and
 * `arrived` is called. The last picture takes the whole canvas with it, so it has to be the last
 * to land.
 */
#include "engine/effects/gains.h"

#include <cmath>
#include <numbers>

#include "engine/motion/tween.h"
#include "engine/ui/canvas.h"
#include "engine/ui/image.h"
#include "engine/ui/text.h"

namespace {
constexpr float kCountSeconds = 0.4f;

constexpr int32_t kMostFlying = 12;
constexpr int32_t kAboveWindows = 30000;
constexpr float kFlySeconds = 0.6f;
constexpr float kNext = 0.05f;
constexpr float kSize = 56;
constexpr float kSpread = 90;  // how far the pictures jump apart before they fly

Vec3 MiddleOf(const Node& node) {
  Vec2 pivot = node.GetRect() ? node.GetRect()->Pivot : Vec2{0.5f, 0.5f};
  // Points count from the pivot: with pivot 0,0 and a size of 100 x 40, the middle lies at 50,20
  // in the node's own space.
  return node.World().Point(node.Size() * (Vec2{0.5f, 0.5f} - pivot));
}

void Pulse(Node& node) {
  // Another picture may land during a pulse. Starting from the scale of that moment would take a
  // grown size as the base.
  if (Tween::IsRunning(&node)) return;
  Tween::Scale(&node, node.Scale * 1.15f, 0.08f).PingPong(1).Unscaled().Start();
}

struct Flight {
  Vec3 From, Over;
  Handle<Node> Flying, To;

  void Step(float part) const {
    if (!Flying || !To) return;
    float rest = 1 - part;
    // A quadratic Bézier curve: halfway, the weights are 0.25, 0.5 and 0.25. The end is read anew
    // in each step, so the picture still arrives when the target moves.
    Flying->SetWorldPosition(From * (rest * rest) + Over * (2 * rest * part) + MiddleOf(*To) * (part * part));
  }
};

// Above all windows, with units as large as where the pictures arrive: on wide screens those of the height.
Node* AddSky(const Node& to) {
  Node* sky = new Node("Flying");
  sky->Layer = to.Layer;
  Canvas& canvas = sky->Add<Canvas>();
  // Goes on up to the root without a break, so that the outermost canvas decides and not one that
  // the target itself carries.
  for (const Node* above = &to; above; above = above->Parent()) {
    if (const Canvas* its = above->Get<Canvas>()) canvas.MatchHeight = its->MatchHeight;
  }
  canvas.SortingOrder = kAboveWindows;
  canvas.TakesTaps = false;
  sky->EnterScene();
  return sky;
}

Node* AddPicture(std::string_view picture, Node* sky) {
  Node* node = new Node("Flies", sky);
  node->Layer = sky->Layer;
  node->AddRect().SizeDelta = {kSize, kSize};
  node->Add<Image>().SetSprite(picture);
  return node;
}
}  // namespace

void CountTo(Text& text, int64_t from, int64_t to, Delegate<std::string(int64_t)> write) {
  auto show = [&text, from, to, write](float part) {
    // The end is taken as it is, since a double can't hold every int64_t exactly.
    int64_t number = part >= 1 ? to : from + std::llround(static_cast<double>(to - from) * part);
    text.SetText(write ? write(number) : std::to_string(number));
  };
  show(0);
  Tween::Value(text.GetNode(), 0, 1, kCountSeconds, Delegate<void(float)>::Fn(&text, show))
      .Curve(Ease::OutQuad)
      .Unscaled()
      .Start();
}

void FlyTo(std::string_view picture, int32_t count, const Node& from, Node& to, Delegate<void()> arrived) {
  // This also limits the calls of `arrived`: a count of 100 gives twelve.
  count = std::min(count, kMostFlying);
  if (count <= 0) return;
  Node* sky = AddSky(to);
  Vec3 start = MiddleOf(from);
  for (int32_t i = 0; i < count; ++i) {
    float angle = static_cast<float>(i) * 2.4f;  // turns them well apart, however many there are
    Vec3 apart = sky->World().Direction({std::cos(angle) * kSpread, std::sin(angle) * kSpread});
    Node* node = AddPicture(picture, sky);
    node->SetWorldPosition(start);
    // Halfway, the middle point of the curve weighs only 0.5, so twice `apart` pushes the picture
    // out by the full kSpread there.
    Flight flight{start, start + apart * 2, node, &to};
    bool isLast = i + 1 == count;
    auto land = [flight, arrived, isLast, sky = Handle<Node>(sky)] {
      if (flight.To) Pulse(*flight.To);
      flight.Flying->SetActive(false);
      if (isLast) Destroy(sky.Get());
      arrived();
    };
    // The starts are staggered: the twelfth picture waits 11 * 0.05 = 0.55 s and lands 1.15 s
    // after the call.
    Tween::Value(node, 0, 1, kFlySeconds,
                 Delegate<void(float)>::Fn(node, [flight](float part) { flight.Step(part); }))
        .Delay(kNext * static_cast<float>(i))
        .Unscaled()
        .Done(Delegate<void()>::Fn(sky, land))
        .Start();
  }
}
