// The festival of the day: words to exchange, tasks, a pass, and rewards for what players charge and spend. The
// server tells all of it and decides what is reached; IHolidayActUI tells what has changed. HolidayActNetMgr
// claims.
#pragma once

#include <string>

#include "base/dict.h"
#include "core/singleton/logic_sys.h"
#include "game/festival/festival_pass.h"

namespace net {
struct CSBootyAwardList;
struct CSFestCumuConsumeActAwardRecord;
struct CSFestCumuConsumeActEntry;
struct CSFestivalJiziCfgEntry;
struct CSFestivalMissionEntry;
struct CSGetFestCumuConsumeConfRes;
struct CSGetFestCumuConsumeDataRes;
struct CSGetFestCumuKJConfRes;
struct CSGetFestCumuKJDataRes;
struct CSGetFestRmbCumuKJConfRes;
struct CSGetFestRmbCumuKJDataRes;
struct CSNotifyFestActCfg;
struct CSNotifyFestivalJiziCfg;
struct CSNotifyFestivalJiziData;
struct CSNotifyFestivalMissionCfg;
struct CSNotifyFestivalMissionData;
struct CSNotifyFestivalMissionDegree;
struct FestivalMissionCfgEntry;
}  // namespace net

// Rewards for all that the player charges during the festival. A step is known by its amount.
struct FestivalCharges {
  struct Step {
    int32_t Amount = 0;
    Ref<net::CSBootyAwardList> Rewards;
    std::string Title;
  };
  List<Step> Steps;
  int32_t Charged = 0;
  List<int32_t> Claimed;

  bool IsClaimed(int32_t amount) const { return Claimed.Contains(amount); }
  bool CanClaim(int32_t amount) const { return Charged >= amount && !IsClaimed(amount); }
  bool CanClaimAny() const;
};

class HolidayActDataMgr : public BaseLogicSys<HolidayActDataMgr>, public FestivalPass {
 public:
  void OnRoleLogout() override;

  // --- Its look, also in festival_look.h; none: there is no festival (OnFestActCfgChange)
  void UpdateFestActCfg(const Ref<net::CSNotifyFestActCfg>& notify);
  Ref<net::CSNotifyFestActCfg> FestActCfg;

  // --- Charged: in the game's money, and in real money. The second one has a window, which asks for it
  // (UpdataTotalChargeData)
  void UpdateCumuChargeActEntry(const Ref<net::CSGetFestCumuKJConfRes>& notify);
  void UpdateCumuChargeActData(const Ref<net::CSGetFestCumuKJDataRes>& notify);
  void UpdateRmbCumuChargeActEntry(const Ref<net::CSGetFestRmbCumuKJConfRes>& notify);
  void UpdateRmbCumuChargeActData(const Ref<net::CSGetFestRmbCumuKJDataRes>& notify);
  const FestivalCharges& RmbCharges() const { return m_rmbCharges; }
  bool CheckIsCanGetChargeEntry() const;
  bool CheckIsCanGetRmbChargeEntry() const;

  // --- Spent, in steps of several currencies (UpdataLimitChargeData)
  using SpendStep = Ref<net::CSFestCumuConsumeActEntry>;
  void UpdateLimitChargeData(const Ref<net::CSGetFestCumuConsumeConfRes>& notify);
  void UpdateCumuConsumeData(const Ref<net::CSGetFestCumuConsumeDataRes>& notify);
  const List<SpendStep>& GetLimitChargeList() const { return m_limitChargeList; }
  int32_t CurCostActiveTime = 0;  // when it ends, in server seconds
  int32_t GetCostNumByCurrencyType(uint8_t type) const { return m_currencyCostDic.Get(type); }
  bool GetIsAwardByCostLevel(const net::CSFestCumuConsumeActEntry& step) const;  // it is claimed
  bool IsDone(const net::CSFestCumuConsumeActEntry& step) const;
  bool IsCumuConsumeHaveDoneActive() const;  // something can be claimed

  // --- Words, which are exchanged for gifts (UpdataCollectWordData)
  using Exchange = Ref<net::CSFestivalJiziCfgEntry>;
  void UpdataFestivalExchangeCfg(const Ref<net::CSNotifyFestivalJiziCfg>& notify);
  void UpdataFestivalExchangeData(const Ref<net::CSNotifyFestivalJiziData>& notify);
  const List<Exchange>& FestivalExchangeCfgList() const { return m_festivalExchangeCfg; }
  uint32_t GetGiftExchangeCountByDangwei(uint32_t tier) const { return m_festivalExchangeDataDic.Get(tier); }
  // Something that an exchange takes will be converted when the festival ends.
  bool IsShowConvertTips = false;
  // How often the player can make the exchange with what he has.
  uint32_t CanExchangeMaxCnt(const net::CSFestivalJiziCfgEntry& exchange) const;
  // Whether the exchange calls the player by a red point: he can make it, and it costs something.
  bool CheckCurEntryCanExchange(const net::CSFestivalJiziCfgEntry& exchange) const;
  bool CheckCanGetFestivalExchange() const;  // any of them, while the activity is open

  // --- Tasks, whose points open boxes (UpdateTaskUI)
  using Task = Ref<net::FestivalMissionCfgEntry>;
  void UpdateMissionEntryList(const Ref<net::CSNotifyFestivalMissionData>& notify);
  void UpdateMissionDegreeData(const Ref<net::CSNotifyFestivalMissionDegree>& notify);
  void UpdateMissionCfgList(const Ref<net::CSNotifyFestivalMissionCfg>& notify);
  List<Task> GetHolidayMissionCfgList() const;
  Ref<net::CSFestivalMissionEntry> GetHolidayMissionEntry(uint32_t missionId) const;  // none: nothing is known
  Ref<net::CSNotifyFestivalMissionCfg> MissionCfg;                                    // none until it is told
  Ref<net::CSNotifyFestivalMissionDegree> HolidayMissionDegreeData;                   // none until they are told
  bool CheckIsMissionHasRed() const;

 private:
  FestivalCharges m_charges, m_rmbCharges;

  List<SpendStep> m_limitChargeList;
  Dict<uint8_t, int32_t> m_currencyCostDic;
  Dict<int32_t, Ref<net::CSFestCumuConsumeActAwardRecord>> m_awardRecordDic;  // by step

  List<Exchange> m_festivalExchangeCfg;
  Dict<uint32_t, uint32_t> m_festivalExchangeDataDic;

  List<Ref<net::CSFestivalMissionEntry>> m_holidayMissionEntryList;
};
inline HolidayActDataMgr& HolidayActData() { return HolidayActDataMgr::Instance(); }
