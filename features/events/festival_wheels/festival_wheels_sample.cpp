#include "game/net/qex_util.h"
#include "program/window_samples.h"
#include "ui/window/open_window.h"

static bool Open(SamplePlayer& player, const char* window, int32_t page) {
  for (const char* line : {"additem 3840 7", "additem 3841 30"}) QexUtil::ExcuteGM(line);
  return player.HearActivities({152, 188}) && OpenFullWindow(window, {page});
}
static const WindowSample kSamples[] = {
    {"NewYearTurnTableUI", [](SamplePlayer& player) { return Open(player, "NewYearTurnTableUI", 0); }},
    {"NewYearTurnTableUI/shop", [](SamplePlayer& player) { return Open(player, "NewYearTurnTableUI", 1); }},
    {"FashionTurntableUI", [](SamplePlayer& player) { return Open(player, "FashionTurntableUI", 0); }},
    {"ActRewardDisPlayUI",
     [](SamplePlayer& player) {
       return Open(player, "NewYearTurnTableUI", 0) &&
              player.Tap(
                  "NewYearTurnTableUI/m_rectContent/m_tfActivityNodeContent/NewYearTurnTablePage/m_btnOdds");
     }},
};
