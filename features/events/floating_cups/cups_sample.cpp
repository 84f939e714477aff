#include "game/net/qex_util.h"
#include "program/window_samples.h"
#include "ui/window/open_window.h"

static const WindowSample kCups("QuShuiLiuShangUI", [](SamplePlayer& player) -> bool {
  for (const char* line : {"race 0", "openact 171 7", "additem 3823 3"}) QexUtil::ExcuteGM(line);
  player.Wait(0.5f);
  return static_cast<bool>(OpenFullWindow("QuShuiLiuShangUI"));
});
