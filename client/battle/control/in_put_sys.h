// Touches and keys beside windows: the stick that lets the hero walk in some battles, and the end of each touch.
#pragma once

#include "base/delegate.h"
#include "core/singleton/logic_sys.h"
#include "engine/scene/vectors.h"

class InPutSys : public BaseLogicSys<InPutSys> {
 public:
  // Set by the battle's window: fills in where its stick points on the screen; false when the stick is at rest.
  Delegate<bool(Vec2& direction)> MoveCtrlUI;

  bool OnInit() override;
  void OnUpdate() override;
  void HeroStopManualMove();

 private:
  void StartMoveToScreenDir(Vec2 direction);
  void PressKeys();
  void OnRelease(Vec2 at);
};
