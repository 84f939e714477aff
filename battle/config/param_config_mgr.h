// The battle's parameters. One that no row gives is 0.
#pragma once

#include "battle/config/param.h"
#include "battle/config/res_dictionary.h"

namespace BattleCore {

class ParamConfigMgr {
 public:
  explicit ParamConfigMgr(const TableReader& reader);

  FP GetFloatParam(FuncIdDef paramID) const { return m_values.Get(paramID); }
  int32_t GetIntParam(FuncIdDef paramID) const { return GetFloatParam(paramID).AsInt(); }
  FP MoveSpeedRatioMin() const { return m_moveSpeedRatioMin; }
  FP MoveSpeedRatioMax() const { return m_moveSpeedRatioMax; }

  // What limits this way to draw skills again, and whether an advert pays for it. BattleParamIdStart: nothing
  // does.
  static BattleParamFuncIdDef GetFuncIDDefByType(ReRandSkillType type, bool& useAd);

 private:
  FlatMap<FuncIdDef, FP> m_values;
  FP m_moveSpeedRatioMin;
  FP m_moveSpeedRatioMax;
};

}  // namespace BattleCore
