/*
 * Samples that open the windows of passes in a known state. Most first raise a pass with a GM
 * command and wait until the player's data shows it, then open the window by name, by event or
 * directly. Each tells by its result whether it got that far.
 */
#include "config/rows/activity.h"
#include "features/shop/passes/pass_page.h"
#include "features/shop/passes/pass_windows.h"
#include "game/event/ITeamUI.h"
#include "game/event/game_event.h"
#include "game/net/qex_util.h"
#include "game/passes/ti_li_zhan_ling_data_mgr.h"
#include "program/window_samples.h"
#include "ui/window/open_window.h"

using ResDef::ActivityType;

namespace {
// The player has reached some levels of the pass.
bool Raise(SamplePlayer& player, ActivityType activity) {
  // The command's effect comes later, so the wait polls the data, which may be missing at first.
  // Level 6 is the lowest that passes.
  QexUtil::ExcuteGM(Format("pass {0} 620", static_cast<int32_t>(activity)));
  return player.Until([=] {
    const auto pass = TiLiZhanLingDataMgr::Instance().GetZhanLingData(activity);
    return pass && pass->ReachLv() > 5;
  });
}
// Page and activity are template arguments, so that each pair gives a plain function whose address
// fits into kSamples. The page is a value of ZhanLingPageType: 1 or 2 here.
template <int32_t page, ActivityType activity>
bool OpenPass(SamplePlayer& player) {
  return Raise(player, activity) && OpenWindow("ZhanLingMainUI", {page});
}
// The player has claimed all that he has reached, so the list begins at his level.
bool OpenClaimed(SamplePlayer& player) {
  if (!Raise(player, kStaminaPass)) return false;
  TiLiZhanLingNetMgr::Instance().ClaimAll(kStaminaPass);
  // The order matters: the window with the rewards is closed, then the red dot must go, which
  // shows that the claims have arrived. Opened sooner, the list could still lead to a reward to
  // claim.
  return player.TapBeside("GetRewardUI") && player.Until([] { return !PassRed(kStaminaPass); }) &&
         OpenWindow("ZhanLingMainUI", {1});
}
bool OpenTeam(SamplePlayer& player) {
  if (!Raise(player, kTeamPass)) return false;
  GameEvent::Get<ITeamUI>().OpenTeamZhanLingMainUI(TeamElementZhanLingType::TeamPage);
  return true;
}

// What follows the slash in a name tells apart several states of one window.
const WindowSample kSamples[] = {
    {"ZhanLingMainUI", &OpenPass<1, ActivityType::ACTIVITY_TYPE_TILI_ZHAN_LING>},
    {"ZhanLingMainUI/beasts", &OpenPass<2, ActivityType::ACTIVITY_TYPE_SHENGWU_ZHAN_LING_ACT>},
    {"ZhanLingMainUI/claimed", &OpenClaimed},
    {"TeamElementZhanLingMainUI", &OpenTeam},
    {"ZhanLingBuyUI",
     [](SamplePlayer& player) {
       return Raise(player, kTeamPass) && player.Show<ZhanLingBuyUI>([](ZhanLingBuyUI& window) {
         window.ShowPass(ActivityType::ACTIVITY_TYPE_TILI_ZHAN_LING);
       });
     }},
    {"TeamZhanLingBuyUI",
     [](SamplePlayer&) {
       OfferPass(kTeamPass);
       return true;
     }},
    {"TeamZhanLingBuyLevelUI",
     [](SamplePlayer& player) {
       return Raise(player, kTeamPass) && player.Show<TeamZhanLingBuyLevelUI>(
                                              [](TeamZhanLingBuyLevelUI& window) { window.ShowPass(kTeamPass); });
     }},
    {"TeamZhanLingTaskUI",
     [](SamplePlayer&) {
       QexUtil::ExcuteGM("finishstage 4");
       GameEvent::Get<ITeamUI>().OpenTeamZhanLingTaskUI();
       return true;
     }},
};
}  // namespace
