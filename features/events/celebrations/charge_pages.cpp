/*
 * Fills the pages on which charging brings rewards: steps by the total charged, and days with a
 * charge. Celebrations and co-branded events share ChargePage and ChargeDaysPage; their own
 * classes add the activity and, for the steps, the data and the event that refreshes them. A page
 * draws itself on creation and again whenever its data changes. From the days a player who has yet
 * to charge is led on by GoAndCharge.
 */
#include <algorithm>

#include "config/rows/activity.h"
#include "config/rows/effect.h"
#include "config/rows/function.h"
#include "features/events/celebrations/pages.h"
#include "game/data/activity_data_mgr.h"
#include "game/event/IHolidayActUI.h"
#include "game/event/ILuckyLeiChongUI.h"
#include "game/event/IShopUI.h"
#include "game/event/IWelfareUI.h"
#include "game/event/game_event.h"
#include "game/festival/holiday_act_data_mgr.h"
#include "game/festival/holiday_act_net_mgr.h"
#include "game/text/text_config_mgr.h"
#include "game/text/tips.h"
#include "proto/make_up_recharge.h"
#include "ui/tabs/time_left.h"
#include "ui/window/ui_sys.h"

using ResDef::ActivityType;

namespace {
// Leads the player to where he can charge: to the money tree, which gives back more than it takes, while there is
// one.
void GoAndCharge() {
  const bool hasTree =
      IsOffered(ResDef::FuncType::FUNC_TYPE_GET_MONEY_TREE, ActivityType::ACTIVITY_TYPE_GET_MONEY_TREE);
  if (!hasTree) return GameEvent::Get<IShopUI>().ShowQuickBuyUI();
  // Both events use this way, so the windows of both are named, in each case the pages before
  // their scene. They are closed before the tree is shown, which takes their place.
  for (const char* window : {"CelebrationSubMainUI", "CelebrationMainUI", "CobrandSubMainUI", "CobrandMainUI"}) {
    UISys::Mgr().CloseWindow(window);
  }
  GameEvent::Get<IWelfareUI>().ShowGetMoneyTreeUI();
}
}  // namespace

// --- all that the player charges

void ChargePage::OnCreate() {
  // The rows have to exist before the loop can animate them, and only Refresh makes them. Later
  // refreshes don't repeat the animation.
  Refresh();
  int32_t place = 0;
  for (const auto& row : m_steps->GetItemList()) {
    m_comesIn.FadeAndScaleAnimation(ResDef::AnimationHelperType::CelebrationLeiChongUI, row->m_go, place++);
  }
  ShowTimeLeft(m_textTimeLeft, m_activity, 0, texts::kActivityIsOver);
  TellIfClosed(m_activity, !What().Steps.empty());
}
void ChargePage::Refresh() {
  // What tells the amounts and steps anew each time; the colours set here are common to both
  // events.
  Charges charges = What();
  charges.Titles = {"8d3b36"_rgb, "ff785450"_rgb};  // a full outline would fill these dark letters
  charges.ReachedTitles = {"ffe57d"_rgb, "9b3426"_rgb};
  m_textLeichongCnt->SetText(G::R(m_chargedText, ShownCharge(charges.Charged)));
  ShowCharges(*m_steps, charges);
}

CelebrationLeiChongPage::CelebrationLeiChongPage()
    : ChargePage(ActivityType::ACTIVITY_TYPE_FEST_RMB_CUMU_KJ, 21110005) {}
void CelebrationLeiChongPage::RegisterEvent() {
  AddUIEvent<&CelebrationLeiChongPage::Refresh>(IHolidayActUI_Event::UpdataTotalChargeData);
}
Charges CelebrationLeiChongPage::What() const {
  const FestivalCharges& festival = HolidayActData().RmbCharges();
  Charges charges{
      .Charged = festival.Charged,
      .Claim =
          [](int32_t amount) {
            // The page may still be open when the event ends, so this is asked at the moment of
            // the claim and not when the steps are shown. The request names a step by its amount,
            // not by its place.
            if (!ActivityDataMgr::Instance().IsActivtyOpen(ActivityType::ACTIVITY_TYPE_FEST_RMB_CUMU_KJ))
              return ShowTip(texts::kEventIsOver);
            HolidayActNetMgr::Instance().SendGetRmbCumuChargeAwardReq(amount);
          },
      .LeadsAhead = false};
  for (const auto& step : festival.Steps) {
    charges.Steps.push_back({step.Amount, step.Rewards, festival.IsClaimed(step.Amount)});
  }
  return charges;
}

CobrandLeiChongPage::CobrandLeiChongPage() : ChargePage(ActivityType::ACTIVITY_TYPE_CO_BRAND_CUMU_KJ, 20360084) {}
void CobrandLeiChongPage::RegisterEvent() {
  AddUIEvent<&CobrandLeiChongPage::Refresh>(ILuckyLeiChongUI_Event::OnUpdateData);
}
Charges CobrandLeiChongPage::What() const { return ChargesOf(ActivityType::ACTIVITY_TYPE_CO_BRAND_CUMU_KJ); }

// --- days with a charge

CelebrationSevenDayCharge::CelebrationSevenDayCharge()
    : ChargeDaysPage(ActivityType::ACTIVITY_TYPE_SPRING_BUQI_LIANXU_KJ_ACT) {}
CobrandSevenDayChargePage::CobrandSevenDayChargePage()
    : ChargeDaysPage(ActivityType::ACTIVITY_TYPE_CO_BRAND_BUQI_LIANXU_KJ_ACT) {}

void ChargeDaysPage::RegisterEvent() {
  AddUIEvent<&ChargeDaysPage::OnChange>(IWelfareUI_Event::UpdateSevenDayChargeData);
}
void ChargeDaysPage::OnCreate() {
  ShowTimeLeft(m_textLeftTime, m_activity, 0, texts::kEventIsOver);
  Refresh();
}
void ChargeDaysPage::OnChange(ActivityType activity) {
  // The pages of both events listen to the same event, which also tells of activities that aren't
  // theirs.
  if (activity == m_activity) Refresh();
}
void ChargeDaysPage::Refresh() {
  MakeUpDays days = GetMakeUpDays(m_activity);
  // Without days the page is left as it was, and the order is kept for the next refresh.
  if (days.Days.empty()) return;
  // Days keep the places they had at the last refresh, so that a card doesn't jump away once it is
  // claimed. With B, A, C kept and A, B, C given, the result is B, A, C. A day that isn't known
  // yet gets the place after the last; at first that is 0 for all, and the stable sort leaves them
  // as given.
  const auto placeOf = [this](const MakeUpDay& day) {
    return std::find(m_order.begin(), m_order.end(), day.Entry) - m_order.begin();
  };
  std::stable_sort(days.Days.begin(), days.Days.end(), [&](auto& a, auto& b) { return placeOf(a) < placeOf(b); });
  m_order.clear();
  for (const MakeUpDay& day : days.Days) m_order.push_back(day.Entry);

  ShowMakeUpLeft(days, m_goEndTips, m_textLeftDesc);
  constexpr float kHead = 56, kFoot = 60;
  // The list gives up 56 for the head, and 116 in all while the foot is shown.
  m_scrollReward->GetNode()->GetRect()->SizeDelta.y = -kHead - (days.Left > 0 ? kFoot : 0);
  const auto due = std::find_if(days.Days.begin(), days.Days.end(),
                                [](const MakeUpDay& day) { return day.Is == MakeUpDay::CanClaim; });
  // Both are worked out before the list is moved away below, after which the iterator no longer
  // has anything to be compared with.
  const bool isDue = due != days.Days.end();
  const auto place = static_cast<int32_t>(due - days.Days.begin());
  ShowMakeUpDays(*m_days, m_activity, std::move(days.Days), {.GoToShop = &GoAndCharge});
  // If the day at place 6 is the first that is due, the list moves to item 3.
  if (isDue) m_days->LoopRectView->MovePanelToItemIndex(place / 2);  // some of the rows above stay in sight
}
