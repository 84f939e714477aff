// The window with the stamina that friends have sent, and the one in which the player ends friendships.
#include "core/time/game_time.h"
#include "features/social/friends/friend_pages.h"
#include "game/chat/chat_sys.h"
#include "game/event/IChatUI.h"
#include "game/event/IFriendUI.h"
#include "game/friends/friend_cfg_mgr.h"
#include "game/friends/friend_mgr.h"
#include "game/friends/friend_net_msg_mgr.h"
#include "game/text/text_config_mgr.h"
#include "game/text/tips.h"

void FriendTiLiItem::RegisterEvent() {
  AddUIEvent<&FriendTiLiItem::RefreshRedNode>(IChatUI_Event::OnPrivateChatUpdate);
}

void FriendTiLiItem::RefreshData(const Ref<ContactsData>& data) {
  ShowContact(data);
  m_textGet->SetText(Format("x{0}", FriendCfgMgr::Instance().GetSendTiLiVal()));
  RefreshRedNode();
}

void FriendTiLiItem::RefreshRedNode() {
  m_goRedNode->SetActive(m_data && ChatSys::Instance().HasUnReadPrivateChatData(m_data->roleId()));
}

void FriendTiLiItem::OnClickGetBtn() { FriendNetMsgMgr::Instance().FriendGetTiliReq(m_data->roleId(), false); }

void FriendTiLiPage::RegisterEvent() {
  AddUIEvent<&FriendTiLiPage::RefreshPage>(IFriendUI_Event::UpdateFriendTiLIData);
  AddUIEvent<&FriendTiLiPage::RefreshPage>(IFriendUI_Event::UpdateFriendData);
}

void FriendTiLiPage::OnCreate() {
  m_list = CreateWidget<UILoopListViewWidget<FriendTiLiItem>>(Handle<Node>(m_scrollFriendList->GetNode()));
  RefreshPage();
}

void FriendTiLiPage::RefreshPage() {
  const ContactList& gifts = FriendMgr::Instance().GetFriendTiLiData();
  uint32_t left = FriendMgr::Instance().CanReceiveTiLiCnt();
  m_list->ShowAll(gifts, &FriendTiLiItem::RefreshData);
  m_imgNoListTips->SetActive(gifts.empty());
  m_textCanReceiveNum->SetActive(!gifts.empty());
  m_textCanReceiveNum->SetText(G::R(20160030, left));
  bool canReceive = !gifts.empty() && left > 0;
  m_btnOneKeyReceive->SetActive(canReceive);
  m_btnNotActiveOneKey->SetActive(!canReceive);
}

void FriendTiLiPage::OnClickOneKeyReceiveBtn() {
  constexpr float kPause = 4;
  if (GameTime::time < m_lastPress + kPause) return;
  m_lastPress = GameTime::time;
  FriendNetMsgMgr::Instance().FriendGetTiliReq(0, true);
}

// --- Ending friendships

void FriendDeleteItem::RefreshData(const Ref<ContactsData>& data, List<uint64_t>& ticked) {
  ShowContact(data);
  m_needDeleteList = &ticked;
  m_toggleDelete->SetIsOnSilently(ticked.Contains(data->roleId()));
}

void FriendDeleteItem::Tick(bool isOn) {
  if (!m_needDeleteList) return;
  m_needDeleteList->Remove(m_data->roleId());
  if (isOn) m_needDeleteList->push_back(m_data->roleId());
  m_toggleDelete->SetIsOnSilently(isOn);
}

void FriendDeleteUI::RegisterEvent() { AddUIEvent<&FriendDeleteUI::RefreshUI>(IFriendUI_Event::UpdateFriendData); }

void FriendDeleteUI::OnCreate() {
  m_list = CreateWidget<UILoopListViewWidget<FriendDeleteItem>>(Handle<Node>(m_scrollFriendList->GetNode()));
  RefreshUI();
}

void FriendDeleteUI::RefreshUI() {
  const ContactList& friends = FriendMgr::Instance().GetFriendListData();
  m_list->ShowAll(friends, [this](FriendDeleteItem& row, const Ref<ContactsData>& data) {
    row.RefreshData(data, m_needDeleteRoleId);
  });
  m_goEmptyTips->SetActive(friends.empty());
}

// Selects the friends that were in sight so far, not the whole list. The next tap leaves nobody selected, not even
// out of sight.
void FriendDeleteUI::OnClickSelectAllBtn() {
  m_isDeleteAll = m_needDeleteRoleId.empty() || !m_isDeleteAll;
  if (!m_isDeleteAll) m_needDeleteRoleId.clear();
  for (Handle<FriendDeleteItem> row : m_list->GetItemList()) row->Tick(m_isDeleteAll);
}

void FriendDeleteUI::OnClickOneKeyDeleteBtn() {
  if (m_needDeleteRoleId.empty()) return ShowTip(21108031);
  FriendNetMsgMgr::Instance().SendDeleteFriendReq(m_needDeleteRoleId);
  m_needDeleteRoleId.clear();
  RefreshUI();
}
