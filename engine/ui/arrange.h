// Sizes and places of nodes that depend on their content, along an axis: 0 is x, 1 is y.
#pragma once

#include "engine/ui/ui_part.h"

inline float& Along(Vec2& v, int axis) { return axis == 0 ? v.x : v.y; }
inline float Along(const Vec2& v, int axis) { return axis == 0 ? v.x : v.y; }

// How far the left or lower edge of the rectangle is from that of its parent.
float LowEdge(const Rect& rect, int axis, float parentLength);
// Makes the rectangle `length` long along the axis. Its pivot stays where it is.
void SetLength(Rect& rect, int axis, float parentLength, float length);
// Sets the length along the axis, and how far the low edge is from the parent's.
void SetSpan(Rect& rect, int axis, float parentLength, float low, float length);

// Lets the parts of the node set its size and place its children. Returns its size.
Vec2 Arrange(Node& node, Vec2 parentSize);
// The size that a child would like to have in its parent. Along the axes `free` a child without a length of its
// own takes what its content needs.
Vec2 WantedSize(Node& child, Vec2 parentSize, Axes free);

// Places the node and everything below it at once, for callers that can't wait for the frame to be drawn.
void PlaceNow(Node& node);
