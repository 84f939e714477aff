/*
 * Lists sample openings of the league ranking windows, each run by Show, which first makes sure
 * that the player has a league.
 */
#include "game/league/league_data_mgr.h"
#include "game/net/qex_util.h"
#include "program/window_samples.h"
#include "ui/window/open_window.h"

static bool Show(SamplePlayer& player, std::string_view window, int32_t page) {
  if (!LeagueData().HaveOwnLeagueData()) QexUtil::ExcuteGM("league 3 3");
  // The chain stops at the first failure: the window isn't opened until the league data has
  // arrived.
  return player.Until([] { return LeagueData().HaveOwnLeagueData(); }) && OpenFullWindow(window, {page}) &&
         player.Wait(1);
}

static const WindowSample kSamples[] = {
    {"LeagueRankUI", [](SamplePlayer& player) { return Show(player, "LeagueRankUI", 0); }},
    {"LeagueBossRankUI", [](SamplePlayer& player) { return Show(player, "LeagueBossRankUI", 0); }},
    {"LeagueBossRankUI/members", [](SamplePlayer& player) { return Show(player, "LeagueBossRankUI", 1); }},
    {"LeagueSalaryRankUI", [](SamplePlayer& player) { return Show(player, "LeagueSalaryRankUI", 0); }},
};
