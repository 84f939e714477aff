// A button that draws, and what that costs: so many of an item or a currency, or nothing this time: then it is
// green.
#pragma once

#include <string>
#include <string_view>

#include "ui/roulette/roulette_ui.h"
#include "ui/window/ui_event_item.h"

namespace ResDef {
enum class CurrencyType : int32_t;
}

struct DrawButton : Bound<DrawButton, DrawButtonView, UIEventItem<DrawButton>> {
  // Each shows the whole button; the price returns whether the player can pay it.
  bool ShowPrice(std::string_view name, int32_t item, int32_t count);
  bool ShowPrice(std::string_view name, ResDef::CurrencyType currency, uint32_t price);
  void ShowFree();

 private:
  bool ShowPrice(std::string_view name, const std::string& icon, int64_t count, int64_t owned);

  std::string m_usual;  // its picture while it costs something
};
