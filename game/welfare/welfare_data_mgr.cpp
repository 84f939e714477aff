/*
 * Connects the manager to paid purchases when it starts, clears the topics of the player who logs
 * out, and notes what he has tapped.
 */
#include "game/welfare/welfare_data_mgr.h"

#include "game/event/ICommUI.h"
#include "game/event/IShopLogicEvent.h"
#include "game/event/game_event.h"

void WelfareDataMgr::OnStart() {
  GameEvent::AddListener<&WelfareDataMgr::OnKJSucc>(IShopLogicEvent_Event::OnChargeSucc, this);
}

// What isn't forgotten here stays until the next login tells it anew.
void WelfareDataMgr::OnRoleLogout() {
  ForgetLimitGifts();
  ForgetTargetGifts();
  ForgetDailyDiscounts();
  ForgetChargeRewards();
  ForgetSignIns();
  ForgetMoneyTree();
  QsDataClear();
  ForgetInvites();
  ForgetSmallOffers();
  WelfareClickFlag.Clear();
}

void WelfareDataMgr::SetWelfareClick(WelfareClickType type) {
  // Set before the event, so that listeners already find the flag.
  WelfareClickFlag[type] = true;
  GameEvent::Get<ICommUI>().OnChangeWelfareClick(type);
}
