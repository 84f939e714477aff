#include "features/shop/page/target_gift_section.h"

#include <algorithm>

#include "base/format.h"
#include "config/rows/goods.h"
#include "config/rows/player_level.h"
#include "game/event/ICommUI.h"
#include "game/event/IShopLogicEvent.h"
#include "game/event/IWelfareUI.h"
#include "game/event/game_event.h"
#include "game/player/actor_helper.h"
#include "game/shop/charge.h"
#include "game/shop/shop_net_mgr.h"
#include "game/tables/item_config_mgr.h"
#include "game/text/text_config_mgr.h"
#include "game/text/tips.h"
#include "game/welfare/welfare_data_mgr.h"
#include "proto/item.h"
#include "proto/recharge.h"
#include "ui/item/reward_list.h"
#include "ui/look/ui_sprite_helper.h"
#include "ui/style/host_coins.h"
#include "ui/style/ui_common_cfg.h"
#include "ui/window/ui_sys.h"

void ShopGroupTargetGiftUI::RegisterEvent() {
  AddUIEvent<&ShopGroupTargetGiftUI::UpdateUI>(IWelfareUI_Event::TargetGiftDataChange);
  AddUIEvent<&ShopGroupTargetGiftUI::OnPrices>(IShopLogicEvent_Event::OnShopDataChange);
}
void ShopGroupTargetGiftUI::OnCreate() { m_textTitle->SetText(G::R(21002050)); }
void ShopGroupTargetGiftUI::UpdateUI() {
  constexpr uint32_t kOfTheShop = 2;
  if (!m_gifts) {
    m_gridGoods->SetActive(false);
    m_tfFoot->SetActive(true);
    m_gifts = CreateWidgetByType<ShopTargetGifts>(m_tfFoot);
  }
  auto gifts = WelfareData().GetTargetGiftEntryListByType(kOfTheShop);
  std::sort(gifts.begin(), gifts.end(), [](const auto& a, const auto& b) { return a->GiftID < b->GiftID; });
  Show(m_gifts->SetGifts(std::move(gifts)));
}
// Prices come later than the gifts; the shown gift stays in sight.
void ShopGroupTargetGiftUI::OnPrices() {
  if (m_gifts && Visible()) m_gifts->Refresh();
}

// --- one gift after another

bool ShopTargetGifts::SetGifts(List<Gift> gifts) {
  m_gifts = std::move(gifts);
  const int32_t chosen = Choose();
  if (chosen < 0) return false;
  m_index = chosen;
  AdjustIconNum(m_dots, m_gifts.Count(), m_tfBottomDot, m_itemBottomDot);
  Refresh();
  return true;
}
bool ShopTargetGifts::IsValid(int32_t index) const {
  return index >= 0 && index < m_gifts.Count() &&
         WelfareData().CheckTargetGiftValidForShop(m_gifts[static_cast<size_t>(index)]->GiftID);
}
bool ShopTargetGifts::HasValid(int32_t first, int32_t end) const {
  for (int32_t i = first; i < end; ++i) {
    if (IsValid(i)) return true;
  }
  return false;
}
// The gift to show next: the newest one behind the gift that was shown, else the first one before it, else the
// newest of all.
int32_t ShopTargetGifts::Choose() const {
  const int32_t shown = std::max(m_index, 0);
  for (int32_t i = m_gifts.Count() - 1; i > shown; --i) {
    if (IsValid(i)) return i;
  }
  for (int32_t i = 0; i < shown; ++i) {
    if (IsValid(i)) return i;
  }
  return IsValid(shown) ? shown : -1;
}
void ShopTargetGifts::Turn(int32_t by) {
  m_index = std::clamp(m_index + by, 0, m_gifts.Count() - 1);
  Refresh();
}

void ShopTargetGifts::Refresh() {
  ShowGift(*m_gifts[static_cast<size_t>(m_index)]);
  m_btnLeft->SetActive(HasValid(0, m_index));
  m_btnRight->SetActive(HasValid(m_index + 1, m_gifts.Count()));
  for (size_t i = 0; i < m_dots.size(); ++i) {
    const bool isShown = static_cast<int32_t>(i) == m_index;
    UISpriteHelper::SetSprite(m_dots[i]->m_imgDot, isShown ? "shop_img_gkfy2" : "shop_img_gkfy1");
  }
}
void ShopTargetGifts::ShowGift(const net::CSTargetGiftEntry& gift) {
  constexpr int32_t kRebate = 21001256;
  m_textFl->SetText(G::R(kRebate, gift.DiscountRate));
  m_textLevel->SetText(gift.Name);
  ShowRewards(*this, m_rewards, *gift.BootyList, m_tfRewardRoot, m_itemReward);
  const bool isBought = gift.BuyTime != 0, isMoney = gift.GoodID != 0;
  m_textPrice->SetActive(isMoney && !isBought);
  m_goCurrency->SetActive(!isMoney && !isBought);
  m_goHadBuy->SetActive(isBought);
  // Where he has bought one, the next gift comes under his finger.
  UISys::Mgr().SetPaid(m_btnBuy->GetNode(), !isBought, std::to_string(gift.GiftID));
  UISpriteHelper::SetSprite(m_btnBuy->GetNode()->Get<Image>(), "btn_gold");
  if (isMoney) {
    ShowHostCoins(m_btnBuy->GetNode(), UICommonCfg::GetDZComC2BtnName());
    return m_textPrice->SetText(Charge::PriceOf(gift.GoodID));
  }
  if (auto currency = ItemTables().GetCurrencyTypeCfg(gift.CurrencyType)) {
    UISpriteHelper::SetSprite(m_imgCurrency, currency->Icon);
    m_textCurrency->SetText(Format("x{0}", gift.CurrencyCount));
  }
}

void ShopTargetGifts::OnClickRuleBtn() { GameEvent::Get<ICommUI>().ShowCommRuleUI(G::R(20190039)); }
void ShopTargetGifts::OnClickBuyBtn() {
  constexpr int32_t kBoughtAlready = 20360105;
  const Gift& gift = m_gifts[static_cast<size_t>(m_index)];
  if (gift->BuyTime != 0) return ShowTip(kBoughtAlready);
  if (!IsValid(m_index)) return ShowTip(texts::kActivityIsOver);  // its time has run out while the shop was open
  if (ActorHelper::CheckCurrencyEnough(static_cast<ResDef::CurrencyType>(gift->CurrencyType), gift->CurrencyCount,
                                       true)) {
    ShopNetMgr::Instance().BuyTargetGiftReq(gift);
  }
}
