// Where the things that wait lie: in a row in the middle of the tray, or on a belt that brings them from the right
// and stops when it is full. They belong to the merge board.
#pragma once

#include <vector>

#include "features/battle/merge_board/merge_item.h"

class BattleMergeUISortItemPos {
 public:
  using Item = Handle<BattleMergeUIItem>;

  void OnCreate(float maxWidth, bool isBeltMode);
  void OnDestroy();
  // With initPos the item appears at its place, else it moves there from where it is.
  void AddItem(Item item, bool initPos);
  void RemoveItem(Item item);
  // Once a frame: however many have come and gone, the row is laid out once.
  void OnUpdate();

  // Each thing on the belt has as much room; the row gives as much as each needs.
  float PlaceWidth() const { return m_isBeltMode ? m_maxWidth / static_cast<float>(m_beltMaxCnt) : 0; }
  bool IsPauseMoveBelt() const { return m_isBeltMode && m_isPauseMoveBelt; }
  const std::vector<Item>& Items() const { return m_sortingItems; }  // from the left

 private:
  bool CheckIsCurBeltItemLimitMax() const { return m_sortingItems.size() >= m_beltMaxCnt; }
  float SlotX(size_t index, size_t count) const;
  float EntranceX() const;
  void MoveBelt();
  void StopFullBelt();
  void OnItemArrived(Item item);
  void RefreshPos();
  void RefreshRotate();
  void SpreadEvenly();

  bool m_isBeltMode = false;
  float m_maxWidth = 0;
  std::vector<Item> m_sortingItems;
  std::vector<Item> m_newItems;  // items that will lie a little askew
  bool m_needsLayout = false;

  // How many items fit on the belt.
  size_t m_beltMaxCnt = 6;
  float m_beltMoveSpeed = 100;  // units a second
  bool m_isPauseMoveBelt = true;
};

// The belt's speed in this mode, in units a second.
float BeltMoveSpeed();
