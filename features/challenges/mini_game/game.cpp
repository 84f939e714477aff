/*
 * Owns the one set of managers and hands each out by its type. Begin builds the whole set and then
 * starts the managers; until End, Get and the events work, and outside that span Get raises. A
 * single pointer holds this state.
 */
#include "features/challenges/mini_game/game.h"

#include "client/mini_games/mini_game_play.h"
#include "features/challenges/mini_game/game_logic.h"
#include "features/challenges/mini_game/level_manager.h"
#include "features/challenges/mini_game/monster_manager.h"
#include "features/challenges/mini_game/plant_manager.h"
#include "features/challenges/mini_game/tile_map_manager.h"
#include "features/challenges/mini_game/ui_manager.h"
#include "features/challenges/mini_game/weapon_manager.h"

namespace MiniGame_10 {

// In the order in which the managers begin and hear events.
struct Managers {
  TypeEventSystem Events;
  TileMapManager Tiles;
  PlantManager Plants;
  WeaponManager Weapons;
  LevelManager Levels;
  MonsterManager Monsters;
  UIManager Screens;
  GameLogic Logic;
};
static Managers* instance = nullptr;

void Game::Begin() {
  // The pointer has to be set before the first Init, because managers register for events through
  // Get.
  instance = new Managers;
  instance->Tiles.Init();
  instance->Plants.Init();
  instance->Weapons.Init();
  instance->Levels.Init();
  instance->Monsters.Init();
  instance->Logic.Init();
}

void Game::End() {
  // The back button of LevelUI ends the game, and GameManager ends it again with the scene; the
  // second call stops here.
  if (!instance) return;
  // The host would otherwise keep a delegate to the deleted LevelManager.
  VqMiniGamePlay::Host().SetFinLevelResCB({});
  instance->Screens.OnDestroy();
  // The pointer is cleared before the managers are destroyed, so Get already raises in their
  // destructors.
  delete std::exchange(instance, nullptr);
}

bool Game::IsThere() { return instance; }

template <class T>
static T& Checked(T Managers::*manager) {
  if (!instance) throw GameError("the small game is over");
  return instance->*manager;
}
// clang-format off
template <> TypeEventSystem& Game::Get() { return Checked(&Managers::Events); }
template <> TileMapManager& Game::Get() { return Checked(&Managers::Tiles); }
template <> PlantManager& Game::Get() { return Checked(&Managers::Plants); }
template <> WeaponManager& Game::Get() { return Checked(&Managers::Weapons); }
template <> LevelManager& Game::Get() { return Checked(&Managers::Levels); }
template <> MonsterManager& Game::Get() { return Checked(&Managers::Monsters); }
template <> UIManager& Game::Get() { return Checked(&Managers::Screens); }
template <> GameLogic& Game::Get() { return Checked(&Managers::Logic); }
// clang-format on

}  // namespace MiniGame_10
