// Everything that is seen: once a frame one walk over the scene places all active nodes and fills the draw list.
#pragma once

#include "engine/draw/draw_list.h"
#include "engine/ui/spot.h"

class Component;

class Stage {
 public:
  // Once at the start of a program: makes the parts of this room known to layout texts, and draws in every frame.
  static void Open();

  static void Draw();
  // Of the last frame, in pixels of the screen; y goes up.
  static const DrawList& List();

  // The topmost component that takes taps at that point. What was hidden or destroyed since doesn't count.
  static Component* At(Vec2 screen);

  // --- for parts while they are drawn

  static uint32_t NextPlace();
  // Begins a drawable in the space of the node. Without an order of its own it takes that of its canvas.
  static DrawList& Begin(const Spot& spot, const Look& look = {});
  static DrawList& Begin(const Spot& spot, const Look& look, int32_t layer, int32_t order);
  // In pixels of the screen, for what is made of points in the world.
  static DrawList& BeginOnScreen(const Spot& spot, const Look& look, int32_t layer, int32_t order);
  // The component takes taps in that area of the drawable.
  static void AddTapArea(Component& component, const Area& area);
};
