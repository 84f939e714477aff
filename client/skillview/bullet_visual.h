// The base of all views of bullets. Their effects lie below a node of their own, and are released when the bullet
// is gone.
#pragma once

#include "battle/bullet/bullet.h"
#include "battle/entity/visual_factory.h"
#include "client/actor/entity_transform_binder.h"
#include "client/effect/effect_sys.h"

class BulletVisual : public Component, public BattleCore::IEntityVisual {
 public:
  virtual void Create(BattleCore::Bullet& bullet) = 0;
  void OnEntityEvent(BattleCore::EntityVisualEvent, const BattleCore::VisualParam&) override {}
  // Releases the view with all its effects.
  void Free();

 protected:
  // Null when the skill names no effect, or while the player drags over a crowded board. The effect has the size
  // of its asset. `keepsRotation` is set if the effect must not turn.
  template <class Info>
  Handle<Node> AddEffect(const Info& info, const BattleCore::Bullet& bullet, bool* keepsRotation = nullptr);
  // Pushes the model of the shooter back, in addition to the effects of the bullet.
  static void Recoil(const BattleCore::Bullet& bullet, Vec3 way);

  // The time in which views glide to a place of the battle, to look smooth.
  static float SmoothSeconds(const BattleCore::Bullet& bullet);

 private:
  std::vector<Handle<Node>> m_effects;
};

// The view of a bullet that moves.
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
void ForgetShownShootPoints();  // call it when another battle begins
