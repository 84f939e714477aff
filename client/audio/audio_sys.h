// All sound of the game: music, effects, buttons and windows, with the volumes that the player has set.
#pragma once

#include "client/audio/audio_mgr.h"
#include "client/audio/simple_audio_sys.h"
#include "core/singleton/logic_sys.h"

class AudioSys : public BaseLogicSys<AudioSys> {
 public:
  static AudioMgr& GameMgr() { return Instance().m_gameAudioMgr; }
  // The sounds of small games, which the game's own music doesn't touch.
  static SimpleAudioSys& MiniGP() { return Instance().m_miniGameAudio; }

  bool OnInit() override;
  void OnUpdate() override;
  // Applies the player's settings (SystemSaveData). Later changes are noticed in the next frame.
  void ApplySettingToRuntime();
  static bool IsMusicOn();
  static bool IsSoundEffectOn();

  // Set a volume for a while without saving it: for sliders that are moved, and battles that catch up.
  static void SetRuntimeMusicOn(bool isOn) { GameMgr().SetMusicOn(isOn); }
  static void SetRuntimeMusicVolume(float volume) { GameMgr().SetMusicVolume(volume); }
  static void SetRuntimeSoundEffectOn(bool isOn) { GameMgr().SetSoundEffectOn(isOn); }
  static void SetRuntimeSoundEffectVolume(float volume) { GameMgr().SetSoundEffectVolume(volume); }

 private:
  struct Settings {
    int32_t musicOn = 0, musicVal = 0, soundOn = 0, soundVal = 0;
  };
  static Settings SavedSettings();
  void ApplyChanges();
  void PlaySound(int32_t number);

  AudioMgr m_gameAudioMgr;
  SimpleAudioSys m_miniGameAudio;
  uint32_t m_tap = 0;
  Settings m_applied;
};
