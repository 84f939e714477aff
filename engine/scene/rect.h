// The place of a node in a user interface, held by anchors in its parent's rectangle. y goes up.
#pragma once

#include "engine/scene/vectors.h"

struct Rect {
  Vec2 AnchorMin{0.5f, 0.5f};  // parts of the parent's size
  Vec2 AnchorMax{0.5f, 0.5f};
  Vec2 Pivot{0.5f, 0.5f};    // part of the own size
  Vec2 Anchored;             // from the anchors to the pivot
  Vec2 SizeDelta{100, 100};  // more than the anchors span

  Vec2 SizeIn(Vec2 parent) const { return (AnchorMax - AnchorMin) * parent + SizeDelta; }
  // Of the own pivot, from the parent's pivot.
  Vec2 PositionIn(Vec2 parentSize, Vec2 parentPivot) const {
    return (AnchorMin + (AnchorMax - AnchorMin) * Pivot - parentPivot) * parentSize + Anchored;
  }

  // The distance of the corners from the anchors.
  Vec2 OffsetMin() const { return Anchored - SizeDelta * Pivot; }
  Vec2 OffsetMax() const { return Anchored + SizeDelta * (Vec2{1, 1} - Pivot); }
  void SetOffsets(Vec2 min, Vec2 max) {
    SizeDelta = max - min;
    Anchored = min + SizeDelta * Pivot;
  }
};
