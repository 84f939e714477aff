#include "game/func_open/func_open_cfg_mgr.h"

FuncOpenCfgMgr::FuncOpenCfgMgr()
    : m_dicFuncOpenCfg(&ResDef::FuncOpenConfig::FuncID), m_dictFuncPrevueCfg(&ResDef::FuncPrevueConfig::FuncID) {}
