// All classes of windows by name. Each room with windows names its own when the game starts:
//
//   void InGame_mail() { RegisterWindows<MailUI, MailContentUI, MailLinkUI>(); }
//
// A test opens and closes every class.
#pragma once

#include <vector>

#include "ui/window/ui_manager.h"

struct WindowClass {
  std::string_view Name;
  // `isFull`: in place of the main screen. The window hears the numbers in OnAsked. None when it can't be made.
  Handle<UIWindow> (*Show)(UIManager& manager, const std::vector<int32_t>& numbers, bool isFull, bool popsIn);
};

std::vector<WindowClass>& WindowClasses();
// Null when nobody has registered it.
const WindowClass* FindWindowClass(std::string_view name);

template <class T>
Handle<UIWindow> ShowWindowClass(UIManager& manager, const std::vector<int32_t>& numbers, bool isFull,
                                 bool popsIn) {
  manager.ShowWindowAsync<T>([&](Handle<T> window) { window->OnAsked(numbers); }, false, popsIn, isFull);
  return manager.GetWindow<T>();
}

template <class... T>
void RegisterWindows() {
  (WindowClasses().push_back({TypeName<T>(), &ShowWindowClass<T>}), ...);
}
