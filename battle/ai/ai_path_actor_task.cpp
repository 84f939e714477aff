/*
 * Moves an actor along a path and lets it attack on the way. OnInit reads the search row and, for
 * a monster, builds the path; OnEnter refuses if the movement component or the row is missing. An
 * update runs the children, then picks a monster's target and tries to attack, and walks on if
 * there was no attack. After a skill, m_endWaitTime holds back both attack and walk.
 */
#include "battle/ai/ai_path_actor_task.h"

#include "base/format.h"
#include "battle/actor/actor_entity_helper.h"
#include "battle/actor/actor_entity_mgr.h"
#include "battle/actor/monster_entity.h"
#include "battle/actor/player_entity.h"
#include "battle/ai/ai_search_target_helper.h"
#include "battle/config/config_set.h"
#include "battle/config/monster_config_mgr.h"
#include "battle/entity/visual_records.h"
#include "battle/frame/battle_context.h"
#include "battle/level/battle_level_logic.h"
#include "battle/move/actor_move_cmpt.h"
#include "battle/player/battle_pet_entity_mgr.h"
#include "battle/player/battle_player.h"
#include "battle/player/player_manager.h"

namespace BattleCore {

void AIPathActorTask::OnInit() {
  if (!m_owner->MoveCmpt) return;
  m_searchTargetConfig = Context().cfg->Monster.GetAISearchTargetConfig(IntParam(1));
  // For other actors m_monster stays null, so they get no path here and OnUpdate chooses no target
  // for them.
  if (!ActorEntityHelper::IsMonsterActor(*m_owner)) return;
  m_monster = static_cast<MonsterEntity*>(m_owner);
  InitMovePath(*m_monster);
}

void AIPathActorTask::InitMovePath(MonsterEntity& monster) {
  const MonsterCreateParam& start = *monster.CreateData.m_monsterParam;
  const PathFlip flip = monster.GetPathFlip();
  uint32_t pathID = start.m_pathID, nextID = 0;
  if (start.m_buildPathType == BuildPathType::FromHead) {
    m_moveParam = ActorPathHelper::BuildActorConfigPath(monster, pathID, nextID, true, flip);
  } else if (start.m_buildPathType == BuildPathType::Nearby) {
    // Nearby starts from the path the monster is on now, not from the one in its creation data.
    pathID = monster.GetCurMovePathID();
    m_moveParam =
        ActorPathHelper::BuildCurActorPosPath(monster, pathID, start.m_nextPathIndex, nextID, true, flip);
  } else {
    Context().Report(ReportLevel::Fatal,
                     Format("构建路径类型错误:{0}", static_cast<int32_t>(start.m_buildPathType)));
    return;
  }
  m_moveParam.m_isForward = true;
  // Set before InitMovePath is given the parameter, so that jumps reach this task.
  m_moveParam.m_onJumpPoint = MoveCmptParam::OnJumpPoint::Of<&AIPathActorTask::OnJumpPoint>(this);
  monster.MoveCmpt->InitMovePath(m_moveParam, pathID, nextID, false);
  ActorPathHelper::InitForward(monster, monster.MoveCmpt->GetNextTargetPos());
}

void AIPathActorTask::OnJumpPoint(uint32_t, uint32_t curPathID, TSVector, TSVector, bool isForward) {
  ActorPathHelper::InitForward(*m_monster, m_monster->MoveCmpt->GetNextTargetPos());
  m_monster->SendVisualEvent(EntityVisualEvent::BASE_TRANSFROM_INIT_POS);
  Context().logic->SendVisualRecord<EntityJumpPointParam>(EntityVisualEvent::LEVEL_ENTITY_JUMP_POINT,
                                                          [&](EntityJumpPointParam& record) {
                                                            record.curPathID = curPathID;
                                                            record.isForward = isForward;
                                                          });
  m_monster->CurMovePathID = curPathID;
}

bool AIPathActorTask::OnEnter() {
  if (!m_owner->MoveCmpt || !m_searchTargetConfig) return false;
  EnterChildren();
  return true;
}

void AIPathActorTask::OnUpdate() {
  UpdateChildren();
  // The children above run even during the wait. A skill played at 10 with a draw of 1.5 holds the
  // actor until 11.5.
  if (Context().time < m_endWaitTime) return;
  // If a cast outlasts the wait, no target or attack is tried, but the walk goes on.
  if (!IsCasting()) {
    if (m_monster) ChooseTarget();
    if (Attack()) return;
  }
  m_owner->MoveCmpt->UpdateMovePath();
}

// A pet found near by the search row goes before the hero, whatever the present target is.
void AIPathActorTask::ChooseTarget() {
  const ActorRef pet = AISearchTargetHelper::CheckIsSpecTargetNear_SphereBox(
      *m_monster, m_monster->OwnPlayer->m_petEntityMgr->GetAllActorEntityList(), m_searchTargetConfig);
  if (pet) return m_monster->SetTarget(pet);
  ChooseHero();
}

// A dead hero stays the target, because he may be revived.
void AIPathActorTask::ChooseHero() {
  const ActorRef target = m_monster->Target();
  // A living target or a hero is kept; otherwise the hero of the monster's own player is set.
  if (!target || (!ActorEntityHelper::IsPlayerActor(target) && target->IsDied())) {
    m_monster->SetTarget(m_monster->OwnPlayer->MainPlayerEntity());
  }
  if (Context().logic->LogicType() != BattleLevelLogicType::TeamworkType) return;
  if (m_monster->Target() && !m_monster->Target()->OwnPlayer->IsVeryDead()) return;
  // The first player in the list who is not very dead gives the target. If there is none, the
  // present target stays.
  for (BattlePlayer* player : Context().playerMgr->Players()) {
    if (!player->IsVeryDead()) return m_monster->SetTarget(player->MainPlayerEntity());
  }
}

bool AIPathActorTask::Attack() {
  const int32_t skillIdx = IntParam(0);
  if (!m_owner->Caster || skillIdx == 0) return false;
  ActorRef target = m_owner->Target();
  if (!AISearchTargetHelper::CheckTargetIsInSearchRange(target, *m_owner, m_searchTargetConfig)) {
    const bool searchesItself = IntParam(4) == 1;
    if (!searchesItself) return false;
    const ActorRef found = Context().actorMgr->AISearchTarget().FindNearTarget(*m_owner, m_searchTargetConfig);
    // Finding the same target again counts as a failure, because it has just failed the range
    // check.
    if (!found || found == target) return false;
    m_owner->SetTarget(target = found);
  }
  // The answer is true even if PlaySkill fails: the actor then does not walk in this update, but
  // no wait is set.
  if (PlaySkill(skillIdx - 1, target)) m_endWaitTime = Context().time + Context().Next(Param(2), Param(3));
  return true;
}

}  // namespace BattleCore
