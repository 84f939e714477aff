// The merge board: items that wait are dragged onto cells and onto each other, plants back and on. The battle
// decides; what is shown here follows its list of items that wait.
#pragma once

#include <map>

#include "features/battle_main/merge_item.h"

class GameTimer;

struct BattleMergeUIWidget : Bound<BattleMergeUIWidget, BattleMergeUIWidgetView, UIWindowWidget> {
  using Item = Handle<BattleMergeUIItem>;

  void RegisterEvent() override;
  void OnCreate() override;
  void OnUpdate() override;
  void OnDestroy() override;
  void OnClickRefreshBtn();

  // Plants on the field, which are dragged over the whole window (merge_drag.cpp).
  void OnFieldDown(const PointerEvent& event);
  void OnFieldDrag(const PointerEvent& event);
  void OnFieldUp(const PointerEvent& event);

 private:
  void OnAwaitingItemChg(bool isFromClick);
  void OnAwaitingItemInit() { OnAwaitingItemChg(false); }
  void OnGameplayStart() { OnAwaitingItemChg(false); }
  void RefreshRefreshBtn();
  Item GenItem(Handle<Node> parent);
  void FreeItemToPool(Item item);
  void LayOut();

  // Drags (merge_drag.cpp).
  void BeginDrag(Item item);
  void MoveTo(const PointerEvent& event);
  void EndDrag();
  void OnItemBeginDrag(Item item, const PointerEvent& event);
  void OnItemDrag(Item item, const PointerEvent& event);
  void OnItemEndDrag(Item item, const PointerEvent& event);
  bool TryCollision(BattleMergeUIItem& item);
  bool TryCollisionForAddGrid(BattleMergeUIItem& item);
  Item FindMergeTarget(BattleMergeUIItem& item) const;
  bool IsWithinThreshold(const BattleMergeUIItem& item) const;

  std::map<uint32_t, Item> m_allAwaitItem;  // by uid
  std::vector<Item> m_itemPool;
  Item m_curDragItem;
  uint32_t m_pressedActor = 0;  // the plant under the finger
  bool m_needsLayout = false;
  double m_oldRefreshTime = -1;
};
