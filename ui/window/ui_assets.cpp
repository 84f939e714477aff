#include "ui/window/ui_assets.h"

#include "engine/layout/layouts.h"
#include "engine/scene/node.h"

Node* InstantiateUI(std::string_view resPath, Node* parent) {
  const Node* found = Layouts::Find(resPath);
  return found ? found->Clone(parent) : nullptr;
}
