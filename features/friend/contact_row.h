// One player in a list: his head, name, level, strength and since when he is away. A tap on the head shows his
// card.
#pragma once

#include "features/friend/friend_ui.h"
#include "game/friends/contacts_data.h"
#include "ui/player_head/player_head_item.h"
#include "ui/window/ui_loop_list.h"

struct ContactRow : Bound<ContactRow, ContactRowView, UILoopItemWidget<ContactRow>> {
  void BindMemberProperty() override;
  void ShowContact(const Ref<ContactsData>& data);

  Ref<ContactsData> m_data;

 private:
  void OnClickHead();
  Handle<PlayerHeadItem> m_playerHeadItem;
  Color m_nameColor;  // of the layout
};
