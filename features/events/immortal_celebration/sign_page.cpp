// Seven days with something for each; a missed one can be made up for diamonds.
#include "config/rows/activity.h"
#include "features/events/immortal_celebration/pages.h"
#include "game/data/activity_data_mgr.h"
#include "game/event/ICommUI.h"
#include "game/event/IImmortalCelebrationUI.h"
#include "game/net/entries.h"
#include "game/player/current_player.h"
#include "game/text/text_config_mgr.h"
#include "game/text/time_util.h"
#include "proto/celebration.h"
#include "ui/confirm/draw_cost.h"
#include "ui/style/ui_common_cfg.h"
#include "ui/window/countdown.h"

static constexpr auto kCelebration = ResDef::ActivityType::ACTIVITY_TYPE_XIANJIE_ACT;

void SevenSignPage::BindMemberProperty() {
  for (const auto& card :
       {m_itemSign1, m_itemSign2, m_itemSign3, m_itemSign4, m_itemSign5, m_itemSign6, m_itemSign7})
    m_signItems.push_back(CreateWidget<ClaimRow>(card));
}
void SevenSignPage::RegisterEvent() {
  AddUIEvent<&SevenSignPage::Refresh>(IImmortalCelebrationUI_Event::OnImmortalCelebrationSignDataChanged);
  AddUIEvent<&SevenSignPage::Refresh>(ICommUI_Event::OnActivityOpenChg);
}
void SevenSignPage::OnCreate() {
  constexpr auto kCards = static_cast<ResDef::AnimationHelperType>(2);
  Refresh();
  for (size_t i = 0; i < m_signItems.size(); ++i)
    m_animationHelper.FadeAndScaleAnimation(kCards, m_signItems[i]->m_go, static_cast<int32_t>(i));
}

void SevenSignPage::Refresh() {
  constexpr int32_t kDay = 21001160;
  if (!ImmortalCelebrationData().SignCfg || !ImmortalCelebrationData().SignData) return;
  const auto days =
      Entries(ImmortalCelebrationData().SignCfg->ConfigList, ImmortalCelebrationData().SignCfg->ConfigCnt);
  for (size_t i = 0; i < m_signItems.size(); ++i) {
    m_signItems[i]->UIWindowBase::Show(i < days.size());
    if (i < days.size()) ShowDay(*m_signItems[i], *days[i]);
  }
  m_textCurrentDay->SetText(G::R(kDay, ImmortalCelebrationData().SignData->Day));
  Countdown::Show(m_textLeftTime, ImmortalCelebrationData().ActEndTime(), [](int32_t seconds) {
    return seconds > 0
               ? G::R(texts::kTimeLeft, TimeUtil::GetFormatTime(seconds, FormatTimeType::ChineseDayHourMinSecType))
               : G::R(texts::kActivityIsOver);
  });
}

void SevenSignPage::ShowDay(ClaimRow& card, const net::CSXianJieActSignCfgEntry& day) {
  constexpr int32_t kDay = 21002031, kNotYet = 20010163;
  const uint32_t today = ImmortalCelebrationData().SignData->Day;
  const bool isOver = !ActivityDataMgr::Instance().IsActivtyOpen(kCelebration);
  card.OnClaim = Delegate<void()>::Fn(
      this, [number = day.Days] { ImmortalCelebrationNetMgr::Instance().SendImmortalCelebrationSignReq(number); });
  card.OnGo = Delegate<void()>::Fn(this, [this, number = day.Days] { AskToSign(number); });
  card.Show({.Is = ImmortalCelebrationData().IsSignAwarded(day.Days) ? ClaimData::Claimed
                   : isOver                                          ? ClaimData::Missed
                   : day.Days == today                               ? ClaimData::CanClaim
                   : day.Days < today                                ? ClaimData::Open
                                                                     : ClaimData::Locked,
             .Title = G::R(kDay, day.Days),
             .Why = G::R(isOver ? texts::kActivityIsOver : kNotYet),
             .Rewards = day.BootyAwardList[0],
             .MovingFrame = true,
             .MarksTaken = true});
}

void SevenSignPage::AskToSign(uint32_t day) {
  constexpr int32_t kQuestion = 21002030;
  const auto currency = static_cast<ResDef::CurrencyType>(ImmortalCelebrationData().SignCfg->ReSignMoneyType);
  const uint32_t price = ImmortalCelebrationData().SignCfg->ReSignMoneyCount;
  const uint32_t owned = CurPlayer() ? CurPlayer()->GetMoney(currency) : 0;
  AskToPay({.Content = G::R(kQuestion, UICommonCfg::GetCurrencyIconName(currency, true), price,
                            TextConfigMgr::Numdispose(owned)),
            .SkipTag = "SevenSignPage",
            .Currency = currency,
            .Price = price,
            .Activity = kCelebration},
           Delegate<void()>::Fn(
               this, [day] { ImmortalCelebrationNetMgr::Instance().SendImmortalCelebrationSignReq(day); }));
}
