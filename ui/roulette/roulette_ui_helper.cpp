/*
 * Moves a light slot by slot around a ring, either live in a coroutine or in advance as a list of
 * steps. Start and Plan both reset the run through Begin and then repeat Step, so equal settings
 * give the same path and pace. Step reports the move, counts turns and tells when the light has
 * arrived. A live run then blinks, if there is a callback for it, and ends in Complete. Position
 * and turn count are shared members, so one object can handle one run at a time.
 */
#include "ui/roulette/roulette_ui_helper.h"

#include <algorithm>
#include <random>

namespace {
// Bounds a run. With the default loops a ring of n slots needs at most 5n - 1 steps, so up to 400
// slots fit. At the bound the run ends wherever the light is.
constexpr int32_t kMostSteps = 2000;

int32_t RandomBelow(int32_t limit) {
  static std::mt19937 random{std::random_device{}()};
  return std::uniform_int_distribution<int32_t>(0, limit - 1)(random);
}
}  // namespace

RouletteUIHelper::RouletteUIHelper(int32_t maxCount, int32_t startPos, int32_t targetPos, Slot onMoveBefore,
                                   SlotFor onMoveAfter, SlotAgain onCompletedBefore, Slot onCompleted,
                                   bool autoDestroy)
    : m_maxCount(maxCount),
      m_startPos(startPos),
      m_targetPos(targetPos),
      m_onMoveBefore(std::move(onMoveBefore)),
      m_onMoveAfter(std::move(onMoveAfter)),
      m_onCompletedBefore(std::move(onCompletedBefore)),
      m_onCompleted(std::move(onCompleted)),
      m_autoDestroy(autoDestroy) {}

bool RouletteUIHelper::Start() {
  if (!CheckCanStart()) return false;
  StopRoutine(m_loopCoroutine);
  Begin();
  m_isLooping = true;
  m_loopCoroutine = StartRoutine(this, "RouletteUIHelper", Spin());
  return true;
}

void RouletteUIHelper::Begin() {
  m_targetPos = GetRightPos(m_targetPos);
  // The drawn start replaces the -1, so a later Start begins at the same slot unless SetStartPos
  // is called again. CheckCanStart must have passed, as RandomBelow needs a limit of at least 1.
  m_startPos = m_startPos == -1 ? RandomBelow(m_maxCount) : GetRightPos(m_startPos);
  m_curPos = m_startPos;
  m_curLoopCount = 0;
}

List<SpinStep> RouletteUIHelper::Plan() {
  List<SpinStep> steps;
  // Begin would move the light of a live spin, so the plan stays empty while one runs.
  if (!CheckCanStart() || m_isLooping) return steps;
  Begin();
  float seconds = std::min(m_flatDuration, m_maxDuration) * m_timeScale;
  for (bool slows = false, isThere = false; !isThere && steps.Count() < kMostSteps;) {
    // Stored before Step changes the pace, just as Spin waits before it steps.
    steps.push_back({m_curPos, seconds});
    isThere = Step(seconds, slows);
  }
  steps.push_back({m_curPos, 0});  // the last slot counts as soon as it is lit
  return steps;
}

void RouletteUIHelper::Destroy() {
  m_isDestroy = true;
  m_isLooping = false;
  m_onCompleted = m_onMoveBefore = nullptr;
  m_onMoveAfter = nullptr;
  m_onCompletedBefore = nullptr;
  ::Destroy(this);
}

Routine RouletteUIHelper::Spin() {
  float seconds = std::min(m_flatDuration, m_maxDuration) * m_timeScale;
  bool slows = false;
  m_onMoveAfter(m_curPos, seconds);
  for (int32_t steps = 0; steps < kMostSteps; ++steps) {
    co_await WaitSeconds(seconds);
    if (!Step(seconds, slows)) continue;
    if (m_onCompletedBefore) co_await Blink(seconds);
    break;
  }
  Complete();
}

bool RouletteUIHelper::Step(float& seconds, bool& slows) {
  if (slows) {
    seconds = std::min(seconds + m_upSlopeBaseValue, m_maxDuration) * m_timeScale;
  } else if (m_curLoopCount >= m_flatLoop) {
    slows = true;
    // With the defaults the first slower step takes 0.015 s, the next 0.025 s, and so on up to
    // 0.12 s.
    seconds = std::min(m_upSlopeBaseValue * 2 - m_upSlopAddValue, m_maxDuration) * m_timeScale;
  }
  m_onMoveBefore(m_curPos);
  m_curPos = GetRightPos(m_curPos + 1);
  m_onMoveAfter(m_curPos, seconds);
  // Counted before the check below, so a target equal to the start works too. With 12 slots, start
  // 0 and target 5, the light stops after 4 * 12 + 5 = 53 steps.
  if (m_curPos == m_startPos) ++m_curLoopCount;
  return slows && m_curPos == m_targetPos && m_curLoopCount >= m_flatLoop + m_upSlopeLoop;
}

Routine RouletteUIHelper::Blink(float seconds) {
  // Four calls by default, with a wait before each and one after the last: five waits at the final
  // pace.
  for (int32_t i = 1; i <= m_callOnCompletedBeforeCount; ++i) {
    co_await WaitSeconds(seconds);
    m_onCompletedBefore(m_curPos, i);
  }
  co_await WaitSeconds(seconds);
}

void RouletteUIHelper::Complete() {
  // Set first, as the callback may start the next spin.
  m_isLooping = false;
  m_onCompleted(m_curPos);
  // The callback may have started a new spin or called Destroy itself; in both cases nothing is
  // left to do here.
  if (m_autoDestroy && !m_isLooping && !m_isDestroy) Destroy();
}
