/*
 * Registers samples of the festival's window, one for each of several pages, and of the two
 * windows that sell the pass and its levels. They all go through Celebrate, which sends the same
 * commands and waits until the game knows their results, and only then open their window. The
 * templates turn a page or a window's name into a plain function, so that all fit into one table.
 */
#include "config/rows/activity.h"
#include "features/events/festival/window.h"
#include "game/data/activity_data_mgr.h"
#include "game/festival/holiday_act_data_mgr.h"
#include "game/net/qex_util.h"
#include "program/window_samples.h"
#include "proto/festival_pass.h"
#include "ui/window/open_window.h"

namespace {
using enum HolidayActType;

// A player who has done something already.
bool Celebrate(SamplePlayer& player, const char* festival) {
  const auto& data = HolidayActData();
  for (const char* line : {festival, "passexp 900", "charge 30", "additem 3835 6", "additem 3836 2",
                           "additem 3837 1", "additem 3838 1", "finishstage 1"})
    QexUtil::ExcuteGM(line);
  // The results arrive later than the commands return, so it waits for three things: a look, a
  // pass level of at least 6, and the open activity of the words. The look is tested first.
  return player.Until([&] {
    return data.FestActCfg && data.GetFestivalZlLevel() > 5 &&
           ActivityDataMgr::Instance().IsActivtyOpen(ResDef::ActivityType::ACTIVITY_TYPE_FESTIVAL_JIZI);
  });
}
bool Open(SamplePlayer& player, const char* window, const std::vector<int32_t>& numbers) {
  return Celebrate(player, "festival 1") && OpenWindow(window, numbers);
}
// The page's number is the only one handed to the window.
template <HolidayActType page>
bool OpenPage(SamplePlayer& player) {
  return Open(player, "HolidayActUI", {static_cast<int32_t>(page)});
}
// The blossoms come while the player still looks at the lanterns.
bool OpenBlossoms(SamplePlayer& player) {
  // A reference, so the wait below sees the look that replaces the present one; a copy would stay
  // with the first festival.
  const auto& look = HolidayActData().FestActCfg;
  const bool isOpen = Celebrate(player, "festival 1") && OpenWindow("HolidayActUI");
  QexUtil::ExcuteGM("festival 2");
  return isOpen && player.Until([&] { return look && look->BottomFrame == "blossom_fest"; });
}
// No page is handed over, since these windows have none to choose.
template <const char* window>
bool Sell(SamplePlayer& player) {
  return Open(player, window, {});
}
// Named arrays, because a string literal can't be a template argument.
constexpr char kPass[] = "HolidayFestivalZlBuyUI", kLevels[] = "HolidayFestivalZlBuyLvUI";
}  // namespace

// What follows the slash only tells the samples of one window apart; the function beside it
// decides what is opened.
static const WindowSample kSamples[] = {{"HolidayActUI", &OpenPage<HolidayAct_FESTIVAL_EXCHANGE>},
                                        {"HolidayActUI/blossoms", &OpenBlossoms},
                                        {"HolidayActUI/pass", &OpenPage<HolidayAct_FESTIVAL_ZL>},
                                        {"HolidayActUI/gifts", &OpenPage<HolidayAct_LEVEL_LIMIT_GIFT>},
                                        {"HolidayActUI/tasks", &OpenPage<HolidayAct_MISSION_ACT>},
                                        {"HolidayActUI/charges", &OpenPage<HolidayAct_CHARGE_RMB_GIFIT>},
                                        {"HolidayActUI/spending", &OpenPage<HolidayAct_CONSUME_GIFT>},
                                        {"HolidayActUI/days", &OpenPage<HolidayAct_SEVEN_DAY_CHARGE>},
                                        {"HolidayFestivalZlBuyUI", &Sell<kPass>},
                                        {"HolidayFestivalZlBuyLvUI", &Sell<kLevels>}};
