#include "game/team/cool_down.h"

#include "game/player/features.h"

void CoolDown::Start(int32_t seconds) {
  Stop();
  m_left = seconds;
  m_onTick();
  m_timer =
      GameTimerMgr::Instance().CreateUnscaleLoopTimer(m_name, 1, GameTimerAction::Fn(this, [this] { Tick(); }));
}
void CoolDown::Stop() {
  GameTimerMgr::Instance().DestroyTimer(m_timer);
  m_left = 0;
}
void CoolDown::Tick() {
  if (Features().IsRunningBattle()) return Stop();
  if (m_left == 0) {
    Stop();
    return m_onEnd();
  }
  --m_left;
  m_onTick();
}
