// How strong plants are: by their level and stars, and by all that strengthens them. What they give to each other.
#include "base/number.h"
#include "config/rows/plant.h"
#include "config/rows/plant_growth.h"
#include "config/rows/title.h"
#include "game/player/current_player.h"
#include "game/player/plants/plant_attr_sources.h"
#include "game/player/plants/plant_data_mgr.h"
#include "game/tables/plant_config_mgr.h"

using Type = GameActorAttrData::Type;

namespace {
void SetWhole(GameActorAttrData& attributes, Type type, float value) {
  attributes.Set(ToInt(type), ToInt32(value));
}
}  // namespace

// Works out the attributes now, one level and one star higher together, so that they can be compared.
void PlantData::RefreshAttrData() {
  // Cleared before the work, so that an ask for this plant's values in the meantime gets the
  // stored ones and doesn't start the work again.
  m_attrDataDirty = false;
  // A plant at level 0 counts as level 1 here: its current values are those of level 1, and the
  // next ones those of level 2.
  m_nextLvAttrData = UpdateAttr(std::max(PlantLevel, 1) + 1, PlantStar, true);
  m_nextStarAttrData = UpdateAttr(PlantLevel, PlantStar + 1, true);
  m_curAttrData = UpdateAttr(std::max(PlantLevel, 1), PlantStar, true);  // last: it tells what is inherited now
}
float PlantData::GetAttrValue(int32_t type) {
  if (m_attrDataDirty) RefreshAttrData();
  return m_curAttrData.GetAttr(type);
}
float PlantData::GetNextLvAttrValue(int32_t type) {
  if (m_attrDataDirty) RefreshAttrData();
  return m_nextLvAttrData.GetAttr(type);
}
float PlantData::GetNextStarAttrValue(int32_t type) {
  if (m_attrDataDirty) RefreshAttrData();
  return m_nextStarAttrData.GetAttr(type);
}
GameActorAttrData PlantData::GetNoInheritanceAttrData() {
  // Worked out anew at each call and not stored. Without inheritance the two ShowInherit values
  // stay untouched.
  return UpdateAttr(std::max(PlantLevel, 1), PlantStar, false);
}

GameActorAttrData PlantData::UpdateAttr(int32_t plantLv, int32_t plantStar, bool calInheritance) {
  if (!PlantCfg) return {};
  // The star and the inheritance flag mean nothing to a hybrid. It takes its parents' values from
  // GetAttrValue, which hold their share of the player's attributes.
  if (IsHybrid()) return HybridAttr(plantLv);
  return IsNormal() ? NormalAttr(plantLv, plantStar, calInheritance) : GameActorAttrData();
}

// Works in stages, each on the result of the one before: first the plant's own rows, weapon,
// stars, group gifts and engraving, then the share of the player's attributes, then runes, beasts
// and league skills, and at the end the grid ratio. Moving a source to another stage changes what
// it is applied to.
GameActorAttrData PlantData::NormalAttr(int32_t level, int32_t star, bool inherits) {
  Ref<PlayerData> player = CurPlayer();
  ActorAttrImpactMgr impacts;
  impacts.AddAttrImpact(PlantCfg->BeginAttrList);
  impacts.AddAttrImpact(PlantTables().GetPlantLvUpAttrConfig(PlantID, level));
  if (player) PlantAttrSources::Ask(PlantAttrSource::Weapon, *this, impacts);
  for (Ptr<const ResDef::PlantUpStarConfig> row : PlantTables().GetAllPlantUpStarConfig(PlantID, star)) {
    // Comes before the row's own attributes are added, so a coefficient works on what has been
    // gathered up to here, but not on the UpStarAttr of its own row.
    impacts.MulitImpact(row->GrowthCoefficient);
    impacts.AddAttrImpact(row->UpStarAttr);
  }
  if (player) {
    // Added after the star coefficients, which therefore don't touch these gifts. The groups
    // follow the present levels of the plants that give, even when `level` is one higher for a
    // comparison.
    for (const auto& group :
         player->PlantDataMgr->GetPlantExtraGlobalAttrList(PlantCfg->MagicType, PlantCfg->GridCnt)) {
      impacts.AddAttrImpact(group.attrData);
    }
  }
  PlantAttrSources::Ask(PlantAttrSource::Engraving, *this, impacts);
  GameActorAttrData attributes;
  // Must come before the inheritance, which reads its ratios from the finished attributes.
  impacts.RefreshFinalAttr(attributes);

  if (inherits && player) {
    const GameActorAttrData& own = *player->AttrData;
    // With a ratio of 0.2, a player's attack of 1000 and a QualityRatio of 1.5 the plant inherits
    // 300.
    float atk = attributes.GetAttr(Type::InheritAttackRatio) * own.GetAttr(Type::Atk) * PlantCfg->QualityRatio;
    float hp = attributes.GetAttr(Type::InheritAHpRatio) * own.GetAttr(Type::Hp) * PlantCfg->QualityRatio;
    // The shown share includes the grid ratio because the total is multiplied by it further down.
    // With a GridRatio of 2 the 300 from above are shown as 600, which is what they add to the
    // final attack if nothing on top changes them.
    ShowInheritAtkVal = atk * PlantCfg->GridRatio;
    ShowInheritHpVal = hp * PlantCfg->GridRatio;
    SetWhole(attributes, Type::Atk, attributes.GetAttr(Type::Atk) + atk);
    SetWhole(attributes, Type::Hp, attributes.GetAttr(Type::Hp) + hp);
  }

  // Gathered apart from the first impacts, because these are applied to attributes that already
  // hold the inherited share.
  ActorAttrImpactMgr onTop;
  PlantAttrSources::Ask(PlantAttrSource::Runes, *this, onTop);
  PlantAttrSources::Ask(PlantAttrSource::Beasts, *this, onTop);
  PlantAttrSources::Ask(PlantAttrSource::LeagueSkills, *this, onTop);
  onTop.RefreshFinalAttr(attributes);
  // Last, so that the ratio covers everything gathered before, the sources on top included. Only
  // attack and hit points are scaled.
  SetWhole(attributes, Type::Atk, attributes.GetAttr(Type::Atk) * PlantCfg->GridRatio);
  SetWhole(attributes, Type::Hp, attributes.GetAttr(Type::Hp) * PlantCfg->GridRatio);
  return attributes;
}

// A hybrid gets a share of its parents' present attributes, once for each row up to its level.
GameActorAttrData PlantData::HybridAttr(int32_t level) const {
  constexpr int32_t kAdds = ToInt(ResDef::ActorAttrAddType::ABSOLUTE_VAL);
  GameActorAttrData attributes;
  // Without a manager there is nobody to ask for the parents, so the attributes stay empty.
  if (!m_curDataMgr) return attributes;
  ActorAttrImpactMgr impacts;
  impacts.AddAttrImpact(PlantCfg->BeginAttrList);
  for (Ptr<const ResDef::PlantHybridUpLevelConfig> row :
       PlantTables().GetAllHybridUpLevelConfigByPlantId(PlantID, level)) {
    for (const ResDef::HybridInheritAttrData& each : row->InheritAttr) {
      // Given once for the row, whether the parents are there or not.
      if (each.ExtraAttrVal > 0) impacts.AddAttrImpact(each.AttrId, kAdds, static_cast<float>(each.ExtraAttrVal));
    }
    for (size_t i = 0; i < 2; ++i) {
      Ref<PlantData> parent = m_curDataMgr->GetPlantData(PlantCfg->FormulaPlantID[i]);
      // A missing parent only loses its own share; the other one still counts.
      if (!parent || !parent->PlantCfg) continue;
      for (const ResDef::HybridInheritAttrData& each : row->InheritAttr) {
        // The first parent uses the first factor, the second the other. With attacks of 1000 and
        // 800 and factors of 0.15 and 0.1 a row adds 150 + 80 = 230, and two such rows 460.
        // GetAttrValue brings an outdated parent up to date first.
        float share = parent->GetAttrValue(each.AttrId) * (i == 0 ? each.FormulaPlantId1 : each.FormulaPlantId2);
        // Made whole for each row and parent, so fractions don't add up over the rows: 3.3 in two
        // rows gives 6 and not 6.6.
        impacts.AddAttrImpact(each.AttrId, kAdds, static_cast<float>(ToInt32(share)));
      }
    }
  }
  impacts.RefreshFinalAttr(attributes);
  return attributes;
}

void PlantDataMgr::UpdatePlantAttrData() {
  UpdatePlantExtraGlobalAttrData();
  // Marks all plants, not just the changed ones, since a hybrid depends on its parents as well.
  // Plants that are made later start out marked.
  for (const auto& [id, plant] : m_dicPlantData) plant->UpdateAttrData();
}

// --- what reaches whole groups of plants

void GiveOfPlants(const PlantDataMgr& plants, const PlantAttrSources::Give& give) {
  for (const auto& [id, each] : plants.All()) {
    const auto& plant = each;  // clang lets no lambda capture a part of a pair
    auto share = [&](const auto& row) {
      // Passes the element and the cells of the giver; which of them counts is decided by the
      // target when the gift is stored.
      give({row->ExtraAttrTarget, plant->PlantCfg->MagicType, plant->PlantCfg->GridCnt, row->ExtraAttr});
    };
    if (plant->IsHybrid() && plant->PlantLevel >= 1) {
      // A hybrid gives just the row of its present level, whereas a normal plant gives all rows
      // that the tables return for its level and, from the first star on, for its stars.
      if (auto row = plant->GetHybridCurUpLevelConfig()) share(row);
      continue;
    }
    for (auto row : PlantTables().GetAllUnlockAttrByLevel(id, plant->PlantLevel)) share(row);
    if (plant->PlantStar < 1) continue;
    for (auto row : PlantTables().GetAllPlantUpStarConfig(id, plant->PlantStar)) share(row);
  }
}

void PlantDataMgr::RefreshPlantExtraGlobalAttrData() {
  using enum ResDef::ExtraAttrTargetType;
  m_plantExtraAttrDataDirty = false;
  m_plantExtraGlobalAttrDatas.clear();
  PlantAttrSources::AskAllGroups(*this, [this](const PlantAttrSources::Gift& gift) {
    auto target = static_cast<uint8_t>(gift.Target);
    if (target == 0) return;
    // Keeps only the number that the target is compared by. A gift from a plant of element 3 with
    // 4 cells is stored with 4 if it is for the same grid type, and with 3 if it is for the same
    // element.
    uint32_t param = target == ToInt(SAME_ESSENCE_TYPE) ? gift.MagicType
                     : target == ToInt(SAME_GRID_TYPE)  ? gift.GridCnt
                                                        : 0;
    ExtraGlobalAttrData::AddTo(m_plantExtraGlobalAttrDatas, target, static_cast<int32_t>(param), gift.Impacts);
  });
}
List<ExtraGlobalAttrData> PlantDataMgr::GetPlantExtraGlobalAttrList(uint32_t MagicType, uint32_t GridCnt) {
  using enum ResDef::ExtraAttrTargetType;
  // The mark is not set at the start, so the list stays empty until somebody has called for an
  // update.
  if (m_plantExtraAttrDataDirty) RefreshPlantExtraGlobalAttrData();
  List<ExtraGlobalAttrData> reaching;
  for (const ExtraGlobalAttrData& group : m_plantExtraGlobalAttrDatas) {
    auto param = static_cast<uint32_t>(group.extraParam);
    if (group.extraType == ToInt(SAME_ALL_PLANT) ||
        (group.extraType == ToInt(SAME_GRID_TYPE) && param == GridCnt) ||
        (group.extraType == ToInt(SAME_ESSENCE_TYPE) && param == MagicType)) {
      reaching.push_back(group);
    }
  }
  return reaching;
}
