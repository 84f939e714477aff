#include "base/text.h"
#include "client/mini_games/mini_game_play.h"
#include "client/walk/walker.h"
#include "engine/frame/clock.h"
#include "engine/scene/scene.h"
#include "engine/ui/camera.h"
#include "engine/ui/image.h"
#include "features/battle/main/battle_walk.h"
#include "features/challenges/mini_game/draggable_plant.h"
#include "features/challenges/mini_game/game.h"
#include "features/challenges/mini_game/game_logic.h"
#include "features/challenges/mini_game/level_manager.h"
#include "features/challenges/mini_game/main_ui.h"
#include "features/challenges/mini_game/plant_manager.h"
#include "features/challenges/mini_game/result_ui.h"
#include "features/challenges/mini_game/tile_map_manager.h"
#include "features/challenges/mini_game/tilemap.h"
#include "game/app/game_layer.h"
#include "game/func_open/func_open_mgr.h"
#include "game/net/game_client.h"
#include "game/net/qex_util.h"
#include "game/player/features.h"
#include "game/red_point/red_points.h"

namespace MiniGame_10 {
namespace {

constexpr auto kFunction = ResDef::FuncType::FUNC_TYPE_MINI_GAME;
const std::string kGames =
    "MiniGamePlayMainUI/m_rectContent/m_rectInfo/m_scrollItem/m_rectItemRoot/m_itemMiniGamePlay";
const std::string kLevels = "MiniGameRoot/LevelUI/", kFight = "MiniGameRoot/MainUI/";
const std::string kRows = kLevels + "m_rectContent/Case/m_tfRows/m_itemStage";

template <class T>
bool IsSeen() {
  return Game::IsThere() && Game::Get<UIManager>().IsUIVisible<T>() && !Walker::IsOpen("LoadingUI");
}
GameLogic& Logic() { return Game::Get<GameLogic>(); }
TileMapManager& TileMap() { return Game::Get<TileMapManager>(); }

// --- planting, as a player does it: by what he sees

struct Card {
  Vec2 At;
  Ref<PlantData> Plant;
};
std::vector<Card> Cards() {
  std::vector<Card> cards;
  for (const Node* node : Game::Get<UIManager>().GetUI<MainUI>()->m_tfPlantRoot->Children()) {
    if (!node->Active()) continue;
    const std::string& picture = node->FindBelow("m_imgPlant")->Get<Image>()->Shows.Name();  // "101_2-idle_1"
    int32_t id = 0, level = 0;
    ParseNumber(picture.substr(0, 3), id);
    ParseNumber(picture.substr(4, 1), level);
    cards.push_back({LocalToScreen(*node, {}), Game::Get<PlantManager>().GetPlantData(id, level)});
  }
  return cards;
}

Vec2 CellOnScreen(Cell cell) {
  const Vec3 middle = Scene::Find("MiniGame_10/Grid/Tilemap")->Get<Tilemap>()->GetCellCenterWorld(cell);
  return Camera::Seeing(GameLayer::EffectLayer).ToScreen(middle);
}

bool IsFree(Cell cell) {
  return TileMap().HasTile(cell) && std::ranges::none_of(TileMap().Plants(), [&](const auto& plant) {
           return std::ranges::any_of(plant->plantData->TileTypeValue,
                                      [&](Cell part) { return plant->plantData->CellPos + part == cell; });
         });
}

// Where to put a plant: on an equal one, else on free beds, those beside the road first. 0, 0: nowhere.
Cell PlaceFor(const PlantData& plant) {
  const auto partners = TileMap().CheckMixEffect(plant);
  if (!partners.empty()) return partners[0]->plantData->CellPos;
  for (bool isBesideRoad : {true, false}) {
    for (int32_t y = 6; y >= 1; --y) {
      for (int32_t x = 1; x <= 5; ++x) {
        if ((x == 1 || x == 5 || y == 1 || y == 6) != isBesideRoad) continue;
        const auto isFree = [&](Cell part) { return IsFree(Cell{x, y} + part); };
        if (std::ranges::all_of(plant.TileTypeValue, isFree)) return {x, y};
      }
    }
  }
  return {};
}

void Plant(Walker& player) {
  for (const Card& card : Cards()) {
    const Cell place = PlaceFor(*card.Plant);
    if (place != Cell()) return player.Drag(card.At, CellOnScreen(place));
  }
  if (Logic().sunCount.Value() >= 15) player.Tap(kFight + "m_rectContent/Bottom/m_btnRefreshPlants");
}

// False when no level can be fought.
bool BeginLevel(Walker& player) {
  for (const Node* row : Game::Get<UIManager>().GetUI<LevelUI>()->m_tfRows->Children()) {
    const Node* fight = row->Find("m_btnFight");
    if (fight->Active()) return player.Tap(*fight) && player.Until(&IsSeen<MainUI>);
  }
  return false;
}

// Time runs faster than for other walks, and the player looks up every second: more would give the server no time
// to answer.
bool PlayLevel(Walker& player, bool plants) {
  constexpr float kFast = 8;
  constexpr int32_t kMostSeconds = 200;
  if (!BeginLevel(player)) return false;
  const int32_t level = Logic().currentLevel;
  Clock::SetScale(kFast);
  int32_t frame = 0;
  const auto plays = [&] {
    if (plants && Logic().IsInBattle && frame++ % 6 == 0) Plant(player);
    return IsSeen<SuccessUI>() || IsSeen<FailedUI>();
  };
  bool isOver = false;
  for (int32_t second = 0; second < kMostSeconds && !isOver; ++second) isOver = player.Until(plays, 1);
  Clock::SetScale(1);
  player.Say("Level {0} is {1}.", level, IsSeen<SuccessUI>() ? "won" : isOver ? "lost" : "endless");
  return isOver && IsSeen<SuccessUI>() == plants;
}

bool GoOn(Walker& player) {
  const bool hasWon = IsSeen<SuccessUI>();
  return player.Tap(hasWon ? "MiniGameRoot/SuccessUI/m_btnNextLevel" : "MiniGameRoot/FailedUI/m_btnBack") &&
         player.Until(&IsSeen<LevelUI>);
}

bool LookAtRewards(Walker& player) {
  const std::string panel = kLevels + "m_btnAwardPanel";
  return player.Tap(kRows + "[3]/m_btnAwardPreview") && player.Tap(panel);
}

// The player plants something, pauses, goes on, leaves, and finds an empty field when he comes again.
bool ChangeHisMind(Walker& player) {
  if (!BeginLevel(player) || !player.Until([] { return Logic().readyTime.Value() < 14; })) return false;
  Plant(player);
  if (TileMap().Plants().empty()) return false;
  const std::string pause = kFight + "m_goStopMask/Panel/", top = kFight + "m_rectContent/Top/";
  return player.Tap(top + "m_btnBack") && Clock::Scale() == 0 && player.Tap(pause + "m_btnClose") &&
         player.Tap(top + "m_btnBack") && player.Tap(pause + "m_btnQuit") && player.Until(&IsSeen<LevelUI>) &&
         Clock::Scale() == 1 && TileMap().Plants().empty();
}

bool WinAll(Walker& player) {
  constexpr int32_t kLast = 1015;
  QexUtil::ExcuteGM("smalltries 99");
  for (int32_t level = 1001; level <= kLast; ++level) {
    // Chance deals the plants, so now and then he needs a second try.
    const bool hasWon = PlayLevel(player, true) || (GoOn(player) && PlayLevel(player, true));
    if (!hasWon || !GoOn(player)) return false;
    const auto hasIt = [=] { return VqMiniGamePlay::Host().GetMaxFinishLevel(kGameId) == level; };
    if (!player.Until(hasIt)) return false;
  }
  return !BeginLevel(player);
}

// The connection breaks at the moment of the player's victory: that is counted and shown once the connection is
// back.
bool LoseTheLine(Walker& player) {
  const auto isOpen = [] { return VqMiniGamePlay::Host().GetMaxUnLockLevel(kGameId) == 1002; };
  if (!player.Until(isOpen) || !BeginLevel(player)) return false;
  QexUtil::ExcuteGM("close");
  if (!player.Until([] { return !GameClient::Instance().IsEntered(); })) return false;
  Game::SendEvent(GameWinEvent{});
  if (IsSeen<SuccessUI>() || !player.Until(&IsSeen<SuccessUI>)) return false;
  player.Say("His victory has waited for the lost line.");
  // The answer may be read before the player's progress, which follows it.
  return player.Until([] { return VqMiniGamePlay::Host().GetMaxFinishLevel(kGameId) == 1002; }) && GoOn(player);
}

// A battle of the player's team begins while he has paused the small game.
bool FollowHisTeam(Walker& player) {
  QexUtil::ExcuteGM("smalltries 3");
  if (!player.Tap(kGames + "[0]/m_btnBg") || !player.Until(&IsSeen<LevelUI>) || !BeginLevel(player)) return false;
  if (!player.Tap(kFight + "m_rectContent/Top/m_btnBack")) return false;
  constexpr int32_t kChapter = 1;
  Features().StartChapter(kChapter);
  if (!player.Until([] { return Walker::IsOpen("BattleMainUI") && !Walker::IsOpen("LoadingUI"); })) return false;
  player.Say("He follows his team into a battle.");
  return !Game::IsThere() && Clock::Scale() > 0 && Win(player);
}

bool Play(Walker& player) {
  QexUtil::ExcuteGM("openfunc 129");
  const auto hasButton = [] {
    const Handle<Node> button = FuncOpenMgr::Instance().GetTransform(static_cast<uint32_t>(kFunction));
    return button && button->Active();
  };
  if (!player.Until(hasButton) || !IsRed(kFunction) || !player.TapMain(kFunction)) return false;
  if (!player.Tap(kGames + "[1]/m_btnBg") || !player.Tap(kGames + "[0]/m_btnBg")) return false;
  if (!player.Until(&IsSeen<LevelUI>) || IsRed(kFunction)) return false;
  player.Say("The small game begins.");
  if (!LookAtRewards(player) || !ChangeHisMind(player) || !PlayLevel(player, false) || !GoOn(player)) return false;
  if (!WinAll(player)) return false;

  QexUtil::ExcuteGM("smallgame 1001");
  if (!LoseTheLine(player)) return false;
  QexUtil::ExcuteGM("smalltries 0");
  const auto isTold = [] { return VqMiniGamePlay::Host().GetLeftChallengeCnt(kGameId) == 0; };
  if (!player.Until(isTold) || !player.Tap(kRows + "[2]/m_btnFight") || IsSeen<MainUI>()) return false;
  if (!player.Tap(kLevels + "m_rectContent/m_btnBack")) return false;
  const std::string list = "MiniGamePlayMainUI/m_rectContent/m_rectInfo/";
  if (!player.Until([] { return Walker::IsOpen("MiniGamePlayMainUI") && !Walker::IsOpen("LoadingUI"); }))
    return false;
  player.Say("He is at home again.");
  return FollowHisTeam(player) && player.TapMain(kFunction) && player.Tap(list + "m_btnClose");
}
}  // namespace
}  // namespace MiniGame_10

bool Walk_mini_game(Walker& player) { return MiniGame_10::Play(player); }
