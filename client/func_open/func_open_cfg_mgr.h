// The functions of the game as the client's own tables describe them.
#pragma once

#include "client/tables/config_table.h"
#include "config/rows/farm_param.h"
#include "core/singleton/singleton.h"

class FuncOpenCfgMgr : public Singleton<FuncOpenCfgMgr> {
 public:
  Ptr<const ResDef::FuncOpenConfig> GetFuncOpenCfg(uint32_t funcType) const {
    return m_dicFuncOpenCfg.Find(funcType);
  }
  Ptr<const ResDef::FuncPrevueConfig> GetFuncPrevueCfg(int32_t funcType) const {
    return m_dictFuncPrevueCfg.Find(funcType);
  }

  ConfigTable<uint32_t, ResDef::FuncOpenConfig> m_dicFuncOpenCfg{[](auto& row) { return row.FuncID; }};
  ConfigTable<int32_t, ResDef::FuncPrevueConfig> m_dictFuncPrevueCfg{[](auto& row) { return row.FuncID; }};
};
