// What hands do beside windows: the stick that lets the hero walk in some battles, and the end of each touch.
#pragma once

#include "base/delegate.h"
#include "core/singleton/logic_sys.h"
#include "engine/scene/vectors.h"

class InPutSys : public BaseLogicSys<InPutSys> {
 public:
  // The stick of the battle's window. False: nobody steers. The direction is that of the screen.
  Delegate<bool(Vec2& direction)> MoveCtrlUI;

  bool OnInit() override;
  void OnUpdate() override;
  void HeroStopManualMove();

 private:
  void StartMoveToScreenDir(Vec2 direction);
  void PressKeys();
  void OnRelease(Vec2 at);
};
