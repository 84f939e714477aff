// What waits on the merge board or is dragged: a plant, or a piece that opens cells.
#pragma once

#include "battle/board/battle_item_data.h"
#include "features/merge_board/merge_board_ui.h"
#include "ui/window/ui_event_item.h"

struct BattleMergeUIItem : Bound<BattleMergeUIItem, BattleMergeUIItemView, UIEventItem<BattleMergeUIItem>> {
  void SetData(const Ref<BattleCore::BattleItemData>& data);
  void LetGo() { m_cacheData = nullptr; }  // the battle is over
  BattleCore::BattleItemData& Data() const { return *m_cacheData; }
  bool IsPlant() const { return m_cacheData->IsPlant(); }
  int32_t Width() const { return m_cacheData->GraphData().W; }  // in cells

  // Lies on a place of that size in the tray, or is lifted and as large as on the board.
  void Rest(float x, float size);
  void Lift();
  void ShowMergeSuccEffect();
  // The middle of the shape's first cell, over the field.
  Vec3 GetWorldCenterPoint() const;

  uint32_t PlantActorID = 0;  // of a plant that is dragged from its cell

 private:
  Vec3 CellPosition(int32_t x, int32_t y) const;
  void ShowShape();

  Ref<BattleCore::BattleItemData> m_cacheData;
  std::vector<Handle<Node>> m_gridImgList;
};
