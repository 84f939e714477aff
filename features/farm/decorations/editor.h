// The editor in which the player changes what stands on his farm, with the farm above it. What he chooses is kept
// by HomeDataMgr and shown by the farm at once; the server hears of it when he saves.
#pragma once

#include "config/tables/row_list.h"
#include "features/farm/decorations/farm_decorations_ui.h"
#include "ui/window/ui_loop_list.h"
#include "ui/window/ui_window.h"

class SwitchTabItem;
namespace ResDef {
struct HomeDecorationConfig;
struct HomeThemeConfig;
}  // namespace ResDef

// What a card shows: a decoration, a whole theme, or that there is nothing of its kind.
struct DecorationCard {
  Ptr<const ResDef::HomeDecorationConfig> Row{};
  Ptr<const ResDef::HomeThemeConfig> Theme{};
  bool IsSelected = false;
  bool IsNameOnTop = false;
};

struct HomeDecorationCardItem
    : Bound<HomeDecorationCardItem, HomeDecorationCardItemView, UILoopItemWidget<HomeDecorationCardItem>> {
  void InitItem(const DecorationCard& card);
  const DecorationCard& Shown() const { return m_card; }
  void OnClickTipsBtn();
  void OnClickGetWayBtn();
  void OnClickBuyBtn();

 private:
  void ShowDecoration();
  void ShowTheme();
  void ShowNothing();
  void ShowLock();

  DecorationCard m_card;
};

struct HomeDecorationUI : Bound<HomeDecorationUI, HomeDecorationUIView, UIWindow> {
  ModalType GetModalType() override { return ModalType::NoneType; }
  void RegisterEvent() override;
  void OnCreate() override;
  void OnDestroy() override;
  // 0 stands for the first parent type, and for the first type of its page.
  void InitUI(int32_t parentType, int32_t type);

  void OnClickBlockerBtn();
  void OnClickResetBtn();
  void OnClickSavePlanBtn() { Save(true); }
  void OnClickCloseBtn();

  // For the tutorial: tabs and cards; none when they aren't there.
  Handle<Node> GetBigTabItem(int32_t parentType) const;
  Handle<Node> GetCardItem(int32_t decorationID) const;

 private:
  using Tabs = std::vector<Handle<SwitchTabItem>>;

  void Refresh();
  void OnReset();
  void OnBigTab(Handle<SwitchTabItem> tab);
  void OnTypeTab(Handle<SwitchTabItem> tab);
  void ShowBigPage(int32_t parentType);
  void ShowType(int32_t type);
  void ShowRed();
  void ShowCards();
  List<DecorationCard> Cards() const;
  void OnCard(Handle<HomeDecorationCardItem> card);
  void Choose(const DecorationCard& card);
  void OnClickThemeItem(int32_t theme);

  void Save(bool asksFirst);
  void Send();
  void OnSaved(bool hasLocked);
  void Discard();

  bool m_isSaved = false;
  int32_t m_parentType = 0;
  int32_t m_type = 0;
  int32_t m_wantedType = 0;  // the type to show as soon as its page is there; 0: none
  int32_t m_theme = 0;       // the theme that was chosen last; 0: none
  RowList<ResDef::HomeDecorationConfig> m_offered;
  Tabs m_bigTabs;
  Tabs m_typeTabs;
  Handle<UILoopListViewWidget<HomeDecorationCardItem>> m_cards;
};
