/*
 * Answers, for one activity, which days were paid for, which rewards were claimed and which can be
 * claimed now. CanClaim joins the charge records with the award records by day, and the check over
 * the whole activity applies it to each configured day.
 */
#include "game/welfare/make_up_charge.h"

#include "game/net/entries.h"
#include "proto/make_up_recharge.h"

void BuQiLianXuKJActData::UpdateBuQiLianChongActData(const net::CSNotifyBuQiLianXuKJActData& notify) {
  BuQiLianChongRecordList = Entries(notify.DailyKJRecordList, notify.DailyKJRecordCnt);
}

// Of a day only the first record counts, here and below.
Ref<net::CSBuQiDailyKJRecordEntry> BuQiLianXuKJActData::ChargeOf(int32_t day) const {
  for (const auto& charge : BuQiLianChongRecordList) {
    if (charge->Day == day) return charge;
  }
  return nullptr;
}
bool BuQiLianXuKJActData::IsClaimed(const Day& day) const {
  // Without award data a day passes as unclaimed; callers that need certainty must test for the
  // data themselves.
  if (!BuQiLianChongAwardData) return false;
  for (const auto& claimed :
       Entries(BuQiLianChongAwardData->DailyKJAwardRecordList, BuQiLianChongAwardData->DailyAwardRecordCnt)) {
    // A claim covers its own price tier and lower ones: a record at 30 settles a day priced at 6,
    // but not one at 98.
    if (claimed->Day == day.DayIdx) return claimed->RMBDangWei >= day.RMBDangWei;
  }
  return false;
}
bool BuQiLianXuKJActData::CanClaim(const Day& day) const {
  const Ref<net::CSBuQiDailyKJRecordEntry> charge = ChargeOf(day.DayIdx);
  return charge && charge->RMB >= day.RMBDangWei && !IsClaimed(day);
}

bool BuQiLianXuKJActData::IsCurBuQiLianChongHaveCanGet() const {
  // The award data is required here because otherwise paid days would all look unclaimed and light
  // up wrongly.
  if (!BuQiLianChongCfg || !BuQiLianChongAwardData) return false;
  const auto days = Entries(BuQiLianChongCfg->LianXuKJActCfgList, BuQiLianChongCfg->CfgCnt);
  return std::any_of(days.begin(), days.end(), [this](auto& day) { return CanClaim(*day); });
}

bool BuQiLianXuKJActData::TryGetInt32BuQiLianXuChargeParamCfg(ResDef::ActivityType activity,
                                                              BuQiLianXuKJParam param, int32_t& value) const {
  // The value is overwritten with 0 even when the result is false, so a default set by the caller
  // is lost.
  value = 0;
  if (!BuQiLianChongParamCfg) return false;
  for (const auto& row : Entries(BuQiLianChongParamCfg->LianXuKJParamCfgList, BuQiLianChongParamCfg->CfgCnt)) {
    if (row->ActivityType != static_cast<int32_t>(activity) || row->FuncID != static_cast<int32_t>(param))
      continue;
    value = row->FuncVal;
    return true;
  }
  return false;
}
