// Where a clip is heard: the mixer of this device, or the app that the game runs in, which plays files of its own.
#pragma once

#include "core/package/mini_game_lib.h"
#include "engine/sound/mixer.h"

class Voice {
 public:
  Voice() = default;
  ~Voice() { Stop(); }
  Voice(const Voice&) = delete;
  Voice& operator=(const Voice&) = delete;

  // Silent until SetVolume. In place of what it played before.
  void Play(const std::string& clip, VoiceSettings settings);
  void Stop();
  // Also while the app still loads it, but an effect that takes too long is over.
  bool IsPlaying() const;
  bool WasHeard() const { return m_wasHeard; }  // else it can't be played, and another try is in vain
  void SetVolume(float volume);

 private:
  VoiceId m_voice = 0;
  std::unique_ptr<IAudioSource> m_host;
  float m_volume = 0;
  bool m_isMusic = false, m_isLoading = false, m_wasHeard = false;
  double m_loadsSince = 0;
};
