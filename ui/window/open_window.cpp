#include "ui/window/open_window.h"

#include "core/log/vq_logger.h"
#include "ui/window/ui_sys.h"
#include "ui/window/window_classes.h"

Handle<UIWindow> OpenWindow(std::string_view name, const std::vector<int32_t>& numbers, bool isFull, bool popsIn) {
  const WindowClass* found = FindWindowClass(name);
  if (!found) VqLogger::Warning("there is no window {0}", name);
  return found ? found->Show(UISys::Mgr(), numbers, isFull, popsIn && !isFull) : nullptr;
}
