// What the farm makes of its seeds, buys, and gets from its pass.
#pragma once

#include <deque>

#include "features/farm/trade/farm_trade_ui.h"
#include "features/farm/trade/seed_choice.h"
#include "ui/item/cost_item.h"
#include "ui/item/reward_item.h"
#include "ui/tabs/switch_tab_item.h"
#include "ui/window/show_grid.h"
#include "ui/window/ui_window.h"

struct GiftTile;
struct UISpineWidget;
namespace net {
struct CSBootyAwardList;
struct CSGetShopItemRes;
enum class ShopType : int32_t;
}  // namespace net
namespace ResDef {
struct FarmProcessWeightConfig;
}

// --- the workshop

// A seed of the list: a tap puts one more into the workshop.
struct HomeSeedProcessItem
    : Bound<HomeSeedProcessItem, HomeSeedProcessItemView, UILoopItemWidget<HomeSeedProcessItem>> {
  using UIWindowBase::Show;
  void BindMemberProperty() override;
  void RegisterEvent() override;
  // `isFull`: no more seeds may be added.
  void Show(SeedChoice::Seed seed, int32_t chosen, bool isFull);
  void OnClickMinusBtn();

 private:
  void OnFull(bool isFull) { m_isFull = isFull; }
  void OnChoice(Ref<Boxed<Dict<SeedChoice::Seed, int32_t>>> counts);
  void OnIcon(Handle<RewardItem>);
  void Choose(int32_t count);
  void ShowCount();

  Handle<RewardItem> m_icon;
  SeedChoice::Seed m_seed;
  int32_t m_chosen = 0;
  bool m_isFull = false;
};

// A chosen seed above the machine.
struct HomeSeedShowItem : Bound<HomeSeedShowItem, HomeSeedShowItemView, UIWindowWidget> {
  void InitItem(SeedChoice::Seed seed, int32_t count);
  void OnClickSeedBtn();

 private:
  SeedChoice::Seed m_seed;
  Handle<UIEffectGo> m_effect;
};

struct HomeSeedProcessingMainUI : Bound<HomeSeedProcessingMainUI, HomeSeedProcessingMainUIView, UIWindow> {
  bool IsFixedUI() override { return m_isProcessing; }
  void BindMemberProperty() override;
  void RegisterEvent() override;
  void OnCreate() override;
  void OnDestroy() override { ShowRewards(); }  // the way to the shop closes it also while the machine works
  void OnClickCloseBtn();
  void OnClickHandbookBtn();
  void OnClickOneKeyBtn();
  void OnClickProcessBtn();
  void OnToggleCostChange(bool isOn);

 private:
  using Rewards = Ref<net::CSBootyAwardList>;
  void Refresh();
  void OnSeed(SeedChoice::Seed seed, int32_t count);
  void TellChoice() const;
  void Recount(bool tellsWhenFull);
  void ShowSeeds();
  void HideSeeds();
  void ShowTotals(bool tellsWhenFull);
  void OnMoney() {
    if (!m_isProcessing) ShowTotals(false);
  }
  void AskToPay();
  void Process();
  void OnProcessed(Rewards rewards);
  static Routine Work(HomeSeedProcessingMainUI* self);
  void ShowRewards();

  SeedChoice m_choice;
  bool m_isFull = false;
  bool m_isProcessing = false;  // the machine works, and nothing else can be done
  bool m_hasSeeds = false;      // seeds lie in the machine
  Rewards m_rewards;            // until the player sees them
  Handle<UILoopListViewWidget<HomeSeedProcessItem>> m_list;
  Handle<CostItem> m_cost;
  Handle<UISpineWidget> m_worker;
  std::vector<Handle<HomeSeedShowItem>> m_places;
  std::deque<size_t> m_freePlaces;  // the place that has been free for the longest time comes first
  Dict<SeedChoice::Seed, size_t> m_placeOf;
};

// --- the handbook of what the workshop makes

struct HomeSeedTuJianItem : Bound<HomeSeedTuJianItem, HomeSeedTuJianItemView, UIWindowWidget> {
  void BindMemberProperty() override { m_icon = CreateWidget<RewardItem>(m_itemIcon); }
  void Refresh(Ptr<const ResDef::FarmProcessWeightConfig> entry);

 private:
  Handle<RewardItem> m_icon;
};
struct HomeSeedTuJianItemGroup
    : GridRow<HomeSeedTuJianItemGroup, HomeSeedTuJianItem, &HomeSeedTuJianItemGroupView::m_itemEntry> {};
struct HomeSeedTuJianUI : Bound<HomeSeedTuJianUI, HomeSeedTuJianUIView, UIWindow> {
  ModalType GetModalType() override { return ModalType::NormalHaveClose; }
  void BindMemberProperty() override;
  void RegisterEvent() override;
  void OnCreate() override { Refresh(); }

 private:
  void Refresh();
  Handle<UILoopListViewWidget<HomeSeedTuJianItemGroup>> m_list;
};

// --- the shop

struct HomeShopRowGroupItem : GridRow<HomeShopRowGroupItem, GiftTile, &HomeShopRowGroupItemView::m_itemGoods> {};
struct HomeShopUI : Bound<HomeShopUI, HomeShopUIView, UIWindow> {
  ModalType GetModalType() override { return ModalType::NormalHaveClose; }
  void BindMemberProperty() override;
  void RegisterEvent() override;
  void OnCreate() override;
  void InitUI(net::ShopType shopType);  // nothing happens for a shop that isn't the farm's

 private:
  void OnTab(Handle<SwitchTabItem> tab);
  void OnShop(Ref<net::CSGetShopItemRes> shop);
  void ShowGoods();
  void ShowRed();

  net::ShopType m_shopType{};
  std::vector<Handle<SwitchTabItem>> m_tabs;
  Handle<UILoopListViewWidget<HomeShopRowGroupItem>> m_list;
};

// --- the pass

struct HomeZhanLingMainUI : Bound<HomeZhanLingMainUI, HomeZhanLingMainUIView, UIWindow> {
  bool PopsIn() override { return false; }
  void BindMemberProperty() override;
  void OnClickRuleBtn();
};
