/*
 * Joins what the server describes for a tier with the player's own record of it, and derives from
 * both whether the tier is open, paid for, claimable or finished. The two notices may come in
 * either order, as each creates the tier's entry when needed and fills its own half. Queries over
 * the tiers walk the sorted list, which only the configuration notice extends. Whether the offer
 * should pop up is kept apart from this, in the role's saved data.
 */
#include "game/welfare/first_charge.h"

#include "game/event/IWelfareUI.h"
#include "game/event/game_event.h"
#include "game/net/entries.h"
#include "game/player/actor_helper.h"
#include "game/player/current_player.h"
#include "game/save/client_save_data.h"
#include "game/save/save_records.h"
#include "game/text/time_util.h"
#include "proto/first_recharge.h"

// --- a tier

bool FirstChargeData::IsOpen() const {
  // The player is tested first, because the age in days is that of the current role.
  return CurPlayer() && Cfg && ActorHelper::GetPlayerCreateDay() >= Cfg->CreateRoleDay;
}
// A tier counts as active up to ten seconds early, so that a small difference between clocks
// doesn't hide a fresh purchase. An ActiveTime of 1000 is accepted from server second 990 on; 0
// means not activated.
bool FirstChargeData::IsActivate() const {
  constexpr int64_t kClocksDiffer = 10;  // seconds
  return IsOpen() && Data && Data->ActiveTime != 0 &&
         TimeUtil::GetServerSeconds() + kClocksDiffer >= int64_t{Data->ActiveTime};
}
bool FirstChargeData::IsCanGet() const { return Data && Data->State == 1; }
bool FirstChargeData::IsGetAll() const {
  // A half that is still missing counts as finished, so HasDaysLeft doesn't offer a tier before
  // both are there. With both, 3 of 7 days is unfinished and 7 of 7 is finished.
  return !Data || !Cfg || static_cast<int64_t>(Data->AwardDays) >= Cfg->TotalAwardDays;
}

// --- all of them

// Only tiers that are described are listed.
void FirstChargeDataMgr::UpdataFirstChargeCfg(const Ref<net::CSNotifyFirstKJActCfg>& notify) {
  ChargeMaxCount = notify->CfgCnt;
  for (const auto& cfg : Entries(notify->CfgList, notify->CfgCnt)) {
    FirstChargeData& tier = m_firstKJCfgDic[cfg->DangWei];
    tier.DangWei = cfg->DangWei;
    tier.Cfg = cfg;
    // The notice may be repeated, and a tier must be listed once.
    if (!m_danweiList.Contains(cfg->DangWei)) m_danweiList.push_back(cfg->DangWei);
  }
  // GetFirstChargeMaxDangwei relies on this ascending order.
  std::sort(m_danweiList.begin(), m_danweiList.end());
  GameEvent::Get<IWelfareUI>().RefreshFirstCharge();
}
void FirstChargeDataMgr::UpdataFirstChargeData(const Ref<net::CSNotifyFirstKJActData>& notify) {
  TotalRmb = notify->TotalRmb;
  for (const auto& data : Entries(notify->DataList, notify->DataCnt)) {
    // This may create an entry without Cfg. It stays out of m_danweiList until its configuration
    // comes.
    FirstChargeData& tier = m_firstKJCfgDic[data->DangWei];
    tier.DangWei = data->DangWei;
    tier.Data = data;
  }
  GameEvent::Get<IWelfareUI>().RefreshFirstCharge();
}
void FirstChargeDataMgr::OnRoleLogout() {
  m_firstKJCfgDic.Clear();
  m_danweiList.clear();
}

Ptr<const FirstChargeData> FirstChargeDataMgr::GetChargeData(uint32_t tier) const {
  return m_firstKJCfgDic.Find(tier);
}

// The tier must come from m_danweiList: the pointer is not tested here, and listed tiers have an
// entry because both are filled together.
bool FirstChargeDataMgr::HasDaysLeft(uint32_t tier) const {
  const Ptr<const FirstChargeData> data = GetChargeData(tier);
  return data->IsOpen() && !data->IsGetAll();
}
bool FirstChargeDataMgr::HaveDrawFirCharge() const {
  return std::any_of(m_danweiList.begin(), m_danweiList.end(),
                     [this](uint32_t tier) { return HasDaysLeft(tier); });
}
uint32_t FirstChargeDataMgr::GetFirstChargeMaxDangwei() const {
  uint32_t highest = 1;
  for (uint32_t tier : m_danweiList) {
    // The last match wins and is the highest, as the list ascends. If tiers 1 and 2 have days left
    // and 3 is finished, the result is 2.
    if (HasDaysLeft(tier)) highest = tier;
  }
  return highest;
}
// True for an empty list as well, so before the configuration has come there is nothing to get.
bool FirstChargeDataMgr::IsGetAllReward() const {
  return std::all_of(m_danweiList.begin(), m_danweiList.end(),
                     [this](uint32_t tier) { return GetChargeData(tier)->IsGetAll(); });
}
bool FirstChargeDataMgr::CheckFirstRedPoint(uint32_t tier) const {
  const Ptr<const FirstChargeData> data = GetChargeData(tier);
  // Unlike HasDaysLeft this takes an unknown tier too, and answers false.
  return data && data->IsCanGet() && data->IsOpen();
}
bool FirstChargeDataMgr::CheckAllRedPoint() const {
  return std::any_of(m_danweiList.begin(), m_danweiList.end(),
                     [this](uint32_t tier) { return CheckFirstRedPoint(tier); });
}

bool FirstChargeDataMgr::IsNeedShowFirstCharge() const {
  return Saved<ActorSaveData>().IsNeedShowFirstCharge == 1;
}
void FirstChargeDataMgr::SetNeedShowFirstCharge(bool isNeeded) {
  Saved<ActorSaveData>().IsNeedShowFirstCharge = isNeeded ? 1 : 0;
  Saved<ActorSaveData>().Save();
}
