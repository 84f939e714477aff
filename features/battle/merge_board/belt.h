// The belt on which things wait in some modes, and the bin beside it, which turns what isn't wanted into
// experience.
#pragma once

#include "features/battle/merge_board/merge_board_ui.h"
#include "ui/window/ui_window_widget.h"

namespace BattleCore {
class BattleItemData;
}

struct BattleBeltUIWidget : Bound<BattleBeltUIWidget, BattleBeltUIWidgetView, UIWindowWidget> {
  void BindMemberProperty() override;
  void RegisterEvent() override;
  void OnDestroy() override;

  // The bin lights up and tells what it gives for what is dragged over it.
  void SetTrashImgBgActive(bool isActive, const BattleCore::BattleItemData* dragged);
  void OnSetRecycleItemEffGoOn(bool isOn);

 private:
  void SetTheme();
  void Roll(size_t index, float fromX);
  void OnSetMoveBeltPause(bool isPaused);
  void ShowTip(const BattleCore::BattleItemData* dragged);
  void Beat(bool isOn);
  void EndRecycleEffect() { OnSetRecycleItemEffGoOn(false); }

  std::vector<Handle<Node>> m_goBelts;
  float m_segment = 0;  // the length of a piece of the belt
  float m_speed = 0;
  const BattleCore::BattleItemData* m_shownItem = nullptr;  // to compare with only: the item may be gone
  Handle<UIEffectGo> m_recycleEffGo;
};
