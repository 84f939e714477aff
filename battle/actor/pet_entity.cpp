/*
 * Sets up a pet from the player's record of it and its table rows. Either may be missing, and the
 * pet then does without what would come from there. AfterCreated adds the caster and components,
 * and SetPetConfig, which needs that caster, gives the pet its skill and builds.
 */
#include "battle/actor/pet_entity.h"

#include "base/format.h"
#include "battle/actor/actor_add_mp_cmpt.h"
#include "battle/actor/actor_data.h"
#include "battle/ai/ai_cmpt.h"
#include "battle/config/config_set.h"
#include "battle/config/monster_config_mgr.h"
#include "battle/config/param_config_mgr.h"
#include "battle/config/pet_config_mgr.h"
#include "battle/frame/battle_context.h"
#include "battle/player/battle_pet_entity_mgr.h"
#include "battle/player/battle_player.h"
#include "battle/player/gp_skill_temp_data.h"
#include "battle/player/plant_entity_attr_helper.h"
#include "battle/shot/skill_entity_impact_cmpt.h"
#include "battle/skill/skill_caster.h"

namespace BattleCore {

int32_t PetEntity::GetAITaskID() const { return Context().cfg->Param.GetIntParam(FuncIdDef::PlayerAIID); }

uint32_t PetEntity::GetPetSkillID() const { return m_petConfig ? m_petConfig->SkillId : 0; }

bool PetEntity::IsDead() const { return Data->Hp() < 1; }

bool PetEntity::OnCreate() {
  m_basePetData = OwnPlayer->m_petEntityMgr->GetPetBaseData(PetID());
  return true;
}

bool PetEntity::OnInitActorAttr() {
  const PetCreateParam& param = *CreateData.m_petCreateParam;
  m_petConfig = Context().cfg->Pet.GetPetBaseConfig(PetID());
  // The create parameters are the base that the helper works on. The refresh has to follow the
  // helper, and the starting health comes last because it builds on the refreshed attributes.
  Data->BaseData() = param.m_baseAttrData;
  if (m_petConfig && m_basePetData) {
    PetEntityAttrHelper::InitNormalPetAttr(*OwnPlayer, *Data, *m_petConfig, *m_basePetData);
  }
  Data->RefreshAttr();
  Data->InitHpWithBonus(OwnPlayer->m_GPSkillTempData->m_petAddMaxHpRatio, param.m_residueHp);
  return true;
}

void PetEntity::InitModelAttr() {
  const ConfigSet& cfg = *Context().cfg;
  // Set before the lookups, so a pet without a show row or model has it too.
  ConfigData.m_diedDestroyTime = cfg.Param.GetFloatParam(FuncIdDef::PlayerEntityDiedDestroyTime);
  const PetShowConfig* show = cfg.Pet.GetPetShowCfg(PetID());
  if (!show) return;
  const ModelConfig* model = cfg.Model.GetModelConfig(show->ModelID);
  if (!model) {
    Context().Report(ReportLevel::Fatal, Format("找不到模型配置表! modelID:{0}", show->ModelID));
    return;
  }
  ConfigData.SetModel(*model);
  ConfigData.SetGrabWeaponHeight(model->GrabWeaponHeight);
}

void PetEntity::AfterCreated() {
  // In the skill editor the pet gets neither this component nor AI, and SetPetConfig adds no skill
  // either.
  if (!Context().IsSkillEditor) AddCmpt<ActorAddMpCmpt>();
  AddCmpt<SkillEntityImpactCmpt>();
  AddSkillCaster();
  if (!Context().IsSkillEditor) AddCmpt<AICmpt>();
  AddPlayerCmpt();
}

void PetEntity::SetPetConfig() {
  if (Context().IsSkillEditor) return;
  WeaponSkillId = GetPetSkillID();
  Caster->AddAutoCasterHelper();
  Caster->AutoCaster()->AddSkill(WeaponSkillId);
  Caster->AutoCaster()->SetActive(true, FP::Zero);
  if (m_petConfig) AddBuild(m_petConfig->BuildId, 0);
  // A pet that the player doesn't own keeps its skill and basic build but gets none of the builds
  // that stars unlock.
  if (!m_basePetData) return;
  RowList<PetSkillUnlockConfig> unlocked;
  Context().cfg->Pet.GetCurPetUnlockBuildCfgs(PetID(), m_basePetData->StarLv, unlocked);
  for (const PetSkillUnlockConfig* each : unlocked) AddBuild(each->BuildID, 0);
}

// Damage is booked under the pet's ID, not under the actor's.
void PetEntity::RecordDamage(const DamageInfo& damage, int32_t monsterType) {
  OwnPlayer->m_petEntityMgr->RecordPetDamage(PetID(), damage, monsterType);
}

}  // namespace BattleCore
