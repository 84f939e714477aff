#include "client/audio/audio_sys.h"

#include "core/singleton/game_parts.h"
#include "game/save/client_save_data.h"
#include "game/save/save_records.h"
#include "ui/button/ui_button.h"

namespace {
constexpr int32_t kClick = 200, kNo = 205;

// Buttons name a kind of click by a small number: the usual one, one that closes, one that opens an activity; the
// others are silent. Larger numbers are sounds of the table.
constexpr int32_t kClicks[] = {0, kClick, kClick, 201, 0, 207};
int32_t SoundOf(int32_t number) {
  return static_cast<size_t>(number) < std::size(kClicks) ? kClicks[number] : number;
}
}  // namespace

bool AudioSys::OnInit() {
  UIButton::AddPlaySoundAction(Delegate<void(int32_t)>::Of<&AudioSys::PlaySound>(this));
  ApplySettingToRuntime();
  return true;
}

void AudioSys::OnUpdate() {
  ApplyChanges();
  m_gameAudioMgr.Update();
  m_miniGameAudio.Update();
}

AudioSys::Settings AudioSys::SavedSettings() {
  // Kept as a reference: looking the record up in each frame would build its key each time.
  static const SystemSaveData& record = Saved<SystemSaveData>();
  const List<int32_t>& saved = record.settingParams;
  return {.musicOn = saved[SystemSaveData::musicOn],
          .musicVal = saved[SystemSaveData::musicVal],
          .soundOn = saved[SystemSaveData::soundOn],
          .soundVal = saved[SystemSaveData::soundVal]};
}

bool AudioSys::IsMusicOn() { return SavedSettings().musicOn > 0; }
bool AudioSys::IsSoundEffectOn() { return SavedSettings().soundOn > 0; }

void AudioSys::ApplySettingToRuntime() {
  m_applied = {-1, -1, -1, -1};
  ApplyChanges();
}

// Only changed settings are applied: others may have another value for a while, such as a slider that is moved.
void AudioSys::ApplyChanges() {
  const Settings now = SavedSettings(), before = std::exchange(m_applied, now);
  const auto both = [this](auto set) {
    set(m_gameAudioMgr);
    set(m_miniGameAudio);
  };
  const auto part = [](int32_t percent) { return static_cast<float>(percent) / 100; };
  if (now.musicOn != before.musicOn) both([&](auto& audio) { audio.SetMusicOn(now.musicOn > 0); });
  if (now.musicVal != before.musicVal) both([&](auto& audio) { audio.SetMusicVolume(part(now.musicVal)); });
  if (now.soundOn != before.soundOn) both([&](auto& audio) { audio.SetSoundEffectOn(now.soundOn > 0); });
  if (now.soundVal != before.soundVal) both([&](auto& audio) { audio.SetSoundEffectVolume(part(now.soundVal)); });
}

// The sound "no" replaces that of the tap which it answers. Without such a tap, for tips that come by themselves,
// it is silent.
void AudioSys::PlaySound(int32_t number) {
  const int32_t sound = SoundOf(number);
  if (sound == 0) return;
  if (sound == kNo && !m_gameAudioMgr.StopAudioClip(std::exchange(m_tap, 0))) return;
  const uint32_t playing = m_gameAudioMgr.PlayAudioEffect(sound);
  if (sound == kClick) m_tap = playing;
}

void InGame_audio() { AddSystem<AudioSys>(); }
