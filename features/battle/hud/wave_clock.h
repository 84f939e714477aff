// Where a stage stands in time, for the clocks of the modes: how long the preparation lasts still, when the next
// wave comes, or how long the player has for this one.
//
//   void OnUpdate() override {
//     if (!m_clock.Update()) return;
//     m_textTime->SetText(m_clock.Text(" : "));
//   }
#pragma once

#include <string>

class WaveClock {
 public:
  enum class Kind { None, Prepare, NextWave, Limit };

  // Once a frame. False when there is nothing new to show: the battle stands still, or the second is the same.
  bool Update();
  // Whether the last Update has changed to another kind of time.
  bool HasSwitched() const { return m_hasSwitched; }

  Kind Now() const { return m_kind; }
  int32_t Seconds() const { return m_seconds; }
  float LeftOfLimit() const;  // 1 to 0; for each frame
  std::string Text(const std::string& between) const;

 private:
  Kind m_kind = Kind::None;
  int32_t m_seconds = -1;
  uint32_t m_frame = 0;
  bool m_hasSwitched = false;
};

// Modes begin with a few words on what to do; they go by themselves, and when the first monsters come.
class StartUpTip {
 public:
  StartUpTip();
  bool IsOver() const;
  void End() { m_end = 0; }

 private:
  double m_end;
};

// Whether so many monsters live that the player should be warned; `reserve` is how many more fit then. Without a
// limit never.
bool AreTooManyMonsters(int32_t reserve);
