// The rows of a settings window for music and sounds: whether they are on, and how loud they are.
//
//   m_itemSound = SoundSettings                          in the layout
//   CreateWidget<SoundSettings>(m_itemSound);
#pragma once

#include "client/volume/volume_ui.h"
#include "ui/window/ui_window_widget.h"

struct SoundSettings : Bound<SoundSettings, SoundSettingsView, UIWindowWidget> {
  void OnCreate() override;
  void OnDestroy() override;  // saves the volumes
  void OnToggleMusicChange(bool isOn);
  void OnToggleSoundChange(bool isOn);
};
