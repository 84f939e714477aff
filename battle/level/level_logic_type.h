// The modes of a battle have two numberings. They are different types, so that nobody takes one for the other.
#pragma once

#include <cstdint>

namespace BattleCore {

// The mode as the start parameters name it. Every number that isn't here starts a normal level.
enum class LevelLogicType : int32_t {
  NormalLevelType = 1,
  TeamworkType = 2,
  Replica = 3,
  WorldBossType = 5,
  ElementTower = 6,
  ThreeStar = 7,
  CrossWorldBossType = 8,
  PVPType = 9,
  TeamHellType = 10,
  LeagueBoss = 11,
  CobrandDrift = 12,
  SkillEditorType = 99,
};

// The mode as the rules of a running battle name it (BattleLevelLogic::LogicType).
enum class BattleLevelLogicType : int32_t {
  BaseType = 0,
  TeamworkType = 1,
  ReplicaType = 2,
  SkillEditorType = 3,
  NormalLevelType = 4,
  WorldBossType = 5,
  ElementTowerType = 6,
  ThreeStarType = 7,
  CrossWorldBossType = 8,
  PvpType = 9,
  TeamHellType = 10,
  LeagueBoss = 11,
  CobrandDrift = 12,
};

// The name of a mode, for reports.
constexpr const char* EnumName(BattleLevelLogicType type) {
  constexpr const char* kNames[] = {"BaseType",           "TeamworkType",  "ReplicaType",      "SkillEditorType",
                                    "NormalLevelType",    "WorldBossType", "ElementTowerType", "ThreeStarType",
                                    "CrossWorldBossType", "PvpType",       "TeamHellType",     "LeagueBoss",
                                    "CobrandDrift"};
  return kNames[static_cast<int32_t>(type)];
}

// What a level is doing.
enum class BattleGamePlayStage : int32_t { None = 0, InitStage = 1, RealTimeStage = 2 };

}  // namespace BattleCore
