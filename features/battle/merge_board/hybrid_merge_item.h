// Two plants that make a hybrid now, as a button that shows it. A tap merges them.
#pragma once

#include "engine/ui/just_seen.h"
#include "features/battle/merge_board/merge_board_ui.h"
#include "ui/window/ui_window_widget.h"

// Each part waits on the merge board, by its uid, or stands on the field, by its actor id.
struct FormulaData {
  uint32_t FormulaActor_1 = 0, FormulaActor_2 = 0;
  uint32_t FormulaItem_1 = 0, FormulaItem_2 = 0;
  int32_t HybridPlantID = 0;
  bool operator==(const FormulaData&) const = default;
};

struct HybridMergeItem : Bound<HybridMergeItem, HybridMergeItemView, UIWindowWidget> {
  void BindMemberProperty() override;
  void OnUpdate() override { m_isNew.Update(); }
  // `hasMoved`: it has come to another place.
  void Init(const FormulaData& formulaData, bool hasMoved);
  void OnClickHybridBtn();

 private:
  void HybridMerge();

  FormulaData m_formulaData;
  JustSeen m_isNew;                  // this hybrid at this place
  Handle<GameTimer> m_xiaoShiTimer;  // runs while this widget fades away; then the plants merge
};
