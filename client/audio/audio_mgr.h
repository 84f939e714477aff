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
  // All that a skill's material may sound like on a target's.
  const RowList<ResDef::SoundSkillHitMatConfig>& GetHitSoundId(int32_t skillMatId, int32_t targetMatId);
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
  bool IsHeard(uint32_t audioGID) const;
  // What a plant says. One speaks at a time, and none where texts are in another language.
  void PlayPlantWordAudio(int32_t plantID);
  void StopPlantWordAudio();

  // One at a time; the same one goes on.
  void PlayBmg(int32_t soundResId, bool dontFadeOut = false);
  void FadeOutBgm();
  void FadeInBgm() { PlayBmg(m_curBgmSoundResId); }
  bool CurBgmIsPlaying(int32_t soundResId) const;

  // Volumes from 0 to 1. What is off keeps its volume.
  void SetMusicOn(bool isOn) { m_musicLoudness.isOn = isOn; }
  void SetMusicVolume(float volume) { m_musicLoudness.volume = volume; }
  void SetSoundEffectOn(bool isOn) { m_effectLoudness.isOn = isOn; }
  void SetSoundEffectVolume(float volume) { m_effectLoudness.volume = volume; }

  void Update();

 private:
  static constexpr size_t kMostEffects = 50;
  static constexpr size_t kLayers = 5;

  struct Loudness {
    bool isOn = true;
    float volume = 1;
    float Now() const { return isOn ? volume : 0; }
  };

  void UpdateLayers();

  std::vector<std::unique_ptr<AudioPlayData>> m_effects;
  std::unique_ptr<AudioPlayData> m_music;
  std::vector<std::unique_ptr<AudioPlayData>> m_oldMusic;  // fades out
  int32_t m_curBgmSoundResId = 0;
  uint32_t m_nextAudioGID = 0;
  uint32_t m_plantVoice = 0;  // 0: none speaks
  Loudness m_musicLoudness, m_effectLoudness;
  float m_layers[kLayers] = {1, 1, 1, 1, 1};  // how loud each is beside the others
};
