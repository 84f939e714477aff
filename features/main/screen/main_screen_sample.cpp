// The main screen. A player who hasn't played yet has come to the second group of chapters here.
#include "game/net/qex_util.h"
#include "game/player/actor_helper.h"
#include "game/player/current_player.h"
#include "program/window_samples.h"
#include "ui/window/open_window.h"

namespace {
bool ShowScreen(SamplePlayer& player) {
  if (!OpenWindow("GameMainUI")) return false;
  const auto stagesOf = [](int32_t chapter) {
    return ActorHelper::GetMaxPassStage(chapter, ResDef::LevelDifficultType(1));
  };
  if (CurPlayer()->Level() == 1 || stagesOf(1) > 0) return true;
  QexUtil::ExcuteGM("chapter 6 2");
  return player.Until([=] { return stagesOf(6) == 2; });
}

const WindowSample kSamples[] = {
    {"GameMainUI", &ShowScreen},
    {"GameMainUI/festival",
     [](SamplePlayer& player) {
       QexUtil::ExcuteGM("celebrate 1");
       return ShowScreen(player);
     }},
};
}  // namespace
