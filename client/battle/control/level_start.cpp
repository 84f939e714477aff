// How a stage begins and how a battle is left, with the loading window between the battle and the main screen.
#include "base/console.h"
#include "client/battle/control/battle_core_pre_cache.h"
#include "client/battle/control/battle_net_mgr.h"
#include "client/battle/control/battle_result_data_mgr.h"
#include "client/battle/control/battle_sys.h"
#include "config/rows/function.h"
#include "core/log/vq_logger.h"
#include "core/resources/vq_resources.h"
#include "core/routine/coroutine_mgr.h"
#include "core/service/upcalls.h"
#include "engine/frame/clock.h"
#include "engine/frame/frame.h"
#include "game/event/IBattleLogicEvent.h"
#include "game/event/IBattleUI.h"
#include "game/event/ICommUI.h"
#include "game/event/IPvpUI.h"
#include "game/event/common_button_tip_ui_param.h"
#include "game/event/game_event.h"
#include "game/jump/ui_jump_mgr.h"
#include "game/league/league_systems.h"
#include "game/player/features.h"
#include "game/text/text_config_mgr.h"

namespace {
constexpr int32_t kFrameRate = 60;

void ShowProgress(int32_t percent) { GameEvent::Get<ICommUI>().UpdateLoadingUIProgress(percent, 100); }

// Where players go on after a battle: a page of the main screen, and maybe a window above it, at one of its pages.
constexpr struct {
  ResDef::ChapterType type;
  GameMainButton page;
  const char* window;
  int32_t pageOfWindow = 0;
} kPages[] = {
    {ResDef::ChapterType::CHAPTER_TYPE_REPLICA, GameMainButton::BtnFight, "ResLevelUI"},
    {ResDef::ChapterType::CHAPTER_TYPE_WORLD_BOSS, GameMainButton::BtnGamePlay, "WorldBossUI"},
    {ResDef::ChapterType::CHAPTER_TYPE_ELEMENT_TOWER, GameMainButton::BtnGamePlay, "ElementTowerMainUI", 2},
    {ResDef::ChapterType::CHAPTER_TYPE_THREE_STAR, GameMainButton::BtnGamePlay, "ThreeStarChallengeUI"},
    {ResDef::ChapterType::CHAPTER_TYPE_CROSS_WORLD_BOSS, GameMainButton::BtnGamePlay, "CrossWorldBossUI"},
    {ResDef::ChapterType::CHAPTER_TYPE_PVP, GameMainButton::BtnGamePlay, ""},
    {ResDef::ChapterType::CHAPTER_TYPE_LEAGUE_BOSS, GameMainButton::BtnLeague, "LeagueBossUI"},
};
}  // namespace

// A newcomer sees only the loading window until this battle comes, so it is asked for until the server answers.
void BattleSys::BeginFirstBattle(int32_t chapterId) {
  Talk().AwaitStage(BattleTalk::AskAgain::Fn(this, [this, chapterId](bool) { AskForFirstBattle(chapterId); }));
  AskForFirstBattle(chapterId);
}

// A request that gets lost with the line is repeated when the line is back.
void BattleSys::AskForFirstBattle(int32_t chapterId) {
  const auto onFailed = [this, chapterId](CSMsgResult result) {
    if (!Talk().IsAwaitingStage()) return;
    if (result == CSMsgResult::MsgTimeOut) return AskForFirstBattle(chapterId);
    if (result == CSMsgResult::NoError) LeaveLogin();
  };
  BattleNetMgr::Instance().StartChapterReq({.id = chapterId}, nullptr,
                                           Delegate<void(CSMsgResult)>::Fn(this, onFailed));
}

void BattleSys::BeginEnterLevel(const RelayBattleStartParam& relay) {
  Frame::SetTargetRate(kFrameRate);
  const bool isNextStage = IsRunningBattle();
  if (isNextStage) LeaveBattle({.canResetRelay = false});
  BattleResultDataMgr::Instance().ClearFinData();  // that of a battle which the player has left may have come
  Offers.ForgetDrag();
  Talk().BeginStage();  // at once: in the state InBattle the last battle's failure would end this one
  Speed.BeginStage();
  GameEvent::Get<IBattleUI>().CloseAllBattleUI(false);
  VqLogger::Warning("[BattleProcessLog]StartLevel. levelId:{0}. mapId:{1}.", DataMgr.LevelBaseCfg->LevelID,
                    DataMgr.LevelMapCfg->MapID);
  m_haveLoadingUI |= !isNextStage;  // a start that was stopped may have left the window open
  if (isNextStage) return StartLoading(relay);
  // If another start takes over and ends before the window covers the screen, only the window has to go.
  GameEvent::Get<ICommUI>().ShowLoadingUI(Delegate<void()>::Fn(this, [this, relay, seq = m_loadSeq] {
    if (seq == m_loadSeq) return StartLoading(relay);
    if (!m_haveLoadingUI) GameEvent::Get<ICommUI>().OnLoadFinish();
  }));
}

void BattleSys::StopLoading() {
  ++m_loadSeq;
  StopRoutine(m_loadCorout);
}

void BattleSys::StartLoading(const RelayBattleStartParam& relay) {
  ShowProgress(10);
  StopLoading();
  Upcall<IUiUpcalls>().CloseAllWindow(false);
  VqResources::FreeCacheAndPool();
  m_loadCorout = CoroutineMgr::Instance().StartGlobalCoroutine("CortStartLevel", CortStartLevel(this, relay));
}

void BattleSys::CloseLoadingUI() {
  if (std::exchange(m_haveLoadingUI, false)) GameEvent::Get<ICommUI>().OnLoadFinish();
}

Routine BattleSys::CortStartLevel(BattleSys* self, RelayBattleStartParam relay) {
  try {
    co_await CortLoadLevel(self, std::move(relay));
  } catch (const std::exception& error) {
    console::WriteException("CortStartLevel", error);
    self->EndFailedBattle();
  }
}

Routine BattleSys::CortLoadLevel(BattleSys* self, RelayBattleStartParam relay) {
  co_await NextFrame();
  co_await NextFrame();
  ShowProgress(40);
  BattleCorePreCache::SyncPreloadAsset(BattleCorePreCache::CollectPreloadList(BattleCoreSys::Instance().Config(),
                                                                              self->DataMgr.GenStartLevelParam()));
  ShowProgress(70);
  GameEvent::Get<IBattleUI>().ShowBattleHpBarRootUI();
  self->DoStartLevel(relay);
  ShowProgress(80);
  GameEvent::Get<IBattleUI>().ShowDamageTipsUIRoot();
  GameEvent::Get<IBattleUI>().ShowBattleMainUI();  // before the first frame, which starts the window's widgets
  while (self->IsWaitingForOthers()) co_await NextFrame();
  ShowProgress(100);
  self->CloseLoadingUI();
  GameEvent::Get<IBattleLogicEvent>().AfterBattleStart();
}

// Waits for the other players for a while. If one never comes, the player sees the battle, and can leave it.
bool BattleSys::IsWaitingForOthers() const {
  constexpr double kLongest = 30;
  const bool mayWait =
      BattleCoreSys::Instance().IsTraceReadyStatus() || Clock::UnscaledTime() < m_begunAt + kLongest;
  return mayWait && m_relayMgr.IsInRelayBattle() && m_relayMgr.IsWaitReady();
}

void BattleSys::DoStartLevel(const RelayBattleStartParam& relay) {
  VqLogger::Warning(
      "[BattleProcessLog]DoStartLevel. levelId:{0}. mapId:{1}. stageNum:{2}. IsRelay:{3} PlayerCount:{4}",
      DataMgr.LevelBaseCfg->LevelID, DataMgr.LevelMapCfg->MapID, DataMgr.GetCurStage(), relay.m_client != nullptr,
      DataMgr.GetPlayerCnt());
  m_levelBuilder.EnterBattle(DataMgr.IsSelfFlipY(), DataMgr.LevelMapCfg->BattleCenter.Y.AsFloat());
  BattleCoreSys::Instance().InitBattle(DataMgr.GenStartLevelParam(), DataMgr.RandSeed(), relay);
  m_levelBuilder.CreateLevelObj(DataMgr.LevelMapCfg->MapID);
  SetBattleState(ClientBattleState::InBattle);
  m_begunAt = Clock::UnscaledTime();
}

void BattleSys::LeaveBattle(const Leaving& leaving) {
  if (leaving.canResetRelay) {
    m_relayMgr.Reset();  // this may close a loading window: the one that leads home opens only after it
    GameEvent::Get<IBattleUI>().CloseAllBattleUI(true);
  }
  const bool isForNextStage = !leaving.canResetRelay && !leaving.jumpToMain;
  if (isForNextStage) m_levelBuilder.OnLeaveForNextStage();
  BattleCoreSys::Instance().DestroyBattle();
  if (!isForNextStage) m_levelBuilder.OnDestroy();
  Speed.ReCalcTimeScale();
  if (leaving.jumpToMain) {
    VqLogger::Warning("Leave Battle to home UI");
    MapEffMgr.Destroy();
    LeaveBattleShowGameMainUI(leaving.jumpId);
    VqResources::FreeCacheAndPool();
    VqResources::UnloadUnusedAb(true);
  }
  StopLoading();
  leaving.action();
  BattleResultDataMgr::Instance().ClearFinData();
  if (leaving.canResetRelay) m_haveLoadingUI = false;
  if (!isForNextStage) Talk().Leave();
}

void BattleSys::BackToHome() {
  if (IsRunningBattle()) LeaveBattle({.jumpToMain = true});
}

void BattleSys::TellAndLeave(int32_t textId, Delegate<void()> leave) {
  constexpr int32_t kTitle = 20010103, kLeave = 20010081;
  CloseLoadingUI();  // the loading window would cover the dialog
  auto dialog = MakeRef<CommonButtonTipUIParam>(TextConfigMgr::GetText(textId), TextConfigMgr::GetText(kTitle),
                                                TextConfigMgr::GetText(kLeave), std::move(leave));
  dialog->BtnColor[0] = CommonButtonColor::YELLOW;
  dialog->HaveCloseBtn = false;
  GameEvent::Get<ICommUI>().ShowCommonButtonTipUI(dialog);
}

void BattleSys::LeaveBattleShowGameMainUI(int32_t jumpId) {
  const auto onMainUI = Delegate<void()>::Fn(this, [this, jumpId] {
    GameEvent::Get<ICommUI>().OnLoadFinish();
    ShowPageOfMode(jumpId);
    GameEvent::Get<IBattleUI>().CloseAllBattleUI(true);
  });
  GameEvent::Get<ICommUI>().ShowLoadingUI(
      Delegate<void()>::Fn(this, [onMainUI] { GameEvent::Get<ICommUI>().ShowGameMainUI(onMainUI); }));
}

void BattleSys::ShowPageOfMode(int32_t jumpId) {
  constexpr float kDelay = 0.2f;
  constexpr int32_t kTeam = 110, kEmTeam = 130;
  if (jumpId != 0) return UIJumpMgr::Instance().JumpUIWithDelay(static_cast<uint32_t>(jumpId), kDelay);
  const ResDef::ChapterType mode = DataMgr.ChapterType();
  if (mode == ResDef::ChapterType::CHAPTER_TYPE_TEAM_WORK) return Features().EnterTeamRoom(kTeam);
  if (mode == ResDef::ChapterType::CHAPTER_TYPE_TEAM_HELL) return Features().EnterTeamRoom(kEmTeam);
  for (const auto& [type, page, window, pageOfWindow] : kPages) {
    if (type != mode) continue;
    if (page != GameMainButton::BtnFight) {
      UIJumpMgr::Instance().JumpPageUI(UiWindowIdEnum::GameMainUI, page, kDelay);
    }
    if (mode == ResDef::ChapterType::CHAPTER_TYPE_PVP) {
      GameEvent::Get<IPvpUI>().ShowPvpMainUI();
      return GameEvent::Get<IPvpUI>().ShowPvpChallengeUI();
    }
    const bool isClosed = mode == ResDef::ChapterType::CHAPTER_TYPE_LEAGUE_BOSS &&
                          !IsLeagueSystemOpen(ResDef::FuncType::FUNC_TYPE_LEAGUE_BOSS, false);
    if (isClosed) return;
    const std::vector<int32_t> told =
        pageOfWindow != 0 ? std::vector<int32_t>{pageOfWindow} : std::vector<int32_t>{};
    Upcall<IUiUpcalls>().ShowWindow(window, true, told);
  }
}
