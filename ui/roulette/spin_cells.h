// The cells of a lucky draw, and the light that runs over them. The page places them: each child of the node is
// the place of a cell.
//
//   m_cells = CreateWidget<SpinCells>(m_tfCells);
//   m_cells->Show({{rewards, true}, {others}});
//   m_cells->Run(EvenLaps(12, 7), Delegate<void()>::Of<&TurnTablePage::ShowPrize>(this));
#pragma once

#include "ui/item/reward_item.h"
#include "ui/roulette/roulette_ui.h"
#include "ui/roulette/spin_steps.h"
#include "ui/window/ui_window_widget.h"

namespace net {
struct CSBootyAwardItem;
}

struct SpinPrize {
  Ref<net::CSBootyAwardItem> Reward{};
  bool IsBig = false;
  bool IsGone = false;       // dark: it was won already
  bool MovingFrame = false;  // around a purple or better one
  bool StaysBright = false;  // also while the others are dark
};

struct SpinCell : Bound<SpinCell, SpinCellView, UIWindowWidget> {
  using UIWindowBase::Show;
  void BindMemberProperty() override { m_reward = CreateWidget<RewardItem>(m_itemReward); }
  void Show(const SpinPrize& prize);
  void SetLit(bool isLit) { m_imgLit->SetActive(isLit); }
  void SetDark(bool isDark) { m_goDark->SetActive(isDark && !m_staysBright); }

  Handle<RewardItem> m_reward;

 private:
  bool m_staysBright = false;
};

class SpinCells : public UIWindowWidget {
 public:
  using UIWindowBase::Show;
  void BindMemberProperty() override;
  void OnDestroy() override { Finish(); }

  void Show(const std::vector<SpinPrize>& prizes);
  // On a node that places them by itself: as many as there are prizes, copies of `cell`.
  void Show(const std::vector<SpinPrize>& prizes, Handle<Node> cell);
  // All but the lit cell are dark. The last step's cell stays lit, and the others dark, until CalmDown. An earlier
  // run ends first. A run goes on while the page is hidden.
  void Run(List<SpinStep> steps, Delegate<void()> onEnd);
  // Ends the run, for players who don't want to wait. Closing the page does the same. `onEnd` comes exactly once.
  void Finish();
  bool IsRunning() const { return m_isRunning; }

  const std::vector<Handle<SpinCell>>& Cells() const { return m_cells; }
  int32_t StepSound = 0;  // with each step of a run
  void CalmDown();        // no cell is lit or dark any more

 private:
  void Advance();
  void Light(int32_t cell);

  std::vector<Handle<SpinCell>> m_cells;
  List<SpinStep> m_steps;
  size_t m_step = 0;
  float m_wait = 0;
  bool m_isRunning = false;
  Handle<GameTimer> m_timer;
  Delegate<void()> m_onEnd;
};
