// The windows of both wheels with their shops, and the events that open them.
#include "config/rows/activity.h"
#include "config/rows/function.h"
#include "config/rows/player_level.h"
#include "core/singleton/game_parts.h"
#include "features/events/festival_wheels/pages.h"
#include "features/events/festival_wheels/prize_list.h"
#include "game/data/activity_data_mgr.h"
#include "game/event/ICelebrationUI.h"
#include "game/event/IShopLogicEvent.h"
#include "game/event/IWelfareUI.h"
#include "game/event/game_event.h"
#include "game/player/features.h"
#include "game/red_point/red_points.h"
#include "proto/celebration_config.h"
#include "ui/currency/currency_display_block.h"
#include "ui/main_button/main_buttons.h"
#include "ui/reward/get_reward_ui.h"
#include "ui/reward/rewards_after_battle.h"
#include "ui/tabs/switch_page_mgr.h"
#include "ui/window/ui_sys.h"
#include "ui/window/window_classes.h"

using ResDef::ActivityType;
using ResDef::FuncType;

enum class NewYearTurnType : int32_t { TurnTable, Cash };  // the pages that IWelfareUI.ShowNewYearTurnTable names

const WheelLook kFestivalWheel{.Activity = ActivityType::ACTIVITY_TYPE_FEST_TURNTABLE,
                               .WheelTab = 21108010,
                               .ShopTab = 21108013,
                               .WheelIcon = "xccj_tab_01",
                               .WheelIconOn = "xccj_tab_02",
                               .Rules = 21106001,
                               .Luck = 21108011,
                               .SkipTag = "CelebrationTurnTableUI",
                               .CellBack = "",
                               .Big = {548, 549},
                               .Other = 551};
const WheelLook kFashionWheel{.Activity = ActivityType::ACTIVITY_TYPE_INDEPENDENT_TURNTABLE,
                              .WheelTab = 21180027,
                              .ShopTab = 21180028,
                              .WheelIcon = "qszm_tab_01",
                              .WheelIconOn = "qszm_tab_02",
                              .Rules = 21160001,
                              .Luck = 21180007,
                              .SkipTag = "FashionTurntablePage",
                              .CellBack = "qszm_pz",
                              .Big = {655, 654},
                              .Other = 656};

namespace {
const CelebrationTurnTableDataMgr& Wheels() { return CelebrationTurnTableDataMgr::Instance(); }
constexpr int32_t kWheel = static_cast<int32_t>(NewYearTurnType::TurnTable);
constexpr int32_t kShop = static_cast<int32_t>(NewYearTurnType::Cash);

// Red points without a function: of the shop of the festival's wheel, and of the other wheel with its shop.
constexpr FuncType PlaceOf(FuncType function, int32_t tab) {
  return static_cast<FuncType>(-(2 * static_cast<int32_t>(function) + tab));
}
}  // namespace

struct WheelWindow : Bound<WheelWindow, NewYearTurnTableUIView, UIWindow> {
  WheelWindow(const WheelLook& look, FuncType function) : m_look(look), m_function(function) {}
  ModalType GetModalType() override { return ModalType::TransparentType; }
  void OnAsked(const std::vector<int32_t>& numbers) override {
    if (!numbers.empty()) m_pages->SwichPage(numbers.front());
  }
  void OnClickCloseBtn() {
    const auto wheel = m_pages->GetChildPageById<WheelPage>(kWheel);
    if (!wheel || wheel->IsCanCloseUI()) Close();
  }

 protected:
  template <class Wheel, class Shop>
  void Make();

 private:
  const WheelLook& m_look;
  const FuncType m_function;
  Ref<SwitchPageMgr> m_pages;
};

template <class Wheel, class Shop>
void WheelWindow::Make() {
  constexpr const char *kShopIcon = "xkxy_tab_06", *kShopIconOn = "xkxy_tab_05";
  SetFit(m_rectContent, true, 0, true);
  m_pages = MakeRef<SwitchPageMgr>(m_rectTabContent, m_tfActivityNodeContent, this);
  m_pages->BindChildPage<Wheel>(kWheel, m_look.WheelTab);
  m_pages->BindChildPage<Shop>(kShop, m_look.ShopTab);
  m_pages->CreatTab<SwitchTabItem>(kWheel, m_itemTab, true, false);
  m_pages->SetTabIcon(kWheel, m_look.WheelIconOn, m_look.WheelIcon);
  m_pages->SetTabIcon(kShop, kShopIconOn, kShopIcon);
  for (int32_t tab : {kWheel, kShop})
    ShowRedPoint(m_pages->GetTabById(tab)->FindChild("m_goRedNote"), PlaceOf(m_function, tab));
  const auto cfg = Wheels().CfgData(m_look.Activity);
  if (!cfg) return;
  const uint32_t more = Wheels().GetActParamByFuncID(m_look.Activity, CelebrationTurnTableDataMgr::kShownItem);
  auto purse = CreateWidgetByType<CurrencyDisplayBlock>(m_rectCurrency);
  purse->SetShowType(ResDef::CurrencyType::CURRENCY_DIAMOND);
  std::vector<int32_t> items{cfg->CostItemID};
  if (more != 0) items.push_back(static_cast<int32_t>(more));
  purse->SetShowItemType(items);
}

struct NewYearTurnTableUI : WheelWindow {
  NewYearTurnTableUI() : WheelWindow(kFestivalWheel, FuncType::FUNC_TYPE_CELE_ZHUANPAN) {}
  void OnCreate() override { Make<NewYearTurnTablePage, NewYearTurnTableCashPage>(); }
};
struct FashionTurntableUI : WheelWindow {
  FashionTurntableUI() : WheelWindow(kFashionWheel, FuncType::FUNC_TYPE_FASHION_TURNTABLE) {}
  void OnCreate() override { Make<FashionTurnTablePage, FashionTurnTableCashPage>(); }
};

namespace {
struct FestivalWheelController : IUiController {
  void RegUIMessage() override {
    GameEvent::AddListener<&FestivalWheelController::Show>(IWelfareUI_Event::ShowNewYearTurnTable, this);
  }
  void Show(NewYearTurnType page) {
    UISys::Mgr().ShowFullWindowAsync<NewYearTurnTableUI>(
        [=](auto window) { window->OnAsked({static_cast<int32_t>(page)}); });
  }
};

// A window may stay open longer than its wheel, and so may the celebration: this asks for the wheel itself.
bool IsOpen(ActivityType wheel) { return ActivityDataMgr::Instance().IsActivtyOpen(wheel); }
void AddWheel(std::string_view page, FuncType function, ActivityType wheel) {
  ShowPrizesWithout(page, ICelebrationUI_Event::TurnTableResult, [=](const auto& result) {
    return static_cast<ActivityType>(result->ActType) == wheel ? result->BootyAwardList : nullptr;
  });
  AddRedPoint(
      PlaceOf(function, kWheel), [=] { return IsOpen(wheel) && Wheels().IsHaveRedPoint(wheel); },
      ICelebrationUI_Event::UpdateTurntableData, ICelebrationUI_Event::UpdateTutntableCfg);
  AddRedPoint(
      PlaceOf(function, kShop), [=] { return IsOpen(wheel) && Wheels().IsHaveCashRedPoint(wheel); },
      ICelebrationUI_Event::UpdateTurntableData, ICelebrationUI_Event::UpdateTutntableCfg,
      IShopLogicEvent_Event::OnShopItemChange);
}
}  // namespace

void InGame_festival_wheels() {
  constexpr auto kFestival = FuncType::FUNC_TYPE_CELE_ZHUANPAN, kFashion = FuncType::FUNC_TYPE_FASHION_TURNTABLE;
  RegisterWindows<NewYearTurnTableUI, FashionTurntableUI, ActRewardDisPlayUI>();
  AddController<FestivalWheelController>();
  AddMainButton(kFashion, {MainButtonPlace::MiddleLeft, 160},
                {.Click = [] { UISys::Mgr().ShowFullWindowAsync<FashionTurntableUI>(); },
                 .IsShown = [] { return IsOffered(kFashion, kFashionWheel.Activity); }});
  AddWheel("NewYearTurnTablePage", kFestival, kFestivalWheel.Activity);
  AddWheel("FashionTurnTablePage", kFashion, kFashionWheel.Activity);
  // The festival's wheel has an entry in the scene of the celebration; the button of the other one never lights.
  AddRedPoint(kFestival, [] { return IsRed(PlaceOf(kFestival, kWheel)) || IsRed(PlaceOf(kFestival, kShop)); });
  Features().IsBigReward[static_cast<int32_t>(ActivityRewardType::CelebrationTurnTable)] =
      Delegate<bool(int32_t)>::Of<&CelebrationTurnTableDataMgr::IsBigReward>(
          &CelebrationTurnTableDataMgr::Instance());
}
