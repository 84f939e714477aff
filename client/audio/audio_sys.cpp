#include "client/audio/audio_sys.h"

#include "core/singleton/game_parts.h"
#include "game/save/client_save_data.h"
#include "game/save/save_records.h"
#include "ui/button/ui_button.h"

namespace {
constexpr int32_t kMusic = 1, kTap = 2, kComClick = 200, kNo = 205;
}

bool AudioSys::OnInit() {
  UIButton::AddPlaySoundAction(Delegate<void(int32_t)>::Of<&AudioSys::OnClickButtonSound>(this));
  ApplySettingToRuntime();
  return true;
}

void AudioSys::OnUpdate() {
  ApplySettingToRuntime();
  m_gameAudioMgr.Update();
}

void AudioSys::ApplySettingToRuntime() {
  // The record stays where it is: looking it up in each frame would make its key each time.
  static const SystemSaveData& record = ClientSaveData::Instance().GetSaveData<SystemSaveData>();
  const List<int32_t>& settings = record.settingParams;
  const auto part = [&](auto setting) { return static_cast<float>(settings[setting]) / 100; };
  m_gameAudioMgr.SetMusic(settings[SystemSaveData::musicOn] > 0, part(SystemSaveData::musicVal));
  m_gameAudioMgr.SetSoundEffect(settings[SystemSaveData::soundOn] > 0, part(SystemSaveData::soundVal));
}

// "No" answers a tap and takes the place of its sound; tips that come by themselves are silent.
void AudioSys::OnClickButtonSound(int32_t sound) {
  if (sound == kMusic) return m_gameAudioMgr.PlayBmg(sound);
  if (sound == kNo && !m_gameAudioMgr.StopAudioClip(std::exchange(m_tap, 0))) return;
  const uint32_t playing = m_gameAudioMgr.PlayAudioEffect(sound);
  if (sound == kTap || sound == kComClick) m_tap = playing;
}

void InGame_audio() { AddSystem<AudioSys>(); }
