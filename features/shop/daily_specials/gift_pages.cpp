#include <algorithm>

#include "config/rows/activity.h"
#include "core/package/base_config_info.h"
#include "features/shop/daily_specials/pages.h"
#include "game/advert/ad_data_mgr.h"
#include "game/data/activity_data_mgr.h"
#include "game/event/IShopLogicEvent.h"
#include "game/event/IWelfareUI.h"
#include "game/shop/charge.h"
#include "game/shop/shop_data_mgr.h"
#include "game/text/time_util.h"
#include "game/text/tips.h"
#include "game/welfare/welfare_data_mgr.h"
#include "game/welfare/welfare_net_mgr.h"
#include "proto/activity.h"
#include "proto/grow_fund.h"
#include "proto/limited_gift.h"
#include "proto/recharge.h"
#include "ui/gift/activity_gifts.h"
#include "ui/look/ui_sprite_helper.h"
#include "ui/model/ui_spine_widget.h"
#include "ui/style/host_coins.h"
#include "ui/style/ui_common_cfg.h"
#include "ui/tabs/time_left.h"

using net::DailyTehuiShopType;
using ResDef::ActivityType;

namespace {
// --- small packs, new every day

void ShowPack(GiftTile& tile, const WelfareDataMgr::Pack& pack) {
  constexpr int32_t kForNothing = 21001072, kBought = 21001073;
  GiftOffer offer;
  offer.Title = G::R(kForNothing);
  offer.Rewards = pack->BootyAwardList;
  offer.MovingFrame = true;
  const auto bought = WelfareData().GetDailyTeHuiBuyCnt(pack->ShopID);
  offer.SellAtMost(pack->LimitCnt, bought);
  offer.Left = G::R(kBought, bought, pack->LimitCnt);
  tile.AdvertsGiveRedPoint = false;
  tile.OnBuy = {};
  switch (static_cast<DailyTehuiShopType>(pack->ShopType)) {
    case DailyTehuiShopType::DT_SHOP_TYPE_FREE:
      tile.OnBuy = Delegate<void()>::Fn(
          &tile, [id = pack->ShopID] { WelfareNetMgr::Instance().ReqFreeDailyTeHuiActAward(id); });
      break;
    case DailyTehuiShopType::DT_SHOP_TYPE_AD:
      offer.How = GiftOffer::Advert;
      tile.OnBuy = Delegate<void()>::Fn(
          &tile, [id = pack->ShopID] { AdData().ReqADSaveParam(ResDef::AdType::AD_TYPE_DAILY_TEHUI_AD, {id}); });
      break;
    case DailyTehuiShopType::DT_SHOP_TYPE_NORMAL:
    case DailyTehuiShopType::DT_SHOP_TYPE_YIJIAN:
      offer.How = GiftOffer::Money;
      offer.PayId = static_cast<uint32_t>(pack->ShopID);
      const auto goods = ShopData().GetGoodInfo(offer.PayId);
      offer.Title = goods ? goods->Name : "";
      break;
  }
  tile.Show(offer);
  if (offer.How == GiftOffer::Money) ShowHostCoins(tile.m_btnBuy->GetNode(), UICommonCfg::GetDZTeHuiBuyBtnName());
  if (!offer.IsSoldOut()) return;
  for (Node* reward : tile.m_tfRewards->Children()) {
    if (reward->ActiveSelf()) reward->FindBelow("m_goFinish")->SetActive(true);  // the template has none
  }
}

// Outside China the discount tells how much less one pays.
std::string DiscountOf(const net::CSGoodsInfoEntry& goods) {
  constexpr int32_t kTenths = 20010153;
  const float rate = goods.DiscountRate;
  return BaseConfigInfo::IsOtherLanguageAreaType() ? G::R(kTenths, std::nearbyint((10 - rate) * 10))
                                                   : G::R(kTenths, rate);
}
}  // namespace

void DailyTeHuiPage::BindMemberProperty() { m_packs = CreateWidget<GiftList>(m_scrollPacks->GetNode()); }
void DailyTeHuiPage::RegisterEvent() {
  AddUIEvent<&DailyTeHuiPage::Refresh>(IWelfareUI_Event::OnDailyTeHuiActDataChange);
  AddUIEvent<&DailyTeHuiPage::Refresh>(IShopLogicEvent_Event::OnShopDataChange);
}
void DailyTeHuiPage::OnCreate() {
  constexpr uint32_t kSalesman = 3;
  CreateUISpine(*this, kSalesman, m_tfNpcModel);
  Refresh();
}

void DailyTeHuiPage::Refresh() {
  List<WelfareDataMgr::Pack> packs = WelfareData().DailyTeHuiActCfgList;
  const bool hasAdverts = AdData().CheckADIsOpen();
  std::erase_if(packs, [hasAdverts](auto& pack) {
    const auto type = static_cast<DailyTehuiShopType>(pack->ShopType);
    return type == DailyTehuiShopType::DT_SHOP_TYPE_YIJIAN ||
           (type == DailyTehuiShopType::DT_SHOP_TYPE_AD && !hasAdverts);
  });
  const auto place = [](const WelfareDataMgr::Pack& pack) { return std::pair(pack->ShopType, pack->ShopID); };
  std::sort(packs.begin(), packs.end(), [&](auto& a, auto& b) { return place(a) < place(b); });
  m_packs->ShowAll(std::move(packs), &ShowPack);
  ShowBuyAll();
}

void DailyTeHuiPage::ShowBuyAll() {
  const auto pack = WelfareData().GetDailyTeHuiActCfgByType(DailyTehuiShopType::DT_SHOP_TYPE_YIJIAN);
  const auto goods = pack ? ShopData().GetGoodInfo(static_cast<uint32_t>(pack->ShopID)) : nullptr;
  m_btnBuyAll->SetActive(static_cast<bool>(pack));
  m_textPriceAll->SetText(goods ? Charge::PriceOf(goods->GoodsID) : "");
  ShowHostCoins(m_btnBuyAll->GetNode(), UICommonCfg::GetDZTeHuiBuyAllBtnName());
  m_goDiscount->SetActive(goods && goods->DiscountRate > 0);
  m_textDiscount->SetText(goods ? DiscountOf(*goods) : "");
  UISpriteHelper::SetGray(m_btnBuyAll->GetNode(), !WelfareData().CheckDailyTeHuiActCanBuyAll());
}
void DailyTeHuiPage::OnClickBuyAllBtn() {
  constexpr int32_t kNothingToBuy = 21001071;
  if (!WelfareData().CheckDailyTeHuiActCanBuyAll()) return ShowTip(kNothingToBuy);
  const auto pack = WelfareData().GetDailyTeHuiActCfgByType(DailyTehuiShopType::DT_SHOP_TYPE_YIJIAN);
  Charge::Buy(static_cast<uint32_t>(pack->ShopID));
}

// --- packs of a day, a week, a month, and for new players

static ActivityType ActivityOf(DailySpecialsActType tab) {
  switch (tab) {
    case DailySpecialsActType::NewGift: return ActivityType::ACTIVITY_TYPE_NEW_GIFT;
    case DailySpecialsActType::WeekGift: return ActivityType::ACTIVITY_TYPE_WEEK_GIFT;
    case DailySpecialsActType::MonGift: return ActivityType::ACTIVITY_TYPE_MONTH_GIFT;
    default: return ActivityType::ACTIVITY_TYPE_DAY_GIFT;
  }
}

void DailyGiftPage::BindMemberProperty() { m_gifts = CreateWidget<GiftList>(m_scrollGifts->GetNode()); }
void DailyGiftPage::RegisterEvent() {
  AddUIEvent<&DailyGiftPage::Refresh>(IWelfareUI_Event::UpdataLevelLimitGift);
  AddUIEvent<&DailyGiftPage::Refresh>(IWelfareUI_Event::UpdateNewWelfareGift);
}
void DailyGiftPage::OnPageShowed(int32_t, int32_t newTab) {
  m_activity = ActivityOf(static_cast<DailySpecialsActType>(newTab));
  Refresh();
  m_gifts->LoopRectView->MovePanelToItemIndex(0);  // free packs come first, so the list begins at the top
  ShowTimeLeft();
}

void DailyGiftPage::Refresh() {
  ShowGifts(*m_gifts, m_activity, [](GiftTile& tile) {
    tile.PercentOnlyInOtherLanguages = true;
    tile.AdvertsGiveRedPoint = false;
  });
}

void DailyGiftPage::ShowTimeLeft() {
  constexpr int32_t kHasNoEnd = 20360046, kLeft = 20260008;
  const auto activity = ActivityDataMgr::Instance().GetActivityEntry(m_activity);
  // For new players the time has seconds.
  if (m_activity == ActivityType::ACTIVITY_TYPE_NEW_GIFT) {
    return ::ShowTimeLeft(m_textTimeLeft, m_activity, 0, texts::kActivityIsOver,
                          FormatTimeType::ChineseDayHourMinSecType);
  }
  ::ShowTimeLeft(m_textTimeLeft, m_activity, kLeft, texts::kActivityIsOver);
  if (!activity || activity->EndTime == 0)
    m_textTimeLeft->SetText(G::R(activity ? kHasNoEnd : texts::kActivityIsOver));
}
