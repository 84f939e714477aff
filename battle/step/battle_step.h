// Turns the time of the real clock into frames of the battle, all of the same length. The only part of the battle
// that calculates with floating point, since nothing it decides but the number of frames gets inside.
#pragma once

#include <cstdint>

#include "base/delegate.h"
#include "battle/num/fp.h"

namespace BattleCore {

class Battle;
class InputCmdDataSet;

class BattleStep {
 public:
  using Clock = Delegate<double()>;  // seconds; a float would count too coarsely after some hours

  // Without a clock only StepNext() plays frames.
  explicit BattleStep(Clock clock = nullptr) : m_clock(std::move(clock)) {}
  virtual ~BattleStep() = default;

  void Init(Battle& battle) { m_ownBattle = &battle; }
  // Plays all frames that are due, however many. Called once in each frame of the game.
  virtual void UpdateStep();
  // Plays the next frame at once.
  void StepNext();
  // Call it after a pause: the time since the last frame is not caught up then.
  void RecoverFrameTime() { m_lastFrameTime = m_clock(); }

  uint32_t CurrFrameId() const { return m_currFrame; }
  // `lateStep` is called after each frame, with the frame's number.
  void SetLateStepAction(Delegate<void(uint32_t)> lateStep) { m_lateStep = std::move(lateStep); }

 protected:
  double FrameTime() const;
  bool IsPlaying() const;
  // Plays one frame. An error in it breaks the battle: from then on nothing is played.
  void Simulate(uint32_t frameId);

  Battle* m_ownBattle = nullptr;
  Clock m_clock;
  double m_lastFrameTime = 0;

 private:
  void PlayFrame(uint32_t frameId);

  uint32_t m_currFrame = 0;
  Delegate<void(uint32_t)> m_lateStep;
};

// Plays recorded battles, at the speed that the viewer wants and never beyond the end of the record.
class BattleVisitStep : public BattleStep {
 public:
  using BattleStep::BattleStep;

  // The set that the replay input is bound to.
  void BindSource(const InputCmdDataSet& source) { m_cmdSet = &source; }
  void SetVisitSpeed(float speed) { m_visitPlaySpeed = FP::FromFloat(speed); }
  // At most ten frames at once; what is late beyond that is dropped.
  void UpdateStep() override;
  bool IsSimFinish() const;

 private:
  const InputCmdDataSet* m_cmdSet = nullptr;
  FP m_visitPlaySpeed = 1;
};

}  // namespace BattleCore
