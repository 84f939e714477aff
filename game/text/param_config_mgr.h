// The game's parameters: numbers that designers set in the tables FuncParamConfig and BattleParamConfig.
#pragma once

#include "base/dict.h"
#include "base/number.h"
#include "config/rows/param.h"
#include "core/singleton/singleton.h"

using ResDef::BattleParamFuncIdDef;
using ResDef::FuncIdDef;

class ParamConfigMgr : public Singleton<ParamConfigMgr> {
 public:
  ParamConfigMgr();

  // 0 when there is no such parameter.
  float GetFloatParam(FuncIdDef paramID) const { return m_dictVal.Get(ToInt(paramID)); }
  // Cut toward zero.
  int32_t GetIntParam(FuncIdDef paramID) const { return ToInt32(GetFloatParam(paramID)); }
  Ptr<const ResDef::BattleParamConfig> GetBattleParam(BattleParamFuncIdDef paramID) const {
    return m_battleDictVal.Get(ToInt(paramID));
  }

  Dict<int32_t, float> m_dictVal;

 private:
  Dict<int32_t, Ptr<const ResDef::BattleParamConfig>> m_battleDictVal;
};
