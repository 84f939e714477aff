/*
 * Gives each tip window a sample with typical texts. Two samples fill their window directly; the
 * one for TipUI goes through ShowTip and its queue.
 */
#include "game/text/tips.h"
#include "program/window_samples.h"
#include "ui/tip/tip_windows.h"

static const WindowSample kSamples[] = {
    {"LogUI",
     [](SamplePlayer& player) {
       return player.Show<LogUI>([](auto& window) {
         window.Init(
             "ERROR|12.5|table CommonEffectConfig has no row 4711\n  ui/effect/effects.cpp:88\n  "
             "features/role/bag/bag.cpp:17");
       });
     }},
    {"SmallTipUI",
     [](SamplePlayer& player) {
       return player.Show<SmallTipUI>([](auto& window) {
         window.Init("体力", "每5分钟恢复1点体力。\nStamina comes back by itself, one point every five minutes.");
       });
     }},
    {"TipUI",
     [](SamplePlayer&) {
       ShowTip("体力不足");  // this tip has gone when the picture is taken
       // Waits in the queue until the first tip has had its time and the pause is over.
       ShowTip("金币不足，完成关卡可以获得更多金币。You need 300 more gold.");
       return true;
     }},
};
