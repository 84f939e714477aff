/*
 * Keeps one ZhanlingData for each activity number that the server's two notifications name, and
 * sends the player's requests about them. Init routes both notifications to the data module, which
 * stores them in the pass and then tells the windows through IWelfareUI. The code that sends
 * claims and purchases writes nothing into the passes; they change in the notification handlers
 * and at logout.
 */
#include "game/passes/ti_li_zhan_ling_data_mgr.h"

#include "config/rows/activity.h"
#include "core/singleton/game_parts.h"
#include "game/event/IWelfareUI.h"
#include "game/event/game_event.h"
#include "game/net/request.h"
#include "game/text/tips.h"
#include "proto/battle_pass.h"

using ResDef::ActivityType;

void TiLiZhanLingDataMgr::OnRoleLogout() {
  // Dropping the references alone would leave the last player's levels and claims in a pass that
  // is held elsewhere. After the next login PassOf makes new objects.
  for (auto& [activity, pass] : m_zhanLingDataDic) pass->Clear();  // windows may still hold them
  m_zhanLingDataDic.Clear();
}
Ref<ZhanlingData> TiLiZhanLingDataMgr::GetZhanLingData(ActivityType activity) const {
  return m_zhanLingDataDic.Get(static_cast<int32_t>(activity));
}
Ref<ZhanlingData> TiLiZhanLingDataMgr::PassOf(int32_t activity) {
  // `pass` refers to the slot in the dictionary, so the assignment below also stores the new
  // object. Either notification can thus be the first to name an activity.
  Ref<ZhanlingData>& pass = m_zhanLingDataDic[activity];
  if (!pass) pass = MakeRef<ZhanlingData>();
  return pass;
}

void TiLiZhanLingDataMgr::OnNotifyTiLiZhanLingCfg(const Ref<net::CSNotifyZhanLingCfg>& notify) {
  const Ref<ZhanlingData> pass = PassOf(notify->ActivityType);
  pass->UpdateZhanLingCfg(notify);
  // A configuration alone isn't announced: without the player's record nothing would count as
  // reached or owned. When the record comes later, its own handler announces the pass.
  if (!pass->ZhanLingData()) return;
  GameEvent::Get<IWelfareUI>().UpdateTiLiZhanLingData(static_cast<ActivityType>(notify->ActivityType));
}
void TiLiZhanLingDataMgr::OnNotifyTiLiZhanLingData(const Ref<net::CSNotifyZhanLingData>& notify) {
  // The pass of co-brand events is kept by them.
  const auto activity = static_cast<ActivityType>(notify->ActivityType);
  if (activity == ActivityType::ACTIVITY_TYPE_CO_BRAND_ZHANLING) return;
  PassOf(notify->ActivityType)->OnNotifyZhanLingData(notify);
  GameEvent::Get<IWelfareUI>().UpdateTiLiZhanLingData(activity);
}

bool PassRed(ActivityType activity) {
  const Ref<ZhanlingData> pass = TiLiZhanLingDataMgr::Instance().GetZhanLingData(activity);
  // A pass that isn't known has no red point, so callers needn't look it up first.
  return pass && pass->HasRed();
}

void TiLiZhanLingNetMgr::Init() {
  TiLiZhanLingDataMgr* data = &TiLiZhanLingDataMgr::Instance();
  RegCmdHandle<&TiLiZhanLingDataMgr::OnNotifyTiLiZhanLingCfg>(data);
  RegCmdHandle<&TiLiZhanLingDataMgr::OnNotifyTiLiZhanLingData>(data);
}

void TiLiZhanLingNetMgr::Claim(ActivityType activity, bool isAll, uint32_t level, ZhanLingType column) {
  Request<net::CSZhanLingRecvAwardReq> request;
  request->ActivityType = static_cast<int32_t>(activity);
  // One request serves both forms. For a single reward it carries that level and column; ClaimAll
  // fills in ZHANLING_TYPE_NORMAL and its own level, which is 0 by default.
  request->GetAllAward = isAll ? 1 : 0;
  request->Level = level;
  request->AwardType = static_cast<uint8_t>(column);
  request.Claim<net::CSZhanLingRecvAwardRes>();
}
void TiLiZhanLingNetMgr::ZhanLingForceUpLvReq(ActivityType activity, uint32_t level) {
  Request<net::CSZhanLingForceUpLvReq> request;
  request->ActivityType = static_cast<uint32_t>(activity);
  request->Level = level;
  request.Send<&TiLiZhanLingNetMgr::OnLevelsBought>(this);
}
void TiLiZhanLingNetMgr::OnLevelsBought(const Ref<net::CSZhanLingForceUpLvRes>&) { ShowDone(21001027); }

void InGame_game_passes() { AddModule<TiLiZhanLingDataMgr, TiLiZhanLingNetMgr>(); }
