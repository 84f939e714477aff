#include <gtest/gtest.h>

#include <algorithm>

#include "base/console.h"
#include "client/audio/audio_sys.h"
#include "config/tables/test_tables.h"
#include "core/package/mini_game_lib.h"
#include "core/time/game_time.h"
#include "engine/frame/frame.h"
#include "engine/sound/mixer.h"
#include "game/save/client_save_data.h"
#include "game/save/save_records.h"
#include "ui/button/ui_button.h"

namespace {

using Names = std::vector<std::string>;

struct Audio : testing::Test {
  Audio() {
    console::SetPrinting(false);
    tables.Add<ResDef::SoundBaseConfig>(
        "SoundID\tSoundName\n1\tmusic\n2\tmusic\n200\ttap\n205\terror\n7\ttap\n8\tturns\n9\tnobody\n");
    tables.Add<ResDef::AudioEntity>(
        "SoundName\tClipPaths.0.Path\tClipPaths.1.Path\tMinPitch\tMaxPitch\tPlayMode\tMaxPlayNumOnce\n"
        "music\tmusic\t\t1\t1\t3\t1\ntap\ttap\t\t1\t1\t0\t2\nerror\terror\t\t1\t1\t0\t1\n"
        "turns\ttap\tclose\t1\t1\t1\t1\n");
    Mixer::Get().TakePlayed();
  }
  static void Seconds(float seconds, AudioMgr& mgr) {
    for (float time = 0; time < seconds; time += 0.05f) {
      Frame::Run(0.05f);
      GameTime::StartFrame();
      Mixer::Get().Skip(0.05f);
      mgr.Update();
    }
  }

  TestTables tables;
};

TEST_F(Audio, SoundsAreLimitedAndEnd) {
  AudioMgr mgr;
  const uint32_t first = mgr.PlayAudioEffect(7);
  EXPECT_GT(first, 0u);
  EXPECT_GT(mgr.PlayAudioEffect(7), first);
  EXPECT_EQ(mgr.PlayAudioEffect(7), 0u) << "two at once are enough";
  EXPECT_EQ(mgr.PlayAudioEffect(9), 0u) << "nobody has described it";
  Seconds(3, mgr);
  EXPECT_FALSE(mgr.StopAudioClip(first)) << "it is over";
  EXPECT_GT(mgr.PlayAudioEffect(7), 0u);
}

TEST_F(Audio, ASoundIsHeardFromItsFirstMoments) {
  tables.Add<ResDef::AudioEntity>(
      "SoundName\tClipPaths.0.Path\tClipPaths.0.Volume\tMinVolume\tMaxVolume\tMinPitch\tMaxPitch\tMaxPlayNumOnce\n"
      "tap\ttap\t1\t1\t1\t1\t1\t1\n");
  AudioMgr mgr;
  mgr.PlayAudioEffect(7);
  float samples[2000];
  Mixer::Get().Mix(samples, 1000);  // the loudspeaker doesn't wait for the next frame
  EXPECT_GT(*std::max_element(samples, samples + 200), 0.1f);
}

TEST_F(Audio, ATuneWithTwoNumbersGoesOn) {
  AudioMgr mgr;
  mgr.PlayBmg(1);
  mgr.PlayBmg(2);
  EXPECT_TRUE(mgr.CurBgmIsPlaying(2));
  EXPECT_EQ(Mixer::Get().TakePlayed(), Names{"music"});
}

TEST_F(Audio, ClipsTakeTurnsUntilTheyAreStopped) {
  AudioMgr mgr;
  const uint32_t sound = mgr.PlayAudioEffect(8);
  Seconds(3, mgr);
  const Names played = Mixer::Get().TakePlayed();
  ASSERT_GE(played.size(), 3u);
  EXPECT_EQ(Names(played.begin(), played.begin() + 3), (Names{"tap", "close", "tap"}));
  EXPECT_TRUE(mgr.StopAudioClip(sound));
  Seconds(0.1f, mgr);
  EXPECT_FALSE(mgr.StopAudioClip(sound));
}

TEST_F(Audio, MusicThatFadesOutDoesntBeginAgain) {
  tables.Add<ResDef::SoundBaseConfig>("SoundID\tSoundName\n1\tmusic\n10\ttune\n");
  tables.Add<ResDef::AudioEntity>(
      "SoundName\tClipPaths.0.Path\tMinPitch\tMaxPitch\tPlayMode\tFadeInTime\tDiscardTime\n"
      "music\tmusic\t1\t1\t3\t0\t0\ntune\ttap\t1\t1\t1\t1\t5\n");
  AudioMgr mgr;
  mgr.PlayBmg(10);
  Seconds(0.2f, mgr);
  mgr.PlayBmg(1);
  Mixer::Get().TakePlayed();
  Seconds(20, mgr);
  EXPECT_EQ(Mixer::Get().TakePlayed(), Names());
}

TEST_F(Audio, ATipTakesThePlaceOfTheTapThatCausedIt) {
  AudioSys::Instance().OnInit();
  constexpr int32_t kTip = 205;
  UIButton::PlaySound(kTip);  // no tap before it
  UIButton::PlaySound(UIButton().clickSoundName);
  UIButton::PlaySound(kTip);
  UIButton::PlaySound(kTip);
  constexpr int32_t kSilentClick = 4;
  UIButton::PlaySound(kSilentClick);
  EXPECT_EQ(Mixer::Get().TakePlayed(), (Names{"tap", "error"}));
}

// An app that plays the game's sounds itself, and needs a while to load them.
struct HostApp : IMiniGameLib {
  struct Source : IAudioSource {
    Source(HostApp& host, Text url) : Host(host), Url(url) {}
    ~Source() override { Host.Heard += "free " + Url + "; "; }
    void StartLoad(Delegate<void()> loaded, Delegate<void()> failed) override {
      Host.Loaded = std::move(loaded);
      Host.Failed = std::move(failed);
    }
    void Play() override { IsOn = true; }
    void Stop() override { IsOn = false; }
    bool IsPlaying() override { return IsOn; }
    void SetLoop(bool on) override { Host.Heard += on ? "loop; " : "once; "; }
    void SetVolume(float volume) override { Host.Volume = volume; }
    void SetPitch(float) override {}
    HostApp& Host;
    std::string Url;
    bool IsOn = false;
  };
  HostApp() { MiniGameLib::RegistImp(this); }
  ~HostApp() override { MiniGameLib::RegistImp(nullptr); }
  bool IsMiniGame() override { return true; }
  std::unique_ptr<IAudioSource> CreateAudioSource(Text url) override {
    return std::make_unique<Source>(*this, url);
  }
  std::string Heard;
  float Volume = -1;
  Delegate<void()> Loaded, Failed;
};

TEST_F(Audio, AHostAppPlaysTheSoundsItself) {
  HostApp host;
  AudioMgr mgr;
  mgr.PlayBmg(1);
  Seconds(3, mgr);
  host.Loaded();
  Seconds(0.1f, mgr);
  EXPECT_EQ(host.Heard, "loop; ") << "music waits as long as it takes";
  EXPECT_GE(host.Volume, 0) << "it is told how loud";
  mgr.PlayBmg(8, true);  // that music has several clips
  Seconds(3, mgr);
  EXPECT_EQ(host.Heard, "loop; free music.mp3; ") << "it still waits";
  host.Failed();
  Seconds(0.1f, mgr);
  EXPECT_FALSE(mgr.CurBgmIsPlaying(8)) << "the app can't play it";
  host.Heard.clear();
  const uint32_t late = mgr.PlayAudioEffect(7);
  Seconds(2.5f, mgr);
  EXPECT_FALSE(mgr.StopAudioClip(late)) << "an effect would come too late";
  mgr.PlayAudioEffect(7);
  host.Failed();
  Seconds(0.1f, mgr);
  EXPECT_EQ(host.Heard, "free tap.mp3; free tap.mp3; ");
  EXPECT_TRUE(Mixer::Get().TakePlayed().empty());
}

TEST_F(Audio, MusicComesBackAfterTheLastFanfare) {
  tables.Add<ResDef::SoundBaseConfig>("SoundID\tSoundName\n1\tmusic\n7\tfanfare\n");
  tables.Add<ResDef::AudioEntity>(
      "SoundName\tClipPaths.0.Path\tClipPaths.0.Volume\tMinVolume\tMaxVolume\tMaxPlayNumOnce\tSoundHierarchy\n"
      "music\tmusic\t1\t1\t1\t1\t0\nfanfare\twin\t1\t1\t1\t2\t4\n");
  HostApp host;
  AudioMgr mgr;
  const auto musicAfter = [&](uint32_t stopped) {
    mgr.StopAudioClip(stopped);
    Seconds(1.5f, mgr);
    return host.Volume;  // the last one that has changed
  };
  mgr.PlayBmg(1);
  host.Loaded();
  uint32_t fanfares[2];
  for (uint32_t& each : fanfares) {
    each = mgr.PlayAudioEffect(7);
    host.Loaded();
  }
  EXPECT_EQ(musicAfter(0), 0);
  EXPECT_EQ(musicAfter(fanfares[0]), 0) << "the other one goes on";
  EXPECT_EQ(musicAfter(fanfares[1]), 1);
}

TEST_F(Audio, ASoundGivesWayFromItsBeginning) {
  tables.Add<ResDef::SoundBaseConfig>("SoundID\tSoundName\n7\thit\n8\tfanfare\n");
  tables.Add<ResDef::AudioEntity>(
      "SoundName\tClipPaths.0.Path\tClipPaths.0.Volume\tMinVolume\tMaxVolume\tMaxPlayNumOnce\tSoundHierarchy\n"
      "hit\thit\t1\t1\t1\t1\t1\nfanfare\twin\t1\t1\t1\t1\t4\n");
  HostApp host;
  AudioMgr mgr;
  mgr.PlayAudioEffect(8);
  host.Loaded();
  EXPECT_EQ(host.Volume, 1);
  mgr.PlayAudioEffect(7);
  host.Loaded();
  EXPECT_EQ(host.Volume, 0) << "before the next frame";
}

TEST_F(Audio, WhatIsSetForAWhileStaysUntilTheSettingsChange) {
  tables.Add<ResDef::SoundBaseConfig>("SoundID\tSoundName\n7\ttap\n");
  tables.Add<ResDef::AudioEntity>(
      "SoundName\tClipPaths.0.Path\tClipPaths.0."
      "Volume\tMinVolume\tMaxVolume\tMaxPlayNumOnce\ntap\ttap\t1\t1\t1\t1\n");
  AudioSys& sys = AudioSys::Instance();
  sys.OnInit();
  HostApp host;
  AudioSys::SetRuntimeSoundEffectVolume(0.2f);  // as for a slider that is being moved
  sys.OnUpdate();
  AudioSys::GameMgr().PlayAudioEffect(7);
  host.Loaded();
  const auto loudness = [&] {
    for (int32_t i = 0; i < 3; ++i) sys.OnUpdate();
    return host.Volume;
  };
  EXPECT_FLOAT_EQ(loudness(), 0.2f);
  List<int32_t>& saved = Saved<SystemSaveData>().settingParams;
  saved[SystemSaveData::musicOn] = 0;
  EXPECT_FLOAT_EQ(loudness(), 0.2f) << "another switch";
  saved[SystemSaveData::soundVal] = 70;
  EXPECT_FLOAT_EQ(loudness(), 0.7f);
}

TEST_F(Audio, SmallGamesPlaySoundsByTheirPath) {
  SimpleAudioSys audio;
  const auto wait = [&](float seconds) {
    Mixer::Get().Skip(seconds);
    audio.Update();
  };
  EXPECT_GT(audio.PlayAudioEffect("tap"), 0u);
  const uint32_t second = audio.PlayAudioEffect("tap");
  EXPECT_EQ(audio.PlayAudioEffect("tap"), 0u) << "two at once are enough";
  EXPECT_EQ(audio.PlayAudioEffect(""), 0u);
  audio.StopAudioEffect(second);
  EXPECT_GT(audio.PlayAudioEffect("tap"), second);
  wait(3);
  EXPECT_GT(audio.PlayAudioEffect("MiniGame_10/AudioClip/click"), 0u);
  audio.PlayBgm("music");
  audio.PlayBgm("music");
  wait(1);
  audio.PlayBgm("fight");
  EXPECT_EQ(Mixer::Get().TakePlayed(),
            (Names{"tap", "tap", "tap", "MiniGame_10/AudioClip/click", "music", "fight"}));
}

TEST_F(Audio, SoundsOfSmallGamesAreAsLoudAsThePlayerWants) {
  HostApp host;
  SimpleAudioSys audio;
  audio.SetMusicVolume(0.5f);
  audio.PlayBgm("music");
  host.Loaded();
  EXPECT_EQ(host.Volume, 0) << "music is off";
  audio.SetMusicOn(true);
  EXPECT_EQ(host.Volume, 0.5f);
  audio.SetSoundEffectVolume(0.25f);
  EXPECT_EQ(host.Volume, 0.5f) << "that concerns effects";
  audio.PauseBgm();
  EXPECT_EQ(host.Heard, "loop; free music.mp3; ") << "what is paused is over";
}

}  // namespace
