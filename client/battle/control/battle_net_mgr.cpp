#include "client/battle/control/battle_net_mgr.h"

#include <algorithm>

#include "base/codec/pb_print.h"
#include "base/codec/record_codec.h"
#include "battle/core/battle.h"
#include "battle/player/battle_player.h"
#include "client/battle/control/battle_sys.h"
#include "client/battle/core/battle_core_sys.h"
#include "client/battle/core/battle_record.h"
#include "core/log/vq_logger.h"
#include "engine/frame/clock.h"
#include "game/gm/client_gm.h"
#include "game/net/owed_answers.h"
#include "game/net/request.h"
#include "proto/battle_request.h"
#include "proto/chapter_result.h"
#include "proto/chapter_run.h"
#include "proto/game_play.h"
#include "proto/level.h"

namespace {
BattleSys& Sys() { return BattleSys::Instance(); }

void EndPayment(const Ref<BattlePayments::Payment>& payment, bool isPaid) {
  if (isPaid) Sys().Offers.OnPaid(payment->Bought);
  Talk().Payments().End(payment, isPaid);
}

// Hears every answer, however late it comes.
template <class Reply>
void HearOfPayments(BattleNetMgr* owner) {
  const auto hear = [](CSMsgResult result, const Ref<net::CSPkg>& packet) {
    if (result != CSMsgResult::NoError) return;
    const auto payment = Talk().Payments().TakeAnswered(packet->Head->Echo);
    const auto end = [&](CSMsgResult, const Ref<Reply>& reply) {
      EndPayment(payment, HasSucceeded(result, reply));
    };
    if (payment) request::Receive<Reply>(result, packet, end);
  };
  GameClient::Instance().RegCmdHandle(Reply::kCommand, CSMsgDelegate::Fn(owner, hear));
}

// The statistics of a battle, which no other one shares.
std::string DeedsIn(const net::CSNotifyFinChapter& result) {
  ProtoBase::PbPrintBuf deeds;
  for (int32_t i = 0; i < std::min(result.PlayerCount, result.PlayerStatDataList.Max()); ++i) {
    const net::CSFinChapterData& player = *result.PlayerStatDataList[static_cast<size_t>(i)];
    PrintRecord(deeds, player.Table(), &player, 0, u'\n');
  }
  return deeds.getVisualBuf();
}

}  // namespace

void BattleNetMgr::Init() {
  RegCmdHandle<&BattleNetMgr::HandleNotifyEnterStage>(this);
  RegCmdHandle<&BattleNetMgr::HandleNotifyFinChapter>(this);
  RegCmdHandle<&BattleNetMgr::HandleNotifyUnfinishLevelData>(this);
  RegCmdHandle<&BattleNetMgr::HandleNotifyRoomStatus>(this);
  HearOfPayments<net::CSLevelReliveRes>(this);
  HearOfPayments<net::CSGamePlayReRandSkillRes>(this);
}

void BattleNetMgr::OnRoleLogout() { Talk().LogOut(); }

// --- The way into a stage. A yes is only a promise: the stage follows in a message of its own, which may be lost
// with the line.

static bool IsStageOwed() { return OwedAnswers::Instance().IsOwed(net::CSLevelNotifyEnterStage::kCommand); }
void BattleNetMgr::ForgetStage() { OwedAnswers::Instance().Forget(net::CSLevelNotifyEnterStage::kCommand); }

// Sends the request, and calls `hear` as long as somebody waits for what it brings.
template <class Reply, class T, class F>
static void AskForStage(BattleNetMgr* asker, Request<T>& request, bool isAwaited, bool showsWait, F hear) {
  if (!isAwaited) return request.template Send<Reply>(asker, hear, showsWait);
  const auto hearOnce = [hear](CSMsgResult result, const Ref<Reply>& reply) {
    if (!IsStageOwed()) return;
    if (reply && reply->Result->Ret != 0) BattleNetMgr::Instance().ForgetStage();
    hear(result, reply);
  };
  AskUntilTold<net::CSLevelNotifyEnterStage, Reply>(request, asker, hearOnce, showsWait);
}

void BattleNetMgr::StartChapterReq(const Chapter& chapter, Delegate<void()> onSuccess,
                                   Delegate<void(CSMsgResult)> onFailed) {
  Request<net::CSStartChapterReq> request;
  request->Chapter->ChapterID = chapter.id;
  request->Chapter->Difficult = chapter.difficult;
  request->IsBegin = chapter.isBegin;
  request->TargetRoleID = chapter.targetRoleId;
  if (GameClient::Instance().IsEntered()) Talk().Ask(chapter.id);
  const auto hear = [=, id = chapter.id, isAwaited = chapter.isAwaited](CSMsgResult result,
                                                                        const Ref<net::CSStartChapterRes>& reply) {
    const bool isAccepted = HasSucceeded(result, reply);
    const bool isOpen = result == CSMsgResult::MsgTimeOut || (isAwaited && result != CSMsgResult::NoError);
    isOpen ? Talk().OnAskUnanswered() : Talk().OnAskAnswered(id, isAccepted);
    isAccepted ? onSuccess() : onFailed(result);
  };
  AskForStage<net::CSStartChapterRes>(this, request, chapter.isAwaited, chapter.showsWait, hear);
}

Ref<net::CSPkg> BattleNetMgr::LevelFinStageReq(bool isFinish) {
  BattleCoreSys& core = ShownBattle();
  if (!Sys().IsRunningBattle()) return nullptr;
  Request<net::CSLevelFinStageReq> request;
  request->IsFin = isFinish;
  net::CSLevelFinStageClientData& data = *request->ClientData;
  if (!core.FillClientData(data)) return nullptr;
  if (ClientGm::Instance().SaveBattleRecord) SaveRecordFile(data);
  if (const BattleCore::BattlePlayer* player = core.GetCurBattlePlayer()) {
    request->LogData->PlantFightCnt = player->TotalPlantFightCnt;
    request->LogData->OverFlowSunCnt = static_cast<uint32_t>(player->Gold());
  }
  SendOfStage(request.Packet(), true);
  return request.Packet();
}

Ref<net::CSPkg> BattleNetMgr::OpenNextStage() {
  const Request<net::CSLevelOpenNextStageReq> request;
  SendOfStage(request.Packet(), true);
  return request.Packet();
}

// Each answer is told with its request, for BattleTalk may wait for another one by then. Without an answer
// BattleSys sends the request again.
void BattleNetMgr::SendOfStage(const Ref<net::CSPkg>& sent, bool showsWait) {
  const auto send = [&]<class Reply>(void (BattleSys::*tell)(const Ref<net::CSPkg>&, const Reply&)) {
    const auto hear = [=](CSMsgResult result, const Ref<net::CSPkg>& packet) {
      const Ref<Reply> reply(static_cast<Reply*>(request::MessageIn(packet, Reply::kCommand)));
      if (result == CSMsgResult::NoError && reply) (Sys().*tell)(sent, *reply);
    };
    request::Send(sent, Reply::kCommand, CSMsgDelegate::Fn(this, hear), showsWait);
  };
  const bool isForNext = sent->Head->Cmd == net::CSLevelOpenNextStageReq::kCommand;
  isForNext ? send(&BattleSys::OnNextStageRes) : send(&BattleSys::OnStageFinRes);
}

// A late answer is waited for as long again, before the battle goes on: then the player could lose what he has
// paid.
template <class Reply, class T>
void BattleNetMgr::Pay(Request<T>& request, BattleOffers::Paid what, const Purse& purse,
                       Delegate<void(bool)> onAnswer) {
  const auto payment = Talk().Payments().Begin(Sys().Offers.Next(what), purse, onAnswer);
  if (!payment) return onAnswer(false);
  payment->Request = request.Packet()->Head->Echo;
  const auto hear = [payment](CSMsgResult result, const Ref<Reply>&) {
    if (result == CSMsgResult::InternalError) return EndPayment(payment, false);  // nothing was sent
    if (result == CSMsgResult::NoError) return;
    payment->AskAt = std::min(payment->AskAt, Clock::UnscaledTime() + GameClient::Instance().MsgTimeout());
  };
  request.template Send<Reply>(this, hear);
}

void BattleNetMgr::OnUpdate() {
  if (!GameClient::Instance().IsEntered()) return;
  const auto payment = Talk().Payments().TakeUnsure(Clock::UnscaledTime());
  if (!payment) return;
  const auto hear = [payment](CSMsgResult result, const Ref<net::CSQueryUnFinishLevelRes>&) {
    if (result != CSMsgResult::NoError) return void(payment->AskAt = 0);  // once more
    if (Talk().Payments().IsOpen(payment)) EndPayment(payment, payment->HasSpent());
  };
  Request<net::CSQueryUnFinishLevelReq>().Send<net::CSQueryUnFinishLevelRes>(this, hear, false);
}

void BattleNetMgr::ReliveReq(int32_t stage, int32_t mapId, bool isFree, const Purse& purse,
                             Delegate<void(bool)> onAnswer) {
  Request<net::CSLevelReliveReq> request;
  request->Stage = stage;
  request->MapID = mapId;
  request->IsFree = isFree;
  Pay<net::CSLevelReliveRes>(request, BattleOffers::Paid::Revival, purse, std::move(onAnswer));
}

void BattleNetMgr::BattleFreqLimitReq(int32_t key, Delegate<void()> onCost) {
  Request<net::CSBattleFreqLimitReq> request;
  request->Key = key;
  request.Send<net::CSBattleFreqLimitRes>(this, [onCost](const Ref<net::CSBattleFreqLimitRes>&) { onCost(); });
}

void BattleNetMgr::BattleReRandomAllSkillReq(int32_t chapterType, const Purse& purse,
                                             Delegate<void(bool)> onAnswer) {
  Request<net::CSGamePlayReRandSkillReq> request;
  request->ChapterType = chapterType;
  Pay<net::CSGamePlayReRandSkillRes>(request, BattleOffers::Paid::Skills, purse, std::move(onAnswer));
}

void BattleNetMgr::ContinueChapterReq(Delegate<void(bool)> onAnswer, bool isAwaited) {
  using Reply = net::CSContinueChapterRes;
  const auto hear = [onAnswer](CSMsgResult result, const Ref<Reply>& reply) {
    onAnswer(HasSucceeded(result, reply));
  };
  Request<net::CSContinueChapterReq> request;
  Talk().GoOn();
  AskForStage<Reply>(this, request, isAwaited, true, hear);
}
// The server offers the stage that he is in, and gets its answer. The same stage will come once more.
void BattleNetMgr::ConfirmStageReq() {
  Request<net::CSContinueChapterReq>().Send<net::CSContinueChapterRes>(
      this, [](const auto&) {}, false);
}
void BattleNetMgr::RefuseContinueChapterReq(int32_t chapterId) {
  Talk().DontWant(chapterId);  // the stage may be on its way: a request to go on may have had no answer
  Request<net::CSRefuseContinueChapterReq>().Send<net::CSRefuseContinueChapterRes>();
}

void BattleNetMgr::QueryUnFinishLevelReq(Delegate<void(bool)> onAnswer, Delegate<void()> onFailed) {
  using Reply = net::CSQueryUnFinishLevelRes;
  const auto hear = [onAnswer, onFailed](CSMsgResult result, const Ref<Reply>& reply) {
    if (!HasSucceeded(result, reply)) return onFailed();
    onAnswer(reply->HaveUnFinishLevel == 1);
  };
  Request<net::CSQueryUnFinishLevelReq>().Send<Reply>(this, hear, false);
}

void BattleNetMgr::ForceEnterStageReq(int32_t chapterId, int32_t stage, uint64_t battleGID) {
  Request<net::CSForceEnterStageReq> request;
  request->ChapterID = chapterId;
  request->Stage = stage;
  request->BattleGID = battleGID;
  request.Send<net::CSForceEnterStageRes>();
}

void BattleNetMgr::HandleNotifyEnterStage(const Ref<net::CSLevelNotifyEnterStage>& notify) {
  VqLogger::Warning("Notify enter stage, LevelId[{0}] MapID[{1}] ChapterId[{2}]", notify->LevelID, notify->MapID,
                    notify->Chapter->ChapterID);
  Sys().StartLevel(notify);
}

void BattleNetMgr::HandleNotifyFinChapter(CSMsgResult result, const Ref<net::CSNotifyFinChapter>& notify) {
  if (QexUtil::CheckHaveError<net::CSNotifyFinChapter>(result, notify)) return;
  // He has begun another battle since, for the server was silent about this one.
  if (notify->Result->Ret == 0 && Sys().IsInOther(notify->Chapter->ChapterID)) return;
  if (!Talk().OnChapterOver(notify->Chapter->ChapterID, DeedsIn(*notify))) return;
  if (IsRefused(*notify->Result)) return Sys().LeaveBattle({.jumpToMain = true});
  Sys().Offers.ForgetPaid();
  ShownBattle().FinishBattleByServer();
  Sys().OnBattleFinish(notify);
}

void BattleNetMgr::HandleNotifyUnfinishLevelData(const Ref<net::CSNotifyUnFinishLevelData>& notify) {
  Sys().OnUnfinishedLevel(notify);
}

void BattleNetMgr::HandleNotifyRoomStatus(const Ref<net::CSNotifyLevelRoomStatus>& notify) {
  if (Sys().IsRunningBattle()) return Sys().CheckServerStatusMatch(*notify);
  VqLogger::Warning("client not in battle");
}
