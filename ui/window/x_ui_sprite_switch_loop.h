// Shows its children one after another while `state` is on, and the last of them otherwise: a voice that is
// played.
#pragma once

#include "ui/window/ui_window_widget.h"

class XUISpriteSwitchLoop : public UIWindowWidget {
 public:
  bool state = false;
  float m_switchTime = 0.15f;  // seconds

  void OnCreate() override { OnUpdate(); }
  void OnUpdate() override;

 private:
  float m_playedFor = 0;
};
