#include "game/charge_ladder/lucky_lei_chong_data_mgr.h"

#include <algorithm>

#include "config/rows/activity.h"
#include "core/singleton/game_parts.h"
#include "game/event/ILuckyLeiChongUI.h"
#include "game/event/game_event.h"
#include "game/net/entries.h"
#include "game/net/request.h"
#include "proto/cumulative.h"

using ResDef::ActivityType;

static void Tell() { GameEvent::Get<ILuckyLeiChongUI>().OnUpdateData(); }

void LuckyLeiChongDataMgr::OnRoleLogout() {
  m_configs.Clear();
  m_states.Clear();
}
void LuckyLeiChongDataMgr::UpdateCumuKJActCfg(const Ref<net::CSNotifyNewCumuKJCfg>& cfg) {
  m_configs[static_cast<ActivityType>(cfg->ActivityType)] = cfg;
  Tell();
}
void LuckyLeiChongDataMgr::UpdateCumuKJActData(const Ref<net::CSNotifyNewCumuKJData>& data) {
  m_states[static_cast<ActivityType>(data->ActivityType)] = data;
  Tell();
}

List<LuckyLeiChongDataMgr::Step> LuckyLeiChongDataMgr::GetCumuKJActEntries(ActivityType activity) const {
  const auto cfg = m_configs.Get(activity);
  return cfg ? Entries(cfg->CfgList, cfg->CfgCnt) : List<Step>();
}
int32_t LuckyLeiChongDataMgr::GetCumuMoneyNum(ActivityType activity) const {
  const auto state = m_states.Get(activity);
  return state ? state->CumuMoneyNum : 0;
}
bool LuckyLeiChongDataMgr::GetGiftIsRwardByDangwei(ActivityType activity, int32_t amount) const {
  const auto state = m_states.Get(activity);
  if (!state) return false;
  const auto claims = Entries(state->RecordList, state->RecordCnt);
  return std::any_of(claims.begin(), claims.end(),
                     [amount](const auto& claim) { return claim->CumuMoney == amount; });
}
bool LuckyLeiChongDataMgr::CanClaim(ActivityType activity, const net::CSCumuKJActEntry& step) const {
  return GetCumuMoneyNum(activity) >= step.CumuMoneyNum && !GetGiftIsRwardByDangwei(activity, step.CumuMoneyNum);
}
bool LuckyLeiChongDataMgr::IsShowRedPoint(ActivityType activity) const {
  const auto steps = GetCumuKJActEntries(activity);
  return std::any_of(steps.begin(), steps.end(), [&](const Step& step) { return CanClaim(activity, *step); });
}

void LuckyLeiChongNetMgr::Init() {
  RegCmdHandle<&LuckyLeiChongNetMgr::OnNotifyLuckyLeiChongCfg>(this);
  RegCmdHandle<&LuckyLeiChongNetMgr::OnNotifyLuckyLeiChongData>(this);
}
void LuckyLeiChongNetMgr::OnNotifyLuckyLeiChongCfg(const Ref<net::CSNotifyNewCumuKJCfg>& notify) {
  LuckyLeiChongData().UpdateCumuKJActCfg(notify);
}
void LuckyLeiChongNetMgr::OnNotifyLuckyLeiChongData(const Ref<net::CSNotifyNewCumuKJData>& notify) {
  LuckyLeiChongData().UpdateCumuKJActData(notify);
}
void LuckyLeiChongNetMgr::SendGetAwardReq(ActivityType activity, int32_t amount) {
  Request<net::CSGetNewCumuKJAwardReq> request;
  request->ActivityType = static_cast<uint32_t>(activity);
  request->CumuMoney = amount;
  request.Send<&LuckyLeiChongNetMgr::HandGetAwardRes>(this);
}

void InGame_game_charge_ladder() { AddModule<LuckyLeiChongDataMgr, LuckyLeiChongNetMgr>(); }
