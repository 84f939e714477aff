#include "features/challenges/team_invites/match.h"

#include <utility>

#include "client/audio/audio_sys.h"
#include "config/rows/chapter.h"
#include "core/log/vq_logger.h"
#include "game/event/ICommLogicEvent.h"
#include "game/event/ITeamUI.h"
#include "game/event/game_event.h"
#include "game/player/actor_helper.h"
#include "game/tables/level_cfg_mgr.h"
#include "game/team/team_sys.h"
#include "game/team/teamwork_net_mgr.h"
#include "game/text/param_config_mgr.h"
#include "game/text/text_config_mgr.h"
#include "game/text/tips.h"
#include "proto/match.h"
#include "proto/matchmaking.h"
#include "proto/result.h"
#include "proto/role.h"
#include "proto/team_room.h"
#include "ui/model/ui_actor_widget.h"
#include "ui/model/ui_spine_widget.h"

static TeamworkNetMgr& Ask() { return TeamworkNetMgr::Instance(); }

// --- the search

void TeamMatchUI::RegisterEvent() {
  AddUIEvent<&TeamMatchUI::OnMatchFail>(ITeamUI_Event::OnMatchFail);
  AddUIEvent<&TeamMatchUI::OnMatchSucc>(ITeamUI_Event::OnMatchSucc);
  AddUIEvent<&TeamMatchUI::OnTeam>(ITeamUI_Event::UpdateInviteTeamData);
  AddUIEvent<&TeamMatchUI::OnNewLogin>(ICommLogicEvent_Event::OnRoleReconnected);
}
void TeamMatchUI::OnCreate() {
  constexpr uint32_t kSearching = 1;
  CreateUISpine(*this, kSearching, m_tfSpineModel);
}
void TeamMatchUI::InitUI(uint32_t chapterID) {
  ShowChapter(chapterID);
  SetMatchState(true);
}
void TeamMatchUI::InitError(uint32_t chapterID, const std::string& error) {
  ShowChapter(chapterID);
  SetMatchState(false);
  m_textErrorTip->SetText(error);
}
void TeamMatchUI::ShowChapter(uint32_t chapterID) {
  m_chapterID = chapterID;
  const auto chapter = LevelTables().GetChapterCfg(static_cast<int32_t>(chapterID));
  if (chapter) m_textChapter->SetText(chapter->Name);
}
void TeamMatchUI::SetMatchState(bool isMatching) {
  m_isMatching = isMatching;
  m_goInMatch->SetActive(isMatching);
  m_goMatchOverTime->SetActive(!isMatching);
}
void TeamMatchUI::OnMatchFail(Ref<net::ProtoResult> result) {
  InitError(m_chapterID, TextConfigMgr::GetText(*result));
}
void TeamMatchUI::OnMatchSucc() {
  m_isMatching = false;
  Close();
}
// The server has forgotten the search, so it begins anew. Until that is certain the player isn't kept waiting.
void TeamMatchUI::OnNewLogin() {
  constexpr int32_t kLineWasLost = 20020020;
  if (!m_isMatching) return;
  InitError(m_chapterID, TextConfigMgr::GetText(kLineWasLost));
  Ask().ReqStartMatch(m_chapterID);
}
// The player has found a partner otherwise: somebody whom he had invited was faster.
void TeamMatchUI::OnTeam() {
  if (Team().IsCurRoomHasOtherPlayers()) Close();
}
void TeamMatchUI::OnDestroy() {
  if (m_isMatching) Ask().ReqCancelMatch();
}
void TeamMatchUI::OnClickReMatchBtn() { Ask().ReqStartMatch(m_chapterID); }

// --- a player

void TeamMatchSuccessUIItem::BindMemberProperty() {
  m_head = CreateWidget<PlayerHeadItem>(m_itemHead);
  m_figure = CreateWidgetByType<UIActorWidget>(m_tfRoleModel);
}
void TeamMatchSuccessUIItem::InitItem(const Ref<net::CSRoleBaseShowData>& player) {
  constexpr int32_t kAboveEffects = 5;
  m_textName->SetText(player->RoleName);
  m_textLv->SetText(NumberText(player->Level));
  m_textFight->SetText(NumberText(player->FightVal));
  m_head->SetValue(player, false);
  const auto body = static_cast<ResDef::RoleBodyType>(player->Sex == 0 ? 1 : player->Sex);
  m_figure->UpdatePlayerModel(body, player->ClothID, player->GunID);
  m_figure->SetSortingOrder(kAboveEffects);
}

// --- both

void TeamMatchSuccessUI::BindMemberProperty() {
  m_own = CreateWidget<TeamMatchSuccessUIItem>(m_itemPlayer1);
  m_other = CreateWidget<TeamMatchSuccessUIItem>(m_itemPlayer2);
}
void TeamMatchSuccessUI::RegisterEvent() {
  AddUIEvent<&TeamMatchSuccessUI::OnMatchFail>(ITeamUI_Event::OnMatchFail);
  AddUIEvent<&TeamMatchSuccessUI::OnTeam>(ITeamUI_Event::UpdateInviteTeamData);
}
void TeamMatchSuccessUI::OnCreate() {
  constexpr int32_t kSound = 262;
  const std::pair<uint32_t, Handle<Node>> effects[] = {
      {463, m_tfTitleNode}, {464, m_tfHitNode}, {465, m_tfHitNode2}, {467, m_tfHitNode4}, {466, m_tfHitNode3}};
  for (const auto& [effect, place] : effects) CreateUIEffect(effect, place);
  m_isMusicOut = true;
  AudioSys::GameMgr().FadeOutBgm();
  m_sound = AudioSys::GameMgr().PlayAudioEffect(kSound);
}
void TeamMatchSuccessUI::LetMusicReturn() {
  if (std::exchange(m_isMusicOut, false)) AudioSys::GameMgr().FadeInBgm();
}

// With fewer players there is nothing to confirm, but the window still closes.
void TeamMatchSuccessUI::InitUI(const Ref<net::CSNotifyMatchSucc>& notify) {
  constexpr float kLonger = 3;
  const auto& params = ParamConfigMgr::Instance();
  m_chapterID = notify->ChapterID;
  if (m_close.Left <= 0) m_close.Left = params.GetFloatParam(FuncIdDef::MatchEntryBattleTimeOut) + kLonger;
  const auto& team = *notify->TeamData;
  const bool isComplete = team.PlayerCount > 1;
  if (team.PlayerCount > 0) m_own->InitItem(team.PlayerData[0]->PlayerData->RoleBaseShowData);
  if (!isComplete) return VqLogger::Warning("a match of {0} players", team.PlayerCount);
  m_other->InitItem(team.PlayerData[1]->PlayerData->RoleBaseShowData);
  const auto role = [&](size_t i) { return team.PlayerData[i]->PlayerData->RoleBaseShowData->RoleID; };
  m_found = role(ActorHelper::IsSelfRoleId(role(1)) ? 0 : 1);
  if (m_confirm.Left <= 0) m_confirm.Left = params.GetFloatParam(FuncIdDef::MatchEntryBattleCntDown);
}
// The server doesn't wait longer where a small game is paused behind the room, or where a frame takes long.
void TeamMatchSuccessUI::OnUpdate() {
  const double now = OutsideTime();
  const auto passed = static_cast<float>(now - std::exchange(m_lastUpdate, now));
  if (m_isMusicOut && !AudioSys::GameMgr().IsHeard(m_sound)) LetMusicReturn();
  if (m_confirm.IsDue(passed)) Ask().ReqConfirmMatch(m_chapterID);
  if (m_close.IsDue(passed)) Close();
}
// Somebody whom the player had invited has come meanwhile: he would lose him by confirming.
void TeamMatchSuccessUI::OnTeam() {
  const TeamSys::Player other = Team().GetOther();
  if (m_confirm.Left <= 0 || !other || other->RoleBaseData->RoleID == m_found) return;
  Ask().ReqCancelMatch();
  Close();
}
void TeamMatchSuccessUI::OnMatchFail(Ref<net::ProtoResult> result) {
  const std::string why = TextConfigMgr::GetText(*result);
  ShowTip(why);
  GameEvent::Get<ITeamUI>().OnMatchComfirmError(m_chapterID, why);
  Close();
}
