// Sizes and places of nodes that depend on their content.
#pragma once

#include "engine/ui/ui_part.h"

inline float& Along(Vec2& v, int axis) { return axis == 0 ? v.x : v.y; }
inline float Along(const Vec2& v, int axis) { return axis == 0 ? v.x : v.y; }

// How far its left or lower edge is from the parent's.
float LowEdge(const Rect& rect, int axis, float parentLength);
// Gives the rectangle that length along an axis; the pivot stays.
void SetLength(Rect& rect, int axis, float parentLength, float length);
// And that low edge.
void SetSpan(Rect& rect, int axis, float parentLength, float low, float length);

// Lets the node's parts size it and place its children. The answer is its size.
Vec2 Arrange(Node& node, Vec2 parentSize);
// The size that a child would take in its parent. Along `free` it takes what its content needs if it has no length
// of its own there.
Vec2 WantedSize(Node& child, Vec2 parentSize, Axes free);

// Places the node and everything below it at once. Without it this happens before the frame is drawn.
void PlaceNow(Node& node);
