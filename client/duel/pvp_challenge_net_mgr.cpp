/*
 * Carries duel messages between the server and PvpChallengeDataMgr. Init() registers the handlers
 * for what the server sends unasked; these store the data while there is a player. The requests
 * change nothing locally: their replies at most open a window, and new counts or opponents arrive
 * as such notifications.
 */
#include "client/duel/pvp_challenge_net_mgr.h"

#include "client/challenges/challenge_data_mgr.h"
#include "client/duel/pvp_challenge_data_mgr.h"
#include "config/rows/challenge.h"
#include "game/event/ICommUI.h"
#include "game/event/IPvpUI.h"
#include "game/event/game_event.h"
#include "game/net/request.h"
#include "game/player/current_player.h"
#include "proto/duel.h"
#include "proto/role.h"

void PvpChallengeNetMgr::Init() {
  RegCmdHandle<&PvpChallengeNetMgr::NotifyPvpDuelData>(this);
  RegCmdHandle<&PvpChallengeNetMgr::NotifyPvpDuelEmbattleData>(this);
  RegCmdHandle<&PvpChallengeNetMgr::NotifyPvpDuelNotifyMatchData>(this);
  RegCmdHandle<&PvpChallengeNetMgr::NotifyPVPDuelBattleRecordData>(this);
}

// A message that comes after the logout would count for the next player.
void PvpChallengeNetMgr::NotifyPvpDuelData(const Ref<net::CSNotifyPvpDuelData>& notify) {
  if (CurPlayer()) PvpChallengeData().UpdatePvpDuelData(notify);
}
// The line-up goes straight to FightPlanData, past the manager's own Update methods.
void PvpChallengeNetMgr::NotifyPvpDuelEmbattleData(const Ref<net::CSNotifyPvpDuelFightData>& notify) {
  if (CurPlayer()) PvpChallengeData().FightPlanData->UpdatePvpDuelEmbattleData(notify);
}
void PvpChallengeNetMgr::NotifyPvpDuelNotifyMatchData(const Ref<net::CSPvpDuelNotifyMatchData>& notify) {
  if (CurPlayer()) PvpChallengeData().UpdatePvpDuelNotifyMatchData(notify);
}
void PvpChallengeNetMgr::NotifyPVPDuelBattleRecordData(const Ref<net::CSPVPDuelNotifyBattleRecordData>& notify) {
  if (CurPlayer()) PvpChallengeData().UpdatePvpDuelBattleRecordData(notify);
}

// The reply needs no handler, because the new opponents come through
// NotifyPvpDuelNotifyMatchData().
void PvpChallengeNetMgr::PvpDuelRefreshMatchReq() {
  Request<net::CSPvpDuelRefreshMatchReq>().Send<net::CSPvpDuelRefreshMatchRes>();
}
// `challengeCnt` names the box by its number of duels, as in CheckCanGetBoxAward(). That check
// isn't repeated here, so it is up to the caller.
void PvpChallengeNetMgr::PvpDuelRecvBoxAwardReq(int32_t challengeCnt) {
  Request<net::CSPvpDuelRecvBoxAwardReq> request;
  request->ChallengeCnt = challengeCnt;
  request.Send<&PvpChallengeNetMgr::PvpDuelRecvBoxAwardRes>(this);
}
// Just shows the reward. The box counts as taken once the next season data lists it.
void PvpChallengeNetMgr::PvpDuelRecvBoxAwardRes(const Ref<net::CSPvpDuelRecvBoxAwardRes>& reply) {
  GameEvent::Get<ICommUI>().ShowGetRewardUI(reply->BootyList);
}
void PvpChallengeNetMgr::PvpDuelRoleInfoReq(const Ref<net::CSPvpDuelMatchEntry>& opponent) {
  Request<net::CSRolePvpDuelReq> request;
  request->RoleID = opponent->BaseShowData->RoleID;
  request->WorldID = opponent->BaseShowData->WorldID;
  request->Uin = opponent->BaseShowData->Uin;
  // Captures the reference by value: a new list of opponents may replace this entry before the
  // reply comes, and the window still needs it.
  request.Send<net::CSRolePvpDuelRes>(this, [opponent](const Ref<net::CSRolePvpDuelRes>& reply) {
    GameEvent::Get<IPvpUI>().ShowPvpOtherPlayerInfoUI(reply->FightEntry, opponent);
  });
}
// Attempts are bought through the general challenge request, under the id from the duel's row.
// Without a row nothing is sent.
void PvpChallengeNetMgr::BuyPvpChallengeCountReq(int32_t count) {
  const auto challenge = PvpChallengeDataMgr::PvpChallengeCfg();
  if (challenge) ChallengeNetMgr::Instance().ChallengeActBuyCountReq(challenge->ChallengeID, count);
}
