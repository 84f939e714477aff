// Rule events in a cast. They have no effect of their own, but trigger the waiting elements of their skill: once,
// again and again, or in bursts.
#include "battle/actor/actor_attr_helper.h"
#include "battle/actor/actor_entity.h"
#include "battle/display/rule_event.h"
#include "battle/element/skill_element_handle.h"
#include "battle/element/skill_rule_event.h"
#include "battle/frame/battle_context.h"
#include "battle/num/ts_math.h"

namespace BattleCore {
namespace {

// Decides only when the rule event is triggered; m_comm does the work. OnStart picks one of four
// ways: a single trigger, a self trigger at an interval, enemy selection at a steady interval, or
// selection in bursts. Stopping ends the timers here, but not a sequence already running in
// m_comm.
class SkillRuleEventHandle final : public SkillTemplateHandle<SkillElemRuleEvent> {
 public:
  using SkillTemplateHandle::SkillTemplateHandle;

 private:
  void OnInit() override {
    m_comm = Context().pools.Alloc<SkillRuleEventHandleComm>();
    // The object comes from a pool and may hold the state of an earlier use, so it can't be
    // triggered before this.
    m_comm->Init(*CasterActor, m_skillId, m_elemData);
  }
  void OnDestroy() override {
    StopTimers();
    // m_comm may be back in its pool after this call and must not be used again. The timers that
    // lead to it are stopped before.
    m_comm->LetGo();
  }
  void OnStop() override { StopTimers(); }
  void StopTimers() {
    Context().timerMgr->DestroyTimer(m_timer);
    Context().timerMgr->DestroyTimer(m_delayTimer);
  }

  void OnStart() override {
    FTimerMgr& timers = *Context().timerMgr;
    const SkillRuleEventSelfTrigger& self = m_elemData.m_selfTriggerEvent;
    const SkillRuleEventSelectRandomEnemy& select = m_elemData.m_selectRandomEnemy;
    if (m_elemData.m_eventType == SkillRuleEventType::RuleSelfTrigger) {
      // A single trigger ignores the start delay and the interval.
      if (self.m_loopType == SkillSelfTriggerLoopType::Once) return TriggerEvent();
      if (self.m_delayStartTime <= FP::EN4) return StartLoopSelfTrigger();
      m_delayTimer = timers.CreateOnceTimer("DelayRuleTimer", self.m_delayStartTime,
                                            TimerAction::Of<&SkillRuleEventHandle::StartLoopSelfTrigger>(this));
    } else if (m_elemData.m_eventType != SkillRuleEventType::RuleSelectRandomEnemy) {
      m_comm->Trigger(m_playData);
    } else if (select.m_loopType == SkillElemRuleLoopType::DoubleLayer) {
      timers.CreateLoopFrameTimer(m_delayTimer, "RuleSelectRandomEnemyByDouble",
                                  TimerAction::Of<&SkillRuleEventHandle::RandomSelectEnemyByDouble>(this));
    } else {
      m_mostTriggers = select.m_outerLayerCallCnt;
      // Needed before the first selection, which hands it on as the skill's new cool-down.
      m_cdTime = OuterInterval();
      RandomSelectEnemy();
      // The first trigger may have ended the element, and then no timer may be started.
      if (!IsRunning()) return;
      // The interval is fixed here. Later changes of the attribute don't reach it, unlike in the
      // bursts, which work it out anew.
      timers.CreateLoopTimer(m_timer, "RuleSelectRandomEnemy", m_cdTime,
                             TimerAction::Of<&SkillRuleEventHandle::RandomSelectEnemy>(this));
    }
  }

  bool IsCasterDead() const { return CasterActor && CasterActor->IsDied(); }

  // The attribute for cool-downs also lengthens all intervals here.
  FP Stretched(FP interval) const {
    // An attribute of 0.2 turns an interval of 5 into 6.
    return interval * (1 + ActorAttrHelper::GetFinalAttr(CasterActor, ActorAttrDataType::SkillCD, m_skillId,
                                                         m_elemData.m_subSkillID));
  }
  FP OuterInterval() const {
    const SkillRuleEventSelectRandomEnemy& select = m_elemData.m_selectRandomEnemy;
    const FP interval = Stretched(select.m_outerLayerDurTime), least = select.m_outerLayerMinDurTime;
    // A least interval of -1 means no lower limit. Otherwise 4 with a least of 6 gives 6.
    return least == FP(-1) ? interval : TSMath::Max(interval, least);
  }

  // Selects enemies at an interval, or in bursts.
  void RandomSelectEnemy() {
    if (IsCasterDead()) return;
    // Bursts leave m_mostTriggers at 0, so this limit doesn't touch them. At a steady interval the
    // call from OnStart counts too: with a limit of 3, two ticks still trigger and the next one
    // ends the timer.
    if (m_mostTriggers > 0 && m_triggerCount >= m_mostTriggers) return Context().timerMgr->DestroyTimer(m_timer);
    ++m_triggerCount;
    ++m_triggerMaxCount;
    m_comm->Trigger(m_playData, m_cdTime);
  }
  void RandomSelectEnemyByDouble() {
    if (IsCasterDead()) return;
    const SkillRuleEventSelectRandomEnemy& select = m_elemData.m_selectRandomEnemy;
    const int32_t inner = select.m_innerLayerCallCnt, outer = select.m_outerLayerCallCnt;
    // With 3 triggers per burst and 2 bursts, it ends after 6. An outer count below 1 sets no
    // limit.
    if (outer >= 1 && m_triggerMaxCount >= inner * outer) return Context().timerMgr->DestroyTimer(m_delayTimer);
    const bool isBurstOver = m_triggerCount >= inner;
    // Worked out anew each frame, so a changed attribute also affects a pause that is already
    // running. With 3 triggers per burst, 0.2 inside it and 5 between bursts, the third trigger is
    // followed by a wait of 5, and the next one opens a new burst.
    m_cdTime = isBurstOver ? OuterInterval() : select.m_innerLayerDurTime;
    if (Context().time - m_startTimerTime < m_cdTime) return;
    if (isBurstOver) m_triggerCount = 0;
    RandomSelectEnemy();
    m_startTimerTime = Context().time;
  }

  // Triggers events of the skill itself.
  void TriggerEvent() {
    if (IsCasterDead()) return;
    m_comm->Trigger(m_playData);
    const int32_t most = m_elemData.m_selfTriggerEvent.m_tickCount;
    // A negative limit means endless, and then nothing is counted.
    if (most >= 0 && ++m_triggerCount >= most) StopTimers();
  }
  void StartLoopSelfTrigger() {
    const SkillRuleEventSelfTrigger& self = m_elemData.m_selfTriggerEvent;
    if (self.m_runWhenTrigger) TriggerEvent();
    m_cdTime = Stretched(self.m_intervalTime);
    // The trigger above may have ended the element or used up the limit. A timer started now would
    // trigger once too often.
    if (!IsRunning() || (self.m_tickCount >= 0 && m_triggerCount >= self.m_tickCount)) return;
    m_startTimerTime = Context().time;
    Context().timerMgr->CreateLoopFrameTimer(m_timer, "RuleTimerTick",
                                             TimerAction::Of<&SkillRuleEventHandle::SelfTrigger>(this));
  }
  void SelfTrigger() {
    const SkillRuleEventSelfTrigger& self = m_elemData.m_selfTriggerEvent;
    const FP wait = self.m_miniIntervalTime == FP(-1) ? m_cdTime : TSMath::Max(m_cdTime, self.m_miniIntervalTime);
    if (Context().time - m_startTimerTime < wait) return;
    TriggerEvent();
    // The timer is null after the last allowed trigger, so no new wait is set up.
    if (FTimer::IsNull(m_timer)) return;
    m_startTimerTime = Context().time;
    // Read after the trigger, so a changed attribute counts from the next wait on, not for the
    // running one.
    m_cdTime = Stretched(self.m_intervalTime);
  }

  SkillRuleEventHandleComm* m_comm = nullptr;
  FTimer m_timer, m_delayTimer;
  int32_t m_triggerCount = 0;  // in the running burst, or in all
  int32_t m_triggerMaxCount = 0, m_mostTriggers = 0;
  FP m_cdTime;  // until the next burst
  FP m_startTimerTime;
};

}  // namespace

SkillElementHandlePtr MakeHandle(const SkillElemRuleEvent& elemData) {
  return std::make_unique<SkillRuleEventHandle>(elemData);
}

}  // namespace BattleCore
