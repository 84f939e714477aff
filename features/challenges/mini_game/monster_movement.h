// A monster of the small game: it walks round the field without end, until it has been hit often enough.
#pragma once

#include "engine/scene/component_type.h"
#include "engine/scene/node.h"

namespace MiniGame_10 {

class MonsterMovement : public Component {
 public:
  static void Fields(auto&& visit) {
    visit(Field{"art", &MonsterMovement::m_art}, Field{"bar", &MonsterMovement::healthBar});
  }

  void Begin(int32_t monsterID, float moveSpeed, int32_t health);
  void TakeDamage(int32_t damage);
  void ShowHealthBar();
  bool IsAlive() const { return !m_isDying; }
  int32_t Health() const { return currentHealth; }

  void Update() override;

 private:
  void MoveAlongPath();
  void SetHealth(int32_t health);
  void FlashRed();
  void OnDead();

  Handle<Node> m_art;      // turns to where the monster walks
  Handle<Node> healthBar;  // as wide as the life that is left
  std::vector<Vec3> waypoints;
  size_t currentWaypointIndex = 0;
  float speed = 2;
  int32_t maxHealth = 100, currentHealth = 100;
  bool m_isDying = false;
  float m_flash = 0;  // seconds
};

}  // namespace MiniGame_10
