// Music and sounds by their number in the table SoundBaseConfig. Important sounds make others quieter while they
// are heard.
//
//   AudioSys::GameMgr().PlayAudioEffect(213);
#pragma once

#include <memory>
#include <vector>

#include "config/rows/sound.h"
#include "config/tables/res_dictionary.h"
#include "core/singleton/singleton.h"

class AudioConfigMgr : public Singleton<AudioConfigMgr> {
 public:
  AudioConfigMgr();
  // None for an unknown sound, or one that nobody has described.
  Ptr<const ResDef::AudioEntity> GetSoundItemCfg(int32_t soundID);
  // 0 when there is none.
  int32_t GetRandomSoundID(int32_t groupID);
  int32_t GetRandomHitSoundId(int32_t skillMatId, int32_t targetMatId);

 private:
  ResDictionary<int32_t, ResDef::SoundBaseConfig> m_soundBaseConfig;
  ResDictionary<std::string, ResDef::AudioEntity> m_entities;
  ResDictionaryList<uint64_t, ResDef::SoundSkillHitMatConfig> m_allHitMatList;
  ResDictionaryList<int32_t, ResDef::RandomSoundGroupConfig> m_randomSoundGroups;
};

class AudioPlayData;

class AudioMgr {
 public:
  AudioMgr();
  ~AudioMgr();

  // Its audio id; 0 when it is unknown or when too many sounds are heard already.
  uint32_t PlayAudioEffect(int32_t soundResId);
  // False when it has ended already.
  bool StopAudioClip(uint32_t audioGID);

  // One at a time; the same one goes on.
  void PlayBmg(int32_t soundResId, bool dontFadeOut = false);
  void FadeOutBgm();
  void FadeInBgm() { PlayBmg(m_curBgmSoundResId); }
  bool CurBgmIsPlaying(int32_t soundResId) const;

  // Volumes from 0 to 1.
  void SetMusic(bool isOn, float volume) { m_musicVolume = isOn ? volume : 0; }
  void SetSoundEffect(bool isOn, float volume) { m_effectVolume = isOn ? volume : 0; }

  void Update();

 private:
  static constexpr size_t kMostEffects = 50;
  static constexpr size_t kLayers = 5;

  void UpdateLayers();

  std::vector<std::unique_ptr<AudioPlayData>> m_effects;
  std::unique_ptr<AudioPlayData> m_music;
  std::vector<std::unique_ptr<AudioPlayData>> m_oldMusic;  // fades out
  int32_t m_curBgmSoundResId = 0;
  uint32_t m_nextAudioGID = 0;
  float m_musicVolume = 1, m_effectVolume = 1;
  float m_layers[kLayers] = {1, 1, 1, 1, 1};  // how loud each is beside the others
};
