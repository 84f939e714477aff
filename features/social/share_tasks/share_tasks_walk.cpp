#include "client/walk/walker.h"
#include "config/rows/activity.h"
#include "config/rows/function.h"
#include "core/package/base_config_info.h"
#include "game/data/activity_data_mgr.h"
#include "game/event/IFBActUI.h"
#include "game/event/game_event.h"
#include "game/net/qex_util.h"
#include "game/text/text_config_mgr.h"

// A task is done by tapping it, and claimed. Only some areas have these tasks.
bool Walk_share_tasks(Walker& player) {
  QexUtil::ExcuteGM("openfunc 902");
  const LocalAreaType area = std::exchange(BaseConfigInfo::LocalAreaType, LocalAreaType::TW);
  // The server can tell the game only of so many activities: a race makes way.
  for (const char* line : {"race 0", "openact 103"}) QexUtil::ExcuteGM(line);
  constexpr auto kActivity = ResDef::ActivityType::ACTIVITY_TYPE_FB_SHARE;
  const bool isDone = player.Until([] { return ActivityDataMgr::Instance().IsActivtyOpen(kActivity); }) &&
                      player.TapMain(ResDef::FuncType::FUNC_TYPE_FB_OPER_ACT) &&
                      player.TapText("FBTWActUI", "前往") && player.TapText("FBTWActUI", G::R(21001149)) &&
                      player.TapBeside("GetRewardUI") && player.Tap("FBTWActUI/m_rectContainer/m_btnClose");
  if (isDone) player.Say("The game is shared, and the reward for it claimed.");
  for (const char* line : {"closeact 103", "race 302"}) QexUtil::ExcuteGM(line);
  BaseConfigInfo::LocalAreaType = area;
  GameEvent::Get<IFBActUI>().RefreshFBActUI();
  return isDone;
}
