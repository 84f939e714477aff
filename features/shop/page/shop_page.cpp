/*
 * Fills the sections of the shop page and scrolls to one of them on request. The sections for
 * diamonds, gold and daily goods each rebuild their offers in UpdateUI and pass them to
 * ShowOffers, which also hides a section that has none. Events about shop data or adverts run
 * UpdateUI again. ShopPage creates the sections, fills them once itself, and keeps them by type so
 * that a jump event can find its target through ShowPart.
 */
#include "features/shop/page/shop_page.h"

#include "config/rows/activity.h"
#include "core/package/vq_qex_lib.h"
#include "engine/ui/arrange.h"
#include "engine/ui/scroll_view.h"
#include "features/shop/page/box_section.h"
#include "features/shop/page/refresh_shop.h"
#include "features/shop/page/target_gift_section.h"
#include "game/advert/ad_data_mgr.h"
#include "game/event/IADLogic.h"
#include "game/event/IShopLogicEvent.h"
#include "game/shop/shop_data_mgr.h"
#include "game/text/text_config_mgr.h"
#include "game/text/time_util.h"
#include "proto/shop.h"
#include "ui/window/countdown.h"

namespace {
constexpr int32_t kDailyGoods = 1;  // ShopType
constexpr const char* kSection = "UI/ShopSection";
}  // namespace

void ShopGroupCommonUI::ShowOffers(const ShopOffers& offers) {
  // The tiles are updated even when the section is hidden, so goods that are gone don't reappear
  // with it later.
  Show(!offers.empty());
  m_tiles.Show(*this, offers, m_gridGoods->GetNode(), m_itemGoods);
}

// --- diamonds

void ShopGroupDiamondUI::OnCreate() { m_textTitle->SetText(G::R(21002046)); }
void ShopGroupDiamondUI::RegisterEvent() {
  AddUIEvent<&ShopGroupDiamondUI::UpdateUI>(IShopLogicEvent_Event::OnShopDataChange);
  AddUIEvent<&ShopGroupDiamondUI::UpdateUI>(IShopLogicEvent_Event::OnChargeDataChange);
  // The list is built with the advert offers included, so it also depends on the state of the
  // adverts.
  AddUIEvent<&ShopGroupDiamondUI::UpdateUI>(IADLogic_Event::OnADDataChange);
}

// --- gold

void ShopGroupGoldUI::OnCreate() { m_textTitle->SetText(G::R(21002047)); }
void ShopGroupGoldUI::RegisterEvent() {
  AddUIEvent<&ShopGroupGoldUI::UpdateUI>(IShopLogicEvent_Event::OnNotifyShopCurrency);
  // The first gold offer changes between an advert and a price, so advert data has to redraw this
  // section too.
  AddUIEvent<&ShopGroupGoldUI::UpdateUI>(IADLogic_Event::OnADDataChange);
}

// --- goods of the day

void ShopGroupGoodsUI::OnCreate() {
  constexpr auto kRefresh = static_cast<uint32_t>(ResDef::AdType::AD_TYPE_REFRESH_SHOP);
  m_textTitle->SetText(G::R(21002048));
  m_tfFoot->SetActive(true);
  // Made once, as the widget follows its own events afterwards. Its advert type is for replacing
  // the goods and differs from the one in UpdateUI, which is for goods handed out for an advert.
  CreateWidgetByType<RefreshShop>(m_tfFoot)->Init(kDailyGoods, kRefresh);
}
void ShopGroupGoodsUI::RegisterEvent() {
  AddUIEvent<&ShopGroupGoodsUI::UpdateUI>(IShopLogicEvent_Event::OnShopItemChange);
  AddUIEvent<&ShopGroupGoodsUI::UpdateUI>(IADLogic_Event::OnADDataChange);
}
void ShopGroupGoodsUI::UpdateUI() {
  ShowOffers(GoodsOffers(kDailyGoods, static_cast<uint32_t>(ResDef::AdType::AD_TYPE_FIRST_SHOP)));
  const auto shop = ShopData().GetShopItemDataByShoptype(kDailyGoods);
  // Without data the offers were empty as well, so the section is already hidden and needs no
  // countdown.
  if (!shop) return;
  constexpr int32_t kIn = 21001253, kSoon = 21001254;
  m_textTime->SetActive(true);
  Countdown::Show(m_textTime, shop->RefreshTime, [](int32_t left) {
    return left > 0 ? G::R(kIn, TimeUtil::GetFormatTime(left, FormatTimeType::HourMinSecType)) : G::R(kSoon);
  });
}

// --- the page

void ShopPage::BindMemberProperty() {
  using enum ShopSubPageType;
  // The sections share one layout and one parent, and are created in the order of ShopSubPageType.
  // Keep both in step when a section is added.
  m_dictShowGroupUi[LevelGift] = CreateWidgetByResPath<ShopGroupTargetGiftUI>(kSection, m_tfContent);
  m_dictShowGroupUi[Box] = CreateWidgetByResPath<ShopGroupBoxUI>(kSection, m_tfContent);
  m_dictShowGroupUi[DiamondShop] = CreateWidgetByResPath<ShopGroupDiamondUI>(kSection, m_tfContent);
  m_dictShowGroupUi[GoldShop] = CreateWidgetByResPath<ShopGroupGoldUI>(kSection, m_tfContent);
  m_dictShowGroupUi[GoodsShop] = CreateWidgetByResPath<ShopGroupGoodsUI>(kSection, m_tfContent);
  // Gives each section its first content, since the events only report later changes.
  for (auto& [type, section] : m_dictShowGroupUi) section->UpdateUI();
}
void ShopPage::RegisterEvent() { AddUIEvent<&ShopPage::OnJumpSubShop>(IShopLogicEvent_Event::JumpSubShop); }

void ShopPage::OnVisible() {
  constexpr int32_t kShopIsSeen = 1001;
  VqQexLib::DealMessage(kShopIsSeen, "");
}

// Scrolls the section's ribbon to the upper edge of the list, if there is enough below it.
void ShopPage::ShowPart(int32_t part) {
  const Handle<ShopGroupCommonUI> section = m_dictShowGroupUi.Get(static_cast<ShopSubPageType>(part));
  // A type without a section, such as None, gives no handle. A hidden section has nothing to sell,
  // so the list stays where it is.
  if (!section || !section->Visible()) return;
  // Has to come before the sizes and positions are read, because sections may just have changed
  // their height.
  PlaceNow(*m_go);
  const float all = m_tfContent->GetRect()->SizeDelta.y, view = m_scrollShop->GetNode()->Size().y;
  constexpr float kRibbon = 40;
  // Positions grow downwards as negative numbers: a section at -640 has 600 above its ribbon. For
  // one at 0 the result would be -40, so it is raised to 0.
  const float above = std::max(-section->m_go->GetRect()->Anchored.y - kRibbon, 0.0f), hidden = all - view;
  // Ends a scroll that is still running, which would otherwise carry the list away from the new
  // position.
  m_scrollShop->StopMovement();
  // Position 1 is the top and 0 the bottom. With 600 above and 800 hidden, the result is 0.25. A
  // section near the end is capped at the bottom, and if everything fits there is no scrolling and
  // no division by zero.
  if (hidden > 0) m_scrollShop->SetNormalizedPosition({0, 1 - std::min(above / hidden, 1.0f)});
}
