// What was said, by channel and by conversation, and what of it the player hasn't read.
#pragma once

#include <unordered_set>

#include "base/dict.h"
#include "base/list.h"
#include "core/service/msg_result.h"
#include "core/singleton/logic_sys.h"
#include "game/chat/chat_data.h"
#include "game/net/open_request.h"

namespace net {
struct CSChatDelRes;
struct CSChatReportRes;
struct CSChatSpeakRes;
}  // namespace net

using ChatList = List<Ref<ChatData>>;

struct ChatMsgParam {
  int32_t chatType = 0;
  std::string text{};
  uint64_t toRoleId = 0;  // private messages
  uint32_t toWorldId = 0;
  uint32_t toUin = 0;
  std::string voiceId{};  // voices: where they can be heard, and how long
  std::string url{};
  int32_t time = 0;
};

class ChatSys : public BaseLogicSys<ChatSys> {
 public:
  bool OnInit() override;
  void OnRoleLogout() override;

  // --- Channels
  List<int32_t> GetChatTypeList() const;               // those that the player may see, in their order
  const ChatList& GetChatData(int32_t channel) const;  // oldest first
  const ChatList& GetHomePageChatData() const { return m_realtimeChatList; }  // of all channels
  void ClearChannel(int32_t channel);  // the player has left those who speak there

  // --- Conversations
  const ChatList& GetPrivateChatData(uint64_t roleId) const;
  ChatList GetPrivateChannalListData() const;  // the last message of each, newest first
  // False, after telling the player why, when he has blocked that one.
  bool CreatePrivateChatChannal(const ChatBaseData& peer);
  void RemovePrivateChatChannal(uint64_t roleID);
  void RequestSetReadChat(uint64_t roleID);

  // --- Unread: public channels have small keys, conversations the role of the other one
  static uint64_t UnReadKey(int32_t channel, uint64_t roleID);
  int32_t UnReadCount(uint64_t key) const;
  int32_t UnAllPrivateReadCount() const;
  bool HasUnReadPrivateChatData(uint64_t roleId) const { return UnReadCount(roleId) > 0; }
  void RemoveUnRead(uint64_t key);
  void RemoveUnRead(uint64_t key, const Ref<ChatData>& seen);  // one message

  // False, after telling the player why, when he may not speak in that channel yet, or has blocked the other one.
  bool SendChatMsgReq(const ChatMsgParam& param);
  bool IsSpeechAwaited() const { return m_speech.IsOpen(); }
  // The player's team is over: his own invitations to it, cards in the chat, are good no longer.
  void SetCurPlayerAllRecruitInValid();
  void ChatReportReq(int32_t reason, const Ref<net::CSChatItemData>& item);
  int32_t LastReportTime() const;  // server seconds

  int32_t curChatChannel = 0;
  // How often he may still speak today. None until the server has told it today.
  Ref<net::CSChatSpeakRes> Left() const;
  // Which of today's paid messages to the world comes next; 0: it is free. Known also after a login.
  static int32_t NextPaidChat();

 private:
  void HandleChatNotifySpeak(const Ref<net::CSChatNotifySpeak>& notify);
  void HandleChatMsgRes(CSMsgResult result, const Ref<net::CSChatSpeakRes>& reply);
  void HandleChatDeleteRes(const Ref<net::CSChatDelRes>&) {}
  void OnReported(const Ref<net::CSChatReportRes>& reply);

  bool TakeMessage(const Ref<net::CSChatItemData>& message);  // false: nothing new
  void UpdateRecruit(const Ref<net::CSChatItemData>& message);
  void AddUnRead(const Ref<ChatData>& data);
  void AddChatData(const Ref<ChatData>& data);
  void AddTo(ChatList& list, const Ref<ChatData>& data, bool isChannel);

  Dict<int32_t, ChatList> m_chatDataDic;
  Dict<uint64_t, ChatList> m_privateChatDic;
  ChatList m_realtimeChatList;
  Dict<uint64_t, ChatList> m_unReadChatDic;
  std::unordered_set<uint64_t> m_chatIdSet;
  OpenRequest m_speech;  // of the player
  Ref<net::CSChatSpeakRes> m_left;
  int32_t m_leftTime = 0;  // when it was told, in the server's zone
};
