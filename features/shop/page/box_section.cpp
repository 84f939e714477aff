/*
 * Shows the boxes of the shop and lets the player draw from them for items, for money, for free or
 * after an advert. The section picks and sorts the boxes and gives each tile its number; the tile
 * keeps only that number and reads the rest from the draw data at each refresh. A tap to draw
 * passes a chain of checks in Draw, which ends in a tip, in a question about missing keys or in
 * the request. The odds come as one text, which is split into rows.
 */
#include "features/shop/page/box_section.h"

#include <algorithm>

#include "base/text.h"
#include "config/rows/activity.h"
#include "config/rows/build.h"
#include "config/rows/shop.h"
#include "game/advert/ad_data_mgr.h"
#include "game/event/IADLogic.h"
#include "game/event/IActorLogicEvent.h"
#include "game/event/IShopLogicEvent.h"
#include "game/player/actor_helper.h"
#include "game/player/current_player.h"
#include "game/player/items/equip_data.h"
#include "game/player/items/item_config_data.h"
#include "game/shop/shop_net_mgr.h"
#include "game/summons/draw_card_data_mgr.h"
#include "game/text/param_config_mgr.h"
#include "game/text/text_config_mgr.h"
#include "game/text/time_util.h"
#include "game/text/tips.h"
#include "proto/plant_box.h"
#include "proto/plant_box_config.h"
#include "ui/confirm/draw_cost.h"
#include "ui/item/booty_helper.h"
#include "ui/look/price_look.h"
#include "ui/look/ui_sprite_helper.h"
#include "ui/style/house.h"
#include "ui/style/ui_common_cfg.h"
#include "ui/window/countdown.h"
#include "ui/window/ui_sys.h"

using ResDef::CurrencyType;

namespace {
using Box = DrawCardDataMgr::Box;
constexpr auto kShop = ResDef::DrawPanelType::DRAW_PANEL_TYPE_SHOP;

// A price without item and currency doesn't exist, and the button for that draw is hidden.
bool IsThere(const BoxPrice& price) { return price.Item != 0 || price.Currency != CurrencyType{}; }

// Writes a price that is paid in items, else in money.
void ShowPrice(const BoxPrice& price, Handle<Image> icon, Handle<Text> text) {
  // Items go before money: a price of 5 items or 100 money reads X5, and X100 appears only when no
  // items are asked for.
  if (price.Items < 1 && price.Money > 0) {
    UISpriteHelper::SetSprite(icon, UICommonCfg::GetCurrencyIconName(price.Currency));
    return text->SetText(Format("X{0}", price.Money));
  }
  const auto item = ItemConfigDataMgr::GetItemConfig(price.Item);
  if (item) UISpriteHelper::SetSprite(icon, item->IconName());
  const std::string count = Format("X{0}", price.Items);
  // A price below one item doesn't count as enough, even though any bag would cover it.
  const bool isEnough = price.Items >= 1 && ActorHelper::GetItemCountByItemId(price.Item) >= price.Items;
  constexpr int32_t kTooMany = 21003010;
  ShowPayable(*text, isEnough);
  text->SetText(isEnough ? count : G::R(kTooMany, ColorCode(House::Missing.On(*text)), count));
}

// The question whether the player buys the keys that are missing.
PayQuestion QuestionOf(const BoxPrice& price, int32_t owned, bool isTen) {
  constexpr int32_t kTitle = 20360098, kContent = 20190049, kPlenty = 20010128, kScarce = 20010129;
  // Needs a player who owns less than the price. With 10 asked and 7 owned, the question names 3
  // keys and the money for these 3.
  const int32_t missing = price.Items - owned;
  const uint32_t money = price.MoneyFor(missing), purse = CurPlayer()->GetMoney(price.Currency);
  const auto item = ItemConfigDataMgr::GetItemConfig(price.Item);
  return {.Title = G::R(kTitle),
          .Content = G::R(kContent, UICommonCfg::GetCurrencyIconName(price.Currency, true), Format("x{0}", money),
                          G::R(purse > money ? kPlenty : kScarce, TextConfigMgr::Numdispose(purse)),
                          UICommonCfg::GetRichIconName(item ? item->IconName() : ""), Format("x{0}", missing),
                          owned, TextConfigMgr::NumberToChinese(isTen ? 10 : 1)),
          .SkipTag = "ShopPage.Keys",  // its own: the buttons of goods show their diamonds, those of boxes don't
          .Currency = price.Currency,
          .Price = money,
          .IsPriceHidden = true};
}
}  // namespace

// --- a box

void ShopBoxNormalItem::RegisterEvent() {
  // The bag decides how the prices look, and the adverts decide which buttons are there.
  RefreshOn<&ShopBoxNormalItem::Refresh>(IActorLogicEvent_Event::OnMainPlayerBagDataChange,
                                         IADLogic_Event::OnADDataChange);
}

void ShopBoxNormalItem::UpdateUi(int32_t boxId) {
  // Kept even if the data below are missing, so that a later refresh tries the same box again.
  m_boxId = boxId;
  const Box box = DrawCardData().GetDrawCardPoolCfgEntry(boxId);
  const auto record = DrawCardData().GetDrawCardPoolData(boxId);
  const auto look = box ? DrawCardData().GetDrawCardResourceCfgEntry(box->ResourceID) : nullptr;
  // Without a box there is no look either, so this check covers all three before they are used.
  if (!look || !record) return;
  UISpriteHelper::SetSprite(m_imgBoxIcon, look->BoxIcon);
  m_textTitle->SetText(look->BoxName);
  m_textRewardDes->SetText(record->EnsureCnt >= 1 ? Format(box->EnsureDesc, record->EnsureCnt) : "");

  const auto advert = static_cast<ResDef::AdType>(box->AdTypeID);
  const bool hasAdvert = AdData().IsCanWatchAD(advert);
  const BoxPrice one(*box, false), ten(*box, true);
  m_btnAD->SetActive(hasAdvert);
  m_btnDrawTen->SetActive(IsThere(ten));
  // The advert takes the place of the single draw, but only where a draw of ten remains to be
  // paid. A box with nothing but single draws keeps both buttons.
  m_btnDrawOne->SetActive(IsThere(one) && !(hasAdvert && IsThere(ten)));
  ShowPrice(one, m_imgCurrencOne, m_textCurrencyOne);
  ShowPrice(ten, m_imgCurrencyTen, m_textCurrencyTen);
  const bool isFree = DrawCardData().IsBoxFree(boxId);
  m_goFree->SetActive(isFree);
  // Reads whether the button is active, so it has to follow the lines that show or hide it. A
  // hidden or free draw is not marked as paid.
  UISys::Mgr().SetPaid(m_btnDrawOne->GetNode(), m_btnDrawOne->GetNode()->ActiveSelf() && !isFree);
  UISys::Mgr().SetPaid(m_btnDrawTen->GetNode(), true);
  UISpriteHelper::SetSprite(m_btnDrawOne->GetNode()->Get<Image>(), isFree ? "btn_green" : "btn_blue");
  m_goNoFree->SetActive(!isFree);
  // While time is left, the text tells when the next free draw comes. At zero the tile asks for a
  // refresh, which brings the free look. The handle is tested first, since the tile may be gone by
  // then.
  Countdown::Show(m_textTime, DrawCardData().NextFreeDraw(boxId),
                  [self = Handle<ShopBoxNormalItem>(this)](int32_t left) {
                    if (left > 0)
                      return G::R(21102002, TimeUtil::GetFormatTime(left, FormatTimeType::DayToHourMinSecType));
                    if (self) self->RefreshSoon<&ShopBoxNormalItem::Refresh>();
                    return std::string();
                  });

  const auto cost = ItemConfigDataMgr::GetItemConfig(one.Item);
  m_goCost->SetActive(static_cast<bool>(cost));
  // Nothing may be added below that a box without an item price needs, because the method ends
  // here for it.
  if (!cost) return;
  UISpriteHelper::SetSprite(m_imgCostIcon, cost->IconName());
  m_textCostNum->SetText(NumberText(ActorHelper::GetItemCountByItemId(one.Item)));
}

void ShopBoxNormalItem::Draw(bool isTen) {
  const Box box = DrawCardData().GetDrawCardPoolCfgEntry(m_boxId);
  // While a box is still awaited, another tap does nothing.
  if (!box || !CurPlayer() || ShopNetMgr::Instance().TellIfBoxIsAwaited()) return;
  // Holds the number of the box and not the tile, because the question may call it later, when the
  // tile shows another box or is gone.
  const auto draw = Delegate<void()>::Fn(&ShopNetMgr::Instance(), [id = static_cast<uint32_t>(m_boxId), isTen] {
    ShopNetMgr::Instance().BuyBoxReq(id, isTen ? 10 : 1, 0);
  });
  const BoxPrice price(*box, isTen);
  // The lower bound of 0 matters for the cast: -1 would turn into 4294967295. The check stands
  // before the free draw, so a full bag stops that one as well.
  if (CurPlayer()->EquipData->CheckBagIsFull(static_cast<uint32_t>(std::max(price.Items, 0))))
    return ShowTip(21001074);
  // A free draw needs neither the level nor items nor money, so it leaves before those checks.
  if (!isTen && DrawCardData().IsBoxFree(m_boxId)) return draw();
  const int32_t fromLevel = ParamConfigMgr::Instance().GetIntParam(FuncIdDef::OpenBoxSystemLevel);
  if (static_cast<int32_t>(CurPlayer()->Level()) < fromLevel) return ShowTip(20360097, fromLevel);
  const int32_t owned = ActorHelper::GetItemCountByItemId(price.Item);
  const bool lacksItems = owned < price.Items;
  // Money can stand in for items only if the box allows it with Replenish and has a price in
  // money.
  if (lacksItems && (box->Replenish == 0 || price.Money < 1)) {  // not for money: tell where they come from
    ActorHelper::CheckItemEnough(price.Item, static_cast<uint32_t>(price.Items), true);
    return;
  }
  // Missing items are offered only to a player who could pay for all of them.
  const bool paysMoney = price.Money > 0 && (price.Items < 1 || lacksItems);
  // With a price of 10 keys or 1000 money and 7 keys owned, the purse must hold 1000 here,
  // although the question then asks only for the 3 missing keys.
  if (paysMoney && !ActorHelper::CheckCurrencyEnough(price.Currency, static_cast<uint32_t>(price.Money), true)) {
    return;
  }
  // Only missing items lead to a question. With enough items, or with a price in money alone, the
  // draw is requested at once.
  lacksItems ? AskToPay(QuestionOf(price, owned, isTen), draw) : draw();
}

void ShopBoxNormalItem::OnClickADBtn() {
  const Box box = DrawCardData().GetDrawCardPoolCfgEntry(m_boxId);
  if (!box || !CurPlayer()) return;
  // Asked before the advert starts, or the player would watch it without room for what he draws.
  if (CurPlayer()->EquipData->CheckBagIsFull(1)) return ShowTip(21001074);
  AdData().ShowAd(static_cast<ResDef::AdType>(box->AdTypeID));
}
void ShopBoxNormalItem::OnClickCostItemBtn() {
  const Box box = DrawCardData().GetDrawCardPoolCfgEntry(m_boxId);
  if (!box) return;
  BootyHelper::CommonClickFunc(BootyHelper::GetBaseShowData(static_cast<uint32_t>(box->CostItemID), 1,
                                                            BootyItemType::BOOTY_ITEM_TYPE_GOODS));
}
void ShopBoxNormalItem::OnClickRuleBtn() {
  const Box box = DrawCardData().GetDrawCardPoolCfgEntry(m_boxId);
  if (!box) return;
  UISys::Mgr().ShowWindowAsync<ShopBoxGaiLuiUI>(
      [&](Handle<ShopBoxGaiLuiUI> window) { window->Refresh(box->ResourceID); });
}

// --- all boxes

void ShopGroupBoxUI::OnCreate() {
  m_textTitle->SetText(G::R(21002045));
  // The boxes go under the foot, so the grid that this section inherits stays empty and hidden.
  m_gridGoods->SetActive(false);
  m_tfFoot->SetActive(true);
}
void ShopGroupBoxUI::RegisterEvent() {
  AddUIEvent<&ShopGroupBoxUI::UpdateUI>(IShopLogicEvent_Event::OnBuyBoxSrvDataChange);
  AddUIEvent<&ShopGroupBoxUI::UpdateUI>(IShopLogicEvent_Event::OnBuyBoxSrvCfgChange);
}
void ShopGroupBoxUI::UpdateUI() {
  auto boxes = DrawCardData().GetUnlockBuyBoxCfgList(kShop);
  // A tile can't fill itself without a look, so such boxes are dropped before tiles are made for
  // them.
  std::erase_if(boxes,
                [](const Box& box) { return !DrawCardData().GetDrawCardResourceCfgEntry(box->ResourceID); });
  std::stable_sort(boxes.begin(), boxes.end(), [](auto& a, auto& b) { return a->BoxID < b->BoxID; });
  // Without any unlocked box the whole section disappears, title included.
  Show(!boxes.empty());
  ShowAll(m_boxes, boxes, m_tfFoot, [&](auto& item, auto& box) { item.UpdateUi(box->BoxID); });
}

// --- the odds

void ShopBoxGaiLuiItem::Refresh(std::string_view quality, std::string_view name, std::string_view odds) {
  int32_t number = 0;
  // A quality that can't be read counts as 0, whatever the failed attempt left in the number.
  if (!ParseNumber(quality, number)) number = 0;
  m_textRankNum->SetText(name);
  m_textNum->SetText(odds);
  for (Handle<Text> text : {m_textRankNum, m_textNum}) UICommonCfg::SetTextQualityColor(text, number, false);
}

// Each line reads "5&Orange plants*1%", and a question mark ends it.
void ShopBoxGaiLuiUI::Refresh(int32_t resourceId) {
  const auto look = DrawCardData().GetDrawCardResourceCfgEntry(resourceId);
  if (!look) return;
  // Must stay a named string: the lines and their parts are views into it and are read until the
  // rows are filled.
  const std::string rule = G::R(look->RuleTextID);
  const std::vector<std::string_view> lines = Split(rule, '?');
  ShowAll(m_rows, lines, m_tfContent, m_itemRankReward, [&](auto& item, auto& line) {
    const auto parts = Split(line, '&');
    // The example above splits at "&" into "5" and "Orange plants*1%", and the second part at "*"
    // into the name and the odds.
    const auto odds = parts.size() >= 2 ? Split(parts[1], '*') : std::vector<std::string_view>();
    // A line that lacks one of the marks, such as an empty one, hides its row instead of reading
    // parts that aren't there.
    item.Show(odds.size() >= 2);
    if (odds.size() >= 2) item.Refresh(parts[0], odds[0], odds[1]);
  });
}
