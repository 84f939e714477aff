/*
 * Carries out one rule event for a caster: it finds targets or places and passes them to the
 * caster's SkillRepeatMgr as shoot, hit-scene or self events. Trigger picks the path by the event
 * type. Enemies are searched, thinned out by chance and sent in one event or one by one; places on
 * the ground are sent at once or at an interval. Both kinds of sequence run on timers and keep
 * their state in the object, which may thus outlast its element. Init must come first and LetGo
 * last; Busy then decides when the object can be freed.
 */
#include "battle/element/skill_rule_event.h"

#include "battle/actor/actor_entity_helper.h"
#include "battle/actor/actor_entity_mgr.h"
#include "battle/config/config_set.h"
#include "battle/display/rule_event.h"
#include "battle/frame/battle_context.h"
#include "battle/search/find_target_helper.h"
#include "battle/skill/skill_caster.h"

namespace BattleCore {
namespace {

// Draws random numbers only when the ratio is below 1.
void CalRandom(BattleContext& context, FP ratio, OrderedList<ActorEntity*>& list) {
  if (ratio >= FP::One) return;
  for (int32_t i = 0; i < list.Count();) {
    // An entry stays when its draw is at most the ratio. With 0.3, draws of 0.2, 0.5 and 0.3
    // remove only the second entry. After a removal the next entry has slid to i, so i must not
    // advance.
    if (context.Next(FP::Zero, FP::One) > ratio) {
      list.RemoveAt(i);
    } else {
      ++i;
    }
  }
}

}  // namespace

// A rule event may end its own element while it acts. So the object goes back to its pool only after the last
// call.
struct SkillRuleEventHandleComm::Busy {
  SkillRuleEventHandleComm& comm;
  explicit Busy(SkillRuleEventHandleComm& c) : comm(c) { ++comm.m_busy; }
  ~Busy() {
    // The count falls first, whatever the other conditions say. If LetGo runs inside Trigger, its
    // own guard takes the count from 2 to 1 and frees nothing; Trigger's guard does it later.
    // Functions declare the guard before their other locals, so that it is destroyed last and
    // nothing touches the object afterwards.
    const bool isOver = --comm.m_busy == 0 && comm.m_isLetGo && FTimer::IsNull(comm.m_triggerShootEvent) &&
                        FTimer::IsNull(comm.m_fireSeqTimer);
    if (isOver) comm.Context().pools.Free(&comm);
  }
};

// Goes through Remains() because the timers can still call after the caster is gone.
BattleContext& SkillRuleEventHandleComm::Context() const { return m_caster.Remains()->Context(); }
SkillRepeatMgr& SkillRuleEventHandleComm::RepeatMgr() const { return m_caster.Remains()->Caster->RepeatMgr(); }

void SkillRuleEventHandleComm::Init(ActorEntity& caster, uint32_t skillId, const SkillElemRuleEvent& elemData) {
  m_caster = caster;
  m_skillId = skillId;
  m_elemData = &elemData;
  m_isLetGo = false;
  // Far in the past, so the first self trigger passes the cool-down check. The fields of the two
  // sequences aren't reset here, as a sequence sets them before its timer starts.
  m_lastTriggerTime = -FP::MaxValue;
  m_counterTriggerCnt = 0;
  m_listIgnoreList.Clear();
  m_selectShootData = {};
}

void SkillRuleEventHandleComm::LetGo() {
  const Busy busy(*this);
  m_isLetGo = true;
}

TSVector SkillRuleEventHandleComm::GetcenterPos(const SkillTriggleShootData* shoot, ActorRef killTarget) const {
  const SearchTargetParam& param = m_elemData->m_selectRandomEnemy.m_searchTargetParam;
  const bool atTarget = param.m_centerPosType == SkillSearchTargetCenterType::TargetPos;
  if (param.m_centerPosType == SkillSearchTargetCenterType::DefinePos) return param.m_defineCenterPos;
  if (atTarget || param.m_centerPosType == SkillSearchTargetCenterType::HitPos) {
    // For TargetPos a killed target comes before the place of the hit, for HitPos it is the other
    // way round. With neither, the caster's position is used.
    if (shoot && !(atTarget && killTarget)) return shoot->m_bulletHitPos;
    if (killTarget) return killTarget->Position();
  }
  return m_caster.Remains()->Position();
}

void SkillRuleEventHandleComm::SettrigleRuleEventIgnoreActor(ActorEntity& actor) {
  // Holds for one search only, as SearchTarget empties the list.
  m_listIgnoreList.Add(&actor);
  m_selectShootData.m_TrigleRuleEventIgnoreEntity = actor;
}

bool SkillRuleEventHandleComm::Trigger(SkillPlayData* cast, FP cdTime, TSVector centerPos) {
  if (!m_caster) return false;
  const Busy busy(*this);
  // The first three kinds return true in every case, even if a self event was held back by its
  // chance or cool-down.
  switch (m_elemData->m_eventType) {
    case SkillRuleEventType::RuleLockTargetHitEvent: TriggerHitLockTarget(cast); return true;
    case SkillRuleEventType::RuleHitGroundEvnet: TriggerHitGroundEvent(cast); return true;
    case SkillRuleEventType::RuleSelfTrigger: TriggerSelfEvent(); return true;
    case SkillRuleEventType::SelectEnemyTrigger: return TriggerSelectEnemy(centerPos);
    case SkillRuleEventType::RuleSelectRandomEnemy:
      if (!TriggerSelectEnemy(centerPos)) return false;
      // The caster is checked again, because the events just triggered may have removed him.
      if (m_elemData->m_triggerType == SkillElemTriggerType::TriggerTypeRange && m_caster) {
        // The new cool-down lasts until enemies are selected the next time.
        if (SkillCDCtrl* cdCtrl = m_caster->Caster->GetSkillCdCtrl(m_skillId)) cdCtrl->m_baseCDTime = cdTime;
        m_caster->Caster->SwitchSkillCDStatus(m_skillId, SkillCDStatus::Playing);
      }
      return true;
    default: return false;
  }
}

void SkillRuleEventHandleComm::TriggerHitLockTarget(const SkillPlayData* cast) {
  if (!cast || ActorEntityHelper::IsDied(cast->m_targetActor)) return;
  SkillTriggleShootData shoot;
  shoot.Set(cast->m_targetActor, m_elemData->m_triggerShootEvent.m_shootId,
            cast->m_targetActor->Position() - m_caster->Position(), nullptr);
  RepeatMgr().TriggerShootEvent(m_skillId, shoot, true);
}

void SkillRuleEventHandleComm::TriggerHitGroundEvent(const SkillPlayData* cast) {
  const SkillRuleEventTriggerHitScene& hit = m_elemData->m_triggerHitScene;
  // Without scatter there is a single hit, and the count and the interval play no part.
  const bool isScattered = hit.m_type == SkillElemRulePositionType::DefineArea || hit.m_range > FP::Zero;
  const std::optional<TSVector> center = GroundCenter(cast);
  if (!center) return;
  m_groundCenter = *center;
  if (!isScattered) return HitGround();
  if (hit.m_triggerInterval > FP::Zero) {
    m_groundCount = 0;
    // The timer is made before the first hit, so that a sequence with a count of 1 can end it in
    // that very call. With a count of 3 and an interval of 0.5, the hits come at 0, 0.5 and 1.
    Context().timerMgr->CreateLoopTimer(m_fireSeqTimer, "Bullet", hit.m_triggerInterval,
                                        TimerAction::Of<&SkillRuleEventHandleComm::HitGroundInSequence>(this));
    return HitGroundInSequence();
  }
  for (int32_t i = 0; i < hit.m_triggerCount; ++i) HitGround();
}

// Nothing when the place isn't known.
std::optional<TSVector> SkillRuleEventHandleComm::GroundCenter(const SkillPlayData* cast) const {
  switch (m_elemData->m_triggerHitScene.m_type) {
    case SkillElemRulePositionType::FromCaster:
      return m_caster->transform.TransformPoint(m_elemData->m_triggerHitScene.m_posOffset);
    case SkillElemRulePositionType::FromLockTargetPos: return cast ? cast->m_lockTargetPos : std::nullopt;
    case SkillElemRulePositionType::FromShootPoint: return m_caster->Caster->ShootPoint;
    // Only marks the place as known: HitGround draws x and z itself, and y stays 0.
    case SkillElemRulePositionType::DefineArea: return TSVector::zero;
    default: return std::nullopt;
  }
}

void SkillRuleEventHandleComm::HitGround() {
  const SkillRuleEventTriggerHitScene& hit = m_elemData->m_triggerHitScene;
  // A copy, so that the hits of a sequence scatter around one center and their offsets don't add
  // up.
  TSVector pos = m_groundCenter;
  if (hit.m_type == SkillElemRulePositionType::DefineArea) {
    pos.x = Context().Next(hit.m_minDefineArea.x, hit.m_maxDefineArea.x);
    pos.z = Context().Next(hit.m_minDefineArea.z, hit.m_maxDefineArea.z);
  } else if (hit.m_range > FP::Zero) {
    const TSVector2 random = Context().RandomInsideCircle(hit.m_range);
    pos += {random.x, 0, random.y};
  }
  RepeatMgr().TriggerHitSceneEvent(m_skillId, hit.m_shootId, pos);
}

void SkillRuleEventHandleComm::HitGroundInSequence() {
  // The last hit of a sequence may be what the pool is waiting for: the timer is destroyed below,
  // and then this guard can free the object.
  const Busy busy(*this);
  ++m_groundCount;
  HitGround();
  if (m_groundCount >= m_elemData->m_triggerHitScene.m_triggerCount) {
    Context().timerMgr->DestroyTimer(m_fireSeqTimer);
  }
}

bool SkillRuleEventHandleComm::TriggerSelectEnemy(TSVector centerPos) {
  const SkillRuleEventSelectRandomEnemy& select = m_elemData->m_selectRandomEnemy;
  // With a chance of 0.7, a draw of 0.65 takes the first id and 0.8 the second. Other roll types
  // draw no number. The draw comes before the check for a dead caster, so moving it would change
  // which numbers later draws get.
  const bool isSecond =
      select.m_rollType == SkillElemRuleRollType::TwoChooseOne && Context().Next01() > select.m_shootId1Random;
  const int32_t shootId = isSecond ? select.m_shootId2 : select.m_shootId;
  if (m_caster->IsDied()) return false;
  Scratch<ActorEntity*> found(Context().pools);
  SearchTarget(centerPos, *found);
  // Decided before the chance thins out the list. If all targets drop out, a paced event still
  // returns true, an unpaced one false.
  const bool isPaced = select.m_shootDurTime > FP::Zero && found->Count() > 1;
  CalRandom(Context(), select.m_randomRate, *found);
  if (!isPaced) {
    if (found->Empty()) return false;
    // The list is swapped with one from the pools, so that it needs no new memory for each cast.
    Scratch<SkillShootTargetData> targets(Context().pools);
    std::swap(m_selectShootData.m_listTarget, *targets);
    m_selectShootData.Set(*found, shootId, m_caster->Position(), nullptr);
    RepeatMgr().TriggerShootEvent(m_skillId, m_selectShootData, true);
    std::swap(m_selectShootData.m_listTarget, *targets);
    return true;
  }
  // Replaces what is left of an earlier sequence. The first target is served at once and the timer
  // is started anew for the rest: three targets at 0.2 seconds are served at 0, 0.2 and 0.4.
  m_listTarget = *found;
  m_triggerShootId = shootId;
  TriggerShootEvent();
  if (m_listTarget.Empty()) return true;
  FTimerMgr& timers = *Context().timerMgr;
  timers.DestroyTimer(m_triggerShootEvent);
  timers.CreateLoopTimer(m_triggerShootEvent, "SkillRuleEventHandleComm.TriggerShootEvent", select.m_shootDurTime,
                         TimerAction::Of<&SkillRuleEventHandleComm::TriggerShootEvent>(this));
  return true;
}

void SkillRuleEventHandleComm::SearchTarget(TSVector centerPos, OrderedList<ActorEntity*>& result) {
  FP more;
  m_caster->ImpactSkillAttr(ActorAttrDataType::RuleEventShootTimes, more, m_skillId, m_elemData->m_subSkillID);
  if (Context().cfg->Skill.IgnoresAttributes(m_skillId)) more = FP::Zero;
  Search(centerPos, (m_elemData->m_selectRandomEnemy.m_shootCnt + more).AsInt(), false, result);
  // The search leaves out the ignored actors, so the first of them is taken only when it finds
  // nobody else.
  if (result.Empty() && !m_listIgnoreList.Empty()) result.Add(m_listIgnoreList[0]);
  m_listIgnoreList.Clear();
}

void SkillRuleEventHandleComm::Search(TSVector centerPos, int32_t count, bool ignoreDis,
                                      OrderedList<ActorEntity*>& result) {
  Context().actorMgr->FindTarget().FindTargetBySeleEnemyParam(
      {.caster = *m_caster.Remains(),
       .centerPos = centerPos,
       .param = m_elemData->m_selectRandomEnemy.m_searchTargetParam,
       .skillId = m_skillId,
       .subSkillId = m_elemData->m_subSkillID,
       .searchCount = count,
       .ignoreList = &m_listIgnoreList,
       .ignoreDis = ignoreDis,
       .forSkillTarget = true},
      result);
}

// Triggers for the next target. A dead one is replaced by an enemy that is there now. The caster may be gone
// meanwhile.
void SkillRuleEventHandleComm::TriggerShootEvent() {
  const Busy busy(*this);
  if (!m_listTarget.Empty()) {
    const TSVector from = m_caster.Remains()->Position();
    ActorRef target = m_listTarget[0];
    // Removed before the event, which may trigger this object again and fill the list anew.
    m_listTarget.RemoveAt(0);
    if (ActorEntityHelper::IsDied(target)) {
      Scratch<ActorEntity*> found(Context().pools);
      Search(from, 1, true, *found);
      // This target is skipped. If it was the last one, the next tick finds the list empty and
      // ends the timer.
      if (found->Empty()) return;
      target = (*found)[0];
    }
    m_selectShootData.Set(target, m_triggerShootId, target->Position() - from, nullptr);
    RepeatMgr().TriggerShootEvent(m_skillId, m_selectShootData, true);
  }
  if (m_listTarget.Empty()) Context().timerMgr->DestroyTimer(m_triggerShootEvent);
}

void SkillRuleEventHandleComm::TriggerSelfEvent() {
  const SkillRuleEventSelfTrigger& self = m_elemData->m_selfTriggerEvent;
  // A failed draw doesn't count towards the needed number of triggers below.
  if (self.m_randomRate < FP::One && Context().Next01() > self.m_randomRate) return;
  // With a needed count of 2, the first two calls only count and the third goes on.
  if (++m_counterTriggerCnt <= self.m_counterNeedTriggerCnt) return;
  // The counter isn't reset here, so the first call after the cool-down can trigger directly. With
  // a cool-down of 3 and the last trigger at 10, that is possible from 13 on.
  if (self.m_coolTime > FP::EN3 && m_lastTriggerTime + self.m_coolTime > Context().time) return;
  // Noted before the event, so that a self trigger from inside it already meets the cool-down.
  m_lastTriggerTime = Context().time;
  RepeatMgr().TriggerSelfEvent(m_skillId, self.m_triggerSelfId);
  m_counterTriggerCnt = 0;
}

}  // namespace BattleCore
