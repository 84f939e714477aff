/*
 * Gives the player tickets and currency by GM commands, then opens the wheel's window on either of
 * its two tabs.
 */
#include "game/net/qex_util.h"
#include "program/window_samples.h"
#include "ui/window/open_window.h"

static bool Open(SamplePlayer& player, int32_t tab) {
  if (!player.TakeTurn(5, 126)) return false;
  QexUtil::ExcuteGM("additem 3821 7");
  QexUtil::ExcuteGM("addmoney 15 30");
  Handle<UIWindow> window = OpenWindow("SquareTurnTableUI");
  // The tabs start at the second child: the wheel is child 1, the shop child 2.
  return window &&
         player.Tap(*window->m_go->FindBelow("m_rectTabContent")->Children()[static_cast<size_t>(tab) + 1]);
}
static const WindowSample kSamples[] = {
    {"SquareTurnTableUI", [](SamplePlayer& player) { return Open(player, 0); }},
    {"SquareTurnTableUI/shop", [](SamplePlayer& player) { return Open(player, 1); }},
};
