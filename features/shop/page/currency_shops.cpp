// Shops for one currency, and the offer of diamonds for a player who has too few.
#include <algorithm>

#include "base/number.h"
#include "config/rows/activity.h"
#include "config/rows/goods.h"
#include "config/rows/player_level.h"
#include "config/rows/shop.h"
#include "engine/ui/containers.h"
#include "features/shop/page/shop_windows.h"
#include "game/event/IADLogic.h"
#include "game/event/ICommUI.h"
#include "game/event/IShopLogicEvent.h"
#include "game/event/IShopUI.h"
#include "game/event/ITeamUI.h"
#include "game/event/game_event.h"
#include "game/player/current_player.h"
#include "game/player/player_exp_config_mgr.h"
#include "game/shop/shop_data_mgr.h"
#include "game/shop/shop_net_mgr.h"
#include "game/tables/item_config_mgr.h"
#include "game/tables/shop_config_mgr.h"
#include "game/team/em_teamwork_data_mgr.h"
#include "game/text/text_config_mgr.h"
#include "game/text/time_util.h"
#include "proto/game_play_notify.h"
#include "proto/shop.h"
#include "ui/button/ui_button.h"
#include "ui/currency/currency_display_block.h"
#include "ui/window/countdown.h"

namespace {
constexpr int32_t kTeamHell = 15;  // ShopType
constexpr int32_t kOpenSound = 1000;

// How much of the currency a player of this level may gain on a day; 0: no limit is shown.
int32_t LimitOf(ResDef::CurrencyType type) {
  // A currency without a limit entry gives 0, the same as an entry whose Num is 0, so callers need
  // only one test.
  const auto limit = PlayerExpConfigMgr::Instance().GetCurrencyLimit(type);
  return limit ? static_cast<int32_t>(limit->Num) : 0;
}
}  // namespace

void CommQuickBuyUI::BindMemberProperty() {
  m_topCurrencyBar = CreateWidgetByType<CurrencyDisplayBlock>(m_rectCurrency);
}
void CommQuickBuyUI::OnCreate() {
  UIButton::PlaySound(kOpenSound);
  SetFit(m_go, true);
}
// Goods are drawn again when the shop's items change. The limit line follows money changes,
// because it shows today's gain, and teamwork data, because the reset time comes from there.
void CommQuickBuyUI::RegisterEvent() {
  AddUIEvent<&CommQuickBuyUI::ShowGoods>(IShopLogicEvent_Event::OnShopItemChange);
  AddMoneyEvent<&CommQuickBuyUI::ShowLimit>();
  AddUIEvent<&CommQuickBuyUI::ShowLimit>(ITeamUI_Event::OnUpdateEmTeamworkData);
}

// The numbers are read by position: shop type, currency, whether to show the limit, whether the
// goods can be refreshed. Positions that were not given count as 0, so a list of two, such as
// LeagueShop's, opens a shop with neither limit nor refresh.
void CommQuickBuyUI::OnAsked(const std::vector<int32_t>& numbers) {
  const auto number = [&](size_t i) { return i < numbers.size() ? numbers[i] : 0; };
  const auto row = ShopConfigMgr::Instance().GetShopTypeConfig(number(0));
  // An unknown shop type ends here, before any member is changed, so whatever the window showed
  // before stays consistent.
  if (!row) return;
  m_shopType = number(0);
  m_currencyType = static_cast<ResDef::CurrencyType>(number(1));
  m_textTitle->SetText(row->ShopName);
  m_topCurrencyBar->SetShowType(m_currencyType);
  const bool canRefresh = number(3) != 0;
  // A shop that can be refreshed asks for the limit line even if number 2 is 0.
  m_showsLimit = number(2) != 0 || canRefresh;
  SetRuleInfo("", "");  // the window may have been open for another shop
  // ShowLimit and ShowGoods take no arguments. They read the shop type, the currency and the limit
  // flag, so those members must be set above.
  ShowLimit();
  ShowGoods();
  m_goRefresh->SetActive(canRefresh);
  if (!canRefresh) return;
  constexpr auto kAdvert = static_cast<uint32_t>(ResDef::AdType::AD_TYPE_REFRESH_TEAM_HELL_SHOP);
  // The widget is made once and then reused. Init points it at the present shop, so it must run on
  // each request and not just after creation.
  if (!m_refresh) m_refresh = CreateWidgetByType<RefreshShop>(m_tfRefresh);
  // Only shop type 15 offers an advert here. For other types 0 is passed, and RefreshShop then
  // hides its advert button.
  m_refresh->Init(m_shopType, m_shopType == kTeamHell ? kAdvert : 0);
}

void CommQuickBuyUI::ShowGoods() {
  m_tiles.Show(*this, GoodsOffers(m_shopType, 0), m_gridGoods->GetNode(), m_itemGoods);
  const auto shop = ShopData().GetShopItemDataByShoptype(m_shopType);
  Countdown::Show(m_textTopTime, shop ? shop->RefreshTime : 0, [](int32_t left) {
    constexpr int32_t kIn = 20190029, kSoon = 21001254;
    return left > 0 ? G::R(kIn, TimeUtil::GetFormatTime(left, FormatTimeType::ChineseDayHourMinSecType))
                    : G::R(kSoon);
  });
}

// Shows how much the player has gained today, and when the coins of the endless mode begin anew.
void CommQuickBuyUI::ShowLimit() {
  const auto currency = ItemTables().GetCurrencyTypeCfg(static_cast<uint32_t>(m_currencyType));
  const int32_t limit = LimitOf(m_currencyType);
  // Only shop type 15 has a reset time; 0 means that there is no countdown to append.
  const int32_t reset = m_shopType == kTeamHell ? EmTeamworkDataMgr::Instance().Data().ResetCurrencyTime : 0;
  // The currency row and the player are part of this condition because the code after the early
  // return dereferences both.
  m_goLimitCurrey->SetActive(m_showsLimit && currency && CurPlayer() && (limit != 0 || reset != 0));
  if (!m_goLimitCurrey->ActiveSelf()) return;
  // If limit is 0 here, reset can't be, so the bare currency name gets a countdown behind it.
  // Otherwise the text takes the name, today's gain and the limit, such as 30 and 100.
  const std::string today = limit == 0 ? currency->CurrencyName
                                       : G::R(21001238, currency->CurrencyName,
                                              CurPlayer()->GetCurDayAddMoneyVal(m_currencyType), limit);
  if (reset == 0) return m_textCurreyLimit->SetText(today);
  // The callback owns a copy of the text, as it can run after this method has returned. The gain
  // in it stays as it was until an event calls ShowLimit again.
  Countdown::Show(m_textCurreyLimit, static_cast<uint32_t>(reset), [today](int32_t left) {
    constexpr int32_t kResetIn = 21190014;
    return today + "  " + G::R(kResetIn, TimeUtil::GetFormatTime(left, FormatTimeType::DayHourMinSecType, " : "));
  });
}

void CommQuickBuyUI::SetRuleInfo(const std::string& title, const std::string& content) {
  m_ruleTitle = title;
  m_ruleContent = content;
  // The content alone decides whether the button appears; a title without content leaves it
  // hidden.
  m_btnRule->SetActive(!content.empty());
}
void CommQuickBuyUI::OnClickRuleBtn() {
  GameEvent::Get<ICommUI>().ShowCommRuleUITakeTitle(m_ruleTitle, m_ruleContent);
}

// This shop is fixed, so it calls OnAsked itself with its own type and currency instead of waiting
// for a request.
void LeagueShop::OnCreate() {
  constexpr int32_t kLeague = 14;  // ShopType
  CommQuickBuyUI::OnCreate();
  CommQuickBuyUI::OnAsked({kLeague, ToInt(ResDef::CurrencyType::CURRENCY_LEAGUE_GONGXIAN)});
}

// --- diamonds

void QuickBuyUI::RegisterEvent() {
  AddUIEvent<&QuickBuyUI::ShowGoods>(IShopLogicEvent_Event::OnShopDataChange);
  AddUIEvent<&QuickBuyUI::ShowGoods>(IShopLogicEvent_Event::OnChargeDataChange);
}
void QuickBuyUI::OnCreate() {
  UIButton::PlaySound(kOpenSound);
  // Tells listeners that the window is open; OnDestroy sends the matching close event, so the two
  // must stay paired.
  GameEvent::Get<IShopUI>().OnQuickBuyUIShow();
  // Draws what the client already holds, then asks the server for the goods. The events registered
  // above draw the tiles again when the data changes.
  ShowGoods();
  ShopNetMgr::Instance().QueryGoodsInfoReq();
}
void QuickBuyUI::OnDestroy() { GameEvent::Get<IShopUI>().OnQuickBuyUIClose(); }
void QuickBuyUI::ShowGoods() {
  const ShopOffers offers = DiamondOffers(false);
  // An empty list leaves the tiles that are already there instead of clearing the window.
  if (!offers.empty()) m_tiles.Show(*this, offers, m_gridGoods->GetNode(), m_itemGoods);
}
