/*
 * Turns a request to play a skill into a running cast. PlaySkill checks battle, cool-down and
 * mana, then splits: an active skill needs the one busy slot, m_currPlayData, and the actor's
 * skill state, while other skills start beside it or, if already running, gain a stack. Both paths
 * take a SkillPlayData from the pool, pay, and end in DoPlaySkill, which builds the element
 * handles, registers the repeat triggers and adds the cast to m_listRunPlay. FixedUpdate then
 * drives shots, cool-downs, casts and the waiting skill, while the event handlers pass on to the
 * repeat manager what happens to the actor.
 */
#include "battle/skill/skill_caster.h"

#include "base/format.h"
#include "battle/actor/actor_data.h"
#include "battle/actor/actor_entity_helper.h"
#include "battle/actor/actor_entity_mgr.h"
#include "battle/actor/actor_snapshot_mgr.h"
#include "battle/buff/buff_manger.h"
#include "battle/config/config_set.h"
#include "battle/config/skill_config_mgr.h"
#include "battle/display/skill_disp.h"
#include "battle/entity/visual_records.h"
#include "battle/frame/battle_context.h"
#include "battle/level/battle_level_logic.h"
#include "battle/search/find_target_helper.h"

namespace BattleCore {

using Status = SkillPlayStatus;

SkillCaster::SkillCaster(ActorEntity& actor)
    : ActorEntityCmpt(actor), SubSkills(*this), m_repeatSkillMgr(actor), m_gcdMgr(actor.Context()) {}
SkillCaster::~SkillCaster() = default;

void SkillCaster::Awake() {
  // Monsters get no helper here; for them it stays null until AddAutoCasterHelper is called from
  // outside, which is why PlayAttachSkill checks it.
  if (!ActorEntityHelper::IsMonsterActor(m_actor)) AddAutoCasterHelper();
  m_actor.Event.ActorStateChanged.Add<&SkillCaster::OnActorStateChange>(this);
  m_actor.Event.SkillImpacted.Add<&SkillCaster::OnSkillImpacted>(this);
  m_actor.Event.ActorSkillDurationChange.Add<&SkillCaster::OnSkillDurationChange>(this);
  m_actor.Event.ActorHpChg.Add<&SkillCaster::OnHpChange>(this);
}

void SkillCaster::OnVisualReady() {
  const auto fill = [this](auto& record) { record.visualInter = &m_repeatSkillMgr.VisualInter; };
  m_actor.SendVisualRecord<EntityVisualSkillCreateRepeatMgrParam>(EntityVisualEvent::ACTOR_SKILL_CREATE_REPEAT_MGR,
                                                                  fill, Queueing::Merge);
}

void SkillCaster::OnDestroy() {
  StopAllSkill();
  m_repeatSkillMgr.DestoryFromActor();
  for (SkillCDCtrl* cdCtrl : m_listAllCdCtrls) Context().pools.Free(cdCtrl);
  m_listAllCdCtrls.Clear();
  m_skillCdCtrls.Clear();
  // The helper's timer holds a pointer to the helper, so the timer must go before the unique_ptr
  // deletes the helper.
  if (m_skillAutoCasterHelper) m_skillAutoCasterHelper->Destroy();
}

void SkillCaster::AddAutoCasterHelper() {
  if (!m_skillAutoCasterHelper) m_skillAutoCasterHelper = std::make_unique<SkillAutoCasterHelper>(*this);
}

void SkillCaster::OnActorStateChange(ActorStateID, ActorStateID newState) {
  if (newState != ActorStateID::Die) return;
  m_repeatSkillMgr.TriggleKilledByOtherEvent();
  if (ActorEntityHelper::IsMonsterActor(m_actor)) {
    Context().actorSnapshotMgr->CheckNeedActorSnapshotByDestroy(m_actor);
  }
}

void SkillCaster::OnSkillImpacted(ActorRef, DamageInfo& damage, const SkillImpactData&, const SkillImpactSource&) {
  m_repeatSkillMgr.TriggerOnHittedEvent(damage);
}

void SkillCaster::OnSkillDurationChange(uint32_t skillId, FP duration) {
  m_repeatSkillMgr.TriggerSkillDurationChange(skillId, duration);
}

void SkillCaster::OnHpChange(FP hpPercent, bool) { m_repeatSkillMgr.TriggerHpChange(hpPercent); }

void SkillCaster::OnKillTarget(uint32_t skillId, int32_t shootId, ActorRef target, int32_t magicType,
                               int32_t buffId) {
  // Counts only while a cast of the skill runs; a kill after its end still fires the triggers
  // below.
  if (SkillPlayData* cast = GeSkillPlayDataBySkillId(skillId)) ++cast->m_killNum;
  m_repeatSkillMgr.TriggerKillTargetEvent(skillId, shootId, target, magicType, buffId);
}

const SkillDispData& SkillCaster::GetSkillDispData(uint32_t skillDispID) const {
  const auto id = static_cast<int32_t>(skillDispID);
  const SkillDispData* merged = SubSkills.TryGetSkillDispData(id);
  return merged ? *merged : Context().cfg->SkillDisp.GetSkillDispData(id);
}

SkillPlayData* SkillCaster::GeSkillPlayDataBySkillId(uint32_t skillId) const {
  for (SkillPlayData* cast : m_listRunPlay) {
    if (cast->m_skillId == skillId) return cast;
  }
  return nullptr;
}

bool SkillCaster::TryGetShootPoint(TSVector& targetPos) const {
  targetPos = ShootPoint.value_or(TSVector::zero);
  return ShootPoint.has_value();
}

// Even a dead hero fires the weapon.
void SkillCaster::FixedUpdate(FP) {
  if (Context().logic->CanAttack) AutoShoot();
  if (m_actor.IsDied()) return;
  CheckSkillCDStatus();
  CheckRunningSkill();
  CheckWaitRunSkill();
}

void SkillCaster::AutoShoot() {
  if (m_actor.WeaponSkillId == 0 || !ActorEntityHelper::IsPlayerActor(m_actor)) return;
  // Asked in each update. While another cast keeps the hero busy, forceCaster puts the shot into
  // the waiting slot; while the weapon cools down, PlaySkill refuses it first.
  PlaySkill(m_actor.WeaponSkillId, {}, {.forceCaster = true, .isZhaoShi = true});
}

bool SkillCaster::PlaySkill(uint32_t skillId, ActorRef target, Options options) {
  const SkillBaseConfg* skill = Context().cfg->Skill.GetSkillBaseConfig(skillId);
  if (Context().IsBattleFinish || !skill) return false;
  // The skill editor skips both checks. Elsewhere mana equal to the cost is enough: 20 left for a
  // cost of 20 passes, 19 doesn't.
  if (!Context().IsSkillEditor) {
    if (options.checkCd && IsSkillInCD(skillId)) return false;
    if (m_actor.Data->MP() < m_actor.GetSkillCostMp(static_cast<int32_t>(skill->CostMP))) return false;
  }
  return skill->SkillType == SkillType::ACTIVE_SKILL ? PlayActiveSkill(*skill, target, options)
                                                     : PlayAttachSkill(*skill, target);
}

bool SkillCaster::PlayAttachSkill(const SkillBaseConfg& skill, ActorRef target) {
  for (const SkillPlayData* cast : m_listRunPlay) {
    // A cast in PlayingToFree doesn't count as running, so the skill starts anew beside it.
    // Otherwise the call adds a stack, without cost, cool-down or a new target.
    if (cast->m_skillId != skill.SkillID || cast->m_status == Status::PlayingToFree) continue;
    m_repeatSkillMgr.AddRepeatSkillStack(skill.SkillID);
    return true;
  }
  const bool isAuto = skill.SkillType == SkillType::AUTO_ACTIVE_SKILL && skill.CloseAutoUse != 1;
  // Listed before the search for a target, so a skill that finds none now is tried again by the
  // timer.
  if (isAuto && m_skillAutoCasterHelper) m_skillAutoCasterHelper->AddSkill(skill.SkillID);
  if (!target) target = SearchTargetByRuleHandle(skill);
  m_attachSkillHasTarget = target.Present();
  if (!target && skill.NoTargetCaster == 0) return false;

  SkillPlayData* cast = AllocPlayData(skill);
  if (!cast) return false;
  CostMpAndAddCD(skill);
  // Skills that cool down at once do so before their very first cast.
  const SkillCDCtrl* cdCtrl = GetSkillCdCtrl(skill.SkillID);
  // The control may not exist before CostMpAndAddCD, so this can be asked only after it; the
  // unused cast then goes back to the pool.
  if (cdCtrl && cdCtrl->Status() == SkillCDStatus::CoolDown) {
    Context().pools.Free(cast);
    return false;
  }
  DoPlaySkill(*cast, target, false);
  return true;
}

bool SkillCaster::PlayActiveSkill(const SkillBaseConfg& skill, ActorRef target, Options options) {
  if (m_currPlayData) {
    const bool isAiming =
        m_currPlayData->m_skillId == skill.SkillID && m_currPlayData->m_status == Status::PlayingAim;
    // There is one waiting slot, so a later forced request replaces the earlier one. The answer is
    // false even though the skill may begin later. A skill that is still aiming isn't queued
    // behind itself.
    if (!isAiming && options.forceCaster) m_waitNextSkill = {skill.SkillID, options.isZhaoShi};
    return false;
  }
  // A filled slot blocks active skills even when no cast runs, so it must be emptied before the
  // waiting skill itself can pass here.
  if (m_waitNextSkill.skillId != 0 || !m_actor.BuffMgr->CanSkill()) return false;
  if (!target) target = SearchTargetByRuleHandle(skill);
  if (!target && skill.NoTargetCaster == 0) return false;

  SkillPlayData* cast = AllocPlayData(skill);
  if (!cast) return false;
  // The state changes only once a cast exists, and mana is spent only once the state is reached. A
  // refusal here costs nothing but the cast, which is freed.
  if (!EnterSkillState()) {
    Context().pools.Free(cast);
    return false;
  }
  CostMpAndAddCD(skill);
  DoPlaySkill(*cast, target, options.isZhaoShi);
  return true;
}

void SkillCaster::PlaySkillToDestPosition(uint32_t skillId, TSVector destPosition) {
  const SkillBaseConfg* skill = Context().cfg->Skill.GetSkillBaseConfig(skillId);
  if (!skill || skill->SkillType != SkillType::ACTIVE_SKILL || m_currPlayData) return;
  if (!m_actor.BuffMgr->CanSkill() || !EnterSkillState()) return;
  SkillPlayData* cast = AllocPlayData(*skill);
  if (!cast) return;
  // Set before DoPlaySkill, which gets no target and therefore keeps this place as the aim.
  cast->m_destPos = destPosition;
  DoPlaySkill(*cast, {}, false);
}

bool SkillCaster::EnterSkillState() {
  // The state machine may refuse the event, so the state is read back to learn the result.
  m_actor.SendStateEvent(ActorStateEvent::Actor_Skill_Cast);
  return m_actor.CurrState() == ActorStateID::Skill;
}

// Skills with a rule that selects enemies find their target by it. Rules that run by the clock go first.
ActorRef SkillCaster::SearchTargetByRuleHandle(const SkillBaseConfg& skill) {
  const SkillElemRuleEvent* chosen = nullptr;
  for (const SkillElemRuleEvent& rule : GetSkillDispData(skill.SkillDispID).m_allRuleEvent) {
    const bool selects = rule.m_eventType == SkillRuleEventType::RuleSelectRandomEnemy ||
                         rule.m_eventType == SkillRuleEventType::SelectEnemyTrigger;
    const bool isByClock = rule.m_triggerType == SkillElemTriggerType::TriggerTypeRange;
    // The first clock rule wins; without one, the first selecting rule stays. With selecting rules
    // A by event, B and C by clock, A is taken, then replaced by B, and the loop ends before C.
    if (selects && (isByClock || !chosen)) chosen = &rule;
    if (selects && isByClock) break;
  }
  if (!chosen) return {};
  const SearchTargetParam& param = chosen->m_selectRandomEnemy.m_searchTargetParam;
  const bool isDefined = param.m_centerPosType == SkillSearchTargetCenterType::DefinePos;
  Scratch<ActorEntity*> found(Context().pools);
  Context().actorMgr->FindTarget().FindTargetBySeleEnemyParam(
      {.caster = m_actor,
       .centerPos = isDefined ? param.m_defineCenterPos : m_actor.Position(),
       .param = param,
       .skillId = skill.SkillID,
       .subSkillId = chosen->m_subSkillID,
       .forSkillTarget = true},
      *found);
  if (found->Empty()) return {};
  return m_lockActorEntities[skill.SkillID] = (*found)[0];
}

// An active skill is led by its first animation.
const SkillElemAnimation* SkillCaster::MainAnimation(const SkillBaseConfg& skill,
                                                     const SkillDispData& dispData) const {
  if (dispData.m_allElemAnimation.empty()) {
    if (Context().reporter) {
      Context().reporter->ReportException(
          "AllocPlayData",
          Format("技能异常! skillId:{0}, dispId:{1}, actorConfigId:{2}, actorType:{3}, msg:{4}", skill.SkillID,
                 skill.SkillDispID, m_actor.ActorConfigId(), m_actor.ActorType(), "allAnim.Length<=0"));
    }
    return nullptr;
  }
  const SkillElemAnimation& animation = dispData.m_allElemAnimation[0];
  if (animation.m_dispType == SkillDispType::SKILL_ACTIVE) return &animation;
  Context().Report(ReportLevel::Fatal,
                   Format("RandomSkillLibraryId[{0}] is active skill, but skillDisp Type invalid: {1}",
                          skill.SkillID, animation.m_dispType));
  return nullptr;
}

SkillPlayData* SkillCaster::AllocPlayData(const SkillBaseConfg& skill) {
  const SkillDispData& dispData = GetSkillDispData(skill.SkillDispID);
  bool needAim = true;
  if (skill.SkillType == SkillType::ACTIVE_SKILL) {
    const SkillElemAnimation* animation = MainAnimation(skill, dispData);
    if (!animation) {
      Context().Report(ReportLevel::Warning, Format("play skill error: {0}", skill.SkillID));
      return nullptr;
    }
    needAim = animation->m_needAimToTargetDir;
  }
  // The cast belongs to the caller until DoPlaySkill puts it into m_listRunPlay; a caller that
  // gives up must free it.
  SkillPlayData* cast = Context().pools.Alloc<SkillPlayData>();
  cast->m_casterActor = &m_actor;
  cast->m_skillGID = Context().AllocNextSkillGID();
  cast->m_skillId = skill.SkillID;
  cast->m_skillDispId = static_cast<int32_t>(skill.SkillDispID);
  cast->m_skillType = skill.SkillType;
  cast->m_dispData = &dispData;
  cast->m_baseConfig = &skill;
  cast->m_needFireAimToTarget = needAim;
  cast->CreateVisualObject();
  return cast;
}

void SkillCaster::DoPlaySkill(SkillPlayData& cast, ActorRef target, bool isZhaoShi) {
  // Copied because the events sent at the end need the id after the cast may have gone back to the
  // pool.
  const uint32_t skillId = cast.m_skillId;
  CreateSkillElemHandle(cast);
  for (const auto& handle : cast.Handles()) handle->Init(cast);
  // Registered before the cast begins, so that the play event that BeginActiveSkill sends finds
  // the triggers of this very skill.
  m_repeatSkillMgr.CreateRepeatSkill(*cast.m_baseConfig, *cast.m_dispData);
  if (target) {
    cast.SetLockTarget(target);
    cast.m_destPos = target->Position();
  }
  SwitchSkillCDStatus(skillId, SkillCDStatus::Playing);
  cast.m_startTime = Context().time;
  if (cast.m_skillType == SkillType::ACTIVE_SKILL) {
    BeginActiveSkill(cast, isZhaoShi);
  } else {
    cast.m_status = Status::PlayingBack;
  }
  m_listRunPlay.Add(&cast);
  if (cast.m_skillType == SkillType::ATTACH_SKILL) {
    // A handle's start can end the cast and free it. The reference then turns false and stops the
    // loop before it touches the handles again.
    const PoolRef<SkillPlayData> present(&cast);
    for (size_t i = 0; present && i < cast.Handles().size(); ++i) cast.Handles()[i]->Start();
  } else {
    DoTriggleEvent(cast, SkillTriggleEvent::TimeEvent);
  }
  Context().logic->TriggerSkillEvent(m_actor, skillId);
  m_actor.Event.ActorSkillPlay.Send(skillId);
}

void SkillCaster::BeginActiveSkill(SkillPlayData& cast, bool isZhaoShi) {
  SetCurrPlayData(&cast);
  UseActiveSkillEventParam param{.isZhaoShi = isZhaoShi};
  // A cast that must first turn to its aim needs m_destPos, set from the target or by
  // PlaySkillToDestPosition. Its play event isn't sent yet in this phase.
  if (cast.IsNeedShootRot()) {
    cast.m_status = Status::PlayingAim;
    param.haveDest = true;
    param.destPos = *cast.m_destPos;
  } else {
    cast.m_status = Status::PlayingFront;
    m_repeatSkillMgr.TriggerPlaySkillEvent(cast);
  }
  m_actor.Event.UseActiveSkill.Send(cast.m_skillId, param);
}

void SkillCaster::SetCurrPlayData(SkillPlayData* cast) {
  // Goes together with the animation speed: null sets it back to normal. Assigning m_currPlayData
  // alone would leave the scale of the last cast.
  m_currPlayData = cast;
  m_actor.VisualRuntime.SetSkillAnimScale(cast ? cast->m_skillSpeedScale : FP::One);
}

}  // namespace BattleCore
