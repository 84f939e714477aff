// The window with privileges, and the events that open it.
#include "config/rows/activity.h"
#include "config/rows/effect.h"
#include "config/rows/function.h"
#include "core/package/mini_game_lib.h"
#include "features/shop/benefits/pages.h"
#include "features/shop/passes/pass_page.h"
#include "game/benefit/benefits.h"
#include "game/data/activity_data_mgr.h"
#include "game/event/IActorLogicEvent.h"
#include "game/event/IWelfareUI.h"
#include "game/event/ImonthlyCard.h"
#include "game/event/super_welfare_page.h"
#include "game/passes/ti_li_zhan_ling_data_mgr.h"
#include "game/red_point/red_points.h"
#include "game/welfare/welfare_data_mgr.h"
#include "ui/main_button/main_buttons.h"
#include "ui/window/ui_sys.h"
#include "ui/window/window_classes.h"

using ResDef::ActivityType;
using ResDef::FuncType;

// Adds no behaviour to PassPage: the growth fund is described by the data passed to its
// constructor.
struct GrowFundPage : PassPage {
  GrowFundPage()
      : PassPage({.Activity = ActivityType::ACTIVITY_TYPE_GROWTH_FUND,
                  .TimeText = 21001324,
                  .OwnedText = 21001323,
                  .NextText = 20900001,
                  .LastText = 20900002,
                  .HasTotal = false,
                  .Rows = ResDef::AnimationHelperType::TiLiZhanLingUIBase,
                  .Reached = {"FFBF5A"_rgb, "FFF888"_rgb, "65391E"_rgb},
                  .Ahead = {"FFE476"_rgb, "FFE476"_rgb, "724518"_rgb}}) {}
};

namespace {
constexpr int32_t IdOf(SuperWelfarePageType page) { return static_cast<int32_t>(page); }
constexpr auto kFund = ActivityType::ACTIVITY_TYPE_GROWTH_FUND;
constexpr auto kCards = ActivityType::ACTIVITY_TYPE_MONTH_CARD_ACT;

const ActivityTab kTabs[] = {
    {.Page = IdOf(SuperWelfarePageType::MonthlyCard),
     .Function = FuncType::FUNC_TYPE_MONTHLY_CARD,
     .Activity = kCards,
     .Bind = &BindPage<MonthlyCardPage>},
    {.Page = IdOf(SuperWelfarePageType::GrowFund),
     .Function = FuncType::FUNC_TYPE_GROW_FUND,
     .Activity = kFund,
     .Bind = &BindPage<GrowFundPage>,
     .IsRed = [] { return PassRed(kFund); }},
    {.Page = IdOf(SuperWelfarePageType::AdCard),
     .Function = FuncType::FUNC_TYPE_AD_CARD,
     .Activity = ActivityType::ACTIVITY_TYPE_AD_TEQUAN,
     .Bind = &BindPage<AdCardPage>},
    {.Page = IdOf(SuperWelfarePageType::WXLaXin),
     .Function = FuncType::FUNC_TYPE_WX_LAXING,
     .Activity = ActivityType::ACTIVITY_TYPE_KZP_INVITE,
     .Bind = &BindPage<WXLaXinPage>,
     .IsThere =
         [] {
           // This tab needs a mini game as well as the offer of the function and its activity.
           return MiniGameLib::IsMiniGame() &&
                  IsOffered(FuncType::FUNC_TYPE_WX_LAXING, ActivityType::ACTIVITY_TYPE_KZP_INVITE);
         },
     .IsRed = [] { return WelfareData().IsShowRedNode(); }},
};
// The tabs of a scene. In a battle there is only the card that spares adverts.
std::span<const ActivityTab> TabsOf(SuperWelfareUIScene scene) {
  // A position in kTabs, not a page ID, so it must follow any change in the order of the tabs.
  constexpr size_t kAdCard = 2;
  const std::span<const ActivityTab> tabs(kTabs);
  return scene == SuperWelfareUIScene::Battle ? tabs.subspan(kAdCard, 1) : tabs;
}
}  // namespace

// Holds the tabs and keeps their red points up to date. The tabs are made by the first ShowPage,
// not on creation, because their set depends on the scene; until then RefreshRed returns early,
// and a change of the cards is just remembered in m_cardsHaveChanged. Later calls of ShowPage turn
// to another page of the same tabs.
struct SuperWelfareMainUI : Bound<SuperWelfareMainUI, SuperWelfareMainUIView, UIWindow> {
  bool PopsIn() override { return false; }
  void RegisterEvent() override {
    AddUIEvent<&SuperWelfareMainUI::OnCards>(ImonthlyCard_Event::OnMonthlyDataChange);
    AddUIEvent<&SuperWelfareMainUI::OnPass>(IWelfareUI_Event::UpdateTiLiZhanLingData);
    AddUIEvent<&SuperWelfareMainUI::RefreshRed>(IWelfareUI_Event::OnWechatInviteDataChange);
    // The score of the month cards is a currency, so the red points are refreshed when money
    // changes as well.
    AddMoneyEvent<&SuperWelfareMainUI::RefreshRed>();
  }
  // The window keeps the tabs of the scene that opened it first.
  void ShowPage(SuperWelfarePageType page, SuperWelfareUIScene scene) {
    if (!m_tabs) {
      m_tabs = MakeRef<ActivityTabs>(m_rectTabContent, m_tfPageRoot, this);
      m_tabs->Make(TabsOf(scene), m_itemTab);
      m_tabs->ShowPage(IdOf(page));
    }
    // On a later call, a page outside the kept tabs is passed over: a window first opened in a
    // battle has no tab for MonthlyCard, so the page on show stays.
    if (m_tabs->HasPage(IdOf(page))) m_tabs->ShowPage(IdOf(page));
    RefreshRed();
  }

 private:
  void RefreshRed() {
    if (!m_tabs) return;
    m_tabs->RefreshRed();
    // The tab of the month cards has a red point only for news that come while the player looks on.
    const bool hasNews = m_cardsHaveChanged && MonthlyCards().CheckHaveRed();
    m_tabs->SetTabRedNode(IdOf(SuperWelfarePageType::MonthlyCard), hasNews);
  }
  void OnPass(ActivityType activity) {
    if (activity == kFund) RefreshRed();
  }
  void OnCards() {
    m_cardsHaveChanged = true;
    RefreshRed();
  }

  Ref<ActivityTabs> m_tabs;
  bool m_cardsHaveChanged = false;
};

namespace {
// Turns the welfare events into the window; both go through ShowInScene, Show with the Normal
// scene.
struct SuperWelfareController : IUiController {
  void RegUIMessage() override {
    using Self = SuperWelfareController;
    GameEvent::AddListener<&Self::Show>(IWelfareUI_Event::ShowSuperWelfareUI, this);
    GameEvent::AddListener<&Self::ShowInScene>(IWelfareUI_Event::ShowSuperWelfareUIByScene, this);
  }
  void Show(SuperWelfarePageType page) { ShowInScene(page, SuperWelfareUIScene::Normal); }
  void ShowInScene(SuperWelfarePageType page, SuperWelfareUIScene scene) {
    // The window may arrive after this call has returned, so page and scene are captured by value.
    UISys::Mgr().ShowWindowAsync<SuperWelfareMainUI>([=](auto window) { window->ShowPage(page, scene); });
  }
};
}  // namespace

// Registers the window, its controller, the main button and the red point. The button shows when
// the super welfare activity, the fund or the month cards are offered. Its red point covers the
// fund and the cards, not the invitations, whose red shows on their tab.
void InGame_benefits() {
  constexpr auto kButton = FuncType::FUNC_TYPE_SUPER_WELFARE;
  constexpr int32_t kOpenSound = 5;
  RegisterWindows<SuperWelfareMainUI>();
  AddController<SuperWelfareController>();
  AddMainButton(
      kButton, {MainButtonPlace::MiddleRight, 90},
      {.Click = [] { GameEvent::Get<IWelfareUI>().ShowSuperWelfareUI(SuperWelfarePageType::MonthlyCard); },
       .IsShown =
           [] {
             return IsOffered(kButton, ActivityType::ACTIVITY_TYPE_SUPER_WELFARE) ||
                    IsOffered(FuncType::FUNC_TYPE_GROW_FUND, kFund) ||
                    IsOffered(FuncType::FUNC_TYPE_MONTHLY_CARD, kCards);
           },
       .Sound = kOpenSound});
  AddRedPoint(
      kButton,
      [] {
        // Each source counts only while it is offered, so a closed fund cannot light the button.
        return (IsOffered(FuncType::FUNC_TYPE_GROW_FUND, kFund) && PassRed(kFund)) ||
               (IsOffered(FuncType::FUNC_TYPE_MONTHLY_CARD, kCards) && MonthlyCards().CheckHaveRed());
      },
      ImonthlyCard_Event::OnMonthlyDataChange, IWelfareUI_Event::UpdateTiLiZhanLingData,
      IActorLogicEvent_Event::OnPlayerOtherCurrencyChange);
}
