/*
 * Moves the node along z in whole steps of Length, to the step nearest the leader: with Length 10,
 * a leader at z 14 gives 10, one at 15 gives 20.
 */
#include "engine/effects/endless_ground.h"

#include <cmath>

#include "engine/scene/scene.h"

void EndlessGround::LateUpdate() {
  if (!m_leader) m_leader = Scene::Find(Under);
  if (!m_leader) return;
  Vec3 place = GetNode()->WorldPosition();
  place.z = std::floor(m_leader->WorldPosition().z / Length + 0.5f) * Length;
  GetNode()->SetWorldPosition(place);
}
