#include "engine/ui/pointer.h"

#include <algorithm>
#include <cmath>
#include <vector>

#include "base/console.h"
#include "base/text.h"
#include "engine/frame/clock.h"
#include "engine/scene/scene.h"
#include "engine/ui/camera.h"
#include "engine/ui/pointer_event.h"
#include "engine/ui/screen.h"
#include "engine/ui/scroll_view.h"
#include "engine/ui/stage.h"

namespace {
Node* ShownSibling(const Node& first, size_t index) {
  if (!first.Parent()) return nullptr;
  for (Node* each : first.Parent()->Children()) {
    if (each->Name == first.Name && each->ActiveSelf() && index-- == 0) return each;
  }
  return nullptr;
}

bool Takes(const PressHandler& handler) { return handler.TakesPresses(); }
bool Takes(const DragHandler& handler) { return handler.TakesDrags(); }
bool Takes(const ClickHandler& handler) { return handler.TakesClicks(); }

// The node that takes an event, with all its components that handle events of the kind H.
template <class H>
struct Target {
  Handle<Node> Of;

  template <class F>
  void Tell(F call) const {
    if (!Of) return;
    // A handler may change the node's components, so they are collected first.
    std::vector<Handle<Component>> heard;
    for (Component* component : Of->Components()) {
      if (HandlerOf(*component)) heard.emplace_back(component);
    }
    for (Handle<Component> component : heard) {
      if (!component) continue;
      Guarded(component->Type().Name, [&] { call(*dynamic_cast<H*>(component.Get())); });
    }
  }
  // The component as a handler; null when it is none, or takes no events now.
  static H* HandlerOf(Component& component) {
    H* handler = component.IsRunning() ? dynamic_cast<H*>(&component) : nullptr;
    return handler && Takes(*handler) ? handler : nullptr;
  }
};

struct Finger {
  PointerEvent Event;
  Target<PressHandler> Press;
  Target<ClickHandler> Click;
  Target<DragHandler> Drag;
  bool Dragging = false;
  bool Left = false;      // the finger has left the node that it pressed
  Handle<Component> Hit;  // what it has come down on
  Vec2 Held{};            // and where there
  double Since = Clock::UnscaledTime();
};

std::vector<Finger> fingers;
std::vector<PointerEvent> lifted;  // the last of each finger that has left since the frame began
std::vector<Touch> unread;         // what waits for later frames
Vec2 lastPosition;

Finger* FingerOf(int64_t id) {
  const auto found = std::ranges::find(fingers, id, [](const Finger& finger) { return finger.Event.Finger; });
  return found != fingers.end() ? &*found : nullptr;
}

template <class H>
Target<H> FindTarget(Node* node) {
  for (; node; node = node->Parent()) {
    for (Component* component : node->Components()) {
      if (Target<H>::HandlerOf(*component)) return {node};
    }
  }
  return {};
}
template <class H>
Target<H> FindTarget(const Component* hit) {
  return FindTarget<H>(hit ? hit->GetNode() : nullptr);
}

// A finger holds the lists that it comes down on, whatever else it presses there.
void HoldLists(const Component* hit) {
  for (Node* node = hit ? hit->GetNode() : nullptr; node; node = node->Parent()) {
    if (ScrollView* list = node->Get<ScrollView>()) list->StopMovement();
  }
}

// The player can't have meant what has only just come there, but he may drag the list that it lies in.
void PressToScroll(const Touch& touch) {
  const Component* hit = Stage::At(touch.At);
  HoldLists(hit);
  Finger finger;
  finger.Event = {touch.Finger, touch.At, touch.At, {}};
  finger.Drag = FindTarget<DragHandler>(hit);
  if (finger.Drag.Of && finger.Drag.Of->Get<ScrollView>()) fingers.push_back(finger);
}

// Fingers roll while they tap, and buttons shrink under them. So the place that a finger has come down on is
// meant, wherever it is now, until the finger has gone away from it. Shrinking may bring that below what lies on
// the button or cuts it off: then it counts where it was.
Vec2 MeantPlace(const Finger& finger, Vec2 at) {
  constexpr float kAway = 2 * Pointer::kDragDistance;
  if (!finger.Hit) return at;
  const Vec2 held = LocalToScreen(*finger.Hit->GetNode(), finger.Held);
  if ((held - at).Length() >= kAway * Screen::Scale()) return at;
  return Stage::At(held) == finger.Hit.Get() ? held : finger.Event.Pressed;
}

void Press(const Touch& touch) {
  Component* hit = Stage::At(touch.At);
  HoldLists(hit);
  Finger finger;
  finger.Event = {touch.Finger, touch.At, touch.At, {}};
  finger.Hit = hit;
  if (hit) finger.Held = ScreenToLocal(*hit->GetNode(), touch.At);
  finger.Press = FindTarget<PressHandler>(hit);
  finger.Click = FindTarget<ClickHandler>(hit);
  finger.Drag = FindTarget<DragHandler>(hit);
  fingers.push_back(finger);
  finger.Press.Tell([&](PressHandler& handler) { handler.OnPointerDown(finger.Event); });
}

float WayToDrag(const Finger& finger) {
  float way = Pointer::kDragDistance * Screen::Scale();
  finger.Drag.Tell([&](DragHandler& handler) {
    if (handler.DragsAtOnce()) way = 0;
  });
  return way;
}

void BeginDrag(Finger& finger) {
  finger.Dragging = true;
  // A player who drags a list doesn't want to press the button under his finger.
  if (finger.Click.Of != finger.Drag.Of) {
    finger.Press.Tell([&](PressHandler& handler) { handler.OnPointerUp(finger.Event); });
    finger.Press = {};
    finger.Click = {};
  }
  finger.Drag.Tell([&](DragHandler& handler) { handler.OnBeginDrag(finger.Event); });
}

// In tests a handler may bring new fingers, which moves the list of them: so this works on a copy.
void Move(Finger finger, Vec2 at) {
  PointerEvent& event = finger.Event;
  event.Delta = at - event.Position;
  event.Position = at;
  if (finger.Press.Of && !finger.Left &&
      FindTarget<PressHandler>(Stage::At(MeantPlace(finger, at))).Of != finger.Press.Of) {
    finger.Left = true;
    finger.Press.Tell([&](PressHandler& handler) { handler.OnPointerExit(event); });
  }
  if (!finger.Dragging && finger.Drag.Of && (at - event.Pressed).Length() > WayToDrag(finger)) BeginDrag(finger);
  if (finger.Dragging) finger.Drag.Tell([&](DragHandler& handler) { handler.OnDrag(event); });
  for (Finger& each : fingers) {
    if (each.Event.Finger == event.Finger) each = finger;
  }
}

void Release(const Finger& finger, bool clicks) {
  std::erase_if(fingers, [&](const Finger& each) { return each.Event.Finger == finger.Event.Finger; });
  const PointerEvent& event = finger.Event;
  std::erase_if(lifted, [&](const PointerEvent& each) { return each.Finger == event.Finger; });
  lifted.push_back(event);
  finger.Press.Tell([&](PressHandler& handler) { handler.OnPointerUp(event); });
  PointerEvent click = event;
  click.Position = MeantPlace(finger, event.Position);
  if (clicks && finger.Click.Of && FindTarget<ClickHandler>(Stage::At(click.Position)).Of == finger.Click.Of) {
    finger.Click.Tell([&](ClickHandler& handler) { handler.OnPointerClick(click); });
  }
  if (finger.Dragging) finger.Drag.Tell([&](DragHandler& handler) { handler.OnEndDrag(event); });
}
}  // namespace

Vec2 PointerEvent::In(const Node& node) const { return ScreenToLocal(node, Position); }

Vec2 Pointer::Position() { return lastPosition; }
bool Pointer::IsOver(const Node& node) {
  const Vec2 size = node.Size(),
             fromMiddle = ScreenToLocal(node, lastPosition) - ScreenToLocal(node, MiddleOnScreen(node));
  return std::abs(fromMiddle.x) < size.x / 2 && std::abs(fromMiddle.y) < size.y / 2;
}
bool Pointer::IsDown() { return !fingers.empty(); }
int32_t Pointer::NewFingers() {
  constexpr double kSeconds = 1;
  return static_cast<int32_t>(std::ranges::count_if(
      fingers, [](const Finger& finger) { return Clock::UnscaledTime() - finger.Since < kSeconds; }));
}

static const PointerEvent* LastOf(int64_t id) {
  if (const Finger* down = FingerOf(id)) return &down->Event;
  const auto up = std::ranges::find(lifted, id, &PointerEvent::Finger);
  return up != lifted.end() ? &*up : nullptr;
}
int64_t Pointer::FingerOn(const Node& pressed) {
  const auto found =
      std::ranges::find(fingers, &pressed, [](const Finger& finger) { return finger.Press.Of.Get(); });
  return found != fingers.end() ? found->Event.Finger : kMouseFinger;
}
bool Pointer::IsDown(int64_t id) { return FingerOf(id) != nullptr; }
Vec2 Pointer::Position(int64_t id) {
  const PointerEvent* last = LastOf(id);
  return last ? last->Position : lastPosition;
}

Handle<Node> Pointer::ClickTarget(const Node& hit) { return FindTarget<ClickHandler>(const_cast<Node*>(&hit)).Of; }

static bool HitsWhatIsTooNew(Vec2 at) {
  const Component* hit = Stage::At(at);
  return hit && Pointer::IsTooNew(*hit->GetNode(), at);
}

// Who taps on a list that rushes past wants to stop it, and not what happens to lie there.
static bool HitsWhatRushes(Vec2 at) {
  const Component* hit = Stage::At(at);
  for (Node* node = hit ? hit->GetNode() : nullptr; node; node = node->Parent()) {
    if (const ScrollView* list = node->Get<ScrollView>(); list && list->Rushes()) return true;
  }
  return false;
}

static void TakeAsMeant(const Touch& touch) {
  const bool isBegin = touch.What == Touch::Phase::Began;
  if (isBegin && (HitsWhatIsTooNew(touch.At) || HitsWhatRushes(touch.At))) return PressToScroll(touch);
  Finger* finger = touch.What == Touch::Phase::Ended ? FingerOf(touch.Finger) : nullptr;
  if (finger && HitsWhatIsTooNew(MeantPlace(*finger, touch.At))) finger->Click = {};
  Pointer::Take(touch);
}

// A program that taps for the player may be faster than the game. Without a limit its taps would go on long after
// it has stopped, so the oldest of them are forgotten. The other touches of such a finger then mean nothing.
static void ForgetTooOld() {
  constexpr ptrdiff_t kMostTaps = 30;
  ptrdiff_t tooMany = std::ranges::count(unread, Touch::Phase::Began, &Touch::What) - kMostTaps;
  if (tooMany <= 0) return;
  std::erase_if(unread, [&](const Touch& each) { return each.What == Touch::Phase::Began && tooMany-- > 0; });
}

void Pointer::Read(const InputState& input) {
  if (fingers.empty()) lastPosition = input.Pointer;  // that of the mouse; fingers in tests set it themselves
  lifted.clear();
  if (!input.Focused || input.Paused) return Cancel();
  unread.insert(unread.end(), input.Touches.begin(), input.Touches.end());
  ForgetTooOld();
  while (!unread.empty() && lifted.empty()) {
    const Touch touch = unread.front();
    unread.erase(unread.begin());
    TakeAsMeant(touch);
  }
  if (input.Wheel == Vec2()) return;
  const Component* hit = Stage::At(input.Pointer);
  if (ScrollView* view = hit ? hit->GetNode()->GetUpwards<ScrollView>() : nullptr) view->Wheel(input.Wheel);
}

void Pointer::Take(const Touch& touch) {
  lastPosition = touch.At;
  const Finger* finger = FingerOf(touch.Finger);
  if (touch.What == Touch::Phase::Began) {
    if (finger) Release(Finger(*finger), false);
    Press(touch);
    return Pointer::OnPress(touch.At);
  }
  if (!finger) return;
  if (touch.At != finger->Event.Position) Move(*finger, touch.At);
  if (touch.What == Touch::Phase::Moved) return;
  finger = FingerOf(touch.Finger);
  if (finger) Release(Finger(*finger), touch.What == Touch::Phase::Ended);
  if (touch.What == Touch::Phase::Ended) Pointer::OnRelease(touch.At);
}

void Pointer::Cancel() {
  unread.clear();
  while (!fingers.empty()) Release(Finger(fingers.back()), false);
}

// The child of that name. "m_itemRow[2]" is the third one that is shown.
static Node* Child(const Node* parent, std::string_view name) {
  const size_t bracket = name.ends_with(']') ? name.rfind('[') : name.npos;
  const std::string_view plain = name.substr(0, bracket);
  // The first name of a path may stand anywhere in the scene: windows hang below the root of the user interface.
  Node* node = parent ? parent->Find(plain) : Scene::Find(plain);
  if (!node || bracket == name.npos) return node;
  size_t index = 0;
  ParseNumber(name.substr(bracket + 1, name.size() - bracket - 2), index);
  return ShownSibling(*node, index);
}
Node& Pointer::Find(std::string_view path) {
  Node* node = nullptr;
  for (size_t at = 0; at <= path.size();) {
    const size_t end = std::min(path.find('/', at), path.size());
    const std::string_view name = path.substr(at, end - at);
    Node* child = Child(node, name);
    if (!child) throw GameError("there is no " + std::string(name) + (node ? " in " + node->Path() : ""));
    node = child;
    at = end + 1;
  }
  return *node;
}
void Pointer::Tap(std::string_view path) { Tap(Find(path)); }

void Pointer::Tap(const Node& node) {
  if (!node.Active()) throw GameError(node.Path() + " is hidden");
  Stage::Draw();  // so that the check meets what the player would see now
  Vec2 at = MiddleOnScreen(node);
  const Component* hit = Stage::At(at);
  const Node* above = hit ? hit->GetNode() : nullptr;
  while (above && above != &node) above = above->Parent();
  if (!above) throw GameError(node.Path() + (hit ? " is covered by " + hit->GetNode()->Path() : " takes no taps"));
  Tap(at);
}

void Pointer::Tap(Vec2 at) {
  constexpr int64_t kTestFinger = -2;
  Take({kTestFinger, Touch::Phase::Began, at});
  Take({kTestFinger, Touch::Phase::Ended, at});
}
