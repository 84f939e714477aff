#include "game/net/qex_util.h"
#include "game/share/game_club_data_mgr.h"
#include "program/window_samples.h"
#include "ui/window/open_window.h"

// The player has joined the club and written something.
static const WindowSample kClub("WXGameClubUI", [](SamplePlayer& player) {
  for (const char* line : {"openfunc 804 806 807", "club 1 1", "club 3 1", "club 4 2"}) QexUtil::ExcuteGM(line);
  return player.Until([] { return static_cast<bool>(GameClubDataMgr::Instance().GetGameClubTaskDataById(4)); }) &&
         OpenWindow("WXGameClubUI");
});
static const WindowSample kTasks("WXGameClubUI/tasks", [](SamplePlayer& player) {
  return player.Open("WXGameClubUI") && player.TapText("WXGameClubUI", "俱乐部任务");
});
