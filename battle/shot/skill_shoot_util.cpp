/*
 * Finds what the shape of a shot covers, and decides which targets an element may answer. Both
 * shape checks first move the center along the forward direction, then choose the query of
 * ActorPhysics by the type of the test; the hits go into the caller's list. The trigger checks
 * keep no state and look only at the trigger's settings and the target they are given.
 */
#include "battle/shot/skill_shoot_util.h"

#include "battle/actor/actor_entity_mgr.h"
#include "battle/buff/buff_manger.h"
#include "battle/display/hit.h"
#include "battle/display/trigger.h"
#include "battle/frame/battle_context.h"
#include "battle/search/actor_physics.h"
#include "battle/shot/skill_triggle_shoot_data.h"

namespace BattleCore {
namespace {

// Takes a forward of any length, since it is normalized here. A negative distance moves the center
// back; one of at most FP::EN2 either way is ignored.
TSVector MovedCenter(TSVector center, TSVector forward, const SkillShootTestParam& testParam) {
  const FP distance = testParam.m_centerParam.m_distance;
  return FP::Abs(distance) > FP::EN2 ? center + forward.normalized() * distance : center;
}

}  // namespace

void SkillShootUtil::CheckShootPointTarget(TSVector center, TSVector forward, const SkillShootTestParam& testParam,
                                           const ActorEntitySideFilter& side,
                                           OrderedList<ActorEntity*>& listResult, FP gainVal,
                                           SkillDispTargetType targetType) const {
  const ActorPhysics& physics = m_context.actorMgr->Physics();
  center = MovedCenter(center, forward, testParam);
  // The gain stretches lengths around the moved center: 0.5 turns a box of 2 by 4 into 3 by 6. The
  // distance of the center does not grow with it.
  const FP scale = 1 + gainVal;
  const SkillAttackRect& rect = testParam.m_rect;
  const SkillAttackRange& range = testParam.m_range;
  switch (testParam.m_type) {
    case SkillShootTestType::SHOOTTEST_RECT:
    case SkillShootTestType::SHOOTTEST_DYNAMIC_RAY:
      return physics.BoxOverlapActor(center, rect.m_width * scale, rect.m_length * scale, forward, listResult,
                                     side, targetType);
    case SkillShootTestType::SHOOTTEST_RANGE:
      return physics.RangeOverlapActor(center, range.m_radiusOut * scale, forward, range.m_angle, listResult, side,
                                       targetType);
    case SkillShootTestType::SHOOTTEST_RADIUS:
      return physics.SphereOverlapActor(center, range.m_radiusOut * scale, listResult, side, targetType);
  }
}

// Knows no gain, so a shape that was enlarged for actors still has its plain size for cells.
void SkillShootUtil::CheckShootPointGrid(TSVector center, TSVector forward, const SkillShootTestParam& testParam,
                                         const OrderedList<BattleMapGridData*>& listGrid,
                                         OrderedList<BattleMapGridData*>& listResult, TSVector2 gridSize) {
  center = MovedCenter(center, forward, testParam);
  const SkillAttackRect& rect = testParam.m_rect;
  const SkillAttackRange& range = testParam.m_range;
  switch (testParam.m_type) {
    case SkillShootTestType::SHOOTTEST_RECT:
    case SkillShootTestType::SHOOTTEST_DYNAMIC_RAY:
      return ActorPhysics::BoxOverlapGrid(center, rect.m_width, rect.m_length, forward, listGrid, listResult,
                                          gridSize);
    case SkillShootTestType::SHOOTTEST_RANGE:
      return ActorPhysics::RangeOverlapGrid(center, range.m_radiusOut, forward, range.m_angle, listGrid,
                                            listResult, gridSize);
    case SkillShootTestType::SHOOTTEST_RADIUS:
      return ActorPhysics::SphereOverlapGrid(center, range.m_radiusOut, listGrid, listResult, gridSize);
  }
}

// Misses and dead targets need leave from the trigger, while m_critTriggle is a demand that
// refuses everything but crits. A crit that kills still fails when m_isDeadTriggle is not set.
bool SkillShootUtil::CanTriggerTarget(const SkillRepeatTriggleParam& trigger, const SkillShootTargetData& target) {
  return (!target.m_isMiss || trigger.m_isMissTriggle) && (!target.m_isDead || trigger.m_isDeadTriggle) &&
         (target.m_isCrit || !trigger.m_critTriggle);
}

bool SkillShootUtil::CanTriggerKillTarget(const SkillRepeatTriggleParam& trigger, ActorRef target,
                                          int32_t buffId) {
  const int32_t state = trigger.m_buffStateIdTrigger;
  // Without a target this demand is passed over, unlike the one at the end, which a missing target
  // fails.
  if (state != 0 && target && !target->CheckSetBuffStateId(static_cast<BuffStateID>(state))) return false;
  // An id below 1 asks for no particular buff.
  if (trigger.m_bufIdTrigger >= 1 && buffId != trigger.m_bufIdTrigger) return false;
  if (trigger.m_targetHaveBufIdTrigger <= 0) return true;
  return target && target->BuffMgr->GetBuffItem(trigger.m_targetHaveBufIdTrigger);
}

// The four diagonals lie flat, with y = 0; other values fall back to the actor's own forward.
TSVector SkillShootUtil::GetActorModelForward(const ActorEntity& actor) {
  switch (actor.ModelForward) {
    case ActorModelForward::RIGHT_UP: return {1, 0, 1};
    case ActorModelForward::RIGHT_DOWN: return {1, 0, -1};
    case ActorModelForward::LEFT_UP: return {-1, 0, 1};
    case ActorModelForward::LEFT_DOWN: return {-1, 0, -1};
    default: return actor.Forward();
  }
}

}  // namespace BattleCore
