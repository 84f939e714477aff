/*
 * Fills both dictionaries once, on construction; a table that can't be read leaves its dictionary
 * empty, so number lookups then give 0.
 */
#include "game/text/param_config_mgr.h"

#include "config/tables/res_bin_util.h"

ParamConfigMgr::ParamConfigMgr() {
  if (auto rows = ResBinUtil::ReadResBin<ResDef::FuncParamConfig>()) {
    for (Ptr<const ResDef::FuncParamConfig> row : *rows) m_dictVal[ToInt(row->FuncID)] = row->FuncVal;
  }
  if (auto rows = ResBinUtil::ReadResBin<ResDef::BattleParamConfig>()) {
    for (Ptr<const ResDef::BattleParamConfig> row : *rows) m_battleDictVal[row->FuncID] = row;
  }
}
