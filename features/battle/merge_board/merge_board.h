// The merge board: items that wait are dragged onto cells and onto each other, plants of the field back and on.
// The battle decides; what is shown here follows its list of items that wait. In some modes they ride on a belt,
// beside a bin that takes what isn't wanted.
#pragma once

#include <map>

#include "engine/ui/just_seen.h"
#include "features/battle/hud/battle_hud.h"
#include "features/battle/merge_board/belt.h"
#include "features/battle/merge_board/field_drag.h"
#include "features/battle/merge_board/item_places.h"
#include "features/battle/merge_board/merge_lines.h"
#include "features/battle/merge_board/merge_offers.h"

struct BoardEffects;
struct MergeBoardButtons;
namespace BattleCore {
struct PlayerMergeItemSuccParam;
}

struct BattleMergeUIWidget : Bound<BattleMergeUIWidget, BattleMergeUIWidgetView, UIWindowWidget>, MergeBoard {
  using Item = Handle<BattleMergeUIItem>;

  bool RefreshChipState() override;
  void SetActiveBottomUIState(bool isOn) override;
  Item GetItemByID(uint32_t itemId) override;
  First GetFirstItemUidAndPos(bool (*isWanted)(uint32_t uid)) override;
  uint32_t GetCurDragItemUid() override { return m_curDragItem ? m_curDragItem->Uid() : 0; }
  Vec3 GetMoveGridPosByItemID(int32_t cell) override;
  bool IsWishPoolShown() override { return m_tfWishPool->ActiveSelf(); }

  void BindMemberProperty() override;
  void RegisterEvent() override;
  void OnCreate() override;
  void OnUpdate() override;
  void OnDestroy() override;

  // --- For its parts
  static constexpr float kAnswerSeconds = 1;  // in which a battle has answered, also that of a team
  const std::map<uint32_t, Item>& AllAwaitItem() const { return m_allAwaitItem; }  // what waits, by uid
  // Something has only just come to wait, or does so when a team's battle answers: he doesn't know it yet.
  bool HasUnseen() const;
  bool IsEditorGridMode() const { return m_isEditorGridMode; }  // a piece is dragged that opens cells
  // The stage is over, and the next one will have all that this one had: the player keeps what he drags.
  bool IsBetweenStages() const;
  void PutDraggedBack();
  // Asks for new items in place of those that wait, but only once the battle has answered his drops: a plant that
  // it hasn't taken would go, too, and he believes it planted.
  void ReplaceWaiting();
  void KeepWaiting();  // forgets that, unless it has been asked already
  // A plant of the field as an item, to be dragged. None for other actors.
  Item CreateMoveItem(GameActor& plant);
  void FreeItemToPool(Item item);

  // --- Drags (merge_drop.cpp)
  void ClearView(bool isOn);  // hides monsters that would cover the board
  void ShowTargets(BattleMergeUIItem& dragged);
  void HideTargets();
  void MoveTo(BattleMergeUIItem& dragged, Vec2 finger);
  Vec2 DragPlace() const { return m_dragPlace; }
  // Does what it means that the plant is let go here. False: nothing, and the plant goes back.
  bool TryCollision(BattleMergeUIItem& item);

 private:
  bool IsBeltMode() const { return static_cast<bool>(m_beltWidget); }
  void InitWidgetByLogicType();

  // Items that wait.
  void OnAwaitingItemInit();
  void OnAwaitingItemChg(bool isFromClick);
  void OnGenNextItems();
  void FollowDrops();
  void OnGameplayStart();
  void OnLeaveBattle();
  void CreateNewItem(const Ref<BattleCore::BattleItemData>& data, bool isNewItem);
  void RefreshItem(Item item, bool initPos, bool isNewItem);
  void ClearData(Item item);
  Item GenItem();
  void AddToMoveing(Item item);
  void ChangeEditorBagMode(bool isOn);
  void OnItemMoved(const BattleMergeUIItem& item);
  void OnItemUnlockByADSucc(const BattleCore::BattleItemData* data);
  void OnCloseWatchAD();
  void OnRefreshPlantMergeLv();
  void OnGuideFinish();
  void OnGPSkillSwallowingPlant();
  void RefreshPlantCount();
  void OnItemMergeSucc(const BattleCore::PlayerMergeItemSuccParam* merged);
  void OnItemPutSucc();

  // Drags.
  void OnItemBeginDrag(Item item, const PointerEvent& event);
  void OnItemDrag(Item item, const PointerEvent& event);
  void OnItemEndDrag(Item item, const PointerEvent& event);
  void DragOn();
  bool MayBeDragged(const BattleMergeUIItem& item) const;
  void LiftCopy(Item item);
  void DropCopy();
  void PlaceAtFinger(BattleMergeUIItem& item, Vec2 finger) const;
  Item FindMergeTarget(const BattleMergeUIItem& item) const;
  bool MergeInto(BattleMergeUIItem& item, BattleMergeUIItem& target);
  bool DropPlant(const BattleMergeUIItem& item, int32_t cell);
  bool DropWaiting(BattleMergeUIItem& item, int32_t cell);
  bool TryCollisionForAddGrid(BattleMergeUIItem& item);
  bool Recycle(uint32_t uid, uint32_t plantActorId);
  bool IsWithinThreshold(const BattleMergeUIItem& item) const;
  bool IsUnderFinger(const Node& area) const;
  bool IsWithinTrashArea() const;

  std::map<uint32_t, Item> m_allAwaitItem;
  struct Place {
    Vec3 Position;
    Quat Rotation;
  };
  std::map<uint32_t, Place> m_places;  // how each lay when the last stage was over
  std::vector<Item> m_itemPool;
  BattleMergeUISortItemPos m_sortItemPosHelper;
  Handle<Node> m_rectAwaitItemRoot, m_tfCurMoveRoot;  // of the tray or of the belt
  Handle<BattleBeltUIWidget> m_beltWidget;
  bool m_isEditorGridMode = false;
  JustSeen m_flewIn;         // the last thing that came from a cell or a monster
  JustSeen m_replaced{0.1};  // what waits; who taps sooner hasn't seen the new things when he decides on it
  // The battle's time: while the line of a team stands still, nothing is answered. What the battle catches up
  // at once after that counts as one frame, for it answers him only then.
  static constexpr double kLongestFrame = 0.1;
  double m_now = 0, m_battleTime = 0;
  double m_goneUntil = 0;  // until then what waits is being replaced, and can't be lifted any more
  double m_backUntil = 0;  // until then a plant comes back that another one drives off the field
  // What he has let go over the board and the battle hasn't taken yet, by uid, and when it comes back.
  std::map<uint32_t, double> m_drops;
  bool m_isRefreshDue = false;  // new items are asked for once none of these is left

  Item m_curDragItem;
  Item m_dragDummyItem, m_dragDummyParentItem;  // on the belt a copy is dragged, and the item itself rides on
  int64_t m_finger = 0;                         // that drags what waits; others may rest on the screen
  Vec2 m_dragPlace;                             // where the finger is that drags something, also on the field
  BattleMergeDragCtrl m_dragCtrl;
  MergeLines m_lines;

  Handle<MergeOffers> m_offers;
  Handle<MergeBoardButtons> m_buttons;
  Handle<BoardEffects> m_effects;
};
