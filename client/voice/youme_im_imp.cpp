/*
 * Plays voice messages and starts speech input through the SDK, which answers later by calling the
 * functions On.... A message to play passes through StartPlayAudio, a login where one is needed,
 * Download, OnDownloadByUrl and Play, and onPlayComplete gets the result. Init must run before the
 * first login, as it stores the account that Login uses.
 */
#include "client/voice/youme_im_imp.h"

#include <filesystem>

#include "base/file.h"
#include "engine/platform/platform.h"

void YoumeImImp::Init(const std::string& userID, const YoumeInitCfg& config) {
  if (!m_sdk) return;
  m_loginUserID = userID;
  m_sdk->Init(config.youmeKey, config.youmeSecret, config.serverZone, config.speechLanguage);
  m_audioPath = m_sdk->AudioFolder();
  if (m_audioPath.empty()) {
    m_audioPath = Platform::Get().DataFolder() + "/Voice";
    m_sdk->SetAudioFolder(m_audioPath);
  }
  std::error_code ignored;
  std::filesystem::create_directories(m_audioPath, ignored);
  m_sdk->ClearAudioFolder();
}

void YoumeImImp::Login() {
  // Being logged in already counts as success, so CheckLogin can answer true within the same call.
  if (m_sdk && m_sdk->Login(m_loginUserID, m_loginUserID) == IYoumeSdk::kAlreadyLoggedIn) OnLogin(0);
}

void YoumeImImp::OnLogin(int32_t errorCode) {
  if (errorCode != 0) return;
  m_isLogined = true;
  // The callback is taken out before it runs, as the StartPlayAudio inside it may store a new one.
  // m_isLogined must be set by then, or CheckLogin would ask for another login.
  std::exchange(m_loginCallback, {})();
}

void YoumeImImp::Logout() {
  if (m_isLogined) m_sdk->Logout();
}

bool YoumeImImp::CheckLogin() {
  if (!m_isLogined) Login();
  return m_isLogined;
}

void YoumeImImp::StartPlayAudio(const std::string& voiceID, const std::string& url) {
  bool isPlain = IsPlainRelative(voiceID) && voiceID.find('/') == voiceID.npos;
  bool isWeb = url.starts_with("https://") || url.starts_with("http://");
  if (!m_sdk || !isPlain || !isWeb) return onPlayComplete(false);
  if (!CheckLogin()) {
    if (m_loginCallback) onPlayComplete(true);  // the new message replaces the one that waits for the login
    m_loginCallback = Delegate<void()>::Fn(this, [this, voiceID, url] { StartPlayAudio(voiceID, url); });
    return;
  }
  m_curDownloadID = url;
  m_sdk->Download(url, m_audioPath + "/" + voiceID + ".amr");
}

void YoumeImImp::OnDownloadByUrl(int32_t errorCode, const std::string& url, const std::string& path) {
  if (errorCode == 0 && url == m_curDownloadID) return m_sdk->Play(path);
  onPlayComplete(errorCode == 0);  // the player wants another message by now
}

void YoumeImImp::StopPlayAudio() {
  if (m_sdk) m_sdk->StopPlay();
}

bool YoumeImImp::StartAudioSpeech(bool translate) {
  return m_sdk && CheckLogin() && m_sdk->StartSpeech(translate) == 0;
}

void YoumeImImp::CancleAudioMessage() {
  if (m_sdk) m_sdk->CancelSpeech();
}
