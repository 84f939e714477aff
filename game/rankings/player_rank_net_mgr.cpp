/*
 * Asks the server for rankings and likes, and passes what comes back to PlayerRankData or to the
 * windows' events. A ranking's answer takes one path, the handler OnRanking that Init registers,
 * whether the request was quiet or not. The callback in GetRankReq deals with failures alone. Both
 * share m_missing: the callback enters a ranking there when no answer came, and OnRanking takes it
 * out again.
 */
#include "game/rankings/player_rank_net_mgr.h"

#include "game/event/ICommUI.h"
#include "game/event/IPlayerRankUI.h"
#include "game/event/game_event.h"
#include "game/net/owed_answers.h"
#include "game/rankings/player_rank_data_mgr.h"
#include "proto/rank.h"
#include "proto/rank_like.h"

void PlayerRankNetMgr::Init() {
  RegCmdHandle<&PlayerRankNetMgr::OnRanking>(this);
  RegCmdHandle<&PlayerRankNetMgr::HandlePlayerRankData>(this);
  RegCmdHandle<&PlayerRankNetMgr::HandleRankLikeData>(this);
  RegCmdHandle<&PlayerRankNetMgr::HandlePlayerRankLikeData>(this);
  RegCmdHandle<&PlayerRankNetMgr::NotifyRankProgressAwardData>(this);
  RegCmdHandle<&PlayerRankNetMgr::NotifyRewardRankCfg>(this);
  RegCmdHandle<&PlayerRankNetMgr::NotifyActRankRelationCfg>(this);
}

void PlayerRankNetMgr::GetRankReq(int32_t RankID, int32_t TopCnt, bool isQuiet) {
  Request<net::CSGetRankReq> request;
  request->RankID = RankID;
  request->TopCnt = TopCnt;
  // Leaves before the callback exists, so the silence after a quiet request never marks the
  // ranking as missing.
  if (isQuiet) return AskUntilAnswered<net::CSGetRankRes>(request);
  const auto hear = [=, this](CSMsgResult result, const Ref<net::CSGetRankRes>& reply) {
    // An answer that came with NoError isn't silence, even if it refuses, so it must not mark the
    // ranking.
    if (HasSucceeded(result, reply) || result == CSMsgResult::NoError) return;
    // The insert succeeds only the first time, so further failures of the same ranking don't raise
    // the event again until OnRanking or a logout has removed the mark.
    const bool isNews = m_missing.insert(RankID).second;
    if (isNews) GameEvent::Get<IPlayerRankUI>().OnPlayerRankChanged();
  };
  WaitUntilAnswered<net::CSGetRankRes>(request, this, hear);
}
void PlayerRankNetMgr::OnRanking(CSMsgResult result, const Ref<net::CSGetRankRes>& reply) {
  if (result != CSMsgResult::NoError) return;
  // Erased before the data is updated, so a window that redraws on the update no longer finds the
  // ranking missing. A refusal, with Ret other than 0, ends the silence too but stores no ranking.
  m_missing.erase(reply->RankID);
  if (reply->Result->Ret == 0) PlayerRankData().UpdataRankInfo(reply);
}

void PlayerRankNetMgr::SetRankLikeReq(int32_t rankID, uint64_t roleID, uint64_t partner, int32_t rank) {
  Request<net::CSRankLikeReq> request;
  request->RankTypeID = rankID;
  request->RoleCnt = request->RoleIDList.Max();  // both slots, also when the second one is empty
  request->RoleIDList[0] = roleID;
  request->RoleIDList[1] = partner;
  request->Ranking = rank;
  request.Send<&PlayerRankNetMgr::SetRankLikeRes>(this);
}
void PlayerRankNetMgr::SetRankLikeRes(const Ref<net::CSRankLikeRes>& reply) {
  GameEvent::Get<ICommUI>().ShowGetRewardUI(reply->BootyAwardList);
}

void PlayerRankNetMgr::HandlePlayerRankData(const Ref<net::CSGetPlayerRankRes>& notify) {
  GameEvent::Get<IPlayerRankUI>().OnPlayerSelfRankChanged(notify);
}
void PlayerRankNetMgr::HandleRankLikeData(const Ref<net::CSNotifyRankLikeData>& notify) {
  PlayerRankData().UpdataRankLikeInfo(notify);
}
void PlayerRankNetMgr::HandlePlayerRankLikeData(const Ref<net::CSNotifyRankLikePlayerData>& notify) {
  PlayerRankData().UpdatePlayerRankLikeInfo(notify);
}
void PlayerRankNetMgr::NotifyRewardRankCfg(const Ref<net::CSNotifyRankCfg>& notify) {
  PlayerRankData().UpdateRewardRankCfg(notify);
}
void PlayerRankNetMgr::NotifyActRankRelationCfg(const Ref<net::CSNotifyRankActRelationCfg>& notify) {
  PlayerRankData().UpdateRankActRelationCfg(notify);
}
void PlayerRankNetMgr::NotifyRankProgressAwardData(const Ref<net::CSNotifyRankProgressAwardData>& notify) {
  PlayerRankData().UpdateRankProgressAwardData(notify);
}
