// The pages of the friend window, and the two windows that open from the first one.
#pragma once

#include "features/social/friends/friend_ui.h"
#include "ui/contact_row/contact_row.h"
#include "ui/tabs/child_page_base.h"
#include "ui/window/ui_window.h"

struct FriendListItem : Bound<FriendListItem, FriendListItemView, ContactRow> {
  void RegisterEvent() override;
  void RefreshData(const Ref<ContactsData>& data);
  void OnClickGiveBtn();
  void OnClickChatBtn();

 private:
  void RefreshRedNode();
};

struct FriendListPage : Bound<FriendListPage, FriendListPageView, ChildPageBase> {
  void RegisterEvent() override;
  void OnCreate() override;
  void OnClickFindBtn();
  void OnClickDelBtn();
  void OnClickOneKeyGiveBtn();
  void OnClickReceiveTiLiBtn();

 private:
  void RefreshPage();
  Handle<UILoopListViewWidget<FriendListItem>> m_list;
};

struct FriendApplyItem : Bound<FriendApplyItem, FriendApplyItemView, ContactRow> {
  void OnClickNoBtn();
  void OnClickYesBtn();
};

struct FriendApplyPage : Bound<FriendApplyPage, FriendApplyPageView, ChildPageBase> {
  void RegisterEvent() override;
  void OnCreate() override;
  void OnClickRefuseAllBtn();
  void OnClickAcceptAllBtn();

 private:
  void UpdateApplyList();
  Handle<UILoopListViewWidget<FriendApplyItem>> m_list;
};

struct FriendAddItem : Bound<FriendAddItem, FriendAddItemView, ContactRow> {
  void RefreshData(const Ref<ContactsData>& data);
  bool HasAccepted() const;  // since the player has asked him here
  void OnClickAddBtn();

 private:
  void ChangeBtnState(bool isAsked);
};

struct FriendAddPage : Bound<FriendAddPage, FriendAddPageView, ChildPageBase> {
  void RegisterEvent() override;
  void OnCreate() override;
  void OnClickSearchBtn();
  void OnClickRefreshBtn();
  void OnClickApplyListBtn();

 private:
  void RefreshPage();
  void RefreshApplyRed();
  void LeaveOutNewFriends();
  void UpdateSearchData(Ref<FriendSearchResultData> data);
  void Show(const ContactList& players);
  std::vector<Handle<FriendAddItem>> m_friendAddItems;
};

struct FriendBlackItem : Bound<FriendBlackItem, FriendBlackItemView, ContactRow> {
  void OnClickDeleteBtn();
};

struct FriendBlackPage : Bound<FriendBlackPage, FriendBlackPageView, ChildPageBase> {
  void RegisterEvent() override;
  void OnCreate() override;

 private:
  void RefreshBlackList();
  Handle<UILoopListViewWidget<FriendBlackItem>> m_list;
};

struct FriendTiLiItem : Bound<FriendTiLiItem, FriendTiLiItemView, ContactRow> {
  void RegisterEvent() override;
  void RefreshData(const Ref<ContactsData>& data);
  void OnClickGetBtn();

 private:
  void RefreshRedNode();
};

struct FriendTiLiPage : Bound<FriendTiLiPage, FriendTiLiPageView, UIWindow> {
  ModalType GetModalType() override { return ModalType::NormalHaveClose; }
  void RegisterEvent() override;
  void OnCreate() override;
  void OnClickOneKeyReceiveBtn();

 private:
  void RefreshPage();
  Handle<UILoopListViewWidget<FriendTiLiItem>> m_list;
  double m_lastPress = -1000;  // game time
};

struct FriendDeleteItem : Bound<FriendDeleteItem, FriendDeleteItemView, ContactRow> {
  void RefreshData(const Ref<ContactsData>& data, List<uint64_t>& ticked);
  void Tick(bool isOn);
  void OnToggleDeleteChange(bool isOn) { Tick(isOn); }

 private:
  List<uint64_t>* m_needDeleteList = nullptr;  // belongs to the window
};

struct FriendDeleteUI : Bound<FriendDeleteUI, FriendDeleteUIView, UIWindow> {
  ModalType GetModalType() override { return ModalType::NormalType; }
  void RegisterEvent() override;
  void OnCreate() override;
  void OnClickSelectAllBtn();
  void OnClickOneKeyDeleteBtn();

 private:
  void RefreshUI();
  Handle<UILoopListViewWidget<FriendDeleteItem>> m_list;
  List<uint64_t> m_needDeleteRoleId;
  bool m_isDeleteAll = false;
};
