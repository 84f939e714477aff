/*
 * Walks a player through a new year's celebration, its change to Christmas and its end, and then
 * through a co-branded event. GM lines make the server begin and end the events; the player only
 * taps what the windows show. Signs and ClaimsCharge serve both events, given the window and the
 * activity. Each claim is checked in the data and not just by its taps, and a step that fails
 * skips the rest of its event but not the lines that end it.
 */
#include "client/audio/audio_sys.h"
#include "client/walk/walker.h"
#include "config/rows/activity.h"
#include "game/charge_ladder/lucky_lei_chong_data_mgr.h"
#include "game/festival/holiday_act_data_mgr.h"
#include "game/net/qex_util.h"
#include "game/up_pool/up_pool_data_mgr.h"
#include "game/welfare/welfare_data_mgr.h"

namespace {
using ResDef::ActivityType;
using ResDef::FuncType;
const std::string kScene = "CelebrationMainUI/m_rectContainer/", kPages = "CelebrationSubMainUI/m_rectContent/";
const std::string kCobrandScene = "CobrandMainUI/m_rectContainer/",
                  kCobrandPages = "CobrandSubMainUI/m_rectContent/";

bool CloseRewards(Walker& player) { return player.TapBeside("GetRewardUI"); }
bool IsMusic(int32_t sound) { return AudioSys::GameMgr().CurBgmIsPlaying(sound); }

// The player claims the day's reward from a page, then what the buttons of a list bring.
bool Signs(Walker& player, const char* window, ActivityType activity) {
  // Waiting for the reward first keeps the tap from coming before the server's data. Waiting until
  // it is gone shows that the claim was accepted, not merely that a reward window was closed.
  const auto hasDay = [=] { return UpPoolData().HaveLoginWelfareRewardToGet(activity); };
  return player.Until(hasDay) && player.TapText(window, "签到") && CloseRewards(player) &&
         player.Until([&] { return !hasDay(); });
}
// The same course as in Signs, with the data that is kept of days with a charge.
bool ClaimsCharge(Walker& player, const char* window, ActivityType activity) {
  const auto isDue = [=] { return WelfareData().IsCurBuQiLianChongHaveCanGet(activity); };
  return player.Until(isDue) && player.TapText(window, "领取") && CloseRewards(player) &&
         player.Until([&] { return !isDue(); });
}

// The page of charges leads to the money tree, whose window takes the place of the celebration.
bool GoesToTheTree(Walker& player) {
  // The music belongs to the check: it has to play once the scene is open and to have stopped when
  // the tree is closed, as by then no window of the celebration is left.
  return player.TapMain(FuncType::FUNC_TYPE_CELE_MAIN) && player.Until([] { return IsMusic(8); }) &&
         player.TapText("CelebrationMainUI", "每日充值") && player.TapText("CelebrationSubMainUI", "去充值") &&
         player.Until([] { return !Walker::IsOpen("CelebrationMainUI") && Walker::IsOpen("GetMoneyTreeUI"); }) &&
         player.TapBeside("GetMoneyTreeUI") && player.Until([] { return !IsMusic(8); });
}
bool Celebrates(Walker& player) {
  // A reference, so each wait below reads the data as it is by then.
  const auto& festival = HolidayActData();
  if (!GoesToTheTree(player)) return false;
  QexUtil::ExcuteGM("charge 40");
  // The money tree has closed the celebration's windows, so the player comes in again from the
  // main screen.
  if (!player.TapMain(FuncType::FUNC_TYPE_CELE_MAIN) || !player.TapText("CelebrationMainUI", "庆典签到") ||
      !Signs(player, "CelebrationSubMainUI", ActivityType::ACTIVITY_TYPE_FESTIVAL_LOGIN))
    return false;
  if (!player.TapText("CelebrationSubMainUI", "每日充值") ||
      !ClaimsCharge(player, "CelebrationSubMainUI", ActivityType::ACTIVITY_TYPE_SPRING_BUQI_LIANXU_KJ_ACT))
    return false;
  player.Say("The days of the celebration have brought something.");
  if (!player.TapText("CelebrationSubMainUI", "庆典累充") ||
      !player.Until([&] { return festival.CheckIsCanGetRmbChargeEntry(); }) ||
      !player.TapText("CelebrationSubMainUI", "领取") || !CloseRewards(player))
    return false;
  // The red point of the pass must appear before the claim and vanish after it. Then the page is
  // closed before the scene that lies beneath it.
  return player.TapText("CelebrationSubMainUI", "庆典战令") &&
         player.Until([&] { return festival.IsShowFestivalZlRed(); }) &&
         player.TapText("CelebrationSubMainUI", "全部领取") && CloseRewards(player) &&
         player.Until([&] { return !festival.IsShowFestivalZlRed(); }) && player.Tap(kPages + "m_btnClose") &&
         player.Tap(kScene + "m_btnClose");
}

// The next celebration begins while the player looks, and then it is over.
bool SeesItEnd(Walker& player) {
  // The scene stays open while the server changes the event. It has to show the Christmas entry
  // without being opened anew, and its music must still play once the page is closed.
  if (!player.TapMain(FuncType::FUNC_TYPE_CELE_MAIN)) return false;
  QexUtil::ExcuteGM("celebrate 5");
  if (!player.TapText("CelebrationMainUI", "圣诞签到") || !player.Tap(kPages + "m_btnClose") || !IsMusic(8))
    return false;
  QexUtil::ExcuteGM("celebrate 0");
  // Nobody taps a button here: the window has to close by itself when nothing is on.
  return player.Until([] { return !Walker::IsOpen("CelebrationMainUI"); });
}

bool MeetsTheOtherBrand(Walker& player) {
  constexpr auto kCharges = ActivityType::ACTIVITY_TYPE_CO_BRAND_CUMU_KJ;
  const auto& ladder = LuckyLeiChongData();
  // One chain, in which the order matters: each page is reached from the one before, and the
  // windows are closed at the end, the pages first.
  return player.TapMain(FuncType::FUNC_TYPE_CO_BRAND_SYS) && player.TapText("CobrandMainUI", "联动签到") &&
         Signs(player, "CobrandSubMainUI", ActivityType::ACTIVITY_TYPE_CO_BRAND_LOGIN) &&
         player.TapText("CobrandSubMainUI", "联动累充") && player.TapText("CobrandSubMainUI", "领取") &&
         CloseRewards(player) && player.Until([&] { return ladder.GetGiftIsRwardByDangwei(kCharges, 6); }) &&
         player.TapText("CobrandSubMainUI", "联动日充") &&
         ClaimsCharge(player, "CobrandSubMainUI", ActivityType::ACTIVITY_TYPE_CO_BRAND_BUQI_LIANXU_KJ_ACT) &&
         player.TapText("CobrandSubMainUI", "联动商店") && player.TapText("CobrandSubMainUI", "免费") &&
         CloseRewards(player) && player.Tap(kCobrandPages + "m_btnClose") &&
         player.Tap(kCobrandScene + "m_btnClose");
}
}  // namespace

// Other activities make way: the server can't tell the game of all at once.
bool Walk_celebrations(Walker& player) {
  QexUtil::ExcuteGM("celebrate 1");
  player.Wait(0.5f);
  // SeesItEnd needs the state that Celebrates leaves, a player on the main screen, so it is
  // skipped after a failure.
  const bool hasCelebrated = Celebrates(player) && SeesItEnd(player);
  // This is sent again even after SeesItEnd, since a walk that failed earlier would leave the
  // celebration running into the next event.
  QexUtil::ExcuteGM("celebrate 0");
  QexUtil::ExcuteGM("cobrand 1");
  QexUtil::ExcuteGM("charge 40");
  player.Wait(0.5f);
  // The result is kept rather than returned at once, so that the co-branded event ends whether or
  // not the player got through it.
  const bool hasMet = hasCelebrated && MeetsTheOtherBrand(player);
  QexUtil::ExcuteGM("cobrand 0");
  player.Wait(0.5f);
  return hasMet;
}
