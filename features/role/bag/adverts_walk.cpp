/*
 * Checks the rewards outside of battle against the player's data: gold for an advert, a ticket
 * used in place of one, a card that skips them, and a month card. Each part triggers a reward,
 * reads the notice where there is one, dismisses the reward window and looks at what changed. The
 * first part to fail ends the walk. The plain advert comes before the card, because it has to be
 * really watched and counted.
 */
#include "client/walk/walker.h"
#include "config/rows/activity.h"
#include "game/advert/ad_data_mgr.h"
#include "game/benefit/benefits.h"
#include "game/net/qex_util.h"
#include "game/player/current_player.h"
#include "game/text/text_config_mgr.h"

namespace {
using ResDef::AdType;
constexpr AdType kDiamonds = AdType::AD_TYPE_DIAMOND, kGold = AdType::AD_TYPE_GOLD,
                 kStamina = AdType::AD_TYPE_STMA;
constexpr uint32_t kTicket = 3005, kLuxury = 2;
// Text ids of the notices; by them the walk tells which way ShowAd has taken.
constexpr int32_t kTooSoon = 20360011, kThanks = 20360013, kSkipped = 20360014, kTicketUsed = 20360015;

AdDataMgr& Adverts() { return AdData(); }
uint32_t Gold() { return CurPlayer()->GetMoney(ResDef::CurrencyType::CURRENCY_GOLD); }
int32_t Tickets() { return CurPlayer()->GetItemCountByItemId(kTicket); }
// Has to follow each reward, so that the window doesn't cover the next step.
bool TakesReward(Walker& player) { return player.TapBeside("GetRewardUI"); }

// One advert gives gold; the next one comes too soon.
bool WatchesAdverts(Walker& player) {
  constexpr uint32_t kOffered = 310;
  const uint32_t before = Gold();
  const int32_t left = Adverts().GetADRemainCnt(kGold);
  Adverts().ShowAd(kGold);
  if (!player.Read(G::R(kThanks)) || !TakesReward(player)) return false;
  // Checked without a wait, so the gold and the count must have arrived by the time the reward
  // window is dismissed.
  if (Gold() != before + kOffered || Adverts().GetADRemainCnt(kGold) != left - 1) return false;
  Adverts().ShowAd(kGold);
  // The second advert is refused and the gold must not move: from 1000 it is 1310 after the first
  // and still 1310 here.
  return player.Read(G::R(kTooSoon)) && Gold() == before + kOffered;
}

bool UsesATicket(Walker& player) {
  const int32_t before = Tickets();
  Adverts().ShowAd(kStamina);
  // ShowAd asks first when a ticket can be used; the confirmation spends exactly one, so 5 tickets
  // become 4.
  return player.Tap("ButtonTipTitleConfirmUI/m_rectBkg/m_hlayBtn/Confirm") && player.Read(G::R(kTicketUsed)) &&
         TakesReward(player) && Tickets() == before - 1;
}

bool SkipsWithACard(Walker& player) {
  QexUtil::ExcuteGM("adcard");
  // The card brings a reward of its own, which is dismissed first. CanPassAd must then be true
  // before the advert is asked for, or it would not be skipped.
  if (!TakesReward(player) || !player.Until([] { return Adverts().CanPassAd(kDiamonds); })) return false;
  Adverts().ShowAd(kDiamonds);
  return player.Read(G::R(kSkipped)) && TakesReward(player);
}

bool HoldsAMonthCard(Walker& player) {
  MonthlyCardDataMgr& cards = MonthlyCards();
  QexUtil::ExcuteGM("monthcard 2");
  if (!TakesReward(player)) return false;
  // Both must hold: the card is owned and its red mark shows that something can be taken.
  if (!player.Until([&] { return cards.HaveBuyYueKa(kLuxury) && cards.CheckHaveRed(); })) return false;
  // Sent for a card that is already owned; the wait below expects the day's reward to be marked as
  // taken.
  MonthlyCardNetMgr::Instance().MonthlyCardBuyReq(kLuxury);
  if (!TakesReward(player) || !player.Until([&] { return cards.IsGetDailyReward(kLuxury); })) return false;
  // The mark is still expected after the daily reward; only when this second one is taken must it
  // go out.
  MonthlyCardNetMgr::Instance().MonthlyCardScoreReq();
  return TakesReward(player) && player.Until([&] { return !cards.CheckHaveRed(); });
}
}  // namespace

// What a player gets beside his battles: for watching adverts, with tickets and with cards that he has bought.
bool Walk_adverts(Walker& player) {
  // Waits until a gold advert may be watched, since one asked for too soon would bring the other
  // notice.
  if (!player.Until([] { return Adverts().IsCanWatchAD(kGold); }) || !WatchesAdverts(player)) return false;
  player.Say("An advert gives gold, and the next one has to wait.");
  if (!UsesATicket(player)) return false;
  player.Say("A ticket takes the place of another one.");
  if (!SkipsWithACard(player)) return false;
  player.Say("With the card there is nothing to watch.");
  if (!HoldsAMonthCard(player)) return false;
  player.Say("The month card gives its rewards, once a day.");
  return true;
}
