/*
 * Computes rotations, sizes and mesh corners from the world placement of nodes and from the
 * camera. Nothing is kept between calls: results go into the node, the mesh or the output
 * parameters.
 */
#include "core/util/vq_transform.h"

#include <algorithm>
#include <numbers>

#include "core/physics/vq_physics.h"
#include "engine/effects/range_mesh.h"
#include "engine/ui/camera.h"
#include "engine/ui/screen.h"

void VqTransform::GetTransformEularRotation(const Node& node, float& sin, float& cos) {
  // The angle comes in degrees, but std::sin and std::cos need radians: 180 becomes pi.
  float radians = node.WorldRotation().ToEuler().y * std::numbers::pi_v<float> / 180;
  sin = std::sin(radians);
  cos = std::cos(radians);
}

void VqTransform::BindTransform(Handle<Node> seat, Handle<Node> carrier) {
  if (!seat || !carrier || !seat->Parent()) return;
  Node& carried = *seat->Parent();
  carried.SetWorldPosition(carrier->WorldPosition() - seat->Position());
  const Quat above = carried.Parent() ? carried.Parent()->WorldRotation() : Quat();
  // Rotation is relative to the parent, so the parent's world rotation is taken out first. In the
  // world, the node then has the carrier's rotation, turned by 90 degrees around x.
  carried.Rotation = above.Inverse() * carrier->WorldRotation() * Quat::FromEuler({90, 0, 0});
}

float VqTransform::CalUIScale(const Camera& camera, float most) {
  constexpr float kDesignHeight = 540, kSize = 100;
  // 100 design units in pixels: on a screen 1080 pixels high, 1080 / 540 * 100 = 200. If these
  // span 50 units in the world, the scale is 50 / 100 = 0.5.
  const float pixels = Screen::Size().y / kDesignHeight * kSize;
  const Vec3 across = camera.ScreenToWorld({pixels, 0}) - camera.ScreenToWorld({0, 0});
  return std::min(across.Length() / kSize, most);
}

void VqTransform::UpdateVertexOnGround(CFanMesh& mesh, const Node& root, int32_t groundLayer) {
  const Vec3 origin = root.WorldPosition();
  mesh.MoveCorners([&](Vec3 corner) {
    constexpr float kAbove = 0.12f;
    Vec3 ground;
    const bool isThere = VqPhysics::CastPositionOntoGround(origin + corner, ground, groundLayer);
    // Heights are relative to the root: with the root at 2 and ground at 1.5, the corner gets -0.5
    // + 0.12 = -0.38. Where no ground is found, the root's height stands in for it.
    return Vec3(corner.x, (isThere ? ground.y - origin.y : 0) + kAbove, corner.z);
  });
}

void VqTransform::UpdateVertexScale(CFanMesh& mesh, float scale) {
  // The height stays as it is: a scale of 2 turns (4, 1, 6) into (2, 1, 3). The scale must not be
  // 0.
  mesh.MoveCorners([scale](Vec3 corner) { return Vec3(corner.x / scale, corner.y, corner.z / scale); });
}
