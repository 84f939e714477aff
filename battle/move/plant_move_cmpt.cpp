/*
 * Moves a plant one cell towards the nearest enemy after a while without a target. FixedUpdate()
 * keeps the two clocks, the last step and the last target, and calls MoveToNearTarget() when both
 * have run long enough. That takes two cells from StepsTowards() and moves to the first one the
 * merge manager allows.
 */
#include "battle/move/plant_move_cmpt.h"

#include "battle/actor/actor_entity_helper.h"
#include "battle/actor/actor_entity_mgr.h"
#include "battle/actor/plant_entity.h"
#include "battle/board/battle_merge_mgr.h"
#include "battle/config/config_set.h"
#include "battle/config/level_cfg_mgr.h"
#include "battle/frame/battle_context.h"
#include "battle/level/battle_level_logic.h"
#include "battle/player/battle_plant_mgr.h"
#include "battle/player/battle_player.h"
#include "battle/search/find_target_helper.h"
#include "battle/skill/skill_caster.h"

namespace BattleCore {
namespace {

constexpr FP kIdleTime = 5 * FP::EN1;

}  // namespace

void PlantMoveCmpt::Start() {
  m_moveInterval = Context().cfg->Level.GetPvpParam(PvpDuelFuncID::PVP_FUNC_PLANT_MOVE_NEED_TIME);
}

void PlantMoveCmpt::FixedUpdate(FP) {
  const SkillCaster* caster = m_actor.Caster;
  const FP now = Context().time;
  // m_stopSkillTime isn't touched during the interval, so a plant without a target when it ends
  // can step again at once.
  if (!caster || !caster->AutoCaster() || now < m_moveTime + m_moveInterval) return;
  if (!Context().logic->CanAttack || caster->AttachSkillHasTarget()) {
    // Time in which attacks are forbidden counts like having a target: the half second starts
    // afterwards.
    m_stopSkillTime = now;
  } else if (now >= m_stopSkillTime + kIdleTime && m_actor.ActorType() == ActorEntityType::ePlant) {
    MoveToNearTarget(static_cast<PlantEntity&>(m_actor));
  }
}

void PlantMoveCmpt::MoveToNearTarget(PlantEntity& plant) {
  const ActorRef enemy = Context().actorMgr->FindTarget().FindNearActorBySide(
      plant.Position(), ActorEntityHelper::GetEnemySide(plant));
  if (!enemy) return;
  const int32_t gridIdx = plant.CreateData.m_plantCreateParam->m_gridIdx;
  const int32_t columns = Context().logic->GetMapInfo().GetBattleZoneMaxXYByGridIdx(gridIdx).x;
  const Steps steps = StepsTowards(enemy->Position() - plant.Position(), gridIdx, columns);
  // If neither cell is free, m_moveTime stays as it is and the next frame may try again.
  for (int32_t cell : {steps.first, steps.second}) {
    if (!plant.OwnPlayer->m_mergeMgr->CheckCanMoveToTarget(plant, cell)) continue;
    plant.OwnPlayer->m_plantMgr->PlantMoveToTargetIdx(plant, cell);
    m_moveTime = Context().time;
    return;
  }
}

// The plant tries up first when the enemy lies more ahead than aside. An enemy straight ahead counts as left.
PlantMoveCmpt::Steps PlantMoveCmpt::StepsTowards(TSVector way, int32_t gridIdx, int32_t columns) {
  // At index 7 with 5 columns, up is 12, right 8 and left 6. Board edges aren't considered here.
  const int32_t up = gridIdx + columns, aside = way.x > FP::Zero ? gridIdx + 1 : gridIdx - 1;
  return FP::Abs(way.x) <= FP::Abs(way.z) ? Steps{up, aside} : Steps{aside, up};
}

}  // namespace BattleCore
