// Everything that happens later or again and again:
//
//   GameTimerMgr::Instance().CreateOnceTimer("MailUI.Close", 3, GameTimerAction::Of<&MailUI::Close>(this));
//
// A handle to a timer reads as none once the timer is over. A timer also ends when its callback's owner dies or,
// as a window, closes.
#pragma once

#include <string>
#include <string_view>
#include <vector>

#include "base/delegate.h"
#include "core/singleton/behaviour_singleton.h"

using GameTimerAction = Delegate<void()>;

class GameTimer : public Object {
 public:
  static bool IsNull(Handle<GameTimer> timer) { return !timer; }

 private:
  friend class GameTimerMgr;
  GameTimer(std::string_view source, GameTimerAction action)
      : m_sourceName(source), m_callAction(std::move(action)) {}
  void OnDestroyed() override { m_callAction = nullptr; }

  std::string m_sourceName;  // for error reports
  GameTimerAction m_callAction;
  bool m_loop = false;
  float m_interval = 0;
};

// Timers that wait for their time. The next one is on top of the heap.
class GameTimerList {
 public:
  void AddSorted(Handle<GameTimer> timer, double triggerTime);
  // Of timers that are due at the same time, the newest comes first.
  void TakeDue(double now, std::vector<Handle<GameTimer>>& due);

 private:
  struct Entry {
    double TriggerTime;
    uint32_t Number;  // counts all timers, to order those of equal time
    Handle<GameTimer> Timer;
    bool operator<(const Entry& other) const {
      return TriggerTime == other.TriggerTime ? Number < other.Number : TriggerTime > other.TriggerTime;
    }
  };
  void DropDestroyed();

  std::vector<Entry> m_entries;  // a heap
  uint32_t m_lastNumber = 0;
  size_t m_dropAt = 64;
};

class GameTimerMgr : public BehaviourSingleton<GameTimerMgr> {
 public:
  // `elapse`: seconds of game time. 0 or less: in the next update.
  Handle<GameTimer> CreateOnceTimer(std::string_view source, float elapse, GameTimerAction callback);
  // Runs at most once in an update, and never more often than once in a millisecond.
  Handle<GameTimer> CreateLoopTimer(std::string_view source, float interval, GameTimerAction callback);
  // Sets the field `slot`, which holds the timer. Does nothing while the old timer there still runs.
  void CreateLoopTimer(Handle<GameTimer>& slot, std::string_view source, float interval, GameTimerAction callback);

  // These two count real time, which goes on while the game stands still.
  Handle<GameTimer> CreateUnscaleOnceTimer(std::string_view source, float elapse, GameTimerAction callback);
  Handle<GameTimer> CreateUnscaleLoopTimer(std::string_view source, float interval, GameTimerAction callback);

  // These run in every update, in every late update, and once in the next update.
  void CreateLoopFrameTimer(Handle<GameTimer>& slot, std::string_view source, GameTimerAction callback);
  Handle<GameTimer> CreateLoopFrameLateTimer(std::string_view source, GameTimerAction callback);
  Handle<GameTimer> CreateOnceFrameTimer(std::string_view source, GameTimerAction callback);

  // Null is fine. A timer may destroy itself, or others that are due in the same update.
  void DestroyTimer(Handle<GameTimer> timer) { Destroy(timer.Get()); }

  bool IsHaveLateUpdate() override { return true; }
  void Update() override;
  void LateUpdate() override { RunFrame(m_frameLateUpdateList); }

 private:
  using Timers = std::vector<Handle<GameTimer>>;

  static Handle<GameTimer> Make(std::string_view source, GameTimerAction& callback);
  static Handle<GameTimer> MakeLoop(std::string_view source, float interval, GameTimerAction& callback);
  static void Run(GameTimer& timer);
  void RunDue(GameTimerList& list, double now);
  void RunFrame(Timers& list);
  void RunOnce();

  GameTimerList m_runningList;
  GameTimerList m_unscaleRunningList;
  Timers m_frameUpdateList;
  Timers m_frameLateUpdateList;
  Timers m_frameOnceUpdateList;
  Timers m_nowRunning;  // a member only so that its memory is used again
};
