/*
 * Reads the parameters into a map by FuncID, keeps the two bounds of the movement speed ratio at
 * hand, and tells which parameter limits a way of drawing skills again.
 */
#include "battle/config/param_config_mgr.h"

namespace BattleCore {

ParamConfigMgr::ParamConfigMgr(const TableReader& reader) {
  std::vector<FuncParamConfig> rows;
  reader.Read(rows);
  // Of rows with the same FuncID the last one counts, unlike in ResDictionary.
  for (const FuncParamConfig& row : rows) m_values[row.FuncID] = row.FuncVal;
  // Must follow the loop, since GetFloatParam reads m_values.
  m_moveSpeedRatioMin = GetFloatParam(FuncIdDef::MovementSpeedRatioMin);
  m_moveSpeedRatioMax = GetFloatParam(FuncIdDef::MovementSpeedRatioMax);
}

BattleParamFuncIdDef ParamConfigMgr::GetFuncIDDefByType(ReRandSkillType type, bool& useAd) {
  // Set on every call, so the caller's old value doesn't matter.
  useAd = type == ReRandSkillType::AD_TYPE;
  switch (type) {
    case ReRandSkillType::NORMAL_TYPE: return BattleParamFuncIdDef::NormalRandomSkillCnt;
    case ReRandSkillType::AD_TYPE: return BattleParamFuncIdDef::ADRandomSkillCnt;
    case ReRandSkillType::WORLD_BOSS_COST_TYPE:
    case ReRandSkillType::REPLICA_START_COST_TYPE: return BattleParamFuncIdDef::StartRandomSkillCnt;
    default: return BattleParamFuncIdDef::BattleParamIdStart;
  }
}

}  // namespace BattleCore
