// The stick that lets a hero walk: it stands where the finger went down. Keys and the host's axes steer, too.
#pragma once

#include <optional>

#include "features/battle/modes/battle_modes_ui.h"
#include "ui/window/ui_window_widget.h"

struct PointerEvent;

struct BattleTouchMove : Bound<BattleTouchMove, BattleTouchMoveView, UIWindowWidget> {
  void OnCreate() override;
  void OnDestroy() override;
  void OnUpdate() override;
  // A direction on the screen, in units of the layout. False: the player doesn't steer.
  bool TryGetMoveDir(Vec2& direction) const;

 private:
  void OnPointDown(const PointerEvent& event);
  void OnDrag(const PointerEvent& event);
  void OnPointUp(const PointerEvent& event);
  void EndPress();

  std::optional<int64_t> m_moveTouchFingerId;  // the finger that holds the stick
  Vec2 m_moveTouchCenterPos, m_moveTouchInitPos;
  Vec2 m_moveScreenDir, m_keyMoveScreenDir;
};
