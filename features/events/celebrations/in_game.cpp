// Opens the windows of both events when others ask, and adds their red points and their buttons of the main
// screen.
#include <algorithm>

#include "config/rows/activity.h"
#include "core/singleton/game_parts.h"
#include "features/events/celebrations/cobrand_data_mgr.h"
#include "features/events/celebrations/red_points.h"
#include "features/events/celebrations/windows.h"
#include "game/charge_ladder/lucky_lei_chong_data_mgr.h"
#include "game/data/activity_data_mgr.h"
#include "game/event/ICobrandActUI.h"
#include "game/event/IHolidayActUI.h"
#include "game/event/ILuckyLeiChongUI.h"
#include "game/event/IShopLogicEvent.h"
#include "game/event/IWelfareUI.h"
#include "game/event/game_event.h"
#include "game/festival/holiday_act_data_mgr.h"
#include "game/func_open/func_open_mgr.h"
#include "game/red_point/red_points.h"
#include "game/text/tips.h"
#include "game/up_pool/up_pool_data_mgr.h"
#include "game/welfare/welfare_data_mgr.h"
#include "ui/gift/exchange_page.h"
#include "ui/main_button/main_buttons.h"
#include "ui/window/ui_sys.h"
#include "ui/window/window_classes.h"

using ResDef::ActivityType;
using ResDef::FuncType;

namespace {
bool IsFunctionOpen(FuncType function, bool tellsWhy) {
  return FuncOpenMgr::Instance().CheckFuncOpen(function, tellsWhy);
}

template <class Scene>
void ShowScene(const Celebration& celebration) {
  celebration.Theme() ? UISys::Mgr().ShowFullWindowAsync<Scene>() : ShowTip(kNothingOn);
}

struct CelebrationController : IUiController {
  void RegUIMessage() override {
    using Self = CelebrationController;
    GameEvent::AddListener<&Self::ShowCelebration>(IWelfareUI_Event::ShowCelebrationUI, this);
    GameEvent::AddListener<&Self::ShowPage>(IWelfareUI_Event::ShowCelebrationSubUI, this);
  }
  void ShowCelebration() {
    if (IsFunctionOpen(FuncType::FUNC_TYPE_CELE_MAIN, true)) ShowScene<CelebrationMainUI>(kCelebration);
  }
  void ShowPage(CelebrationSubPageType page) {
    if (!IsFunctionOpen(FuncType::FUNC_TYPE_CELE_MAIN, true)) return;
    UISys::Mgr().ShowFullWindowAsync<CelebrationSubMainUI>(
        [=](auto window) { window->OnAsked({static_cast<int32_t>(page)}); });
  }
};
struct CobrandUIController : IUiController {
  void RegUIMessage() override {
    using Self = CobrandUIController;
    GameEvent::AddListener<&Self::OnShowCobrandMainUI>(ICobrandActUI_Event::OnShowCobrandMainUI, this);
    GameEvent::AddListener<&Self::OnShowCobrandSubMainUI>(ICobrandActUI_Event::ShowCobrandSubUI, this);
  }
  void OnShowCobrandMainUI() { ShowScene<CobrandMainUI>(kCobrandEvent); }
  void OnShowCobrandSubMainUI(CobrandSubPageType page) {
    if (!IsFunctionOpen(FuncType::FUNC_TYPE_CO_BRAND_MAIN, true)) return;
    UISys::Mgr().ShowFullWindowAsync<CobrandSubMainUI>(
        [=](auto window) { window->OnAsked({static_cast<int32_t>(page)}); });
  }
};

// --- the buttons: they look and read as the server says

struct EventButton : MainLevelPageBtnBase {
  explicit EventButton(const Celebration& celebration) : m_celebration(celebration) {}
  void RegisterEvent() override {
    MainLevelPageBtnBase::RegisterEvent();
    AddUIEvent<&EventButton::OnChange>(*m_celebration.Changed);
  }
  // Events have long names: they take two lines of four letters, above which the icon makes room.
  void Init(FuncType function) override {
    constexpr float kLetter = 22, kTwoLines = 48, kIconUp = 8;
    m_textName->Size = kLetter;
    m_textName->Wrap = true;
    m_textName->LineSpacing = 0.85f;
    m_textName->Place = TextPlace::Bottom;
    m_textName->GetNode()->GetRect()->SizeDelta = {0, kTwoLines};
    m_imgIcon->GetNode()->GetRect()->Anchored.y += kIconUp;
    MainLevelPageBtnBase::Init(function);
    ShowLook();
  }
  void RefreshFestivalIcon() override { ShowLook(); }

 private:
  void OnChange() {
    ShowLook();
    CheckFuncOpen();
  }
  void ShowLook() {
    const auto theme = m_celebration.Theme();
    if (!theme) return;
    SetIcon(theme->Icon);
    SetName(theme->Name);
  }
  const Celebration& m_celebration;
};

struct MainLvPageCelebrationBtn : EventButton {
  MainLvPageCelebrationBtn() : EventButton(kCelebration) {}
  bool IsShown() override {
    using enum ResDef::FuncType;
    constexpr ActivityType kActivities[] = {
        ActivityType::ACTIVITY_TYPE_FESTIVAL_ZHANLING, ActivityType::ACTIVITY_TYPE_FEST_RMB_CUMU_KJ,
        ActivityType::ACTIVITY_TYPE_FEST_TURNTABLE, ActivityType::ACTIVITY_TYPE_FESTIVAL_LOGIN};
    constexpr FuncType kFunctions[] = {FUNC_TYPE_CELE_ZHUANPAN, FUNC_TYPE_CELE_LEICHONG, FUNC_TYPE_CELE_ZHANLING,
                                       FUNC_TYPE_CELE_SEVENDAYLOGIN, FUNC_TYPE_CELE_MAIN};
    return kCelebration.Theme() &&
           std::any_of(
               std::begin(kActivities), std::end(kActivities),
               [](ActivityType type) { return ActivityDataMgr::Instance().IsActivtyOpenAndDelay(type); }) &&
           std::any_of(std::begin(kFunctions), std::end(kFunctions),
                       [](FuncType function) { return IsFunctionOpen(function, false); });
  }
  void OnClick() override { GameEvent::Get<IWelfareUI>().ShowCelebrationUI(); }
};
struct MainLvCobrandActBtn : EventButton {
  MainLvCobrandActBtn() : EventButton(kCobrandEvent) {}
  bool IsShown() override {
    return IsOffered(FuncType::FUNC_TYPE_CO_BRAND_SYS, ActivityType::ACTIVITY_TYPE_CO_BRAND);
  }
  void OnClick() override { GameEvent::Get<ICobrandActUI>().OnShowCobrandMainUI(); }
};

// --- the red points

template <ActivityType Activity>
bool HasDay() {
  return UpPoolData().HaveLoginWelfareRewardToGet(Activity);
}
template <ActivityType Activity>
bool HasCharge() {
  return WelfareData().IsCurBuQiLianChongHaveCanGet(Activity);
}
bool HasLevel() { return HolidayActData().IsShowFestivalZlRed(); }
bool HasStep() { return HolidayActData().CheckIsCanGetRmbChargeEntry(); }

// A red point for a page, lit only while the page is there.
template <class... E>
void AddPageRed(FuncType page, ActivityType activity, bool (*isRed)(), E... events) {
  AddRedPoint(
      page, [=] { return IsOffered(page, activity) && isRed(); }, events...);
}

void AddRedPoints() {
  using enum FuncType;
  using enum ActivityType;
  const auto& days = IWelfareUI_Event::OnLoginWelfareDataUpdata;
  const auto& dayList = IWelfareUI_Event::OnLoginWelfareConfigUpdate;
  const auto& charges = IWelfareUI_Event::UpdateSevenDayChargeData;
  const auto& pass = IHolidayActUI_Event::OnFestivalZlDataChange;
  const auto& levels = IHolidayActUI_Event::OnFestActCfgChange;
  AddPageRed(FUNC_TYPE_CELE_SEVENDAYLOGIN, ACTIVITY_TYPE_FESTIVAL_LOGIN, &HasDay<ACTIVITY_TYPE_FESTIVAL_LOGIN>,
             days, dayList);
  AddPageRed(FUNC_TYPE_CELE_LEICHONG, ACTIVITY_TYPE_FEST_RMB_CUMU_KJ, &HasStep,
             IHolidayActUI_Event::UpdataTotalChargeData);
  AddPageRed(FUNC_TYPE_CELE_ZHANLING, ACTIVITY_TYPE_FESTIVAL_ZHANLING, &HasLevel, pass, levels);
  AddPageRed(FUNC_TYPE_CELE_EVERY_DAY_LEICHONG, ACTIVITY_TYPE_SPRING_BUQI_LIANXU_KJ_ACT,
             &HasCharge<ACTIVITY_TYPE_SPRING_BUQI_LIANXU_KJ_ACT>, charges);
  AddRedPoint(kAllPagesRed, [] {
    return IsRed(FUNC_TYPE_CELE_SEVENDAYLOGIN) || IsRed(FUNC_TYPE_CELE_LEICHONG) ||
           IsRed(FUNC_TYPE_CELE_ZHANLING) || IsRed(FUNC_TYPE_CELE_EVERY_DAY_LEICHONG);
  });
  AddRedPoint(FUNC_TYPE_CELE_MAIN, [] { return IsRed(kAllPagesRed) || IsRed(FUNC_TYPE_CELE_ZHUANPAN); });

  AddPageRed(FUNC_TYPE_CO_BRAND_QIANDAO, ACTIVITY_TYPE_CO_BRAND_LOGIN, &HasDay<ACTIVITY_TYPE_CO_BRAND_LOGIN>, days,
             dayList);
  AddPageRed(
      FUNC_TYPE_CO_BRAND_CUMUKJ, ACTIVITY_TYPE_CO_BRAND_CUMU_KJ,
      [] { return LuckyLeiChongData().IsShowRedPoint(ACTIVITY_TYPE_CO_BRAND_CUMU_KJ); },
      ILuckyLeiChongUI_Event::OnUpdateData);
  AddPageRed(FUNC_TYPE_CO_BRAND_ZHANGLING, ACTIVITY_TYPE_CO_BRAND_ZHANLING, &HasLevel, pass, levels);
  AddPageRed(FUNC_TYPE_CO_BRAND_LIANXUKJ, ACTIVITY_TYPE_CO_BRAND_BUQI_LIANXU_KJ_ACT,
             &HasCharge<ACTIVITY_TYPE_CO_BRAND_BUQI_LIANXU_KJ_ACT>, charges);
  AddPageRed(
      FUNC_TYPE_CO_BRAND_SHOP, ACTIVITY_TYPE_CO_BRAND_ACT_SHOP,
      [] { return HasFreeGoods(ACTIVITY_TYPE_CO_BRAND_ACT_SHOP); }, IShopLogicEvent_Event::UpdateActivityShopCfg,
      IShopLogicEvent_Event::UpdateActivityShopData);
}
}  // namespace

void InGame_celebrations() {
  AddSystem<CobrandDataMgr>();
  AddModule<CobrandNetMgr>();
  AddController<CelebrationController, CobrandUIController>();
  RegisterWindows<CelebrationMainUI, CobrandMainUI, CelebrationSubMainUI, CobrandSubMainUI>();
  AddMainButton<MainLvPageCelebrationBtn>(FuncType::FUNC_TYPE_CELE_MAIN, {MainButtonPlace::MiddleLeft, 150});
  AddMainButton<MainLvCobrandActBtn>(FuncType::FUNC_TYPE_CO_BRAND_SYS, {MainButtonPlace::MiddleLeft, 210});
  AddRedPoints();
}
