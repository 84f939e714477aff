// The part of a settings window for music and sounds: whether they are heard, and how loud.
//
//   m_itemSound = SoundSettings                          in the layout
//   CreateWidget<SoundSettings>(m_itemSound);
#pragma once

#include "client/volume/volume_ui.h"
#include "ui/window/ui_window_widget.h"

struct SoundSettings : Bound<SoundSettings, SoundSettingsView, UIWindowWidget> {
  void OnCreate() override;
  void OnDestroy() override;  // now the volumes are kept
  void OnToggleMusicChange(bool isOn);
  void OnToggleSoundChange(bool isOn);
};
