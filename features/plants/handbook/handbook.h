// The handbook: plants at each of their merge levels, and what two of them become. ITuJianUI opens it.
#pragma once

#include "client/battle/control/game_speed.h"
#include "config/tables/row_list.h"
#include "features/plants/handbook/handbook_ui.h"
#include "ui/plant_card/tu_jian_plant_item.h"
#include "ui/plant_item/plant_attr_type_tabs.h"
#include "ui/tabs/switch_page_mgr.h"
#include "ui/window/ui_loop_list.h"
#include "ui/window/ui_window.h"

// The plants and formulas in the order of the pages. A 0, or no formula, stands where the unknown ones begin.
List<int32_t> HandbookPlants();
RowList<ResDef::HybridPlantTuJianConfig> HandbookFormulas(TuJianScene scene);

struct TuJianPlantGroupItem
    : Bound<TuJianPlantGroupItem, TuJianPlantGroupItemView, UILoopItemWidget<TuJianPlantGroupItem>> {
  void InitItem(int32_t plantId);

 private:
  std::vector<Handle<TuJianPlantItem>> m_cells;
  Handle<PlantAttrTypeItem> m_attrType;
};

struct TuJianHybridPlantGroupItem : Bound<TuJianHybridPlantGroupItem, TuJianHybridPlantGroupItemView,
                                          UILoopItemWidget<TuJianHybridPlantGroupItem>> {
  void BindMemberProperty() override;
  void InitItem(Ptr<const ResDef::HybridPlantTuJianConfig> row, TuJianScene scene);
  void OnClickBoxBtn();

 private:
  Ptr<const ResDef::HybridPlantTuJianConfig> m_row;
  Handle<TuJianPlantItem> m_parent1;
  Handle<TuJianPlantItem> m_parent2;
  Handle<TuJianPlantItem> m_hybrid;
};

struct TuJianNormalPlantPage : Bound<TuJianNormalPlantPage, TuJianNormalPlantPageView, ChildPageBase> {
  void BindMemberProperty() override;
  void OnPageShowed(int32_t, int32_t) override { RefreshCurrentChildPage(); }
  void RefreshCurrentChildPage() override;

 private:
  Handle<UILoopListViewWidget<TuJianPlantGroupItem>> m_list;
};

struct TuJianHybridPlantPage : Bound<TuJianHybridPlantPage, TuJianHybridPlantPageView, ChildPageBase> {
  void BindMemberProperty() override;
  void OnPageShowed(int32_t, int32_t) override { RefreshCurrentChildPage(); }
  void RefreshCurrentChildPage() override;

 private:
  Handle<UILoopListViewWidget<TuJianHybridPlantGroupItem>> m_list;
};

struct TuJianMainUI : Bound<TuJianMainUI, TuJianMainUIView, UIWindow> {
  ModalType GetModalType() override { return ModalType::NormalHaveClose; }
  void RegisterEvent() override;
  void OnCreate() override;
  // In a battle, which stands still meanwhile, the window has only the page of hybrids.
  void InitUI(net::TuJianType type, TuJianScene scene);

 private:
  void OnSwitchPage(int32_t, int32_t page);
  void Refresh();
  void ShowRedPoints();
  void ReportUnknownPage(net::TuJianType type) const;

  TuJianScene m_scene{};
  BattlePause m_pause;
  Ref<SwitchPageMgr> m_pages;
};
