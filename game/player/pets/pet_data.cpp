/*
 * Holds the state of one pet, finds the table rows that fit it and works out its attributes.
 * Server entries go through Update, which sets id, level and star and marks the attributes as
 * stale. The first attribute question after that computes three sets together: now, next level and
 * next star. Gifts from the player's pets come from PetDataMgr, which in turn reads the level and
 * star kept here.
 */
#include "game/player/pets/pet_data.h"

#include "base/number.h"
#include "config/rows/pet.h"
#include "game/player/actor_helper.h"
#include "game/player/current_player.h"
#include "game/player/pets/pet_data_mgr.h"
#include "game/tables/pet_config_mgr.h"
#include "game/tables/plant_config_mgr.h"
#include "proto/chapter_result.h"
#include "proto/pet.h"
#include "proto/role.h"

void PetData::InitPetData(Ptr<const ResDef::PetBaseConfig> row) {
  // Without a base row the pet stays as it was; without a show row it gets its name, quality and
  // element but keeps its former pictures.
  if (!row) return;
  PetId = row->PetID;
  PetName = row->PetName;
  PetQuality = static_cast<uint32_t>(row->Quality);
  PetMagicType = static_cast<ResDef::SkillMagicType>(row->MagicType);
  Ptr<const ResDef::PetShowConfig> look = PetTables().GetPetShowCfg(PetId);
  if (!look) return;
  PetIcon = look->Icon;
  PetHeadIcon = look->PetHeadIcon;
  ModelID = look->ModelID;
  CardIcon = look->CardIcon;
}

void PetData::Update(uint32_t id, uint32_t level, uint32_t star) {
  PetId = id;
  PetLevel = level;
  PetStar = star;
  // Being named in a server entry is what makes a pet owned; pets built from the tables alone stay
  // inactive.
  IsActive = true;
  ViewStarCount = ActorHelper::GetPlantStarViewCount(star);
  NextViewStarCount = ActorHelper::GetPlantStarViewCount(star + 1);
  UpdateAttrData();
}
void PetData::UpdatePetData(const net::CSPetEntry& entry) {
  Update(entry.PetID, entry.Level, entry.Star);
  FightValue = entry.FightVal;
}
void PetData::UpdatePetData(const net::CSFinChapterPetEntry& entry) {
  Update(static_cast<uint32_t>(entry.PetID), static_cast<uint32_t>(entry.PetLv),
         static_cast<uint32_t>(entry.PetStar));
  // Must follow Update: the base row is looked up by PetId, which Update has just set. The other
  // order would fetch the row of the former id.
  InitPetData(GetBaseConfig());
}
void PetData::UpdatePetData(const net::CSShowPetEntry& entry) {
  Update(entry.PetID, entry.Lv, entry.StarLv);
  InitPetData(GetBaseConfig());
}

bool PetData::CanActive() const {
  Ptr<const ResDef::PetBaseConfig> row = GetBaseConfig();
  // An ActiveItemID of 0 means that no item wakes this pet, so it is ruled out before the bag is
  // asked.
  return row && !IsActive && row->ActiveItemID != 0 &&
         ActorHelper::HasItems(row->ActiveItemID, row->ActiveItemCnt);
}
bool PetData::CheckCanShow() const {
  Ptr<const ResDef::PetBaseConfig> row = GetBaseConfig();
  // ShowType 0 is shown to everybody; a pet of another type stays hidden until it is owned or can
  // be woken.
  return row && (row->ShowType == 0 || IsActive || CanActive());
}
bool PetData::CheckIsMaxStar() const { return !GetPetNextUpStarCfg(); }
// The top is where the next row is missing: if the cost rows end at 60, level 60 is the maximum.
// The table is asked by level alone, so the limit is the same for all pets.
bool PetData::CheckIsMaxLv() const { return !PetTables().GetPetLvUpCostCfg(static_cast<int32_t>(PetLevel) + 1); }

Ptr<const ResDef::PetBaseConfig> PetData::GetBaseConfig() const { return PetTables().GetPetBaseCfg(PetId); }
ResDef::PetUpLevelConfig PetData::GetPetLevelCfg() const { return PetTables().GetPetUpLvCfg(PetId, ShownLevel()); }
Ptr<const ResDef::PetUpStarConfig> PetData::GetPetUpStarCfg() const {
  return PetTables().GetPetUpStarCfg(PetId, PetStar);
}
Ptr<const ResDef::PetUpStarConfig> PetData::GetPetNextUpStarCfg() const {
  return PetTables().GetPetUpStarCfg(PetId, PetStar + 1);
}
Ptr<const ResDef::PetLvUpCostConfig> PetData::GetPetLvUpCostCfg() const {
  return PetTables().GetPetLvUpCostCfg(static_cast<int32_t>(PetLevel));
}
Ptr<const ResDef::StarQualityConfig> PetData::GetPetStarQltyConfig() const {
  return PlantTables().GetStarQualityCfg(PetStar);
}
Ptr<const ResDef::StarQualityConfig> PetData::GetPetNextStarQltyConfig() const {
  return PlantTables().GetStarQualityCfg(PetStar + 1);
}
Ptr<const ResDef::PetShowConfig> PetData::GetPetShowCfg() const { return PetTables().GetPetShowCfg(PetId); }

// --- attributes

int32_t PetData::ShownLevel() const { return std::max(static_cast<int32_t>(PetLevel), 1); }

// Changes elsewhere, in the player's own attributes or in other pets, go unnoticed here. Whoever
// makes them must see that UpdateAttrData is called, or the old values stay.
void PetData::RefreshAttrData() {
  m_attrDataDirty = false;
  m_curAttrData = UpdateAttr(ShownLevel(), PetStar, true);
  // Each preview changes one thing only. For a pet at level 0 ShownLevel gives 1, so "now" is
  // level 1 and "next" is level 2.
  m_nextLvAttrData = UpdateAttr(ShownLevel() + 1, PetStar, true);
  m_nextStarAttrData = UpdateAttr(ShownLevel(), PetStar + 1, true);
}
float PetData::GetAttrValue(int32_t type) {
  if (m_attrDataDirty) RefreshAttrData();
  return m_curAttrData.GetAttr(type);
}
float PetData::GetNextLvAttrValue(int32_t type) {
  if (m_attrDataDirty) RefreshAttrData();
  return m_nextLvAttrData.GetAttr(type);
}
float PetData::GetNextStarAttrValue(int32_t type) {
  if (m_attrDataDirty) RefreshAttrData();
  return m_nextStarAttrData.GetAttr(type);
}
GameActorAttrData PetData::GetNoInheritanceAttrData() const { return UpdateAttr(ShownLevel(), PetStar, false); }
GameActorAttrData PetData::GetExAttrData() const { return ExAttr(ShownLevel()); }
GameActorAttrData PetData::GetNextLvExAttrData() const { return ExAttr(ShownLevel() + 1); }

// What all pets of the player give to this one.
void PetData::AddGifts(ActorAttrImpactMgr& impacts, int32_t level, uint32_t star) const {
  // Passing PetId lets the manager count this pet, itself among the givers, at the level and star
  // asked for instead of its present ones.
  for (const ExtraGlobalAttrData& group : PetDataMgr::Instance().GetPetExtraGlobalAttrListByLevel(
           PetMagicType, static_cast<uint32_t>(level), star, PetId)) {
    impacts.AddAttrImpact(group.attrData);
  }
}

GameActorAttrData PetData::UpdateAttr(int32_t level, uint32_t star, bool inherits) const {
  using Type = GameActorAttrData::Type;
  ActorAttrImpactMgr impacts;
  if (Ptr<const ResDef::PetBaseConfig> row = GetBaseConfig()) impacts.AddAttrImpact(row->InitImpactData);
  impacts.AddAttrImpact(PetTables().GetPetLvUpAttrConfig(PetId, level));
  for (Ptr<const ResDef::PetUpStarConfig> row : PetTables().GetAllPetUpStarConfig(PetId, star)) {
    impacts.AddAttrImpact(row->ImpactData);
  }
  AddGifts(impacts, level, star);
  GameActorAttrData attributes;
  impacts.RefreshFinalAttr(attributes);

  // The rate comes from the row of the star asked for, so the next-star preview uses the next
  // star's rate. Without such a row there is no share.
  Ptr<const ResDef::PetUpStarConfig> row = PetTables().GetPetUpStarCfg(PetId, star);
  if (!inherits || !CurPlayer() || !row) return attributes;
  for (Type type : {Type::Atk, Type::Hp}) {
    // Added after RefreshFinalAttr, so the impacts don't raise the share. With 1000 attack on the
    // player, a rate of 0.2 and 350 of the pet's own, the result is 550.
    float share = CurPlayer()->AttrData->GetAttr(type) * row->ConversionRate;
    attributes.Set(ToInt(type), ToInt32(share + attributes.GetAttr(type)));
  }
  return attributes;
}

// Takes only the extra rows for that level and the gifts; base attributes and the player's share
// stay out. The star is the present one, also when the next level is asked for.
GameActorAttrData PetData::ExAttr(int32_t level) const {
  ActorAttrImpactMgr impacts;
  for (Ptr<const ResDef::PetUpLevelConfig> row : PetTables().GetPetLvUpExtraAttrConfig(PetId, level)) {
    impacts.AddAttrImpact(row->ExtraAttr);
  }
  AddGifts(impacts, level, PetStar);
  GameActorAttrData attributes;
  impacts.RefreshFinalAttr(attributes);
  return attributes;
}
