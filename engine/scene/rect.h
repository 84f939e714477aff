// The place of a node in a user interface: its rectangle hangs on anchors in its parent's rectangle. y goes up.
#pragma once

#include "engine/scene/vectors.h"

struct Rect {
  Vec2 AnchorMin{0.5f, 0.5f};  // in parts of the parent's size
  Vec2 AnchorMax{0.5f, 0.5f};
  Vec2 Pivot{0.5f, 0.5f};    // in parts of the own size
  Vec2 Anchored;             // the way from the anchors to the pivot
  Vec2 SizeDelta{100, 100};  // how much larger the rectangle is than the space between the anchors

  Vec2 SizeIn(Vec2 parent) const { return (AnchorMax - AnchorMin) * parent + SizeDelta; }
  // Where the pivot lies, as seen from the parent's pivot.
  Vec2 PositionIn(Vec2 parentSize, Vec2 parentPivot) const {
    return (AnchorMin + (AnchorMax - AnchorMin) * Pivot - parentPivot) * parentSize + Anchored;
  }

  // How far the lower left and the upper right corner lie from their anchors.
  Vec2 OffsetMin() const { return Anchored - SizeDelta * Pivot; }
  Vec2 OffsetMax() const { return Anchored + SizeDelta * (Vec2{1, 1} - Pivot); }
  void SetOffsets(Vec2 min, Vec2 max) {
    SizeDelta = max - min;
    Anchored = min + SizeDelta * Pivot;
  }
};
