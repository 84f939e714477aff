// Seven days on which the player charges something; those that he has missed he may make up for. Several
// activities run one of these each.
#pragma once

#include "base/list.h"
#include "base/ref.h"

namespace ResDef {
enum class ActivityType : int32_t;
}
namespace net {
struct CSBuQiDailyKJRecordEntry;
struct CSBuQiLianXuKJActCfgEntry;
struct CSNotifyBQLianXuKJAwardData;
struct CSNotifyBuQiLianXuKJActCfg;
struct CSNotifyBuQiLianXuKJActData;
struct CSNotifyLianXuKJParamCfg;
}  // namespace net

enum class BuQiLianXuKJParam : int32_t { LianChongBuQiDay = 1 };

struct BuQiLianXuKJActData : RefCounted {
  // None until the server tells them.
  Ref<net::CSNotifyBuQiLianXuKJActCfg> BuQiLianChongCfg;
  Ref<net::CSNotifyBQLianXuKJAwardData> BuQiLianChongAwardData;
  Ref<net::CSNotifyLianXuKJParamCfg> BuQiLianChongParamCfg;
  List<Ref<net::CSBuQiDailyKJRecordEntry>> BuQiLianChongRecordList;

  using Day = net::CSBuQiLianXuKJActCfgEntry;

  void UpdateBuQiLianChongActData(const net::CSNotifyBuQiLianXuKJActData& notify);
  Ref<net::CSBuQiDailyKJRecordEntry> ChargeOf(int32_t day) const;  // none: he hasn't charged anything
  bool IsClaimed(const Day& day) const;
  bool CanClaim(const Day& day) const;
  bool IsCurBuQiLianChongHaveCanGet() const;
  // False when the activity has no such value.
  bool TryGetInt32BuQiLianXuChargeParamCfg(ResDef::ActivityType activity, BuQiLianXuKJParam param,
                                           int32_t& value) const;
};
