#include "engine/sound/speaker.h"

#include <SDL2/SDL.h>

#include <atomic>
#include <string>
#include <thread>

#include "base/console.h"
#include "engine/sound/mixer.h"

// Whoever opens, closes or asks the device may wait for the sound server, which may stand still. So a thread of
// its own does all that, and the game goes on meanwhile. When the game ends, it may still be waiting.
namespace {
constexpr uint32_t kPause = 100, kNextTry = 2000;  // milliseconds

std::atomic<bool> s_isSilent = false, s_mayEnd = false;                      // what the thread shall do
std::atomic<bool> s_hasTried = false, s_isHeard = false, s_hasEnded = true;  // what it has done
std::string& s_problem = *new std::string;

void WaitASecondAtMost(const std::atomic<bool>& isDone) {
  for (int tries = 100; !isDone && tries > 0; --tries) SDL_Delay(10);
}

void Fill(void*, uint8_t* bytes, int count) {
  Mixer::Get().Mix(reinterpret_cast<float*>(bytes), count / static_cast<int>(2 * sizeof(float)));
}

// The driver begins anew each time: newer ones keep one line to the sound server for all devices.
SDL_AudioDeviceID OpenDevice(const char* driver) {
  SDL_AudioSpec wanted{};
  wanted.freq = kSoundRate;
  wanted.format = AUDIO_F32SYS;
  wanted.channels = 2;
  wanted.samples = 1024;  // 23 ms: a tap is heard at once
  wanted.callback = Fill;
  const SDL_AudioDeviceID device =
      SDL_AudioInit(driver) == 0 ? SDL_OpenAudioDevice(nullptr, 0, &wanted, nullptr, 0) : 0;
  if (device) SDL_PauseAudioDevice(device, 0);
  return device;
}

// A headset that is pulled out or a sound server that begins anew ends the device for good. One that only pauses
// goes on playing silence, and keeps the machine awake for that.
void KeepDevice(SDL_AudioDeviceID device) {
  const std::string driver = SDL_GetCurrentAudioDriver();
  uint32_t nextTry = 0;
  for (; !s_mayEnd; SDL_Delay(kPause)) {
    if (device) {
      const bool isLost = SDL_GetAudioDeviceStatus(device) == SDL_AUDIO_STOPPED;
      if (!isLost && !s_isSilent) continue;
      s_isHeard = false;
      SDL_AudioQuit();
      device = 0;
      nextTry = isLost ? SDL_GetTicks() + kNextTry : 0;
    } else if (!s_isSilent && SDL_GetTicks() >= nextTry) {
      device = OpenDevice(driver.c_str());
      s_isHeard = device != 0;
      nextTry = SDL_GetTicks() + kNextTry;
    }
  }
}

void Serve() {
  const SDL_AudioDeviceID device = OpenDevice(nullptr);
  if (!device) s_problem = SDL_GetError();
  s_isHeard = device != 0;
  s_hasTried = true;
  if (device) KeepDevice(device);
  SDL_AudioQuit();
  s_hasEnded = true;
}
}  // namespace

bool Speaker::Open() {
  // Nobody reads of new devices. Where a newer SDL stands in for SDL 2, the game's loop would wait there, too,
  // until the thread has opened its own.
  for (const uint32_t news : {SDL_AUDIODEVICEADDED, SDL_AUDIODEVICEREMOVED}) SDL_EventState(news, SDL_DISABLE);
  s_hasEnded = false;
  std::thread(Serve).detach();
  WaitASecondAtMost(s_hasTried);
  if (!s_hasTried || s_isHeard) return true;
  console::Write(ConsoleKind::Warning, "no sound: " + s_problem);
  return false;
}

void Speaker::Close() {
  s_mayEnd = true;
  WaitASecondAtMost(s_hasEnded);
}

void Speaker::SetSilent(bool on) { s_isSilent = on; }

void Speaker::Update(float seconds) {
  if (!s_isHeard || s_isSilent) Mixer::Get().Skip(seconds);
}
