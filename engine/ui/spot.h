// What the walk over the scene hands down from node to node: where the node stands and what holds for it.
#pragma once

#include "engine/draw/draw_list.h"
#include "engine/scene/node.h"
#include "engine/ui/camera.h"

struct Spot {
  Placement World;
  Vec2 Size;  // of the node's rectangle; zero without one
  Vec2 Pivot{0.5f, 0.5f};
  const CameraView* Seen = nullptr;

  // Drawing order. Pictures of a user interface take those of their canvas.
  int32_t Order = 0;
  int32_t SortingLayer = 0;
  uint64_t Group = 0;  // above 0: everything below a sorting group stands together at this place
  bool InCanvas = false;

  float Alpha = 1;
  bool TakesTaps = true;
  bool Interactable = true;
  bool Round = false;       // pictures show only the ellipse that fills them
  Area Clip = kEverywhere;  // on the screen
  EdgeFade Fade;

  // The rectangle, seen from the node's pivot.
  Area Box() const {
    Vec2 low = Size * Pivot * -1;
    return {low, low + Size};
  }
  Pose OnScreen() const {
    return {Seen->Direction(World.x), Seen->Direction(World.y), Seen->ToScreen(World.origin)};
  }
  // The upright rectangle of the screen that holds the area.
  Area Bounds(const Area& area) const;
  // A mask hides the node and what may reach out of it, such as letters.
  bool IsMaskedOut() const;
};

// One word of a sort key. What stands later in the tree is drawn above.
uint64_t SortWord(const Spot& spot, int32_t layer, int32_t order, uint32_t placeInTree);
// For what has an order of its own. In a canvas that counts from the canvas's, so effects stay in their window.
uint64_t OwnSortWord(const Spot& spot, int32_t layer, int32_t order, uint32_t placeInTree);
