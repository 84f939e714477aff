// Windows about all runes together.
#pragma once

#include "config/tables/row_list.h"
#include "features/role/runes/element_tabs.h"
#include "features/role/runes/rune_bag.h"
#include "features/role/runes/rune_collection_ui.h"
#include "ui/attr/attr_row.h"
#include "ui/attr/text_row.h"
#include "ui/item/compose_choice.h"
#include "ui/window/show_grid.h"
#include "ui/window/ui_window.h"

namespace net {
enum class ComposeFuWenType : int32_t;
}
namespace ResDef {
struct FuWenResonanceConfig;
}  // namespace ResDef

// What the runes in the slots give. The sums are worked out anew whenever the player comes back to the window.
struct FuWenPropertyUI : Bound<FuWenPropertyUI, FuWenPropertyUIView, UIWindow> {
  ModalType GetModalType() override { return ModalType::NormalHaveClose; }
  void OnVisible() override;

 private:
  std::vector<Handle<AttrRow>> m_rows;
  std::vector<Handle<TextRow>> m_effects;
};

struct RuneSums {
  List<AttrRowData> Attributes;
  List<std::string> Effects;
};
RuneSums SumOfRunes(const RowList<ResDef::FuWenBaseConfig>& runes);

struct FuWenResonanceUI : Bound<FuWenResonanceUI, FuWenResonanceUIView, UIWindow> {
  ModalType GetModalType() override { return ModalType::NormalHaveClose; }
  void RegisterEvent() override;
  void OnCreate() override { Refresh(); }
  void OnClickCurrencyBtn();
  void OnClickActiveBtn();

 private:
  using Rows = std::vector<Handle<AttrRow>>;
  void Refresh();
  void RefreshCost();
  void ShowAttributes(Ptr<const ResDef::FuWenResonanceConfig> row, Handle<Node> place, Rows& rows);

  Rows m_now;
  Rows m_next;
};

struct FuWenTuJianItem : Bound<FuWenTuJianItem, FuWenTuJianItemView, UIEventItem<FuWenTuJianItem>> {
  void BindMemberProperty() override;
  void Refresh(Ptr<const ResDef::FuWenBaseConfig> rune);

 private:
  void OnTap(Handle<FuWenTuJianItem>);

  uint32_t m_rune = 0;
  Handle<RewardItem> m_icon;
};
struct FuWenTuJianItemGroup
    : GridRow<FuWenTuJianItemGroup, FuWenTuJianItem, &FuWenTuJianItemGroupView::m_itemFuWen> {};
struct FuWenTuJianUI : Bound<FuWenTuJianUI, FuWenTuJianUIView, UIWindow> {
  ModalType GetModalType() override { return ModalType::NormalHaveClose; }
  void OnCreate() override;

 private:
  void RefreshPage(uint32_t page);

  uint32_t m_curPage = 0;
  Handle<RuneElementTabs> m_tabs;
  Handle<UILoopListViewWidget<FuWenTuJianItemGroup>> m_list;
};

// Composes many runes at once, normal ones or cores, and shows the bag.
struct FuWenOneClickComUI : Bound<FuWenOneClickComUI, FuWenOneClickComUIView, UIWindow> {
  ModalType GetModalType() override { return ModalType::NormalHaveClose; }
  void RegisterEvent() override;
  void OnCreate() override;
  void OnAsked(const std::vector<int32_t>& numbers) override;
  void ShowTab(net::ComposeFuWenType tab);

 private:
  void OnTab(Handle<SwitchTabItem> tab) { ShowTab(tab->EventParam1<net::ComposeFuWenType>()); }
  void OnPickRune(const Ref<ItemInfo>& rune);
  void MakeChoice();
  void OnChoose();
  void OnCompose();
  void RefreshUI();
  void RefreshCompose();

  net::ComposeFuWenType m_tab{};
  List<RunePortion> m_picked;
  std::vector<Handle<SwitchTabItem>> m_tabs;
  Handle<ComposeChoice> m_choice;
  Handle<RuneBrowser> m_runes;
};
