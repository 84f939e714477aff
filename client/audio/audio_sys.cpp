#include "client/audio/audio_sys.h"

#include "core/singleton/game_parts.h"
#include "game/save/client_save_data.h"
#include "game/save/save_records.h"
#include "ui/button/ui_button.h"

namespace {
constexpr int32_t kClick = 200, kNo = 205;

// Buttons name a kind of click: the usual one, one that closes, one that opens an activity; others are silent.
// What windows play has larger numbers, and music has its own way.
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
  // The record stays where it is: looking it up in each frame would make its key each time.
  static const SystemSaveData& record = ClientSaveData::Instance().GetSaveData<SystemSaveData>();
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

// The others may be set otherwise for a while, as by a slider that the player still moves.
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

// "No" answers a tap and takes the place of its sound; tips that come by themselves are silent.
void AudioSys::PlaySound(int32_t number) {
  const int32_t sound = SoundOf(number);
  if (sound == 0) return;
  if (sound == kNo && !m_gameAudioMgr.StopAudioClip(std::exchange(m_tap, 0))) return;
  const uint32_t playing = m_gameAudioMgr.PlayAudioEffect(sound);
  if (sound == kClick) m_tap = playing;
}

void InGame_audio() { AddSystem<AudioSys>(); }
