// What fingers and the mouse do to nodes. A component that is also one of the handlers hears of it; where a node
// has several of a kind, all of them do.
#pragma once

#include <cstdint>

#include "engine/scene/vectors.h"

class Node;

struct PointerEvent {
  int64_t Finger = 0;
  Vec2 Position;  // in pixels of the screen, from the bottom left corner
  Vec2 Pressed;   // where it went down
  Vec2 Delta;     // since the last event
  // The position in the node's own space, seen from its pivot.
  Vec2 In(const Node& node) const;
};

// What is pressed goes to the nearest handler at or above the node that was hit.
class PressHandler {
 public:
  virtual ~PressHandler() = default;
  virtual bool TakesPresses() const { return true; }
  virtual void OnPointerDown(const PointerEvent& event) = 0;
  virtual void OnPointerUp(const PointerEvent& event) = 0;
  // The finger has left it and is still down.
  virtual void OnPointerExit(const PointerEvent&) {}
};

// A click: down and up on the same handler, without a drag in between that something else took.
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
  virtual void OnBeginDrag(const PointerEvent& event) = 0;
  virtual void OnDrag(const PointerEvent& event) = 0;
  virtual void OnEndDrag(const PointerEvent& event) = 0;
};
