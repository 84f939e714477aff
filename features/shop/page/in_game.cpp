// What the game learns of the shop.
#include "config/rows/build.h"
#include "config/rows/goods.h"
#include "config/rows/player_level.h"
#include "features/shop/page/box_section.h"
#include "features/shop/page/shop_windows.h"
#include "game/data/data_center_sys.h"
#include "game/event/IShopLogicEvent.h"
#include "game/event/IShopUI.h"
#include "game/event/game_event.h"
#include "game/player/actor_helper.h"
#include "game/player/features.h"
#include "game/red_point/red_points.h"
#include "game/shop/shop_data_mgr.h"
#include "game/shop/shop_net_mgr.h"
#include "game/summons/draw_card_data_mgr.h"
#include "proto/item.h"
#include "proto/shop.h"
#include "ui/league/league_windows.h"
#include "ui/window/ui_sys.h"

using ResDef::CurrencyType;

namespace {
// Offers to buy the item at once. False when it isn't sold like that.
bool OfferOnTheSpot(uint32_t itemId, const Delegate<void()>& onClose) {
  const auto item = ShopData().GetQuickBuyItemData(itemId);
  // In this case onClose is never called. The caller has to go by the result.
  if (!item) return false;
  const net::CSQuickBuyConfigEntry& offer = *item->Offer;
  // Copies the id, currency and price, because the purchase comes later, when the player has
  // chosen a number and this function has returned.
  const auto buy = [itemId, type = static_cast<CurrencyType>(offer.CurrencyType),
                    price = static_cast<uint32_t>(offer.CurrencyNum)](int32_t wanted) {
    const auto pieces = static_cast<uint32_t>(wanted);
    // The whole sum is checked, not the price of one piece: 3 pieces at 20 need 60. Without enough
    // currency no request is sent.
    if (ActorHelper::CheckCurrencyEnough(type, price * pieces, true))
      ShopNetMgr::Instance().QuickBuyReq(itemId, pieces);
  };
  AskHowMany({.ItemId = itemId,
              .PayId = static_cast<uint32_t>(offer.CurrencyType),
              .Price = static_cast<uint32_t>(offer.CurrencyNum),
              .Limit = item->Left(),
              .OnBuy = Delegate<void(int32_t)>::Fn(&ShopNetMgr::Instance(), buy),
              .OnClose = onClose});
  // True means that the player was asked, not that he bought something.
  return true;
}
}  // namespace

// Turns the events of IShopUI into windows, so that other code can open the shop's windows without
// knowing their classes. The item and goods offers both end in AskHowMany; they differ in where
// price and limit come from and in who closes the window.
class ShopUIController : public IUiController {
 public:
  void RegUIMessage() override {
    GameEvent::AddListener<&ShopUIController::ShowBuyPowerUI>(IShopUI_Event::ShowBuyPowerUI, this);
    GameEvent::AddListener<&ShopUIController::ShowQuickBuyUI>(IShopUI_Event::ShowQuickBuyUI, this);
    GameEvent::AddListener<&ShopUIController::OfferItem>(IShopUI_Event::ShowShopBuyGoodsUIById, this);
    GameEvent::AddListener<&ShopUIController::OfferGoods>(IShopUI_Event::ShowShopBuyGoodsUI, this);
    GameEvent::AddListener<&ShopUIController::CloseShopBuyGoodsUI>(IShopUI_Event::CloseShopBuyGoodsUI, this);
  }

 private:
  void ShowBuyPowerUI() { UISys::Mgr().ShowWindowAsync<BuyPowerUI>(); }
  // Does nothing where the shop is hidden from people who review the game before players get it.
  void ShowQuickBuyUI() {
    if (DataCenterSys::Instance().DirMgr().CanShowShop()) UISys::Mgr().ShowWindowAsync<QuickBuyUI>();
  }
  // The number of missing items doesn't matter: the player chooses how many he buys.
  void OfferItem(int32_t itemId, int32_t) { OfferOnTheSpot(static_cast<uint32_t>(itemId), {}); }
  // The caller closes the window after the purchase.
  void OfferGoods(Ref<net::CSOneShopItemData> item, uint32_t, const Delegate<void(int32_t)>& buy) {
    if (!item) return;
    // What is left is raised to at least 0 before it becomes unsigned: with a limit of 5 and 6
    // bought, -1 would turn into a huge number. Since Closes is false, the window stays until
    // CloseShopBuyGoodsUI arrives. AskAndBuy sends that event right after its request, so a player
    // who is short of currency keeps the window and can choose fewer.
    AskHowMany({.ItemId = static_cast<uint32_t>(item->BootyItem->AwardItemID),
                .ItemCount = static_cast<uint32_t>(item->BootyItem->AwardItemCnt),
                .PayId = static_cast<uint32_t>(item->CurrencyType),
                .Price = static_cast<uint32_t>(item->CurrencyNum),
                .Limit = static_cast<uint32_t>(std::max(item->limitCnt - item->BuyCount, 0)),
                .Closes = false,
                .ShowsQuality = true,
                .OnBuy = buy});
  }
  void CloseShopBuyGoodsUI() { UISys::Mgr().CloseWindow<ShopBuyGoodsUI>(); }
};

// Hooks the shop into the game: its main page, the event controller, the windows, the red point
// and the quick purchase. A new window of the shop has to be added to the registrations here.
void InGame_shop() {
  AddMainPage<ShopPage>(GameMainButton::BtnShop);
  AddController<ShopUIController>();
  RegisterWindows<ShopBuyGoodsUI, CommQuickBuyUI, QuickBuyUI, BuyPowerUI, MissBuyPowerUI, ShopBoxGaiLuiUI>();
  RegisterLeagueWindows<LeagueShop>();
  // The mark depends on whether a free box is waiting. The two events name the data changes after
  // which that is checked again.
  AddRedPoint(
      ResDef::FuncType::FUNC_TYPE_SHOP,
      [] { return DrawCardData().CheckHasBoxFree(ResDef::DrawPanelType::DRAW_PANEL_TYPE_SHOP); },
      IShopLogicEvent_Event::OnBuyBoxSrvDataChange, IShopLogicEvent_Event::OnShopDataChange);
  // Lets code outside the shop offer an item by its id. The result passes through, so the caller
  // learns whether the item can be bought this way.
  Features().QuickBuyItem = [](uint32_t itemId, const Delegate<void()>& onClose) {
    return OfferOnTheSpot(itemId, onClose);
  };
}
