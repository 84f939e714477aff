// The window of the stars with its pages, and the button that leads there.
#include <algorithm>

#include "config/rows/activity.h"
#include "config/rows/function.h"
#include "config/rows/player_level.h"
#include "core/singleton/game_parts.h"
#include "features/events/star_wish/market_pages.h"
#include "features/events/star_wish/page_type.h"
#include "features/events/star_wish/wish_page.h"
#include "game/data/activity_data_mgr.h"
#include "game/event/IActorLogicEvent.h"
#include "game/event/IShopLogicEvent.h"
#include "game/event/IStarSkyWishUI.h"
#include "game/event/IWelfareUI.h"
#include "game/event/game_event.h"
#include "game/func_open/func_open_mgr.h"
#include "game/player/items/item_config_data.h"
#include "game/red_point/red_points.h"
#include "game/shop/shop_data_mgr.h"
#include "game/summons/star_sky_wish.h"
#include "game/text/tips.h"
#include "game/welfare/welfare_data_mgr.h"
#include "proto/limited_gift.h"
#include "ui/currency/currency_display_block.h"
#include "ui/main_button/main_buttons.h"
#include "ui/reward/rewards_after_battle.h"
#include "ui/tabs/activity_tabs.h"
#include "ui/window/ui_sys.h"
#include "ui/window/window_classes.h"

using ResDef::ActivityType;
using ResDef::FuncType;

namespace {
// Tabs and switch actions carry pages as plain numbers; the value is the enumerator's position,
// from 0 to 2.
constexpr int32_t IdOf(StarSkyWishPageType page) { return static_cast<int32_t>(page); }

// The one table behind the window: ActivityTabs makes the tabs from it, OpenPage finds the
// function and activity to check, and the main button's red point is worked out from it. A new
// page needs a row here and a branch in CostsOf, where an unlisted page falls into the exchange's
// costs.
const ActivityTab kTabs[] = {
    {.Page = IdOf(StarSkyWishPageType::StarSkyWish),
     .Function = FuncType::FUNC_TYPE_STAR_SKY_WISH,
     .Activity = ActivityType::ACTIVITY_TYPE_WISHING_WELL_LIMIT_TIME,
     .Bind = &BindPage<StarSkyWishPage>,
     .IsRed = [] { return StarWishes().CheckStarSkyWishPageRedPoint(); },
     .HasLockIcon = true},
    {.Page = IdOf(StarSkyWishPageType::MagicCrystalExchange),
     .Function = FuncType::FUNC_TYPE_MAGIC_CRYSTAL_EXCHANGE,
     .Activity = ActivityType::ACTIVITY_TYPE_WISHING_WELL_ACT_SHOP,
     .Bind = &BindPage<StarSkyWishCollectWordsPage>,
     .IsRed = [] { return StarWishes().CheckStarSkyWishCollectWordsPageRedPoint(); }},
    {.Page = IdOf(StarSkyWishPageType::WishMarket),
     .Function = FuncType::FUNC_TYPE_WISH_MARKET,
     .Activity = ActivityType::ACTIVITY_TYPE_WISHING_WELL_LIMIT_GIFT,
     .Bind = &BindPage<StarSkyWishMarketPage>},
};

// What the page takes, beside diamonds: each item once.
std::vector<int32_t> CostsOf(int32_t page) {
  // OnSwitch shows diamonds by SetShowType, so the gift and exchange branches leave them out here.
  constexpr uint32_t kDiamond = 3;
  std::vector<int32_t> costs;
  const auto add = [&](int32_t item) {
    const bool isListed = std::find(costs.begin(), costs.end(), item) != costs.end();
    // Items without a config row are dropped, and the order of first appearance is kept: 3811,
    // 3811, 3812 gives 3811, 3812 if both have rows.
    if (!isListed && ItemConfigDataMgr::GetItemConfig(static_cast<uint32_t>(item))) costs.push_back(item);
  };
  if (page == IdOf(StarSkyWishPageType::StarSkyWish)) {
    for (int32_t item : StarWishes().GetStarSkyWishCostItemId()) add(item);
  } else if (page == IdOf(StarSkyWishPageType::WishMarket)) {
    constexpr auto kMarket = ActivityType::ACTIVITY_TYPE_WISHING_WELL_LIMIT_GIFT;
    for (const auto& gift : WelfareData().GetLimitGiftCfgListByType(kMarket)) {
      // A gift names its currency by a number that is used here as an item id.
      if (gift->CurrencyType != kDiamond) add(static_cast<int32_t>(gift->CurrencyType));
    }
  } else {
    constexpr auto kExchange = ActivityType::ACTIVITY_TYPE_WISHING_WELL_ACT_SHOP;
    for (uint32_t item : ShopData().GetActivityShopCfgCostItemIdList(ToInt(kExchange))) {
      if (item != kDiamond) add(static_cast<int32_t>(item));
    }
  }
  return costs;
}
}  // namespace

struct StarSkyWishMainUI : Bound<StarSkyWishMainUI, StarSkyWishMainUIView, UIWindow> {
  ModalType GetModalType() override { return ModalType::TransparentType; }
  void RegisterEvent() override {
    // The same three events as for the main button's red point below, so that tabs and button
    // change together.
    RefreshOn<&StarSkyWishMainUI::RefreshRed>(IStarSkyWishUI_Event::NotifyWishingWellData,
                                              IShopLogicEvent_Event::UpdateActivityShopData,
                                              IActorLogicEvent_Event::OnMainPlayerBagDataChange);
  }
  void OnCreate() override;
  // Needs m_pages, so it may run only after OnCreate.
  void Init(StarSkyWishPageType page) { m_pages->ShowPage(IdOf(page)); }

 private:
  void RefreshRed() { m_pages->RefreshRed(); }
  // Runs at a change of page; the first argument isn't used, and the purse is filled anew from the
  // second.
  void OnSwitch(int32_t, int32_t page) {
    m_purse->SetShowType(ResDef::CurrencyType::CURRENCY_DIAMOND);
    m_purse->SetShowItemType(CostsOf(page));
  }

  Ref<ActivityTabs> m_pages;
  Handle<CurrencyDisplayBlock> m_purse;
};

// The order matters: OnSwitch writes to m_purse, so the purse is made first, and the action is
// added before Make so that a page shown by Make would reach it too.
void StarSkyWishMainUI::OnCreate() {
  SetFit(m_rectContent, true);
  m_purse = CreateWidgetByType<CurrencyDisplayBlock>(m_rectCurrency);
  m_pages = MakeRef<ActivityTabs>(m_goTabContent, m_tfActivityPageNode, this);
  m_pages->AddSwitchAction(Delegate<void(int32_t, int32_t)>::Of<&StarSkyWishMainUI::OnSwitch>(this));
  m_pages->Make(kTabs, m_itemTab, ActivityTabs::Unnamed::EndTabs);
}

// --- who asks for it

static void OpenPage(StarSkyWishPageType page) {
  const auto tab = std::find_if(std::begin(kTabs), std::end(kTabs),
                                [=](const ActivityTab& each) { return each.Page == IdOf(page); });
  // The search result must be compared with the end before it is dereferenced. A closed function
  // ends here without a tip from this method, while a closed activity gets one on the next line.
  if (tab == std::end(kTabs) || !FuncOpenMgr::Instance().CheckFuncOpen(tab->Function)) return;
  if (!ActivityDataMgr::Instance().IsActivtyOpenAndDelay(tab->Activity)) return ShowTip(texts::kNotOpenYet);
  // The window comes later than this call, so the page is captured by value and shown from the
  // callback.
  UISys::Mgr().ShowFullWindowAsync<StarSkyWishMainUI>(
      [page](Handle<StarSkyWishMainUI> window) { window->Init(page); });
}

namespace {
struct StarSkyWishController : IUiController {
  void RegUIMessage() override {
    GameEvent::AddListener<&StarSkyWishController::Show>(IWelfareUI_Event::ShowStarSkyWishUI, this);
  }
  void Show(StarSkyWishPageType page) { OpenPage(page); }
};
}  // namespace

void InGame_star_wish() {
  RegisterWindows<StarSkyWishMainUI>();
  AddController<StarSkyWishController>();
  // The page answers OnPickRes itself. The event already carries the award list, so the lambda
  // passes it on unchanged.
  ShowPrizesWithout("StarSkyWishPage", IStarSkyWishUI_Event::OnPickRes, [](const auto& prizes) { return prizes; });
  // The click goes through the event, so it meets the same checks in OpenPage as a jump from
  // elsewhere. IsShown asks about the same activity as the first tab.
  AddMainButton(FuncType::FUNC_TYPE_STAR_SKY_WISH, {MainButtonPlace::MiddleLeft, 30},
                {.Click = [] { GameEvent::Get<IWelfareUI>().ShowStarSkyWishUI(StarSkyWishPageType::StarSkyWish); },
                 .IsShown =
                     [] {
                       return ActivityDataMgr::Instance().IsActivtyOpenAndDelay(
                           ActivityType::ACTIVITY_TYPE_WISHING_WELL_LIMIT_TIME);
                     }});
  AddRedPoint(
      FuncType::FUNC_TYPE_STAR_SKY_WISH, [] { return IsAnyRed(kTabs); },
      IStarSkyWishUI_Event::NotifyWishingWellData, IShopLogicEvent_Event::UpdateActivityShopData,
      IActorLogicEvent_Event::OnMainPlayerBagDataChange);
}
