/*
 * Plays through two passes as a player would, by taps, with GM commands for progress and money.
 * ClaimsAndBuys claims rewards of the stamina pass and buys its star column; RaisesTheTeamPass
 * buys levels and does a task. After a step that changes data, the walk polls until the data shows
 * it, and the first step that fails ends the walk with false.
 */
#include "client/walk/walker.h"
#include "config/rows/activity.h"
#include "engine/ui/text.h"
#include "features/shop/passes/pass_windows.h"
#include "game/net/qex_util.h"
#include "game/passes/ti_li_zhan_ling_data_mgr.h"
#include "game/text/text_config_mgr.h"
#include "game/up_pool/up_pool_data_mgr.h"
#include "proto/battle_pass.h"
#include "ui/window/ui_sys.h"

namespace {
using ResDef::ActivityType;
using enum ResDef::FuncType;
using enum ZhanLingType;
const std::string kPage = "ZhanLingMainUI/Panel/m_tfPages/TiLiZhanLingPage/";
const std::string kTeamPage = "TeamElementZhanLingMainUI/Panel/m_tfPages/TeamZhanLingMainUI/";

// The pass must exist already. Callers keep the reference and poll it, so they count on the
// manager changing this same object in place.
const ZhanlingData& Pass(ActivityType activity) {
  return *TiLiZhanLingDataMgr::Instance().GetZhanLingData(activity);
}

// The player claims all that can be claimed.
bool ClaimsAll(Walker& player) {
  return player.Tap(kPage + "m_tfFoot/m_btnOneKeyGet") && player.TapBeside("GetRewardUI") &&
         player.Until([] { return !PassRed(kStaminaPass); });
}
// The player claims one reward, then all others; the star pass opens a column, whose rewards he has reached
// already.
bool ClaimsAndBuys(Walker& player) {
  QexUtil::ExcuteGM("pass 63 420");
  const ZhanlingData& pass = Pass(kStaminaPass);
  if (!player.Until([&] { return pass.ReachLv() == 5; }) || !player.TapMain(FUNC_TYPE_PASS_PHYSICAL)) return false;
  // The first row is level 1, and the wait below looks at that level's free reward.
  if (!player.Tap(kPage + "m_scrollReward/Content/PassRow/m_itemFree/m_itemReward") ||
      !player.TapBeside("GetRewardUI") ||
      !player.Until([&] { return pass.CheckIsGetAward(1, ZHANLING_TYPE_NORMAL); }) || !ClaimsAll(player))
    return false;
  player.Say("Five levels of the pass are rewarded.");
  // No level is gained here: the column alone makes level 1 claimable. The wait for this matters,
  // since the red dot is already gone from the first ClaimsAll, and the second one could take that
  // old state for its own success.
  if (!player.Tap(kPage + "m_tfFoot/m_btnBuyStar") || !player.TapBeside("GetRewardUI") ||
      !player.Until([&] { return pass.CanClaim(1, ZHANLING_TYPE_STAR); }))
    return false;
  player.Say("The star pass is bought: its rewards of these levels wait.");
  return ClaimsAll(player) && player.Tap("ZhanLingMainUI/Panel/m_btnClose");
}

// The player buys three levels for diamonds, and does a task that gives six more.
bool RaisesTheTeamPass(Walker& player) {
  const ZhanlingData& pass = Pass(kTeamPass);
  QexUtil::ExcuteGM("addmoney 3 1000");
  if (!player.TapMain(FUNC_TYPE_TEAM_ZHANLING) || !player.Tap(kTeamPage + "m_tfButtons/m_btnBuyLevel"))
    return false;
  const std::string buy = "TeamZhanLingBuyLevelUI/Panel/";
  // The window starts with a count of 1, so two taps on More make 3. From level 1 that leads to 4,
  // which the next wait expects exactly.
  if (!player.Tap(buy + "m_goCount/More") || !player.Tap(buy + "m_goCount/More") || !player.Tap(buy + "m_btnOk"))
    return false;
  if (!player.Until([&] { return pass.ReachLv() == 4; })) return false;
  player.Say("The team pass has three levels more.");

  QexUtil::ExcuteGM("finishstage");
  const auto& tasks = UpPoolData();
  // From 4 to 10 are the six levels of the task. The reward of the task itself is claimed only
  // after that.
  if (!player.Until([&] { return pass.ReachLv() == 10; })) return false;
  if (!player.Tap(kTeamPage + "m_tfButtons/m_btnWeekTask") || !player.TapText("TeamZhanLingTaskUI", "领取") ||
      !player.TapBeside("GetRewardUI") || !player.Until([&] {
        return !tasks.CheckIsHaveTaskStandardCanGet(ActivityType::ACTIVITY_TYPE_TEAM_WORK_TASK_ACT);
      }))
    return false;
  const Node& page = *UISys::Mgr().GetUIWindowByType("TeamElementZhanLingMainUI")->m_go;
  // The whole text must match, built from the same id with 600 and 1800, so a change of either
  // number fails the walk.
  if (page.FindBelow("m_textWeeklyExpLimit")->Get<Text>()->GetText() != G::R(21001355, 600, 1800)) return false;
  player.Say("A task has raised it by six more, and the page tells how much that was this week.");
  // The next task leads the player to where it is done.
  return player.TapText("TeamZhanLingTaskUI", "前往") && player.Until([] {
    return !Walker::IsOpen("TeamZhanLingTaskUI") && !Walker::IsOpen("TeamElementZhanLingMainUI");
  }) && player.Tap("TeamworkUI/m_rectContainer/m_btnClose");
}
}  // namespace

bool Walk_passes(Walker& player) {
  // Comes before both parts, as each enters its window from the main screen with TapMain. The
  // first part closes its window at the end, which leaves that screen to the second.
  QexUtil::ExcuteGM("openfunc 110 707 708");
  return ClaimsAndBuys(player) && RaisesTheTeamPass(player);
}
