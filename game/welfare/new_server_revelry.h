// The second week of a new server: tasks and gifts for each day, and a reward for the whole day.
#pragma once

#include "base/dict.h"
#include "base/list.h"
#include "base/ref.h"
#include "core/singleton/logic_sys.h"

namespace net {
struct CSNotifySecondWeekActCfg;
struct CSNotifySecondWeekActData;
struct CSSecondWeekActAwardCfgEntry;
struct CSSecondWeekActCfgEntry;
struct CSSecondWeekActEntry;
struct CSSecondWeekActGiftCfgEntry;
}  // namespace net

class NewServerRevelryDataMgr : public DataCenterModule<NewServerRevelryDataMgr> {
 public:
  void OnRoleLogout() override;
  void UpdateCfg(const Ref<net::CSNotifySecondWeekActCfg>& notify);
  void UpdateData(const Ref<net::CSNotifySecondWeekActData>& notify);

  struct Day {
    List<Ref<net::CSSecondWeekActCfgEntry>> Tasks;
    List<Ref<net::CSSecondWeekActGiftCfgEntry>> Gifts;
    Ref<net::CSSecondWeekActAwardCfgEntry> Award;
  };
  List<uint32_t> DayList;  // days with tasks, ascending
  Dict<uint32_t, Day> Days;
  Dict<uint32_t, Ref<net::CSSecondWeekActEntry>> TaskData;
  Dict<uint32_t, uint32_t> GiftBuyCnt;
  Dict<uint32_t, bool> IsDayAwarded;
  uint32_t AllTaskCount = 0, AllCompleteCount = 0;  // claimed ones
};
