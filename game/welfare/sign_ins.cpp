#include "game/welfare/sign_ins.h"

#include "config/rows/activity.h"
#include "game/data/activity_data_mgr.h"
#include "game/event/IWelfareUI.h"
#include "game/event/game_event.h"
#include "game/net/entries.h"
#include "game/text/param_config_mgr.h"
#include "game/text/time_util.h"
#include "proto/daily_sign.h"
#include "proto/limited_gift.h"
#include "proto/login_activity.h"
#include "proto/turntable.h"

using net::CycleLoginActSignState;
using net::SignInStateType;
using ResDef::ActivityType;

namespace {
constexpr int32_t kDay = 86400;
constexpr auto kClaimed = static_cast<uint8_t>(net::LoginActSignStatus::LOGIN_ACT_HAD_RECV_STATUS);
constexpr auto kCan = static_cast<uint8_t>(SignInStateType::SIGNIN_STATE_CAN);

template <class K>
bool HasDay(const Dict<K, uint8_t>& days, uint8_t state) {
  return std::any_of(days.begin(), days.end(), [state](auto& day) { return day.Value == state; });
}
template <class K>
SignInStateType StateOf(const Dict<K, uint8_t>& days, K day) {
  const uint8_t* state = days.Find(day);
  return state ? static_cast<SignInStateType>(*state) : SignInStateType::SIGNIN_STATE_CANNOT;
}
}  // namespace

// --- during a festival

void SignIns::UpdtaFestivalSignActCfg(const Ref<net::CSNotifyFestivalSignActCfg>& notify) {
  FestivalSignActCfgList = Entries(notify->ConfigList, notify->ConfigCnt);
  GameEvent::Get<IWelfareUI>().UpdataFestivalSignData();
}
void SignIns::UpdtaFestivalSignActData(const Ref<net::CSNotifyFestivalSignActData>& notify) {
  m_festivalDays.Clear();
  for (const auto& day : Entries(notify->FestivalSignActGiftList, notify->GiftCnt)) {
    m_festivalDays[day->Days] = day->State;
  }
  GameEvent::Get<IWelfareUI>().UpdataFestivalSignData();
}
SignInStateType SignIns::GetFestivalSignStateByDay(uint32_t day) const { return StateOf(m_festivalDays, day); }
bool SignIns::IsNeedFestivalSignRed() const {
  return ActivityDataMgr::Instance().IsActivtyOpen(ActivityType::ACTIVITY_TYPE_FESTIVAL_SIGN) &&
         HasDay(m_festivalDays, kCan);
}
uint32_t SignIns::FestivalDay() const {
  constexpr auto kAhead = static_cast<uint8_t>(SignInStateType::SIGNIN_STATE_CANNOT);
  uint32_t last = 0;
  for (const auto& [day, state] : m_festivalDays)
    if (state != kAhead) last = std::max(last, day);
  return last;
}

// --- in cycles of seven days

void SignIns::UpdateSevenDayLoginActCfg(const Ref<net::CSNotifyCycleLoginActCfg>& notify) {
  SignCfg = notify;
  GameEvent::Get<IWelfareUI>().OnSevenDayLoginConfigUpdate();
}
void SignIns::UpdateSevenDayLoginActData(const Ref<net::CSNotifyCycleLoginActData>& notify) {
  const int32_t now = TimeUtil::GetServerSeconds();
  PrivilegeEndTime = notify->EndTime;
  CycleLoginIsPay = now < PrivilegeEndTime;
  SignCnt = 0;
  CanSignDay = SignLastDay = 0;
  m_cycleDays.Clear();
  for (const auto& day : Entries(notify->DaysList, notify->DaysCnt)) {
    m_cycleDays[day->Days] = day->SignState;
    switch (static_cast<CycleLoginActSignState>(day->SignState)) {
      case CycleLoginActSignState::CYCLE_LOGIN_STATE_DONE: ++SignCnt; break;
      case CycleLoginActSignState::CYCLE_LOGIN_STATE_CAN_SIGN: CanSignDay = day->Days; break;
      case CycleLoginActSignState::CYCLE_LOGIN_STATE_NONE: ++SignLastDay; break;
      case CycleLoginActSignState::CYCLE_LOGIN_STATE_CAN_RESIGN: break;
    }
  }
  const int32_t dayBegins = ParamConfigMgr::Instance().GetIntParam(FuncIdDef::WeekResetTimeOffset);
  EndTime = now + TimeUtil::GetHowManySecondToNextTime(TimeUtil::GetSvrLocalSec(), dayBegins) +
            static_cast<double>(SignLastDay) * kDay;
  GameEvent::Get<IWelfareUI>().OnSevenDayLoginDataUpdata();
}
CycleLoginActSignState SignIns::GetCycleLoginCfgState(const net::CSCycleLoginActCfgEntry& day) const {
  return static_cast<CycleLoginActSignState>(m_cycleDays.Get(static_cast<uint32_t>(day.LoginDay)));
}

// --- every day

void SignIns::UpdateDailySignActCfg(const Ref<net::CSGetDailySignActDataRes>& notify) {
  DailySignCnt = notify->SignDay;
  CurCanSignDay = 0;
  m_dailyDays.Clear();
  m_dailySignIns.clear();
  int32_t daysToCome = 0;
  for (const auto& day : Entries(notify->SignAwardBootyList, notify->SignCnt)) {
    m_dailySignIns.push_back(day);
    m_dailyDays[day->Day] = day->State;
    const auto state = static_cast<SignInStateType>(day->State);
    if (state == SignInStateType::SIGNIN_STATE_CAN || state == SignInStateType::SIGNIN_STATE_CAN_AD_SIGN) {
      CurCanSignDay = day->Day;
    }
    if (state == SignInStateType::SIGNIN_STATE_CANNOT) ++daysToCome;
  }
  m_totalSignIns = Entries(notify->TotalSignAwardBootyList, notify->TotalSignAwardCnt);
  DailySignEndTime = static_cast<double>(daysToCome) * kDay + notify->RefreshTime +
                     ParamConfigMgr::Instance().GetIntParam(FuncIdDef::MonthResetTimeOffset);
  GameEvent::Get<IWelfareUI>().UpdateDailySignActCfg();
}
SignInStateType SignIns::GetSelectDaySignInState(int32_t day) const { return StateOf(m_dailyDays, day); }
bool SignIns::GetTotalCanSign() const {
  return std::any_of(m_totalSignIns.begin(), m_totalSignIns.end(),
                     [](auto& total) { return total->State == kCan; });
}
bool SignIns::NeedDailyLoginRed() const {
  return (CurCanSignDay > 0 && GetSelectDaySignInState(CurCanSignDay) == SignInStateType::SIGNIN_STATE_CAN) ||
         GetTotalCanSign();
}

// --- the first days of new players

static bool IsOfNewPlayers(uint32_t activity) {
  return activity == static_cast<uint32_t>(ActivityType::ACTIVITY_TYPE_SEVEN_LOGIN);
}
void SignIns::UpdateNewPlayerLoginCfg(const Ref<net::CSNotifyLoginActCfg>& notify) {
  if (!IsOfNewPlayers(notify->ActivityType)) return;
  SevenDayLoginActCfg = notify;
  GameEvent::Get<IWelfareUI>().NewPlayerLoginConfigUpdate();
}
void SignIns::UpdateNewPlayerLoginData(const Ref<net::CSNotifyLoginActData>& notify) {
  if (!IsOfNewPlayers(notify->ActivityType)) return;
  m_newPlayerDays.Clear();
  for (const auto& day : Entries(notify->LoginActList, notify->LoginActCnt)) {
    m_newPlayerDays[day->LoginDay] = day->LoginStatus;
  }
  GameEvent::Get<IWelfareUI>().NewPlayerLoginDataUpdate();
}
bool SignIns::CheckSevenDayLoginRedPoint() const {
  return HasDay(m_newPlayerDays, static_cast<uint8_t>(net::LoginActSignStatus::LOGIN_ACT_CAN_RECV_STATUS));
}
bool SignIns::CheckSevenDayLoginActIsOver() const {
  if (!SevenDayLoginActCfg) return false;
  const auto days = Entries(SevenDayLoginActCfg->LoginActList, SevenDayLoginActCfg->LoginActCnt);
  return std::all_of(days.begin(), days.end(),
                     [this](auto& day) { return GetSevenDayloginStatu(day->LoginDay) == kClaimed; });
}

// All but the cycle stays until the next login tells it anew.
void SignIns::ForgetSignIns() {
  SignCfg = nullptr;
  EndTime = 0;
  CycleLoginIsPay = false;
  SignCnt = 0;
  CanSignDay = 0;
  m_cycleDays.Clear();
}
