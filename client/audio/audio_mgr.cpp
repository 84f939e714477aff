#include "client/audio/audio_mgr.h"

#include <algorithm>

#include "client/audio/voice.h"
#include "config/rows/plant.h"
#include "core/log/vq_logger.h"
#include "core/package/base_config_info.h"
#include "core/time/game_time.h"
#include "core/util/vq_zunda_util.h"
#include "game/tables/plant_config_mgr.h"
#include "game/text/param_config_mgr.h"

namespace {

using ResDef::FuncIdDef;

enum PlayMode : int32_t { kOnce = 0, kInTurn = 1, kRandomly = 2, kOneForEver = 3 };

float Param(FuncIdDef id) { return ParamConfigMgr::Instance().GetFloatParam(id); }

template <class Rows>
int32_t RandomSound(const Rows& rows) {
  if (rows.empty()) return 0;
  return rows[static_cast<size_t>(VqZundaUtil::RandomRangeInt(0, static_cast<int32_t>(rows.size())))]->SoundID;
}

}  // namespace

// A sound that is being played: its clips, which follow each other, its fades and its volume.
class AudioPlayData {
 public:
  AudioPlayData(uint32_t audioGID, int32_t soundId, const ResDef::AudioEntity& entity, bool isMusic)
      : AudioGID(audioGID), SoundId(soundId), Entity(entity), m_isMusic(isMusic) {
    PlayNext();
  }

  const uint32_t AudioGID;
  const int32_t SoundId;
  const ResDef::AudioEntity& Entity;

  void Stop(bool dontFadeOut) {
    if (dontFadeOut || Entity.DiscardTime <= 0) {
      m_isOver = true;
    } else {
      Fade(0, Entity.DiscardTime);
    }
  }
  // False when the sound has ended.
  bool Update(float volume) {
    m_fade += std::clamp(m_fadeTo - m_fade, -m_fadeSpeed * GameTime::unscaledDeltaTime,
                         m_fadeSpeed * GameTime::unscaledDeltaTime);
    if (m_fadeTo == 0 && m_fade <= 0) m_isOver = true;
    if (m_isOver) return false;
    if (!m_voice.IsPlaying() && !GoOn()) return false;
    const float loudness = m_baseVolume * m_fade * volume;
    if (loudness != m_loudness) m_voice.SetVolume(m_loudness = loudness);
    return true;
  }

 private:
  bool GoOn() {
    const bool isLeaving = m_fadeTo == 0;
    if (Entity.PlayMode == kOnce || isLeaving || !m_voice.WasHeard()) return false;
    m_pause += GameTime::unscaledDeltaTime;
    if (m_pause >= Entity.EndPauseTime) PlayNext();
    return !m_isOver;
  }

  int32_t NextClip() const {
    int32_t count = 0;
    while (count < Entity.ClipPaths.Count() && !Entity.ClipPaths[count].Path.empty()) ++count;
    if (count == 0) return -1;
    if (Entity.PlayMode == kInTurn) return (m_clip + 1) % count;
    return Entity.PlayMode == kOneForEver && m_clip >= 0 ? m_clip : VqZundaUtil::RandomRangeInt(0, count);
  }

  void PlayNext() {
    m_clip = NextClip();
    m_pause = 0;
    m_isOver = m_clip < 0;
    if (m_isOver) return;
    const ResDef::AudioClipInfo& clip = Entity.ClipPaths[m_clip];
    m_baseVolume = VqZundaUtil::RandomRangeFloat(Entity.MinVolume, Entity.MaxVolume) * clip.Volume;
    if (Entity.FadeInTime > 0) {
      m_fade = 0;
      Fade(1, Entity.FadeInTime);
    }
    m_loudness = 0;  // the next update sets the volume
    m_voice.Play(clip.Path, {.Group = Entity.MixerGroup,
                             .Pitch = VqZundaUtil::RandomRangeFloat(Entity.MinPitch, Entity.MaxPitch),
                             .Loop = Entity.PlayMode == kOneForEver,
                             .IsMusic = m_isMusic});
  }

  void Fade(float to, float seconds) {
    m_fadeTo = to;
    m_fadeSpeed = 1 / seconds;
  }

  const bool m_isMusic;
  Voice m_voice;
  int32_t m_clip = -1;
  float m_baseVolume = 1, m_loudness = 0;
  float m_fade = 1, m_fadeTo = 1, m_fadeSpeed = 0;
  float m_pause = 0;
  bool m_isOver = false;
};

AudioConfigMgr::AudioConfigMgr()
    : m_soundBaseConfig(&ResDef::SoundBaseConfig::SoundID),
      m_entities(&ResDef::AudioEntity::SoundName),
      m_allHitMatList([](const ResDef::SoundSkillHitMatConfig& row) {
        return ResBinUtil::Make64Key(static_cast<uint32_t>(row.SkillMatId),
                                     static_cast<uint32_t>(row.TargetMatId));
      }),
      m_randomSoundGroups(&ResDef::RandomSoundGroupConfig::GroupID) {}

Ptr<const ResDef::AudioEntity> AudioConfigMgr::GetSoundItemCfg(int32_t soundID) {
  const auto sound = m_soundBaseConfig.TryGetValue(soundID, true);
  return sound ? m_entities.TryGetValue(sound->SoundName, true) : nullptr;
}

int32_t AudioConfigMgr::GetRandomSoundID(int32_t groupID) {
  return RandomSound(m_randomSoundGroups.Rows(groupID));
}
const RowList<ResDef::SoundSkillHitMatConfig>& AudioConfigMgr::GetHitSoundId(int32_t skillMatId,
                                                                             int32_t targetMatId) {
  return m_allHitMatList.Rows(
      ResBinUtil::Make64Key(static_cast<uint32_t>(skillMatId), static_cast<uint32_t>(targetMatId)));
}
int32_t AudioConfigMgr::GetRandomHitSoundId(int32_t skillMatId, int32_t targetMatId) {
  return RandomSound(GetHitSoundId(skillMatId, targetMatId));
}

AudioMgr::AudioMgr() = default;
AudioMgr::~AudioMgr() = default;

uint32_t AudioMgr::PlayAudioEffect(int32_t soundResId) {
  if (soundResId <= 0) return 0;
  const auto entity = AudioConfigMgr::Instance().GetSoundItemCfg(soundResId);
  if (!entity) {
    VqLogger::Error("get sound cfg failed, soundResId: {0}", soundResId);
    return 0;
  }
  const auto same = std::count_if(m_effects.begin(), m_effects.end(),
                                  [&](const auto& playing) { return playing->SoundId == soundResId; });
  if (m_effects.size() >= kMostEffects || same >= entity->MaxPlayNumOnce) return 0;
  m_effects.push_back(std::make_unique<AudioPlayData>(++m_nextAudioGID, soundResId, *entity, false));
  UpdateLayers(0);
  m_effects.back()->Update(VolumeOf(*m_effects.back(), m_effectLoudness));  // its first moments are heard, too
  return m_nextAudioGID;
}

bool AudioMgr::IsHeard(uint32_t audioGID) const {
  return std::ranges::any_of(m_effects, [=](const auto& playing) { return playing->AudioGID == audioGID; });
}
bool AudioMgr::StopAudioClip(uint32_t audioGID) {
  for (const auto& playing : m_effects) {
    if (playing->AudioGID != audioGID) continue;
    playing->Stop(false);
    return true;
  }
  return false;
}

void AudioMgr::PlayPlantWordAudio(int32_t plantID) {
  auto plant = PlantTables().GetPlantConfig(plantID);
  if (!plant || BaseConfigInfo::IsOtherLanguageAreaType()) return;
  StopPlantWordAudio();
  if (plant->WordAudioID != 0) m_plantVoice = PlayAudioEffect(static_cast<int32_t>(plant->WordAudioID));
}
void AudioMgr::StopPlantWordAudio() {
  if (m_plantVoice != 0) StopAudioClip(std::exchange(m_plantVoice, 0));
}

void AudioMgr::PlayBmg(int32_t soundResId, bool dontFadeOut) {
  if (soundResId < 1 || CurBgmIsPlaying(soundResId)) return;
  const auto entity = AudioConfigMgr::Instance().GetSoundItemCfg(soundResId);
  if (!entity) return VqLogger::Error("get sound cfg failed, soundResId: {0}", soundResId);
  m_curBgmSoundResId = soundResId;
  if (m_music && &m_music->Entity == entity) return;  // the login and the main screen have the same tune
  if (m_music) {
    m_music->Stop(dontFadeOut);
    m_oldMusic.push_back(std::move(m_music));
  }
  m_music = std::make_unique<AudioPlayData>(++m_nextAudioGID, soundResId, *entity, true);
}

void AudioMgr::FadeOutBgm() {
  if (!m_music) return;
  m_music->Stop(false);
  m_oldMusic.push_back(std::move(m_music));
}

bool AudioMgr::CurBgmIsPlaying(int32_t soundResId) const { return m_music && m_curBgmSoundResId == soundResId; }

float AudioMgr::VolumeOf(const AudioPlayData& playing, const Loudness& loudness) const {
  const size_t layer = std::clamp<size_t>(static_cast<size_t>(playing.Entity.SoundHierarchy), 0, kLayers - 1);
  return loudness.Now() * m_layers[layer];
}

void AudioMgr::Update() {
  UpdateLayers(GameTime::unscaledDeltaTime);
  const auto isOver = [this](const auto& playing, const Loudness& loudness) {
    return !playing->Update(VolumeOf(*playing, loudness));
  };
  std::erase_if(m_effects, [&](const auto& playing) { return isOver(playing, m_effectLoudness); });
  std::erase_if(m_oldMusic, [&](const auto& playing) { return isOver(playing, m_musicLoudness); });
  if (m_music && isOver(m_music, m_musicLoudness)) m_music = nullptr;
}

// The highest layer that plays keeps its volume, all layers below it get quieter. The lowest layer, the music,
// gets quieter slowly, and only for the highest one.
void AudioMgr::UpdateLayers(float seconds) {
  static constexpr FuncIdDef kRatios[][3] = {
      {FuncIdDef::AudioLv2_1},
      {FuncIdDef::AudioLv3_1, FuncIdDef::AudioLv3_2},
      {FuncIdDef::AudioLv4_1, FuncIdDef::AudioLv4_2, FuncIdDef::AudioLv4_3}};
  bool isHeard[kLayers] = {};
  for (const auto& playing : m_effects) isHeard[std::clamp(playing->Entity.SoundHierarchy, 0, 4)] = true;
  const auto count = std::count(isHeard + 1, isHeard + kLayers, true);
  int32_t place = 0;
  for (size_t layer = 1; layer < kLayers; ++layer) {
    const bool givesWay = isHeard[layer] && place + 1 < count;
    m_layers[layer] = givesWay ? Param(kRatios[count - 2][place]) : 1;
    place += isHeard[layer];
  }
  m_layers[0] = isHeard[kLayers - 1]
                    ? std::max(m_layers[0] - seconds, std::min(m_layers[0], Param(FuncIdDef::AudioLv4_0)))
                    : std::min(m_layers[0] + seconds, 1.0f);
}
