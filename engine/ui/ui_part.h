// The base of components that place, change or draw nodes: Stage calls them in its walk over the scene.
#pragma once

#include "base/delegate.h"
#include "engine/scene/component_type.h"
#include "engine/scene/node.h"

struct Spot;

enum Axes : uint8_t { kNoAxis = 0, kAxisX = 1, kAxisY = 2, kBothAxes = 3 };

class UiPart : public Component {
 public:
  // What the walk does with the component. Each class names its roles in kRole.
  enum Role : uint8_t { kPart = 1, kArranges = 2, kChanges = 4, kDraws = 8, kGraphic = 16, kLoose = 32 };
  static constexpr uint8_t kRole = kPart;

  // Shows or hides the node.
  void SetActive(bool on) { GetNode()->SetActive(on); }

  // The axes along which the node takes the size of its content.
  virtual Axes Hugs() const { return kNoAxis; }
  // The size that the content needs in `given`; 0 along an axis of `given`: as much as the content likes.
  virtual Vec2 ContentSize(Vec2 given) { return given; }
  virtual void PlaceChildren(Vec2 /*size*/) {}
  // The children will be placed again: something else may have moved them.
  virtual void PlaceAgain() {}

  // Changes what holds for the node and all nodes below it: drawing order, clipping, transparency.
  virtual void Change(Spot& /*spot*/) {}
  virtual void Draw(const Spot& /*spot*/) {}
};

// Calls `call` for each enabled part of the node that has the role.
template <class F>
void EachPart(const Node& node, UiPart::Role role, F&& call) {
  for (Component* component : node.Components()) {
    if ((component->Type().Role & role) && component->Enabled()) call(static_cast<UiPart&>(*component));
  }
}
