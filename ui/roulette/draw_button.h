// A button that draws, and what that costs: so many of an item, or nothing this time.
#pragma once

#include <string_view>

#include "ui/roulette/roulette_ui.h"
#include "ui/window/ui_event_item.h"

struct DrawButton : Bound<DrawButton, DrawButtonView, UIEventItem<DrawButton>> {
  void ShowPrice(std::string_view name, int32_t item, int32_t count);
  void ShowFree();
};
