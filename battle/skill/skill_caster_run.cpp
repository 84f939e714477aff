// How casts run, frame by frame.
#include "battle/actor/actor_entity.h"
#include "battle/frame/battle_context.h"
#include "battle/skill/skill_caster.h"

namespace BattleCore {

using Status = SkillPlayStatus;

namespace {
bool IsRunning(const SkillPlayData& cast) {
  return cast.m_status == Status::PlayingFront || cast.m_status == Status::PlayingBack;
}
}  // namespace

void SkillCaster::CheckRunningSkill() {
  if (m_currPlayData && m_currPlayData->m_requestStop) ForceStopSkill(*m_currPlayData);
  if (m_currPlayData && m_currPlayData->m_status == Status::PlayingAim) UpdateAimRotate(*m_currPlayData);
  // The actor is free again; what the skill still does goes on in the list.
  if (m_currPlayData && m_currPlayData->m_status != Status::PlayingFront) {
    SetCurrPlayData(nullptr);
    m_actor.SendStateEvent(ActorStateEvent::Actor_Finish_Cast);
  }
  for (int32_t i = 0; i < m_listRunPlay.Count();) {
    SkillPlayData* cast = m_listRunPlay[i];
    if (cast->m_status == Status::PlayingToFree) {
      m_listRunPlay.RemoveAt(i);
      Context().pools.Free(cast);
      continue;
    }
    if (cast->m_skillType != SkillType::ATTACH_SKILL) DoTriggleEvent(*cast, SkillTriggleEvent::TimeEvent);
    ++i;
  }
}

// Turning takes one frame. The clock of the cast begins after it.
void SkillCaster::UpdateAimRotate(SkillPlayData& cast) {
  if (cast.m_targetActor) cast.m_destPos = cast.m_targetActor->Position();
  cast.m_status = Status::PlayingFront;
  cast.m_startTime = Context().time;
  m_repeatSkillMgr.TriggerPlaySkillEvent(cast);
}

void SkillCaster::CheckWaitRunSkill() {
  if (m_currPlayData || m_waitNextSkill.skillId == 0) return;
  const WaitingSkill next = std::exchange(m_waitNextSkill, {});
  PlaySkill(next.skillId, {}, {.checkCd = false, .isZhaoShi = next.isZhaoShi});
}

void SkillCaster::ForceStopSkill(SkillPlayData& cast) {
  const PoolRef<SkillPlayData> present(&cast);
  if (IsRunning(cast)) {
    for (size_t i = 0; present && i < cast.Handles().size(); ++i) cast.Handles()[i]->Stop();
  }
  if (present && cast.m_status != Status::PlayInit) cast.m_status = Status::PlayingToFree;
}

void SkillCaster::StopSkill() {
  if (m_currPlayData) ForceStopSkill(*m_currPlayData);
}

void SkillCaster::StopAllSkill() {
  StopSkill();
  m_currPlayData = nullptr;
  while (!m_listRunPlay.Empty()) {
    SkillPlayData* cast = m_listRunPlay[0];
    ForceStopSkill(*cast);
    m_listRunPlay.Remove(cast);
    Context().pools.Free(cast);
  }
}

// Elements that wait for a time come first. When the main animation is over by then, the front phase ends, and
// elements that wait for its end come at once; likewise for the end of the skill's duration.
void SkillCaster::DoTriggleEvent(SkillPlayData& cast, SkillTriggleEvent event) {
  const PoolRef<SkillPlayData> present(&cast);
  while (IsRunning(cast)) {
    const bool isAnyLive = RunHandles(cast, event);
    if (!present) return;
    if (!isAnyLive) cast.m_status = Status::PlayingToFree;
    if (!isAnyLive || event != SkillTriggleEvent::TimeEvent) return;
    if (cast.m_status == Status::PlayingFront) {
      const bool isOver =
          !cast.m_animHandle || cast.m_animHandle->Status() == SkillElementStatus::ELEM_STATUS_STOP;
      if (!isOver) return;
      cast.m_status = Status::PlayingBack;
      event = SkillTriggleEvent::AnimStopEvent;
    } else {
      if (GetSkillDurationTime(cast.m_skillId) > FP::Zero) return;
      event = SkillTriggleEvent::DurationStopEvent;
    }
  }
}

// Starts and stops elements. False when none has anything left to do. An element may end the cast, the actor and
// itself.
bool SkillCaster::RunHandles(SkillPlayData& cast, SkillTriggleEvent event) {
  const PoolRef<SkillPlayData> present(&cast);
  const bool isTime = event == SkillTriggleEvent::TimeEvent;
  const FP runTime = isTime ? (Context().time - cast.m_startTime) * cast.m_skillSpeedScale : FP::Zero;
  bool isAnyLive = false;
  for (size_t i = 0; present && i < cast.Handles().size(); ++i) {
    SkillElementHandle& handle = *cast.Handles()[i];
    if (handle.Status() == SkillElementStatus::ELEM_STATUS_RUN) {
      const SkillTriggleParam& stop = handle.StopTrigger();
      if (stop.m_eventType == SkillTriggleEvent::NoneEvent || CheckTriggleEvent(cast, stop, event, runTime)) {
        handle.Stop();
      } else {
        isAnyLive = true;
      }
    } else if (handle.Status() == SkillElementStatus::ELEM_STATUS_INIT) {
      isAnyLive = true;
      if (CheckTriggleEvent(cast, handle.StartTrigger(), event, runTime)) handle.Start();
    }
  }
  return isAnyLive;
}

bool SkillCaster::CheckTriggleEvent(const SkillPlayData& cast, const SkillTriggleParam& trigger,
                                    SkillTriggleEvent event, FP runTime) const {
  if (trigger.m_eventType != event) return false;
  if (event == SkillTriggleEvent::TimeEvent) return runTime >= trigger.m_eventTime;
  return event != SkillTriggleEvent::DurationStopEvent || GetSkillDurationTime(cast.m_skillId) <= FP::Zero;
}

}  // namespace BattleCore
