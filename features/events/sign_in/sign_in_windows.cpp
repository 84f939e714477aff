// The windows with sign-ins, and the buttons that lead there.
#include "config/rows/activity.h"
#include "config/rows/function.h"
#include "features/events/sign_in/login_reward.h"
#include "features/events/sign_in/new_player_login.h"
#include "features/events/sign_in/pages.h"
#include "game/data/activity_data_mgr.h"
#include "game/event/IWelfareUI.h"
#include "game/event/game_event.h"
#include "game/red_point/red_points.h"
#include "game/text/text_config_mgr.h"
#include "game/welfare/welfare_data_mgr.h"
#include "game/welfare/welfare_net_mgr.h"
#include "proto/daily_sign.h"
#include "proto/limited_gift.h"
#include "ui/main_button/main_buttons.h"
#include "ui/tabs/activity_tabs.h"
#include "ui/tabs/time_left.h"
#include "ui/window/ui_sys.h"
#include "ui/window/window_classes.h"

using ResDef::ActivityType;
using ResDef::FuncType;

namespace {
enum WelfarePageType : int32_t { SevenSign = 1, EveryDaySign };
constexpr ActivityTab kTabs[] = {
    {.Page = SevenSign,
     .Function = FuncType::FUNC_TYPE_SIGN,
     .Activity = ActivityType::ACTIVITY_TYPE_CYCLE_LOGIN_ACT,
     .Bind = &BindPage<SevenDayLoginPage>,
     .IsRed = [] { return WelfareData().NeedCycleLoginRed(); }},
    {.Page = EveryDaySign,
     .Function = FuncType::FUNC_TYPE_DAILY_SIGN,
     .Activity = ActivityType::ACTIVITY_TYPE_SIGN_ACT,
     .Bind = &BindPage<EveryDayLoginPage>,
     .IsRed = [] { return WelfareData().NeedDailyLoginRed(); }},
};
bool IsThere(const ActivityTab& tab) { return IsOffered(tab.Function, tab.Activity); }
}  // namespace

struct WelfareMainUI : Bound<WelfareMainUI, WelfareMainUIView, UIWindow> {
  ModalType GetModalType() override { return ModalType::NormalHaveClose; }
  void RegisterEvent() override {
    RefreshOn<&WelfareMainUI::RefreshRed>(IWelfareUI_Event::OnSevenDayLoginDataUpdata,
                                          IWelfareUI_Event::UpdateDailySignActCfg);
  }
  void OnCreate() override {
    constexpr int32_t kOpenSound = 207;
    UIButton::PlaySound(kOpenSound);
    m_tabs = MakeRef<ActivityTabs>(m_rectTabContent, m_tfPageNode, this);
    m_tabs->Make(kTabs, m_itemTab);
    m_tabs->ShowPage(SevenSign);
  }
  void OnAsked(const std::vector<int32_t>& numbers) override {
    if (!numbers.empty()) m_tabs->ShowPage(numbers[0]);
  }

 private:
  void RefreshRed() { m_tabs->RefreshRed(); }
  Ref<ActivityTabs> m_tabs;
};

// --- during a festival

enum class WelfareType : int32_t { Welfare_ContinueLogin = 3 };  // the only page of WelfareUI

// It opens by itself, once a day, and nothing leads back: so a tap beside it doesn't close it.
struct WelfareUI : Bound<WelfareUI, WelfareUIView, UIWindow> {
  void RegisterEvent() override { AddUIEvent<&WelfareUI::Refresh>(IWelfareUI_Event::UpdataFestivalSignData); }
  void OnCreate() override {
    constexpr int32_t kLeft = 21102001;
    ShowTimeLeft(m_textTime, ActivityType::ACTIVITY_TYPE_FESTIVAL_SIGN, kLeft, texts::kActivityIsOver);
    Refresh();
  }

 private:
  void Refresh();
  std::vector<Handle<ClaimRow>> m_days;
};

void WelfareUI::Refresh() {
  List<Ref<net::CSFestivalSignActCfgEntry>> days;
  if (ActivityDataMgr::Instance().IsActivtyOpen(ActivityType::ACTIVITY_TYPE_FESTIVAL_SIGN))
    days = WelfareData().FestivalSignActCfgList;
  std::stable_sort(days.begin(), days.end(), [](auto& a, auto& b) { return a->Days < b->Days; });
  ShowAll(m_days, days, m_tfDays, m_itemLogin, [&](auto& card, auto& each) {
    const uint32_t day = each->Days;
    const net::SignInStateType state = WelfareData().GetFestivalSignStateByDay(day);
    card.OnClaim =
        Delegate<void()>::Fn(&card, [day] { WelfareNetMgr::Instance().SendFestivalSignActSignReq(day); });
    card.Show({.Is = state == net::SignInStateType::SIGNIN_STATE_DONE  ? ClaimData::Claimed
                     : state == net::SignInStateType::SIGNIN_STATE_CAN ? ClaimData::CanClaim
                                                                       : ClaimData::Locked,
               .Title = each->Title,
               .Rewards = each->BootyAwardList});
  });
}

// --- who asks for them

struct SignInController : IUiController {
  void RegUIMessage() override {
    GameEvent::AddListener<&SignInController::ShowFestivalSignIn>(IWelfareUI_Event::ShowWelfareUI, this);
  }
  void ShowFestivalSignIn(WelfareType) { UISys::Mgr().ShowWindowAsync<WelfareUI>(); }
};

void InGame_sign_in() {
  AddModule<LoginRewardNetMgr>();
  AddSystem<LoginRewardDataMgr>();
  RegisterWindows<WelfareMainUI, WelfareUI, NewPlayerLoginUI>();
  AddController<SignInController>();

  constexpr int32_t kOpenSound = 5;
  AddMainButton(FuncType::FUNC_TYPE_HERO_WELFARE, {MainButtonPlace::MiddleRight, 100},
                {.Click = [] { UISys::Mgr().ShowWindowAsync<WelfareMainUI>(); },
                 .IsShown =
                     [] {
                       return IsThere(kTabs[0]) || IsOffered(FuncType::FUNC_TYPE_HERO_WELFARE,
                                                             ActivityType::ACTIVITY_TYPE_HERO_WELFARE);
                     },
                 .Sound = kOpenSound});
  AddRedPoint(
      FuncType::FUNC_TYPE_HERO_WELFARE, [] { return IsAnyRed(kTabs); },
      IWelfareUI_Event::OnSevenDayLoginDataUpdata, IWelfareUI_Event::UpdateDailySignActCfg);

  constexpr auto kNewPlayers = FuncType::FUNC_TYPE_SEVENDAY_LOGIN_ACT;
  AddMainButton(
      kNewPlayers, {MainButtonPlace::MiddleLeft, 70},
      {.Click = [] { UISys::Mgr().ShowWindowAsync<NewPlayerLoginUI>(); },
       .IsShown =
           [] { return WelfareData().SevenDayLoginActCfg && !WelfareData().CheckSevenDayLoginActIsOver(); }},
      IWelfareUI_Event::NewPlayerLoginDataUpdate, IWelfareUI_Event::NewPlayerLoginConfigUpdate);
  AddRedPoint(
      kNewPlayers, [] { return WelfareData().CheckSevenDayLoginRedPoint(); },
      IWelfareUI_Event::NewPlayerLoginDataUpdate);
}
