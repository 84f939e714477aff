/*
 * Tests YoumeImImp against a service played by the fixture itself: logins, downloads and plays are
 * noted in Heard, and the tests answer by hand through OnLogin, OnDownloadByUrl and
 * OnPlayCompletion.
 */
#include <gtest/gtest.h>

#include "client/voice/youme_im_imp.h"

namespace {
struct VoiceTest : testing::Test, IYoumeSdk {
  void Init(Text, Text, ServerZone, SpeechLanguage) override {}
  std::string AudioFolder() override { return Folder; }
  void SetAudioFolder(Text) override {}
  void ClearAudioFolder() override {}
  int32_t Login(Text account, Text) override {
    Heard += "login " + account + ";";
    return LoginResult;
  }
  void Logout() override {}
  void Download(Text url, Text path) override { Heard += "get " + url + " " + path + ";"; }
  void Play(Text path) override { Heard += "play " + path + ";"; }
  void StopPlay() override {}
  int32_t StartSpeech(bool) override { return 0; }
  int32_t StopSpeech() override { return 0; }
  void CancelSpeech() override {}
  std::string Take() { return std::exchange(Heard, ""); }

  const std::string Folder = testing::TempDir() + "voices";
  int32_t LoginResult = 0;
  std::string Heard;
  // Declared last, so Folder, LoginResult and Heard exist before it and outlive it.
  YoumeImImp Voice{this};
};

TEST_F(VoiceTest, OnlyTheLastMessageIsPlayedAndEachIsAnswered) {
  int answers = 0;
  Voice.SetPlayCompleteCallback(Delegate<void(bool)>::Fn(this, [&](bool) { ++answers; }));
  Voice.Init("7", {});
  Voice.StartPlayAudio("a", "https://v.example/a");
  Voice.StartPlayAudio("b", "https://v.example/b");
  EXPECT_FALSE(Voice.StartAudioSpeech(false));  // the login to the service isn't done yet
  Take();
  Voice.OnLogin(0);
  // b took the place of a while both waited for the login, so only b is fetched.
  EXPECT_EQ(Take(), "get https://v.example/b " + Folder + "/b.amr;");
  Voice.StartPlayAudio("c", "https://v.example/c");
  Take();
  // c was asked for meanwhile, so b's late download isn't played.
  Voice.OnDownloadByUrl(0, "https://v.example/b", "voices/b.amr");
  Voice.OnDownloadByUrl(0, "https://v.example/c", "voices/c.amr");
  EXPECT_EQ(Take(), "play voices/c.amr;");
  Voice.OnPlayCompletion(0);
  // One answer each for a and b, which were replaced, and one for c, which was played.
  EXPECT_EQ(answers, 3);
}

TEST_F(VoiceTest, OtherPlayersChooseNoFilesHere) {
  LoginResult = IYoumeSdk::kAlreadyLoggedIn;
  Voice.Init("7", {});
  // The ID becomes a file name, as b does in b.amr, so one with a slash would point into another
  // folder.
  Voice.StartPlayAudio("../key", "https://v.example/a");
  Voice.StartPlayAudio("sub/a", "https://v.example/a");
  Voice.StartPlayAudio("a", "file:///etc/passwd");
  EXPECT_EQ(Take(), "");
  EXPECT_TRUE(Voice.StartAudioSpeech(true));
}
}  // namespace
