#include "core/singleton/b_behaviour_singleton.h"

#include "base/text.h"

Node& UBehhaviourRoot::GetRootGo() {
  static Handle<Node> root;
  if (!root) {
    root = new Node("__instset_root");
    root->EnterScene(true);
  }
  return *root;
}

Node& UBehhaviourRoot::GetGo(std::string_view fullTypeName) {
  Node& root = GetRootGo();
  std::string name = "_" + Replace(std::string(fullTypeName), "::", ".");
  Node* node = root.Find(name);
  return node ? *node : *new Node(name, &root);
}
