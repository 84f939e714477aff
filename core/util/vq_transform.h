// Short ways to place nodes.
#pragma once

#include "engine/scene/node.h"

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
  // None is fine.
  static void SetGoEnable(Handle<Node> node, bool enable) {
    if (node) node->SetActive(enable);
  }
};
