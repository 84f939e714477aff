// The window of the square wheel with its shop, and the button that leads there.
#include "config/rows/activity.h"
#include "config/rows/function.h"
#include "config/rows/player_level.h"
#include "features/events/square_wheel/pages.h"
#include "features/events/square_wheel/square_turn_table_data_mgr.h"
#include "game/data/activity_data_mgr.h"
#include "game/event/ICommUI.h"
#include "game/event/IShopLogicEvent.h"
#include "game/event/ISquareTurnTable.h"
#include "game/player/features.h"
#include "game/red_point/red_points.h"
#include "proto/square_turntable.h"
#include "ui/currency/currency_display_block.h"
#include "ui/main_button/main_buttons.h"
#include "ui/reward/get_reward_ui.h"
#include "ui/reward/rewards_after_battle.h"
#include "ui/tabs/switch_page_mgr.h"
#include "ui/window/ui_sys.h"
#include "ui/window/window_classes.h"

using ResDef::ActivityType;
using ResDef::FuncType;

namespace {
constexpr auto kFunction = FuncType::FUNC_TYPE_XIANJUNBAOKU;
}  // namespace

// --- the shop

SquareTurnTableCashPage::SquareTurnTableCashPage()
    : ExchangePage(kSquareWheel, FormatTimeType::DayHourMinSecType, 21001043) {}
void SquareTurnTableCashPage::OnCreate() {
  // The title is the same text as the shop's tab.
  if (Wheel().CfgData) m_textTitle->SetText(Wheel().CfgData->XianJunOpenCfgEntry->TabName2);
  ExchangePage::OnCreate();
}

// --- both together

struct SquareTurnTableUI : Bound<SquareTurnTableUI, SquareTurnTableUIView, UIWindow> {
  // The values number both the pages and their tabs, so they must fit the order in which MakePages
  // sets them up.
  enum Page : int32_t { kWheel, kShop };

  ModalType GetModalType() override { return ModalType::TransparentType; }
  bool PopsIn() override { return false; }
  void RegisterEvent() override {
    // Goes to OnData and not straight to RefreshRed, because the first update that completes the
    // data has to build the pages.
    AddUIEvent<&SquareTurnTableUI::OnData>(ISquareTurnTable_Event::UpdateData);
    RefreshOn<&SquareTurnTableUI::RefreshRed>(IShopLogicEvent_Event::OnShopItemChange,
                                              ICommUI_Event::OnActivityOpenChg);
  }
  void OnCreate() override {
    SetFit(m_rectContent, true);
    // If both messages are already stored, this builds the pages at once. Only when it couldn't is
    // the player told, if the activity is closed; otherwise the window waits empty for the data.
    OnData();
    if (!m_switchPageMgr) TellIfClosed(kSquareWheel, false);
  }
  void OnClickCloseBtn() {
    // Without pages there is no run to wait for, and the window closes at once. During a run the
    // first press only ends it and shows the prizes; the next one closes the window.
    const auto wheel = m_switchPageMgr ? m_switchPageMgr->GetChildPage<SquareTurnTablePage>() : nullptr;
    if (!wheel || wheel->IsCanCloseUI()) Close();
  }

 private:
  // The server may tell what is on the wheel only after the player has opened the window.
  void OnData() {
    // Configuration and player data come as separate messages in either order, so the pages wait
    // for both. Once they exist, later updates only refresh the red points here, and the pages
    // follow the same event themselves.
    if (!m_switchPageMgr && Wheel().CfgData && Wheel().Data) MakePages();
    RefreshRed();
  }
  void MakePages();
  void RefreshRed() {
    if (!m_switchPageMgr) return;
    m_switchPageMgr->SetTabRedNode(kWheel, Wheel().IsHaveRedPoint());
    // The shop's check doesn't look at the activity, so that is done here. The wheel's check does
    // it itself, and leaves reached boxes red after the end.
    const bool isOpen = ActivityDataMgr::Instance().IsActivtyOpenAndDelay(kSquareWheel);
    m_switchPageMgr->SetTabRedNode(kShop, isOpen && Wheel().IsHaveCashRedPoint());
  }
  Ref<SwitchPageMgr> m_switchPageMgr;
};

void SquareTurnTableUI::MakePages() {
  // Reads the configuration without a check, which holds because OnData calls this only when it is
  // there. The look is a reference into that configuration and is used only within this call.
  const net::CSXianJunOpenCfgEntry& look = *Wheel().CfgData->XianJunOpenCfgEntry;
  m_switchPageMgr = MakeRef<SwitchPageMgr>(m_rectTabContent, m_tfActivityNodeContent, this);
  m_switchPageMgr->BindChildPage<SquareTurnTablePage>(kWheel, look.TabName1);
  m_switchPageMgr->BindChildPage<SquareTurnTableCashPage>(kShop, look.TabName2);
  m_switchPageMgr->CreatTab<SwitchTabItem>(kWheel, m_itemTab, true, false);
  m_switchPageMgr->SetTabIcon(kWheel, look.TabIcon1_ON, look.TabIcon1_OFF);
  m_switchPageMgr->SetTabIcon(kShop, look.TabIcon2_ON, look.TabIcon2_OFF);
  // Shows diamonds, the stones of the shop, and the ticket that a turn costs, whose id comes from
  // the configuration.
  auto purse = CreateWidgetByType<CurrencyDisplayBlock>(m_rectCurrency);
  purse->SetShowType(ResDef::CurrencyType::CURRENCY_DIAMOND, ResDef::CurrencyType::CURRENCY_SQUARE_SHIXIN);
  purse->SetShowItemType(std::array{Wheel().CfgData->CostItemID});
}

// --- who asks for it

namespace {
struct MainLvPageSquareTurnTableBtn : MainLevelPageBtnBase {
  void RegisterEvent() override {
    // The configuration may come after the button was made. Then Init leaves the look as it is,
    // and this event sets icon and name later.
    AddUIEvent<&MainLvPageSquareTurnTableBtn::ShowLook>(ISquareTurnTable_Event::UpdateData);
  }
  void Init(FuncType type) override {
    MainLevelPageBtnBase::Init(type);
    ShowLook();
  }
  // Uses the same check as the shop's red point, which is wider than the one for the free turn, so
  // that the way to the window outlasts the turns.
  bool IsShown() override { return ActivityDataMgr::Instance().IsActivtyOpenAndDelay(kSquareWheel); }
  void OnClick() override { UISys::Mgr().ShowWindowAsync<SquareTurnTableUI>(); }

 private:
  void ShowLook() {
    if (!Wheel().CfgData) return;
    SetIcon(Wheel().CfgData->XianJunOpenCfgEntry->OpenIcon);
    SetName(Wheel().CfgData->XianJunOpenCfgEntry->OpenName);
  }
};
}  // namespace

// Connects the wheel to the rest of the game: its messages, window, main button and red point, and
// what must happen at logout. The button and the red point share one function type, which ties
// them together.
void InGame_square_wheel() {
  AddModule<SquareTurnTableNetMgr>();
  RegisterWindows<SquareTurnTableUI>();
  // The page handles this event only while it exists. This covers a reply that comes when there is
  // none, with the prizes taken from the reply itself.
  ShowPrizesWithout("SquareTurnTablePage", ISquareTurnTable_Event::TurnTable,
                    [](const auto& reply) { return reply->BootyAwardList; });
  AddMainButton<MainLvPageSquareTurnTableBtn>(kFunction, {MainButtonPlace::MiddleLeft, 100});
  AddRedPoint(
      kFunction, [] { return Wheel().IsHaveRedPoint(); }, ISquareTurnTable_Event::UpdateData);
  // The delegates below keep the address of the manager. It is the singleton, so the address
  // doesn't change between logins; Forget only empties it.
  auto& wheel = Wheel();
  Features().OnRoleLogout.Add(Delegate<void()>::Of<&SquareTurnTableDataMgr::Forget>(&wheel));
  // Stored under the same type that the page passes as the look of its prizes, so both must change
  // together.
  Features().IsBigReward[static_cast<int32_t>(ActivityRewardType::SquareTurnTable)] =
      Delegate<bool(int32_t)>::Of<&SquareTurnTableDataMgr::IsBigReward>(&wheel);
}
