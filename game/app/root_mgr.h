// Named top nodes for what is shown besides windows: life bars, damage numbers, dropped things. Each is made on
// first use, and again after another scene has been loaded; the same one is handed to everybody.
#pragma once

#include <memory>
#include <string>
#include <unordered_map>

#include "core/singleton/singleton.h"
#include "engine/scene/node.h"

class Canvas;

class Root {
 public:
  // A root of the user interface (`isUi`) sorts what it holds as one layer.
  Root(const std::string& rootName, bool isUi, Node* parent);

  // None once somebody destroyed the node.
  Handle<Node> RooTransform() const { return m_obj; }
  void SetSortingOrder(int32_t order);
  // Makes the root as high as its parent, without a width, in the middle.
  void SetAnchor();
  void OnDestroy();

 private:
  Handle<Node> m_obj;
  Handle<Canvas> m_canvas;
};

class RootMgr : public Singleton<RootMgr> {
 public:
  // When the root is there already, the other arguments change nothing.
  Root& CreateRoot(const std::string& rootName, bool isUi = false, Node* parent = nullptr);
  void DestroyRoot(const std::string& rootName);

 private:
  std::unordered_map<std::string, std::unique_ptr<Root>> m_roots;
};
