#include "game/team/teamwork_net_mgr.h"

#include <algorithm>

#include "core/service/upcalls.h"
#include "core/time/game_time.h"
#include "game/chapter/select_chapter_data_mgr.h"
#include "game/chat/chat_sys.h"
#include "game/event/ITeamUI.h"
#include "game/event/game_event.h"
#include "game/net/entries.h"
#include "game/net/owed_answers.h"
#include "game/player/current_player.h"
#include "game/save/save_records.h"
#include "game/team/team_sys.h"
#include "game/text/param_config_mgr.h"
#include "game/text/tips.h"
#include "proto/friend.h"
#include "proto/game_play.h"
#include "proto/game_play_notify.h"
#include "proto/handbook.h"
#include "proto/level.h"
#include "proto/login.h"
#include "proto/matchmaking.h"
#include "proto/role.h"
#include "proto/role_data.h"
#include "proto/team_room.h"

namespace {
int32_t Param(FuncIdDef id) { return ParamConfigMgr::Instance().GetIntParam(id); }
constexpr auto kFriends = net::InvitePlayerType::FRIEND_TYPE;
constexpr auto kOnline = net::InvitePlayerType::ONLINE_PLAYER_TYPE;
void Fill(const Ref<net::ChapterInfo>& chapter, int32_t id, int32_t difficult) {
  chapter->ChapterID = id;
  chapter->Difficult = difficult;
}
// False when there is no answer. The player reads a refusal, but it counts as an answer.
template <class Reply>
bool IsAnswered(CSMsgResult result, const Ref<Reply>& reply) {
  if (QexUtil::CheckHaveError<Reply>(result, reply)) return false;
  IsRefused(*reply->Result);
  return true;
}
}  // namespace

void TeamworkNetMgr::Init() {
  TeamSys* team = &Team();
  RegCmdHandle<&TeamworkNetMgr::OnAccountLogin>(this);
  RegCmdHandle<&TeamSys::UpdateTeamChapterData>(team);
  RegCmdHandle<&TeamSys::UpdateTeamPlayerData>(team);
  RegCmdHandle<&TeamSys::UpdateBeInvitedData>(team);
  RegCmdHandle<&TeamworkNetMgr::NotifyRefuseInvite>(this);
  RegCmdHandle<&TeamworkNetMgr::NotifyOtherUrgeStart>(this);
  RegCmdHandle<&TeamworkNetMgr::NotifyDifficultyLevelData>(this);
  RegCmdHandle<&TeamSys::UpdateXiaKeRoadCfg>(team);
  RegCmdHandle<&TeamworkNetMgr::NotifyXiaKeRoadData>(this);
  RegCmdHandle<&TeamworkNetMgr::NotifyMatchSucc>(this);
  RegCmdHandle<&TeamworkNetMgr::NotifyMatchFailed>(this);
  RegCmdHandle<&TeamworkNetMgr::OnMatchCancelled>(this);
}
// A server that was restarted has no rooms, and tells of none: the partner would still stand there, ready to
// fight. If there is one, it follows with the role.
void TeamworkNetMgr::OnAccountLogin(CSMsgResult result, const Ref<net::CSActLoginRes>& reply) {
  const bool isNewLogin = result == CSMsgResult::NoError && reply->Result->Ret == 0 && reply->Reconnect == 0;
  if (isNewLogin && Team().IsHasRoom()) Team().UpdateTeamPlayerData(MakeRef<net::CSNotifyTeamPlayerData>());
}
// Who invites everybody at once is refused by many: all their names would keep him from reading anything else.
void TeamworkNetMgr::NotifyRefuseInvite(const Ref<net::CSNotifyRefuseInviteBattle>& notify) {
  constexpr double kTip = 1.2, kMostWait = 2 * kTip;
  const double now = GameTime::unscaledTime;
  if (m_refusalsEnd > now + kMostWait) return;
  m_refusalsEnd = std::max(m_refusalsEnd, now) + kTip;
  ShowTip(20360003, notify->RefuseRoleName);
}
// Its result is no refusal, but what the partner wants.
void TeamworkNetMgr::NotifyOtherUrgeStart(CSMsgResult result, const Ref<net::CSNotifyUrgeBattleStart>& notify) {
  if (result == CSMsgResult::NoError && notify->Result->Ret != 0)
    ShowNote(TextConfigMgr::GetText(*notify->Result));
}
void TeamworkNetMgr::NotifyDifficultyLevelData(const Ref<net::CSNotifyDifficultyLevelData>& notify) {
  Team().TeamDailyHelpAwardCnt = notify->DailyHelpAwardCnt;
}
void TeamworkNetMgr::NotifyXiaKeRoadData(const Ref<net::CSNotifyXiaKeRoadData>& notify) {
  Team().UpdateXiaKeRoadData(notify);
  GameEvent::Get<ITeamUI>().SetXiaKeRoadState(false);
}
// The server may find a partner before it hears that the player has called the search off.
void TeamworkNetMgr::NotifyMatchSucc(const Ref<net::CSNotifyMatchSucc>& notify) {
  if (OwedAnswers::Instance().IsOwed(net::CSCancelMatchRes::kCommand)) return;
  m_search = 0;
  GameEvent::Get<ITeamUI>().OnMatchSucc(notify);
}
void TeamworkNetMgr::NotifyMatchFailed(CSMsgResult result, const Ref<net::CSNotifyMatchFailed>& notify) {
  if (QexUtil::CheckHaveError<net::CSNotifyMatchFailed>(result, notify) || notify->Result->Ret == 0) return;
  m_search = 0;
  GameEvent::Get<ITeamUI>().OnMatchFail(notify->Result);
}

// --- the room

void TeamworkNetMgr::SendKickOutTeamRoomReq(uint64_t roleId, Then then) {
  Request<net::CSKickBattleTeamPlayerReq> request;
  request->RoleID = roleId;
  request.Send<net::CSKickBattleTeamPlayerRes>(this, [then](const auto&) {
    if (then) then();
  });
}
void TeamworkNetMgr::SendLeaveTeamRoomReq(Then then, bool returnMainUI) {
  if (returnMainUI) Team().OnLeaveTeamRoom();
  Team().HasQuitTeamOperation = true;
  Request<net::CSLeaveBattleTeamReq> request;
  // A player who isn't in the room any more is refused; `then` is called all the same.
  request.Send<net::CSLeaveBattleTeamRes>(this, [then](CSMsgResult result, const auto& reply) {
    if (QexUtil::CheckHaveError<net::CSLeaveBattleTeamRes>(result, reply)) return Team().StayInRoom();
    if (then) then();
  });
}
void TeamworkNetMgr::TeamChangeSelectChapterReq(int32_t chapterId, int32_t difficult) {
  Request<net::CSTeamChangeSelectChapterReq> request;
  Fill(request->Chapter, chapterId, difficult);
  // The player's own choice stands until he leaves the room, whatever the server answers.
  request.Send<net::CSTeamChangeSelectChapterRes>(this, [chapterId](CSMsgResult result, const auto& reply) {
    if (CurPlayer()) SelectChapterDataMgr::Instance().ChangeSelectChpater(chapterId, true);
    if (IsAnswered(result, reply)) GameEvent::Get<ITeamUI>().OnSetChapterInfoLock();
  });
}
void TeamworkNetMgr::SendPrepareToStartReq(bool isPrepare) {
  Request<net::CSBattlePrepareReq> request;
  request->IsPrepare = isPrepare ? 1 : 0;
  request.Send<net::CSBattlePrepareRes>(this, [](CSMsgResult result, const auto& reply) {
    if (!IsAnswered(result, reply)) return;
    Team().IsPrepareToStart = reply->IsPrepare == 1;
    GameEvent::Get<ITeamUI>().OnPrepareToStart(Team().IsPrepareToStart);
  });
}
void TeamworkNetMgr::SendUrgeStartBattleReq() { Request<net::CSUrgeBattleStartReq>().Send(); }
void TeamworkNetMgr::SetXiaKeStateReq(uint32_t chapterID, bool isXiaKe) {
  Request<net::CSSetXiaKeStateReq> request;
  request->ChapterID = chapterID;
  request->IsXiaKe = isXiaKe ? 1 : 0;
  request.Send<net::CSSetXiaKeStateRes>(
      this, [isXiaKe](const auto&) { GameEvent::Get<ITeamUI>().SetXiaKeRoadState(isXiaKe); });
}
void TeamworkNetMgr::GiveTeamWorkLikeReq(uint64_t roleID, int32_t worldID, uint32_t uin) {
  Request<net::CSTeamWorkLikeReq> request;
  request->RoleID = roleID;
  request->WorldID = worldID;
  request->Uin = uin;
  request.Send<net::CSTeamWorkLikeRes>(
      this, [](const auto& reply) { GameEvent::Get<ITeamUI>().OnGiveLikeRes(reply->LikeCnt); });
}

// --- invitations

void TeamworkNetMgr::SendInvitePlayerReq(const TeamChapterInfo& chapter,
                                         const List<Ref<net::CSInviteFriendEntry>>& players,
                                         std::optional<InvitePlayerType> type) {
  Request<net::CSInviteFriendBattleReq> request;
  Fill(request->Chapter, chapter.ChapterID, chapter.ChapterDifficult);
  request->RoleCnt = std::min(players.Count(), request->RoleList.Max());
  for (int32_t i = 0; i < request->RoleCnt; ++i) {
    const Ref<net::CSInviteFriendEntry> place = request->RoleList[static_cast<size_t>(i)];
    place->RoleID = players[i]->RoleID;
    place->Uin = players[i]->Uin;
  }
  request.Send<net::CSInviteFriendBattleRes>(
      this, [players, type](const auto&) { Team().HandleInviteFriendBattleRes(players, type); });
}
void TeamworkNetMgr::SendAcceptInvitedReq(const TeamInviteData& invite) {
  const net::CSNotifyInviteBattle& told = *invite.Notify;
  Request<net::CSAccpetInviteBattleReq> request;
  Fill(request->Chapter, told.Chapter->ChapterID, told.Chapter->Difficult);
  request->RoleID = invite.RoleId;
  request->Uin = told.InviteRoleBaseData->Uin;
  request->RedoubleCnt = told.RedoubleCnt;
  request->BattleMgrInstanceID = told.BattleMgrInstanceID;
  request.Send<net::CSAccpetInviteBattleRes>(
      this, [role = invite.RoleId, chapter = told.Chapter->ChapterID](CSMsgResult result, const auto& reply) {
        if (!IsAnswered(result, reply)) return;
        Team().RemoveInviteData(role);
        GameEvent::Get<ITeamUI>().CloseInviteFromOthersUI();
        if (reply->Result->Ret == 0)
          Team().ShowTeamRoomUIByTeamPlayType(TeamSys::TryGetTeamPlayTypeByChapterID(chapter), true);
      });
}
void TeamworkNetMgr::SendRefuseInvitedReq(uint64_t roleId, uint32_t uin) {
  Request<net::CSRefuseInviteBattleReq> request;
  request->RoleID = roleId;
  request->Uin = uin;
  request.Send();
  Team().RemoveInviteData(roleId);
}
void TeamworkNetMgr::SendNotAcptNotFrdInviteReq(bool accepts, std::function<void(bool)> then) {
  Request<net::CSSetNotAcceptInviteReq> request;
  request->IsSetAccept = accepts ? 1 : 0;
  request.Send<net::CSSetNotAcceptInviteRes>(this, [then](CSMsgResult result, const auto& reply) {
    if (HasSucceeded(result, reply)) {
      SaveSetting(SystemSaveData::teamInvite, reply->IsNotAccept);
    }
    if (then) then(TeamSys::NotAcceptInvite());
  });
}

// Neither list is needed once the player has found a partner, nor new ones once he has closed their window.
// Without an answer an open window goes on asking.
template <class Reply>
bool TeamworkNetMgr::HasList(const InviteLists& ask, CSMsgResult result, const Ref<Reply>& reply) {
  const bool isAnswered = !QexUtil::CheckHaveError<Reply>(result, reply);
  const bool isOpen = Upcall<IUiUpcalls>().HasWindow("InviteFriendUI");
  if (!isAnswered && isOpen) RenewLater(ask);
  return isAnswered && (isOpen || !ask.IsAgain) && !Team().IsCurRoomHasOtherPlayers();
}

// Asks for friends first, then for players who are online. Each answer fills its list; a refusal empties it.
void TeamworkNetMgr::SendRefreshFriendListReq(const InviteLists& ask) {
  Team().AutoRefresh.Stop();
  Request<net::CSFriendInviteDataReq> request;
  Fill(request->Chapter, ask.ChapterID, ask.Difficult);
  const auto hear = [this, ask](CSMsgResult result, const auto& reply) {
    if (!HasList<net::CSFriendInviteDataRes>(ask, result, reply)) return;
    if (ask.IsRefresh && ask.Shows && ask.Shows(kFriends)) IsRefused(*reply->Result);
    Team().UpdateCanInvitePlayerList(Entries(reply->InviteData, reply->InviteCnt), kFriends);
    if (!ask.InvitesAll) GameEvent::Get<ITeamUI>().ShowTeamInviteInfoUI(ask.ChapterID, ask.Difficult);
    SendRefreshOnlineListReq(ask);
  };
  request.Send<net::CSFriendInviteDataRes>(this, hear, !ask.IsAgain);
}
void TeamworkNetMgr::SendRefreshOnlineListReq(const InviteLists& ask) {
  Request<net::CSRefreshOnlineListReq> request;
  Fill(request->Chapter, ask.ChapterID, ask.Difficult);
  const auto hear = [this, ask](CSMsgResult result, const auto& reply) {
    if (!HasList<net::CSRefreshOnlineListRes>(ask, result, reply)) return;
    if (ask.IsRefresh && ask.Shows && ask.Shows(kOnline)) IsRefused(*reply->Result);
    Team().UpdateCanInvitePlayerList(Entries(reply->OnlineList, reply->PlayerCnt), kOnline);
    OnInviteLists(ask);
  };
  request.Send<net::CSRefreshOnlineListRes>(this, hear, !ask.IsAgain);
}
void TeamworkNetMgr::OnInviteLists(const InviteLists& ask) {
  if (ask.InvitesAll) {
    SendInvitePlayerReq({ask.ChapterID, ask.Difficult}, Team().GetCurOneClickInviteEntryList(), {});
  } else {
    GameEvent::Get<ITeamUI>().ShowTeamInviteInfoUI(ask.ChapterID, ask.Difficult);
  }
  if (ask.IsRefresh) Team().RefreshList.Start(Param(FuncIdDef::RefeshTeamInviteListCD));
  RenewLater(ask);
}
void TeamworkNetMgr::RenewLater(const InviteLists& ask) {
  Team().OnAutoRefresh =
      [this, again = InviteLists{.ChapterID = ask.ChapterID, .Difficult = ask.Difficult, .IsAgain = true}] {
        SendRefreshFriendListReq(again);
      };
  Team().AutoRefresh.Start(Param(FuncIdDef::AutoRefeshTeamInviteListCD));
}

// --- cards in the chat

static constexpr auto kCard = static_cast<uint8_t>(net::TeamCardType::TEAM_CARD_TYPE_NORMAL);

void TeamworkNetMgr::SendRecruitTeamCardReq(const TeamChapterInfo& chapter) {
  Request<net::CSSendTeamCardReq> request;
  request->Type = kCard;
  Fill(request->ChapterInfo, chapter.ChapterID, chapter.ChapterDifficult);
  request.Send<net::CSSendTeamCardRes>(
      this, [](const auto&) { Team().Recruit.Start(Param(FuncIdDef::SendTeamCardDuration)); });
}
void TeamworkNetMgr::SendAcceptRecruitTeamCardReq(uint64_t sendRoleID, const TeamChapterInfo& chapter) {
  Request<net::CSAcceptTeamCardReq> request;
  request->Type = kCard;
  request->SendRoleID = sendRoleID;
  Fill(request->ChapterInfo, chapter.ChapterID, chapter.ChapterDifficult);
  request.Send<net::CSAcceptTeamCardRes>(this, [id = chapter.ChapterID](const auto&) {
    Upcall<IUiUpcalls>().CloseWindow("ChatUI");
    Team().ShowTeamRoomUIByTeamPlayType(TeamSys::TryGetTeamPlayTypeByChapterID(id), true);
  });
}
void TeamworkNetMgr::SendRecycleTeamCardReq(uint64_t roleId) {
  Team().OnLeaveTeamRoom();
  Team().HasQuitTeamOperation = true;
  Request<net::CSRecycleTeamCardReq> request;
  request->RoleID = roleId;
  request.Send<net::CSRecycleTeamCardRes>(this, [](CSMsgResult result, const auto& reply) {
    IsAnswered(result, reply) ? ChatSys::Instance().SetCurPlayerAllRecruitInValid() : Team().StayInRoom();
  });
}

// --- partners whom the server finds

void TeamworkNetMgr::ReqStartMatch(uint32_t chapterID) {
  OwedAnswers::Instance().Forget(net::CSCancelMatchRes::kCommand);
  Request<net::CSStartMatchReq> request;
  request->ChapterID = chapterID;
  request.Send<net::CSStartMatchRes>(this, [this](const auto& reply) {
    m_search = reply->ChapterID;
    GameEvent::Get<ITeamUI>().OnStartMatchSucc(reply->ChapterID);
  });
}
void TeamworkNetMgr::ReqConfirmMatch(uint32_t chapterID) {
  Request<net::CSConfirmMatchReq> request;
  request->ChapterID = chapterID;
  request.Send<net::CSConfirmMatchRes>();
}
// Whoever the server finds would wait for the player in vain.
void TeamworkNetMgr::ReqCancelMatch() {
  m_search = 0;
  WaitUntilAnswered<net::CSCancelMatchRes>(Request<net::CSCancelMatchReq>());
}
// A server that reads it late ends the search that has begun since.
void TeamworkNetMgr::OnMatchCancelled(const Ref<net::CSCancelMatchRes>&) {
  if (m_search != 0) ReqStartMatch(m_search);
}
