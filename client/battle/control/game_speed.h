// How fast the game goes while a battle runs, and what stops it.
#pragma once

#include <cstdint>
#include <vector>

// Each window that stops the battle has one: the battle goes on when nobody holds it any more.
//
//   struct BattlePauseUI : ... {
//     void OnCreate() override { m_pause.Hold(); }
//     BattlePause m_pause;
//   };
class BattlePause {
 public:
  BattlePause() = default;
  ~BattlePause() { LetGo(); }
  BattlePause(const BattlePause&) = delete;
  BattlePause& operator=(const BattlePause&) = delete;

  // Nothing happens in a battle of several players that nobody can stop.
  void Hold();
  void LetGo();
};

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

  void PauseGame4Relive(bool pause);

 private:
  friend class BattlePause;
  static constexpr int32_t kMinSpeedLv = 1;

  int32_t m_reqGameSpeedLv = kMinSpeedLv;
  bool m_forceAdjustSpeed = false;
  std::vector<const BattlePause*> m_pauses;
  bool m_reqPause4Relive = false;
};
