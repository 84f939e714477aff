// Cells of the windows in which plants, pets and weapons grow: what it costs, what they are worth; and rows of
// heads for long lists.
#pragma once

#include "config/rows/plant.h"
#include "ui/item/price.h"
#include "ui/item/reward_item.h"
#include "ui/plant_item/comm_head_item.h"
#include "ui/plant_item/plant_parts_ui.h"
#include "ui/window/show_grid.h"

// A price with the thing itself in its frame: "46/30". What the player gets meanwhile is counted at once.
// A tap anywhere on it opens the tip of the thing.
//
//   m_cost->Show({.Item = row->ItemID, .Needed = row->ItemCnt, .InFull = true});
struct PlantUpLvCostItem : Bound<PlantUpLvCostItem, PlantUpLvCostItemView, UIEventItem<PlantUpLvCostItem>> {
  using UIWindowBase::Show;
  void BindMemberProperty() override;
  void RegisterEvent() override;
  void Show(const Price& price);  // nothing changes for an unknown thing
  // `ownCount` counts as what the player owns, whatever is in his bag.
  void InitItem(uint32_t itemId, int32_t ownCount, int32_t costNum) {
    Show({.Item = itemId, .Needed = costNum, .Counted = ownCount});
  }

 private:
  void Count();
  void OnClickSelf(Handle<PlantUpLvCostItem>) { m_price.OpenTip(); }

  Handle<RewardItem> m_reward;
  Price m_price;
};

// A tap tells what the attribute is for.
struct PlantAttrValItem : Bound<PlantAttrValItem, PlantAttrValItemView, UIEventItem<PlantAttrValItem>> {
  void RefreshAttrItem(const ResDef::ResAttrImpactData& attr);  // hidden for an unknown one
  void RefreshItem(const ResDef::PlantShowAttrData& shown);

 private:
  void Fill(std::string_view icon, std::string_view value, int32_t type);
  void OnClickSelf(Handle<PlantAttrValItem>);
  int32_t m_type = 0;
};

struct SmallPlantItemGroup : GridRow<SmallPlantItemGroup, CommHeadItem, &SmallPlantItemGroupView::m_itemHead> {};
