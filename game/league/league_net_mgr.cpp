/*
 * Binds the league's notices to LeagueDataMgr and sends the player's league requests. Each request
 * method fills one message and sends it. Where a window waits for the outcome, a callback raises
 * an event of ILeagueUI or shows a note; elsewhere the reply is left to Send or Claim. Apart from
 * the list of leagues and the time up to which wage records were seen, replies change nothing in
 * LeagueDataMgr: its records are replaced by the notices bound in Init, which therefore has to run
 * before any of them can be heard.
 */
#include "game/league/league_net_mgr.h"

#include "config/rows/challenge.h"
#include "config/rows/ranking.h"
#include "game/event/ICommUI.h"
#include "game/event/ILeagueUI.h"
#include "game/event/game_event.h"
#include "game/league/league_data_mgr.h"
#include "game/net/entries.h"
#include "game/net/owed_answers.h"
#include "game/net/request.h"
#include "game/tables/rank_config_mgr.h"
#include "game/text/tips.h"
#include "proto/duel.h"
#include "proto/game_play.h"
#include "proto/game_play_notify.h"
#include "proto/item.h"
#include "proto/league.h"
#include "proto/league_boss.h"
#include "proto/league_manage.h"
#include "proto/league_member.h"
#include "proto/plant.h"
#include "proto/rank.h"

void LeagueNetMgr::Init() {
  LeagueDataMgr* data = &LeagueData();
  // No message is named here: the parameter type of the handler is what tells which one it takes,
  // so changing that type changes what is heard.
  RegCmdHandle<&LeagueDataMgr::NotifyLeagueData>(data);
  RegCmdHandle<&LeagueDataMgr::NotifyRoleLeagueData>(data);
  RegCmdHandle<&LeagueDataMgr::NotifyLeagueBaseData>(data);
  RegCmdHandle<&LeagueDataMgr::NotifyLeagueMemberData>(data);
  RegCmdHandle<&LeagueDataMgr::NotifyLeagueApplyData>(data);
  RegCmdHandle<&LeagueDataMgr::NotifyLeagueLogData>(data);
  RegCmdHandle<&LeagueDataMgr::NotifyLeagueDiscountStoreData>(data);
  RegCmdHandle<&LeagueDataMgr::NotifyLeagueSalaryData>(data);
  RegCmdHandle<&LeagueDataMgr::NotifyLeagueSalaryConfig>(data);
  RegCmdHandle<&LeagueDataMgr::NotifyLeagueSkillData>(data);
  RegCmdHandle<&LeagueDataMgr::NotifyGridFightData>(data);
  RegCmdHandle<&LeagueDataMgr::NotifyPvpDuelFightData>(data);
  RegCmdHandle<&LeagueDataMgr::NotifyLeagueBossData>(data);
  RegCmdHandle<&LeagueDataMgr::NotifyLeagueGlobaBossData>(data);
  RegCmdHandle<&LeagueDataMgr::NotifyLeagueBossScroeCfg>(data);
  // This is a reply, yet it is bound like a notice, so OnSalary hears it apart from the callback
  // that LeagueSalaryGetRewardReq hands to Send.
  RegCmdHandle<&LeagueNetMgr::OnSalary>(this);
}

// --- without a league

void LeagueNetMgr::RefreshLeagueListReq() {
  // The list isn't returned but stored by NotifyListData, which then tells the windows to read
  // GetLeagueList.
  Request<net::CSRefreshLeagueListReq> request;
  request.Send<net::CSRefreshLeagueListRes>(
      this, [](const auto& reply) { LeagueData().NotifyListData(Entries(reply->LeagueList, reply->LeagueCnt)); });
}
void LeagueNetMgr::SearchLeagueReq(const std::string& name) {
  Request<net::CSSearchLeagueReq> request;
  request->LeagueName = name;
  request.Send<net::CSSearchLeagueRes>(
      this, [](const auto& reply) { LeagueData().NotifyListData(Entries(reply->LeagueList, reply->LeagueCnt)); });
}
void LeagueNetMgr::GetLeagueDataReq(uint64_t leagueID) {
  Request<net::CSGetLeagueDataReq> request;
  request->LeagueID = leagueID;
  // The reply goes straight to the windows and isn't stored, since LeagueDataMgr holds the data of
  // the player's own league and this may be another one.
  request.Send<net::CSGetLeagueDataRes>(
      this, [](const auto& reply) { GameEvent::Get<ILeagueUI>().OnGetLeagueDataRes(reply); });
}
void LeagueNetMgr::CreateLeagueReq(const std::string& name) {
  Request<net::CSCreateLeagueReq> request;
  request->LeagueName = name;
  request.Send<net::CSCreateLeagueRes>(this,
                                       [](const auto&) { GameEvent::Get<ILeagueUI>().OnCreateLeagueSuccess(); });
}
// The event tells that the application was answered, not that the player is a member. That is
// known from HaveOwnLeagueData, once his new record has come.
void LeagueNetMgr::LeagueApplyReq(uint64_t leagueID) {
  Request<net::CSLeagueApplyReq> request;
  request->LeagueID = leagueID;
  request.Send<net::CSLeagueApplyRes>(this,
                                      [](const auto&) { GameEvent::Get<ILeagueUI>().OnJoinLeagueSuccess(); });
}
void LeagueNetMgr::LeagueCancleApplyReq(uint64_t leagueID) {
  Request<net::CSLeagueCancleApplyReq> request;
  request->LeagueID = leagueID;
  // Without a callback nothing changes here at once: CheckIsApplied reads the player's record and
  // goes on naming this league until the next NotifyRoleLeagueData.
  request.Send<net::CSLeagueCancleApplyRes>();
}
// The message carries no league, so the choice is the server's.
void LeagueNetMgr::LeagueRandEnterReq() {
  Request<net::CSLeagueRandEnterReq> request;
  request.Send<net::CSLeagueRandEnterRes>();
}

// --- leading one

void LeagueNetMgr::LeagueRenameReq(const std::string& name) {
  Request<net::CSLeagueRenameReq> request;
  request->LeagueName = name;
  request.Send<net::CSLeagueRenameRes>(this, [](const auto&) { GameEvent::Get<ILeagueUI>().OnRenameSuccess(); });
}
void LeagueNetMgr::LeagueChangeNoticeReq(const std::string& notice) {
  Request<net::CSLeagueChangeNoticeReq> request;
  request->Notice = notice;
  request.Send<net::CSLeagueChangeNoticeRes>(
      this, [](const auto&) { GameEvent::Get<ILeagueUI>().OnChangeNoticeSuccess(); });
}
// The message sets all of the league's data at once, so what doesn't change is sent as it is.
void LeagueNetMgr::SendInfo(const std::function<void(net::CSLeagueChangeInfoReq&)>& change) {
  const auto& league = LeagueData().LeagueBaseData();
  // Without base data there is nothing to fill the other fields from, so no request goes out and
  // the caller isn't told.
  if (!league) return;
  Request<net::CSLeagueChangeInfoReq> request;
  request->LeagueFlag = league->LeagueFlag;
  request->LeagueTotem = league->LeagueTotem;
  // The values are copied into the request's own condition. Sharing the object would let the
  // change below alter the stored record, which windows may be showing.
  league->JoinCondition->CopyTo(request->JoinCondition);
  // Has to run after the present values are filled in, or they would overwrite the change. It runs
  // before this method returns.
  change(*request.operator->());
  request.Send<net::CSLeagueChangeInfoRes>();
}
// Flag and totem go out as they are: a call with 10 and 0 sends Level 10 and CheckType 0 beside
// the league's present looks.
void LeagueNetMgr::LeagueChangeInfoReq(int32_t level, uint8_t checkType) {
  SendInfo([=](net::CSLeagueChangeInfoReq& info) {
    info.JoinCondition->Level = level;
    info.JoinCondition->CheckType = checkType;
  });
}
void LeagueNetMgr::LeagueChangeFlagTotemInfoReq(int32_t flag, int32_t totem) {
  SendInfo([=](net::CSLeagueChangeInfoReq& info) {
    info.LeagueFlag = flag;
    info.LeagueTotem = totem;
  });
}
// Serves single answers and answers to everybody. The server reads 1 as consent and 2 as refusal,
// so a plain bool cast to a number would not do. Refusing everybody sends IsAll 1, RoleID 0 and
// Proc 2.
static void SendAnswer(bool isAll, uint64_t roleID, bool isAccepted) {
  Request<net::CSLeagueApplyProcReq> request;
  request->IsAll = isAll ? 1 : 0;
  request->RoleID = roleID;
  request->Proc = isAccepted ? 1 : 2;
  request.Send<net::CSLeagueApplyProcRes>();
}
void LeagueNetMgr::LeagueApplyProcReq(uint64_t roleID, bool isAccepted) { SendAnswer(false, roleID, isAccepted); }
void LeagueNetMgr::LeagueApplyAllReq(bool areAccepted) { SendAnswer(true, 0, areAccepted); }
void LeagueNetMgr::LeagueAppointReq(uint64_t roleID, net::LEAGUE_POS pos) {
  Request<net::CSLeagueAppointReq> request;
  request->RoleID = roleID;
  // The position travels as its bare number, so the values of LEAGUE_POS have to agree with the
  // server's.
  request->Pos = static_cast<uint32_t>(pos);
  request.Send<net::CSLeagueAppointRes>();
}
void LeagueNetMgr::LeagueKickReq(uint64_t roleID) {
  Request<net::CSLeagueKickReq> request;
  request->KickRoleID = roleID;
  request.Send<net::CSLeagueKickRes>();
}
void LeagueNetMgr::LeagueLeaderTransferReq(uint64_t roleID) {
  Request<net::CSLeagueLeaderTransferReq> request;
  request->TransferRoleID = roleID;
  request.Send<net::CSLeagueLeaderTransferRes>();
}
void LeagueNetMgr::LeagueLeaveReq() {
  Request<net::CSLeagueLeaveReq> request;
  request.Send<net::CSLeagueLeaveRes>();
}
void LeagueNetMgr::DissolveLeagueReq() {
  Request<net::CSLeagueDissolveReq> request;
  // The player is without a league after this, so leagues to join are asked for at once; the
  // answer reaches the windows through NotifyListData.
  request.Send<net::CSLeagueDissolveRes>(this, [this](const auto&) { RefreshLeagueListReq(); });
}

// --- being in one

void LeagueNetMgr::LeagueBuildReq(uint32_t buildID) {
  Request<net::CSLeagueBuildReq> request;
  request->BuildID = buildID;
  // The callback runs after this method has returned, so buildID is captured by value. The event
  // names the donation, as the windows can't tell from the reply handled here which one was made.
  request.Send<net::CSLeagueBuildRes>(this, [buildID](const auto& reply) {
    GameEvent::Get<ICommUI>().ShowGetRewardUI(reply->BootyAwardList);
    ShowDone(21150011);
    GameEvent::Get<ILeagueUI>().LeagueBuildFinish(static_cast<int32_t>(buildID));
  });
}
void LeagueNetMgr::LeagueBuildRewardReq(uint32_t progress) {
  Request<net::CSLeagueBuildRewardReq> request;
  request->BuildProgress = progress;
  // Claim gets neither caller nor callback, so nothing more happens here with the reply. That the
  // reward was taken shows in the records once a notice replaces them.
  request.Claim<net::CSLeagueBuildRewardRes>();
}
void LeagueNetMgr::LeagueTaskAwardReq(int32_t taskID) {
  Request<net::CSLeagueTaskAwardReq> request;
  request->TaskID = taskID;
  request.Claim<net::CSLeagueTaskAwardRes>();
}
void LeagueNetMgr::LeagueTaskActiveAwardReq() {
  Request<net::CSLeagueTaskActiveAwardReq> request;
  request.Claim<net::CSLeagueTaskActiveAwardRes>();
}
void LeagueNetMgr::LeagueSkillLvUpReq(uint32_t skillID) {
  Request<net::CSLeagueSkillLevelUpReq> request;
  request->SkillID = skillID;
  // The note appears on the reply, but the level isn't raised here. GetSkillLevel gives the new
  // one after a notice has refilled the skill levels.
  request.Send<net::CSLeagueSkillLevelUpRes>(this, [](const auto&) { ShowDone(20360017); });
}
void LeagueNetMgr::HandleLeagueDiscountStoreDiscountReq() {
  Request<net::CSLeagueDiscountStoreDiscountReq> request;
  // IsPassPrice turns true with the next discount notice, when the player's own cut is among the
  // records.
  request.Send<net::CSLeagueDiscountStoreDiscountRes>();
}
void LeagueNetMgr::HandleLeagueDiscountStoreBuyReq() {
  Request<net::CSLeagueDiscountStoreBuyReq> request;
  request.Claim<net::CSLeagueDiscountStoreBuyRes>();
}
void LeagueNetMgr::LeagueSalaryGetRewardReq(int32_t type) {
  Request<net::CSLeagueRecvWeekSalaryReq> request;
  request->SalaryType = type;
  using Reply = net::CSLeagueRecvWeekSalaryRes;
  // This callback only checks the reply for errors. The event for the windows comes from OnSalary,
  // so raising it here too would tell them twice.
  request.Send<Reply>(this, &QexUtil::CheckHaveError<Reply, Reply>);  // tells the player that there is no answer
}
// Also a late answer tells that he has it.
void LeagueNetMgr::OnSalary(const Ref<net::CSLeagueRecvWeekSalaryRes>& reply) {
  GameEvent::Get<ILeagueUI>().LeagueLeagueGetReward(reply->SalaryType);
}
void LeagueNetMgr::LeagueSalaryPmdRecordReq(int32_t lookTime) {
  Request<net::CSLeagueUpdateSalaryPoolLookRecordReq> request;
  request->LookRecordTime = lookTime;
  const auto hear = [](const auto& reply) {
    // A reply may come after ForgetLeague has set the time to 0 and dropped the wages; without the
    // second check it would bring back the time of the league he left. A time of 0 in the reply
    // leaves the present one as it is.
    if (reply->LookRecordTime != 0 && LeagueData().LeagueSalaryData())
      LeagueData().LookRecordTime = reply->LookRecordTime;
  };
  request.Send<net::CSLeagueUpdateSalaryPoolLookRecordRes>(this, hear, false);
}
void LeagueNetMgr::LeagueBossGetBoxRewardReq(int32_t score) {
  Request<net::CSGameRecvBoxAwardReq> request;
  // The message serves boxes of several chapter types, so the type says that the boss is meant and
  // Param tells the box by its score.
  request->ChapterType = static_cast<int32_t>(ResDef::ChapterType::CHAPTER_TYPE_LEAGUE_BOSS);
  request->Param = score;
  request.Claim<net::CSGameRecvBoxAwardRes>();
}

// --- rankings

// Who waits reads that there is no answer. Others see their ranks once they come, maybe over the next line.
template <class Reply, class T, class F>
static void AskForRanks(LeagueNetMgr* asks, Request<T>& request, bool isQuiet, F tell) {
  // The type of the request depends on T, so the word template is needed for the compiler to read
  // Send's argument as a type.
  if (!isQuiet) return request.template Send<Reply>(asks, tell);
  AskUntilAnswered<Reply>(request, asks, [tell](CSMsgResult result, const Ref<Reply>& reply) {
    // The quiet way gets failures as well and has to sort them out itself. The transport result is
    // checked first, as the reply may be read only if one has come; then the server's own result
    // must be 0. A failure is dropped without a word, since nobody waits for it.
    if (result == CSMsgResult::NoError && reply->Result->Ret == 0) tell(reply);
  });
}
void LeagueNetMgr::GetLeagueRankReq(int32_t rankID, bool isQuiet) {
  constexpr int32_t kWithoutRow = 250;
  const auto row = RankConfigMgr::Instance().GetRankCfgById(static_cast<uint32_t>(rankID));
  Request<net::CSGetLeagueRankReq> request;
  request->RankID = rankID;
  // The table limits how many places are asked for: a row with a MaxShow of 100 asks for 100, and
  // a ranking without a row asks for 250.
  request->TopCnt = row ? row->MaxShow : kWithoutRow;
  AskForRanks<net::CSGetLeagueRankRes>(
      this, request, isQuiet, [](const auto& reply) { GameEvent::Get<ILeagueUI>().LeagueShowRankUI(reply); });
}
void LeagueNetMgr::LeagueSalaryRankReq(int32_t type, bool isQuiet) {
  Request<net::CSGetLeagueMemberRankReq> request;
  // One message serves the various rankings of members, told apart by this type alone. Windows
  // that hear the event get the reply itself, as it isn't kept in LeagueDataMgr.
  request->RankType = type;
  AskForRanks<net::CSGetLeagueMemberRankRes>(this, request, isQuiet, [](const auto& reply) {
    GameEvent::Get<ILeagueUI>().LeagueLeagueRankChange(reply);
  });
}
