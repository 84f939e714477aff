/*
 * Two samples open the same window, one through Init with two texts and one through Init with a
 * single text.
 */
#include "program/window_samples.h"
#include "ui/social/main_give_like_tips_ui.h"

static const WindowSample kSamples[] = {
    {"MainGiveLikeTipsUI",
     [](SamplePlayer& player) {
       return player.Show<MainGiveLikeTipsUI>([](auto& window) { window.Init("12", "向日葵 Ada"); });
     }},
    {"MainGiveLikeTipsUI/one",
     [](SamplePlayer& player) {
       return player.Show<MainGiveLikeTipsUI>([](auto& window) { window.Init("向日葵 Ada"); });
     }},
};
