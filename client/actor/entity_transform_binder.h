// Moves a node to the place of its entity. The battle moves entities 30 times a second; the node glides between
// these places, and turns if it should.
#pragma once

#include <optional>

#include "engine/scene/component.h"
#include "engine/scene/vectors.h"

namespace BattleCore {
class Entity;
}  // namespace BattleCore

class EntityTransformBinder : public Component {
 public:
  enum class Turn { Never, AsItFlies, AsItWalks };  // AsItWalks is for monsters
  void Bind(const BattleCore::Entity& entity, float smoothTime, Turn turn);
  void SetMirrorX(float sign) { m_mirrorX = sign; }
  void SetScale(Vec3 scale) { m_ownScale = scale; }  // replaces the scale of the entity

  void SyncInit();                    // jumps to the entity's place
  void Sync();                        // begins to glide to the entity's place
  void Stop() { SetEnabled(false); }  // the node stays where it is
  void Update() override;

 private:
  Vec3 EntityPosition() const;
  Quat TurnOfMonster(Vec3 moved) const;
  void Place(Vec3 position);

  const BattleCore::Entity* m_entity = nullptr;
  Turn m_turn = Turn::Never;
  float m_mirrorX = 1;
  std::optional<Vec3> m_ownScale;
  float m_smoothTime = 0;
  float m_speed = 0;
  Vec3 m_pos;
};
