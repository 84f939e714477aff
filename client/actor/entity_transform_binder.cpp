/*
 * Moves a node after its entity at a steady speed. Bind jumps to the entity's place; later Sync
 * works out a speed from the distance left and switches the component on, and Update takes steps
 * until it arrives and switches itself off. Jumps and steps both go through Place, so m_pos is the
 * place drawn last. Bind has to come first, since the rest reads m_entity.
 */
#include "client/actor/entity_transform_binder.h"

#include "battle/actor/monster_entity.h"
#include "client/battle/place/battle_core_util.h"
#include "core/time/game_time.h"
#include "engine/scene/node.h"

void EntityTransformBinder::Bind(const BattleCore::Entity& entity, float smoothTime, Turn turn) {
  m_entity = &entity;
  m_smoothTime = smoothTime;
  m_turn = turn;
  SyncInit();
}

Vec3 EntityTransformBinder::EntityPosition() const {
  Vec3 place = BattleCoreUtil::ToPlace(m_entity->transform.Position());
  place.y = 0;
  return place;
}

// A monster that walks to the left is seen from behind, so it is mirrored.
Quat EntityTransformBinder::TurnOfMonster(Vec3 moved) const {
  const auto& monster = static_cast<const BattleCore::MonsterEntity&>(*m_entity);
  const bool goesSideways = std::abs(moved.x) > std::abs(moved.z);
  if (!goesSideways) return Quat::FromEuler(BattleCoreUtil::ToVec(monster.MoveForward));
  return moved.x > 0 ? Quat() : Quat::FromEuler({0, 0, 180});
}

void EntityTransformBinder::Place(Vec3 position) {
  Node& node = *GetNode();
  const Vec3 moved = position - m_pos;
  m_pos = position;
  node.SetWorldPosition(position);
  if (m_turn == Turn::AsItFlies)
    node.Rotation = BattleCoreUtil::LookAlong(BattleCoreUtil::ToDirection(m_entity->transform.Forward()));
  // SyncInit sets m_pos before it calls Place, so a jump counts as no movement and doesn't turn a
  // monster.
  if (m_turn == Turn::AsItWalks && moved != Vec3()) node.Rotation = TurnOfMonster(moved);
  node.Scale = m_ownScale ? *m_ownScale : BattleCoreUtil::ToVec(m_entity->transform.Scale());
  node.Scale.x *= m_mirrorX;
}

void EntityTransformBinder::SyncInit() {
  m_pos = EntityPosition();
  Place(m_pos);
  SetEnabled(false);
}

void EntityTransformBinder::Sync() {
  // At 0.1 from the entity with a smooth time of 0.05 the speed is 2. It holds until the next
  // Sync.
  m_speed = (EntityPosition() - m_pos).Length() / m_smoothTime;
  SetEnabled(true);
}

void EntityTransformBinder::Update() {
  const Vec3 way = EntityPosition() - m_pos;
  const float left = way.Length(), step = m_speed * GameTime::deltaTime;
  // This also covers a node that is there already: left is 0 then, and the division below isn't
  // reached.
  const bool arrives = left <= step;
  Place(arrives ? m_pos + way : m_pos + way * (step / left));
  if (arrives) SetEnabled(false);
}
