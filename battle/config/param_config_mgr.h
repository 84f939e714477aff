// The battle's parameters. 0 for one without a row.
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

  // The limit for this way of drawing skills again, and whether it is paid by an advert. BattleParamIdStart: it
  // has no limit.
  static BattleParamFuncIdDef GetFuncIDDefByType(ReRandSkillType type, bool& useAd);

 private:
  FlatMap<FuncIdDef, FP> m_values;
  FP m_moveSpeedRatioMin;
  FP m_moveSpeedRatioMax;
};

}  // namespace BattleCore
