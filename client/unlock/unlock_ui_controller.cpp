/*
 * Runs the steps one after another as a pass: Check starts the first, a step's EndProgress comes
 * back through MoveNext, and that starts the next until the list ends. IsInProgress and m_idx hold
 * the place. News from a step arrives through MakeDrity, which only sets a flag; OnUpdate turns it
 * into a delayed Check.
 */
#include "client/unlock/unlock_ui_controller.h"

#include "client/unlock/unlock_steps.h"
#include "core/routine/coroutine_mgr.h"
#include "core/service/upcalls.h"
#include "core/singleton/game_parts.h"
#include "game/event/ICommUI.h"
#include "game/event/game_event.h"
#include "game/player/features.h"

namespace {
Routine DelayCheck(Delegate<void()> check) {
  constexpr float kDelay = 0.5f;
  co_await WaitSeconds(kDelay);
  check();
}
}  // namespace

void UnlockProgress::EndProgress() { UnlockUIController::Instance().MoveNext(*this); }
void UnlockProgress::RequestReCheck() { UnlockUIController::Instance().MakeDrity(); }

UnlockUIController::UnlockUIController() {
  AddBattleSteps(m_unlockProgresses);
  AddOfferSteps(m_unlockProgresses);
}

bool UnlockUIController::OnInit() {
  for (auto& step : m_unlockProgresses) step->Init();
  GameEvent::AddListener<&UnlockUIController::Check>(ICommUI_Event::MainUIShowed, this);
  return true;
}

bool UnlockUIController::InMainUI() { return Upcall<IUiUpcalls>().HasWindow("GameMainUI"); }

void UnlockUIController::OnUpdate() {
  if (!m_drity || !InMainUI() || Features().IsGuided()) return;
  m_drity = false;
  // At most one delayed check waits at a time; news that comes meanwhile is covered by it.
  if (std::exchange(m_isChcek, true)) return;
  auto check = [this] {
    m_isChcek = false;
    Check();
  };
  CoroutineMgr::Instance().StartGlobalCoroutine("UnlockUIController DelayCheck",
                                                DelayCheck(Delegate<void()>::Fn(this, check)));
}

// The logout has closed all windows, so no event would end the running pass.
void UnlockUIController::OnRoleLogout() {
  for (auto& step : m_unlockProgresses) step->OnRoleLogout();
  IsInProgress = m_bNeedReCheck = m_drity = false;
}

void UnlockUIController::Check() {
  if (!InMainUI()) return;
  if (IsInProgress) {
    m_bNeedReCheck = true;
    return;
  }
  // What has brought the news may have brought rewards, too: he reads these first.
  if (Features().IsGuided() || Upcall<IUiUpcalls>().HasWindow("GetRewardUI")) return MakeDrity();
  IsInProgress = true;
  m_idx = 0;
  // The state must be set before this call, as a step with nothing to show calls MoveNext from
  // inside it.
  m_unlockProgresses[0]->StartProgress();
}

void UnlockUIController::MoveNext(const UnlockProgress& progress) {
  bool isCurrent =
      IsInProgress && m_idx < m_unlockProgresses.size() && m_unlockProgresses[m_idx].get() == &progress;
  // Only the running step may move the pass on; an EndProgress from another one is ignored.
  if (!isCurrent) return;
  if (!InMainUI()) {
    // The pass is dropped; MainUIShowed starts a new one from step 0.
    IsInProgress = m_bNeedReCheck = false;
    return;
  }
  if (++m_idx < m_unlockProgresses.size()) return m_unlockProgresses[m_idx]->StartProgress();
  IsInProgress = false;
  if (std::exchange(m_bNeedReCheck, false)) Check();
}

void InGame_unlock() { AddSystem<UnlockUIController>(); }
