#include "ui/gift/gift_tile.h"
#include "game/text/tips.h"

#include "base/format.h"
#include "core/package/base_config_info.h"
#include "game/advert/ad_data_mgr.h"
#include "game/data/activity_data_mgr.h"
#include "game/event/ICommUI.h"
#include "game/event/IShopLogicEvent.h"
#include "game/player/actor_helper.h"
#include "game/player/items/item_config_data.h"
#include "game/shop/charge.h"
#include "game/text/text_config_mgr.h"
#include "game/welfare/welfare_data_mgr.h"
#include "game/welfare/welfare_net_mgr.h"
#include "proto/limited_gift.h"
#include "ui/item/reward_list.h"
#include "ui/look/ui_sprite_helper.h"
#include "ui/style/host_coins.h"
#include "ui/style/ui_common_cfg.h"
#include "ui/window/ui_sys.h"

namespace {
constexpr int32_t kNotOpen = 20010158;
constexpr int32_t kLocked = 21130005;
constexpr int32_t kLeft = 21001030;

void ShowText(Handle<Text> text, const std::string& words) {
  text->SetActive(!words.empty());
  text->SetText(words);
}
}  // namespace

void GiftTile::RegisterEvent() {
  AddUIEvent<&GiftTile::ShowRedPoint>(ICommUI_Event::OnActivityOpenChg);
  AddUIEvent<&GiftTile::ShowSum>(IShopLogicEvent_Event::OnShopDataChange);
}

void GiftTile::Show(GiftOffer offer) {
  m_offer = std::move(offer);
  // In lists that put what is sold out last, the next offer moves under the finger that has bought one.
  UISys::Mgr().SetPaid(m_btnBuy->GetNode(), !m_offer.IsFree() && m_offer.How != GiftOffer::Advert,
                       Format("{0} {1} {2} {3}", ToInt(m_offer.How), m_offer.PayId, m_offer.Price, m_offer.Title));
  // Where there are no adverts, offers for adverts are hidden.
  bool isHidden = m_offer.How == GiftOffer::Advert && !AdData().CheckADIsOpen();
  m_go->SetActive(!isHidden);
  if (isHidden) return;

  ShowText(m_textTitle, m_offer.Title);
  FitPlate();
  ShowContent();

  bool isSoldOut = m_offer.IsSoldOut();
  bool isLocked = !isSoldOut && !m_offer.Locked.empty();
  bool canBuy = !isSoldOut && !isLocked;
  ShowText(m_textLeft, !m_offer.Left.empty() ? m_offer.Left
                       : m_offer.Limit != 0  ? G::R(kLeft, m_offer.Rest())
                                             : "");
  m_btnWhyNot->SetActive(!canBuy);
  m_textSoldOut->SetActive(isSoldOut);
  ShowText(m_textLocked, isLocked ? m_offer.Locked : "");
  m_btnBuy->SetActive(canBuy);
  UISpriteHelper::SetGray(m_go, isSoldOut);
  ShowPrice();
  ShowDiscount();
  ShowRedPoint();
}

// Gifts call for a tap as long as they can be had: the window may be open longer than the activity.
void GiftTile::ShowRedPoint() {
  const bool isGift = m_offer.IsFree() || (m_offer.How == GiftOffer::Advert && AdvertsGiveRedPoint);
  const auto isOver = [](ResDef::ActivityType activity, bool isOpen) {
    return activity != ResDef::ActivityType{} && !isOpen;
  };
  const ActivityDataMgr& activities = ActivityDataMgr::Instance();
  m_tfRedPoint->SetActive(isGift && !m_offer.IsSoldOut() && m_offer.Locked.empty() &&
                          !isOver(m_offer.Activity, activities.IsActivtyOpen(m_offer.Activity)) &&
                          !isOver(m_offer.Shop, activities.IsActivtyOpenAndDelay(m_offer.Shop)));
}

// The plate behind the offer's name, where there is one, is a little longer than the name.
void GiftTile::FitPlate() {
  constexpr float kBeside = 24;
  if (!m_imgNamePlate->GetNode()->ActiveSelf()) return;
  const float name = std::min(m_textTitle->PreferredWidth(), m_textTitle->GetNode()->GetRect()->SizeDelta.x);
  m_imgNamePlate->GetNode()->GetRect()->SizeDelta.x = name + kBeside;
}

// Makes the rewards so small that all of them can be seen without scrolling. Above smaller ones there is room for
// the discount.
static void Fit(const std::vector<Handle<RewardItem>>& rewards, Node& row, float width) {
  constexpr float kGap = 4, kAlone = 120;
  const auto count = static_cast<float>(rewards.size());
  const float side = count <= 1 ? kAlone : count == 2 ? 100 : 90;
  for (const Handle<RewardItem>& reward : rewards) {
    reward->m_go->GetRect()->SizeDelta = {side, side};
    reward->m_go->GetRect()->Anchored.y = (side - kAlone) / 2;
  }
  const float scale = std::min(width / (count * (side + kGap)), 1.0f);
  row.Scale = {scale, scale, 1};
}

void GiftTile::ShowContent() {
  const bool hasFrame = m_offer.MovingFrame && !m_offer.IsSoldOut();
  if (m_offer.Shown) {
    AdjustIconNum(m_rewards, 1, m_tfRewards, m_itemReward);
    const auto count = m_offer.Shown->Num > 1 ? RewardLook::Short : RewardLook::None;
    m_rewards[0]->Show(m_offer.Shown, {.Count = count, .MovingFrame = hasFrame});
  } else if (m_offer.Rewards) {
    ShowRewards(*this, m_rewards, *m_offer.Rewards, m_tfRewards, m_itemReward, {.MovingFrame = hasFrame});
  } else {
    RemoveUnuseItem(m_rewards, 0);
  }
  if (!m_scrollRewards->Horizontal && !m_rewards.empty()) {
    Fit(m_rewards, *m_tfRewards, m_scrollRewards->GetNode()->Size().x);
  }
}

const char* ButtonOf(const GiftOffer& offer) {
  constexpr uint32_t kDiamonds = 3;
  if (offer.IsFree() || offer.How == GiftOffer::Advert) return "btn_green";
  const bool isPrecious =
      offer.How == GiftOffer::Money || (offer.How == GiftOffer::Currency && offer.PayId == kDiamonds);
  return isPrecious ? "btn_gold" : "btn_blue";
}

// The tile may have shown an offer for a host's coins before: then its card gets its usual picture back.
static void ShowPayment(GiftTile& tile, bool isForMoney) {
  const Handle<Image> card = tile.m_go->Get<Image>();
  const std::string theirs = UICommonCfg::GetDZGiftItemName();
  if (card->Shows.Name() == theirs) UISpriteHelper::SetSprite(card, "row");
  if (!isForMoney) return;
  ShowHostCoins(tile.m_go, theirs);
  ShowHostCoins(tile.m_btnBuy->GetNode(), UICommonCfg::GetDZBtnName());
}

void GiftTile::ShowPrice() {
  bool isFree = m_offer.IsFree();
  UISpriteHelper::SetSprite(m_btnBuy->GetNode()->Get<Image>(), ButtonOf(m_offer));
  ShowPayment(*this, m_offer.How == GiftOffer::Money);
  m_textFree->SetActive(isFree);
  m_goPrice->SetActive(!isFree);
  m_imgPrice->SetActive(m_offer.How != GiftOffer::Money);
  m_textFormer->SetActive(m_offer.Former > m_offer.Price);
  m_textFormer->SetText(std::to_string(m_offer.Former));
  ShowSum();
  switch (m_offer.How) {
    case GiftOffer::Currency:
      UISpriteHelper::SetSprite(
          m_imgPrice, UICommonCfg::GetCurrencyIconName(static_cast<ResDef::CurrencyType>(m_offer.PayId)));
      break;
    case GiftOffer::Item:
      if (auto item = ItemConfigDataMgr::GetItemConfig(m_offer.PayId)) {
        UISpriteHelper::SetSprite(m_imgPrice, item->IconName());
      }
      break;
    case GiftOffer::Advert: UISpriteHelper::SetSprite(m_imgPrice, "glyph_play"); break;
    case GiftOffer::Money:
    case GiftOffer::Free: break;
  }
}

// What goods cost in money comes later, and may change while he looks at it.
void GiftTile::ShowSum() {
  m_textPrice->SetText(m_offer.How == GiftOffer::Advert  ? G::R(texts::kFree)
                       : m_offer.How == GiftOffer::Money ? Charge::PriceOf(m_offer.PayId)
                                                         : Format("{0}", m_offer.Price));
}

void GiftTile::ShowDiscount() {
  m_goDiscount->SetActive(m_offer.Discount > 0 && !m_offer.IsSoldOut());
  m_goBadge->SetActive(!m_offer.Badge.empty() && !m_offer.IsSoldOut());
  m_textBadge->SetText(m_offer.Badge);
  bool inPercent = PercentOnlyInOtherLanguages ? BaseConfigInfo::IsOtherLanguageAreaType()
                                               : BaseConfigInfo::LocalAreaType != LocalAreaType::CN;
  constexpr int32_t kTenths = 20010153;
  m_textDiscount->SetText(inPercent ? Format("{0}%", 100 - 10 * m_offer.Discount)
                                    : G::R(kTenths, m_offer.Discount));
}

void GiftTile::ShowGift(ResDef::ActivityType activity, const net::CSLevelLimitGiftCfgEntry& entry) {
  OnBuy =
      Delegate<void()>::Fn(&WelfareNetMgr::Instance(), [activity, tier = entry.DangWei, type = entry.GiftType] {
        WelfareNetMgr::Instance().SendLevelLimitGiftBuyReq(activity, tier, type);
      });
  Show(OfferOf(entry, WelfareData().GetLimitGiftBuyCnt(activity, entry.DangWei), activity));
}

void GiftTile::OnClickBuyBtn() {
  if (m_offer.Activity != ResDef::ActivityType{} && !ActivityDataMgr::Instance().IsActivtyOpen(m_offer.Activity)) {
    return ShowTip(kNotOpen);
  }
  if (m_offer.Shop != ResDef::ActivityType{} && TellIfGone(m_offer.Shop)) return;
  if (m_offer.IsSoldOut()) return ShowTip(WhenSoldOut.Id);
  if (!m_offer.Locked.empty()) return ShowTip(kLocked);
  if (OnAsk) return OnAsk();
  if (m_offer.How == GiftOffer::Money) return Charge::Buy(m_offer.PayId);
  if (m_offer.How == GiftOffer::Advert && m_offer.PayId != 0) {
    return AdData().ShowAd(static_cast<ResDef::AdType>(m_offer.PayId));
  }
  if (CanPay()) OnBuy();
}

// When the player can't pay, a window tells how to get what is missing.
bool GiftTile::CanPay() const {
  switch (m_offer.How) {
    case GiftOffer::Currency:
      return ActorHelper::CheckCurrencyEnough(static_cast<ResDef::CurrencyType>(m_offer.PayId), m_offer.Price,
                                              true);
    case GiftOffer::Item: return ActorHelper::CheckItemEnough(m_offer.PayId, m_offer.Price, true);
    case GiftOffer::Money:
    case GiftOffer::Advert:
    case GiftOffer::Free: return true;
  }
  return false;
}

GiftOffer OfferOf(const net::CSLevelLimitGiftCfgEntry& entry, uint32_t bought, ResDef::ActivityType activity) {
  GiftOffer offer;
  offer.Title = entry.Title;
  offer.Rewards = entry.BootyAwardList;
  offer.MovingFrame = true;
  offer.SellAtMost(entry.MaxBuyCnt, bought);
  offer.Discount = entry.Discount;
  offer.Activity = activity;
  using enum ResDef::ActivityType;
  constexpr int32_t kAtMost = 21001255;
  if (activity == ACTIVITY_TYPE_WISHING_WELL_LIMIT_GIFT || activity == ACTIVITY_TYPE_GROTTO_LIMIT_GIFT) {
    offer.Left = G::R(kAtMost, entry.MaxBuyCnt > static_cast<int64_t>(bought) ? offer.Rest() : 0);
  }
  switch (static_cast<net::BuyType>(entry.BuyType)) {
    case net::BuyType::LEVEL_LIMIT_GIFT_BUY_TYPE_CURRENCY:
      offer.How = GiftOffer::Currency;
      offer.PayId = entry.CurrencyType;
      offer.Price = entry.CurrencyCnt;
      break;
    case net::BuyType::LEVEL_LIMIT_GIFT_BUY_TYPE_AD:
      offer.How = GiftOffer::Advert;
      offer.PayId = static_cast<uint32_t>(WelfareDataMgr::GetAdType(activity));
      break;
    case net::BuyType::LEVEL_LIMIT_GIFT_BUY_TYPE_RMB:
      offer.How = GiftOffer::Money;
      offer.PayId = entry.GoodID;
      break;
  }
  return offer;
}
