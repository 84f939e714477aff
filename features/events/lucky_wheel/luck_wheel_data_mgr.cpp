#include "features/events/lucky_wheel/luck_wheel_data_mgr.h"

#include <algorithm>

#include "game/event/ICommUI.h"
#include "game/event/ILuckWheelUI.h"
#include "game/event/game_event.h"
#include "game/net/entries.h"
#include "game/net/request.h"
#include "game/text/time_util.h"
#include "proto/item.h"
#include "proto/turntable.h"

void LuckWheelDataMgr::OnRoleLogout() {
  *this = {};  // the server tells all of it at each login
}

void LuckWheelDataMgr::UpdateEastHanCfg(const net::CSNotifyTurnTableCfg& cfg) {
  EastHanBaseCfgs = Entries(cfg.GridCfgList, cfg.GridCfgCnt);
  EastHanBoxCfgs = Entries(cfg.BoxCfgList, cfg.BoxCfgCnt);
  TurnTableParamCfg = cfg.FuncParamCfg;
  ResourceCfg = cfg.ResourceCfg;
  for (const auto& grid : EastHanBaseCfgs) {
    if (grid->IsFinalReward == 1) SSRTurnTableGridCfg = grid;
  }
  GameEvent::Get<ILuckWheelUI>().UpdateLuckWheelCfg();
}
void LuckWheelDataMgr::UpdateEastHanData(const net::CSNotifyTurnTableData& data) {
  CurLotteryCnt = data.LotteryCnt;
  LotteryCnt = data.CurrLotteryCnt;
  m_lastFree = data.DailyFreeLotteryTime;
  m_gotRewardBoxProgressList = Entries(data.RecvBoxList, data.RecvBoxCnt);
  GameEvent::Get<ILuckWheelUI>().LuckWheelUpdate();
}

int32_t LuckWheelDataMgr::GetFinalRewardID() const {
  for (const auto& grid : EastHanBaseCfgs) {
    if (grid->IsFinalReward == 1 && grid->BootyList->AwardItemCnt > 0)
      return grid->BootyList->AwardItem[0]->AwardItemID;
  }
  return -1;
}
uint32_t LuckWheelDataMgr::FreeAt() const {
  constexpr int32_t kDay = 86400;
  const int32_t interval = TurnTableParamCfg ? TurnTableParamCfg->FreeInterval : kDay;
  return static_cast<uint32_t>(std::max<int64_t>(int64_t{m_lastFree} + interval, 0));
}
bool LuckWheelDataMgr::IsFreeOnce() const { return FreeAt() <= int64_t{TimeUtil::GetServerSeconds()}; }
bool LuckWheelDataMgr::GetBoxRed() const {
  return std::any_of(EastHanBoxCfgs.begin(), EastHanBoxCfgs.end(), [this](const auto& box) {
    return box->LotteryCnt > 0 && box->LotteryCnt <= CurLotteryCnt && !IsClaimedBox(box->LotteryCnt);
  });
}

void LuckWheelNetMgr::Init() {
  RegCmdHandle<&LuckWheelNetMgr::OnNotifyTurnTableCfg>(this);
  RegCmdHandle<&LuckWheelNetMgr::OnNotifyTurnTableData>(this);
}
void LuckWheelNetMgr::OnNotifyTurnTableCfg(const Ref<net::CSNotifyTurnTableCfg>& notify) {
  LuckWheelData().UpdateEastHanCfg(*notify);
}
void LuckWheelNetMgr::OnNotifyTurnTableData(const Ref<net::CSNotifyTurnTableData>& notify) {
  LuckWheelData().UpdateEastHanData(*notify);
}

void LuckWheelNetMgr::SendTurntableTurnReq(uint32_t turnCount) {
  Request<net::CSTurnTableLotteryReq> request;
  request->LotteryCnt = turnCount;
  request.Send<&LuckWheelNetMgr::HandTurntableTurnRes>(this);
}
void LuckWheelNetMgr::HandTurntableTurnRes(const Ref<net::CSTurnTableLotteryRes>& reply) {
  GameEvent::Get<ILuckWheelUI>().LuckWheelTurntableTurnSucc(reply);
}
void LuckWheelNetMgr::SendTableBoxAwardReq(int32_t lotteryCnt) {
  Request<net::CSTurnTableRecvAwardReq> request;
  request->LotteryCnt = lotteryCnt;
  request.Send<&LuckWheelNetMgr::HandTableBoxAwardRes>(this);
}
void LuckWheelNetMgr::HandTableBoxAwardRes(const Ref<net::CSTurnTableRecvAwardRes>& reply) {
  GameEvent::Get<ICommUI>().ShowGetRewardUI(reply->BootyAwardList);
}
