// The tables of duels between players (config/rows/duel.h). None, without a line in the log, when there is no row.
#pragma once

#include <memory>

#include "config/tables/row_list.h"
#include "core/singleton/singleton.h"

namespace ResDef {
enum class PvpDuelFuncID : int32_t;
struct PvpDuelParamConfig;
struct PvpDuelProgressConfig;
struct PvpDuelScoreConfig;
struct PvpDuelTechShowConfig;
}  // namespace ResDef

class PvpConfigMgr : public Singleton<PvpConfigMgr> {
 public:
  PvpConfigMgr();
  ~PvpConfigMgr();

  Ptr<const ResDef::PvpDuelParamConfig> GetPvpParamConfig(ResDef::PvpDuelFuncID funcId);
  float GetPvpParamCfgVal(ResDef::PvpDuelFuncID funcId);
  float PVPDamageShowRatio();  // by which shown damage is multiplied

  const RowList<ResDef::PvpDuelProgressConfig>& GetPvpDuelProgressCfgs();  // the boxes of a season
  // What technology adds, by the logic of the level; the best row that the level reaches.
  const RowList<ResDef::PvpDuelTechShowConfig>& GetTechShowCfgs(int32_t logicType);
  Ptr<const ResDef::PvpDuelTechShowConfig> GetActiveTechShowConfig(int32_t logicType, int32_t level);
  // `score`: the other player's less one's own.
  Ptr<const ResDef::PvpDuelScoreConfig> GetPvpDuelScoreConfig(int32_t score);

 private:
  struct Tables;
  std::unique_ptr<Tables> m_tables;
};
