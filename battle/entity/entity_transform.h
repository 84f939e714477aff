// The place, direction and size of an entity. All changes of a frame are told to the view as one event.
#pragma once

#include "battle/num/ts_quaternion.h"

namespace BattleCore {

class Entity;

class EntityTransform {
 public:
  explicit EntityTransform(Entity& entity) : m_entity(entity) {}

  TSVector Position() const { return m_position; }
  TSVector2 Position2d() const { return {m_position.x, m_position.z}; }
  void SetPosition(TSVector position);
  // The place where a beam starts.
  TSVector SourcePosition() const { return m_sourcePosition; }
  void SetSourcePosition(TSVector position) { Change(m_sourcePosition, position); }

  TSVector Forward() const { return m_forward; }
  void SetForward(TSVector forward) { SetForwardNormal(forward.normalized()); }
  // `forwardNormal` must be normalized already.
  void SetForwardNormal(TSVector forwardNormal);
  TSQuaternion Rotation() const;

  TSVector Scale() const { return m_scale; }
  void SetScale(TSVector scale) { Change(m_scale, scale); }
  void SetScale(FP scale) { SetScale({scale, scale, scale}); }

  // Sets the first place. Views jump there instead of gliding.
  void SetInitPos(TSVector position, TSVector initForward);
  // Moves back to the origin without telling the view.
  void ClearPosition();

  TSVector TransformVector(TSVector vector) const { return Rotation() * vector; }
  TSVector TransformPoint(TSVector point) const { return m_position + Rotation() * point; }

 private:
  void Change(TSVector& value, TSVector newValue);

  Entity& m_entity;
  TSVector m_position, m_sourcePosition;
  TSVector m_forward = TSVector::forward;
  TSVector m_scale = TSVector::one;
  mutable TSQuaternion m_rotation = TSQuaternion::identity;
  mutable bool m_rotationDirty = false;
};

}  // namespace BattleCore
