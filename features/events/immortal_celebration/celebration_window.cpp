// The window of the celebration with its gifts, and the button that leads there.
#include <algorithm>

#include "config/rows/activity.h"
#include "config/rows/function.h"
#include "config/rows/player_level.h"
#include "features/events/immortal_celebration/pages.h"
#include "game/data/activity_data_mgr.h"
#include "game/event/IActorLogicEvent.h"
#include "game/event/ICommUI.h"
#include "game/event/IImmortalCelebrationUI.h"
#include "game/event/game_event.h"
#include "game/net/entries.h"
#include "game/red_point/red_points.h"
#include "game/shop/shop_net_mgr.h"
#include "game/text/tips.h"
#include "proto/celebration.h"
#include "ui/currency/currency_display_block.h"
#include "ui/main_button/main_buttons.h"
#include "ui/popup/common_activity_rule_ui.h"
#include "ui/reward/rewards_after_battle.h"
#include "ui/tabs/switch_page_mgr.h"
#include "ui/tabs/time_left.h"
#include "ui/window/ui_sys.h"
#include "ui/window/window_classes.h"

using Change = IImmortalCelebrationUI_Event;

enum class ImmortalCelebrationTab : int32_t { Sign, Task, ShotArrow, Gift };

namespace {
constexpr auto kActivity = ResDef::ActivityType::ACTIVITY_TYPE_XIANJIE_ACT;
constexpr auto kFunction = ResDef::FuncType::FUNC_TYPE_XIAN_JIE_ACT;
// Red points ask this first: nothing is due after the celebration's end.
bool IsOn() { return ActivityDataMgr::Instance().IsActivtyOpen(kActivity); }
}  // namespace

// --- gifts

void WelfareGiftPage::RegisterEvent() {
  AddUIEvent<&WelfareGiftPage::Refresh>(Change::OnImmortalCelebrationGiftDataChanged);
  AddUIEvent<&WelfareGiftPage::Refresh>(ICommUI_Event::OnActivityOpenChg);
}
void WelfareGiftPage::OnCreate() {
  constexpr auto kTiles = static_cast<ResDef::AnimationHelperType>(7);
  ShopNetMgr::Instance().QueryGoodsInfoReq();
  Refresh();
  for (size_t i = 0; i < m_giftItems.size(); ++i)
    m_animationHelper.FadeAndScaleAnimation(kTiles, m_giftItems[i]->m_go, static_cast<int32_t>(i));
}
void WelfareGiftPage::Refresh() {
  constexpr uint32_t kByDiamonds = 2;
  constexpr int32_t kLeft = 21001165;
  constexpr auto kDiamonds = static_cast<uint32_t>(ResDef::CurrencyType::CURRENCY_DIAMOND);
  if (!ImmortalCelebrationData().GiftCfg) return;
  auto gifts = Entries(ImmortalCelebrationData().GiftCfg->CfgList, ImmortalCelebrationData().GiftCfg->CfgCnt);
  std::stable_partition(gifts.begin(), gifts.end(), [](const auto& gift) {
    return ImmortalCelebrationData().BoughtGifts(gift->GiftRank) < gift->LimitCnt;
  });
  ShowAll(m_giftItems, gifts, m_tfGiftItemNode, m_itemGift, [&](auto& tile, auto& each) {
    const net::CSXianJieActGiftCfgEntry& gift = *each;
    const bool isForMoney = gift.SalePrice > 0 && gift.PPPmentMethod != kByDiamonds;
    tile.OnAsk = Delegate<void()>::Fn(this, [isForMoney, rank = gift.GiftRank] {
      auto& server = ImmortalCelebrationNetMgr::Instance();
      isForMoney ? server.XianJieActGiftAwardPreReq(rank) : server.SendImmortalCelebrationBuyGiftReq(rank);
    });
    const uint32_t bought = std::min(ImmortalCelebrationData().BoughtGifts(gift.GiftRank), gift.LimitCnt);
    tile.Show({.How = gift.SalePrice == 0 ? GiftOffer::Free
                      : isForMoney        ? GiftOffer::Money
                                          : GiftOffer::Currency,
               .PayId = isForMoney ? gift.GiftID : kDiamonds,
               .Price = gift.SalePrice,
               .Bought = bought,
               .Limit = gift.LimitCnt,
               .Title = gift.GiftName,
               .Locked = IsOn() ? "" : G::R(texts::kActivityIsOver),
               .Left = G::R(kLeft, gift.LimitCnt - bought, gift.LimitCnt),
               .Activity = kActivity,
               .Rewards = gift.BootyAwardList,
               .MovingFrame = true});
  });
}

// --- all together

struct ImmortalCelebrationMainUI : Bound<ImmortalCelebrationMainUI, ImmortalCelebrationMainUIView, UIWindow> {
  ModalType GetModalType() override { return ModalType::NormalHaveClose; }
  void RegisterEvent() override;
  void OnCreate() override;
  // A page that isn't there changes nothing.
  void ShowPage(ImmortalCelebrationTab page) {
    if (m_pageMgr->ContainsChildPage(ToInt(page))) m_pageMgr->SwichPage(ToInt(page));
  }
  void OnClickRuleBtn() {
    constexpr int32_t kRules = 21001159;
    ShowRules(kRules);
  }

 private:
  void SetRed(ImmortalCelebrationTab tab, bool isRed) { m_pageMgr->SetTabRedNode(ToInt(tab), IsOn() && isRed); }
  void RefreshRed() {
    using enum ImmortalCelebrationTab;
    SetRed(Sign, ImmortalCelebrationData().CheckSevenSignRedPoint());
    SetRed(Task, ImmortalCelebrationData().CheckTaskRedPoint());
    SetRed(ShotArrow, ImmortalCelebrationData().CheckShotArrowRedPoint());
    SetRed(Gift, ImmortalCelebrationData().CheckGiftRedPoint());
  }
  Ref<SwitchPageMgr> m_pageMgr;
};

void ImmortalCelebrationMainUI::RegisterEvent() {
  RefreshOn<&ImmortalCelebrationMainUI::RefreshRed>(
      Change::OnImmortalCelebrationSignDataChanged, Change::OnImmortalCelebrationTaskDataChanged,
      Change::OnImmortalCelebrationArcheryDataChanged, IActorLogicEvent_Event::OnMainPlayerBagDataChange,
      Change::OnImmortalCelebrationGiftDataChanged, ICommUI_Event::OnActivityOpenChg);
}
void ImmortalCelebrationMainUI::OnCreate() {
  using enum ImmortalCelebrationTab;
  constexpr int32_t kTimeLeft = 21001043, kOver = 21001028;
  m_pageMgr = MakeRef<SwitchPageMgr>(m_tfTabNode, m_tfAcitivityNode, this);
  m_pageMgr->BindChildPage<SevenSignPage>(ToInt(Sign), 21001156);
  m_pageMgr->BindChildPage<TaskLiftPage>(ToInt(Task), 21001157);
  m_pageMgr->BindChildPage<ShotArrowPage>(ToInt(ShotArrow), 21001158);
  m_pageMgr->BindChildPage<WelfareGiftPage>(ToInt(Gift), 21001136);
  m_pageMgr->CreatTab<SwitchTabItem>(ToInt(Sign), m_itemSwitchTab, true, false);
  RefreshRed();

  auto purse = CreateWidgetByType<CurrencyDisplayBlock>(m_rectCurrency);
  purse->SetShowType(ResDef::CurrencyType::CURRENCY_DIAMOND);
  if (ImmortalCelebrationData().ArcheryCfg)
    purse->SetShowItemType(std::array{static_cast<int32_t>(ImmortalCelebrationData().ArcheryCfg->ArcheryType)});
  SetFit(m_go, true);
  ShowTimeLeft(m_textLastTime, kActivity, kTimeLeft, kOver, FormatTimeType::ChineseDayHourMinSecType);
  if (!ActivityDataMgr::Instance().GetActivityEntry(kActivity)) m_textLastTime->SetText(G::R(kOver));
}

// --- who asks for it

namespace {
struct ImmortalCelebrationUIController : IUiController {
  void RegUIMessage() override {
    using This = ImmortalCelebrationUIController;
    GameEvent::AddListener<&This::ShowMain>(Change::ShowImmortalCelebrationMainUI, this);
    GameEvent::AddListener<&This::ShowPage>(Change::ShowImmortalCelebrationMainUIByPage, this);
  }
  void ShowMain() { UISys::Mgr().ShowWindowAsync<ImmortalCelebrationMainUI>(); }
  void ShowPage(ImmortalCelebrationTab page) {
    UISys::Mgr().ShowWindowAsync<ImmortalCelebrationMainUI>([page](auto window) { window->ShowPage(page); });
  }
};

// The button goes with the last second of the celebration.
struct MainLvImmortalCelebrationBtn : MainLevelPageBtnBase {
  void RegisterEvent() override {
    using This = MainLvImmortalCelebrationBtn;
    MainLevelPageBtnBase::RegisterEvent();
    for (const auto& event :
         {Change::OnImmortalCelebrationSignDataChanged, Change::OnImmortalCelebrationTaskDataChanged,
          Change::OnImmortalCelebrationArcheryDataChanged, Change::OnImmortalCelebrationGiftDataChanged})
      AddUIEvent<&This::CheckFuncOpen>(event);
  }
  bool IsShown() override {
    return ImmortalCelebrationData().IsImmortalCelebrationOpen() &&
           ActivityDataMgr::Instance().IsActivtyOpenAndDelay(kActivity);
  }
  void OnUpdate() override {
    if (!ImmortalCelebrationData().IsImmortalCelebrationOpen()) CheckFuncOpen();
  }
  void OnClick() override { GameEvent::Get<IImmortalCelebrationUI>().ShowImmortalCelebrationMainUI(); }
};
}  // namespace

void InGame_immortal_celebration() {
  AddModule<ImmortalCelebrationDataMgr, ImmortalCelebrationNetMgr>();
  RegisterWindows<ImmortalCelebrationMainUI>();
  AddController<ImmortalCelebrationUIController>();
  ShowPrizesWithout("ShotArrowPage", Change::StartShotArrowAnimation,
                    [] { return ImmortalCelebrationData().LastShot->BootyAwardList; });
  AddMainButton<MainLvImmortalCelebrationBtn>(kFunction, {MainButtonPlace::MiddleLeft, 170});
  AddRedPoint(
      kFunction,
      [] {
        return IsOn() &&
               (ImmortalCelebrationData().CheckSevenSignRedPoint() ||
                ImmortalCelebrationData().CheckShotArrowRedPoint() ||
                ImmortalCelebrationData().CheckTaskRedPoint() || ImmortalCelebrationData().CheckGiftRedPoint());
      },
      Change::OnImmortalCelebrationSignDataChanged, Change::OnImmortalCelebrationTaskDataChanged,
      Change::OnImmortalCelebrationArcheryDataChanged, Change::OnImmortalCelebrationGiftDataChanged,
      IActorLogicEvent_Event::OnMainPlayerBagDataChange);
}
