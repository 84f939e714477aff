// The merge board: items that wait are dragged onto cells and onto each other, plants back and on. The battle
// decides; what is shown here follows its list of items that wait.
#pragma once

#include <map>

#include "features/battle_main/merge_item.h"

class GameTimer;
namespace BattleCore {
struct PlayerMergeItemSuccParam;
}

struct BattleMergeUIWidget : Bound<BattleMergeUIWidget, BattleMergeUIWidgetView, UIWindowWidget> {
  using Item = Handle<BattleMergeUIItem>;

  void RegisterEvent() override;
  void OnCreate() override;
  void OnUpdate() override;
  void OnDestroy() override;
  void OnClickRefreshBtn();

  // Things that wait lie side by side; a crowd lies closer together. The middle of a place, and what fits on it.
  struct Place {
    float x = 0, size = 0;
  };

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
  void TakePlaces();
  void LayOut();
  Place PlaceAt(size_t index) const;
  void MarkPartners(const BattleMergeUIItem* dragged);
  void OnItemMergeSucc(const BattleCore::PlayerMergeItemSuccParam* merged);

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
  std::vector<uint32_t> m_places;           // the uid on each place of the tray; 0: it is free
  std::vector<Handle<Node>> m_placeImages;
  std::vector<Item> m_itemPool;
  Item m_curDragItem;
  uint32_t m_pressedActor = 0;  // the plant under the finger
  bool m_needsLayout = false;
  double m_oldRefreshTime = -1;
};
