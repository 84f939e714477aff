// Sounds by name: the OGG and WAV files of content/sounds, those of other folders by their path in content, and
// tones such as "tone:660,0.12" (pitch in hertz, seconds).
#pragma once

#include <atomic>
#include <cstdint>
#include <cstdlib>
#include <memory>
#include <string>
#include <string_view>

constexpr int32_t kSoundRate = 44100;  // moments per second

struct SoundClip {
  std::string Name;
  int32_t Channels = 1;
  int32_t Length = 0;  // in moments; each has a sample for every channel
  int32_t Rate = kSoundRate;
  struct Free {
    void operator()(void* memory) const { std::free(memory); }
  };
  std::unique_ptr<int16_t[], Free> Samples;  // allocated so that silence takes no memory until it is written over
  // How far the sound is decoded: long sounds already play meanwhile.
  std::atomic<int32_t> Decoded = 0;

  float Seconds() const { return static_cast<float>(Length) / static_cast<float>(Rate); }

  // The result stays valid until the process ends. A missing sound becomes a short tone, and is listed as missing
  // content.
  static const SoundClip& Find(std::string_view name);
};
