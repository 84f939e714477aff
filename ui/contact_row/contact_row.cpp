#include "ui/contact_row/contact_row.h"

#include "game/friends/friend_mgr.h"
#include "game/text/text_config_mgr.h"
#include "ui/look/ui_sprite_helper.h"
#include "ui/ranking/ranked_player.h"
#include "ui/style/house.h"
#include "ui/style/ui_common_cfg.h"

void ContactRow::BindMemberProperty() {
  m_playerHeadItem = CreateWidget<PlayerHeadItem>(m_itemHead);
  m_nameColor = m_textName->Tint;
  m_playerHeadItem->BinkAction(Delegate<void()>::Of<&ContactRow::OnClickHead>(this));
  m_playerHeadItem->ActiveSex(false);  // the sign of his sex stands beside his name
}

void ContactRow::ShowRole(const Ref<net::CSRoleBaseShowData>& role) {
  m_role = role;
  m_data = nullptr;
  if (LoopItem) LoopItem->About = role->RoleID;
  m_playerHeadItem->SetContact(role, false);
  UISpriteHelper::SetSprite(m_imgSex, UICommonCfg::GetSexIcon(role->Sex));
  m_textName->SetText(role->RoleName);
  m_textName->Tint = m_nameColor;
  if (role->IsBuyYueKa == 1) UICommonCfg::SetRoleNameTXZColor(m_textName, true);
  m_textLv->SetText(NumberText(role->Level));
  m_textZhanLi->SetText(TextConfigMgr::Numdispose(role->FightVal));
}

void ContactRow::ShowContact(const Ref<ContactsData>& data) {
  ShowRole(data->Role);
  m_data = data;
  m_textState->SetText(data->isOnline
                           ? Colored(House::Enough, G::R(20010122))
                           : Colored(House::Done, FriendMgr::DisplayOffLineTime(data->Role->LastLogoutTime)));
}

void ContactRow::OnClickHead() {
  if (ShowRankedPlayer(*m_role, {.Own = texts::kThatIsYou, .Robot = 20360117}) && OnCard) OnCard();
}
