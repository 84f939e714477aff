#include "client/walk/walker.h"
#include "config/rows/function.h"
#include "config/rows/player_level.h"
#include "features/battle/after/look_at_news.h"
#include "game/benefit/benefits.h"
#include "game/net/qex_util.h"
#include "game/player/current_player.h"
#include "game/red_point/red_points.h"
#include "game/text/text_config_mgr.h"
#include "game/tour/tour_data_mgr.h"

namespace {
constexpr auto kTour = ResDef::FuncType::FUNC_TYPE_TOUR;
constexpr auto kUnlimited = static_cast<int32_t>(PrivilegeType::PRIVILEGE_TYPE_QUIK_TOUR);
const std::string kWindow = "MainTourUI/Case/";

uint32_t Gold() { return CurPlayer()->GetMoney(ResDef::CurrencyType::CURRENCY_GOLD); }
// Waits before it taps, as the button takes no second tap at once.
bool TapsQuickTour(Walker& player) {
  player.Wait(0.7f);
  return player.Tap(kWindow + "Quick/m_btnTour");
}
bool SendsQuickTour(Walker& player, uint32_t count) {
  return TapsQuickTour(player) && player.TapBeside("GetRewardUI") &&
         player.Until([=] { return TourData().QuiTourCnt() == count; });
}
}  // namespace

// The tour has run too long, and its window greets the player. He takes what it has found, then sends three quick
// tours and is refused a fourth; with a month card he sends three at once.
bool Walk_tour(Walker& player) {
  QexUtil::ExcuteGM("chapter 3 3");
  QexUtil::ExcuteGM("level 12");  // what the tour finds doesn't bring him a new level then
  if (!player.Until([] { return CurPlayer()->Level() == 12; }) || !SeeWhatBattleBrought(player)) return false;
  QexUtil::ExcuteGM("addmoney 1 200");
  QexUtil::ExcuteGM("tour 9");
  const uint32_t gold = Gold();
  if (!player.Until([] { return Walker::IsOpen("MainTourUI"); }) || !IsRed(kTour)) return false;
  if (!player.Tap(kWindow + "m_btnReceive") || !player.TapBeside("GetRewardUI") || Gold() <= gold) return false;
  player.Say("The tour has found {0} gold in eight hours.", Gold() - gold);
  if (!player.Tap(kWindow + "m_btnReceive") || !player.Read(G::R(20240002)) || IsRed(kTour)) return false;

  for (uint32_t count = 1; count <= 3; ++count)
    if (!SendsQuickTour(player, count)) return false;
  if (TourData().IsShowFastTourRedDot()) return false;
  if (!TapsQuickTour(player) || !player.Read(G::R(21001200))) return false;
  QexUtil::ExcuteGM("monthcard 2");
  if (!player.TapBeside("GetRewardUI")) return false;
  if (!player.Until([] { return PrivilegeDataMgr::Instance().GetPrivilegeData(kUnlimited) != nullptr; }))
    return false;
  const std::string more = kWindow + "Quick/m_goMultiple/m_btnPlus";
  if (!player.Tap(kWindow + "m_btnClose") || !player.TapMain(kTour)) return false;
  if (!player.Tap(more) || !player.Tap(more) || !SendsQuickTour(player, 6)) return false;
  return player.Tap(kWindow + "Quick/m_btnADBuy") && player.TapBeside("GetRewardUI") &&
         player.Tap(kWindow + "m_btnClose");
}
