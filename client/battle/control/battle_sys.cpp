#include "client/battle/control/battle_sys.h"

#include <map>

#include "base/console.h"
#include "battle/player/affix_data_mgr.h"
#include "battle/player/battle_plant_mgr.h"
#include "battle/player/battle_player.h"
#include "client/battle/control/auto_combat_data_mgr.h"
#include "client/battle/control/battle_core_pre_cache.h"
#include "client/battle/control/battle_net_mgr.h"
#include "client/battle/control/battle_result_data_mgr.h"
#include "client/battle/control/in_put_sys.h"
#include "client/battle/control/way_home.h"
#include "client/battle/core/battle_core_sys.h"
#include "core/log/vq_logger.h"
#include "core/resources/vq_resources.h"
#include "core/service/upcalls.h"
#include "core/singleton/game_parts.h"
#include "engine/frame/clock.h"
#include "engine/frame/frame.h"
#include "game/data/data_center_sys.h"
#include "game/event/IBattleLogicEvent.h"
#include "game/event/IBattleUI.h"
#include "game/event/ICommUI.h"
#include "game/event/common_button_tip_ui_param.h"
#include "game/event/game_event.h"
#include "game/event/patient_wait.h"
#include "game/net/game_client.h"
#include "game/net/request.h"
#include "game/player/current_player.h"
#include "game/player/features.h"
#include "game/text/param_config_mgr.h"
#include "game/text/text_config_mgr.h"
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
  EndStage();
}

bool BattleSys::IsOver() const { return !IsRunningBattle() || BattleResultDataMgr::Instance().CheckFinData(); }
bool BattleSys::IsInOther(int32_t chapterId) const {
  const auto level = DataMgr.LevelBaseCfg;
  return (IsRunningBattle() || m_loading.IsRunning()) && level && level->ChapterID != chapterId;
}
bool BattleSys::IsInBattle() const { return !ShownBattle().IsCurrBattleFinish(); }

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
    case Next::SayHeIsIn: return net.ConfirmStageReq();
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

// --- How a stage begins

namespace {
void ShowProgress(int32_t percent) { GameEvent::Get<ICommUI>().UpdateLoadingUIProgress(percent, 100); }
}  // namespace

// Whatever still loads gives way to what the server has opened last.
void BattleSys::StartLevel(const Ref<net::CSLevelNotifyEnterStage>& stage) {
  constexpr int32_t kNoRelay = 20090001;
  const bool isCalled = stage->PlayerCnt > 1 && stage->Stage <= 1;
  const BattleTalk::Next next =
      Talk().OnStage(stage->Chapter->ChapterID, stage->Stage, isCalled, DataMgr.IsCopy(*stage));
  if (next != BattleTalk::Next::Begin) return Do(next);
  DataMgr.EnterStage(stage);
  m_loading.Halt();
  m_relayMgr.Reset();
  m_relay = {};
  const bool isRelay = stage->IsHaveRelayRoomInfo == 1;
  if (isRelay && !JoinRelay(*stage->RelayRoomInfo)) {
    return TellAndLeave(kNoRelay, Delegate<void()>::Of<&BattleSys::BackToHome>(this));
  }
  m_loading.Begin(CortStartLevel(this, isRelay));
}

bool BattleSys::JoinRelay(const net::CSRoomInfo& room) {
  return m_relayMgr.StartRelayLevel({.battleSeq = ++m_currBattleSeq,
                                     .host = room.RelaySvrHost,
                                     .port = room.RelaySvrPort,
                                     .roomId = room.RoomID,
                                     .roomSeq = room.RoomSeq});
}

void BattleSys::EnterLevelFromRelay(uint32_t battleSeq, const RelayBattleStartParam& relay) {
  if (battleSeq == m_currBattleSeq) return void(m_relay = relay);
  VqLogger::EditorFatal("battle seq not match: {0}, {1}", battleSeq, m_currBattleSeq);
}

Routine BattleSys::CortStartLevel(BattleSys* self, bool isRelay) {
  try {
    co_await LoadStage(self, isRelay);
  } catch (const std::exception& error) {
    console::WriteException("CortStartLevel", error);
    self->EndFailedBattle();
  }
}

// All that happens from the server's message until the player sees his battle.
Routine BattleSys::LoadStage(BattleSys* self, bool isRelay) {
  constexpr double kLongest = 30;
  while (isRelay && !self->m_relay.m_client) co_await NextFrame();
  const RelayBattleStartParam relay = std::exchange(self->m_relay, {});
  self->BeginEnterLevel();
  while (self->m_loading.IsCovering()) co_await NextFrame();
  ShowProgress(10);
  Upcall<IUiUpcalls>().CloseAllWindow(false);
  VqResources::FreeCacheAndPool();
  // The loading window is drawn before the long work. Between two stages there is none: the player plays on, and
  // nothing may vanish before his eyes.
  if (self->m_loading.HasWindow()) {
    co_await NextFrame();
    co_await NextFrame();
  }
  ShowProgress(40);
  BattleCorePreCache::SyncPreloadAsset(
      BattleCorePreCache::CollectPreloadList(ShownBattle().Config(), self->DataMgr.GenStartLevelParam()));
  ShowProgress(70);
  GameEvent::Get<IBattleUI>().ShowBattleHpBarRootUI();
  self->DoStartLevel(relay);
  ShowProgress(80);
  GameEvent::Get<IBattleUI>().ShowDamageTipsUIRoot();
  GameEvent::Get<IBattleUI>().ShowBattleMainUI();  // before the first frame, which starts the window's widgets
  const double patience = Clock::UnscaledTime() + kLongest;
  while (self->IsWaitingForOthers(patience)) co_await NextFrame();
  ShowProgress(100);
  self->m_loading.End();
  GameEvent::Get<IBattleLogicEvent>().AfterBattleStart();
}

void BattleSys::BeginEnterLevel() {
  constexpr int32_t kFrameRate = 60;
  Frame::SetTargetRate(kFrameRate);
  IsRunningBattle() ? LeaveLastStage() : m_loading.Cover();
  BattleResultDataMgr::Instance().ClearFinData();  // that of a battle which the player has left may have come
  Offers.ForgetDrag();
  Talk().BeginStage();  // at once: in the state InBattle the last battle's failure would end this one
  Speed.BeginStage();
  GameEvent::Get<IBattleUI>().CloseAllBattleUI(false);
  VqLogger::Warning("[BattleProcessLog]StartLevel. levelId:{0}. mapId:{1}.", DataMgr.LevelBaseCfg->LevelID,
                    DataMgr.LevelMapCfg->MapID);
}

// What belongs to the chapter stays.
void BattleSys::LeaveLastStage() {
  m_levelBuilder.OnLeaveForNextStage();
  ShownBattle().DestroyBattle();
  Speed.ReCalcTimeScale();
}

void BattleSys::DoStartLevel(const RelayBattleStartParam& relay) {
  VqLogger::Warning(
      "[BattleProcessLog]DoStartLevel. levelId:{0}. mapId:{1}. stageNum:{2}. IsRelay:{3} PlayerCount:{4}",
      DataMgr.LevelBaseCfg->LevelID, DataMgr.LevelMapCfg->MapID, DataMgr.GetCurStage(), relay.m_client != nullptr,
      DataMgr.GetPlayerCnt());
  m_levelBuilder.EnterBattle(DataMgr.IsSelfFlipY(), DataMgr.LevelMapCfg->BattleCenter.Y.AsFloat());
  ShownBattle().InitBattle(DataMgr.GenStartLevelParam(), DataMgr.RandSeed(), relay);
  m_levelBuilder.CreateLevelObj(DataMgr.LevelMapCfg->MapID);
  Talk().OnStageLoaded();
}

// Waits for the other players for a while. If one never comes, the player sees the battle, and can leave it.
bool BattleSys::IsWaitingForOthers(double patience) const {
  const bool mayWait = ShownBattle().IsTraceReadyStatus() || Clock::UnscaledTime() < patience;
  return mayWait && m_relayMgr.IsInRelayBattle() && m_relayMgr.IsWaitReady();
}

// A newcomer sees only the loading window until this battle comes. Who waits for long can choose another line, or
// another login.
void BattleSys::BeginFirstBattle(int32_t chapterId) {
  const auto onFailed = [](CSMsgResult result) {
    if (result == CSMsgResult::NoError) return LeaveLogin();
    const bool isSilent = result == CSMsgResult::MsgTimeOut && GameClient::Instance().IsEntered();
    if (isSilent) Upcall<IUiUpcalls>().ShowNetDisconn(0);
  };
  BattleNetMgr::Instance().StartChapterReq({.id = chapterId, .showsWait = false, .isAwaited = true}, nullptr,
                                           Delegate<void(CSMsgResult)>::Fn(this, onFailed));
}

// --- How it ends

void BattleSys::EndStage() {
  m_relayMgr.Reset();
  m_relay = {};
  m_loading.End();
}

// The server's answer may take as long as the line is lost: until then nothing more happens or is offered.
void BattleSys::StopBattle(bool fromFightFailed) {
  OnStopBattle();
  EndStage();
  Do(Talk().Stop(fromFightFailed));
  if (!Talk().IsAwaitingResult()) return;
  ShownBattle().FinishBattleByServer();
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
  if (ShownBattle().IsVisitMode()) return;
  const Ref<net::CSPkg> sent = BattleNetMgr::Instance().LevelFinStageReq(isBattleEnd);
  if (sent) return Talk().OnResultTold(sent, Clock::UnscaledTime());
  if (IsRunningBattle()) EndFailedBattle();
}

// The battle has broken off, maybe while it was loading, so there is no result that the server could check.
void BattleSys::EndFailedBattle() {
  constexpr int32_t kResultIsLost = 21006001;
  Talk().OnEndShown();
  TellAndLeave(kResultIsLost, Delegate<void()>::Of<&BattleSys::BackToHome>(this));
}

void BattleSys::OpenNextStage() {
  Talk().OnNextStageAsked(BattleNetMgr::Instance().OpenNextStage(), Clock::UnscaledTime());
}

void BattleSys::OnUpdate() {
  m_relayMgr.Update();
  Offers.OnUpdate();
  if (CurBattleState() == ClientBattleState::InBattle && ShownBattle().HasFailed()) EndFailedBattle();
  const bool hasLine = GameClient::Instance().IsEntered();
  if (!hasLine) Talk().OnLineIsAway();
  if (Talk().IsAwaiting() && hasLine) ResendLateRequest();
  ShowThatHeWaits();
}

// Who has given up has no window of the battle any more, and who joins his team has none yet. When the server says
// nothing to a surrender for long he goes home, and it is told from there. Any wait ends when the line to the
// server breaks, so it is shown anew; without a line he is asked about that instead.
void BattleSys::ShowThatHeWaits() {
  constexpr double kLongest = 10;
  const auto isOpen = [](std::string_view window) { return Upcall<IUiUpcalls>().HasWindow(window); };
  const double now = Clock::UnscaledTime();
  const bool hasGivenUp = HasLeftChapter() && Talk().IsAwaitingResult();
  const bool waits = (hasGivenUp || m_relayMgr.IsConnecting()) && !isOpen("Tip_NetDisconn");
  if (waits && !isOpen("WaitingUI")) GameEvent::Get<ICommUI>().ShowWaitUI(kPatientWait);
  if (std::exchange(m_isWaitShown, waits) && !waits) GameEvent::Get<ICommUI>().FinWaitUI(kPatientWait);
  if (!hasGivenUp || !GameClient::Instance().IsEntered()) m_waitsSince = now;
  if (now > m_waitsSince + kLongest) BackToHome();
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
void BattleSys::OnStageFinRes(const Ref<net::CSPkg>& request, const net::CSLevelFinStageRes& reply) {
  constexpr int32_t kBattleIsGone = 7015, kGoneText = 21006001;
  const bool isAccepted = reply.Result->Ret == 0 || BattleResultDataMgr::Instance().CheckFinData();
  const bool isRefused = !isAccepted && Talk().IsAwaiting(request);
  const BattleTalk::Next next = Talk().OnResultAnswered(request, isAccepted, reply.IsFinChapter == 1);
  if (next == BattleTalk::Next::SayItIsOver) return Do(next);
  if (isRefused && reply.Result->Ret == kBattleIsGone) {
    return TellAndLeave(kGoneText, Delegate<void()>::Of<&BattleSys::BackToHome>(this));
  }
  if (isRefused) ShowTip(*reply.Result);
  if (isAccepted) ProcessStageDisplayData(reply);
  Do(next);
}

void BattleSys::OnNextStageRes(const Ref<net::CSPkg>& request, const net::CSLevelOpenNextStageRes& reply) {
  if (Talk().IsAwaiting(request)) Do(Talk().OnNextStageAnswered(request, !IsRefused(*reply.Result)));
}

// Members of a team have to say anew that they are ready before its next battle.
void BattleSys::ProcessStageDisplayData(const net::CSLevelFinStageRes&) {
  if (DataMgr.ChapterType() == ResDef::ChapterType::CHAPTER_TYPE_TEAM_WORK) Features().SetTeamUnprepared();
}

// The stage ends here: a player who lagged behind his team may still load it, or wait for frames that never come.
void BattleSys::OnBattleFinish(const Ref<net::CSNotifyFinChapter>& result) {
  EndStage();
  BattleNetMgr::Instance().ForgetStage();
  BattleResultDataMgr::Instance().UpdateFinData(result);
  GameEvent::Get<IBattleLogicEvent>().OnBattleFinish();
  GameEvent::Get<IBattleUI>().CloseReliveUI();
  AutoCombatDataMgr::Instance().ClearCurRunAutoBattleList();
  if (IsRunningBattle() && result->IsFinChapter != 1) Offers.ForgetDrag();
  GameEvent::Get<IBattleUI>().ShowBattleResultUI(result, true);
  Talk().OnEndShown();
}

bool BattleSys::CheckIsSameUnFinishBattle(const net::CSNotifyUnFinishLevelData& level) const {
  return IsRunningBattle() && level.Chapter->ChapterID == DataMgr.LevelBaseCfg->ChapterID &&
         level.Chapter->Difficult == DataMgr.LevelBaseCfg->Difficult;
}

void BattleSys::OnUnfinishedLevel(const Ref<net::CSNotifyUnFinishLevelData>& level) {
  Do(Talk().OnUnfinished(level, CheckIsSameUnFinishBattle(*level)));
}

void BattleSys::GoOnWithStage() {
  const auto hear = [this, level = Talk().Unfinished()](bool goesOn) {
    const bool isOldNews = level != Talk().Unfinished();  // the stage is over, or he has logged out
    if (!goesOn && !isOldNews && GameClient::Instance().IsEntered()) OfferAtHome();
  };
  BattleNetMgr::Instance().ContinueChapterReq(Delegate<void(bool)>::Fn(this, hear), true);
}

// Leads to the main screen, which asks the player whether he wants to go on with the stage.
void BattleSys::OfferAtHome() {
  GameEvent::Get<ICommUI>().CacheUnFinishLevelData(Talk().Unfinished());
  BackToHome();
}

void BattleSys::CheckServerStatusMatch(const net::CSNotifyLevelRoomStatus& room) {
  // His stage has begun in this very frame: he was told of it and of his room together.
  if (IsSingleMode() && ShownBattle().CurFrameId() == 0) return;
  const BattleCore::LevelBaseConfig& level = *DataMgr.LevelBaseCfg;
  VqLogger::Warning(
      "[BattleStatus]check. clientStatus:{0}. svrStatus:{1}. clientLevelId:{2}. svrLevelId:{3}. isSingleMode:{4}",
      static_cast<int32_t>(CurBattleState()), room.BattleStatus, level.LevelID, room.LevelID, IsSingleMode());
  const bool isSame = room.Chapter->ChapterID == level.ChapterID && room.Chapter->Difficult == level.Difficult;
  Do(Talk().OnStatus(static_cast<net::BattleStatus>(room.BattleStatus), isSame, IsSingleMode()));
}

void BattleSys::LeaveBattle(const Leaving& leaving) {
  EndStage();  // this may close a loading window: the one that leads home opens only after it
  BattleNetMgr::Instance().ForgetStage();
  if (!leaving.keepsWindows) GameEvent::Get<IBattleUI>().CloseAllBattleUI(true);
  ShownBattle().DestroyBattle();
  m_levelBuilder.OnDestroy();
  Speed.ReCalcTimeScale();
  if (leaving.jumpToMain) {
    VqLogger::Warning("Leave Battle to home UI");
    MapEffMgr.Destroy();
    LeaveBattleShowGameMainUI(DataMgr.ChapterType(), leaving.jumpId);
    VqResources::FreeCacheAndPool();
    VqResources::UnloadUnusedAb(true);
  }
  leaving.action();
  BattleResultDataMgr::Instance().ClearFinData();
  Talk().Leave();
}

void BattleSys::BackToHome() {
  if (IsRunningBattle()) LeaveBattle({.jumpToMain = true});
}

// The stage ends first: its loading window would cover the dialog.
void BattleSys::TellAndLeave(int32_t textId, Delegate<void()> leave) {
  EndStage();
  auto dialog =
      MakeRef<CommonButtonTipUIParam>(TextConfigMgr::GetText(textId), TextConfigMgr::GetText(texts::kNotice),
                                      TextConfigMgr::GetText(texts::kOk), std::move(leave));
  dialog->BtnColor[0] = CommonButtonColor::YELLOW;
  dialog->HaveCloseBtn = false;
  GameEvent::Get<ICommUI>().ShowCommonButtonTipUI(dialog);
}

void BattleSys::LeaveLogin() { DataCenterSys::Instance().AuthMgr().OnPlatformLogout(); }

void InGame_battle_control() {
  AddSystem<CameraFirstLateUpdate, InPutSys, BattleSys, AutoCombatDataMgr, BattleResultDataMgr>();
  AddModule<BattleNetMgr>();
  IFeatures& features = Features();
  features.IsRunningBattle = [] { return BattleSys::Instance().IsRunningBattle(); };
  features.IsInBattle = [] { return BattleSys::Instance().IsInBattle(); };
  features.HasPickedPlant = [](int32_t plantId) {
    const BattleCore::BattlePlayer* player = ShownBattle().GetCurBattlePlayer();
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
    const BattleCore::BattlePlayer* player = ShownBattle().GetCurBattlePlayer();
    if (!player) return buildId;
    return static_cast<int32_t>(player->m_affixDataMgr->GetReplaceBuild(static_cast<uint32_t>(buildId)));
  };
}
