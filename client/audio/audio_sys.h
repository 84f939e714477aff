// The game's sound: music, effects, and the sounds of buttons and windows, as loud as the player wants them.
#pragma once

#include "client/audio/audio_mgr.h"
#include "core/singleton/logic_sys.h"

class AudioSys : public BaseLogicSys<AudioSys> {
 public:
  static AudioMgr& GameMgr() { return Instance().m_gameAudioMgr; }

  bool OnInit() override;
  void OnUpdate() override;
  // What the player has set (SystemSaveData).
  void ApplySettingToRuntime();

 private:
  void PlaySound(int32_t number);

  AudioMgr m_gameAudioMgr;
  uint32_t m_tap = 0;
};
