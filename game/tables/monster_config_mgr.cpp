/*
 * Indexes the MonsterCfg rows by MonsterID, which GetMonsterCfg looks up.
 */
#include "game/tables/monster_config_mgr.h"

MonsterConfigMgr::MonsterConfigMgr() : m_dictMonsterCfg(&ResDef::MonsterCfg::MonsterID) {}
