#include "engine/sound/speaker.h"

#include <SDL2/SDL.h>

#include <string>
#include <utility>

#include "base/console.h"
#include "engine/sound/mixer.h"

namespace {
constexpr float kNextTry = 2, kAtOnce = 0.001f;  // seconds

SDL_AudioDeviceID s_device = 0;
std::string s_driver;
bool s_isSilent = false;
float s_tryIn = 0;  // more than 0: the device has gone, and is looked for again then

void Fill(void*, uint8_t* bytes, int count) {
  Mixer::Get().Mix(reinterpret_cast<float*>(bytes), count / static_cast<int>(2 * sizeof(float)));
}

bool OpenDevice() {
  SDL_AudioSpec wanted{};
  wanted.freq = kSoundRate;
  wanted.format = AUDIO_F32SYS;
  wanted.channels = 2;
  wanted.samples = 1024;  // 23 ms: a tap is heard at once
  wanted.callback = Fill;
  s_device = SDL_OpenAudioDevice(nullptr, 0, &wanted, nullptr, 0);
  if (s_device) SDL_PauseAudioDevice(s_device, s_isSilent);
  return s_device;
}

// Newer libraries keep one line to the sound server for all devices, and open another one only with the driver.
// ALSA has no server, and the game would stand still for a moment each time.
bool OpenAgain() {
  if (SDL_GetCurrentAudioDriver() && OpenDevice()) return true;
  return s_driver != "alsa" && SDL_AudioInit(s_driver.c_str()) == 0 && OpenDevice();
}

// A headset that is pulled out or a sound server that begins anew ends the device for good.
void FindLostDevice(float seconds) {
  if (s_device && SDL_GetAudioDeviceStatus(s_device) == SDL_AUDIO_STOPPED) {
    SDL_CloseAudioDevice(std::exchange(s_device, 0));
    s_tryIn = kNextTry;
  }
  if (s_tryIn <= 0 || s_isSilent) return;
  s_tryIn -= seconds;
  if (s_tryIn <= 0 && !OpenAgain()) s_tryIn = kNextTry;
}
}  // namespace

bool Speaker::Open() {
  if (s_device) return true;
  if (SDL_InitSubSystem(SDL_INIT_AUDIO) || !OpenDevice()) {
    console::Write(ConsoleKind::Warning, std::string("no sound: ") + SDL_GetError());
    return false;
  }
  s_driver = SDL_GetCurrentAudioDriver();
  return true;
}

void Speaker::Close() {
  if (!s_device && s_tryIn <= 0) return;
  s_tryIn = 0;
  SDL_CloseAudioDevice(s_device);
  s_device = 0;
  SDL_QuitSubSystem(SDL_INIT_AUDIO);
}

// A device that only pauses goes on playing silence, and keeps the machine awake for that.
void Speaker::SetSilent(bool on) {
  s_isSilent = on;
  if (!on || !s_device) return;
  SDL_CloseAudioDevice(std::exchange(s_device, 0));
  s_tryIn = kAtOnce;
}

void Speaker::Update(float seconds) {
  FindLostDevice(seconds);
  if (!s_device || s_isSilent) Mixer::Get().Skip(seconds);
}
