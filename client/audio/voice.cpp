#include "client/audio/voice.h"

#include "core/json/vq_json.h"
#include "core/resources/vq_resources.h"
#include "engine/frame/clock.h"

namespace {
// The host app's name for a clip: from the table Config/AudioCfg, else the clip's own.
std::string HostFile(const std::string& clip) {
  static const Ref<VqJsonData> names =
      VqJson::Deserialize(VqResources::LoadTextResource("Config/AudioCfg").value_or(""));
  const JsonValue* value = names && names->m_dictData ? names->m_dictData->Find(clip) : nullptr;
  const auto* name = value ? std::get_if<std::string>(value) : nullptr;
  return (name ? *name : clip) + ".mp3";
}
}  // namespace

void Voice::Play(const std::string& clip, VoiceSettings settings) {
  Stop();
  m_volume = settings.Volume = 0;
  m_isMusic = settings.IsMusic;
  m_wasHeard = false;
  if (!MiniGameLib::IsMiniGame()) {
    m_voice = Mixer::Get().Play(SoundClip::Find(clip), settings);
    m_wasHeard = m_voice != 0;
    return;
  }
  m_host = MiniGameLib::Host().CreateAudioSource(HostFile(clip));
  if (!m_host) return;
  m_isLoading = true;
  m_loadsSince = Clock::UnscaledTime();
  auto loaded = [=, this] {
    m_isLoading = false;
    m_wasHeard = true;
    m_host->SetLoop(settings.Loop);
    m_host->SetPitch(settings.Pitch);
    m_host->SetVolume(m_volume);
    m_host->Play();
  };
  auto failed = [this] { m_isLoading = false; };
  m_host->StartLoad(Delegate<void()>::Fn(this, loaded), Delegate<void()>::Fn(this, failed));
}

void Voice::Stop() {
  if (m_host) m_host->Stop();
  m_host = nullptr;
  Mixer::Get().Stop(std::exchange(m_voice, 0));
}

bool Voice::IsPlaying() const {
  constexpr double kPatience = 2;
  if (!m_host) return Mixer::Get().IsPlaying(m_voice);
  if (!m_isLoading) return m_host->IsPlaying();
  return m_isMusic || Clock::UnscaledTime() - m_loadsSince < kPatience;
}

void Voice::SetVolume(float volume) {
  m_volume = volume;
  if (m_host) return m_host->SetVolume(volume);
  Mixer::Get().SetVolume(m_voice, volume);
}
