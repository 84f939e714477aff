// Helpers to place nodes.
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
  // Sine and cosine of the node's turn around the vertical axis.
  static void GetTransformEularRotation(const Node& node, float& sin, float& cos);
  // Whether the angle between the two vectors is larger than `angle`, in radians.
  static bool CompareVectorDegree(Vec3 a, Vec3 b, float angle) {
    return Dot(Normalized(a), Normalized(b)) < std::cos(angle);
  }
  // Moves the node above `seat` so that the seat comes to the place of `carrier`. If one of them is null, nothing
  // happens.
  static void BindTransform(Handle<Node> seat, Handle<Node> carrier);
  // A scale with which an object in the world has the same size on every screen, but at most `most`.
  static float CalUIScale(const Camera& camera, float most);
  // Lays a flat area onto the ground of that layer, a little above it, so that the ground doesn't hide it.
  static void UpdateVertexOnGround(CFanMesh& mesh, const Node& root, int32_t groundLayer);
  static void UpdateVertexScale(CFanMesh& mesh, float scale);  // makes it so many times smaller along the ground
  // Null is fine.
  static void SetGoEnable(Handle<Node> node, bool enable) {
    if (node) node->SetActive(enable);
  }
};
