/*
 * Runs star missions against one chapter row with three entries and compares them as a short text
 * of progress and stars. Hit points, merges and a record saved in an earlier stage are the inputs;
 * the record has to be filled before the missions are built from it.
 */
#include "battle/player/battle_star_mission_mgr.h"

#include <gtest/gtest.h>

#include "battle/actor/actor_data.h"
#include "battle/level/level_logic_type.h"
#include "battle/player/battle_player.h"
#include "battle/testing/test_world.h"

namespace BattleCore {
namespace {

struct StarWorld : TestWorld {
  explicit StarWorld(LevelLogicType mode = LevelLogicType::ThreeStar) {
    startParam.m_levelLogicType = static_cast<int32_t>(mode);
    Row<EliteChallengeConfig>([](auto& row) {
      // Asks for 80 percent of the hit points, two merges to level 4 or higher, and no plant of
      // magic type 3.
      const struct {
        StarMissionType type;
        int32_t first, second;
      } kEntries[] = {{StarMissionType::FullHp, 80, 0},
                      {StarMissionType::MergePlant, 2, 4},
                      {StarMissionType::LimitPlant, 3, 0}};
      row.ChapterID = 1;
      for (int32_t i = 0; i < 3; ++i) {
        row.StarEntryList[i].Type = kEntries[i].type;
        row.StarEntryList[i].Param[0] = kEntries[i].first;
        row.StarEntryList[i].Param[1] = kEntries[i].second;
      }
    });
  }
  // A digit for each mission: what was reached, with a star behind those that are fulfilled.
  std::string Missions() {
    std::string text;
    for (const StarMissionData& each : Player().m_starMissionDataMgr->StarMissionList()) {
      text += std::to_string(each.starParam3) + (each.isFin ? "* " : " ");
    }
    return text;
  }
};

TEST(StarMissions, CountWhatPlayersDo) {
  StarWorld world;
  ActorEntity& hero = world.Hero({.Hp = 1234});
  BattleStarMissionMgr& missions = *world.Player().m_starMissionDataMgr;
  const auto merge = [&](int32_t level) { missions.UpdateMission(StarMissionType::MergePlant, level); };
  merge(3);
  EXPECT_EQ(world.Missions(), "0* 0 0* ");
  merge(4);
  merge(5);
  // One merge more than the goal of 2; progress must stay at 2.
  merge(5);
  EXPECT_EQ(world.Missions(), "0* 2* 0* ");
  // 80 percent of 1234 is cut to 987, so 986 just misses and 987 just passes. The change of hit
  // points alone has to bring the missions up to date.
  hero.Data->SetHP(986, false);
  EXPECT_EQ(world.Missions(), "0 2* 0* ");
  hero.Data->SetHP(987, false);
  EXPECT_EQ(world.Missions(), "0* 2* 0* ");
}

TEST(StarMissions, GoOnFromStageToStageAndOnlyInTheirMode) {
  StarWorld world;
  List<StarMissionData>& saved = world.PlayerRecord().StarMissionList;
  saved.resize(2);
  // Overrides the configured goal of 2, with which the saved progress of 2 would already earn the
  // star.
  saved[1].starParam1 = 3;
  saved[1].starParam3 = 2;
  world.Hero();
  EXPECT_EQ(world.Missions(), "0* 2 0* ");
  world.Player().m_starMissionDataMgr->UpdateMission(StarMissionType::MergePlant, 4);
  EXPECT_EQ(world.Missions(), "0* 3* 0* ");
  // The chapter row is there too, but the mode decides.
  StarWorld other(LevelLogicType::NormalLevelType);
  other.Hero();
  EXPECT_EQ(other.Missions(), "");
}

}  // namespace
}  // namespace BattleCore
