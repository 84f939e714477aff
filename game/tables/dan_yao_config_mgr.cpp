/*
 * Answers questions about pills from three tables: the pill itself, its limits by player level and
 * its bonus by number eaten. The last two hold several rows for a pill and are searched in table
 * order. The dictionaries live in a struct that is known only here, which keeps their types out of
 * the header.
 */
#include "game/tables/dan_yao_config_mgr.h"

#include "config/rows/pill.h"
#include "config/tables/res_dictionary.h"

using namespace ResDef;

struct DanYaoConfigMgr::Tables {
  ResDictionary<uint32_t, DanYaoConfig> Pills{&DanYaoConfig::DanYaoItemID};
  ResDictionaryList<uint32_t, DanYaoMaxUseCntConfig> Limits{&DanYaoMaxUseCntConfig::DanYaoItemID};
  ResDictionaryList<uint32_t, SameDanYaoAttrAddConfig> Steps{&SameDanYaoAttrAddConfig::DanYaoItemID};
};

DanYaoConfigMgr::DanYaoConfigMgr() : m_tables(std::make_unique<Tables>()) {}
DanYaoConfigMgr::~DanYaoConfigMgr() = default;

Ptr<const DanYaoConfig> DanYaoConfigMgr::GetDanYaoCfg(uint32_t pill) {
  return m_tables->Pills.TryGetValue(pill, true);
}
const RowList<DanYaoConfig>& DanYaoConfigMgr::GetDanYaoCfgList() { return m_tables->Pills.RawList(); }

Ptr<const DanYaoMaxUseCntConfig> DanYaoConfigMgr::GetDanYaoItemLimitCntCfg(uint32_t pill, uint32_t level) {
  for (Ptr<const DanYaoMaxUseCntConfig> limit : m_tables->Limits.Rows(pill)) {
    // Both ends of the range count, and the first row that fits wins.
    if (limit->MinLv <= level && level <= limit->MaxLv) return limit;
  }
  return nullptr;
}
Ptr<const SameDanYaoAttrAddConfig> DanYaoConfigMgr::GetSameDanYaoAttrAddCfg(uint32_t pill, uint32_t eaten) {
  const auto& steps = m_tables->Steps.Rows(pill);
  if (eaten == 0 || steps.empty()) return nullptr;
  // UseCnt is not looked at when there is a single step.
  if (steps.Count() == 1) return steps[0];
  Ptr<const SameDanYaoAttrAddConfig> reached;
  // Relies on steps that rise by UseCnt. With steps at 5, 10 and 20, having eaten 12 gives the
  // step of 10, and 3 gives null.
  for (Ptr<const SameDanYaoAttrAddConfig> step : steps) {
    if (eaten < step->UseCnt) break;
    reached = step;
  }
  return reached;
}
