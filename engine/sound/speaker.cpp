#include "engine/sound/speaker.h"

#include <SDL2/SDL.h>

#include <string>

#include "base/console.h"
#include "engine/sound/mixer.h"

namespace {
SDL_AudioDeviceID s_device = 0;
bool s_isSilent = false;

void Fill(void*, uint8_t* bytes, int count) {
  Mixer::Get().Mix(reinterpret_cast<float*>(bytes), count / static_cast<int>(2 * sizeof(float)));
}
}  // namespace

bool Speaker::Open() {
  if (s_device) return true;
  SDL_AudioSpec wanted{};
  wanted.freq = kSoundRate;
  wanted.format = AUDIO_F32SYS;
  wanted.channels = 2;
  wanted.samples = 1024;  // 23 ms, short enough that the sound of a tap isn't late
  wanted.callback = Fill;
  if (!SDL_InitSubSystem(SDL_INIT_AUDIO)) s_device = SDL_OpenAudioDevice(nullptr, 0, &wanted, nullptr, 0);
  if (!s_device) {
    console::Write(ConsoleKind::Warning, std::string("no sound: ") + SDL_GetError());
    return false;
  }
  SDL_PauseAudioDevice(s_device, 0);
  return true;
}

void Speaker::Close() {
  if (!s_device) return;
  SDL_CloseAudioDevice(s_device);
  s_device = 0;
  SDL_QuitSubSystem(SDL_INIT_AUDIO);
}

void Speaker::SetSilent(bool on) {
  s_isSilent = on;
  if (s_device) SDL_PauseAudioDevice(s_device, on);
}

void Speaker::Update(float seconds) {
  if (!s_device || s_isSilent) Mixer::Get().Skip(seconds);
}
