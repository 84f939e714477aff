/*
 * Works out the attributes of a plant or pet from config rows and from what its player brought.
 * Impacts are first collected, then RefreshFinalAttr turns them into numbers; the player's share,
 * the ratio for cells and the merge bonus are applied to those numbers afterwards, so the order of
 * the steps decides the result. GetPlantAttr picks the way for normal plants or for hybrids, and a
 * hybrid runs much of the normal way again for each parent its player owns.
 */
#include "battle/player/plant_entity_attr_helper.h"

#include "base/format.h"
#include "battle/actor/actor_data.h"
#include "battle/config/battle_plant_cfg_mgr.h"
#include "battle/config/board.h"
#include "battle/config/config_set.h"
#include "battle/config/pet_config_mgr.h"
#include "battle/config/player.h"
#include "battle/config/player_config_mgr.h"
#include "battle/config/res_dictionary.h"
#include "battle/frame/battle_context.h"
#include "battle/player/battle_plant_mgr.h"
#include "battle/player/battle_player.h"
#include "battle/player/player_manager.h"

namespace BattleCore {
namespace {

const ConfigSet& Cfg(const BattlePlayer& player) { return *player.Context().cfg; }

void AddEach(ActorAttrImpactMgr& impacts, const auto& rows) {
  for (const auto& row : rows) impacts.AddAttrImpact(row);
}

// Summed in 64 bits, so that seven large values can't overflow. A negative value can cancel out a
// positive one.
bool HasAttack(const ActorAttrData& attr) {
  int64_t sum = 0;
  for (int32_t attack :
       {attr.Atk, attr.PhysicalAtk, attr.PoisonAtk, attr.WaterAtk, attr.FireAtk, attr.SoilAtk, attr.ThunderAtk}) {
    sum += attack;
  }
  return sum > 0;
}

// The factors apply one after the other.
void InheritFromPlayer(const BattlePlayer& player, ActorAttrData& attr, FP attackRatio, FP hpRatio, FP quality) {
  const ActorAttrData& own = player.CreateParam().m_baseAttrData;
  // A player's attack of 50 with a ratio of a half and a quality of 1 adds 25 to what the plant
  // has already.
  if (HasAttack(own)) attr.Atk += (own.Atk * attackRatio * quality).AsInt();
  if (own.Hp > 0) attr.Hp += (own.Hp * hpRatio * quality).AsInt();
}

// Only attack and health depend on the cells; the other attributes stay as they are.
void ScaleByCells(ActorAttrData& attr, FP ratio) {
  attr.Atk = (attr.Atk * ratio).AsInt();
  attr.Hp = (attr.Hp * ratio).AsInt();
}

void AddExcAttr(const BattlePlayer& player, const BattleBasePlantData& plant, ActorAttrImpactMgr& impacts) {
  if (!plant.HasExcData) return;
  const PlantExcConfigMgr& cfg = Cfg(player).PlantExc;
  if (const auto* row = cfg.GetPlantExcWeaponBaseConfig(plant.PlantId)) AddEach(impacts, row->PlantAttr);
  // Looked up by the weapon's level alone, so plants with weapons of the same level share this
  // row, unlike the other two.
  if (const auto* row = cfg.GetPlantExcWeaponUpLevelConfig(plant.ExcData.Level)) AddEach(impacts, row->PlantAttr);
  if (const auto* row = cfg.GetPlantExcStarCfgByPlantId(plant.PlantId, plant.ExcData.StarLv)) {
    AddEach(impacts, row->PlantAttr);
  }
}

void AddEngravings(const BattlePlayer& player, int32_t plantID, ActorAttrImpactMgr& impacts) {
  for (const BattleEngraveData& engraving : player.CreateParam().EngraveData) {
    const auto& plants = engraving.PlantList;
    // The plant gets the bonus of each engraving that lists it, so several can add up.
    if (std::find(plants.begin(), plants.end(), plantID) == plants.end()) continue;
    const auto* row = Cfg(player).KeYin.GetElementEngraveLevelCfgByEngraveID(engraving.EngraveID, engraving.Level);
    if (row) AddEach(impacts, row->PlantAttrList);
  }
}

}  // namespace

// Values that the plant begins with are multiplied by all stars; what a star adds, only by the later stars.
std::optional<ActorAttrImpactMgr> PlantEntityAttrHelper::CreatePlantAttr(const BattlePlayer& player,
                                                                         const PlantConfig& row,
                                                                         const BattleBasePlantData& plant) {
  // An empty first entry means that the plant has no values to begin with. Levels, stars and
  // engravings are then left out too.
  if (row.BeginAttrList[0].DataType == ActorAttrDataType::None) return {};
  ActorAttrImpactMgr impacts;
  impacts.AddAttrImpact(row.BeginAttrList);
  AddEach(impacts, Cfg(player).Plant.GetPlantLvUpAttrConfig(plant.PlantId, plant.Level));
  AddExcAttr(player, plant, impacts);
  for (const PlantUpStarConfig* star : Cfg(player).Plant.GetAllPlantUpStarConfig(plant.PlantId, plant.StarLv)) {
    // The multiplication comes before the star's own bonus. A start of 100 with stars of x1.5 +0
    // and x2 +10 gives 150, then 310; taking the stars in reverse would give 315, so the list's
    // order matters.
    impacts.MulitImpact(star->GrowthCoefficient);
    AddEach(impacts, star->UpStarAttr);
  }
  // From here on bonuses are added after the stars, which therefore don't multiply them.
  AddEngravings(player, plant.PlantId, impacts);
  for (const PlantExtraGlobalAttrData& extra : player.CreateParam().PlantExtraGlobalAttrList) {
    const uint32_t param = extra.extraParam;
    // Type 3 is for all plants, 2 for those that cover as many cells as the parameter says, 1 for
    // those of one kind of magic. Other types add nothing.
    const bool applies = extra.extraType == 3 || (extra.extraType == 2 && param == row.GridCnt) ||
                         (extra.extraType == 1 && param == row.MagicType);
    if (applies) AddEach(impacts, extra.attrData);
  }
  return impacts;
}

void PlantEntityAttrHelper::CalFinalPlantAttr(const BattlePlayer& player, ActorAttrData& attr,
                                              const PlantConfig& row) {
  // The ratios are read from the attributes themselves, so the plant's impacts must have been
  // applied before this call.
  InheritFromPlayer(player, attr, attr.InheritAttackRatio, attr.InheritAHpRatio, row.QualityRatio);
}

void PlantEntityAttrHelper::CalMergePlantAttr(const BattlePlayer& player, ActorAttrData& attr, int32_t plantID,
                                              int32_t mergeLv) {
  const BattlePlantMergeCfg* merge = Cfg(player).Plant.GetItemMergeCfg(plantID, mergeLv);
  if (!merge) return;
  ActorAttrImpactMgr impacts;
  AddEach(impacts, merge->AttrData);
  // Builds on the values that are there: an attack of 100 and a bonus of 7 make 107.
  impacts.RefreshFinalAttr(attr);
}

void PlantEntityAttrHelper::InitNormalPlantAttr(const BattlePlayer& player, ActorAttrData& attr,
                                                const BattleBasePlantData& plant, int32_t mergeLv) {
  const PlantConfig* row = Cfg(player).Plant.GetPlantCfg(plant.PlantId);
  if (!row) {
    player.Context().Report(ReportLevel::Warning, Format("create plant failed: id:{0}", plant.PlantId));
    return;
  }
  if (row->PlantType != BattlePlantType::PLANT_TYPE) return;
  // Cleared only after the checks above, so a plant that is turned away keeps its old values.
  attr.ClearAttr();
  if (const auto impacts = CreatePlantAttr(player, *row, plant)) impacts->RefreshFinalAttr(attr);
  CalFinalPlantAttr(player, attr, *row);

  // A second set of impacts, applied once the player's share is in, so that it starts from values
  // that include this share.
  ActorAttrImpactMgr global;
  for (const FuWenBaseConfig* rune : player.Context().playerMgr->ActiveRunes()) {
    if (rune->MagicType == row->MagicType) AddEach(global, rune->ImpactData);
  }
  AddEach(global, player.CreateParam().GlobalAttrList);
  global.RefreshFinalAttr(attr);
  // Has to stay between the global bonuses, which are scaled, and the merge bonus, which isn't.
  // With an attack of 100, a ratio of a half and a merge bonus of 7 the result is 57.
  ScaleByCells(attr, row->GridRatio);
  CalMergePlantAttr(player, attr, plant.PlantId, mergeLv);
}

void PlantEntityAttrHelper::InitHybridPlantAttr(const BattlePlayer& player, const PlantConfig& hybrid,
                                                ActorAttrImpactMgr& impacts) {
  const BattlePlantCfgMgr& cfg = Cfg(player).Plant;
  AddEach(impacts, hybrid.BeginAttrList);

  OrderedList<ActorAttrData> parents;  // only those that the player has
  for (int32_t plantID : hybrid.FormulaPlantID) {
    const BattleBasePlantData* owned = player.m_plantMgr->GetPlantBaseData(plantID);
    const PlantConfig* row = owned ? cfg.GetPlantCfg(plantID) : nullptr;
    if (!row) continue;
    // A copy, since the player's record must keep its weapon; the hybrid inherits nothing from it.
    BattleBasePlantData unarmed = *owned;
    unarmed.HasExcData = false;
    ActorAttrData attr;
    if (const auto own = CreatePlantAttr(player, *row, unarmed)) own->RefreshFinalAttr(attr);
    CalFinalPlantAttr(player, attr, *row);
    ScaleByCells(attr, row->GridRatio);
    // Parents count as fully merged, whatever is on the board. Runes and the player's global
    // bonuses are left out of their values.
    CalMergePlantAttr(player, attr, plantID, cfg.GetNormalPlantMaxLevel());
    parents.Add(attr);
  }

  RowList<PlantHybridUpLevelConfig> levels;
  cfg.GetAllHybridUpLevelConfigByPlantId(hybrid.PlantID, player.m_plantMgr->GetHybridPlantLevel(hybrid.PlantID),
                                         levels);
  const auto add = [&](const HybridInheritAttrData& inherit, FP value) {
    impacts.AddAttrImpact(static_cast<ActorAttrDataType>(inherit.AttrId), ActorAttrAddType::ABSOLUTE_VAL, value);
  };
  for (const PlantHybridUpLevelConfig* level : levels) {
    // Outside the loop over the parents, so that it is added once for each level row, even when
    // the player owns no parent.
    for (const HybridInheritAttrData& inherit : level->InheritAttr) {
      if (inherit.ExtraAttrVal > 0) add(inherit, inherit.ExtraAttrVal);
    }
    // When the player has only one of the parents, it counts as the first one.
    for (int32_t i = 0; i < parents.Count(); ++i) {
      for (const HybridInheritAttrData& inherit : level->InheritAttr) {
        const FP value = parents[i].GetAttr(static_cast<ActorAttrDataType>(inherit.AttrId));
        // FormulaPlantId1 and FormulaPlantId2 are used as factors here, not as IDs. Parents with
        // attacks of 100 and 300 and factors of 0.5 and 0.1 add 50 and 30. Each level row adds its
        // shares to those of the others.
        add(inherit, value * (i == 0 ? inherit.FormulaPlantId1 : inherit.FormulaPlantId2));
      }
    }
  }
}

ActorAttrData PlantEntityAttrHelper::GetPlantAttr(const BattlePlayer& player, const BattleBasePlantData& plant,
                                                  int32_t mergeLv) {
  ActorAttrData attr;
  const PlantConfig* row = Cfg(player).Plant.GetPlantCfg(plant.PlantId);
  if (!row) return attr;
  // Of `plant`, a hybrid uses only the ID: its level comes from the plant manager, and stars and
  // merge level have no influence.
  if (row->PlantType == BattlePlantType::HYBRID_PLANT_TYPE) {
    ActorAttrImpactMgr impacts;
    InitHybridPlantAttr(player, *row, impacts);
    impacts.RefreshFinalAttr(attr);
  } else {
    InitNormalPlantAttr(player, attr, plant, mergeLv);
  }
  return attr;
}

void PetEntityAttrHelper::InitNormalPetAttr(const BattlePlayer& player, ActorData& data, const PetBaseConfig& row,
                                            const BattleBasePetData& pet) {
  const PetConfigMgr& cfg = Cfg(player).Pet;
  ActorAttrData attr;
  if (row.InitImpactData[0].DataType != ActorAttrDataType::None) {
    ActorAttrImpactMgr impacts;
    impacts.AddAttrImpact(row.InitImpactData);
    AddEach(impacts, cfg.GetPetLvUpAttrConfig(pet.PetId, pet.Level));
    for (const PetUpStarConfig* star : cfg.GetAllPlantUpStarConfig(pet.PetId, pet.StarLv)) {
      // Unlike a plant's stars, those of a pet only add and never multiply.
      impacts.AddAttrImpact(star->ImpactData);
    }
    for (const PetExtraGlobalAttrData& extra : player.CreateParam().PetExtraGlobalAttrList) {
      const bool sameMagic = static_cast<uint32_t>(extra.extraParam) == row.MagicType;
      // For pets it is type 2 that fits all, where plants use 3.
      if (extra.extraType == 2 || (extra.extraType == 1 && sameMagic)) AddEach(impacts, extra.attrData);
    }
    impacts.RefreshFinalAttr(attr);
  }
  if (const PetUpStarConfig* star = cfg.GetPetUpStarCfg(pet.PetId, pet.StarLv)) {
    // One rate serves for both attack and health. Without a row for the star, the pet takes
    // nothing from its player.
    InheritFromPlayer(player, attr, star->ConversionRate, star->ConversionRate, 1);
    attr.HpCount = 1;
  }
  data.BaseData() = attr;
  data.SetHpCount(attr.HpCount);
}

}  // namespace BattleCore
