// All top nodes that are in the scene.
#pragma once

#include <string_view>
#include <vector>

class Node;

class Scene {
 public:
  static const std::vector<Node*>& TopNodes();
  // Finds "UIRoot/Camera". A name alone is searched everywhere, first among the top nodes. Null when missing.
  static Node* Find(std::string_view path);
  // Destroys all top nodes that aren't persistent. Call it before another scene is loaded.
  static void Clear();

 private:
  friend class Node;
  static std::vector<Node*> s_topNodes;
};
