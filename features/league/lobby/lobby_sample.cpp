// The lobby with each of its pages, and the windows that open from it.
#include "game/league/league_data_mgr.h"
#include "game/net/qex_util.h"
#include "program/window_samples.h"
#include "proto/league_boss.h"
#include "proto/league_member.h"
#include "ui/window/open_window.h"

static bool ShowLobby(SamplePlayer& player, int32_t page) {
  if (!LeagueData().HaveOwnLeagueData()) QexUtil::ExcuteGM("league 1 3");
  return player.Until([] { return LeagueData().HaveOwnLeagueData(); }) && OpenWindow("LeagueLobbyUI", {page});
}
template <int32_t kPage>
static bool ShowPage(SamplePlayer& player) {
  return ShowLobby(player, kPage);
}

static const WindowSample kSamples[] = {
    {"LeagueLobbyUI", &ShowPage<1>},
    {"LeagueLobbyUI/donations", &ShowPage<2>},
    {"LeagueLobbyUI/wages", &ShowPage<8>},
    {"LeagueLobbyUI/menu",
     [](SamplePlayer& player) {
       return ShowLobby(player, 1) && player.TapText("LeagueLobbyUI/m_rectContainer/Case", "管理");
     }},
    {"LeagueApprovalUI",
     [](SamplePlayer& player) { return ShowLobby(player, 1) && player.TapText("LeagueLobbyUI", "申请"); }},
    {"LeagueApprovalUI/rules",
     [](SamplePlayer& player) {
       return ShowLobby(player, 1) && player.TapText("LeagueLobbyUI", "申请") &&
              player.TapText("LeagueApprovalUI", "设置");
     }},
    {"LeagueFlagSettingsUI",
     [](SamplePlayer& player) {
       return ShowLobby(player, 1) && player.Tap("LeagueLobbyUI/m_rectContainer/Head/m_btnManager") &&
              player.TapText("LeagueLobbyUI", "旗帜");
     }},
    {"LeagueLevelDescriptionUI",
     [](SamplePlayer& player) { return ShowLobby(player, 1) && player.TapText("LeagueLobbyUI", "等级说明"); }},
    {"LeagueLevelDescriptionUI/rights",
     [](SamplePlayer& player) {
       return ShowLobby(player, 1) && player.TapText("LeagueLobbyUI", "等级说明") &&
              player.TapText("LeagueLevelDescriptionUI", "权限");
     }},
    {"LeagueLogUI",
     [](SamplePlayer& player) { return ShowLobby(player, 1) && player.TapText("LeagueLobbyUI", "日志"); }},
    {"LeagueSalarayGetUI",
     [](SamplePlayer& player) { return ShowLobby(player, 8) && player.TapText("LeagueLobbyUI", "周俸禄"); }},
    {"LeagueSalarayGetUI/claimed",
     [](SamplePlayer& player) {
       if (!ShowLobby(player, 8)) return false;
       QexUtil::ExcuteGM("contribute 100");
       return player.Until([] { return LeagueData().LeagueSalaryData()->Contribution >= 100; }) &&
              player.TapText("LeagueLobbyUI", "周俸禄") &&
              player.Tap("LeagueSalarayGetUI/Back/m_goNotGetState/m_btnGet") &&
              player.Until([] { return LeagueData().GetLeagueRoleData()->WeekSalaryLastRecvTime != 0; });
     }},
    {"LeagueSalaryLogUI",
     [](SamplePlayer& player) { return ShowLobby(player, 8) && OpenWindow("LeagueSalaryLogUI"); }},
};
