// Which elements a shot starts, and with which of its targets. The order of the conditions decides what counts as
// a shot, what is drawn and who is left.
#include <optional>

#include "battle/actor/player_entity.h"
#include "battle/buff/buff_manger.h"
#include "battle/frame/battle_context.h"
#include "battle/player/battle_player.h"
#include "battle/shot/skill_repeat_mgr.h"
#include "battle/skill/skill_caster.h"
#include "battle/skill/skill_gcd_mgr.h"

namespace BattleCore {
namespace {

// The shot as one element sees it: the shot itself, or a copy for an element that drops targets.
class WorkingShoot {
 public:
  // A filtering element works on a pooled copy, so the targets it drops are still there for the
  // elements told after it. The others get the shot itself and save the copy.
  WorkingShoot(BattleContext& context, SkillTriggleShootData& shoot, bool isFiltered) : m_pools(context.pools) {
    if (isFiltered) {
      m_copy = m_pools.Alloc<SkillTriggleShootData>();
      *m_copy = shoot;
    }
    m_data = isFiltered ? m_copy : &shoot;
  }
  // The copy goes back to the pool as soon as the element is done, so nothing may keep a pointer
  // to it.
  ~WorkingShoot() { m_pools.Free(m_copy); }
  WorkingShoot(const WorkingShoot&) = delete;
  WorkingShoot& operator=(const WorkingShoot&) = delete;

  SkillTriggleShootData* operator->() const { return m_data; }
  SkillTriggleShootData& operator*() const { return *m_data; }

 private:
  FMemPoolMgr& m_pools;
  SkillTriggleShootData* m_copy = nullptr;
  SkillTriggleShootData* m_data;
};

// A limit below 1 means none. With a limit of 3, three targets pass and four are too many.
bool IsTooMany(const SkillRepeatTriggleParam& trigger, int32_t count) {
  return 1 <= trigger.m_maxShootCount && trigger.m_maxShootCount < count;
}

// Must be true whenever a later step could take targets away, or that step would cut the shot all
// elements share. m_leftOne needs no test, as it acts only together with m_firstHitTarget;
// OnOwnShoot adds m_buffStackControl itself, as only it uses that one.
bool DropsTargets(const SkillRepeatTriggleParam& trigger, int32_t count) {
  return trigger.m_firstHitTarget || trigger.m_magicType != DamageSkillMagicType::SKILL_MAGIC_NONE ||
         trigger.m_buffStateIdTrigger >= 1 || trigger.m_critTriggle || trigger.m_targetHaveBufIdTrigger >= 1 ||
         IsTooMany(trigger, count) || trigger.m_totalShootCount >= 1;
}

void DropByTarget(const SkillRepeatTriggleParam& trigger, SkillTriggleShootData& shoot) {
  const int32_t magicType = static_cast<int32_t>(trigger.m_magicType);
  if (magicType != 0) shoot.LeftTargetByMagicType(magicType);
  if (trigger.m_buffStateIdTrigger > 0) shoot.LeftTargetBybuffStateId(trigger.m_buffStateIdTrigger);
  if (trigger.m_critTriggle) shoot.LeftTargetByCrit();
  if (trigger.m_targetHaveBufIdTrigger > 0) shoot.LeftTargetBybuffId(trigger.m_targetHaveBufIdTrigger, 0);
}

void DropByCount(const SkillRepeatTriggleParam& trigger, int32_t count, SkillTriggleShootData& shoot) {
  if (IsTooMany(trigger, count)) shoot.Delelt(count - trigger.m_maxShootCount);
  if (trigger.m_totalShootCount > 0) shoot.SelectFillConditionTarget(trigger.m_totalShootCount);
}

// Groups of elements share the cool-down of their player's hero. Null when there is no hero to keep it.
SkillGCDMgr* SharedCoolDown(ActorEntity& owner) {
  if (owner.Context().IsSkillEditor) return &owner.Caster->GCD();
  PlayerEntity* hero = owner.OwnPlayer ? owner.OwnPlayer->MainPlayerEntity() : nullptr;
  return hero && !hero->IsDestroyed() ? &hero->Caster->GCD() : nullptr;
}

}  // namespace

bool SkillRepeatMgr::OwnerHasBuff(int32_t buffId) const {
  return buffId < 1 || m_ownActor.BuffMgr->GetBuffItem(buffId);
}

// A skill without repeat data returns early, so its shots don't reach Global either, whereas its
// kills do.
void SkillRepeatMgr::TriggerShootEvent(uint32_t skillId, SkillTriggleShootData& shoot, bool firstHitTarget) {
  SkillRepeatPlayData* playData = m_destroy ? nullptr : FindRepeatPlayData(skillId);
  if (!playData) return;
  // Recorded before the elements are told, so the cast already knows this shot when they answer.
  if (SkillPlayData* cast = m_ownActor.Caster->GeSkillPlayDataBySkillId(skillId)) cast->RecordShootInfo(shoot);
  playData->Waiting.ForEach(Event::ShootEvent, [&](SkillElementRepeatHandle& handle) {
    if (handle.Trigger().m_shootId == shoot.m_shootId) OnOwnShoot(handle, shoot, firstHitTarget);
  });
  Global.ForEach(Event::ShootEvent, [&](SkillElementRepeatHandle& handle) {
    if (handle.SkillId() != skillId) OnGlobalShoot(handle, shoot, firstHitTarget);
  });
}

void SkillRepeatMgr::OnOwnShoot(SkillElementRepeatHandle& handle, SkillTriggleShootData& event,
                                bool firstHitTarget) {
  const SkillRepeatTriggleParam& trigger = handle.Trigger();
  const int32_t count = event.m_listTarget.Count();
  ++handle.m_counterTriggerCnt;
  // It takes one shot more than the parameter says: with 2, the first and second return and the
  // third goes on. The counter goes back to 0 only when the element really starts, so if a later
  // condition fails, the next shot gets past this line at once.
  if (trigger.m_counterNeedTriggerCnt >= handle.m_counterTriggerCnt) return;
  if (!OwnerHasBuff(trigger.m_ownBufIdTrigger)) return;

  const WorkingShoot shoot(Context(), event, DropsTargets(trigger, count) || trigger.m_buffStackControl);
  DropByTarget(trigger, *shoot);
  const bool isWeapon = handle.SkillId() != 0 && handle.SkillId() == m_ownActor.WeaponSkillId;
  if (isWeapon && trigger.m_noneBulletTriggle && event.LastBullet) return;
  if (trigger.m_firstBulletTriggle && !shoot->FirstBullet) return;
  // count was taken before DropByTarget, so this asks how many targets the shot had, not how many
  // are left.
  if (trigger.m_shootCount >= 1 && trigger.m_shootCount != count) return;
  if (trigger.m_shareCDGroupID != 0) {
    const SkillGCDMgr* shared = SharedCoolDown(m_ownActor);
    // Without a hero the element stays silent rather than starting without a cool-down.
    if (!shared || shared->IsInGCD(trigger.m_shareCDGroupID)) return;
  }
  DropByCount(trigger, count, *shoot);
  if (trigger.m_buffStackControl)
    shoot->LeftTargetBybuffStack(trigger.m_buffStackBuffId, trigger.m_buffStackMaxNum);
  if (trigger.m_firstHitTarget) {
    if (!firstHitTarget) return;
    if (trigger.m_leftOne) shoot->LeftOne(Context());
  }
  int32_t triggleCount = 0;
  // CheckShootTriggleTime is asked last and only with targets left, so a shot turned down for
  // another reason never reaches it.
  if (shoot->m_listTarget.Empty() || !handle.CheckShootTriggleTime(triggleCount)) return;
  handle.m_counterTriggerCnt = 0;
  handle.OnShootTarget(*shoot, triggleCount);
  if (trigger.m_shareCDGroupID == 0) return;
  // Looked up again, since the hero may have gone while the element answered. Recording comes this
  // late so that a refused shot doesn't start the cool-down.
  if (SkillGCDMgr* shared = SharedCoolDown(m_ownActor)) shared->RecordGCD(trigger.m_shareCDGroupID);
}

// Shots of other skills pass fewer tests than own ones: the shoot id, the shot counter, the last
// bullet, the buff stack and the shared cool-down aren't looked at here. The remaining steps keep
// the order of OnOwnShoot.
void SkillRepeatMgr::OnGlobalShoot(SkillElementRepeatHandle& handle, SkillTriggleShootData& event,
                                   bool firstHitTarget) {
  const SkillRepeatTriggleParam& trigger = handle.Trigger();
  const int32_t count = event.m_listTarget.Count();
  if (!OwnerHasBuff(trigger.m_ownBufIdTrigger)) return;

  const WorkingShoot shoot(Context(), event, DropsTargets(trigger, count));
  DropByTarget(trigger, *shoot);
  if (trigger.m_firstBulletTriggle && !shoot->FirstBullet) return;
  if (trigger.m_shootCount >= 1 && trigger.m_shootCount != count) return;
  DropByCount(trigger, count, *shoot);
  if (trigger.m_firstHitTarget) {
    if (!firstHitTarget) return;
    if (trigger.m_leftOne) shoot->LeftOne(Context());
  }
  int32_t triggleCount = 0;
  if (shoot->m_listTarget.Empty() || !handle.CheckShootTriggleTime(triggleCount)) return;
  handle.OnShootTarget(*shoot, triggleCount);
}

}  // namespace BattleCore
