/*
 * Keeps the status of one skill, when it began and how long it lasts. SetBaseTimes stores the
 * lengths, SetStatus picks the one that fits, and the time left is worked out from the battle
 * clock when asked. Nothing here ends a status by itself; the owner has to look and call
 * SetStatus. Init must come first, as the clock and the events are reached through the actor.
 */
#include "battle/skill/skill_cd_ctrl.h"

#include "battle/actor/actor_entity.h"
#include "battle/frame/battle_context.h"

namespace BattleCore {

void SkillCDCtrl::Init(ActorEntity& actor, uint32_t skillID) {
  m_actor = &actor;
  m_skillID = skillID;
}

void SkillCDCtrl::SetBaseTimes(FP coolDown, FP playing, SkillCDMode mode) {
  m_baseCDTime = coolDown;
  m_basePlayingTime = playing;
  m_skillCDMode = mode;
  SetStatusTime();
}

void SkillCDCtrl::SetStatusTime() {
  m_totalStatusTime = m_status == SkillCDStatus::CoolDown  ? m_baseCDTime
                      : m_status == SkillCDStatus::Playing ? m_basePlayingTime
                                                           : FP::Zero;
}

void SkillCDCtrl::SetStatus(SkillCDStatus status) {
  if (m_status != status) {
    m_statusBeginTime = m_actor->Context().time;
    m_actor->Event.ActorSkillCDStatusChange.Send(m_skillID, m_status, status);
  }
  m_status = status;
  SetStatusTime();
  if (m_status != SkillCDStatus::CoolDown) return;
  // A stored reset wins over a stored reduction, which then stays for the next cool-down.
  if (std::exchange(m_cacheResetCd, false)) return SetStatus(SkillCDStatus::Active);
  if (m_cacheReduceTime > FP::Zero) m_totalStatusTime -= std::exchange(m_cacheReduceTime, FP::Zero);
}

FP SkillCDCtrl::StatusLeftTime() const {
  // Reductions can push the length below zero.
  if (m_totalStatusTime <= FP::Zero) return FP::Zero;
  const FP left = m_totalStatusTime - (m_actor->Context().time - m_statusBeginTime);
  return left > FP::Zero ? left : FP::Zero;
}

FP SkillCDCtrl::StatusLeftPercent() const {
  return m_totalStatusTime > FP::Zero ? StatusLeftTime() / m_totalStatusTime : FP::Zero;
}

void SkillCDCtrl::ResetCD() {
  if (m_status == SkillCDStatus::Playing) m_cacheResetCd = true;
  if (m_status == SkillCDStatus::CoolDown) SetStatus(SkillCDStatus::Active);
}

}  // namespace BattleCore
