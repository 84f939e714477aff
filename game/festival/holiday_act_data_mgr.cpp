/*
 * Keeps what the server last told of the festival and works out from it what the player can claim
 * or exchange. Configuration and progress come in separate messages; each Update method stores its
 * own part, and almost all of them then raise an IHolidayActUI event, on which windows can read
 * the data again. Nothing is marked as claimed here on a guess: claims, spent sums and finished
 * tasks change only when a message says so. The checks for red points combine both parts and
 * simply find nothing while the lists are empty.
 */
#include "game/festival/holiday_act_data_mgr.h"

#include "base/format.h"
#include "config/rows/activity.h"
#include "game/data/activity_data_mgr.h"
#include "game/event/IHolidayActUI.h"
#include "game/event/game_event.h"
#include "game/festival/festival_look.h"
#include "game/net/entries.h"
#include "game/player/current_player.h"
#include "game/player/player_data.h"
#include "proto/festival_mission.h"
#include "proto/festival_pass.h"
#include "proto/festival_recharge.h"
#include "proto/time_luck.h"

using ResDef::ActivityType;

namespace {
// A template, because the two kinds of charges come with different messages whose entries share
// these field names. It replaces the steps and leaves Charged and Claimed alone, so it doesn't
// matter whether steps or claims arrive first.
template <class Slots>
void ReadSteps(FestivalCharges& charges, const Slots& list, int32_t count) {
  charges.Steps.clear();
  for (const auto& step : Entries(list, count)) {
    charges.Steps.push_back({step->CumuMoneyNum, step->BootyAwardList, step->ShowText});
  }
}
// The counterpart of ReadSteps: it replaces the total and the claims and leaves Steps alone.
// Claims are kept as the amounts of their steps, which is what IsClaimed looks for.
template <class Slots>
void ReadClaims(FestivalCharges& charges, int32_t charged, const Slots& list, int32_t count) {
  charges.Charged = charged;
  charges.Claimed.clear();
  for (const auto& claim : Entries(list, count)) charges.Claimed.push_back(claim->CumuMoney);
}
}  // namespace

// Joins the name of the current look with a part: BottomFrame "spring" and part "title" give
// "spring_title". Without a look the result is empty, so callers must cope with an empty name.
std::string FestivalPicture(std::string_view part) {
  const auto& look = HolidayActData().FestActCfg;
  return look ? Format("{0}_{1}", look->BottomFrame, part) : "";
}

// The look belongs to the server, not to the player.
void HolidayActDataMgr::OnRoleLogout() {
  // All that follows belongs to the role that leaves; what stays would show up for the next one. A
  // new field that holds a player's data must be cleared here too. FestActCfg is left out on
  // purpose.
  ForgetPass();
  m_charges = m_rmbCharges = {};
  m_limitChargeList.clear();
  CurCostActiveTime = 0;
  m_currencyCostDic.Clear();
  m_awardRecordDic.Clear();
  m_festivalExchangeCfg.clear();
  m_festivalExchangeDataDic.Clear();
  IsShowConvertTips = false;
  m_holidayMissionEntryList.clear();
  MissionCfg = nullptr;
  HolidayMissionDegreeData = nullptr;
}
void HolidayActDataMgr::UpdateFestActCfg(const Ref<net::CSNotifyFestActCfg>& notify) {
  // Stored before the event, so that listeners who call FestivalPicture already get the new look.
  FestActCfg = notify;
  GameEvent::Get<IHolidayActUI>().OnFestActCfgChange();
}

// --- charged

bool FestivalCharges::CanClaimAny() const {
  // With Charged 100, Claimed {60} and steps of 60, 100 and 200, the step of 100 makes this true.
  // Once 100 is claimed as well it is false, since 200 isn't reached.
  return std::any_of(Steps.begin(), Steps.end(), [this](const Step& step) { return CanClaim(step.Amount); });
}
// Neither this nor UpdateCumuChargeActData raises an event, unlike the pair for real money;
// CheckIsCanGetChargeEntry sees the change when it is next called.
void HolidayActDataMgr::UpdateCumuChargeActEntry(const Ref<net::CSGetFestCumuKJConfRes>& notify) {
  ReadSteps(m_charges, notify->FestCumuKJActEntries, notify->EntryNum);
}
void HolidayActDataMgr::UpdateCumuChargeActData(const Ref<net::CSGetFestCumuKJDataRes>& notify) {
  ReadClaims(m_charges, notify->CumuMoneyNum, notify->FestCumuKJActAwardRecord, notify->RecordNum);
}
void HolidayActDataMgr::UpdateRmbCumuChargeActEntry(const Ref<net::CSGetFestRmbCumuKJConfRes>& notify) {
  ReadSteps(m_rmbCharges, notify->CumuKJActEntries, notify->EntryNum);
  // Steps and claims each raise this event, so a window that opened before either answer came is
  // told of both.
  GameEvent::Get<IHolidayActUI>().UpdataTotalChargeData();
}
void HolidayActDataMgr::UpdateRmbCumuChargeActData(const Ref<net::CSGetFestRmbCumuKJDataRes>& notify) {
  ReadClaims(m_rmbCharges, notify->CumuMoneyNum, notify->CumuKJActAwardRecord, notify->RecordNum);
  GameEvent::Get<IHolidayActUI>().UpdataTotalChargeData();
}
// The activity is asked as well, because m_charges keeps its content after the activity closes,
// until logout or the next message.
bool HolidayActDataMgr::CheckIsCanGetChargeEntry() const {
  return ActivityDataMgr::Instance().IsActivtyOpen(ActivityType::ACTIVITY_TYPE_FEST_CUMU_KJ) &&
         m_charges.CanClaimAny();
}
bool HolidayActDataMgr::CheckIsCanGetRmbChargeEntry() const {
  return ActivityDataMgr::Instance().IsActivtyOpen(ActivityType::ACTIVITY_TYPE_FEST_RMB_CUMU_KJ) &&
         m_rmbCharges.CanClaimAny();
}

// --- spent

void HolidayActDataMgr::UpdateLimitChargeData(const Ref<net::CSGetFestCumuConsumeConfRes>& notify) {
  m_limitChargeList = Entries(notify->FestCumuConsumeActEntries, notify->EntryNum);
  CurCostActiveTime = notify->EndTime;
  GameEvent::Get<IHolidayActUI>().UpdataLimitChargeData();
}
// Each message is the whole record: both dictionaries are rebuilt, and what it leaves out is gone.
// The event waits until both are filled, so that IsDone and GetIsAwardByCostLevel answer from the
// same message.
void HolidayActDataMgr::UpdateCumuConsumeData(const Ref<net::CSGetFestCumuConsumeDataRes>& notify) {
  m_currencyCostDic.Clear();
  for (const auto& spent : Entries(notify->FestCumuConsumeMoneyRecord, notify->CumuRecordNum)) {
    m_currencyCostDic[spent->CumuMoneyType] = spent->CumuMoney;
  }
  m_awardRecordDic.Clear();
  for (const auto& claim : Entries(notify->FestCumuConsumeActAwardRecord, notify->AwardRecordNum)) {
    m_awardRecordDic[claim->CumuMoneyLevel] = claim;
  }
  GameEvent::Get<IHolidayActUI>().UpdataLimitChargeData();
}
// A claim counts for the step as it was then.
bool HolidayActDataMgr::GetIsAwardByCostLevel(const net::CSFestCumuConsumeActEntry& step) const {
  // The level alone isn't enough. If level 2 was claimed at 500 and the server now sets level 2 at
  // 800, the amounts differ and the new step counts as unclaimed.
  const auto claim = m_awardRecordDic.Get(step.CumuMoneyLevel);
  return claim && claim->CumuMoneyType == step.CumuMoneyType && claim->CumuMoney == step.CumuMoneyNum;
}
// Each currency counts for itself. With 300 spent of type 1 and 900 of type 2, a step of 500 in
// type 1 isn't done.
bool HolidayActDataMgr::IsDone(const net::CSFestCumuConsumeActEntry& step) const {
  return GetCostNumByCurrencyType(step.CumuMoneyType) >= step.CumuMoneyNum;
}
bool HolidayActDataMgr::IsCumuConsumeHaveDoneActive() const {
  return std::any_of(m_limitChargeList.begin(), m_limitChargeList.end(),
                     [this](const SpendStep& step) { return IsDone(*step) && !GetIsAwardByCostLevel(*step); });
}

// --- words

void HolidayActDataMgr::UpdataFestivalExchangeCfg(const Ref<net::CSNotifyFestivalJiziCfg>& notify) {
  m_festivalExchangeCfg = Entries(notify->ConfigList, notify->ConfigCnt);
  const auto converted = Entries(notify->ItemConvertCfgList, notify->ItemConvertCfgCnt);
  // Compares all that the exchanges take with the items to be converted; one match is enough, and
  // |= keeps it while the rest are checked.
  for (const Exchange& exchange : m_festivalExchangeCfg) {
    for (const auto& taken : Entries(exchange->ConsumeList, exchange->ConsumeCnt)) {
      IsShowConvertTips |= std::ranges::any_of(
          converted, [&](const auto& item) { return static_cast<uint32_t>(item->ItemID) == taken->ItemID; });
    }
  }
  GameEvent::Get<IHolidayActUI>().UpdataCollectWordData();
}
void HolidayActDataMgr::UpdataFestivalExchangeData(const Ref<net::CSNotifyFestivalJiziData>& notify) {
  // Cleared first, so a tier that the message leaves out has no count from before.
  m_festivalExchangeDataDic.Clear();
  for (const auto& made : Entries(notify->GiftList, notify->GiftCnt)) {
    m_festivalExchangeDataDic[made->DangWei] = made->ExchangeCnt;
  }
  GameEvent::Get<IHolidayActUI>().UpdataCollectWordData();
}
// The smallest of what the limit leaves and what each cost allows. With a limit of 5 and 2 made, 3
// are left; a cost of 2 with 5 owned allows 2, a cost of 1 with 4 owned allows 4, so the result is
// 2.
uint32_t HolidayActDataMgr::CanExchangeMaxCnt(const net::CSFestivalJiziCfgEntry& exchange) const {
  const uint32_t made = GetGiftExchangeCountByDangwei(exchange.DangWei);
  // The limit must be tested before the subtraction below: the numbers are unsigned, and a count
  // above the limit would wrap to a huge one.
  if (!CurPlayer() || made >= exchange.ExchangeCnt) return 0;
  uint32_t count = exchange.ExchangeCnt - made;
  for (const auto& item : Entries(exchange.ConsumeList, exchange.ConsumeCnt)) {
    // A negative count becomes 0 before the cast, which would otherwise turn -1 into 4294967295.
    const auto owned = static_cast<uint32_t>(std::max(CurPlayer()->GetItemCountByItemId(item->ItemID), 0));
    // A cost of zero sets no bound, and skipping it avoids a division by zero.
    if (item->ItemCnt != 0) count = std::min(count, owned / item->ItemCnt);
  }
  return count;
}
bool HolidayActDataMgr::CheckCurEntryCanExchange(const net::CSFestivalJiziCfgEntry& exchange) const {
  // For an exchange without costs CanExchangeMaxCnt gives all that the limit leaves, so the costs
  // are tested here to keep it from raising a red point.
  return exchange.ConsumeCnt != 0 && CanExchangeMaxCnt(exchange) > 0;
}
bool HolidayActDataMgr::CheckCanGetFestivalExchange() const {
  return ActivityDataMgr::Instance().IsActivtyOpen(ResDef::ActivityType::ACTIVITY_TYPE_FESTIVAL_JIZI) &&
         std::any_of(m_festivalExchangeCfg.begin(), m_festivalExchangeCfg.end(),
                     [this](const Exchange& exchange) { return CheckCurEntryCanExchange(*exchange); });
}

// --- tasks

void HolidayActDataMgr::UpdateMissionEntryList(const Ref<net::CSNotifyFestivalMissionData>& notify) {
  const auto told = Entries(notify->FestivalMissionList, notify->FestivalMissionCnt);
  // A full list replaces everything, which also drops tasks that are no longer in it.
  if (notify->FullList == 1) {
    m_holidayMissionEntryList = told;
  } else {
    // Otherwise only the tasks that have changed are told. Each takes the place of the known one
    // with the same MissionID, so the order stays; a task that isn't in the list yet isn't added.
    for (const auto& entry : told) {
      std::replace_if(
          m_holidayMissionEntryList.begin(), m_holidayMissionEntryList.end(),
          [&](const auto& known) { return known->MissionID == entry->MissionID; }, entry);
    }
  }
  GameEvent::Get<IHolidayActUI>().UpdateTaskUI();
}
void HolidayActDataMgr::UpdateMissionDegreeData(const Ref<net::CSNotifyFestivalMissionDegree>& notify) {
  HolidayMissionDegreeData = notify;
  GameEvent::Get<IHolidayActUI>().UpdateTaskUI();
}
void HolidayActDataMgr::UpdateMissionCfgList(const Ref<net::CSNotifyFestivalMissionCfg>& notify) {
  MissionCfg = notify;
  GameEvent::Get<IHolidayActUI>().UpdateTaskUI();
}
// Builds a new list at each call, empty until the configuration has come; keep the result instead
// of calling this in a loop.
List<HolidayActDataMgr::Task> HolidayActDataMgr::GetHolidayMissionCfgList() const {
  return MissionCfg ? Entries(MissionCfg->MissionCfgList, MissionCfg->MissionCfgCnt) : List<Task>();
}
Ref<net::CSFestivalMissionEntry> HolidayActDataMgr::GetHolidayMissionEntry(uint32_t missionId) const {
  for (const auto& entry : m_holidayMissionEntryList) {
    if (entry->MissionID == missionId) return entry;
  }
  return nullptr;
}
bool HolidayActDataMgr::CheckIsMissionHasRed() const {
  // Completed but not yet drawn. The lambda is generic because it serves both tasks and boxes, so
  // both entry types need these two fields.
  const auto waits = [](const auto& entry) { return entry->CompleteTime != 0 && entry->HaveDrawn == 0; };
  const auto& tasks = m_holidayMissionEntryList;
  if (std::any_of(tasks.begin(), tasks.end(), waits)) return true;
  // Tested only after the tasks, so that a finished task still shows while the boxes aren't known.
  if (!HolidayMissionDegreeData) return false;
  const auto boxes = Entries(HolidayMissionDegreeData->ActiveAwardList, HolidayMissionDegreeData->ActiveAwardNum);
  return std::any_of(boxes.begin(), boxes.end(), waits);
}
