#include "client/walk/walker.h"
#include "game/net/qex_util.h"
#include "game/welfare/welfare_data_mgr.h"
#include "program/window_samples.h"
#include "ui/window/open_window.h"

template <int32_t Page>
static bool OpenPage(SamplePlayer&) {
  return static_cast<bool>(OpenWindow("WelfareMainUI", {Page, 0}));
}

static const WindowSample kSamples[] = {
    {"WelfareMainUI", &OpenPage<1>},
    {"WelfareMainUI/privilege",
     [](SamplePlayer& player) {
       return OpenPage<1>(player) &&
              player.Tap("WelfareMainUI/Case/m_tfPageNode/SevenDayLoginPage/Head/m_btnBuy") &&
              player.Until([] { return WelfareData().CycleLoginIsPay; });
     }},
    {"WelfareMainUI/every_day", &OpenPage<2>},
    {"WelfareUI",
     [](SamplePlayer& player) {
       QexUtil::ExcuteGM("festival 1 5");  // the window opens by itself
       return player.Until([] { return Walker::IsOpen("WelfareUI"); });
     }},
};
