// Plays a clip: on the mixer of this device, or in the app in which the game runs, which has its own files.
#pragma once

#include "core/package/mini_game_lib.h"
#include "engine/sound/mixer.h"

class Voice {
 public:
  Voice() = default;
  ~Voice() { Stop(); }
  Voice(const Voice&) = delete;
  Voice& operator=(const Voice&) = delete;

  // Replaces the clip that played before. It is silent until SetVolume.
  void Play(const std::string& clip, VoiceSettings settings);
  void Stop();
  // True also while the host app still loads the clip. But an effect that takes too long to load counts as over.
  bool IsPlaying() const;
  bool WasHeard() const { return m_wasHeard; }  // false: it can't be played, so don't try again
  void SetVolume(float volume);

 private:
  VoiceId m_voice = 0;
  std::unique_ptr<IAudioSource> m_host;
  float m_volume = 0;
  bool m_isMusic = false, m_isLoading = false, m_wasHeard = false;
  double m_loadsSince = 0;
};
