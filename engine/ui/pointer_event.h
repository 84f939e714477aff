// What fingers and the mouse do to nodes. A component receives these events if it derives from one of the handlers
// below. All components of a node that handle a kind of event receive it.
#pragma once

#include <cstdint>

#include "engine/scene/vectors.h"

class Node;

struct PointerEvent {
  int64_t Finger = 0;
  Vec2 Position;  // in pixels of the screen, from the bottom left corner
  Vec2 Pressed;   // where the finger came down
  Vec2 Delta;     // since the last event
  // The position in the node's own space, which begins at its pivot.
  Vec2 In(const Node& node) const;
};

// A press goes to the nearest node with such a handler: the one that was hit, or one above it.
class PressHandler {
 public:
  virtual ~PressHandler() = default;
  virtual bool TakesPresses() const { return true; }
  virtual void OnPointerDown(const PointerEvent& event) = 0;
  virtual void OnPointerUp(const PointerEvent& event) = 0;
  // The finger has left the node, and is still down.
  virtual void OnPointerExit(const PointerEvent&) {}
};

// A click is a finger that goes down and up on the same handler, without a drag that another handler took. Its
// position is the one that was meant, on the node as it lies now: the finger may have rolled away from it.
class ClickHandler {
 public:
  virtual ~ClickHandler() = default;
  virtual bool TakesClicks() const { return true; }
  virtual void OnPointerClick(const PointerEvent& event) = 0;
};

class DragHandler {
 public:
  virtual ~DragHandler() = default;
  virtual bool TakesDrags() const { return true; }
  // For what follows the finger from its press on, and isn't tapped: then the smallest move is a drag.
  virtual bool DragsAtOnce() const { return false; }
  virtual void OnBeginDrag(const PointerEvent& event) = 0;
  virtual void OnDrag(const PointerEvent& event) = 0;
  virtual void OnEndDrag(const PointerEvent& event) = 0;
};
