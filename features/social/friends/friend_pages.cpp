#include "features/social/friends/friend_pages.h"

#include "features/social/friends/friend_windows.h"
#include "game/chat/chat_data.h"
#include "game/chat/chat_sys.h"
#include "game/event/IChatUI.h"
#include "game/event/IFriendUI.h"
#include "game/friends/friend_cfg_mgr.h"
#include "game/friends/friend_mgr.h"
#include "game/friends/friend_net_msg_mgr.h"
#include "game/player/actor_helper.h"
#include "game/text/text_config_mgr.h"
#include "ui/tabs/switch_page_mgr.h"
#include "ui/window/typed_text.h"
#include "ui/window/ui_sys.h"

namespace {
FriendMgr& Friends() { return FriendMgr::Instance(); }
FriendNetMsgMgr& Ask() { return FriendNetMsgMgr::Instance(); }
}  // namespace

// --- Friends

void FriendListItem::RegisterEvent() {
  AddUIEvent<&FriendListItem::RefreshRedNode>(IChatUI_Event::OnPrivateChatUpdate);
}

void FriendListItem::RefreshData(const Ref<ContactsData>& data) {
  ShowContact(data);
  bool canGive = data->sendCnt < FriendCfgMgr::Instance().GetMaxSendTiLiCnt();
  m_btnGive->SetActive(canGive);
  m_btnNoGive->SetActive(!canGive);
  RefreshRedNode();
}

void FriendListItem::RefreshRedNode() {
  m_tfRedPoint->SetActive(m_data && ChatSys::Instance().HasUnReadPrivateChatData(m_data->roleId()));
}

void FriendListItem::OnClickGiveBtn() { Ask().FriendSendTiliReq(m_data->roleId(), false); }

void FriendListItem::OnClickChatBtn() {
  const net::CSRoleBaseShowData& role = *m_data->Role;
  if (ActorHelper::IsSelfRoleId(role.RoleID)) return;
  GameEvent::Get<IChatUI>().CreatePrivateChatChannal(ChatPartner(role));
}

void FriendListPage::RegisterEvent() {
  AddUIEvent<&FriendListPage::RefreshPage>(IFriendUI_Event::UpdateFriendData);
  AddUIEvent<&FriendListPage::RefreshPage>(IFriendUI_Event::UpdateFriendTiLIData);
}

void FriendListPage::OnCreate() {
  m_list = CreateWidget<UILoopListViewWidget<FriendListItem>>(Handle<Node>(m_scrollFriendList->GetNode()));
  RefreshPage();
}

// Friends who have written come first.
void FriendListPage::RefreshPage() {
  ContactList friends = Friends().GetFriendListData();
  std::stable_partition(friends.begin(), friends.end(), [](const auto& each) {
    return ChatSys::Instance().HasUnReadPrivateChatData(each->roleId());
  });
  m_list->ShowAll(friends, &FriendListItem::RefreshData);
  m_imgNoFriend->SetActive(friends.empty());
  m_textFriendCnt->SetText(G::R(20160024, friends.Count(), FriendCfgMgr::Instance().GetFriendMaxLimitCnt()));
  uint32_t left = Friends().SendLeftToday();
  m_textGiveCnt->SetText(G::R(left == 0 ? 20160027 : 20160026, left));
  bool canGive = Friends().CanSendTiLiCnt() > 0;
  m_btnOneKeyGive->SetActive(canGive);
  m_btnDisabledOneKeyGive->SetActive(!canGive);
  m_tfRedPoint->SetActive(Friends().CheckTiLiRedNode());
}

void FriendListPage::OnClickFindBtn() {
  m_curSwitchPageMgr->SwichPage(static_cast<int32_t>(FriendUITabType::Add));
}
void FriendListPage::OnClickDelBtn() { UISys::Mgr().ShowWindowAsync<FriendDeleteUI>(); }
void FriendListPage::OnClickOneKeyGiveBtn() { Ask().FriendSendTiliReq(0, true); }
void FriendListPage::OnClickReceiveTiLiBtn() { UISys::Mgr().ShowWindowAsync<FriendTiLiPage>(); }

// --- Applications

void FriendApplyItem::OnClickNoBtn() {
  Ask().HandleFriendAddReq(m_data->roleId(), net::ApplyProcEnum::APPLY_PROC_REFUSE);
}
void FriendApplyItem::OnClickYesBtn() {
  Ask().HandleFriendAddReq(m_data->roleId(), net::ApplyProcEnum::APPLY_PROC_PASS);
}

void FriendApplyPage::RegisterEvent() {
  AddUIEvent<&FriendApplyPage::UpdateApplyList>(IFriendUI_Event::UpdateFriendData);
}

void FriendApplyPage::OnCreate() {
  m_list = CreateWidget<UILoopListViewWidget<FriendApplyItem>>(Handle<Node>(m_scrollFriendList->GetNode()));
  UpdateApplyList();
}

void FriendApplyPage::UpdateApplyList() {
  const ContactList& players = Friends().GetFriendApplyData();
  m_list->ShowAll(players, &FriendApplyItem::ShowContact);
  m_imgNoList->SetActive(players.empty());
}

void FriendApplyPage::OnClickRefuseAllBtn() {
  Ask().HandleFriendAddReq(0, net::ApplyProcEnum::APPLY_PROC_ALLREFUSE);
}
void FriendApplyPage::OnClickAcceptAllBtn() {
  Ask().HandleFriendAddReq(0, net::ApplyProcEnum::APPLY_PROC_ALLPASS);
}

// --- New friends

void FriendAddItem::RefreshData(const Ref<ContactsData>& data) {
  Show(true);
  ShowContact(data);
  ChangeBtnState(false);
}

void FriendAddItem::ChangeBtnState(bool isAsked) {
  m_btnAdd->SetActive(!isAsked);
  m_btnAlreadyAdd->SetActive(isAsked);
}

void FriendAddItem::OnClickAddBtn() {
  const uint64_t role = m_data->roleId();
  if (!ActorHelper::IsSelfRoleId(role)) ChangeBtnState(true);
  // The row may show another player by the time of the answer.
  Ask().FriendAddReq(role, Delegate<void()>::Fn(this, [this, role] {
                       if (m_data->roleId() == role) ChangeBtnState(false);
                     }));
}

bool FriendAddItem::HasAccepted() const {
  return m_btnAlreadyAdd->GetNode()->ActiveSelf() && Friends().IsFriend(m_data->roleId());
}

void FriendAddPage::RegisterEvent() {
  LetHostCheck(*m_inputName);
  m_inputName->OnEnter.Add<&FriendAddPage::OnClickSearchBtn>(this);
  AddUIEvent<&FriendAddPage::RefreshPage>(IFriendUI_Event::UpdateRecommonFriend);
  AddUIEvent<&FriendAddPage::UpdateSearchData>(IFriendUI_Event::UpdateSearchData);
  AddUIEvent<&FriendAddPage::RefreshApplyRed>(IFriendUI_Event::UpdateFriendData);
  AddUIEvent<&FriendAddPage::LeaveOutNewFriends>(IFriendUI_Event::UpdateFriendData);
}

void FriendAddPage::OnCreate() {
  RefreshPage();
  RefreshApplyRed();
}

// Those who have accepted since they were recommended aren't offered again.
void FriendAddPage::RefreshPage() {
  ContactList players = Friends().GetFindData();
  std::erase_if(players, [](const auto& player) { return Friends().IsFriend(player->roleId()); });
  Show(players);
}
void FriendAddPage::LeaveOutNewFriends() {
  for (const auto& row : m_friendAddItems) {
    if (row->HasAccepted()) row->Show(false);
  }
  m_imgNoList->SetActive(std::ranges::none_of(m_friendAddItems, [](const auto& row) { return row->Visible(); }));
}
void FriendAddPage::RefreshApplyRed() { m_tfRedPoint->SetActive(Friends().CheckApplyRedNote()); }

void FriendAddPage::UpdateSearchData(Ref<FriendSearchResultData> data) { Show(data->m_dataList); }

void FriendAddPage::Show(const ContactList& players) {
  m_imgNoList->SetActive(players.empty());
  ShowAll(m_friendAddItems, players, m_tfAddNode, &FriendAddItem::RefreshData);
}

void FriendAddPage::OnClickSearchBtn() {
  if (!m_inputName->GetText().empty()) Ask().FriendSearchReq(m_inputName->GetText());
}
void FriendAddPage::OnClickRefreshBtn() { Ask().FriendReCommendReq(); }
void FriendAddPage::OnClickApplyListBtn() {
  m_curSwitchPageMgr->SwichPage(static_cast<int32_t>(FriendUITabType::Apply));
}

// --- Blocked players

void FriendBlackItem::OnClickDeleteBtn() { Ask().FriendDelBlackReq(m_data->roleId()); }

void FriendBlackPage::RegisterEvent() {
  AddUIEvent<&FriendBlackPage::RefreshBlackList>(IFriendUI_Event::UpdateFriendData);
}

void FriendBlackPage::OnCreate() {
  m_list = CreateWidget<UILoopListViewWidget<FriendBlackItem>>(Handle<Node>(m_scrollFriendList->GetNode()));
  RefreshBlackList();
}

void FriendBlackPage::RefreshBlackList() {
  const ContactList& players = Friends().GetFriendBlackData();
  m_list->ShowAll(players, &FriendBlackItem::ShowContact);
  m_imgNoBlack->SetActive(players.empty());
  m_textBlackCnt->SetText(G::R(21001100, players.Count(), FriendCfgMgr::Instance().GetFriendMaxLimitCnt()));
}
