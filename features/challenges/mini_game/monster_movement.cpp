#include "features/challenges/mini_game/monster_movement.h"

#include <algorithm>

#include "client/mini_games/mini_game_play.h"
#include "engine/frame/clock.h"
#include "engine/scene/scene.h"
#include "engine/ui/sprite.h"
#include "features/challenges/mini_game/game.h"
#include "features/challenges/mini_game/sprites_animation.h"

namespace MiniGame_10 {

// Pictures of monsters look to the right.
static bool IsMirrored(int32_t monster) {
  constexpr int32_t kMirrored[] = {1011, 1021, 1022, 1031, 1032, 1041, 1042, 1051, 1052, 2011, 2021, 2031};
  return std::ranges::find(kMirrored, monster) != std::end(kMirrored);
}

void MonsterMovement::Begin(int32_t monsterID, float moveSpeed, int32_t health) {
  m_art->Get<SpritesAnimation>()->ShowMonster(monsterID);
  m_art->Get<Sprite>()->FlipX = IsMirrored(monsterID);
  speed = moveSpeed;
  maxHealth = health;
  SetHealth(health);
  if (const Node* path = Scene::Find("PathPoints")) {
    for (const Node* point : path->Children()) waypoints.push_back(point->WorldPosition());
  }
  if (!waypoints.empty()) GetNode()->SetWorldPosition(waypoints[0]);
}

// --- walking

void MonsterMovement::Update() {
  MoveAlongPath();
  if (m_flash <= 0) return;
  m_flash -= Clock::Delta();
  if (m_flash <= 0) m_art->Get<Sprite>()->Tint = {};
}

void MonsterMovement::MoveAlongPath() {
  constexpr float kThere = 0.1f;
  if (waypoints.empty()) return;
  const Vec2 target = waypoints[currentWaypointIndex].XY();
  Vec2 at = GetNode()->WorldPosition().XY();
  const float left = (target - at).Length(), step = speed * Clock::Delta();
  at = left <= step ? target : at + (target - at) * (step / left);
  GetNode()->SetWorldPosition(at);
  if ((target - at).Length() < kThere) currentWaypointIndex = (currentWaypointIndex + 1) % waypoints.size();
  m_art->Scale.x = std::abs(m_art->Scale.x) * (at.x < target.x ? -1.0f : 1.0f);
}

// --- hits

void MonsterMovement::SetHealth(int32_t health) {
  currentHealth = health;
  healthBar->Scale.x = health > 0 ? static_cast<float>(health) / static_cast<float>(maxHealth) : 0;
}
void MonsterMovement::ShowHealthBar() { healthBar->Parent()->SetActive(true); }

void MonsterMovement::TakeDamage(int32_t damage) {
  SetHealth(std::max(currentHealth - damage, 0));
  const bool isKilled = currentHealth == 0;
  if (isKilled) VqMiniGamePlay::Host().PlayAudioEffect("MiniGame_10/AudioClip/kill");
  FlashRed();
  VqMiniGamePlay::Host().PlayAudioEffect("MiniGame_10/AudioClip/damage");
  if (!isKilled) return;
  m_isDying = true;
  speed = 0;
  // Last, as a monster without pictures is gone at once.
  m_art->Get<SpritesAnimation>()->PlayAnimation(AnimationType::Die, false,
                                                Delegate<void()>::Of<&MonsterMovement::OnDead>(this));
}

void MonsterMovement::FlashRed() {
  constexpr float kSeconds = 0.1f;
  m_art->Get<Sprite>()->Tint = {255, 128, 128, 204};
  m_flash = kSeconds;
}

void MonsterMovement::OnDead() {
  Handle<Node> self = GetNode();
  Game::SendEvent(MonsterDeadEvent{});
  Destroy(self.Get());  // the level may have ended with this monster, and destroyed it
}

}  // namespace MiniGame_10
