// All bullets: those that fly, and those that stay in one place and hit. They act in the order of their list. New
// ones come last, and the last one takes the place of one that ends.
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

  // `cast` may be null: then no bullet counts as its first.
  static CreateBulletBaseParam CreateBaseParam(ActorRef caster, uint32_t skillId,
                                               const SkillDamageAttr& damageAttr, SkillPlayData* cast);
  // These answer null when the caster can't shoot any more.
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

  // Ends all bullets at once, without further hits.
  void ClearBullet();
  // Ends all bullets that could hit this side.
  void ClearFlyBulletBySide(ActorEntitySide side);
  void SendCheckHiBulletEvent(const BulletBeHitParam& area);
  void OnDelayDestroy(Bullet& bullet);

  const SwapList<Bullet*>& GetBullets() const { return m_listBullet; }
  int64_t AllocBulletBeHitParamGid() { return m_nextBulletBeHitParamGid++; }

 private:
  // Takes a bullet from its pool. Null, with a warning, when the elements that wait for its hits are gone.
  template <class T>
  T* Take(const CreateBulletBaseParam& baseParam);
  // Sets the bullet up, and lets it fly. Null when it can't be set up.
  template <class T, class Param>
  T* Release(T* bullet, const CreateBulletBaseParam& baseParam, const Param& param);
  void AddBulletList(Bullet& bullet);
  void DoDestroyBullet(Bullet& bullet);

  SwapList<Bullet*> m_listBullet;
  OrderedList<Bullet*> m_listDelayDestroy;
  OrderedList<Bullet*> m_allFlyBullet;  // also those with a delay
  Bullet* m_stepped = nullptr;
  int64_t m_nextBulletBeHitParamGid = 0;
};

}  // namespace BattleCore
