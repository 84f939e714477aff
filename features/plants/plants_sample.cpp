// The pages of the plant tab, over the main screen.
#include "program/window_samples.h"
#include "ui/main_button/main_buttons.h"

namespace {
bool ShowPlantPage(SamplePlayer& player, int32_t part) {
  if (!player.Open("GameMainUI")) return false;
  UIWindow* screen = UISys::Mgr().GetUIWindowByType("GameMainUI");
  Handle<MainPage> page = screen ? MakeMainPage(GameMainButton::BtnPlant, *screen, screen->m_go) : nullptr;
  if (page) page->ShowPart(part);
  return static_cast<bool>(page);
}
const WindowSample kSamples[] = {
    {"GameMainUI/plants", [](SamplePlayer& player) { return ShowPlantPage(player, 0); }},
    {"GameMainUI/hybrids", [](SamplePlayer& player) { return ShowPlantPage(player, 1); }},
};
}  // namespace
