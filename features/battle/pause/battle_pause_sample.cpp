#include "battle/board/battle_merge_mgr.h"
#include "battle/player/battle_player.h"
#include "battle/player/battle_reward_task_mgr.h"
#include "client/battle/control/battle_sys.h"
#include "config/rows/activity.h"
#include "features/battle/hud/watch_ad_data.h"
#include "features/battle/main/battle_walk.h"
#include "game/event/IBattleLogicEvent.h"
#include "game/event/IBattleUI.h"
#include "game/event/game_event.h"
#include "program/window_samples.h"
#include "ui/window/open_window.h"

static constexpr float kSeconds = 15;  // of a battle before it is stopped

static const WindowSample kSkills("BattlePauseUI", [](SamplePlayer& player) {
  if (!FightBattle(player, kSeconds)) return false;
  GameEvent::Get<IBattleUI>().ShowBattlePauseUI();
  return true;
});
static const WindowSample kDamage("BattlePauseUI/damage", [](SamplePlayer& player) {
  return player.Open("BattlePauseUI") &&
         player.Tap("BattlePauseUI/m_rectContainer/Content/m_tfTabNode/m_itemTab[1]");
});
static const WindowSample kStatistics("BattleMainUI/statistics", [](SamplePlayer& player) {
  return FightBattle(player, kSeconds) &&
         player.Tap("BattleMainUI/m_rectContainer/m_goLeftTopInfo/m_btnStatistic");
});
static const WindowSample kTasks("BattleMainUI/tasks", [](SamplePlayer& player) {
  if (!FightBattle(player, 3)) return false;
  constexpr int32_t kGroup = 1;
  OwnBattlePlayer()->m_rewardTaskMgr->GenTaskItem(kGroup);
  OwnBattlePlayer()->m_rewardTaskMgr->GenTaskItem(kGroup);
  GameEvent::Get<IBattleLogicEvent>().OnGenRewardTask();
  return player.Tap("BattleMainUI/m_rectContainer/m_goLeftTopInfo/m_btnRewardTask");
});
static const WindowSample kRevive("BattleReliveUI", [](SamplePlayer& player) {
  if (!BeginBattle(player)) return false;  // later the stage may have just ended
  BattleSys::Instance().Offers.ShowReliveUI();
  return true;
});
static const WindowSample kSettings("BattleSettingUI", [](SamplePlayer& player) {
  if (!FightBattle(player, kSeconds)) return false;
  OpenFullWindow("BattleSettingUI");
  return true;
});
static const WindowSample kAdvert("BattleWatchADUI", [](SamplePlayer& player) {
  if (!FightBattle(player, 1) || !player.Tap("BattleMainUI/m_rectContainer/m_rectMergeNode/BattleMergeUIWidget/"
                                             "m_rectBkg/m_rectBtnRoot/m_btnRefresh")) {
    return false;
  }
  const auto& items = OwnBattlePlayer()->m_mergeMgr->AllAwitingItemDatas();
  if (!player.Until([&] { return !items.Empty(); })) return false;
  GameEvent::Get<IBattleUI>().ShowBattleADTip(
      {.AdType = ResDef::AdType::AD_TYPE_BATTLE_UNLOCK_BAG_ITEM, .ItemData = items[0]});
  return true;
});
static const WindowSample kGold("BattleWatchADUI/gold", [](SamplePlayer& player) {
  if (!FightBattle(player, 1)) return false;
  GameEvent::Get<IBattleUI>().ShowBattleADTip({.AdType = ResDef::AdType::AD_TYPE_BATTLE_GET_CURRENCY});
  return true;
});
