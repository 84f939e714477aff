/*
 * Shows the card that spares adverts, with its awards, price and state, and sells it. Refresh
 * draws the whole page from the card's data manager, the parameters and the price, and runs on
 * creation and again when the card or shop data changes. A purchase does not touch the page
 * itself; the change comes back through these events.
 */
#include "config/rows/param.h"
#include "config/rows/reward.h"
#include "features/shop/benefits/pages.h"
#include "game/advert/ad_data_mgr.h"
#include "game/event/ICommUI.h"
#include "game/event/IShopLogicEvent.h"
#include "game/event/IWelfareUI.h"
#include "game/shop/charge.h"
#include "game/shop/shop_data_mgr.h"
#include "game/shop/shop_net_mgr.h"
#include "game/text/param_config_mgr.h"
#include "game/text/text_config_mgr.h"
#include "ui/item/reward_list.h"
#include "ui/style/host_coins.h"
#include "ui/style/ui_common_cfg.h"

static const AdFreeCardDataMgr& Card() { return AdFreeCardDataMgr::Instance(); }

void AdCardPage::RegisterEvent() {
  AddUIEvent<&AdCardPage::Refresh>(IWelfareUI_Event::RefreshAdFreeCardData);
  AddUIEvent<&AdCardPage::Refresh>(IShopLogicEvent_Event::OnShopDataChange);
}
void AdCardPage::OnCreate() {
  // The page is drawn at once even if the goods are not known yet; OnShopDataChange draws it
  // again.
  if (!ShopData().GetGoodInfo(Card().ShopId())) ShopNetMgr::Instance().QueryGoodsInfoReq();
  Refresh();
}
void AdCardPage::Refresh() {
  const bool isBought = Card().HasBuy();
  if (const auto awards = Card().AwardList())
    ShowRewards(*this, m_awards, *awards, m_tfAward, m_itemAward, {.IsClaimed = isBought});

  const int32_t item = ParamConfigMgr::Instance().GetIntParam(FuncIdDef::AdCardItemID);
  // An item ID of 0 hides the card, and InitItem is skipped.
  m_card->Show(item != 0);
  if (item != 0) {
    m_card->InitItem(static_cast<uint32_t>(item), 1, ResDef::BootyItemType::BOOTY_ITEM_TYPE_GOODS);
    m_card->ShowFinishIcon(isBought);
  }
  m_btnBuy->SetActive(!isBought);
  m_goOwned->SetActive(isBought);
  m_textPrice->SetText(Charge::PriceOf(Card().ShopId()));
  ShowHostCoins(m_btnBuy->GetNode(), UICommonCfg::GetDZComA2BtnName());
}
void AdCardPage::OnClickBuyBtn() {
  // Checked again here, as a tap may come before Refresh has hidden the button.
  if (!Card().HasBuy()) Charge::Buy(Card().ShopId());
}
void AdCardPage::OnClickRuleBtn() {
  constexpr int32_t kTitle = 20730001, kText = 20730002;
  GameEvent::Get<ICommUI>().ShowCommRuleUITakeTitle(G::R(kTitle), G::R(kText));
}
