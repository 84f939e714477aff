/*
 * Fills three pages of rewards: for the total charged, for currency spent, and for days with a
 * charge, which has a child page for each amount. Each kind of entry has a StateOf overload that
 * works out its state from the welfare data, and a function that turns it into a row with its
 * claim action. The pages send requests or draw what is already held, then draw again when a
 * welfare event comes. Nothing is marked as claimed here; a claim goes to the server, and the
 * state is read anew at the next refresh.
 */
#include <algorithm>

#include "base/format.h"
#include "config/rows/activity.h"
#include "config/rows/player_level.h"
#include "features/shop/daily_specials/pages.h"
#include "game/data/activity_data_mgr.h"
#include "game/event/ICommUI.h"
#include "game/event/IShopUI.h"
#include "game/event/IWelfareUI.h"
#include "game/event/game_event.h"
#include "game/text/time_util.h"
#include "game/welfare/welfare_data_mgr.h"
#include "game/welfare/welfare_net_mgr.h"
#include "proto/cumulative.h"
#include "proto/first_recharge.h"
#include "proto/result.h"
#include "ui/button/ui_button.h"
#include "ui/claim/box_bar.h"
#include "ui/claim/claim_row.h"
#include "ui/style/ui_common_cfg.h"
#include "ui/tabs/time_left.h"
#include "ui/window/countdown.h"

namespace {
WelfareNetMgr& Server() { return WelfareNetMgr::Instance(); }

void GoToCharge(ResDef::ActivityType activity) {
  // The charge window opens only if the activity isn't over.
  if (!TellIfOver(activity)) GameEvent::Get<IShopUI>().ShowQuickBuyUI();
}

// Nothing is capped here: 120 of 100 would read "120/100". Callers that want a full bar to stop at
// its goal pass the smaller number.
void SetProgress(ClaimData& data, int32_t now, int32_t needed) {
  data.Now = static_cast<float>(now);
  data.Needed = static_cast<float>(needed);
  data.Progress = Format("{0}/{1}", now, needed);
}

// --- for all that was charged

using ChargeStep = Ref<net::CSCumuKJActEntry>;
ClaimData::State StateOf(const net::CSCumuKJActEntry& entry) {
  // Asked first, because the total still reaches the amount after the reward is claimed.
  if (WelfareData().GetGiftIsRwardByDangwei(entry.CumuMoneyNum)) return ClaimData::Claimed;
  return WelfareData().CurCumuMoneyNum >= entry.CumuMoneyNum ? ClaimData::CanClaim : ClaimData::Open;
}
void ShowCharge(ClaimRow& row, const ChargeStep& entry) {
  constexpr int32_t kCharged = 20280001;
  ClaimData data{.Is = StateOf(*entry),
                 .Title = G::R(kCharged, entry->CumuMoneyNum),
                 .Rewards = entry->BootyAwardList,
                 .MovingFrame = true};
  SetProgress(data, WelfareData().CurCumuMoneyNum, entry->CumuMoneyNum);
  // Captures the amount, which names the step to the server, so the action doesn't depend on the
  // entry. It is set at each showing, so a row that gets another entry claims that one.
  row.OnClaim =
      Delegate<void()>::Fn(&row, [money = entry->CumuMoneyNum] { Server().SendGetCumuChargeAwardReq(money); });
  row.OnGo = Delegate<void()>::Fn(&row, [] { GoToCharge(ResDef::ActivityType::ACTIVITY_TYPE_KJ_GIFT); });
  row.Show(data);
}

// --- for what was spent

using Spending = Ref<net::CSCumuConsumeActEntry>;
ClaimData::State StateOf(const net::CSCumuConsumeActEntry& entry) {
  const auto claimed = WelfareData().GetConsumeDataByCumuMoneyLv(entry.CumuMoneyLevel);
  const auto spent = WelfareData().GetConsumeMoneyDataByType(entry.CumuMoneyType);
  // With no record for this currency nothing counts as spent, and the step stays open whatever its
  // claim record says.
  if (!spent) return ClaimData::Open;
  // A record alone doesn't mean a claim; it needs a time of award above zero.
  if (claimed && claimed->AwardTime > 0) return ClaimData::Claimed;
  return spent->CumuMoney >= entry.CumuMoneyNum ? ClaimData::CanClaim : ClaimData::Open;
}
void ShowSpending(ClaimRow& row, const Spending& entry) {
  constexpr int32_t kSpent = 21001068;
  const auto currency = static_cast<ResDef::CurrencyType>(entry->CumuMoneyType);
  const auto spent = WelfareData().GetConsumeMoneyDataByType(entry->CumuMoneyType);
  ClaimData data{
      .Is = StateOf(*entry),
      .Title = G::R(kSpent, Format("{0}{1}", entry->CumuMoneyNum, UICommonCfg::GetCurrencyName(currency))),
      .Rewards = entry->BootyAwardList,
      .MovingFrame = true};
  // Capped at the goal: 150 spent of 100 reads "100/100", and no record reads "0/100".
  SetProgress(data, spent ? std::min(spent->CumuMoney, entry->CumuMoneyNum) : 0, entry->CumuMoneyNum);
  // The server knows these steps by their level, not by the amount as in ShowCharge.
  row.OnClaim =
      Delegate<void()>::Fn(&row, [level = entry->CumuMoneyLevel] { Server().GetCumuConsumeAward(level); });
  row.Show(data);
}

// --- for days with a charge

using Day = Ref<net::CSLianXuKJActCfgEntry>;
// The order decides where several checks hold: a claimed day stays claimed even if it has passed,
// and a day that can be claimed isn't called missed.
ClaimData::State StateOf(const net::CSLianXuKJActCfgEntry& day) {
  if (WelfareData().CheckDailyHasAward(day)) return ClaimData::Claimed;
  if (!WelfareData().CheckDayIsOpen(day)) return ClaimData::Locked;
  if (WelfareData().CheckDayCanAward(day)) return ClaimData::CanClaim;
  return WelfareData().CheckDayIsDied(day) ? ClaimData::Missed : ClaimData::Open;
}
void ShowDay(ClaimRow& row, const Day& day) {
  constexpr int32_t kMissed = 20260002, kLocked = 20260003, kClaim = 20260004, kCharge = 20260005;
  ClaimData data{
      .Is = StateOf(*day), .Title = day->DangweiDesc, .Rewards = day->BootyAwardList, .MovingFrame = true};
  data.Button = G::R(data.Is == ClaimData::CanClaim ? kClaim : kCharge);
  // Filled in for every state; all but a missed day get the words for a locked one.
  data.Why = G::R(data.Is == ClaimData::Missed ? kMissed : kLocked);
  // A claimed day gets no progress. For the others the charge is capped at the day's amount.
  if (data.Is != ClaimData::Claimed)
    SetProgress(data, std::min(WelfareData().CheckDayHasChargeValue(*day), day->Diamond), day->Diamond);
  row.OnClaim = Delegate<void()>::Fn(
      &row, [day = day->DayIdx, tier = day->Diamond] { Server().LianXuAwardReq(true, day, tier); });
  row.OnGo = Delegate<void()>::Fn(&row, [] { GoToCharge(ResDef::ActivityType::ACTIVITY_TYPE_DAILY_LIANXU_KJ); });
  row.Show(data);
}
// The days of a tier, by their number; claimed ones come last.
List<Day> DaysOf(int32_t tier) {
  List<Day> days = WelfareData().GetLianXuChargeCfgDic().Get(tier);
  // A day without a reward of its own gets no row, though it may still have a milestone, which
  // ShowMilestones reads from the unfiltered days.
  std::erase_if(days, [](const Day& day) { return day->BootyAwardList->AwardItemCnt == 0; });
  // False sorts before true, so with day 1 claimed and days 2 and 3 not, the order is 2, 3, 1.
  const auto place = [](const Day& day) { return std::pair(StateOf(*day) == ClaimData::Claimed, day->DayIdx); };
  std::stable_sort(days.begin(), days.end(), [&](auto& a, auto& b) { return place(a) < place(b); });
  return days;
}

// What can be claimed comes first, what is claimed last; `order` decides the rest.
template <class Entry, class F>
List<Entry> Sorted(List<Entry> entries, F order) {
  const auto place = [&](const Entry& entry) {
    return std::pair(ClaimData::Place(StateOf(*entry)), order(*entry));
  };
  std::stable_sort(entries.begin(), entries.end(), [&](auto& a, auto& b) { return place(a) < place(b); });
  return entries;
}
}  // namespace

void TotalRechargePage::BindMemberProperty() { m_rewards = CreateWidget<ClaimList>(m_scrollRewards->GetNode()); }
void TotalRechargePage::RegisterEvent() {
  AddUIEvent<&TotalRechargePage::Refresh>(IWelfareUI_Event::UpdataTotalChargeData);
}
void TotalRechargePage::OnCreate() {
  constexpr int32_t kOpenSound = 207;
  UIButton::PlaySound(kOpenSound);
  Server().SendGetCumuChargeConfReq();
  Server().SendGetCumuChargeDataReq();
  // Shows what is already known without waiting for the two answers; the event draws the list
  // again.
  Refresh();
}
void TotalRechargePage::Refresh() {
  m_rewards->ShowAll(Sorted(WelfareData().CumuKJActEntryList, [](auto& entry) { return entry.CumuMoneyNum; }),
                     &ShowCharge);
}

void ConsumeGiftPage::BindMemberProperty() { m_rewards = CreateWidget<ClaimList>(m_scrollRewards->GetNode()); }
void ConsumeGiftPage::RegisterEvent() {
  AddUIEvent<&ConsumeGiftPage::Refresh>(IWelfareUI_Event::OnConsumeGiftConfigUpdate);
  AddUIEvent<&ConsumeGiftPage::Refresh>(IWelfareUI_Event::OnConsumeGiftDataUpdate);
}
void ConsumeGiftPage::OnCreate() {
  Server().GetCumuConsumeConfReq();
  Server().GetCumuConsumeDataReq();
  ShowTimeLeft(m_textTimeLeft, ResDef::ActivityType::ACTIVITY_TYPE_CONSUME_GIFT, 0, texts::kActivityIsOver);
  Refresh();
}
void ConsumeGiftPage::Refresh() {
  // Before the configuration is there, the list is left alone and no rows are shown.
  if (WelfareData().ConsumeCfgList.empty()) return;
  // The same order for all, so within one state the sequence of the configuration stays.
  m_comeIn.Show(*m_rewards, Sorted(WelfareData().ConsumeCfgList, [](auto&) { return 0; }), &ShowSpending);
}

// --- a page for each amount

void DailyLianXuChargePage::RegisterEvent() {
  AddUIEvent<&DailyLianXuChargePage::RefreshRed>(IWelfareUI_Event::RefreshLianXuCharge);
}
void DailyLianXuChargePage::OnCreate() {
  constexpr int32_t kCharge = 20360045, kLeft = 20260008;
  // Read through a function rather than once, so the countdown can ask for the current end time.
  const auto end = [] { return static_cast<uint32_t>(WelfareData().LianxuKJEndTime); };
  Countdown::Show(m_textTimeLeft, end, [](int32_t seconds) {
    return seconds > 0 ? G::R(kLeft, TimeUtil::GetFormatTime(seconds, FormatTimeType::DayHourMinType, " : "))
                       : G::R(texts::kActivityIsOver);
  });
  if (end() == 0) m_textTimeLeft->SetText(G::R(texts::kActivityIsOver));
  const auto& tiers = WelfareData().GetLianXuChargeCfgDic();
  // Without tiers m_tiers stays null, and RefreshRed has to check for that, since its event may
  // still come.
  if (tiers.Empty()) return;
  m_tiers = MakeRef<SwitchPageMgr>(m_tfTiers, m_tfPages, this);
  for (const auto& tier : tiers)
    m_tiers->BindChildPage<DailyLianXuChargeChildPage>(tier.Key, G::R(kCharge, tier.Key));
  // The pages are bound before the tabs are made, and the first tier's key is passed as the one to
  // begin with. The red marks follow, as they need the tabs.
  m_tiers->CreatTab<SwitchTabItem>(tiers.begin()->Key, m_itemTier);
  RefreshRed();
}
void DailyLianXuChargePage::OnClickRuleBtn() {
  constexpr int32_t kRules = 20260001;
  GameEvent::Get<ICommUI>().ShowCommRuleUI(G::R(kRules));
}
void DailyLianXuChargePage::RefreshRed() {
  if (!m_tiers) return;
  for (const auto& tier : WelfareData().GetLianXuChargeCfgDic()) {
    m_tiers->SetTabRedNode(tier.Key, WelfareData().CheckCanAwardByDangWei(tier.Key));
  }
}

void DailyLianXuChargeChildPage::BindMemberProperty() {
  m_boxes = CreateWidget<BoxBar>(m_itemMilestones);
  m_boxes->OnClaim = Delegate<void(int32_t)>::Of<&DailyLianXuChargeChildPage::ClaimMilestone>(this);
  m_days = CreateWidget<ClaimList>(m_scrollDays->GetNode());
}
void DailyLianXuChargeChildPage::RegisterEvent() {
  AddUIEvent<&DailyLianXuChargeChildPage::Refresh>(IWelfareUI_Event::RefreshLianXuCharge);
}
void DailyLianXuChargeChildPage::OnPageShowed(int32_t, int32_t newTier) {
  // Set before Refresh, which reads the days and milestones of this tier.
  m_tier = newTier;
  Refresh();
  // Who comes late has missed the first days. The page begins with what he can still do.
  const List<Day> days = DaysOf(m_tier);
  const auto due = std::ranges::find_if(days, [](const Day& day) { return StateOf(*day) != ClaimData::Missed; });
  // The list is filled by now, from the same DaysOf order, so the index fits its rows: with days 1
  // and 2 missed and day 3 open, it moves to index 2.
  m_days->LoopRectView->MovePanelToItemIndex(static_cast<int32_t>(due - days.begin()));
}

void DailyLianXuChargeChildPage::Refresh() {
  ShowMilestones();
  m_comeIn.Show(*m_days, DaysOf(m_tier), &ShowDay);
}

void DailyLianXuChargeChildPage::ShowMilestones() {
  constexpr int32_t kDays = 20260007;
  const int32_t charged = WelfareData().CheckDaysByDangWei(m_tier);
  m_textTotalDay->SetText(std::to_string(charged));
  // Built again together with the boxes, one day for each box, so that a box's place leads back to
  // its day.
  m_milestones.clear();
  std::vector<BoxBar::Box> boxes;
  for (const Day& day : WelfareData().GetLianXuChargeCfgDic().Get(m_tier)) {
    // Skipped days make place and day differ: with milestones on days 3 and 7 only, place 1 is day
    // 7.
    if (day->DaysBootyAwardList->AwardItemCnt == 0) continue;
    const auto state = BoxBar::StateOf(WelfareData().CheckCanGetTotalAward(m_tier, day->DayIdx),
                                       WelfareData().CheckTotalHasAward(m_tier, day->DayIdx));
    boxes.push_back({.Needed = day->DayIdx,
                     .Is = state,
                     .Rewards = day->DaysBootyAwardList,
                     .Shows = BoxBar::Box::FirstReward,
                     .Words = G::R(kDays, day->DayIdx)});
    m_milestones.push_back(day->DayIdx);
  }
  m_boxes->Show(charged, std::move(boxes));
}
// The bar reports the place of a box, while the server wants the day, so m_milestones must still
// match the boxes last shown.
void DailyLianXuChargeChildPage::ClaimMilestone(int32_t place) {
  Server().LianXuAwardReq(false, m_milestones[static_cast<size_t>(place)], m_tier);
}
