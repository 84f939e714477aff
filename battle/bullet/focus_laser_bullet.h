// A beam that stays on its target, and looks for another one when that is gone. It hits the target, everything
// between, or both.
#pragma once

#include "battle/bullet/bullet.h"
#include "battle/bullet/shoot_point_damage_func.h"

namespace BattleCore {

struct SkillElemFocusLaser;

struct CreateFocusLaserBulletParam {
  const SkillElemFocusLaser* elemData = nullptr;  // stays until the battle ends
  TSVector initPos = {};                          // the place where the beam starts
  ActorRef target = {};                           // null: the laser looks for a target
  ActorRef IgnoreDamageActorEntity = {};          // the actor that the beam doesn't hit
};

class FocusLaserBullet final : public Bullet {
 public:
  FocusLaserBullet();
  ~FocusLaserBullet() override;

  std::string name() const override { return "FocusLaserBullet"; }
  EntityTypeDefine GetTypeId() const override { return EntityTypeDefine::EntityFocusLaser; }
  void SelfDestroy() override;
  const SkillElemFocusLaser& ElemData() const { return *m_elemData; }
  const ShootPointDamageFunc& Area() const { return m_laserShootPointFunc; }

  bool Create(CreateBulletBaseParam baseParam, const CreateFocusLaserBulletParam& param);
  bool Update(FP nowTime, FP deltaTime) override;
  void OnDestroyTriggerHitSceneEvent() override;

 private:
  void OnDestroy() override;
  void ChangeDuration(uint32_t skillID, FP durationTime);
  void InitShootPoint(ActorRef ignored);
  void SetPosition(TSVector pos);
  TSVector GetLockTargetPos() const;
  bool CheckFindTargetInterval();
  bool FindNewTarget();
  void MoveToTarget(FP deltaTime);
  void StrikeTarget();

  const SkillElemFocusLaser* m_elemData = nullptr;
  FP m_startTime, m_shootDurationTime;
  bool m_reachTarget = false;
  // If the element doesn't set these two, they keep the values of the last use.
  FP m_lastFindTargetTime;
  std::unique_ptr<SkillShootPointNumLimit> m_limit;  // counts hits of the target and of the beam together

  SkillShootTestParam m_shootTestParam;  // as long as the beam is now
  ShootPointDamageFunc m_laserShootPointFunc;
  SkillTriggleShootData m_shootData;
};

}  // namespace BattleCore
