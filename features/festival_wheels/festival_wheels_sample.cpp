/*
 * Registers window samples by name, each a function that brings a window up and reports whether
 * that worked. All of them go through Open, which sends commands, waits, and shows the window at a
 * page; the reward display is then reached by a tap inside the opened wheel.
 */
#include "game/net/qex_util.h"
#include "program/window_samples.h"
#include "ui/window/window_classes.h"

static bool Open(SamplePlayer& player, const char* window, const char* line, int32_t page) {
  for (const char* word : {line, "additem 3840 7", "additem 3841 30"}) QexUtil::ExcuteGM(word);
  // The condition never holds, so this simply waits out the 0.5 after the commands before the
  // window is shown.
  player.Until([] { return false; }, 0.5f);
  return static_cast<bool>(FindWindowClass(window)->Show(UISys::Mgr(), true, {page}));
}
static const WindowSample kSamples[] = {
    {"NewYearTurnTableUI",
     [](SamplePlayer& player) { return Open(player, "NewYearTurnTableUI", "celebrate 1", 0); }},
    {"NewYearTurnTableUI/shop",
     [](SamplePlayer& player) { return Open(player, "NewYearTurnTableUI", "celebrate 1", 1); }},
    {"FashionTurntableUI",
     [](SamplePlayer& player) {
       QexUtil::ExcuteGM("closeact 86");
       return Open(player, "FashionTurntableUI", "openact 188 7", 0);
     }},
    {"ActRewardDisPlayUI",
     [](SamplePlayer& player) {
       return Open(player, "NewYearTurnTableUI", "celebrate 1", 0) &&
              player.Tap(
                  "NewYearTurnTableUI/m_rectContent/m_tfActivityNodeContent/NewYearTurnTablePage/m_btnOdds");
     }},
};
