#include "engine/sound/mixer.h"

#include <gtest/gtest.h>

#include <algorithm>
#include <thread>

#include "engine/content/content.h"

namespace {
const SoundClip& Short() { return SoundClip::Find("tone:440,0.1"); }

float Loudest(Mixer& mixer, int32_t moments = 1000) {
  std::vector<float> samples(size_t(moments) * 2);
  mixer.Mix(samples.data(), moments);
  float loudest = 0;
  for (float sample : samples) loudest = std::max(loudest, std::abs(sample));
  return loudest;
}
}  // namespace

TEST(Mixer, SoundsEndAndLoopsDoNot) {
  Mixer mixer;
  VoiceId once = mixer.Play(Short());
  VoiceId loop = mixer.Play(Short(), {.Loop = true});
  VoiceId fast = mixer.Play(Short(), {.Pitch = 2});
  mixer.Skip(0.06f);
  EXPECT_TRUE(mixer.IsPlaying(once));
  EXPECT_FALSE(mixer.IsPlaying(fast));
  mixer.Skip(0.06f);
  EXPECT_FALSE(mixer.IsPlaying(once));
  EXPECT_TRUE(mixer.IsPlaying(loop));
  mixer.Stop(loop);
  EXPECT_FALSE(mixer.IsPlaying(loop));
  EXPECT_EQ(mixer.TakePlayed().size(), 3u);
}

TEST(Mixer, TheOldestSoundGivesWayButNoLoopOrMusic) {
  Mixer mixer;
  VoiceId loop = mixer.Play(Short(), {.Loop = true}), music = mixer.Play(Short(), {.IsMusic = true});
  VoiceId oldest = mixer.Play(Short());
  for (int i = 3; i < Mixer::kVoices; ++i) mixer.Play(Short());
  EXPECT_TRUE(mixer.IsPlaying(oldest));
  mixer.Play(Short());
  EXPECT_FALSE(mixer.IsPlaying(oldest));
  EXPECT_TRUE(mixer.IsPlaying(loop) && mixer.IsPlaying(music));
}

TEST(Mixer, AGroupsVolumeIsHeard) {
  Mixer mixer;
  mixer.Play(SoundClip::Find("tone:440,5"), {.Group = 2});
  float full = Loudest(mixer);
  EXPECT_GT(full, 0.2f);
  mixer.SetGroupVolume(2, 0.5f);
  Loudest(mixer);  // the volume glides to its new value meanwhile
  EXPECT_NEAR(Loudest(mixer), full / 2, 0.02f);
}

TEST(Mixer, ManySoundsAtOnceGetQuieterAndArentCut) {
  Mixer mixer;
  for (int i = 0; i < 10; ++i) mixer.Play(SoundClip::Find("tone:440,5"));
  std::vector<float> samples(2000);
  for (int i = 0; i < 2; ++i) mixer.Mix(samples.data(), 1000);
  EXPECT_LT(std::ranges::count_if(samples, [](float sample) { return std::abs(sample) >= 1; }), 10);
  EXPECT_GT(std::ranges::max(samples), 0.9f);
}

TEST(SoundClip, FilesAreReadAndMissingOnesReported) {
  EXPECT_FALSE(Content::Read("sounds")) << "a folder is no file";
  const SoundClip& coin = SoundClip::Find("coin");
  EXPECT_NEAR(coin.Seconds(), 0.35f, 0.01f);
  EXPECT_EQ(coin.Decoded, coin.Length);
  EXPECT_TRUE(Content::Missing().empty());
  EXPECT_GT(SoundClip::Find("../fonts/bold").Length, 0);
  EXPECT_EQ(Content::Missing(), List<std::string>{"sound ../fonts/bold"});
}

TEST(SoundClip, MusicPlaysWhileItIsDecoded) {
  const SoundClip& music = SoundClip::Find("music");
  EXPECT_NEAR(music.Seconds(), 45.7f, 0.1f);
  while (music.Decoded < music.Length) std::this_thread::yield();
  EXPECT_NE(music.Samples[size_t(music.Length)], 0);  // that is the middle, for there are two channels
}

// A file of fifty bytes that claims to last eight hours: on a small device the memory for it would end the game.
TEST(Mixer, ASoundThatPromisesTooMuchIsMissing) {
  using namespace std::string_literals;
  std::string head = "fLaC\x80\0\0\x22\x10\0\x10\0\0\0\0\0\0\0\x0A\xC4\x42\xF0\x50\0\0\0"s + std::string(16, '\0');
  Content::UseSource(Content::Source::Fn(&head, [&](const std::string& file) {
    return file == "sounds/forged.wav" ? std::optional(head) : std::nullopt;
  }));
  EXPECT_LT(SoundClip::Find("forged").Seconds(), 1);
  EXPECT_TRUE(Content::Missing().Contains("sound forged"));
  Content::UseSource({});
}
