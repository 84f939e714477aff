// The base of all bullets: who has fired them, by which skill, whom they can hit, and how they end. Ended bullets
// rest in pools and are used again. Each kind sets only certain values anew and keeps the others from the last
// use, which is part of the battle's result.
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
  bool FirstBullet = false;                   // the first one of its cast
  // Set by the kind of bullet, not by the caller.
  ActorEntitySideFilter side = {};
  int32_t sceneColliderLayerMask = 0;
  int32_t sceenColliderExceptTag = 0;
  int32_t shootId = 0;
};

class Bullet : public FMemPoolObject, public Entity {
 public:
  ~Bullet() override;

  // Called in each frame. False ends the bullet.
  virtual bool Update(FP nowTime, FP deltaTime) = 0;
  virtual void SelfDestroy() = 0;                  // ends it, and puts it back into its pool
  virtual void OnDelayDestroyStart() {}            // its life is over, but players still see it
  virtual void OnDestroyTriggerHitSceneEvent() {}  // its life is over; not called when all bullets are cleared
  // Only for fly bullets: an area that changes them, and an end with their next step.
  virtual void SendCheckHiBulletEvent(const BulletBeHitParam&) {}
  virtual void MarkWaitDestroy() {}

  ActorRef Caster() const { return m_caster; }
  uint32_t SkillId() const { return m_skillId; }
  int32_t ShootId() const { return m_shootId; }
  const ActorEntitySideFilter& TargetSide() const { return m_battleSide; }
  ActorEntitySide CasterSide() const { return m_casterSide; }
  FP DelayDestroyTime() const { return m_needDelayDestroyTime; }
  void StartDelayDestroy(FP delay);

  bool m_waitFree = false;  // whoever has made it lets it go; some kinds end then

  void InitFromPool();
  void Destroy();  // called when it goes back to the pool

 protected:
  // The first step of every kind. False when the caster is gone.
  bool BaseCreate(const CreateBulletBaseParam& param);
  bool BaseCreate(CreateBulletBaseParam param, const SkillElemBullet& elemData, bool hitsEnemies);
  virtual void OnDestroy() {}

  FP Now() const;
  // The caster's attribute for this skill. It may draw random numbers, so the rules say when it is called.
  FP GetFinalAttr(ActorAttrDataType type) const;
  // The same, but also called for skills that ignore attributes.
  FP GetAttrUpdateVal(ActorAttrDataType type) const;
  void SetScale(const SkillBulletEffect& effect);

  // The target that `param` chooses; null when there is none.
  ActorEntity* SearchTarget(const SearchTargetParam& param, TSVector center,
                            const OrderedList<ActorEntity*>& ignored, bool forSkillTarget = true) const;
  void CalcDamage(ActorEntity& target, const SkillImpactData& impact, FP ratio, DamageInfo& damage) const;
  // Hits a target directly, without a flight. `shoot` tells elements that wait for hits.
  void Strike(ActorEntity& target, TSVector dir, const SkillImpactData& impact, DamageSourceType sourceType,
              SkillTriggleShootData& shoot);

  // The first actor that has come into reach since the last test. It counts again only after it has left.
  ActorEntity* CheckRaycastTarget(TSVector pos, TSVector forward, FP dist, SkillDispTargetType targetType);
  ActorEntity* CheckSphereCastActor(TSVector pos, FP radius, TSVector forward, FP dist,
                                    SkillDispTargetType targetType);
  // False when neither function would find anybody within `reach`: call CheckNobody then, which does the rest.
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
  SkillRepeatMgr* m_repeatMgr = nullptr;  // counts this bullet
  const SkillDamageAttr* m_damageAttr = nullptr;
  bool m_curSkillNotEffectByAttr = false;  // the skill ignores attributes
  SkillImpactSource m_source;
  FP m_needDelayDestroyTime;
  bool m_firstHitTarget = true;  // it hasn't hit anybody yet
  bool m_firstBullet = false;

 private:
  void Reset();
  void OnDelayDestroy();
  ActorEntity* UpdateNewHitActor(OrderedList<ActorEntity*>& current);

  SwapList<ActorEntity*> m_listInHitActor;
  FTimer m_delayTimer;
};

}  // namespace BattleCore
