#include "engine/ui/stage.h"

#include <algorithm>
#include <array>
#include <vector>

#include "base/console.h"
#include "engine/frame/frame.h"
#include "engine/pictures/picture.h"
#include "engine/scene/scene.h"
#include "engine/ui/arrange.h"
#include "engine/ui/canvas.h"
#include "engine/ui/image.h"
#include "engine/ui/parts.h"

namespace {
DrawList list;
uint32_t places = 0;
std::vector<Handle<Component>> tappable;  // the id of a tap area is a place in this list, counted from 1

struct Ground {
  Area OnScreen;
  const Picture* Shows;
};
std::vector<Ground> grounds;  // what lies above others comes later

std::array<CameraView, 32> views;  // what the camera of each layer sees in this frame
uint32_t knownViews = 0;

const CameraView& ViewOf(int32_t layer) {
  uint32_t bit = 1u << (layer & 31);
  CameraView& view = views[layer & 31];
  if (!(knownViews & bit)) view = Camera::Seeing(layer);
  knownViews |= bit;
  return view;
}

uint8_t RolesOf(const Node& node) {
  uint8_t roles = 0;
  for (const Component* component : node.Components()) roles |= component->Type().Role;
  return roles;
}

Placement PlaceIn(const Placement& above, const Node& node, Vec3 position) {
  if (node.Rotation == Quat() && node.Scale == Vec3(1, 1, 1)) {
    return {above.x, above.y, above.z, above.Point(position)};
  }
  return Place(above, position, node.Rotation, node.Scale);
}

DrawList& BeginAt(const Spot& spot, const Look& look, uint64_t own, const Pose& where) {
  SortKey key = spot.Group ? SortKey{spot.Group, own} : SortKey{own, 0};
  list.Begin({key, where, spot.Clip, spot.Fade, look});
  return list;
}

void WalkGuarded(Node& node, const Spot& above);

void Walk(Node& node, const Spot& above) {
  uint8_t roles = RolesOf(node);
  if (!above.InCanvas && (roles & UiPart::kChanges)) {
    if (Canvas* canvas = node.Get<Canvas>(); canvas && canvas->Enabled() && canvas->FitsScreen)
      canvas->FitToScreen();
  }
  Spot spot = above;
  if (node.Layer != 0 || !above.Seen) spot.Seen = &ViewOf(node.Layer);
  if (const Rect* rect = node.GetRect()) {
    spot.Size = roles & UiPart::kArranges ? Arrange(node, above.Size) : rect->SizeIn(above.Size);
    spot.Pivot = rect->Pivot;
  } else {
    spot.Size = {};
    spot.Pivot = {0.5f, 0.5f};
  }
  spot.World = PlaceIn(above.World, node, node.PositionIn(above.Size, above.Pivot));
  if (roles & UiPart::kChanges) {
    EachPart(node, UiPart::kChanges, [&](UiPart& part) { part.Change(spot); });
  }
  if ((roles & UiPart::kDraws) && !spot.IsMaskedOut()) {
    EachPart(node, UiPart::kDraws, [&](UiPart& part) { part.Draw(spot); });
  }
  // Drawing doesn't change the tree, except that lists may add rows: so this walks by index.
  const std::vector<Node*>& children = node.Children();
  for (size_t i = 0; i < children.size(); ++i) {
    if (children[i]->ActiveSelf()) WalkGuarded(*children[i], spot);
  }
}

// When a part throws, only its node is missing in the picture.
void WalkGuarded(Node& node, const Spot& above) {
  Guarded(node.Name, [&] { Walk(node, above); });
}
}  // namespace

void Stage::Open() {
  RegisterUiParts();
  Frame::OnDraw.Add(Delegate<void()>::Plain<&Stage::Draw>());
}

void Stage::Draw() {
  list.Clear();
  Pictures::NextFrame();
  tappable.clear();
  grounds.clear();
  places = 0;
  knownViews = 0;
  const std::vector<Node*>& tops = Scene::TopNodes();
  for (size_t i = 0; i < tops.size(); ++i) {
    if (tops[i]->ActiveSelf()) WalkGuarded(*tops[i], Spot());
  }
  list.Finish();
}

const DrawList& Stage::List() { return list; }

Component* Stage::At(Vec2 screen) {
  auto accepts = [&](int32_t id) {
    Component* component = tappable[id - 1].Get();
    if (!component || !component->IsRunning()) return false;
    // Only graphics can refuse a tap. Whether a picture does also counts for a control on the same node.
    bool isGraphic = component->Type().Role & UiPart::kGraphic;
    Graphic* graphic = isGraphic ? static_cast<Graphic*>(component) : component->GetNode()->Get<Image>();
    return !graphic || graphic->Catches(ScreenToLocal(*component->GetNode(), screen));
  };
  int32_t id = list.TapAt(screen, accepts);
  return id ? tappable[id - 1].Get() : nullptr;
}

uint32_t Stage::NextPlace() { return ++places; }

DrawList& Stage::Begin(const Spot& spot, const Look& look) {
  return BeginAt(spot, look, SortWord(spot, spot.SortingLayer, spot.Order, NextPlace()), spot.OnScreen());
}

DrawList& Stage::Begin(const Spot& spot, const Look& look, int32_t layer, int32_t order) {
  return BeginAt(spot, look, OwnSortWord(spot, layer, order, NextPlace()), spot.OnScreen());
}

DrawList& Stage::BeginOnScreen(const Spot& spot, const Look& look, int32_t layer, int32_t order) {
  return BeginAt(spot, look, OwnSortWord(spot, layer, order, NextPlace()), Pose());
}

void Stage::AddTapArea(Component& component, const Area& area) {
  tappable.push_back(&component);
  list.AddTapArea(static_cast<int32_t>(tappable.size()), area);
}

void Stage::AddGround(const Picture& picture, const Area& onScreen) { grounds.push_back({onScreen, &picture}); }

const Picture* Stage::GroundAt(Vec2 screen) {
  const auto found = std::find_if(grounds.rbegin(), grounds.rend(),
                                  [&](const Ground& ground) { return ground.OnScreen.Contains(screen); });
  return found == grounds.rend() ? nullptr : found->Shows;
}
