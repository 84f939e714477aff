/*
 * Fills one row of a contact list from its data and opens the player's details on a tap on his
 * head. BindMemberProperty must run first, as it makes the head and keeps the name's colour;
 * ShowContact may then run repeatedly on the same row.
 */
#include "features/friend/contact_row.h"

#include "game/friends/friend_mgr.h"
#include "game/text/text_config_mgr.h"
#include "ui/look/ui_sprite_helper.h"
#include "ui/style/ui_common_cfg.h"

void ContactRow::BindMemberProperty() {
  m_playerHeadItem = CreateWidget<PlayerHeadItem>(m_itemHead);
  m_nameColor = m_textName->Tint;
  m_playerHeadItem->BinkAction(Delegate<void()>::Of<&ContactRow::OnClickHead>(this));
  m_playerHeadItem->ActiveSex(false);  // it stands beside the name
}

void ContactRow::ShowContact(const Ref<ContactsData>& data) {
  // Kept for OnClickHead, which dereferences it.
  m_data = data;
  const net::CSRoleBaseShowData& role = *data->Role;
  m_playerHeadItem->SetContact(data->Role, false);
  UISpriteHelper::SetSprite(m_imgSex, UICommonCfg::GetSexIcon(role.Sex));
  m_textName->SetText(role.RoleName);
  // Takes back the special colour an earlier contact may have left, so it must come before the
  // IsBuyYueKa check.
  m_textName->Tint = m_nameColor;
  if (role.IsBuyYueKa == 1) UICommonCfg::SetRoleNameTXZColor(m_textName, true);
  m_textLv->SetText(NumberText(role.Level));
  m_textZhanLi->SetText(TextConfigMgr::Numdispose(role.FightVal));
  m_textState->SetText(
      data->isOnline ? Format("<color=#51742e>{0}</color>", G::R(20010122))
                     : Format("<color=#7c7c7c>{0}</color>", FriendMgr::DisplayOffLineTime(role.LastLogoutTime)));
}

void ContactRow::OnClickHead() { FriendMgr::ShowPlayerDetail(*m_data); }
