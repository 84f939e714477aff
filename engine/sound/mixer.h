// Plays up to 32 sounds at once, in six groups with a volume each. Works the same with and without loudspeakers.
#pragma once

#include <mutex>
#include <string>
#include <vector>

#include "engine/sound/sound_clip.h"

using VoiceId = uint32_t;  // 0: no voice; an id is never used again in a run

struct VoiceSettings {
  int32_t Group = 0;
  float Volume = 1;
  float Pitch = 1;  // 2: twice as high and fast
  bool Loop = false;
  bool IsMusic = false;
};

class Mixer {
 public:
  static constexpr int32_t kVoices = 32;
  static constexpr int32_t kGroups = 6;

  static Mixer& Get();

  // `clip` must live as long as the process. When all voices are busy, the oldest one ends that plays neither a
  // loop nor music; if there is none, nothing is played and the answer is 0.
  VoiceId Play(const SoundClip& clip, const VoiceSettings& settings = {});
  // All of these accept an id whose sound has ended.
  void Stop(VoiceId id);
  void SetVolume(VoiceId id, float volume);
  bool IsPlaying(VoiceId id) const;
  void SetGroupVolume(int32_t group, float volume);

  // Writes the next samples, left and right in turn. Called by the loudspeaker's thread.
  void Mix(float* samples, int32_t moments);
  // Lets time pass for all sounds when there are no loudspeakers that ask for samples.
  void Skip(float seconds);

  // The names of the sounds played since the last call, for tests and for reports of an unattended run.
  std::vector<std::string> TakePlayed();

 private:
  struct Voice {
    VoiceId Id = 0;  // 0: free
    const SoundClip* Clip = nullptr;
    VoiceSettings Settings;
    bool Stopping = false;  // it fades out, because a sudden end would click
    double At = 0;
    float Gain = 0;
  };

  Voice* Find(VoiceId id);
  void MixVoice(Voice& voice, float* samples, int32_t moments);
  void KeepInRange(float* samples, int32_t moments);
  static void Advance(Voice& voice, double moments);

  mutable std::mutex m_mutex;
  Voice m_voices[kVoices];
  float m_groupVolumes[kGroups] = {1, 1, 1, 1, 1, 1};
  float m_gain = 1;  // less while all sounds together are too loud
  VoiceId m_lastId = 0;
  std::vector<std::string> m_played;
};
