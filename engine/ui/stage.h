// What players see: once a frame a walk over the scene places all nodes and fills the draw list.
#pragma once

#include "engine/draw/draw_list.h"
#include "engine/ui/spot.h"

class Component;
struct Picture;

class Stage {
 public:
  // Call it once when the program starts: registers this room's components, and draws in every frame from then on.
  static void Open();

  static void Draw();
  // What the last frame has drawn, in pixels of the screen; y goes up.
  static const DrawList& List();

  // The topmost component that takes taps at this point. Null when it was hidden or destroyed since it was drawn.
  static Component* At(Vec2 screen);

  // --- for parts while they are drawn

  static uint32_t NextPlace();
  // Begins a drawable in the space of the node. Without `layer` and `order` it gets those of its canvas.
  static DrawList& Begin(const Spot& spot, const Look& look = {});
  static DrawList& Begin(const Spot& spot, const Look& look, int32_t layer, int32_t order);
  // Begins a drawable in pixels of the screen, for graphics that are made of points in the world.
  static DrawList& BeginOnScreen(const Spot& spot, const Look& look, int32_t layer, int32_t order);
  // Taps in this area of the drawable go to the component.
  static void AddTapArea(Component& component, const Area& area);
  // Texts that are drawn later may stand on this picture, which fills an area of the screen.
  static void AddGround(const Picture& picture, const Area& onScreen);
  // The topmost picture below this point, of those that this frame has drawn until now. It may be null.
  static const Picture* GroundAt(Vec2 screen);
};
