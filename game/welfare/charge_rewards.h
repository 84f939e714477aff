// Rewards for spending: for what was charged in all, for days on which the player has charged something, and for
// what he has spent of the game's own currencies.
#pragma once

#include "base/dict.h"
#include "base/list.h"
#include "base/ref.h"
#include "game/welfare/make_up_charge.h"

namespace net {
struct CSCumuConsumeActAwardRecord;
struct CSCumuConsumeActEntry;
struct CSCumuConsumeMoneyRecord;
struct CSCumuKJActEntry;
struct CSGetCumuConsumeConfRes;
struct CSGetCumuConsumeDataRes;
struct CSGetCumuKJConfRes;
struct CSGetCumuKJDataRes;
struct CSLianXuKJActCfgEntry;
struct CSNotifyLianXuKJActCfg;
struct CSNotifyLianXuKJActData;
struct CSNotifyLianXuKJAwardData;
}  // namespace net

class ChargeRewards {
 public:
  using ActivityType = ResDef::ActivityType;

  // --- For all that was charged
  void UpdataCumuChargeActEntry(const Ref<net::CSGetCumuKJConfRes>& notify);
  void UpdataCumuChargeActData(const Ref<net::CSGetCumuKJDataRes>& notify);
  List<Ref<net::CSCumuKJActEntry>> CumuKJActEntryList;
  int32_t CurCumuMoneyNum = 0;
  bool GetGiftIsRwardByDangwei(int32_t cumuMoneyNum) const { return m_cumuKJInfos.Contains(cumuMoneyNum); }
  bool CheckIsCanGetChargeEntry() const;

  // --- For days with a charge, in tiers of diamonds. A day may have a reward of its own, and one for so many
  // days.
  using Day = net::CSLianXuKJActCfgEntry;
  void UpdateLianXuChargeCfg(const Ref<net::CSNotifyLianXuKJActCfg>& notify);
  void UpdateLianXuChargeData(const Ref<net::CSNotifyLianXuKJActData>& notify);
  void UpdateLianXuChargeAwardData(const Ref<net::CSNotifyLianXuKJAwardData>& notify);
  const Dict<int32_t, List<Ref<Day>>>& GetLianXuChargeCfgDic() const { return m_lianXuKJCfgDIc; }
  int32_t LianxuKJEndTime = 0;

  bool CheckDayHasCharge(const Day& day) const;
  int32_t CheckDayHasChargeValue(const Day& day) const;
  bool CheckDailyHasAward(const Day& day) const;  // it is claimed
  bool CheckDayCanAward(const Day& day) const;
  bool CheckDayIsOpen(const Day& day) const;
  bool CheckDayIsDied(const Day& day) const;  // missed

  int32_t CheckDaysByDangWei(int32_t tier) const;  // with such a charge
  bool CheckTotalHasAward(int32_t tier, int32_t days) const;
  bool CheckCanGetTotalAward(int32_t tier, int32_t days) const;
  int32_t GetFinalDay(int32_t tier) const;  // with a reward for so many days; 0: none
  bool CheckCanAwardByDangWei(int32_t tier) const;
  bool CheckLianXuRedNode() const;

  // --- The same with days that can be made up for, by activity
  void UpdateBuQiLianChongActCfg(const Ref<net::CSNotifyBuQiLianXuKJActCfg>& notify);
  void UpdateBuQiLianChongParamCfg(const Ref<net::CSNotifyLianXuKJParamCfg>& notify);
  void UpdateBuQiLianChongActAwardData(const Ref<net::CSNotifyBQLianXuKJAwardData>& notify);
  void UpdateBuQiLianChongActData(const Ref<net::CSNotifyBuQiLianXuKJActData>& notify);
  Ref<BuQiLianXuKJActData> GetBuQiLianXuKJActData(ActivityType type) const;  // none until the server tells it
  bool IsCurBuQiLianChongHaveCanGet(ActivityType type) const;

  // --- For what was spent, by currency
  void UpdateConsumeGiftCfg(const Ref<net::CSGetCumuConsumeConfRes>& notify);
  void UpdateConsumeGiftData(const Ref<net::CSGetCumuConsumeDataRes>& notify);
  List<Ref<net::CSCumuConsumeActEntry>> ConsumeCfgList;
  Ref<net::CSCumuConsumeActAwardRecord> GetConsumeDataByCumuMoneyLv(int32_t level) const {
    return m_consumeDataDic.Get(level);
  }
  Ref<net::CSCumuConsumeMoneyRecord> GetConsumeMoneyDataByType(int32_t currency) const {
    return m_consumeMoneyDataDic.Get(currency);
  }
  bool CheckConsumeGiftRedNode() const;

 protected:
  void ForgetChargeRewards();

 private:
  BuQiLianXuKJActData& FindLianXuKJActData(uint32_t type);

  List<int32_t> m_cumuKJInfos;  // what is claimed

  Dict<int32_t, List<Ref<Day>>> m_lianXuKJCfgDIc;
  Dict<int32_t, int32_t> m_lianXuCharges;  // diamonds, by day
  bool m_isNextLianXuDayOpen = false;
  Ref<net::CSNotifyLianXuKJAwardData> m_lianXuKJAwardData;

  Dict<ActivityType, Ref<BuQiLianXuKJActData>> m_buqiLianxuKJActDic;

  Dict<int32_t, Ref<net::CSCumuConsumeActAwardRecord>> m_consumeDataDic;
  Dict<int32_t, Ref<net::CSCumuConsumeMoneyRecord>> m_consumeMoneyDataDic;
};
