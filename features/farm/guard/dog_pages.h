// The two pages about the player's own dog: how it grows, and what it eats.
#pragma once

#include "features/farm/guard/guard_windows.h"
#include "game/farm/home_data_mgr.h"

inline const HomeGuardData& Dog() { return HomeData().m_guardData; }

// --- levels

struct HomeDogUpLvPage : Bound<HomeDogUpLvPage, HomeDogUpLvPageView, ChildPageBase> {
  void RegisterEvent() override;
  void OnCreate() override;
  void OnClickUpLvBtn();
  void OnClickHelpBtn();

 private:
  void Refresh();
  void ShowGains();
  void ShowChances();
  void ShowCost(const ResDef::HomeDogUpLvConfig& level);
  void Celebrate();

  int32_t m_level = -1;  // the level that is shown; -1: none yet
  Handle<GameTimer> m_gainTimer;
  std::vector<Handle<AttrRow>> m_gains;
  std::vector<Handle<CostItem>> m_costs;
};
void ShowDogRules();

// --- food

struct HomeDogFeedPageItem
    : Bound<HomeDogFeedPageItem, HomeDogFeedPageItemView, UIEventItem<HomeDogFeedPageItem>> {
  using Food = Ptr<const ResDef::HomeStealItemConfig>;

  void BindMemberProperty() override { m_item = CreateWidget<RewardItem>(m_itemReward); }
  void Show(Food food, bool isSelected);
  using UIWindowBase::Show;

 private:
  Handle<RewardItem> m_item;
};

struct HomeDogFeedPage : Bound<HomeDogFeedPage, HomeDogFeedPageView, ChildPageBase> {
  using Food = HomeDogFeedPageItem::Food;

  void RegisterEvent() override;
  void OnCreate() override;
  void OnClickCurStateBtn();
  void OnClickTiliBtn();
  void OnClickFeedBtn();

 private:
  void ShowFoods();
  void OnFood(Handle<HomeDogFeedPageItem> item);
  void ShowDog();
  void OnFed();

  Food m_food;  // the chosen food
  std::vector<Handle<HomeDogFeedPageItem>> m_foods;
  Handle<HomeStealUsingItemListWidget> m_buffs;
};

// How well a dog feels, as a bar in a colour of its own.
void ShowStamina(Handle<Slider> bar, Handle<Image> fill, Handle<Text> text, int32_t stamina, int32_t most);
