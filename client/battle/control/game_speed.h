// How fast the game goes while a battle runs, and what stops it.
#pragma once

#include <cstdint>
#include <vector>

// A window that stops the battle has such a member. The battle goes on when no window holds it any more.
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

  // Does nothing in the battle of a team, which nobody can stop.
  void Hold();
  void LetGo();
};

class GameSpeed {
 public:
  // Begins with the speed that the player chose last, and drops all pauses.
  void BeginStage();

  int32_t GameSpeedLv() const { return m_reqGameSpeedLv; }
  int32_t MaxSpeedLv() const;
  void SetGameSpeedLv(int32_t level, bool save);
  void SetNextLoopGameSpeedLv() { SetGameSpeedLv(GetNextSpeed(m_reqGameSpeedLv), true); }
  int32_t GetNextSpeed(int32_t level) const { return level + 1 > MaxSpeedLv() ? kMinSpeedLv : level + 1; }
  // With `force` the level itself is the time scale; otherwise the table says how fast a level is.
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
