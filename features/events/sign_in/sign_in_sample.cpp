#include "game/event/IWelfareUI.h"
#include "game/event/game_event.h"
#include "program/window_samples.h"
#include "ui/window/open_window.h"

template <int32_t Page>
static bool OpenPage(SamplePlayer&) {
  return static_cast<bool>(OpenWindow("WelfareMainUI", {Page, 0}));
}

static const WindowSample kSamples[] = {
    {"WelfareMainUI", &OpenPage<1>},
    {"WelfareMainUI/every_day", &OpenPage<2>},
    {"WelfareUI",
     [](SamplePlayer&) {
       GameEvent::Get<IWelfareUI>().ShowWelfareUI(static_cast<WelfareType>(3));
       return true;
     }},
};
