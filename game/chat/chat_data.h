// One message of the chat, as the server told it.
#pragma once

#include "core/time/game_time.h"
#include "core/time/game_timer.h"
#include "game/event/chat_base_data.h"
#include "proto/chat.h"
#include "proto/role.h"

constexpr int32_t kPrivateChat = 3;  // beside the channels of net::CS_CHAT_TYPE

// The channel's name, as its tab and its badge say it.
std::string ChannelName(int32_t channel);
// The player's name with the number of his world.
std::string SetPlayerNameFormat(const std::string& name, int32_t worldID);

// For a conversation with a player whom others see like that.
ChatBaseData ChatPartner(const net::CSRoleBaseShowData& role);

struct ChatData : RefCounted {
  enum Kind : int32_t { kSystem = 1, kWorld, kPrivate = kPrivateChat, kLocalWorld, kRecruit, kTeam, kLeague };

  explicit ChatData(Ref<net::CSChatItemData> message);
  // For a conversation in which nothing was said yet: it only makes it appear.
  explicit ChatData(const ChatBaseData& partner);
  ~ChatData() override { DestroyTeamCardTimer(); }

  void SetDataByNew(Ref<net::CSChatItemData> message);

  int32_t Channel() const { return Message->ChatType; }
  bool IsPrivate() const { return Channel() == kPrivateChat; }
  // The other player in a private conversation; else the one who has written.
  const net::CSRoleBaseShowData& Partner() const { return *Message->RoleBaseData; }
  uint64_t roleID() const { return Partner().RoleID; }
  // For rich texts. Players can write links and emoji, but nothing that changes how others see the chat.
  std::string ShownText() const;
  std::string InOneLine() const;  // with its speaker
  bool IsVoice() const { return Message->VoiceTime >= 1; }
  bool IsSystemLine() const;
  bool JoinsLeague() const;

  void RequestTranslate();
  // An invitation to a team, which is good for a while only.
  bool IsCurTeamCardInvalid() const { return m_isCurTeamCardInvalid; }
  void OnTeamCardTimerOut();

  Ref<net::CSChatItemData> Message;
  Ref<net::CSRoleBaseShowData> Speaker;  // as he was then; also the player himself
  bool isSender = false;                 // the player himself has written it
  double HeardAt = GameTime::unscaledTime;
  bool isPrivateRead = false;
  bool showAsSys = false;
  std::string translateText;
  bool IsTranslated = false;

 private:
  bool IsFarmLink() const;
  void CreateTeamCardTimer();
  void DestroyTeamCardTimer();
  void OnTranslate(const std::string& text);

  Handle<GameTimer> m_teamCardTimer;
  bool m_isCurTeamCardInvalid = false;
};

// What the chat window shows: a channel, or a conversation.
struct ChatShowData : RefCounted {
  uint32_t chatType = 0;
  uint64_t roleID = 0;
  uint32_t worldID = 0;
  uint32_t uin = 0;
};
