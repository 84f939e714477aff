// A member brings a plant against the league's boss, gives up, and opens what the score of all has earned.
#include "client/battle/control/battle_sys.h"
#include "client/walk/walker.h"
#include "features/after_battle/look_at_news.h"
#include "game/grid_plans/battle_fight_plan_data.h"
#include "game/league/league_data_mgr.h"
#include "game/league/league_systems.h"
#include "game/net/qex_util.h"
#include "game/player/current_player.h"

namespace {
constexpr int32_t kPlant = 201;
const std::string kBoss = "LeagueBossUI/m_rectContainer/";
LeagueDataMgr& Mine() { return LeagueDataMgr::Instance(); }

bool Fights(Walker& player) {
  if (!player.Tap(kBoss + "m_btnChallenge") ||
      !player.Until([] { return Walker::IsOpen("LeagueBossEmbattleUI"); }))
    return false;
  Mine().FightPlanData->AddNewPlantIdInPvpPlan(kPlant, 0);
  if (!player.Tap("LeagueBossEmbattleUI/Top/m_btnChallenge") ||
      !player.Until([] { return Walker::IsOpen("BattleMainUI"); }))
    return false;
  BattleSys::Instance().BackToHome();
  return player.Until([] { return Walker::IsOpen("LeagueBossUI") && !Walker::IsOpen("LoadingUI"); });
}
}  // namespace

bool Walk_league_boss(Walker& player) {
  for (const char* line : {"level 20", "league 4 4"}) QexUtil::ExcuteGM(line);
  const auto isReady = [] { return Mine().HaveOwnLeagueData() && CurPlayer()->Level() == 20; };
  if (!player.Until(isReady) || !SeeWhatBattleBrought(player)) return false;
  QexUtil::ExcuteGM("addplant 201 1");
  if (!player.Until([] { return Walker::IsOpen("HybridPlantUnlockUI"); }) ||
      !player.Tap("HybridPlantUnlockUI/m_btnClose"))
    return false;
  OpenLeagueSystem(LeagueTitleType::Boss);
  if (!Fights(player)) return false;
  QexUtil::ExcuteGM("bossscore 1200");
  if (!player.Until([] { return Mine().CheckBossBoxRed(); }) ||
      !player.Tap(kBoss + "Sheet/m_itemBoxes/m_tfBoxes/m_itemBox[0]") || !player.TapBeside("GetRewardUI"))
    return false;
  player.Say("The league's boss was fought, and a box opened.");
  return player.Tap(kBoss + "m_btnClose");
}
