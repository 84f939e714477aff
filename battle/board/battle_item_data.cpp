/*
 * Holds what a board item is and answers whether something else may merge into it. The constructor
 * settles the type and the plant values from the config, while the shape and the highest level are
 * looked up on first use and kept. The Replace methods turn the item into another one in place, so
 * they have to renew those two kept values along with the id.
 */
#include "battle/board/battle_item_data.h"

#include "battle/actor/plant_entity.h"
#include "battle/config/battle_plant_cfg_mgr.h"
#include "battle/config/config_set.h"
#include "battle/frame/battle_context.h"
#include "battle/player/battle_player.h"
#include "battle/player/gp_skill_temp_data.h"

namespace BattleCore {

BattleItemData::BattleItemData(BattleContext& context, int32_t itemID, int32_t mergeLv,
                               std::optional<BattleItemType> itemType)
    : ItemID(itemID), MergeLv(mergeLv), m_context(&context) {
  const BattleItemConfig* row = Cfg().GetItemCfg(itemID);
  if (row) ItemType = row->ItemType;
  // Must come before InitPlantType, which fills in the plant values only if the final type is a
  // plant.
  if (itemType) ItemType = *itemType;
  InitPlantType();
}

const BattlePlantCfgMgr& BattleItemData::Cfg() const { return m_context->cfg->Plant; }

void BattleItemData::InitPlantType() {
  if (!IsPlant()) return;
  if (const PlantConfig* plant = Cfg().GetPlantCfg(ItemID)) {
    PlantType = plant->PlantType;
    const auto* swallow = Cfg().GetSpPlantCfg(ItemID, MergeLv, SpPlantFuncType::SP_PLANT_SWALLOW);
    // Stays 0 unless the plant is marked special and has a swallow row for exactly this merge
    // level.
    if (plant->IsSpecialPlant == 1 && swallow) SwallowNum = swallow->FuncParam;
  }
  IsCanHybridMerge = Cfg().HasHybridPlantConfig(ItemID);
}

GridGraphData& BattleItemData::GraphData() {
  if (!m_graphData) m_graphData.emplace(Cfg().GetItemGraphData(ItemID), m_context->reporter);
  return *m_graphData;
}

int32_t BattleItemData::MaxMergeLv() const {
  // 0 marks a level that isn't known yet, so Replace may also pass 0 to have it looked up by the
  // new id.
  if (m_maxMergeLv == 0) m_maxMergeLv = Cfg().GetItemMaxMergeLv(ItemID);
  return m_maxMergeLv;
}

bool BattleItemData::AddMergeLv(int32_t addLv) {
  if (IsMaxLv()) return false;
  // At level 2 of 4, adding 3 gives 4 and still counts as a success.
  MergeLv = std::min(MergeLv + addLv, MaxMergeLv());
  return true;
}

bool BattleItemData::CheckCanMerge(PlantEntity* plant) const {
  if (!plant || plant->IsDestroyed()) return false;
  // A universal item takes on any kind and level, so only the other side needs room to grow. In
  // the other cases it is this item that must be below its highest level.
  if (IsUniversal()) return !plant->IsMaxLv();
  const bool isSame = plant->PlantID() == ItemID && plant->MergeLv() == MergeLv;
  return (isSame || plant->PlantType() == BattlePlantType::UNIVERSAL_PLANT_TYPE) && !IsMaxLv();
}

bool BattleItemData::CheckCanMerge(const BattleItemData* item) const {
  if (!item) return false;
  if (IsUniversal()) return !item->IsMaxLv();
  return (item->IsUniversal() || (item->ItemID == ItemID && item->MergeLv == MergeLv)) && !IsMaxLv();
}

bool BattleItemData::CheckSwallowPlantMerge(int32_t itemID, const BattlePlayer& player) const {
  return itemID == ItemID && !IsMaxLv() && player.CanMergeSwallowPlant(itemID);
}

bool BattleItemData::CheckABPlantMerge(int32_t itemID, int32_t mergeLv, const BattlePlayer& player) const {
  if (mergeLv != MergeLv || IsMaxLv()) return false;
  const GPSkillTempData& perks = *player.m_GPSkillTempData;
  // A plant listed in m_mergeABPlantDatas goes second into IsPair, otherwise it goes first. That
  // is why the order of the two plants doesn't matter to the caller.
  const bool grows = perks.m_mergeABPlantDatas.Find(ItemID) != nullptr;
  return grows ? perks.IsPair(itemID, ItemID) : perks.IsPair(ItemID, itemID);
}

int32_t BattleItemData::CheckHybridMerge(int32_t itemID, int32_t mergeLv) const {
  // The reverse of the other merges: this plant must already be at its highest level.
  if (mergeLv != MergeLv || !IsMaxLv() || !IsCanHybridMerge) return 0;
  const PlantConfig* hybrid = Cfg().GetHybridPlantConfig(itemID, ItemID);
  return hybrid ? hybrid->PlantID : 0;
}

void BattleItemData::Replace(int32_t itemID, int32_t mergeLv, int32_t maxMergeLv) {
  ItemID = itemID;
  MergeLv = mergeLv;
  m_maxMergeLv = maxMergeLv;
  // The shape belongs to the old id. Dropping it makes GraphData load the new one, without any
  // rotation made before.
  m_graphData.reset();
}

void BattleItemData::ReplaceItemData(const BattleItemData& item) {
  Replace(item.ItemID, item.MergeLv, item.MaxMergeLv());
  PlantType = item.PlantType;
  BronGridIdx = item.BronGridIdx;
  FromGridIdx = item.FromGridIdx;
  IsCanHybridMerge = item.IsCanHybridMerge;
}

void BattleItemData::ReplaceHybridItemData(const BattleItemData& item) {
  Replace(item.ItemID, item.MergeLv, item.MaxMergeLv());
  CurLockByAd = item.CurLockByAd;
  BronGridIdx = item.BronGridIdx;
}

void BattleItemData::ReplaceUniversalPlantData(const PlantEntity& plant) {
  Replace(plant.PlantID(), plant.MergeLv(), plant.MaxMergeLv);
  PlantType = plant.PlantType();
  IsCanHybridMerge = Cfg().HasHybridPlantConfig(plant.PlantID());
}

}  // namespace BattleCore
