/*
 * Reads the settings of duels: single parameters, progress rows, tech rows by type and score
 * ranges. Parameters are found by key, while the tech and score questions walk rows and compare
 * levels or bounds.
 */
#include "game/tables/pvp_config_mgr.h"

#include "config/rows/duel.h"
#include "config/tables/res_dictionary.h"

using namespace ResDef;

struct PvpConfigMgr::Tables {
  ResDictionary<uint8_t, PvpDuelParamConfig> Params{&PvpDuelParamConfig::FuncID};
  ResDictionary<uint32_t, PvpDuelProgressConfig> Boxes{&PvpDuelProgressConfig::Progress};
  // Keyed by the lower bound, though GetPvpDuelScoreConfig walks the list, as a score rarely
  // equals a bound.
  ResDictionary<int32_t, PvpDuelScoreConfig> Scores{&PvpDuelScoreConfig::ScoreDiffMin};
  ResDictionaryList<int32_t, PvpDuelTechShowConfig> Techs{&PvpDuelTechShowConfig::LevelLogicType};
};

PvpConfigMgr::PvpConfigMgr() : m_tables(std::make_unique<Tables>()) {}
PvpConfigMgr::~PvpConfigMgr() = default;

Ptr<const PvpDuelParamConfig> PvpConfigMgr::GetPvpParamConfig(PvpDuelFuncID funcId) {
  return m_tables->Params.TryGetValue(static_cast<uint8_t>(funcId), true);
}
float PvpConfigMgr::GetPvpParamCfgVal(PvpDuelFuncID funcId) {
  Ptr<const PvpDuelParamConfig> row = GetPvpParamConfig(funcId);
  // A missing row gives 0, which a caller can't tell from a stored 0.
  return row ? row->FuncParam : 0;
}
float PvpConfigMgr::PVPDamageShowRatio() { return GetPvpParamCfgVal(PvpDuelFuncID::PVP_FUNC_DAMAGE_SHOW_RATIO); }

const RowList<PvpDuelProgressConfig>& PvpConfigMgr::GetPvpDuelProgressCfgs() { return m_tables->Boxes.RawList(); }
const RowList<PvpDuelTechShowConfig>& PvpConfigMgr::GetTechShowCfgs(int32_t logicType) {
  return m_tables->Techs.Rows(logicType);
}
Ptr<const PvpDuelTechShowConfig> PvpConfigMgr::GetActiveTechShowConfig(int32_t logicType, int32_t level) {
  Ptr<const PvpDuelTechShowConfig> best;
  for (Ptr<const PvpDuelTechShowConfig> row : GetTechShowCfgs(logicType)) {
    // Picks the highest TechLv reached, in whatever order the rows come: with 1, 5 and 10, level 7
    // gives 5. On a tie the first row stays.
    if (level >= row->TechLv && (!best || row->TechLv > best->TechLv)) best = row;
  }
  return best;
}
Ptr<const PvpDuelScoreConfig> PvpConfigMgr::GetPvpDuelScoreConfig(int32_t score) {
  for (Ptr<const PvpDuelScoreConfig> row : m_tables->Scores.RawList()) {
    // Both bounds are included. The first fitting range wins, and a score outside all ranges gives
    // null.
    if (row->ScoreDiffMin <= score && score <= row->ScoreDiffMax) return row;
  }
  return nullptr;
}
