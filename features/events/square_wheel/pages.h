// The pages of the square wheel: its prizes, and the shop for the stones that each turn brings.
#pragma once

#include "features/events/square_wheel/square_wheel_ui.h"
#include "ui/claim/box_bar.h"
#include "ui/gift/exchange_page.h"
#include "ui/roulette/spin_buttons.h"
#include "ui/roulette/spin_cells.h"
#include "ui/tabs/child_page_base.h"

namespace net {
struct CSNotifyXianJunActCfg;
struct CSXianJunActTurnRes;
}  // namespace net

struct SquareTurnTablePage : Bound<SquareTurnTablePage, SquareTurnTablePageView, ChildPageBase> {
  void BindMemberProperty() override;
  void RegisterEvent() override;
  void OnCreate() override;
  void OnDestroy() override;
  void OnHidden() override;
  void OnPageShowed(int32_t oldShowType, int32_t newShowType) override;

  // False when a run was cut short: then its prizes are shown, and the window stays.
  bool IsCanCloseUI();

  void OnClickSelectBtn();
  void OnClickDescBtn();

 private:
  void InitRewardList();
  void UpdatePage();
  void RefreshButtons();
  void RefreshProgress();
  bool MayTurn();
  void ActTurn(int32_t turns);

  void TurnTable(const Ref<net::CSXianJunActTurnRes>& reply);
  void RunToNextHit();
  void Flicker();
  void OnFlickerEnd();
  void ShowGetRewardUI();

  Handle<SpinCells> m_cells;
  Handle<SpinButtons> m_buttons;
  Handle<BoxStrip> m_boxes;
  std::vector<Handle<UIEffectGo>> m_won;  // the effects over cells that were hit
  Ref<net::CSNotifyXianJunActCfg> m_shownCfg;
  bool m_skipAnim = false;
  Ref<net::CSXianJunActTurnRes> m_result;  // the result of a turn, while the light runs
  uint32_t m_shownHits = 0;
  Handle<GameTimer> m_endTurnTimer;
  Handle<GameTimer> m_playAudioTimer;
  uint32_t m_audio1 = 0, m_audio2 = 0;  // sounds: the sea, and how it opens
};

struct SquareTurnTableCashPage : ExchangePage {
  SquareTurnTableCashPage();
  void OnCreate() override;
};
