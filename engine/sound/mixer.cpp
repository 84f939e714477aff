#include "engine/sound/mixer.h"

#include <algorithm>
#include <cmath>
#include <utility>

namespace {
constexpr size_t kMostRemembered = 1000;
// In moments. Not less, or many sounds that begin together are cut before all get quieter.
constexpr int32_t kBeginning = kSoundRate * 3 / 1000;

float SampleAt(const SoundClip& clip, int32_t moment, int32_t channel) {
  if (moment >= clip.Decoded) return 0;
  return static_cast<float>(clip.Samples[size_t(moment) * clip.Channels + std::min(channel, clip.Channels - 1)]) /
         32768;
}
}  // namespace

Mixer& Mixer::Get() {
  static Mixer& mixer = *new Mixer;  // never destroyed: the loudspeaker's thread may outlive main
  return mixer;
}

VoiceId Mixer::Play(const SoundClip& clip, const VoiceSettings& settings) {
  std::lock_guard lock(m_mutex);
  if (m_played.size() < kMostRemembered) m_played.push_back(clip.Name);
  Voice* chosen = nullptr;
  for (Voice& voice : m_voices) {
    const bool stays = voice.Settings.Loop || voice.Settings.IsMusic;
    if (voice.Id && stays && !voice.Stopping) continue;
    if (!chosen || voice.Id < chosen->Id) chosen = &voice;  // takes a free voice first, then the oldest
  }
  if (!chosen) return 0;
  *chosen = {};
  chosen->Id = ++m_lastId;
  chosen->Clip = &clip;
  chosen->Settings = settings;
  chosen->Settings.Group = std::clamp(settings.Group, 0, kGroups - 1);
  return chosen->Id;
}

Mixer::Voice* Mixer::Find(VoiceId id) {
  for (Voice& voice : m_voices) {
    if (id && voice.Id == id && !voice.Stopping) return &voice;
  }
  return nullptr;
}

void Mixer::Stop(VoiceId id) {
  std::lock_guard lock(m_mutex);
  Voice* voice = Find(id);
  if (voice) voice->Stopping = true;
}

void Mixer::SetVolume(VoiceId id, float volume) {
  std::lock_guard lock(m_mutex);
  if (Voice* voice = Find(id)) voice->Settings.Volume = std::clamp(volume, 0.0f, 1.0f);
}

bool Mixer::IsPlaying(VoiceId id) const {
  std::lock_guard lock(m_mutex);
  return const_cast<Mixer*>(this)->Find(id);
}

void Mixer::SetGroupVolume(int32_t group, float volume) {
  std::lock_guard lock(m_mutex);
  if (group >= 0 && group < kGroups) m_groupVolumes[group] = std::clamp(volume, 0.0f, 1.0f);
}

void Mixer::Mix(float* samples, int32_t moments) {
  std::fill(samples, samples + size_t(moments) * 2, 0.0f);
  std::lock_guard lock(m_mutex);
  for (Voice& voice : m_voices) {
    if (voice.Id) MixVoice(voice, samples, moments);
  }
  KeepInRange(samples, moments);
}

// Loudspeakers cut what is louder than 1, which crackles. So everything gets quieter at once, and slowly louder
// again.
void Mixer::KeepInRange(float* samples, int32_t moments) {
  constexpr float kQuieter = 500.0f / kSoundRate, kLouder = 1.0f / kSoundRate;  // in a moment
  float loudest = 1;
  for (int32_t i = 0; i < moments * 2; ++i) loudest = std::max(loudest, std::abs(samples[i]));
  if (loudest == 1 && m_gain == 1) return;
  for (int32_t i = 0; i < moments * 2; ++i) {
    if (i % 2 == 0) m_gain = std::clamp(1 / loudest, m_gain - kQuieter, m_gain + kLouder);
    samples[i] = std::clamp(samples[i] * m_gain, -1.0f, 1.0f);
  }
}

void Mixer::MixVoice(Voice& voice, float* samples, int32_t moments) {
  const SoundClip& clip = *voice.Clip;
  // The volume glides over the whole stretch of samples: a sudden step could be heard. But a sound begins sooner:
  // most of a tap or a hit is heard in its first moments.
  float target = voice.Stopping ? 0 : voice.Settings.Volume * m_groupVolumes[voice.Settings.Group];
  if (!voice.Stopping || voice.Gain > 0) {
    double step = voice.Settings.Pitch * clip.Rate / kSoundRate;
    const int32_t glide = voice.At == 0 ? std::min(moments, kBeginning) : moments;
    float gainStep = (target - voice.Gain) / static_cast<float>(glide);
    float gain = voice.Gain;
    for (int32_t i = 0; i < moments && voice.Id; ++i) {
      int32_t moment = static_cast<int32_t>(voice.At);
      float part = static_cast<float>(voice.At - moment);
      int32_t next = moment + 1 < clip.Length ? moment + 1 : voice.Settings.Loop ? 0 : moment;
      for (int32_t channel = 0; channel < 2; ++channel) {
        float from = SampleAt(clip, moment, channel);
        samples[i * 2 + channel] += (from + (SampleAt(clip, next, channel) - from) * part) * gain;
      }
      if (i < glide) gain += gainStep;
      Advance(voice, step);
    }
  }
  voice.Gain = target;
  if (voice.Stopping) voice.Id = 0;
}

void Mixer::Advance(Voice& voice, double moments) {
  voice.At += moments;
  if (voice.At < voice.Clip->Length) return;
  if (voice.Settings.Loop)
    voice.At = std::fmod(voice.At, voice.Clip->Length);
  else
    voice.Id = 0;
}

void Mixer::Skip(float seconds) {
  std::lock_guard lock(m_mutex);
  for (Voice& voice : m_voices) {
    if (voice.Stopping) voice.Id = 0;
    if (voice.Id) Advance(voice, double(seconds) * voice.Settings.Pitch * voice.Clip->Rate);
  }
}

std::vector<std::string> Mixer::TakePlayed() {
  std::lock_guard lock(m_mutex);
  return std::exchange(m_played, {});
}
