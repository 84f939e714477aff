// A flat area between edges: a fan, a band or a rectangle, such as the reach of a skill on the ground.
#pragma once

#include <functional>
#include <span>
#include <vector>

#include "engine/ui/graphic.h"

struct FanSection {
  Vec3 point0, point1;  // the inner and the outer end of an edge, in the world
};
struct RectSection {
  Vec3 LeftUp, RightUp, LeftDown, RightDown;
};

class CFanMesh : public Drawable {
 public:
  // Fills the area from edge to edge, and moves with the node. False, and unchanged, for less than two edges.
  bool BuildFan(std::span<const FanSection> sections);
  void BuildRect(const RectSection& section);
  // Moves each corner to where `move` says, in the node's own space.
  void MoveCorners(const std::function<Vec3(Vec3)>& move);
  void Draw(const Spot& spot) override;

 private:
  std::vector<FanSection> m_edges;  // in the node's own space
};
