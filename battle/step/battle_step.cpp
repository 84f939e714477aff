/*
 * Plays battle frames when the clock says that they are due. UpdateStep() decides how many,
 * StepNext() numbers them, Simulate() catches errors, and PlayFrame() runs the input, the battle
 * and the late step in this order.
 */
#include "battle/step/battle_step.h"

#include "battle/command/input_recording.h"
#include "battle/core/battle.h"
#include "battle/input/battle_input.h"

namespace BattleCore {

double BattleStep::FrameTime() const { return m_ownBattle->Context().deltaTime.AsFloat(); }
bool BattleStep::IsPlaying() const {
  return m_ownBattle && m_ownBattle->IsStartBattle() && !m_ownBattle->IsBroken();
}

void BattleStep::UpdateStep() {
  if (!IsPlaying()) return;
  const double now = m_clock(), frameTime = FrameTime();
  // The first frame plays at once and starts the count at `now`, so time before the battle isn't
  // caught up.
  if (frameTime <= 0.01f || m_currFrame == 0) {
    StepNext();
    m_lastFrameTime = now;
    return;
  }
  for (; m_lastFrameTime + frameTime <= now; m_lastFrameTime += frameTime) StepNext();
}

void BattleStep::StepNext() { Simulate(++m_currFrame); }

void BattleStep::Simulate(uint32_t frameId) {
  // Checked again, as an earlier frame of the same update may have broken the battle.
  if (!IsPlaying()) return;
  try {
    PlayFrame(frameId);
  } catch (const std::exception& error) {
    m_ownBattle->MarkBroken("frame " + std::to_string(frameId), error);
  }
}

void BattleStep::PlayFrame(uint32_t frameId) {
  BattleContext& context = m_ownBattle->Context();
  // Multiplied from the frame number, so rounding errors don't add up.
  context.time = context.deltaTime * frameId;
  context.input->BeginFrame(frameId);
  context.input->RunCmd();
  m_ownBattle->FixedUpdate(frameId);
  context.input->EndFrame();
  m_lateStep(frameId);
  context.graveyard.Clear();
}

void BattleVisitStep::UpdateStep() {
  if (!IsPlaying()) return;
  const double now = m_clock();
  const FP frame = m_ownBattle->Context().deltaTime;
  const float interval = (m_visitPlaySpeed == FP::Zero ? frame : frame / m_visitPlaySpeed).AsFloat();
  for (int played = 0; !IsSimFinish(); ++played) {
    // One interval after `now` is still ahead, so the next line ends the update.
    if (played == 10) m_lastFrameTime = now;
    if (m_lastFrameTime + interval > now) return;
    StepNext();
    m_lastFrameTime += interval;
  }
}

bool BattleVisitStep::IsSimFinish() const { return CurrFrameId() >= m_cmdSet->TotalRunFrameCount; }

}  // namespace BattleCore
