// Both trees with some research, and one of their skills.
#include "game/league/league_data_mgr.h"
#include "game/league/league_net_mgr.h"
#include "game/net/qex_util.h"
#include "program/window_samples.h"
#include "ui/window/open_window.h"

static bool ShowTree(SamplePlayer& player, int32_t page) {
  if (!LeagueData().HaveOwnLeagueData()) {
    for (const char* line : {"addmoney 22 2000", "league 1 4"}) QexUtil::ExcuteGM(line);
    if (!player.Until([] { return LeagueData().HaveOwnLeagueData(); })) return false;
    for (const uint32_t skill : {1, 1, 1, 2, 2, 3, 101, 102, 103, 4})
      LeagueNetMgr::Instance().LeagueSkillLvUpReq(skill);
  }
  return player.Until([] { return LeagueData().GetSkillLevel(1, 4) > 0; }) &&
         OpenWindow("LeagueTechTreeUI", {page});
}

static const WindowSample kSamples[] = {
    {"LeagueTechTreeUI", [](SamplePlayer& player) { return ShowTree(player, 0); }},
    {"LeagueTechTreeUI/league", [](SamplePlayer& player) { return ShowTree(player, 1); }},
    {"LeagueSkillLvUpTipsUI",
     [](SamplePlayer& player) {
       return ShowTree(player, 0) && player.Tap(
                                         "LeagueTechTreeUI/m_rectContainer/Case/m_tfPageContent/"
                                         "LeaguePrivateSkillPage/m_scrollTree/m_tfContent/"
                                         "m_itemRow[3]/m_itemLevelTalentItem2/m_btnIconBg");
     }},
};
