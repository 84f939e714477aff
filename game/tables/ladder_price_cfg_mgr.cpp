#include "game/tables/ladder_price_cfg_mgr.h"

LadderPriceCfgMgr::LadderPriceCfgMgr()
    : m_dicLadderPriceCfg(&ResDef::LadderPriceConfig::PriceID, &ResDef::LadderPriceConfig::Num) {}
