// The bag: three tabs, six things in a row, and what can be done with many of them at once. It lies on the role
// page.
#pragma once

#include "features/role/bag/bag_ui.h"
#include "game/player/items/equip_data.h"
#include "ui/item/com_item.h"
#include "ui/item/icon_widget.h"
#include "ui/tabs/switch_tab_item.h"
#include "ui/window/show_grid.h"

struct EquipPageBagNodeItem
    : Bound<EquipPageBagNodeItem, EquipPageBagNodeItemView, UIEventItem<EquipPageBagNodeItem>> {
  void BindMemberProperty() override { m_comItem = CreateWidget<ComItem>(m_itemEquip); }
  void Init(const Ref<ItemInfo>& item);
  const Ref<ItemInfo>& Item() const { return m_item; }
  void SetSelectState(bool isShown);  // only gems show that they are selected
  void ClearNewTag() { m_goNew->SetActive(false); }

 private:
  void ShowSeed();
  void ShowGem();
  void ShowGear();

  Ref<ItemInfo> m_item;
  Handle<ComItem> m_comItem;
  Handle<IconFarmSeedIconComponent> m_seedIcon;
};

struct EquipPageBagNodeItemGroup
    : GridRow<EquipPageBagNodeItemGroup, EquipPageBagNodeItem, &EquipPageBagNodeItemGroupView::m_itemSlot> {};

// An entry of the filter for gems: only those for one place of the gear are listed.
struct EquipPageBagNodeDDItem
    : Bound<EquipPageBagNodeDDItem, EquipPageBagNodeDDItemView, UIEventItem<EquipPageBagNodeDDItem>> {
  void InitItem(ResDef::EquipPosDefine pos);
  void UpdateSelectState(bool isSelect);

  ResDef::EquipPosDefine CurPos{};
};

struct EquipPageBagNode : Bound<EquipPageBagNode, EquipPageBagNodeView, UIWindowWidget> {
  using EquipPosDefine = ResDef::EquipPosDefine;

  void BindMemberProperty() override;
  void RegisterEvent() override;
  void OnCreate() override;
  void OnUpdate() override;

  void ShowChooseTapTypeItems(EquipPageTabType tabType);
  // How much higher the list is than four and a half rows.
  float GetScrollRectFitOffset() const;
  void ClearSelection();
  std::vector<Handle<EquipPageBagNodeItemGroup>> Rows() const { return m_loopListViewWidget->GetItemList(); }

  void OnClickBackTitleTipBtn();
  void OnClickFenjieBtn();
  void OnClickOneKeyWearBtn();
  void OnClickOneKeyComposeBtn();
  void OnClickDropDownBtn() { ShowFilter(!m_goTitleNode->Active()); }
  void OnClickCloseDDBtn() { ShowFilter(false); }

 private:
  void MarkStale() { m_isStale = true; }
  // Some currencies are listed among the materials. Other tabs stay as they are, with their marks of what is new.
  void MarkMoney() { m_isStale |= m_curTabType == EquipPageTabType::Material; }
  void AddTabs();
  void AddFilter();
  void ShowTabs();
  void ShowTabRedPoints();
  void ShowFilter(bool isShown);
  void OnClickTab(Handle<SwitchTabItem> tab);
  void OnClickFilter(Handle<EquipPageBagNodeDDItem> entry);
  void OnClickItem(Handle<EquipPageBagNodeItem> slot);
  void Select(uint32_t gid);
  void OpenTip(const Ref<ItemInfo>& item);

  Handle<UILoopListViewWidget<EquipPageBagNodeItemGroup>> m_loopListViewWidget;
  std::vector<Handle<SwitchTabItem>> m_tabItems;
  std::vector<Handle<EquipPageBagNodeDDItem>> m_ddItemList;
  EquipPageTabType m_curTabType = EquipPageTabType::Material;
  EquipPosDefine m_curSelectPos{};
  uint32_t m_curSelectGid = 0;  // 0: none
  float m_listHeight = 0;       // less than the height of the node, as the list stands above the buttons
  bool m_isStale = false;
};

// Whether a tab asks for attention. A tab that the player has looked at doesn't.
bool HasNewsInTab(EquipPageTabType tab);
