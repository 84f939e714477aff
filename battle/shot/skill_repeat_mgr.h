// Tells the waiting elements of an actor's skills what happens to the actor and to its shots. It outlives the
// actor until the last of its bullets has gone: their hits still count.
#pragma once

#include "base/delegate.h"
#include "battle/frame/timer.h"
#include "battle/shot/skill_repeat_play_data.h"

namespace BattleCore {

class ActorEntity;

// Filled by the view once it got ACTOR_SKILL_CREATE_REPEAT_MGR. The first two numbers are those of the handle and
// its skill.
struct SkillRepeatVisualInterface {
  Delegate<void(uint32_t, uint32_t, const SkillElemEffect&)> OnCreateEffectHandle;
  Delegate<void(uint32_t, uint32_t, const SkillElemSound&)> OnCreateSoundHandle;
  Delegate<void(uint32_t, uint32_t, const SkillElemHideObj&)> OnCreateHideObjHandle;
  Delegate<void(uint32_t, uint32_t, const SkillElemKnockOff&)> OnCreateKnockOffHandle;
  Delegate<void(uint32_t, uint32_t, const SkillElemBrocast&)> OnCreateBrocastHandle;
  Delegate<void(uint32_t, uint32_t, const SkillShootTargetData&)> OnShootTarget;
  Delegate<void(uint32_t, uint32_t)> OnTranslateStart, OnTranslateFinish, OnSelfTrigger, OnBulletCreate;
  Delegate<void(uint32_t, uint32_t, const HitWallTriggerData&)> OnHitScene;
  Delegate<void(uint32_t, uint32_t, FP duration)> OnSkillDurationChange;
};

class SkillRepeatMgr {
 public:
  explicit SkillRepeatMgr(ActorEntity& ownActor);

  // The actor, also when it is destroyed already: its last bullets still act for it.
  ActorEntity& OwnActor() const { return m_ownActor; }
  BattleContext& Context() const;
  bool IsDestroyed() const { return m_destroy; }

  // Called with each cast. The first cast builds the skill's elements.
  void CreateRepeatSkill(const SkillBaseConfg& skill, const SkillDispData& dispData);
  void AddRepeatSkillStack(uint32_t skillId);
  // The skill got other elements. Both old and new data stay until the battle ends.
  void SetDirtyRepeatSkill(uint32_t skillId, const SkillDispData* newSkillDispData);
  // Marks all skills with these elements: the next cast builds them anew.
  void SetDirtyRepeatSkills(uint32_t skillDispId);
  SkillRepeatPlayData* FindRepeatPlayData(uint32_t skillId) const;

  // Events of one skill.
  void TriggerShootEvent(uint32_t skillId, SkillTriggleShootData& shoot, bool firstHitTarget);
  void TriggerKillTargetEvent(uint32_t skillId, int32_t shootId, ActorRef target, int32_t magicType,
                              int32_t buffId);
  void TriggerPlaySkillEvent(SkillPlayData& cast);
  void TriggerTranslateStartEvent(uint32_t skillId, int32_t transId);
  void TriggerTranslateFinEvent(uint32_t skillId, int32_t transId);
  void TriggerHitSceneEvent(uint32_t skillId, int32_t shootId, TSVector hitInDir, TSVector point, TSVector normal,
                            int32_t layer, Bullet* bullet);
  void TriggerHitSceneEvent(uint32_t skillId, int32_t shootId, TSVector hitPos);  // the ground, from above
  void TriggerSelfEvent(uint32_t skillId, int32_t eventId);
  void TriggerSkillDurationChange(uint32_t skillId, FP duration);
  // Events of the actor and of its bullets.
  void TriggleKilledByOtherEvent();
  void TriggerOnHittedEvent(const DamageInfo& damage);
  void TriggerHpChange(FP hpPercent);
  void TriggerBulletCreateEvent(int32_t bulletShootId);
  void TriggerBulletSelfEvent(Bullet& bullet, uint8_t triggerId);

  // Counts the actor's live bullets.
  void AddBulletCnt() { ++m_bulletRefCount; }
  void DecBulletCnt() { --m_bulletRefCount; }
  // Called when the actor has gone.
  void DestoryFromActor();

  RepeatHandleLists Global;  // elements that wait for what other skills do
  SkillRepeatVisualInterface VisualInter;

 private:
  using Event = SkillRepeatTriggleEvent;

  void OnOwnShoot(SkillElementRepeatHandle& handle, SkillTriggleShootData& shoot, bool firstHitTarget);
  void OnGlobalShoot(SkillElementRepeatHandle& handle, SkillTriggleShootData& shoot, bool firstHitTarget);
  bool OwnerHasBuff(int32_t buffId) const;
  bool MayAnswerKill(const SkillElementRepeatHandle& handle, int32_t shootId, ActorRef target,
                     int32_t magicType) const;
  void TellHitScene(SkillRepeatPlayData& playData);
  void CheckCanDestroy();
  void Destroy();

  ActorEntity& m_ownActor;
  OrderedList<SkillRepeatPlayData*> m_listRepeat;              // in the order of their first casts
  std::vector<std::unique_ptr<SkillRepeatPlayData>> m_memory;  // with the ones that were replaced
  HitWallTriggerData m_hitWallTriggerData;
  int32_t m_bulletRefCount = 0;
  FTimer m_checkDestoryTimer;
  bool m_destroy = false;
};

}  // namespace BattleCore
