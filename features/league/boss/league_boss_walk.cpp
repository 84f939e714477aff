// A member brings a plant and a pet against the league's boss, and opens what the score of all has earned.
#include "battle/actor/plant_entity.h"
#include "battle/player/battle_pet_entity_mgr.h"
#include "battle/player/battle_plant_mgr.h"
#include "battle/player/battle_player.h"
#include "client/battle/control/battle_sys.h"
#include "client/battle/core/battle_core_sys.h"
#include "client/walk/walker.h"
#include "features/battle/after/look_at_news.h"
#include "features/battle/main/battle_walk.h"
#include "game/grid_plans/battle_fight_plan_data.h"
#include "game/league/league_data_mgr.h"
#include "game/league/league_systems.h"
#include "game/net/qex_util.h"
#include "game/player/current_player.h"
#include "proto/league.h"

namespace {
constexpr int32_t kPlant = 201, kCell = 17;
constexpr uint32_t kPet = 1;
const std::string kBoss = "LeagueBossUI/m_rectContainer/";

// Needs the boss window open and comes back to it. The line-up is set, the battle fought, and the
// league's total compared before and after; the first step that fails returns false.
bool Fights(Walker& player) {
  if (!player.Tap(kBoss + "m_btnChallenge") ||
      !player.Until([] { return Walker::IsOpen("LeagueBossEmbattleUI"); }))
    return false;
  // The plant and the pet go directly into the plan's data, without any dragging. This must happen
  // before the tap below, which starts the battle with the plan.
  LeagueData().FightPlanData->AddNewPlantIdInPvpPlan(kPlant, kCell);
  LeagueData().FightPlanData->InPvpPlanPetId[1] = kPet;
  if (!player.Tap("LeagueBossEmbattleUI/Top/m_btnChallenge") ||
      !player.Until([] { return Walker::IsOpen("BattleMainUI"); }))
    return false;
  const BattleCore::BattlePlayer& fighter = *ShownBattle().GetCurBattlePlayer();
  const BattleCore::PlantEntity* plant = fighter.m_plantMgr->GetPlantEntityByGridIdx(kCell);
  // Both must have reached the battle: the plant with its id on its very cell, and the pet.
  if (!plant || plant->PlantID() != kPlant || !fighter.m_petEntityMgr->GetPetBaseData(kPet)) return false;
  player.Say("Whom he has lined up stands against the boss.");
  constexpr float kPatience = 180;
  constexpr uint64_t kOfFirstStage = 112;  // all hit points of the boss's first stage
  // The total belongs to the whole league and needn't begin at 0, so only the difference shows
  // what this fight brought.
  const uint64_t before = LeagueData().LeagueGlobalBossData()->TotalScore;
  Fight(player, kPatience);
  BattleSys::Instance().BackToHome();
  // The boss window can be open while the loading window still shows, so the walk waits until that
  // is gone too.
  if (!player.Until([] { return Walker::IsOpen("LeagueBossUI") && !Walker::IsOpen("LoadingUI"); })) return false;
  const uint64_t scored = LeagueData().LeagueGlobalBossData()->TotalScore - before;
  player.Say("He has scored {0} for the league.", scored);
  // Exactly 112 isn't enough: he must have scored beyond the first stage.
  return scored > kOfFirstStage;
}
}  // namespace

bool Walk_league_boss(Walker& player) {
  for (const char* line : {"level 20", "league 4 4"}) QexUtil::ExcuteGM(line);
  // The commands take effect later, so both the league and the level are awaited before going on.
  const auto isReady = [] { return LeagueData().HaveOwnLeagueData() && CurPlayer()->Level() == 20; };
  if (!player.Until(isReady) || !SeeWhatBattleBrought(player)) return false;
  // The new plant brings up a window of its own, which must be closed before the walk goes on to
  // the boss.
  QexUtil::ExcuteGM("addplant 201 1");
  if (!player.Until([] { return Walker::IsOpen("HybridPlantUnlockUI"); }) ||
      !player.Tap("HybridPlantUnlockUI/m_btnClose"))
    return false;
  OpenLeagueSystem(LeagueTitleType::Boss);
  if (!Fights(player)) return false;
  // The fight alone may not earn a box, so score is added by command. The tap on the first box
  // waits for the red mark, which shows that the new score has arrived.
  QexUtil::ExcuteGM("bossscore 1200");
  if (!player.Until([] { return LeagueData().CheckBossBoxRed(); }) ||
      !player.Tap(kBoss + "Sheet/m_itemBoxes/m_tfBoxes/m_itemBox[0]") || !player.TapBeside("GetRewardUI"))
    return false;
  player.Say("The league's boss was fought, and a box opened.");
  return player.Tap(kBoss + "m_btnClose");
}
