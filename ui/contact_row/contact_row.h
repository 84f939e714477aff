// One player in a list: his head, name, level and strength, and what can be said of him now. A tap on the head
// shows his card. Rows with buttons derive from it, in code and layout.
#pragma once

#include "game/friends/contacts_data.h"
#include "ui/contact_row/contact_row_ui.h"
#include "ui/player_head/player_head_item.h"
#include "ui/window/ui_loop_list.h"

struct ContactRow : Bound<ContactRow, ContactRowView, UILoopItemWidget<ContactRow>> {
  void BindMemberProperty() override;
  void ShowRole(const Ref<net::CSRoleBaseShowData>& role);
  void ShowContact(const Ref<ContactsData>& data);  // also since when he is away

  Ref<net::CSRoleBaseShowData> m_role;
  Ref<ContactsData> m_data;  // none after ShowRole
  Delegate<void()> OnCard;   // when his card opens

 private:
  void OnClickHead();
  Handle<PlayerHeadItem> m_playerHeadItem;
  Color m_nameColor;  // of the layout
};
