/*
 * Indexes the MiniGameOpenConfig rows by GameID, which GetMiniGameOpenCfg looks up.
 */
#include "game/tables/mini_game_cfg_mgr.h"

MiniGameCfgMgr::MiniGameCfgMgr() : m_dicMiniGameOpenCfg(&ResDef::MiniGameOpenConfig::GameID) {}
