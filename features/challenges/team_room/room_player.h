// A place in a room for two: the player there and what can be done with him, or the ways to fill the place.
#pragma once

#include "features/challenges/team_room/team_room_ui.h"
#include "game/team/team_sys.h"
#include "ui/window/ui_window_widget.h"

class TeamworkBaseUI;
struct UIActorWidget;
namespace net {
struct CSRoleBaseShowData;
}

// What a tap on the partner offers, for a few seconds.
struct TeamworkPlayerInfoGroup : Bound<TeamworkPlayerInfoGroup, TeamworkPlayerInfoGroupView, UIWindowWidget> {
  void Toggle();
  void InitInfo(const Ref<net::CSRoleBaseShowData>& role);

  void OnClickInfoBtn();
  void OnClickAddFriendBtn();
  void OnClickPrivateChatBtn();
  void OnClickHideBtn() { Toggle(); }

 private:
  Ref<net::CSRoleBaseShowData> m_role;
  Handle<GameTimer> m_hideTimer;
};

struct TeamworkPlayerItem : Bound<TeamworkPlayerItem, TeamworkPlayerItemView, UIWindowWidget> {
  void BindMemberProperty() override;
  void RegisterEvent() override;
  using UIWindowBase::Show;
  void Show(const TeamSys::Player& player);
  void ShowScore(bool isShown) { m_goScoreShow->SetActive(isShown); }
  bool IsCaptain() const;

  void OnClickInviteBtn();
  void OnClickOneClickInviteBtn();
  void OnClickMatchBtn();
  void OnClickClickInfoBtn();
  void OnClickIsXiaKeBtn();
  void OnClickUrgeBtn();
  void OnClickKickBtn();
  void OnClickQuitBtn();

 private:
  TeamworkBaseUI& Room() const;
  const net::CSRoleBaseShowData& Role() const;
  bool IsSelf() const;
  bool MayInvite() const;  // false, after telling the player why not
  void ShowFigure();
  void ShowMarks();
  void ShowLimit();
  void ShowRecruitWait();
  void Kick(uint64_t role);
  void Quit();

  TeamSys::Player m_player;
  Handle<UIActorWidget> m_figure;
  Handle<TeamworkPlayerInfoGroup> m_infoGroup;
};
