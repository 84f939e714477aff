#include "client/mini_games/mini_game_play_sys.h"
#include "engine/ui/camera.h"
#include "engine/ui/pointer.h"
#include "engine/ui/screen.h"
#include "features/challenges/mini_game/game.h"
#include "features/challenges/mini_game/game_logic.h"
#include "features/challenges/mini_game/level_ui.h"
#include "features/challenges/mini_game/main_ui.h"
#include "features/challenges/mini_game/monster_manager.h"
#include "features/challenges/mini_game/plant_manager.h"
#include "features/challenges/mini_game/result_ui.h"
#include "features/challenges/mini_game/tile_map_manager.h"
#include "game/net/qex_util.h"
#include "program/window_samples.h"

namespace MiniGame_10 {
namespace {

bool ShowLevels(SamplePlayer& player) {
  QexUtil::ExcuteGM("smallgame 1004");
  const auto isTold = [] { return VqMiniGamePlay::Host().GetMaxFinishLevel(kGameId) == 1004; };
  if (!player.Until(isTold)) return false;
  MiniGamePlaySys::Instance().StartGame(kGameId);
  return player.Until([] {
    return Game::IsThere() && Game::Get<UIManager>().IsUIVisible<LevelUI>() && !Walker::IsOpen("LoadingUI");
  });
}

// Some plants of each shape, and the monsters of a few seconds.
bool ShowFight(SamplePlayer& player) {
  if (!ShowLevels(player)) return false;
  Game::Get<GameLogic>().StartGame(1005);
  constexpr struct {
    int32_t Id, Level;
    Cell At;
  } kPlants[] = {{101, 3, {1, 1}}, {102, 3, {1, 6}}, {103, 4, {5, 2}}, {104, 2, {3, 1}},
                 {106, 1, {2, 3}}, {201, 5, {5, 5}}, {101, 1, {1, 4}}, {101, 1, {1, 3}}};
  for (const auto& plant : kPlants) {
    Game::Get<TileMapManager>().PlacePlant(Game::Get<PlantManager>().GetPlantData(plant.Id, plant.Level),
                                           plant.At);
  }
  Game::Get<GameLogic>().readyTime.Set(0);
  constexpr int32_t kSeconds = 7;
  return player.Until([] { return Game::Get<GameLogic>().gameTime.Value() >= kSeconds; });
}

// A boss is there, and a card is over the field.
bool ShowDrag(SamplePlayer& player) {
  if (!ShowFight(player)) return false;
  Game::Get<MonsterManager>().CreatMonster(2013, 1);
  constexpr int32_t kLeft = 55;
  if (!player.Until([] { return Game::Get<GameLogic>().nextWaveTime.Value() <= kLeft; })) return false;
  const Node& card = *Game::Get<UIManager>().GetUI<MainUI>()->m_tfPlantRoot->Children().back();
  const Vec2 from = LocalToScreen(card, {}), to = Screen::Size() * 0.5f;
  Pointer::Take({.What = Touch::Phase::Began, .At = from});
  for (float part : {0.5f, 1.0f}) Pointer::Take({.What = Touch::Phase::Moved, .At = from + (to - from) * part});
  return true;
}

template <class T>
bool ShowEnd(SamplePlayer& player, int32_t won) {
  if (!ShowLevels(player)) return false;
  Game::Get<GameLogic>().StartGame(1005);
  Game::Get<GameLogic>().currentWave.Set(won);
  won > 0 ? Game::SendEvent(GameWinEvent{}) : Game::SendEvent(MonsterLimitEvent{});
  return player.Until([] { return Game::Get<UIManager>().IsUIVisible<T>(); });
}

const WindowSample kSamples[] = {
    {"MiniGameRoot", &ShowLevels},
    {"MiniGameRoot/rewards",
     [](SamplePlayer& player) {
       return ShowLevels(player) &&
              player.Tap("MiniGameRoot/LevelUI/m_rectContent/Case/m_tfRows/m_itemStage[3]/m_btnAwardPreview");
     }},
    {"MiniGameRoot/fight", &ShowFight},
    {"MiniGameRoot/drag", &ShowDrag},
    {"MiniGameRoot/pause",
     [](SamplePlayer& player) {
       return ShowFight(player) && player.Tap("MiniGameRoot/MainUI/m_rectContent/Top/m_btnBack");
     }},
    {"MiniGameRoot/won", [](SamplePlayer& player) { return ShowEnd<SuccessUI>(player, 3); }},
    {"MiniGameRoot/lost", [](SamplePlayer& player) { return ShowEnd<FailedUI>(player, 0); }},
};
}  // namespace
}  // namespace MiniGame_10
