// Every mode of the game and its rules.
#include "battle/level/level_modes.h"
#include "battle/level/normal_level_logic.h"
#include "battle/level/skill_editor_logic.h"

namespace BattleCore {
namespace {

// Ties a number of the start parameters to the function that builds its rules.
struct Mode {
  LevelLogicType type;
  LevelLogicPtr (*make)(BattleContext& context);
};

// Also serves as the answer for numbers that the table doesn't have.
LevelLogicPtr MakeNormalLevel(BattleContext& context) { return std::make_unique<NormalLevelLogic>(context); }
LevelLogicPtr MakeSkillEditorLevel(BattleContext& context) {
  return std::make_unique<BattleSkillEditorLogic>(context);
}

// The order of the rows doesn't matter, since the lookup compares types. A new mode needs a row
// here, or its number starts a normal level.
constexpr Mode kModes[] = {
    {LevelLogicType::NormalLevelType, MakeNormalLevel},
    {LevelLogicType::TeamworkType, MakeTeamLevel},
    {LevelLogicType::Replica, MakeReplicaLevel},
    {LevelLogicType::WorldBossType, MakeWorldBossLevel},
    {LevelLogicType::ElementTower, MakeElementTowerLevel},
    {LevelLogicType::ThreeStar, MakeThreeStarLevel},
    {LevelLogicType::CrossWorldBossType, MakeCrossWorldBossLevel},
    {LevelLogicType::PVPType, MakePvpLevel},
    {LevelLogicType::TeamHellType, MakeTeamHellLevel},
    {LevelLogicType::LeagueBoss, MakeLeagueBossLevel},
    {LevelLogicType::CobrandDrift, MakeCobrandDriftLevel},
    {LevelLogicType::SkillEditorType, MakeSkillEditorLevel},
};

}  // namespace

// The number is a LevelLogicType, not a BattleLevelLogicType: 3 makes a replica here, though 3 in
// the other numbering is the skill editor. 4 has no row, so it makes a normal level.
std::unique_ptr<BattleLevelLogic> MakeLevelLogic(int32_t levelLogicType, BattleContext& context) {
  for (const Mode& mode : kModes) {
    if (static_cast<int32_t>(mode.type) == levelLogicType) return mode.make(context);
  }
  return MakeNormalLevel(context);
}

}  // namespace BattleCore
