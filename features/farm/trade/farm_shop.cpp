#include "config/rows/activity.h"
#include "config/rows/goods.h"
#include "config/rows/player_level.h"
#include "core/log/vq_logger.h"
#include "features/farm/trade/farm_trade_windows.h"
#include "features/shop/page/shop_offers.h"
#include "game/event/IShopLogicEvent.h"
#include "game/shop/shop_data_mgr.h"
#include "game/text/text_config_mgr.h"
#include "game/text/time_util.h"
#include "proto/shop.h"
#include "ui/currency/currency_display_block.h"
#include "ui/gift/gift_tile.h"
#include "ui/model/ui_spine_widget.h"
#include "ui/window/countdown.h"

using enum net::ShopType;

namespace {
constexpr struct {
  net::ShopType Shop;
  int32_t Name;
  uint32_t Advert;  // AdType; 0: the offer takes no advert
} kShops[] = {{SHOP_TYPE_HOME_FARM_SHOP, 21006075, static_cast<uint32_t>(ResDef::AdType::AD_TYPE_HOME_SHOP)},
              {SHOP_TYPE_HOME_DECORATION_SHOP, 21006076, 0}};
}  // namespace

void HomeShopUI::BindMemberProperty() {
  constexpr uint32_t kShopkeeper = 9;
  const auto purse = CreateWidgetByType<CurrencyDisplayBlock>(m_rectCurrency);
  purse->SetShowType(ResDef::CurrencyType::CURRENCY_DIAMOND);
  purse->AddGoodsType(ResDef::CurrencyType::CURRENCY_FARM_COIN);
  CreateUISpine(*this, kShopkeeper, m_tfShopkeeper);
  m_list = CreateWidget<UILoopListViewWidget<HomeShopRowGroupItem>>(m_scrollGoods->GetNode());
  ShowAll(m_tabs, kShops, m_tfTabs, Handle<Node>(m_itemTab), [&](SwitchTabItem& tab, auto& shop) {
    tab.UpdateTabName(G::R(shop.Name), false);
    tab.BindClickEvent<&HomeShopUI::OnTab>(this, shop.Shop);
  });
}
void HomeShopUI::RegisterEvent() { AddUIEvent<&HomeShopUI::OnShop>(IShopLogicEvent_Event::OnShopItemChange); }
void HomeShopUI::OnCreate() {
  SetFit(m_go, true);
  ShowRed();
}

void HomeShopUI::OnTab(Handle<SwitchTabItem> tab) { InitUI(tab->EventParam1<net::ShopType>()); }
void HomeShopUI::InitUI(net::ShopType shopType) {
  const auto isIt = [&](const auto& shop) { return shop.Shop == shopType; };
  if (shopType == m_shopType || std::none_of(std::begin(kShops), std::end(kShops), isIt)) return;
  m_shopType = shopType;
  for (size_t i = 0; i < m_tabs.size(); ++i) m_tabs[i]->SetState(isIt(kShops[i]));
  ShowGoods();
  m_list->LoopRectView->ResetListView();
}
void HomeShopUI::OnShop(Ref<net::CSGetShopItemRes> shop) {
  ShowRed();
  if (shop->ShopType == ToInt(m_shopType)) ShowGoods();
}
void HomeShopUI::ShowRed() {
  for (size_t i = 0; i < m_tabs.size(); ++i)
    m_tabs[i]->SetRedNote(ShopData().CheckShopHasFreeGoods(ToInt(kShops[i].Shop)));
}

void HomeShopUI::ShowGoods() {
  const auto shop = ShopData().GetShopItemDataByShoptype(ToInt(m_shopType));
  if (!shop) VqLogger::Warning("Failed get shop data, shop type: {0}", ToInt(m_shopType));
  const bool hasAdverts = m_shopType == SHOP_TYPE_HOME_FARM_SHOP;
  List<ShopOffer> offers;
  for (ShopOffer& offer : GoodsOffers(ToInt(m_shopType), hasAdverts ? kShops[0].Advert : 0))
    offers.push_back(std::move(offer));
  // Offers that the player can buy come first.
  std::stable_sort(offers.begin(), offers.end(), [](const ShopOffer& a, const ShopOffer& b) {
    return std::pair(!a.What.Locked.empty(), a.Place) < std::pair(!b.What.Locked.empty(), b.Place);
  });
  ShowGrid(*m_list, std::move(offers), 3, [](GiftTile& tile, const ShopOffer& offer) {
    tile.OnBuy = offer.Buy;
    tile.PercentOnlyInOtherLanguages = true;
    tile.AdvertsGiveRedPoint = false;
    tile.WhenSoldOut = kGoodsSoldOut;
    tile.Show(offer.What);
  });
  // Only the shop for seeds gets new goods from time to time; that of decorations keeps its own.
  const bool isRefreshed = m_shopType == SHOP_TYPE_HOME_FARM_SHOP && shop;
  Countdown::Show(m_textTime, isRefreshed ? shop->RefreshTime : 0, [](int32_t left) {
    constexpr int32_t kNewIn = 21007079;
    return left > 0 ? G::R(kNewIn, TimeUtil::GetFormatTime(left, FormatTimeType::ChineseHourMinSecType, " : "))
                    : "";
  });
}
