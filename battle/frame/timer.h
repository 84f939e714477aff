// Delays, intervals and tasks for each frame, by the time of the battle. Timers run before the actors.
//   timers.CreateLoopTimer(m_timer, "burning", FP::Half, TimerAction::Of<&Burning::Tick>(this));
#pragma once

#include "base/delegate.h"
#include "battle/frame/battle_context.h"

namespace BattleCore {

using TimerAction = Delegate<void()>;

// A reference to a timer. All copies of it read as null once the timer is over.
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

  // Runs once, `elapse` seconds from now. Of timers that are due at the same time the one made last runs first.
  // `source` is a literal that names the timer in reports.
  FTimer CreateOnceTimer(const char* source, FP elapse, TimerAction timerAction);
  // Runs every `interval` seconds (at least 0.001), counted from the frame in which it last ran. Refused, with a
  // report, while `timer` still refers to a running timer. That also holds for the next function.
  void CreateLoopTimer(FTimer& timer, const char* source, FP interval, TimerAction timerAction);
  // Runs in every frame. If the timers of the present frame are still being run, it runs in this frame, too.
  void CreateLoopFrameTimer(FTimer& timer, const char* source, TimerAction timerAction);
  // The timer may be over, or running right now.
  void DestroyTimer(FTimer& timer);

  // Runs the timers of a frame. An error in a timed action is reported, one in a frame task gets out of here.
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
  std::vector<Due> m_waiting;  // a heap with the next timer on top; destroyed ones leave it when they are due
  size_t m_sweepAt = 64;
  uint64_t m_sequence = 0;
  OrderedList<Entry*> m_running;  // timers that run in this frame
  OrderedList<Entry*> m_frameUpdateList;
};

}  // namespace BattleCore
