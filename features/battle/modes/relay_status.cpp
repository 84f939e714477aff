/*
 * Turns the state of the battle client into one status at a time, and each status into what the
 * player sees: a waiting tip, the loading progress, a dialog or a tip over the battle. Each
 * UpdateRelayUI event works out the desired status anew. When it differs from the current one,
 * Leave takes down the old display before Enter puts up the new; when it is the same, only the
 * repeated work of that status runs. The Reset event calls Leave alone, which ends in Idle.
 */
#include "features/battle/modes/relay_status.h"

#include <limits>

#include "battle/relay/battle_client.h"
#include "client/battle/control/battle_sys.h"
#include "engine/frame/clock.h"
#include "game/event/IBattleUI.h"
#include "game/event/ICommUI.h"
#include "game/event/IRelayBattleUI.h"
#include "game/event/common_button_tip_ui_param.h"
#include "game/event/game_event.h"
#include "game/event/patient_wait.h"
#include "game/net/game_client.h"
#include "game/text/text_config_mgr.h"

using BattleCore::BattleClient;
using BattleCore::BattleClientStatus;

namespace {
constexpr int32_t kOthers = 20090007;
constexpr float kNever = std::numeric_limits<float>::infinity();

const ICommUI& Comm() { return GameEvent::Get<ICommUI>(); }
}  // namespace

void RelayBattleUIController::RegUIMessage() {
  GameEvent::AddListener<&RelayBattleUIController::OnUpdateRelayUI>(IRelayBattleUI_Event::UpdateRelayUI, this);
  GameEvent::AddListener<&RelayBattleUIController::Leave>(IRelayBattleUI_Event::Reset, this);
}

// Several of these can hold at once, so the order decides. A running battle hides all the rest,
// and a client that is offline but already reconnecting by itself gives AutoConnect, not Offline,
// so that TryAgain doesn't step in.
RelayBattleUIController::Status RelayBattleUIController::DesiredStatus(const BattleClient& client) {
  if (client.GetStatus() == BattleClientStatus::StatusBattle) return Status::Idle;
  if (client.IsOfflineAndAutoConnecting()) return Status::AutoConnect;
  if (client.IsWaitOtherReady()) return Status::WaitOthers;
  if (client.IsFirstTryReady()) return Status::TryReady;
  if (client.IsTraceReady()) return Status::TraceReady;
  if (client.IsOfflined()) return Status::Offline;
  if (client.GetStatus() == BattleClientStatus::StatusFinish) return Status::Finish;
  // The battle is over here, but not for all. Without a line to the server he waits only for that.
  return Talk().IsAwaiting() && GameClient::Instance().IsEntered() ? Status::WaitOthers : Status::Idle;
}

void RelayBattleUIController::OnUpdateRelayUI(const BattleClient* client) {
  const Status status = DesiredStatus(*client);
  // A change returns right after Enter, so the repeated work below starts with a later event at
  // the earliest.
  if (status != m_status) {
    Leave();
    return Enter(status);
  }
  // Stands before the pause check, so the progress moves from the first event on.
  if (status == Status::TraceReady) return ShowProgress();
  // With a status entered at 10.0 the pause ends at 12.0: an event at 11.5 does nothing, one at
  // 12.0 goes on. A short break therefore passes without a restart or a tip.
  if (Clock::UnscaledTime() < m_pauseEnd) return;
  if (status == Status::Offline) return TryAgain();
  if (status == Status::WaitOthers) ShowOthers();
}

void RelayBattleUIController::Enter(Status status) {
  constexpr int32_t kReconnecting = 20090008;
  constexpr double kPause = 2;
  m_status = status;
  // Set for each new status. This also replaces the endless pause that ShowOthers leaves behind,
  // which would otherwise keep TryAgain from ever running.
  m_pauseEnd = Clock::UnscaledTime() + kPause;
  switch (status) {
    case Status::AutoConnect: return Comm().ShowWaitUITip(kPatientWait, TextConfigMgr::GetText(kReconnecting), {});
    case Status::TryReady: return Comm().ShowWaitUITip(kPatientWait, TextConfigMgr::GetText(kOthers), {});
    case Status::Finish: return ShowFinish();
    case Status::TraceReady: m_startFrame = ShownBattle().CurFrameId(); return Comm().ShowLoadingUI({});
    default: return;
  }
}

// The status is reset first, so a second call finds Idle and closes nothing twice. Offline and
// Finish put up nothing that is taken down here; the dialog of Finish stays until it is answered.
void RelayBattleUIController::Leave() {
  const Status left = std::exchange(m_status, Status::Idle);
  if (left == Status::AutoConnect || left == Status::TryReady) Comm().FinWaitUI(kPatientWait);
  if (left == Status::WaitOthers) HideOthers();
  if (left == Status::TraceReady) Comm().OnLoadFinish();  // a battle that begins may do this, too
}

void RelayBattleUIController::ShowProgress() {
  const BattleCoreSys& core = ShownBattle();
  const int32_t done = static_cast<int32_t>(core.CurFrameId() - m_startFrame);
  // If catching up began at frame 100, and the battle is at 160 with 40 frames queued, this shows
  // 60 of 100. The total grows when more frames arrive. At least 1 keeps it from being 0 when
  // nothing is done or queued yet.
  Comm().UpdateLoadingUIProgress(done, std::max(done + core.FrameCountInQueue(), 1));
}

// The button ends that battle alone: another one may have begun behind the dialog.
void RelayBattleUIController::ShowFinish() {
  constexpr int32_t kText = 20090009;
  const auto stage = [] {
    const BattleDataMgr& data = BattleSys::Instance().DataMgr;
    return std::pair(data.BattleGID, data.GetCurStage());
  };
  // The battle's id and stage are taken now and read again on the click. Both must match, so a
  // later stage of the same battle isn't stopped either, nor is one that is over already.
  const auto leave = Delegate<void()>::Fn(this, [stage, ended = stage()] {
    if (stage() == ended && !BattleSys::Instance().IsOver()) BattleSys::Instance().StopBattle(true);
  });
  auto dialog =
      MakeRef<CommonButtonTipUIParam>(TextConfigMgr::GetText(kText), TextConfigMgr::GetText(texts::kNotice),
                                      TextConfigMgr::GetText(texts::kOk), leave);
  dialog->BtnColor[0] = CommonButtonColor::YELLOW;
  dialog->HaveCloseBtn = false;
  Comm().ShowCommonButtonTipUI(dialog);
}

// Only while the connection to the game server stands, too: it may be the one that was lost.
void RelayBattleUIController::TryAgain() {
  if (GameClient::Instance().IsEntered()) BattleSys::Instance().RestartRelay();
}

// For as long as it takes. The loading window may still cover the battle, so that tells it, too.
void RelayBattleUIController::ShowOthers() {
  const std::string text = TextConfigMgr::GetText(kOthers);
  Comm().UpdateLoadingUITips(text);
  GameEvent::Get<IBattleUI>().ShowBattleTipsUI(0, kNever, text);
  // No time is later than infinity, so the check in OnUpdateRelayUI holds back further calls and
  // the tip is put up once per wait.
  m_pauseEnd = kNever;
}
void RelayBattleUIController::HideOthers() {
  constexpr int32_t kLoading = 21002037;
  // ShowOthers replaced the text of the loading window, so another one is set here. Leave calls
  // this even if the wait ended before the tip was shown.
  Comm().UpdateLoadingUITips(TextConfigMgr::GetText(kLoading));
  GameEvent::Get<IBattleUI>().CloseBattleTipsUI();
}
