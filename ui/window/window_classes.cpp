#include "ui/window/window_classes.h"

std::vector<WindowClass>& WindowClasses() {
  static auto* classes = new std::vector<WindowClass>;
  return *classes;
}

const WindowClass* FindWindowClass(std::string_view name) {
  for (const WindowClass& each : WindowClasses()) {
    if (each.Name == name) return &each;
  }
  return nullptr;
}
