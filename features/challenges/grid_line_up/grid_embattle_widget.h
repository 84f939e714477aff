// The screen of a line-up on a board, for duels and the league's boss: plants are dragged from their cards to the
// cells and back; spells and pets wait above. It changes the present plan; nothing counts before it is saved.
//
//   m_gridEmbattle = CreateWidget<GridEmbattleWidget>(m_itemGridEmbattle);
//   m_gridEmbattle->Init(plan);
//
// Windows of such a line-up are opened by IPvpUI.ShowPvpEmbattleUI.
#pragma once

#include "features/challenges/grid_line_up/plant_board.h"
#include "game/grid_plans/battle_fight_plan_data.h"
#include "ui/plant_card/fight_pet_item.h"
#include "ui/tabs/switch_page_mgr.h"
#include "ui/window/ui_window.h"

namespace ResDef {
enum class FuncType : int32_t;
}
struct PvpEbAoShuSlot;

struct ShowsGridPlan {
  virtual ~ShowsGridPlan() = default;
  virtual void Init(const Ref<BattleFightPlanData>& plan) = 0;
};

struct GridEmbattleWidget : Bound<GridEmbattleWidget, GridEmbattleWidgetView, UIWindowWidget> {
  void RegisterEvent() override;
  void OnUpdate() override;
  void OnDestroy() override;

  void Init(const Ref<BattleFightPlanData>& plan);
  bool TrySaveDirtyPlan();  // true when there was something to save

  // --- For its pages
  const Ref<BattleFightPlanData>& FightPlanData() const { return m_plan; }
  void OnOneClickEmbattleHybPlant();
  void OnDownAllInPlanHybPlant();
  bool Add(int32_t plantId, int32_t cell);
  void TakeOff(int32_t plantId);
  // From now on the plant follows the finger that holds it, unless another one has a plant already.
  void CreateDragMoveItem(const Node& held, int32_t plantId, int32_t fromCell = -1);
  void FreeMoveItem();  // lets go of the plant
  void RefreshAoshuSlotInfo();
  void RefresPetSlotInfo();

  void OnClickBackBtn();
  void OnClickTechAddBtn();

 private:
  template <class Page>
  void AddPage(int32_t type, ResDef::FuncType function, int32_t name);
  void OnClickTab(Handle<SwitchTabItem> tab);
  // After a change it asks the player whether he saves that. Unless he stays, `goOn` follows.
  bool CheckIsCurPageNeedSavePlan(Delegate<void()> goOn);

  void RefreshGridFightPlan(BattleFightPlanType type);
  void RefreshUI();
  void ShowPlants();
  void OnHoldPlant(Handle<PvpEbPlantMoveItem> plant, bool isHeld);
  void MoveTo(Vec2 finger);
  void OnRelease(Vec2 at);
  void EndDrag(bool isReleased);
  void PutBack();
  Vec2 DragPlace() const;
  void ClickAddAction();
  void Tell();

  Ref<BattleFightPlanData> m_plan;
  Delegate<void()> m_goOn;  // as soon as the line-up is saved, unless the player arranges it further
  Handle<PlantBoard> m_board;
  Handle<PvpEbPlantMoveItem> m_curMoveItem;
  int32_t m_fromCell = -1;  // where the dragged plant stood before
  int64_t m_finger = 0;     // that drags it
  bool m_isDragging = false;
  Handle<UIActorWidget> m_actorModel;
  std::vector<Handle<PvpEbAoShuSlot>> m_ebAoShuSlots;
  std::vector<Handle<FightPetItem>> m_ebPetSlots;
  Ref<SwitchPageMgr> m_pages;
};
