/*
 * Walks through a share task as a player in the area TW: opens FBTWActUI from the main button,
 * does the task, claims it and closes the reward. The area is a global setting, so it is changed
 * for the walk and put back after it.
 */
#include "client/walk/walker.h"
#include "core/package/base_config_info.h"
#include "game/event/IFBActUI.h"
#include "game/event/game_event.h"
#include "game/text/text_config_mgr.h"

// A task is done by tapping it, and claimed. Only some areas have these tasks.
bool Walk_share_tasks(Walker& player) {
  const LocalAreaType area = std::exchange(BaseConfigInfo::LocalAreaType, LocalAreaType::TW);
  GameEvent::Get<IFBActUI>().RefreshFBActUI();
  const bool isDone = player.TapMain(ResDef::FuncType::FUNC_TYPE_FB_OPER_ACT) &&
                      player.TapText("FBTWActUI", "前往") && player.TapText("FBTWActUI", G::R(21001149)) &&
                      player.TapBeside("GetRewardUI") && player.Tap("FBTWActUI/m_rectContainer/m_btnClose");
  if (isDone) player.Say("The game is shared, and the reward for it claimed.");
  // Put back after a failed step too, since isDone holds the result instead of an early return.
  BaseConfigInfo::LocalAreaType = area;
  GameEvent::Get<IFBActUI>().RefreshFBActUI();
  return isDone;
}
