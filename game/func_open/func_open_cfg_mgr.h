// The functions of the game as the client's own tables describe them.
#pragma once

#include "config/rows/function.h"
#include "config/tables/res_dictionary.h"
#include "core/singleton/singleton.h"

class FuncOpenCfgMgr : public Singleton<FuncOpenCfgMgr> {
 public:
  FuncOpenCfgMgr();
  Ptr<const ResDef::FuncOpenConfig> GetFuncOpenCfg(uint32_t funcType) {
    return m_dicFuncOpenCfg.TryGetValue(funcType);
  }
  Ptr<const ResDef::FuncPrevueConfig> GetFuncPrevueCfg(int32_t funcType) {
    return m_dictFuncPrevueCfg.TryGetValue(funcType);
  }

 private:
  ResDictionary<uint32_t, ResDef::FuncOpenConfig> m_dicFuncOpenCfg;
  ResDictionary<int32_t, ResDef::FuncPrevueConfig> m_dictFuncPrevueCfg;
};
