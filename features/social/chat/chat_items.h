// The rows of the chat: a message, and a player with whom there is a conversation.
#pragma once

#include "features/social/chat/chat_ui.h"
#include "game/chat/chat_data.h"
#include "ui/window/ui_loop_list.h"

struct PlayerHeadItem;
class XUISpriteSwitchLoop;

struct ChatItem : Bound<ChatItem, ChatItemView, UILoopItemWidget<ChatItem>> {
  static std::string_view LayoutOf(const ChatData& data);
  void BindMemberProperty() override;
  void Show(const Ref<ChatData>& data);

  void OnClickPlayVoiceBtn();
  void OnClickJoinBtn();
  void OnClickTranslateBtn();
  void OnClickReportBtn();

 private:
  void OnClickHead();
  void ShowSpeaker();
  void ShowBubble();
  void ShowWords();
  void ShowVoice();
  void ShowRecruit();
  void ShowSystemLine();

  Ref<ChatData> m_chatData;
  Handle<PlayerHeadItem> m_head;
  Handle<XUISpriteSwitchLoop> m_spriteLoop;
};

struct ChatPrivateItem : Bound<ChatPrivateItem, ChatPrivateItemView, UILoopItemWidget<ChatPrivateItem>> {
  void BindMemberProperty() override;
  void Show(const Ref<ChatData>& last, uint64_t selected);

 private:
  void Choose();
  Ref<ChatData> m_chatData;
  Handle<PlayerHeadItem> m_head;
};

// Shows how many messages are unread; 0 hides the badge.
void ShowRedNumber(Node& badge, Text& number, int32_t count);
// The conversation with that player.
ChatShowData ShownWith(const net::CSRoleBaseShowData& partner);
