/*
 * Serves engravings, their level rows and three numeric parameters from tables keyed by EngraveID
 * and FuncID. The questions for a single level all go through FirstOf, which walks the rows of one
 * engraving, so they depend on the order of the table.
 */
#include "game/tables/ke_yin_config_mgr.h"

#include <algorithm>

#include "config/rows/element.h"
#include "config/tables/res_dictionary.h"

using namespace ResDef;

struct KeYinConfigMgr::Tables {
  ResDictionary<int32_t, ElementEngraveConfig> Engravings{&ElementEngraveConfig::EngraveID};
  ResDictionaryList<int32_t, ElementEngraveLevelConfig> Levels{&ElementEngraveLevelConfig::EngraveID};
  ResDictionary<int32_t, ElementEngraveFuncConfig> Params{&ElementEngraveFuncConfig::FuncID};

  // A missing row reads as 0, which a caller can't tell from a stored 0.
  int32_t Param(int32_t id) {
    auto row = Params.TryGetValue(id, true);
    return row ? row->FuncParam : 0;
  }
};

KeYinConfigMgr::KeYinConfigMgr() : m_tables(std::make_unique<Tables>()) {}
KeYinConfigMgr::~KeYinConfigMgr() = default;

Ptr<const ElementEngraveConfig> KeYinConfigMgr::GetElementEngraveCfgByEngraveID(int32_t engraveID) {
  return m_tables->Engravings.TryGetValue(engraveID, true);
}
const RowList<ElementEngraveLevelConfig>& KeYinConfigMgr::GetElementEngraveLevelCfgs(int32_t engraveID) {
  return m_tables->Levels.Rows(engraveID);
}

// Returns the row `after` places behind the first that fits, or null. The distance to the end is
// tested before indexing: with five rows and a match on the last it is 1, so `after` = 1 gives
// null; without a match it is 0 and fails too.
template <class F>
static KeYinConfigMgr::Level FirstOf(const RowList<ElementEngraveLevelConfig>& levels, F fits,
                                     ptrdiff_t after = 0) {
  auto found = std::ranges::find_if(levels, fits);
  return levels.end() - found > after ? found[after] : nullptr;
}
KeYinConfigMgr::Level KeYinConfigMgr::GetElementEngraveLevelCfgByEngraveID(int32_t engraveID, int32_t lv) {
  return FirstOf(GetElementEngraveLevelCfgs(engraveID), [=](Level level) { return level->EngraveLv == lv; });
}
// Takes the next row by place, so its EngraveLv needn't be curLv + 1.
KeYinConfigMgr::Level KeYinConfigMgr::GetNextLevelElementEngraveLevelCfg(int32_t engraveID, int32_t curLv) {
  return FirstOf(
      GetElementEngraveLevelCfgs(engraveID), [=](Level level) { return level->EngraveLv == curLv; }, 1);
}
KeYinConfigMgr::Level KeYinConfigMgr::GetElementEngraveNextCanBattleCntLevelCfg(int32_t engraveID, int32_t cnt) {
  return FirstOf(GetElementEngraveLevelCfgs(engraveID), [=](Level level) { return level->BattleMax > cnt; });
}

int32_t KeYinConfigMgr::SlotCoolDown() { return m_tables->Param(1); }
int32_t KeYinConfigMgr::SecondsPerUnit() { return m_tables->Param(2); }
int32_t KeYinConfigMgr::CoolDownCurrency() { return m_tables->Param(3); }
