// The pages of the plant tab: what the player owns and what he could own, as cards.
#pragma once

#include "config/rows/attribute.h"
#include "features/plants/growth/plant_page_ui.h"
#include "ui/plant_card/fight_plant_item.h"
#include "ui/plant_card/plant_card_item.h"
#include "ui/tabs/child_page_base.h"

struct NormalPlantPage : Bound<NormalPlantPage, NormalPlantPageView, ChildPageBase> {
  void BindMemberProperty() override;
  void RegisterEvent() override;
  void OnCreate() override;
  void OnClickFightEditBtn();

 private:
  void ShowPlants();
  void ShowSlots();
  void OnClickAttrTab(ResDef::ActorAttrDataType type);
  void OnClickCard(Handle<PlantCardItem> card);

  int32_t m_magicType = 0;  // only plants of this element; 0: all
  Handle<UILoopListViewWidget<PlantItemGroup>> m_list;
  Handle<PlantFightItemWeight> m_slots;
};

struct HybridPlantPage : Bound<HybridPlantPage, HybridPlantPageView, ChildPageBase> {
  void BindMemberProperty() override;
  void RegisterEvent() override;
  void OnClickHybridFormulaBtn();

 private:
  void ShowPlants();
  void OnClickAttrTab(ResDef::ActorAttrDataType type);
  void OnClickCard(Handle<PlantCardItem> card);

  int32_t m_magicType = 0;
  Handle<UILoopListViewWidget<PlantItemGroup>> m_list;
};
