// Hits everything in a shape, again and again. Shoot points, rays, lasers, chains and exploding bullets have one
// or two of these.
#pragma once

#include "battle/actor/actor_ref.h"
#include "battle/bullet/bullet.h"
#include "battle/bullet/bullet_be_hit_param.h"
#include "battle/num/flat_map.h"
#include "battle/shot/skill_triggle_shoot_data.h"

namespace BattleCore {

class ActorSnapshot;
class SkillRepeatMgr;
class SkillShootPointNumLimit;

struct ShootPointTargetData : FMemPoolObject {
  ActorRef m_target;
  DamageInfo m_damageInfo;
};

class ShootPointDamageFunc {
 public:
  ShootPointDamageFunc();
  ~ShootPointDamageFunc();

  // References to the skill's data, which stay until the battle ends.
  struct Setup {
    SkillRepeatMgr& repeatMgr;  // that of the caster
    const SkillImpactSource& source;
    const SkillDamageAttr& damageAttr;
    const SkillImpactData& impactData;
    const SkillShootTestParam& testParam;
    const SkillShootPointFireCount& countParam;
    const BulletImapctDatas* bulletImapctDatas = nullptr;
    SkillShootPointNumLimit* shareLimit = nullptr;  // belongs to an object that lives longer
    FP damageRatio = 1;
    bool firstBullet = false;
    FP buffImpactScale = 0;
  };
  void Init(const Setup& setup);
  void Destroy();

  // False when it has done all its hits: then its owner ends.
  bool TryFire(FP nowTime, int32_t shootId, const ActorEntitySideFilter& side);
  // Call it when the owner ends: if the function hasn't fired yet, it fires now.
  void CheckFirstFireOnFree(FP nowTime, int32_t shootId, const ActorEntitySideFilter& side);

  void SetPosition(TSVector center) { m_center = center; }
  void SetForward(TSVector forward) { m_forward = forward; }
  void SetScale(FP scale) { m_scaleNum = scale; }
  void SetTargetType(SkillDispTargetType type) { m_targetType = type; }
  void SetMagicType(DamageSkillMagicType type) { m_targetMagicType = type; }
  void SetIgnoreDamageActor(ActorRef actor) { m_ignoreDamageActorEntity = actor; }
  void SetReflectDamgeRatio(FP ratio) { m_reflectDamgeRatio = ratio; }
  // Call it when the bullet has flown through an area that changes bullets.
  void SetBulletImapctData(const BulletImapctData& data);

  bool IsActive() const { return m_repeatMgr; }
  SkillShootPointNumLimit& Limit() { return *m_limit; }
  TSVector Center() const { return m_center; }
  TSVector Forward() const { return m_forward; }
  const SkillShootTestParam& Shape() const { return *m_testParam; }  // valid only while it is active
  uint32_t HitCount() const { return m_curHitCount; }
  // The actors that were hit the last time.
  const OrderedList<ActorEntity*>& HitActors() const { return m_curHitAllActorEntities; }

 private:
  // The actor that fires, or the snapshot of a dead one.
  struct Shooter {
    ActorRef caster;
    ActorSnapshot* snapshot = nullptr;
    TSVector position;
    SkillImpactType impactType;
    FP skillRange;
  };

  bool IsAtEnemies() const { return m_targetType == SkillDispTargetType::SkillTargetEnemy; }
  void TriggerFire(FP nowTime, int32_t shootId, const ActorEntitySideFilter& side);
  Shooter FindShooter() const;
  void ChangeBullets(const ActorEntitySideFilter& side, FP range);
  bool CheckActorInvalid(const ActorEntity& actor, FP nowTime);
  ActorEntity* TargetFor(ActorEntity& found, ActorRef caster) const;
  void AddTarget(ActorEntity& target, const Shooter& shooter, int32_t shootId);
  TSVector ImpactDir(const ActorEntity& target, const Shooter& shooter, TSVector& hitPos) const;
  ShootPointTargetData& CalcDamage(ActorEntity& target, const Shooter& shooter, int32_t shootId);
  FP DamageRatioFor(const ActorEntity& target) const;
  void ApplyDamages(ActorRef caster);
  bool CheckCanActorHitCount(const ActorEntity& target, int32_t& hitCount);
  void ClearDamageList();

  SkillRepeatMgr* m_repeatMgr = nullptr;  // null while it has no owner
  SkillImpactSource m_source;
  const SkillDamageAttr* m_damageAttr = nullptr;
  const SkillImpactData* m_impactData = nullptr;
  const SkillShootTestParam* m_testParam = nullptr;
  const BulletImapctDatas* m_bulletImapctDatas = nullptr;

  SkillDispTargetType m_targetType = SkillDispTargetType::SkillTargetEnemy;
  DamageSkillMagicType m_targetMagicType = DamageSkillMagicType::SKILL_MAGIC_NONE;  // kept for the next owner
  TSVector m_center;
  TSVector m_forward = TSVector::forward;
  FP m_scaleNum;
  FP m_buffImpactScale;
  FP m_bulletImapctDamageRatio, m_bulleImapctScale;  // from areas through which the bullet flew
  FP m_reflectDamgeRatio;
  FP m_damageRatio;
  ActorEntitySide m_casterSide = ActorEntitySide::SideNone;
  uint32_t m_casterSnapshotId = 0;  // 0: it does no damage after the caster's death
  ActorRef m_ignoreDamageActorEntity;
  bool m_firstHitTarget = true;
  bool m_firstBullet = false;

  FP m_nextFireTime, m_fireIntervalTime;
  FP m_attrSkillHitInterVal;  // if the caster has no skill attributes, it keeps the value of the last owner
  int32_t m_currFireCount = 0, m_maxFireCount = 0;
  uint32_t m_curHitCount = 0;
  int32_t m_perActorMaxHitCount = 0;
  FlatMap<uint32_t, int32_t> m_perActorHitCount;
  std::unique_ptr<SkillShootPointNumLimit> m_limit;
  SkillShootPointNumLimit* m_shareLimit = nullptr;

  SkillTriggleShootData m_shootData;
  OrderedList<ShootPointTargetData*> m_listDamage;
  OrderedList<ActorEntity*> m_curHitAllActorEntities;
  BulletBeHitParam m_bulletBeHitParam;
};

}  // namespace BattleCore
