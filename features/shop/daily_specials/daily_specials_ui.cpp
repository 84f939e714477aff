// The window of specials, its button on the main screen, and what the game learns of both.
#include "config/rows/activity.h"
#include "config/rows/function.h"
#include "config/rows/player_level.h"
#include "features/shop/daily_specials/pages.h"
#include "game/data/activity_data_mgr.h"
#include "game/event/IWelfareUI.h"
#include "game/event/game_event.h"
#include "game/func_open/func_open_mgr.h"
#include "game/red_point/red_points.h"
#include "game/welfare/welfare_data_mgr.h"
#include "game/welfare/welfare_net_mgr.h"
#include "proto/first_recharge.h"
#include "ui/currency/currency_display_block.h"
#include "ui/main_button/main_buttons.h"
#include "ui/tabs/activity_tabs.h"
#include "ui/window/ui_sys.h"
#include "ui/window/window_classes.h"

using ResDef::ActivityType;
using ResDef::FuncType;

namespace {
template <ActivityType Activity>
bool HasFreeGift() {
  return WelfareData().CheckLimitGiftRedByType(Activity);
}
// The page is there after the activity's end, too, while the player can claim what it owes him.
bool IsChargeThere() {
  return FuncOpenMgr::Instance().CheckFuncOpen(FuncType::FUNC_TYPE_LIANXU_KJ) &&
         (ActivityDataMgr::Instance().IsActivtyOpen(ActivityType::ACTIVITY_TYPE_DAILY_LIANXU_KJ) ||
          !WelfareData().GetLianXuChargeCfgDic().Empty());
}

constexpr int32_t PageOf(DailySpecialsActType page) { return static_cast<int32_t>(page); }
constexpr ActivityTab kTabs[] = {{.Page = PageOf(DailySpecialsActType::DailyTeHui),
                                  .Function = FuncType::FUNC_TYPE_DAILY_TEHUI_ACT,
                                  .Activity = ActivityType::ACTIVITY_TYPE_DAILY_TEHUI_ACT,
                                  .Bind = &BindPage<DailyTeHuiPage>,
                                  .IsRed = [] { return WelfareData().CheckDailyTeHuiActRed(); }},
                                 {.Page = PageOf(DailySpecialsActType::NewGift),
                                  .Function = FuncType::FUNC_TYPE_NEW_GIFT,
                                  .Activity = ActivityType::ACTIVITY_TYPE_NEW_GIFT,
                                  .Bind = &BindPage<DailyGiftPage>,
                                  .IsRed = &HasFreeGift<ActivityType::ACTIVITY_TYPE_NEW_GIFT>},
                                 {.Page = PageOf(DailySpecialsActType::DayGift),
                                  .Function = FuncType::FUNC_TYPE_DAILY_GIFT,
                                  .Activity = ActivityType::ACTIVITY_TYPE_DAY_GIFT,
                                  .Bind = &BindPage<DailyGiftPage>,
                                  .IsRed = &HasFreeGift<ActivityType::ACTIVITY_TYPE_DAY_GIFT>},
                                 {.Page = PageOf(DailySpecialsActType::WeekGift),
                                  .Function = FuncType::FUNC_TYPE_WEEKLY_GIFT,
                                  .Activity = ActivityType::ACTIVITY_TYPE_WEEK_GIFT,
                                  .Bind = &BindPage<DailyGiftPage>,
                                  .IsRed = &HasFreeGift<ActivityType::ACTIVITY_TYPE_WEEK_GIFT>},
                                 {.Page = PageOf(DailySpecialsActType::MonGift),
                                  .Function = FuncType::FUNC_TYPE_MONTHLY_GIFT,
                                  .Activity = ActivityType::ACTIVITY_TYPE_MONTH_GIFT,
                                  .Bind = &BindPage<DailyGiftPage>,
                                  .IsRed = &HasFreeGift<ActivityType::ACTIVITY_TYPE_MONTH_GIFT>},
                                 {.Page = PageOf(DailySpecialsActType::TotalRecharge),
                                  .Function = FuncType::FUNC_TYPE_TOTAL_KJ,
                                  .Activity = ActivityType::ACTIVITY_TYPE_KJ_GIFT,
                                  .Bind = &BindPage<TotalRechargePage>,
                                  .IsRed = [] { return WelfareData().CheckIsCanGetChargeEntry(); }},
                                 {.Page = PageOf(DailySpecialsActType::ConsumeGift),
                                  .Function = FuncType::FUNC_TYPE_TOTAL_CONSUME,
                                  .Activity = ActivityType::ACTIVITY_TYPE_CONSUME_GIFT,
                                  .Bind = &BindPage<ConsumeGiftPage>,
                                  .IsRed = [] { return WelfareData().CheckConsumeGiftRedNode(); }},
                                 {.Page = PageOf(DailySpecialsActType::LianXuGift),
                                  .Function = FuncType::FUNC_TYPE_LIANXU_KJ,
                                  .Activity = ActivityType::ACTIVITY_TYPE_DAILY_LIANXU_KJ,
                                  .Bind = &BindPage<DailyLianXuChargePage>,
                                  .IsThere = &IsChargeThere,
                                  .IsRed = [] { return WelfareData().CheckLianXuRedNode(); }}};

bool HasNews() { return IsAnyRed(kTabs); }
}  // namespace

struct DailySpecialsMainUI : Bound<DailySpecialsMainUI, DailySpecialsMainUIView, UIWindow> {
  ModalType GetModalType() override { return ModalType::NormalHaveClose; }
  void RegisterEvent() override {
    using Welfare = IWelfareUI_Event;
    AddUIEvent<&DailySpecialsMainUI::RefreshRed>(Welfare::UpdataTotalChargeData);
    AddUIEvent<&DailySpecialsMainUI::RefreshRed>(Welfare::OnConsumeGiftDataUpdate);
    AddUIEvent<&DailySpecialsMainUI::RefreshRed>(Welfare::RefreshLianXuCharge);
    AddUIEvent<&DailySpecialsMainUI::RefreshRed>(Welfare::UpdataLevelLimitGift);
    AddUIEvent<&DailySpecialsMainUI::RefreshRed>(Welfare::UpdateNewWelfareGift);
    AddUIEvent<&DailySpecialsMainUI::RefreshRed>(Welfare::OnDailyTeHuiActDataChange);
  }
  void OnCreate() override {
    using enum ResDef::CurrencyType;
    SetFit(m_go, true);
    CreateWidgetByType<CurrencyDisplayBlock>(m_rectCurrency)->SetShowType(CURRENCY_GOLD, CURRENCY_DIAMOND);
    m_tabs = MakeRef<ActivityTabs>(m_tfTabs, m_tfPages, this);
    m_tabs->Make(kTabs, m_itemTab);
    Init(DailySpecialsActType::DailyTeHui);
  }
  void OnAsked(const std::vector<int32_t>& numbers) override {
    if (!numbers.empty()) Init(static_cast<DailySpecialsActType>(numbers[0]));
  }
  void Init(DailySpecialsActType page) { m_tabs->ShowPage(PageOf(page)); }

 private:
  void RefreshRed() { m_tabs->RefreshRed(); }
  Ref<ActivityTabs> m_tabs;
};

// The button asks the server for what it doesn't tell by itself.
struct MainDailySpecialsBtn : MainLevelPageBtnBase {
  void Init(FuncType type) override {
    constexpr int32_t kOpenSound = 5;
    ClickSoundName = kOpenSound;
    MainLevelPageBtnBase::Init(type);
    WelfareNetMgr::Instance().SendGetCumuChargeConfReq();
    WelfareNetMgr::Instance().SendGetCumuChargeDataReq();
    WelfareNetMgr::Instance().GetCumuConsumeConfReq();
    WelfareNetMgr::Instance().GetCumuConsumeDataReq();
  }
  void OnClick() override {
    GameEvent::Get<IWelfareUI>().ShowDailySpecialsMainUI(DailySpecialsActType::DailyTeHui, 0);
  }
};

struct DailySpecialsUIController : IUiController {
  void RegUIMessage() override {
    GameEvent::AddListener<&DailySpecialsUIController::Show>(IWelfareUI_Event::ShowDailySpecialsMainUI, this);
  }
  void Show(DailySpecialsActType page, int32_t) {
    UISys::Mgr().ShowWindowAsync<DailySpecialsMainUI>([page](auto window) { window->Init(page); });
  }
};

void InGame_daily_specials() {
  RegisterWindows<DailySpecialsMainUI>();
  AddController<DailySpecialsUIController>();
  AddMainButton<MainDailySpecialsBtn>(FuncType::FUNC_TYPE_DAILY_SPECIALS, {MainButtonPlace::MiddleLeft, 20});
  AddRedPoint(FuncType::FUNC_TYPE_DAILY_SPECIALS, &HasNews, IWelfareUI_Event::OnConsumeGiftDataUpdate,
              IWelfareUI_Event::UpdataTotalChargeData, IWelfareUI_Event::RefreshLianXuCharge,
              IWelfareUI_Event::OnDailyTeHuiActDataChange, IWelfareUI_Event::UpdataLevelLimitGift,
              IWelfareUI_Event::UpdateNewWelfareGift);
}
