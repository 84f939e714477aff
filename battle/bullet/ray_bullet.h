// A ray from its caster to the place where it was shot. It hits everything between them, as long as the skill
// lasts.
#pragma once

#include "battle/bullet/bullet.h"
#include "battle/bullet/shoot_point_damage_func.h"

namespace BattleCore {

struct CreatFlyBulletParam;

class RayBullet final : public Bullet {
 public:
  std::string name() const override { return "RayBullet"; }
  EntityTypeDefine GetTypeId() const override { return EntityTypeDefine::EntityRayBullet; }
  void SelfDestroy() override;
  const SkillElemBullet& ElemData() const { return *m_elemData; }
  const ShootPointDamageFunc& Area() const { return m_shootPointFunc; }

  bool Create(const CreateBulletBaseParam& baseParam, const CreatFlyBulletParam& param);
  bool Update(FP nowTime, FP deltaTime) override;
  void OnDestroyTriggerHitSceneEvent() override;

 private:
  void InitShootPoint();
  void RefreshShootPointParam();
  void OnDestroy() override { m_shootPointFunc.Destroy(); }

  const SkillElemBullet* m_elemData = nullptr;
  SkillShootTestParam m_shootTestParam;  // as long as the ray is now
  ShootPointDamageFunc m_shootPointFunc;
  TSVector m_currFlyVel;
  TSVector m_InitScale;
  bool m_isFlying = false;  // false: it waits for its start
  FP m_startFlyTime;
};

}  // namespace BattleCore
