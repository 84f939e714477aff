/*
 * Draws a window onto the chain and slides it forward as gifts are taken. A tap leads to a
 * purchase, a request or an advert, but the window changes only when the data manager raises an
 * event. The window keeps its own count of taken gifts, which may lag behind the manager's; that
 * difference tells it that a slide is due. The slide waits until the reward window is closed, and
 * ends by binding the same widgets to the gifts one place further on.
 */
#include "features/shop/chain_gift/serial_gift_ui.h"

#include <algorithm>

#include "config/rows/activity.h"
#include "config/rows/function.h"
#include "config/rows/player_level.h"
#include "core/singleton/game_parts.h"
#include "engine/motion/tween.h"
#include "game/advert/ad_data_mgr.h"
#include "game/data/activity_data_mgr.h"
#include "game/event/ICommUI.h"
#include "game/event/ISerialGiftUI.h"
#include "game/event/IShopLogicEvent.h"
#include "game/event/game_event.h"
#include "game/player/actor_helper.h"
#include "game/red_point/red_points.h"
#include "game/shop/charge.h"
#include "game/text/text_config_mgr.h"
#include "game/text/tips.h"
#include "proto/activity.h"
#include "proto/chain_gift.h"
#include "proto/item.h"
#include "ui/gift/gift_tile.h"
#include "ui/look/ui_sprite_helper.h"
#include "ui/main_button/main_buttons.h"
#include "ui/style/host_coins.h"
#include "ui/style/ui_common_cfg.h"
#include "ui/tabs/time_left.h"
#include "ui/window/ui_sys.h"
#include "ui/window/window_classes.h"

using enum net::ChainGiftBuyType;

static constexpr auto kActivity = ResDef::ActivityType::ACTIVITY_TYPE_CHAIN_GIFT;
static constexpr int32_t kIsOver = 20360143, kShown = 6;
static const SerialGiftDataMgr& Chain() { return SerialGiftDataMgr::Instance(); }
static net::ChainGiftBuyType HowToTake(const net::CSChainGiftCfgEntry& gift) {
  return static_cast<net::ChainGiftBuyType>(gift.GoodType);
}

// --- a gift

static GiftOffer OfferOf(const net::CSChainGiftCfgEntry& gift) {
  switch (HowToTake(gift)) {
    case CHAIN_GIFT_BUY_TYPE_RMB: return {.How = GiftOffer::Money};
    case CHAIN_GIFT_BUY_TYPE_MONEY:
      return {.How = GiftOffer::Currency, .PayId = gift.MoneyType, .Price = gift.MoneyCnt};
    // Free gifts and those for an advert have no price to offer, so they get the default offer.
    default: return {};
  }
}

// The widgets are reused as the chain moves on, so every mark is set both ways here, on or off,
// and nothing is left from the gift shown before.
void SerialGiftItem::Init(const Gift& gift, SerialGiftItemLockState state, bool isNext, bool opens) {
  const bool isTaken = state == SerialGiftItemLockState::HaveBuy,
             isOpen = state == SerialGiftItemLockState::Unlock;
  const net::ChainGiftBuyType how = HowToTake(*gift);
  const bool isPaid = how == CHAIN_GIFT_BUY_TYPE_MONEY || how == CHAIN_GIFT_BUY_TYPE_RMB;
  // It may have taken the place of a free one.
  UISys::Mgr().SetPaid(m_btnGetAward->GetNode(), isPaid, std::to_string(gift->SortID));
  m_gift = gift;
  m_state = state;
  constexpr int32_t kSlots = 2;
  // At most two rewards fit: a gift with five shows its first two.
  AdjustIconNum(m_rewards, std::min(gift->BootyAwardList->AwardItemCnt, kSlots), m_tfRewards, m_itemReward);
  for (size_t i = 0; i < m_rewards.size(); ++i) {
    m_rewards[i]->Show(gift->BootyAwardList->AwardItem[i], {.IsClaimed = isTaken});
  }
  m_goNext->SetActive(isNext);
  m_goLock->SetActive(state == SerialGiftItemLockState::Lock);
  m_goOpens->SetActive(isOpen && opens);
  m_goRed->SetActive(isOpen && how == CHAIN_GIFT_BUY_TYPE_FREE);
  UISpriteHelper::SetSprite(m_go->Get<Image>(), "card");
  UISpriteHelper::SetSprite(m_btnGetAward->GetNode()->Get<Image>(),
                            isOpen ? ButtonOf(OfferOf(*gift)) : "btn_quiet");
  UISpriteHelper::SetGray(m_btnGetAward->GetNode(), isTaken);
  // Comes last because it reads m_gift and m_state, which are stored above.
  ShowPrice();
}
void SerialGiftItem::ShowPrice() {
  constexpr int32_t kAdvert = 21001216, kTaken = 20010161;
  const bool isTaken = m_state == SerialGiftItemLockState::HaveBuy;
  const net::ChainGiftBuyType how = HowToTake(*m_gift);
  m_imgSign->SetActive(!isTaken && (how == CHAIN_GIFT_BUY_TYPE_MONEY || how == CHAIN_GIFT_BUY_TYPE_AD));
  // Clears the tint that a locked advert gift may have left on this widget.
  m_imgSign->Tint = {};
  if (isTaken) return m_textPrice->SetText(G::R(kTaken));
  switch (how) {
    case CHAIN_GIFT_BUY_TYPE_FREE: return m_textPrice->SetText(G::R(texts::kFree));
    case CHAIN_GIFT_BUY_TYPE_RMB:
      ShowHostCoins(m_go, UICommonCfg::GetDZGiftItemName());
      if (m_state == SerialGiftItemLockState::Unlock)
        ShowHostCoins(m_btnGetAward->GetNode(), UICommonCfg::GetDZComB2BtnName());
      return m_textPrice->SetText(Charge::PriceOf(m_gift->GoodID));
    case CHAIN_GIFT_BUY_TYPE_MONEY:
      UISpriteHelper::SetSprite(
          m_imgSign, UICommonCfg::GetCurrencyIconName(static_cast<ResDef::CurrencyType>(m_gift->MoneyType)));
      return m_textPrice->SetText(std::to_string(m_gift->MoneyCnt));
    case CHAIN_GIFT_BUY_TYPE_AD:
      UISpriteHelper::SetSprite(m_imgSign, "glyph_play");
      if (m_state == SerialGiftItemLockState::Lock) m_imgSign->Tint = Color::Hex(0xa8723e);  // white itself
      return m_textPrice->SetText(G::R(kAdvert));
  }
}

void SerialGiftItem::OnClickGetAwardBtn() {
  constexpr int32_t kFirstOthers = 21006021, kHasIt = 20360101;
  // The activity is looked up at each tap, since it may have ended while the window was open.
  const auto activity = ActivityDataMgr::Instance().GetActivityEntry(kActivity);
  if (!activity) return ShowTip(kIsOver);
  if (m_state != SerialGiftItemLockState::Unlock) {
    return ShowTip(m_state == SerialGiftItemLockState::Lock ? kFirstOthers : kHasIt);
  }
  switch (HowToTake(*m_gift)) {
    case CHAIN_GIFT_BUY_TYPE_RMB: return Charge::Buy(m_gift->GoodID);
    case CHAIN_GIFT_BUY_TYPE_MONEY:
      // Without enough currency the tap ends here; otherwise it falls through to the request that
      // free gifts use too.
      if (!ActorHelper::CheckCurrencyEnough(static_cast<ResDef::CurrencyType>(m_gift->MoneyType), m_gift->MoneyCnt,
                                            true))
        return;
      [[fallthrough]];
    case CHAIN_GIFT_BUY_TYPE_FREE: return SerialGiftNetMgr::Instance().BuyChainGiftReq(m_gift->SortID);
    case CHAIN_GIFT_BUY_TYPE_AD:
      // No purchase is requested from here. The advert gets the activity type and the gift's
      // number along, as these name the gift it is for.
      return AdData().ReqADSaveParam(ResDef::AdType::AD_TYPE_CHAIN_GIFT,
                                     {Chain().ActivityType, static_cast<int32_t>(m_gift->SortID)});
  }
}

// --- the chain

// The gifts lie in a row of three, and back below it. The last place is that of the gift that comes next.
static Vec2 PlaceOf(size_t index) {
  // Six places for the gifts on show and a seventh, left of the lower row, for the one that waits.
  // A larger index gets the seventh as well.
  constexpr Vec2 kPlaces[] = {{-228, 185}, {0, 185},     {228, 185},  {228, -185},
                              {0, -185},   {-228, -185}, {-456, -185}};
  return kPlaces[std::min(index, std::size(kPlaces) - 1)];
}

void SerialGiftUI::RegisterEvent() {
  AddUIEvent<&SerialGiftUI::OnNewChain>(ISerialGiftUI_Event::UpdateItemList);
  AddUIEvent<&SerialGiftUI::MoveItems>(ICommUI_Event::CloseGetRewardUI);
  AddUIEvent<&SerialGiftUI::OnProgress>(ISerialGiftUI_Event::RefreshRedPoint);
  AddUIEvent<&SerialGiftUI::OnPrices>(IShopLogicEvent_Event::OnShopDataChange);
}
void SerialGiftUI::OnCreate() {
  constexpr int32_t kRule = 21006022, kLeft = 21006023;
  m_textRule->SetText(G::R(kRule));
  ShowTimeLeft(m_textTime, kActivity, kLeft, texts::kEventIsOver, FormatTimeType::ChineseDayHourMinSecType);
  UpdateItemList();
}

// Shows six gifts from the first that isn't taken on; at the end of the chain its last six.
void SerialGiftUI::UpdateItemList() {
  m_goMask->SetActive(false);
  const auto& gifts = Chain().ChainGiftConfigEntrys();
  // Stores the manager's count as the one now shown and keeps the previous one for comparison.
  const int32_t before = std::exchange(m_taken, Chain().Taken()), taken = m_taken;
  // A lock opens before the player's eyes only if the count grew while gifts were already on show,
  // not when the window is first filled.
  const bool hasTaken = taken > before && !m_items.empty();
  // With 8 gifts and 3 taken this is min(3, 2) = 2: the window starts with a taken gift, and the
  // one to take stands second. A chain shorter than six would give a negative start, so it begins
  // at 0.
  m_first = std::max(std::min(taken, gifts.Count() - kShown), 0);
  // One more than is shown, if the chain has it: 8 gifts from 0 on give seven widgets, from 2 on
  // only six.
  AdjustIconNum(m_items, std::min(gifts.Count() - m_first, kShown + 1), m_tfGifts, m_itemGift);
  for (size_t i = 0; i < m_items.size(); ++i) {
    // A tween still running would go on moving the widget after it is put in its place.
    Tween::Cancel(m_items[i]->m_go.Get());
    m_items[i]->m_go->GetRect()->Anchored = PlaceOf(i);
    // Undoes the shrinking of the first widget, which now stands for another gift.
    m_items[i]->m_go->Scale = {1, 1, 1};
    const int32_t index = m_first + static_cast<int32_t>(i);
    using enum SerialGiftItemLockState;
    m_items[i]->Init(gifts[static_cast<size_t>(index)],
                     index < taken    ? HaveBuy
                     : index == taken ? Unlock
                                      : Lock,
                     index == taken + 1, hasTaken);
    m_items[i]->Show(i < kShown);
  }
}

// The gift that was taken shrinks, and the others follow one after another.
void SerialGiftUI::MoveItems() {
  constexpr float kSeconds = 0.5f, kBetween = 0.2f;
  // Both the closing of the reward and the timer in OnProgress may call this. The second call
  // finds the mask up or the counts equal and does nothing.
  if (Chain().Taken() <= m_taken || m_goMask->ActiveSelf()) return;
  // No seventh gift waits, so the end of the chain is already on show and only the states change.
  if (m_items.size() <= kShown) return UpdateItemList();
  m_goMask->SetActive(true);
  m_items.back()->Show(true);
  Tween::Scale(m_items[0]->m_go.Get(), {0, 0, 1}, kSeconds).Start();
  for (size_t i = 1; i < m_items.size(); ++i) {
    const Handle<SerialGiftItem> item = m_items[i];
    // Widget i goes from its own place to that of i - 1. Each starts 0.2 s after the one before
    // it, so the seventh starts at 1.2 s and arrives at 1.7 s.
    Tween move = Tween::Value(
        item->m_go.Get(), 0, 1, kSeconds, Delegate<void(float)>::Fn(item.Get(), [item, i](float part) {
          item->m_go->GetRect()->Anchored = PlaceOf(i) + (PlaceOf(i - 1) - PlaceOf(i)) * part;
        }));
    move.Delay(kBetween * static_cast<float>(i)).Curve(Ease::OutQuad);
    // The last widget starts last and takes as long as the others, so all have arrived when it is
    // done. UpdateItemList then lowers the mask and binds the widgets anew.
    if (i + 1 == m_items.size()) move.Done(Delegate<void()>::Of<&SerialGiftUI::UpdateItemList>(this));
    move.Start();
  }
}

void SerialGiftUI::OnNewChain() {
  // The configuration sets the count to 0, so data with one taken gift would look like a gift
  // taken just now. This mark lets OnProgress redraw at once instead.
  m_isNew = true;
  UpdateItemList();
}
// A taken gift can't be paid again from now on, but the chain slides only after its reward, which comes at about
// the same time. If that was closed before, or lost with the line, there is nothing to wait for.
void SerialGiftUI::OnProgress() {
  constexpr float kUntilReward = 0.5f;
  const bool isNextTaken = Chain().Taken() == m_taken + 1;
  // The exchange stands first so that the mark is cleared whatever the count is. A jump of two or
  // more, or no change, is redrawn without a slide.
  if (std::exchange(m_isNew, false) || !isNextTaken) return UpdateItemList();
  // The place on show is counted from m_first: with m_taken 3 and m_first 2 it is the second
  // widget. m_taken itself stays as it is, or MoveItems would see nothing to do.
  m_items[static_cast<size_t>(m_taken - m_first)]->Init(
      Chain().ChainGiftConfigEntrys()[static_cast<size_t>(m_taken)], SerialGiftItemLockState::HaveBuy, false);
  const auto goOn = [this] {
    // While the reward is open, its closing starts the slide through the event.
    if (!UISys::Mgr().GetUIWindowByType("GetRewardUI")) MoveItems();
  };
  After("SerialGiftUI", kUntilReward, goOn);
}

// Prices may come later than the gifts.
void SerialGiftUI::OnPrices() {
  for (Handle<SerialGiftItem> item : m_items) item->ShowPrice();
}

void InGame_chain_gift() {
  constexpr auto kFunction = ResDef::FuncType::FUNC_TYPE_CHAIN_GIFT_PACK;
  AddModule<SerialGiftDataMgr, SerialGiftNetMgr>();
  RegisterWindows<SerialGiftUI>();
  AddMainButton(kFunction, {MainButtonPlace::MiddleRight, 120},
                {.Click = [] { UISys::Mgr().ShowWindowAsync<SerialGiftUI>({}); },
                 .IsShown = [] { return IsOffered(kFunction, kActivity); }});
  // Both events are needed: a new chain and a taken gift can each change whether the next one is
  // free.
  AddRedPoint(kFunction, &SerialGiftDataMgr::IsRedPointShow, ISerialGiftUI_Event::RefreshRedPoint,
              ISerialGiftUI_Event::UpdateItemList);
}
