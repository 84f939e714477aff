/*
 * Keeps the plain sizes of a body next to the grown ones, and builds its collision box from the
 * grown ones when somebody asks for it. Setters that affect the box only mark it dirty. The view's
 * animation values are stored here too, and each change is passed on as a visual event.
 */
#include "battle/actor/actor_config_data.h"

#include "battle/actor/actor_entity.h"
#include "battle/config/monster.h"

namespace BattleCore {

void ActorConfigData::SetModel(const ModelConfig& model) {
  m_baseMoveSpeed = model.BaseMoveSpeed;
  // Must be set before the sizes below, because Grown multiplies by it.
  ModelShowScale = model.ModelScale;
  m_isOverlapByAABB = model.IsOverlapByAABB == 1;
  SetCapusRadius(model.CapsuleRadius);
  SetCapusHeight(model.CapsuleHeight);
  SetWalkRadius(model.WalkRadius);
}

void ActorConfigData::SetWalkRadius(FP radius) {
  m_walkRadius = radius;
  RuntimeWalkRadius = Grown(radius);
}

void ActorConfigData::SetCapusRadius(FP radius) {
  m_capusRadius = radius;
  RuntimeCapusRadius = Grown(radius);
  m_baseAABBBoxDirty = true;
}

void ActorConfigData::SetCapusHeight(FP height) {
  m_capusHeight = height;
  RuntimeCapusHeight = Grown(height);
  m_baseAABBBoxDirty = true;
}

void ActorConfigData::SetActorScale(FP scale) {
  if (m_actorScale == scale) return;
  m_actorScale = scale;
  // Feeds the plain sizes through their setters again, so growth never piles up: a radius of 0.3
  // is 0.6 at scale 2 and 0.3 again at scale 1, if ModelShowScale is 1.
  SetWalkRadius(m_walkRadius);
  SetCapusRadius(m_capusRadius);
  SetCapusHeight(m_capusHeight);
}

void ActorConfigData::SetFlipY(bool flip) {
  m_flipY = flip;
  m_baseAABBBoxDirty = true;
}

const AABBBoxVer& ActorConfigData::RuntimeBaseAABBBox() {
  if (!m_baseAABBBoxDirty) return m_baseAABBBox;
  m_baseAABBBoxDirty = false;
  const TSVector2 center(0, m_flipY ? -CollideOffset() : CollideOffset());
  const TSVector2 half(RuntimeCapusRadius, RuntimeCapusHeight * FP::Half);
  const TSVector2 min = center - half, max = center + half;
  // The corners go around the box from `min`. Radius 0.5 and height 2 give x from -0.5 to 0.5 and
  // y from 0 to 2, or from -2 to 0 when flipped.
  m_baseAABBBox = {min, {max.x, min.y}, max, {min.x, max.y}};
  return m_baseAABBBox;
}

void ActorVisualRuntime::SetSkillAnimIndex(int32_t index) {
  m_skillAnimIndex = index;
  m_actor.SendVisualEvent(EntityVisualEvent::ACTOR_SKILL_ANIM_ID_CHANGE, Queueing::Merge);
}

void ActorVisualRuntime::SetSkillAnimScale(FP scale) {
  m_skillAnimScale = scale;
  m_actor.SendVisualEvent(EntityVisualEvent::ACTOR_SKILL_ANIM_SCALE_CHANGE, Queueing::Merge);
}

}  // namespace BattleCore
