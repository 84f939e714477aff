/*
 * Leads the festival's messages to HolidayActDataMgr and sends what the player asks for. Init
 * binds each message to its handler there. The requests change no festival data themselves: after
 * a claim, red points and lists stay as they are until one of those handlers gets the new state.
 * Nor do they check whether a claim is due, so callers ask HolidayActDataMgr first. Most claims go
 * through Request's Claim, while the pass handles its replies here.
 */
#include "game/festival/holiday_act_net_mgr.h"

#include "core/singleton/game_parts.h"
#include "game/event/IHolidayActUI.h"
#include "game/event/game_event.h"
#include "game/festival/holiday_act_data_mgr.h"
#include "game/net/owed_answers.h"
#include "proto/festival_mission.h"
#include "proto/festival_pass.h"
#include "proto/festival_recharge.h"
#include "proto/time_luck.h"

// A message reaches the data only if its handler stands here, so a new Update method needs its own
// line.
void HolidayActNetMgr::Init() {
  HolidayActDataMgr* data = &HolidayActData();
  RegCmdHandle<&HolidayActDataMgr::UpdateFestActCfg>(data);
  RegCmdHandle<&HolidayActDataMgr::UpdateCumuChargeActEntry>(data);
  RegCmdHandle<&HolidayActDataMgr::UpdateCumuChargeActData>(data);
  RegCmdHandle<&HolidayActDataMgr::UpdateRmbCumuChargeActEntry>(data);
  RegCmdHandle<&HolidayActDataMgr::UpdateRmbCumuChargeActData>(data);
  RegCmdHandle<&HolidayActDataMgr::UpdateLimitChargeData>(data);
  RegCmdHandle<&HolidayActDataMgr::UpdateCumuConsumeData>(data);
  RegCmdHandle<&HolidayActDataMgr::UpdataFestivalExchangeCfg>(data);
  RegCmdHandle<&HolidayActDataMgr::UpdataFestivalExchangeData>(data);
  // These two are inherited by HolidayActDataMgr, so they are members of a base class, though they
  // are called on the same object.
  RegCmdHandle<&HolidayActDataMgr::NotifyFestivalZlLevelConfig>(data);
  RegCmdHandle<&HolidayActDataMgr::NotifyFestivalZlData>(data);
  RegCmdHandle<&HolidayActDataMgr::UpdateMissionEntryList>(data);
  RegCmdHandle<&HolidayActDataMgr::UpdateMissionDegreeData>(data);
  RegCmdHandle<&HolidayActDataMgr::UpdateMissionCfgList>(data);
}

// Steps and progress are two questions with two answers, which arrive at
// UpdateRmbCumuChargeActEntry and UpdateRmbCumuChargeActData. Either may come first, since they
// fill different fields.
void HolidayActNetMgr::AskForRmbCharges() {
  AskUntilAnswered<net::CSGetFestRmbCumuKJConfRes>(Request<net::CSGetFestRmbCumuKJConfReq>());
  AskUntilAnswered<net::CSGetFestRmbCumuKJDataRes>(Request<net::CSGetFestRmbCumuKJDataReq>());
}
// The step is named by its amount, as in FestivalCharges, not by its place in the list.
void HolidayActNetMgr::SendGetRmbCumuChargeAwardReq(int32_t amount) {
  Request<net::CSGetFestRmbCumuKJAwardReq> request;
  request->CumuMoney = amount;
  request.Claim<net::CSGetFestRmbCumuKJAwardRes>();
}
// Here a step is named by its CumuMoneyLevel, not by its amount: for level 3 at 500, pass 3.
void HolidayActNetMgr::CumuConsumeAwardReq(int32_t step) {
  Request<net::CSGetFestCumuConsumeAwardReq> request;
  request->CumuMoneyLevel = step;
  request.Claim<net::CSGetFestCumuConsumeAwardRes>();
}
// The tier is the DangWei of the exchange. CanExchangeMaxCnt gives the highest count that makes
// sense; it isn't checked here.
void HolidayActNetMgr::SendFestivalExchangeExchangeReq(uint32_t tier, uint32_t count) {
  Request<net::CSFestivalJiziExchangeReq> request;
  request->DangWei = tier;
  request->ExchangeCnt = count;
  request.Claim<net::CSFestivalJiziExchangeRes>();
}

// --- the pass

void HolidayActNetMgr::ReqZlGetAllAward() { ClaimOfPass(true, 0, 0); }
void HolidayActNetMgr::ReqZlGetAward(int32_t level, net::FestivalZhanLingLevelAwardType type) {
  ClaimOfPass(false, level, static_cast<int32_t>(type));
}
void HolidayActNetMgr::ClaimOfPass(bool isAll, int32_t level, int32_t type) {
  using Reply = net::CSFestivalZhanLingGetAwardRes;
  Request<net::CSFestivalZhanLingGetAwardReq> request;
  request->IsGetAll = isAll;
  request->Level = level;
  request->AwardTpye = type;
  // The player isn't told of a refusal.
  request.Send<Reply>(this, [](CSMsgResult result, const Ref<Reply>& reply) {
    // This form of Send also hands over the result, so the callback must test it itself. The
    // rewards are read only once CheckHaveError has found nothing.
    if (!QexUtil::CheckHaveError<Reply>(result, reply)) request::ShowRewards(reply->BootyList, true);
  });
}
void HolidayActNetMgr::FestivalZhanLingBuyLevelReq(int32_t targetLevel) {
  Request<net::CSFestivalZhanLingBuyLevelReq> request;
  request->TargetLevel = targetLevel;
  request.Send<&HolidayActNetMgr::OnLevelsBought>(this);
}
// Only the arrival of the reply matters, to close the window; its content isn't read.
void HolidayActNetMgr::OnLevelsBought(const Ref<net::CSFestivalZhanLingBuyLevelRes>&) {
  GameEvent::Get<IHolidayActUI>().CloseFestivalZlBuyLvUI();
}

// --- tasks

void HolidayActNetMgr::SendFestivalDrawnAwardReq(uint32_t missionId) {
  Request<net::CSDrawnFestivalMissionAwardReq> request;
  request->MissionID = missionId;
  request.Claim<net::CSDrawnFestivalMissionAwardRes>(true);  // it also gives experience
}
void HolidayActNetMgr::SendFestivalDrawnDegreeAwardReq(uint32_t points) {
  Request<net::CSDrawnFestivalDegreeAwardReq> request;
  request->ActiveDegree = points;
  request.Claim<net::CSDrawnFestivalDegreeAwardRes>(true);  // it also gives experience
}

// Each is added according to its base class: the BaseLogicSys as a system, the DataCenterModule as
// a module.
void InGame_game_festival() {
  AddSystem<HolidayActDataMgr>();
  AddModule<HolidayActNetMgr>();
}
