// What the walk over the scene hands down from node to node: the node's place, and the settings of nodes above it.
#pragma once

#include "engine/draw/draw_list.h"
#include "engine/scene/node.h"
#include "engine/ui/camera.h"

struct Spot {
  Placement World;
  Vec2 Size;  // of the node's rectangle; zero without one
  Vec2 Pivot{0.5f, 0.5f};
  const CameraView* Seen = nullptr;

  // The drawing order. Pictures and texts of a user interface take that of their canvas.
  int32_t Order = 0;
  int32_t SortingLayer = 0;
  uint64_t Group = 0;  // above 0: the place in the order where everything below a sorting group is drawn together
  bool InCanvas = false;

  float Alpha = 1;
  bool TakesTaps = true;
  bool Interactable = true;
  bool Round = false;       // draws only the ellipse that fills a picture
  Area Clip = kEverywhere;  // of the masks above, on the screen
  EdgeFade Fade;

  // The node's rectangle, as seen from its pivot.
  Area Box() const {
    Vec2 low = Size * Pivot * -1;
    return {low, low + Size};
  }
  Pose OnScreen() const {
    return {Seen->Direction(World.x), Seen->Direction(World.y), Seen->ToScreen(World.origin)};
  }
  // The upright rectangle of the screen that holds the area.
  Area Bounds(const Area& area) const;
  // Whether masks hide the whole node, with letters and the like that may reach out of it.
  bool IsMaskedOut() const;
};

// A word of a sort key, for nodes with this layer and order. Of equal ones the later in the tree is drawn above.
uint64_t SortWord(const Spot& spot, int32_t layer, int32_t order, uint32_t placeInTree);
// The same for graphics with an order of their own. In a canvas it is added to that of the canvas: see Drawable.
uint64_t OwnSortWord(const Spot& spot, int32_t layer, int32_t order, uint32_t placeInTree);
