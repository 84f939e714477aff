/*
 * Applies a player's build effects to one actor and takes them back. At the start, and at each
 * refresh, the three kinds of effect are handled alike: what was applied before is cleared, then
 * the player's effects for this type of actor are read again and added. Two lists remember which
 * skills and buffs were touched, so that a refresh knows what to clear; attributes need no list,
 * as they are cleared as a whole. Sub-skill and buff effects are filtered in the refresh and not
 * in their add methods, so whoever calls those directly has to choose the actor.
 */
#include "battle/buff/affix_skill_effect_ctrl.h"

#include "battle/actor/actor_entity.h"
#include "battle/actor/skill_attr_cmpt.h"
#include "battle/buff/buff_manger.h"
#include "battle/config/battle_config_mgr.h"
#include "battle/config/battle_plant_cfg_mgr.h"
#include "battle/config/config_set.h"
#include "battle/frame/battle_context.h"
#include "battle/player/affix_data_mgr.h"
#include "battle/player/battle_player.h"
#include "battle/skill/skill_caster.h"

namespace BattleCore {

// The actor id is tested first and can rule out any actor. After that, pets must match by
// relevance id, plants need one of three matches below, and other types of actor pass.
template <class Effect>
bool AffixSkillEffectCtrl::IsForActor(const Effect& effect) const {
  if (!effect.CheckActorID(m_actor.ActorID)) return false;
  const uint32_t id = m_actor.ActorConfigId();
  if (m_actor.ActorType() == ActorEntityType::ePet) return effect.CheckRelevanceId(id);
  if (m_actor.ActorType() != ActorEntityType::ePlant) return true;
  const auto plantId = static_cast<int32_t>(id), relevantId = static_cast<int32_t>(effect.RelevanceId);
  const auto& plants = Context().cfg->Plant;
  const auto* plant = plants.GetPlantCfg(plantId);
  // A plant matches by its own id, through the formula check or by its magic type. A RelevanceId
  // of 0 skips the formula check, and a plant without a config row can't match by magic type.
  return effect.CheckPlantID(id) || (relevantId != 0 && plants.CheckIsOtherPlantFormula(relevantId, plantId)) ||
         (plant && effect.CheckMagicType(plant->MagicType));
}

void AffixSkillEffectCtrl::RefreshAll() {
  RefreshSubSkill();
  RefreshBuff();
  RefreshAffixAttr();
}

void AffixSkillEffectCtrl::RefreshSubSkill() {
  SubSkillMgr& subSkills = m_actor.Caster->SubSkills;
  // The old skills must be cleared before the list is emptied, because an effect that is gone no
  // longer names its target skill.
  for (uint32_t skillId : m_allMergeTargetSkillIds) {
    subSkills.StartMergeSkill(skillId);
    subSkills.ClearSubSkill();
    subSkills.EndMergeSkill();
  }
  m_allMergeTargetSkillIds.Clear();
  for (const auto* effect : m_actor.OwnPlayer->m_affixDataMgr->GetSubSkillDatas(m_actor.ActorType())) {
    if (IsForActor(*effect)) AddSubSkillEffect(*effect);
  }
}

// The skill is remembered even if it can't be changed now.
void AffixSkillEffectCtrl::AddSubSkillEffect(const AffixSubSkillEffectData& effect) {
  // Each skill is listed once, however many effects change it, so a refresh clears it once.
  if (!m_allMergeTargetSkillIds.Contains(effect.TargetSkillId)) m_allMergeTargetSkillIds.Add(effect.TargetSkillId);
  SubSkillMgr& subSkills = m_actor.Caster->SubSkills;
  if (!subSkills.StartMergeSkill(effect.TargetSkillId)) return;
  for (uint32_t id : effect.AddSubSkillIds) {
    // Zeros in the id lists are empty places and are skipped.
    if (id != 0) subSkills.AddSubSkill(id);
  }
  for (uint32_t id : effect.RmvSubSkillIds) {
    if (id != 0) subSkills.RejectSubSkill(id);
  }
  // Closes what StartMergeSkill opened. When that call fails, the method has returned before and
  // nothing is closed.
  subSkills.EndMergeSkill();
}

// Mirrors AddSubSkillEffect: added sub-skills are removed, and rejected ones have their rejection
// lifted. A skill that no effect has named since the last refresh is left alone.
void AffixSkillEffectCtrl::RmvSubSkillEffect(const AffixSubSkillEffectData& effect) {
  SubSkillMgr& subSkills = m_actor.Caster->SubSkills;
  if (!m_allMergeTargetSkillIds.Contains(effect.TargetSkillId)) return;
  if (!subSkills.StartMergeSkill(effect.TargetSkillId)) return;
  for (uint32_t id : effect.AddSubSkillIds) {
    if (id != 0) subSkills.RemoveSubSkill(id);
  }
  for (uint32_t id : effect.RmvSubSkillIds) {
    if (id != 0) subSkills.RmvRejectSubSkill(id);
  }
  subSkills.EndMergeSkill();
}

void AffixSkillEffectCtrl::RefreshBuff() {
  // Calls RmvBuff as often as the buff was added here, since the list holds repeated ids.
  for (int32_t buffId : m_allAddBuffIds) m_actor.BuffMgr->RmvBuff(buffId);
  m_allAddBuffIds.Clear();
  for (const auto* effect : m_actor.OwnPlayer->m_affixDataMgr->GetBuffDatas(m_actor.ActorType())) {
    if (IsForActor(*effect)) AddBuffEffect(*effect);
  }
}

void AffixSkillEffectCtrl::AddBuffEffect(const AffixBuffEffectData& effect) {
  for (int32_t buffId : effect.AddBuffIds) {
    m_actor.BuffMgr->AddBuff(buffId, m_actor, BuffSource::None);
    m_allAddBuffIds.Add(buffId);
  }
}

void AffixSkillEffectCtrl::RmvBuffEffect(const AffixBuffEffectData& effect) {
  for (int32_t buffId : effect.AddBuffIds) m_actor.BuffMgr->RmvBuff(buffId);
}

void AffixSkillEffectCtrl::RefreshAffixAttr() {
  if (!m_actor.SkillAttr) return;
  // Clears the impacts of all builds at once. AddAffixAttr filters by actor itself, so the loop
  // below needs no test.
  m_actor.SkillAttr->BuildAttr.ClearAttrImpact();
  for (const auto* effect : m_actor.OwnPlayer->m_affixDataMgr->GetAttrDatas(m_actor.ActorType())) {
    AddAffixAttr(*effect);
  }
}

void AffixSkillEffectCtrl::AddAffixAttr(const AffixAttrEffectData& effect) {
  ForEachAttr(effect, [&](const auto& rows, int32_t skillId) {
    m_actor.SkillAttr->BuildAttr.AddAttrImpact(rows, skillId);
  });
}

// Walks the same rows and skills as AddAffixAttr, so the same effect data takes back exactly what
// was added.
void AffixSkillEffectCtrl::RmvAffixAttr(const AffixAttrEffectData& effect) {
  ForEachAttr(effect, [&](const auto& rows, int32_t skillId) {
    m_actor.SkillAttr->BuildAttr.RemoveAttrImpact(rows, skillId);
  });
}

// Calls change for each library row with each skill that isn't 0. TargetParam {0, 11} reaches
// skill 11 alone, while {0} or an empty list names no skill and reaches all skills through
// kAllSkills.
template <class F>
void AffixSkillEffectCtrl::ForEachAttr(const AffixAttrEffectData& effect, F&& change) const {
  if (!m_actor.SkillAttr || !IsForActor(effect)) return;
  const auto& library = Context().cfg->Attr.GetCommAttrLibCfg(effect.AttrLibId);
  bool hasSkill = false;
  for (uint32_t skillId : effect.TargetParam) {
    if (skillId == 0) continue;
    hasSkill = true;
    for (const CommAttrLibConfig* row : library) change(row->AttrData, static_cast<int32_t>(skillId));
  }
  if (hasSkill) return;
  for (const CommAttrLibConfig* row : library) change(row->AttrData, IndependentAttrDataMgr::kAllSkills);
}

}  // namespace BattleCore
