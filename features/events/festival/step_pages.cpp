// Rewards for what the player spends and charges during the festival, in steps and on each day.
#include <tuple>

#include "config/rows/activity.h"
#include "config/rows/player_level.h"
#include "features/events/festival/look.h"
#include "features/events/festival/pages.h"
#include "game/data/activity_data_mgr.h"
#include "game/event/IShopUI.h"
#include "game/event/IWelfareUI.h"
#include "game/event/game_event.h"
#include "game/festival/holiday_act_data_mgr.h"
#include "game/festival/holiday_act_net_mgr.h"
#include "game/text/text_config_mgr.h"
#include "game/text/time_util.h"
#include "game/text/tips.h"
#include "proto/festival_recharge.h"
#include "ui/claim/charge_steps.h"
#include "ui/claim/make_up_list.h"
#include "ui/style/ui_common_cfg.h"

using ResDef::ActivityType;

namespace {
constexpr int32_t kOfNeeded = 21001133;
constexpr auto kDays = ActivityType::ACTIVITY_TYPE_FESTIVAL_BUQI_LIANXU_KJ_ACT;
void GoToShop() { GameEvent::Get<IShopUI>().ShowQuickBuyUI(); }

// --- spent

using SpendStep = HolidayActDataMgr::SpendStep;

void ClaimSpending(int32_t step) {
  // Checked again at the click, since the page may still be open when the time runs out. The very
  // second of the end already counts as over.
  if (HolidayActData().CurCostActiveTime <= TimeUtil::GetServerSeconds()) return ShowTip(texts::kEventIsOver);
  HolidayActNetMgr::Instance().CumuConsumeAwardReq(step);
}
void ShowSpending(ClaimRow& row, const SpendStep& step) {
  constexpr int32_t kSpend = 21001141, kNotYet = 21001150;
  // Each step names its own currency, so the amount spent is looked up for each row.
  const int32_t spent = HolidayActData().GetCostNumByCurrencyType(step->CumuMoneyType);
  const auto currency = static_cast<ResDef::CurrencyType>(step->CumuMoneyType);
  ClaimData data{.Title = step->ShowText,
                 .Cost = G::R(kSpend, step->CumuMoneyNum, UICommonCfg::GetCurrencyName(currency)),
                 .Rewards = step->BootyAwardList,
                 .MovingFrame = true};
  // Claimed is asked first, because a claimed step may also be done. Its row gets no progress and
  // no reason.
  if (HolidayActData().GetIsAwardByCostLevel(*step)) {
    data.Is = ClaimData::Claimed;
  } else {
    data.Is = HolidayActData().IsDone(*step) ? ClaimData::CanClaim : ClaimData::Locked;
    data.Why = G::R(kNotYet);
    data.Progress = G::R(kOfNeeded, spent, step->CumuMoneyNum);
    data.Now = static_cast<float>(spent);
    data.Needed = static_cast<float>(step->CumuMoneyNum);
  }
  // The level number is captured by value, as the click comes long after this call has returned.
  row.OnClaim = Delegate<void()>::Fn(&row, [id = step->CumuMoneyLevel] { ClaimSpending(id); });
  row.Show(data);
  Dress(row);
}

// --- charged

void ClaimCharge(int32_t amount) {
  if (!ActivityDataMgr::Instance().IsActivtyOpen(ActivityType::ACTIVITY_TYPE_FEST_RMB_CUMU_KJ))
    return ShowTip(texts::kEventIsOver);
  HolidayActNetMgr::Instance().SendGetRmbCumuChargeAwardReq(amount);
}
// A row has three forms: claimed, ready to claim, or a button that leads to the shop. Amounts are
// translated for display only; the checks and the request use the step's own Amount.
void ShowCharge(ClaimRow& row, const FestivalCharges::Step& step) {
  constexpr int32_t kTarget = 21001141, kPrice = 20190007, kCharge = 21001153;
  const FestivalCharges& charges = HolidayActData().RmbCharges();
  ClaimData data{.Title = step.Title,
                 .Cost = G::R(kTarget, G::R(kPrice, TranslatedCharge(step.Amount)), ""),
                 .Rewards = step.Rewards,
                 .MovingFrame = true};
  if (charges.IsClaimed(step.Amount)) {
    data.Is = ClaimData::Claimed;
  } else {
    data.Now = TranslatedCharge(charges.Charged);
    data.Needed = TranslatedCharge(step.Amount);
    data.Progress = G::R(kOfNeeded, data.Now, data.Needed);
    if (charges.CanClaim(step.Amount)) {
      data.Is = ClaimData::CanClaim;
    } else {
      data.Button = G::R(kCharge);
    }
  }
  row.OnClaim = Delegate<void()>::Fn(&row, [amount = step.Amount] { ClaimCharge(amount); });
  // The activity may have ended since the row was drawn, so the shop opens only if TellIfOver
  // finds it still running.
  row.OnGo = Delegate<void()>::Fn(&row, [] {
    if (!TellIfOver(ActivityType::ACTIVITY_TYPE_FEST_RMB_CUMU_KJ)) GoToShop();
  });
  row.Show(data);
  Dress(row);
}
}  // namespace

void HolidayLimitConsumeUI::Refresh() {
  List<SpendStep> steps = HolidayActData().GetLimitChargeList();
  // False sorts before true, so steps ready to claim come first, then those not done, then the
  // claimed ones. The stable sort keeps the given order within each group.
  const auto place = [](const SpendStep& step) {
    return std::pair(HolidayActData().GetIsAwardByCostLevel(*step), !HolidayActData().IsDone(*step));
  };
  std::stable_sort(steps.begin(), steps.end(), [&](auto& a, auto& b) { return place(a) < place(b); });
  m_comeIn.Show(*m_rows, std::move(steps), &ShowSpending);
}

void HolidayTotalChargRMBGiftUI::Refresh() {
  const FestivalCharges& charges = HolidayActData().RmbCharges();
  if (charges.Steps.empty()) return;
  // A copy is sorted, because charges refers to the shared data.
  List<FestivalCharges::Step> steps = charges.Steps;
  const auto place = [&](const FestivalCharges::Step& step) {
    // Claimed steps go last, reached ones first, and smaller amounts lead within a group. With 50
    // charged and the 10 step claimed, steps 10, 30 and 100 are shown as 30, 100, 10.
    return std::tuple(charges.IsClaimed(step.Amount), charges.Charged < step.Amount, step.Amount);
  };
  std::stable_sort(steps.begin(), steps.end(), [&](auto& a, auto& b) { return place(a) < place(b); });
  m_comeIn.Show(*m_rows, std::move(steps), &ShowCharge);
}

// --- days

// Nothing is claimed any more when the days are over.
static void DressDay(ClaimRow& row) {
  Dress(row);
  // Wraps the claim handler that the row already has, so that one must be set before. The capture
  // holds a copy, since the assignment replaces row.OnClaim itself.
  row.OnClaim = Delegate<void()>::Fn(&row, [claim = row.OnClaim] {
    ActivityDataMgr::Instance().IsActivtyOpen(kDays) ? claim() : ShowTip(texts::kEventIsOver);
  });
}

void HolidaySevenDayCharge::RegisterEvent() {
  AddUIEvent<&HolidaySevenDayCharge::OnDays>(IWelfareUI_Event::UpdateSevenDayChargeData);
  AddUIEvent<&HolidaySevenDayCharge::Refresh>(IHolidayActUI_Event::OnFestActCfgChange);
}
void HolidaySevenDayCharge::OnDays(ActivityType activity) {
  // The event also comes for other activities, which this page leaves alone.
  if (activity == kDays) Refresh();
}
void HolidaySevenDayCharge::Refresh() {
  MakeUpDays days = GetMakeUpDays(kDays);
  // Without days the page keeps what it shows.
  if (days.Days.empty()) return;
  constexpr TextId kCanMakeUp(21040006), kCharge(21001153);
  ShowMakeUpLeft(days, m_goEndTips, m_textLeftDesc, kCanMakeUp);
  constexpr float kFoot = 60;  // the list ends above it
  // The list gives up 60 at its lower edge only while days are left to make up; otherwise it takes
  // the full height.
  m_scrollReward->GetNode()->GetRect()->SetOffsets({0, days.Left > 0 ? kFoot : 0}, {0, 0});
  // The days are moved away here, so whatever else needs them has to come earlier.
  ShowMakeUpDays(*m_rows, kDays, std::move(days.Days),
                 {.GoToShop = &GoToShop, .Charge = kCharge, .Dress = &DressDay});
}
