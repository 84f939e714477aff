// The window in which the player decorates his card. Others open it by the event IRoleStyleSettingUI.
// ShowRoleStyleSettingUI, with the page and, on the first one, whether heads, frames or bubbles are shown.
#pragma once

#include <array>
#include <span>

#include "features/role/style/role_style_ui.h"
#include "game/heads/head_data_mgr.h"
#include "game/player/skins/fashion_info.h"
#include "ui/growth/growth_price.h"
#include "ui/model/ui_actor_widget.h"
#include "ui/player_head/player_head_item.h"
#include "ui/skin_item/fashion_card_item.h"
#include "ui/social/comm_title_widget.h"
#include "ui/tabs/switch_page_mgr.h"
#include "ui/window/show_grid.h"
#include "ui/window/ui_window.h"

enum class RoleStyleSettingPageType : int32_t { None, Decoration, Bg, Title, Max };
namespace ResDef {
enum class FashionType : int32_t;
struct ResAttrImpactData;
}  // namespace ResDef

// --- What can be chosen

using StyleItem = Ref<PlayerHeadItemParam>;

// What the head, frame, bubble or title costs; nothing for one that can't be bought.
Price PriceOf(const PlayerHeadItemParam& item);
// Asks the server to unlock it, or tells the player what is missing.
void Unlock(const PlayerHeadItemParam& item);

struct ChatBubbleItem : Bound<ChatBubbleItem, ChatBubbleItemView, UIWindowWidget> {
  void InitItem(const PlayerHeadItemParam& bubble);
};

struct HeadSettingItem : Bound<HeadSettingItem, HeadSettingItemView, UIEventItem<HeadSettingItem>> {
  void SetValue(const StyleItem& data, bool isSelect);
  const StyleItem& Item() const { return m_item; }

 private:
  StyleItem m_item;
  Handle<PlayerHeadItem> m_head;
  Handle<ChatBubbleItem> m_bubble;
};

struct HeadItemGroup : GridRow<HeadItemGroup, HeadSettingItem, &HeadItemGroupView::m_itemHead> {};
struct BubbleItemGroup : GridRow<BubbleItemGroup, HeadSettingItem, &BubbleItemGroupView::m_itemHead> {};

// --- The pages

struct StylePage : Bound<StylePage, StylePageView, ChildPageBase> {
  void RegisterEvent() override;
  void OnCreate() override;
  virtual void OnClickChangeBtn() = 0;
  virtual void OnClickUnLockBtn() = 0;
  virtual void Refresh() = 0;

 protected:
  // Nothing is shown when there is no price.
  void ShowCost(const Price& price);

 private:
  Handle<PlantUpLvCostItem> m_cost;
};

struct DecorationSettingPage : Bound<DecorationSettingPage, DecorationSettingPageView, StylePage> {
  void BindMemberProperty() override;
  void RegisterEvent() override;
  void OnPageShowed(int32_t, int32_t) override;
  void SwitchPage(HeadUIType kind);

  void OnClickChangeBtn() override;
  void OnClickUnLockBtn() override;
  void OnClickUnlockAllBtn();

 private:
  static constexpr size_t kKinds = 3;
  void Ask();
  void OnClickKind(Handle<SwitchTabItem> tab) { SwitchPage(tab->EventParam1<HeadUIType>()); }
  void OnClickCell(Handle<HeadSettingItem> cell);
  void OnSelectHeadItem(Ref<PlayerHeadItemParam> item);
  void OnNewItems() { OnSelectHeadItem(Chosen()); }  // the chosen thing stays chosen
  void Refresh() override;                           // chooses the first thing: the one that the player wears
  void ShowList();
  void RefreshButtons();
  StyleItem& Chosen() { return m_chosen[static_cast<size_t>(m_kind)]; }

  HeadUIType m_kind = HeadUIType::None;
  std::array<StyleItem, kKinds + 1> m_chosen;  // the chosen thing of each kind
  std::vector<Handle<SwitchTabItem>> m_tabs;
  Handle<UILoopListViewWidget<HeadItemGroup>> m_heads;
  Handle<UILoopListViewWidget<BubbleItemGroup>> m_bubbles;
};

struct BgPageCardItemGroup : GridRow<BgPageCardItemGroup, FashionCardItem, &BgPageCardItemGroupView::m_itemCard> {
};

struct BgSettingPage : Bound<BgSettingPage, BgSettingPageView, StylePage> {
  void BindMemberProperty() override;
  void RegisterEvent() override;
  void OnPageShowed(int32_t, int32_t) override;
  void OnClickChangeBtn() override;
  void OnClickUnLockBtn() override;

 private:
  using Skin = Ref<FashionInfo>;
  void OnClickFashionItem(Handle<FashionCardItem> card);
  void OnSelectFashionItemChange(ResDef::FashionType type, Ref<FashionInfo> skin);
  void Refresh() override;
  void Tell() const;
  void RefreshBtns();

  Skin m_curSelectFashion;
  Handle<UILoopListViewWidget<BgPageCardItemGroup>> m_list;
};

struct StyleTitle : Bound<StyleTitle, StyleTitleView, UIEventItem<StyleTitle>> {
  void SetValue(const StyleItem& title, bool isSelect);
  const StyleItem& Item() const { return m_item; }

 private:
  StyleItem m_item;
  Handle<CommTitleWidget> m_title;
};

struct TitleSettingTitleGroupItem
    : GridRow<TitleSettingTitleGroupItem, StyleTitle, &TitleSettingTitleGroupItemView::m_itemTitleItem> {};

struct TitleSettingPage : Bound<TitleSettingPage, TitleSettingPageView, StylePage> {
  void BindMemberProperty() override;
  void RegisterEvent() override;
  void OnPageShowed(int32_t, int32_t) override;
  void OnClickChangeBtn() override;
  void OnClickUnLockBtn() override;
  void OnClickUnSnatchBtn();

 private:
  void OnClickTitleItem(Handle<StyleTitle> title);
  void Select(const StyleItem& title);
  void Refresh() override;

  StyleItem m_curSelectTitleItem;
  Handle<UILoopListViewWidget<TitleSettingTitleGroupItem>> m_titleItemList;
};

// --- The window

struct StyleGain : Bound<StyleGain, StyleGainView, UIWindowWidget> {
  void Init(const ResDef::ResAttrImpactData& attribute, bool isForPlants);
};

struct RoleStyleSettingUI : Bound<RoleStyleSettingUI, RoleStyleSettingUIView, UIWindow> {
  void BindMemberProperty() override;
  void RegisterEvent() override;
  void OnCreate() override;
  void OnDestroy() override;
  // 0: the first page. A page that isn't open yet changes nothing. `param`: heads, frames or bubbles.
  void SwitchPage(RoleStyleSettingPageType pageType, uint32_t param);

 private:
  struct Preview {
    std::string Name{}, Description{};
    int64_t ValidTime = -1;  // seconds; below 0: it isn't shown, 0: for ever
    std::span<const ResDef::ResAttrImpactData> Own{}, ForPlants{};
  };
  void CreateTabs();
  void OnSwitchPage(int32_t, int32_t page);
  void OnSelectHeadItem(Ref<PlayerHeadItemParam> item);
  void OnSelectFashionItemChange(ResDef::FashionType type, Ref<FashionInfo> skin);
  void ShowOnly(UIWindowBase* widget);
  void ShowInfo(const Preview& shown);
  void RefreshRed();

  Ref<SwitchPageMgr> m_pages;
  List<int32_t> m_curShowTypes;  // the tabs that are there
  StyleItem m_curHeadIconParam;
  Handle<PlayerHeadItem> m_head;
  Handle<ChatBubbleItem> m_bubble;
  Handle<CommTitleWidget> m_title;
  Handle<UIActorWidget> m_bgRoleModel;
  std::vector<Handle<StyleGain>> m_gains;
  std::string m_initBgName;
};

// --- For developers

struct PlayerChooseLocalPhotoItem
    : Bound<PlayerChooseLocalPhotoItem, PlayerChooseLocalPhotoItemView, UIEventItem<PlayerChooseLocalPhotoItem>> {
  void SetSelect(bool isSelect) { m_goSelectFlag->SetActive(isSelect); }
  std::string Path;
};

struct PlayerChooseLocalPhotoUI : Bound<PlayerChooseLocalPhotoUI, PlayerChooseLocalPhotoUIView, UIWindow> {
  void OnCreate() override;
  void OnClickSureBtn();
  void OnClickCancelBtn() { Close(); }

  static std::string Folder;  // where the pictures lie; unless set, that of the game's content

 private:
  void OnSelect(Handle<PlayerChooseLocalPhotoItem> photo);

  std::vector<Handle<PlayerChooseLocalPhotoItem>> m_photos;
  std::string m_chosen;
};
