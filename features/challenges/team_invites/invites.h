// Who invites whom into a room for two.
#pragma once

#include "features/challenges/team_invites/alarm.h"
#include "features/challenges/team_invites/team_invites_ui.h"
#include "ui/contact_row/contact_row.h"
#include "ui/tabs/switch_tab_item.h"
#include "ui/window/ui_window.h"

struct TeamInviteData;
namespace net {
enum class InvitePlayerType : int32_t;
}

// --- the player invites others

struct InviteFriendUIItem : Bound<InviteFriendUIItem, InviteFriendUIItemView, ContactRow> {
  void InitBase(const Ref<TeamInviteData>& player);
  void OnClickInviteBtn();

 private:
  Ref<TeamInviteData> m_player;
};

struct InviteFriendUI : Bound<InviteFriendUI, InviteFriendUIView, UIWindow> {
  ModalType GetModalType() override { return ModalType::NormalHaveClose; }
  void BindMemberProperty() override;
  void RegisterEvent() override;
  void OnCreate() override;
  void OnDestroy() override;

  void UpdateInfo(int32_t chapterId, int32_t difficultType);
  void OnClickOneClickBtn() { Ask(true); }
  void OnClickRefreshBtn() { Ask(false); }

 private:
  void OnTab(Handle<SwitchTabItem> tab);
  void Ask(bool invitesAll);
  void RefreshListView();
  void OnOneClickBtnCD();
  void OnRefreshBtnCD();

  Handle<UILoopListViewWidget<InviteFriendUIItem>> m_players;
  std::vector<Handle<SwitchTabItem>> m_tabs;
  net::InvitePlayerType m_type{};
  int32_t m_chapterId = 0;
  int32_t m_difficult = 0;
};

// --- others invite the player

struct MainInvitePlayerItem : Bound<MainInvitePlayerItem, MainInvitePlayerItemView, ContactRow> {
  void Init(const Ref<TeamInviteData>& invite);
  void OnClickNoBtn();
  void OnClickYesBtn();

 private:
  Ref<TeamInviteData> m_invite;
};

// Two buttons at the edge of the screen: invitations that wait, and the way back to the team. The first tap brings
// one out, the second one acts.
struct MainInviteTipUI : Bound<MainInviteTipUI, MainInviteTipUIView, UIWindow> {
  UIWindowType GetWindowType() override { return UIWindowType::WindowTop; }
  ModalType GetModalType() override { return ModalType::NoneType; }
  bool IsFixedUI() override { return !IsListShown(); }
  void BindMemberProperty() override;
  void RegisterEvent() override;
  void OnCreate() override;
  void OnUpdate() override;
  void OnDestroy() override;

  void RefreshUI();
  void SetDisplayUI(bool isOn);
  bool IsListShown() const { return m_goPanel->Active(); }
  void OnClickInviteTipsBtn();
  void OnClickBackTeamBtn();
  void OnClickClosePanelBtn() { SetMainPopUpUIActive(false); }
  void OnToggleRefuseChange(bool isOn);

 private:
  void SetMainPopUpUIActive(bool isOn);
  void RefreshBackToTeamBtnStatus(bool isOn);
  bool IsOut(Handle<Node> button, float restingX);

  Handle<UILoopListViewWidget<MainInvitePlayerItem>> m_invites;
  int32_t m_mostInvites = 0;  // since the window opened
  Handle<Node> m_coming;      // the button that slides out now
  Handle<Node> m_out;         // the button that is out
  float m_restingX = 0;       // the place to which that button goes back
  Alarm m_shrink;
  Alarm m_close;
};

// The player is in a room with his partner: he needs no way there, and isn't disturbed.
bool IsWithPartner();
// What a player gets for helping, which both windows tell.
std::string TeamHelpHint();
