// Skills that turn their caster to the target, or keep him as he stands.
#include "battle/actor/actor_entity.h"
#include "battle/display/act.h"
#include "battle/display/show.h"
#include "battle/element/skill_element_handle.h"
#include "battle/frame/battle_context.h"
#include "battle/frame/timer.h"
#include "battle/num/ts_math.h"
#include "battle/skill/skill_play_data.h"

namespace BattleCore {
namespace {

class SkillRotateHandle final : public SkillTemplateHandle<SkillElemRotate> {
 public:
  using SkillTemplateHandle::SkillTemplateHandle;

 private:
  void OnStart() override {
    FTimerMgr& timers = *Context().timerMgr;
    const SkillRotateCurveData& curve = m_elemData.m_curveData;
    if (m_elemData.m_mode == SkillElemRotateMode::ModeAimTarget) {
      if (!m_playData->m_targetActor) return;
      timers.CreateLoopFrameTimer(m_timer, "StepAimRotate",
                                  TimerAction::Of<&SkillRotateHandle::StepAimRotate>(this));
    } else if (!curve.m_curve.empty() && curve.m_curveDurTime > FP::EN2) {
      m_startForward = CasterActor->Forward();
      timers.CreateLoopFrameTimer(m_timer, "StepCurveRotate",
                                  TimerAction::Of<&SkillRotateHandle::StepCurveRotate>(this));
    }
  }
  void OnStop() override { Context().timerMgr->DestroyTimer(m_timer); }

  // At once with a speed below 0. The speed is worked out in radians, but turns as if it were degrees.
  void StepAimRotate() {
    if (!m_playData->m_targetActor) return;
    const TSVector dir = m_playData->m_targetActor->Position() - CasterActor->Position();
    if (dir.sqrMagnitude() <= FP::EN2) return;
    const FP speed = m_elemData.m_rotateAimSpeed * TSMath::Deg2Rad;
    CasterActor->transform.SetForward(
        speed < FP::Zero ? dir
                         : TSVector::RotateTowards(CasterActor->Forward(), dir, speed * Context().deltaTime));
  }
  // No curve has ever been followed: the caster looks the way he did at the start.
  void StepCurveRotate() { CasterActor->transform.SetForward(m_startForward); }

  FTimer m_timer;
  TSVector m_startForward;
};

}  // namespace

SkillElementHandlePtr MakeHandle(const SkillElemRotate& elemData) {
  return std::make_unique<SkillRotateHandle>(elemData);
}

}  // namespace BattleCore
