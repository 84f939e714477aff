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
  Handle<UIWindow> (*Show)(UIManager& manager, bool isFull, const std::vector<int32_t>& numbers);
};

std::vector<WindowClass>& WindowClasses();
// Null when nobody has registered it.
const WindowClass* FindWindowClass(std::string_view name);

template <class T>
Handle<UIWindow> ShowWindowClass(UIManager& manager, bool isFull, const std::vector<int32_t>& numbers) {
  manager.ShowWindowAsync<T>([&](Handle<T> window) { window->OnAsked(numbers); }, false, !isFull, isFull);
  return manager.GetWindow<T>();
}

template <class... T>
void RegisterWindows() {
  (WindowClasses().push_back({TypeName<T>(), &ShowWindowClass<T>}), ...);
}
