/*
 * Makes a player's plants from the tables at the first ask, keeps them up to date with the
 * server's messages and picks sorted lists from them. All() puts the same objects into the
 * dictionary and into the list of their kind, so that an update by id shows in the lists too.
 * UpdatePlantData compares each plant with its entry to tell news, then takes the entry over, and
 * at the end marks the attributes and lets windows refresh. Plants point back to the manager
 * without owning it.
 */
#include "game/player/plants/plant_data_mgr.h"

#include <tuple>

#include "base/number.h"
#include "config/rows/plant.h"
#include "game/event/IPlantUI.h"
#include "game/event/game_event.h"
#include "game/net/entries.h"
#include "game/net/request_count.h"
#include "game/player/current_player.h"
#include "game/tables/plant_config_mgr.h"
#include "proto/plant.h"

using Plant = PlantDataMgr::Plant;
using Plants = PlantDataMgr::Plants;

PlantDataMgr::~PlantDataMgr() {
  // Others may hold a plant longer than the manager lives, and its pointer would then lead
  // nowhere.
  for (const auto& [id, plant] : m_dicPlantData) plant->m_curDataMgr = nullptr;
}

// Normal plants that cannot be picked are no plants of a player.
const Dict<int32_t, Plant>& PlantDataMgr::All() const {
  // The flag is set before the filling, so a call from within it returns what is there so far and
  // doesn't fill again.
  if (std::exchange(m_isFilled, true)) return m_dicPlantData;
  for (Ptr<const ResDef::PlantConfig> row : PlantTables().GetAllPlantCfgList()) {
    auto plant = MakeRef<PlantData>(row, const_cast<PlantDataMgr*>(this));
    if (plant->IsNormal() && row->NotNeedPick != 0) {
      // This plant doesn't get into the dictionary, so the destructor wouldn't reach it.
      plant->m_curDataMgr = nullptr;
      continue;
    }
    m_dicPlantData[row->PlantID] = plant;
    if (plant->IsNormal()) m_normal.push_back(plant);
    if (plant->IsHybrid()) m_hybrid.push_back(plant);
  }
  auto before = [](const Plant& a, const Plant& b) { return a->PlantCfg->SortingID < b->PlantCfg->SortingID; };
  // Stable, so plants with the same SortingID stay in the order of the tables.
  std::stable_sort(m_normal.begin(), m_normal.end(), before);
  std::stable_sort(m_hybrid.begin(), m_hybrid.end(), before);
  return m_dicPlantData;
}

const Plants& PlantDataMgr::GetPlanDataList(net::PlantType plantType) const {
  static const Plants kNone;
  All();
  return plantType == net::PlantType::PLANT_TYPE_NORMAL   ? m_normal
         : plantType == net::PlantType::PLANT_TYPE_HYBRID ? m_hybrid
                                                          : kNone;
}

bool PlantDataMgr::CompareToPlant(const Plant& a, const Plant& b) {
  auto key = [](const Plant& plant) {
    // Tuples compare from left to right and the smallest comes first, hence the negations: owned
    // before not owned, high before low. Of two plants alike up to quality, one with 3 stars at
    // level 10 comes before one with 2 stars at level 40.
    return std::tuple(!plant->IsActive, !plant->CheckIsInFightPlan(), -plant->PlantQuality, -plant->PlantStar,
                      -plant->PlantLevel);
  };
  return key(a) < key(b);
}

Plants PlantDataMgr::GetPlanDatasByMagicType(net::PlantType plantType, int32_t magicType, bool needActive) const {
  Plants found;
  for (const Plant& plant : GetPlanDataList(plantType)) {
    bool fits = (!needActive || plant->IsActive) &&
                (magicType == 0 || static_cast<int32_t>(plant->PlantCfg->MagicType) == magicType);
    if (fits && PlantTables().CheckPlantCanShow(plant->PlantID, plant->PlantCfg)) {
      found.push_back(plant);
    }
  }
  // Plants that compare equal keep their order by SortingID.
  std::stable_sort(found.begin(), found.end(), &CompareToPlant);
  return found;
}
Plants PlantDataMgr::GetActivePlantDataExcludeIds(int32_t magicType, const List<int32_t>& ids) const {
  Plants found = GetActivePlantData(net::PlantType::PLANT_TYPE_NORMAL, magicType);
  std::erase_if(found, [&](const Plant& plant) { return ids.Contains(plant->PlantID); });
  return found;
}
bool PlantDataMgr::IsUnLock(int32_t plantId) const {
  Plant plant = GetPlantData(plantId);
  bool isListed = plant && (plant->IsNormal() || plant->IsHybrid());
  return isListed && plant->IsActive && PlantTables().CheckPlantCanShow(plantId, plant->PlantCfg);
}
Plants PlantDataMgr::GetSpecHighFightValPlantList(net::PlantType plantType, int32_t needCnt,
                                                  const Before& comparsion,
                                                  const std::function<bool(const Plant&)>& otherFilter) const {
  Plants found = GetPlanDataList(plantType);
  // Filtered before the cut, so that needCnt counts only plants that pass.
  std::erase_if(found,
                [&](const Plant& plant) { return !plant->IsActive || (otherFilter && !otherFilter(plant)); });
  if (comparsion) std::stable_sort(found.begin(), found.end(), comparsion);
  // A count below 0 gives an empty list; cast directly to size_t it would become a huge size.
  if (found.Count() > needCnt) found.resize(static_cast<size_t>(std::max(needCnt, 0)));
  return found;
}

void PlantDataMgr::UpdatePlantData(const Ref<net::CSNotifyPlayerPlantData>& data) {
  for (const auto& entry : Entries(data->PlantList, data->PlantCnt)) {
    Plant plant = GetPlantData(entry->PlantID);
    // Entries for plants that the tables don't have, or that All() leaves out, are skipped.
    if (!plant) continue;
    // A full list is no news. For single changes both steps need the old state, so they stand
    // before UpdateData, which sets IsActive and the new level.
    if (data->IsAll == 0) {
      if (!plant->IsActive) plant->m_hisSince = RequestCount();
      TellNews(*plant, *entry);
    }
    plant->UpdateData(entry);
  }
  m_known.Clear();
  UpdatePlantAttrData();  // each may strengthen others
  GameEvent::Get<IPlantUI>().RefreshPlayerPlantData();
}

// Tells windows of a hybrid that the player gets, and of the skills that a plant learns with its new level.
void PlantDataMgr::TellNews(const PlantData& plant, const net::CSPlantEntry& entry) {
  const IPlantUI& tell = GameEvent::Get<IPlantUI>();
  bool isHybrid = entry.PlantType == ToInt(net::PlantType::PLANT_TYPE_HYBRID);
  bool isNormal = entry.PlantType == ToInt(net::PlantType::PLANT_TYPE_NORMAL);
  // Still the state before the entry. A plant that the player just gets brings no news of skills,
  // and only a hybrid is announced.
  if (!plant.IsActive) {
    if (isHybrid) tell.UnlockNewPlant(plant.PlantID);
    return;
  }
  int32_t level = isHybrid   ? entry.Detail->HybridPlantDetail->Level
                  : isNormal ? entry.Detail->NormalPlantDetail->Level
                             : 0;
  RowList<ResDef::PlantUnlockConfig> skills = PlantTables().GetAllUnlockBuildIDFeats(plant.PlantID);
  for (Ptr<const ResDef::PlantUnlockConfig> row : skills) {
    // Tells the levels above the old one up to and including the new one: from 3 to 5 those of 4
    // and 5, but not that of 3 again.
    if (row->Level <= plant.PlantLevel || row->Level > level) continue;
    tell.UnlockNewPlantSkill(plant.PlantID, row->UnlockBuildID, row->UnlockPassiveBuildID);
  }
}
