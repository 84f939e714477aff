/*
 * Registers a sample that shows the window of the charge rewards. It makes room for the activity,
 * charges 40, and opens the window only after the game's own data says that the activity is open.
 */
#include "config/rows/activity.h"
#include "game/data/activity_data_mgr.h"
#include "game/net/qex_util.h"
#include "program/window_samples.h"
#include "ui/window/open_window.h"

static const WindowSample kSample("LuckyLeiChongUI", [](SamplePlayer& player) {
  constexpr auto kActivity = ResDef::ActivityType::ACTIVITY_TYPE_INDEPENDENT_LEICHONG;
  QexUtil::ExcuteGM("closeact 179");  // the server can't tell the game of more activities
  QexUtil::ExcuteGM("openact 187 7");
  QexUtil::ExcuteGM("charge 40");
  return player.Until([] { return ActivityDataMgr::Instance().IsActivtyOpen(kActivity); }) &&
         OpenWindow("LuckyLeiChongUI");
});
