/*
 * Shows the one-try and many-tries buttons for an offer and turns a tap into a call of OnSpin with
 * the number of tries. Show keeps the offer in m_offer, and prices, free tries and payment are all
 * worked out from that copy. A tap passes MaySpin first, then goes one of three ways: free, by
 * currency, or by item through PayForDraw. The countdown and the activity event redraw the buttons
 * when a free try comes due or the activity changes.
 */
#include "ui/roulette/spin_buttons.h"

#include "config/rows/player_level.h"
#include "game/data/activity_data_mgr.h"
#include "game/event/ICommUI.h"
#include "game/player/actor_helper.h"
#include "game/text/text_config_mgr.h"
#include "game/text/time_util.h"
#include "ui/confirm/draw_cost.h"
#include "ui/window/countdown.h"

void SpinButtons::BindMemberProperty() {
  m_one = CreateWidget<DrawButton>(m_itemOne);
  m_many = CreateWidget<DrawButton>(m_itemMany);
  m_one->BindClickEvent<&SpinButtons::Spin>(this);
  m_many->BindClickEvent<&SpinButtons::Spin>(this);
}

void SpinButtons::RegisterEvent() { AddUIEvent<&SpinButtons::OnActivities>(ICommUI_Event::OnActivityOpenChg); }
void SpinButtons::OnActivities() {
  // An activity that opens or closes can change what GivesFree says. The copy keeps the parameter
  // apart from m_offer, which Show overwrites.
  if (m_offer.HasFree) Show(SpinOffer(m_offer));
}

void SpinButtons::Show(const SpinOffer& offer) {
  m_offer = offer;
  m_many->Show(m_offer.Many != 0);
  ShowPrice(*m_many, m_offer.ManyText, m_offer.Many, m_offer.ManyPrice);
  ShowOne();
  // The waiting text is for a free try that is still to come; once it is there, the button itself
  // says so.
  m_textFree->SetActive(GivesFree() && !IsFree());
  Countdown::Show(m_textFree, GivesFree() ? m_offer.FreeAt : 0, [this](int32_t secondsLeft) -> std::string {
    if (secondsLeft > 0) {
      return G::R(m_offer.FreeIn, TimeUtil::GetFormatTime(secondsLeft, FormatTimeType::DayHourMinSecType));
    }
    ShowOne();
    return "";
  });
}

// Called again by a timer when the next free try is due.
void SpinButtons::ShowOne() {
  IsFree() ? m_one->ShowFree() : ShowPrice(*m_one, m_offer.OneText, m_offer.One, m_offer.OnePrice);
}
void SpinButtons::ShowPrice(DrawButton& button, const std::string& name, int32_t tries, uint32_t price) {
  // A currency shows the price of the whole button. An item shows the number of tries, as one item
  // pays one try.
  const bool isForMoney = m_offer.Money != ResDef::CurrencyType{};
  isForMoney ? button.ShowPrice(name, m_offer.Money, price)
             : button.ShowPrice(name, static_cast<int32_t>(m_offer.Item), tries);
}

bool SpinButtons::GivesFree() const {
  const bool hasEnd = m_offer.Activity != ResDef::ActivityType{};
  // With an activity, the free try counts only if the activity is still open at FreeAt; without
  // one there is no such limit.
  return m_offer.HasFree && (!hasEnd || ActivityDataMgr::Instance().IsOpenUntil(m_offer.Activity, m_offer.FreeAt));
}
// Compared as 64-bit signed numbers, so the unsigned FreeAt can't turn the comparison around.
bool SpinButtons::IsFree() const { return GivesFree() && int64_t{TimeUtil::GetServerSeconds()} >= m_offer.FreeAt; }

void SpinButtons::Spin(Handle<DrawButton> button) {
  const bool isOne = button == m_one;
  const int32_t tries = isOne ? m_offer.One : m_offer.Many;
  if (MaySpin && !MaySpin()) return;
  // Only the single try can be free; the other button is paid for even while a free try waits.
  if (isOne && IsFree()) return OnSpin(tries);
  if (m_offer.Money != ResDef::CurrencyType{}) {
    const uint32_t price = isOne ? m_offer.OnePrice : m_offer.ManyPrice;
    if (ActorHelper::CheckCurrencyEnough(m_offer.Money, price, true)) OnSpin(tries);
    return;
  }
  // The number of tries is captured by value, so the callback doesn't depend on this call still
  // running.
  PayForDraw({m_offer.Item, tries, m_offer.DiamondsEach, m_offer.SkipTag, m_offer.Activity},
             Delegate<void()>::Fn(this, [this, tries] { OnSpin(tries); }));
}
