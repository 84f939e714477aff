/*
 * Declares three samples that bring a player to a state and wait for it with Until(): two for an
 * open window, the last for arrived data.
 */
#include "features/social/platform_windows/platform_windows.h"
#include "game/net/qex_util.h"
#include "game/welfare/activity_notices.h"
#include "program/window_samples.h"
#include "ui/window/open_window.h"

static const WindowSample kOtherGame("DaoKeAppUI", [](SamplePlayer& player) {
  ShowDaoKeApp("https://news.example/other_game");
  return player.Until([] { return Walker::IsOpen("DaoKeAppUI"); });
});
static const WindowSample kHelp("CustomerServiceUI", [](SamplePlayer& player) {
  QexUtil::ExcuteGM("charge 1");
  return OpenWindow("CustomerServiceUI") && player.Until([] { return Walker::IsOpen("CustomerServiceUI"); });
});
// Waits for the config instead of a window, because the prize button depends on it.
static const WindowSample kPrize("GameMainUI/prize", [](SamplePlayer& player) {
  QexUtil::ExcuteGM("prize");
  return player.Until([] { return static_cast<bool>(DaoKeMgr::Instance().GetDaoKeCfg()); });
});
