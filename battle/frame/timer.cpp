/*
 * Timed actions wait in a heap, frame tasks in a list, and both use entries from one pool.
 * Destroying a timer only marks its entry; the update loops, or a sweep in Schedule, later hand it
 * to Finish, which returns it to the pool. The time of the context must be set before FixedUpdate,
 * which runs the timed actions first and then the frame tasks.
 */
#include "battle/frame/timer.h"

#include <algorithm>

#include "battle/num/ts_math.h"

namespace BattleCore {

FTimer FTimerMgr::CreateOnceTimer(const char* source, FP elapse, TimerAction timerAction) {
  FTimer timer;
  timer.m_entry = NewEntry(source, std::move(timerAction));
  Schedule(timer.m_entry.Get(), elapse);
  return timer;
}

void FTimerMgr::CreateLoopTimer(FTimer& timer, const char* source, FP interval, TimerAction timerAction) {
  if (!MayCreate(timer, "CreateLoopTimer", source)) return;
  Entry* entry = NewEntry(source, std::move(timerAction));
  entry->loop = true;
  entry->interval = TSMath::Max(interval, FP::EN3);
  timer.m_entry = entry;
  Schedule(entry, entry->interval);
}

void FTimerMgr::CreateLoopFrameTimer(FTimer& timer, const char* source, TimerAction timerAction) {
  if (!MayCreate(timer, "CreateLoopFrameTimer", source)) return;
  timer.m_entry = NewEntry(source, std::move(timerAction));
  m_frameUpdateList.Add(timer.m_entry.Get());
}

void FTimerMgr::DestroyTimer(FTimer& timer) {
  if (FTimer::IsNull(timer)) return;
  // The heap or one of the lists may still point to the entry. If it went back to the pool here, a
  // new timer could get it while its old place is still to be run.
  timer.m_entry->destroyed = true;
  timer.m_entry->callAction = nullptr;
  timer = FTimer();
}

void FTimerMgr::FixedUpdate() {
  UpdateTickTimer();
  UpdateFrameTimer();
}

// The standard heap keeps its greatest element in front, so "later" as "less" brings the earliest
// timer there. Of the sequences 4 and 7 due at the same time, 4 counts as later and 7 runs first.
bool FTimerMgr::RunsLater(const Due& a, const Due& b) {
  return a.triggerTime != b.triggerTime ? a.triggerTime > b.triggerTime : a.sequence < b.sequence;
}

bool FTimerMgr::MayCreate(const FTimer& timer, const char* operation, const char* source) {
  if (FTimer::IsNull(timer)) return true;
  m_context.Report(ReportLevel::Fatal, std::string(operation) + " failed, not destory loop timer: " + source);
  return false;
}

FTimerMgr::Entry* FTimerMgr::NewEntry(const char* source, TimerAction action) {
  Entry* timer = m_entries.Alloc();
  timer->sourceName = source;
  timer->callAction = std::move(action);
  // A pooled entry still has the values of its last timer, so both flags are set anew. The
  // interval may stay old, as it is read only for loops, which set it.
  timer->destroyed = false;
  timer->loop = false;
  return timer;
}

void FTimerMgr::Schedule(Entry* timer, FP delay) {
  // Destroyed timers with long delays would otherwise pile up until they are due. The next sweep
  // comes at twice the number that is left, but not below 64: 50 left give 100, 10 left give 64.
  if (m_waiting.size() >= m_sweepAt) {
    std::erase_if(m_waiting, [this](const Due& due) {
      if (due.timer->destroyed) Finish(due.timer);
      // Still readable after Finish, because the pool keeps the memory and nothing is allocated in
      // between.
      return due.timer->destroyed;
    });
    std::make_heap(m_waiting.begin(), m_waiting.end(), RunsLater);
    m_sweepAt = std::max<size_t>(64, m_waiting.size() * 2);
  }
  m_waiting.push_back({m_context.time + delay, m_sequence++, timer});
  std::push_heap(m_waiting.begin(), m_waiting.end(), RunsLater);
}

void FTimerMgr::Finish(Entry* timer) {
  timer->destroyed = true;
  timer->callAction = nullptr;
  m_entries.Free(timer);
}

void FTimerMgr::Call(Entry& timer) {
  // One failing action must not keep the others from running. A loop timer that threw is scheduled
  // again as usual.
  try {
    timer.callAction();
  } catch (const std::exception& error) {
    if (m_context.reporter) {
      m_context.reporter->ReportException(std::string("timer ") + timer.sourceName, error.what());
    }
  }
}

void FTimerMgr::UpdateTickTimer() {
  // All timers that are due leave the heap before the first one runs. So those that are made meanwhile wait for
  // the next frame.
  m_running.Clear();
  while (!m_waiting.empty() && m_waiting.front().triggerTime <= m_context.time) {
    std::pop_heap(m_waiting.begin(), m_waiting.end(), RunsLater);
    m_running.Add(m_waiting.back().timer);
    m_waiting.pop_back();
  }
  for (Entry* timer : m_running) {
    if (!timer->destroyed) Call(*timer);
    // Asked again, because the action may have destroyed its own timer.
    if (timer->loop && !timer->destroyed) {
      // Counts from the present frame, not from the time it was due. At 30 frames per second an
      // interval of 0.05 from time 0 runs in frame 2 (0.067), is next due at 0.117 and runs in
      // frame 4.
      Schedule(timer, timer->interval);
    } else {
      Finish(timer);
    }
  }
}

void FTimerMgr::UpdateFrameTimer() {
  for (Entry* timer : m_frameUpdateList) {
    if (!timer->destroyed) timer->callAction();
  }
  // Entries are removed only after all tasks ran, so that none is skipped. After RemoveAt the next
  // entry is at the same index, so i stays.
  for (int32_t i = 0; i < m_frameUpdateList.Count();) {
    if (m_frameUpdateList[i]->destroyed) {
      Finish(m_frameUpdateList[i]);
      m_frameUpdateList.RemoveAt(i);
    } else {
      ++i;
    }
  }
}

}  // namespace BattleCore
