#include "game/net/qex_util.h"
#include "program/window_samples.h"
#include "ui/window/open_window.h"

static bool Open(SamplePlayer& player, const char* window, std::vector<int32_t> numbers = {}) {
  if (!player.TakeTurn(1, 89)) return false;
  QexUtil::ExcuteGM("addmoney 11 250");
  return static_cast<bool>(OpenWindow(window, numbers));
}
static const WindowSample kSamples[] = {
    {"YongPanCenterUI", [](SamplePlayer& player) { return Open(player, "YongPanCenterUI"); }},
    {"YongPanCenterUI/gifts", [](SamplePlayer& player) { return Open(player, "YongPanCenterUI", {1}); }},
    {"YongPanDiySelectUI", [](SamplePlayer& player) { return Open(player, "YongPanDiySelectUI"); }},
};
