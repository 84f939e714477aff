// Invitations from others, on every main screen.
#include <utility>

#include "config/rows/chapter.h"
#include "core/time/game_time.h"
#include "engine/motion/tween.h"
#include "engine/ui/canvas.h"
#include "engine/ui/input.h"
#include "engine/ui/keys.h"
#include "features/challenges/team_invites/invites.h"
#include "game/event/ITeamLogic.h"
#include "game/event/game_event.h"
#include "game/friends/friend_mgr.h"
#include "game/player/features.h"
#include "game/tables/level_cfg_mgr.h"
#include "game/team/team_sys.h"
#include "game/team/teamwork_net_mgr.h"
#include "game/text/param_config_mgr.h"
#include "game/text/text_config_mgr.h"
#include "proto/level.h"
#include "proto/team_room.h"
#include "ui/window/ui_sys.h"

namespace {
// From the right edge of the screen. What shows of them at rest lies over the frames of other windows.
constexpr float kTipsRest = 80, kTeamRest = 48, kOut = -97;
constexpr float kSlide = 0.2f;  // seconds

// The card of a player would open below this window, so the panel closes first.
void HidePanel() {
  if (const auto window = UISys::Mgr().GetWindow<MainInviteTipUI>()) window->OnClickClosePanelBtn();
}

// Invitations would cover what a guide points at, or the field of the small game, and lead away from there. Who
// has a partner goes on in his room.
bool MustWait() {
  const bool isPlaying = UISys::Mgr().GetUIWindowByType("MiniGameRoot") && !Team().IsCurRoomHasOtherPlayers();
  return isPlaying || Features().IsGuided();
}
}  // namespace

bool IsWithPartner() { return Team().CheckIsOnTeamRoomUI() && Team().IsCurRoomHasOtherPlayers(); }

// --- an invitation

void MainInvitePlayerItem::Init(const Ref<TeamInviteData>& invite) {
  m_invite = invite;
  OnCard = Delegate<void()>::Fn(this, &HidePanel);
  ShowRole(invite->Notify->InviteRoleBaseData);
  m_goFriendTag->SetActive(FriendMgr::Instance().IsFriend(invite->RoleId));
  const auto chapter = LevelTables().GetChapterCfg(invite->Notify->Chapter->ChapterID);
  m_textState->SetText(chapter ? chapter->Name : "");
}
void MainInvitePlayerItem::OnClickNoBtn() {
  if (Team().GetAllInvites().Count() == 1) HidePanel();  // he knows that it closes, and may tap below it at once
  TeamworkNetMgr::Instance().SendRefuseInvitedReq(m_role->RoleID, m_role->Uin);
}
void MainInvitePlayerItem::OnClickYesBtn() { TeamworkNetMgr::Instance().SendAcceptInvitedReq(*m_invite); }

// --- the window

void MainInviteTipUI::BindMemberProperty() {
  m_invites = CreateWidget<UILoopListViewWidget<MainInvitePlayerItem>>(m_scrollInvites->GetNode());
}
void MainInviteTipUI::RegisterEvent() {
  AddUIEvent<&MainInviteTipUI::RefreshUI>(ITeamLogic_Event::OnInviteInfoChange);
  AddUIEvent<&MainInviteTipUI::RefreshUI>(ITeamLogic_Event::OnInviteTimeChange);
}
void MainInviteTipUI::OnCreate() {
  m_textHint->SetText(TeamHelpHint());
  SetMainPopUpUIActive(false);
  RefreshUI();
}
void MainInviteTipUI::OnUpdate() {
  const bool waits = MustWait();
  CanvasGroup& all = m_go->GetOrAdd<CanvasGroup>();
  all.Alpha = waits ? 0 : 1;
  all.BlocksTaps = !waits;
  if (waits) return;
  const float passed = GameTime::unscaledDeltaTime;
  if (m_shrink.IsDue(passed) && m_out) {
    Tween::MoveLocalX(std::exchange(m_out, nullptr).Get(), m_restingX, kSlide).Unscaled().Start();
  }
  const bool isAway = Keys::WasPressed(Key::K) && !Input::Edited();  // not while the player writes
  if (m_close.IsDue(passed) || isAway) Close();
}
// The list may close by itself just when he answers: then his tap doesn't hit what lies below, such as an offer of
// the shop. Other windows that show invitations look at them again.
void MainInviteTipUI::OnDestroy() {
  const bool isSeen = IsListShown() && !MustWait();
  if (const auto below = UISys::Mgr().GetWindowInReach(); below && isSeen) below->ShowsNews();
  GameEvent::Get<ITeamLogic>().OnInviteTimeChange();
}

void MainInviteTipUI::RefreshUI() {
  constexpr int32_t kInvitations = 20360118;
  TeamSys::Invites invites;
  for (const auto& [role, invite] : Team().GetAllInvites()) invites.push_back(invite);
  m_invites->ShowAll(invites, &MainInvitePlayerItem::Init);
  if (invites.Count() > m_mostInvites) {
    m_mostInvites = invites.Count();
    m_close.Left = ParamConfigMgr::Instance().GetFloatParam(FuncIdDef::InviteTipsBtnInactiveTime);
  }
  m_textInviteTips->SetText(G::R(kInvitations, invites.Count()));
  m_toggleRefuse->SetIsOnSilently(TeamSys::NotAcceptInvite());
  RefreshBackToTeamBtnStatus(true);
}
void MainInviteTipUI::SetDisplayUI(bool isOn) {
  RefreshBackToTeamBtnStatus(!isOn);
  SetMainPopUpUIActive(isOn);
}

void MainInviteTipUI::SetMainPopUpUIActive(bool isOn) {
  m_btnInviteTips->SetActive(!isOn && !Team().IsCurRoomHasOtherPlayers());
  const bool wasOn = m_goPanel->Active();
  m_goPanel->SetActive(isOn);
  if (!isOn || wasOn) return;
  m_goPanel->Scale = {0, 0, 1};
  Tween::Scale(m_goPanel.Get(), {1, 1, 1}, 0.3f).Curve(Ease::OutBack).Unscaled().Start();
}

void MainInviteTipUI::RefreshBackToTeamBtnStatus(bool isOn) {
  if (IsWithPartner()) return Close();
  const bool hasPartner = Team().IsCurRoomHasOtherPlayers(), wasOn = m_btnBackTeam->GetNode()->ActiveSelf();
  m_btnBackTeam->SetActive(isOn && hasPartner);
  m_btnInviteTips->SetActive(!hasPartner && !IsListShown());
  if (isOn && hasPartner) {
    // The server also tells of the team when somebody gets stronger: then it stays at the edge.
    if (!wasOn) IsOut(m_btnBackTeam->GetNode(), kTeamRest);
  } else {
    IsOut(m_btnInviteTips->GetNode(), kTipsRest);
  }
}

bool MainInviteTipUI::IsOut(Handle<Node> button, float restingX) {
  constexpr float kStaysOut = 2;
  if (m_out) return true;
  if (m_coming == button) return false;
  m_coming = button;
  Tween::Cancel(button.Get());
  Tween::MoveLocalX(button.Get(), kOut, kSlide)
      .Unscaled()
      .Done(Delegate<void()>::Fn(this,
                                 [this, button, restingX] {
                                   m_out = button;
                                   m_coming = nullptr;
                                   m_restingX = restingX;
                                   m_shrink.Left = kStaysOut;
                                 }))
      .Start();
  return false;
}

void MainInviteTipUI::OnClickInviteTipsBtn() {
  if (IsOut(m_btnInviteTips->GetNode(), kTipsRest)) SetMainPopUpUIActive(true);
}
void MainInviteTipUI::OnClickBackTeamBtn() {
  if (IsOut(m_btnBackTeam->GetNode(), kTeamRest)) {
    Team().ShowTeamRoomUIByTeamPlayType(Team().CurrentTeamPlayType(), false);
  }
}
// The switch shows what the server answers.
void MainInviteTipUI::OnToggleRefuseChange(bool isOn) {
  TeamworkNetMgr::Instance().SendNotAcptNotFrdInviteReq(!isOn,
                                                        [window = Handle<MainInviteTipUI>(this)](bool isRefusing) {
                                                          if (window)
                                                            window->m_toggleRefuse->SetIsOnSilently(isRefusing);
                                                        });
}
