/*
 * Applies a hit to the actor that takes it. A hit event leads through a draw, the change of hit
 * points, the view, the push and, if no bar is left, the death. The DamageInfo carries the outcome
 * along: listeners and shields change its damage, and isDead, set with the hit points, steers the
 * push and the death. A push outlives the event: its direction, speed and end time stay in fields,
 * and a frame timer moves the actor until it is over.
 */
#include "battle/shot/skill_entity_impact_cmpt.h"

#include "base/format.h"
#include "battle/actor/actor_data.h"
#include "battle/actor/actor_entity_helper.h"
#include "battle/actor/actor_entity_mgr.h"
#include "battle/actor/monster_entity.h"
#include "battle/buff/buff_manger.h"
#include "battle/entity/visual_records.h"
#include "battle/move/actor_move_cmpt.h"
#include "battle/num/ts_math.h"
#include "battle/player/battle_player.h"
#include "battle/skill/skill_caster.h"

namespace BattleCore {
namespace {

uint32_t IdOf(ActorRef actor) { return actor ? actor->ActorID : 0; }

}  // namespace

void SkillEntityImpactCmpt::Awake() {
  m_actor.Event.SkillImpacted.Add<&SkillEntityImpactCmpt::OnSkillImpact>(this);
  m_actor.Event.SkillImpactedMiss.Add<&SkillEntityImpactCmpt::OnSkillImpactMiss>(this);
}

void SkillEntityImpactCmpt::OnVisualReady() {
  m_actor.SendVisualRecord<EntityBindSkillImpactParam>(
      EntityVisualEvent::ACTOR_BIND_SKILLIMPACT, [&](auto& record) { record.visualInter = &m_visualInter; },
      Queueing::Flush);
}

// The timer calls back into this component, so it must not outlive it.
void SkillEntityImpactCmpt::OnDestroy() { Context().timerMgr->DestroyTimer(m_backoffTimer); }

void SkillEntityImpactCmpt::OnSkillImpact(ActorRef caster, DamageInfo& damage, const SkillImpactData& impact,
                                          const SkillImpactSource& source) {
  // Such a hit has no effect at all, and it makes no draw either.
  if (ActorEntityHelper::IsDied(m_actor) || Context().IsBattleFinish) return;
  ProcessAttr();
  // Hits that give MP or bullets leave the hit points alone, but still reach the view and the
  // push.
  if (damage.addMP <= FP::Zero && impact.m_ImpactType != SkillImpactType::ADD_BULLET) {
    ProcessDamage(caster, damage, impact, source);
  }
  // Set before the view is called, which gets it with the damage.
  damage.m_isSameSide = caster && caster->Side == m_actor.Side;
  GuardView(Context().reporter, "[Exception]SkillEntityImpactVisualInter.OnSkillImpact. actorId:{0}.",
            IdOf(caster), [&] { m_visualInter.OnSkillImpact(IdOf(caster), damage, impact, source); });
  ProcessImpactEffect(caster, damage, impact, source);
  // Comes last, so the view and the push have dealt with the hit before the actor changes its
  // state.
  if (damage.isDead) Die(caster, damage, impact, source);
}

void SkillEntityImpactCmpt::OnSkillImpactMiss(ActorRef caster) {
  GuardView(Context().reporter, "[Exception]SkillEntityImpactVisualInter.OnSkillImpactMiss. actorId:{0}.",
            IdOf(caster), [&] { m_visualInter.OnSkillImpactMiss(IdOf(caster)); });
}

// Each hit draws whether the skill gets ready again. The chance is 0, but later draws depend on this one.
void SkillEntityImpactCmpt::ProcessAttr() {
  if (m_actor.SkillAttr) Context().Next(FP::Zero, FP::One);
}

// Listeners come first and shields second, and the damage is read after both. If shields take the
// whole hit, it goes on as healing of 0. Healing stops at the maximum: with 90 of 100 points, a
// damage of -30 adds 10.
void SkillEntityImpactCmpt::ProcessDamage(ActorRef caster, DamageInfo& damage, const SkillImpactData& impact,
                                          const SkillImpactSource& source) {
  ActorData& data = *m_actor.Data;
  const int32_t hp = data.Hp();
  if (damage.damage > 0) {
    m_actor.Event.ProcessDamage.Send(caster, damage, impact, source);
    m_actor.BuffMgr->DamageCalBuffShield(damage);
  }
  const int32_t hurt = damage.damage.AsInt();
  const bool heals = damage.damage <= 0;
  const int32_t newHp = heals ? hp + std::min(BigNumber(data.MaxHp() - hp), -damage.damage).AsInt()
                              : BigNumber(static_cast<int64_t>(hp) - hurt).AsInt();
  // Has to come before SetHpAfterHit, which measures the bars by the new maximum.
  if (damage.m_modifyMaxHp) LowerMaxHp(hurt);
  damage.isDead = SetHpAfterHit(newHp);
  RecordDamage(caster, damage);
  // Clears the mark while reading it, so a DamageInfo that is passed on can't use up a second one.
  if (!std::exchange(damage.m_runtimeOption.m_useInvincibleDeathNum, false)) return;
  data.SetInvincibleDeathNum(data.InvincibleDeathNum() - 1);
  Context().Report(ReportLevel::Info, Format("no death block: {0}, left InvincibleDeathNum:{1}",
                                             damage.m_runtimeOption.m_noDeathBlock, data.InvincibleDeathNum()));
}

// The maximum never gets to 0: below that it starts again from the original one.
void SkillEntityImpactCmpt::LowerMaxHp(int32_t damage) {
  ActorData& data = *m_actor.Data;
  const int32_t maxHp = BigNumber(static_cast<int64_t>(data.MaxHp()) - damage).AsInt();
  const FP original = data.OriginalMaxHp;
  // With an original maximum of 1000, 100 less 250 is -150 and becomes 1000 - 150 = 850. Exactly 0
  // gives the full 1000.
  data.SetMaxHp(maxHp > 0 ? maxHp : (original - FP::Abs(maxHp) % original).AsInt());
}

// Sets the hit points after a hit. When they are used up, the bars behind the current one pay for what is missing.
// True when no bar is left.
bool SkillEntityImpactCmpt::SetHpAfterHit(int32_t hp) {
  ActorData& data = *m_actor.Data;
  if (hp >= 1) {
    data.SetHP(hp, false);
    return false;
  }
  const int64_t maxHp = data.MaxHp(), missing = -static_cast<int64_t>(hp);
  // With bars of 100, 3 of them and hp at -20, this is 3 - 1 - 0 = 2, and the new bar stands at
  // 80. At -200 it is 3 - 1 - 2 = 0. A maximum below 1 counts as no bar, which also avoids
  // dividing by 0.
  const int64_t barsLeft = maxHp < 1 ? 0 : data.HpCount() - 1 - missing / maxHp;
  if (barsLeft > 0) {
    data.SetHpCount(static_cast<int32_t>(barsLeft));
    // If nothing is missing beyond the emptied bars, the remainder is 0 and the next bar is full.
    data.SetHP(static_cast<int32_t>(maxHp - missing % maxHp), false);
    return false;
  }
  // The actor can still be saved here, as by an automatic revival; then the hit doesn't count as
  // deadly and the number of bars isn't touched.
  if (!data.TakeAllHp()) return false;
  data.SetHpCount(0);
  return true;
}

void SkillEntityImpactCmpt::RecordDamage(ActorRef caster, const DamageInfo& damage) const {
  // A hit that shields took completely still counts for the attacker; healing doesn't.
  if (!caster || (damage.damage <= 0 && damage.m_hitShield <= 0)) return;
  // Relies on the order of ActorEntityType: types before eGamePlayer keep no record.
  if (caster->ActorType() < ActorEntityType::eGamePlayer) return;
  const auto* monster = dynamic_cast<const MonsterEntity*>(&m_actor);
  caster->RecordDamage(damage, static_cast<int32_t>(monster ? monster->Type() : MonsterType::Normal));
}

void SkillEntityImpactCmpt::Die(ActorRef caster, const DamageInfo& damage, const SkillImpactData& impact,
                                const SkillImpactSource& source) {
  // The id also comes from a caster that is already destroyed, while the credit for the kill
  // further down needs one that still exists.
  const ActorEntity* killer = caster.Remains();
  // Set before the state event, so whoever reacts to the death can already see the killer.
  m_actor.SetSkillerInfo(killer ? killer->ActorID : 0, damage.magicType, source);
  m_actor.SendStateEvent(ActorStateEvent::Actor_Die);
  if (caster) {
    if (ActorEntityHelper::IsMonsterActor(m_actor) && caster->OwnPlayer) {
      caster->OwnPlayer->RecordKillMonsterNum(m_actor);
    }
    caster->Event.KillEntity.Send(m_actor, source.m_skillId, impact.m_shootId);
    Context().actorMgr->OnActorKill(caster, m_actor);
  }
  if (source.m_skillId == 0 && source.m_buffId <= 0) return;
  // Asked after the events above, which may have changed the caster. It also has to hold back an
  // empty caster, since the next test uses it without a check.
  if (ActorEntityHelper::IsDied(caster) || !caster->Caster) return;
  caster->Caster->OnKillTarget(source.m_skillId, impact.m_shootId, m_actor, damage.magicType, source.m_buffId);
}

void SkillEntityImpactCmpt::ProcessImpactEffect(ActorRef caster, const DamageInfo& damage,
                                                const SkillImpactData& impact, const SkillImpactSource& source) {
  if (damage.m_ignoreSkillMove) return;
  const SkillImpactType type = impact.m_ImpactType;
  // HIT_MOVE needs damage that got through the shields; HIT_MOVE_NO_IMPACT works just for hits
  // that did none.
  const SkillImpactType mover =
      damage.damage > 0 ? SkillImpactType::HIT_MOVE : SkillImpactType::HIT_MOVE_NO_IMPACT;
  if (!damage.isDead && type == mover) {
    return OnImpactHitMove(damage, impact, ExtraDistance(caster, impact, source));
  }
  // A killing hit pushes the actor, whatever its impact type.
  if (damage.isDead || (damage.damage > 0 && type == SkillImpactType::HIT_BACKOFF)) {
    OnHitBackOffEffect(damage, impact, ExtraDistance(caster, impact, source));
  }
}

// OnHitBackOffEffect adds the result to a distance, while OnImpactHitMove turns it into a factor.
FP SkillEntityImpactCmpt::ExtraDistance(ActorRef caster, const SkillImpactData& impact,
                                        const SkillImpactSource& source) const {
  if (!caster) return FP::Zero;
  return caster->BuffMgr->ProcessHitMoveImapact(m_actor, source.m_skillId, impact.m_shootId, source.m_subSkillld);
}

void SkillEntityImpactCmpt::OnHitBackOffEffect(const DamageInfo& damage, const SkillImpactData& impact, FP extra) {
  if (impact.m_backOffTime <= FP::Zero) return;
  const FP now = Context().time;
  const bool isFirst = m_backOffInternalTime == FP::Zero && m_backOffStartTime == FP::Zero;
  // The waiting time is that of the previous push, not of this one: after a push at 10 with an
  // interval of 2, the next can come at 12. It starts even if StartDisplayBackOffEffect then turns
  // the push down.
  if (!isFirst && now - m_backOffStartTime < m_backOffInternalTime) return;
  m_backOffStartTime = now;
  m_backOffInternalTime = impact.m_backInternalTime;
  StartDisplayBackOffEffect(
      {damage.impactDir, impact.m_backOffDist + extra, impact.m_backOffTime, impact.m_backAccTime},
      impact.m_backOffInterval);
}

// Moves only actors whose attacker has buffs that make `extra` negative.
void SkillEntityImpactCmpt::OnImpactHitMove(const DamageInfo& damage, const SkillImpactData& impact, FP extra) {
  const SkillImpactMoveData& move = impact.m_moveData;
  // This comes to -extra, but at least 0: -0.4 gives 0.4. Without buffs it is 0, which makes the
  // time 0 and ends the move below.
  const FP factor = TSMath::Max(0, 1 - (FP::One + extra));
  Push push{damage.impactDir, move.m_moveDist, move.m_moveTime * factor, move.m_moveAccTime, true};
  if (push.durTime <= FP::Zero) return;
  // A negative configured distance stands for the distance to the centre.
  const FP distOrToCenter = move.m_moveDist >= FP::Zero ? move.m_moveDist : damage.damageToCenterDist;
  switch (move.m_moveType) {
    case SkillImpactMoveType::HORIZONTAL_MOVE:
      push.dir = {damage.impactDir.x, 0, 0};
      push.dist = distOrToCenter;
      break;
    case SkillImpactMoveType::MOVE_BACK_TO_CENTER: break;
    case SkillImpactMoveType::MOVE_TO_CENTER:
      push.dir.Negate();
      // A target right at the centre has nowhere to go, whatever distance is configured.
      push.dist = damage.damageToCenterDist == FP::Zero ? FP::Zero : distOrToCenter;
      break;
    default: return;
  }
  push.dist *= factor;
  StartDisplayBackOffEffect(push, impact.m_backOffInterval);
}

void SkillEntityImpactCmpt::StartDisplayBackOffEffect(const Push& push, FP minInterval) {
  const FP now = Context().time;
  // One push at a time: while the timer runs, further ones are dropped, not queued.
  if (m_lastBackoffTime + minInterval > now || !FTimer::IsNull(m_backoffTimer)) return;
  if (!m_actor.BuffMgr->CanBeBackOff() && !push.force) return;
  m_lastBackoffTime = now;
  m_backDir = TSVecterNormalizeUtil::TSVectorNormalized(push.dir);
  m_backOffEndTime = now + push.durTime;
  SetBackOffSpeed(push);
  Context().timerMgr->CreateLoopFrameTimer(m_backoffTimer, "BackOff",
                                           TimerAction::Of<&SkillEntityImpactCmpt::DisplayBackOff>(this));
}

// The push gets faster and then slower, in whole frames, or it has one speed.
void SkillEntityImpactCmpt::SetBackOffSpeed(const Push& push) {
  // Clears what the last push left. DisplayBackOff takes m_accelerate above 0 as the sign of a
  // push with changing speed.
  m_accelerate = m_deAccelerate = m_accelEndTime = m_backOffSpeed = 0;
  if (push.accelTime <= FP::Zero) {
    if (push.durTime > FP::EN4) m_backOffSpeed = push.dist / push.durTime;
    return;
  }
  const FP frame = Context().deltaTime;
  // Limited to the whole duration, so the time for slowing down can't be negative.
  const FP accelFrames = TSMath::Round(TSMath::Min(push.accelTime, push.durTime) / frame);
  const FP faster = accelFrames * frame;
  const FP slower = (TSMath::Round(push.durTime / frame) - accelFrames) * frame;
  m_accelEndTime = Context().time + faster;
  // The distance is half the top speed times the whole time. For 3 over 0.2 faster and 0.3 slower
  // this gives 6 / (0.04 + 0.06) = 60, a top speed of 12 and, below, a slowdown of -40.
  m_accelerate = (2 * push.dist) / (faster * faster + faster * slower);
  if (slower != FP::Zero) m_deAccelerate = -((m_accelerate * faster) / slower);
}

// Moves the actor by one frame. The frame that reaches the end time still moves it before the
// timer goes; a speed used up earlier, or an actor without MoveCmpt, ends the push at once.
void SkillEntityImpactCmpt::DisplayBackOff() {
  const FP now = Context().time, frame = Context().deltaTime;
  if (m_accelerate > FP::Zero) {
    m_backOffSpeed += (now < m_accelEndTime ? m_accelerate : m_deAccelerate) * frame;
  }
  if (m_backOffSpeed > FP::Zero && m_actor.MoveCmpt) {
    m_actor.MoveCmpt->StartTranslateDir(m_backDir, m_backOffSpeed * frame);
    if (now < m_backOffEndTime) return;
  }
  Context().timerMgr->DestroyTimer(m_backoffTimer);
}

}  // namespace BattleCore
