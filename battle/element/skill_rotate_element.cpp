// Elements that turn the caster to his target, or keep him from turning.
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

  // With a speed below 0 the caster turns at once. The speed is converted to radians, but then used as degrees.
  void StepAimRotate() {
    if (!m_playData->m_targetActor) return;
    const TSVector dir = m_playData->m_targetActor->Position() - CasterActor->Position();
    if (dir.sqrMagnitude() <= FP::EN2) return;
    const FP speed = m_elemData.m_rotateAimSpeed * TSMath::Deg2Rad;
    CasterActor->transform.SetForward(
        speed < FP::Zero ? dir
                         : TSVector::RotateTowards(CasterActor->Forward(), dir, speed * Context().deltaTime));
  }
  // The curve in the record is ignored: the caster keeps the direction that he had at the start.
  void StepCurveRotate() { CasterActor->transform.SetForward(m_startForward); }

  FTimer m_timer;
  TSVector m_startForward;
};

}  // namespace

SkillElementHandlePtr MakeHandle(const SkillElemRotate& elemData) {
  return std::make_unique<SkillRotateHandle>(elemData);
}

}  // namespace BattleCore
