#include "features/social/chat/chat_voice.h"

#include "client/audio/audio_sys.h"
#include "client/voice/vq_youme_im.h"
#include "core/package/base_config_info.h"
#include "core/time/game_time.h"
#include "features/social/chat/chat_ui.h"
#include "features/social/chat/chat_windows.h"
#include "game/event/IChatUI.h"
#include "game/event/game_event.h"
#include "game/player/current_player.h"
#include "game/text/text_config_mgr.h"
#include "game/text/tips.h"
#include "ui/window/ui_window.h"
#include "ui/window/window_classes.h"
#include "ui/window/x_ui_sprite_switch_loop.h"

void ChatVoiceMgr::InitYoume() {
  if (m_isLoggedIn || !CurPlayer()) return;
  VqYoumeIm::Init(Format("{0}", CurPlayer()->roleid), LocalizationManager::GetYouMeInitCfg());
  VqYoumeIm::Login();
  VqYoumeIm::SetPlayCompleteCallback(Delegate<void(bool)>::Of<&ChatVoiceMgr::HandlePlayComplete>(this));
  VqYoumeIm::SetStopAudioSpeechCallback(OnStopAudioSpeech::Of<&ChatVoiceMgr::HandleStopAudioSpeech>(this));
  m_isLoggedIn = true;
}

void ChatVoiceMgr::OnRoleLogout() {
  if (std::exchange(m_isLoggedIn, false)) VqYoumeIm::Logout();
  m_playing.clear();
  Target.reset();
  SetState(ChatVoiceState::Close);
}

void ChatVoiceMgr::PlayChatVoice(const ChatData& message, Delegate<void(bool)> onEnd) {
  if (VqYoumeIm::IsDisableYouMeIm()) return onEnd(false);
  InitYoume();
  VqYoumeIm::StopPlayAudio();
  m_playing.push_back(std::move(onEnd));
  VqYoumeIm::StartPlayAudio(message.Message->VoiceID, message.Message->VoiceUrl);
}

void ChatVoiceMgr::HandlePlayComplete(bool isPlayed) {
  if (m_playing.empty()) return;
  const Delegate<void(bool)> onEnd = std::move(m_playing.front());
  m_playing.pop_front();
  onEnd(isPlayed);
}

void ChatVoiceMgr::SetState(ChatVoiceState state) {
  if (std::exchange(m_curState, state) == state) return;
  const IChatUI& tell = GameEvent::Get<IChatUI>();
  if (state == ChatVoiceState::Record) {
    AudioSys::SetRuntimeMusicOn(false);
    AudioSys::SetRuntimeSoundEffectOn(false);
    return tell.ShowChatVoiceUI();
  }
  AudioSys::Instance().ApplySettingToRuntime();
  state == ChatVoiceState::Close ? tell.CloseChatVoiceUI() : tell.TransformVoice();
}

void ChatVoiceMgr::HandleStopAudioSpeech(int32_t error, uint64_t id, const std::string& url, int32_t seconds,
                                         int32_t, const std::string&, const std::string& words) {
  constexpr int32_t kFailed = 20070002, kNoWords = 20070003;
  if (std::optional<ChatMsgParam> message = std::exchange(Target, std::nullopt)) {
    const bool needsWords = words.empty() && BaseConfigInfo::LocalAreaType != LocalAreaType::INDO;
    message->text = needsWords ? G::R(kNoWords) : words;
    message->voiceId = Format("{0}", id);
    message->url = url;
    message->time = seconds;
    if (error == 0) {
      ChatSys::Instance().SendChatMsgReq(*message);
    } else {
      ShowTip(kFailed);
    }
  }
  SetState(ChatVoiceState::Close);
}

// --- The window over the chat while somebody speaks

struct ChatVoiceUI : Bound<ChatVoiceUI, ChatVoiceUIView, UIWindow> {
  ModalType GetModalType() override { return ModalType::TransparentHaveClose; }
  void RegisterEvent() override { AddUIEvent<&ChatVoiceUI::OnTransform>(IChatUI_Event::TransformVoice); }
  void OnCreate() override { CreateWidget<XUISpriteSwitchLoop>(m_itemVoice)->state = true; }
  void OnDestroy() override { Voice().SetState(ChatVoiceState::Close); }

  void OnUpdate() override {
    constexpr float kLongest = 30, kPatience = 15;
    constexpr int32_t kTooLong = 20070005, kNoAnswer = 20070004;
    m_time += GameTime::unscaledDeltaTime;
    const bool isSpeaking = m_goVoice->ActiveSelf();
    if (isSpeaking) m_textVoiceTime->SetText(Format("{0} ''", static_cast<int32_t>(m_time)));
    if (m_time < (isSpeaking ? kLongest : kPatience)) return;
    ShowTip(isSpeaking ? kTooLong : kNoAnswer);
    Close();
  }

 private:
  static ChatVoiceMgr& Voice() { return ChatVoiceMgr::Instance(); }
  void OnTransform() {
    m_time = 0;
    m_goVoice->SetActive(false);
    m_goSend->SetActive(true);
  }
  float m_time = 0;  // seconds that are shown
};

void RegisterChatVoice() { RegisterWindows<ChatVoiceUI>(); }
