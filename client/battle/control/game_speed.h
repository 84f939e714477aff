// How fast the game goes while a battle runs, and what stops it.
#pragma once

#include <cstdint>

class GameSpeed {
 public:
  // With the speed that the player chose last, and nothing that stops it.
  void BeginStage();

  int32_t GameSpeedLv() const { return m_reqGameSpeedLv; }
  int32_t MaxSpeedLv() const;
  void SetGameSpeedLv(int32_t level, bool save);
  void SetNextLoopGameSpeedLv() { SetGameSpeedLv(GetNextSpeed(m_reqGameSpeedLv), true); }
  int32_t GetNextSpeed(int32_t level) const { return level + 1 > MaxSpeedLv() ? kMinSpeedLv : level + 1; }
  // Forced, the level itself is the time scale.
  void ManuallyForceAddSpeed(int32_t level, bool force);
  float GetFinalTimeScale(int32_t level) const;
  void ReCalcTimeScale();

  void PauseGame(bool pause);
  void PauseGame4Relive(bool pause);

 private:
  static constexpr int32_t kMinSpeedLv = 1;

  int32_t m_reqGameSpeedLv = kMinSpeedLv;
  bool m_forceAdjustSpeed = false;
  bool m_reqPause = false;
  bool m_reqPause4Relive = false;
};
