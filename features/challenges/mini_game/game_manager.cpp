// The component that begins the small game with its scene, and ends it with that.
#include "client/mini_games/mini_game_play.h"
#include "engine/frame/clock.h"
#include "engine/ui/camera.h"
#include "features/challenges/mini_game/draggable_plant.h"
#include "features/challenges/mini_game/game.h"
#include "features/challenges/mini_game/game_logic.h"
#include "features/challenges/mini_game/level_ui.h"
#include "features/challenges/mini_game/main_ui.h"
#include "features/challenges/mini_game/monster_manager.h"
#include "features/challenges/mini_game/monster_movement.h"
#include "features/challenges/mini_game/sprites_animation.h"
#include "features/challenges/mini_game/tilemap.h"
#include "features/challenges/mini_game/ui_manager.h"
#include "features/challenges/mini_game/weapon_manager.h"
#include "game/app/game_layer.h"
#include "ui/window/ui_sys.h"

namespace MiniGame_10 {

class GameManager : public Component {
 public:
  // The camera of windows doesn't see this layer.
  void Awake() override { GetNode()->Layer = GameLayer::EffectLayer; }
  void Start() override {
    m_camera = GetNode()->Find("Camera")->Get<Camera>();
    Game::Begin();
    Game::Get<UIManager>().ShowUI<LevelUI>();
    VqMiniGamePlay::Host().InitComplete();
  }
  // The camera shows as much that 50 units of windows are one unit of the field, however high the screen is.
  void Update() override {
    constexpr float kUnits = 50;
    m_camera->HalfHeight = UISys::Mgr().GetCanvasWidthAndHeight().y / kUnits / 2;
    PauseUnseen();
  }
  void LateUpdate() override {
    if (Game::IsThere()) Game::Get<MonsterManager>().TakeHits();
  }
  void OnDestroy() override {
    Game::End();
    if (Clock::Scale() == 0) Clock::SetScale(1);  // the game was paused
  }

 private:
  // The room of his team may hide the fight. Unseen it would be lost, so it waits until he comes back.
  static void PauseUnseen() {
    const Handle<UIWindow> root = VqMiniGamePlay::Host().GetUIRoot();
    if (!root || root->Visible() || !Game::IsThere() || !Game::Get<GameLogic>().CanDrag()) return;
    Game::Get<UIManager>().GetUI<MainUI>()->OnClickBackBtn();
  }

  Handle<Camera> m_camera;
};

}  // namespace MiniGame_10

void InGame_mini_game() {
  using namespace MiniGame_10;
  RegisterComponent<MiniGame_10::GameManager>();
  RegisterComponent<Tilemap>();
  RegisterComponent<DraggablePlant>();
  RegisterComponent<SpritesAnimation>();
  RegisterComponent<MonsterMovement>();
  RegisterComponent<WeaponView>();
}
