#include "battle/entity/entity_transform.h"

#include "battle/entity/entity.h"

namespace BattleCore {

void EntityTransform::Change(TSVector& value, TSVector newValue) {
  if (value == newValue) return;
  value = newValue;
  m_entity.SendVisualEvent(EntityVisualEvent::BASE_TRANSFROM_CHANGE, Queueing::Merge);
}

void EntityTransform::SetPosition(TSVector position) {
  if (m_position == position) return;
  Change(m_position, position);
  m_entity.OnPlaceChanged();
}

void EntityTransform::ClearPosition() {
  m_position = TSVector::zero;
  m_entity.OnPlaceChanged();
}

void EntityTransform::SetForwardNormal(TSVector forwardNormal) {
  if (m_forward == forwardNormal) return;
  m_rotationDirty = true;
  Change(m_forward, forwardNormal);
}

TSQuaternion EntityTransform::Rotation() const {
  if (m_rotationDirty) m_rotation = TSQuaternion::LookRotation(m_forward);
  m_rotationDirty = false;
  return m_rotation;
}

void EntityTransform::SetInitPos(TSVector position, TSVector initForward) {
  m_position = position;
  m_entity.OnPlaceChanged();
  SetForwardNormal(TSVecterNormalizeUtil::TSVectorNormalized(initForward));
  m_entity.SendVisualEvent(EntityVisualEvent::BASE_TRANSFROM_INIT_POS, Queueing::MergeAndFlush);
}

}  // namespace BattleCore
