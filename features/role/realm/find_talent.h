// For walks and tests that tap a talent on the path as players do.
#pragma once

#include <string>

#include "engine/ui/text.h"
#include "ui/window/ui_sys.h"

// The button of the talent with that number; null while it isn't in sight.
inline Node* FindTalent(uint32_t id) {
  UIWindow* window = UISys::Mgr().GetUIWindowByType("JingJieUI");
  Node* found = nullptr;
  if (!window) return found;
  window->m_go->Visit([&](Node& node) {
    if (node.Name == "m_textID" && node.Active() && node.Get<Text>()->GetText() == std::to_string(id)) {
      found = node.Parent();
    }
    return !found;
  });
  return found;
}
