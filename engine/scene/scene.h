// All top nodes that are in the scene.
#pragma once

#include <string_view>
#include <vector>

class Node;

class Scene {
 public:
  static const std::vector<Node*>& TopNodes();
  // "UIRoot/Camera"; a name alone is searched everywhere, first among the top nodes. Null when missing.
  static Node* Find(std::string_view path);
  // Destroys every top node that isn't persistent: what loading another scene does first.
  static void Clear();

 private:
  friend class Node;
  static std::vector<Node*> s_topNodes;
};
