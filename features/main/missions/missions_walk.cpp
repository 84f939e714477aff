/*
 * Plays through the daily missions, the achievements and the beginner's tasks by tapping as a
 * player would. The steps are joined so that the first failure ends the walk with false. Their
 * order counts: TakesTheDay opens the mission window and leaves it open, TakesAnAchievement goes
 * on in it and closes it, and LearnsTheGame then starts from the main screen.
 */
#include "client/walk/walker.h"
#include "features/battle/after/look_at_news.h"
#include "game/missions/beginner_guide_data_mgr.h"
#include "game/missions/mission_data_mgr.h"
#include "game/net/qex_util.h"

namespace {
constexpr const char* kClaimFirst =
    "MissionUI/Panel/m_tfPages/MissionDailyPage/m_scrollMissions/Content/ClaimRow/m_btnClaim";
using enum ResDef::FuncType;

// The player claims one mission by itself, all others at once, then a box.
bool TakesTheDay(Walker& player) {
  QexUtil::ExcuteGM("deed 2 6");
  const std::string daily = "MissionUI/Panel/m_tfPages/MissionDailyPage/";
  const MissionDataMgr& missions = MissionData();
  // The wait comes before the first claim, since the missions' new state may arrive later than the
  // tap.
  return player.TapMain(FUNC_TYPE_TASK_ACHIEVE) && player.Until([&] { return missions.IsQuickGetDailyAward(); }) &&
         player.Tap(kClaimFirst) && player.TapBeside("GetRewardUI") && player.Tap(daily + "m_btnGetAll") &&
         player.TapBeside("GetRewardUI") && player.Tap(daily + "m_itemBoxes/m_tfBoxes/m_itemBox") &&
         player.TapBeside("GetRewardUI");
}

bool TakesAnAchievement(Walker& player) {
  const MissionDataMgr& missions = MissionData();
  // Tabs are counted from 0, so this is the second one, the achievements.
  return player.Tap("MissionUI/Panel/m_tfTabs/m_itemTab[1]") &&
         player.Tap("MissionUI/Panel/m_tfPages/MissionAchievePage/m_btnGetAll") &&
         player.TapBeside("GetRewardUI") && player.Until([&] { return !missions.IsQuickGetAchieveAward(); }) &&
         player.Tap("MissionUI/Panel/m_btnClose");
}

// The player looks at the task, goes there, does it and takes the reward, until none is left.
bool LearnsTheGame(Walker& player) {
  const BeginnerGuideDataMgr& guide = BeginnerGuideDataMgr::Instance();
  // With a reward waiting, a tap on the strip would claim it instead of opening GuideTaskUI, so
  // the look at the window is left out.
  if (!guide.CheckTaskAwardIsHave()) {
    if (!player.TapMain(FUNC_TYPE_NEW_GUIDE_TASK) || !player.Tap("GuideTaskUI/Panel/m_itemTask/m_btnGo") ||
        !player.Tap("ChapterStartUI/m_rectContainer/m_btnClose"))
      return false;
  }
  while (guide.CurrentTask()) {
    // Skipped if the reward already waits. Once it does, the tap on the strip below claims it at
    // once.
    if (!guide.CheckTaskAwardIsHave()) QexUtil::ExcuteGM("task");
    bool isTaken = player.Until([&] { return guide.CheckTaskAwardIsHave(); }) &&
                   player.TapMain(FUNC_TYPE_NEW_GUIDE_TASK) && player.TapBeside("GetRewardUI") &&
                   SeeWhatBattleBrought(player);  // the last tasks bring levels
    if (!isTaken) return false;
  }
  return true;
}
}  // namespace

bool Walk_missions(Walker& player) {
  if (!TakesTheDay(player) || !TakesAnAchievement(player)) return false;
  player.Say("Missions, a box and achievements were rewarded.");
  if (!LearnsTheGame(player)) return false;
  player.Say("The beginner's tasks are done.");
  return true;
}
