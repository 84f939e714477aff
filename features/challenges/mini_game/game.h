// The small game: seven managers that ask each other through Game::Get, and the events between them. It exists as
// long as its scene.
#pragma once

#include "features/challenges/mini_game/game_events.h"

namespace MiniGame_10 {

constexpr int32_t kGameId = 10;

class TileMapManager;
class PlantManager;
class WeaponManager;
class LevelManager;
class MonsterManager;
class UIManager;
class GameLogic;

class Game {
 public:
  // Raises when a table is damaged.
  static void Begin();
  static void End();
  static bool IsThere();

  // One of the managers above.
  template <class T>
  static T& Get();

  template <class T>
  static void SendEvent(const T& event) {
    Get<TypeEventSystem>().Send(event);
  }
  template <class T, auto Method, class O>
  static void RegisterEvent(O* owner) {
    Get<TypeEventSystem>().Register(Delegate<void(const T&)>::template Of<Method>(owner));
  }
};
// clang-format off
template <> TypeEventSystem& Game::Get();
template <> TileMapManager& Game::Get();
template <> PlantManager& Game::Get();
template <> WeaponManager& Game::Get();
template <> LevelManager& Game::Get();
template <> MonsterManager& Game::Get();
template <> UIManager& Game::Get();
template <> GameLogic& Game::Get();
// clang-format on

}  // namespace MiniGame_10
