// Delays, intervals and tasks of each frame, on battle time. Timers run first in a frame, before the actors.
//   timers.CreateLoopTimer(m_timer, "burning", FP::Half, TimerAction::Of<&Burning::Tick>(this));
#pragma once

#include "base/delegate.h"
#include "battle/frame/battle_context.h"

namespace BattleCore {

using TimerAction = Delegate<void()>;

// What the holder of a timer keeps. Copies are cheap, and all read as none once the timer is over.
class FTimer {
 public:
  static bool IsNull(const FTimer& timer) { return !timer.m_entry || timer.m_entry->destroyed; }

 private:
  friend class FTimerMgr;
  struct Entry : FMemPoolObject {
    const char* sourceName;
    TimerAction callAction;
    bool destroyed;
    bool loop;
    FP interval;
  };
  PoolRef<Entry> m_entry;
};

class FTimerMgr {
 public:
  explicit FTimerMgr(BattleContext& context) : m_context(context) {}

  // Runs once at now + elapse, in the timer step of that frame. Of timers due at the same time the one made last
  // runs first. `source` is a literal that names the timer in reports.
  FTimer CreateOnceTimer(const char* source, FP elapse, TimerAction timerAction);
  // Runs each `interval` seconds (0.001 at least), counted from the frame in which it ran last. Refused, with a
  // report, while `timer` still holds a running one; so is the next.
  void CreateLoopTimer(FTimer& timer, const char* source, FP interval, TimerAction timerAction);
  // Runs in every frame, in the one that is being played too when its timer step isn't over.
  void CreateLoopFrameTimer(FTimer& timer, const char* source, TimerAction timerAction);
  // Fine for timers that are over, and from inside any timer.
  void DestroyTimer(FTimer& timer);

  // One frame. An error in a timed action is reported and the others go on; one in a task of each frame gets out.
  void FixedUpdate();

 private:
  using Entry = FTimer::Entry;
  struct Due {
    FP triggerTime;
    uint64_t sequence;
    Entry* timer;
  };
  static bool RunsLater(const Due& a, const Due& b);

  bool MayCreate(const FTimer& timer, const char* operation, const char* source);
  Entry* NewEntry(const char* source, TimerAction action);
  void Schedule(Entry* timer, FP delay);
  void Finish(Entry* timer);
  void Call(Entry& timer);
  void UpdateTickTimer();
  void UpdateFrameTimer();

  BattleContext& m_context;
  FMemPool<Entry> m_entries;
  std::vector<Due> m_waiting;  // a heap, the next one on top; destroyed timers leave it late
  size_t m_sweepAt = 64;
  uint64_t m_sequence = 0;
  OrderedList<Entry*> m_running;  // of this step
  OrderedList<Entry*> m_frameUpdateList;
};

}  // namespace BattleCore
