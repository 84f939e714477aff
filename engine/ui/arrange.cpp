/*
 * Turns anchors, pivot and size delta into edges and lengths along one axis and back, and runs the
 * layout of a tree on top of that. PlaceTree works from a node down: Arrange first settles the
 * node's size, then lets its parts place the children, and the size it returns is the parent size
 * for the next level. WantedSize asks the same parts for content sizes, but leaves the child's
 * rectangle unchanged.
 */
#include "engine/ui/arrange.h"

void SetLength(Rect& rect, int axis, float parentLength, float length) {
  // With anchors at 0 and 1 in a parent of 200, a length of 250 is stored as 50. With equal
  // anchors the length itself is stored.
  float span = Along(rect.AnchorMax, axis) - Along(rect.AnchorMin, axis);
  Along(rect.SizeDelta, axis) = length - span * parentLength;
}

// The point between the anchors where the pivot belongs, as seen from the parent's low edge.
static float AnchorPoint(const Rect& rect, int axis, float parentLength) {
  float min = Along(rect.AnchorMin, axis);
  return (min + (Along(rect.AnchorMax, axis) - min) * Along(rect.Pivot, axis)) * parentLength;
}

static float LengthOf(const Rect& rect, int axis, float parentLength) {
  return (Along(rect.AnchorMax, axis) - Along(rect.AnchorMin, axis)) * parentLength + Along(rect.SizeDelta, axis);
}

float LowEdge(const Rect& rect, int axis, float parentLength) {
  float pivot = LengthOf(rect, axis, parentLength) * Along(rect.Pivot, axis);
  return AnchorPoint(rect, axis, parentLength) + Along(rect.Anchored, axis) - pivot;
}

void SetSpan(Rect& rect, int axis, float parentLength, float low, float length) {
  SetLength(rect, axis, parentLength, length);
  // Solves LowEdge for the anchored position: low 60, length 50, pivot 0.5 and both anchors at 0
  // give 85.
  Along(rect.Anchored, axis) = low + length * Along(rect.Pivot, axis) - AnchorPoint(rect, axis, parentLength);
}

Vec2 Arrange(Node& node, Vec2 parentSize) {
  Rect& rect = *node.GetRect();
  Vec2 size = rect.SizeIn(parentSize);
  EachPart(node, UiPart::kArranges, [&](UiPart& part) {
    if (Axes hugged = part.Hugs()) {
      // A hugged axis is passed as 0, so the old length can't feed into the new one.
      Vec2 content = part.ContentSize({hugged & kAxisX ? 0 : size.x, hugged & kAxisY ? 0 : size.y});
      for (int axis = 0; axis < 2; ++axis) {
        if (hugged >> axis & 1) SetLength(rect, axis, Along(parentSize, axis), Along(content, axis));
      }
      // PlaceChildren and later parts must work with the new length.
      size = rect.SizeIn(parentSize);
    }
    part.PlaceChildren(size);
  });
  return size;
}

Vec2 WantedSize(Node& child, Vec2 parentSize, Axes free) {
  const Rect& rect = *child.GetRect();
  Vec2 size = rect.SizeIn(parentSize);
  int open = kNoAxis;
  for (int axis = 0; axis < 2; ++axis) {
    bool fills = Along(rect.AnchorMin, axis) != Along(rect.AnchorMax, axis);
    if (!(free >> axis & 1) || !fills) continue;
    open |= 1 << axis;
    // Stays 0 if no part of the child arranges content.
    Along(size, axis) = 0;
  }
  EachPart(child, UiPart::kArranges, [&](UiPart& part) {
    int taken = open | part.Hugs();
    if (!taken) return;
    Vec2 content = part.ContentSize({taken & kAxisX ? 0 : size.x, taken & kAxisY ? 0 : size.y});
    for (int axis = 0; axis < 2; ++axis) {
      if (taken >> axis & 1) Along(size, axis) = Along(content, axis);
    }
  });
  return size;
}

static void PlaceTree(Node& node, Vec2 parentSize) {
  // Containers skip placing while nothing they measure has changed, so a child moved by hand would
  // otherwise stay where it is.
  EachPart(node, UiPart::kArranges, [](UiPart& part) { part.PlaceAgain(); });
  Vec2 size = node.GetRect() ? Arrange(node, parentSize) : Vec2();
  for (size_t i = 0; i < node.Children().size(); ++i) {
    if (node.Children()[i]->ActiveSelf()) PlaceTree(*node.Children()[i], size);
  }
}

// The parent's size is taken as it stands; nothing above the node is arranged.
void PlaceNow(Node& node) { PlaceTree(node, node.Parent() ? node.Parent()->Size() : Vec2()); }
