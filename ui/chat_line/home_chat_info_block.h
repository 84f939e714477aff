// The newest message in one line, for pages of the main screen. A tap opens the chat where it was said.
#pragma once

#include "game/chat/chat_data.h"
#include "ui/chat_line/chat_line_ui.h"
#include "ui/window/ui_event_item.h"

struct HomeChatInfoBlock : Bound<HomeChatInfoBlock, HomeChatInfoBlockView, UIEventItem<HomeChatInfoBlock>> {
  void BindMemberProperty() override { BindClickEvent<&HomeChatInfoBlock::OnClick>(this); }
  void RegisterEvent() override;
  void OnCreate() override;
  void OnUpdate() override;

 private:
  void UpdateInfo();
  void RefreshFestivalIcon();
  void OnClick(Handle<HomeChatInfoBlock>);
  Ref<ChatData> m_newest;  // none: nobody has spoken
};
