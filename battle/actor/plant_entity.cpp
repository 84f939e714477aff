/*
 * Sets up a plant on the board and keeps its builds in step with the cells around it. The table
 * row and the player's record of the plant are fetched first, and both may be null. Attributes are
 * filled in before the refresh, and SetPlantConfig later adds skills and builds through the caster
 * that AfterCreated made. Of these steps, ProcessGridEffect can be repeated, because it remembers
 * what it added and takes that away first.
 */
#include "battle/actor/plant_entity.h"

#include "battle/actor/actor_add_mp_cmpt.h"
#include "battle/actor/actor_data.h"
#include "battle/actor/skill_attr_cmpt.h"
#include "battle/buff/buff_manger.h"
#include "battle/config/battle_plant_cfg_mgr.h"
#include "battle/config/config_set.h"
#include "battle/config/monster_config_mgr.h"
#include "battle/config/param_config_mgr.h"
#include "battle/frame/battle_context.h"
#include "battle/level/battle_level_logic.h"
#include "battle/move/plant_move_cmpt.h"
#include "battle/player/battle_plant_mgr.h"
#include "battle/player/battle_player.h"
#include "battle/player/game_play_skill_ctrl.h"
#include "battle/player/gp_skill_temp_data.h"
#include "battle/player/grid_effect_data_mgr.h"
#include "battle/player/plant_entity_attr_helper.h"
#include "battle/player/player_manager.h"
#include "battle/shot/skill_entity_impact_cmpt.h"
#include "battle/skill/skill_caster.h"

namespace BattleCore {

bool PlantEntity::OnCreate() {
  m_basePlantData = OwnPlayer->m_plantMgr->GetPlantBaseData(PlantID());
  MaxMergeLv = Context().cfg->Plant.GetItemMaxMergeLv(PlantID());
  return true;
}

bool PlantEntity::OnInitActorAttr() {
  m_plantConfig = Context().cfg->Plant.GetPlantCfg(PlantID());
  Data->BaseData() = PlantCreateData().m_baseAttrData;
  InitBeginAttr();
  // InitBeginAttr must be done by now, or its changes would miss this refresh. The starting health
  // is set after it for the same reason.
  Data->RefreshAttr();
  Data->SetHpCount(1);
  Data->InitHpWithBonus(OwnPlayer->m_GPSkillTempData->m_plantAddMaxHpRatio, PlantCreateData().m_residueHp);
  return true;
}

void PlantEntity::InitBeginAttr() {
  if (!m_plantConfig) return;
  // A hybrid takes its attributes as impacts, while a normal plant has its base data changed by
  // the player's record and the merge level. A normal plant without a record keeps what the create
  // parameters brought.
  if (PlantType() == BattlePlantType::HYBRID_PLANT_TYPE) {
    PlantEntityAttrHelper::InitHybridPlantAttr(*OwnPlayer, *m_plantConfig, Data->RegAttrImpact());
  } else if (m_basePlantData) {
    PlantEntityAttrHelper::InitNormalPlantAttr(*OwnPlayer, Data->BaseData(), *m_basePlantData, MergeLv());
  }
}

void PlantEntity::InitModelAttr() {
  const auto* model = m_plantConfig ? Context().cfg->Model.GetModelConfig(m_plantConfig->ModelID) : nullptr;
  if (!model) return;
  ConfigData.SetModel(*model);
}

bool PlantEntity::OnEnterMap() {
  if (!Context().IsSkillEditor) AddCmpt<ActorAddMpCmpt>();
  return true;
}

// Hits have no effect on a plant without element, because it doesn't get the component for them.
void PlantEntity::AfterCreated() {
  if (GetPlantMagicType() != 0) AddCmpt<SkillEntityImpactCmpt>();
  AddSkillCaster();
  AddPlayerCmpt();
  if (Context().logic->IsDuel()) AddCmpt<PlantMoveCmpt>();
  Event.ActorHpChg.Add<&PlantEntity::OnHpChg>(this);
}

// Takes off the listener that AfterCreated added, which is bound to this plant.
void PlantEntity::OnDestroy() { Event.ActorHpChg.Remove<&PlantEntity::OnHpChg>(this); }

GridGraphData& PlantEntity::GraphData() {
  // Built on the first request and kept; later calls return the same object.
  if (!m_graphData) m_graphData.emplace(Context().cfg->Plant.GetItemGraphData(PlantID()), Context().reporter);
  return *m_graphData;
}

const BattleSpPlantMergeCfg* PlantEntity::SunPlantCfg() const {
  // Both flags have to be 1. Even then the result is null if the table has no row for this merge
  // level.
  const bool isSpecial = m_plantConfig && m_plantConfig->IsSpecialPlant == 1 && m_plantConfig->NotNeedPick == 1;
  return isSpecial ? Context().cfg->Plant.GetSpPlantCfg(PlantID(), MergeLv(), SpPlantFuncType::SP_PLANT_SUN)
                   : nullptr;
}

void PlantEntity::SetPlantConfig() {
  if (Context().IsSkillEditor) return;
  ProcessSkill();
  ProcessGridEffect();
  OwnPlayer->m_gridEffectDataMgr->ProcessFullPlantEffect(*this);
}

void PlantEntity::ProcessSkill() {
  // Comes first because the parents' skills below are added to this helper.
  Caster->AddAutoCasterHelper();
  const bool isHybrid = PlantType() == BattlePlantType::HYBRID_PLANT_TYPE;
  if (isHybrid) {
    for (int32_t formulaPlant : m_plantConfig->FormulaPlantID) {
      const BattleBasePlantData* plant = OwnPlayer->m_plantMgr->GetPlantBaseData(formulaPlant);
      // A parent that the player has no record of adds nothing.
      if (plant) ProcessFormulaPlant(*plant);
    }
  }
  Caster->AutoCaster()->AddSkill(GetPlantSkillID());
  Caster->AutoCaster()->SetActive(true, FP::Zero);
  AddMergeBuilds(PlantID(), MergeLv());
  // A hybrid's level comes from the plant manager, that of a normal plant from the player's
  // record, or 0 if there is none.
  const int32_t level = isHybrid          ? OwnPlayer->m_plantMgr->GetHybridPlantLevel(PlantID())
                        : m_basePlantData ? m_basePlantData->Level
                                          : 0;
  AddPassiveBuilds(PlantID(), level);
  ProcessGamePlaySkill();
}

// A hybrid has the skills and builds of both its parents.
void PlantEntity::ProcessFormulaPlant(const BattleBasePlantData& plant) {
  const auto& cfg = Context().cfg->Plant;
  const PlantConfig* row = cfg.GetPlantCfg(plant.PlantId);
  if (row) Caster->AutoCaster()->AddSkill(row->SkillId);
  // The parents count as fully merged here, whatever the merge level of the hybrid is.
  AddMergeBuilds(plant.PlantId, cfg.GetNormalPlantMaxLevel());
  AddPassiveBuilds(plant.PlantId, plant.Level);
}

void PlantEntity::AddMergeBuilds(int32_t plantID, int32_t mergeLv) {
  // Builds add up over the levels: a plant of merge level 3 gets those of levels 1, 2 and 3, as
  // far as the rows name one.
  for (int32_t level = 1; level <= mergeLv; ++level) {
    const auto* merge = Context().cfg->Plant.GetItemMergeCfg(plantID, level);
    if (merge && merge->BuildID != 0) AddBuild(merge->BuildID, ActorID);
  }
}

void PlantEntity::ProcessGamePlaySkill() {
  GamePlaySkillCtrl& perks = *OwnPlayer->m_gpSkillCtrl;
  // The perks act on the plant's attributes and skills before the change in the number of plants
  // is announced, first to its own player's perks and then to the player manager.
  perks.GamePlaySkillProcessAdjustAttr(*SkillAttr);
  perks.GamePlaySkillProcessSkill(*this);
  perks.PlayerPlantEntityCntChg(this);
  Context().playerMgr->OnPlayerPlantEntityCntChg(*OwnPlayer, this);
}

void PlantEntity::ProcessGridEffect() {
  // Removes just what the last call added, with the same ActorID as source. An ID that was added
  // twice is in the list twice and is removed twice.
  for (uint32_t build : m_curGridEffectAffixIdList) RmvBuild(build, ActorID);
  m_curGridEffectAffixIdList.Clear();
  if (!m_plantConfig) return;
  FlatMap<uint32_t, int32_t> counts;
  const auto links = OwnPlayer->m_gridEffectDataMgr->GetTargetItemLinkDataList(ActorID);  // builds may add links
  for (const GridEffectTargetItemLinkData& link : links) {
    const BattleGridEffectCfg& effect = *link.EffectData->EffectCfg;
    // Counts per effect within this call. With a MaxActiveNum of 2 the third link to the same
    // effect is skipped; 0 means no limit.
    if (effect.MaxActiveNum != 0 && counts.Get(effect.EffectID) >= effect.MaxActiveNum) continue;
    ++counts[effect.EffectID];
    AddBuild(effect.AffixID, ActorID);
    m_curGridEffectAffixIdList.Add(effect.AffixID);
    Context().logic->SendVisualEvent(EntityVisualEvent::LEVEL_ITEM_FUNC_EFF_TRG, ActorID);
  }
}

// Healing doesn't count as a hit and leaves the time alone.
void PlantEntity::OnHpChg(FP, bool isDecrease) {
  if (isDecrease) m_lastBeHitTime = Context().time;
}

bool PlantEntity::CanDragMove() const {
  if (Context().logic->LogicType() == BattleLevelLogicType::ElementTowerType) {
    const FP pause = Context().cfg->Param.GetFloatParam(FuncIdDef::PlantUnderAtkCantMoveTime);
    // The end is included: with a pause of 2 and a hit at time 10, the plant can be moved only
    // after 12. A plant that was never hit passes, because its last hit starts at the lowest
    // number.
    if (pause > FP::Zero && Context().time <= m_lastBeHitTime + pause) return false;
  }
  // Buffs can forbid the move in the other modes as well.
  return BuffMgr->CanOperate();
}

// Damage is booked under PlantID, so plants of the same kind share that key.
void PlantEntity::RecordDamage(const DamageInfo& damage, int32_t monsterType) {
  OwnPlayer->m_plantMgr->RecordPlantDamage(PlantID(), damage, monsterType);
}

}  // namespace BattleCore
