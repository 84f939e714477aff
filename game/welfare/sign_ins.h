// Rewards for coming back day after day: every day, in a cycle of seven, during a festival, and for new players.
#pragma once

#include "base/dict.h"
#include "base/list.h"
#include "base/ref.h"

namespace net {
enum class CycleLoginActSignState : int32_t;
enum class SignInStateType : int32_t;
struct CSCycleLoginActCfgEntry;
struct CSFestivalSignActCfgEntry;
struct CSGetDailySignActDataRes;
struct CSNotifyCycleLoginActCfg;
struct CSNotifyCycleLoginActData;
struct CSNotifyFestivalSignActCfg;
struct CSNotifyFestivalSignActData;
struct CSNotifyLoginActCfg;
struct CSNotifyLoginActData;
struct CSSignActAwardDataEntry;
}  // namespace net

class SignIns {
 public:
  using State = net::SignInStateType;

  // --- During a festival
  void UpdtaFestivalSignActCfg(const Ref<net::CSNotifyFestivalSignActCfg>& notify);
  void UpdtaFestivalSignActData(const Ref<net::CSNotifyFestivalSignActData>& notify);
  List<Ref<net::CSFestivalSignActCfgEntry>> FestivalSignActCfgList;
  State GetFestivalSignStateByDay(uint32_t day) const;
  bool IsNeedFestivalSignRed() const;
  uint32_t FestivalDay() const;  // the last day that has begun; 0: none

  // --- In cycles of seven days, with a privilege that can be bought
  void UpdateSevenDayLoginActCfg(const Ref<net::CSNotifyCycleLoginActCfg>& notify);
  void UpdateSevenDayLoginActData(const Ref<net::CSNotifyCycleLoginActData>& notify);
  Ref<net::CSNotifyCycleLoginActCfg> SignCfg;  // none until the server tells it
  net::CycleLoginActSignState GetCycleLoginCfgState(const net::CSCycleLoginActCfgEntry& day) const;
  bool NeedCycleLoginRed() const { return CanSignDay != 0; }
  bool CycleLoginIsPay = false;
  double PrivilegeEndTime = 0;  // server seconds
  int32_t SignCnt = 0;          // days that are signed
  uint32_t CanSignDay = 0;      // 0: none
  uint32_t SignLastDay = 0;     // how many are still to come
  double EndTime = 0;           // of the cycle

  // --- Every day, with rewards for many of them
  void UpdateDailySignActCfg(const Ref<net::CSGetDailySignActDataRes>& notify);
  const List<Ref<net::CSSignActAwardDataEntry>>& GetDailySignInActAwardCfgs() const { return m_dailySignIns; }
  const List<Ref<net::CSSignActAwardDataEntry>>& GetTotalSignInActAwardCfgs() const { return m_totalSignIns; }
  State GetSelectDaySignInState(int32_t day) const;
  bool GetTotalCanSign() const;
  bool NeedDailyLoginRed() const;
  int32_t DailySignCnt = 0;
  int32_t CurCanSignDay = 0;  // 0: none. Also one that takes an advert
  double DailySignEndTime = 0;

  // --- The first days of new players: activity ACTIVITY_TYPE_SEVEN_LOGIN
  void UpdateNewPlayerLoginCfg(const Ref<net::CSNotifyLoginActCfg>& notify);
  void UpdateNewPlayerLoginData(const Ref<net::CSNotifyLoginActData>& notify);
  Ref<net::CSNotifyLoginActCfg> SevenDayLoginActCfg;  // none until the server tells it
  uint8_t GetSevenDayloginStatu(int32_t day) const { return m_newPlayerDays.Get(day); }  // LoginActSignStatus
  bool CheckSevenDayLoginRedPoint() const;
  bool CheckSevenDayLoginActIsOver() const;  // all rewards are claimed

 protected:
  void ForgetSignIns();

 private:
  Dict<uint32_t, uint8_t> m_festivalDays;
  Dict<uint32_t, uint8_t> m_cycleDays;
  Dict<int32_t, uint8_t> m_dailyDays;
  List<Ref<net::CSSignActAwardDataEntry>> m_dailySignIns, m_totalSignIns;
  Dict<int32_t, uint8_t> m_newPlayerDays;
};
