/*
 * Keeps the state of hatching as the server last told it, and sends the player's hatch, refresh
 * and give-up requests. A successful hatch reply goes to the window first and then leaves its
 * index in NatureCallDataMgr; the next data notice brings the new plants and, in an automatic run,
 * hands that index on. The two managers share only this stored state, so the index has to be there
 * before the notice arrives.
 */
#include "game/summons/nature_call.h"

#include "config/rows/function.h"
#include "config/rows/nature_call.h"
#include "core/package/sdk_event.h"
#include "game/event/IDrawCardUI.h"
#include "game/event/game_event.h"
#include "game/func_open/func_open_mgr.h"
#include "game/net/entries.h"
#include "game/net/request.h"
#include "game/player/actor_helper.h"
#include "game/tables/nature_call_cfg_mgr.h"
#include "proto/nature_call.h"

void NatureCallDataMgr::OnRoleLogout() {
  m_plants.clear();
  m_chances.clear();
  IsNew = false;
  Rate = 0;
  DailyTotalDrawTimes = 0;
}

void NatureCallDataMgr::UpdateNatureCallResearchData(const Ref<net::CSNotifyNatureCallData>& data) {
  NextRefreshTime = data->NextRefreshTime;
  TodayRefreshCnt = data->TodayRefreshCnt;
  Round = data->Round;
  LuckyValue = data->LuckyValue;
  DrawTimes = data->DrawTimes;
  TotalDrawTimes = data->TotalDrawTimes;
  DailyTotalDrawTimes = data->TodayAutoHatchCnt;
  // With a rate of 3 kept, a notice of rate 1 after no hatches leaves 3; after one hatch or more
  // the server's rate counts. A rate of 0 means that none is known yet, so the notice fills it.
  if (data->DrawTimes != 0 || Rate == 0) Rate = data->Rate;  // else other plants have come, and his choice stays
  IsNew = data->IsNew == 1;
  m_plants = Entries(data->ShowPlantList, data->ShowPlantCnt);
  const IDrawCardUI& windows = GameEvent::Get<IDrawCardUI>();
  // The exchange hands out the index and leaves -1, so a second notice without a new hatch can't
  // tell the same plant twice.
  if (IsInAutoHatching) windows.OnHandleAutoNatureCallRewardIndex(std::exchange(m_drawnIndex, -1));
  windows.UpdateNatureCallData();
}
void NatureCallDataMgr::UpdateNatureCallChance(const Ref<net::CSNotifyNatureCallChanceConfig>& data) {
  m_chances = Entries(data->PlantList, data->PlantCnt);
}
void NatureCallDataMgr::UpdateNatureCallDrawRes(const net::CSNatureCallRes& res) { m_drawnIndex = res.Index; }

// A series gets dearer; between two of them he may choose the lowest rate.
bool NatureCallDataMgr::CheckHaveRed() const {
  NatureCallCfgMgr& tables = NatureCallTables();
  const int32_t item = tables.GetParam(NatureCallParam::HatchItem);
  // After one hatch at rate 1 this looks up rate 1, time 2. Without such a row, or with one that
  // asks for another item, a single hatch item has to do.
  const auto next = tables.GetNatureCallCostConfig(DrawTimes > 0 ? Rate : 1, static_cast<uint32_t>(DrawTimes) + 1);
  const int32_t needed = next && next->CostItemID == item ? next->CostItemCnt : 1;
  return item != 0 && FuncOpenMgr::Instance().CheckFuncOpen(ResDef::FuncType::FUNC_TYPE_NATURE_CALL) &&
         ActorHelper::HasItems(item, needed);
}

void NatureCallNetMgr::Init() {
  NatureCallDataMgr* data = &NatureCallData();
  RegCmdHandle<&NatureCallDataMgr::UpdateNatureCallResearchData>(data);
  RegCmdHandle<&NatureCallDataMgr::UpdateNatureCallChance>(data);
}
void NatureCallNetMgr::NatureCallRefreshReq() {
  Request<net::CSNatureCallRefreshReq>().Send<net::CSNatureCallRefreshRes>();
}
void NatureCallNetMgr::NatureCallGiveUpReq() {
  Request<net::CSNatureCallGiveUpReq>().Send<net::CSNatureCallGiveUpRes>();
}
void NatureCallNetMgr::NatureCallReq(uint32_t rate, bool isAuto, Delegate<void()> onFailed) {
  using Reply = net::CSNatureCallRes;
  Request<net::CSNatureCallReq> request;
  request->Rate = rate;
  request->IsAuto = isAuto;
  // The reply comes after this method has returned, so onFailed is captured by value.
  const auto hear = [this, onFailed](CSMsgResult result, const Ref<Reply>& reply) {
    if (!HasSucceeded(result, reply)) return onFailed();
    OnHatched(reply);
  };
  request.Send<Reply>(this, hear, !isAuto);
}
void NatureCallNetMgr::OnHatched(const Ref<net::CSNatureCallRes>& reply) {
  GameEvent::Get<IDrawCardUI>().OnNatureCall(reply);
  ReportToSdk("OtherCustomEvents", "haoxia_zrzh1jh");
  NatureCallData().UpdateNatureCallDrawRes(*reply);
}
