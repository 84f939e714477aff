/*
 * Sends the pill requests and routes the server's notices straight to DanYaoDataMgr. An answer to
 * eating merely raises the success event; the counts change with the notice.
 */
#include "game/realm/dan_yao_net_mgr.h"

#include "game/event/IJingJieUI.h"
#include "game/event/game_event.h"
#include "game/net/request.h"
#include "game/realm/dan_yao_data_mgr.h"
#include "proto/realm.h"

void DanYaoNetMgr::Init() { RegCmdHandle<&DanYaoDataMgr::UpdateUseData>(&DanYaoDataMgr::Instance()); }

void DanYaoNetMgr::DanYaoUseItemReq(uint32_t pill, int32_t count) {
  Request<net::CSDanYaoUseItemReq> request;
  request->DanYaoItemID = static_cast<int32_t>(pill);
  request->ItemCnt = count;
  request.Send<&DanYaoNetMgr::OnUseItem>(this);
}
void DanYaoNetMgr::DanYaoUseAllReq() { Request<net::CSDanYaoUseAllReq>().Send<&DanYaoNetMgr::OnUseAll>(this); }
void DanYaoNetMgr::OnSuccess() { GameEvent::Get<IJingJieUI>().OnEatDanYaoSuccess(); }

// The answer gets no handler here; AwakeLv follows from UpdateUseData.
void DanYaoNetMgr::DanYaoAwakeReq() { Request<net::CSDanYaoAwakeReq>().Send<net::CSDanYaoAwakeRes>(); }
