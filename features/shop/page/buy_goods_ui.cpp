// The window that asks how many of something the player wants.
#include "config/rows/goods.h"
#include "config/rows/player_level.h"
#include "features/shop/page/shop_windows.h"
#include "game/event/IActorLogicEvent.h"
#include "game/player/actor_helper.h"
#include "game/player/current_player.h"
#include "game/player/items/item_config_data.h"
#include "game/tables/item_config_mgr.h"
#include "game/text/text_config_mgr.h"
#include "ui/button/count_picker.h"
#include "ui/gift/gift_tile.h"
#include "ui/item/booty_helper.h"
#include "ui/look/ui_sprite_helper.h"
#include "ui/style/house.h"
#include "ui/style/ui_common_cfg.h"

using ResDef::CurrencyType;

namespace {
// Currencies lie in the purse.
uint32_t OwnedOf(uint32_t itemId) {
  const auto currency = ItemTables().GetCurrencyTypeCfgByItemId(itemId);
  const int32_t items = ActorHelper::GetItemCountByItemId(itemId);
  // The bag goes first: the purse is asked only when the bag holds none of the item and the item
  // stands for a currency.
  const bool isMoney = items < 1 && currency && CurPlayer();
  return isMoney ? CurPlayer()->GetMoney(static_cast<CurrencyType>(currency->CurrencyType))
                 : static_cast<uint32_t>(items);
}
}  // namespace

void ShopBuyGoodsUI::BindMemberProperty() {
  m_rewardItem = CreateWidgetByType<RewardItem>(m_tfItemNode);
  m_picker = m_goCount->Get<CountPicker>();
  m_picker->OnChange = Delegate<void(int32_t)>::Fn(this, [this](int32_t) { ShowCost(); });
  // A function and not a fixed number, because the purse can change while the window is open.
  m_picker->Most = Delegate<int32_t()>::Of<&ShopBuyGoodsUI::MostThatHeCanPay>(this);
  // A field left empty goes back to 1.
  m_picker->OnEmpty = Delegate<void()>::Fn(this, [this] { m_picker->Set(1); });
}
void ShopBuyGoodsUI::RegisterEvent() {
  AddMoneyEvent<&ShopBuyGoodsUI::ShowCost>();
  // The price may be in items, so the bag matters for its colour as much as the purse.
  AddUIEvent<&ShopBuyGoodsUI::ShowCost>(IActorLogicEvent_Event::OnMainPlayerBagDataChange);
}

void ShopBuyGoodsUI::Ask(const HowMany& what) {
  // Has to run before the new request overwrites the old one. The callback is taken out first, so
  // it can't be called twice.
  std::exchange(m_what.OnClose, nullptr)();  // tells the caller before that its window has closed
  m_what = what;
  // Without a payment the window serves as an exchange: it has its own default texts, no cancel
  // button and no cost. Texts given by the caller go before the defaults in both cases.
  const bool isExchange = what.With == HowMany::Nothing;
  m_textTitle->SetText(G::R(what.Title.Or(TextId(isExchange ? 21001134 : 20190048))));
  m_textBuyNumTitle->SetText(G::R(what.CountTitle.Or(TextId(isExchange ? 21001258 : 21150134))));
  m_textConfirm->SetText(G::R(what.Confirm.Or(TextId(isExchange ? 21001259 : texts::kOk))));
  m_btnCancel->SetActive(!isExchange);
  m_textContent->SetActive(!what.Text.empty());
  m_textContent->SetText(what.Text);
  // A text from the caller takes the place of the item and its description.
  m_goRewardBg->SetActive(what.Text.empty());
  m_textDesc->SetActive(what.Text.empty());
  // Reads the item from m_what, so it must follow the assignment above.
  if (what.Text.empty()) ShowItem();

  // A limit of 0 means that nothing more can be had: a note replaces the count and the buttons.
  const bool canBuy = what.Limit > 0;
  m_goMax->SetActive(!canBuy);
  for (Handle<Node> part : {m_textBuyNumTitle->GetNode(), m_goCount.Get(), m_goBtn.Get()}) part->SetActive(canBuy);
  m_goCostInfo->SetActive(!isExchange);
  const auto how = isExchange                   ? GiftOffer::Free
                   : what.With == HowMany::Item ? GiftOffer::Item
                                                : GiftOffer::Currency;
  UISpriteHelper::SetSprite(m_btnConfirm->GetNode()->Get<Image>(),
                            ButtonOf({.How = how, .PayId = what.PayId, .Price = what.Price}));
  if (what.With == HowMany::Currency) {
    UISpriteHelper::SetSprite(m_imgCost, UICommonCfg::GetCurrencyIconName(static_cast<CurrencyType>(what.PayId)));
  } else if (const auto item = ItemConfigDataMgr::GetItemConfig(what.PayId)) {
    UISpriteHelper::SetSprite(m_imgCost, item->IconName());
  }
  // The new limit goes in before the count, so that the limit of an earlier request plays no part.
  m_picker->Highest = static_cast<int32_t>(what.Limit);
  m_picker->MostWords = Format("+{0}", what.Limit);
  m_picker->Set(1);
}

void ShopBuyGoodsUI::ShowItem() {
  const auto item = ItemConfigDataMgr::GetItemConfig(m_what.ItemId);
  m_rewardItem->InitItem(m_what.ItemId, static_cast<int32_t>(m_what.ItemCount),
                         BootyItemType::BOOTY_ITEM_TYPE_GOODS);
  if (m_what.ItemCount > 1) m_rewardItem->SetNumStr(NumberText(m_what.ItemCount));
  m_textName->SetText(item ? item->ItemName() : "");
  // The name is coloured by quality only on request or in an exchange.
  const bool showsQuality = item && (m_what.ShowsQuality || m_what.With == HowMany::Nothing);
  const std::string color = showsQuality ? UICommonCfg::GetQualityColorText(item->Quality()) : "";
  // The colour text may hold two parts with a slash between them, and only the first is used:
  // "a/b" gives "a". Without a slash, find returns npos and substr keeps the whole text.
  m_textName->Tint = Readable(*m_textName, ReadColor(color.substr(0, color.find('/')), kNoColor), House::Ink);
  m_textDesc->SetText(item ? item->Desc() : "");
  m_textHasNum->SetText(G::R(21001257, OwnedOf(m_what.ItemId)));
}

bool ShopBuyGoodsUI::CanPay(uint32_t count) const {
  // The price is for one piece: 4 pieces at 30 cost 120, which is compared with the purse or the
  // bag.
  const uint32_t price = m_what.Price * count;
  switch (m_what.With) {
    case HowMany::Currency:
      return ActorHelper::CheckCurrencyEnough(static_cast<CurrencyType>(m_what.PayId), price, false);
    case HowMany::Item: return ActorHelper::GetItemCountByItemId(m_what.PayId) >= static_cast<int32_t>(price);
    case HowMany::Nothing: return true;
  }
  // Reached only with a value outside the three cases.
  return true;
}
void ShopBuyGoodsUI::ShowCost() {
  const auto count = static_cast<uint32_t>(m_picker->Count());
  const std::string price = std::to_string(m_what.Price * count);
  // A cost that is too high is still shown, in the colour for what is missing.
  m_textCostNum->SetText(CanPay(count) ? price : Colored(House::Missing.On(*m_textCostNum), price));
}
int32_t ShopBuyGoodsUI::MostThatHeCanPay() const {
  // Only a currency lowers the maximum here; items and exchanges keep the limit of the request.
  if (m_what.With != HowMany::Currency || !CurPlayer()) return m_picker->Highest;
  const uint32_t money = CurPlayer()->GetMoney(static_cast<CurrencyType>(m_what.PayId));
  // With 100 in the purse and a price of 30 he can pay for 3, and a limit of 2 lowers that to 2. A
  // price of 0 is sorted out first, as it can't be a divisor.
  return m_what.Price == 0 ? 0 : static_cast<int32_t>(std::min(money / m_what.Price, m_what.Limit));
}

void ShopBuyGoodsUI::OnClickConfirmBtn() {
  if (m_what.Limit < 1) return;
  // Read before the callback, which may put another request into this window and so replace
  // m_what.
  const bool closes = m_what.Closes;
  m_what.OnBuy(m_picker->Count());
  if (closes) Close();
}
