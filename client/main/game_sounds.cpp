/*
 * Turns the sound numbers of buttons and windows into clips for the mixer. Play sends the music's
 * number to PlayMusic and looks up the others in kSounds; a number missing there is silent.
 * Switches and volumes come from the saved settings at each call.
 */
#include "client/main/game_sounds.h"

#include "client/save/client_save_data.h"
#include "client/save/save_records.h"
#include "engine/sound/mixer.h"
#include "ui/button/ui_button.h"

namespace {
struct Sound {
  int32_t Number;
  const char* Clip;
};
constexpr int32_t kMusic = 1;
constexpr int32_t kNo = 205;
constexpr Sound kSounds[] = {{2, "tap"},     {200, "tap"},  {201, "close"}, {kNo, "error"}, {231, "coin"},
                             {232, "coin"},  {233, "coin"}, {241, "win"},   {244, "win"},   {252, "coin"},
                             {1000, "open"}, {1001, "win"}, {1015, "open"}};

// Goes on from window to window.
void PlayMusic(const List<int32_t>& settings) {
  static VoiceId s_music = 0;
  // While the music plays, another request changes nothing; once it has ended, the next one starts
  // it again.
  if (settings[SystemSaveData::musicOn] <= 0 || Mixer::Get().IsPlaying(s_music)) return;
  VoiceSettings voice;
  // Settings count in percent: 80 gives a volume of 0.8.
  voice.Volume = static_cast<float>(settings[SystemSaveData::musicVal]) / 100;
  voice.Loop = true;
  s_music = Mixer::Get().Play(SoundClip::Find("music"), voice);
}

// "No" answers a tap and takes the place of its sound; tips that come by themselves are silent.
void Play(int32_t number) {
  static VoiceId s_tap = 0;
  const List<int32_t>& settings = ClientSaveData::Instance().GetSaveData<SystemSaveData>().settingParams;
  if (number == kMusic) return PlayMusic(settings);
  if (settings[SystemSaveData::soundOn] <= 0) return;
  if (number == kNo) {
    // Stopping the tap also silences a second tip right after the first, as s_tap no longer plays.
    if (!Mixer::Get().IsPlaying(s_tap)) return;
    Mixer::Get().Stop(s_tap);
  }
  for (const Sound& sound : kSounds) {
    if (sound.Number != number) continue;
    VoiceSettings voice;
    voice.Volume = static_cast<float>(settings[SystemSaveData::soundVal]) / 100;
    VoiceId id = Mixer::Get().Play(SoundClip::Find(sound.Clip), voice);
    if (std::string_view(sound.Clip) == "tap") s_tap = id;
  }
}
}  // namespace

void OpenGameSounds() { UIButton::AddPlaySoundAction(Delegate<void(int32_t)>::Plain<&Play>()); }
