/*
 * Sets up the hero of a player and handles the loss of its health. Attributes and body lengths
 * come from the create parameters and tables, with defaults for a missing weapon skin or gun.
 * OnEnterMap adds the caster and components, and AfterCreated then adds passive builds, the gun
 * and the perks. From then on health changes arrive in OnHpChg, which leads to an automatic
 * revival, an offer to revive or neither.
 */
#include "battle/actor/player_entity.h"

#include "base/format.h"
#include "battle/actor/actor_add_mp_cmpt.h"
#include "battle/actor/actor_data.h"
#include "battle/actor/skill_attr_cmpt.h"
#include "battle/ai/ai_cmpt.h"
#include "battle/config/buff_config_mgr.h"
#include "battle/config/config_set.h"
#include "battle/config/monster_config_mgr.h"
#include "battle/config/param_config_mgr.h"
#include "battle/config/player_config_mgr.h"
#include "battle/core/battle.h"
#include "battle/level/battle_level_logic.h"
#include "battle/move/cobrand_drift_move_cmpt.h"
#include "battle/player/battle_player.h"
#include "battle/player/game_play_skill_ctrl.h"
#include "battle/player/player_entity_mgr.h"
#include "battle/shot/skill_entity_impact_cmpt.h"
#include "battle/skill/skill_caster.h"

namespace BattleCore {

int32_t PlayerEntity::GetAITaskID() const { return Context().cfg->Param.GetIntParam(FuncIdDef::PlayerAIID); }

bool PlayerEntity::OnInitActorAttr() {
  ActorAttrData& start = CreateData.m_playerCreateParam->m_baseAttrData;
  // Start is a reference, so the corrected number of bars also stays in the create parameters.
  if (start.HpCount == 0) start.HpCount = 1;
  Data->BaseData() = start;
  Data->RefreshAttr();
  // This bonus is lost when a buff refreshes the attributes for the first time.
  Data->AttrData().Atk += Data->AttrData().GunAtk;
  // Without a row for the player's level the defense factor stays as it was.
  if (const auto* level = Context().cfg->Buff.GetPlayerExpAttrCfg(OwnPlayer->CreateParam().playerLevel)) {
    Data->DefenseFactor = level->PlayerDefenseFactor;
  }
  return true;
}

void PlayerEntity::InitModelAttr() {
  ConfigData.m_diedDestroyTime = Context().cfg->Param.GetFloatParam(FuncIdDef::PlayerEntityDiedDestroyTime);
  const int32_t wanted = CreateData.m_playerCreateParam->bodyType;
  // Two body types exist here; whatever isn't 2, such as 0 or 3, becomes 1.
  const int32_t bodyType = wanted == 2 ? 2 : 1;
  // This call also sets the model, so it comes before the fire offset is written. The offset is
  // the sum of two lengths: 0.5 for the grip and 0.3 to the muzzle would give 0.8. A length whose
  // row is missing counts as zero.
  const FP grabLength = GrabWeaponLength(bodyType);
  ConfigData.SetFireOffset(grabLength + FirePosLength(bodyType));
}

// Sets the whole body by the model, and returns the length of its weapon.
FP PlayerEntity::GrabWeaponLength(int32_t bodyType) {
  const ConfigSet& cfg = *Context().cfg;
  const int32_t modelId =
      cfg.Param.GetIntParam(bodyType == 1 ? FuncIdDef::DefaultMaleModelID : FuncIdDef::DefaultFemaleModelID);
  const auto* model = cfg.Model.GetModelConfig(modelId);
  if (!model) {
    Context().Report(ReportLevel::Fatal, Format("找不到模型配置表! modelID:{0}, fashionID:{1}", modelId,
                                                CreateData.m_playerCreateParam->fashionID));
    return FP::Zero;
  }
  ConfigData.SetModel(*model);
  ConfigData.SetGrabWeaponHeight(model->GrabWeaponHeight);
  return model->GrabWeaponLen;
}

FP PlayerEntity::FirePosLength(int32_t bodyType) {
  const ConfigSet& cfg = *Context().cfg;
  uint32_t skinId = CreateData.m_playerCreateParam->weaponFashionID;
  // Zero means that no skin is worn. The default is the same gun that ProcessMainGunAttr falls
  // back on.
  if (skinId == 0) skinId = cfg.Param.GetIntParam(FuncIdDef::DefaultGunFashionID);
  // The weapon model depends on the body type too, so one skin can lead to different lengths.
  const uint32_t modelId = cfg.Model.GetFashionModelId(bodyType, skinId);
  if (const auto* weapon = cfg.Model.GetWeaponModelConfig(modelId)) return weapon->FirePosLen;
  Context().Report(ReportLevel::Fatal,
                   Format("找不到武器模型配置表! modelID:{0}, fashionID:{1}", modelId, skinId));
  return FP::Zero;
}

bool PlayerEntity::OnEnterMap() {
  // The context may have no level logic; the hero then gets the normal movement.
  const bool drifts = Context().logic && Context().logic->LogicType() == BattleLevelLogicType::CobrandDrift;
  MoveCmpt = drifts ? AddCmpt<CobrandDriftMoveCmpt>() : AddCmpt<ActorMoveCmpt>();
  AddCmpt<SkillEntityImpactCmpt>();
  AddSkillCaster();
  AddPlayerCmpt();
  // The editor's hero has movement, hit effects and a caster, but doesn't act on its own.
  if (Context().IsSkillEditor) return true;
  AddCmpt<ActorAddMpCmpt>();
  AddCmpt<AICmpt>();
  return true;
}

void PlayerEntity::AfterCreated() {
  if (!Context().IsSkillEditor) {
    ProcessPassiveSkill();
    ProcessMainGunAttr();
    ProcessGamePlaySkill();
  }
  // Added last, so health changes during the steps above don't reach OnHpChg.
  Event.ActorHpChg.Add<&PlayerEntity::OnHpChg>(this);
}

void PlayerEntity::OnDestroy() { Event.RemoveAllListenerByOwner(this); }

void PlayerEntity::ProcessPassiveSkill() {
  // These builds come from the plants that the player brings into the battle, whether or not one
  // of them stands on the board.
  for (const auto& plant : OwnPlayer->HybridPlantDatas) AddPassiveBuilds(plant.PlantID, plant.PlantLevel);
  for (const auto& plant : OwnPlayer->CreateParam().BasePlantData) AddPassiveBuilds(plant.PlantId, plant.Level);
}

// The worn gun gives the main attack; the stars of all guns that the player owns add to it.
void PlayerEntity::ProcessMainGunAttr() {
  const ConfigSet& cfg = *Context().cfg;
  uint32_t gun = CreateData.m_playerCreateParam->gunFashionID;
  if (gun == 0) gun = cfg.Param.GetIntParam(FuncIdDef::DefaultGunFashionID);
  if (const auto* fashion = cfg.Fashion.GetFashionConfig(gun)) {
    // If the gun has no row, WeaponSkillId keeps its value and no build is added.
    WeaponSkillId = fashion->RelationSkillID;
    AddBuild(fashion->BuildID, 0);
  }
  for (const BattleGunFashionData& owned : CreateData.m_playerCreateParam->m_gunFashionStarDatas) {
    // A missing star row is reported and skipped, and the other guns still count.
    if (const auto* star = cfg.Fashion.GetFashionUpStarConfig(owned.FashionID, owned.StarLevel)) {
      SkillAttr->GunAttr.AddAttrImpact(star->ImpactData, IndependentAttrDataMgr::kAllSkills);
    } else {
      Context().Report(ReportLevel::Warning, Format("找不到枪械升星配置: gunFashion{0}，startLevel{1}",
                                                    owned.FashionID, owned.StarLevel));
    }
  }
}

void PlayerEntity::ProcessGamePlaySkill() {
  // In the same order as for plants: attributes first, then skills.
  OwnPlayer->m_gpSkillCtrl->GamePlaySkillProcessAdjustAttr(*SkillAttr);
  OwnPlayer->m_gpSkillCtrl->GamePlaySkillProcessSkill(*this);
}

void PlayerEntity::OnHpChg(FP, bool isDecrease) {
  Context().logic->SendVisualEvent(EntityVisualEvent::LEVEL_PLAYER_CHANGE_HP, OwnActorID);
  // Anything that isn't a decrease counts as a gain here.
  if (!isDecrease) SendVisualEvent(EntityVisualEvent::PLAYER_ENTITY_HP_INCRE, Queueing::Merge);
  if (Data->Hp() <= 0) OnNoHpLeft();
}

void PlayerEntity::OnNoHpLeft() {
  BattlePlayer& player = *OwnPlayer;
  // Automatic revivals are used up first and don't touch ReliveNum. Once both kinds are spent,
  // nothing more is done here and the hero stays dead.
  if (player.AutoReliveNum > 0) {
    --player.AutoReliveNum;
    OnRelive();
  } else if (player.ReliveNum < player.MaxReliveNum) {
    // An end point and not a duration: at time 100 with a wait of 10 it is 110.
    player.MaxWaitReviveEndTime = Context().time + Context().battle->GlobalCfg().BattleMaxWaitReviveTime;
    Context().logic->SendVisualEvent(EntityVisualEvent::LEVEL_SHOW_RELIVE_UI, OwnActorID);
  }
}

bool PlayerEntity::IsDead() const { return Data->Hp() < 1; }

void PlayerEntity::OnRelive() {
  // Without this a call for a living hero would fill up its health.
  if (!IsDead()) return;
  Data->SetHpCount(std::max(1, Data->AttrData().HpCount));  // death has taken all bars
  Data->SetHP(Data->MaxHp(), true);
  // Sent after bars and health are restored, so listeners find a living hero.
  SendStateEvent(ActorStateEvent::Actor_Relive);
}

void PlayerEntity::RecordDamage(const DamageInfo& damage, int32_t monsterType) {
  OwnPlayer->m_playerEntityMgr->RecordPlayerDamage(damage, monsterType);
}

}  // namespace BattleCore
