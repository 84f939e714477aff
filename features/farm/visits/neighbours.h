// The players whose farms can be visited: friends to help, neighbours to steal from, and friends who have asked
// for help.
#pragma once

#include "features/farm/visits/farm_player_row.h"
#include "game/farm/farm_friends.h"
#include "ui/tabs/switch_page_mgr.h"
#include "ui/window/ui_window.h"

// The fixed underlying type lets this header use the enum without its values; it must match the
// full definition.
enum class HomeNeighboursUIPageType : int32_t;

// Draws itself on creation and on data events. Being shown sends no request; the player has to tap
// refresh for that.
struct HomeFriendPage : Bound<HomeFriendPage, HomeFriendPageView, ChildPageBase> {
  void BindMemberProperty() override;
  void RegisterEvent() override;
  void OnCreate() override { RefreshPage(); }
  void OnClickRefreshBtn();
  void OnClickOneKeyAssistReqBtn();

 private:
  void RefreshPage();
  void RefreshLeftCD();

  Handle<UILoopListViewWidget<FarmPlayerRow>> m_friends;
};

struct HomeNeighboursGroup : Bound<HomeNeighboursGroup, HomeNeighboursGroupView, UIWindowWidget> {
  void ShowGroup(int32_t titleId, const List<FarmFriends::Farm>& neighbours);

 private:
  // Kept between calls, so ShowAll works on the same rows each time the group is filled.
  std::vector<Handle<FarmPlayerRow>> m_rows;
};

// Unlike the friends' page, this one asks the server each time it is shown, provided that stealing
// is open.
struct HomeNeighboursPage : Bound<HomeNeighboursPage, HomeNeighboursPageView, ChildPageBase> {
  void BindMemberProperty() override;
  void RegisterEvent() override;
  void OnPageShowed(int32_t oldShowType, int32_t newShowType) override;
  // The three buttons share one place and one action; which of them is visible is up to
  // RefreshPrice.
  void OnClickFreeBtn() { AskForOthers(); }
  void OnClickCDBtn() { AskForOthers(); }
  void OnClickCostBtn() { AskForOthers(); }
  void OnClickStealItemBtn();

 private:
  void AskForOthers();
  void OnLineIsBack();
  void RefreshPage();
  void RefreshPrice();

  Handle<HomeNeighboursGroup> m_goodGroup;  // neighbours that the server has chosen
  Handle<HomeNeighboursGroup> m_badGroup;   // neighbours who have stolen from the player
};

struct HomeNeighboursUI : Bound<HomeNeighboursUI, HomeNeighboursUIView, UIWindow> {
  ModalType GetModalType() override { return ModalType::NormalHaveClose; }
  void BindMemberProperty() override;
  void RegisterEvent() override;
  void OnCreate() override;
  void InitUI(HomeNeighboursUIPageType page);

 private:
  void OnSwitchPage(int32_t oldPage, int32_t newPage);
  void RefreshStrangerRed();

  Ref<SwitchPageMgr> m_pages;
  // Written by OnSwitchPage alone, after a switch is allowed. A refused switch relies on finding
  // the old page here.
  int32_t m_page = 0;  // the page that the player may see
};

// Takes its friends from the valid invitations, so a friend without one does not appear even if he
// could be helped.
struct HomeFriendHelpInvitationUI : Bound<HomeFriendHelpInvitationUI, HomeFriendHelpInvitationUIView, UIWindow> {
  ModalType GetModalType() override { return ModalType::NormalHaveClose; }
  void BindMemberProperty() override;
  void RegisterEvent() override;
  void OnCreate() override;

 private:
  void RefreshAll();

  Handle<UILoopListViewWidget<FarmPlayerRow>> m_friends;
};
