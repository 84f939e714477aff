/*
 * Indexes the LoginActParamConfig rows by FuncID, which GetLoginActParamCfg looks up.
 */
#include "game/tables/login_act_cfg_mgr.h"

LoginActCfgMgr::LoginActCfgMgr() : m_params(&ResDef::LoginActParamConfig::FuncID) {}
