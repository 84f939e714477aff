// What the views of all bullets have in common: their effects lie below a node of their own and are given back
// when the bullet goes.
#pragma once

#include "battle/bullet/bullet.h"
#include "battle/entity/visual_factory.h"
#include "client/actor/entity_transform_binder.h"
#include "client/effect/effect_sys.h"

class BulletVisual : public Component, public BattleCore::IEntityVisual {
 public:
  virtual void Create(BattleCore::Bullet& bullet) = 0;
  void OnEntityEvent(BattleCore::EntityVisualEvent, const BattleCore::VisualParam&) override {}
  // With all that it shows.
  void Free();

 protected:
  // None where the skill names none, or while the player drags over a crowded board. Its size is the asset's own.
  // `keepsRotation` is set when the effect has to.
  template <class Info>
  Handle<Node> AddEffect(const Info& info, const BattleCore::Bullet& bullet, bool* keepsRotation = nullptr);
  // In addition to what its bullet has: who shoots gives way.
  static void Recoil(const BattleCore::Bullet& bullet, Vec3 way);

  // Battles are seen a little later than they happen, and smoothly.
  static float SmoothSeconds(const BattleCore::Bullet& bullet);

 private:
  std::vector<Handle<Node>> m_effects;
};

// Follows its bullet.
class MovingVisual : public BulletVisual {
 public:
  void OnEntityEvent(BattleCore::EntityVisualEvent event, const BattleCore::VisualParam&) override;

 protected:
  void Follow(const BattleCore::Bullet& bullet, bool keepsRotation);

  Handle<EntityTransformBinder> m_binder;
};

template <class Visual>
BattleCore::IEntityVisual* MakeBulletVisual(BattleCore::EntityTypeDefine, BattleCore::Entity& entity) {
  Node* node = new Node(entity.name(), &EffectSys::Instance().WorldEffectRoot());
  Visual& visual = node->Add<Visual>();
  visual.Create(static_cast<BattleCore::Bullet&>(entity));
  return &visual;
}

using BulletVisualMaker = BattleCore::EntityVisualFactory::Alloc;
BulletVisualMaker FlyBulletVisuals();
BulletVisualMaker BeamVisuals();  // rays and lasers
BulletVisualMaker LightChainVisuals();
BulletVisualMaker ShootPointVisuals();
void ForgetShownShootPoints();  // another battle begins
