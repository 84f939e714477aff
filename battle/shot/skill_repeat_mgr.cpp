/*
 * Builds the elements of an actor's skills and passes events on to them. CreateRepeatSkill makes
 * one SkillRepeatPlayData per skill, whose elements land either in its own Waiting lists or in
 * Global, which all skills of the actor share. The Trigger methods find the data by skill id, or
 * go through Global or all data, test the trigger parameters and call the element. A skill's own
 * elements hear nothing before CreateRepeatSkill has run for it, and after Destroy the lists are
 * empty.
 */
#include "battle/shot/skill_repeat_mgr.h"

#include "battle/actor/actor_entity.h"
#include "battle/buff/buff_manger.h"
#include "battle/config/config_set.h"
#include "battle/frame/battle_context.h"
#include "battle/num/battle_layer.h"
#include "battle/shot/skill_shoot_util.h"
#include "battle/skill/skill_caster.h"
#include "battle/skill/skill_gcd_mgr.h"

namespace BattleCore {

SkillRepeatMgr::SkillRepeatMgr(ActorEntity& ownActor) : Global(ownActor.Context()), m_ownActor(ownActor) {}

BattleContext& SkillRepeatMgr::Context() const { return m_ownActor.Context(); }

SkillRepeatPlayData* SkillRepeatMgr::FindRepeatPlayData(uint32_t skillId) const {
  for (SkillRepeatPlayData* each : m_listRepeat) {
    if (each->SkillId() == skillId) return each;
  }
  return nullptr;
}

void SkillRepeatMgr::CreateRepeatSkill(const SkillBaseConfg& skill, const SkillDispData& dispData) {
  if (SkillRepeatPlayData* present = FindRepeatPlayData(skill.SkillID)) {
    if (!present->m_dirty) return;
    m_listRepeat.Remove(present);
    present->Destroy();
  }
  // m_memory owns the data and m_listRepeat only points to it, so a replaced entry stays valid for
  // code that still holds it. The new one joins the list after Build, so FindRepeatPlayData
  // doesn't give it out half built.
  SkillRepeatPlayData& made = *m_memory.emplace_back(std::make_unique<SkillRepeatPlayData>(*this, skill));
  made.Build(dispData);
  m_listRepeat.Add(&made);
}

void SkillRepeatMgr::AddRepeatSkillStack(uint32_t skillId) {
  if (SkillRepeatPlayData* playData = FindRepeatPlayData(skillId)) ++playData->m_stackCount;
}

// With new data the running elements change at once through Refresh, yet the mark stays, so the
// next CreateRepeatSkill still builds the skill from nothing. Without new data, or in the skill
// editor, nothing changes until then.
void SkillRepeatMgr::SetDirtyRepeatSkill(uint32_t skillId, const SkillDispData* newSkillDispData) {
  SkillRepeatPlayData* playData = FindRepeatPlayData(skillId);
  if (!playData) return;
  playData->m_dirty = true;
  if (newSkillDispData && !Context().IsSkillEditor) playData->Refresh(*newSkillDispData);
}

void SkillRepeatMgr::SetDirtyRepeatSkills(uint32_t skillDispId) {
  for (SkillRepeatPlayData* playData : m_listRepeat) {
    // Or-ing keeps a mark that was set earlier; an assignment would clear it for skills with other
    // elements.
    playData->m_dirty |= playData->Skill().SkillDispID == skillDispId;
  }
}

// All conditions must hold. The target must not be null here, which the caller tests.
bool SkillRepeatMgr::MayAnswerKill(const SkillElementRepeatHandle& handle, int32_t shootId, ActorRef target,
                                   int32_t magicType) const {
  const SkillRepeatTriggleParam& trigger = handle.Trigger();
  if (trigger.m_shootId > 0 && trigger.m_shootId != shootId) return false;
  const SkillPlayData* cast = m_ownActor.Caster->GeSkillPlayDataBySkillId(handle.SkillId());
  // A kill count of 1 still passes and 2 doesn't. Without a cast to ask, this condition falls
  // away.
  if (trigger.m_firstKillTarget && cast && cast->m_killNum > 1) return false;
  const int32_t wanted = static_cast<int32_t>(trigger.m_magicType);
  if (wanted != 0 && wanted != magicType) return false;
  return trigger.m_targetHaveBufIdTrigger <= 0 || target->BuffMgr->GetBuffItem(trigger.m_targetHaveBufIdTrigger);
}

// Of the elements of other skills, the first one that doesn't want this victim silences all elements behind it.
void SkillRepeatMgr::TriggerKillTargetEvent(uint32_t skillId, int32_t shootId, ActorRef target, int32_t magicType,
                                            int32_t buffId) {
  if (m_destroy) return;
  SkillRepeatPlayData* playData = FindRepeatPlayData(skillId);
  if (playData && target) {
    playData->Waiting.ForEach(Event::KillTarget, [&](SkillElementRepeatHandle& handle) {
      if (target && MayAnswerKill(handle, shootId, target, magicType)) handle.OnKillTarget(target);
    });
  }
  bool isSilenced = false;
  Global.ForEach(Event::KillTarget, [&](SkillElementRepeatHandle& handle) {
    // The test runs before the skills are compared, so an element of skillId that refuses the
    // victim also silences those behind it, although this loop never tells it of the kill.
    isSilenced = isSilenced || !SkillShootUtil::CanTriggerKillTarget(handle.Trigger(), target, buffId);
    if (!isSilenced && handle.SkillId() != skillId) handle.OnKillTarget(target);
  });
}

// Only elements that ask for casts of other skills hear of this event.
void SkillRepeatMgr::TriggerPlaySkillEvent(SkillPlayData& cast) {
  if (m_destroy) return;
  const uint32_t skillId = cast.m_skillId;
  Global.ForEach(Event::PlaySkill, [&](SkillElementRepeatHandle& handle) {
    if (handle.Trigger().m_useSkillTrigger && handle.SkillId() != skillId) handle.OnPlaySkill(cast);
  });
}

void SkillRepeatMgr::TriggerTranslateStartEvent(uint32_t skillId, int32_t transId) {
  SkillRepeatPlayData* playData = m_destroy ? nullptr : FindRepeatPlayData(skillId);
  if (!playData) return;
  playData->Waiting.ForEach(Event::TranslateStartEvent, [&](SkillElementRepeatHandle& handle) {
    if (handle.Trigger().m_translateId == transId) handle.OnTranslateStart();
  });
}

void SkillRepeatMgr::TriggerTranslateFinEvent(uint32_t skillId, int32_t transId) {
  SkillRepeatPlayData* playData = m_destroy ? nullptr : FindRepeatPlayData(skillId);
  if (!playData) return;
  playData->Waiting.ForEach(Event::TranslateFinishEvent, [&](SkillElementRepeatHandle& handle) {
    if (handle.Trigger().m_translateId == transId) handle.OnTranslateFinish();
  });
}

void SkillRepeatMgr::TriggerSelfEvent(uint32_t skillId, int32_t eventId) {
  SkillRepeatPlayData* playData = m_destroy ? nullptr : FindRepeatPlayData(skillId);
  if (!playData) return;
  playData->Waiting.ForEach(Event::TriggerSelf, [&](SkillElementRepeatHandle& handle) {
    if (handle.Trigger().m_triggerSelfId == eventId) handle.OnSelfTrigger();
  });
}

void SkillRepeatMgr::TriggerHitSceneEvent(uint32_t skillId, int32_t shootId, TSVector hitInDir, TSVector point,
                                          TSVector normal, int32_t layer, Bullet* bullet) {
  SkillRepeatPlayData* playData = m_destroy ? nullptr : FindRepeatPlayData(skillId);
  if (!playData) return;
  m_hitWallTriggerData = {shootId, layer, point, normal, hitInDir, bullet};
  TellHitScene(*playData);
}

// The walker layer passes the layer test of every element, so only the shoot id decides who
// answers. Elements get a null bullet here.
void SkillRepeatMgr::TriggerHitSceneEvent(uint32_t skillId, int32_t shootId, TSVector hitPos) {
  TriggerHitSceneEvent(skillId, shootId, TSVector::down, hitPos, TSVector::up, BattleLayer::WalkerLayer, nullptr);
}

// The walker layer counts for all elements, the bounder layer only with m_maskWall and the three
// box layers only with m_maskItem; a hit on any other layer is told to nobody. The shoot id must
// match exactly, so 0 doesn't stand for all shots as it does in MayAnswerKill.
void SkillRepeatMgr::TellHitScene(SkillRepeatPlayData& playData) {
  playData.Waiting.ForEach(Event::HitSceneEvent, [&](SkillElementRepeatHandle& handle) {
    const SkillRepeatTriggleParam& trigger = handle.Trigger();
    const int32_t layer = m_hitWallTriggerData.wallLayer;
    const bool isItem = layer == BattleLayer::ColliderSceneBoxLayer || layer == BattleLayer::ColliderAtkBox ||
                        layer == BattleLayer::ColliderDefBox;
    const bool isWanted = layer == BattleLayer::WalkerLayer ||
                          (trigger.m_maskWall && layer == BattleLayer::BounderLayer) ||
                          (trigger.m_maskItem && isItem);
    if (isWanted && trigger.m_shootId == m_hitWallTriggerData.shootId) handle.OnHitScene(m_hitWallTriggerData);
  });
}

void SkillRepeatMgr::TriggerSkillDurationChange(uint32_t skillId, FP duration) {
  SkillRepeatPlayData* playData = FindRepeatPlayData(skillId);
  if (!playData) return;
  // GetAllHandle also holds the elements listed in Global, whatever event they wait for. The index
  // and the fresh size keep the loop valid if an element is added meanwhile, which could
  // invalidate an iterator.
  const auto& handles = playData->GetAllHandle();
  for (size_t i = 0; i < handles.size(); ++i) handles[i]->OnSkillDurationChange(duration);
}

void SkillRepeatMgr::TriggleKilledByOtherEvent() {
  Global.ForEach(Event::KilledByOther, [&](SkillElementRepeatHandle& handle) {
    const int32_t wanted = static_cast<int32_t>(handle.Trigger().m_magicType);
    if (wanted == 0 || wanted == m_ownActor.KillMagicType) handle.OnKilled();
  });
}

void SkillRepeatMgr::TriggerOnHittedEvent(const DamageInfo& damage) {
  Global.ForEach(Event::TriggerHitted, [&](SkillElementRepeatHandle& handle) {
    const SkillRepeatTriggleParam& trigger = handle.Trigger();
    const int32_t wanted = static_cast<int32_t>(trigger.m_magicType);
    // A miss needs m_isMissTriggle and negative damage needs m_addHpTriggle: -20 is ignored
    // without that flag, while 0 counts. A wanted type of 0 takes any magic type.
    const bool counts = (!damage.isMiss || trigger.m_isMissTriggle) &&
                        (damage.damage >= BigNumber(0) || trigger.m_addHpTriggle) &&
                        (wanted == 0 || wanted == damage.magicType);
    if (counts) handle.OnHitted();
  });
}

void SkillRepeatMgr::TriggerHpChange(FP hpPercent) {
  for (SkillRepeatPlayData* playData : m_listRepeat) {
    playData->Waiting.ForEach(Event::HpEvent, [&](SkillElementRepeatHandle& handle) {
      const SkillRepeatTriggleParam& trigger = handle.Trigger();
      // Being at or below the threshold is enough; it needn't have been crossed just now. With a
      // threshold of 0.5 and a count of 2, calls with 0.6, 0.5, 0.4 and 0.3 start the element at
      // 0.5 and 0.4, and then the count is used up. It goes up before the call, so a nested change
      // already sees it.
      if (hpPercent > trigger.hpPercnt || handle.HpTriggleCount >= trigger.m_hpTriggleCount) return;
      ++handle.HpTriggleCount;
      handle.TriggerHpChange();
    });
  }
}

void SkillRepeatMgr::TriggerBulletCreateEvent(int32_t bulletShootId) {
  for (SkillRepeatPlayData* playData : m_listRepeat) {
    playData->Waiting.ForEach(Event::BulletCreateEvent, [&](SkillElementRepeatHandle& handle) {
      if (handle.Trigger().m_shootId == bulletShootId) handle.TriggerBulletCreate();
    });
  }
}

void SkillRepeatMgr::TriggerBulletSelfEvent(Bullet& bullet, uint8_t triggerId) {
  for (SkillRepeatPlayData* playData : m_listRepeat) {
    playData->Waiting.ForEach(Event::BulletSelfEvent, [&](SkillElementRepeatHandle& handle) {
      if (handle.Trigger().m_shootId == triggerId) handle.TriggerBulletSelfEvent(bullet, triggerId);
    });
  }
}

// While bullets live, m_destroy stays false and their events still go through. DecBulletCnt only
// lowers the number; the timer checks it, so Destroy then runs from the timer and not in the
// middle of the last bullet's event.
void SkillRepeatMgr::DestoryFromActor() {
  if (m_bulletRefCount < 1) return Destroy();
  Context().timerMgr->CreateLoopFrameTimer(m_checkDestoryTimer, "RepeatMgr",
                                           TimerAction::Of<&SkillRepeatMgr::CheckCanDestroy>(this));
}

void SkillRepeatMgr::CheckCanDestroy() {
  if (m_bulletRefCount >= 1) return;
  Context().timerMgr->DestroyTimer(m_checkDestoryTimer);
  Destroy();
}

// The flag comes first, so the Trigger methods that test it refuse events raised while elements
// are being destroyed. Each entry takes its elements out of Global too. m_memory keeps the emptied
// entries until the manager itself goes.
void SkillRepeatMgr::Destroy() {
  m_destroy = true;
  for (SkillRepeatPlayData* playData : m_listRepeat) playData->Destroy();
  m_listRepeat.Clear();
}

}  // namespace BattleCore
