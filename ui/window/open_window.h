// Windows of other rooms are opened by the names of their classes. `numbers` are what the window hears in OnAsked,
// such as its page. None, and a warning in the log, when no window has that name.
#pragma once

#include <vector>

#include "ui/window/ui_window.h"

// `isFull`: in place of the main screen. Such a window is there at once; others are when they don't pop in.
Handle<UIWindow> OpenWindow(std::string_view name, const std::vector<int32_t>& numbers = {}, bool isFull = false,
                            bool popsIn = true);
inline Handle<UIWindow> OpenFullWindow(std::string_view name, const std::vector<int32_t>& numbers = {}) {
  return OpenWindow(name, numbers, true);
}

// For a window that is told more than numbers: `Part` is the interface that it implements for its opener.
template <class Part>
Part* OpenWindowWith(std::string_view name) {
  return dynamic_cast<Part*>(OpenWindow(name).Get());
}
// The same without popping in.
template <class Part>
Part* OpenWindowAtOnceWith(std::string_view name) {
  return dynamic_cast<Part*>(OpenWindow(name, {}, false, false).Get());
}
