/*
 * Picks the column or pair of columns by which battle rows are found, and turns an item into the
 * text of its shape by way of two tables.
 */
#include "game/tables/battle_config_managers.h"

using namespace ResDef;

BattlePlantCfgMgr::BattlePlantCfgMgr()
    : m_items(&BattleItemConfig::ItemID),
      m_shapes(&BattleItemGraphDataCfg::GraphDataID),
      m_merges(&BattlePlantMergeCfg::PlantID, &BattlePlantMergeCfg::mergeLv),
      m_mergesOfPlant(m_merges, &BattlePlantMergeCfg::PlantID),
      m_specialMerges(&BattleSpPlantMergeCfg::PlantID, &BattleSpPlantMergeCfg::mergeLv),
      m_gridEffects(&BattleGridEffectCfg::EffectID) {}

std::string BattlePlantCfgMgr::GetItemGraphData(int32_t itemId) {
  const Ptr<const BattleItemConfig> item = GetItemCfg(itemId);
  // An unknown item stops here; an item whose GraphDataID has no row also ends as empty text.
  const auto shape = item ? m_shapes.TryGetValue(item->GraphDataID) : nullptr;
  return shape ? std::string(shape->Data) : std::string();
}

RewardTaskConfigMgr::RewardTaskConfigMgr() : m_tasks(&RewardTaskConfig::TaskID) {}

BattleConfigMgr::BattleConfigMgr()
    : m_autoCombat(&AutoCombatConfig::FuncID), m_fetters(&FetterBuffShowConfig::Type) {}
