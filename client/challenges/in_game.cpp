#include "client/challenges/challenge_data_mgr.h"
#include "client/challenges/climb_tower_data_mgr.h"
#include "client/challenges/element_tower_data_mgr.h"
#include "client/challenges/element_tower_net_mgr.h"
#include "client/challenges/elite_challenge_data_mgr.h"
#include "client/challenges/great_adventure_data_mgr.h"
#include "client/challenges/res_level_data_mgr.h"
#include "client/challenges/res_level_net_mgr.h"
#include "client/challenges/world_boss_data_mgr.h"
#include "core/singleton/game_parts.h"

void InGame_client_challenges() {
  AddSystem<WorldBossDataMgr>();
  AddSystem<CrossWorldBossDataMgr>();
  AddSystem<ResLevelDataMgr>();
  AddSystem<GreatAdventureDataMgr>();
  AddSystem<ClimbTowerDataMgr>();
  AddSystem<ElementTowerDataMgr>();
  AddSystem<EliteChallengeDataMgr>();
  AddModule<ChallengeDataMgr>();
  AddModule<ChallengeNetMgr>();
  AddModule<WorldBossNetMgr>();
  AddModule<ResLevelNetMgr>();
  AddModule<GreatAdventureNetMgr>();
  AddModule<ClimbTowerNetMgr>();
  AddModule<ElementTowerNetMgr>();
  AddModule<EliteChallengeNetMgr>();
}
