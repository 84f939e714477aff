/*
 * Passes the end of a touch on as a game event and, once per update, turns the stick's direction
 * into the hero's walking input. The stick is asked only during a battle of the one mode where
 * heroes walk. The input goes to the battle core, and an event tells the listeners of the start or
 * stop.
 */
#include "client/battle/control/in_put_sys.h"

#include "battle/level/level_logic_type.h"
#include "client/battle/control/battle_sys.h"
#include "client/battle/core/battle_core_sys.h"
#include "client/battle/numbers/damage_tips_mgr.h"
#include "core/package/developer.h"
#include "engine/ui/keys.h"
#include "engine/ui/pointer.h"
#include "game/event/IBattleLogicEvent.h"
#include "game/event/ICommLogicEvent.h"
#include "game/event/ICommUI.h"
#include "game/event/IHomeUI.h"
#include "game/event/game_event.h"
#include "ui/window/ui_sys.h"

using BattleCore::BattleLevelLogicType;

bool InPutSys::OnInit() {
  Pointer::OnRelease.Add<&InPutSys::OnRelease>(this);
  return true;
}

void InPutSys::OnRelease(Vec2) { GameEvent::Get<ICommLogicEvent>().OnTouchDragEnd(); }

void InPutSys::OnUpdate() {
  const bool walks = BattleSys::Instance().IsInBattle() &&
                     ShownBattle().GetCurBattleLevelLogicType() == BattleLevelLogicType::CobrandDrift;
  Vec2 direction;
  // MoveCtrlUI stands second so that it isn't called outside the walking mode; there the hero's
  // input isn't touched either.
  if (walks && MoveCtrlUI(direction)) {
    StartMoveToScreenDir(direction);
  } else if (walks) {
    HeroStopManualMove();
  }
  if (Developer::IsOn) PressKeys();
}

void InPutSys::PressKeys() {
  if (Keys::WasPressed(Key::F1)) GameEvent::Get<ICommUI>().ShowGmPannel();
  // A reference, so that the switch below changes the manager's own flag.
  bool& hidesNumbers = DamageTipsMgr::Instance().GmNoDamageTip;
  if (Keys::WasPressed(Key::F2)) hidesNumbers = !hidesNumbers;
  if (Keys::WasPressed(Key::F5)) GameEvent::Get<IHomeUI>().ShowHomeDogFosterUI();
}

void InPutSys::HeroStopManualMove() {
  ShownBattle().SetRuntimeInput(false, {});
  GameEvent::Get<IBattleLogicEvent>().StopMove();
}

// Turns the direction on the screen into one on the ground: the camera may be turned around.
void InPutSys::StartMoveToScreenDir(Vec2 direction) {
  const Handle<Camera> camera = UISys::Instance().WorldCamera;
  if (!camera) return ShownBattle().SetRuntimeInput(false, {});
  const Vec3 right = camera->GetNode()->WorldRotation() * Vec3(1, 0, 0);
  // Turns the stick by the camera's angle around the upright axis. With right = (1, 0, 0) the
  // direction stays as it is; with right = (0, 0, 1) a stick at (1, 0) gives (0, 1). Normalizing
  // then drops how far the stick is pushed.
  const Vec3 way(right.x * direction.x - right.z * direction.y, right.z * direction.x + right.x * direction.y);
  ShownBattle().SetRuntimeInput(true, Normalized(way).XY());
  GameEvent::Get<IBattleLogicEvent>().StartMove();
}
