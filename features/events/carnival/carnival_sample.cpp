/*
 * Registers a sample that opens SevenDayHappyUI and, if that works, taps 特惠礼包.
 */
#include "program/window_samples.h"

static const WindowSample kGifts("SevenDayHappyUI/gifts", [](SamplePlayer& player) {
  return player.Open("SevenDayHappyUI") && player.TapText("SevenDayHappyUI", "特惠礼包");
});
