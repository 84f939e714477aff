/*
 * Builds a plant from its table row, takes over what the server tells of it and answers questions
 * about its present state. The constructor sets the limits for its kind; UpdateData then brings
 * level, stars and chips and marks the attributes as outdated, so that the next ask works them out
 * again. Fight plans and fashion are asked of the player who is logged in, whereas DataMgr prefers
 * the plant's own manager. Rows are looked up with the present level and star at each call, so
 * they follow an update at once.
 */
#include "game/player/plants/plant_data.h"

#include "base/number.h"
#include "config/rows/fashion.h"
#include "config/rows/plant.h"
#include "config/rows/plant_growth.h"
#include "game/net/request_count.h"
#include "game/player/actor_helper.h"
#include "game/player/current_player.h"
#include "game/player/plants/plant_data_mgr.h"
#include "game/player/skins/player_fashion_data.h"
#include "game/tables/fashion_config_mgr.h"
#include "game/tables/plant_config_mgr.h"
#include "proto/plant.h"

// The row must exist, since the initializers read from it. The plant keeps a pointer to it and to
// the manager.
PlantData::PlantData(Ptr<const ResDef::PlantConfig> row, PlantDataMgr* dataMgr)
    : PlantID(row->PlantID),
      PlantType(static_cast<net::PlantType>(row->PlantType)),
      PlantQuality(static_cast<int32_t>(row->Quality)),
      Icon(row->Icon),
      BoxShape(row->BoxShape),
      IsActive(row->IsDefaultActive > 0),
      PlantCfg(row),
      m_curDataMgr(dataMgr) {
  if (IsHybrid()) {
    // The last row is taken for the highest, so the tables must list levels and stars in rising
    // order. Without rows the maximum stays 0, as does the highest star of a hybrid.
    const auto& levels = PlantTables().GetHybridUpLevelConfigByPlantId(PlantID);
    if (!levels.empty()) PlantMaxLevel = levels.back()->Level;
  } else if (IsNormal()) {
    const auto& levels = PlantTables().GetPlantUpLevelCfgsById(PlantID);
    const auto& stars = PlantTables().GetPlantUpStarCfgsById(PlantID);
    if (!levels.empty()) PlantMaxLevel = levels.back()->Level;
    if (!stars.empty()) PlantMaxStar = stars.back()->Star;
  }
}

void PlantData::UpdateData(const Ref<net::CSPlantEntry>& entry) {
  if (!entry) return;
  FightVal = entry->FightVal;
  // The type in the entry decides which detail is read, not the type of the plant. For other types
  // only the fight value and the ownership are taken over.
  if (entry->PlantType == ToInt(net::PlantType::PLANT_TYPE_HYBRID)) {
    PlantLevel = entry->Detail->HybridPlantDetail->Level;
  } else if (entry->PlantType == ToInt(net::PlantType::PLANT_TYPE_NORMAL)) {
    const net::CSNormalPlantDetail& detail = *entry->Detail->NormalPlantDetail;
    PlantLevel = detail.Level;
    PlantStar = detail.StarLv;
    ChipNum = detail.ChipNum;
    ViewStarCount = ActorHelper::GetPlantStarViewCount(static_cast<uint32_t>(PlantStar));
  }
  // An entry means that the player owns the plant. Whoever needs the old state, as the news about
  // plants and skills do, must look before this call.
  IsActive = true;
  UpdateAttrData();
}

bool PlantData::IsNormal() const { return PlantType == net::PlantType::PLANT_TYPE_NORMAL; }
bool PlantData::IsHybrid() const { return PlantType == net::PlantType::PLANT_TYPE_HYBRID; }
bool PlantData::IsSpPlant() const { return PlantCfg && PlantCfg->SPType == 1; }
// An owned plant is new only while the request count is the one at which it came: told at 12, it
// is new at 12 and no longer at 13. A plant owned since the login has no such number, and an empty
// optional equals no count.
bool PlantData::IsNew() const { return !IsActive || m_hisSince == RequestCount(); }

Ptr<PlantDataMgr> PlantData::DataMgr() const {
  if (m_curDataMgr) return m_curDataMgr;
  return CurPlayer() ? CurPlayer()->PlantDataMgr.Get() : nullptr;
}
bool PlantData::CheckIsInFightPlan() const {
  return CurPlayer() && CurPlayer()->PlantDataMgr->CheckPlantIsInCurFightPlan(PlantID);
}
uint32_t PlantData::GetHybPlantPvpFightVal() const {
  uint32_t sum = 0;
  if (!IsHybrid() || !PlantCfg || !CurPlayer()) return sum;
  // Adds up the parents as the logged-in player has them, so values of 1200 and 800 give 2000. A
  // parent without a plant adds nothing.
  for (int32_t parent : PlantCfg->FormulaPlantID) {
    Ref<PlantData> plant = CurPlayer()->PlantDataMgr->GetPlantData(parent);
    if (plant) sum += plant->FightVal;
  }
  return sum;
}

uint32_t PlantData::GetFashionID() const {
  return CurPlayer() ? CurPlayer()->FashionData->GetPlantWearingFashionId(static_cast<uint32_t>(PlantID)) : 0;
}
int32_t PlantData::GetModelID() const {
  auto fashion = static_cast<int32_t>(GetFashionID());
  int32_t model = FashionTables().GetPlantMaxMergeLvFashionModelID(fashion);
  // Without a model from the fashion tables the plant shows that of its own row.
  if (model != 0) return model;
  return PlantCfg ? static_cast<int32_t>(PlantCfg->ModelID) : 0;
}

// --- rows for its present state

Ptr<const ResDef::PlantUpLvCostConfig> PlantData::GetUpLvCostConfigByLevel() const {
  return PlantTables().GetUpLvCostConfigByLevel(PlantLevel);
}
int32_t PlantData::GetUpLvCostLvUpChipNum(int32_t deltaLvCnt) const {
  return PlantTables().GetUpLvCostLvUpChipNum(PlantLevel, deltaLvCnt);
}
int32_t PlantData::GetUpLvCostLvUpBlueprintNum(int32_t deltaLvCnt) const {
  return PlantTables().GetUpLvCostLvUpBlueprintNum(PlantLevel, deltaLvCnt);
}
Ptr<const ResDef::PlantUpLevelConfig> PlantData::GetNormalPlantNextUpLvConfig() const {
  // None at the highest level, where no further row follows.
  return PlantTables().GetPlantUpLevelConfig(PlantID, PlantLevel + 1);
}
Ptr<const ResDef::PlantUpStarConfig> PlantData::GetNormalPlantUpStarConfig() const {
  return PlantTables().GetPlantUpStarConfig(PlantID, PlantStar);
}
Ptr<const ResDef::PlantUpStarConfig> PlantData::GetNormalPlantUpNextStarConfig() const {
  return PlantTables().GetPlantUpStarConfig(PlantID, PlantStar + 1);
}
Ptr<const ResDef::StarQualityConfig> PlantData::GetPlantStarQltyConfig() const {
  return PlantTables().GetStarQualityCfg(static_cast<uint32_t>(PlantStar));
}
Ptr<const ResDef::StarQualityConfig> PlantData::GetPlantNextStarQltyConfig() const {
  return PlantTables().GetStarQualityCfg(static_cast<uint32_t>(PlantStar) + 1);
}
int32_t PlantData::GetHybridPlantMaxLv() const { return PlantTables().GetHybridPlantMaxLv(PlantID); }
Ptr<const ResDef::PlantHybridUpLevelConfig> PlantData::GetHybridCurUpLevelConfig() const {
  return PlantTables().GetHybridUpLevelConfigByPlantId(PlantID, PlantLevel);
}

int32_t PlantData::CurLvMaxChipNum() const {
  // The cost rows go by level alone and not by plant, so a hybrid has to be kept out here.
  Ptr<const ResDef::PlantUpLvCostConfig> cost = IsNormal() ? GetUpLvCostConfigByLevel() : nullptr;
  return cost ? cost->LvUpChipNum : 0;
}
int32_t PlantData::CurStarMaxChipNum() const {
  Ptr<const ResDef::PlantUpStarConfig> star = IsNormal() ? GetNormalPlantUpStarConfig() : nullptr;
  return star ? star->LvStarChipNum : 0;
}
bool PlantData::IsNormalPlantUpStar() const {
  Ptr<const ResDef::PlantUpStarConfig> star = GetNormalPlantUpStarConfig();
  // The level must be exactly the limit of the present star: with a MaxLevel of 30 it is true at
  // 30 and false at 29. At the last star it is false at any level, because the next row is
  // missing.
  return star && GetNormalPlantUpNextStarConfig() && PlantLevel == static_cast<int32_t>(star->MaxLevel);
}
