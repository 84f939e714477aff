// The windows that sell stamina to a player who has too little.
#include "config/rows/activity.h"
#include "config/rows/player_level.h"
#include "config/rows/shop.h"
#include "features/shop/page/shop_windows.h"
#include "game/advert/ad_data_mgr.h"
#include "game/event/IADLogic.h"
#include "game/event/IActorLogicEvent.h"
#include "game/event/IBuJiZhanUI.h"
#include "game/player/actor_helper.h"
#include "game/player/current_player.h"
#include "game/saved_stamina/bu_ji_zhan_data_mgr.h"
#include "game/shop/shop_net_mgr.h"
#include "game/tables/ladder_price_cfg_mgr.h"
#include "game/text/param_config_mgr.h"
#include "game/text/text_config_mgr.h"
#include "game/text/tips.h"
#include "proto/advert.h"
#include "ui/button/count_picker.h"
#include "ui/button/ui_button.h"
#include "ui/look/ui_sprite_helper.h"
#include "ui/style/ui_common_cfg.h"
#include "ui/window/ui_sys.h"

using ResDef::AdType;
using ResDef::CurrencyType;

namespace {
int32_t Param(FuncIdDef param) { return ParamConfigMgr::Instance().GetIntParam(param); }
int32_t BoughtToday() { return CurPlayer() ? CurPlayer()->DailyBuyStmaCount : 0; }
// Each purchase of a day costs more.
Ptr<const ResDef::LadderPriceConfig> NextPrice() {
  return LadderPriceCfgMgr::Instance().GetLadderPriceCfg(Param(FuncIdDef::BuyStmaLadderPrice), BoughtToday() + 1);
}

const BuJiZhanDataMgr& Station() { return BuJiZhanDataMgr::Instance(); }
CurrencyType StationCurrency() { return static_cast<CurrencyType>(Station().BuyMoneyType); }
uint32_t PriceOf(int32_t count) { return static_cast<uint32_t>(count * Station().BuyMoneyCnt); }
}  // namespace

void StaminaOffer::Show(int32_t gain, int32_t left, const std::string& picture, const std::string& price) {
  m_textGain->SetText(Format("x{0}", gain));
  m_textLeft->SetText(G::R(20230004, std::max(left, 0)));
  UISpriteHelper::SetSprite(m_imgPrice, picture);
  m_textPrice->SetText(price);
  UISpriteHelper::SetGray(m_btnBuy->GetNode(), left < 1);
}

void BuyPowerUI::BindMemberProperty() {
  m_diamonds = CreateWidget<StaminaOffer>(m_itemDiamonds);
  m_advert = CreateWidget<StaminaOffer>(m_itemAdvert, false);
  m_diamonds->OnBuy = Delegate<void()>::Of<&BuyPowerUI::BuyForDiamonds>(this);
  m_advert->OnBuy = Delegate<void()>::Of<&BuyPowerUI::WatchAdvert>(this);
  UISys::Mgr().SetPaid(m_diamonds->m_btnBuy->GetNode(), true);
}
void BuyPowerUI::RegisterEvent() {
  AddUIEvent<&BuyPowerUI::ShowDiamonds>(IActorLogicEvent_Event::OnMainPlayerBuyStmaCntChange);
  AddUIEvent<&BuyPowerUI::ShowAdvert>(IADLogic_Event::OnADDataChange);
  AddUIEvent<&BuyPowerUI::ShowAdvert>(IADLogic_Event::AdCfgChg);
  AddUIEvent<&BuyPowerUI::ShowSaved>(IBuJiZhanUI_Event::UpdateStmaSaveInfo);
}
void BuyPowerUI::OnCreate() {
  constexpr int32_t kOpenSound = 1000;
  UIButton::PlaySound(kOpenSound);
  m_textTitle->SetText(G::R(21002043));
  ShowDiamonds();
  ShowAdvert();
  UISpriteHelper::SetSprite(m_imgIcon, "main_icon_gmtl");
  m_textName->SetText(G::R(21001236));
  ShowSaved();
}

void BuyPowerUI::ShowDiamonds() {
  const auto price = NextPrice();
  const auto currency = price ? static_cast<CurrencyType>(price->CurrencyType) : CurrencyType::CURRENCY_DIAMOND;
  m_diamonds->Show(Param(FuncIdDef::BuyStmaNum), Param(FuncIdDef::DailyBuyStmaNum) - BoughtToday(),
                   UICommonCfg::GetCurrencyIconName(currency), NumberText(price ? price->CurrencyNum : 0));
}
void BuyPowerUI::BuyForDiamonds() {
  const auto price = NextPrice();
  if (Param(FuncIdDef::DailyBuyStmaNum) <= BoughtToday()) return ShowTip(21001234);
  const bool canPay = price && ActorHelper::CheckCurrencyEnough(static_cast<CurrencyType>(price->CurrencyType),
                                                                static_cast<uint32_t>(price->CurrencyNum), true);
  if (canPay) ShopNetMgr::Instance().BuyStmaReq();
}

void BuyPowerUI::ShowAdvert() {
  const AdDataMgr& adverts = AdData();
  const bool isOffered = adverts.IsCanWatchAD(AdType::AD_TYPE_STMA);
  // After the day's last advert the other offer moves to the middle, perhaps under his finger.
  if (m_advert->Visible() && !isOffered) UISys::Mgr().SetNewlyPaid(m_diamonds->m_btnBuy->GetNode());
  m_advert->UIWindowBase::Show(isOffered);
  const auto row = adverts.GetAdData(AdType::AD_TYPE_STMA) ? adverts.GetAdCfg(AdType::AD_TYPE_STMA) : nullptr;
  m_advert->Show(row ? row->BootyParam[1] : 0, adverts.GetADRemainCnt(AdType::AD_TYPE_STMA), "glyph_play",
                 G::R(texts::kFree));
}
void BuyPowerUI::WatchAdvert() {
  if (!AdData().IsHasWatchNum(AdType::AD_TYPE_STMA)) return ShowTip(20230007);
  AdData().ShowAd(AdType::AD_TYPE_STMA);
}

void BuyPowerUI::ShowSaved() { m_textSaved->SetText(G::R(21001237, Station().SaveCnt, Station().MaxSaveCnt)); }
void BuyPowerUI::OnClickGoBtn() {
  const int32_t saved = Station().SaveCnt;
  if (saved < 1) return ShowTip(21001235);
  UISys::Mgr().ShowWindowAsync<MissBuyPowerUI>([=](Handle<MissBuyPowerUI> window) { window->Init(saved); });
}

void MissBuyPowerUI::BindMemberProperty() {
  m_textTitle->SetText(G::R(21002044));
  m_picker = m_goCount->Get<CountPicker>();
  m_picker->OnChange = Delegate<void(int32_t)>::Of<&MissBuyPowerUI::ShowPrice>(this);
  m_picker->OnLimit = Delegate<void(bool)>::Fn(this, [](bool isMost) { ShowTip(isMost ? 21001239 : 21001240); });
}
void MissBuyPowerUI::Init(int32_t maxBuyCnt) {
  const int32_t gain = Param(FuncIdDef::BuyStmaNum);
  UISpriteHelper::SetSprite(m_imgBuyIcon, UICommonCfg::GetCurrencyIconName(StationCurrency()));
  m_textDiamondGetNum->SetText(Format("{0}", gain));
  m_textName->SetText(G::R(20230005, gain));
  m_textLeftNum->SetText(G::R(21001241, maxBuyCnt));
  m_textBuyTipsDesc->SetText(G::R(21001242, Station().MaxSaveCnt));
  m_picker->Highest = maxBuyCnt;
  m_picker->Set(1);
}
void MissBuyPowerUI::ShowPrice(int32_t count) { m_textBuyCount->SetText(Format("{0}", PriceOf(count))); }

// Saved stamina is sold only while stamina is sold at all.
void MissBuyPowerUI::OnClickBuyBtn() {
  if (!CurPlayer() || !NextPrice()) return;
  const int32_t count = m_picker->Count();
  if (ActorHelper::CheckCurrencyEnough(StationCurrency(), PriceOf(count), true)) {
    BuJiZhanNetMgr::Instance().SendBuySavedStmaReq(count);
  }
  Close();
}
