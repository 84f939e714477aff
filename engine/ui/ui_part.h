// Components that take part in the one walk over what is seen: they place, change and draw the nodes.
#pragma once

#include "base/delegate.h"
#include "engine/scene/component_type.h"
#include "engine/scene/node.h"

struct Spot;

enum Axes : uint8_t { kNoAxis = 0, kAxisX = 1, kAxisY = 2, kBothAxes = 3 };

class UiPart : public Component {
 public:
  // The walk calls only what a class names in its kRole.
  enum Role : uint8_t { kPart = 1, kArranges = 2, kChanges = 4, kDraws = 8, kGraphic = 16, kLoose = 32 };
  static constexpr uint8_t kRole = kPart;

  // Shows or hides the node.
  void SetActive(bool on) { GetNode()->SetActive(on); }

  // Along these axes the node takes the size of its content.
  virtual Axes Hugs() const { return kNoAxis; }
  // What the content needs when it is given that much; 0 along an axis: as much as it likes.
  virtual Vec2 ContentSize(Vec2 given) { return given; }
  virtual void PlaceChildren(Vec2 /*size*/) {}
  // Forgets that the children are placed: something else may have moved them.
  virtual void PlaceAgain() {}

  // What holds for the node and everything below it: drawing order, clipping, transparency.
  virtual void Change(Spot& /*spot*/) {}
  virtual void Draw(const Spot& /*spot*/) {}
};

// Calls back the enabled parts of a node that have the role.
template <class F>
void EachPart(const Node& node, UiPart::Role role, F&& call) {
  for (Component* component : node.Components()) {
    if ((component->Type().Role & role) && component->Enabled()) call(static_cast<UiPart&>(*component));
  }
}
