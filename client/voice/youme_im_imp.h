// Voice messages over the SDK of an outside service. A player is logged in there when he first needs it.
#pragma once

#include "client/voice/vq_youme_im.h"

// The SDK. It answers by calling the functions On... of YoumeImImp, with 0 for success.
class IYoumeSdk {
 public:
  using Text = const std::string&;
  static constexpr int32_t kAlreadyLoggedIn = 7;

  virtual ~IYoumeSdk() = default;
  virtual void Init(Text key, Text secret, ServerZone zone, SpeechLanguage language) = 0;
  virtual std::string AudioFolder() = 0;  // may be empty
  virtual void SetAudioFolder(Text folder) = 0;
  virtual void ClearAudioFolder() = 0;
  virtual int32_t Login(Text account, Text password) = 0;
  virtual void Logout() = 0;
  virtual void Download(Text url, Text path) = 0;
  virtual void Play(Text path) = 0;
  virtual void StopPlay() = 0;
  virtual int32_t StartSpeech(bool translate) = 0;
  virtual int32_t StopSpeech() = 0;
  virtual void CancelSpeech() = 0;
};

class YoumeImImp : public IYoumeIm {
 public:
  // `sdk` is null in builds without voice messages.
  explicit YoumeImImp(Ptr<IYoumeSdk> sdk) : m_sdk(sdk) {}

  bool IsDisableYouMeIm() override { return !m_sdk; }
  void Init(const std::string& userID, const YoumeInitCfg& config) override;
  void Login() override;
  void Logout() override;
  // Both texts come from another player: only plain file names and web addresses are played.
  void StartPlayAudio(const std::string& voiceID, const std::string& url) override;
  void StopPlayAudio() override;
  bool StartAudioSpeech(bool translate) override;
  bool StopAudioSpeech() override { return m_sdk && m_sdk->StopSpeech() == 0; }
  void CancleAudioMessage() override;
  void SetLoginCallback(Delegate<void()> callback) override { m_loginCallback = std::move(callback); }
  void SetPlayCompleteCallback(Delegate<void(bool)> callback) override { onPlayComplete = std::move(callback); }
  void SetStopAudioSpeechCallback(OnStopAudioSpeech callback) override { onStopAudioSpeech = std::move(callback); }

  // --- The SDK's answers
  void OnLogin(int32_t errorCode);
  void OnLogout() { m_isLogined = false; }
  void OnDownloadByUrl(int32_t errorCode, const std::string& url, const std::string& path);
  void OnPlayCompletion(int32_t errorCode) { onPlayComplete(errorCode == 0); }

  OnStopAudioSpeech onStopAudioSpeech;

 private:
  bool CheckLogin();

  Ptr<IYoumeSdk> m_sdk;
  std::string m_audioPath;
  std::string m_loginUserID;
  std::string m_curDownloadID;  // when a download ends, only this message is played
  bool m_isLogined = false;
  Delegate<void()> m_loginCallback;  // called once, when the login is done
  Delegate<void(bool)> onPlayComplete;
};
