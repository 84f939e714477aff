/*
 * Ties the tables of effects and animations to their ID columns.
 */
#include "game/tables/common_effect_config_mgr.h"

CommonEffectConfigMgr::CommonEffectConfigMgr()
    : m_dictCommonEffectConfig(&ResDef::CommonEffectConfig::ID),
      m_dictCommonSpineCfg(&ResDef::CommonSpineConfig::ID) {}
