// The town, the list in front of it, and one league.
#include "features/battle/after/look_at_news.h"
#include "game/func_open/func_open_mgr.h"
#include "game/league/league_data_mgr.h"
#include "game/league/league_net_mgr.h"
#include "game/net/qex_util.h"
#include "program/window_samples.h"

static bool ShowTown(SamplePlayer& player, const char* line) {
  constexpr auto kLeague = ResDef::FuncType::FUNC_TYPE_LEAGUE;
  QexUtil::ExcuteGM("level 20");
  if (line) QexUtil::ExcuteGM(line);
  const bool hasLeague = line != nullptr;
  return player.Until([=] {
    return LeagueData().HaveOwnLeagueData() == hasLeague && FuncOpenMgr::Instance().CheckFuncOpen(kLeague);
  }) && SeeWhatBattleBrought(player) &&
         player.TapMain(kLeague);
}

static const WindowSample kSamples[] = {
    {"GameMainUI/league", [](SamplePlayer& player) { return ShowTown(player, "league 1 3"); }},
    {"GameMainUI/leagues", [](SamplePlayer& player) { return ShowTown(player, nullptr); }},
    {"CreateLeagueUI",
     [](SamplePlayer& player) { return ShowTown(player, nullptr) && player.TapText("GameMainUI", "创建联盟"); }},
    {"LeagueDetailMessageUI",
     [](SamplePlayer& player) {
       LeagueNetMgr::Instance().GetLeagueDataReq(102);
       return player.Until([] { return Walker::IsOpen("LeagueDetailMessageUI"); });
     }},
};
