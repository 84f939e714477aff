/*
 * Fills the cells with prizes and plays a list of steps as a light running over them. Run lights
 * the first cell and starts a frame timer; Advance uses up the waits and moves the light on. The
 * end of the list, a skip, a new run and closing the page all lead to Finish, which m_isRunning
 * lets through once per run.
 */
#include "ui/roulette/spin_cells.h"

#include "core/time/game_time.h"
#include "core/time/game_timer.h"
#include "ui/button/ui_button.h"

void SpinCell::Show(const SpinPrize& prize) {
  m_reward->Show(prize.Reward, {.MovingFrame = prize.MovingFrame});
  m_goBig->SetActive(prize.IsBig);
  // Set before SetDark, which reads it.
  m_staysBright = prize.StaysBright;
  SetDark(prize.IsGone);
  SetLit(false);
}

void SpinCells::BindMemberProperty() {
  for (Node* place : m_go->Children()) m_cells.push_back(CreateWidgetByType<SpinCell>(Handle<Node>(place)));
}

void SpinCells::Show(const std::vector<SpinPrize>& prizes) {
  for (size_t i = 0; i < m_cells.size(); ++i) {
    m_cells[i]->m_go->SetActive(i < prizes.size());
    if (i < prizes.size()) m_cells[i]->Show(prizes[i]);
  }
}

void SpinCells::Show(const std::vector<SpinPrize>& prizes, Handle<Node> cell) {
  AdjustIconNum(m_cells, static_cast<int32_t>(prizes.size()), m_go, cell);
  Show(prizes);
}

void SpinCells::Run(List<SpinStep> steps, Delegate<void()> onEnd) {
  // The earlier run's onEnd is called here, before the new steps are stored.
  Finish();
  m_steps = std::move(steps);
  m_onEnd = std::move(onEnd);
  // Raised before the empty check, because Finish does nothing without it and onEnd would not be
  // called.
  m_isRunning = true;
  if (m_steps.empty()) return Finish();
  m_step = 0;
  m_wait = m_steps[0].Wait;
  Light(m_steps[0].Cell);
  GameTimerMgr::Instance().CreateLoopFrameTimer(m_timer, "SpinCells",
                                                GameTimerAction::Of<&SpinCells::Advance>(this));
}

void SpinCells::Advance() {
  m_wait -= GameTime::deltaTime;
  // One long frame may cover several steps. With 0.01 s left, a frame of 0.05 s and a next wait of
  // 0.02 s, m_wait goes to -0.04 and then -0.02, so one more step follows at once.
  while (m_wait <= 0) {
    if (++m_step == m_steps.size()) return Finish();
    m_wait += m_steps[m_step].Wait;
    Light(m_steps[m_step].Cell);
    if (StepSound != 0) UIButton::PlaySound(StepSound);
  }
}

void SpinCells::Finish() {
  if (!std::exchange(m_isRunning, false)) return;
  EndTimer(m_timer);
  // A run that is cut short still jumps to the cell that was hit.
  if (!m_steps.empty()) Light(m_steps.back().Cell);
  // Taken away first, as the page may start the next run at once.
  std::exchange(m_onEnd, nullptr)();
}

void SpinCells::Light(int32_t cell) {
  for (size_t i = 0; i < m_cells.size(); ++i) {
    const bool isLit = static_cast<int32_t>(i) == cell;
    m_cells[i]->SetLit(isLit);
    m_cells[i]->SetDark(!isLit);
  }
}
// This also clears the dark of prizes that are gone; Show brings it back.
void SpinCells::CalmDown() {
  for (const auto& cell : m_cells) {
    cell->SetLit(false);
    cell->SetDark(false);
  }
}
