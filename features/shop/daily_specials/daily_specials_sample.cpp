#include "config/rows/activity.h"
#include "features/shop/daily_specials/pages.h"
#include "game/event/IWelfareUI.h"
#include "game/event/game_event.h"
#include "game/net/qex_util.h"
#include "game/welfare/welfare_data_mgr.h"
#include "program/window_samples.h"

static bool Show(SamplePlayer& player, DailySpecialsActType page) {
  QexUtil::ExcuteGM("charge 31");
  if (!player.Until([] { return WelfareData().CurCumuMoneyNum > 0; })) return false;
  GameEvent::Get<IWelfareUI>().ShowDailySpecialsMainUI(page, 0);
  return true;
}

static const WindowSample kSamples[] = {
    {"DailySpecialsMainUI", [](SamplePlayer& player) { return Show(player, DailySpecialsActType::DailyTeHui); }},
    {"DailySpecialsMainUI/day", [](SamplePlayer& player) { return Show(player, DailySpecialsActType::DayGift); }},
    {"DailySpecialsMainUI/new", [](SamplePlayer& player) { return Show(player, DailySpecialsActType::NewGift); }},
    {"DailySpecialsMainUI/charged",
     [](SamplePlayer& player) { return Show(player, DailySpecialsActType::TotalRecharge); }},
    {"DailySpecialsMainUI/spent",
     [](SamplePlayer& player) { return Show(player, DailySpecialsActType::ConsumeGift); }},
    {"DailySpecialsMainUI/days",
     [](SamplePlayer& player) { return Show(player, DailySpecialsActType::LianXuGift); }},
};
