// A button that rests after it was used: the seconds that are left, counted down once a second, also while
// a small game is paused behind the room. A battle ends it.
#pragma once

#include <functional>
#include <string>

#include "core/time/game_timer.h"

class CoolDown {
 public:
  // `onTick` comes with the first second, too; `onEnd` not when a battle has ended it.
  CoolDown(
      std::string name, std::function<void()> onTick, std::function<void()> onEnd = [] {})
      : m_name(std::move(name)), m_onTick(std::move(onTick)), m_onEnd(std::move(onEnd)) {}
  ~CoolDown() { Stop(); }

  void Start(int32_t seconds);
  void Stop();
  int32_t Left() const { return m_left; }

 private:
  void Tick();

  std::string m_name;
  std::function<void()> m_onTick, m_onEnd;
  int32_t m_left = 0;
  Handle<GameTimer> m_timer;
};
