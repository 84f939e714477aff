/*
 * Draws the festival pass page and runs two windows beside it, one that sells the second column
 * and one that sells levels. They read the pass through Pass() at each redraw, and the level
 * window alone keeps a copy: m_now, the level it counts from. A click hands the purchase to Charge
 * or to HolidayActNetMgr and changes nothing here. The new state comes back as a data-change
 * event, which redraws the level window and closes the other once the column is bought.
 */
#include "features/events/festival/pass.h"

#include "config/rows/activity.h"
#include "config/rows/player_level.h"
#include "features/events/festival/look.h"
#include "features/events/festival/pages.h"
#include "game/event/ICommUI.h"
#include "game/event/IShopLogicEvent.h"
#include "game/event/game_event.h"
#include "game/festival/festival_look.h"
#include "game/festival/holiday_act_data_mgr.h"
#include "game/festival/holiday_act_net_mgr.h"
#include "game/player/actor_helper.h"
#include "game/shop/charge.h"
#include "game/shop/shop_data_mgr.h"
#include "game/shop/shop_net_mgr.h"
#include "game/text/tips.h"
#include "proto/festival_pass.h"
#include "proto/item.h"
#include "proto/recharge.h"
#include "ui/button/count_picker.h"
#include "ui/item/cost_item.h"
#include "ui/look/ui_sprite_helper.h"
#include "ui/style/host_coins.h"
#include "ui/style/ui_common_cfg.h"

using enum net::FestivalZhanLingLevelAwardType;

static const HolidayActDataMgr& Pass() { return HolidayActData(); }

// --- the page

HolidayFestivalZlUI::HolidayFestivalZlUI()
    : Bound(FestivalPassStyle{.Activity = ResDef::ActivityType::ACTIVITY_TYPE_FESTIVAL_ZHANLING,
                              .ClaimsAll = false,
                              .ProgressText = 21001133,
                              .BuyText = 21040005,
                              .MovingFrames = false}) {}
// An index of -1 means that nothing can be claimed. Then the present level less one is taken, so
// level 5 gives index 4.
int32_t HolidayFestivalZlUI::FirstSeen() const {
  const int32_t first = Pass().GetFirstCanGetIndex();
  return first != -1 ? first : Pass().GetFestivalZlLevel() - 1;
}
void HolidayFestivalZlUI::Dress(FestivalPassRow& row) const {
  const auto& look = Pass().FestActCfg;
  if (!look) return;
  // Whether the level is reached is read off the row's mask, so the mask has to be set before
  // Dress runs; otherwise the row wears the pictures and colour of its former state.
  const bool isReached = !row.m_goMask->ActiveSelf();
  UISpriteHelper::SetSprite(row.m_go->Get<Image>(), FestivalPicture("ditiao4"));
  UISpriteHelper::SetSprite(row.m_imgLevel, FestivalPicture(isReached ? "dengji3" : "dengji4"));
  UISpriteHelper::SetSprite(row.m_imgLine, FestivalPicture(isReached ? "dengji2" : "dengji1"));
  Paint(row.m_textLevel, isReached ? look->ZLSingleReachTextColor : look->ZLSingleNoReachTextColor);
}
void HolidayFestivalZlUI::Refresh() {
  FestivalPassPage::Refresh();
  if (const auto& look = Pass().FestActCfg) {
    UISpriteHelper::SetSprite(m_imgLevel, FestivalPicture("tubiao1"));
    Paint(m_textLevel, look->ZLCurLvTextColor);
    Paint(m_textProgress, look->ZLExpTextColor, look->ZLExpEdgeTextColor);
  }
  // The pass tab's red point uses the same test, so the dot and this button agree.
  m_btnGetAll->Interactable = Pass().IsShowFestivalZlRed();
  UISpriteHelper::SetGray(m_btnGetAll->GetNode(), !m_btnGetAll->Interactable);
}
void HolidayFestivalZlUI::OnClickLvBtn() {
  constexpr int32_t kTitle = 21001135, kRules = 21040003;
  GameEvent::Get<ICommUI>().ShowCommRuleUITakeTitle(G::R(kTitle), G::R(kRules));
}

// --- its second column

void FestivalPassTotal::Show(const FestivalPass::Rewards& rewards) {
  ShowAll(m_rewards, rewards, m_tfItems, m_itemReward,
          [&](auto& item, auto& reward) { item.Show(reward, {.Count = RewardLook::Short}); });
}

// The goods may arrive after the window opens, so the price is drawn again on shop data. Both pass
// events go to OnPass, which may close the window.
void HolidayFestivalZlBuyUI::RegisterEvent() {
  AddUIEvent<&HolidayFestivalZlBuyUI::ShowPrice>(IShopLogicEvent_Event::OnShopDataChange);
  AddUIEvent<&HolidayFestivalZlBuyUI::OnPass>(IHolidayActUI_Event::OnFestivalZlDataChange);
  AddUIEvent<&HolidayFestivalZlBuyUI::OnPass>(IHolidayActUI_Event::OnSpringWarOrderDataChange);
}
void HolidayFestivalZlBuyUI::OnCreate() {
  CreateWidget<FestivalPassTotal>(m_goFree)->Show(Pass().GetBootyListPreview(FZLLAT_FREE));
  CreateWidget<FestivalPassTotal>(m_goExtra)->Show(Pass().GetBootyListPreview(FZLLAT_EXTRA));
  m_goRate->SetActive(static_cast<bool>(Pass().FestivalZlLevelCfg));
  if (Pass().FestivalZlLevelCfg)
    m_textPriceRate->SetText(Format("+{0}%", Pass().FestivalZlLevelCfg->CostPerformance));
  ShowPrice();
  // The price is drawn first with what is known. Without goods it stays blank, and ShowPrice fills
  // it in when it runs again on OnShopDataChange.
  if (!ShopData().GetSevenDayBattleGoodsInfo()) ShopNetMgr::Instance().QueryGoodsInfoReq();
}
void HolidayFestivalZlBuyUI::ShowPrice() {
  constexpr int32_t kBought = 20010161;
  const auto goods = ShopData().GetSevenDayBattleGoodsInfo();
  const bool isBought = Pass().HaveBuyFestivalZl();
  m_textPrice->SetText(isBought ? G::R(kBought) : goods ? Charge::PriceOf(goods->GoodsID) : "");
  ShowHostCoins(m_btnBuy->GetNode(), UICommonCfg::GetDZComA2BtnName());
  // The button stays active while the goods are unknown; a click then passes the sale check and
  // ends without a purchase.
  m_btnBuy->Interactable = !isBought;
  UISpriteHelper::SetGray(m_btnBuy->GetNode(), isBought);
}
void HolidayFestivalZlBuyUI::OnPass() {
  ShowPrice();
  if (Pass().HaveBuyFestivalZl()) Close();
}
void HolidayFestivalZlBuyUI::OnClickBuyBtn() {
  // The sale is checked at the click, because the window can stay open past its end.
  if (!Pass().IsOnSale()) return ShowTip(texts::kActivityIsOver);
  if (const auto goods = ShopData().GetSevenDayBattleGoodsInfo()) Charge::Buy(goods->GoodsID);
}

// --- levels

void HolidayFestivalZlBuyLvUI::BindMemberProperty() {
  m_total = CreateWidget<FestivalPassTotal>(m_itemTotal);
  m_cost = CreateWidget<CostItem>(m_itemCost);
  m_picker = m_goCount->Get<CountPicker>();
  // ShowLevels is reached through this delegate alone, so it must be bound before OfferLevels
  // first sets the picker.
  m_picker->OnChange = Delegate<void(int32_t)>::Of<&HolidayFestivalZlBuyLvUI::ShowLevels>(this);
}
void HolidayFestivalZlBuyLvUI::RegisterEvent() {
  AddUIEvent<&HolidayFestivalZlBuyLvUI::Close>(IHolidayActUI_Event::CloseFestivalZlBuyLvUI);
  AddUIEvent<&HolidayFestivalZlBuyLvUI::OfferLevels>(IHolidayActUI_Event::OnFestivalZlDataChange);
}
// The next festival begins at the first level again: so the choice starts at the present level, else the player
// would pay for all levels up to the one that he has seen.
void HolidayFestivalZlBuyLvUI::OfferLevels() {
  const auto& levels = Pass().GetFestivalZlLevelConfigs();
  m_now = Pass().GetFestivalZlLevel();
  // The last entry is taken as the highest level, so the list must be in rising order. With a last
  // level of 50 and the player at 47 the limit is 3; it never falls below 1.
  m_picker->Highest = levels.empty() ? 1 : std::max(levels.back()->Level - m_now, 1);
  // The count is set after m_now and the limit, because ShowLevels works with both. The count in
  // the picker is put back instead of starting over at 1.
  m_picker->Set(m_picker->Count());
}
// Each unit of the currency is worth some experience; a rest that is worth less than a unit isn't charged.
uint32_t HolidayFestivalZlBuyLvUI::PriceTo(int32_t level) const {
  const auto& cfg = Pass().FestivalZlLevelCfg;
  // Without a positive AddExp there is nothing to divide by, and the price is 0.
  if (!cfg || cfg->AddExp <= 0) return 0;
  int64_t units = 0;
  for (const auto& entry : Pass().GetFestivalZlLevelConfigs()) {
    // The present level counts and the target doesn't; the rest is dropped level by level. From 3
    // to 5, with NeedExp 250 and 300, AddExp 100 and CurrencyNum 10, that is 2 + 3 = 5 units and a
    // price of 50.
    if (entry->Level >= m_now && entry->Level < level) units += entry->NeedExp / cfg->AddExp;
  }
  return static_cast<uint32_t>(std::clamp<int64_t>(units * cfg->CurrencyNum, 0, INT32_MAX));
}
void HolidayFestivalZlBuyLvUI::ShowLevels(int32_t count) {
  constexpr int32_t kReaches = 21001146, kBuys = 21001147;
  const int32_t level = m_now + count;
  m_textUpLvTitle->SetText(G::R(kReaches, level));
  m_textUpLevel->SetText(G::R(kBuys, count, level));
  // The bar shows the share of the levels that can be bought: 3 of 12 fills a quarter.
  m_sliderLevels->SetValue(static_cast<float>(count) / static_cast<float>(std::max(m_picker->Highest, 1)));
  // The list starts one above the present level, whose rewards aren't part of the purchase. The
  // second column is added only if the player owns it.
  m_total->Show(Pass().HaveBuyFestivalZl() ? Pass().GetBootyList(m_now + 1, level, {FZLLAT_FREE, FZLLAT_EXTRA})
                                           : Pass().GetBootyList(m_now + 1, level, {FZLLAT_FREE}));
  if (const auto& cfg = Pass().FestivalZlLevelCfg) {
    m_cost->Show({.Currency = static_cast<ResDef::CurrencyType>(cfg->CurrencyType),
                  .Needed = PriceTo(level),
                  .Alone = true,
                  .InFull = true});
  }
}
void HolidayFestivalZlBuyLvUI::OnClickBuyBtn() {
  if (!Pass().IsOnSale()) return ShowTip(texts::kActivityIsOver);
  const auto& cfg = Pass().FestivalZlLevelCfg;
  // Level and price are worked out as in ShowLevels, so the sum checked here is the one on
  // display.
  const int32_t level = m_now + m_picker->Count();
  if (!cfg || !ActorHelper::CheckCurrencyEnough(static_cast<ResDef::CurrencyType>(cfg->CurrencyType),
                                                PriceTo(level), true))
    return;
  // The request carries the level to reach, not the count: from 3 with 2 picked it sends 5.
  HolidayActNetMgr::Instance().FestivalZhanLingBuyLevelReq(level);
}
