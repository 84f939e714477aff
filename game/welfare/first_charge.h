// The offer for those who pay for the first time: tiers that are unlocked by a purchase, or by what was charged in
// all. An unlocked tier gives a reward on each of some days.
#pragma once

#include "base/dict.h"
#include "base/list.h"
#include "base/ref.h"
#include "core/singleton/logic_sys.h"

namespace net {
struct CSFirstKJActCfgEntry;
struct CSFirstKJActDataEntry;
struct CSNotifyFirstKJActCfg;
struct CSNotifyFirstKJActData;
}  // namespace net

struct FirstChargeData {
  uint32_t DangWei = 0;
  Ref<net::CSFirstKJActCfgEntry> Cfg;  // none until the server tells them
  Ref<net::CSFirstKJActDataEntry> Data;

  bool IsOpen() const;      // for a role of this age
  bool IsActivate() const;  // paid for
  bool IsCanGet() const;    // the reward of today
  bool IsGetAll() const;    // also while nothing is known
};

class FirstChargeDataMgr : public DataCenterModule<FirstChargeDataMgr> {
 public:
  void OnRoleLogout() override;
  void UpdataFirstChargeCfg(const Ref<net::CSNotifyFirstKJActCfg>& notify);
  void UpdataFirstChargeData(const Ref<net::CSNotifyFirstKJActData>& notify);

  Ptr<const FirstChargeData> GetChargeData(uint32_t tier) const;  // none for an unknown one. Until the next notice
  const List<uint32_t>& GetDanWeiList() const { return m_danweiList; }  // ascending
  int32_t ChargeMaxCount = 0;                                           // how many tiers there are
  uint32_t TotalRmb = 0;                                                // charged in all

  bool HaveDrawFirCharge() const;             // an open tier has days left
  uint32_t GetFirstChargeMaxDangwei() const;  // the highest one of these; 1 when there is none
  bool IsGetAllReward() const;                // there is nothing more to get, now or later
  bool CheckFirstRedPoint(uint32_t tier) const;
  bool CheckAllRedPoint() const;

  // It pops up once by itself; kept for the role.
  bool IsNeedShowFirstCharge() const;
  void SetNeedShowFirstCharge(bool isNeeded);

 private:
  bool HasDaysLeft(uint32_t tier) const;

  Dict<uint32_t, FirstChargeData> m_firstKJCfgDic;
  List<uint32_t> m_danweiList;
};
inline FirstChargeDataMgr& FirstChargeOffer() { return FirstChargeDataMgr::Instance(); }
