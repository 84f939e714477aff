// Sounds and music of small games, by the path of their clip instead of a number: "MiniGame_10/AudioClip/click".
// They have the volumes that the player has set for the game.
#pragma once

#include <list>
#include <string>

#include "client/audio/voice.h"

class SimpleAudioSys {
 public:
  // Returns an id for this sound; 0 when too many sounds play already.
  uint32_t PlayAudioEffect(const std::string& path);
  // An id whose sound has ended is fine.
  void StopAudioEffect(uint32_t id);
  void StopAllAudioEffect() { m_effects.clear(); }
  void PauseAllAudioEffect() { StopAllAudioEffect(); }  // sounds aren't resumed later

  // Plays music without end, in place of the present one. If it is the same, that goes on.
  void PlayBgm(const std::string& path);
  void StopBgm() { m_bgm.clear(); }
  void PauseBgm() { StopBgm(); }

  // Volumes go from 0 to 1.
  void SetMusicOn(bool isOn);
  void SetMusicVolume(float volume);
  void SetSoundEffectOn(bool isOn);
  void SetSoundEffectVolume(float volume);

  void Update();

 private:
  struct Sound {
    Sound(uint32_t id, std::string path) : Id(id), Path(std::move(path)) {}
    uint32_t Id;
    std::string Path;
    Voice Heard;
  };
  using Sounds = std::list<Sound>;  // a list, so that a voice which the host app still loads isn't moved
  struct Loudness {
    bool IsOn = false;
    float Volume = 0;
    float Now() const { return IsOn ? Volume : 0; }
  };

  uint32_t Play(Sounds& among, const std::string& path, bool isMusic, const Loudness& loudness);
  static void Apply(Sounds& sounds, const Loudness& loudness);

  Sounds m_effects, m_bgm;  // m_bgm has at most one
  uint32_t m_lastAudioGID = 0;
  Loudness m_music, m_sound;
};
