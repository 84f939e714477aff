// Elements that move their caster: they let him slide, jump, or walk along his path.
#include "base/format.h"
#include "battle/actor/actor_entity.h"
#include "battle/buff/buff_manger.h"
#include "battle/display/act.h"
#include "battle/element/skill_element_handle.h"
#include "battle/frame/battle_context.h"
#include "battle/frame/timer.h"
#include "battle/move/actor_move_cmpt.h"
#include "battle/num/ts_math.h"
#include "battle/skill/skill_caster.h"
#include "battle/skill/skill_play_data.h"

namespace BattleCore {
namespace {

using Dest = SkillMoveDestType;

// Works in one of two ways, chosen by the destination type in OnStart: a step in each frame, until
// something blocks the way or the element stops, or a jump to a point fixed beforehand. Every way
// to end goes through StopTranslate, and m_transTimer tells whether there is still a movement to
// end.
class SkillTranslateHandle final : public SkillTemplateHandle<SkillElemTranslate> {
 public:
  using SkillTemplateHandle::SkillTemplateHandle;

  std::string CheckElementConfig() const override {
    // An initial speed of 0 with a positive acceleration is accepted, because the speed then grows
    // from frame to frame.
    const bool isFaulty = m_param.m_destType == Dest::SKILL_MOVE_DEST_FORWARD && m_param.m_initSpeed <= FP::Zero &&
                          m_param.m_accelSpeed <= FP::Zero;
    return isFaulty ? "should set trans speed or accel speed when move forward" : "";
  }

 private:
  void OnStart() override {
    if (!CasterActor->MoveCmpt) return;
    FTimerMgr& timers = *Context().timerMgr;
    switch (m_param.m_destType) {
      case Dest::SKILL_MOVE_DEST_FORWARD:
      case Dest::SKILL_MOVE_DEST_BACKWARD:
      case Dest::SKILL_MOVE_AWAY:
      case Dest::SKILL_MOVE_TO_CASTER:
        // Despite its name, this destination leads backwards.
        m_moveDir = CasterActor->Forward() * (m_param.m_destType == Dest::SKILL_MOVE_DEST_FORWARD ? -1 : 1);
        // Set at each start, because UpdateForwardTranslate changes it. The direction stays as it
        // is now, even if the caster turns later.
        m_moveSpeed = m_param.m_initSpeed;
        timers.CreateLoopFrameTimer(m_transTimer, "TranslateForward",
                                    TimerAction::Of<&SkillTranslateHandle::UpdateForwardTranslate>(this));
        break;
      case Dest::SKILL_MOVE_PATH:
        timers.CreateLoopFrameTimer(m_transTimer, "TranslateBackward",
                                    TimerAction::Of<&SkillTranslateHandle::UpdateMovePath>(this));
        break;
      case Dest::SKILL_JUMP_TO_POS:
        if (m_playData->m_destPos) return Jump(*m_playData->m_destPos);
        Context().Report(ReportLevel::Info, Format("skill[{0}] has no dest position, cancel jump", m_skillId));
        break;
      // He jumps from where he stands; Scattered adds the distance.
      case Dest::SKILL_MOVE_SELF_RANDE: return Jump(CasterActor->Position());
      case Dest::SKILL_MOVE_TO_AREA_MOMENT: break;
    }
  }
  // The movement may have ended before, by a landing or an obstacle. Then there is nothing left to
  // do here.
  void OnStop() override { StopTranslate(); }

  bool IsJump() const {
    return m_param.m_destType == Dest::SKILL_JUMP_TO_POS || m_param.m_destType == Dest::SKILL_MOVE_SELF_RANDE;
  }

  // The jump takes as long as the element.
  void Jump(TSVector dest) {
    const bool isTimed = m_triggleStart.m_eventType == SkillTriggleEvent::TimeEvent &&
                         m_triggleStop.m_eventType == SkillTriggleEvent::TimeEvent;
    // The difference is a duration only if both ends are given as times, which the next line
    // demands. That line also keeps UpdateJumpTranslate from dividing by zero.
    m_totalTime = m_triggleStop.m_eventTime - m_triggleStart.m_eventTime;
    if (!isTimed || m_totalTime <= FP::EN3) return;
    m_startTransTime = Context().time;
    m_startPos = Grounded(CasterActor->Position());
    m_targetPos = Grounded(Scattered(dest));
    // Set before the start event, so that whoever reacts to the event already finds the target.
    CasterActor->TranslatePos = m_targetPos;
    CasterActor->Caster->RepeatMgr().TriggerTranslateStartEvent(m_skillId, m_param.m_translateId);
    // The event may have stopped this element. OnStop then found no timer, so a timer made now
    // would be left running.
    if (!IsRunning()) return;
    Context().timerMgr->CreateLoopFrameTimer(m_transTimer, "TranslateJump",
                                             TimerAction::Of<&SkillTranslateHandle::UpdateJumpTranslate>(this));
    // Comes after the timer, because StopTranslate takes this state back only if there is one.
    CasterActor->BuffMgr->SetTranslateState(true);
  }
  static TSVector Grounded(TSVector pos) { return {pos.x, MoveUtil::GroundHeight, pos.z}; }

  TSVector Scattered(TSVector dest) const {
    if (m_param.m_destType == Dest::SKILL_JUMP_TO_POS) {
      if (m_param.m_range <= FP::Zero) return dest;
      const TSVector2 offset = Context().RandomInsideCircle(m_param.m_range);
      return dest + TSVector(offset.x, 0, offset.y);
    }
    if (m_param.m_selfMaxrRange <= FP::Zero) return dest;
    // One distance serves both axes and only the signs differ: a distance of 3 leads to one of the
    // four points (±3, ±3), about 4.2 away. The draws are separate statements, which fixes their
    // order.
    const FP distance = Context().Next(m_param.m_selfMinrRange, m_param.m_selfMaxrRange);
    dest.x += Context().Next01() >= FP::Half ? distance : -distance;
    dest.z += Context().Next01() >= FP::Half ? distance : -distance;
    return dest;
  }

  void UpdateForwardTranslate() {
    if (m_moveDir == TSVector::zero) return;
    if (!CasterActor->MoveCmpt->StartTranslateDir(m_moveDir, m_moveSpeed * Context().deltaTime))
      return OnBlocked();
    // Raised after the step, so the first frame still uses the initial speed.
    m_moveSpeed += m_param.m_accelSpeed * Context().deltaTime;
  }
  void UpdateMovePath() {
    if (!CasterActor->MoveCmpt->StartPathMoveStep()) OnBlocked();
  }
  void UpdateJumpTranslate() {
    const FP time = Context().time - m_startTransTime;
    const FP part = time / m_totalTime;
    if (part >= FP::One) {
      // The last frame rarely falls exactly on the end, so he is put on the target itself.
      CasterActor->transform.SetPosition(m_targetPos);
      return StopTranslate();
    }
    TSVector pos = TSVector::Lerp(m_startPos, m_targetPos, part);
    // This speed brings him back to the ground just at the end. With a time of 1 and a gravity of
    // 8 it is 4, and at half time the height is 4 * 0.5 - 8 * 0.25 / 2 = 1.
    const FP upSpeed = m_totalTime * m_param.m_gravity / 2;
    const FP height = upSpeed * time - m_param.m_gravity * time * time / 2;
    // Rounding just before the landing must not put him below the ground.
    pos.y = TSMath::Max(height, FP::Zero) + MoveUtil::GroundHeight;
    CasterActor->transform.SetPosition(pos);
  }

  void OnBlocked() {
    // Fetched first, because the end event sent by StopTranslate may stop this element. IsRunning
    // is asked afterwards for the same reason.
    SkillPlayData& cast = *m_playData;
    StopTranslate();
    if (m_param.m_triggerSkillFinish && IsRunning()) cast.m_requestStop = true;
  }

  // The first call ends the movement, later ones do nothing.
  void StopTranslate() {
    if (FTimer::IsNull(m_transTimer)) return;
    // Goes first: if the end event below stops the element, the nested call finds no timer and
    // returns.
    Context().timerMgr->DestroyTimer(m_transTimer);
    ActorEntity& caster = *CasterActor.Remains();
    // A jump may be cut short in the air.
    caster.MoveCmpt->MoveToGround();
    if (IsJump()) caster.BuffMgr->SetTranslateState(false);
    caster.Caster->RepeatMgr().TriggerTranslateFinEvent(m_skillId, m_param.m_translateId);
  }

  const SkillTranslateParam& m_param = m_elemData.m_transParam;
  // Set only while a movement runs.
  FTimer m_transTimer;
  TSVector m_moveDir;
  FP m_moveSpeed;
  // For a jump:
  TSVector m_startPos, m_targetPos;
  FP m_startTransTime, m_totalTime;
};

}  // namespace

SkillElementHandlePtr MakeHandle(const SkillElemTranslate& elemData) {
  return std::make_unique<SkillTranslateHandle>(elemData);
}

}  // namespace BattleCore
