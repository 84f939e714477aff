/*
 * Loads the saved music and sound settings into sliders and toggles, and writes them back. Sliders
 * work with 0 to 1, the save with whole percents. A toggle is saved as soon as it changes; a
 * slider's value goes to AudioSys at each change, but is saved only on pause, on quit and when the
 * widget is destroyed.
 */
#include "client/volume/sound_settings.h"

#include <cmath>

#include "client/audio/audio_sys.h"
#include "engine/platform/platform.h"
#include "game/save/save_records.h"

namespace {
constexpr float kPercent = 100;

// Writes nothing when the value is the same as before.
void Store(SystemSaveData::sType type, int32_t value) {
  if (value != SavedSetting(type)) SaveSetting(type, value);
}
// Rounds down. kBlur makes up for inexact floats, so that a stored value doesn't change.
int32_t Percent(float part) {
  // A saved 57 loads as 0.57 and gives about 57.01 here, which becomes 57 again; 0.555 gives 55.
  constexpr float kBlur = 0.01f;
  return static_cast<int32_t>(std::floor(part * kPercent + kBlur));
}
}  // namespace

void SoundSettings::OnCreate() {
  // Set before the handlers are added, so loading makes no call to AudioSys through them.
  m_sliderMusic->SetValue(static_cast<float>(SavedSetting(SystemSaveData::musicVal)) / kPercent);
  m_sliderSound->SetValue(static_cast<float>(SavedSetting(SystemSaveData::soundVal)) / kPercent);
  m_sliderMusic->OnChange.Add(Delegate<void(float)>::Fn(this, &AudioSys::SetRuntimeMusicVolume));
  m_sliderSound->OnChange.Add(Delegate<void(float)>::Fn(this, &AudioSys::SetRuntimeSoundEffectVolume));
  m_toggleMusic->SetIsOnSilently(SavedSetting(SystemSaveData::musicOn) > 0);
  m_toggleSound->SetIsOnSilently(SavedSetting(SystemSaveData::soundOn) > 0);
  Platform::OnPause.Add<&SoundSettings::OnPause>(this);
  Platform::OnQuit.Add<&SoundSettings::StoreVolumes>(this);
}
void SoundSettings::OnDestroy() {
  // Platform's events outlast this widget: a listener left there would be called after the widget
  // is gone.
  Platform::OnPause.Remove<&SoundSettings::OnPause>(this);
  Platform::OnQuit.Remove<&SoundSettings::StoreVolumes>(this);
  StoreVolumes();
}
void SoundSettings::StoreVolumes() {
  Store(SystemSaveData::musicVal, Percent(m_sliderMusic->Value()));
  Store(SystemSaveData::soundVal, Percent(m_sliderSound->Value()));
}
void SoundSettings::OnToggleMusicChange(bool isOn) { Store(SystemSaveData::musicOn, isOn); }
void SoundSettings::OnToggleSoundChange(bool isOn) { Store(SystemSaveData::soundOn, isOn); }
