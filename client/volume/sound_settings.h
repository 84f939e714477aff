// The rows of a settings window for music and sounds: whether they are on, and how loud they are.
//
//   m_itemSound = SoundSettings                          in the layout
//   CreateWidget<SoundSettings>(m_itemSound);
#pragma once

#include "client/volume/volume_ui.h"
#include "ui/window/ui_window_widget.h"

struct SoundSettings : Bound<SoundSettings, SoundSettingsView, UIWindowWidget> {
  void OnCreate() override;
  void OnDestroy() override;
  void OnToggleMusicChange(bool isOn);
  void OnToggleSoundChange(bool isOn);

 private:
  // When the window closes, and as soon as the game goes to the background: phones end it there.
  void StoreVolumes();
  void OnPause(bool) { StoreVolumes(); }
};
