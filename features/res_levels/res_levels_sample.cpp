/*
 * Prepares a player who has won level 3002 and shows the level window, then the sweep window
 * reached from it. Both samples share Levels, so the second one starts where the first ends.
 */
#include "features/after_battle/look_at_news.h"
#include "game/net/qex_util.h"
#include "game/player/current_player.h"
#include "game/player/player_level_data.h"
#include "program/window_samples.h"
#include "ui/window/window_classes.h"

namespace {
// He has won the first two levels of the first page.
bool Levels(SamplePlayer& player) {
  for (const char* line : {"level 20", "chapter 1", "won 3002"}) QexUtil::ExcuteGM(line);
  // The commands are answered later, so the win is awaited before the battle's news is looked at
  // and the window shown.
  const bool hasWon = player.Until([] { return CurPlayer()->LevelData->IsChapterPass(3002); });
  return hasWon && SeeWhatBattleBrought(player) && FindWindowClass("ResLevelUI")->Show(UISys::Mgr(), true, {0});
}

const WindowSample kSamples[] = {
    {"ResLevelUI", &Levels},
    {"ResSweepTipUI",
     [](SamplePlayer& player) {
       return Levels(player) && player.Tap("ResLevelUI/m_rectContainer/Case/m_btnOneKeySaoDang");
     }},
};
}  // namespace
