// Tables of the battle as windows show them: items and merges of the board, tasks, what can play by itself. The
// battle reads its own.
#pragma once

#include "config/rows/attribute.h"
#include "config/rows/battle_item.h"
#include "config/rows/challenge.h"
#include "config/rows/reward_task.h"
#include "config/tables/res_dictionary.h"
#include "core/singleton/singleton.h"

// Items, their shapes, merges and grid effects. Apart from GetItemGraphData, which goes from item
// to shape, a getter here is one lookup in one table.
class BattlePlantCfgMgr : public Singleton<BattlePlantCfgMgr> {
 public:
  BattlePlantCfgMgr();
  Ptr<const ResDef::BattleItemConfig> GetItemCfg(int32_t id) { return m_items.TryGetValue(id); }
  // The shape of an item as text; empty when it has none.
  std::string GetItemGraphData(int32_t itemId);
  // One merge level of one plant. Both keys are int32_t, so swapped arguments compile and look for
  // another row.
  Ptr<const ResDef::BattlePlantMergeCfg> GetBattleItemMergeCfg(int32_t plantId, int32_t mergeLv) {
    return m_merges.TryGetValue(plantId, mergeLv);
  }
  // The merge rows of this plant at whatever level, for callers that do not know how many levels
  // there are.
  const RowList<ResDef::BattlePlantMergeCfg>& GetBattleItemMergeCfgList(int32_t plantId) {
    return m_mergesOfPlant.Rows(plantId);
  }
  // Special merges have a table of their own: a plant and level found here need not exist in
  // GetBattleItemMergeCfg, nor the other way round.
  Ptr<const ResDef::BattleSpPlantMergeCfg> GetBattleSpPlantMergeCfg(int32_t plantId, int32_t mergeLv) {
    return m_specialMerges.TryGetValue(plantId, mergeLv);
  }
  Ptr<const ResDef::BattleGridEffectCfg> GetGridEffectCfg(uint32_t id) { return m_gridEffects.TryGetValue(id); }

 private:
  ResDictionary<int32_t, ResDef::BattleItemConfig> m_items;
  ResDictionary<int32_t, ResDef::BattleItemGraphDataCfg> m_shapes;
  ResDictionary2<int32_t, int32_t, ResDef::BattlePlantMergeCfg> m_merges;
  // Built from m_merges and so declared after it: members are constructed in the order of
  // declaration, whatever the initializer list says.
  ResDictionaryList<int32_t, ResDef::BattlePlantMergeCfg> m_mergesOfPlant;
  ResDictionary2<int32_t, int32_t, ResDef::BattleSpPlantMergeCfg> m_specialMerges;
  ResDictionary<uint32_t, ResDef::BattleGridEffectCfg> m_gridEffects;
};

class RewardTaskConfigMgr : public Singleton<RewardTaskConfigMgr> {
 public:
  RewardTaskConfigMgr();
  Ptr<const ResDef::RewardTaskConfig> GetRewardTaskConfig(int32_t taskId) { return m_tasks.TryGetValue(taskId); }

 private:
  ResDictionary<int32_t, ResDef::RewardTaskConfig> m_tasks;
};

class BattleConfigMgr : public Singleton<BattleConfigMgr> {
 public:
  BattleConfigMgr();
  const RowList<ResDef::AutoCombatConfig>& GetAutoCombatCfgs() { return m_autoCombat.RawList(); }
  // None for a function without a row, so check before use.
  Ptr<const ResDef::AutoCombatConfig> GetAutoCombatCfg(uint32_t funcId) {
    return m_autoCombat.TryGetValue(funcId);
  }
  // `type`: 10 for hard team battles, 1 for all others.
  const RowList<ResDef::FetterBuffShowConfig>& GetFetterBuffShowCfgs(int32_t type) { return m_fetters.Rows(type); }

 private:
  ResDictionary<uint32_t, ResDef::AutoCombatConfig> m_autoCombat;
  // Several rows share one Type, which is why this is a list and not a single row.
  ResDictionaryList<int32_t, ResDef::FetterBuffShowConfig> m_fetters;
};
