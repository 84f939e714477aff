// Everything that flies, and everything that stays in one place and hits. Bullets act in the order of their list:
// new ones come last, and the last one takes the place of one that ends.
#pragma once

#include "battle/bullet/bullet.h"
#include "battle/core/battle_system.h"
#include "battle/num/ordered_list.h"

namespace BattleCore {

class FlyBullet;
class FocusLaserBullet;
class LightChainBullet;
class RayBullet;
class ShootPointBullet;
class SkillPlayData;
struct CreatFlyBulletParam;
struct CreatLightChainBulletParam;
struct CreateFocusLaserBulletParam;
struct CreateShootPointBulletParam;

class BulletMgr : public BattleSystem {
 public:
  using BattleSystem::BattleSystem;

  // `cast` may be none: then no bullet is its first.
  static CreateBulletBaseParam CreateBaseParam(ActorRef caster, uint32_t skillId,
                                               const SkillDamageAttr& damageAttr, SkillPlayData* cast);
  // Null when the caster may not shoot any more.
  FlyBullet* CreateFlyBullet(const CreateBulletBaseParam& baseParam, const CreatFlyBulletParam& param);
  RayBullet* CreateRayBullet(const CreateBulletBaseParam& baseParam, const CreatFlyBulletParam& param);
  LightChainBullet* CreateLightChainBullet(const CreateBulletBaseParam& baseParam,
                                           const CreatLightChainBulletParam& param);
  FocusLaserBullet* CreateFoucusLaserBullet(const CreateBulletBaseParam& baseParam,
                                            const CreateFocusLaserBulletParam& param);
  ShootPointBullet* CreateShootPointBullet(const CreateBulletBaseParam& baseParam,
                                           CreateShootPointBulletParam param, FP damageRatio = 1);

  void FixedUpdate() override;
  void FlushVisualEvent() override;
  void OnDestroy() override { ClearBullet(); }

  // All at once, without another hit.
  void ClearBullet();
  // Those that could hit the side.
  void ClearFlyBulletBySide(ActorEntitySide side);
  void SendCheckHiBulletEvent(const BulletBeHitParam& area);
  void OnDelayDestroy(Bullet& bullet);

  const SwapList<Bullet*>& GetBullets() const { return m_listBullet; }
  int64_t AllocBulletBeHitParamGid() { return m_nextBulletBeHitParamGid++; }

 private:
  // Null, with a warning, when the elements that its hits start are gone.
  template <class T>
  T* Take(const CreateBulletBaseParam& baseParam);
  // Creates it from the parameters and lets it go. Null when it can't be.
  template <class T, class Param>
  T* Release(T* bullet, const CreateBulletBaseParam& baseParam, const Param& param);
  void AddBulletList(Bullet& bullet);
  void DoDestroyBullet(Bullet& bullet);

  SwapList<Bullet*> m_listBullet;
  OrderedList<Bullet*> m_listDelayDestroy;
  OrderedList<Bullet*> m_allFlyBullet;  // delayed ones too
  Bullet* m_stepped = nullptr;
  int64_t m_nextBulletBeHitParamGid = 0;
};

}  // namespace BattleCore
