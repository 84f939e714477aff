/*
 * Opens the transformation windows in set states, one entry of kSamples for each state. An entry
 * shows its window directly or through the IBianShenUI event, and taps a tab where it wants
 * another page.
 */
#include "features/role/transformations/transformation_windows.h"
#include "game/event/IBianShenUI.h"
#include "game/event/game_event.h"
#include "program/window_samples.h"

namespace {
constexpr uint32_t kBear = 1, kPhoenix = 3;

// The window must be open already, as its node is used at once. Tab 0 is child 1, tab 1 is child
// 2.
bool TapTab(SamplePlayer& player, std::string_view window, size_t tab) {
  Node* tabs = UISys::Mgr().GetUIWindowByType(window)->m_go->FindBelow("m_tfTabNode");
  return player.Tap(*tabs->Children()[tab + 1]);  // the first child is the template
}
bool ShowOne(SamplePlayer& player, size_t tab) {
  GameEvent::Get<IBianShenUI>().ShowFosterMainUI(kBear);
  return TapTab(player, "BianShenFosterMainUI", tab);
}
const WindowSample kSamples[] = {
    {"BianShenUI/awards",
     [](SamplePlayer& player) {
       UISys::Mgr().ShowFullWindowAsync<BianShenUI>();
       return TapTab(player, "BianShenUI", 1);
     }},
    {"BianShenFosterMainUI/levels", [](SamplePlayer& player) { return ShowOne(player, UP_LV); }},
    {"BianShenFosterMainUI/stars", [](SamplePlayer& player) { return ShowOne(player, UP_STAR); }},
    {"BianShenFosterMainUI/refining", [](SamplePlayer& player) { return ShowOne(player, SMELT); }},
    {"BianShenItemTipsUI",
     [](SamplePlayer& player) {
       return player.Show<BianShenItemTipsUI>([](auto& window) { window.InitUI(kPhoenix, false); });
     }},
};
}  // namespace
