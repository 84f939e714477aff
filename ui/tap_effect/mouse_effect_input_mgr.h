// A small light where the player taps. In battles it would only cover what happens.
#pragma once

#include "base/object.h"
#include "core/singleton/logic_sys.h"
#include "engine/scene/vectors.h"

class UIEffectGo;

class MouseEffectInputMgr : public BaseLogicSys<MouseEffectInputMgr> {
 public:
  bool OnInit() override;

 private:
  void OnPress(Vec2 at);

  Handle<UIEffectGo> m_cursorClickGo;
};
