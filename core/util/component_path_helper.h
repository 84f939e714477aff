// Paths from a node to nodes below it: "List/Row/Icon".
#pragma once

#include <string>

#include "base/list.h"
#include "engine/scene/node.h"

struct ComponentPathHelper {
  // The path from `root`, which isn't part of it, to `child`; without a root from the topmost node on.
  static std::string GetChildPath(const Node* root, const Node* child);

  // Empty when `component` is null.
  template <class T>
  static std::string ComponentToRelativePath(const Node* root, const T* component) {
    return component ? GetChildPath(root, component->GetNode()) : "";
  }
  template <class T>
  static List<std::string> ComponentToRelativePath(const Node* root, const List<T*>& components) {
    List<std::string> paths;
    for (const T* component : components) {
      std::string path = ComponentToRelativePath(root, component);
      if (!path.empty()) paths.push_back(std::move(path));
    }
    return paths;
  }

  // The T of the node at this path, added when it has none; null when there is no such node.
  template <class T>
  static T* RelativePathToComponent(const Node& root, std::string_view path) {
    Node* node = root.Find(path);
    return node ? &node->GetOrAdd<T>() : nullptr;
  }
  template <class T>
  static List<T*> RelativePathToComponent(const Node& root, const List<std::string>& paths) {
    List<T*> components;
    for (const std::string& path : paths) {
      if (T* component = RelativePathToComponent<T>(root, path)) components.push_back(component);
    }
    return components;
  }
};
