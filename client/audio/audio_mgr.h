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
  // Null when the sound is unknown, or has no description in the table of entities.
  Ptr<const ResDef::AudioEntity> GetSoundItemCfg(int32_t soundID);
  // All sounds for a hit by a skill of one material on a target of another one.
  const RowList<ResDef::SoundSkillHitMatConfig>& GetHitSoundId(int32_t skillMatId, int32_t targetMatId);
  // These answer 0 when there is no such sound.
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

  // Returns an id for this sound; 0 when the number is unknown, or when too many sounds play already.
  uint32_t PlayAudioEffect(int32_t soundResId);
  // False when the sound has ended already.
  bool StopAudioClip(uint32_t audioGID);
  bool IsHeard(uint32_t audioGID) const;
  bool IsOnlyMusicHeard() const { return m_effects.empty(); }
  // Lets a plant speak. One speaks at a time, and none in areas with another language than the recordings.
  void PlayPlantWordAudio(int32_t plantID);
  void StopPlantWordAudio();

  // Plays background music in place of the present one. If it is the same, that goes on.
  void PlayBmg(int32_t soundResId, bool dontFadeOut = false);
  void FadeOutBgm();
  void FadeInBgm() { PlayBmg(m_curBgmSoundResId); }
  bool CurBgmIsPlaying(int32_t soundResId) const;

  // Volumes go from 0 to 1. Music or sounds that are switched off keep their volume for later.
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

  void UpdateLayers(float seconds);
  float VolumeOf(const AudioPlayData& playing, const Loudness& loudness) const;  // as its layer allows

  std::vector<std::unique_ptr<AudioPlayData>> m_effects;
  std::unique_ptr<AudioPlayData> m_music;
  std::vector<std::unique_ptr<AudioPlayData>> m_oldMusic;  // music that fades out
  int32_t m_curBgmSoundResId = 0;
  uint32_t m_nextAudioGID = 0;
  uint32_t m_plantVoice = 0;  // 0: no plant speaks
  Loudness m_musicLoudness, m_effectLoudness;
  float m_layers[kLayers] = {1, 1, 1, 1, 1};  // how loud each layer is, because of higher layers
};
