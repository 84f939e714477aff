// Records and sends voice messages, and plays those of other players from their address. Without a service nothing
// is recorded or played.
#pragma once

#include "core/language/localization_manager.h"
#include "core/singleton/base_cls_template.h"

// Hears how a recording ended: error (0: none), number, address, duration, size, local file, recognised words.
using OnStopAudioSpeech = Delegate<void(int32_t, uint64_t, const std::string&, int32_t, int32_t,
                                        const std::string&, const std::string&)>;

// What a voice service has to provide; VqYoumeIm passes its static calls on to it.
class IYoumeIm {
 public:
  virtual ~IYoumeIm() = default;
  virtual bool IsDisableYouMeIm() = 0;
  virtual void Init(const std::string& userID, const YoumeInitCfg& config) = 0;
  virtual void Login() = 0;
  virtual void Logout() = 0;
  virtual void StartPlayAudio(const std::string& voiceID, const std::string& url) = 0;
  virtual void StopPlayAudio() = 0;
  virtual bool StartAudioSpeech(bool translate) = 0;  // true: recording has begun
  virtual bool StopAudioSpeech() = 0;
  virtual void CancleAudioMessage() = 0;
  virtual void SetLoginCallback(Delegate<void()> callback) = 0;
  // Each StartPlayAudio is to be answered here once, even one that a later message replaced.
  virtual void SetPlayCompleteCallback(Delegate<void(bool)> callback) = 0;
  virtual void SetStopAudioSpeechCallback(OnStopAudioSpeech callback) = 0;
};

// Static front for the implementation in m_imp, so callers need no check of their own: without
// one, actions do nothing, and starting or stopping a recording gives false.
struct VqYoumeIm : BaseClsTemplate<IYoumeIm> {
  // The only answer that is true without an implementation, so one question covers both a missing
  // and a disabled service.
  static bool IsDisableYouMeIm() { return !m_imp || m_imp->IsDisableYouMeIm(); }
  static void Init(const std::string& userID, const YoumeInitCfg& config) {
    if (m_imp) m_imp->Init(userID, config);
  }
  static void Login() {
    if (m_imp) m_imp->Login();
  }
  static void Logout() {
    if (m_imp) m_imp->Logout();
  }
  static void StartPlayAudio(const std::string& voiceID, const std::string& url) {
    if (m_imp) m_imp->StartPlayAudio(voiceID, url);
  }
  static void StopPlayAudio() {
    if (m_imp) m_imp->StopPlayAudio();
  }
  // False may mean no service or a refusal, such as recording before the login is done; the caller
  // can't tell which.
  static bool StartAudioSpeech(bool translate) { return m_imp && m_imp->StartAudioSpeech(translate); }
  static bool StopAudioSpeech() { return m_imp && m_imp->StopAudioSpeech(); }
  static void CancleAudioMessage() {
    if (m_imp) m_imp->CancleAudioMessage();
  }
  // A callback set while m_imp is empty is dropped, not kept for later, so the implementation has
  // to be in place first. The same holds for the two below.
  static void SetLoginCallback(Delegate<void()> callback) {
    if (m_imp) m_imp->SetLoginCallback(std::move(callback));
  }
  static void SetPlayCompleteCallback(Delegate<void(bool)> callback) {
    if (m_imp) m_imp->SetPlayCompleteCallback(std::move(callback));
  }
  static void SetStopAudioSpeechCallback(OnStopAudioSpeech callback) {
    if (m_imp) m_imp->SetStopAudioSpeechCallback(std::move(callback));
  }
};
