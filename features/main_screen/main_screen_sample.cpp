// A player who has come to the second group of chapters.
#include "game/net/qex_util.h"
#include "game/player/actor_helper.h"
#include "program/window_samples.h"
#include "ui/window/open_window.h"

namespace {
bool ShowScreen(SamplePlayer& player) {
  if (!OpenWindow("GameMainUI")) return false;
  QexUtil::ExcuteGM("chapter 6 2");
  return player.Until([] { return ActorHelper::GetMaxPassStage(6, ResDef::LevelDifficultType(1)) == 2; });
}

const WindowSample kSamples[] = {
    {"GameMainUI", &ShowScreen},
    {"GameMainUI/festival",
     [](SamplePlayer& player) {
       QexUtil::ExcuteGM("openact 166");
       return ShowScreen(player);
     }},
};
}  // namespace
