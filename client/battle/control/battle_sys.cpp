#include "client/battle/control/battle_sys.h"

#include <map>

#include "battle/player/affix_data_mgr.h"
#include "battle/player/battle_plant_mgr.h"
#include "battle/player/battle_player.h"
#include "client/battle/control/auto_combat_data_mgr.h"
#include "client/battle/control/battle_net_mgr.h"
#include "client/battle/control/battle_result_data_mgr.h"
#include "client/battle/control/in_put_sys.h"
#include "client/battle/core/battle_core_sys.h"
#include "core/log/vq_logger.h"
#include "core/service/upcalls.h"
#include "core/singleton/game_parts.h"
#include "engine/frame/clock.h"
#include "game/data/data_center_sys.h"
#include "game/event/IBattleLogicEvent.h"
#include "game/event/IBattleUI.h"
#include "game/event/ICommUI.h"
#include "game/event/game_event.h"
#include "game/net/game_client.h"
#include "game/net/request.h"
#include "game/player/current_player.h"
#include "game/player/features.h"
#include "game/text/param_config_mgr.h"
#include "game/text/tips.h"
#include "proto/battle_request.h"
#include "proto/chapter_result.h"
#include "proto/chapter_run.h"
#include "proto/level.h"
#include "proto/result.h"

bool BattleSys::OnInit() {
  BattleCoreSys::OnRegisterViews.Add<&LevelLogicVisual::Register>(&m_logicVisual);
  m_levelBuilder.Init();
  MapEffMgr.Init();
  BattleCoreSys::OnVisitOver.Add<&BattleSys::BackToHome>(this);
  return true;
}

void BattleSys::OnRoleLogout() {
  Offers.ForgetDrag();
  StopLoading();
  m_relayMgr.Reset();
}

bool BattleSys::IsOver() const { return !IsRunningBattle() || BattleResultDataMgr::Instance().CheckFinData(); }
bool BattleSys::IsInBattle() const { return !BattleCoreSys::Instance().IsCurrBattleFinish(); }

// Carries out what BattleTalk has answered to news from the server or the player.
void BattleSys::Do(BattleTalk::Next next) {
  using Next = BattleTalk::Next;
  constexpr int32_t kBattleIsOver = 21001001, kLoginAgain = 21001002;
  BattleNetMgr& net = BattleNetMgr::Instance();
  switch (next) {
    case Next::Nothing:
    case Next::Begin: return;
    case Next::TellResult: return ReqBattleFin(!HasLeftChapter() || !IsInBattle());
    case Next::AskForNextStage: return OpenNextStage();
    case Next::GoOn: return GoOnWithStage();
    case Next::OfferAtHome: return OfferAtHome();
    case Next::GoHome: return BackToHome();
    case Next::GoHomeForNow: return LeaveForLater();
    case Next::AskWhatIsLeft:
      return net.QueryUnFinishLevelReq(
          Delegate<void(bool)>::Fn(this, [this](bool isThere) { Do(Talk().OnAskedWhatIsLeft(isThere)); }),
          Delegate<void()>::Of<&BattleTalk::SendAgain>(&Talk()));
    case Next::SayItIsOver: ShowTip(kBattleIsOver); return BackToHome();
    case Next::EnterAgain:
      return net.ForceEnterStageReq(DataMgr.LevelBaseCfg->ChapterID, DataMgr.GetCurStage(), DataMgr.BattleGID);
    case Next::SayLogInAgain: ShowTip(kLoginAgain); return LeaveLogin();
    case Next::LogInAgain: return LeaveLogin();
  }
}

void BattleSys::StartLevel(const Ref<net::CSLevelNotifyEnterStage>& stage) {
  const bool isCalled = stage->PlayerCnt > 1 && stage->Stage <= 1;
  const BattleTalk::Next next = Talk().OnStage(stage->Chapter->ChapterID, stage->Stage, isCalled);
  if (next != BattleTalk::Next::Begin) return Do(next);
  StopLoading();  // the server has opened another stage while this one was loading
  DataMgr.EnterStage(stage);
  if (stage->IsHaveRelayRoomInfo != 1) return BeginEnterLevel({});
  const net::CSRoomInfo& room = *stage->RelayRoomInfo;
  m_relayMgr.StartRelayLevel({.battleSeq = ++m_currBattleSeq,
                              .host = room.RelaySvrHost,
                              .port = room.RelaySvrPort,
                              .roomId = room.RoomID,
                              .roomSeq = room.RoomSeq});
}

void BattleSys::EnterLevelFromRelay(uint32_t battleSeq, const RelayBattleStartParam& relay) {
  if (battleSeq == m_currBattleSeq) return BeginEnterLevel(relay);
  VqLogger::EditorFatal("battle seq not match: {0}, {1}", battleSeq, m_currBattleSeq);
}

// The server's answer may take as long as the line is lost: until then nothing more happens or is offered.
void BattleSys::StopBattle(bool fromFightFailed) {
  OnStopBattle();
  m_relayMgr.Reset();
  Do(Talk().Stop(fromFightFailed));
  if (!Talk().IsAwaitingResult()) return;
  BattleCoreSys::Instance().FinishBattleByServer();
  Offers.ForgetDrag();
}

void BattleSys::LeaveForLater() {
  constexpr int32_t kGoesOnLater = 20090010;
  if (IsRunningBattle()) ShowNote(kGoesOnLater);
  LeaveNextStage();
}

void BattleSys::LeaveNextStage() {
  if (!IsRunningBattle()) return;
  BackToHome();
  Talk().LeaveForNow();
}

// A replay (visit mode) has no result for the server.
void BattleSys::ReqBattleFin(bool isBattleEnd) {
  if (BattleCoreSys::Instance().IsVisitMode()) return;
  const Ref<net::CSPkg> sent = BattleNetMgr::Instance().LevelFinStageReq(isBattleEnd);
  if (!sent && IsRunningBattle()) return EndFailedBattle();
  Talk().Await(ClientBattleState::WaitFinStage, sent, Clock::UnscaledTime());
}

// The battle has broken off, maybe while it was loading, so there is no result that the server could check.
void BattleSys::EndFailedBattle() {
  constexpr int32_t kResultIsLost = 21006001;
  StopLoading();
  SetBattleState(ClientBattleState::EndBattle);
  TellAndLeave(kResultIsLost, Delegate<void()>::Of<&BattleSys::BackToHome>(this));
}

void BattleSys::OpenNextStage() {
  const Ref<net::CSPkg> sent = BattleNetMgr::Instance().OpenNextStage();
  Talk().Await(ClientBattleState::WaitGoNext, sent, Clock::UnscaledTime());
}

void BattleSys::OnUpdate() {
  m_relayMgr.Update();
  Offers.OnUpdate();
  if (CurBattleState() == ClientBattleState::InBattle && BattleCoreSys::Instance().HasFailed()) EndFailedBattle();
  if (Talk().IsAwaiting() && GameClient::Instance().IsEntered()) ResendLateRequest();
  ShowThatHeWaits();
}

// Who has given up has no window of the battle any more, and the server may be silent for long.
void BattleSys::ShowThatHeWaits() {
  constexpr uint32_t kWithoutLimit = 1000007;
  const auto isOpen = [](std::string_view window) { return Upcall<IUiUpcalls>().HasWindow(window); };
  const bool waits = HasLeftChapter() && Talk().IsAwaitingResult() && !isOpen("Tip_NetDisconn");
  if (waits && !isOpen("WaitingUI")) GameEvent::Get<ICommUI>().ShowWaitUI(kWithoutLimit);
  if (std::exchange(m_isWaitShown, waits) && !waits) GameEvent::Get<ICommUI>().FinWaitUI(kWithoutLimit);
}

// Sends the request for which BattleTalk waits again. Any reply to it, also to an earlier copy, will do.
void BattleSys::ResendLateRequest() {
  constexpr float kUsualTimeout = 5;
  const float wanted = ParamConfigMgr::Instance().GetFloatParam(FuncIdDef::BattleRetryNetPkgTimeout);
  const float timeout = wanted > 0 ? wanted : kUsualTimeout;
  const Ref<net::CSPkg> late = Talk().TakeLate(Clock::UnscaledTime(), timeout);
  if (!late) return;
  VqLogger::Warning("battle fin req timeout {0}", timeout);
  BattleNetMgr::Instance().SendAgain(late);
}

// A refusal counts only while there is no result: after that it answers a request that was repeated.
void BattleSys::OnStageFinRes(const net::CSLevelFinStageRes& reply) {
  constexpr int32_t kBattleIsGone = 7015, kGoneText = 21006001;
  const bool isAccepted = reply.Result->Ret == 0 || BattleResultDataMgr::Instance().CheckFinData();
  const BattleTalk::Next next = Talk().OnResultAnswered(isAccepted, reply.IsFinChapter == 1);
  if (reply.Result->Ret == kBattleIsGone && !isAccepted) {
    return TellAndLeave(kGoneText, Delegate<void()>::Of<&BattleSys::BackToHome>(this));
  }
  isAccepted ? ProcessStageDisplayData(reply) : void(IsRefused(*reply.Result));
  Do(next);
}

// Members of a team have to say anew that they are ready before its next battle.
void BattleSys::ProcessStageDisplayData(const net::CSLevelFinStageRes&) {
  if (DataMgr.ChapterType() == ResDef::ChapterType::CHAPTER_TYPE_TEAM_WORK) Features().SetTeamUnprepared();
}

// The relay line is closed here: a player who lagged behind his team may still wait for frames that never come.
void BattleSys::OnBattleFinish(const Ref<net::CSNotifyFinChapter>& result) {
  m_relayMgr.Reset();
  BattleResultDataMgr::Instance().UpdateFinData(result);
  GameEvent::Get<IBattleLogicEvent>().OnBattleFinish();
  GameEvent::Get<IBattleUI>().CloseReliveUI();
  AutoCombatDataMgr::Instance().ClearCurRunAutoBattleList();
  if (IsRunningBattle() && result->IsFinChapter != 1) Offers.ForgetDrag();
  GameEvent::Get<IBattleUI>().ShowBattleResultUI(result, true);
  SetBattleState(ClientBattleState::EndBattle);  // after a surrender, too: what follows is a new decision
}

bool BattleSys::CheckIsSameUnFinishBattle(const net::CSNotifyUnFinishLevelData& level) const {
  return IsRunningBattle() && level.Chapter->ChapterID == DataMgr.LevelBaseCfg->ChapterID &&
         level.Chapter->Difficult == DataMgr.LevelBaseCfg->Difficult;
}

void BattleSys::OnUnfinishedLevel(const Ref<net::CSNotifyUnFinishLevelData>& level) {
  Do(Talk().OnUnfinished(level, CheckIsSameUnFinishBattle(*level)));
}

// The request may get lost with the line. A new login brings the server's offer again; otherwise it is asked for.
void BattleSys::GoOnWithStage() {
  const Ref<net::CSNotifyUnFinishLevelData> level = Talk().Unfinished();
  Talk().AwaitStage(BattleTalk::AskAgain::Fn(this, [this, level](bool isKept) {
    if (isKept) OnUnfinishedLevel(level);
  }));
  BattleNetMgr::Instance().ContinueChapterReq(Delegate<void(bool)>::Fn(this, [this, level](bool goesOn) {
    const bool isOldNews = level != Talk().Unfinished();  // the stage has begun or is over, or he has logged out
    if (!goesOn && !isOldNews && GameClient::Instance().IsEntered()) OfferAtHome();
  }));
}

// Leads to the main screen, which asks the player whether he wants to go on with the stage.
void BattleSys::OfferAtHome() {
  GameEvent::Get<ICommUI>().CacheUnFinishLevelData(Talk().Unfinished());
  BackToHome();
}

void BattleSys::CheckServerStatusMatch(const net::CSNotifyLevelRoomStatus& room) {
  const BattleCore::LevelBaseConfig& level = *DataMgr.LevelBaseCfg;
  VqLogger::Warning(
      "[BattleStatus]check. clientStatus:{0}. svrStatus:{1}. clientLevelId:{2}. svrLevelId:{3}. isSingleMode:{4}",
      static_cast<int32_t>(CurBattleState()), room.BattleStatus, level.LevelID, room.LevelID, IsSingleMode());
  const bool isSame = room.Chapter->ChapterID == level.ChapterID && room.Chapter->Difficult == level.Difficult;
  Do(Talk().OnStatus(static_cast<net::BattleStatus>(room.BattleStatus), isSame, IsSingleMode()));
}

void BattleSys::LeaveLogin() { DataCenterSys::Instance().AuthMgr().OnPlatformLogout(); }

void InGame_battle_control() {
  AddSystem<CameraFirstLateUpdate, InPutSys, BattleSys, AutoCombatDataMgr, BattleResultDataMgr>();
  AddModule<BattleNetMgr>();
  IFeatures& features = Features();
  features.IsInBattle = [] { return BattleSys::Instance().IsRunningBattle(); };
  features.IsFighting = [] { return BattleSys::Instance().IsInBattle(); };
  features.HasPickedPlant = [](int32_t plantId) {
    const BattleCore::BattlePlayer* player = BattleCoreSys::Instance().GetCurBattlePlayer();
    return !player || player->m_plantMgr->CheckGoIntoBattlePlant(plantId);
  };
  features.PauseBattle = [](BattleHold who, bool isPaused) {
    static auto* holds = new std::map<BattleHold, BattlePause>;
    isPaused ? (*holds)[who].Hold() : (*holds)[who].LetGo();
  };
  features.LeaveBattle = [] { BattleSys::Instance().LeaveBattle({}); };
  features.StartChapter = [](int32_t chapterId) {
    const bool isFirst = CurPlayer() && !CurPlayer()->IsFinGuide;
    isFirst ? BattleSys::Instance().BeginFirstBattle(chapterId)
            : BattleNetMgr::Instance().StartChapterReq({.id = chapterId});
  };
  features.ReplacingBuild = [](int32_t buildId) {
    const BattleCore::BattlePlayer* player = BattleCoreSys::Instance().GetCurBattlePlayer();
    if (!player) return buildId;
    return static_cast<int32_t>(player->m_affixDataMgr->GetReplaceBuild(static_cast<uint32_t>(buildId)));
  };
}
