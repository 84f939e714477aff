// What every kind of bullet has: who fired it, with which skill, whom it may hit, and how it ends. Bullets rest in
// pools and come back as they were left: each kind says which values it begins anew, and the others are those of
// an earlier bullet. That is part of a battle's result.
#pragma once

#include "battle/actor/actor_ref.h"
#include "battle/actor/actor_types.h"
#include "battle/config/skill.h"
#include "battle/entity/entity.h"
#include "battle/frame/pool.h"
#include "battle/frame/timer.h"
#include "battle/shot/damage_info.h"

namespace BattleCore {

class SkillRepeatMgr;
class SkillTriggleShootData;
enum class ActorAttrDataType : int32_t;
enum class SkillDispTargetType : int32_t;
struct BulletBeHitParam;
struct SearchTargetParam;
struct SkillBulletEffect;
struct SkillElemBullet;

using SkillDamageAttr = decltype(SkillBaseConfg::AttrDamageData);

struct CreateBulletBaseParam {
  ActorRef caster;
  uint32_t skillId = 0;
  const SkillDamageAttr* attrData = nullptr;  // stays until the battle ends
  bool FirstBullet = false;                   // of the cast
  // Filled in by the kind.
  ActorEntitySideFilter side = {};
  int32_t sceneColliderLayerMask = 0;
  int32_t sceenColliderExceptTag = 0;
  int32_t shootId = 0;
};

class Bullet : public FMemPoolObject, public Entity {
 public:
  ~Bullet() override;

  // One frame. False ends the bullet.
  virtual bool Update(FP nowTime, FP deltaTime) = 0;
  virtual void SelfDestroy() = 0;                  // back to its pool
  virtual void OnDelayDestroyStart() {}            // its life is over, but it can still be seen
  virtual void OnDestroyTriggerHitSceneEvent() {}  // its life is over; not when all bullets are cleared
  // Only fly bullets have these: an area changes them, and they end with their next step.
  virtual void SendCheckHiBulletEvent(const BulletBeHitParam&) {}
  virtual void MarkWaitDestroy() {}

  ActorRef Caster() const { return m_caster; }
  uint32_t SkillId() const { return m_skillId; }
  int32_t ShootId() const { return m_shootId; }
  const ActorEntitySideFilter& TargetSide() const { return m_battleSide; }
  ActorEntitySide CasterSide() const { return m_casterSide; }
  FP DelayDestroyTime() const { return m_needDelayDestroyTime; }
  void StartDelayDestroy(FP delay);

  bool m_waitFree = false;  // whoever made it lets go; some kinds then end

  void InitFromPool();
  void Destroy();  // on going back to the pool

 protected:
  // The first step of each kind. False without a caster.
  bool BaseCreate(const CreateBulletBaseParam& param);
  bool BaseCreate(CreateBulletBaseParam param, const SkillElemBullet& elemData, bool hitsEnemies);
  virtual void OnDestroy() {}

  FP Now() const;
  // Of the caster, for this skill. Asking may draw, so it is part of the rule even where the answer isn't needed.
  FP GetFinalAttr(ActorAttrDataType type) const;
  // The same, but it is asked even when the skill cares about no attributes.
  FP GetAttrUpdateVal(ActorAttrDataType type) const;
  void SetScale(const SkillBulletEffect& effect);

  // Null when nobody is left.
  ActorEntity* SearchTarget(const SearchTargetParam& param, TSVector center,
                            const OrderedList<ActorEntity*>& ignored, bool forSkillTarget = true) const;
  void CalcDamage(ActorEntity& target, const SkillImpactData& impact, FP ratio, DamageInfo& damage) const;
  // A hit that goes straight from the caster to one target. `shoot` tells it to the waiting elements.
  void Strike(ActorEntity& target, TSVector dir, const SkillImpactData& impact, DamageInfo& damage,
              SkillTriggleShootData& shoot);

  // The first actor that came into reach since the last test; each counts once until he has left it.
  ActorEntity* CheckRaycastTarget(TSVector pos, TSVector forward, FP dist, SkillDispTargetType targetType);
  ActorEntity* CheckSphereCastActor(TSVector pos, FP radius, TSVector forward, FP dist,
                                    SkillDispTargetType targetType);
  // False when neither would find anybody within this reach; then CheckNobody does what they would do.
  bool IsAnybodyNear(TSVector pos, FP reach, SkillDispTargetType targetType) const;
  void CheckNobody() { m_listInHitActor.Clear(); }
  virtual void FilterListActor(OrderedList<ActorEntity*>&) {}

  uint32_t m_skillId = 0;
  int32_t m_shootId = 0;
  ActorEntitySide m_casterSide = ActorEntitySide::SideNone;
  ActorEntitySideFilter m_battleSide;
  int32_t m_sceneLayerMask = 0;
  int32_t m_sceneExceptTag = 0;
  ActorRef m_caster;
  ActorRef m_lockTarget;
  bool m_arriveLockTarget = false;
  SkillRepeatMgr* m_repeatMgr = nullptr;  // counts the bullet
  const SkillDamageAttr* m_damageAttr = nullptr;
  bool m_curSkillNotEffectByAttr = false;  // attributes mean nothing to the skill
  SkillImpactSource m_source;
  FP m_needDelayDestroyTime;
  bool m_firstHitTarget = true;  // nobody was hit yet
  bool m_firstBullet = false;

 private:
  void Reset();
  void OnDelayDestroy();
  ActorEntity* UpdateNewHitActor(OrderedList<ActorEntity*>& current);

  SwapList<ActorEntity*> m_listInHitActor;
  FTimer m_delayTimer;
};

}  // namespace BattleCore
