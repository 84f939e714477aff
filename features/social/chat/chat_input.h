// The line in which the player writes, with the buttons for emoji and to send it.
#pragma once

#include "features/social/chat/chat_ui.h"
#include "game/chat/chat_sys.h"
#include "ui/window/ui_window_widget.h"

struct ChatInputWidget : Bound<ChatInputWidget, ChatInputWidgetView, UIWindowWidget> {
  void BindMemberProperty() override;
  void RegisterEvent() override;

  void SetTarget(ChatMsgParam target);  // where the player speaks, and to whom
  void OnClickLinkBtn();
  void OnClickSendBtn();

 private:
  // Adds an emoji or a link. It is written as its name, and sent as the link while the whole name stands there.
  void HandleAddInput(const std::string& link, const std::string& showInfo);
  void OnInputChange(const std::string& text);
  void Clear();
  void OnSent();
  void StopWriting();
  void OnEnter();
  void ShowCaption();
  std::string AsSent(std::string text) const;
  // How many bytes at the front of `part` are the name of a link or an emoji, which comes and goes as a whole.
  size_t LinkOrEmojiAt(std::string_view part) const;

  ChatMsgParam m_target;
  struct Link {
    std::string Name, Token;
  };
  List<Link> m_links;
  std::string m_sent;  // the beginning of the line that was sent, until the server has taken it
};
