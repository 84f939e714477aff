/*
 * Makes timers and runs their callbacks from Update, on game time, on unscaled time or by the
 * frame. The time lists are heaps: due timers are first moved to m_nowRunning and then run, and a
 * loop goes back in afterwards. A destroyed timer leaves its handle in the lists, where it reads
 * as null. The code checks for that before a run and again after it, since a callback may end its
 * own timer or others.
 */
#include "core/time/game_timer.h"

#include <algorithm>

#include "core/log/vq_logger.h"
#include "core/service/vq_bugly.h"
#include "core/time/game_time.h"

// The limit is twice what the last cleanup left, at least 64, so cleanups stay rare: if 64 entries
// shrink to 50, the next one comes at 100.
void GameTimerList::AddSorted(Handle<GameTimer> timer, double triggerTime) {
  if (m_entries.size() >= m_dropAt) DropDestroyed();
  m_entries.push_back({triggerTime, ++m_lastNumber, timer});
  std::push_heap(m_entries.begin(), m_entries.end());
}

void GameTimerList::TakeDue(double now, std::vector<Handle<GameTimer>>& due) {
  // Entry's operator< is reversed, so the standard max-heap keeps the earliest time in front.
  while (!m_entries.empty() && m_entries.front().TriggerTime <= now) {
    due.push_back(m_entries.front().Timer);
    std::pop_heap(m_entries.begin(), m_entries.end());
    m_entries.pop_back();
  }
}

// Destroyed timers leave the list when their time comes. If too many pile up before that, all leave at once.
void GameTimerList::DropDestroyed() {
  std::erase_if(m_entries, [](const Entry& entry) { return !entry.Timer; });
  // Erasing from the middle breaks the heap order, which push_heap and pop_heap rely on.
  std::make_heap(m_entries.begin(), m_entries.end());
  m_dropAt = std::max<size_t>(64, m_entries.size() * 2);
}

// Moves the callback out of the caller's variable, which mustn't be used afterwards.
Handle<GameTimer> GameTimerMgr::Make(std::string_view source, GameTimerAction& callback) {
  return new GameTimer(source, std::move(callback));
}

Handle<GameTimer> GameTimerMgr::MakeLoop(std::string_view source, float interval, GameTimerAction& callback) {
  Handle<GameTimer> timer = Make(source, callback);
  timer->m_loop = true;
  timer->m_interval = std::max(interval, 0.001f);
  return timer;
}

Handle<GameTimer> GameTimerMgr::CreateOnceTimer(std::string_view source, float elapse, GameTimerAction callback) {
  Handle<GameTimer> timer = Make(source, callback);
  m_runningList.AddSorted(timer, GameTime::time + elapse);
  return timer;
}

Handle<GameTimer> GameTimerMgr::CreateLoopTimer(std::string_view source, float interval,
                                                GameTimerAction callback) {
  Handle<GameTimer> timer = MakeLoop(source, interval, callback);
  m_runningList.AddSorted(timer, GameTime::time + timer->m_interval);
  return timer;
}

void GameTimerMgr::CreateLoopTimer(Handle<GameTimer>& slot, std::string_view source, float interval,
                                   GameTimerAction callback) {
  if (slot) {
    VqLogger::EditorFatal("GameTimer CreateLoopFrameTimer failed, not destory loop timer: {0}", source);
    return;
  }
  slot = CreateLoopTimer(source, interval, std::move(callback));
}

Handle<GameTimer> GameTimerMgr::CreateUnscaleOnceTimer(std::string_view source, float elapse,
                                                       GameTimerAction callback) {
  Handle<GameTimer> timer = Make(source, callback);
  m_unscaleRunningList.AddSorted(timer, GameTime::unscaledTime + elapse);
  return timer;
}

Handle<GameTimer> GameTimerMgr::CreateUnscaleLoopTimer(std::string_view source, float interval,
                                                       GameTimerAction callback) {
  Handle<GameTimer> timer = MakeLoop(source, interval, callback);
  m_unscaleRunningList.AddSorted(timer, GameTime::unscaledTime + timer->m_interval);
  return timer;
}

void GameTimerMgr::CreateLoopFrameTimer(Handle<GameTimer>& slot, std::string_view source,
                                        GameTimerAction callback) {
  slot = m_frameUpdateList.emplace_back(Make(source, callback));
}

Handle<GameTimer> GameTimerMgr::CreateLoopFrameLateTimer(std::string_view source, GameTimerAction callback) {
  return m_frameLateUpdateList.emplace_back(Make(source, callback));
}

Handle<GameTimer> GameTimerMgr::CreateOnceFrameTimer(std::string_view source, GameTimerAction callback) {
  return m_frameOnceUpdateList.emplace_back(Make(source, callback));
}

// The frame lists come last, so a once-a-frame timer made by a timed callback still runs in this
// update.
void GameTimerMgr::Update() {
  RunDue(m_runningList, GameTime::time);
  RunDue(m_unscaleRunningList, GameTime::unscaledTime);
  RunFrame(m_frameUpdateList);
  RunOnce();
}

// Timers that the callbacks add wait for the next update, even if they are due at once.
void GameTimerMgr::RunDue(GameTimerList& list, double now) {
  list.TakeDue(now, m_nowRunning);
  for (Handle<GameTimer> timer : m_nowRunning) {
    if (!timer) continue;
    Run(*timer);
    if (timer && timer->m_loop) {
      // Counts from now and not from the time it was due: with an interval of 1, a loop due at 11
      // that runs at 11.3 is next due at 12.3, and a long stall gives one run.
      list.AddSorted(timer, now + timer->m_interval);
    } else {
      DestroyTimer(timer);
    }
  }
  m_nowRunning.clear();
}

// Timers that the callbacks add run in the same update.
void GameTimerMgr::RunFrame(Timers& list) {
  // An index and a fresh size, because a callback may append and move the vector's storage.
  // Destroyed timers stay as null until the loop is over, so no index shifts.
  for (size_t i = 0; i < list.size(); ++i) {
    if (list[i]) Run(*list[i]);
  }
  std::erase(list, nullptr);
}

void GameTimerMgr::RunOnce() {
  // After the swap the callbacks append to an empty list, so the once-a-frame timers they add wait
  // for the next update.
  m_nowRunning.swap(m_frameOnceUpdateList);
  for (Handle<GameTimer> timer : m_nowRunning) {
    if (timer) Run(*timer);
    DestroyTimer(timer);
  }
  m_nowRunning.clear();
}

// When a callback throws, that is reported, and its timer goes on.
void GameTimerMgr::Run(GameTimer& timer) {
  // The callback reads as empty once its owner is gone, so the timer ends here, at its first turn
  // after that.
  if (!timer.m_callAction) return Destroy(&timer);
  try {
    timer.m_callAction();
  } catch (const std::exception& error) {
    std::string source = "GameTimerError.source:" + timer.m_sourceName;
    auto* known = dynamic_cast<const GameError*>(&error);
    std::string stackTrace = known ? known->Where.Text() : std::string();
    VqBugly::ReportException(source, error.what(), stackTrace);
    VqLogger::Warning("{0}[message]{1}[StackTrace]{2}", source, error.what(), stackTrace);
  }
}
