/*
 * Shows one gift at a time, in one of two modes. Opened by the player, the window lets him browse
 * the gifts with arrows; opened by itself, it goes through the waiting gifts, and closing or
 * buying one brings the next. Both modes meet in ShowGift, which stores the gift before price and
 * countdown are read from it. TryClose chooses between the next gift and the end of the window.
 */
#include "base/format.h"
#include "config/rows/player_level.h"
#include "features/shop/offers/windows.h"
#include "game/event/IShopLogicEvent.h"
#include "game/event/ITargetGiftUI.h"
#include "game/event/IWelfareUI.h"
#include "game/event/game_event.h"
#include "game/player/actor_helper.h"
#include "game/shop/charge.h"
#include "game/shop/shop_net_mgr.h"
#include "game/text/text_config_mgr.h"
#include "game/text/time_util.h"
#include "game/text/tips.h"
#include "game/welfare/welfare_data_mgr.h"
#include "proto/recharge.h"
#include "ui/button/ui_button.h"
#include "ui/item/reward_list.h"
#include "ui/look/ui_sprite_helper.h"
#include "ui/model/ui_spine_widget.h"
#include "ui/style/host_coins.h"
#include "ui/style/ui_common_cfg.h"
#include "ui/window/countdown.h"
#include "ui/window/ui_sys.h"

using ResDef::CurrencyType;

namespace {
constexpr auto kAfterLoss = static_cast<uint32_t>(net::TargetGiftType::TARGET_GIFT_TYPE_LOSE_CHAPTER);

// The format changes at one full day: 86400 seconds take the first format, 86399 the second. Once
// the time is up, a text without a number takes its place.
std::string TimeLeft(int32_t seconds) {
  constexpr int32_t kLeft = 20480002, kDay = 86400;
  if (seconds <= 0) return G::R(texts::kEventIsOver);
  const auto format =
      seconds >= kDay ? FormatTimeType::ChineseDayHourMinSecType : FormatTimeType::DayToHourMinSecType;
  return G::R(kLeft, TimeUtil::GetFormatTime(seconds, format, " : "));
}
}  // namespace

void TargetGiftUI::RegisterEvent() {
  AddUIEvent<&TargetGiftUI::OnGiftsChange>(IWelfareUI_Event::TargetGiftDataChange);
  // A price in money is read from the shop, so it is written again when the shop data change.
  AddUIEvent<&TargetGiftUI::ShowPrice>(IShopLogicEvent_Event::OnShopDataChange);
}
// However the window closes, whatever waits for its end goes on.
void TargetGiftUI::OnDestroy() {
  GameEvent::Get<IWelfareUI>().OnCloseTargetGiftUI();
  // Only a window that came by itself has someone waiting for its end.
  if (!m_isAuto) return;
  GameEvent::Get<ITargetGiftUI>().OnTargetGiftUIRealClose();
  GameEvent::Get<ITargetGiftUI>().CheckAutoTargetGiftUIPop();
}

void TargetGiftUI::Init(uint32_t giftId, bool isAuto) {
  // The player has asked for another gift while they popped up by themselves: whatever waits for their end goes on
  // now.
  if (std::exchange(m_isAuto, isAuto) && !isAuto) GameEvent::Get<ITargetGiftUI>().OnTargetGiftUIRealClose();
  List<Gift> gifts = WelfareData().GetLastestValidTargetGiftUIEntryList(!isAuto);
  // An empty list leaves the number at 0.
  if (giftId == 0 && !gifts.empty()) giftId = gifts.front()->GiftID;
  m_gifts.Begin(std::move(gifts), [giftId](const Gift& gift) { return gift->GiftID == giftId; });
  // The gift is looked up by its number and not in the list, so the list only serves the arrows
  // and the points.
  ShowGift(WelfareData().GetTargetGiftEntry(giftId));
}

void TargetGiftUI::ShowGift(const Gift& gift) {
  // An unknown gift doesn't replace the one on screen; only a window that shows nothing yet gives
  // up.
  if (!gift && m_gift) return;
  if (!gift) return TryClose();
  WelfareData().SetTargetGiftCheck(gift->GiftID);
  m_gift = gift;
  ShowPlace();
  // An expired gift is passed over: TryClose calls this method again with the next waiting gift,
  // until one is valid or none is left and the window closes.
  if (!WelfareData().CheckTargetGiftValid(gift->GiftID)) return TryClose();

  ShowRewards(*this, m_rewards, *gift->BootyList, m_tfAwardNode, m_itemAward, {.MovingFrame = true});
  m_textDiscountTwo->SetText(Format("+{0}%", gift->DiscountRate));
  m_textDesc->SetText(gift->Desc);
  if (m_isAuto) UISys::Mgr().SetNewlyPaid(m_btnBuy->GetNode());  // it has come where he may still tap
  ShowPrice();
  ShowTimeLeft();
  constexpr int32_t kGoodNews = 1013;
  UIButton::PlaySound(kGoodNews);
}
void TargetGiftUI::ShowPrice() {
  // Shop data may change before the first gift is there.
  if (!m_gift) return;
  // With a GoodID the gift is paid by a charge. With 0 it costs CurrencyCount of a currency, and
  // only then the currency icon is shown.
  const bool isForMoney = m_gift->GoodID != 0;
  m_imgCurrencyType->SetActive(!isForMoney);
  m_textPrice->SetText(isForMoney ? Charge::PriceOf(m_gift->GoodID) : Format("{0}", m_gift->CurrencyCount));
  UISpriteHelper::SetSprite(m_btnBuy->GetNode()->Get<Image>(), "btn_gold");
  if (isForMoney) return ShowHostCoins(m_btnBuy->GetNode(), UICommonCfg::GetDZComA2BtnName());
  UISpriteHelper::SetSprite(m_imgCurrencyType,
                            UICommonCfg::GetCurrencyIconName(static_cast<CurrencyType>(m_gift->CurrencyType)));
}
void TargetGiftUI::ShowTimeLeft() {
  // The delay counts from the moment the gift was reached: ReachTime 1000 and DelayTime 600 end at
  // 1600. Without a delay there is no end, and the text is hidden.
  const bool hasEnd = m_gift->DelayTime > 0;
  m_textLeftTime->SetActive(hasEnd);
  Countdown::Show(m_textLeftTime, hasEnd ? m_gift->ReachTime + static_cast<uint32_t>(m_gift->DelayTime) : 0,
                  &TimeLeft);
}

// Shows arrows to the other gifts, with news before and behind, and a point for each gift.
void TargetGiftUI::ShowPlace() {
  const int32_t count = m_gifts.All.Count();
  const bool canBrowse = !m_isAuto && count > 1;
  m_btnLeft->SetActive(canBrowse);
  m_btnRight->SetActive(canBrowse);
  m_tfPointContent->SetActive(!m_isAuto);
  if (m_isAuto) return;
  // The points must match the list before the loop, which uses the same index for both.
  AdjustIconNum(m_points, count, m_tfPointContent, m_itemPoint);
  bool isNewBefore = false, isNewBehind = false;
  for (int32_t i = 0; i < count; ++i) {
    m_points[static_cast<size_t>(i)]->m_goSelect->SetActive(i == m_gifts.Place);
    const bool isNew = WelfareData().IsTargetGiftNew(m_gifts.All[static_cast<size_t>(i)]->GiftID);
    // The gift on screen counts for neither side: with place 2 of 0 to 4 shown, a new gift at 4
    // marks only the right arrow.
    if (i < m_gifts.Place) isNewBefore = isNewBefore || isNew;
    if (i > m_gifts.Place) isNewBehind = isNewBehind || isNew;
  }
  m_tfLeftPoint->SetActive(isNewBefore);
  m_tfRightPoint->SetActive(isNewBehind);
}

// Gifts after a lost battle have a window of their own, so they are left out here.
void TargetGiftUI::Step(bool back) {
  if (!m_gift || !m_gifts.Step(back)) return;
  const Gift gift = m_gifts.Current();
  // Only the kind of window matters here: two gifts of different types still share this one,
  // unless exactly one of them follows a loss.
  if ((gift->Type == kAfterLoss) == (m_gift->Type == kAfterLoss)) return ShowGift(gift);
  GameEvent::Get<IWelfareUI>().ShowTargetGiftUI(gift->GiftID, false);
  Close();
}

void TargetGiftUI::OnClickBuyBtn() {
  if (!m_gift) return;
  // The gift may have run out while the window was open.
  if (!WelfareData().CheckTargetGiftValid(m_gift->GiftID)) return ShowTip(texts::kEventIsOver);
  const auto currency = static_cast<CurrencyType>(m_gift->CurrencyType);
  if (ActorHelper::CheckCurrencyEnough(currency, m_gift->CurrencyCount, true)) {
    // The window doesn't change yet; OnGiftsChange moves on once the gift is no longer valid.
    ShopNetMgr::Instance().BuyTargetGiftReq(m_gift);
  }
}
void TargetGiftUI::OnGiftsChange() {
  if (m_gift && !WelfareData().CheckTargetGiftValid(m_gift->GiftID)) return TryClose();
  ShowPrice();
}
// A tap on the close button ends up here too, so in the automatic mode it dismisses one gift and
// not the whole row.
void TargetGiftUI::TryClose() {
  const Gift next = m_isAuto ? WelfareData().TryDequeueToBeShowTargetGiftEntry() : nullptr;
  if (!next) return Close();
  ShowsNews();
  ShowGift(next);
}

// Adds a figure to the window; gifts, prices and closing work as in the base.
void TargetFailureGiftUI::OnCreate() {
  constexpr uint32_t kComforter = 6;
  CreateUISpine(*this, kComforter, m_tfNpc);
}
