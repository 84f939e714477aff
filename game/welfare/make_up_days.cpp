/*
 * Builds the list of days that the interface shows for a make-up activity: the state of each day,
 * what was charged on it, today's price and a number of days left. GetMakeUpDays reads the
 * activity's data, sets up Rules with today's index and the make-up day, lets it judge each entry,
 * and then sorts the result.
 */
#include "game/welfare/make_up_days.h"

#include "game/net/entries.h"
#include "game/text/time_util.h"
#include "game/welfare/welfare_data_mgr.h"
#include "proto/make_up_recharge.h"

namespace {
using Entry = Ref<net::CSBuQiLianXuKJActCfgEntry>;

// How many of the server's days lie between that time and now.
int32_t DaysSince(uint32_t time) {
  constexpr int32_t kDay = 86400;
  const auto then = static_cast<int64_t>(TimeUtil::UTCToSvrLocalSec(time));
  // Both times are divided before the subtraction, so this counts midnights and not spans of 24
  // hours: from 23:59 to 00:01 is 1 day.
  return static_cast<int32_t>(TimeUtil::GetSvrLocalSec() / kDay - then / kDay);
}

// Data must have its BuQiLianChongCfg, which IsDone reads untested; GetMakeUpDays makes sure of
// it.
struct Rules {
  const BuQiLianXuKJActData& Data;
  int32_t Today = 0;      // the first day is 1
  int32_t MakeUpDay = 0;  // from that day on all days before it are open

  // Whether that day was paid for before today. Until MakeUpDay, the day after it opens only then.
  bool IsDone(int32_t day) const {
    for (const Entry& entry : Entries(Data.BuQiLianChongCfg->LianXuKJActCfgList, Data.BuQiLianChongCfg->CfgCnt)) {
      if (entry->DayIdx != day) continue;
      const auto charge = Data.ChargeOf(day);
      // A charge made today gives 0 days and doesn't count yet, so the following day opens after
      // midnight at the earliest.
      return charge && charge->RMB >= entry->RMBDangWei && DaysSince(charge->LastKJTime) != 0;
    }
    // A day that isn't configured blocks nothing. Thus day 1, which asks for day 0, is open from
    // the start.
    return true;
  }
  MakeUpDay::State StateOf(const net::CSBuQiLianXuKJActCfgEntry& day) const {
    if (Data.IsClaimed(day)) return MakeUpDay::Claimed;
    if (Data.CanClaim(day)) return MakeUpDay::CanClaim;
    // With a MakeUpDay of 5 and Today at 3, day 3 is open only if day 2 is done, and day 4 is
    // locked. From Today 5 on, the days up to today are open without that condition.
    const bool isLocked = day.DayIdx > Today || (Today < MakeUpDay && !IsDone(day.DayIdx - 1));
    return isLocked ? MakeUpDay::Locked : MakeUpDay::Open;
  }
};
}  // namespace

MakeUpDays GetMakeUpDays(ResDef::ActivityType activity) {
  const Ref<BuQiLianXuKJActData> data = WelfareData().GetBuQiLianXuKJActData(activity);
  if (!data || !data->BuQiLianChongCfg) return {};
  const net::CSNotifyBuQiLianXuKJActCfg& cfg = *data->BuQiLianChongCfg;
  Rules rules{*data, DaysSince(cfg.OpenTime) + 1};
  // If the parameter is missing, MakeUpDay becomes 0 and the days don't wait for one another.
  data->TryGetInt32BuQiLianXuChargeParamCfg(activity, BuQiLianXuKJParam::LianChongBuQiDay, rules.MakeUpDay);

  MakeUpDays days;
  for (const Entry& entry : Entries(cfg.LianXuKJActCfgList, cfg.CfgCnt)) {
    const auto charge = data->ChargeOf(entry->DayIdx);
    days.Days.push_back({rules.StateOf(*entry), entry, charge ? charge->RMB : 0});
  }
  const auto place = [](const MakeUpDay& day) {
    return day.Is == MakeUpDay::CanClaim ? 0 : day.Is == MakeUpDay::Claimed ? 2 : 1;
  };
  // Claimable days come first and claimed ones last; a stable sort keeps the configured order
  // within each group.
  std::stable_sort(days.Days.begin(), days.Days.end(), [&](auto& a, auto& b) { return place(a) < place(b); });

  if (days.Days.empty()) return days;
  const auto today = std::find_if(days.Days.begin(), days.Days.end(),
                                  [&](const MakeUpDay& day) { return day.Entry->DayIdx == rules.Today; });
  // When today matches no entry, the price of the first day after sorting is used. The list must
  // not be empty for that, hence the return above.
  days.Today = (today == days.Days.end() ? days.Days.front() : *today).Entry->RMBDangWei;
  if (data->BuQiLianChongAwardData && rules.Today >= rules.MakeUpDay) {
    constexpr uint32_t kDay = 86400;
    // Rounds up, so a last day that ends a second early still counts. With a length of 7 and a
    // MakeUpDay of 5, Left is 3; it doesn't fall below 1.
    const auto length = static_cast<int32_t>((cfg.EndTime - cfg.OpenTime + kDay - 1) / kDay);
    days.Left = std::max(length + 1 - rules.MakeUpDay, 1);
  }
  return days;
}
