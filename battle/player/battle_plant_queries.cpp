// Questions about the plants of a player.
#include <limits>

#include "battle/actor/actor_data.h"
#include "battle/actor/plant_entity.h"
#include "battle/board/battle_map_grid_mgr.h"
#include "battle/config/battle_plant_cfg_mgr.h"
#include "battle/config/config_set.h"
#include "battle/frame/battle_context.h"
#include "battle/player/battle_plant_mgr.h"
#include "battle/player/battle_player.h"
#include "battle/record/run_data.h"

namespace BattleCore {
namespace {

// A wanted type of 0 matches every magic type. GetPlantCntByMagicType() and
// GetGoIntoMagicTypePlantCnt() don't use this rule: there 0 counts just the plants whose own type
// is 0.
bool IsMagicType(uint32_t wanted, uint32_t magicType) { return wanted == 0 || wanted == magicType; }

// Keeps the place of the first occurrence, so the order of the list stays the same when an id
// turns up again.
void AddOnce(OrderedList<int32_t>& ids, int32_t id) {
  if (!ids.Contains(id)) ids.Add(id);
}

}  // namespace

PlantEntity* BattlePlantMgr::GetPlantByActorID(uint32_t actorID) const {
  for (PlantEntity* plant : m_plantEntityList) {
    if (plant->ActorID == actorID) return plant;
  }
  return nullptr;
}

// Follows the link that the grid keeps and doesn't search m_plantEntityList. An index without a
// cell gives null. CreateMgrs() makes the grid manager after this one, so this can't be asked
// while the managers are still being made.
PlantEntity* BattlePlantMgr::GetPlantEntityByGridIdx(int32_t gridIdx) const {
  const BattleMapGridData* cell = m_ownPlayer.m_mapGridMgr->GetGridDataByGridIdx(gridIdx);
  return cell ? cell->LinkPlantEntity : nullptr;
}

// Counts plants, not kinds: each comparison adds 1 or 0, so three plants of one id give 3.
int32_t BattlePlantMgr::GetFightPlantCount(int32_t plantId) const {
  int32_t count = 0;
  for (const PlantEntity* plant : m_plantEntityList) count += plant->PlantID() == plantId;
  return count;
}

int32_t BattlePlantMgr::GetPlantCntByMagicType(uint32_t magicType) const {
  int32_t count = 0;
  for (const PlantEntity* plant : m_plantEntityList) count += plant->GetPlantMagicType() == magicType;
  return count;
}

// The first plant of this id in list order decides, even if a later one has a higher merge level.
// 0 means that none is on the board.
int32_t BattlePlantMgr::GetPlantMergeLv(int32_t plantId) const {
  for (const PlantEntity* plant : m_plantEntityList) {
    if (plant->PlantID() == plantId) return plant->MergeLv();
  }
  return 0;
}

// With no plants the result is the largest int32_t, not 0, so a caller must be ready for that
// value.
int32_t BattlePlantMgr::GetLowMergeLvInAllPlant() const {
  int32_t lowest = std::numeric_limits<int32_t>::max();
  for (const PlantEntity* plant : m_plantEntityList) lowest = std::min(lowest, plant->MergeLv());
  return lowest;
}

// Universal plants are always left out, hybrids only on request. An `exPlantId` below 1 excludes
// no id. With merge level 2 and `exPlantId` 7, plants 7, 9 and 9 of level 2 give both plants 9.
OrderedList<PlantEntity*> BattlePlantMgr::GetAllPlantByMergeLv(int32_t mergeLv, int32_t exPlantId,
                                                               bool exHybridPlant) const {
  OrderedList<PlantEntity*> found;
  for (PlantEntity* plant : m_plantEntityList) {
    const BattlePlantType type = plant->PlantType();
    if (plant->MergeLv() != mergeLv || type == BattlePlantType::UNIVERSAL_PLANT_TYPE) continue;
    if (exHybridPlant && type == BattlePlantType::HYBRID_PLANT_TYPE) continue;
    if (exPlantId < 1 || plant->PlantID() != exPlantId) found.Add(plant);
  }
  return found;
}

// Counts kinds through the id set: plants 7, 7 and 9 give 2.
int32_t BattlePlantMgr::GetFightPlantTypeNum(uint32_t specMagicType) const {
  IdSet ids;
  GetAllGridPlantID(ids, specMagicType);
  return ids.Count();
}

// Adds to `ids` without clearing it, so a caller can gather several magic types in one set, and
// must pass an empty one for a fresh answer.
void BattlePlantMgr::GetAllGridPlantID(IdSet& ids, uint32_t magicType) const {
  for (const PlantEntity* plant : m_plantEntityList) {
    if (IsMagicType(magicType, plant->GetPlantMagicType())) ids.Add(plant->PlantID());
  }
}

// Returns the list inside the start record itself, so the reference lives only as long as that
// record.
const List<BattleBasePlantData>& BattlePlantMgr::GetAllPickPlantBaseData() const {
  return m_ownPlayer.CreateParam().BasePlantData;
}

const BattleBasePlantData* BattlePlantMgr::GetPlantBaseData(int32_t plantId) const {
  for (const BattleBasePlantData& each : GetAllPickPlantBaseData()) {
    if (each.PlantId == plantId) return &each;
  }
  return nullptr;
}

// Counts the plants picked for the battle, whether or not they stand on the board. A pick without
// a config row counts as nothing, and the null test must come before the row is read.
int32_t BattlePlantMgr::GetGoIntoMagicTypePlantCnt(uint32_t magicType) const {
  int32_t count = 0;
  for (const BattleBasePlantData& each : GetAllPickPlantBaseData()) {
    const PlantConfig* row = m_ownPlayer.Context().cfg->Plant.GetPlantCfg(each.PlantId);
    count += row && row->MagicType == magicType;
  }
  return count;
}

// A picked plant's own level goes first; an id that wasn't picked is looked up among the hybrids.
// An id found in neither gives 0.
int32_t BattlePlantMgr::GetPlantLv(int32_t plantId) const {
  const BattleBasePlantData* plant = GetPlantBaseData(plantId);
  return plant ? plant->Level : GetHybridPlantLevel(plantId);
}

// Unlike GetPlantLv() this doesn't look at the hybrids, so a plant that wasn't picked gives 0.
uint32_t BattlePlantMgr::GetPlantStarLv(int32_t plantId) const {
  const BattleBasePlantData* plant = GetPlantBaseData(plantId);
  return plant ? plant->StarLv : 0;
}

bool BattlePlantMgr::CheckHasFormula(int32_t plantID) const {
  for (const BattleHybridPlantData& each : m_ownPlayer.HybridPlantDatas) {
    if (each.PlantID == static_cast<uint32_t>(plantID)) return true;
  }
  return false;
}

int32_t BattlePlantMgr::GetHybridPlantLevel(int32_t plantID) const {
  for (const BattleHybridPlantData& each : m_ownPlayer.HybridPlantDatas) {
    if (each.PlantID == static_cast<uint32_t>(plantID)) return each.PlantLevel;
  }
  return 0;
}

// The first row for this build decides, and the answer is true while the plant is below the row's
// level: with a row level of 5, level 4 gives true and level 5 gives false. A build without a row
// gives false. An unknown plant has level 0 here, because GetPlantLv() falls back to that.
bool BattlePlantMgr::CheckBuildUnlock(int32_t plantId, uint32_t buildID) const {
  if (plantId <= 0) return false;
  for (const PlantUnlockConfig* row : m_ownPlayer.Context().cfg->Plant.GetPlantUnlockConfig(plantId)) {
    if (static_cast<uint32_t>(row->UnlockBuildID) == buildID) return GetPlantLv(plantId) < row->Level;
  }
  return false;
}

OrderedList<int32_t> BattlePlantMgr::GetAllShowPlantID() const {
  OrderedList<int32_t> ids;
  for (const BattleBasePlantData& each : GetAllPickPlantBaseData()) ids.Add(each.PlantId);
  // Hybrids follow the order of HybridPlantDatas, not the order in which they were shown.
  for (const BattleHybridPlantData& each : m_ownPlayer.HybridPlantDatas) {
    if (m_shownHybrids.Contains(each.PlantID)) ids.Add(each.PlantID);
  }
  return ids;
}

void BattlePlantMgr::GetAllStartPlantID(OrderedList<int32_t>& ids, uint32_t specMagicType) const {
  const auto add = [&](int32_t id) {
    const PlantConfig* row = m_ownPlayer.Context().cfg->Plant.GetPlantCfg(id);
    // Without a wanted type even an id that has no config row is added; with one, such an id is
    // dropped. `ids` is neither cleared nor checked for duplicates.
    if (specMagicType == 0 || (row && row->MagicType == specMagicType)) ids.Add(id);
  };
  for (const BattleBasePlantData& each : GetAllPickPlantBaseData()) add(each.PlantId);
  for (const BattleHybridPlantData& each : m_ownPlayer.HybridPlantDatas) add(each.PlantID);
}

OrderedList<int32_t> BattlePlantMgr::GetAllFightPlantID() const {
  OrderedList<int32_t> ids;
  for (const BattleBasePlantData& each : GetAllPickPlantBaseData()) ids.Add(each.PlantId);
  // Run data also brings in plants that have left the board or were never picked. With picks 5 and
  // 8, run data for 8 and 12, and 12 and 20 on the board, the result is 5, 8, 12, 20.
  for (const PlantRunData& each : m_listPlantRunData) AddOnce(ids, each.PlantID);
  for (const PlantEntity* plant : m_plantEntityList) AddOnce(ids, plant->PlantID());
  return ids;
}

// The pointer leads into the list itself, so don't hold it across a change of the list.
const PlantRunData* BattlePlantMgr::GetPlantRunData(int32_t plantID) const {
  for (const PlantRunData& each : m_listPlantRunData) {
    if (each.PlantID == plantID) return &each;
  }
  return nullptr;
}

int64_t BattlePlantMgr::GetCurAllDamage() const {
  int64_t sum = 0;
  for (const PlantRunData& each : m_listPlantRunData) sum += GetAllDamage(each.DamageDataList);
  return sum;
}

int64_t BattlePlantMgr::GetMonsterTypeDamage(int32_t type) const {
  int64_t sum = 0;
  for (const PlantRunData& each : m_listPlantRunData) {
    // The namespace is needed: inside the class the plain name finds this method, which hides the
    // free function of the same name.
    sum += BattleCore::GetMonsterTypeDamage(each.DamageDataList, type);
  }
  return sum;
}

// Copies plain values out of the plants, so the snapshot stays valid after the plants are gone.
// Every plant in the list must have its Data.
List<BattleGridPlantData> BattlePlantMgr::SnapGridPlants() const {
  List<BattleGridPlantData> plants;
  for (const PlantEntity* plant : m_plantEntityList) {
    // This reference is good only until the next emplace_back(), which may move the elements, so
    // each entry is filled before the next begins.
    BattleGridPlantData& saved = plants.emplace_back();
    saved.ItemType = 1;
    saved.PlantId = plant->PlantID();
    saved.MergeLevel = plant->MergeLv();
    saved.GridIdx = plant->GridIdx();
    saved.ActorID = plant->ActorID;
    saved.ResidueHp = plant->Data->Hp();
    saved.SwallowNum = plant->SwallowNum();
  }
  return plants;
}

}  // namespace BattleCore
