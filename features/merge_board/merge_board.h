// The merge board: items that wait are dragged onto cells and onto each other, plants back and on. The battle
// decides; what is shown here follows its list of items that wait.
#pragma once

#include <map>

#include "features/battle_hud/battle_hud.h"
#include "features/merge_board/merge_item.h"

namespace BattleCore {
struct PlayerMergeItemSuccParam;
}

struct BattleMergeUIWidget : Bound<BattleMergeUIWidget, BattleMergeUIWidgetView, UIWindowWidget>, MergeBoard {
  using Item = Handle<BattleMergeUIItem>;

  bool RefreshChipState() override { return false; }
  void SetActiveBottomUIState(bool isOn) override { m_rectBkg->SetActive(isOn); }
  Item GetItemByID(uint32_t itemId) override;
  First GetFirstItemUidAndPos() override;
  uint32_t GetCurDragItemUid() override { return m_curDragItem ? m_curDragItem->Data().Uid : 0; }
  Vec3 GetMoveGridPosByItemID(int32_t cell) override;

  void RegisterEvent() override;
  void OnCreate() override;
  void OnUpdate() override;
  void OnDestroy() override;
  void OnClickRefreshBtn();

 private:
  // Things that wait lie side by side; a crowd lies closer together. The middle of a place, and what fits on it.
  struct Place {
    float x = 0, size = 0;
  };

  void OnLeaveBattle();
  void OnAwaitingItemChg(bool isFromClick);
  void OnAwaitingItemInit() { OnAwaitingItemChg(false); }
  void OnGameplayStart() { OnAwaitingItemChg(false); }
  void RefreshRefreshBtn();
  Item GenItem(Handle<Node> parent);
  void FreeItemToPool(Item item);
  void TakePlaces();
  void LayOut();
  Place PlaceAt(size_t index) const;
  void MarkPartners(const BattleMergeUIItem* dragged);
  void OnItemMergeSucc(const BattleCore::PlayerMergeItemSuccParam* merged);

  // Drags, and those of plants on the field over the whole window (merge_drag.cpp).
  void OnFieldDown(const PointerEvent& event);
  void OnFieldDrag(const PointerEvent& event);
  void OnFieldUp(const PointerEvent& event);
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
  std::vector<uint32_t> m_places;           // the uid on each place of the tray; 0: it is free
  std::vector<Handle<Node>> m_placeImages;
  std::vector<Item> m_itemPool;
  Item m_curDragItem;
  uint32_t m_pressedActor = 0;  // the plant under the finger
  bool m_needsLayout = false;
  double m_oldRefreshTime = -1;
};
