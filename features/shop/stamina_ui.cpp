// Stamina for whoever has too little.
#include "config/rows/activity.h"
#include "config/rows/player_level.h"
#include "config/rows/shop.h"
#include "features/shop/shop_windows.h"
#include "game/advert/ad_data_mgr.h"
#include "game/event/IADLogic.h"
#include "game/event/IActorLogicEvent.h"
#include "game/player/actor_helper.h"
#include "game/player/current_player.h"
#include "game/shop/shop_net_mgr.h"
#include "game/tables/ladder_price_cfg_mgr.h"
#include "game/text/param_config_mgr.h"
#include "game/text/text_config_mgr.h"
#include "game/text/tips.h"
#include "proto/advert.h"
#include "ui/look/ui_sprite_helper.h"
#include "ui/style/ui_common_cfg.h"

using ResDef::AdType;
using ResDef::CurrencyType;

namespace {
int32_t Param(FuncIdDef param) { return ParamConfigMgr::Instance().GetIntParam(param); }
// Without a current player nothing counts as bought, so the window can still be drawn.
int32_t BoughtToday() { return CurPlayer() ? CurPlayer()->DailyBuyStmaCount : 0; }
// Each purchase of a day costs more.
Ptr<const ResDef::LadderPriceConfig> NextPrice() {
  // Asks for the purchase after those already made: with 2 bought today it looks up step 3. The
  // result can be null, and both callers check for that.
  return LadderPriceCfgMgr::Instance().GetLadderPriceCfg(Param(FuncIdDef::BuyStmaLadderPrice), BoughtToday() + 1);
}
}  // namespace

// The text never shows fewer than 0 left, while greying tests the raw number. Greying alone
// doesn't decide whether a purchase goes through; the handlers behind OnBuy check the limits
// again.
void StaminaOffer::Show(int32_t gain, int32_t left, const std::string& picture, const std::string& price) {
  m_textGain->SetText(Format("x{0}", gain));
  m_textLeft->SetText(G::R(20230004, std::max(left, 0)));
  UISpriteHelper::SetSprite(m_imgPrice, picture);
  m_textPrice->SetText(price);
  UISpriteHelper::SetGray(m_btnBuy->GetNode(), left < 1);
}

void BuyPowerUI::BindMemberProperty() {
  m_diamonds = CreateWidget<StaminaOffer>(m_itemDiamonds);
  m_advert = CreateWidget<StaminaOffer>(m_itemAdvert);
  m_diamonds->OnBuy = Delegate<void()>::Of<&BuyPowerUI::BuyForDiamonds>(this);
  m_advert->OnBuy = Delegate<void()>::Of<&BuyPowerUI::WatchAdvert>(this);
}
void BuyPowerUI::RegisterEvent() {
  // Buying and watching don't redraw anything themselves. These events do, when the count of
  // purchases or the advert data changes.
  AddUIEvent<&BuyPowerUI::ShowDiamonds>(IActorLogicEvent_Event::OnMainPlayerBuyStmaCntChange);
  AddUIEvent<&BuyPowerUI::ShowAdvert>(IADLogic_Event::OnADDataChange);
}
void BuyPowerUI::OnCreate() {
  m_textTitle->SetText(G::R(21002043));
  ShowDiamonds();
  ShowAdvert();
  UISpriteHelper::SetSprite(m_imgIcon, "main_icon_gmtl");
  m_textName->SetText(G::R(21001236));
  m_textSaved->SetText(G::R(21001237, 0, 0));
}

void BuyPowerUI::ShowDiamonds() {
  const auto price = NextPrice();
  // Without a price row the offer falls back to the diamond icon and a price of 0; BuyForDiamonds
  // then sends nothing.
  const auto currency = price ? static_cast<CurrencyType>(price->CurrencyType) : CurrencyType::CURRENCY_DIAMOND;
  m_diamonds->Show(Param(FuncIdDef::BuyStmaNum), Param(FuncIdDef::DailyBuyStmaNum) - BoughtToday(),
                   UICommonCfg::GetCurrencyIconName(currency), NumberText(price ? price->CurrencyNum : 0));
}
void BuyPowerUI::BuyForDiamonds() {
  const auto price = NextPrice();
  // The daily limit comes before the currency check, so a player who has used it up gets the tip
  // about the limit and not one about money.
  if (Param(FuncIdDef::DailyBuyStmaNum) <= BoughtToday()) return ShowTip(21001234);
  const bool canPay = price && ActorHelper::CheckCurrencyEnough(static_cast<CurrencyType>(price->CurrencyType),
                                                                static_cast<uint32_t>(price->CurrencyNum), true);
  if (canPay) ShopNetMgr::Instance().BuyStmaReq();
}

void BuyPowerUI::ShowAdvert() {
  const AdDataMgr& adverts = AdDataMgr::Instance();
  // Named with its class because StaminaOffer's own Show, with four arguments, hides the inherited
  // one that switches visibility.
  m_advert->UIWindowBase::Show(adverts.IsCanWatchAD(AdType::AD_TYPE_STMA));
  // The row is looked up only once there is advert data; until then the gain is shown as 0.
  const auto row = adverts.GetAdData(AdType::AD_TYPE_STMA) ? adverts.GetAdCfg(AdType::AD_TYPE_STMA) : nullptr;
  m_advert->Show(row ? row->BootyParam[1] : 0, adverts.GetADRemainCnt(AdType::AD_TYPE_STMA), "glyph_play",
                 G::R(20010154));
}
void BuyPowerUI::WatchAdvert() {
  // The number of views left is checked at the tap, since the offer may have been drawn earlier.
  if (!AdDataMgr::Instance().IsHasWatchNum(AdType::AD_TYPE_STMA)) return ShowTip(20230007);
  AdDataMgr::Instance().ShowAd(AdType::AD_TYPE_STMA);
}

// Nothing is saved until the supply station is there.
void BuyPowerUI::OnClickGoBtn() { ShowTip(21001235); }
