#include "game/saved_stamina/bu_ji_zhan_data_mgr.h"

#include "core/package/sdk_event.h"
#include "core/singleton/game_parts.h"
#include "game/event/IBuJiZhanUI.h"
#include "game/event/game_event.h"
#include "game/net/request.h"
#include "game/text/tips.h"
#include "proto/role_data.h"

void BuJiZhanDataMgr::UpdateStmaSaveData(const Ref<net::CSNotifyStmaSaveData>& datas) {
  SaveCnt = datas->SaveCnt;
  MaxSaveCnt = datas->MaxSaveCnt;
  BuyMoneyType = datas->BuyMoneyType;
  BuyMoneyCnt = datas->BuyMoneyCnt;
  GameEvent::Get<IBuJiZhanUI>().UpdateStmaSaveInfo();
}

void BuJiZhanNetMgr::Init() { RegCmdHandle<&BuJiZhanDataMgr::UpdateStmaSaveData>(&BuJiZhanDataMgr::Instance()); }

void BuJiZhanNetMgr::SendBuySavedStmaReq(int32_t count) {
  Request<net::CSBuySavedStmaReq> request;
  request->BuyCnt = count;
  request.Send<&BuJiZhanNetMgr::OnBought>(this);
}
void BuJiZhanNetMgr::OnBought(const Ref<net::CSBuySavedStmaRes>&) {
  ShowDone(21001008);
  ReportToSdk("OtherCustomEvents", "purchase_energy");
}

void InGame_game_saved_stamina() { AddModule<BuJiZhanDataMgr, BuJiZhanNetMgr>(); }
