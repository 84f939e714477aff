#include "features/plants/nature_call/nature_call_windows.h"
#include "game/event/IDrawCardUI.h"
#include "game/event/game_event.h"
#include "game/net/qex_util.h"
#include "game/summons/nature_call.h"
#include "program/window_samples.h"
#include "proto/nature_call.h"

enum class DrawCardUIPageType : int32_t {};

namespace {
bool OpenPage() {
  GameEvent::Get<IDrawCardUI>().ShowDrawCardMainUI(static_cast<DrawCardUIPageType>(1), 0);
  return true;
}
bool Hatch(SamplePlayer& player) {
  QexUtil::ExcuteGM("additem 3803 99");
  NatureCallNetMgr::Instance().NatureCallReq(1, false);
  return player.Until([] { return NatureCallData().DrawTimes > 0; });
}
// The run goes on until three orange plants are offered, which never happens.
bool HatchAgain(SamplePlayer& player) {
  QexUtil::ExcuteGM("additem 3803 99");
  return player.Show<NatureCallAutoRewardUI>([](auto& window) {
    window.SetAutoInfo(6, {5, 3});
  }) && player.Until([] { return NatureCallData().DailyTotalDrawTimes > 7; });
}

const WindowSample kSamples[] = {
    {"DrawCardMainUI/hatching", [](SamplePlayer&) { return OpenPage(); }},
    {"DrawCardMainUI/hatched", [](SamplePlayer& player) { return Hatch(player) && OpenPage(); }},
    {"NatureCallAutoRewardUI", &HatchAgain},
    {"NatureCallAutoTargetTipUI",
     [](SamplePlayer& player) {
       const auto& plants = NatureCallData().GetNatureCallDataEntryList();
       return player.Show<NatureCallAutoTargetTipUI>([&](auto& window) {
         window.Init({plants[0], plants[1]}, {}, {});
       });
     }},
};
}  // namespace
