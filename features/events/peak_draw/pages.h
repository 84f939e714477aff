// The pages of the peak draw: its floors, and the gifts beside them.
#pragma once

#include "features/events/peak_draw/peak_draw_ui.h"
#include "ui/claim/box_bar.h"
#include "ui/gift/gift_tile.h"
#include "ui/roulette/draw_button.h"
#include "ui/roulette/spin_cells.h"
#include "ui/tabs/child_page_base.h"

namespace net {
struct CSNotifyPeakActCfg;
struct CSPeakActDrawRes;
struct CSPeakActOptionalBootyCfgEntry;
}  // namespace net

// One floor with its slots.
struct YongPanLayerItem : Bound<YongPanLayerItem, YongPanLayerItemView, UIWindowWidget> {
  void BindMemberProperty() override;

  void Refresh(int32_t layer, int32_t topLayer);
  void RefreshLayerSelView(int32_t floor) { m_rectSelPanel->SetActive(floor == m_layer); }
  void SetWheelTurning(int32_t target, Delegate<void()> onEnd);
  void StopAnimation() { m_cells->Finish(); }
  void HideAllItemMask() { m_cells->CalmDown(); }
  void PlayGetEff(int32_t slot);
  void PlayGetEff();  // over all slots
  void HideEff();

 private:
  int32_t m_layer = 0;
  Handle<SpinCells> m_cells;
  std::vector<Handle<UIEffectGo>> m_getRewardGo;  // by slot
};

struct YongPanUI : Bound<YongPanUI, YongPanUIView, ChildPageBase> {
  void BindMemberProperty() override;
  void RegisterEvent() override;
  void OnCreate() override;
  void OnDestroy() override;
  void OnHidden() override;

  // False when a run was cut short: then its prizes are shown, and the window stays.
  bool IsCanCloseActUI();

  void OnClickTipBtn();
  void OnClickHuoJiangMingDanBtn();
  void OnClickChangeAwardBtn();
  void OnToggleJumpAnimChange(bool isOn);

 private:
  void Refresh();
  void RefreshLayer();
  void StandOn(uint32_t floor);
  void RefreshFree();
  void RefreshBtnText();
  void RefreshRoundsAwards();
  void ClaimRounds(int32_t place);

  bool IsIdle();  // false, after telling the player, while the light runs
  void Draw(Handle<DrawButton> button);
  void OnClickPlayOneBtn() { Draw(m_one); }
  void OnClickPlayTenBtn() { Draw(m_ten); }
  void StartTurn();
  void DoAfterEndTurn();
  void ShowAward();
  void EndTurn();
  Handle<YongPanLayerItem> CurLayer() const;  // none beyond the floors

  List<Handle<YongPanLayerItem>> m_layerItemList;  // the lowest first
  Handle<BoxBar> m_boxes;
  Handle<DrawButton> m_one;
  Handle<DrawButton> m_ten;
  Ref<net::CSNotifyPeakActCfg> m_shownCfg;
  Ref<net::CSPeakActOptionalBootyCfgEntry> m_shownSelect;
  uint32_t m_curLayer = 0;               // the floor that is shown: the player goes up when the turn has ended
  uint32_t m_askedLayer = 0;             // the floor on which the player stood when he asked for the last draw
  Ref<net::CSPeakActDrawRes> m_curDraw;  // the result of a draw, while the light runs
  int32_t m_targetIndex = -1;
  Handle<GameTimer> m_getUITimer;
};

struct YongPanGiftPage : Bound<YongPanGiftPage, YongPanGiftPageView, ChildPageBase> {
  void RegisterEvent() override;
  void OnCreate() override;
  void OnPageShowed(int32_t, int32_t) override { RefreshAll(); }

 private:
  void RefreshAll();
  std::vector<Handle<GiftTile>> m_superGiftUIItem;
};
