/*
 * Brings the mission window into a state worth showing, once for each of its tabs.
 */
#include "game/event/IMissionUI.h"
#include "game/event/game_event.h"
#include "game/missions/mission_data_mgr.h"
#include "game/net/qex_util.h"
#include "program/window_samples.h"

static bool OpenMissions(SamplePlayer& player, MissionTabType tab) {
  QexUtil::ExcuteGM("deed 2 5");
  GameEvent::Get<IMissionUI>().ShowMissionUI(tab);
  // Waits for achievements to claim whichever tab is open. If they don't come, the result is false
  // and the daily sample taps nothing.
  return player.Until([] { return MissionData().IsQuickGetAchieveAward(); });
}

static const WindowSample kDay("MissionUI", [](SamplePlayer& player) {
  return OpenMissions(player, MissionTabType::DailyMission) &&
         player.Tap("MissionUI/Panel/m_tfPages/MissionDailyPage/m_btnGetAll") && player.TapBeside("GetRewardUI");
});
static const WindowSample kAchievements("MissionUI/achievements", [](SamplePlayer& player) {
  return OpenMissions(player, MissionTabType::Achievement);
});
