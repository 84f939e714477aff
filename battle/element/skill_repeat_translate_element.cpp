// Elements that push the targets of a hit away, pull them near, or move them to another place.
#include "battle/actor/actor_entity_helper.h"
#include "battle/display/act.h"
#include "battle/element/skill_element_repeat_handle.h"
#include "battle/frame/battle_context.h"
#include "battle/frame/timer.h"
#include "battle/move/actor_move_cmpt.h"
#include "battle/num/ts_math.h"
#include "battle/shot/skill_repeat_mgr.h"

namespace BattleCore {
namespace {

using Dest = SkillMoveDestType;

// A hit or a self trigger only queues moves in m_moveDatas; a single timer, m_transTimer, carries
// them out. The destination type belongs to the element, so a queue holds either jumps or pushes
// and pulls, and one callback suits the whole queue.
class SkillRepeatTranslateHandle final : public SkillTemplateRepeatHandle<SkillElemTranslate> {
 public:
  using SkillTemplateRepeatHandle::SkillTemplateRepeatHandle;

  void OnShootTarget(const SkillTriggleShootData& shoot, int32_t triggleCount) override {
    if (m_param.m_actorType != SkillMoveActorType::SKILL_MOVE_TARGET) return;
    // The center is drawn once per hit, before the loop, so the targets land around the same
    // place. AddMove then draws a separate offset for each.
    const TSVector center = IsToArea() ? DrawCenter() : Shooter().Position();
    ForEachTarget(shoot, triggleCount, [&](const SkillShootTargetData& each) { AddMove(each.m_target, center); });
    StartMoving();
  }
  void OnSelfTrigger() override {
    if (!IsToArea()) return;
    AddMove(Caster(), DrawCenter());
    StartMoving();
  }

 private:
  struct MoveData {
    ActorRef Target;
    // For a push or pull:
    TSVector Dir = {};
    FP CurSpeed = {};
    // Adds up the steps asked for, not the distance between positions, so a target that is held up
    // still uses up its distance.
    FP SumDis = {};
    // For a jump to another place:
    TSVector m_targetPos = {};
  };

  // The shooter may be gone meanwhile, but his hits still move their targets.
  ActorEntity& Shooter() const { return m_repeatMgr->OwnActor(); }

  bool IsToArea() const { return m_param.m_destType == Dest::SKILL_MOVE_TO_AREA_MOMENT; }

  TSVector DrawCenter() {
    const FP x = Context().Next(m_param.m_minCenterArea.x, m_param.m_maxCenterArea.x);
    const FP z = Context().Next(m_param.m_minCenterArea.z, m_param.m_maxCenterArea.z);
    // Set before the event, so that whatever reacts to the start of the translation already finds
    // the new place.
    Shooter().TranslatePos = {x, 0, z};
    m_repeatMgr->TriggerTranslateStartEvent(m_skillId, m_param.m_translateId);
    return {x, 0, z};
  }

  // An actor that is being moved isn't moved by a second hit.
  void AddMove(ActorRef target, TSVector center) {
    if (ActorEntityHelper::IsDied(target) || IsMoving(target)) return;
    MoveData move{target};
    if (IsToArea()) {
      // The offset's y goes to the world's z: center (10, 0, 5) and offset (1, -2) give (11, 0,
      // 3).
      const TSVector2 offset = Context().RandomInsideCircle(m_param.m_range);
      move.m_targetPos = center + TSVector(offset.x, 0, offset.y);
    } else if (m_param.m_destType == Dest::SKILL_MOVE_AWAY || m_param.m_destType == Dest::SKILL_MOVE_TO_CASTER) {
      const TSVector away = MoveUtil::GetXZForward(target->Position(), center);
      const bool isPull = m_param.m_destType == Dest::SKILL_MOVE_TO_CASTER;
      move.Dir = TSVecterNormalizeUtil::TSVectorNormalized(isPull ? away * -1 : away);
      move.CurSpeed = m_param.m_initSpeed;
    } else {
      return;
    }
    m_moveDatas.Add(move);
  }
  bool IsMoving(ActorRef target) const {
    for (const MoveData& each : m_moveDatas) {
      if (each.Target.Remains() == target.Remains()) return true;
    }
    return false;
  }

  void StartMoving() {
    // A hit during a running timer only joins the queue. With a delay of 1 second, a jump queued
    // 0.6 seconds after the first happens 0.4 seconds later, together with it. The element may
    // also have ended during the event in DrawCenter, and a timer made after OnDestroy would
    // outlive it.
    if (m_moveDatas.Empty() || !FTimer::IsNull(m_transTimer) || IsDestroyed()) return;
    FTimerMgr& timers = *Context().timerMgr;
    if (IsToArea()) {
      timers.CreateLoopTimer(m_transTimer, "TranslateMoment", m_param.m_delayMove,
                             TimerAction::Of<&SkillRepeatTranslateHandle::MoveActorMoment>(this));
    } else {
      timers.CreateLoopFrameTimer(m_transTimer, "TranslateAway",
                                  TimerAction::Of<&SkillRepeatTranslateHandle::UpdateForwardTranslate>(this));
    }
  }

  void MoveActorMoment() {
    for (int32_t i = m_moveDatas.Count() - 1; i >= 0; --i) {
      const MoveData& move = m_moveDatas[i];
      if (CanMove(move)) move.Target->transform.SetPosition(move.m_targetPos);
    }
    m_moveDatas.Clear();
    // The timer is a looping one, so it must be destroyed after its first run. StartMoving needs
    // it null to begin again.
    Context().timerMgr->DestroyTimer(m_transTimer);
  }

  void UpdateForwardTranslate() {
    // Runs backwards, because RemoveAt shifts the entries behind i, which have been handled by
    // then.
    for (int32_t i = m_moveDatas.Count() - 1; i >= 0; --i) {
      if (Push(m_moveDatas[i])) continue;
      if (CanMove(m_moveDatas[i])) m_moveDatas[i].Target->MoveCmpt->MoveToGround();
      m_moveDatas.RemoveAt(i);
    }
    if (m_moveDatas.Empty()) Context().timerMgr->DestroyTimer(m_transTimer);
  }
  static bool CanMove(const MoveData& move) {
    return !ActorEntityHelper::IsDied(move.Target) && move.Target->MoveCmpt;
  }
  // False when the movement has ended.
  bool Push(MoveData& move) const {
    if (!CanMove(move)) return false;
    // A limit of 0 or less counts as 1.
    const FP most = m_param.m_maxDis > FP::Zero ? m_param.m_maxDis : FP::One;
    // The last step is cut to the distance that is left. With a limit of 5, 4.8 covered, speed 10
    // and a frame of 0.05, the step is 0.2 instead of 0.5, the sum reaches 5 and the move ends.
    const FP step = TSMath::Min(move.CurSpeed * Context().deltaTime, most - move.SumDis);
    move.CurSpeed += m_param.m_accelSpeed * Context().deltaTime;
    if (move.CurSpeed <= FP::Zero) return false;
    move.Target->MoveCmpt->StartTranslateDir(move.Dir, step);
    move.SumDis += step;
    return move.SumDis < most;
  }

  void OnDestroy() override {
    // The timer goes first, as its callback points to this object. Jumps that are still waiting
    // are dropped.
    Context().timerMgr->DestroyTimer(m_transTimer);
    for (const MoveData& each : m_moveDatas) {
      if (CanMove(each)) each.Target->MoveCmpt->MoveToGround();
    }
    m_moveDatas.Clear();
  }

  const SkillTranslateParam& m_param = m_elemData.m_transParam;
  FTimer m_transTimer;
  OrderedList<MoveData> m_moveDatas;
};

}  // namespace

SkillElementRepeatHandlePtr MakeRepeatHandle(const SkillElemTranslate& elemData) {
  return std::make_unique<SkillRepeatTranslateHandle>(elemData);
}

}  // namespace BattleCore
