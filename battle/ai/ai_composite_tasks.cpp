/*
 * Chooses which child of a composite task runs. Parents learn from IsRunning that a child is over,
 * and from a false Enter that it refuses. The choosing tasks share AIChoosingTask::OnUpdate, which
 * drives the running child and calls Choose as soon as none runs; they differ in where the search
 * starts and what a refusal does.
 */
#include "battle/ai/ai_composite_tasks.h"

#include "battle/frame/battle_context.h"

namespace BattleCore {

bool AISequeneceTask::OnEnter() {
  m_index = 0;
  return true;
}

// One update starts or drives one child at most. A refusal or an ended child moves m_index on, and
// the next child waits for the next update.
void AISequeneceTask::OnUpdate() {
  if (m_index >= ChildCount()) {
    if (!m_isLoop) return Exit();
    m_index = 0;
  }
  if (ChildCount() == 0) return Exit();
  AIBaseTask& child = Child(m_index);
  if (child.IsRunning()) {
    child.Update();
  } else if (child.Enter()) {
    return;
  }
  if (!child.IsRunning()) ++m_index;
}

void AIRandomSelectTask::OnInit() {
  for (int32_t i = 0; i < ChildCount(); ++i) {
    // Weights 1 and 3 give the sums 1 and 4, so a draw of 2 takes the second child.
    m_totalVal += Param(i);
    m_rateList.Add(m_totalVal);
  }
}

bool AIRandomSelectTask::OnEnter() {
  const FP drawn = Context().Next(FP::Zero, m_totalVal);
  for (m_index = 0; m_index < ChildCount(); ++m_index) {
    if (m_rateList[m_index] < drawn) continue;
    Child(m_index).Enter();
    return true;
  }
  return false;
}

void AIRandomSelectTask::OnUpdate() {
  if (m_index < ChildCount() && Child(m_index).IsRunning()) return Child(m_index).Update();
  Exit();
}

void AIChoosingTask::OnUpdate() {
  if (m_runningTask) {
    m_runningTask->Update();
    if (m_runningTask->IsRunning()) return;
    m_runningTask = nullptr;
  }
  Choose();
}

bool AIChoosingTask::Run(int32_t index) {
  if (!Child(index).Enter()) return false;
  m_runningTask = &Child(index);
  return true;
}

bool AISequeneceSelectTask::OnEnter() {
  m_runningTask = nullptr;
  return true;
}

void AISequeneceSelectTask::Choose() {
  for (int32_t i = 0; i < ChildCount(); ++i) {
    if (Run(i)) return;
  }
}

bool AISequenceNextTask::OnEnter() {
  m_runningTask = nullptr;
  return true;
}

// If no child has run yet and all refuse, the first one is asked a second time.
void AISequenceNextTask::Choose() {
  const int32_t count = ChildCount(), start = m_curIndex;
  // With 3 children and start 1, the order is 2, 0, 1.
  for (int32_t i = 1; count > 0 && i <= count + (start < 0 ? 1 : 0); ++i) {
    const int32_t index = (start + i) % count;
    if (!Run(index)) continue;
    m_curIndex = index;
    return;
  }
}

bool AISequenceSuccNextTask::OnEnter() {
  m_index = -1;
  return true;
}

void AISequenceSuccNextTask::Choose() {
  if (m_index + 1 >= ChildCount()) {
    if (!m_isLoop) return Exit();
    m_index = -1;
  }
  for (int32_t i = m_index + 1; i < ChildCount(); ++i) {
    if (Run(i)) {
      m_index = i;
      return;
    }
    // Without looping, one refusal ends the whole task.
    if (!m_isLoop) return Exit();
    m_index = -1;
  }
}

}  // namespace BattleCore
