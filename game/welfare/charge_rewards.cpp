/*
 * Stores the server's notices about rewards for charging and spending, and works out from them
 * what can be claimed. Configs, progress and claims arrive in separate notices, and each update
 * ends with a UI event. The checks compute their answer anew on every call from whatever has
 * arrived so far, and nothing derived is kept. The checks for a whole tier or group are built from
 * those for a single day or reward, so a change to a small check also moves the red dots.
 */
#include "game/welfare/charge_rewards.h"

#include "config/rows/activity.h"
#include "config/rows/function.h"
#include "game/data/activity_data_mgr.h"
#include "game/event/IWelfareUI.h"
#include "game/event/game_event.h"
#include "game/net/entries.h"
#include "proto/cumulative.h"
#include "proto/first_recharge.h"
#include "proto/make_up_recharge.h"
#include "proto/result.h"

using ResDef::ActivityType;
using ResDef::FuncType;

// --- for all that was charged

void ChargeRewards::UpdataCumuChargeActEntry(const Ref<net::CSGetCumuKJConfRes>& notify) {
  CumuKJActEntryList = Entries(notify->CumuKJActEntries, notify->EntryNum);
  GameEvent::Get<IWelfareUI>().UpdataTotalChargeData();
}
void ChargeRewards::UpdataCumuChargeActData(const Ref<net::CSGetCumuKJDataRes>& notify) {
  CurCumuMoneyNum = notify->CumuMoneyNum;
  m_cumuKJInfos.clear();
  for (const auto& claimed : Entries(notify->CumuKJActAwardRecord, notify->RecordNum)) {
    // A claimed gift is remembered by the amount that earns it, since GetGiftIsRwardByDangwei
    // looks it up by that amount.
    m_cumuKJInfos.push_back(claimed->CumuMoney);
  }
  GameEvent::Get<IWelfareUI>().UpdataTotalChargeData();
}
bool ChargeRewards::CheckIsCanGetChargeEntry() const {
  return IsOffered(FuncType::FUNC_TYPE_TOTAL_KJ, ActivityType::ACTIVITY_TYPE_KJ_GIFT) &&
         std::any_of(CumuKJActEntryList.begin(), CumuKJActEntryList.end(), [this](auto& entry) {
           // With 100 charged and gifts at 60, 100 and 200, of which 60 is claimed, the gift at
           // 100 makes this true. Once that is claimed too, the answer is false until the sum
           // reaches 200.
           return CurCumuMoneyNum >= entry->CumuMoneyNum && !GetGiftIsRwardByDangwei(entry->CumuMoneyNum);
         });
}

// --- for days with a charge

void ChargeRewards::UpdateLianXuChargeCfg(const Ref<net::CSNotifyLianXuKJActCfg>& notify) {
  m_lianXuKJCfgDIc.Clear();
  for (const auto& day : Entries(notify->LianXuKJActCfgList, notify->CfgCnt)) {
    // Grouped by tier of diamonds. Within a tier the days keep the order in which they were sent,
    // and GetFinalDay relies on it.
    m_lianXuKJCfgDIc[day->Diamond].push_back(day);
  }
  LianxuKJEndTime = notify->EndTime;
  GameEvent::Get<IWelfareUI>().RefreshLianXuCharge();
}
void ChargeRewards::UpdateLianXuChargeData(const Ref<net::CSNotifyLianXuKJActData>& notify) {
  m_lianXuCharges.Clear();
  for (const auto& charge : Entries(notify->DailyKJRecordList, notify->DailyKJRecordCnt)) {
    // A day without a charge needs its record too: CheckDayIsOpen and CheckDayIsDied take the
    // number of records for the number of the current day.
    m_lianXuCharges.Add(charge->Day, charge->Diamond);
  }
  m_isNextLianXuDayOpen = notify->IsOpenNextKJ != 0;
  GameEvent::Get<IWelfareUI>().RefreshLianXuCharge();
}
void ChargeRewards::UpdateLianXuChargeAwardData(const Ref<net::CSNotifyLianXuKJAwardData>& notify) {
  m_lianXuKJAwardData = notify;
  GameEvent::Get<IWelfareUI>().RefreshLianXuCharge();
}

bool ChargeRewards::CheckDayHasCharge(const Day& day) const {
  const int32_t* charged = m_lianXuCharges.Find(day.DayIdx);
  // A bigger charge also satisfies the smaller tiers: 100 diamonds on a day count for the tiers of
  // 60 and 100. A day without a record satisfies none.
  return charged && *charged >= day.Diamond;
}
int32_t ChargeRewards::CheckDayHasChargeValue(const Day& day) const { return m_lianXuCharges.Get(day.DayIdx); }
int32_t ChargeRewards::CheckDaysByDangWei(int32_t tier) const {
  // Counts days and does not add up diamonds, and the days need not follow each other: charges of
  // 60, 0 and 100 give 2 for the tier of 60 and 1 for the tier of 100.
  return static_cast<int32_t>(std::count_if(m_lianXuCharges.begin(), m_lianXuCharges.end(),
                                            [tier](auto& charge) { return charge.Value >= tier; }));
}

// Each reward is claimed for its day and its tier.
template <class Slots>
static bool IsListed(const Slots& claimed, int32_t count, int32_t day, int32_t tier) {
  // Kept in a variable so that begin() and end() below belong to the same list.
  const auto entries = Entries(claimed, count);
  return std::any_of(entries.begin(), entries.end(),
                     [&](auto& entry) { return entry->Day == day && entry->Diamond == tier; });
}
bool ChargeRewards::CheckDailyHasAward(const Day& day) const {
  return m_lianXuKJAwardData && IsListed(m_lianXuKJAwardData->DailyKJAwardRecordList,
                                         m_lianXuKJAwardData->DailyAwardRecordCnt, day.DayIdx, day.Diamond);
}
bool ChargeRewards::CheckTotalHasAward(int32_t tier, int32_t days) const {
  // In this list the Day of a record is compared with the required number of days, not with the
  // index of a single day.
  return m_lianXuKJAwardData && IsListed(m_lianXuKJAwardData->TotalKJAwardRecordList,
                                         m_lianXuKJAwardData->TotalAwardRecordCnt, days, tier);
}
bool ChargeRewards::CheckDayCanAward(const Day& day) const {
  // Until the award notice has arrived it is unknown what was claimed before, so no daily reward
  // is offered.
  return m_lianXuKJAwardData && CheckDayHasCharge(day) && !CheckDailyHasAward(day);
}

// The server has a record of each day that has begun. Whether the next day is open, it tells beside them.
bool ChargeRewards::CheckDayIsOpen(const Day& day) const {
  // With three records, day 3 gives 0 and is open, day 4 gives 1 and is open only if the server
  // has said so, and day 5 gives 2 and is closed.
  const int32_t ahead = day.DayIdx - m_lianXuCharges.Count();
  return ahead < 1 || (ahead == 1 && m_isNextLianXuDayOpen);
}
bool ChargeRewards::CheckDayIsDied(const Day& day) const {
  // A reward that was earned is never missed, however long ago its day was: it is either waiting
  // to be claimed or already claimed.
  if (CheckDayCanAward(day) || CheckDailyHasAward(day)) return false;
  const int32_t ahead = day.DayIdx - m_lianXuCharges.Count();
  // With three records, day 2 gives -1 and is missed. Day 3 is the current one and can still be
  // charged for, so it counts as missed only when the next day is open.
  return ahead < 0 || (ahead == 0 && m_isNextLianXuDayOpen);
}

bool ChargeRewards::CheckCanGetTotalAward(int32_t tier, int32_t days) const {
  return CheckDaysByDangWei(tier) >= days && !CheckTotalHasAward(tier, days);
}
static bool HasAwardForDays(const net::CSLianXuKJActCfgEntry& day) {
  return day.DaysBootyAwardList->AwardItemCnt > 0;
}
int32_t ChargeRewards::GetFinalDay(int32_t tier) const {
  int32_t last = 0;
  for (const Ref<Day>& day : m_lianXuKJCfgDIc.Get(tier)) {
    // The last match wins, so the result is the highest such day only if the config lists the days
    // in rising order.
    if (HasAwardForDays(*day)) last = day->DayIdx;
  }
  return last;
}
bool ChargeRewards::CheckCanAwardByDangWei(int32_t tier) const {
  const List<Ref<Day>>* days = m_lianXuKJCfgDIc.Find(tier);
  // One config entry can hold two rewards with different conditions. An entry with DayIdx 7 gives
  // its daily reward for a charge on day 7, but its reward for days once any 7 days have reached
  // the tier. A tier without a config has nothing to claim.
  return days && std::any_of(days->begin(), days->end(), [&](const Ref<Day>& day) {
           return CheckDayCanAward(*day) || (HasAwardForDays(*day) && CheckCanGetTotalAward(tier, day->DayIdx));
         });
}
bool ChargeRewards::CheckLianXuRedNode() const {
  return std::any_of(m_lianXuKJCfgDIc.begin(), m_lianXuKJCfgDIc.end(),
                     [this](auto& tier) { return CheckCanAwardByDangWei(tier.Key); });
}

// --- for days that can be made up for

BuQiLianXuKJActData& ChargeRewards::FindLianXuKJActData(uint32_t type) {
  // The first notice about an activity creates its record here, so the notices may come in any
  // order and each fills in its own part.
  Ref<BuQiLianXuKJActData>& data = m_buqiLianxuKJActDic[static_cast<ActivityType>(type)];
  if (!data) data = MakeRef<BuQiLianXuKJActData>();
  return *data;
}
void ChargeRewards::UpdateBuQiLianChongActCfg(const Ref<net::CSNotifyBuQiLianXuKJActCfg>& notify) {
  FindLianXuKJActData(notify->ActivityType).BuQiLianChongCfg = notify;
  GameEvent::Get<IWelfareUI>().UpdateSevenDayChargeData(static_cast<ActivityType>(notify->ActivityType));
}
void ChargeRewards::UpdateBuQiLianChongParamCfg(const Ref<net::CSNotifyLianXuKJParamCfg>& notify) {
  FindLianXuKJActData(notify->ActivityType).BuQiLianChongParamCfg = notify;
  GameEvent::Get<IWelfareUI>().UpdateSevenDayChargeData(static_cast<ActivityType>(notify->ActivityType));
}
void ChargeRewards::UpdateBuQiLianChongActAwardData(const Ref<net::CSNotifyBQLianXuKJAwardData>& notify) {
  FindLianXuKJActData(notify->ActivityType).BuQiLianChongAwardData = notify;
  GameEvent::Get<IWelfareUI>().UpdateSevenDayChargeData(static_cast<ActivityType>(notify->ActivityType));
}
void ChargeRewards::UpdateBuQiLianChongActData(const Ref<net::CSNotifyBuQiLianXuKJActData>& notify) {
  // Unlike the other three, this notice is not stored here as it came: the record's own method
  // takes it in.
  FindLianXuKJActData(notify->ActivityType).UpdateBuQiLianChongActData(*notify);
  GameEvent::Get<IWelfareUI>().UpdateSevenDayChargeData(static_cast<ActivityType>(notify->ActivityType));
}
Ref<BuQiLianXuKJActData> ChargeRewards::GetBuQiLianXuKJActData(ActivityType type) const {
  // Looks up without creating, so that asking about an activity does not leave an empty record
  // behind.
  return m_buqiLianxuKJActDic.Get(type);
}
bool ChargeRewards::IsCurBuQiLianChongHaveCanGet(ActivityType type) const {
  const Ref<BuQiLianXuKJActData> data = GetBuQiLianXuKJActData(type);
  return data && data->IsCurBuQiLianChongHaveCanGet();
}

// --- for what was spent

void ChargeRewards::UpdateConsumeGiftCfg(const Ref<net::CSGetCumuConsumeConfRes>& notify) {
  ConsumeCfgList = Entries(notify->CumuConsumeActEntries, notify->EntryNum);
  GameEvent::Get<IWelfareUI>().OnConsumeGiftConfigUpdate();
}
void ChargeRewards::UpdateConsumeGiftData(const Ref<net::CSGetCumuConsumeDataRes>& notify) {
  m_consumeDataDic.Clear();
  for (const auto& claimed : Entries(notify->CumuConsumeActAwardRecord, notify->AwardRecordNum)) {
    // If a level is listed twice, the later record replaces the earlier one.
    m_consumeDataDic[claimed->CumuMoneyLevel] = claimed;
  }
  m_consumeMoneyDataDic.Clear();
  for (const auto& spent : Entries(notify->CumuConsumeMoneyRecord, notify->CumuRecordNum)) {
    m_consumeMoneyDataDic[spent->CumuMoneyType] = spent;
  }
  GameEvent::Get<IWelfareUI>().OnConsumeGiftDataUpdate();
}
bool ChargeRewards::CheckConsumeGiftRedNode() const {
  if (!IsOffered(FuncType::FUNC_TYPE_TOTAL_CONSUME, ActivityType::ACTIVITY_TYPE_CONSUME_GIFT)) return false;
  return std::any_of(ConsumeCfgList.begin(), ConsumeCfgList.end(), [this](auto& entry) {
    const auto spent = GetConsumeMoneyDataByType(entry->CumuMoneyType);
    const auto claimed = GetConsumeDataByCumuMoneyLv(entry->CumuMoneyLevel);
    // What was spent counts by currency, what was claimed by level. With 500 spent in a currency,
    // a level that asks for 300 of it is claimable while it has no claim record or one whose
    // AwardTime is 0 or less; a level that asks for 800 is not. A currency without a record counts
    // as not reached.
    return spent && spent->CumuMoney >= entry->CumuMoneyNum && (!claimed || claimed->AwardTime <= 0);
  });
}

// The levels of spending stay until the next login tells them anew.
void ChargeRewards::ForgetChargeRewards() {
  CumuKJActEntryList.clear();
  m_cumuKJInfos.clear();
  CurCumuMoneyNum = LianxuKJEndTime = 0;
  m_lianXuKJCfgDIc.Clear();
  m_lianXuCharges.Clear();
  m_isNextLianXuDayOpen = false;
  // Back to null, so CheckDayCanAward offers nothing until a new award notice arrives.
  m_lianXuKJAwardData = nullptr;
  m_buqiLianxuKJActDic.Clear();
  m_consumeDataDic.Clear();
  m_consumeMoneyDataDic.Clear();
}
