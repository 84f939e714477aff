#include "game/net/qex_util.h"
#include "program/window_samples.h"
#include "ui/window/open_window.h"

static const WindowSample kExchanges("ExchangeUI", [](SamplePlayer& player) -> bool {
  for (const char* line : {"addmoney 2 17450", "additem 3912 7"}) QexUtil::ExcuteGM(line);
  return player.TakeTurn(4, 201) && OpenWindow("ExchangeUI");
});
