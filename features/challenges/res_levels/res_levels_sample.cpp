#include "config/rows/player_level.h"
#include "features/challenges/res_levels/sweep_offer.h"
#include "game/net/qex_util.h"
#include "game/player/current_player.h"
#include "game/player/player_level_data.h"
#include "program/window_samples.h"
#include "ui/window/open_window.h"

static const WindowSample kSamples[] = {
    // The player has won the first two levels of the first page.
    {"ResLevelUI",
     [](SamplePlayer& player) {
       QexUtil::ExcuteGM("won 3002");
       const bool hasWon = player.Until([] { return CurPlayer()->LevelData->IsChapterPass(3002); });
       return hasWon && OpenFullWindow("ResLevelUI", {0});
     }},
    {"ResSweepTipUI",
     [](SamplePlayer& player) {
       return player.Show<ResSweepTipUI>([](ResSweepTipUI& window) {
         window.SetData({.Free = 4, .Buys = 2, .Currency = ResDef::CurrencyType::CURRENCY_DIAMOND, .Cost = 40});
       });
     }},
};
