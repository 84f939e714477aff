// Plants that stand on the field already, dragged over the whole window: to another cell, onto what waits, back to
// it or into the bin. A tap on one tells about it.
#pragma once

#include "features/battle/merge_board/merge_item.h"

class GameActor;
struct BattleMergeUIWidget;
struct PointerEvent;

constexpr int64_t kNoFinger = -3;  // what was dragged is let go, whatever comes down next

class BattleMergeDragCtrl {
 public:
  void Init(BattleMergeUIWidget& board);
  void OnUpdate();
  // Ends the drag: a lifted plant lies down where it was. Between two stages the player keeps it.
  void RefreshItem();
  void DragOn();  // in the next stage, where that plant is another actor

 private:
  void OnItemBeginDrag(const PointerEvent& event);
  void OnItemDrag(const PointerEvent& event);
  void OnItemEndDrag(const PointerEvent& event);
  void OnTap(const PointerEvent& event);
  void ShowTip();
  bool Lift();
  void Drop();
  bool CanBeDragged() const;

  BattleMergeUIWidget* m_mergeWidget = nullptr;
  Handle<GameActor> m_plantActor;  // the plant under the finger
  int64_t m_draggingPointID = 0;
  Handle<BattleMergeUIItem> m_curMoveItem;
};
