// A piece of the merge board: a plant that waits or is dragged, or a piece that opens cells of the board.
//
//   item->SetData(data);
//   item->RefreshDisplay();
//
// The board makes the items and moves them; other windows may show one as well.
#pragma once

#include "battle/board/battle_item_data.h"
#include "features/battle/hud/hud_widgets.h"
#include "features/battle/hud/quick_merge_widget.h"
#include "features/battle/merge_board/merge_board_ui.h"
#include "ui/window/ui_event_item.h"

namespace ResDef {
struct PlantConfig;
}
class Canvas;
struct UnlockGridCmdParam;

enum class ItemState { None, InPool, InAwait, Moving };

struct BattleMergeUIItem : Bound<BattleMergeUIItem, BattleMergeUIItemView, UIEventItem<BattleMergeUIItem>> {
  using Moved = Delegate<void(const BattleMergeUIItem&)>;
  static constexpr float kCell = 80;  // a cell of its shape, in units of the user interface

  void BindMemberProperty() override;
  void RegisterEvent() override;
  void OnDestroy() override;
  void OnClickAdBtn();
  void OnClickRotateBtn();

  // --- What it shows. Without data the old stays.
  void SetData(const Ref<BattleCore::BattleItemData>& data);
  bool HasData() const { return static_cast<bool>(m_cacheData); }
  BattleCore::BattleItemData& Data() const { return *m_cacheData; }
  const Ref<BattleCore::BattleItemData>& DataRef() const { return m_cacheData; }
  bool IsPlant() const { return m_cacheData && m_cacheData->IsPlant(); }
  uint32_t Uid() const { return m_cacheData ? m_cacheData->Uid : 0; }
  void RefreshDisplay();
  void RefreshMergeLvIcon();
  void RefreshAdNode();
  void HideADInfo() { ShowADInfo(false); }
  void ShowShape();  // the cells that it takes, as a small picture
  void SetIconDarkColorOrNot(bool isDark);
  bool IsDark() const { return m_isDark; }
  void ShowAttackRange();
  void DisableAttackRange();
  void SetMergeMark(bool isOn) { m_goMergeMark->SetActive(isOn); }
  void ShowMergeSuccEffect();
  void CheckRefreshOutPlantEffect(bool isNewItem);
  // The item goes back to the pool: nothing of what it has shown is left.
  void ClearCacheData();
  void LetGo() { m_cacheData = nullptr; }  // the battle is over

  // --- Where it is
  void SetState(ItemState state);
  ItemState State() const { return m_curItemState; }
  bool IsInBelt = false;      // the item has arrived on the belt
  float PlaceWidth = 0;       // where it waits; 0: as wide as it needs
  uint32_t PlantActorID = 0;  // of the plant of the field that is dragged as this item
  // The middle of the shape's first cell, over the field.
  Vec3 GetWorldCenterPoint() const;
  // From there to the middle of the shape, on the field.
  Vec3 GetWorldCenterOffset() const;
  // Moves along the row, in place of an earlier way. Listeners of the item hear each step.
  void LeanTweenToLocPos(float x, float seconds, Delegate<void()> arrived = {});
  void LeanTweenRotateZ(float degrees);
  void ResetPosAndRotate();
  void SetTweenToLocPosUpdateAct(Moved moved) { m_tweenToLocPosAct = std::move(moved); }

  // --- Adverts that unlock the item. What the player meant to do with it happens after the advert.
  void WatchAD(int32_t targetGridIndex, uint32_t targetUid, int32_t targetActorId);
  void WatchAD(const UnlockGridCmdParam& cells);

  // --- The tutorial lifts the item above its shade.
  void SetGuideItem(int32_t order);
  void OnDestroyGuide();

  // --- Merges by a tap
  void SetCurPlantIsCanQuickMerge(bool isCan, const CanQuickMerge& check);
  bool ManuallyTriggerQuickMerge() const;  // false when there is nothing to merge

 private:
  Vec3 CellPosition(int32_t x, int32_t y) const;
  float SizeIn(ItemState state) const;
  template <class F>
  size_t PlaceCells(std::vector<Handle<Node>>& pool, Node& sample, F shape);
  void ShowCells();
  void RefreshADIcon();
  void ShowADInfo(bool isLocked);
  void RefreshRotateBtnShow();
  void RefreshSwallowIcon();
  void HideRefreshEffects();
  void OnMoved(float) { m_tweenToLocPosAct(*this); }

  Ref<BattleCore::BattleItemData> m_cacheData;
  Ptr<const ResDef::PlantConfig> m_plantConfig;
  Handle<BattleQuickMergeWidget> m_quickMergeWidget;
  Handle<AttackRangeWidget> m_imgAttackRange;
  std::vector<Handle<Node>> m_gridImgList, m_touchGridList;
  ItemState m_curItemState = ItemState::None;
  bool m_isDark = false;
  uint32_t m_markedUid = 0;  // the item whose quick merge is offered
  CanQuickMerge m_canQuickMerge;
  Moved m_tweenToLocPosAct;
  int32_t m_way = 0;  // the tween along the row
  Handle<Canvas> m_guideCanvas;
  Handle<UIEffectGo> m_refreshItemEffGo1, m_refreshItemEffGo2;
  Handle<GameTimer> m_refreshEffTimer;
};
