// The boss after one of the player's fights, the tasks, and the line-up.
#include "game/event/ILeagueUI.h"
#include "game/event/game_event.h"
#include "game/league/league_data_mgr.h"
#include "game/net/qex_util.h"
#include "program/window_samples.h"
#include "ui/window/open_window.h"

// The league is made only if the player has none, so a later sample can use the one that is there.
// The score command waits until the league's data has arrived.
static bool Show(SamplePlayer& player, std::string_view window, bool isFull) {
  if (!LeagueData().HaveOwnLeagueData()) {
    QexUtil::ExcuteGM("league 3 3");
    if (!player.Until([] { return LeagueData().HaveOwnLeagueData(); })) return false;
    QexUtil::ExcuteGM("bossscore 1200");
  }
  // The red mark of the tasks serves as the sign that the data is ready; the window opens only
  // after it.
  return player.Until([] { return LeagueData().CheckBossTaskRed(); }) && OpenWindow(window, {}, isFull) &&
         player.Wait(1);
}

static const WindowSample kSamples[] = {
    {"LeagueBossUI", [](SamplePlayer& player) { return Show(player, "LeagueBossUI", true); }},
    {"LeagueBossMissionUI", [](SamplePlayer& player) { return Show(player, "LeagueBossMissionUI", false); }},
    {"LeagueBossEmbattleUI",
     [](SamplePlayer& player) {
       // The boss window comes first, and the line-up is asked for on top of it. The check follows
       // without a wait, so the event must open the window within the call.
       if (!Show(player, "LeagueBossUI", true)) return false;
       GameEvent::Get<ILeagueUI>().ShowLeagueBossEmbattleUI(LeagueData().FightPlanData);
       return Walker::IsOpen("LeagueBossEmbattleUI");
     }},
};
