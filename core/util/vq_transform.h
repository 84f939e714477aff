// Short ways to place nodes.
#pragma once

#include "engine/scene/node.h"

class Camera;
class CFanMesh;

struct VqTransform {
  static void ResetLocalPosScale(Node& node) {
    node.SetPosition({});
    node.Scale = {1, 1, 1};
  }
  static void ResetLocalPosScaleRot(Node& node) {
    ResetLocalPosScale(node);
    node.Rotation = {};
  }
  static void SetLocalScale(Node& node, float x, float y, float z) { node.Scale = {x, y, z}; }
  // Of the turn around the vertical axis.
  static void GetTransformEularRotation(const Node& node, float& sin, float& cos);
  // Whether the angle between them is larger; in radians.
  static bool CompareVectorDegree(Vec3 a, Vec3 b, float angle) {
    return Dot(Normalized(a), Normalized(b)) < std::cos(angle);
  }
  // Moves who is carried so that his seat, a child of his, comes to the carrier's. Without one of them nothing
  // happens.
  static void BindTransform(Handle<Node> seat, Handle<Node> carrier);
  // The scale at which something in the world keeps its size on every screen, but no more than `most`.
  static float CalUIScale(const Camera& camera, float most);
  // Lays a flat area onto the ground on that layer, a little above it, so that both can be seen.
  static void UpdateVertexOnGround(CFanMesh& mesh, const Node& root, int32_t groundLayer);
  static void UpdateVertexScale(CFanMesh& mesh, float scale);  // that many times smaller along the ground
  // None is fine.
  static void SetGoEnable(Handle<Node> node, bool enable) {
    if (node) node->SetActive(enable);
  }
};
