// The player's runes by kind and element, and the bag from which one slot is filled.
#pragma once

#include <vector>

#include "base/list.h"
#include "features/role/runes/rune_tip.h"
#include "ui/plant_item/plant_attr_type_tabs.h"
#include "ui/tabs/switch_tab_item.h"
#include "ui/window/show_grid.h"

enum class FuWenTypeTab : int32_t { All, Normal, Core, Max };

struct RuneRow : SquaresRow<RuneRow, RewardItem, &RuneRowView::m_itemFuWen> {};

struct RuneBrowser : Bound<RuneBrowser, RuneBrowserView, UIWindowWidget> {
  using Item = Ref<ItemInfo>;
  using Items = List<Item>;
  struct Style {
    int32_t Columns = 6;
    bool (*IsBefore)(const ItemInfo& a, const ItemInfo& b) = nullptr;
    bool Highlights = false;  // the picked rune is highlighted
  };
  void BindMemberProperty() override;

  void Init(const Style& style, Delegate<void(const Item&)> onPick);
  // `isFixed`: the player can't choose other elements or kinds.
  void ShowRunes(uint32_t magicType, FuWenTypeTab type, bool isFixed);
  void Refresh();                 // shows the list from the top
  void Highlight(int32_t index);  // -1: none
  const Items& Runes() const { return m_runes; }

 private:
  void ShowTabs();
  void OnClickType(Handle<SwitchTabItem> tab);
  void OnClickAttrTab(ResDef::ActorAttrDataType type);
  void OnClickRune(Handle<RewardItem> icon);

  Style m_style;
  Delegate<void(const Item&)> m_onPick;
  uint32_t m_magicType = 0;  // 0: all
  FuWenTypeTab m_type = FuWenTypeTab::All;
  bool m_isFixed = false;
  int32_t m_picked = -1;
  Items m_runes;
  std::vector<Handle<SwitchTabItem>> m_typeTabs;
  Handle<PlantAttrTypeTabWidget> m_attrTabs;
  Handle<UILoopListViewWidget<RuneRow>> m_list;
};

// The purpose for which the bag is opened.
enum class FuWenBagScene : int32_t { Bag, Equip, Exchange };
struct ShowFuWenBagParam {
  FuWenBagScene Scene = FuWenBagScene::Bag;
  uint32_t MagicType = 0;  // the element of the slot; 0: all
  int32_t SlotID = 0;
  uint32_t FuWenID = 0;  // the rune that is set there, for an exchange
};

// Puts a rune of the bag into a slot.
struct FuWenBagOperWidget : Bound<FuWenBagOperWidget, FuWenBagOperWidgetView, UIWindowWidget> {
  void BindMemberProperty() override;

  void Clear();
  void ShowBagFuWen(const Ref<ItemInfo>& rune);
  void ShowEquip(const Ref<ItemInfo>& rune, int32_t slot);
  void ShowExchange(uint32_t now, const Ref<ItemInfo>& rune, int32_t slot);  // `rune`: the one to be set, or none

  void OnClickEquipBtn() { Set(); }
  void OnClickExchangeBtn() { Set(); }

 private:
  void ShowParts(bool first, bool second, bool equip, bool exchange);
  void Set() const;

  Ref<ItemInfo> m_rune;  // the rune that would be set; none: nothing can be
  int32_t m_slot = 0;
  Handle<FuWenTipWidget> m_tip1;
  Handle<FuWenTipWidget> m_tip2;
};

struct FuWenEquipSolutionWidget : Bound<FuWenEquipSolutionWidget, FuWenEquipSolutionWidgetView, UIWindowWidget> {
  void BindMemberProperty() override;
  void RegisterEvent() override;
  void Init(const ShowFuWenBagParam& param);
  void CloseBag();

  void OnClickBgCloseBtn() { CloseBag(); }
  void OnClickCloseBtn() { CloseBag(); }
  void OnClickOneKeyMergeBtn();

 private:
  void OnBag();
  void OnSlots();
  void OnPick(const Ref<ItemInfo>& rune);
  void ShowOperation(const Ref<ItemInfo>& rune);
  void RefreshRedPoint();

  ShowFuWenBagParam m_param;
  uint32_t m_picked = 0;  // the rune that would be set
  Handle<RuneBrowser> m_runes;
  Handle<FuWenBagOperWidget> m_oper;
};
