/*
 * Computes an actor's attributes in two layers and holds its hit points, mana, shield and
 * counters. Impact managers report changes through a callback, which marks their layer dirty and
 * refreshes at once. The setters compare with the old value first and send events only for a real
 * change, after the new value is stored. Hit points don't follow the Hp attribute by themselves:
 * SetMaxHp and SetHP have to be called for that.
 */
#include "battle/actor/actor_data.h"

#include "battle/actor/actor_entity.h"
#include "battle/actor/actor_entity_helper.h"
#include "battle/config/config_set.h"
#include "battle/config/param_config_mgr.h"
#include "battle/frame/battle_context.h"
#include "battle/level/battle_level_logic.h"
#include "battle/num/ts_math.h"
#include "battle/player/battle_player.h"
#include "battle/player/battle_star_mission_mgr.h"

namespace BattleCore {

// The reference stays valid when more managers are added, because the vector holds pointers.
// Registering only marks the layer; the values change at the next RefreshAttr.
ActorAttrImpactMgr& ActorData::RegAttrImpact() {
  auto& impacts = *m_listImpact.emplace_back(std::make_unique<ActorAttrImpactMgr>());
  impacts.SetChanged(Delegate<void()>::Of<&ActorData::MarkBaseImpactDirty>(this));
  m_baseChanged = true;
  return impacts;
}

void ActorData::RegRuntimgAttrImpact(ActorAttrImpactMgr& impacts) {
  m_runtimeChanged = true;
  m_listRuntimeImpact.Add(&impacts);
  impacts.SetChanged(Delegate<void()>::Of<&ActorData::MarkRuntimeImpactDirty>(this));
}

// Removing a manager that isn't registered does nothing. Otherwise its effect stays in AttrData
// until the next RefreshAttr, which the caller has to bring about.
void ActorData::UnRegRuntimeAttrImpact(ActorAttrImpactMgr& impacts) {
  if (!m_listRuntimeImpact.Remove(&impacts)) return;
  m_runtimeChanged = true;
  impacts.SetChanged(nullptr);
}

void ActorData::MarkBaseImpactDirty() {
  m_baseChanged = true;
  RefreshAttr();
}

void ActorData::MarkRuntimeImpactDirty() {
  m_runtimeChanged = true;
  RefreshAttr();
}

// Does the costly merging only for dirty layers. m_tempImpactMgr is shared scratch space, so it
// must be cleared before each merge.
void ActorData::RefreshAttr() {
  const FP oldMoveSpeed = m_attrData.MoveSpeed;
  if (m_baseChanged) {
    m_runtimeBase = m_baseData;
    m_tempImpactMgr.ClearImpact();
    for (const auto& impacts : m_listImpact) m_tempImpactMgr.Merge(*impacts);
    m_tempImpactMgr.RefreshFinalAttr(m_runtimeBase);
  }
  // A changed base also needs this step, since the final values start as a copy of m_runtimeBase.
  // If only a runtime impact has changed, the base layer is reused as it is.
  if (m_baseChanged || m_runtimeChanged) {
    m_attrData = m_runtimeBase;
    m_tempImpactMgr.ClearImpact();
    for (const ActorAttrImpactMgr* impacts : m_listRuntimeImpact) m_tempImpactMgr.Merge(*impacts);
    m_tempImpactMgr.RefreshFinalAttr(m_attrData);
  }
  // Cleared before the event, so that a listener that calls RefreshAttr doesn't repeat the merge,
  // and a change it makes is still noticed.
  m_baseChanged = m_runtimeChanged = false;
  if (m_attrData.MoveSpeed != oldMoveSpeed) m_actor.Event.ActorMoveSpeedChanged.Send();
  ShieldMaxPercentage = Context().cfg->Param.GetFloatParam(FuncIdDef::ShieldMaxPercentage);
}

void ActorData::OnDestroy() {
  // Impacts that belong to others are only left alone. The actor's values can still be read until the battle ends.
  for (ActorAttrImpactMgr* impacts : m_listRuntimeImpact) impacts->SetChanged(nullptr);
  m_listRuntimeImpact.Clear();
  m_listImpact.clear();
  TotalReliveCnt = 0;
}

// How much of all hit points is left: the full bars behind the current one, and the rest of that.
FP ActorData::ShareOf(FP maxHp) const {
  // With 3 bars in all, m_hpCount 2 and 50 of 100 hit points in the current one, this is 1/3 +
  // 0.5/3 = 0.5.
  const FP bars = m_attrData.HpCount;
  return TSMath::Clamp01(FP(m_hpCount - 1) / bars + FP(m_hp) / maxHp / bars);
}

void ActorData::RefreshHpPercent() {
  // Before a maximum is set both shares are 0, which avoids a division by zero.
  m_hpPercent = m_maxHp == 0 ? FP::Zero : ShareOf(m_maxHp);
  m_originalHpPercent = m_maxHp == 0 ? FP::Zero : ShareOf(OriginalMaxHp);
}

// A lower maximum takes no hit points: whoever lowers it has to call SetHP to cap them.
void ActorData::SetMaxHp(int32_t maxHp) {
  m_maxHp = maxHp;
  RefreshHpPercent();
}

void ActorData::SetHpValue(int32_t hp) {
  if (hp == m_hp) return;
  const int32_t old = std::exchange(m_hp, hp);
  // Must come before the event, which carries the new share.
  RefreshHpPercent();
  if (old > 0) {  // a revival doesn't count as healing
    m_actor.Event.ActorHpChg.Send(m_hpPercent, hp < old);
    m_actor.SendVisualEvent(EntityVisualEvent::ACTOR_HP_CHANGE, Queueing::Merge);
  }
  // Runs for a change in either direction, and also for a revival.
  if (m_actor.ActorType() == ActorEntityType::eGamePlayer && m_actor.OwnPlayer) {
    m_actor.OwnPlayer->m_starMissionDataMgr->UpdateMission(StarMissionType::FullHp, 0);
  }
}

void ActorData::SetHpCount(int32_t count) {
  if (m_hpCount == count) return;
  m_hpCount = count;
  RefreshHpPercent();
}

// Caps at the maximum only; a value below 0 is passed on as it is.
void ActorData::SetHP(int32_t hp, bool canSetWhenDead) {
  if (canSetWhenDead || !m_actor.IsDied()) SetHpValue(std::min(hp, m_maxHp));
}

bool ActorData::TakeAllHp() {
  SetHP(0, false);
  return m_hp <= 0;
}

// Takes the Hp attribute as the maximum, or adds the bonus share of it to the maximum set earlier:
// with Hp 200, a maximum of 100 and a bonus of 0.5 the new one is 200. A residueHp below 1 means
// starting with full hit points.
void ActorData::InitHpWithBonus(FP maxHpBonus, int32_t residueHp) {
  const int32_t hp = m_attrData.Hp;
  SetMaxHp(maxHpBonus > FP::Zero ? m_maxHp + (hp * maxHpBonus).AsInt() : hp);
  SetHP(residueHp >= 1 ? residueHp : m_maxHp, false);
}

int32_t ActorData::MaxMp() {
  // Read from the table on first use and then kept; 0 stands for not read yet.
  if (m_maxMP == 0) m_maxMP = Context().cfg->Param.GetIntParam(FuncIdDef::BattlePlayerMaxMP);
  return m_maxMP;
}

void ActorData::SetMP(int32_t mp) {
  // Clamped before the comparison, so adding mana to a full bar sends no event.
  mp = std::max(0, std::min(mp, MaxMp()));
  if (std::exchange(m_mp, mp) == mp) return;
  Context().logic->SendVisualEvent(EntityVisualEvent::LEVEL_PLAYER_CHANGE_MP, m_actor.OwnActorID);
}

void ActorData::SetShield(BigNumber shield) {
  if (m_shield == shield) return;
  const BigNumber old = std::exchange(m_shield, shield);
  m_actor.Event.ActorShiledChanged.Send(old, shield);
  m_actor.SendVisualEvent(EntityVisualEvent::ACTOR_SHILED_CHANGE, Queueing::Merge);
}

void ActorData::SetNoDeathCount(int32_t count) {
  const int32_t old = std::exchange(m_noDeathCount, count);
  if (old != count) m_actor.Event.ActorNoDeathCountChange.Send(old, count);
}

void ActorData::SetInvincibleDeathNum(int32_t count) {
  const int32_t old = std::exchange(m_invincibleDeathNum, count);
  if (old != count) m_actor.Event.ActorInvincibleDeathChanged.Send(old, count);
}

void ActorData::SetExpLevel(int32_t level) {
  const int32_t old = std::exchange(m_expLevel, level);
  if (old != level) m_actor.Event.ActorExpLevelChg.Send(old, level);
}

void ActorData::SetIgnoreDamageCount(int32_t count) {
  if (std::exchange(m_ignoreDamageCount, count) == count) return;
  m_actor.SendVisualEvent(EntityVisualEvent::ACTOR_IGNORE_DAMAGE_COUNT_CHANGE, Queueing::Merge);
}

}  // namespace BattleCore
