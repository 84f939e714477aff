// What a league offers its members: tasks, the shop, and the store with the falling price.
#include "features/battle/after/look_at_news.h"
#include "game/league/league_data_mgr.h"
#include "game/net/qex_util.h"
#include "program/window_samples.h"
#include "ui/window/open_window.h"

static bool Show(SamplePlayer& player, std::string_view window) {
  for (const char* line : {"level 20", "addmoney 3 2000", "addmoney 22 300", "league 1 4"})
    QexUtil::ExcuteGM(line);
  return player.Until([] { return LeagueData().HaveOwnLeagueData(); }) && SeeWhatBattleBrought(player) &&
         OpenWindow(window);
}

// Many players have tried the store before him, and only some of a league may lower the price each day.
static bool ShowStore(SamplePlayer& player) {
  if (!Show(player, "LeagueDiscountStoreUI")) return false;
  if (LeagueData().IsPassPrice()) return true;
  QexUtil::ExcuteGM("uncut");
  return player.Until([] { return LeagueData().IsCanPassPrice(); });
}

static const WindowSample kSamples[] = {
    {"LeagueMissionUI", [](SamplePlayer& player) { return Show(player, "LeagueMissionUI"); }},
    {"LeagueDiscountStoreUI", &ShowStore},
    {"LeagueDiscountStoreUI/cut",
     [](SamplePlayer& player) {
       if (!ShowStore(player)) return false;
       QexUtil::ExcuteGM("cut");  // another member lowers the price
       return player.Tap("LeagueDiscountStoreUI/Bg/m_btnDiscount") &&
              player.Until([] { return LeagueData().IsPassPrice(); });
     }},
    {"LeagueShop", [](SamplePlayer& player) { return Show(player, "LeagueShop"); }},
};
