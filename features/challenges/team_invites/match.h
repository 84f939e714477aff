// Looking for a partner whom the server finds.
#pragma once

#include "engine/frame/stand_still.h"
#include "features/challenges/team_invites/alarm.h"
#include "features/challenges/team_invites/team_invites_ui.h"
#include "ui/player_head/player_head_item.h"
#include "ui/window/ui_window.h"

struct UIActorWidget;
namespace net {
struct CSNotifyMatchSucc;
struct ProtoResult;
}  // namespace net

struct TeamMatchUI : Bound<TeamMatchUI, TeamMatchUIView, UIWindow> {
  void RegisterEvent() override;
  void OnCreate() override;
  void OnDestroy() override;  // however the window is closed, the search ends
  void InitUI(uint32_t chapterID);
  void InitError(uint32_t chapterID, const std::string& error);
  void OnClickCancelBtn() { Close(); }
  void OnClickReMatchBtn();

 private:
  void ShowChapter(uint32_t chapterID);
  void SetMatchState(bool isMatching);
  void OnMatchFail(Ref<net::ProtoResult> result);
  void OnMatchSucc();
  void OnNewLogin();
  void OnTeam();

  bool m_isMatching = false;
  uint32_t m_chapterID = 0;
};

struct TeamMatchSuccessUIItem : Bound<TeamMatchSuccessUIItem, TeamMatchSuccessUIItemView, UIWindowWidget> {
  void BindMemberProperty() override;
  void InitItem(const Ref<net::CSRoleBaseShowData>& player);

 private:
  Handle<PlayerHeadItem> m_head;
  Handle<UIActorWidget> m_figure;
};

// Both players. The battle is confirmed after a moment, without a tap.
struct TeamMatchSuccessUI : Bound<TeamMatchSuccessUI, TeamMatchSuccessUIView, UIWindow> {
  void BindMemberProperty() override;
  void RegisterEvent() override;
  void OnCreate() override;
  void OnUpdate() override;
  void OnDestroy() override { LetMusicReturn(); }
  void InitUI(const Ref<net::CSNotifyMatchSucc>& notify);

 private:
  void OnMatchFail(Ref<net::ProtoResult> result);
  void OnTeam();
  void LetMusicReturn();

  Handle<TeamMatchSuccessUIItem> m_own;
  Handle<TeamMatchSuccessUIItem> m_other;
  uint32_t m_chapterID = 0;
  uint64_t m_found = 0;  // the partner's role
  uint32_t m_sound = 0;  // the sound that plays; 0: none could be played
  bool m_isMusicOut = false;
  Alarm m_confirm;
  Alarm m_close;
  double m_lastUpdate = OutsideTime();
};
