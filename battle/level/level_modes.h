// The modes beside ordinary levels, each made by its own function. level_logics.cpp says when.
#pragma once

#include <memory>

namespace BattleCore {

class BattleContext;
class BattleLevelLogic;

using LevelLogicPtr = std::unique_ptr<BattleLevelLogic>;
// Bosses that are strong or come in time (boss_level_logics.cpp).
LevelLogicPtr MakeWorldBossLevel(BattleContext& context);
LevelLogicPtr MakeCrossWorldBossLevel(BattleContext& context);
LevelLogicPtr MakeLeagueBossLevel(BattleContext& context);
LevelLogicPtr MakeCobrandDriftLevel(BattleContext& context);
// Challenges for one player (challenge_level_logics.cpp).
LevelLogicPtr MakeReplicaLevel(BattleContext& context);
LevelLogicPtr MakeElementTowerLevel(BattleContext& context);
LevelLogicPtr MakeThreeStarLevel(BattleContext& context);
// Several players on one side (team_level_logics.cpp), and against each other (pvp_level_logic.cpp).
LevelLogicPtr MakeTeamLevel(BattleContext& context);
LevelLogicPtr MakeTeamHellLevel(BattleContext& context);
LevelLogicPtr MakePvpLevel(BattleContext& context);

}  // namespace BattleCore
