#include "features/challenges/team_room/teamwork_base_ui.h"

#include "client/battle/control/battle_net_mgr.h"
#include "features/challenges/team_room/room_buttons.h"
#include "features/challenges/team_room/room_player.h"
#include "game/event/IActorLogicEvent.h"
#include "game/event/ICommUI.h"
#include "game/event/ITeamUI.h"
#include "game/event/button_tip_title_confirm_ui_param.h"
#include "game/event/embattle_page_type.h"
#include "game/event/game_event.h"
#include "game/team/teamwork_net_mgr.h"
#include "game/text/text_config_mgr.h"
#include "game/text/tips.h"
#include "proto/team_room.h"

void TeamworkBaseUI::BindMemberProperty() {
  SetFit(m_rectContainer, true, 0, true);
  m_buttons = CreateWidget<TeamworkBtnWidget>(m_itemButtons);
}
void TeamworkBaseUI::RegisterEvent() {
  using E = ITeamUI_Event;
  AddUIEvent<&TeamworkBaseUI::RefreshUI>(E::UpdateInviteTeamData);
  AddUIEvent<&TeamworkBaseUI::RefreshUI>(E::OnPrepareToStart);
  AddUIEvent<&TeamworkBaseUI::OnEnterRoom>(E::OnEnterTeamRoom);
  AddUIEvent<&TeamworkBaseUI::RefreshCosts>(IActorLogicEvent_Event::OnMainPlayerBagDataChange);
}
void TeamworkBaseUI::OnCreate() { OnEnterRoom(OwnTeamPlayType()); }
// A player who closes the window without leaving the room is shown the way back.
void TeamworkBaseUI::OnDestroy() {
  Team().AutoRefresh.Stop();
  GameEvent::Get<ITeamUI>().ShowInviteFromOthersUI(false, true);
}

void TeamworkBaseUI::OnEnterRoom(TeamPlayType playType) {
  if (playType != OwnTeamPlayType()) return;
  Team().OnEnterTeamRoom(OnGetCurrentTeamChapterInfo());
  RefreshUI();
}
// The last notices of another kind of room, which the player has left, still name what was played there: then this
// window keeps its own chapter.
void TeamworkBaseUI::KeepOwnChapter() {
  const int32_t chosen = Team().CurSelectCpInfo().ChapterID;
  if (Team().GetOther() || TeamSys::TryGetTeamPlayTypeByChapterID(chosen) == OwnTeamPlayType()) return;
  Team().OnEnterTeamRoom({});
  Team().OnEnterTeamRoom(OnGetCurrentTeamChapterInfo());
}
void TeamworkBaseUI::RefreshUI() {
  KeepOwnChapter();
  const List<TeamSys::Player>& players = Team().CurTeamPlayerDatas();
  ShowAll(m_players, players, m_tfPlayerNode, m_itemPlayer);
  OnRefreshUI();
  RefreshCosts();
  GameEvent::Get<ITeamUI>().CloseInviteFromOthersUI();
}
void TeamworkBaseUI::RefreshCosts() { m_buttons->Refresh(GetBattleStartCostParams()); }

void TeamworkBaseUI::StartChallenge() {
  constexpr int32_t kNobody = 21001272, kNotReady = 21001271, kNotCaptain = 21001270;
  const TeamSys::Player other = Team().GetOther();
  if (!other) return ShowTip(kNobody);
  if (!Team().CheckCurPlayerIsCaptain()) return ShowTip(kNotCaptain);
  if (other->IsBattlePrepare == 0) return ShowTip(kNotReady);
  if (!CheckCostParamMeet()) return;
  const TeamChapterInfo& chapter = Team().CurSelectCpInfo();
  BattleNetMgr::Instance().StartChapterReq({.id = chapter.ChapterID, .difficult = chapter.ChapterDifficult});
}
void TeamworkBaseUI::Prepare() { TeamworkNetMgr::Instance().SendPrepareToStartReq(!Team().IsPrepareToStart); }
void TeamworkBaseUI::ChangePlan() {
  // Else the captain may begin meanwhile, with the plants that this player is about to change.
  if (Team().IsPrepareToStart) TeamworkNetMgr::Instance().SendPrepareToStartReq(false);
  GameEvent::Get<ICommUI>().ShowEmbattleUI(static_cast<net::FIGHT_PLAN_TYPE>(FightPlan()), EmbattlePageType::Plant,
                                           {});
}

void TeamworkBaseUI::LeaveRoom() {
  constexpr int32_t kReally = 21001273;
  Ask(kReally, Delegate<void()>::Of<&TeamworkBaseUI::LeaveAndClose>(this));
}
void TeamworkBaseUI::DisbandRoom() {
  constexpr int32_t kTeamEnds = 21001269;
  if (!Team().GetOther()) return LeaveAndClose();
  Ask(kTeamEnds, Delegate<void()>::Of<&TeamworkBaseUI::LeaveAndClose>(this));
}
void TeamworkBaseUI::LeaveAndClose() {
  Team().LeaveRoom();
  Close();
}

void TeamworkBaseUI::Ask(int32_t text, Delegate<void()> onYes) {
  auto question = MakeRef<ButtonTipTitleConfirmUIParam>();
  question->m_content = G::R(text);
  question->m_pivotType = TextAlign::Left;
  question->m_oneLineWidth = 500;
  question->m_contentVLayTop = question->m_contentVLayBtm = 80;
  question->SetClickAction(1, std::move(onYes));
  GameEvent::Get<ICommUI>().ShowTipTitleConfirmUI(question);
}
