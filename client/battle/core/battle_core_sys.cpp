/*
 * Runs one battle at a time and ties it to its clock, its source of commands and its end.
 * InitBattle clears the old battle away, picks one of three pairs of step and input (relay, replay
 * or local) and starts the level; from then on OnUpdate drives the step. A replay is also watched
 * for its end and compared with the record. The queries fall back to a fixed answer without a
 * battle, and those that cast the step or the input first ask IsInRelayBattle, because
 * MakeStepAndInput makes the relay types just when there is a relay client.
 */
#include "client/battle/core/battle_core_sys.h"

#include "battle/command/input_recording.h"
#include "battle/config/config_set.h"
#include "battle/core/battle.h"
#include "battle/frame/battle_context.h"
#include "battle/input/battle_simulate_input.h"
#include "battle/level/battle_level_logic.h"
#include "battle/player/battle_player.h"
#include "battle/player/player_manager.h"
#include "battle/relay/battle_client.h"
#include "battle/relay/battle_relay_input.h"
#include "battle/relay/battle_relay_step.h"
#include "battle/relay/relay_frame_data_set.h"
#include "client/audio/audio_sys.h"
#include "client/battle/core/battle_bin_mgr.h"
#include "client/battle/core/battle_native_step_debugger.h"
#include "client/battle/core/battle_tables.h"
#include "client/battle/place/battle_visual_state.h"
#include "client/battle/wire/battle_helper.h"
#include "core/log/vq_logger.h"
#include "core/singleton/game_parts.h"
#include "engine/frame/clock.h"
#include "game/player/current_player.h"
#include "proto/battle_check.h"

using BattleCore::BattleClientStatus;
using BattleCore::BattleLevelLogic;
using BattleCore::BattleLevelLogicType;
using BattleCore::BattlePlayer;
using BattleCore::BattleRelayInput;
using BattleCore::BattleRelayStep;
using BattleCore::BattleStep;
using BattleCore::ConfigSet;
using BattleCore::FP;

namespace {

constexpr int32_t kUsualFps = 30, kSlowFps = 15;

// The log is created on first use and never destroyed, so a battle that is torn down while the
// program exits can still write to it.
BattleLog& Log() {
  static BattleLog& log = *new BattleLog;
  return log;
}

}  // namespace

// Both are defined here because the header only declares the types that the unique_ptr members
// hold, and destroying those needs the full types.
BattleCoreSys::BattleCoreSys() = default;
// Members go in the reverse order of their declaration: debugger, battle, step, input, and the
// config last. DestroyBattle keeps the same order for the first four, so a change of the
// declarations must keep it too. OnLeaveBattle isn't raised here.
BattleCoreSys::~BattleCoreSys() = default;

const ConfigSet& BattleCoreSys::Config() {
  static const BattleTables& tables = *new BattleTables;
  // If the ConfigSet raises an error, m_config stays empty, and the next call tries again.
  if (!m_config) m_config = std::make_unique<ConfigSet>(tables, &Log(), BattleCore::TableFaults::Report);
  return *m_config;
}

bool BattleCoreSys::InitBattle(const BattleCore::StartLevelParam& startParam, int32_t randSeed,
                               const RelayBattleStartParam& relay, const VisitStartParam& visit) {
  // This must come first: it empties m_relay and m_visit, which are filled below, and its
  // listeners still need the old battle.
  DestroyBattle();
  m_stopByServer = false;
  m_relay = relay;
  // A relay client wins over a record, so a battle is never both. IsVisitMode reads m_visit, so
  // the next line depends on this one.
  if (!relay.m_client) m_visit = visit;
  // Only two rates exist. A record with 15 frames a second or fewer is replayed at 15, and one
  // with 20 at 30.
  const bool isSlow = relay.m_client ? relay.m_slowMode : IsVisitMode() && visit.Fps <= kSlowFps;
  m_fixedFps = isSlow ? kSlowFps : kUsualFps;
  try {
    // Config() is called inside the try as well, so damaged tables end in the same line in the log
    // and the same false.
    m_currBattle = std::make_unique<BattleCore::Battle>(Config(), m_fixedFps, randSeed, &Log());
  } catch (const GameError& error) {
    VqLogger::Error("create battle failed: {0}", error.what());
    return false;
  }
  OnRegisterViews(m_currBattle->VisualFactory());
  m_currStartParam = startParam;
  // The flag is set on the host's copy; the caller's parameters stay as they were.
  m_currStartParam.m_needRecordInputSet = 1;
  MakeStepAndInput();
  if (!m_currBattle->StartLevel(m_currStartParam, *m_input, *m_battleStep)) {
    VqLogger::Error("create battle level failed");
    return false;
  }
  // The debugger is made only after the level has started. The step keeps a plain pointer to it,
  // so no step may run once the debugger is gone.
  if (BattleNativeStepDebugger::IsOn) {
    m_nativeDebugger = std::make_unique<BattleNativeStepDebugger>(*m_currBattle, m_currStartParam);
    m_battleStep->SetLateStepAction(
        Delegate<void(uint32_t)>::Of<&BattleNativeStepDebugger::StepNext>(m_nativeDebugger.get()));
  }
  m_isBackFromPause = true;  // else a replay would skip the time that loading has taken
  // Sent last, when the battle, its step and its input are ready for the frames of the server.
  if (relay.m_client) relay.m_client->SendReadyBattleData(0);
  return true;
}

// Battles on this device run by the game's time, battles of several players by that of the relay server.
void BattleCoreSys::MakeStepAndInput() {
  if (m_relay.m_client) {
    // Unscaled time ignores Clock::SetScale, so a pause or a faster game on this device doesn't
    // shift a battle that others share. The two other kinds use the scaled time and follow it.
    auto step = std::make_unique<BattleRelayStep>(BattleStep::Clock::Plain<&::Clock::UnscaledTime>());
    step->BindSource(*m_relay.m_client, *m_relay.m_relaySource);
    auto input = std::make_unique<BattleRelayInput>();
    input->BindSource(*m_relay.m_client, *m_relay.m_relaySource);
    // The plain pointer is taken before the move. Moving the unique_ptr leaves the object where it
    // is, so the pointer holds until m_input is reset. A replay leaves it null, as DestroyBattle
    // has set it.
    m_runtimeInput = input.get();
    m_input = std::move(input);
    m_battleStep = std::move(step);
  } else if (IsVisitMode()) {
    auto step = std::make_unique<BattleCore::BattleVisitStep>(BattleStep::Clock::Plain<&::Clock::Time>());
    step->BindSource(*m_visit.visitCmdSet);
    auto input = std::make_unique<BattleCore::BattleSimulateInput>();
    input->BindRelayData(*m_visit.visitCmdSet);
    // The length is kept apart from the record, since the replay changes the record while
    // CheckVisitResult still needs the original number.
    m_visitTotalRunFrameCount = m_visit.visitCmdSet->TotalRunFrameCount;
    m_input = std::move(input);
    m_battleStep = std::move(step);
  } else {
    auto input = std::make_unique<BattleCore::BattleRuntimeInput>();
    m_runtimeInput = input.get();
    m_input = std::move(input);
    m_battleStep = std::make_unique<BattleStep>(BattleStep::Clock::Plain<&::Clock::Time>());
  }
  m_battleStep->Init(*m_currBattle);
}

void BattleCoreSys::DestroyBattle() {
  // Raised while the battle still exists, so that listeners can let go of its parts. Without a
  // battle it isn't raised, and the rest does no harm when repeated.
  if (m_currBattle) OnLeaveBattle();
  m_nativeDebugger.reset();
  m_currBattle.reset();
  m_battleStep.reset();
  m_runtimeInput = nullptr;
  m_input.reset();
  m_relay = {};
  m_visit = {};
  m_hasCheckVisitResult = false;
}

void BattleCoreSys::SilenceWhileCatchingUp() {
  const bool catchesUp = IsTraceReadyStatus();
  // Acts only when the state changes, not in each frame, so that others may set the visibility and
  // the sound in between.
  if (std::exchange(m_lastIsTraceReadyStatus, catchesUp) == catchesUp) return;
  BattleVisualState::Visible = !catchesUp;
  // When the battle has caught up, effects come back only if the player has them switched on.
  AudioSys::SetRuntimeSoundEffectOn(!catchesUp && AudioSys::IsSoundEffectOn());
}

void BattleCoreSys::OnUpdate() {
  // Comes before the early return: if the battle is destroyed or stopped while it catches up,
  // views and sound must still be able to come back.
  SilenceWhileCatchingUp();
  if (!m_currBattle || m_stopByServer) return;
  // The exchange stands first, so the flag is cleared in relay battles too, although these keep
  // the lost time and catch up.
  if (std::exchange(m_isBackFromPause, false) && !IsInRelayBattle()) m_battleStep->RecoverFrameTime();
  m_battleStep->UpdateStep();
  // Stays last, because listeners of OnVisitOver may destroy the battle that the lines above use.
  if (IsVisitMode() && !m_hasCheckVisitResult) CheckVisitResult();
}

// The time in which the game was in the background isn't played, unless others have played on meanwhile.
void BattleCoreSys::OnApplicationPause(bool pause) {
  if (!pause) m_isBackFromPause = true;
}

void BattleCoreSys::OnLateUpdate() {
  if (IsInRelayBattle()) static_cast<BattleRelayInput&>(*m_input).LateUpdate();
}

// Runs once, when the battle or its record has ended.
void BattleCoreSys::CheckVisitResult() {
  // Either end is enough. With a record of 75 frames, the check runs at frame 75 even if the
  // battle would go on, or earlier if the battle is decided.
  const bool isRecordOver = CurFrameId() >= m_visitTotalRunFrameCount;
  if (!IsCurrBattleFinish() && !isRecordOver) return;
  // Set before the event: a listener may start another replay, for which DestroyBattle clears the
  // flag, and setting it afterwards would skip that check.
  m_hasCheckVisitResult = true;
  if (m_visit.runCheckData) {
    const net::CSBattleCheckResult result =
        BattleHelper::CheckResult(m_currBattle->GetCurrSnap(), static_cast<int32_t>(CurFrameId()),
                                  static_cast<int32_t>(m_visitTotalRunFrameCount), *m_visit.runCheckData);
    VqLogger::Warning("check result ret: {0} frameCount:{1}", static_cast<int32_t>(result), CurFrameId());
    if (result != net::CSBattleCheckResult::CS_BATTLE_CHECK_OK) BattleBinMgr::UploadBattleBin();
  }
  OnVisitOver();
}

// No battle counts as a finished one.
bool BattleCoreSys::IsCurrBattleFinish() const { return !m_currBattle || m_currBattle->Context().IsBattleFinish; }
bool BattleCoreSys::HasFailed() const {
  return !m_currBattle || !m_currBattle->IsStartBattle() || m_currBattle->IsBroken();
}
uint32_t BattleCoreSys::CurFrameId() const { return m_battleStep ? m_battleStep->CurrFrameId() : 0; }
float BattleCoreSys::GetBattleTime() const { return m_currBattle ? m_currBattle->Context().time.AsFloat() : 0; }

BattleLevelLogic* BattleCoreSys::Logic() const { return m_currBattle ? m_currBattle->Context().logic : nullptr; }

// Puts a question to the level logic through a pointer to its method, or gives `otherwise` when
// there is no battle. It keeps the null check of the queries below in one place.
template <class T>
T BattleCoreSys::AskLogic(T (BattleLevelLogic::*question)() const, T otherwise) const {
  return Logic() ? (Logic()->*question)() : otherwise;
}

BattlePlayer* BattleCoreSys::GetPlayerById(uint64_t roleId) const {
  // Logic() is null without a battle, so this check also guards m_currBattle.
  return Logic() ? m_currBattle->Context().playerMgr->GetPlayerByRoleID(roleId) : nullptr;
}

BattlePlayer* BattleCoreSys::GetCurBattlePlayer() const {
  return CurPlayer() ? GetPlayerById(CurPlayer()->roleid) : nullptr;
}

bool BattleCoreSys::IsMultiPlayerBattle() const { return AskLogic(&BattleLevelLogic::IsMultiPlayerBattle, false); }
bool BattleCoreSys::IsDuel() const { return AskLogic(&BattleLevelLogic::IsDuel, false); }
bool BattleCoreSys::IsTeamBattle() const { return AskLogic(&BattleLevelLogic::IsTeamBattle, false); }
bool BattleCoreSys::IsBossBattle() const { return AskLogic(&BattleLevelLogic::IsBossBattle, false); }
BattleLevelLogicType BattleCoreSys::GetCurBattleLevelLogicType() const {
  return AskLogic(&BattleLevelLogic::LogicType, BattleLevelLogicType());
}
bool BattleCoreSys::IsLevelLogicNeedCheckFlipY() const {
  return AskLogic(&BattleLevelLogic::IsNeedCheckFlipY, false);
}
bool BattleCoreSys::IsBattleStartStage() const { return AskLogic(&BattleLevelLogic::CheckIsStartStage, false); }
bool BattleCoreSys::IsFirstBattleChapter() const {
  return AskLogic(&BattleLevelLogic::IsFirstBattleChapter, false);
}
bool BattleCoreSys::CurIsFirstStage() const { return AskLogic(&BattleLevelLogic::CurIsFirstStage, false); }

bool BattleCoreSys::CheckCurLevelLogicHasMagicFetter() const {
  const BattleLevelLogicType type = GetCurBattleLevelLogicType();
  return type == BattleLevelLogicType::ElementTowerType || type == BattleLevelLogicType::CrossWorldBossType ||
         type == BattleLevelLogicType::TeamHellType;
}

uint32_t BattleCoreSys::DelayFrameCount() const {
  if (!IsInRelayBattle()) return 0;
  const BattleCore::RelayFrameDataSet& frames = *m_relay.m_relaySource;
  // One server frame stands for ClientFrameBuffCount() frames of the client. At server frame 20
  // with 3 frames each, a client that has run 55 is 20 * 3 - 55 = 5 behind.
  return frames.SvrFrameId * static_cast<uint32_t>(frames.ClientFrameBuffCount()) - frames.ClientRunFrameId();
}
int32_t BattleCoreSys::FrameCountInQueue() const {
  return IsInRelayBattle() ? m_relay.m_relaySource->FrameCountInQueue() : 0;
}
int32_t BattleCoreSys::SmoothWindowCount() const {
  return IsInRelayBattle() ? static_cast<BattleRelayStep&>(*m_battleStep).SmoothWindowCount() : 0;
}
int32_t BattleCoreSys::BattleFps() const {
  return IsInRelayBattle() ? static_cast<BattleRelayStep&>(*m_battleStep).RealFps() : 0;
}
FP BattleCoreSys::RelayClientSpeedUp() const { return IsInRelayBattle() ? m_relay.m_client->SpeedUp : FP::One; }
BattleClientStatus BattleCoreSys::ClientStatus() const {
  return IsInRelayBattle() ? m_relay.m_client->GetStatus() : BattleClientStatus::StatusInit;
}
bool BattleCoreSys::IsTraceReadyStatus() const { return IsInRelayBattle() && m_relay.m_client->IsTraceReady(); }
void BattleCoreSys::OnRelaySpeedChange() {
  if (IsInRelayBattle()) static_cast<BattleRelayStep&>(*m_battleStep).RefreshSmoothFrame();
}

void InGame_battle_host() { AddSystem<BattleCoreSys>(); }
