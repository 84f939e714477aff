/*
 * Drives two buttons that replace a shop's goods, one for an advert and one for a price that may
 * be zero. Init stores the shop and advert types, and Refresh draws both buttons from the shared
 * shop and advert data, again after each registered event. A press first checks that a refresh is
 * left, then passes through AfterQuestion, which warns if free goods would be lost. Only then is
 * the advert shown or the request sent. Init has to come before any press, because the handlers
 * work with the types it stores.
 */
#include "features/shop/page/refresh_shop.h"

#include "config/rows/activity.h"
#include "config/rows/player_level.h"
#include "game/advert/ad_data_mgr.h"
#include "game/event/IADLogic.h"
#include "game/event/ICommUI.h"
#include "game/event/IShopLogicEvent.h"
#include "game/event/IWelfareUI.h"
#include "game/event/button_tip_title_confirm_ui_param.h"
#include "game/event/game_event.h"
#include "game/player/actor_helper.h"
#include "game/shop/shop_data_mgr.h"
#include "game/shop/shop_net_mgr.h"
#include "game/text/text_config_mgr.h"
#include "game/text/tips.h"
#include "proto/shop.h"
#include "ui/look/ui_sprite_helper.h"
#include "ui/style/ui_common_cfg.h"
#include "ui/window/ui_sys.h"

using ResDef::CurrencyType;

void RefreshShop::RegisterEvent() {
  AddUIEvent<&RefreshShop::Refresh>(IADLogic_Event::OnADDataChange);
  AddUIEvent<&RefreshShop::Refresh>(IShopLogicEvent_Event::OnRefreshDataChange);
  AddUIEvent<&RefreshShop::Refresh>(IWelfareUI_Event::UpdatePrivilegeCard);
  AddUIEvent<&RefreshShop::Refresh>(ICommUI_Event::AdCfgChg);
}

// May be called again with another shop: CommQuickBuyUI keeps one widget and only changes its
// types.
void RefreshShop::Init(int32_t shopType, uint32_t adType) {
  m_shopType = shopType;
  m_adType = adType;
  Refresh();
}

void RefreshShop::Refresh() {
  const AdDataMgr& adverts = AdData();
  const auto advert = static_cast<ResDef::AdType>(m_adType);
  const int32_t left = adverts.GetAdCanWatchNum(advert);
  m_btnAdvert->SetActive(m_adType != 0 && adverts.CheckADIsOpen());
  m_textAdvert->SetText(G::R(21001250, left, adverts.GetAdMaxWatchNum(advert)));
  // Grey is only a look. OnClickAdvertBtn checks the remaining number itself and answers with a
  // tip.
  UISpriteHelper::SetGray(m_btnAdvert->GetNode(), left == 0);

  const auto price = ShopData().GetRefreshItemNum(m_shopType);
  m_btnPay->SetActive(static_cast<bool>(price));
  m_textCount->SetText(price ? G::R(21001251, price->Count) : "");
  // Without a price entry the pay button is already hidden, and there is nothing from which to
  // fill its cost.
  if (!price) return;
  UISpriteHelper::SetGray(m_btnPay->GetNode(), price->Count == 0);
  // A next price of 0 means a free refresh: the currency icon is hidden and a text stands in place
  // of the number.
  const bool isPaid = price->NextMoney != 0;
  UISys::Mgr().SetPaid(m_btnPay->GetNode(), true);  // free or not, it takes the present goods away
  m_imgCost->SetActive(isPaid);
  m_textCost->SetText(isPaid ? NumberText(price->NextMoney) : G::R(21001252));
  UISpriteHelper::SetSprite(m_imgCost,
                            UICommonCfg::GetCurrencyIconName(static_cast<CurrencyType>(price->NextMoneyType)));
}

void RefreshShop::AfterQuestion(const std::string& price, const std::string& icon, Delegate<void()> refresh) {
  // With no free goods at stake the refresh runs at once, within this call.
  if (!ShopData().CheckShopHasFreeGoods(m_shopType)) return refresh();
  auto question = MakeRef<ButtonTipTitleConfirmUIParam>();
  question->m_title = G::R(texts::kNotice);
  question->m_content = G::R(20190030);
  question->m_isRichButton = true;
  // The second button, index 1, carries the price and the icon, and is the only one given an
  // action. Cancel therefore changes nothing.
  question->m_arrBtnName = {G::R(texts::kCancel), price, ""};
  question->m_arrBtnIcon[1] = icon;
  question->SetClickAction(1, std::move(refresh));
  GameEvent::Get<ICommUI>().ShowTipTitleConfirmUI(question);
}

void RefreshShop::OnClickAdvertBtn() {
  const auto advert = static_cast<ResDef::AdType>(m_adType);
  if (!AdData().IsHasWatchNum(advert)) return ShowTip(21001249);
  // The callback takes the advert type by value, since the question may be answered after this
  // method has returned.
  AfterQuestion(G::R(texts::kOk), "glyph_play", Delegate<void()>::Fn(this, [advert] { AdData().ShowAd(advert); }));
}

void RefreshShop::OnClickPayBtn() {
  const auto price = ShopData().GetRefreshItemNum(m_shopType);
  // A missing entry and a used-up count get different tips, so the entry has to be tested before
  // its Count is read.
  if (!price) return ShowTip(21170048);
  if (price->Count == 0) return ShowTip(21001248);
  const bool isFree = price->NextMoney == 0;
  AfterQuestion(
      isFree ? G::R(texts::kFree) : NumberText(price->NextMoney),
      isFree ? "" : UICommonCfg::GetCurrencyIconName(static_cast<CurrencyType>(price->NextMoneyType), true),
      Delegate<void()>::Of<&RefreshShop::Pay>(this));
}
void RefreshShop::Pay() {
  // The price is looked up again instead of being carried over from the click, because the shop
  // data can change while the question is open. If the entry is gone by then, nothing is sent.
  const auto price = ShopData().GetRefreshItemNum(m_shopType);
  const bool canPay = price && ActorHelper::CheckCurrencyEnough(static_cast<CurrencyType>(price->NextMoneyType),
                                                                price->NextMoney, true);
  if (!canPay) return;
  ShopNetMgr::Instance().ReflashShopItemReq(static_cast<uint32_t>(m_shopType));
  // Before the next one he has to see what this one brings.
  UISys::Mgr().SetPaid(m_btnPay->GetNode(), false);
}
