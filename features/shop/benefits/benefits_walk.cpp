/*
 * Plays the benefits through: buys and claims a month card, buys the growth fund and takes its
 * rewards, then buys the card against adverts. The steps share one open window, and each expects
 * that the one before has closed its rewards.
 */
#include "client/walk/walker.h"
#include "config/rows/activity.h"
#include "config/rows/function.h"
#include "core/time/game_time.h"
#include "game/advert/ad_data_mgr.h"
#include "game/benefit/benefits.h"
#include "game/net/qex_util.h"
#include "game/passes/ti_li_zhan_ling_data_mgr.h"
#include "game/passes/zhan_ling_data.h"

namespace {
constexpr uint32_t kNormal = 1;
const MonthlyCardDataMgr& Cards() { return MonthlyCards(); }
const std::string kWindow = "SuperWelfareMainUI/m_rectContent/";
const std::string kPages = kWindow + "m_tfPageRoot/";
bool CloseRewards(Walker& player) { return player.TapBeside("GetRewardUI"); }

// Waits before it taps, as the shop takes one order in two seconds.
bool Buys(Walker& player, const std::string& button) {
  constexpr double kPause = 2.1;
  // Unscaled time, so that the game's time scale does not change the pause, which is counted from
  // each call.
  const double now = GameTime::unscaledTime;
  return player.Until([=] { return GameTime::unscaledTime > now + kPause; }) && player.Tap(button) &&
         CloseRewards(player);
}

// The main button opens the window on this page, so no tab is tapped first.
bool BuysACard(Walker& player) {
  const std::string card = kPages + "MonthlyCardPage/m_itemNormal/";
  if (!player.Tap(card + "m_btnBuy") || !CloseRewards(player)) return false;
  // OnClickClaimBtn sends nothing for a card that is not yet bought, so the walk waits for the
  // data.
  if (!player.Until([] { return Cards().HaveBuyYueKa(kNormal); })) return false;
  if (!player.Tap(card + "m_btnClaim") || !CloseRewards(player)) return false;
  if (!player.Until([] { return Cards().IsGetDailyReward(kNormal) && Cards().CheckHaveScoreAward(); }))
    return false;
  // Taking the score award should leave nothing to claim, hence the last wait for no red point.
  return player.TapText(kPages + "MonthlyCardPage/Score", "50") && CloseRewards(player) &&
         player.Until([] { return !Cards().CheckHaveRed(); });
}
bool GrowsWithTheFund(Walker& player) {
  constexpr auto kFund = ResDef::ActivityType::ACTIVITY_TYPE_GROWTH_FUND;
  QexUtil::ExcuteGM("pass 125 300");
  const std::string foot = kPages + "GrowFundPage/m_tfFoot/";
  if (!player.TapText("SuperWelfareMainUI", "成长基金") || !Buys(player, foot + "m_btnBuyStar")) return false;
  const auto fund = TiLiZhanLingDataMgr::Instance().GetZhanLingData(kFund);
  // The STAR pass must have arrived before the button takes its rewards.
  if (!player.Until([&] { return fund->Owns(ZhanLingType::ZHANLING_TYPE_STAR); })) return false;
  return player.Tap(foot + "m_btnOneKeyGet") && CloseRewards(player) &&
         player.Until([] { return !PassRed(kFund); });
}
bool SparesHimAdverts(Walker& player) {
  return player.TapText("SuperWelfareMainUI", "免广告") && Buys(player, kPages + "AdCardPage/m_btnBuy") &&
         player.Until([] { return AdFreeCardDataMgr::Instance().HasBuy(); });
}
}  // namespace

bool Walk_benefits(Walker& player) {
  QexUtil::ExcuteGM("openfunc 611 623 634 633");
  if (!player.TapMain(ResDef::FuncType::FUNC_TYPE_SUPER_WELFARE) || !BuysACard(player)) return false;
  player.Say("The month card gives something each day, and its score a box.");
  if (!GrowsWithTheFund(player) || !SparesHimAdverts(player)) return false;
  player.Say("The growth fund and the card against adverts are his, too.");
  return player.Tap(kWindow + "m_btnClose");
}
