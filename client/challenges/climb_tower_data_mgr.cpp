/*
 * Stores the two climb counts that the server sends and tells the window afterwards; Init has to
 * connect the message to the data before one arrives.
 */
#include "client/challenges/climb_tower_data_mgr.h"

#include "game/event/IShiLianZhiDiUI.h"
#include "game/event/game_event.h"
#include "game/net/request.h"
#include "proto/game_play_notify.h"

void ClimbTowerDataMgr::UpdateData(const Ref<net::CSNotifyTowerData>& notify) {
  ChallengeCnt = notify->ChallengeCnt;
  BuyChallengeCnt = notify->BuyChallengeCnt;
  GameEvent::Get<IShiLianZhiDiUI>().OnClimbTowerDataUpdate();
}

void ClimbTowerNetMgr::Init() { RegCmdHandle<&ClimbTowerDataMgr::UpdateData>(&ClimbTowerDataMgr::Instance()); }
