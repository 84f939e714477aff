#include <algorithm>

#include "config/rows/activity.h"
#include "engine/ui/scroll_view.h"
#include "features/events/sign_in/pages.h"
#include "game/advert/ad_data_mgr.h"
#include "game/event/IADLogic.h"
#include "game/event/IWelfareUI.h"
#include "game/player/current_player.h"
#include "game/player/items/equip_data.h"
#include "game/share/subscribe_data_mgr.h"
#include "game/text/tips.h"
#include "game/welfare/welfare_data_mgr.h"
#include "game/welfare/welfare_net_mgr.h"
#include "proto/daily_sign.h"

using enum net::SignInStateType;

namespace {
bool HasAdverts() { return AdData().CheckADIsOpen(); }

void Sign() {
  if (WelfareData().CurCanSignDay != 0)
    WelfareNetMgr::Instance().EveryDaySignInDailyReq(WelfareData().CurCanSignDay);
}
// An advert brings the reward of the day once more.
void SignAgain() {
  constexpr auto kAdvert = ResDef::AdType::AD_TYPE_DALITY_SIGN_IN;
  constexpr int32_t kBagIsFull = 21001074;
  if (!AdData().CanShowAd(kAdvert) || !CurPlayer()) return;
  if (CurPlayer()->EquipData->CheckBagIsFull(1)) return ShowTip(kBagIsFull);
  AdData().ShowAd(kAdvert);
}

ClaimData::State StateOf(const net::CSSignActAwardDataEntry& day) {
  switch (static_cast<net::SignInStateType>(day.State)) {
    case SIGNIN_STATE_CAN: return day.Day == WelfareData().CurCanSignDay ? ClaimData::CanClaim : ClaimData::Locked;
    case SIGNIN_STATE_CAN_AD_SIGN: return HasAdverts() ? ClaimData::Open : ClaimData::Claimed;
    case SIGNIN_STATE_DONE:
    case SIGNIN_STATE_AD_SIGN_DONE: return ClaimData::Claimed;
    default: return ClaimData::Locked;
  }
}

// Where the boxes stand: the first one by its days, as a part of the days up to the last box; the others share the
// rest of the bar.
std::vector<float> PlacesOf(const std::vector<BoxBar::Box>& boxes) {
  std::vector<float> places;
  int32_t last = 0;
  for (const BoxBar::Box& box : boxes) last = std::max(last, box.Needed);
  const float first = last > 0 ? static_cast<float>(boxes[0].Needed) / static_cast<float>(last) : 1;
  const float step = boxes.size() > 1 ? (1 - first) / static_cast<float>(boxes.size() - 1) : 0;
  for (size_t i = 0; i < boxes.size(); ++i) places.push_back(first + step * static_cast<float>(i));
  return places;
}
}  // namespace

void EveryDayLoginPage::BindMemberProperty() {
  m_boxes = CreateWidget<BoxBar>(m_itemBoxes);
  m_boxes->OnClaim = Delegate<void(int32_t)>::Of<&EveryDayLoginPage::ClaimBox>(this);
}
void EveryDayLoginPage::RegisterEvent() {
  AddUIEvent<&EveryDayLoginPage::Refresh>(IWelfareUI_Event::UpdateDailySignActCfg);
}
void EveryDayLoginPage::OnCreate() {
  m_textTime->SetText(G::R(21002010));
  Refresh();
  const auto& days = WelfareData().GetDailySignInActAwardCfgs();
  for (int32_t i = 0; i < days.Count(); ++i) {
    const Node& card = *m_days[static_cast<size_t>(i)]->m_go;
    if (days[i]->Day == WelfareData().CurCanSignDay) m_scrollDayReward->Reveal(card);  // it may lie below the view
  }
  MiniGameSubScribeHelper::SubScribeTouch(SubscribeType::SignType);
}
void EveryDayLoginPage::OnDestroy() { MiniGameSubScribeHelper::RmvSubScribe(); }

void EveryDayLoginPage::Refresh() {
  m_textDay->SetText(G::R(20270002, WelfareData().DailySignCnt));
  const net::SignInStateType state = WelfareData().CurCanSignDay < 1
                                         ? SIGNIN_STATE_AD_SIGN_DONE
                                         : WelfareData().GetSelectDaySignInState(WelfareData().CurCanSignDay);
  m_btnSignIn->SetActive(state == SIGNIN_STATE_CAN);
  m_btnAgain->SetActive(state == SIGNIN_STATE_CAN_AD_SIGN && HasAdverts());
  m_goFinish->SetActive(state == SIGNIN_STATE_AD_SIGN_DONE);

  const auto& days = WelfareData().GetDailySignInActAwardCfgs();
  const bool areNew = m_days.empty();
  ShowAll(m_days, days, m_tfDayRewardNode, m_itemDayReward, [&](auto& row, auto& day) { ShowDay(row, *day); });
  if (areNew) LetDaysComeIn();
  ShowBoxes();
}

void EveryDayLoginPage::ShowDay(ClaimRow& card, const net::CSSignActAwardDataEntry& day) {
  const ClaimData::State state = StateOf(day);
  card.OnClaim = Delegate<void()>::Plain<&Sign>();
  card.OnGo = state == ClaimData::Open ? Delegate<void()>::Plain<&SignAgain>() : nullptr;
  card.Show({.Is = state, .Title = G::R(20270001, day.Day), .Rewards = day.BootyAwardList, .MovingFrame = true});
}

void EveryDayLoginPage::LetDaysComeIn() {
  constexpr float kNext = 0.01f, kTakes = 0.15f;
  float delay = 0;
  for (Handle<ClaimRow> day : m_days) {
    m_comesIn.FadeAnimation(day->m_go, delay, kTakes, 0, 1);
    delay += kNext;
  }
}

void EveryDayLoginPage::ShowBoxes() {
  std::vector<BoxBar::Box> boxes;
  for (const auto& total : WelfareData().GetTotalSignInActAwardCfgs()) {
    const auto state = static_cast<net::SignInStateType>(total->State);
    boxes.push_back({.Needed = total->Day,
                     .Is = BoxBar::StateOf(state == SIGNIN_STATE_CAN, state == SIGNIN_STATE_DONE),
                     .Rewards = total->BootyAwardList,
                     .MovingFrame = true});
  }
  if (boxes.empty()) return;
  std::vector<float> places = PlacesOf(boxes);
  m_boxes->Show(WelfareData().DailySignCnt, std::move(boxes), std::move(places));
}
void EveryDayLoginPage::ClaimBox(int32_t place) {
  WelfareNetMgr::Instance().EveryDayLeiJiSignInDailyReq(WelfareData().GetTotalSignInActAwardCfgs()[place]->Day);
}

void EveryDayLoginPage::OnClickSignInBtn() { Sign(); }
void EveryDayLoginPage::OnClickAgainBtn() { SignAgain(); }
