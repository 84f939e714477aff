// For tests: the second level of the garden, as a server would begin it for the player here.
#pragma once

#include <initializer_list>

#include "battle/record/start_level_param.h"
#include "game/player/current_player.h"

constexpr uint64_t kRole = 1001;

inline void LogInRole() {
  auto player = MakeRef<PlayerData>();
  player->roleid = kRole;
  SetCurPlayer(player);
}

// `plants`: the player's line-up, each plant at level 1.
inline BattleCore::StartLevelParam GardenLevel(std::initializer_list<uint32_t> plants = {}) {
  BattleCore::StartLevelParam start;
  start.m_levelLogicType = 1;
  start.m_levelID = 2;
  start.m_mapID = 1;
  start.m_startStage = 1;
  BattleCore::BattlePlayerCreateParam& role = start.m_battlePlayerCreateParam.emplace_back();
  role.roleId = kRole;
  role.m_baseAttrData.Hp = 100;
  role.FuWenList.resize(64);  // empty places of the list are sent, too
  for (uint32_t plant : plants) {
    role.BasePlantData.emplace_back().PlantId = plant;
    role.BasePlantData.back().Level = 1;
  }
  return start;
}
