#include "engine/sound/sound_clip.h"

#include <sndfile.h>

#include <algorithm>
#include <cmath>
#include <cstring>
#include <memory>
#include <new>
#include <numbers>
#include <thread>
#include <unordered_map>

#include "base/text.h"
#include "engine/content/content.h"

namespace {
constexpr int32_t kLongestTone = 10;         // seconds
constexpr int32_t kMostMoments = 1 << 26;    // 25 minutes
constexpr int32_t kMostMomentsInByte = 500;  // the most that a byte of a file can hold, for silence is short

// Reads a sound file that lies in memory.
class SoundFile {
 public:
  explicit SoundFile(std::string bytes) : m_bytes(std::move(bytes)) {
    static SF_VIRTUAL_IO reading = {Length, Seek, Read, nullptr, Tell};
    m_file = sf_open_virtual(&reading, SFM_READ, &m_info, this);
  }
  ~SoundFile() {
    if (m_file) sf_close(m_file);
  }
  SoundFile(const SoundFile&) = delete;
  SoundFile& operator=(const SoundFile&) = delete;

  // The head of a damaged file may claim a length of hours, for which there would be no memory.
  bool IsGood() const {
    sf_count_t most =
        std::min<sf_count_t>(kMostMoments, Length(const_cast<SoundFile*>(this)) * kMostMomentsInByte);
    return m_file && m_info.frames > 0 && m_info.frames <= most && m_info.channels <= 2;
  }
  const SF_INFO& Info() const { return m_info; }
  int32_t Decode(int16_t* samples, int32_t count) {
    return static_cast<int32_t>(sf_readf_short(m_file, samples, count));
  }

 private:
  static SoundFile& Self(void* self) { return *static_cast<SoundFile*>(self); }
  static sf_count_t Length(void* self) { return static_cast<sf_count_t>(Self(self).m_bytes.size()); }
  static sf_count_t Tell(void* self) { return Self(self).m_at; }
  static sf_count_t Seek(sf_count_t offset, int from, void* self) {
    sf_count_t start = from == SEEK_SET ? 0 : from == SEEK_CUR ? Tell(self) : Length(self);
    return Self(self).m_at = std::clamp<sf_count_t>(start + offset, 0, Length(self));
  }
  static sf_count_t Read(void* to, sf_count_t count, void* self) {
    SoundFile& file = Self(self);
    count = std::min(count, Length(self) - file.m_at);
    std::memcpy(to, file.m_bytes.data() + file.m_at, static_cast<size_t>(count));
    file.m_at += count;
    return count;
  }

  std::string m_bytes;
  sf_count_t m_at = 0;
  SF_INFO m_info{};
  SNDFILE* m_file = nullptr;
};

void MakeSilence(SoundClip& clip) {
  clip.Samples.reset(static_cast<int16_t*>(std::calloc(size_t(clip.Length) * clip.Channels, sizeof(int16_t))));
  if (!clip.Samples) throw std::bad_alloc();
}

void DecodeAll(SoundClip& clip, SoundFile& file) {
  constexpr int32_t kStep = 8192;
  while (clip.Decoded < clip.Length) {
    int32_t at = clip.Decoded;
    int32_t got = file.Decode(&clip.Samples[size_t(at) * clip.Channels], std::min(kStep, clip.Length - at));
    if (got <= 0) break;
    clip.Decoded = at + got;
  }
  clip.Decoded = clip.Length;  // when the end can't be decoded, it stays silent
}

bool ReadSoundFile(const std::string& name, SoundClip& clip) {
  const std::string path = name.find('/') == name.npos ? "sounds/" + name : name;
  std::optional<std::string> bytes = Content::Read(path + ".ogg");
  if (!bytes) bytes = Content::Read(path + ".wav");
  if (!bytes) return false;
  auto file = std::make_shared<SoundFile>(std::move(*bytes));
  if (!file->IsGood()) return false;
  clip.Channels = file->Info().channels;
  clip.Rate = file->Info().samplerate;
  clip.Length = static_cast<int32_t>(file->Info().frames);
  MakeSilence(clip);
  if (clip.Seconds() < 2) {
    DecodeAll(clip, *file);
  } else {
    // Clips are never freed, so the decoding thread may run as long as it needs.
    std::thread([&clip, file] { DecodeAll(clip, *file); }).detach();
  }
  return true;
}

void MakeTone(float pitch, float seconds, SoundClip& clip) {
  clip.Length = std::max(1, static_cast<int32_t>(seconds * kSoundRate));
  MakeSilence(clip);
  for (int32_t i = 0; i < clip.Length; ++i) {
    float left = 1 - static_cast<float>(i) / static_cast<float>(clip.Length);
    float wave = std::sin(2 * std::numbers::pi_v<float> * pitch * static_cast<float>(i) / kSoundRate);
    clip.Samples[size_t(i)] = static_cast<int16_t>(wave * left * left * 9000);
  }
  clip.Decoded = clip.Length;
}

bool ReadTone(std::string_view name, SoundClip& clip) {
  constexpr std::string_view kTone = "tone:";
  if (!name.starts_with(kTone)) return false;
  std::vector<std::string_view> numbers = Split(name.substr(kTone.size()), ',');
  float pitch = 0;
  float seconds = 0;
  if (numbers.size() != 2 || !ParseNumber(numbers[0], pitch) || !ParseNumber(numbers[1], seconds)) return false;
  if (!(pitch > 0 && pitch < kSoundRate / 2 && seconds > 0 && seconds <= kLongestTone)) return false;
  MakeTone(pitch, seconds, clip);
  return true;
}
}  // namespace

const SoundClip& SoundClip::Find(std::string_view name) {
  static auto& clips = *new std::unordered_map<std::string, std::unique_ptr<SoundClip>>;
  std::unique_ptr<SoundClip>& clip = clips[std::string(name)];
  if (clip) return *clip;
  clip = std::make_unique<SoundClip>();
  clip->Name = name;
  if (ReadTone(name, *clip) || ReadSoundFile(clip->Name, *clip)) return *clip;
  Content::ReportMissing("sound", name);
  // A missing sound becomes a tone that depends on its name, so that players of an unfinished game hear what
  // happens.
  MakeTone(330 + static_cast<float>(std::hash<std::string_view>()(name) % 12) * 55, 0.12f, *clip);
  return *clip;
}
