// The places of a line-up: eight beds, each with its plant, free or still locked.
//
//   m_slots = CreateWidgetByType<PlantFightItemWeight>(m_tfFightPlants);
//   m_slots->Show(*CurPlayer()->PlantDataMgr);                          the present plan; a tap leads to the plant
//   m_slots->Edit(plants, FightPlantItem::Click::Of<&Page::OnSlot>(this));        or to the window that changes it
#pragma once

#include "ui/model/ui_actor_widget.h"
#include "ui/plant_card/plant_card_ui.h"
#include "ui/plant_item/star_item.h"
#include "ui/window/ui_event_item.h"

struct PlantData;
struct PlantDataMgr;

struct FightPlantItem : Bound<FightPlantItem, FightPlantItemView, UIEventItem<FightPlantItem>> {
  // `slotId` counts from 1. Without such a plant the slot is free.
  void RefreshInfo(uint32_t slotId, int32_t plantId, const Ref<PlantDataMgr>& dataMgr);
  void OnClickAddBtn();  // leads to the line-up, unless that is open

  int32_t GetPlantID() const;  // 0: free
  const Ref<PlantData>& GetPlantData() const { return m_curPlantData; }
  uint32_t GetFightVal() const;
  bool IsValid() const { return static_cast<bool>(m_curPlantData); }
  int32_t GetSlotId() const { return static_cast<int32_t>(m_curSlotId) - 1; }  // counts from 0
  bool IsSeatLock() const { return !m_isCurUnlock; }

  void SetImgBtnClickActive(bool canTap);  // the slot itself, not its add button
  void SetAddCanClick(bool canTap) { m_btnAdd->Interactable = canTap; }
  void SetAddActive(bool isShown) { m_btnAdd->SetActive(isShown); }
  void SetLockActive(bool isShown) { m_goLockState->SetActive(isShown); }
  void SetLockDescActive(bool isShown) { m_textLockTip->SetActive(isShown); }

 private:
  void ShowLock();
  void ShowPlant();

  Ref<PlantData> m_curPlantData;
  uint8_t m_plan = 0;
  uint32_t m_curSlotId = 0;
  bool m_isCurUnlock = false;
  Handle<UIActorWidget> m_actorModel;
  std::vector<Handle<StarItem>> m_starItemList;
};

struct PlantFightItemWeightParam {
  Vec2 CellSize{100, 100};
  Vec2 CellSpace{55, 90};
};

struct PlantFightItemWeight : Bound<PlantFightItemWeight, PlantFightItemWeightView, UIWindowWidget> {
  using Slots = std::vector<Handle<FightPlantItem>>;
  using Param = PlantFightItemWeightParam;
  static constexpr int32_t kSlots = 8;

  // The present plan, in the usual order of plants. A tap on a plant leads to its own window.
  void Show(const Ref<PlantDataMgr>& plants, const Param& param = {}, bool bindClickAction = true);
  // For a window that changes the plan: it hears the taps on the slots. From slot `fightCnt` on none can be used.
  const Slots& Edit(const Ref<PlantDataMgr>& plants, const FightPlantItem::Click& clickAction,
                    int32_t fightCnt = kSlots, bool canClickAdd = true, const Param& param = {});
  const Slots& GetSlots() const { return m_slots; }

 private:
  using UIWindowBase::Show;
  void Fill(const Ref<PlantDataMgr>& plants, const Param& param);
  Slots m_slots;
};
