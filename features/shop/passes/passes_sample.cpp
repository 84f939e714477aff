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
// Some levels are reached.
bool Raise(SamplePlayer& player, ActivityType activity) {
  QexUtil::ExcuteGM(Format("pass {0} 620", static_cast<int32_t>(activity)));
  return player.Until([=] {
    const auto pass = TiLiZhanLingDataMgr::Instance().GetZhanLingData(activity);
    return pass && pass->ReachLv() > 5;
  });
}
template <int32_t page, ActivityType activity>
bool OpenPass(SamplePlayer& player) {
  return Raise(player, activity) && OpenWindow("ZhanLingMainUI", {page});
}
// What is reached is claimed: the list begins where he is.
bool OpenClaimed(SamplePlayer& player) {
  constexpr auto kStamina = ActivityType::ACTIVITY_TYPE_TILI_ZHAN_LING;
  if (!Raise(player, kStamina)) return false;
  TiLiZhanLingNetMgr::Instance().ClaimAll(kStamina);
  return player.TapBeside("GetRewardUI") && player.Until([] { return !PassRed(kStamina); }) &&
         OpenWindow("ZhanLingMainUI", {1});
}
constexpr auto kTeam = ActivityType::ACTIVITY_TYPE_TEAM_WORK_ZHAN_LING_ACT;
bool OpenTeam(SamplePlayer& player) {
  if (!Raise(player, kTeam)) return false;
  GameEvent::Get<ITeamUI>().OpenTeamZhanLingMainUI(TeamElementZhanLingType::TeamPage);
  return true;
}

const WindowSample kSamples[] = {
    {"ZhanLingMainUI", &OpenPass<1, ActivityType::ACTIVITY_TYPE_TILI_ZHAN_LING>},
    {"ZhanLingMainUI/beasts", &OpenPass<2, ActivityType::ACTIVITY_TYPE_SHENGWU_ZHAN_LING_ACT>},
    {"ZhanLingMainUI/claimed", &OpenClaimed},
    {"TeamElementZhanLingMainUI", &OpenTeam},
    {"ZhanLingBuyUI",
     [](SamplePlayer& player) {
       return Raise(player, kTeam) && player.Show<ZhanLingBuyUI>([](ZhanLingBuyUI& window) {
         window.ShowPass(ActivityType::ACTIVITY_TYPE_TILI_ZHAN_LING);
       });
     }},
    {"TeamZhanLingBuyUI",
     [](SamplePlayer&) {
       OfferPass(kTeam);
       return true;
     }},
    {"TeamZhanLingBuyLevelUI",
     [](SamplePlayer& player) {
       return Raise(player, kTeam) &&
              player.Show<TeamZhanLingBuyLevelUI>([](TeamZhanLingBuyLevelUI& window) { window.ShowPass(kTeam); });
     }},
    {"TeamZhanLingTaskUI",
     [](SamplePlayer&) {
       QexUtil::ExcuteGM("finishstage 4");
       GameEvent::Get<ITeamUI>().OpenTeamZhanLingTaskUI();
       return true;
     }},
};
}  // namespace
