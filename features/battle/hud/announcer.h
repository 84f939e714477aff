// What the player is told in the middle of a battle, such as the name of a stage or its boss: however much begins
// at once, he reads one thing after another. BattleHud::Open()->Announcements takes it.
#pragma once

#include <deque>

#include "base/delegate.h"

class Announcer {
 public:
  // Shows it, and returns for how many seconds of the battle it is read; 0: there is nothing to tell any more.
  using Show = Delegate<float()>;
  using Hide = Delegate<void()>;

  void Tell(Show show, Hide hide) { m_waiting.push_back({std::move(show), std::move(hide)}); }
  void Update();  // once a frame
  void Clear();   // all of it belongs to a stage that is over
  bool IsSilent() const { return m_left <= 0 && m_waiting.empty(); }

 private:
  void HideShown();

  struct Announcement {
    Show show;
    Hide hide;
  };
  std::deque<Announcement> m_waiting;
  Hide m_hide;       // what is shown
  float m_left = 0;  // seconds until it goes
};
