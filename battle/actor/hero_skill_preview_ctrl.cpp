/*
 * Holds one ordered skill until the actor's caster is free, and then casts it. DoSkill stores the
 * order and CheckDoSkill carries it out, so the latter has to be called again and again. An order
 * has no end of its own: it waits until it is cast or replaced.
 */
#include "battle/actor/hero_skill_preview_ctrl.h"

#include "battle/actor/actor_entity_helper.h"
#include "battle/actor/actor_entity_mgr.h"
#include "battle/config/config_set.h"
#include "battle/config/skill_config_mgr.h"
#include "battle/frame/battle_context.h"
#include "battle/skill/skill_caster.h"

namespace BattleCore {
namespace {

constexpr FP kAttackRange = 25 * FP::EN1;
constexpr FP kPatience = 25 * FP::EN2;

}  // namespace

void HeroSkillPreviewCtrl::DoSkill(uint32_t skillId, int32_t skillDispId, ActorRef target) {
  // A waiting order is protected for a quarter of a second. After one at 3.0, another at 3.2 is
  // dropped, but one at 3.25 replaces it.
  if (m_cmdSkill.skillId != 0 && Context().time < m_cmdSkill.triggerTime + kPatience) return;
  m_cmdSkill = {skillId, Context().time, target ? target : GetAttackableTarget()};
  m_currentSkillDispId = skillDispId;
}

// The nearest enemy, also a dead one.
ActorRef HeroSkillPreviewCtrl::GetAttackableTarget() const {
  FMultiList<ActorEntity*> enemies;
  Context().actorMgr->GetAllActorsBySide(ActorEntityHelper::GetEnemySide(m_actor), enemies);
  ActorEntity* nearest = nullptr;
  FP least = FP::MaxValue;
  while (enemies.MoveNext()) {
    const FP square = TSVector::DistanceSquare(enemies.Current()->Position(), m_actor.Position());
    // Of two enemies at the same distance, the first one found stays.
    if (enemies.Current()->Side == m_actor.Side || square >= least) continue;
    nearest = enemies.Current();
    least = square;
  }
  return nearest;
}

bool HeroSkillPreviewCtrl::IsSkillJumpType(uint32_t skillId) const {
  const SkillBaseConfg* skill = Context().cfg->Skill.GetSkillBaseConfig(skillId);
  if (!skill || skill->SkillDispID == 0) return false;
  const auto& moves = Context().cfg->SkillDisp.GetSkillDispData(skill->SkillDispID).m_allElemTranslate;
  if (moves.empty()) return false;
  // Only the first movement of the skill decides.
  const SkillMoveDestType kind = moves[0].m_transParam.m_destType;
  return kind == SkillMoveDestType::SKILL_JUMP_TO_POS || kind == SkillMoveDestType::SKILL_MOVE_SELF_RANDE;
}

void HeroSkillPreviewCtrl::CheckDoSkill() {
  SkillCaster* caster = m_actor.Caster;
  if (!caster || m_cmdSkill.skillId == 0 || caster->CurrSkillId() != 0) return;
  // Emptied before the cast, so an order given during the cast isn't wiped afterwards.
  const CommandSkill command = std::exchange(m_cmdSkill, {});
  // The target may also have been destroyed while the order waited. A jump then goes 2.5 units
  // straight ahead, as it needs some place to land.
  if (!command.target && IsSkillJumpType(command.skillId)) {
    const TSVector ahead = TSVecterNormalizeUtil::TSVectorNormalized(m_actor.Forward()) * kAttackRange;
    caster->PlaySkillToDestPosition(command.skillId, m_actor.Position() + ahead);
  } else {
    caster->PlaySkill(command.skillId);
  }
  if (caster->AutoCaster()) caster->AutoCaster()->SetActive(true, FP::Zero);
}

}  // namespace BattleCore
