#include "program/window_samples.h"
#include "ui/item_source/get_item_tips_ui.h"

// This item isn't sold by the quick shop, which would open in place of the window.
static const WindowSample kSource("GetItemTipsUI", [](SamplePlayer& player) {
  return player.Show<GetItemTipsUI>([](auto& window) { window.Initdata(3615, 12, {}); });
});
static const WindowSample kBeast("GetItemTipsUI/beast", [](SamplePlayer& player) {
  return player.Show<GetItemTipsUI>([](auto& window) { window.InitShengWuData(501, 12, {}); });
});
