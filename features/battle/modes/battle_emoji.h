// Players of one battle send each other emoji: a picker, and a bubble over whoever has sent one.
#pragma once

#include "config/rows/chat.h"
#include "features/battle/modes/battle_modes_ui.h"
#include "ui/window/ui_event_item.h"
#include "ui/window/ui_window.h"

namespace net {
struct CSBattleZoneNotifyGif;
}

using EmojiRow = Ptr<const ResDef::MultiplayerExpressionConfig>;

struct BattleEmojiItem : Bound<BattleEmojiItem, BattleEmojiItemView, UIEventItem<BattleEmojiItem>> {
  void RegisterEvent() override;
  void Init(EmojiRow row);
  EmojiRow Row;

 private:
  void OnSelect(int32_t gifId) { m_goSelect->SetActive(Row && Row->GifID == gifId); }
};

struct BattleEmojiUI : Bound<BattleEmojiUI, BattleEmojiUIView, UIWindow> {
  ModalType GetModalType() override { return ModalType::TransparentHaveClose; }
  bool IsFixedUI() override { return true; }
  void OnCreate() override;

 private:
  void OnClickEmoji(Handle<BattleEmojiItem> item);
  std::vector<Handle<BattleEmojiItem>> m_listEmojiItem;
  double m_freeAt = 0;  // when the next one may be sent
};

struct BattleEmojiShowItem : Bound<BattleEmojiShowItem, BattleEmojiShowItemView, UIWindowWidget> {
  void RegisterEvent() override;
  void SetPlayer(bool isSelf);

 private:
  void RefreshData(Ref<net::CSBattleZoneNotifyGif> gif);
  void PlaceAbove(uint64_t roleId);
  bool m_isSelf = false;
};

// The button that opens the picker, and everybody's bubble.
struct BattleTeamUIWidget : Bound<BattleTeamUIWidget, BattleTeamUIWidgetView, UIWindowWidget> {
  void OnCreate() override;
  void OnClickChatBtn();

 private:
  std::vector<Handle<BattleEmojiShowItem>> m_emojiShowItems;
};
