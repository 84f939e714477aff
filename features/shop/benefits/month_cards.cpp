/*
 * Shows the two month cards and the strip of boxes that their score opens. MonthlyCardPage
 * refreshes on changes of money, card data and shop data, and tells each card its type;
 * MonthlyCardItemWidget then draws itself from MonthlyCards. Taps on the buttons send requests or
 * start a purchase, and the screen follows when the data changes.
 */
#include <algorithm>

#include "config/rows/player_level.h"
#include "features/shop/benefits/pages.h"
#include "game/benefit/benefits.h"
#include "game/event/IShopLogicEvent.h"
#include "game/event/ImonthlyCard.h"
#include "game/net/entries.h"
#include "game/player/current_player.h"
#include "game/shop/charge.h"
#include "game/text/text_config_mgr.h"
#include "proto/login_award.h"
#include "proto/role_data.h"
#include "ui/item/reward_list.h"
#include "ui/style/host_coins.h"
#include "ui/style/ui_common_cfg.h"

using net::MonthlyCardType;

namespace {
uint32_t IdOf(MonthlyCardType type) { return static_cast<uint32_t>(type); }
uint32_t Score() {
  return CurPlayer() ? CurPlayer()->GetMoney(ResDef::CurrencyType::CURRENCY_MONTH_CARD_SCORE) : 0;
}
}  // namespace

// --- a card

void PrivilegeRow::ShowPrivilege(int32_t number, const std::string& text) {
  constexpr int32_t kNumbered = 20360087;
  m_textPrivilege->SetText(G::R(kNumbered, number, text));
  // An empty text hides the row, though it keeps its number.
  Show(!text.empty());
}

void MonthlyCardItemWidget::BindMemberProperty() {
  m_atOnce = CreateWidget<RewardItem>(m_itemAtOnce);
  UICommonCfg::SetAreaTypeFit(m_textFirst, true, true);
}

void MonthlyCardItemWidget::ShowCard(MonthlyCardType type) {
  constexpr int32_t kNotActive = 21002060;
  // Kept for ShowButtons and the click handlers, which look up the card by it.
  m_type = type;
  const bool isActive = MonthlyCards().HaveBuyYueKa(IdOf(type));
  m_goHaveSub->SetActive(isActive);
  m_textState->SetActive(!isActive);
  m_textState->SetText(G::R(kNotActive));
  const auto card = MonthlyCards().GetMonthCardCfg(IdOf(type));
  // Without its configuration the card shows just its state; the rest is left for a later refresh.
  if (!card) return;
  ShowPrivileges(*card);

  const bool isTaken = MonthlyCards().IsGetDailyReward(IdOf(type));
  // The daily rewards are marked as claimed only on an active card.
  ShowRewards(*this, m_daily, *card->DailyBootyList, m_tfDaily, m_itemDaily,
              {.MovingFrame = true, .IsClaimed = isActive && isTaken});
  const net::CSBootyAwardList& atOnce = *card->DirectBootyList;
  // Shows the first item of the immediate rewards, or passes null when there is none.
  m_atOnce->Show(atOnce.AwardItemCnt > 0 ? atOnce.AwardItem[0] : nullptr);
  ShowButtons(*card, isActive);
}

// The first privilege of the normal card is its headline.
void MonthlyCardItemWidget::ShowPrivileges(const net::CSMonthCardCfgEntry& card) {
  constexpr int32_t kPrivileges = 20190044;
  const auto all = Entries(card.PrivilegeList, card.PrivilegeCnt);
  // With four privileges the normal card has the first as headline and rows 1 to 3; the luxury
  // card has a general title and rows 1 to 4. The check for an empty list keeps the number of rows
  // from falling below zero.
  const size_t first = m_type == MonthlyCardType::Normal && !all.empty() ? 1 : 0;
  m_textFirst->SetText(first == 1 ? all[0]->Text : G::R(kPrivileges));
  // Must come before the loop, which indexes m_privileges up to this size.
  AdjustIconNum(m_privileges, static_cast<int32_t>(all.size() - first), m_tfPrivileges, m_itemPrivilege);
  for (size_t i = first; i < all.size(); ++i) {
    m_privileges[i - first]->ShowPrivilege(static_cast<int32_t>(i - first) + 1, all[i]->Text);
  }
}

void MonthlyCardItemWidget::ShowButtons(const net::CSMonthCardCfgEntry& card, bool isActive) {
  constexpr int32_t kTaken = 20110004, kClaim = 20260004, kDaysLeft = 20360085, kRenew = 21150045;
  const std::string price = Charge::PriceOf(card.GoodsID);
  const bool isTaken = MonthlyCards().IsGetDailyReward(IdOf(m_type));
  m_btnBuy->SetActive(!isActive);
  m_textPrice->SetText(price);
  m_btnRenew->SetActive(isActive);
  m_textRenewPrice->SetText(G::R(kRenew) + " " + price);
  ShowHostCoins(m_btnBuy->GetNode(), UICommonCfg::GetDZComC2BtnName());
  m_btnClaim->SetActive(isActive);
  UICommonCfg::SetBtnGrayFormat(m_btnClaim->GetNode(), isTaken);
  m_textClaim->SetText(G::R(isTaken ? kTaken : kClaim));
  m_tfRedPoint->SetActive(isActive && !isTaken);
  m_textRemainDay->SetActive(isActive);
  m_textRemainDay->SetText(G::R(kDaysLeft, MonthlyCards().GetRemainDay(IdOf(m_type))));
}

void MonthlyCardItemWidget::OnClickBuyBtn() {
  // The goods ID comes from the configuration, so without one the tap does nothing.
  if (const auto card = MonthlyCards().GetMonthCardCfg(IdOf(m_type))) Charge::Buy(card->GoodsID);
}
void MonthlyCardItemWidget::OnClickClaimBtn() {
  // The buttons may lag behind the data, so both conditions are checked again at the tap.
  if (MonthlyCards().HaveBuyYueKa(IdOf(m_type)) && !MonthlyCards().IsGetDailyReward(IdOf(m_type))) {
    // Claims the daily reward despite its name: the test expects CSRecvMonthCardAwardReq from it.
    MonthlyCardNetMgr::Instance().MonthlyCardBuyReq(IdOf(m_type));
  }
}

// --- both cards, and what their score brings

void MonthlyCardPage::BindMemberProperty() {
  m_normal = CreateWidget<MonthlyCardItemWidget>(Handle<Node>(m_itemNormal));
  m_luxury = CreateWidget<MonthlyCardItemWidget>(Handle<Node>(m_itemLuxury));
  m_marks = CreateWidget<BoxStrip>(m_itemMarks);
  // The place is dropped, as the request names no box.
  m_marks->OnClaim =
      Delegate<void(int32_t)>::Fn(this, [](int32_t) { MonthlyCardNetMgr::Instance().MonthlyCardScoreReq(); });
}
void MonthlyCardPage::RegisterEvent() {
  RefreshOnMoney<&MonthlyCardPage::Refresh>();  // the score counts as a currency
  RefreshOn<&MonthlyCardPage::Refresh>(ImonthlyCard_Event::OnMonthlyDataChange);
  RefreshOn<&MonthlyCardPage::Refresh>(IShopLogicEvent_Event::OnShopDataChange);  // prices come later
}

void MonthlyCardPage::Refresh() {
  m_goAllBuy->SetActive(MonthlyCards().HaveBuyYueKa(IdOf(MonthlyCardType::Normal)) &&
                        MonthlyCards().HaveBuyYueKa(IdOf(MonthlyCardType::Luxury)));
  m_normal->ShowCard(MonthlyCardType::Normal);
  m_luxury->ShowCard(MonthlyCardType::Luxury);
  ShowMarks();
}

void MonthlyCardPage::ShowMarks() {
  m_textCurNum->SetText(std::to_string(Score()));
  if (!MonthlyCards().MonthlyCardData()) return;
  // A negative score would become a huge unsigned number and mark the boxes as claimed, so it is
  // raised to 0.
  const uint32_t claimed = static_cast<uint32_t>(std::max(MonthlyCards().MonthlyCardData()->RecvMaxScore, 0));
  std::vector<BoxBar::Box> boxes;
  int32_t passed = 0;
  for (const auto& mark : MonthlyCards().GetScoreCfgList()) {
    boxes.push_back({.Needed = static_cast<int32_t>(mark->Score),
                     .Is = BoxBar::StateOf(Score() >= mark->Score, claimed >= mark->Score),
                     .Rewards = mark->BootyList,
                     .Shows = BoxBar::Box::OnlyReward});
    // The size counts the box just added: with marks 50, 100 and 150 and 100 claimed, passed
    // becomes 2. It stays 0 when no mark equals the claimed score.
    if (mark->Score == claimed) passed = static_cast<int32_t>(boxes.size());
  }
  m_marks->Show(static_cast<int32_t>(Score()), std::move(boxes), passed);
}
