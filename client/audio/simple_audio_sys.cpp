#include "client/audio/simple_audio_sys.h"

#include <algorithm>

#include "core/log/vq_logger.h"

namespace {
constexpr size_t MAX_AUDIO_EFF_CNT = 30;
constexpr std::ptrdiff_t MAX_SINGLE_AUDIO_EFF_CNT = 2;
constexpr int32_t kGroup = 0;  // the mixer's group for these sounds
}  // namespace

uint32_t SimpleAudioSys::Play(Sounds& among, const std::string& path, bool isMusic, const Loudness& loudness) {
  if (path.empty()) {
    VqLogger::Warning("path is null. can't play.");
    return 0;
  }
  Sound& sound = among.emplace_back(++m_lastAudioGID, path);
  sound.Heard.Play(path, {.Group = kGroup, .Loop = isMusic, .IsMusic = isMusic});
  sound.Heard.SetVolume(loudness.Now());
  return sound.Id;
}

uint32_t SimpleAudioSys::PlayAudioEffect(const std::string& path) {
  const auto same = std::ranges::count(m_effects, path, &Sound::Path);
  if (m_effects.size() >= MAX_AUDIO_EFF_CNT || same >= MAX_SINGLE_AUDIO_EFF_CNT) return 0;
  return Play(m_effects, path, false, m_sound);
}

void SimpleAudioSys::StopAudioEffect(uint32_t id) {
  std::erase_if(m_effects, [id](const Sound& sound) { return sound.Id == id; });
}

void SimpleAudioSys::PlayBgm(const std::string& path) {
  if (!m_bgm.empty() && m_bgm.front().Path == path) return;
  StopBgm();
  Play(m_bgm, path, true, m_music);
}

void SimpleAudioSys::Apply(Sounds& sounds, const Loudness& loudness) {
  for (Sound& sound : sounds) sound.Heard.SetVolume(loudness.Now());
}
void SimpleAudioSys::SetMusicOn(bool isOn) {
  m_music.IsOn = isOn;
  Apply(m_bgm, m_music);
}
void SimpleAudioSys::SetMusicVolume(float volume) {
  m_music.Volume = volume;
  Apply(m_bgm, m_music);
}
void SimpleAudioSys::SetSoundEffectOn(bool isOn) {
  m_sound.IsOn = isOn;
  Apply(m_effects, m_sound);
}
void SimpleAudioSys::SetSoundEffectVolume(float volume) {
  m_sound.Volume = volume;
  Apply(m_effects, m_sound);
}

void SimpleAudioSys::Update() {
  std::erase_if(m_effects, [](const Sound& sound) { return !sound.Heard.IsPlaying(); });
  std::erase_if(m_bgm, [](const Sound& sound) { return !sound.Heard.IsPlaying(); });
}
