// The body of an actor: its size on the ground, how it collides, and how long its corpse stays. Sizes come from
// the model table, and grow with the actor.
#pragma once

#include "battle/num/ts_vector.h"

namespace BattleCore {

class ActorEntity;
struct ModelConfig;

// The corners of a box on the ground.
struct AABBBoxVer {
  TSVector2 ver0, ver1, ver2, ver3;

  AABBBoxVer AddOffset(TSVector2 offset) const {
    return {ver0 + offset, ver1 + offset, ver2 + offset, ver3 + offset};
  }
};

class ActorConfigData {
 public:
  FP m_baseMoveSpeed = 1;
  FP ModelShowScale = 1;
  FP m_beControlCD;  // least time between two control effects
  FP m_diedDestroyTime;
  FP m_appearAnimaTime;
  bool m_noMove = false;
  bool m_noPushMoved = false;
  bool m_defaultNoCollider = false;
  bool m_isFly = false;
  bool m_isOverlapByAABB = false;  // collides as a box, not as a circle

  // Takes the body from the row of its model. Whoever carries a weapon sets that one's height, too.
  void SetModel(const ModelConfig& model);
  // Setting a size also sets the grown one. Call these only while the actor is made; later ActorEntity::SetScale
  // changes both.
  void SetWalkRadius(FP radius);
  void SetCapusRadius(FP radius);
  void SetCapusHeight(FP height);
  void SetGrabWeaponHeight(FP height) { RuntimeGrabWeaponHeight = Grown(height); }
  void SetFireOffset(FP offset) { RuntimeFireOffset = Grown(offset); }
  FP RuntimeWalkRadius;
  FP RuntimeCapusRadius;
  FP RuntimeCapusHeight;
  FP RuntimeGrabWeaponHeight;
  FP RuntimeFireOffset;

  FP ActorScale() const { return m_actorScale; }
  void SetActorScale(FP scale);
  bool FlipY() const { return m_flipY; }
  void SetFlipY(bool flip);

  // The distance from the actor's place to the middle of its body.
  FP CollideOffset() const { return RuntimeCapusHeight * FP::Half; }
  // The box on the ground around the actor's place.
  const AABBBoxVer& RuntimeBaseAABBBox();

 private:
  FP Grown(FP size) const { return size * m_actorScale * ModelShowScale; }

  FP m_actorScale = 1;
  FP m_walkRadius = FP::EN1 * 3;
  FP m_capusRadius;
  FP m_capusHeight;
  bool m_flipY = false;
  AABBBoxVer m_baseAABBBox;
  bool m_baseAABBBoxDirty = true;
};

// Values that only the view reads. Setting one tells the view.
class ActorVisualRuntime {
 public:
  explicit ActorVisualRuntime(ActorEntity& actor) : m_actor(actor) {}

  int32_t SkillAnimIndex() const { return m_skillAnimIndex; }
  void SetSkillAnimIndex(int32_t index);
  FP SkillAnimScale() const { return m_skillAnimScale; }
  void SetSkillAnimScale(FP scale);

 private:
  ActorEntity& m_actor;
  int32_t m_skillAnimIndex = 0;
  FP m_skillAnimScale = 1;
};

}  // namespace BattleCore
