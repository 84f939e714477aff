// What the player is told in the middle of a battle, such as the name of a stage or its boss: however much begins
// at once, he reads one thing after another. BattleHud::Open()->Announcements takes it.
#pragma once

#include <deque>

#include "base/delegate.h"

class Announcer {
 public:
  // Shows it, and returns for how many seconds of the battle it is read; 0: there is nothing to tell any more.
  using Show = Delegate<float()>;

  void Tell(Show show) { m_waiting.push_back(std::move(show)); }
  void Update();  // once a frame
  void Clear();   // what waits belongs to a stage that is over
  bool IsSilent() const { return m_left <= 0 && m_waiting.empty(); }

 private:
  std::deque<Show> m_waiting;
  float m_left = 0;  // seconds until the next one may come
};
