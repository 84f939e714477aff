// One message of the chat, as the server told it.
#pragma once

#include "core/time/game_timer.h"
#include "game/event/chat_base_data.h"
#include "proto/chat.h"
#include "proto/role.h"

constexpr int32_t kPrivateChat = 3;  // beside the channels of net::CS_CHAT_TYPE

struct ChatData : RefCounted {
  explicit ChatData(Ref<net::CSChatItemData> message);
  // Nothing was said yet: it only makes a conversation appear.
  explicit ChatData(const ChatBaseData& partner);
  ~ChatData() override { DestroyTeamCardTimer(); }

  void SetDataByNew(Ref<net::CSChatItemData> message);

  int32_t Channel() const { return Message->ChatType; }
  bool IsPrivate() const { return Channel() == kPrivateChat; }
  // The other one in a private conversation; else who has written.
  const net::CSRoleBaseShowData& Partner() const { return *Message->RoleBaseData; }
  uint64_t roleID() const { return Partner().RoleID; }
  std::string ShownText() const;
  bool IsSystemLine() const;

  void RequestTranslate();
  // An invitation to a team, which is good for a while only.
  bool IsCurTeamCardInvalid() const { return m_isCurTeamCardInvalid; }
  void OnTeamCardTimerOut();

  Ref<net::CSChatItemData> Message;
  bool isSender = false;  // the player himself
  bool isPrivateRead = false;
  bool showAsSys = false;
  std::string translateText;
  bool IsTranslated = false;

 private:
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
  std::string roleNmae;
};
