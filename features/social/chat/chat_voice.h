// Voice messages. Those of others are played; a recording becomes a message of the player when it ends. No button
// begins one yet: whoever does names its target and changes the state.
#pragma once

#include <deque>
#include <optional>

#include "base/delegate.h"
#include "core/singleton/singleton.h"
#include "game/chat/chat_sys.h"

enum class ChatVoiceState { Close, Record, Transform };  // Transform: the recording is on its way

class ChatVoiceMgr : public Singleton<ChatVoiceMgr> {
 public:
  // Plays the message, and stops the one that is heard. `onEnd` hears whether all went well.
  void PlayChatVoice(const ChatData& message, Delegate<void(bool)> onEnd);

  ChatVoiceState State() const { return m_curState; }
  // The game is silent while the player speaks.
  void SetState(ChatVoiceState state);
  std::optional<ChatMsgParam> Target;  // where the recording goes; none: nowhere

  void OnRoleLogout();

 private:
  void InitYoume();
  void HandlePlayComplete(bool isPlayed);
  void HandleStopAudioSpeech(int32_t error, uint64_t id, const std::string& url, int32_t seconds, int32_t size,
                             const std::string& path, const std::string& words);

  bool m_isLoggedIn = false;
  std::deque<Delegate<void(bool)>> m_playing;  // the service answers in that order
  ChatVoiceState m_curState = ChatVoiceState::Close;
};
