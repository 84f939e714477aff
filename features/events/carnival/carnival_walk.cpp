/*
 * Walks a player through the seven-day window: a goal, two gifts, a box of points and a locked
 * day, then a jump away from it. The steps build on each other, so the first that fails ends the
 * walk with false. After the goal and each gift the reward window is closed and the count of
 * points awaited, so that the next tap meets data that has caught up.
 */
#include "client/walk/walker.h"
#include "config/rows/function.h"
#include "game/jump/ui_jump_mgr.h"
#include "game/net/qex_util.h"
#include "game/text/text_config_mgr.h"
#include "game/welfare/seven_day_happy.h"

namespace {
constexpr int32_t kClaim = 20570008, kIsLocked = 20570005;
const std::string kWindow = "SevenDayHappyUI/Case/";
bool CloseRewards(Walker& player) { return player.TapBeside("GetRewardUI"); }
// At least, not exactly: points that come from elsewhere don't fail the walk. The three claims ask
// for 10, 15 and 20 in turn.
bool HasPoints(Walker& player, int32_t points) {
  return player.Until([=] { return SevenDayHappyData().TaskCompleteCnt >= points; });
}
}  // namespace

// Goals, gifts, a box, and a day that is still to come.
bool Walk_carnival(Walker& player) {
  QexUtil::ExcuteGM("addmoney 3 500");
  if (!player.TapMain(ResDef::FuncType::FUNC_TYPE_CUSTOM_SEVEN_DAY)) return false;
  if (!player.TapText("SevenDayHappyUI", G::R(kClaim)) || !CloseRewards(player) || !HasPoints(player, 10))
    return false;
  if (!player.TapText("SevenDayHappyUI", "特惠礼包")) return false;
  if (!player.TapText("SevenDayHappyUI", G::R(texts::kFree)) || !CloseRewards(player) || !HasPoints(player, 15))
    return false;
  if (!player.TapText("SevenDayHappyUI", "30") || !CloseRewards(player) || !HasPoints(player, 20)) return false;
  player.Say("A goal and two gifts are his.");

  if (!player.TapText(kWindow + "Points/m_itemBoxes", "20") || !CloseRewards(player)) return false;
  if (!player.TapText(kWindow + "m_tfDays", "4") || !player.Read(G::R(kIsLocked))) return false;
  player.Say("So is a box; the fourth day is still locked.");
  if (!player.TapText("SevenDayHappyUI", "每日目标") || !player.TapText("SevenDayHappyUI", "前往") ||
      !player.Until([] { return !Walker::IsOpen("SevenDayHappyUI"); }))
    return false;
  constexpr uint32_t kWayToBattles = 14;
  return UIJumpMgr::Instance().JumpUI(kWayToBattles);  // from the plants to the main screen's buttons
}
