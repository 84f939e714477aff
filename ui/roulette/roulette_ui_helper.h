// Runs a light around a ring of slots, fast at first and then slower, until it stops on the slot that was drawn:
//
//   m_roulette = RouletteUIHelperFactory::Create(12, -1, slot, false, leave, reach, {}, stopped);
//   m_roulette->Start();
#pragma once

#include "base/delegate.h"
#include "base/routine.h"
#include "ui/roulette/spin_steps.h"

class RouletteUIHelper : public Object {
 public:
  using Slot = Delegate<void(int32_t pos)>;
  using SlotFor = Delegate<void(int32_t pos, float seconds)>;
  using SlotAgain = Delegate<void(int32_t pos, int32_t count)>;

  // startPos -1: anywhere.
  RouletteUIHelper(int32_t maxCount, int32_t startPos, int32_t targetPos, Slot onMoveBefore, SlotFor onMoveAfter,
                   SlotAgain onCompletedBefore, Slot onCompleted, bool autoDestroy);

  bool CheckCanStart() const { return !m_isDestroy && m_maxCount >= 1 && m_targetPos >= 0; }
  // A spin that still runs gives way. False when there is nothing to spin.
  bool Start();
  void SetStartPos(int32_t startPos) { m_startPos = startPos; }
  void SetTargetPos(int32_t targetPos) { m_targetPos = targetPos; }
  // No callback runs any more.
  void Destroy();
  // Every slot that a spin lights, without spinning.
  List<SpinStep> Plan();

  int32_t m_flatLoop = 3;            // turns at full speed
  int32_t m_upSlopeLoop = 1;         // turns, at least, while it gets slower
  float m_flatDuration = 0.01f;      // seconds from slot to slot at full speed
  float m_upSlopeBaseValue = 0.01f;  // seconds that each slower step takes longer than the one before
  float m_upSlopAddValue = 0.005f;   // taken off the first slower step
  float m_maxDuration = 0.12f;
  float m_timeScale = 1;
  int32_t m_callOnCompletedBeforeCount = 4;  // how often the slot blinks before it counts

 private:
  void Begin();
  Routine Spin();
  Routine Blink(float seconds);
  // True when the light has arrived at its slot.
  bool Step(float& seconds, bool& slows);
  int32_t GetRightPos(int32_t pos) const { return pos >= 0 && pos < m_maxCount ? pos : 0; }
  void Complete();

  int32_t m_maxCount;
  int32_t m_startPos;
  int32_t m_targetPos;
  Slot m_onMoveBefore;
  SlotFor m_onMoveAfter;
  SlotAgain m_onCompletedBefore;
  Slot m_onCompleted;
  bool m_autoDestroy;

  int32_t m_curPos = 0;
  int32_t m_curLoopCount = 0;  // how often the light came back to the start
  bool m_isLooping = false;
  bool m_isDestroy = false;
  Handle<Task> m_loopCoroutine;
};

struct RouletteUIHelperFactory {
  static Handle<RouletteUIHelper> Create(int32_t maxCount, int32_t startPos, int32_t targetPos, bool autoDestroy,
                                         RouletteUIHelper::Slot onMoveBefore,
                                         RouletteUIHelper::SlotFor onMoveAfter,
                                         RouletteUIHelper::SlotAgain onCompletedBefore,
                                         RouletteUIHelper::Slot onCompleted) {
    return new RouletteUIHelper(maxCount, startPos, targetPos, std::move(onMoveBefore), std::move(onMoveAfter),
                                std::move(onCompletedBefore), std::move(onCompleted), autoDestroy);
  }
};
