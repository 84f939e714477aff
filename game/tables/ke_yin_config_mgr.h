// Engravings, which the tables call KeYin (config/rows/element.h): one for each element, with its levels.
// None when there is no such row.
#pragma once

#include <memory>

#include "config/tables/row_list.h"
#include "core/singleton/singleton.h"

namespace ResDef {
struct ElementEngraveConfig;
struct ElementEngraveLevelConfig;
}  // namespace ResDef

class KeYinConfigMgr : public Singleton<KeYinConfigMgr> {
 public:
  using Level = Ptr<const ResDef::ElementEngraveLevelConfig>;
  KeYinConfigMgr();
  ~KeYinConfigMgr();

  Ptr<const ResDef::ElementEngraveConfig> GetElementEngraveCfgByEngraveID(int32_t engraveID);
  // In the order of the table, which is that in which the player reaches them.
  const RowList<ResDef::ElementEngraveLevelConfig>& GetElementEngraveLevelCfgs(int32_t engraveID);
  // A level's row has the price of the next one.
  Level GetElementEngraveLevelCfgByEngraveID(int32_t engraveID, int32_t lv);
  Level GetNextLevelElementEngraveLevelCfg(int32_t engraveID, int32_t curLv);
  // The first level with more slots than that.
  Level GetElementEngraveNextCanBattleCntLevelCfg(int32_t engraveID, int32_t cnt);

  int32_t SlotCoolDown();  // seconds that a slot waits after its plant was taken out
  // What it costs to end the waiting: one unit of a currency for so many seconds.
  int32_t SecondsPerUnit();
  int32_t CoolDownCurrency();

 private:
  struct Tables;
  std::unique_ptr<Tables> m_tables;
};
inline KeYinConfigMgr& KeYinTables() { return KeYinConfigMgr::Instance(); }
