// The windows that tell how the farm grows.
#pragma once

#include "features/farm/growth/farm_growth_ui.h"
#include "game/farm/home_data_mgr.h"
#include "ui/attr/attr_row.h"
#include "ui/item/cost_item.h"
#include "ui/item/reward_item.h"
#include "ui/popup/celebration.h"
#include "ui/tabs/switch_page_mgr.h"
#include "ui/window/ui_loop_list.h"
#include "ui/window/ui_window.h"

struct CommGiveLikeShowWidget;
struct HomeRedPointItem;
struct UISpineWidget;
namespace ResDef {
struct HomeGodStatueEffectDescConfig;
struct HomeRandEventConfig;
struct ProsperousLevelConfig;
}  // namespace ResDef

struct HomeFarmDetailUI : Bound<HomeFarmDetailUI, HomeFarmDetailUIView, UIWindow> {
  ModalType GetModalType() override { return ModalType::NormalHaveClose; }
  void BindMemberProperty() override;
  void RegisterEvent() override;
  void OnCreate() override { Refresh(); }
  void OnClickBoomDegreeBtn();
  void OnClickPrivilegeBtn();

 private:
  void Refresh();
  void ShowScene();

  Handle<CommGiveLikeShowWidget> m_likes;
  Handle<UISpineWidget> m_house;
};

struct HomeFarmLevelUpUI : Bound<HomeFarmLevelUpUI, HomeFarmLevelUpUIView, Celebration<HomeFarmLevelUpUI>> {
  UIWindowType GetWindowType() override { return UIWindowType::WindowTop; }
  ModalType GetModalType() override { return ModalType::NormalType; }
  void OnCreate() override;
};

// --- prosperity

struct HomeBommDegreeLevelItem : Bound<HomeBommDegreeLevelItem, HomeBommDegreeLevelItemView, UIWindowWidget> {
  void InitItem(const ResDef::ProsperousLevelConfig& level);
  void OnClickActiveBtn();

 private:
  std::vector<Handle<AttrRow>> m_attrs;
};

// How full the bar beside the levels is, from 0 to 1: the mark of each level is at the middle of its row, and the
// last one ends it.
float ProsperityBar(int32_t value);

struct HomeBoomDegreeUI : Bound<HomeBoomDegreeUI, HomeBoomDegreeUIView, UIWindow> {
  ModalType GetModalType() override { return ModalType::NormalHaveClose; }
  void RegisterEvent() override;
  void OnCreate() override;
  void OnClickPrivilegeBtn();

 private:
  void Refresh();
  std::vector<Handle<HomeBommDegreeLevelItem>> m_levels;
};

struct HomePrivilegeItem : Bound<HomePrivilegeItem, HomePrivilegeItemView, UIWindowWidget> {};
struct HomePrivilegeUI : Bound<HomePrivilegeUI, HomePrivilegeUIView, UIWindow> {
  ModalType GetModalType() override { return ModalType::NormalHaveClose; }
  void OnCreate() override;

 private:
  std::vector<Handle<HomePrivilegeItem>> m_items;
};

struct HomePrevueUI : Bound<HomePrevueUI, HomePrevueUIView, UIWindow> {
  ModalType GetModalType() override { return ModalType::NormalHaveClose; }
  void OnCreate() override;
  void OnClickOpenTipsBtn();
};

// --- the statue

struct HomeGodStatueCharacItem
    : Bound<HomeGodStatueCharacItem, HomeGodStatueCharacItemView, UILoopItemWidget<HomeGodStatueCharacItem>> {
  void Init(Ptr<const ResDef::HomeGodStatueEffectDescConfig> effect);
};

struct HomeGodStatueUpUI : Bound<HomeGodStatueUpUI, HomeGodStatueUpUIView, UIWindow> {
  ModalType GetModalType() override { return ModalType::NormalHaveClose; }
  bool PopsIn() override { return false; }
  void BindMemberProperty() override;
  void RegisterEvent() override;
  void OnCreate() override { Refresh(); }
  void OnClickUpBtn();

 private:
  void Refresh();
  void ShowCosts();
  void ShowEffects();

  std::vector<Handle<AttrRow>> m_attrs;
  Handle<CostItem> m_currency;
  Handle<CostItem> m_goods;
  Handle<UILoopListViewWidget<HomeGodStatueCharacItem>> m_effects;
};

// --- tasks

struct HomeMissionUI : Bound<HomeMissionUI, HomeMissionUIView, UIWindow> {
  ModalType GetModalType() override { return ModalType::NormalHaveClose; }
  void RegisterEvent() override;
  void OnCreate() override;

 private:
  void RefreshRed();
  Ref<SwitchPageMgr> m_pages;
};

// --- visitors and the first present

struct HomeRandomEventOptionItem
    : Bound<HomeRandomEventOptionItem, HomeRandomEventOptionItemView, UIEventItem<HomeRandomEventOptionItem>> {};

struct HomeRandomEventUI : Bound<HomeRandomEventUI, HomeRandomEventUIView, UIWindow> {
  ModalType GetModalType() override { return ModalType::NormalType75; }
  void BindMemberProperty() override;
  void RegisterEvent() override;
  void Refresh(Ptr<const ResDef::HomeRandEventConfig> visitor);

 private:
  void OnFarm();

  int32_t m_visitor = 0;
  Handle<HomeRedPointItem> m_mark;
  std::vector<Handle<HomeRandomEventOptionItem>> m_options;
};

struct HomeGiftUI : Bound<HomeGiftUI, HomeGiftUIView, UIWindow> {
  UIWindowType GetWindowType() override { return UIWindowType::WindowMaxTop; }
  ModalType GetModalType() override { return ModalType::NormalType75; }
  void RegisterEvent() override;
  void OnCreate() override;
  void OnUpdate() override;  // closes by itself when there is no present
  void OnDestroy() override;
  void OnClickCloseBtn() { Take(); }
  void OnClickBuyBtn() { Take(); }

 private:
  void OnTaken() { Close(); }
  void Take();
  std::vector<Handle<RewardItem>> m_rewards;
};
