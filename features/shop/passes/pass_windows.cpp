/*
 * Fills the windows that sell the columns of a pass and its levels. Both get the activity from
 * OnAsked or ShowPass, fetch the pass, and draw themselves again when that pass changes. The
 * columns' window hands the pass to two widgets, which show rewards, privilege and price and buy
 * on their own. In the levels' window the picker's count drives everything: ShowLevels previews
 * what it brings and costs, and OnClickOkBtn asks the server for the level that it leads to.
 */
#include "features/shop/passes/pass_windows.h"

#include <set>

#include "base/number.h"
#include "base/text.h"
#include "config/rows/activity.h"
#include "config/rows/home_farm.h"
#include "config/rows/player_level.h"
#include "features/shop/passes/pass_page.h"
#include "game/data/activity_data_mgr.h"
#include "game/event/IShopLogicEvent.h"
#include "game/event/IWelfareUI.h"
#include "game/passes/team_zhan_ling_helper.h"
#include "game/passes/ti_li_zhan_ling_data_mgr.h"
#include "game/tables/home_config_mgr.h"
#include "game/text/text_config_mgr.h"
#include "proto/battle_pass.h"
#include "proto/item.h"
#include "proto/result.h"
#include "ui/button/count_picker.h"
#include "ui/item/booty_helper.h"
#include "ui/item/cost_item.h"
#include "ui/item/reward_list.h"
#include "ui/style/house.h"

using ResDef::ActivityType;
using enum ZhanLingType;
using Helper = TeamZhanLingHelper;

namespace {
constexpr int32_t kFree = 21002007, kStar = 21002062, kSuper = 21002063;  // the columns' names

void ShowTotals(UIWindowBase& window, std::vector<Handle<RewardItem>>& items,
                const Dict<uint32_t, int32_t>& counts, Handle<Node> place, Item<RewardItemView> itemTemplate,
                const RewardLook& look = {}) {
  window.AdjustIconNum(items, counts.Count(), place, itemTemplate);
  // AdjustIconNum comes first, as it fits the number of items to that of the counts; the loop then
  // reads one entry of counts for each item.
  for (size_t i = 0; i < items.size(); ++i) {
    const auto& [item, count] = counts.At(i);
    items[i]->Show(BootyHelper::GetBaseShowData(item, count, BootyItemType::BOOTY_ITEM_TYPE_GOODS), look);
  }
}

// Tells the star column from the rest: whatever isn't STAR gets the super one's group. The
// constant is a float that holds the group's id. Only the first privilege of the group is told,
// and a missing group or privilege gives an empty string.
std::string FarmPrivilegeOf(ZhanLingType column) {
  using enum ResDef::HomeConstantType;
  HomeConfigMgr& farm = HomeTables();
  const float group = FarmConstant(column == ZHANLING_TYPE_STAR ? FARM_PARAM_TYPE_ROLE_PRO_ZHANLING_PRICILEGE_ID
                                                                : FARM_PARAM_TYPE_ROLE_MAX_ZHANLING_PRICILEGE_ID);
  const auto privileges = farm.GetHomePrivilegeGroupConfig(ToInt32(group));
  const auto first = privileges ? farm.GetHomePrivilegeConfig(privileges->Privilege[0]) : nullptr;
  return first ? Format(first->Desc, first->Param[0], first->Param[1], first->Param[2]) : "";
}
}  // namespace

// ZhanLingData() must not be null here; callers check it first. Only the first entry from the
// server is told. An empty result means that there is nothing to tell, and ShowColumn hides its
// line then.
std::string PassPrivilegeOf(const ZhanlingData& pass, ZhanLingType column) {
  if (pass.ZhanLingData()->ActivityType == ToInt(ActivityType::ACTIVITY_TYPE_HOME_FARM_ZHANGLING))
    return FarmPrivilegeOf(column);
  const auto privilege = pass.GetPrivilege(column);
  if (!privilege || privilege->PrivilegeEntryCfgCnt == 0) return "";
  const net::CSZhanLingPrivilegeEntryCfg& more = *privilege->PrivilegeEntryCfgList[0];
  return Format(more.Text, more.Param);
}

// --- columns

void ZhanLingItemWidget::ShowColumn(const Ref<ZhanlingData>& pass, ZhanLingType column) {
  // Kept for OnClickBuyBtn, which does nothing while no pass has been shown.
  m_pass = pass;
  m_column = column;
  const auto base = pass->GetBaseData();
  if (!base || !pass->ZhanLingData()) return;
  const bool isStar = column == ZHANLING_TYPE_STAR;
  m_textName->SetText(G::R(isStar ? kStar : kSuper));
  const net::CSBootyAwardList& atOnce = isStar ? *base->StarPPPBootyList : *base->SuperPPPBootyList;
  m_goAtOnce->SetActive(atOnce.AwardItemCnt > 0);
  // What a column gives at once comes with the purchase, so owning the column is what marks it as
  // claimed.
  ShowRewards(*this, m_atOnce, atOnce, m_tfAtOnce, m_itemAtOnce,
              {.MovingFrame = true, .IsClaimed = pass->Owns(column)});
  ShowTotals(*this, m_total, Helper::GetRewardItemList(pass, column), m_tfTotal, m_itemTotal);

  const std::string more = Replace(PassPrivilegeOf(*pass, column), ColorCode("ec8e14"_rgb),
                                   ColorCode("ffed72"_rgb));  // for a dark ground
  m_textMore->SetActive(!more.empty());
  m_textMore->SetText(more);
  ShowPassPrice(*pass, column, m_btnBuy, m_textPrice);
}
void ZhanLingItemWidget::OnClickBuyBtn() {
  if (m_pass) BuyPass(*m_pass, m_column);
}

void PassOffers::BindMemberProperty() {
  m_star = CreateWidget<ZhanLingItemWidget>(m_itemHigh);
  m_super = CreateWidget<ZhanLingItemWidget>(m_itemUltra);
}
void PassOffers::RegisterEvent() {
  AddUIEvent<&PassOffers::OnChange>(IWelfareUI_Event::UpdateTiLiZhanLingData);
  AddUIEvent<&PassOffers::OnPrices>(IShopLogicEvent_Event::OnShopDataChange);
}
void PassOffers::OnAsked(const std::vector<int32_t>& numbers) {
  if (!numbers.empty()) ShowPass(static_cast<ActivityType>(numbers[0]));
}
void PassOffers::ShowPass(ActivityType activity) {
  // Set even if the pass isn't there yet: OnChange compares with it, so the window fills itself
  // once data of this pass comes.
  m_activity = activity;
  const auto pass = TiLiZhanLingDataMgr::Instance().GetZhanLingData(activity);
  if (!pass) return;
  m_star->ShowColumn(pass, ZHANLING_TYPE_STAR);
  m_super->ShowColumn(pass, ZHANLING_TYPE_SUPER);
}

// --- levels

void TeamZhanLingBuyLevelItem::ShowCounts(const Dict<uint32_t, int32_t>& counts, bool isMasked, int32_t nameText) {
  m_textLevel->SetText(G::R(nameText));
  ShowTotals(*this, m_rewards, counts, m_tfRewardRoot, m_itemRewardItem, {.MovingFrame = true});
  m_goMask->SetActive(isMasked);
}

void TeamZhanLingBuyLevelUI::BindMemberProperty() {
  m_free = CreateWidget<TeamZhanLingBuyLevelItem>(m_itemFreeRewardSort);
  m_star = CreateWidget<TeamZhanLingBuyLevelItem>(m_itemHighRewardSort);
  m_super = CreateWidget<TeamZhanLingBuyLevelItem>(m_itemUltraRewardSort);
  m_cost = CreateWidget<CostItem>(m_itemCostItem);
  m_picker = m_goCount->Get<CountPicker>();
  m_picker->ShowsLimit = true;
  m_picker->GraysEnds = true;
  // Each change of the count by the player draws the preview and the price again.
  m_picker->OnChange = Delegate<void(int32_t)>::Of<&TeamZhanLingBuyLevelUI::ShowLevels>(this);
}
void TeamZhanLingBuyLevelUI::RegisterEvent() {
  AddUIEvent<&TeamZhanLingBuyLevelUI::OnChange>(IWelfareUI_Event::UpdateTiLiZhanLingData);
}
void TeamZhanLingBuyLevelUI::OnAsked(const std::vector<int32_t>& numbers) {
  if (!numbers.empty()) ShowPass(static_cast<ActivityType>(numbers[0]));
}
void TeamZhanLingBuyLevelUI::ShowPass(ActivityType activity) {
  m_activity = activity;
  m_pass = TiLiZhanLingDataMgr::Instance().GetZhanLingData(activity);
  if (!m_pass || !m_pass->ZhanLingData()) return;
  // The end of the round serves as its mark. OnChange compares it with the pass's current one to
  // see whether a new round has begun.
  m_roundEnd = m_pass->ZhanLingData()->CurrRoundEndTime;
  OfferLevels(1);
}
// The next round begins without levels and without what he has bought: nobody pays there for what he has seen
// here.
void TeamZhanLingBuyLevelUI::OnChange(ActivityType activity) {
  if (activity != m_activity || !m_pass || !m_pass->ZhanLingData()) return;
  const bool isSameRound = m_pass->ZhanLingData()->CurrRoundEndTime == m_roundEnd;
  // At the last level there is nothing left to sell, so the window closes. Else the count that he
  // has picked is offered again from the new level: 3 picked at level 4 led to 7, and after a rise
  // to 6 they lead to 9.
  const bool hasMore = m_pass->ReachLv() < Helper::GetZhanLingMaxLevel(m_pass);
  if (!isSameRound || !hasMore) return Close();
  OfferLevels(m_picker->Count());
}
void TeamZhanLingBuyLevelUI::OfferLevels(int32_t count) {
  // The limit is set before the count, so that the picker knows it when Set runs. At level 48 of
  // 50 it is 2. ShowLevels then takes the picker's own count, the same that OnClickOkBtn sends.
  m_picker->Highest = static_cast<int32_t>(Helper::GetZhanLingMaxLevel(m_pass) - m_pass->ReachLv());
  m_picker->Set(count);
  ShowLevels(m_picker->Count());
}
void TeamZhanLingBuyLevelUI::ShowLevels(int32_t count) {
  if (!m_pass || !m_pass->ZhanLingData()) return;
  const uint32_t now = m_pass->ReachLv(), then = now + static_cast<uint32_t>(count);
  // A set, as goods that come in several columns count once: A and B in the free column with B and
  // C in an owned star column make 3. Columns that he doesn't own are shown under a mask and add
  // nothing.
  std::set<uint32_t> kinds;  // the kinds of goods that the player gets
  const auto show = [&](TeamZhanLingBuyLevelItem& group, ZhanLingType column, int32_t name) {
    const auto counts = Helper::GetRewardItemList(m_pass, column, now, then);
    const bool isOwned = m_pass->Owns(column);
    group.ShowCounts(counts, !isOwned, name);
    for (const auto& entry : counts) {
      if (isOwned) kinds.insert(entry.Key);
    }
  };
  show(*m_free, ZHANLING_TYPE_NORMAL, kFree);
  show(*m_star, ZHANLING_TYPE_STAR, kStar);
  show(*m_super, ZHANLING_TYPE_SUPER, kSuper);
  constexpr int32_t kNow = 21001352, kThen = 21001353;
  m_textOldMsg->SetText(G::R(kNow, now));
  m_textNewMsg->SetText(G::R(kThen, then, kinds.size()));
  const auto base = m_pass->GetBaseData();
  if (!base) return;
  // Score still needed times the price of one point: 300 points at a ratio of 2 cost 600. A ratio
  // below 0 counts as 0, for as an unsigned number it would be huge.
  const uint32_t price =
      Helper::GetNeedTotalExp(m_pass, now, then) * static_cast<uint32_t>(std::max(base->BuyScoreConverRatio, 0));
  m_cost->Show({.Currency = static_cast<ResDef::CurrencyType>(base->BuyScoreCurrencyType), .Needed = price});
}
void TeamZhanLingBuyLevelUI::OnClickOkBtn() {
  if (!m_pass || !m_pass->ZhanLingData() || TellIfOver(m_activity)) return;
  // The request names the level to reach, not how many to buy: level 4 with 3 picked sends 7. The
  // window closes without waiting for the answer.
  TiLiZhanLingNetMgr::Instance().ZhanLingForceUpLvReq(
      m_activity, m_pass->ReachLv() + static_cast<uint32_t>(m_picker->Count()));
  Close();
}
