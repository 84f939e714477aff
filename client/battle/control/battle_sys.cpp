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
#include "core/singleton/game_parts.h"
#include "engine/frame/clock.h"
#include "game/data/data_center_sys.h"
#include "game/event/IBattleLogicEvent.h"
#include "game/event/IBattleUI.h"
#include "game/event/ICommLogicEvent.h"
#include "game/event/game_event.h"
#include "game/net/game_client.h"
#include "game/player/current_player.h"
#include "game/player/features.h"
#include "game/text/param_config_mgr.h"
#include "game/text/tips.h"
#include "proto/battle_request.h"
#include "proto/chapter_result.h"
#include "proto/chapter_run.h"
#include "proto/level.h"

bool BattleSys::OnInit() {
  BattleCoreSys::OnRegisterViews.Add<&LevelLogicVisual::Register>(&m_logicVisual);
  m_levelBuilder.Init();
  MapEffMgr.Init();
  BattleCoreSys::OnVisitOver.Add<&BattleSys::BackToHome>(this);
  GameEvent::AddListener<&BattleSys::AskForFirstBattle>(ICommLogicEvent_Event::OnRoleReconnected, this);
  GameEvent::AddListener<&BattleSys::AskForFirstBattle>(ICommLogicEvent_Event::OnRoleResumed, this);
  return true;
}

void BattleSys::OnRoleLogout() {
  m_firstChapter = m_leftChapter = 0;
  Offers.ForgetDrag();
  StopLoading();
  m_relayMgr.Reset();
}

void BattleSys::SetBattleState(ClientBattleState state) {
  if (m_battleState == state) return;
  m_battleState = state;
  m_statusTime = Clock::UnscaledTime();
}

bool BattleSys::IsOver() const { return !m_runningBattle || BattleResultDataMgr::Instance().CheckFinData(); }
bool BattleSys::IsInBattle() const { return !BattleCoreSys::Instance().IsCurrBattleFinish(); }

void BattleSys::StartLevel(const Ref<net::CSLevelNotifyEnterStage>& stage) {
  const int32_t chapter = stage->Chapter->ChapterID;
  // He is at home, and it comes late. But a team's first stage is a new battle, into which its captain calls him.
  const bool isLater = stage->PlayerCnt == 1 || stage->Stage > 1;
  if (m_leftChapter != 0 && chapter == m_leftChapter && isLater) return;
  if (HasLeftChapter()) return LeaveForLater();
  AwaitChapter(chapter);
  StopLoading();  // the server has opened another stage meanwhile
  m_firstChapter = 0;
  m_isSingleMode = stage->PlayerCnt == 1;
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

// The answer may take as long as the line is lost: meanwhile nothing more happens or is offered. Who has
// ended the stage already can't give it up any more: its result is on the way, or told once more after a refusal.
// Between two stages there is nothing to wait for.
void BattleSys::StopBattle(bool fromFightFailed) {
  OnStopBattle();
  m_relayMgr.Reset();
  m_hasGivenUp = fromFightFailed;
  m_pauseResend = false;
  if (m_battleState > ClientBattleState::WaitFinStage) return LeaveForLater();
  const bool hasEnded = !fromFightFailed || !IsInBattle();
  if (!m_waitReqPkg) ReqBattleFin(hasEnded);
  if (m_battleState != ClientBattleState::WaitFinStage) return;
  BattleCoreSys::Instance().FinishBattleByServer();
  Offers.ForgetDrag();
}

// The server keeps the next stage for him.
void BattleSys::LeaveForLater() {
  constexpr int32_t kGoesOnLater = 20090010;
  m_waitReqPkg = nullptr;
  if (m_runningBattle) ShowNote(kGoesOnLater);
  LeaveNextStage();
}

void BattleSys::LeaveNextStage() {
  if (m_runningBattle) LeaveChapter(m_chapter);
  BackToHome();
}

void BattleSys::AwaitChapter(int32_t chapterId) {
  m_chapter = chapterId;
  m_leftChapter = 0;
}

// Who has given up has no window of the battle any more.
void BattleSys::OnStageFinRefused() {
  const Delegate<void()> next = std::exchange(m_onResultRefused, {});
  m_hasGivenUp ? BackToHome() : next();
}

bool BattleSys::SendResultAgain(Delegate<void()> onRefused) {
  if (m_battleState != ClientBattleState::WaitFinStage || !m_waitReqPkg) return false;
  m_onResultRefused = std::move(onRefused);
  m_pauseResend = false;
  m_statusTime = Clock::UnscaledTime();
  BattleNetMgr::Instance().SendAgain(m_waitReqPkg);
  return true;
}

// In a replay there is nothing to tell.
void BattleSys::ReqBattleFin(bool isBattleEnd) {
  if (BattleCoreSys::Instance().IsVisitMode()) return;
  const Ref<net::CSPkg> sent = BattleNetMgr::Instance().LevelFinStageReq(isBattleEnd);
  if (!sent && m_runningBattle) return EndFailedBattle();
  SetBattleState(ClientBattleState::WaitFinStage);
  m_waitReqPkg = sent;
}

// Nothing of it can be told to the server. It may not even have been loaded.
void BattleSys::EndFailedBattle() {
  constexpr int32_t kResultIsLost = 21006001;
  StopLoading();
  SetBattleState(ClientBattleState::EndBattle);
  TellAndLeave(kResultIsLost, Delegate<void()>::Of<&BattleSys::BackToHome>(this));
}

void BattleSys::OpenNextStage() {
  if (m_hasGivenUp) return LeaveForLater();
  const Ref<net::CSPkg> sent = BattleNetMgr::Instance().OpenNextStage();
  SetBattleState(ClientBattleState::WaitGoNext);
  m_waitReqPkg = sent;
}

void BattleSys::OnUpdate() {
  m_relayMgr.Update();
  Offers.OnUpdate();
  if (m_battleState == ClientBattleState::InBattle && m_runningBattle && BattleCoreSys::Instance().HasFailed()) {
    EndFailedBattle();
  }
  if (GameClient::Instance().IsEntered()) ResendLateRequest();
}

// The reply to any of them is the reply to all. Another player may have logged in meanwhile.
void BattleSys::ResendLateRequest() {
  const bool isWaiting =
      m_battleState == ClientBattleState::WaitFinStage || m_battleState == ClientBattleState::WaitGoNext;
  if (!isWaiting || m_pauseResend || !m_waitReqPkg) return;
  if (!CurPlayer() || DataMgr.GetPlayerIdxByRoleId(CurPlayer()->roleid) < 0) return;
  constexpr float kUsualTimeout = 5;
  const float wanted = ParamConfigMgr::Instance().GetFloatParam(FuncIdDef::BattleRetryNetPkgTimeout);
  const float timeout = wanted > 0 ? wanted : kUsualTimeout;
  if (Clock::UnscaledTime() <= m_statusTime + timeout) return;
  VqLogger::Warning("battle fin req timeout {0}", timeout);
  BattleNetMgr::Instance().SendAgain(m_waitReqPkg);
  m_statusTime = Clock::UnscaledTime();
}

// A team that is sent into another battle has to get ready again.
void BattleSys::ProcessStageDisplayData(const net::CSLevelFinStageRes&) {
  if (DataMgr.ChapterType() == ResDef::ChapterType::CHAPTER_TYPE_TEAM_WORK) Features().SetTeamUnprepared();
}

// Who has lagged behind his team may still be on the line, where nothing comes any more.
void BattleSys::OnBattleFinish(const Ref<net::CSNotifyFinChapter>& result) {
  m_relayMgr.Reset();
  BattleResultDataMgr::Instance().UpdateFinData(result);
  GameEvent::Get<IBattleLogicEvent>().OnBattleFinish();
  GameEvent::Get<IBattleUI>().CloseReliveUI();
  AutoCombatDataMgr::Instance().ClearCurRunAutoBattleList();
  if (m_runningBattle && result->IsFinChapter != 1) Offers.ForgetDrag();
  GameEvent::Get<IBattleUI>().ShowBattleResultUI(result, true);
  m_hasGivenUp = false;  // what follows the result is a new decision
}

bool BattleSys::CheckIsSameUnFinishBattle(const net::CSNotifyUnFinishLevelData& level) const {
  return m_runningBattle && level.Chapter->ChapterID == DataMgr.LevelBaseCfg->ChapterID &&
         level.Chapter->Difficult == DataMgr.LevelBaseCfg->Difficult;
}

// Where the server and the client disagree about the battle, one of them gives in: the client goes on where the
// server is, or leaves.
void BattleSys::CheckServerStatusMatch(const net::CSNotifyLevelRoomStatus& room) {
  constexpr int32_t kBattleIsOver = 21001001, kLoginAgain = 21001002;
  if (m_battleState < ClientBattleState::InBattle || m_battleState == ClientBattleState::EndBattle) return;
  VqLogger::Warning(
      "[BattleStatus]check. clientStatus:{0}. svrStatus:{1}. clientLevelId:{2}. svrLevelId:{3}. isSingleMode:{4}",
      static_cast<int32_t>(m_battleState), room.BattleStatus, DataMgr.LevelBaseCfg->LevelID, room.LevelID,
      m_isSingleMode);
  const auto status = static_cast<net::BattleStatus>(room.BattleStatus);
  const bool isWaiting = m_battleState != ClientBattleState::InBattle;
  if (status == net::BattleStatus::BATTLE_STATUS_FREE && m_isSingleMode && isWaiting) {
    m_pauseResend = true;
    return BattleNetMgr::Instance().QueryUnFinishLevelReq(
        Delegate<void(bool)>::Of<&BattleSys::OnUnfinishedAnswer>(this),
        Delegate<void()>::Fn(this, [this] { m_pauseResend = false; }));
  }
  const BattleCore::LevelBaseConfig& level = *DataMgr.LevelBaseCfg;
  m_waitReqPkg = nullptr;
  if (room.Chapter->ChapterID != level.ChapterID || room.Chapter->Difficult != level.Difficult) {
    ShowTip(kBattleIsOver);
    return BackToHome();
  }
  if (status == net::BattleStatus::BATTLE_STATUS_FREE) return LeaveLogin();
  if (m_battleState == ClientBattleState::InBattle) {
    return BattleNetMgr::Instance().ForceEnterStageReq(level.ChapterID, DataMgr.GetCurStage(), DataMgr.BattleGID);
  }
  const bool isEndedHereToo =
      status == net::BattleStatus::BATTLE_STATUS_FIN_STAGE && m_battleState == ClientBattleState::WaitFinStage;
  if (isEndedHereToo && m_isSingleMode) return OpenNextStage();
  ShowTip(kLoginAgain);
  LeaveLogin();
}

void BattleSys::LeaveLogin() { DataCenterSys::Instance().AuthMgr().OnPlatformLogout(); }

void BattleSys::OnUnfinishedAnswer(bool hasUnfinished) {
  constexpr int32_t kBattleIsOver = 21001001;
  if (hasUnfinished) return HasLeftChapter() ? LeaveForLater() : void();
  ShowTip(kBattleIsOver);
  BackToHome();
}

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
