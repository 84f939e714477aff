/*
 * Shows the help box offer that AdData holds: free gifts, heroes for sale and their price. The
 * window keeps no copy of the offer, so creating it and buying each read it from there. Its
 * buttons clear the offer, ask to buy it, or ask to cancel it.
 */
#include "config/rows/player_level.h"
#include "core/service/vq_ads_and_share.h"
#include "features/shop/offers/windows.h"
#include "game/advert/ad_data_mgr.h"
#include "game/event/ICommUI.h"
#include "game/event/button_tip_title_confirm_ui_param.h"
#include "game/event/game_event.h"
#include "game/net/entries.h"
#include "game/player/actor_helper.h"
#include "game/text/text_config_mgr.h"
#include "proto/advert.h"
#include "proto/result.h"
#include "ui/item/booty_helper.h"
#include "ui/item/reward_list.h"
#include "ui/look/ui_sprite_helper.h"
#include "ui/style/house.h"
#include "ui/style/ui_common_cfg.h"

using ResDef::CurrencyType;

// An award without data to show keeps its widget but gets no name. The colour of the name follows
// the quality.
static void ShowName(RewardItem& gift, const net::CSBootyAwardItem& award) {
  const auto shown = BootyHelper::GetBaseShowData(award);
  if (!shown) return;
  gift.SetName(shown->ItemName);
  gift.m_textName->Tint = ReadColor(UICommonCfg::GetHeroBoxHeroNameColorByQuality(shown->Quality));
  gift.m_textName->SetActive(true);
}

void HelpBoxUI::OnCreate() {
  const Ref<net::CSNotifyHelpBoxData> offer = AdData().GetHelpBoxData();
  if (!offer) {
    // The window is still being created here, so closing is left to a timer of 0 instead of being
    // done at once.
    After<&HelpBoxUI::Close>("HelpBoxUI", 0);
    return;
  }
  m_textCost->SetText(std::to_string(offer->Money));
  UISpriteHelper::SetSprite(m_imgCost,
                            UICommonCfg::GetCurrencyIconName(static_cast<CurrencyType>(offer->MoneyType)));
  ShowRewards(*this, m_gifts, *offer->FreeBooty, m_tfFree, m_itemFree);
  // Relies on ShowRewards having made the widgets in the order of the awards, so that one index
  // fits both lists.
  for (size_t i = 0; i < m_gifts.size(); ++i) ShowName(*m_gifts[i], *offer->FreeBooty->AwardItem[i]);
  ShowAll(m_heroes, Entries(offer->HeroList, offer->HeroCnt), m_tfPaid, m_itemHero,
          [](auto& item, auto& hero) { item.m_textNum->SetText(std::to_string(hero->HeroNum)); });
  m_btnBuy->SetActive(offer->IsBuy == 0);
  VqQexAdLib::LoadAdReadyEvent("net.CSNotifyHelpBoxData");
}
void HelpBoxUI::OnDestroy() { GameEvent::Get<ICommUI>().OnHelpBoxUIClose(); }

void HelpBoxUI::OnClickWatchBtn() { AdData().ClearHelpBoxData(); }
void HelpBoxUI::OnClickBuyBtn() {
  const Ref<net::CSNotifyHelpBoxData> offer = AdData().GetHelpBoxData();
  if (!offer) return;
  const auto currency = static_cast<CurrencyType>(offer->MoneyType);
  // Sends the request if the player has enough of the currency; the window stays open either way.
  if (ActorHelper::CheckCurrencyEnough(currency, static_cast<uint32_t>(offer->Money), false))
    AdData().ReqBuyHelpBox();
}
void HelpBoxUI::OnClickCloseBtn() {
  constexpr int32_t kGiveUp = 21960020;
  auto question = MakeRef<ButtonTipTitleConfirmUIParam>();
  question->m_title = G::R(texts::kNotice);
  question->m_content = G::R(kGiveUp);
  question->m_pivotType = TextAlign::Left;
  // The offer is cancelled by the action of the question's button, so a tap on close by itself
  // gives nothing up.
  question->SetClickAction(1, Delegate<void()>::Fn(&AdData(), [] { AdData().ReqCancleHelpBox(); }));
  GameEvent::Get<ICommUI>().ShowTipTitleConfirmUI(question);
}
