/*
 * Keeps a row of edges and fills the area between neighbours with one quad each. The edges come in
 * world space and are stored in the node's own space, so the area follows the node; Draw takes
 * them back to the world and on to the screen. BuildRect passes its left and right side to
 * BuildFan as two edges.
 */
#include "engine/effects/range_mesh.h"

#include "engine/ui/stage.h"

bool CFanMesh::BuildFan(std::span<const FanSection> sections) {
  if (sections.size() < 2) return false;
  const Placement world = GetNode()->World();
  m_edges.clear();
  for (const FanSection& each : sections) {
    m_edges.push_back({world.Inverse(each.point0), world.Inverse(each.point1)});
  }
  return true;
}

void CFanMesh::BuildRect(const RectSection& section) {
  const FanSection sides[] = {{section.LeftUp, section.LeftDown}, {section.RightUp, section.RightDown}};
  BuildFan(sides);
}

void CFanMesh::MoveCorners(const std::function<Vec3(Vec3)>& move) {
  for (FanSection& edge : m_edges) edge = {move(edge.point0), move(edge.point1)};
}

void CFanMesh::Draw(const Spot& spot) {
  if (m_edges.empty()) return;
  DrawList& list = Stage::BeginOnScreen(spot, Colors, SortingLayer, SortingOrder);
  const auto set = [&](Vertex& vertex, Vec3 place, Vec2 part) {
    vertex.At = spot.Seen->ToScreen(spot.World.Point(place));
    vertex.Tint = Shown(spot);
    // `part` stays within 0 to 1, so it fills the 16 bits without overflow.
    vertex.Across[0] = static_cast<uint16_t>(part.x * 65535);
    vertex.Across[1] = static_cast<uint16_t>(part.y * 65535);
    vertex.Uv = part;
  };
  // BuildFan stores two edges or more, so this is at least 1 and can divide. With four edges, the
  // quads meet at 1/3 and 2/3 of the picture's width.
  const float bands = static_cast<float>(m_edges.size() - 1);
  for (size_t i = 1; i < m_edges.size(); ++i) {
    const FanSection &left = m_edges[i - 1], &right = m_edges[i];
    const float from = static_cast<float>(i - 1) / bands, to = static_cast<float>(i) / bands;
    const std::span<Vertex, 4> quad = list.AddQuad(VertexKind::Plain);
    set(quad[0], left.point1, {from, 0});
    set(quad[1], left.point0, {from, 1});
    set(quad[2], right.point0, {to, 1});
    set(quad[3], right.point1, {to, 0});
  }
}
