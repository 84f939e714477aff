#include <algorithm>
#include <optional>

#include "config/rows/activity.h"
#include "config/rows/effect.h"
#include "features/events/celebrations/pages.h"
#include "game/data/activity_data_mgr.h"
#include "game/event/ICommUI.h"
#include "game/event/IWelfareUI.h"
#include "game/net/entries.h"
#include "game/text/text_config_mgr.h"
#include "game/text/tips.h"
#include "game/up_pool/up_pool_data_mgr.h"
#include "game/up_pool/up_pool_net_mgr.h"
#include "proto/login_activity.h"
#include "ui/tabs/time_left.h"

using ResDef::ActivityType;

namespace {
using Day = Ref<net::CSLoginActCfgEntry>;

uint8_t StatusOf(ActivityType activity, const Day& day) {
  const auto data = UpPoolData().GetLoginActDataByActType(activity);
  if (!data) return 0;
  const auto days = Entries(data->LoginActList, data->LoginActCnt);
  const auto found =
      std::find_if(days.begin(), days.end(), [&](const auto& each) { return each->LoginDay == day->LoginDay; });
  return found == days.end() ? uint8_t{0} : (*found)->LoginStatus;
}
// The state of a card by the status of its day. None for a status that leaves the card as it is.
std::optional<ClaimData::State> StateOf(uint8_t status) {
  switch (static_cast<net::LoginActSignStatus>(status)) {
    case net::LoginActSignStatus::LOGIN_ACT_NONE_STATUS:
    case net::LoginActSignStatus::LOGIN_ACT_UN_RECV_STATUS: return ClaimData::Open;
    case net::LoginActSignStatus::LOGIN_ACT_CAN_RECV_STATUS: return ClaimData::CanClaim;
    case net::LoginActSignStatus::LOGIN_ACT_HAD_RECV_STATUS: return ClaimData::Claimed;
    default: return {};
  }
}
}  // namespace

CelebrationSignInUI::CelebrationSignInUI() : SignInPage(ActivityType::ACTIVITY_TYPE_FESTIVAL_LOGIN) {}
CobrandSignInPage::CobrandSignInPage() : SignInPage(ActivityType::ACTIVITY_TYPE_CO_BRAND_LOGIN) {}

void SignInPage::RegisterEvent() {
  AddUIEvent<&SignInPage::OnChange>(IWelfareUI_Event::OnLoginWelfareConfigUpdate);
  AddUIEvent<&SignInPage::OnChange>(IWelfareUI_Event::OnLoginWelfareDataUpdata);
  AddUIEvent<&SignInPage::Refresh>(ICommUI_Event::OnActivityOpenChg);
}
void SignInPage::OnCreate() {
  Refresh();
  for (size_t i = 0; i < m_cards.size(); ++i) {
    m_comesIn.FadeAndScaleAnimation(ResDef::AnimationHelperType::CelebrationSignInUI, m_cards[i]->m_go,
                                    static_cast<int32_t>(i));
  }
  ShowTimeLeft(m_textTimeLeft, m_activity, 0, texts::kActivityIsOver);
}
void SignInPage::OnChange(uint32_t activity) {
  if (activity == static_cast<uint32_t>(m_activity)) Refresh();
}

// What can be claimed comes first, what is claimed last.
void SignInPage::Refresh() {
  constexpr int32_t kNotYet = 20010165;
  const auto config = UpPoolData().GetLoginActCfgByActType(m_activity);
  if (!config || config->LoginActCnt <= 0) return ShowTip(kNotYet);
  List<Day> days = Entries(config->LoginActList, config->LoginActCnt);
  const auto placeOf = [this](const Day& day) {
    return ClaimData::Place(StateOf(StatusOf(m_activity, day)).value_or(ClaimData::Open));
  };
  std::stable_sort(days.begin(), days.end(), [&](auto& a, auto& b) { return placeOf(a) < placeOf(b); });
  AdjustIconNum(m_cards, days.Count(), m_tfContent, m_itemCelebrationDay);
  m_states.resize(days.size());
  for (size_t i = 0; i < days.size(); ++i) ShowCard(i, days[i]);
}
void SignInPage::ShowCard(size_t place, const Day& day) {
  constexpr int32_t kDay = 20270001;
  const auto state = StateOf(StatusOf(m_activity, day));
  m_states[place] = state.value_or(m_states[place]);
  ClaimRow& card = *m_cards[place];
  // Until the end the server decides whether a day can be signed, and says why not.
  const bool isOver = !ActivityDataMgr::Instance().IsActivtyOpen(m_activity);
  card.OnClaim = card.OnGo = Delegate<void()>::Fn(&card, [activity = m_activity, id = day->LoginDay] {
    UpPoolNetMgr::Instance().LoginActSignReq(activity, id);
  });
  card.Show({.Is = isOver && m_states[place] != ClaimData::Claimed ? ClaimData::Missed : m_states[place],
             .Title = G::R(kDay, day->LoginDay),
             .Why = G::R(texts::kActivityIsOver),
             .Rewards = day->LoginBootyList,
             .MovingFrame = true});
  if (!state) card.m_tfRedPoint->SetActive(false);
}
