#include "client/walk/walker.h"
#include "config/rows/function.h"
#include "config/rows/player_level.h"
#include "game/net/qex_util.h"
#include "game/player/current_player.h"
#include "game/text/text_config_mgr.h"
#include "game/welfare/welfare_data_mgr.h"

using ResDef::FuncType;

namespace {
uint32_t Diamonds() { return CurPlayer()->GetMoney(ResDef::CurrencyType::CURRENCY_DIAMOND); }
const std::string kWindow = "WelfareMainUI/Case/";
const std::string kEveryDay = kWindow + "m_tfPageNode/EveryDayLoginPage/";
const std::string kCycle = kWindow + "m_tfPageNode/SevenDayLoginPage/";

bool ClaimsTheFirstDay(Walker& player) {
  constexpr int32_t kClaim = 21001149;
  return player.TapMain(FuncType::FUNC_TYPE_SEVENDAY_LOGIN_ACT) &&
         player.TapText("NewPlayerLoginUI", G::R(kClaim)) && player.TapBeside("GetRewardUI") &&
         player.Until([] { return !WelfareData().CheckSevenDayLoginRedPoint(); }) &&
         player.Tap("NewPlayerLoginUI/m_rectContainer/m_btnClose");
}

// The player signs the day and one that he has missed, and buys the privilege with its rewards.
bool SignsInTheCycle(Walker& player) {
  QexUtil::ExcuteGM("addmoney 3 500");
  if (!player.TapMain(FuncType::FUNC_TYPE_HERO_WELFARE) || !player.TapText("WelfareMainUI", "补签")) return false;
  const uint32_t before = Diamonds();
  if (!player.TapBeside("GetRewardUI") || !player.Until([] { return WelfareData().SignCnt == 1; })) return false;
  return player.Tap(kCycle + "Head/m_btnBuy") && player.TapBeside("GetRewardUI") &&
         player.Until([] { return WelfareData().CycleLoginIsPay; }) &&
         player.Until([=] { return Diamonds() > before; });
}

bool SignsEveryDay(Walker& player) {
  if (!player.TapText("WelfareMainUI", "每日签到") || !player.Tap(kEveryDay + "m_btnSignIn")) return false;
  if (!player.TapBeside("GetRewardUI") || !player.Until([] { return WelfareData().GetTotalCanSign(); }))
    return false;
  if (!player.Tap(kEveryDay + "m_btnAgain") || !player.TapBeside("GetRewardUI")) return false;
  return player.TapText(kEveryDay + "Head", "3") && player.TapBeside("GetRewardUI") &&
         player.Until([] { return !WelfareData().NeedDailyLoginRed(); });
}

// The next day begins while the player looks on, and stamina has come back. His tour has found all it can by then;
// that waits until he has closed the window.
bool SeesTheNextDay(Walker& player) {
  constexpr auto kStamina = ResDef::CurrencyType::CURRENCY_STMA;
  const uint32_t before = CurPlayer()->GetMoney(kStamina);
  QexUtil::ExcuteGM("nextday");
  return player.Until([=] { return CurPlayer()->GetMoney(kStamina) > before; }) &&
         player.Until([] { return WelfareData().NeedDailyLoginRed(); }) && player.Tap(kEveryDay + "m_btnSignIn") &&
         player.TapBeside("GetRewardUI") && !Walker::IsOpen("MainTourUI") && player.Tap(kWindow + "m_btnClose") &&
         player.Tap("MainTourUI/Case/m_btnClose");
}
}  // namespace

bool Walk_sign_in(Walker& player) {
  QexUtil::ExcuteGM("openfunc 620");
  if (!ClaimsTheFirstDay(player)) return false;
  player.Say("A new player's first day is claimed.");
  if (!SignsInTheCycle(player)) return false;
  player.Say("A day that was missed is signed for diamonds; the privilege brings more.");
  if (!SignsEveryDay(player) || !SeesTheNextDay(player)) return false;
  player.Say("So is today, twice, and the day that begins.");
  return true;
}
